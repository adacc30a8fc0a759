#include <algorithm>
#include <ctime>
#include <iterator>
#include <utility>

#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/CharOverhead.h"
#include "chars/CharPoints.h"
#include "chars/Effect.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "features/QuickHud.h"
#include "front/ChatManager.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/StatusHud.h"
#include "gamescreen/Touch.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/InFront.h"
#include "shell/MarroUtil.h"
#include "shell/ServerLine.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** The notes at the left edge: what waits for the player, what is to be done next, who is the target. */
namespace vestarn::StatusHud {

using namespace GameScr;

namespace {

using GameCanvas::gameTick;

constexpr int lineHeight = 12;
constexpr int none = -1;
enum Marker { privateNews, groupNews };

struct Note {
	int x, y;
	Ref<mFont> font;
	std::string text;
	int colour = none; // of a small square in front of it
};

const Char& me() { return *Char::getMyChar(); }
MyVector<Card> grounds; // where the notes are
std::int64_t now() { return Clock::steady() / 1000; }

bool isCovered()
{
	const bool isWritten = !host::isPC() && InFront::top() == InFront::chatLine; // the line lies over them
	return GameCanvas::menu->showMenu || InfoDlg::isShow || Panels::isOpen() || MarroQuickHud::isOpen() ||
		   isWritten;
}
bool isSomebody() { return me().isHuman || me().isNhanban; }
const Ref<mFont>& blinking(int lit)
{
	return gameTick % 10 < lit ? mFont::tahoma_7_yellow : mFont::tahoma_7_red;
}

/** Where the first note stands, less a line: clear of the status. */
Position start()
{
	const bool hasSlots =
		!(GameCanvas::isTouch && GameCanvas::isTouchControl) && Shortcuts::isPaintSelectSkill;
	const int top = GameCanvas::isTouch && GameCanvas::isKiemduyet ? 16 : -7;
	const int hud = GameCanvas::isTouchControlSmallScreen ? 80 : 45;
	const int y = top + (GameCanvas::isTouch ? Info::height + hud : 0);
	return {hasSlots ? 33 : 3, std::max(y, gI().marroHudBottomY + 2 - lineHeight)};
}

bool showsEffects() { return GameCanvas::isTouchControlLargeScreen && !me().vEff.isEmpty(); }

/** The notes from top to bottom, as they are now. */
class Column {
public:
	Column() : x_(start().x), y_(start().y)
	{
		if (showsEffects())
			y_ += 27;
		if (ServerLine::isSilent())
			add(mFont::tahoma_7_red, mResources::SERVER_SILENT);
		const struct {
			const char* name;
			void (Column::*add)();
		} parts[] = {
			{"time on the map", &Column::addMapTime},
			{"unspent points", &Column::addPoints},
			{"private messages", &Column::addPrivate},
			{"auto-play", &Column::addAuto},
			{"messages of groups", &Column::addGroups},
			{"quest", &Column::addQuest},
			{"target", &Column::addTarget},
			{"score", &Column::addScore},
		};
		for (const auto& [name, add] : parts)
			guard(name, [&, add = add] { (this->*add)(); });
	}

	int end() const { return y_ + lineHeight; }

	MyVector<Note> notes;
	Array<std::optional<Position>> markers = Array<std::optional<Position>>(2);

private:
	/** In as many lines as it takes to stay clear of the icons. */
	void add(const Ref<mFont>& font, const std::string& note, int colour = none)
	{
		const int square = colour == none ? 0 : lineHeight;
		for (const std::string& line : font->splitFontArray(note, room_ - square)) {
			y_ += lineHeight;
			notes.addElement({x_, y_, font, line, std::exchange(colour, none)});
		}
	}

	void addMarked(Marker marker, const Ref<mFont>& font, const std::string& line)
	{
		markers[marker] = Position{x_, y_ + lineHeight};
		add(font, line);
	}

	void addMapTime()
	{
		const std::int64_t left = stay.start + stay.length - now();
		if (GameCanvas::isTouchControlLargeScreen && left >= 1)
			add(mFont::tahoma_7_white, mResources::TIME + MarroUtil::getTime(left));
	}

	void addPoints()
	{
		constexpr int lastLevel = 20; // of beginners, who are told
		if (me().clevel > lastLevel)
			return;
		if (me().points->ofPotential > 0)
			add(mFont::tahoma_7_yellow, text("+", me().points->ofPotential, mResources::POTENIAL));
		if (me().points->ofSkills > 0)
			add(mFont::tahoma_7_yellow, text("+", me().points->ofSkills, mResources::SKILL_PT));
	}

	void addPrivate()
	{
		if (const int senders = ChatManager::gI().waitList.size(); senders > 0)
			addMarked(privateNews, blinking(5), text("+", senders, " ", mResources::private_message));
	}

	void addAuto()
	{
		if (const std::string task = Code::nameOfTask(); !task.empty())
			addMarked(privateNews, blinking(5), task);
	}

	void addGroups()
	{
		const bool isClan = ChatManager::isMessageClan, isParty = ChatManager::isMessagePt;
		if (isClan || isParty)
			addMarked(groupNews, blinking(8),
					  mResources::CLANPT_MESSAGE[isClan && isParty ? 0
												 : isClan          ? 1
																   : 2]);
	}

	void addQuest()
	{
		if (TileMap::typeMap == TileMap::MAP_CHIENTRUONG)
			return addSide();
		if (!me().isHuman)
			return;
		if (const Ref<Task>& quest = me().taskMaint) {
			const bool isLit = GameCanvas::taskTick >= 1 && gameTick % 10 >= 5;
			add(isLit ? mFont::tahoma_7_yellow : mFont::tahoma_7_white, stepOf(*quest));
		} else if (const int map = QuestTargets::getTaskMapId(); map >= 0) {
			add(mFont::tahoma_7_white, text(mResources::TASK_RECEIVE, " ", TileMap::mapNames[map]));
		} else if (map == QuestTargets::school) {
			add(mFont::tahoma_7_white, mResources::TASK_SCHOOL);
		}
	}

	/** A step without a name belongs to the one before it. */
	static std::string stepOf(const Task& quest)
	{
		int named = quest.index;
		while (quest.subNames[named].empty())
			named--;
		const int needed = quest.counts[quest.index];
		return needed == -1 ? quest.subNames[named]
							: text(quest.subNames[named], " ", quest.count, "/", needed);
	}

	/** On a battlefield: for whom the target fights. */
	void addSide()
	{
		if (const Ref<Char> other = me().charFocus.get()) {
			switch (other->cTypePk) {
			case Char::PK_PHE1: return add(mFont::tahoma_7_white, mResources::WHITE_PARTY);
			case Char::PK_PHE2: return add(mFont::tahoma_7_white, mResources::BLACK_PARTY);
			case Char::PK_PHE3: return add(mFont::tahoma_7_white, mResources::PHE3_PARTY);
			}
		} else if (const Ref<Mob> mob = me().mobFocus.get()) {
			switch (mob->templateId) {
			case 96: return add(mFont::tahoma_7_white, mResources::BLACK_PARTY);
			case 97: return add(mFont::tahoma_7_white, mResources::WHITE_PARTY);
			case 93: return add(mFont::tahoma_7_white, mResources::PHE3_PARTY);
			default: return add(mFont::tahoma_7_white, mResources::NEUTRAL);
			}
		}
	}

	void addTarget()
	{
		if (const Ref<Mob> mob = me().mobFocus.get())
			add(mFont::tahoma_7_white, nameOf(*mob), mob->getHPColor());
		else if (const Ref<Npc> npc = me().npcFocus.get())
			add(mFont::tahoma_7_yellow, npc->template_->name);
		else if (const Ref<Char> other = me().charFocus.get())
			add(mFont::tahoma_7_white,
				text(other->cName, " lv", other->clevel, ": ", other->cHP, "/", other->cMaxHP),
				getClassColor(*other));
	}

	static std::string nameOf(const Mob& mob)
	{
		const std::string name = text(mob.getTemplate()->name, " lv", mob.level, " - id: ", mob.templateId);
		const bool isThing = isOneOf(mob.templateId, {0, 142, 143});
		return isThing ? name : text(name, ": ", mob.hp, "/", mob.maxHp);
	}

	void addScore()
	{
		const auto say = [&](const std::string& line) { add(mFont::tahoma_7_white, line); };
		const auto points = [](int number) { return text(mResources::PROPERTY, ": ", number); };
		if (TileMap::typeMap == TileMap::MAP_DAUTRUONG) {
			say(text(mResources::ACHIEVEMENT, ": ", me().countKill));
			say(text(mResources::MAX, ": ", me().countKillMax));
		} else if (TileMap::typeMap == TileMap::MAP_PB || isOneOf(TileMap::mapID, {114, 115, 116})) {
			say(points(OwnChar::dungeonPoints));
		} else if (TileMap::typeMap == TileMap::MAP_CHIENTRUONG) {
			say(points(OwnChar::battlefieldPoints));
			const auto& ranks = mResources::TITLE_CT;
			say(ranks[std::min(OwnChar::battlefieldRank(), ranks.length() - 1)]);
		}
	}

	int x_, y_;
	const int room_ = (MarroQuickHud::place().w > 0 ? MarroQuickHud::place().x : GameCanvas::w / 2) - x_ - 5;
};

Card groundAround(int x, int y, int w, int h) { return {x - 3, y, w + 6, h}; }

Card groundOf(const Note& note)
{
	const int square = note.colour == none ? 0 : lineHeight;
	return groundAround(note.x, note.y + 1, note.font->getWidth(note.text) + square, lineHeight);
}

/** Dark enough to read on, red letters too, whatever the map shows there. */
void paintGround(mGraphics& g, const Card& ground)
{
	g.setColor(0x000001, 0.55f);
	g.fillRect(ground.x, ground.y, ground.w, ground.h);
}

void paintNote(mGraphics& g, const Note& note)
{
	constexpr int square = 5;
	int x = note.x;
	paintGround(g, groundOf(note));
	if (note.colour != none) {
		g.setColor(note.colour);
		g.fillRect(x, note.y + square, square, square);
		g.setColor(0);
		g.drawRect(x, note.y + square, square, square);
		x += lineHeight;
	}
	note.font->drawString(g, note.text, x, note.y, mFont::LEFT, mFont::tahoma_7_grey);
}

/** Their icons, each with the time that is left. */
void paintEffects(mGraphics& g)
{
	if (!showsEffects())
		return;
	int x = start().x + 13;
	const int y = start().y;
	for (const auto& effect : me().vEff) {
		SmallImage::drawSmallImage(g, effect->template_->iconId, x, y + 27, mGraphics::TRANS_NONE,
								   mGraphics::BOTTOM | mGraphics::HCENTER);
		if (const std::int64_t rest = effect->timeStart + effect->timeLength - now(); rest >= 0)
			mFont::tahoma_7_white->drawString(g, MarroUtil::getTime(rest), x, y + 28, mFont::CENTER,
											  mFont::tahoma_7_grey);
		x += 26;
	}
}

void paintPeople(mGraphics& g)
{
	if (!isSomebody() || !listsPeopleHere)
		return;
	int y = GameCanvas::h - 240;
	for (int i = 0; i < vCharInMap.size(); i++, y += 10) {
		const Ref<Char> other = vCharInMap.elementAt(i);
		mFont::tahoma_7_yellow->drawString(g, text(i, ": ", other->cName, " | HP: ", other->cHP), 400, y,
										   mFont::LEFT, mFont::tahoma_7_red);
	}
}

std::string dateAndTime()
{
	const std::time_t time = now();
	char written[40] = "";
	if (const std::tm* const local = std::localtime(&time))
		std::strftime(written, sizeof written, "%d/%m/%Y - %H:%M:%S", local);
	return written;
}

/** Without its label where there is no room for it. */
std::string shortened(const std::string& line, int room)
{
	return mFont::tahoma_7_yellow->getWidth(line) > room ? line.substr(line.find(": ") + 2) : line;
}

/**
 * On dark ground above the lower left corner: beside the thumb, and clear of whoever stands on the map. Small
 * phones show a notice in its stead.
 */
void paintPlace(mGraphics& g, int notesEnd)
{
	if (!isSomebody() || (Touch::isSmallPhone() && InfoMe::ticker.info))
		return;
	constexpr int line = 10, fromBottom = 102, overAutoButton = 84;
	const auto& names = TileMap::mapNames;
	const bool isKnown = names && names.has(TileMap::mapID);
	std::string lines[] = {
		"Thời gian: " + dateAndTime(),
		"Map: " + (isKnown ? names[TileMap::mapID] : ""),
		text("Khu: ", TileMap::zoneID, " - ID Map: ", TileMap::mapID),
		text("Tọa độ X: ", me().cx, " - Y: ", me().cy),
	};
	const mFont& font = *mFont::tahoma_7_yellow;
	const Touch::Span between = Touch::betweenThumbs();
	const int x = host::isPC() ? 5 : between.left, room = between.right - x;
	int width = 0;
	for (auto& each : lines) {
		each = shortened(each, room);
		width = std::max(width, font.getWidth(each));
	}
	if (width > room)
		return;
	const int usual = GameCanvas::h - fromBottom;
	int y = host::isPC() ? usual : std::clamp(view.h * 2 / 3, usual, GameCanvas::h - overAutoButton);
	y = std::max(y, notesEnd);
	paintGround(g, groundAround(x, y, width, line * static_cast<int>(std::size(lines)) + 3));
	for (const auto& each : lines) {
		font.drawString(g, each, x, y, mFont::LEFT);
		y += line;
	}
}

} // namespace

void paintDebugInfo(mGraphics& g)
{
	if (isCovered())
		return;
	guard("paint effects on me", [&] { paintEffects(g); });
	const Column column;
	for (const Note& note : column.notes)
		paintNote(g, note);
	guard("list who is here", [&] { paintPeople(g); });
	paintPlace(g, column.end());
}

void placeLeftNotes()
{
	gI().messageMarkers = decltype(Column::markers)(2);
	grounds.removeAllElements();
	if (isCovered())
		return;
	const Column column;
	gI().messageMarkers = column.markers;
	for (const Note& note : column.notes)
		grounds.addElement(groundOf(note));
}

int rightOfNotes(int top, int bottom)
{
	int right = 0;
	for (const Card& ground : grounds)
		if (ground.y < bottom && ground.y + ground.h > top)
			right = std::max(right, ground.x + ground.w);
	return right;
}

} // namespace vestarn::StatusHud

/*
 * Builds the lines at the left edge afresh from the state of the game whenever they are painted or
 * placed. `Column` gathers the notes, drops the least important ones when the height is short and
 * only then gives out positions. `paintDebugInfo` draws such a column with the effects above it
 * and the place and time below it. `placeLeftNotes` builds another and keeps its grounds and
 * message markers. `rightOfNotes` answers from those kept grounds, so its answer is as old as the
 * last placing.
 */
#include <algorithm>
#include <ctime>
#include <iterator>
#include <utility>
#include <vector>

#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/CharOverhead.h"
#include "chars/CharPoints.h"
#include "chars/Effect.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Numbers.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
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
#include "gamescreen/TouchLayout.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/InFront.h"
#include "shell/MarroUtil.h"
#include "shell/Pale.h"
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
constexpr int effectHeight = 24; // of their icons, with the time below
constexpr int none = -1;
enum Marker { privateNews, groupNews };

/** What is told. Where there is no room for all, the first of these gives way first. */
enum Subject { pointsForLater, points, groups, people, score, quest, autoPlay, target, mapTime, silence };

struct Note {
	int x = 0, y = 0;
	Ref<mFont> font;
	std::string text;
	Subject subject;
	int colour = none; // of a small square in front of it
	int marker = none; // a tap on it opens the chat
};

const Char& me() { return *Char::getMyChar(); }
MyVector<Card> grounds; // where the notes are
// The steady clock's reading divided by 1000. The stay on the map and the effects are measured
// against it, so their start and length have to be on the same scale.
std::int64_t now() { return Clock::steady() / 1000; }

bool isCovered()
{
	// On a PC the chat line does not hide the notes, elsewhere it does.
	const bool isWritten = !host::isPC() && InFront::top() == InFront::chatLine; // the line lies over them
	return GameCanvas::menu->showMenu || InfoDlg::isShow || Panels::isOpen() || MarroQuickHud::isOpen() ||
		   isWritten;
}
bool isSomebody() { return me().isHuman || me().isNhanban; }
const Ref<mFont>& blinking(int lit)
{
	// Yellow for the first `lit` ticks of every ten, red for the others: 5 gives an even blink, 8
	// a mostly yellow one.
	return gameTick % 10 < lit ? mFont::tahoma_7_yellow : mFont::tahoma_7_red;
}

/** Where the first note stands, less a line: clear of the status. */
Position start()
{
	const bool hasSlots =
		!(GameCanvas::isTouch && GameCanvas::isTouchControl) && Shortcuts::isPaintSelectSkill;
	const int top = GameCanvas::isTouch && GameCanvas::isKiemduyet ? 16 : -7;
	const int hud = GameCanvas::isTouchControlSmallScreen ? 80 : 45;
	// With touch, a band of 15, a top of -7 and the large screen this is -7 + 15 + 45 = 53, so the
	// first note stands at 65.
	const int y = top + (GameCanvas::isTouch ? Info::height + hud : 0);
	// Column adds a line before it places the first note. Taking `lineHeight` off here therefore
	// puts that note at least 2 pixels below `marroHudBottomY`.
	return {hasSlots ? 33 : 3, std::max(y, gI().marroHudBottomY + 2 - lineHeight)};
}

/** Else they wait for a higher level, or for a school. */
bool canRaiseSkill()
{
	// Raising goes one point at a time, so only the entry with exactly one point more than the
	// known skill counts. Empty entries are passed over.
	const auto isNext = [](const Skill& known, const Ref<Skill>& level) {
		return level && level->point == known.point + 1 && level->level <= me().clevel;
	};
	for (const auto& known : me().vSkill)
		for (const auto& level : known->template_->skills)
			if (isNext(*known, level.get()))
				return true;
	return false;
}

// Asked both by Column, which keeps the height free, and by `paintEffects`, which fills it. Both
// must use the same test, or icons and notes would overlap.
bool showsEffects() { return GameCanvas::isTouchControlLargeScreen && !me().vEff.isEmpty(); }

/** The notes from top to bottom, as they are now. They end above the controls. */
class Column {
public:
	Column() : x_(start().x), y_(start().y + (showsEffects() ? effectHeight : 0))
	{
		// This order is the one on the screen, from top to bottom. It is independent of the order
		// in Subject, which decides what is dropped.
		const struct {
			const char* name;
			void (Column::*add)();
		} parts[] = {
			{"silence", &Column::addSilence},       {"time on the map", &Column::addMapTime},
			{"unspent points", &Column::addPoints}, {"private messages", &Column::addPrivate},
			{"auto-play", &Column::addAuto},        {"messages of groups", &Column::addGroups},
			{"quest", &Column::addQuest},           {"target", &Column::addTarget},
			{"score", &Column::addScore},
		};
		for (const auto& [name, add] : parts)
			guard(name, [&, add = add] { (this->*add)(); });
		// Before the positions are given out, so that dropped notes leave no gaps and set no
		// markers.
		makeRoom();
		for (Note& note : notes) {
			note.x = x_;
			note.y = y_ += lineHeight;
			if (note.marker != none)
				markers[note.marker] = Position{x_, y_};
		}
	}

	// Before the notes are placed this is the top of the first one, which `makeRoom` relies on.
	// Afterwards it is the lower edge of the last.
	int end() const { return y_ + lineHeight; }

	std::vector<Note> notes;
	Array<std::optional<Position>> markers = Array<std::optional<Position>>(2);

private:
	void makeRoom()
	{
		// With a free edge at 200 and the first note at 65, 135 / 12 leaves 11 lines. The result
		// is negative when the notes would start below the edge, hence the bound of 0 in the loop.
		const int room = (TouchLayout::freeLeftEdge() - end()) / lineHeight;
		while (std::ssize(notes) > std::max(room, 0)) {
			// `silence` is the highest Subject, so the search can start from it. Each pass removes
			// at least one note, which ends the loop.
			Subject least = silence;
			for (const Note& note : notes)
				least = std::min(least, note.subject);
			// A subject goes as a whole, so more may go than is needed: five notes with room for
			// four, the least of them a score of two lines, leave three.
			std::erase_if(notes, [&](const Note& note) { return note.subject == least; });
		}
	}

	/** Clear of the icons, where they reach down to the notes, and of whoever stands in the middle. */
	int room() const
	{
		constexpr int halfBody = 10;
		const Card icons = MarroQuickHud::place();
		// `y_` is still the start here, so this asks whether the first line would begin above the
		// lower edge of the icons. If so, every line has to end to the left of them.
		const bool isBeside = icons.w > 0 && y_ + lineHeight < icons.y + icons.h;
		// Below the icons, with a width of 320 and icons at 100, the end is max(100, 150) = 150.
		// From x 3 that leaves 142 pixels.
		const int end = isBeside ? icons.x : std::max(icons.x, GameCanvas::w / 2 - halfBody);
		return end - x_ - 5;
	}

	/** In as many lines as it takes. */
	void add(Subject subject, const Ref<mFont>& font, const std::string& words, int colour = none,
			 int marker = none)
	{
		// The square takes its width from all lines of the note, though only the first one shows
		// it.
		const int square = colour == none ? 0 : lineHeight;
		// The exchanges hand square and marker to the first line and leave `none` for the rest, so
		// a wrapped note has one square and one place to tap.
		for (const std::string& line : font->splitFontArray(words, room_ - square))
			notes.push_back({.font = font,
							 .text = line,
							 .subject = subject,
							 .colour = std::exchange(colour, none),
							 .marker = std::exchange(marker, none)});
	}

	void addSilence()
	{
		if (ServerLine::isSilent())
			add(silence, mFont::tahoma_7_red, mResources::SERVER_SILENT);
	}

	void addMapTime()
	{
		// Nothing is told once the time has run out.
		const std::int64_t left = stay.start + stay.length - now();
		if (GameCanvas::isTouchControlLargeScreen && left >= 1)
			add(mapTime, mFont::tahoma_7_white, mResources::TIME + MarroUtil::getTime(left));
	}

	void addPoints()
	{
		constexpr int lastLevel = 20; // of beginners, who are told
		if (me().clevel > lastLevel)
			return;
		if (me().points->ofPotential > 0)
			add(points, mFont::tahoma_7_yellow, text("+", me().points->ofPotential, mResources::POTENIAL));
		// Points that cannot be spent yet are filed under the subject that gives way first of all.
		if (me().points->ofSkills > 0)
			add(canRaiseSkill() ? points : pointsForLater, mFont::tahoma_7_yellow,
				text("+", me().points->ofSkills, mResources::SKILL_PT));
	}

	void addPrivate()
	{
		if (const int senders = ChatManager::gI().waitList.size(); senders > 0)
			add(people, blinking(5), text("+", senders, " ", mResources::private_message), none, privateNews);
	}

	void addAuto()
	{
		if (const std::string task = Code::nameOfTask(); !task.empty())
			add(autoPlay, blinking(5), task);
	}

	void addGroups()
	{
		// The captions are ordered as both, clan alone, party alone.
		const bool isClan = ChatManager::isMessageClan, isParty = ChatManager::isMessagePt;
		if (isClan || isParty)
			add(groups, blinking(8),
				mResources::CLANPT_MESSAGE[isClan && isParty ? 0
										   : isClan          ? 1
															 : 2],
				none, groupNews);
	}

	void addQuest()
	{
		// On a battlefield the quest gives its place to the target's side. That line is filed
		// under `target`, so it is dropped together with the lines of `addTarget`.
		if (TileMap::typeMap == TileMap::MAP_CHIENTRUONG)
			return addSide();
		if (!me().isHuman)
			return;
		if (const Ref<Task>& task = me().taskMaint) {
			// While `taskTick` is at least 1 the step is yellow in ticks 5 to 9 of every ten,
			// otherwise it stays white.
			const bool isLit = GameCanvas::taskTick >= 1 && gameTick % 10 >= 5;
			add(quest, isLit ? mFont::tahoma_7_yellow : mFont::tahoma_7_white, stepOf(*task));
		} else if (const int map = QuestTargets::getTaskMapId(); map >= 0) {
			add(quest, mFont::tahoma_7_white, text(mResources::TASK_RECEIVE, " ", TileMap::mapNames[map]));
		} else if (map == QuestTargets::school) {
			add(quest, mFont::tahoma_7_white, mResources::TASK_SCHOOL);
		}
	}

	/** A step without a name belongs to the one before it. */
	static std::string stepOf(const Task& quest)
	{
		// Goes back to the nearest step with a name, and relies on there being one at or before
		// the current step.
		int named = quest.index;
		while (quest.subNames[named].empty())
			named--;
		// The numbers are those of the current step even when the name comes from an earlier one.
		// A need of -1 means that there is nothing to count.
		const int needed = quest.counts[quest.index];
		return needed == -1 ? quest.subNames[named]
							: text(quest.subNames[named], " ", quest.count, "/", needed);
	}

	/** On a battlefield: for whom the target fights. */
	void addSide()
	{
		// A focused character comes first here. One of another `cTypePk` adds no line, and the mob
		// is then not looked at.
		if (const Ref<Char> other = me().charFocus.get()) {
			switch (other->cTypePk) {
			case Char::PK_PHE1: return add(target, mFont::tahoma_7_white, mResources::WHITE_PARTY);
			case Char::PK_PHE2: return add(target, mFont::tahoma_7_white, mResources::BLACK_PARTY);
			case Char::PK_PHE3: return add(target, mFont::tahoma_7_white, mResources::PHE3_PARTY);
			}
		} else if (const Ref<Mob> mob = me().mobFocus.get()) {
			switch (mob->templateId) {
			case 96: return add(target, mFont::tahoma_7_white, mResources::BLACK_PARTY);
			case 97: return add(target, mFont::tahoma_7_white, mResources::WHITE_PARTY);
			case 93: return add(target, mFont::tahoma_7_white, mResources::PHE3_PARTY);
			default: return add(target, mFont::tahoma_7_white, mResources::NEUTRAL);
			}
		}
	}

	void addTarget()
	{
		if (const Ref<Mob> mob = me().mobFocus.get()) {
			// A maximum of 0 makes `addTarget` leave out the health, while the coloured square
			// stays.
			const bool isThing = isOneOf(mob->templateId, {0, 142, 143});
			addTarget(mFont::tahoma_7_white,
					  text(mob->getTemplate()->name, " lv", mob->level, " - id: ", mob->templateId), mob->hp,
					  isThing ? 0 : mob->maxHp, mob->getHPColor());
		} else if (const Ref<Npc> npc = me().npcFocus.get()) {
			addTarget(mFont::tahoma_7_yellow, npc->template_->name);
		} else if (const Ref<Char> other = me().charFocus.get()) {
			addTarget(mFont::tahoma_7_white, text(other->cName, " lv", other->clevel), other->cHP,
					  other->cMaxHP, getClassColor(*other));
		}
	}

	/** Without its label where that would take a second line, however much health is left. */
	void addTarget(const Ref<mFont>& font, const std::string& name, std::int64_t hp = 0,
				   std::int64_t maxHp = 0, int colour = none)
	{
		const auto with = [&](std::int64_t health) {
			return maxHp > 0 ? text(name, ": ", health, "/", maxHp) : name;
		};
		const std::string label = mResources::TARGET + ": ";
		// Measured with the full health in place of the present one, so that the label does not
		// come and go as the digits change: 95 of 1000 is measured as 1000/1000. The line height
		// taken off is the width of the square.
		const bool hasRoom = font->getWidth(label + with(maxHp)) <= room_ - lineHeight;
		add(target, font, hasRoom ? label + with(hp) : with(hp), colour);
	}

	void addScore()
	{
		const auto say = [&](const std::string& line) { add(score, mFont::tahoma_7_white, line); };
		const auto won = [](int number) { return text(mResources::PROPERTY, ": ", number); };
		if (TileMap::typeMap == TileMap::MAP_DAUTRUONG) {
			say(text(mResources::ACHIEVEMENT, ": ", me().countKill));
			say(text(mResources::MAX, ": ", me().countKillMax));
		} else if (TileMap::typeMap == TileMap::MAP_PB || isOneOf(TileMap::mapID, {114, 115, 116})) {
			say(won(OwnChar::dungeonPoints));
		} else if (TileMap::typeMap == TileMap::MAP_CHIENTRUONG) {
			say(won(OwnChar::battlefieldPoints));
			const auto& ranks = mResources::TITLE_CT;
			// Ranks beyond the last title keep the last title.
			say(ranks[std::min(OwnChar::battlefieldRank(), ranks.length() - 1)]);
		}
	}

	int x_, y_;
	const int room_ = room();
};

Card groundAround(int x, int y, int w, int h) { return {x - 3, y, w + 6, h}; }

Card groundOf(const Note& note)
{
	const int square = note.colour == none ? 0 : lineHeight;
	// One pixel lower than the note and exactly a line high, so the grounds of neighbouring notes
	// meet without overlapping. An overlap would be darkened twice.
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
	const Card ground = groundOf(note);
	// Made before the ground is drawn and alive until the function ends, so it spans the square
	// and the letters too.
	const Pale pale(hidesMe(ground));
	paintGround(g, ground);
	if (note.colour != none) {
		g.setColor(note.colour);
		g.fillRect(x, note.y + square, square, square);
		g.setColor(0);
		g.drawRect(x, note.y + square, square, square);
		// The same width that `groundOf` has added for the square.
		x += lineHeight;
	}
	note.font->drawString(g, note.text, x, note.y, mFont::LEFT, mFont::tahoma_7_grey);
}

/** Their icons, each with the time that is left. */
void paintEffects(mGraphics& g)
{
	if (!showsEffects())
		return;
	constexpr int pitch = 30; // for the time
	int x = start().x + 13;
	// The icons stand on this line and the time is written below it. The first note follows 12
	// pixels further down, which is the room for that time.
	const int y = start().y + effectHeight;
	for (const auto& effect : me().vEff) {
		SmallImage::drawSmallImage(g, effect->template_->iconId, x, y, mGraphics::TRANS_NONE,
								   mGraphics::BOTTOM | mGraphics::HCENTER);
		// An effect whose time is over keeps its icon and its place in the row as long as it is in
		// `vEff`, only without a time.
		if (const std::int64_t rest = effect->timeStart + effect->timeLength - now(); rest >= 0)
			mFont::tahoma_7_white->drawString(g, MarroUtil::getTime(rest), x, y + 1, mFont::CENTER,
											  mFont::tahoma_7_grey);
		x += pitch;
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
	const std::time_t time = Clock::wall() / 1000;
	char written[40] = "";
	// Without a local time the text stays empty and the line shows its label alone.
	if (const std::tm* const local = std::localtime(&time))
		std::strftime(written, sizeof written, "%d/%m/%Y - %H:%M:%S", local);
	return written;
}

/** Without its label where there is no room for it. */
std::string shortened(const std::string& line, int room)
{
	// Cuts up to the first ": ", so "Khu: 5 - ID Map: 12" becomes "5 - ID Map: 12". Every line
	// passed in has to contain that separator.
	return mFont::tahoma_7_yellow->getWidth(line) > room ? line.substr(line.find(": ") + 2) : line;
}

/**
 * On dark ground above the lower left corner: beside the thumb, clear of whoever stands on the map, and gone
 * where it would lie under a button. Small phones show a notice in its stead.
 */
void paintPlace(mGraphics& g, int notesEnd)
{
	if (!isSomebody() || (TouchLayout::isSmallPhone() && InfoMe::ticker.info))
		return;
	constexpr int line = 10, usual = 102; // from the lower edge
	const auto& names = TileMap::mapNames;
	// The names may not be there yet, or not include this map; then the line ends after its label.
	const bool isKnown = names && names.has(TileMap::mapID);
	std::string lines[] = {
		"Thời gian: " + dateAndTime(),
		"Map: " + (isKnown ? names[TileMap::mapID] : ""),
		text("Khu: ", TileMap::zoneID, " - ID Map: ", TileMap::mapID),
		text("Tọa độ X: ", me().cx, " - Y: ", me().cy),
	};
	const mFont& font = *mFont::tahoma_7_yellow;
	const TouchLayout::Span between = TouchLayout::betweenThumbs();
	const int x = host::isPC() ? 5 : between.left, room = between.right - x;
	int width = 0;
	// Each line loses its label by itself, so long and short forms can stand together. The widest
	// of them sets the ground.
	for (auto& each : lines) {
		each = shortened(each, room);
		width = std::max(width, font.getWidth(each));
	}
	const int height = line * static_cast<int>(std::size(lines)) + 3;
	// The largest y at which the block still ends above what lies below it. Four lines take 4 * 10
	// + 3 = 43 pixels.
	const int lowest = (host::isPC() ? TouchLayout::freeLeftEdge() : TouchLayout::autoButton().y) - height;
	int y = std::max(GameCanvas::h - usual, notesEnd);
	// Off the PC the block moves down towards two thirds of the view, but not past `lowest`. With
	// a height of 240 for canvas and view, a `lowest` of 150 and short notes: max(138, min(160,
	// 150)) = 150.
	if (!host::isPC())
		y = std::max(y, std::min(view.h * 2 / 3, lowest));
	// Notes that reach far down push the block below `lowest`, and then it is left out rather than
	// cut.
	if (width > room || y > lowest)
		return;
	const Card ground = groundAround(x, y, width, height);
	const Pale pale(hidesMe(ground));
	paintGround(g, ground);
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
	// Markers and grounds are emptied before the test for cover, so that nothing can be tapped or
	// avoided where no notes are shown.
	gI().messageMarkers = decltype(Column::markers)(2);
	grounds.removeAllElements();
	if (isCovered())
		return;
	const Column column;
	gI().messageMarkers = column.markers;
	for (const Note& note : column.notes)
		grounds.addElement(groundOf(note));
}

bool hidesMe(const Card& ground)
{
	constexpr int halfFace = 6, shoes = 5;
	// Turned from map into screen pixels, because the grounds are on the screen.
	const int x = me().cx - view.x - (TileMap::hasBareSides() ? 40 : 0), feet = me().cy - view.y;
	// The figure counts as 12 pixels wide and `ch` high, without its lowest 5 pixels. With feet at
	// 100, a ground that begins at 96 covers only the shoes and does not count.
	return x + halfFace > ground.x && x - halfFace < ground.x + ground.w && feet - shoes > ground.y &&
		   feet - me().ch < ground.y + ground.h;
}

int rightOfNotes(int top, int bottom)
{
	// Stays 0 when no ground crosses the rows between `top` and `bottom`. A ground that merely
	// touches them does not count.
	int right = 0;
	for (const Card& ground : grounds)
		if (ground.y < bottom && ground.y + ground.h > top)
			right = std::max(right, ground.x + ground.w);
	return right;
}

} // namespace vestarn::StatusHud

/*
 * Keeps the skills that the player has put on keys and on the slots of the screen, and draws those
 * slots. The three records are requested from the server, and their contents come in through the
 * functions for each record, which turn template ids back into skills. Changes to the slots are
 * written to the arrays and saved at once. The arrays hold the skills themselves, so after a
 * change of level sortSkill has to exchange them for the current ones.
 */
#include "gamescreen/Shortcuts.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/Skill.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
#include "data/mResources.h"
#include "front/ChatPopup.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/TField.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Images.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/StatusHud.h"
#include "host/Device.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/InFront.h"
#include "shell/Pale.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn::Shortcuts {

using namespace GameScr;

namespace {

using Slots = Array<Ref<Skill>>;

constexpr const char *keyRecord = "KSkill", *slotRecord = "OSkill", *chosenRecord = "CSkill";

// Looks only among the skills for fights. An id that is not there, such as the -1 of an empty
// slot, gives an empty Ref.
Ref<Skill> skillForFights(int templateId)
{
	for (const auto& skill : Char::getMyChar()->vSkillFight)
		if (skill->template_->id == templateId)
			return skill;
	return {};
}

bool isKept(const Bytes& ids) { return ids && ids.length() > 0; }

void save(const char* record, const Slots& slots)
{
	constexpr int own = 0, ofClone = 1;
	Bytes ids(slots.length());
	// One byte for each slot. An empty one is written as -1, which is 255 in the byte; load reads
	// it as a signed byte and gets -1 again. For the same reason only ids up to 127 come back
	// unchanged.
	std::ranges::transform(slots, ids.begin(), [](const Ref<Skill>& skill) {
		return static_cast<std::uint8_t>(skill ? skill->template_->id : -1);
	});
	Service::gI().saveRms(record, ids, Char::getMyChar()->isHuman ? own : ofClone);
}

void load(const char* record, Slots& slots, const Bytes& ids)
{
	// Emptied first, so that slots beyond the end of a short record stay empty: three ids for five
	// slots leave the last two free.
	slots.fill(nullptr);
	if (isKept(ids)) {
		for (int i = 0; i < std::min(slots.length(), ids.length()); i++)
			slots[i] = skillForFights(static_cast<std::int8_t>(ids[i]));
		return;
	}
	// Without a record the skills go in by their order in the list, and are saved, so that the
	// next load finds a record.
	Log::message("the first skills go into ", record);
	const auto& skills = Char::getMyChar()->vSkillFight;
	for (int i = 0; i < slots.length(); i++)
		slots[i] = skills.elementAt(i);
	save(record, slots);
}

void put(const char* record, Slots& slots, int slot, const Ref<Skill>& skill)
{
	slots[slot] = skill;
	save(record, slots);
}

Ref<Command> offer(const std::string& caption, const char* record, Slots& slots, int slot,
				   const Ref<Skill>& skill)
{
	// The command runs when the player chooses it, long after this function has returned. The
	// slots are captured by reference, so they must be one of the lasting arrays and never a local
	// one.
	return make<Command>(caption, [=, &slots] { put(record, slots, slot, skill); });
}

/** The same skill at the level that it has now, with its cool-down; none once it was unlearned. */
void renew(Ref<Skill>& held)
{
	if (!held)
		return;
	const Ref<Skill> now = Char::getMyChar()->getSkill(held->template_);
	// The later of the two times counts, so a new level does not end a running cool-down: if the
	// held skill was used at 5000 and the new one at 0, the new one gets 5000.
	if (now)
		now->lastTimeUseThisSkill = std::max(now->lastTimeUseThisSkill, held->lastTimeUseThisSkill);
	held = now;
}

void useChosenSkill()
{
	const int slot = gI().selectedIndexSkill;
	// The index may be -1 while nothing is chosen, and the slot may have been emptied since. The
	// skill is passed as its own Ref, so that it stays valid if the slot changes during use.
	if (onScreenSkill.has(slot) && onScreenSkill[slot])
		Combat::doUseSkill(Ref<Skill>(onScreenSkill[slot]), false, true);
}

// --- painting ---

constexpr int marked = 0xE74B3C;

/** Phones show them around the button that strikes. */
bool areRound() { return !host::isPC() && GameCanvas::isTouchControl; }

bool isShown()
{
	// On a PC with touch the row waits until there are two skills to choose from.
	const bool isTooEarly = host::isPC() && GameCanvas::isTouch && Char::getMyChar()->vSkill.size() < 2;
	// A PC has the key that sends in their place.
	const bool isWriting = InFront::top() == InFront::chatLine && !Panels::isOpen() && !host::isPC();
	return isPaintSelectSkill && !isTooEarly && (InFront::isSeen(InFront::map) || isWriting) &&
		   !gI().isDead();
}

bool isHighlighted(int slot)
{
	// Lit in ticks 6 to 9 of every ten, so the chosen slot blinks.
	return slot == gI().selectedIndexSkill && !Panels::isOpen() && GameCanvas::gameTick % 10 > 5;
}

void paintRoundSlot(mGraphics& g, int x, int y, int slot)
{
	// The circles are placed by their upper left corner and nest around one middle: 31 wide from x
	// - 3 and 27 wide from x - 1 both centre near x + 12, where paintSlot puts the icon. Changing
	// a size means moving its corner too.
	g.setColor(0x061018, 0.84f);
	g.fillCircle(x - 3, y - 3, 31);
	g.setColor(slot == gI().selectedIndexSkill ? 0xF3C95B : 0xB7792D, 0.96f);
	g.drawCircle(x - 3, y - 3, 31, 2);
	g.setColor(0x365B70, 0.95f);
	g.drawCircle(x - 1, y - 1, 27, 1);
	if (!isHighlighted(slot))
		return;
	g.setColor(0xFFFFFF, 0.42f);
	g.fillCircle(x + 1, y + 1, 22);
}

void paintSquareSlot(mGraphics& g, int x, int y, int slot)
{
	if (GameCanvas::isTouchControl) {
		g.drawImage(Images::imgSkill, x - 1, y - 1);
	} else {
		g.setColor(0xFFCC88);
		g.drawRect(x - 1, y - 1, 25, 25);
	}
	if (isHighlighted(slot)) {
		g.setColor(0xFFFFFF, 0.42f);
		g.fillRect(x + 1, y + 1, 22, 22);
	} else if (!GameCanvas::isTouch) {
		g.setColor(0);
		g.fillRect(x, y, 24, 24);
	}
}

/** Around the skill in hand. */
void paintMark(mGraphics& g, int x, int y)
{
	g.setColor(marked);
	if (areRound())
		g.drawCircle(x + 2, y + 2, 19, 1);
	else
		g.drawRect(x + 2, y + 2, 19, 19);
}

/** The key that uses it, or its number. */
void paintLabel(mGraphics& g, int x, int y, int slot)
{
	const mFont& font = *mFont::numberb_white;
	// With isChangMapKey the labels begin at 6 and go round after 9: slot 0 shows 6, slot 3 shows
	// 9 and slot 4 shows 0. Otherwise slot 0 shows 1.
	if (areRound())
		font.drawString(g, text(slot + 1), x + 26, y + 17, mFont::RIGHT, mFont::tahoma_7_grey);
	else if (host::isPC() && InFront::isFree(InFront::map)) // not while keys write
		font.drawString(g, text(GameCanvas::isChangMapKey ? (slot + 6) % 10 : slot + 1), x + 11,
						y - font.getHeight() - 2, mFont::LEFT);
}

void paintSlot(mGraphics& g, int slot)
{
	const int x = skillRow.x + slotX[slot], y = slotY[slot];
	// Stays until the end of the function, so that frame, icon and label turn pale together. The
	// square is that of the outermost circle.
	const Pale pale(StatusHud::hidesMe({x - 3, y - 3, 31, 31}));
	if (areRound())
		paintRoundSlot(g, x, y, slot);
	else
		paintSquareSlot(g, x, y, slot);
	const Ref<Skill>& skill = onScreenSkill[slot];
	if (!skill)
		return;
	if (skill == Char::getMyChar()->myskill)
		paintMark(g, x, y);
	skill->paint(x + 12, y + 12, g);
	paintLabel(g, x, y, slot);
}

} // namespace

void sortSkill()
{
	Char& me = *Char::getMyChar();
	// The order by id matters beyond this function: load fills slots from the front of this list
	// when there is no record, and onCSkill falls back to its first entry.
	me.vSkillFight.sort(
		[](const auto& one, const auto& other) { return one->template_->id < other->template_->id; });
	std::ranges::for_each(keySkill, renew);
	std::ranges::for_each(onScreenSkill, renew);
	renew(me.lastNormalSkill);
}

void loadSkillShortcut()
{
	for (const char* const record : {keyRecord, slotRecord, chosenRecord})
		Service::gI().loadRMS(record);
}

// The ids are looked up among the skills for fights, so those must be there before the record
// arrives, or the slots stay empty.
void onKSkill(const Bytes& kSkillID) { load(keyRecord, keySkill, kSkillID); }
void onOSkill(const Bytes& oSkillID) { load(slotRecord, onScreenSkill, oSkillID); }

void onCSkill(const Bytes& cSkillID)
{
	Char& me = *Char::getMyChar();
	const Ref<Skill> chosen = isKept(cSkillID) ? skillForFights(static_cast<std::int8_t>(cSkillID[0]))
											   : me.vSkillFight.elementAt(0);
	// An id that is no longer among the skills leaves the one in hand as it was. The server is
	// told of the skill in hand either way, if there is one.
	if (chosen)
		me.myskill = me.lastNormalSkill = chosen;
	if (me.myskill)
		Service::gI().selectSkill(me.myskill->template_->id);
}

void addSkillShortcut(const Ref<Skill>& skill)
{
	// Such a skill works without being pressed and so takes up no slot.
	if (skill->template_->type == Skill::SKILL_AUTO_USE)
		return;
	// Each array is searched by itself, so the skill may land in different places. An array
	// without a free slot stays as it is.
	for (Slots* slots : {&onScreenSkill, &keySkill})
		if (const auto free = std::ranges::find(*slots, nullptr); free != slots->end())
			*free = skill;
	Char& me = *Char::getMyChar();
	if (!me.myskill)
		me.myskill = skill;
	save(keyRecord, keySkill);
	save(slotRecord, onScreenSkill);
}

void doSetKeySkill(const Ref<SkillTemplate>& skillTemplate)
{
	const Ref<Skill> skill = Char::getMyChar()->getSkill(skillTemplate);
	const auto& captions = TField::isQwerty ? mResources::KEY_QWERTY : mResources::KEY_T9;
	MyVector<Ref<Command>> entries;
	// The chosen set of captions must have one for each key slot.
	for (int i = 0; i < keySkill.length(); i++)
		entries.addElement(offer(captions[i], keyRecord, keySkill, i, skill));
	GameCanvas::menu->startAt(entries, 0);
}

void doSetOnScreenSkill(const Ref<SkillTemplate>& skillTemplate)
{
	const Ref<Skill> skill = Char::getMyChar()->getSkill(skillTemplate);
	MyVector<Ref<Command>> entries;
	for (int i = 0; i < onScreenSkill.length(); i++) {
		entries.addElement(offer(text(mResources::CELLS, " ", i + 1), slotRecord, onScreenSkill, i, skill));
		// Offers the filled slots and the first free one, so that no gap arises: with two filled
		// there are three entries. doChangeSkill needs this, as it goes back to the start at the
		// first empty slot.
		if (!onScreenSkill[i])
			break;
	}
	GameCanvas::menu->startAt(entries, 0);
}

void doChangeSkill()
{
	Screen& screen = gI();
	screen.nSkill =
		static_cast<int>(std::ranges::count_if(onScreenSkill, [](const auto& s) { return bool(s); }));
	if (screen.nSkill < 2)
		return;
	int& chosen = screen.selectedIndexSkill;
	// At the first press the walk starts from the skill in hand, not from the beginning. With
	// three skills and slot 1 in hand, this press goes on to slot 2, and the next finds slot 3
	// empty and returns to 0.
	if (!isPaintSelectSkill || chosen == -1) {
		isPaintSelectSkill = true;
		const auto inHand = std::ranges::find(onScreenSkill, Char::getMyChar()->myskill);
		if (inHand != onScreenSkill.end())
			chosen = static_cast<int>(inHand - onScreenSkill.begin());
	}
	chosen++;
	if (!onScreenSkill.has(chosen) || !onScreenSkill[chosen])
		chosen = 0;
	// Moving on only chooses; the skill is used once this command is run from the centre key.
	screen.center = screen.cmdChosenSkill = make<Command>("", useChosenSkill);
}

void placeSkillRow()
{
	constexpr int top = 55;
	// Only small touch screens move the row, to stay below the notices. A negative height counts
	// as zero: -10 gives 55, and 20 gives 75.
	if (GameCanvas::isTouchControlSmallScreen && slotY)
		slotY.fill(top + std::max(Info::height, 0));
}

void paintSelectedSkill(mGraphics& g)
{
	if (!isShown())
		return;
	for (int slot = 0; slot < onScreenSkill.length(); slot++)
		paintSlot(g, slot);
}

// The anchor is the corner of the first slot. Without a usable row both values are set to 0 and
// the result is false, so callers must look at the result before using them.
bool findQuickHudAnchor(int& left, int& top)
{
	const bool hasPlace = GameCanvas::isTouch && !GameCanvas::isTouchControlSmallScreen && slotX && slotY;
	left = hasPlace ? skillRow.x + slotX[0] : 0;
	top = hasPlace ? slotY[0] : 0;
	return hasPlace;
}

} // namespace vestarn::Shortcuts

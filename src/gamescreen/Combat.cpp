/*
 * Turns a press of fire, a skill slot or a potion key into a deed of the own character. beginOrder
 * chooses the target and what to do with it; only a strike or a buff goes on to useSkillInHand,
 * while talking, meeting players and picking up are finished on the spot. For a target out of
 * reach the order stays in the character while it walks, and endApproach fires again with the
 * stored press at the end of the way. checkAuto drives this: it first runs a postponed skill, then
 * looks after the order, then lets the character fight by itself.
 */
#include "gamescreen/Combat.h"

#include <algorithm>
#include <utility>

#include "autoplay/Code.h"
#include "autoplay/Hands.h"
#include "chars/Char.h"
#include "chars/CharFocus.h"
#include "chars/CharItems.h"
#include "chars/CharMounts.h"
#include "chars/CharSkills.h"
#include "chars/Effect.h"
#include "chars/OwnChar.h"
#include "chars/ServerEffect.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/Approach.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::Combat {

using namespace GameScr;

namespace {

using enum GameCanvas::LogicalKey;
using Deed = Char::Deed;

constexpr int sweetsMap = 130;
constexpr int revivalSkill = 49;

bool isBuff(const Ref<Skill>& skill) { return skill->template_->type == Skill::SKILL_CLICK_USE_BUFF; }
bool isRevival(const Ref<Skill>& skill) { return skill->template_->type == Skill::SKILL_CLICK_LIVE; }

/** By the server. */
bool isHeld(const Char& me) { return me.isFrozen() || OwnChar::isLockKey() || me.isCaptcha; }

// These two extra conditions stop new orders only. endLostOrder asks isHeld instead, so an order
// already given outlives a wait box or a blink.
bool isBound(const Char& me) { return isHeld(me) || InfoDlg::isLock || me.isBlinking; }

bool isProtected(const Char& me, const Mob& mob)
{
	constexpr int mayBeStruck[] = {166, 167}; // by their own side, too
	return isAllyOf(me, mob) && std::ranges::find(mayBeStruck, mob.templateId) == std::end(mayBeStruck);
}

/** What fire does with it at this moment. */
Deed deedWith(const Char& me, const Ref<Shared>& target)
{
	if (const auto mob = target.as<Mob>())
		return isAlive(*mob) && !isProtected(me, *mob) ? Deed::strike : Deed::none;
	if (const auto other = target.as<Char>()) {
		if (other->isNhanban || other->isInvisible || other->statusMe == Char::A_HIDE)
			return Deed::none;
		// An Npc passes the cast to Char as well, so it has to be ruled out before asking whether
		// the other can be attacked.
		return !target.as<Npc>() && me.isMeCanAttackOtherPlayer(*other) ? Deed::strike : Deed::talk;
	}
	// Whatever is neither monster nor character counts as a thing on the ground; an empty target
	// gives none.
	return target ? Deed::pickUp : Deed::none;
}

void fire(FireOrder order);

/** Fires again where the way to the target ends. */
void endApproach(Char& me)
{
	const bool isAsked = std::ranges::find(GameCanvas::keyPressedz, true) != GameCanvas::keyPressedz.end();
	endLostOrder(me); // the player may just have chosen another target
	// Any key pressed in this step holds the repeated shot back, so that it can't get ahead of
	// what the player wants now.
	if (isApproaching() && !isAsked && !me.skillPaint && Approach::goOn(me))
		fire(me.press);
}

// --- what fire does with each kind of target ---

/** The skill in hand can be used; the player is told why not. */
bool checkSkillValid()
{
	const Char& me = *Char::getMyChar();
	// A missing skill slips past this test and is reported by the next one, which therefore has to
	// come before hasWeapon.
	if (me.myskill && me.myskill->manaUse > me.cMP)
		InfoMe::addInfo(mResources::NOT_ENOUGH_MP);
	else if (!me.myskill || !me.myskill->isLearned())
		GameCanvas::startOKDlg(mResources::SKILL_FAIL);
	else if (!hasWeapon(me))
		GameCanvas::startOKDlg(mResources::WEAPON_EMPTY);
	else
		return true;
	return false;
}

bool checkSkillValid2()
{
	const Char& me = *Char::getMyChar();
	return me.myskill && canUse(me, *me.myskill);
}

/** The monster in focus is of the own side and takes sweets. */
bool isMobSameParty()
{
	constexpr int first = 142, second = 143;
	const Char& me = *Char::getMyChar();
	const Ref<Mob> mob = me.mobFocus.get();
	// PK_PHE1 gives 142, PK_PHE2 and PK_PHE3 both give 143, and everybody else -1, which stands
	// for no monster.
	const int friendly = me.cTypePk == Char::PK_PHE1                                  ? first
						 : me.cTypePk == Char::PK_PHE2 || me.cTypePk == Char::PK_PHE3 ? second
																					  : -1;
	return mob && mob->templateId == friendly;
}

/** A skill for fights is at hand; where it is out of reach, the way there has begun. */
bool prepareStrike(Char& me)
{
	if (!me.myskill)
		return false;
	// Tested ahead of checkSkillValid so that a strike without a weapon brings a passing line; a
	// buff doesn't come through here and gets the dialog.
	if (!hasWeapon(me)) {
		InfoMe::addInfo(mResources::WEAPON_FAIL);
		return false;
	}
	if (isRevival(me.myskill) || !checkSkillValid())
		return false;
	me.cvx = 0;
	// While there is still a way to go this ends the shot; the one that endApproach fires later
	// passes all the checks above again.
	return Approach::begin(me);
}

void talkTo(Char& me, Npc& npc)
{
	if (!Approach::begin(me))
		return;
	// The Npc turns to the player: standing at 100 with the player at 140 it gets 1, the other way
	// round -1.
	npc.cdir = npc.cx < me.cx ? 1 : -1;
	const int id = npc.template_->npcTemplateId;
	if (id != Npc::KHU_VUC)
		return ServerMenus::askForMenu(id);
	Service::gI().openUIZone();
	InfoDlg::showWait();
}

void meet(Char& me, const Ref<Char>& other, bool isFromSlot)
{
	const bool isArena = TileMap::typeMap == TileMap::MAP_DAUTRUONG;
	// Approach::begin stands first, so the character walks up to the other one even where no menu
	// follows, as after a press from a slot or, in the arena, with somebody who is still on their
	// feet.
	if (Approach::begin(me) && other->charID >= 0 && !isFromSlot && (!isArena || other->isDying()))
		openPlayerMenu(other);
}

void pickUp(Char& me, ItemMap& thing)
{
	if (me.statusMe != Char::A_STAND || !Approach::begin(me))
		return;
	Service::gI().pickItem(thing.itemMapID);
	OwnChar::isManualFocus = false;
	// Each press sends a request, but the time is renewed only after answerTime has run out;
	// otherwise repeated presses would put off the end of the wait again and again.
	if (const std::int64_t now = Clock::steady(); now - thing.askedForAt > ItemMap::answerTime)
		thing.askedForAt = now;
}

/** True when the skill in hand shall be used now; anything else that fire means is done here. */
bool beginOrder(Char& me, FireOrder press)
{
	// Returns before the order is cleared, so a press during a skill leaves the present order as
	// it is.
	if (isBound(me) || me.skillPaint)
		return false;
	// The parameter is a copy, so clearing the order can't wipe it even when endApproach passes
	// me.press.
	static_cast<CharOrder&>(me) = {};
	me.press = press;
	// A buff needs no target and skips the search for one. With an Npc in focus fire still means
	// talking, whatever is in hand.
	if (me.myskill && isBuff(me.myskill) && !me.npcFocus)
		return checkSkillValid();
	if (const Ref<Mob> mob = me.mobFocus.get(); !inFocus(me) || (mob && !isAlive(*mob)))
		focusNearestMob(me);
	// Read again, since focusNearestMob may just have changed the focus.
	me.target = inFocus(me);
	me.deed = deedWith(me, me.target.get());
	switch (me.deed) {
	case Deed::strike: return prepareStrike(me);
	case Deed::talk:
		if (const Ref<Npc> npc = me.npcFocus.get())
			talkTo(me, *npc);
		else
			meet(me, me.charFocus.get(), press.isFromSlot);
		return false;
	case Deed::pickUp: pickUp(me, *me.itemFocus.get()); return false;
	case Deed::none: return false;
	}
	return false;
}

/** Nobody fights from the saddle. */
void dismount(Char& me)
{
	CharMounts& mount = *me.mount;
	// A machine that was left behind earlier doesn't count again, so further blows bring no second
	// puff.
	const bool leavesMachine = !mount.isMotoBehind && (isHaveMoto(me) || isHaveNewMount(me));
	if (!mount.isWolf && !leavesMachine)
		return;
	if (mount.isWolf)
		me.timeSummon = Clock::steady();
	if (leavesMachine)
		mount.isMotoBehind = true;
	mount.isWolf = mount.isMoto = mount.isNewMount = false;
	ServerEffect::addServerEffect(ServerEffect::puff, self(&me), 1);
}

void useSkillInHand(Char& me, bool isShortcut)
{
	me.useSkill(me.myskill->animation(), Skill::ATT_STAND);
	// skillPaint shows whether useSkill has begun anything. If not, the character stays mounted
	// and no skill is remembered.
	if (!me.skillPaint)
		return;
	me.currentFireByShortcut = isShortcut;
	dismount(me);
	// Neither a skill from a slot nor a buff becomes the normal one that is to come back later.
	if (!isShortcut && !isBuff(me.myskill))
		me.lastNormalSkill = me.myskill;
}

void offerSweets(const std::string& caption, int templateId)
{
	// The command holds a copy of the number and not the monster, which may be gone by the time
	// the player chooses.
	GameCanvas::menu->startAt(
		{make<Command>(caption, [templateId] { Service::gI().sendCatkeo(templateId); })}, 0);
}

void fire(FireOrder order)
{
	constexpr int sweetTooth = 144;
	const Ref<Char> me = Char::getMyChar();
	if (me->statusMe == Char::A_DEAD || !beginOrder(*me, order))
		return;
	if (!order.isByItself)
		gI().struckAt = Clock::steady();
	const Ref<Mob> mob = me->mobFocus.get();
	// Sweets go before the skill in hand, even a buff. isMobSameParty is true only with a monster
	// in focus, so mob needs no test of its own here.
	if (isMobSameParty())
		offerSweets(mResources::CAT_KEO, mob->templateId);
	else if (mob && mob->templateId == sweetTooth && TileMap::mapID == sweetsMap)
		offerSweets(mResources::CHO_KEO, mob->templateId);
	else
		useSkillInHand(*me, order.isShortcut);
}

// --- skills from slots ---

/** The one for fights comes back after it. */
void takeForOnce(Char& me, const Ref<Skill>& skill)
{
	// What a shortcut put in hand is itself there for once and isn't remembered. With A in hand,
	// slot B stores A; slot C, pressed while the flag of B is set, leaves A stored.
	if (me.myskill && me.myskill->template_->type == Skill::SKILL_CLICK_USE_ATTACK &&
		!me.currentFireByShortcut)
		me.lastNormalSkill = me.myskill;
	me.myskill = skill;
}

/** One that can't be used now is not taken in hand. Whoever is on the way to a target walks on. */
void castOnMyself(Char& me, const Ref<Skill>& skill)
{
	// Both are read first because takeForOnce replaces the skill and useSkillInHand sets the flag.
	const Ref<Skill> before = me.myskill;
	const bool isForOnce = me.currentFireByShortcut;
	takeForOnce(me, skill);
	if (!isBound(me) && checkSkillValid())
		useSkillInHand(me, true);
	// doUseSkill comes here only with no skill in use, so skillPaint now means that this one has
	// begun. The server hears of the choice only in that case.
	if (!me.skillPaint) {
		me.myskill = before;
		return;
	}
	Service::gI().selectSkill(skill->template_->id);
	// The buff has pushed out a skill that was still to strike at the end of the way. checkAuto
	// runs this before endApproach, so that skill is in hand again on arrival.
	if (isForOnce && isApproaching())
		me.nextSkill = [before] {
			takeForOnce(*Char::getMyChar(), before);
			Char::getMyChar()->currentFireByShortcut = true;
		};
}

// --- fighting by itself ---

bool isMovementPressed()
{
	const int keys[] = {Key::NUM2, Key::NUM4, Key::NUM6, 14, 15, rightArrow, leftArrow, upArrow};
	return std::ranges::any_of(keys, [](int key) { return GameCanvas::keyPressedz[key]; });
}

/** By hand: they strike blow by blow. */
bool isSteering()
{
	return GameCanvas::thumb || GameCanvas::heldSideways() != 0 || GameCanvas::heldDownwards() != 0;
}

/** In this step. A press stays until the skill in use is over. */
bool noteFirePress()
{
	const bool isDown = GameCanvas::keyPressedz[fireKey] || GameCanvas::keyPressedz[spaceKey];
	// True only in the step in which the key goes down: down, down, up, down gives true, false,
	// false, true. The exchange stands on the left so that the state is stored in each call.
	return !std::exchange(gI().isFireSeen, isDown) && isDown;
}

void takeFirePress(Char& me)
{
	constexpr std::int64_t shortOrder = 800;
	Screen& screen = gI();
	const std::int64_t now = Clock::steady();
	// Measured from the press just before: presses at 0, 700 and 1600 ms make the second one
	// quick, but not the third.
	const bool isSecond = now - std::exchange(screen.lastFire, now) < shortOrder;
	// Presses go round in a ring: a quick second one starts the fight, the next makes the
	// character stay put, and one more ends both. A dying character skips the middle stage.
	if (me.fightsOn == FightsOn::no) {
		if (!isSecond || !me.mobFocus || !checkSkillValid2() || Code::task || isSteering())
			return; // a task goes on by itself
		me.fightsOn = FightsOn::starting;
		// checkAuto counts down in this same step already, so the ninth count, this one included,
		// turns starting into yes.
		me.startsIn = 9;
		GameCanvas::keyPressedz[fireKey] = GameCanvas::keyPressedz[spaceKey] = false;
	} else if (!me.lockAutoMove && !me.isDying()) {
		me.lockAutoMove = true;
	} else {
		resetAuto();
		GameCanvas::keyPressedz[Key::NUM4] = GameCanvas::keyPressedz[Key::NUM6] = false;
	}
}

// --- potions ---

bool hasInBag(const Char& me, int type)
{
	return me.items->bag && std::ranges::any_of(me.items->bag, [&](const Ref<Item>& item) {
			   return item && item->template_ && item->template_->type == type;
		   });
}

void drink(int type, const std::string& none)
{
	const Ref<Char> me = Char::getMyChar();
	if (me->doUsePotion(type))
		return;
	// The potion is there but was refused, which is put down to the level. That none is left goes
	// unsaid once the character fights by itself.
	if (hasInBag(*me, type))
		InfoMe::addInfo(mResources::NOT_ENOUGH_LEVEL);
	else if (me->fightsOn != FightsOn::yes)
		InfoMe::addInfo(none);
}

bool isHealing(const Char& me)
{
	constexpr int potionAtWork = 21;
	const std::int64_t now = Clock::steady() / 1000;
	return std::ranges::any_of(me.vEff, [&](const auto& effect) {
		// In seconds. A potion with one second or less to go counts as over: begun at 100 for 10,
		// it still works at 108 but no longer at 109.
		return effect->template_->id == potionAtWork && effect->timeStart + effect->timeLength - now > 1;
	});
}

void askToRevive(int charID)
{
	constexpr std::int64_t pause = 500;
	const Ref<Char> me = Char::getMyChar();
	const std::int64_t now = Clock::steady();
	const bool isReady = me->myskill && !me->myskill->isCooldown() && !me->skillPaint;
	// A request exactly 500 ms after the last one is still dropped, without a word to the player.
	if (!isReady || now - gI().timeLastBuff <= pause)
		return;
	gI().timeLastBuff = now;
	Service::gI().buffLive(charID);
	const bool isOnGround = TileMap::tileTypeAt(me->cx, me->cy, TileMap::T_TOP);
	me->useSkill(entry(skillPaints, revivalSkill), isOnGround ? Skill::ATT_STAND : Skill::ATT_FLY);
	me->isHitDue = false; // the request is its hit
	saveLoadPreviousSkill(*me);
}

} // namespace

// A shortcut counts as a slot too, which keeps meet from opening the player menu.
void doFire(bool isFireByShortCut) { fire({isFireByShortCut, isFireByShortCut}); }

void doUseSkill(const Ref<Skill>& skill, bool isShortcut, bool isSelectSkill)
{
	const Ref<Char> me = Char::getMyChar();
	Screen& screen = gI();
	screen.selectedIndexSkill = -1;
	if (screen.center == screen.cmdChosenSkill)
		screen.center = nullptr;
	if (me->skillPaint) {
		const bool isUnderWay = isRevival(skill) && me->skillPaint->id == revivalSkill;
		if (isUnderWay)
			return; // pressed twice
		// There is room for one skill only, so a later press replaces the one that waits. The
		// arguments are kept as copies until checkAuto makes the call.
		me->nextSkill = [=] { doUseSkill(skill, isShortcut, isSelectSkill); };
		return;
	}
	if (isBuff(skill))
		return castOnMyself(*me, skill);
	closeAllButLine();
	if (isRevival(skill)) {
		const Ref<Char> other = me->charFocus.get();
		if (other && other->isDying() && !other->isNhanban)
			revive(skill, other->charID);
		else
			InfoMe::addInfo(mResources::NOBODY_FALLEN);
		return;
	}
	if (skill->isCooldown() && skill != me->myskill)
		return; // its slot shows how long; what is in hand can be used meanwhile
	if (isSelectSkill)
		Service::gI().selectSkill(skill->template_->id);
	if (isShortcut)
		takeForOnce(*me, skill);
	else
		me->myskill = skill;
	me->currentFireByShortcut = isShortcut;
	// With an Npc in focus the skill is only taken in hand, since fire could start a talk instead.
	if (!me->npcFocus)
		fire({isShortcut, true});
}

Ref<Skill> revivalSkillOf(const Char& who)
{
	const auto found = std::ranges::find_if(
		who.vSkill, [](const auto& skill) { return isRevival(skill) && skill->isLearned(); });
	return found == who.vSkill.end() ? Ref<Skill>() : *found;
}

void revive(const Ref<Skill>& skill, int charId)
{
	Service::gI().selectSkill(skill->template_->id);
	Char& me = *Char::getMyChar();
	takeForOnce(me, skill);
	askToRevive(charId);
	// askToRevive may return early without asking; without this call the revival skill would then
	// stay in hand.
	saveLoadPreviousSkill(me);
}

bool hasWeapon(const Char& who)
{
	return who.items->body.has(Item::TYPE_VUKHI) && who.items->body[Item::TYPE_VUKHI];
}

// Asks the same as checkSkillValid but tells the player nothing. Mana equal to the cost is enough.
bool canUse(const Char& who, const Skill& skill)
{
	return skill.manaUse <= who.cMP && skill.isLearned() && hasWeapon(who);
}

void doUseHP()
{
	if (!isHealing(*Char::getMyChar()))
		drink(Item::TYPE_HP, mResources::HP_EMPTY);
}

void doUseMP() { drink(Item::TYPE_MP, mResources::MP_EMPTY); }

void autoFocus()
{
	// A reference, so -1 ends the search for good once the player has left the map. For one merely
	// off the screen the number stays and the next call tries again.
	int& wanted = gI().cLastFocusID;
	if (wanted < 0)
		return;
	const Ref<Char> me = Char::getMyChar(), other = findCharInMap(wanted);
	if (!other) {
		wanted = -1;
		me->charFocus = nullptr;
	} else if (isCharInScreen(*other) && !other->isNhanban) {
		me->charFocus = other;
		me->clearFocus(Target::character);
		OwnChar::isManualFocus = true;
	}
}

void checkAuto()
{
	const Ref<Char> me = Char::getMyChar();
	if (!me->skillPaint && me->nextSkill)
		std::exchange(me->nextSkill, nullptr)();
	endApproach(*me);
	if (TileMap::mapID == sweetsMap || isMobSameParty())
		return;
	const bool hasKeys = InFront::isFree(InFront::speech);
	if (hasKeys && isMovementPressed())
		resetAuto();
	if (hasKeys && noteFirePress())
		takeFirePress(*me);
	const Ref<Mob> mob = me->mobFocus.get();
	const bool hasTarget = mob ? isAlive(*mob) : bool(me->itemFocus); // the next one may be out of reach
	// Tries only on every tenth tick, and not on the way to a target, where a new shot would clear
	// the order being carried out.
	if (me->fightsOn != FightsOn::no && Hands::owner() == Hands::player && GameCanvas::gameTick % 10 == 0 &&
		hasTarget && !isApproaching())
		fire({.isByItself = true});
	if (me->fightsOn == FightsOn::starting && --me->startsIn <= 0)
		me->fightsOn = FightsOn::yes;
}

void resetAuto()
{
	Char& me = *Char::getMyChar();
	me.fightsOn = FightsOn::no;
	me.lockAutoMove = false;
}

bool staysPut() { return Char::getMyChar()->lockAutoMove; }

bool isApproaching()
{
	const Char& me = *Char::getMyChar();
	// A move point alone may belong to a plain walk; only a deed makes it the way to a target.
	return me.currentMovePoint && me.deed != Deed::none;
}

void endLostOrder(Char& me)
{
	if (me.currentFireByShortcut && !me.currentMovePoint && !me.skillPaint) {
		saveLoadPreviousSkill(me);
		me.currentFireByShortcut = false;
	}
	// A buff cast on the way has its own hit due, which must not be taken back because the target
	// of the order is lost.
	const bool isStrengthening = me.isHitDue && me.myskill && isBuff(me.myskill);
	if (me.deed == Deed::none || isStrengthening)
		return;
	const Ref<Shared> target = me.target.get();
	// A change of focus ends the order only during the walk; a blow already begun goes on.
	const bool isLeft = me.currentMovePoint && inFocus(me) != target;
	// The same target may call for another deed by now, as when a player to talk to becomes one to
	// strike; that ends the order too.
	if (!isLeft && !isHeld(me) && deedWith(me, target) == me.deed)
		return;
	if (me.isHitDue && !isHeld(me)) {
		// With nobody in reach the target is empty, deedWith gives none, and the next call looks
		// again.
		me.target = nextInReach(me); // by the time that the blow lands there may be somebody
		return;
	}
	// Reached with a hit due only when the character is held: the blow is called off together with
	// the order.
	if (me.isHitDue)
		takeBack(me);
	static_cast<CharOrder&>(me) = {};
}

} // namespace vestarn::Combat

/*
 * Moves a character on by one step. `update` runs the parts in a fixed order: pets, skill, mount
 * and effects first, then what differs between the own character and the others, then `act`, which
 * lets the state in `statusMe` move the body unless a hit holds it. Death, leap and the last
 * corrections follow, on the new position. The step can end before `act`: for the own character
 * when it leaves the map, for another when it rests and has no way to go.
 */
#include <algorithm>
#include <cstdlib>

#include "chars/Arrow.h"
#include "chars/Char.h"
#include "chars/CharEffects.h"
#include "chars/CharFocus.h"
#include "chars/CharInfo.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMotion.h"
#include "chars/CharMounts.h"
#include "chars/CharSent.h"
#include "chars/CharSkills.h"
#include "chars/CharUpkeep.h"
#include "chars/Domsang.h"
#include "chars/OwnChar.h"
#include "chars/ServerEffect.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Combat.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "world/Background.h"
#include "world/Dust.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr std::int64_t blinkTime = 2'000;
constexpr std::int64_t restBeforeLastMove = 500;

/** The pet goes with its item. */
void dropLostPet(Char& c)
{
	// Only an empty slot takes the pet away; while the equipment is unknown or too short to have
	// that slot, the pet stays.
	if (c.items->body && c.items->body.has(Item::TYPE_THUNUOI) && !c.items->body[Item::TYPE_THUNUOI])
		c.mobMe = nullptr;
}

/** Each piece of fashion that is worn runs through its ten steps. */
void stepFashion(Char& c)
{
	CharLooks& looks = *c.looks;
	const struct {
		int id;
		int& step;
	} worn[] = {
		{looks.ID_Bien_Hinh, looks.fBienhinh}, {looks.ID_MAT_NA, looks.fMatNa},  {looks.ID_RANK, looks.fRank},
		{looks.ID_NAME, looks.fName},          {looks.ID_WEAPON, looks.fWeapon}, {looks.ID_LEG, looks.fLeg},
		{looks.ID_Body, looks.fBody},          {looks.ID_HAIR, looks.fHair},     {looks.ID_PP, looks.fPP}};
	for (const auto& [id, step] : worn)
		if (id >= 0)
			step = (step + 1) % 10;
}

void stepPets(Char& c)
{
	if (c.mobMe)
		updateMobMe(c);
	if (c.mobVithu)
		updateMobVithu(c);
}

/** Won, lost and drawn are three bands of thirty; each ends at its own foot. */
void stepDuelResult(Char& c)
{
	// Counts down on every second tick. From 90 it goes by 89 and 88 down to 60 and is then set to
	// zero; one that starts at 60 ends the same way at 30.
	if (c.resultTest <= 0 || GameCanvas::gameTick % 2 != 0)
		return;
	c.resultTest--;
	if (c.resultTest == 60 || c.resultTest == 30)
		c.resultTest = 0;
}

void stepSkill(Char& c)
{
	updateSkillPaint(c);
	// Pet and arrow are held by references of their own, so they live through `update` even if it
	// takes them off the character.
	if (const Ref<Mob> pet = c.mobMe; pet && !isImportedAnimatedPet(pet->templateId))
		pet->update();
	if (const Ref<Arrow> arrow = c.arrow)
		arrow->update();
}

void stepMount(Char& c)
{
	CharMounts& mount = *c.mount;
	if (const Ref<Item> worn = getValidMountItem(c)) {
		constexpr int vitality = 66;
		for (const auto& option : worn->options)
			if (option->optionTemplate->id == vitality)
				mount.vitaWolf = option->param;
	} else {
		mount.vitaWolf = 0;
		mount.isMoto = mount.isWolf = mount.isNewMount = mount.isMotoBehind = false;
		mount.poses = {};
	}

	mount.isWolf = mount.isWolf && mount.vitaWolf >= CharMounts::wolfVitality;
	if (mount.isWolf)
		updateEffwolfMove(c);
	else if (mount.isMoto)
		updateEffmotoMove(c);

	constexpr int lastFrame = 5;
	for (const auto& puff : c.effects->vDomsang.snapshot()) {
		puff->update();
		if (puff->frame > lastFrame)
			c.effects->vDomsang.removeElement(puff);
	}
}

void leadCamera(const Char& c)
{
	// Shows more of what lies ahead than behind: in a view 600 wide the goal is cx + 100 - 300 =
	// cx - 200 facing right, and cx - 400 facing left.
	GameScr::cameraGoalX = c.cx + c.cdir * GameScr::view.w / 6 - GameScr::view.w / 2;
	GameScr::cameraGoalY = c.cy - GameScr::view.h * 2 / 3;
}

void stayOnMap(Char& c)
{
	constexpr int edge = 10;
	const int x = std::max(edge, std::min(c.cx, TileMap::pxw - edge));
	if (x != c.cx)
		c.cvx = 0;
	c.cx = x;
}

/** To where the player has sent it. */
void walkToTarget(Char& c)
{
	if (c.isFastened() || Combat::staysPut())
		c.currentMovePoint = nullptr;
	if (!c.currentMovePoint || (c.statusMe != Char::A_STAND && c.statusMe != Char::A_RUN))
		return;
	constexpr int near = 10;
	const int way = c.currentMovePoint->xEnd - c.cx;
	c.statusMe = Char::A_RUN;
	c.cdir = way > 0 ? 1 : -1;
	if (std::abs(way) <= near) {
		if (Combat::isApproaching())
			c.stand(); // and waits for a chance to strike
		else
			c.currentMovePoint = nullptr;
	} else {
		c.cvx = c.getSpeed() * c.cdir;
		c.cvy = 0;
		c.hasSetOut = true;
	}
}

/** The server hears once more where it has come to rest. */
void reportRest(Char& c)
{
	CharSent& sent = *c.sent;
	const std::int64_t now = Clock::steady();
	// Armed by movement, set off once by rest: if it moved last at 1000, the report is asked for
	// in the first step after 1500, and not again until it has moved.
	if (!c.isAtRest()) {
		sent.currMove = now;
		sent.isLastMove = true;
	} else if (sent.isLastMove && now - sent.currMove > restBeforeLastMove) {
		OwnChar::isSendMove = true;
		sent.isLastMove = false;
		sent.currMove = now;
	}
}

/** What only the own character does. False when it leaves the map. */
bool stepMe(Char& c)
{
	if (c.charFocus && !GameScr::vCharInMap.contains(c.charFocus.get()))
		c.charFocus = nullptr;
	stayOnMap(c);
	if (askToLeaveMap(c))
		return false;
	if (Clock::steady() - c.timeStartBlink >= blinkTime)
		c.isBlinking = false;
	walkToTarget(c);
	searchFocus(c);
	reportRest(c);
	return true;
}

/** Beside it at the same height, or right above it. */
bool coversName(const Char& other, const Char& c)
{
	// `above` is positive when the other one stands higher. At the same height it covers the name
	// up to 34 aside; 1 to 31 higher, up to 23 aside.
	const int dx = std::abs(other.cx - c.cx), above = c.cy - other.cy;
	return above == 0 ? dx < 35 : above > 0 && above < 32 && dx <= 23;
}

/** A name that another character stands on does not show. */
void makeRoomForNames(Char& c)
{
	if (GameCanvas::gameTick % 20 != 0 || c.charID < 0)
		return;
	// The answer holds until the next check, twenty ticks later. Each check starts from visible,
	// so a name comes back once the other one has moved off.
	c.paintName = true;
	for (const auto& other : GameScr::vCharInMap)
		if (other && other != &c && coversName(*other, c))
			c.paintName = false;
}

/** Where the mount's dust rises. */
void placeMountDust(Char& c)
{
	CharMounts& mount = *c.mount;
	// The distances differ by the way it faces: running at x 100, the dust rises at 125 facing
	// right and at 72 facing left.
	const auto wolf = [&](int ahead, int back, int upAhead, int upBack) {
		if (!mount.isWolf)
			return;
		mount.dustX = c.cx + (c.cdir == 1 ? ahead : -back);
		mount.dustY = c.cy - (c.cdir == 1 ? upAhead : upBack);
	};
	switch (c.statusMe) {
	case Char::A_STAND:
	case Char::A_RUN: wolf(25, 28, 15, 15); break;
	case Char::A_JUMP: wolf(25, 27, 30, 30); break;
	case Char::A_FALL: wolf(25, 24, 19, 20); break;
	}
	if (mount.isMoto && c.statusMe == Char::A_RUN) {
		mount.dustX = c.cx + 15 * c.cdir; // the wheels
		mount.dustX1 = c.cx - 27 * c.cdir;
		mount.dustY = mount.dustY1 = c.cy;
	}
}

/** A strong motorbike starts on its back wheel. */
void rearUp(Char& c)
{
	constexpr int steps = 20;
	const bool isStarting = c.statusMe == Char::A_RUN && c.mount->isMoto &&
							mountId(c) == CharMounts::redMotorbike && getValidMountItem(c)->sys > 3;
	// Looks at the count before it is raised, so 0 to 19 rear up, twenty steps in all. Any break
	// in the run starts the count over.
	c.isBocdau = isStarting && c.timeBocdau < steps;
	c.timeBocdau = isStarting ? c.timeBocdau + 1 : 0;
}

void stepState(Char& c)
{
	rearUp(c);
	placeMountDust(c);
	switch (c.statusMe) {
	case Char::A_STAND: return updateStand(c);
	case Char::A_RUN: return updateRun(c);
	case Char::A_JUMP: return updateJump(c);
	case Char::A_FALL: return updateFall(c);
	case Char::A_DEADFLY: return updateDeadFly(c);
	case Char::A_WATERRUN: return updateWaterRun(c);
	case Char::A_WATERDOWN: return updateWaterDown(c);
	case Char::A_NOTHING:
		if (c.cf == BodyFrames::hurt)
			c.cf = 0;
	}
}

/** A hit holds it for a moment, whatever it was doing. */
void act(Char& c)
{
	if (c.isInjure < 1)
		return stepState(c);
	c.cf = BodyFrames::hurt;
	c.isInjure--;
}

void startWaitingDeath(Char& c)
{
	if (c.isDeathDue)
		startDie(c, c.grave.x, c.grave.y);
}

/** The leap to another place: gone for ten steps, then there. */
void leap(Char& c)
{
	constexpr int steps = 10, landing = 38;
	if (!c.moveFast)
		return;
	std::int16_t& step = c.moveFast[0];
	// Ten calls raise the counter from 0 to 10 and return, the first with a puff; the eleventh
	// sets it down at the new place.
	if (step < steps) {
		if (step++ == 0)
			ServerEffect::addServerEffect(ServerEffect::puff, self(&c), 1);
		return;
	}
	c.putAt(c.moveFast[1], c.moveFast[2]);
	ServerEffect::addServerEffect(ServerEffect::puff, self(&c), 1);
	if (!c.me)
		return;
	const bool isFalling = !TileMap::tileTypeAt(c.cx, c.cy, TileMap::T_TOP);
	if (isFalling)
		c.statusMe = Char::A_FALL;
	else
		c.stand();
	// `showSkill` and not `useSkill`: the landing is only shown, costs no mana and sets no hit
	// due.
	if (const Ref<SkillPaint> skill = GameScr::entry(GameScr::skillPaints, landing))
		c.showSkill(skill, isFalling ? Skill::ATT_FLY : Skill::ATT_STAND);
}

} // namespace

void Char::update()
{
	cxBefore = cx;
	cyBefore = cy;
	dropLostPet(*this);
	stepFashion(*this);
	sendMove(*this);
	stepPets(*this);
	// Cleared in every step, so whatever protects the character has to set it again each time.
	isEffBatTu = false;
	stepDuelResult(*this);
	// Before the skill is stepped, so that an order that can't be carried out any more is gone
	// when a strike falls due.
	if (me)
		Combat::endLostOrder(*this);
	stepSkill(*this);
	stepMount(*this);
	if (me)
		useByItself(*this);
	if (cHP > 0)
		feelEffects(*this);
	if (cmtoChar)
		leadCamera(*this);
	tick = (tick + 1) % 100;

	if (me) {
		if (!stepMe(*this))
			return;
	} else {
		makeRoomForNames(*this);
		if (isAtRest() && !approachMovePoint(*this))
			return;
	}
	act(*this);

	startWaitingDeath(*this);
	leap(*this);
	takeLastPosition(*this);
	mount->tickEffWolf = (mount->tickEffWolf + 1) % 6;
	fixMove(*this);
	updateDataEff(character, statusMe);
	// After `act`, which still reads these flags for the dust and the rearing.
	if (looks->ID_HORSE >= 0)
		mount->isNewMount = mount->isMoto = mount->isWolf = false;
	updateNewMount(*this);
	updateRiderFrame(*this);
}

void Char::stand()
{
	// The speed stays as it is; `halt` is the one that clears it.
	timeBocdau = 0;
	statusMe = A_STAND;
	timeSummon = Clock::steady();
}

void halt(Char& c)
{
	c.statusMe = Char::A_NOTHING;
	c.cvx = c.cvy = c.breath = c.stride = 0;
	c.isRolling = false;
}

void raiseDust(const Char& c)
{
	constexpr int behind = 8;
	Dust::startDust(-1, c.cx + behind, c.cy);
	Dust::startDust(1, c.cx - behind, c.cy);
}

} // namespace vestarn

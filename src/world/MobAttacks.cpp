/*
 * Carries an attack from the server's order to the monster's return. startAttack() stores the
 * target and enters Phase::strikes; attack() then runs once a step and picks the pet, skill, new
 * boss or normal way. When the phase turns to returns, goHome() brings the monster back and rest()
 * ends MA_ATTACK. isBusyAttackSomeOne links all this to Mob::update(): a blow not dealt by then
 * lands as soon as the status has changed.
 */
#include <algorithm>
#include <cstdlib>
#include <optional>

#include "chars/Char.h"
#include "chars/EffectAuto.h"
#include "chars/MonsterDart.h"
#include "chars/ServerEffect.h"
#include "data/WorldRecords.h"
#include "shell/Canvas.h"
#include "world/BossStrikes.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/MobFrames.h"
#include "world/MobKinds.h"

namespace vestarn {

namespace {

using Phase = Mob::Phase;

constexpr int longestAttack = 12; // steps

// The target's place as read for this step. At most one of the two references is set; both are
// empty when a pet goes for another monster.
struct Target {
	int x, y;
	Ref<Char> c;
	Ref<BuNhin> decoy;
};

std::optional<Target> targetOf(const Mob& mob)
{
	// A decoy that is gone gives no target at all; the character in cFocus does not take its
	// place.
	if (mob.typeAtt == 1) {
		if (const Ref<BuNhin> decoy = mob.bFocus.get())
			return Target{decoy->x, decoy->y, {}, decoy};
	} else if (const Ref<Char> c = mob.cFocus.get())
		return Target{c->cx, c->cy, c, {}};
	return std::nullopt;
}

/** A pet's. */
std::optional<Target> targetOfPet(const Mob& mob)
{
	// A character goes before a monster if both are set.
	if (const Ref<Char> c = mob.charToAttack.get())
		return Target{c->cx, c->cy, c, {}};
	if (const Ref<Mob> other = mob.mobToAttack.get())
		return Target{other->x, other->y, {}, {}};
	return std::nullopt;
}

bool isWithin(const Mob& mob, const Target& target, int dx, int dy)
{
	return std::abs(target.x - mob.x) <= dx && std::abs(target.y - mob.y) <= dy;
}

int sideOf(const Mob& mob, const Target& target) { return target.x > mob.x ? 1 : -1; }

bool isHeld(const Mob& mob) { return mob.isDontMove || mob.isIce || mob.isWind; }
bool canMove(const Mob& mob, const MobTemplate& kind) { return kind.type != Mob::TYPE_DUNG && !isHeld(mob); }

void rest(Mob& mob)
{
	mob.status = Mob::MA_STANDWAIT;
	mob.restSteps = 0;
}

void goHome(Mob& mob, const MobTemplate& kind)
{
	if (canMove(mob, kind)) {
		// A quarter of the way each step: from 100 away it has 75 left, then 57. Whole division
		// moves nothing below 4, so arrival is counted from less than 5. A held monster waits here
		// until it is free.
		mob.x += (mob.xFirst - mob.x) / 4;
		mob.y += (mob.yFirst - mob.y) / 4;
	}
	if (std::abs(mob.xFirst - mob.x) < 5 && std::abs(mob.yFirst - mob.y) < 5)
		rest(mob);
}

void closeIn(Mob& mob, const MobTemplate& kind, const Target& target)
{
	if (!canMove(mob, kind))
		return;
	// A third of the gap each step, so 90 becomes 60 and then 40, and the target is not overshot.
	// Height follows much more slowly, and not at all below a gap of 20.
	mob.x += (target.x - mob.x) / 3;
	if (MobKinds::flies(kind))
		mob.y += (target.y - mob.y) / 20;
}

bool isOffLeash(const Mob& mob, const MobTemplate& kind)
{
	return std::abs(mob.x - mob.xFirst) > kind.rangeMove;
}

const Array<std::int8_t>& sequence(const MobTemplate& kind, int index)
{
	// The empty array is static because a reference to it is returned.
	static const Array<std::int8_t> none;
	return kind.frameBossAttack.has(index) ? kind.frameBossAttack[index] : none;
}

/** The near one, or the one for a target further away. */
const Array<std::int8_t>& sequenceFor(const Mob& mob, const MobTemplate& kind, const Target& target)
{
	// Either distance is enough: a target 200 to the side but only 5 lower still counts as near.
	const bool isNear = std::abs(target.x - mob.x) < 48 || std::abs(target.y - mob.y) < 10;
	return sequence(kind, isNear ? 0 : 1);
}

// The normal attack.

int strikeFrame(const Mob& mob, const MobTemplate& kind)
{
	// The table may name one picture, ask for the running sequence, or leave it at usual, which
	// alternates with the tick.
	const int own = MobFrames::poses(mob.templateId).strike;
	if (own == MobFrames::running)
		return MobFrames::attack(mob.templateId, GameCanvas::gameTick);
	if (own != MobFrames::usual)
		return own;
	return GameCanvas::gameTick % 4 < 2 ? 1 : kind.type == Mob::TYPE_BAY_DAU ? 3 : 0;
}

/** In reach of the target. */
int nearFrame(const Mob& mob, const MobTemplate& kind)
{
	const int own = MobFrames::poses(mob.templateId).strikeNear;
	if (own == MobFrames::running)
		return MobFrames::attack(mob.templateId, GameCanvas::gameTick);
	if (own != MobFrames::usual)
		return own;
	// Kinds with three pictures have none at index 3.
	return kind.imgs.length() == 3 ? 0 : 3;
}

void chooseFrame(Mob& mob, const MobTemplate& kind, const Target& target)
{
	const int gap = std::abs(target.x - mob.x);
	// Close to the target, or for a kind that cannot walk, this replaces the picture that attack()
	// has set. A boss then overwrites it again from its sequence.
	if (gap < 24 || kind.type == Mob::TYPE_DUNG)
		mob.frame = nearFrame(mob, kind);
	if (!mob.isBoss)
		return;
	const auto& frames = sequenceFor(mob, kind, target);
	if (++mob.frameIndex >= MobFrames::length(frames))
		mob.frameIndex = 0;
	mob.frame = MobFrames::entry(frames, mob.frameIndex);
}

// The phase counts as well: whatever turned it to returns in this step, a picture or the leash,
// makes the blow fall now, because the next step only goes home. The two named kinds strike at the
// entry before the last: with 8 entries, at index 6.
bool isTimeToStrike(const Mob& mob, const MobTemplate& kind, const Target& target)
{
	const bool hasSequenceToEnd =
		(mob.templateId == 166 || mob.templateId == 167) && MobFrames::length(sequence(kind, 0)) > 0;
	return mob.attackPhase == Phase::returns || mob.attackSteps > longestAttack ||
		   isWithin(mob, target, 11, 11) || (mob.isBoss && isWithin(mob, target, 47, 14)) ||
		   (hasSequenceToEnd && mob.frameIndex == sequence(kind, 0).length() - 2);
}

void hit(Mob& mob, Char& target)
{
	mob.isBusyAttackSomeOne = false;
	target.doInjure(mob.dame, mob.dameMp, mob.isBoss, mob.templateId);
}

void strikeDecoy(Mob& mob, const Target& target)
{
	// Within reach the decoy is hurt at once; otherwise a dart is sent to it.
	if (isWithin(mob, target, 23, 14))
		target.decoy->doInjure();
	else
		MonsterDart::addMonsterDart(mob.x - 5, mob.y + mob.dir * 10 - (mob.isBoss ? 20 : 0), target.decoy);
	mob.isBusyAttackSomeOne = false;
}

/** What does not land now does so when the monster is back home. */
void strikeFromAfar(Mob& mob, Char& target)
{
	if (!mob.isBoss) {
		mob.isBusyAttackSomeOne = false; // the dart brings it
		return MonsterDart::addMonsterDart(mob.x - 5, mob.y + mob.dir * 10, false, mob.level, mob.templateId,
										   mob.dame, mob.dameMp, self(&target));
	}
	const BossStrike strike = playBossStrike(mob, target, Reach::far);
	// A boss's strike that is neither thrown nor a hit leaves the flag set, and this is how
	// landPendingHit() knows that a blow is still due.
	if (strike.isThrown)
		mob.isBusyAttackSomeOne = false;
	else if (strike.isKnown && strike.isHit)
		hit(mob, target);
}

void strikeCharacter(Mob& mob, const Target& target)
{
	// A boss reaches twice as far to the side as others, 47 against 23, at the same height of 14.
	if (mob.isBoss && isWithin(mob, target, 47, 14)) {
		hit(mob, *target.c);
		playBossStrike(mob, *target.c, Reach::near);
	} else if (isWithin(mob, target, 23, 14))
		hit(mob, *target.c);
	else
		strikeFromAfar(mob, *target.c);
}

void attackNormally(Mob& mob, const MobTemplate& kind, const Target& target)
{
	chooseFrame(mob, kind, target);
	// These pictures end the approach, so the strike follows in this same step.
	if (mob.frame == 3 || mob.frame == 6 || mob.frame == 7)
		mob.attackPhase = Phase::returns;
	closeIn(mob, kind, target);
	if (isOffLeash(mob, kind))
		mob.attackPhase = Phase::returns;
	mob.attackSteps++;
	if (isTimeToStrike(mob, kind, target)) {
		mob.attackPhase = Phase::returns;
		if (target.decoy)
			strikeDecoy(mob, target);
		else
			strikeCharacter(mob, target);
	}
	mob.dir = mob.x < target.x ? 1 : -1;
}

// Attacks whose effect the server names.

void playSkill(const Mob& mob, const Target& target)
{
	constexpr int usualEffect = 59;
	const int dir = sideOf(mob, target);
	// An effect of tool 1 needs an id. Tool 0 falls back on the usual effect for a negative id,
	// and other values of typeTool play nothing.
	if (mob.typeTool == 1 && mob.idSkill_atk >= 0)
		EffectAuto::addEffectAuto(mob.idSkill_atk, target.x, target.y, 1, -1, dir);
	else if (mob.typeTool == 0)
		ServerEffect::addServerEffect(mob.idSkill_atk < 0 ? usualEffect : mob.idSkill_atk, target.x, target.y,
									  1, dir);
}

/** One step of a boss's sequence; the effect plays so many entries before its end. False when it is over. */
bool playSequence(Mob& mob, const MobTemplate& kind, const Target& target, int entriesLeft)
{
	const auto& frames = sequence(kind, mob.typeAtk);
	const int length = MobFrames::length(frames);
	mob.frame = MobFrames::entry(frames, mob.frameIndex);
	// At the end the boss rests where it stands and does not go home first. Pet targets are
	// dropped so that approachTargetOfPet() does not start the sequence again. An empty sequence
	// ends here at once, without its effect.
	if (mob.frameIndex >= length) {
		mob.frameIndex = 0;
		mob.mobToAttack = nullptr;
		mob.charToAttack = nullptr;
		rest(mob);
		return false;
	}
	// With 6 entries the effect plays at index 5 when entriesLeft is 1, and at index 4 when it is
	// 2. The lower bound lets a sequence of one entry still play it.
	if (mob.frameIndex == std::max(0, length - entriesLeft))
		playSkill(mob, target);
	mob.frameIndex++;
	return true;
}

void attackWithSkill(Mob& mob, const MobTemplate& kind, const Target& target)
{
	mob.dir = sideOf(mob, target);
	if (mob.isBoss) {
		// No blow is dealt on this branch: it stays pending and lands once the boss has left
		// MA_ATTACK.
		if (!playSequence(mob, kind, target, 1))
			return;
	} else {
		mob.frame = strikeFrame(mob, kind);
		// The effect shows on the first step, but the hit comes on the 13th. If the leash ends the
		// attack sooner, the blow waits until the monster is home.
		if (mob.attackSteps++ == 0)
			ServerEffect::addServerEffect(mob.idSkill_atk, target.x, target.y, 1, mob.dir);
		if (mob.attackSteps > longestAttack) {
			hit(mob, *target.c);
			mob.attackPhase = Phase::returns;
		}
	}
	closeIn(mob, kind, target);
	if (isOffLeash(mob, kind))
		mob.attackPhase = Phase::returns;
}

void attackAsNewBoss(Mob& mob, const MobTemplate& kind, const Target& target)
{
	const auto& frames = sequenceFor(mob, kind, target);
	// The sequence is chosen anew each step, so a target that moves may switch it midway; an index
	// past the new length ends the attack. The blow itself lands after the return.
	if (GameCanvas::gameTick % 2 == 0 && ++mob.frameIndex >= MobFrames::length(frames)) {
		mob.attackPhase = Phase::returns;
		mob.frameIndex = 0;
	}
	mob.frame = MobFrames::entry(frames, mob.frameIndex);
}

void attackAsPet(Mob& mob, const MobTemplate& kind, const Target& target)
{
	// Other pets are moved by approachTargetOfPet() instead.
	if (!mob.isBoss)
		return;
	mob.dir = sideOf(mob, target);
	// The effect plays one entry earlier than in attackWithSkill(). Once the sequence is over the
	// boss stays where it is.
	if (playSequence(mob, kind, target, 2))
		closeIn(mob, kind, target);
}

int beginOfAttack(int templateId)
{
	const int begin = MobFrames::poses(templateId).attackBegin;
	return begin == MobFrames::running ? MobFrames::attack(templateId, GameCanvas::gameTick) : begin;
}

} // namespace

void Mob::beginAttack()
{
	status = MA_ATTACK;
	attackPhase = Phase::strikes;
	attackSteps = 0;
}

void Mob::startAttack(const Ref<Char>& cFocus)
{
	this->cFocus = cFocus;
	typeAtt = 0;
	// Marks a new blow as due. dame and dameMp are not set here and are read when it lands.
	isBusyAttackSomeOne = true;
	beginAttack();
	frameIndex = beginOfAttack(templateId);
}

void Mob::startAttack(const Ref<BuNhin>& bFocus)
{
	this->bFocus = bFocus;
	typeAtt = 1;
	beginAttack();
}

void Mob::setTypeAtk(int idSkill_atk, int typeAtk, int typeTool)
{
	this->idSkill_atk = idSkill_atk;
	this->typeAtk = typeAtk;
	this->typeTool = typeTool;
}

void Mob::attack()
{
	const Ref<MobTemplate> kind = getTemplate();
	// A pet's target goes before the one set by startAttack().
	if (const auto target = targetOfPet(*this))
		return attackAsPet(*this, *kind, *target);

	const auto target = targetOf(*this);
	// A decoy is always attacked without the skill, so attackWithSkill() can rely on a character
	// being there.
	const bool hasSkill = idSkill_atk >= 0 && !(target && target->decoy);
	const bool hasOwnSequence = hasSkill || MobKinds::isNewBoss(*this);
	if (!hasOwnSequence)
		frame = strikeFrame(*this, *kind);
	// A target that has gone sends the monster home just as a finished attack does. frameIndex is
	// reset so that the next sequence does not begin in the middle.
	if (attackPhase != Phase::strikes || !target) {
		attackPhase = Phase::returns;
		if (hasOwnSequence)
			frameIndex = 0;
		return goHome(*this, *kind);
	}
	if (hasSkill)
		attackWithSkill(*this, *kind, *target);
	else if (hasOwnSequence)
		attackAsNewBoss(*this, *kind, *target);
	else
		attackNormally(*this, *kind, *target);
}

/** A boss plays its sequence there; any other pet runs up to its target and strikes once. */
void Mob::approachTargetOfPet()
{
	const auto target = targetOfPet(*this);
	if (!target)
		return;
	if (isBoss) {
		// Begins only once; while the attack runs, attack() moves the sequence on and must keep
		// its index.
		if (status != MA_ATTACK) {
			beginAttack();
			frameIndex = 0;
		}
		return;
	}
	const bool isReached = std::abs(target->x - x) < 20 && std::abs(target->y - y) < 20;
	const Ref<Mob> prey = mobToAttack.get();
	// The prey is read only when the target is no character, in which case it came from
	// mobToAttack. Statuses below MA_STANDWAIT are MA_INHELL and MA_DEADFLY.
	const bool isDead = target->c ? target->c->isDying() : prey->status < MA_STANDWAIT;
	dir = sideOf(*this, *target);
	x += (target->x - x) / 4;
	y += (target->y - y) / 4;
	if (!isReached && !isDead)
		return;
	// The effect plays also when the target has died on the way, so that the order is used up.
	// Both targets are then dropped, which stops the run at the next step.
	playSkill(*this, *target);
	mobToAttack = nullptr;
	charToAttack = nullptr;
}

void Mob::attackOtherInRange()
{
	struct AreaHit {
		int templateId, effect, times;
		bool isOnTarget;
	};
	constexpr AreaHit hits[] = {
		{115, 81, 1, false},  {116, 84, 1, false},  {138, 90, 1, false},  {139, 91, 1, false},
		{141, 121, 1, false}, {144, 121, 1, false}, {162, 121, 1, false}, {163, 121, 1, false},
		{160, 124, 1, false}, {140, 110, 2, false}, {161, 110, 2, false}, {164, 126, 1, true},
		{165, 126, 1, true},  {166, 103, 1, true},
	};
	// Most effects appear on the player's own character, whoever is attacked; those marked
	// isOnTarget need a living cFocus reference. Kinds that are not listed show nothing.
	for (const AreaHit& each : hits)
		if (each.templateId == templateId)
			if (const Ref<Char> on = each.isOnTarget ? cFocus.get() : Char::getMyChar())
				ServerEffect::addServerEffect(each.effect, on, each.times);
}

} // namespace vestarn

/*
 * Steps each monster on the client between the server's commands. update() first settles what
 * overrides the current status (hiding, a blow still due, death), then hands the monster to one
 * handler for its status. The handlers write position, picture and the next status straight into
 * the Mob, so a change of status takes effect at the next switch. They share restSteps, timeStatus
 * and frameIndex as counters, which is why the code that changes status often resets them too.
 * Death runs from startDie() through flyDead() to vanish(), and riseAgain() starts the next life.
 */
#include "world/Mob.h"

#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Numbers.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/Camera.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Res.h"
#include "shell/ServerPicture.h"
#include "world/MapObjects.h"
#include "world/MobFrames.h"
#include "world/MobKinds.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

using namespace MobKinds;

constexpr std::int64_t sinkTime = 1200;

/** They come out for a target only. */
bool lurks(int templateId) { return isOneOf(templateId, {168, 175, 179}); }

/** The fliers among them go back into hiding at the end of their leash. */
bool lurksInTheAir(int templateId) { return isOneOf(templateId, {175, 179}); }

bool walks(const MobTemplate& kind) { return kind.type >= Mob::TYPE_DI && kind.type <= Mob::TYPE_LET; }
bool isInFirstHalf() { return GameCanvas::gameTick % 4 < 2; }

/** 1 right, -1 left, 0 when nobody is there any more. */
int facingOf(const Weak<Char>& who)
{
	const Ref<Char> c = who.get();
	return c ? c->cdir : 0;
}

int bossMove(const Mob& mob, const MobTemplate& kind)
{
	return MobFrames::entry(kind.frameBossMove, mob.frameIndex);
}

void advanceBossMove(Mob& mob, const MobTemplate& kind)
{
	if (++mob.frameIndex >= MobFrames::length(kind.frameBossMove))
		mob.frameIndex = 0;
}

// Both conditions must hold: enough steps and enough time since timeCurrent. The steps depend on
// the id so that neighbours do not set off together: mob 7 needs more than 17 steps, mob 10 more
// than 10.
bool hasRested(const Mob& mob)
{
	return mob.restSteps > mob.mobId % 10 + 10 && Clock::steady() - mob.timeCurrent > Mob::timewait;
}

// Negative speed is upwards. flyDead() adds 1 before each move, so the body rises by 4, 3, 2 and
// 1, hangs for a step and then falls. bounceRest is left out here and therefore becomes 0.
void throwBack(Mob& mob, int speed)
{
	mob.status = Mob::MA_DEADFLY;
	mob.fall = {.speed = -5, .drift = speed};
}

/** The blow that the server has told of lands once the attack is over. */
void landPendingHit(Mob& mob)
{
	if (mob.status == Mob::MA_ATTACK || !mob.isBusyAttackSomeOne)
		return;
	// Flag and focus are cleared before the blow is dealt, so it lands once. If the target is gone
	// the blow is dropped. A lurking kind, left without a focus, goes into hiding at the next
	// update().
	mob.isBusyAttackSomeOne = false;
	const Ref<Char> target = mob.cFocus.get();
	mob.cFocus = nullptr;
	if (target)
		target->doInjure(mob.dame, mob.dameMp, mob.isBoss, mob.templateId);
}

// Resting.

void idleAsNewBoss(Mob& mob, const MobTemplate& kind)
{
	mob.restSteps++;
	// The sequence moves on at every second tick only, half as fast as the steps are counted.
	if (GameCanvas::gameTick % 2 == 0)
		advanceBossMove(mob, kind);
	mob.frame = bossMove(mob, kind);
	if (hasRested(mob)) {
		mob.status = Mob::MA_WALK;
		mob.restSteps = 0;
	}
}

void hover(Mob& mob, const MobTemplate& kind)
{
	if (mob.isBoss)
		mob.frame = bossMove(mob, kind);
	else if (mob.templateId < firstWithSequences)
		mob.frame = isInFirstHalf();
	else
		mob.frame = MobFrames::walk(mob.templateId, GameCanvas::gameTick);
	// From a count of zero a flier hovers for one to three steps, depending on its id.
	if (++mob.restSteps > mob.mobId % 3)
		mob.status = Mob::MA_WALK;
}

// The order of the tests matters: new bosses and fliers have their own way of resting and must be
// taken out before the general case. Types after TYPE_BAY_DAU stay in this status with their
// picture unchanged.
void standWait(Mob& mob, const MobTemplate& kind)
{
	mob.timeStatus = 0;
	if (isNewBoss(mob))
		return idleAsNewBoss(mob, kind);
	if (flies(kind))
		return hover(mob, kind);
	if (kind.type > Mob::TYPE_BAY_DAU)
		return;
	mob.frame = mob.isBoss ? GameCanvas::gameTick % 101 < 2 : MobFrames::poses(mob.templateId).stand;
	mob.restSteps++;
	if (hasRested(mob))
		mob.status = Mob::MA_WALK;
}

void sitAfterLanding(Mob& mob)
{
	mob.timeStatus = 0;
	mob.frame = 0;
	// Mob 7 waits until the count passes 7 % 5 + 40 = 42, so it takes off on the 43rd step. The
	// two pixels lift it off the ground line it was set on.
	if (++mob.restSteps > mob.mobId % 5 + 40) {
		mob.y -= 2;
		mob.status = Mob::MA_WALK;
		mob.restSteps = 0;
	}
}

// Walking.

/** Turns round at the end of its leash. */
bool turnAtLeash(Mob& mob, const MobTemplate& kind)
{
	const int away = mob.x - mob.xFirst;
	if (std::abs(away) <= std::max<int>(kind.rangeMove, 0))
		return false;
	// The direction is set towards home, not flipped, so a monster that is still outside on the
	// next step keeps heading back. With home at 100 and a range of 30, x = 130 is still inside
	// and 131 turns it to the left.
	mob.dir = away > 0 ? -1 : 1;
	return true;
}

// Keeps a flier in a band around its home height, with y growing downwards: 24 below, and 20 to 29
// above depending on the tick. Between the limits dirV stays as it was.
void stayNearHeight(Mob& mob)
{
	if (mob.y > mob.yFirst + 24)
		mob.dirV = -1;
	else if (mob.y < mob.yFirst - GameCanvas::gameTick % 10 - 20)
		mob.dirV = 1;
}

void fly(Mob& mob, const MobTemplate& kind)
{
	const int speed = kind.speed + mob.mobId % 2;
	mob.x += mob.dir * speed;
	// Height changes on seven ticks out of ten, so the path is flatter than a diagonal. Kinds that
	// float keep their y here.
	if (GameCanvas::gameTick % 10 > 2 && !floats(mob.templateId)) {
		mob.indexlongden = -1;
		mob.y += speed * mob.dirV;
	}
	if (turnAtLeash(mob, kind) && lurksInTheAir(mob.templateId))
		mob.status = Mob::MA_DISAPPEAR;
	stayNearHeight(mob);
}

void landWhereGroundIs(Mob& mob)
{
	if (!TileMap::tileTypeAt(mob.x, mob.y, TileMap::T_TOP))
		return;
	mob.dirV = -1;
	// Over ground it always turns upwards, but it settles only on ticks ending in 6 to 9;
	// otherwise it flies on. Settling puts y on the tile's edge and restarts the count for
	// sitAfterLanding().
	if (GameCanvas::gameTick % 10 > 5) {
		mob.y = TileMap::tileYofPixel(mob.y);
		mob.status = Mob::MA_STANDFLY;
		mob.restSteps = 0;
	}
}

void flyAndLand(Mob& mob, const MobTemplate& kind)
{
	const int speed = kind.speed + mob.mobId % 2;
	mob.x += mob.dir * speed;
	if (GameCanvas::gameTick % 10 > 2)
		mob.y += mob.dirV * (speed + (GameCanvas::gameTick + mob.mobId) % 2);
	if (turnAtLeash(mob, kind)) {
		mob.restSteps = 0;
		mob.status = lurksInTheAir(mob.templateId) ? Mob::MA_DISAPPEAR : Mob::MA_STANDWAIT;
	}
	// Landing comes last on purpose: its upward direction and MA_STANDFLY replace what the height
	// band and the leash have just chosen.
	stayNearHeight(mob);
	landWhereGroundIs(mob);
}

int stepLength(const Mob& mob, int speed)
{
	const bool isOdd = GameCanvas::gameTick % 2 != 0;
	if (speed > 2)
		return speed + mob.mobId % 2;
	// Slow kinds lose a pixel on odd ticks: speed 1 gives 1, 0, 1, 0. The lower bound keeps speed
	// 0 from becoming a step backwards.
	return std::max(0, isOdd ? speed - 1 : speed);
}

void walkOnGround(Mob& mob, const MobTemplate& kind)
{
	mob.x += mob.dir * stepLength(mob, kind.speed);
	const int range = std::max<int>(kind.rangeMove, 0);
	// One value of the draw ends the walk, so a longer leash makes for longer walks on average.
	// timeCurrent starts the pause that hasRested() measures.
	if (Res::random(0, range) == range / 3) {
		mob.status = Mob::MA_STANDWAIT;
		mob.timeCurrent = Clock::steady();
	}
	if (turnAtLeash(mob, kind) && isOneOf(mob.templateId, {168, 177}))
		mob.status = Mob::MA_DISAPPEAR;
}

int walkFrame(const Mob& mob, const MobTemplate& kind)
{
	if (mob.isBoss)
		return bossMove(mob, kind);
	if (mob.templateId >= firstWithSequences)
		return MobFrames::walk(mob.templateId, GameCanvas::gameTick);
	if (kind.type == Mob::TYPE_DUNG)
		return 0;
	return isInFirstHalf() ? 1 : kind.type == Mob::TYPE_BAY_DAU ? 3 : 0;
}

void walk(Mob& mob, const MobTemplate& kind)
{
	mob.timeStatus = 0;
	if (mob.isBoss && GameCanvas::gameTick % 4 == 0)
		advanceBossMove(mob, kind);
	// A monster that was walking when its death was told is thrown the way its attacker faces, or
	// straight up if the attacker is gone.
	if (mob.injureThenDie)
		throwBack(mob, 8 * facingOf(mob.injureBy));
	// Ice keeps the picture it had, while the other two holds below show the first one.
	if (mob.isIce)
		return;
	if (mob.isDontMove || mob.isWind) {
		mob.frame = 0;
		return;
	}
	if (kind.type == Mob::TYPE_DUNG) {
		if (mob.templateId == 176)
			mob.status = Mob::MA_DISAPPEAR;
	} else if (kind.type == Mob::TYPE_BAY)
		fly(mob, kind);
	else if (kind.type == Mob::TYPE_BAY_DAU)
		flyAndLand(mob, kind);
	else if (walks(kind))
		walkOnGround(mob, kind);
	else
		return;
	mob.frame = walkFrame(mob, kind);
}

void disappear(Mob& mob)
{
	mob.frame = MobFrames::disappear(mob.templateId, GameCanvas::gameTick);
	// The sequences of the kinds sent here count down to 1, which marks the end. They follow the
	// game tick, so hiding may begin in the middle of one.
	if (mob.frame == 1)
		mob.status = Mob::MA_NOTACTIVE;
}

// Being hit.

int hurtFrame(const Mob& mob)
{
	// The table goes first; the fixed numbers below serve only kinds for which it says usual.
	if (const int own = MobFrames::poses(mob.templateId).hurt; own != MobFrames::usual)
		return own;
	if (mob.templateId == 141)
		return 13;
	if (!mob.isBoss)
		return 2;
	switch (mob.templateId) {
	case 203:
	case 204: return 9;
	case 139: return 4;
	case 160: return 12;
	default: return 10;
	}
}

void recover(Mob& mob)
{
	const Ref<Char> by = mob.injureBy.get();
	mob.injureBy = nullptr;
	mob.timeStatus = 0;
	if (by && (mob.injureThenDie || mob.hp == 0))
		return throwBack(mob, 8 * by->cdir);
	// Without an attacker only hp decides. With one close by, the monster waits; with one further
	// off, it walks against the direction the attacker faces.
	if (!by)
		mob.status = mob.hp != 0 ? Mob::MA_WALK : Mob::MA_DEADFLY;
	else if (std::abs(mob.x - by->cx) < 24)
		mob.status = Mob::MA_STANDWAIT;
	else {
		mob.status = Mob::MA_WALK;
		mob.dir = -by->cdir;
	}
	mob.restSteps = 0;
}

void beHurt(Mob& mob, const MobTemplate& kind)
{
	mob.frame = hurtFrame(mob);
	// setInjure() sets 4, so the monster is pushed on three steps, 2 pixels each, and recovers on
	// the fourth. The push stops at the end of the leash.
	if (--mob.timeStatus <= 0)
		return recover(mob);
	if (kind.type != Mob::TYPE_DUNG && std::abs(mob.x - mob.xFirst) < kind.rangeMove)
		mob.x += 2 * facingOf(mob.injureBy);
}

// Dying.

/** Strong skills send it ever further away. */
void drift(Mob& mob)
{
	// The skill is that of the player's own character, whoever struck the blow. With ids up to 72
	// the speed shrinks by 1 on even ticks and stays at 1 or -1, where outward becomes 0: from 8
	// that takes seven even ticks.
	const auto& skill = Char::getMyChar()->myskill;
	int& speed = mob.fall.drift;
	const int outward = speed > 1 ? 1 : speed < -1 ? -1 : 0;
	if (skill && skill->template_) {
		if (skill->template_->id > 72)
			speed += GameCanvas::gameTick % 9 == 0 ? 5 * outward : 0;
		else if (GameCanvas::gameTick % 2 == 0)
			speed -= outward;
	}
	mob.x += speed;
}

// The upper edge is left out, since a body thrown above it still comes down again.
bool isOutOfSight(const Mob& mob)
{
	return mob.y > GameScr::endRow * TileMap::size || mob.x < GameScr::firstColumn * TileMap::size ||
		   mob.x > GameScr::endColumn * TileMap::size;
}

/** Waits for the server to bring it back. */
void park(Mob& mob, const MobTemplate& kind)
{
	mob.x = mob.y = 0;
	mob.timeStatus = 0;
	mob.vanish();
	mob.hp = kind.hp;
	mob.frame = MobFrames::appear(mob.templateId, GameCanvas::gameTick);
}

void bounce(Mob& mob)
{
	Mob::Fall& fall = mob.fall;
	if (fall.bounceRest > 0)
		fall.bounceRest--;
	else if (TileMap::tileTypeAt(mob.x, mob.y, TileMap::T_TOP)) {
		// A hard landing is cut to 4 upwards, a softer one is mirrored: 9 becomes -4, 3 becomes
		// -3. The 15 steps of rest keep the same ground from turning it round again while it is
		// still inside the tile.
		fall.speed = fall.speed >= 5 ? -4 : -fall.speed;
		fall.bounceRest = 15;
	}
}

void flyDead(Mob& mob, const MobTemplate& kind)
{
	static_cast<MobStates&>(mob) = {};
	// Kinds that sink stay where they died until sinkTime has passed since startDie(), then go
	// without flying or bouncing.
	if (sinks(mob.templateId)) {
		if (Clock::steady() - mob.timeStartDie >= sinkTime)
			mob.vanish();
		return;
	}
	mob.y += ++mob.fall.speed;
	drift(mob);
	const int dead = MobFrames::poses(mob.templateId).dead;
	mob.frame = dead != MobFrames::usual ? dead : mob.isBoss ? 10 : 2;
	if (isOutOfSight(mob))
		park(mob, kind);
	else
		bounce(mob);
}

} // namespace

// Hiding kinds start as MA_NOTACTIVE whatever status the server sent. That test reads the member
// templateId, which is declared before status and so is already set. The place of arrival becomes
// the home that the leash is measured from.
Mob::Mob(const Arrival& arrival)
	: MobStates(arrival.states), mobId(static_cast<std::int16_t>(arrival.mobId)),
	  templateId(arrival.templateId), level(static_cast<std::int16_t>(arrival.level)),
	  levelBoss(static_cast<std::int16_t>(arrival.levelBoss)), isBoss(arrival.isBoss), sys(arrival.sys),
	  removeWhenDie(arrival.removeWhenDie), hp(arrival.hp), maxHp(arrival.maxHp), x(arrival.x), y(arrival.y),
	  xFirst(arrival.x), yFirst(arrival.y),
	  status(lurks(templateId) || isOneOf(templateId, {177, hatching}) ? int{MA_NOTACTIVE} : arrival.status)
{
	// The value is static, so each new monster changes the pause of all of them.
	timewait = Res::random(2000, 3500);
}

void Mob::created()
{
	if (templateId == hatching)
		vEggMonster.addElement(make<EggMonters>(x, y - 100, self(this)));
	const Ref<MobTemplate> kind = getTemplate();
	// Lost means that an entry exists but its picture has not come; empty entries do not count.
	// After the request the array is empty, none_of() is then true, and later monsters of the kind
	// do not ask again.
	const auto isLost = [](const Ref<Image>& each) { return each && !ServerPicture::isHere(each); };
	if (!kind || (kind->imgs && std::ranges::none_of(kind->imgs, isLost)))
		return;
	kind->imgs = Array<Ref<Image>>(0); // asked for once
	Service::gI().requestModTemplate(templateId);
}

void Mob::update()
{
	if (!isUpdate())
		return;
	const Ref<MobTemplate> kind = getTemplate();
	// This precedes the test for death, so a lurking monster without a focus can still go on to
	// die.
	if (lurks(templateId) && !cFocus)
		status = MA_NOTACTIVE;
	landPendingHit(*this);
	// Death overrides any status, except for the id -1.
	if (hp <= 0 && mobId != -1)
		status = MA_DEADFLY;
	switch (status) {
	case MA_DEADFLY: flyDead(*this, *kind); break;
	case MA_STANDWAIT: standWait(*this, *kind); break;
	case MA_ATTACK: attack(); break;
	case MA_STANDFLY: sitAfterLanding(*this); break;
	case MA_WALK: walk(*this, *kind); break;
	case MA_FALL: status = MA_WALK; break; // the server's word; whoever arrives is on the ground
	case MA_INJURE: beHurt(*this, *kind); break;
	case MA_NOTACTIVE: frame = 0; break;
	case MA_DISAPPEAR: disappear(*this); break;
	}
	// Runs after the switch, so an attack that a boss pet begins here is first played at the next
	// update().
	approachTargetOfPet();
	if (removeWhenDie && hp <= 0)
		GameScr::vMob.removeElement(this);
	updateDataEff(monster, status);
}

void Mob::startDie()
{
	hp = 0;
	timeStartDie = Clock::steady();
	injureThenDie = true;
	throwBack(*this, injureBy ? 8 * facingOf(injureBy) : dir * -4);
}

void Mob::vanish()
{
	status = MA_INHELL;
	static_cast<MobStates&>(*this) = {};
	fall = {};
	restSteps = 0;
	removeAllEff();
}

void Mob::riseAgain()
{
	// vanish() must come first, as it sets MA_INHELL. injureThenDie has to be cleared below, or
	// walk() would throw the monster into death again.
	vanish(); // whatever has been laid on it since
	status = MA_WALK;
	x = xFirst;
	y = yFirst;
	injureThenDie = false;
	hp = maxHp;
}

void Mob::setInjure()
{
	if (hp <= 0)
		return;
	status = MA_INJURE;
	timeStatus = 4;
}

const Ref<MobTemplate>& Mob::getTemplate() const { return GameScr::entry(arrMobTemplate, templateId); }

bool Mob::isUpdate() const
{
	// Monsters of unknown kinds stand still, and so do ordinary ones until their first picture
	// entry is there. update() relies on this test before it reads the kind.
	const Ref<MobTemplate>& kind = getTemplate();
	return kind && kind->imgs && (isBoss || kind->imgs.has(0)) && status != MA_INHELL;
}

int Mob::getHPColor() const { return elementColour(sys == 2 || sys == 3 ? sys : 1); }

Ref<Mob> Mob::byId(int id)
{
	// Searched from the end, so of two with the same id the one added later is found.
	for (int i = GameScr::vMob.size() - 1; i >= 0; i--)
		if (const Ref<Mob>& mob = GameScr::vMob.elementAt(i); mob && mob->mobId == id)
			return mob;
	return nullptr;
}

std::string Mob::nameOfKind(int templateId)
{
	const Ref<MobTemplate>& kind = GameScr::entry(arrMobTemplate, templateId);
	// The name is given only while a monster of that kind is in the list; otherwise it is empty.
	return kind && isKindHere(templateId) ? kind->name : "";
}

bool Mob::isKindHere(int templateId)
{
	return std::ranges::any_of(GameScr::vMob,
							   [&](const Ref<Mob>& mob) { return mob && mob->templateId == templateId; });
}

} // namespace vestarn

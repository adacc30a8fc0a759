/*
 * Carries out one fighting step: attack chooses a monster, takes it into focus, walks near it and
 * queues a blow. The focus carries the choice over to the next step, while the lease, the list of
 * monsters left alone and the watch on their health decide when it is given up. A walk may sleep
 * and the monsters may change meanwhile, so the target is tested again afterwards. With nothing to
 * fight, the step reports a wait and may move on to another floor or zone.
 */
#include <algorithm>
#include <cstdlib>
#include <tuple>
#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "gamescreen/Combat.h"
#include "gamescreen/World.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** Which monster a task fights, the way there, and the blow. */
namespace vestarn {

namespace {

// Two calls of waitFor that lie closer together than this belong to one wait. The sleep of three
// seconds in goTo stays below it, so its message can grow old enough to be read.
constexpr std::int64_t longestStep = 5'000; // of a task

PriorityTargetLease::Target leased(const Mob& mob) { return {TileMap::mapID, TileMap::zoneID, mob.mobId}; }

/** Monsters count by where they live: there they are back soonest. */
bool livesNear(const Mob& mob, int x, int y, int dx, int dy)
{
	return std::abs(mob.xFirst - x) <= dx && std::abs(mob.yFirst - y) <= dy;
}

/** Heights count twice: they take longer. */
int distance(const Char& me, const Mob& mob)
{
	// One that lives 100 to the side counts 100, one that lives 60 higher counts 120, so the first
	// is the nearer.
	return std::abs(mob.xFirst - me.cx) + 2 * std::abs(mob.yFirst - me.cy);
}

bool standsOnGround(const Mob& mob) { return TileMap::tileTypeAt(mob.xFirst, mob.yFirst, TileMap::T_TOP); }

bool isMatch(const Mob& mob, const Auto::Prey& prey)
{
	return (prey.templateId == -1 || mob.templateId == prey.templateId) &&
		   (prey.mobId == -1 || mob.mobId == prey.mobId);
}

struct Spot {
	int x, y;
};

/** Where one can stand on two maps of narrow ledges. */
constexpr struct {
	int map;
	Spot home, stand;
} ledges[] = {
	{35, {1284, 528}, {1308, 552}}, {35, {1836, 648}, {1812, 672}}, {35, {1428, 528}, {1452, 552}},
	{37, {732, 600}, {756, 600}},   {37, {756, 576}, {756, 600}},   {37, {828, 360}, {852, 384}},
	{37, {852, 360}, {852, 384}},   {37, {876, 408}, {900, 432}},   {37, {876, 624}, {924, 648}},
	{37, {900, 408}, {900, 432}},   {37, {924, 624}, {924, 648}},
};

Spot standBeside(const Mob& mob)
{
	// The home has to match exactly: on map 35 a monster from 1284, 528 is fought from 1308, 552.
	// Without an entry its own home is the place to stand.
	for (const auto& [map, home, stand] : ledges)
		if (map == TileMap::mapID && home.x == mob.xFirst && home.y == mob.yFirst)
			return stand;
	return {mob.xFirst, mob.yFirst};
}

bool isInFrontOf(const Char& me, const Char& other)
{
	// The same column counts as in front for both directions.
	return me.cdir == 1 ? other.cx >= me.cx : me.cdir == -1 && other.cx <= me.cx;
}

} // namespace

int Auto::mobPriority(const Mob& mob, const Prey& prey) const
{
	// With -1 isCombatMob refuses the monster altogether, so a kind that is switched off is not
	// even a last resort. A beast ranks 0 like a common one, because isCombatMob decides on it
	// separately.
	switch (mob.levelBoss) {
	case Mob::elite: return prey.elites ? 1 : -1;
	case Mob::leader: return prey.leaders ? 2 : -1;
	default: return 0;
	}
}

bool Auto::isCombatMob(const Mob& mob, const Prey& prey) const
{
	const bool isAllowed = mob.levelBoss != Mob::beast || prey.beasts ||
						   (isDailyRoute() && PrivateDailyAuto::allowsInstanceBoss(mob));
	return mob.status >= Mob::MA_STANDWAIT && mob.hp > 0 && isAllowed && isMatch(mob, prey) &&
		   mobPriority(mob, prey) >= 0;
}

int Auto::nearbyMobCount(const Mob& center, const Prey& prey) const
{
	constexpr int dx = 120, dy = 60;
	// With the same 0 for all of them, the crowd has no say in findBestCombatMob and the distance
	// decides among equals in rank.
	if (!AdvancedAuto::autoGatherMobs)
		return 0;
	Prey kind = prey;
	// The crowd is made of the whole kind. With the id kept, an order for a single monster would
	// never count more than that one.
	kind.mobId = -1;
	return static_cast<int>(std::ranges::count_if(GameScr::vMob, [&](const Ref<Mob>& mob) {
		return livesNear(*mob, center.xFirst, center.yFirst, dx, dy) && isCombatMob(*mob, kind);
	}));
}

bool Auto::mayChoose(const Mob& mob) const
{
	return !isLeft(mob) && priorityLease_.canSelect(leased(mob), Clock::steady());
}

/** The strongest, in the largest crowd, the nearest. Those in the air only when nobody stands on the ground.
 */
Ref<Mob> Auto::findBestCombatMob(const Prey& prey) const
{
	const Char& me = *Char::getMyChar();
	const auto worth = [&](const Mob& mob) {
		// Tuples compare from left to right, and the distance is negative so that nearer is
		// greater: (0, 3, -200) beats (0, 2, -50), but loses to (0, 3, -80) and to any elite with
		// its 1. In a full tie the earlier one in the list stays.
		return std::tuple(mobPriority(mob, prey), nearbyMobCount(mob, prey), -distance(me, mob));
	};
	for (const bool isInAir : {false, true}) {
		Ref<Mob> best;
		for (const auto& mob : GameScr::vMob)
			if ((isInAir || standsOnGround(*mob)) && isCombatMob(*mob, prey) && mayChoose(*mob) &&
				(!best || worth(*mob) > worth(*best)))
				best = mob;
		if (best)
			return best;
	}
	return nullptr;
}

/** One that the player wants fought first, unless a stronger one is there. */
Ref<Mob> Auto::preferred(const Prey& prey) const
{
	const Ref<Mob> best = findBestCombatMob(prey);
	const Ref<Mob> wanted = AdvancedAutoExtras::findPriorityMob(prey.templateId, prey.mobId);
	if (!wanted || !isCombatMob(*wanted, prey) || !mayChoose(*wanted))
		return best;
	// An elite (1) goes before a wanted common monster (0). At equal rank the wanted one wins,
	// however far away it is.
	return best && mobPriority(*best, prey) > mobPriority(*wanted, prey) ? best : wanted;
}

/** Stays with the monster in focus unless a stronger one is there, or it has proved too strong. */
Ref<Mob> Auto::choose(Script& script, const Prey& prey)
{
	const Ref<Char> me = Char::getMyChar();
	Ref<Mob> mob = me->mobFocus.get();
	if (!GameScr::vMob.contains(mob))
		mob = nullptr;
	if (mob) {
		const bool isValid = isCombatMob(*mob, prey);
		// While the lease holds, the target is kept without a look at others, even stronger ones.
		// Only when it does not hold does the comparison below take place.
		if (priorityLease_.hold(leased(*mob), mob->levelBoss, mob->hp, isValid && !isLeft(*mob),
								Clock::steady()))
			return mob;
		if (!isValid || !mayChoose(*mob))
			mob = nullptr;
	}
	const Ref<Mob> other = preferred(prey);
	// Only a higher rank draws it away from a valid target. A nearer one or a larger crowd does
	// not, or it would run to and fro between equals.
	if (!other || (mob && mobPriority(*other, prey) <= mobPriority(*mob, prey)))
		return mob;
	walkTo(script, other);
	// The walk may have slept, and the monster may be dead or gone by now. The null makes attack
	// drop the target in this step.
	return GameScr::vMob.contains(other) && isCombatMob(*other, prey) ? other : nullptr;
}

void Auto::leave(const Mob& mob)
{
	constexpr std::int64_t pause = 20'000;
	// The ids count for one visit to a map only. The exchange notes the present visit, and if the
	// former one differs, its entries are cleared before the new one is added.
	if (std::exchange(left_.visit, TileMap::visits) != TileMap::visits)
		left_.until.clear();
	left_.until[mob.mobId] = Clock::steady() + pause;
}

bool Auto::isLeft(const Mob& mob) const
{
	const auto found = left_.until.find(mob.mobId);
	// The visit is compared here too, since only leave clears the list: until its next call, old
	// entries could match other monsters with the same id.
	return left_.visit == TileMap::visits && found != left_.until.end() && Clock::steady() < found->second;
}

void Auto::watch(const Mob& mob)
{
	constexpr std::int64_t patience = 10'000, longestPause = 3'000;
	const std::int64_t now = Clock::steady();
	const bool goesOn = watched_.mob == mob.mobId && now - watched_.struckAt < longestPause;
	// Starts anew for another monster, after a gap of three seconds or more, or when health has
	// been lost. Blows at 0, 2, 4, 6, 8 and 10 seconds without any loss make it leave the monster
	// at the tenth. Healing does not start it anew.
	if (!goesOn || mob.hp < watched_.health)
		watched_ = {.mob = mob.mobId, .health = mob.hp, .since = now};
	// Has to follow the assignment above, which sets struckAt back to 0.
	watched_.struckAt = now;
	if (now - watched_.since >= patience)
		leave(mob);
}

void Auto::dropTarget()
{
	Char::getMyChar()->mobFocus = nullptr;
	OwnChar::isManualFocus = false;
}

std::string Auto::waitsFor() const
{
	constexpr std::int64_t patience = 3'000;
	// Measures from the first report to the latest, not to the present, so a reason given once is
	// never shown. One given at 0 and again at 3 seconds shows until just before 8.
	const bool isWaiting =
		wait_.lastSaid - wait_.since >= patience && Clock::steady() - wait_.lastSaid < longestStep;
	return isWaiting ? wait_.what : "";
}

void Auto::waitFor(const std::string& what)
{
	const std::int64_t now = Clock::steady();
	// Another reason keeps the old start, as the time belongs to the standing still and not to the
	// words. An empty one ends the wait, and the next reason begins a new one.
	const bool waitsOn = !wait_.what.empty() && now - wait_.lastSaid < longestStep;
	wait_ = {.what = what, .since = waitsOn ? wait_.since : now, .lastSaid = now};
}

void Auto::attack(Script& script, const Prey& prey)
{
	const Ref<Mob> mob = choose(script, prey);
	if (!mob) {
		dropTarget();
		waitFor("quái");
		return moveOnWhenEmpty(script, prey);
	}
	const Ref<Char> me = Char::getMyChar();
	me->mobFocus = mob;
	me->clearFocus(Target::monster);
	OwnChar::isManualFocus = true;
	comeNear(script, mob);
	if (GameScr::vMob.contains(mob) && isCombatMob(*mob, prey))
		strike(mob, prey);
}

void Auto::strikeBack(Script& script)
{
	constexpr int near = 240; // whoever has run farther is left in peace, though still in its focus
	const Ref<Char> me = Char::getMyChar();
	// Elites and leaders are taken whatever the player's settings say, since they have struck
	// first.
	Prey prey{.elites = true, .leaders = true, .beasts = true};
	const auto striker = std::ranges::find_if(GameScr::vMob, [&](const Ref<Mob>& mob) {
		return mob->cFocus.get() == me && livesNear(*mob, me->cx, me->cy, near, near) &&
			   isCombatMob(*mob, prey);
	});
	if (striker == GameScr::vMob.end())
		return;
	// From here on no other monster matches, so mobsAround adds none to the blow either.
	prey.mobId = (*striker)->mobId;
	// attack puts its own reasons into wait_, and the empty one from strike would end the wait
	// that the task is in.
	const auto wait = wait_; // it goes on
	attack(script, prey);
	wait_ = wait;
}

void Auto::strike(const Ref<Mob>& mob, const Prey& prey)
{
	const Ref<Char> me = Char::getMyChar();
	if (!Combat::hasWeapon(*me))
		waitFor("vũ khí"); // the server may not mind
	const bool isBusy = me->skillPaint && !me->mayChooseNextSkill();
	// Returns before watch is called, so steps that bring no new blow do not count as blows
	// without effect.
	if (GameScr::hasQueuedAttack() || isBusy)
		return;
	const Ref<Skill> skill = AdvancedAuto::selectCombatSkill(me);
	if (!skill) {
		// A missing skill is reported only when the chakra is spent. Otherwise the step ends
		// silently and a later one tries again.
		if (!GameScr::isChakraSpent())
			return;
		waitFor("MP");
		if (!isDailyRoute())
			GameScr::drinkMP();
		return;
	}
	// Without a weapon the message from above has to stand, or it would be wiped out in each step
	// and never be read.
	if (Combat::hasWeapon(*me))
		waitFor("");
	watch(*mob);
	const MyVector<Ref<Mob>> mobs = mobsAround(mob, prey, *skill);
	// Monsters fill the places of the skill first and players get what is left: with a maxFight of
	// 5 and 3 monsters there is room for 2 players.
	GameScr::queueAttack(skill, mobs, playersAround(*mob, *skill, skill->maxFight - mobs.size()));
}

/** As many as the skill strikes at once, the chosen one first. */
MyVector<Ref<Mob>> Auto::mobsAround(const Ref<Mob>& mob, const Prey& prey, const Skill& skill) const
{
	constexpr int dx = 100, dy = 50;
	MyVector<Ref<Mob>> found{mob};
	// The company is judged less strictly than the target: mobPriority is not asked, so an elite
	// that may not be chosen is struck along when it lives close enough. A beast gets in only as
	// the chosen one.
	for (const auto& each : GameScr::vMob)
		if (found.size() < skill.maxFight && each != mob && each->status >= Mob::MA_STANDWAIT &&
			livesNear(*each, mob->xFirst, mob->yFirst, dx, dy) && isMatch(*each, prey) &&
			each->levelBoss != Mob::beast)
			found.addElement(each);
	return found;
}

MyVector<Ref<Char>> Auto::playersAround(const Mob& mob, const Skill& skill, int room) const
{
	const Char& me = *Char::getMyChar();
	MyVector<Ref<Char>> found;
	if (isDailyRoute())
		return found;
	for (const auto& each : GameScr::vCharInMap) {
		// Measured from where the monster is now, not from its home as among monsters.
		const bool isInReach =
			std::abs(each->cx - mob.x) <= skill.dx && std::abs(each->cy - mob.y) <= skill.dy;
		if (found.size() < room && isInReach && !each->isDying() && each->statusMe != Char::A_HIDE &&
			!each->isInvisible && isInFrontOf(me, *each) && me.isEnemyOf(*each) &&
			AdvancedAuto::allowPk(each) && AdvancedAuto::isPrey(*each))
			found.addElement(each);
	}
	return found;
}

/** Walks up to it when it is out of reach. */
void Auto::comeNear(Script& script, const Ref<Mob>& mob)
{
	const Char& me = *Char::getMyChar();
	const int more = me.isUseLongRangeWeapon() ? 30 : 10, farthest = AdvancedAuto::attackDistance;
	const int dx = std::min(me.skillReachX() + more, farthest);
	// The height is capped at half the attack distance, but at no less than 24. A reach of 40 by
	// 30 without a long-range weapon and a distance of 80 give 50 by 40.
	const int dy = std::min(me.skillReachY() + more, std::max(24, farthest / 2));
	if (!livesNear(*mob, me.cx, me.cy, dx, dy))
		walkTo(script, mob);
}

void Auto::walkTo(Script& script, const Ref<Mob>& mob)
{
	constexpr int pause = 500;
	const Spot spot = standBeside(*mob);
	// If the move fails, there is neither focus nor pause, and the caller goes on in the same
	// step.
	if (!Travel::moveToGroundNear(spot.x, spot.y))
		return;
	Char::getMyChar()->mobFocus = mob;
	script.sleep(pause);
}

/** Nothing is left that it could fight. */
void Auto::moveOnWhenEmpty(Script& script, const Prey& prey)
{
	constexpr int pause = 500;
	// Monsters that are left alone for a while count here too, although choose passes over them.
	// So the task stays on the map until their pause is over.
	const bool isSomethingLeft =
		std::ranges::any_of(GameScr::vMob, [&](const Ref<Mob>& mob) { return isCombatMob(*mob, prey); });
	if (isSomethingLeft)
		return;
	if (waitsForPrey()) {
		waitWherePreyLives(prey);
	} else if (!prey.movesOn) {
		return;
	} else if (const int next = nextDungeonMap(TileMap::mapID); next >= 0) {
		// Only the goal changes here; going there is left to goTo. From map 91 it becomes 92, then
		// 93, and on that last floor only the pause remains.
		mapID = next;
		return;
	} else if (!isDungeonFinalMap(TileMap::mapID)) {
		goToNextZone(script);
	}
	script.sleep(pause);
}

void Auto::waitWherePreyLives(const Prey& prey)
{
	constexpr int near = 48;
	const Char& me = *Char::getMyChar();
	Ref<Mob> nearest;
	// Neither status nor health is tested: a dead one that is still in the list shows where it
	// will come back.
	for (const auto& mob : GameScr::vMob)
		if (mob->levelBoss != Mob::beast && isMatch(*mob, prey) &&
			(!nearest || distance(me, *mob) < distance(me, *nearest)))
			nearest = mob;
	dropTarget();
	if (nearest && !livesNear(*nearest, me.cx, me.cy, near, near))
		Travel::moveToGroundNear(nearest->xFirst, nearest->yFirst);
}

} // namespace vestarn

/*
 * Brings a task to its map and zone, and a fallen character back to life. goTo settles the map
 * first and the zone afterwards. A change of zone takes two requests: askForZones walks to the
 * keeper and waits for the list, then enterZone asks for one zone and waits for the arrival. Both
 * set the shared Code::changedZoneAt, which holds back the next try. Each method may end without
 * success, so the task has to call again and look at where it is.
 */
#include <algorithm>
#include <cstdlib>
#include <set>
#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/Hands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/CharSkills.h"
#include "core/Clock.h"
#include "data/SkillRecords.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** Where a task is to be: on its map, in its zone, and alive. */
namespace vestarn {

namespace {

constexpr int shortPause = 500;

// Each floor with the one that follows. A dungeon ends at a map that is only ever second: 94 leads
// over 95 and 96 to 97, where nextDungeonMap gives -1 and isDungeonFinalMap true. A map in no pair
// gives -1 and false.
constexpr std::pair<int, int> floors[] = {
	{91, 92},   {92, 93},   {94, 95},   {95, 96},   {96, 97},   {105, 106}, {106, 107}, {107, 108},
	{108, 109}, {114, 115}, {115, 116}, {125, 126}, {126, 127}, {127, 128}, {157, 158}, {158, 159},
};

/** At the keeper of the zones. Each try counts, also one that is refused. */
bool mayChangeZone()
{
	constexpr std::int64_t pause = 10'000;
	return Clock::steady() - Code::changedZoneAt >= pause && Travel::findNpc(Npc::KHU_VUC) &&
		   !Hands::mustStay();
}

/** The emptiest of those that it has not been to, or -1. */
int nextZone(const std::set<int>& visited)
{
	constexpr int crowded = 20;
	int best = -1;
	// Zones with 20 or more are never taken, even if no other is left. In a tie the lower number
	// wins: with 5, 3 and 3 in zones 0 to 2 and none visited, it is zone 1.
	for (int zone = 0; zone < GameScr::zones.length(); zone++)
		if (GameScr::zones[zone] < crowded && !visited.contains(zone) &&
			(best < 0 || GameScr::zones[zone] < GameScr::zones[best]))
			best = zone;
	return best;
}

/** One in the party who can bring the fallen back is alive. */
bool isHealerInParty()
{
	return std::ranges::any_of(GameScr::vParty, [](const Ref<Party>& member) {
		const Ref<Char> c = member->character.get();
		return c && isHealer(*c) && !Auto::isDead(*c);
	});
}

} // namespace

int nextDungeonMap(int currentMap)
{
	const auto next = std::ranges::find(floors, currentMap, &std::pair<int, int>::first);
	return next == std::end(floors) ? -1 : next->second;
}

bool isDungeonFinalMap(int map)
{
	return nextDungeonMap(map) < 0 &&
		   std::ranges::find(floors, map, &std::pair<int, int>::second) != std::end(floors);
}

Auto::Auto() = default;

bool Auto::isDead(const Char& who) { return who.cHP <= 0 || who.isDying(); }
bool Auto::isCurrent() const { return Code::task == this; }

bool Auto::isInPlace() const
{
	return TileMap::mapID == mapID && (TileMap::zoneID == zoneID || !mayChangeZone());
}

void Auto::goTo(Script& script, int map, int zone)
{
	constexpr int nextTry = 3'000; // the player reads why not
	if (map < 0)
		mapID = TileMap::mapID;
	// Below -1 the present zone becomes the task's own, -1 asks for another one, and from 0 on it
	// is the zone to enter.
	if (zone < -1)
		zoneID = TileMap::zoneID;
	if (map >= 0 && map != TileMap::mapID && !TileMap::goToMap(script, map)) {
		// Only a missing route is reported. A journey that failed otherwise is tried again after
		// the pause without a word.
		if (!TileMap::findRoute(TileMap::mapID, map))
			waitFor("đường tới " + AutoTrainManager::mapName(map));
		return script.sleep(nextTry);
	}
	if (zone == -1)
		goToNextZone(script);
	else if (zone >= 0 && zone != TileMap::zoneID)
		goToZone(script, zone);
	else
		return;
	script.sleep(shortPause);
}

/** True once the list of the zones is there. */
bool Auto::askForZones(Script& script)
{
	constexpr int patience = 2'000;
	if (!mayChangeZone())
		return false;
	// mayChangeZone has just found the keeper, and nothing waits in between, so there is no test
	// for null.
	const Ref<Npc> keeper = Travel::findNpc(Npc::KHU_VUC);
	Travel::walkUpTo(keeper->cx, keeper->cy);
	// Set before the answer comes, so a request that gets none also holds back the next one for
	// ten seconds.
	Code::changedZoneAt = GameScr::zonesAskedAt = Clock::steady();
	Service::gI().openUIZone();
	return script.wait(GameScr::zonesTold, patience) && GameScr::zones;
}

bool Auto::enterZone(Script& script, int zone, int patience)
{
	Service::gI().requestChangeZone(zone, -1);
	if (TileMap::zoneID != zone)
		script.wait(TileMap::mapEntered, patience);
	// The wait can end through arrival or through lack of patience; only the zone itself tells
	// which it was.
	if (TileMap::zoneID != zone)
		return false;
	// The new zone becomes the task's own, also when goToNextZone has picked it, so that isInPlace
	// agrees afterwards.
	zoneID = zone;
	Code::changedZoneAt = Clock::steady();
	return true;
}

void Auto::goToNextZone(Script& script)
{
	constexpr int patience = 2'000;
	if (!askForZones(script))
		return waitFor("khu khác");
	if (std::exchange(visited_.map, TileMap::mapID) != TileMap::mapID)
		visited_.zones.clear();
	visited_.zones.insert(TileMap::zoneID);
	int zone = nextZone(visited_.zones);
	if (zone < 0) {
		// All others are visited or crowded. It forgets them except for the present zone, which
		// would otherwise be a candidate itself.
		visited_.zones = {TileMap::zoneID};
		zone = nextZone(visited_.zones);
	}
	if (zone < 0)
		return waitFor("khu khác");
	visited_.zones.insert(zone); // one that refuses is not asked again, either
	enterZone(script, zone, patience);
}

void Auto::goToZone(Script& script, int zone)
{
	constexpr int patience = 1'000, mostTries = 3;
	if (!askForZones(script))
		return;
	if (enterZone(script, zone, patience)) {
		refusedZones_ = 0;
	} else if (++refusedZones_ >= mostTries) {
		refusedZones_ = 0;
		Code::say(text("Không vào được khu ", zone, ": ở lại khu ", TileMap::zoneID));
		// It settles for the present zone; otherwise isInPlace would be false again as soon as a
		// change is allowed.
		zoneID = TileMap::zoneID;
	}
}

/** Waits for a healer of the party first, when it may. */
void Auto::returnToLife(Script& script, bool isWait, bool mayPay)
{
	constexpr std::int64_t pause = 2'000, patience = 5'000;
	constexpr int recovery = 300;
	const std::int64_t now = Clock::steady();
	// When the flag is set and a healer lives, a call only clears the flag and notes the time.
	// Calls in the next two seconds return here, and the first one after that sets the flag again
	// and goes on to the revival below.
	if (isWait && !hasWaitedForHealer_) {
		if (now - waitedForHealerAt_ < pause)
			return;
		hasWaitedForHealer_ = true;
	} else if (isWait && isHealerInParty()) {
		Code::say("Chờ hồi sinh!");
		hasWaitedForHealer_ = false;
		waitedForHealerAt_ = now;
		return;
	}
	const Ref<Char> me = Char::getMyChar();
	if (Hands::mustStay() || !Patience::allows("hồi sinh", text(TileMap::visits, ' ', me->items->luong)))
		return script.sleep(recovery);
	// Paying takes the caller's leave, the player's setting, no health left and more than 1 luong.
	// In every other case it is the way back to town.
	if (mayPay && GameScr::revivesForGold && me->cHP <= 0 && me->items->luong > 1)
		Service::gI().wakeUpFromDead();
	else
		Service::gI().returnTownFromDead();
	// Sleeps at least once, as the answer needs time, then looks every 300 milliseconds. It gives
	// up five seconds after the call began, even if the character is still dead.
	do
		script.sleep(recovery);
	while (isDead(*me) && Clock::steady() - now < patience);
}

} // namespace vestarn

/*
 * Trains the character by level: it picks a map and a kind of monster to suit and lets a TanSat do
 * the killing. update ties the Training task to enabled, and being replaced clears that setting.
 * In its turns the task scores the monsters on the map; when none fits, it travels to the map the
 * table recommends, or to that of a nearby row once this has failed repeatedly. The table is read
 * through rowFor, and openMap also serves the hunts for glory.
 */
#include "autoplay/managers/AutoTrainManager.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/tasks/TanSat.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "gamescreen/World.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn::AutoTrainManager {

namespace {

// At level 50, monsters of levels 46 to 52 fit.
constexpr int lowerLevelGap = 4, upperLevelGap = 2;

/** Where to train from which level on. */
constexpr struct Row {
	// Must stay sorted by rising level: rowFor takes the row before the first that is too high,
	// and openMap and fallbackMap treat neighbours as easier or harder.
	int level, map;
} route[] = {
	{5, 2},     {10, 3},    {11, 4},    {13, 5},    {16, 7},    {18, 31},   {20, 8},  {24, 47},
	{25, 11},   {28, 49},   {31, 34},   {32, 35},   {34, 13},   {39, 64},   {41, 14}, {43, 15},
	{45, 67},   {47, 16},   {51, 41},   {53, 42},   {56, 62},   {58, 44},   {60, 18}, {62, 24},
	{66, 45},   {68, 53},   {71, 19},   {74, 36},   {80, 54},   {84, 37},   {92, 55}, {96, 58},
	{103, 143}, {114, 144}, {123, 145}, {131, 146}, {142, 147}, {153, 148},
};
constexpr int rows = std::size(route);

/** The last row serves all who are above it. */
constexpr struct {
	int fromLevel, map, leastMob, mostMob;
} summit{160, 148, 150, 159};

bool isAllowed(const Mob& mob)
{
	return (mob.levelBoss != Mob::elite || AdvancedAuto::attackElite) &&
		   (mob.levelBoss != Mob::leader || AdvancedAuto::attackLeader);
}

bool isAlive(const Mob& mob) { return mob.hp > 0 && mob.status >= Mob::MA_STANDWAIT; }

bool isInRange(const Mob& mob, int playerLevel)
{
	// On that map, monsters of 150 to 159 fit all from level 160 on; by the usual rule level 170
	// would find none below 166.
	if (playerLevel >= summit.fromLevel && TileMap::mapID == summit.map && mob.level >= summit.leastMob &&
		mob.level <= summit.mostMob)
		return true;
	return mob.level >= playerLevel - lowerLevelGap && mob.level <= playerLevel + upperLevelGap;
}

/** The lowest is the best: strong ones first, then those of the own level, then the nearest. */
int score(const Mob& mob, const Char& me, int playerLevel)
{
	constexpr int elite = 10'000, leader = 20'000, aLevel = 10, aboveOwn = 8, aStep = 100;
	const int rank = mob.levelBoss == Mob::elite ? elite : mob.levelBoss == Mob::leader ? leader : 0;
	const int way = std::abs(mob.xFirst - me.cx) + std::abs(mob.yFirst - me.cy);
	// At level 50 and 300 away, a monster of level 52 scores 20 + 8 + 3 = 31 and one of level 48
	// scores 20 + 3 = 23, so the weaker one wins. The amounts for rank far outweigh such sums, and
	// a leader goes before an elite.
	return aLevel * std::abs(mob.level - playerLevel) + (mob.level > playerLevel ? aboveOwn : 0) - rank +
		   way / aStep;
}

/** Decides where to train and on whom; the fight is a massacre that it runs itself. */
class Training : public Auto {
public:
	void run(Script& script) override;
	std::string toString() const override { return fight_ ? fight_->toString() : "Auto Train"; }
	std::string waitsFor() const override { return fight_ ? fight_->waitsFor() : Auto::waitsFor(); }
	void onReplaced() override { enabled = false; }

private:
	bool fightsStrongOne() const;
	int nextMap(int level);
	void choose(Script& script);

	Ref<TanSat> fight_;
	std::int64_t chosenAt_ = 0;
	int inVain_ = 0; // ways that have led elsewhere
};

bool Training::fightsStrongOne() const
{
	// While this holds, run doesn't choose anew, so a strong monster isn't left for another kind.
	const Ref<Mob> mob = Char::getMyChar()->mobFocus.get();
	return fight_ && mob && isAlive(*mob) &&
		   (mob->levelBoss == Mob::elite || mob->levelBoss == Mob::leader) && isAllowed(*mob);
}

/** Another one when that has been tried in vain. */
int Training::nextMap(int level)
{
	// The recommended map gets three attempts, with inVain_ at 0, 1 and 2; from 3 on another row
	// is tried.
	constexpr int mostAttempts = 2;
	const int target = openMap(level);
	return inVain_ <= mostAttempts ? target : fallbackMap(level, target);
}

void Training::choose(Script& script)
{
	constexpr int sameZone = -2;
	const int level = Char::getMyChar()->clevel;
	// First a monster in range, then the journey, and once on the target map a permitted monster
	// of whatever level, so that the character isn't idle where the levels don't fit.
	Ref<Mob> mob = findBestMob(level, true);
	if (!mob) {
		if (const int target = nextMap(level); target != TileMap::mapID) {
			fight_ = nullptr;
			goTo(script, target, sameZone);
			inVain_ = TileMap::mapID == target ? 0 : inVain_ + 1;
			return;
		}
		mob = findBestMob(level, false);
	}
	if (!mob)
		waitFor("quái");
	else if (!fight_ || fight_->templateId != mob->templateId)
		fight_ = make<TanSat>(mob->templateId, -1);
}

void Training::run(Script& script)
{
	constexpr int pause = 1'800;
	if (isDead(*Char::getMyChar()))
		return returnToLife(script, true);
	if (!fightsStrongOne() && Clock::takeTurn(chosenAt_, pause))
		choose(script);
	if (fight_)
		fight_->run(script);
}

} // namespace

void update() { Code::follow<Training>(enabled); }

void toggle()
{
	if (enabled)
		stop(true);
	else
		start();
}

void start()
{
	Managers::letGo();
	enabled = true;
	update();
	Code::say("Auto Train theo level: Bật");
}

void stop(bool showMessage)
{
	enabled = false;
	if (showMessage)
		Code::say("Auto Train theo level: Tắt");
}

namespace {

/** Of the table, for that level. */
int rowFor(int playerLevel)
{
	// At level 30 the first row above 32 is that of 34, so the one before it, 32 with map 35, is
	// taken. Level 1 is held at the first row, and levels beyond the table get the last.
	const auto next =
		std::ranges::find_if(route, [&](const Row& row) { return row.level > playerLevel + upperLevelGap; });
	return std::max(0, static_cast<int>(next - std::begin(route)) - 1);
}

} // namespace

int recommendedMap(int playerLevel) { return route[rowFor(playerLevel)].map; }

int openMap(int playerLevel, int further)
{
	// Walks down from the recommended row and counts the maps that can be reached: at level 30
	// with both open, further 0 gives map 35 and further 1 gives 34. If fewer are open than asked
	// for, the last one found stands; without any route it stays the recommended map.
	int found = recommendedMap(playerLevel);
	for (int row = rowFor(playerLevel); row >= 0 && further >= 0; row--)
		if (TileMap::findRoute(TileMap::mapID, route[row].map)) {
			found = route[row].map;
			further--;
		}
	return found;
}

int fallbackMap(int playerLevel, int failedMap)
{
	if (playerLevel >= summit.fromLevel)
		return summit.map;
	const auto failed = std::ranges::find(route, failedMap, &Row::map);
	const int from = failed == std::end(route) ? 0 : static_cast<int>(failed - std::begin(route));
	for (int distance = 1; distance < rows; distance++) {
		const int easier = from - distance, harder = from + distance;
		// Easier goes before harder at the same distance: after map 35 at level 30 comes 34, then
		// 49, because 13 starts at level 34 and the limit is 32. The map the character stands on
		// is skipped.
		if (easier >= 0 && route[easier].map != TileMap::mapID)
			return route[easier].map;
		if (harder < rows && route[harder].level <= playerLevel + upperLevelGap &&
			route[harder].map != TileMap::mapID)
			return route[harder].map;
	}
	return failedMap;
}

Ref<Mob> findBestMob(int playerLevel, bool enforceRange)
{
	const Char& me = *Char::getMyChar();
	Ref<Mob> best;
	for (const auto& mob : GameScr::vMob) {
		if (!mob || mob->isBoss || mob->levelBoss == Mob::beast || mob->level <= 0 || !isAlive(*mob) ||
			!isAllowed(*mob) || (enforceRange && !isInRange(*mob, playerLevel)))
			continue;
		if (!best || score(*mob, me, playerLevel) < score(*best, me, playerLevel))
			best = mob;
	}
	return best;
}

std::string mapName(int mapId)
{
	const bool isKnown = TileMap::mapNames && TileMap::mapNames.has(mapId);
	return isKnown && !TileMap::mapNames[mapId].empty() ? TileMap::mapNames[mapId] : text("Map ", mapId);
}

std::string statusText()
{
	const int level = std::max(1, Char::getMyChar()->clevel), map = recommendedMap(level);
	// The numbers in this text repeat those of summit and have to be changed with them.
	const std::string range = level >= summit.fromLevel
								  ? "Bãi cấp cao mặc định: map 148 · quái 150–159"
								  : text("Dải quái ưu tiên: Lv", std::max(1, level - lowerLevelGap), " → Lv",
										 level + upperLevelGap);
	return text("Auto Train: ", AdvancedAuto::onOff(enabled), "\nLevel nhân vật: ", level, "\n", range,
				"\nMap đề xuất: ", mapName(map), " · ID ", map);
}

} // namespace vestarn::AutoTrainManager

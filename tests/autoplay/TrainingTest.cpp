/*
 * Checks how automatic training picks a map for a level and a monster on that map, and how often
 * it tries to pick up one thing. The fixture's add() puts monsters into the shared list that
 * findBestMob() searches, and the current map is set directly. The pickup budget is told the time,
 * so its minute passes without waiting.
 */
#include <gtest/gtest.h>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/tasks/PrivatePickupBudget.h"
#include "gamescreen/World.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

struct Training : testing::Test {
	static Ref<Mob> add(int level, int x = 0, int levelBoss = 0)
	{
		const auto mob = make<Mob>(Mob::Arrival{.hp = 100,
												.level = level,
												.maxHp = 100,
												.x = x,
												.status = Mob::MA_STANDWAIT,
												.levelBoss = levelBoss});
		GameScr::vMob.addElement(mob);
		return mob;
	}
};

TEST_F(Training, TheMapGrowsWithTheLevel)
{
	// The first map serves the lowest levels, and from 151 on the answer stays 148.
	constexpr std::pair<int, int> maps[] = {{1, 2},     {3, 2},     {8, 3},    {30, 35},
											{150, 147}, {151, 148}, {999, 148}};
	for (const auto& [level, map] : maps)
		EXPECT_EQ(AutoTrainManager::recommendedMap(level), map) << level;
}

TEST_F(Training, AMapInVainIsReplacedByItsNeighbourInTheTable)
{
	TileMap::mapID = 49;
	// The second argument is the map that failed. Its neighbours are 49 and 35; 49 is preferred
	// unless the character is already there.
	EXPECT_EQ(AutoTrainManager::fallbackMap(30, 34), 35) << "49 is where it stands";
	TileMap::mapID = 1;
	EXPECT_EQ(AutoTrainManager::fallbackMap(30, 34), 49);
	EXPECT_EQ(AutoTrainManager::fallbackMap(1, 2), 2) << "all others are too hard";
	EXPECT_EQ(AutoTrainManager::fallbackMap(165, 19), 148);
}

TEST_F(Training, TheBestMonsterIsStrongThenOfTheOwnLevelThenNear)
{
	const auto best = [](int level, bool enforced = true) {
		return AutoTrainManager::findBestMob(level, enforced);
	};
	const auto easy = add(5), own = add(10, 500), ownButFar = add(10, 5'000), hard = add(13);
	EXPECT_TRUE(best(10) == own);
	// With the level enforced even 13 is too far from 20; without it the nearest level wins.
	EXPECT_FALSE(best(20));
	EXPECT_TRUE(best(20, false) == hard);
	// As far away as ownButFar, yet its rank counts before distance.
	const auto elite = add(10, 5'000, 1);
	EXPECT_TRUE(best(10) == elite);
	AdvancedAuto::attackElite = false;
	EXPECT_TRUE(best(10) == own);
	own->hp = 0;
	EXPECT_TRUE(best(10) == ownButFar);
}

TEST_F(Training, TheHighestTrainOnTheLastMapWithWhateverLivesThere)
{
	TileMap::mapID = 148;
	add(155);
	EXPECT_TRUE(AutoTrainManager::findBestMob(165, true));
	// Ten levels below is too low on any map but the last, so the same monster is refused here.
	TileMap::mapID = 147;
	EXPECT_FALSE(AutoTrainManager::findBestMob(165, true));
}

TEST(PickupBudget, GivesAThingThreeTriesAMinute)
{
	PrivatePickupBudget budget;
	const auto tries = [&](int map, int id, std::int64_t now) { return budget.takeTry(map, 0, id, now); };
	for (int i = 0; i < 3; i++)
		EXPECT_TRUE(tries(21, 7, 1'000));
	// The minute began at 1'000 and is over at 61'000, when three new tries are given.
	EXPECT_FALSE(tries(21, 7, 60'999));
	EXPECT_TRUE(tries(21, 8, 1'000)) << "another thing";
	EXPECT_TRUE(tries(21, 7, 61'000));
	EXPECT_TRUE(tries(21, 7, 61'000));
	EXPECT_TRUE(tries(21, 7, 61'000));
	EXPECT_FALSE(tries(21, 7, 61'000));
	EXPECT_TRUE(tries(22, 7, 61'000)) << "on another map it is another thing";
	// 900 more things at one moment, and each must still get its first try.
	for (int id = 100; id < 1'000; id++)
		EXPECT_TRUE(tries(22, id, 61'000)) << "what it remembers stays bounded";
}

} // namespace
} // namespace vestarn

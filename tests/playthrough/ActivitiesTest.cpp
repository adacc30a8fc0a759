#include <algorithm>

#include "autoplay/Auto.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "support/Player.h"
#include "world/TileMap.h"

/** What comes back each day, played by itself for more than one round. */
namespace vestarn {
namespace {

using namespace AutoFeatureManager;

struct Activities : testing::Test {
	Activities()
	{
		lan.takesAnyPicture().entersAs("lanhoa");
		world.command("experience 170000"); // level 20
		world.command("quest 16");
		world.command("school 1");
		lan.waits(10);
		world.command("forget");
	}

	template <class Condition>
	bool comesTo(Condition condition, int minutes)
	{
		constexpr int aSecond = 1000 / stepLength;
		for (int seconds = 60 * minutes; seconds > 0 && !condition(); seconds--)
			lan.waits(aSecond);
		return condition();
	}

	/** How often that option of an NPC's entry was chosen. */
	int chosen(const char* npc, const char* entry, const char* option) const
	{
		return static_cast<int>(std::ranges::count_if(world.received("MENU"), [&](const auto& frame) {
			return frame["npc"] == npc && frame["entry"] == entry && frame["option"] == option;
		}));
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(Activities, DailyOrdersAreFulfilledOneAfterTheOther)
{
	autoDaily = true;
	EXPECT_TRUE(comesTo([&] { return chosen("25", "1", "2") == 2; }, 5));
	EXPECT_EQ(chosen("25", "1", "0"), 2);
}

TEST_F(Activities, BeastsAreHuntedUntilTheServerHasNoMoreForToday)
{
	autoBeast = true;
	EXPECT_TRUE(comesTo([] { return !autoBeast; }, 8));
	EXPECT_EQ(chosen("25", "2", "2"), 2);
}

TEST_F(Activities, GloryIsAskedForAgain)
{
	autoGlory = true;
	EXPECT_TRUE(comesTo([&] { return chosen("2", "1", "1") == 2; }, 5));
}

TEST_F(Activities, ADungeonEndsWithItsReward)
{
	constexpr int lastCave = 93;
	const bool movedOnBefore = Auto::Actions::ChuyenMapHetBoss;
	autoDungeon = true;
	EXPECT_TRUE(comesTo([] { return TileMap::mapID == lastCave; }, 3));
	world.command("go 22"); // its guardian has fallen
	EXPECT_TRUE(comesTo([] { return !autoDungeon; }, 2));
	lan.waits(100);
	EXPECT_EQ(chosen("0", "2", "0"), 1);
	EXPECT_EQ(Auto::Actions::ChuyenMapHetBoss, movedOnBefore);
}

} // namespace
} // namespace vestarn

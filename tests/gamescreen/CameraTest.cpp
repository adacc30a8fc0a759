/*
 * Checks two pieces of arithmetic: how the view follows the player and stops at the edges of the
 * map, and how a total of experience splits into a level and a rest. Camera cases place the
 * character on a map of a chosen size and load the camera, or set goal and rest directly and take
 * single steps.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "gamescreen/Camera.h"
#include "gamescreen/GameTables.h"
#include "support/Player.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

/** A camera over a map of so many cells. */
struct CameraTest : testing::Test {
	void standAt(int x, int y, int columns = 100, int rows = 50)
	{
		TileMap::tmw = columns;
		TileMap::tmh = rows;
		Char::getMyChar()->cx = x;
		Char::getMyChar()->cy = y;
		GameScr::loadCamera(false);
	}

	Player player = Player();
};

TEST_F(CameraTest, FollowsWithoutOvershooting)
{
	player.starts();
	standAt(1000, 600);
	using namespace GameScr;
	const struct {
		// A step covers a quarter of the way, counted in sixteenths, and keeps what is left over.
		// From 49 to 124 that is 75 * 4 = 300, so 18 whole and 12 kept; from 100 to 90 it is -40,
		// rounded down to -3 with 8 kept.
		int from, to, rest, x, newRest;
	} cases[] = {{24, 124, 0, 49, 0}, {49, 124, 0, 67, 12}, {100, 90, 0, 97, 8}};
	for (const auto& c : cases) {
		view.x = c.from;
		cameraGoalX = c.to;
		cameraRestX = c.rest;
		updateCamera();
		EXPECT_EQ(view.x, c.x) << "from " << c.from;
		EXPECT_EQ(cameraRestX, c.newRest) << "from " << c.from;
	}
	for (int i = 0; i < 100; i++)
		updateCamera();
	EXPECT_EQ(view.x, cameraGoalX);
}

TEST_F(CameraTest, StaysOnTheMap)
{
	player.starts();
	using namespace GameScr;
	standAt(10, 10);
	// Cells are 24 wide, and the outermost column on either side stays out of view.
	EXPECT_EQ(view.x, 24);
	EXPECT_EQ(view.y, 0);
	standAt(100 * 24 - 10, 50 * 24 - 10);
	EXPECT_EQ(view.x, 99 * 24 - view.w);
	standAt(10, 10, 10);
	EXPECT_EQ(view.x, 9 * 24 - view.w) << "a map narrower than the view keeps its right edge";
}

TEST(Levels, SplitAllTheExperience)
{
	GameScr::exps = {100, 200, 300};
	const struct {
		std::int64_t exp;
		int level;
		std::int64_t rest;
	} cases[] = {{0, 0, 0}, {99, 0, 99}, {100, 1, 0}, {650, 3, 50}};
	for (const auto& c : cases) {
		EXPECT_EQ(GameScr::getLevelExp(c.exp).level, c.level);
		EXPECT_EQ(GameScr::getLevelExp(c.exp).rest, c.rest);
	}
	EXPECT_EQ(GameScr::getMaxExp(1), 300);
	EXPECT_EQ(GameScr::getMaxExp(9), 600) << "beyond the table all of it";
}

} // namespace
} // namespace vestarn

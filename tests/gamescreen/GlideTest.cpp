/*
 * Measures where a monster is painted between two game steps. The fixture remembers one position
 * and camera, a test moves either of them, and shownAt() paints a single dot at a given part of
 * the way and returns its device pixel. Glide::remember() has to run before the move, because it
 * fixes where the way begins.
 */
#include <gtest/gtest.h>

#include "gamescreen/Camera.h"
#include "gamescreen/Glide.h"
#include "gamescreen/World.h"
#include "shell/mGraphics.h"
#include "support/Paper.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

struct GlideTest : testing::Test {
	GlideTest()
	{
		GameScr::vMob.addElement(mob);
		standAt(100, 40);
		Glide::remember();
	}

	void standAt(int x, int camera)
	{
		mob->x = x;
		GameScr::view.x = camera;
	}

	/** The screen pixel at which a point of the monster shows. */
	int shownAt(double part)
	{
		Glide::shown = part;
		paper.paint([&](mGraphics& g) {
			const Glide::Camera camera;
			g.translate(-GameScr::view.x, 0);
			g.shift(camera.rest.x, camera.rest.y);
			Glide::paint(g, *mob, mob->x, mob->y, [&] {
				g.setColor(0xFFFFFF);
				g.fillRect(mob->x, 5, 1, 1);
			});
		});
		return paper.painted().x;
	}

	Paper paper{200, 20, 2};
	Ref<Mob> mob = make<Mob>(Mob::Arrival{.mobId = 1});
};

TEST_F(GlideTest, ShowsWhatMovesOnItsWay)
{
	standAt(110, 40);
	EXPECT_EQ(shownAt(0), 120);
	// Halfway from 100 to 110 is 105, and (105 - 40) * 2 device pixels is 130.
	EXPECT_EQ(shownAt(0.5), 130);
	EXPECT_EQ(shownAt(1), 140);
}

TEST_F(GlideTest, WhoTheCameraFollowsStandsStill)
{
	standAt(107, 47);
	for (const double part : {0.0, 0.3, 0.5, 0.9, 1.0})
		EXPECT_EQ(shownAt(part), 120) << "at " << part;
	EXPECT_EQ(GameScr::view.x, 47) << "painting changes nothing";
}

TEST_F(GlideTest, TheGroundReachesAsFarAsTheCameraSees)
{
	TileMap::tmh = 40;
	GameScr::view.y = 71;
	Glide::remember();
	GameScr::view.y = 96;
	GameScr::setVisibleTiles();
	const int row = GameScr::firstRow;
	Glide::shown = 0.1;
	{
		// The Camera lives only in this block, so the last check sees firstRow after its end.
		const Glide::Camera camera;
		EXPECT_LE(GameScr::firstRow * TileMap::size, GameScr::view.y);
	}
	EXPECT_EQ(GameScr::firstRow, row);
}

TEST_F(GlideTest, AJumpIsNoWalk)
{
	standAt(180, 40);
	// 80 world pixels in one step are shown at once: (180 - 40) * 2 = 280, where a glide would
	// give 136.
	EXPECT_EQ(shownAt(0.1), 280);
}

} // namespace
} // namespace vestarn

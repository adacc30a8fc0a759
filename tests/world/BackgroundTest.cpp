/*
 * Paints backgrounds, dust and snow through the real host and judges them by the pixels that come
 * out. The tests set shared static state, such as the camera, the flash and the graphics level,
 * before they paint. The paper has zoom 2, so positions and widths read from it run to twice the
 * logical size.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "core/Text.h"
#include "gamescreen/Camera.h"
#include "host/Settings.h"
#include "shell/mGraphics.h"
#include "support/Paper.h"
#include "world/Ambience.h"
#include "world/Background.h"
#include "world/Dust.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

constexpr int w = 512, h = 300;

struct Backgrounds : testing::Test {
	Backgrounds()
	{
		host::settings().resources.clear(); // those beside the program
		// The paper member is complete before this body runs, so the host is already open. The
		// view gets the paper's logical size.
		GameScr::view.w = w, GameScr::view.h = h;
	}

	Paper paper{w, h, 2};
};

/** Nothing of an earlier picture shows through, wherever the camera is. */
TEST_F(Backgrounds, CoversTheWholeView)
{
	for (int kind = 0; kind <= 18; kind++) {
		Background::loadBG(kind);
		for (const int x : {-90, 0, 24, 1111}) {
			GameScr::view.x = x;
			// A pixel that the background leaves open would be red in one picture and green in the
			// other, so equal files mean that everything is covered.
			const auto over = [](int colour) {
				return [colour](mGraphics& g) {
					g.setColor(colour);
					g.fillRect(0, 0, w, h);
					Background::paintBGGameScr(g);
				};
			};
			const Bytes onRed = paper.paint(over(0xFF0000)).encoded();
			EXPECT_TRUE(onRed == paper.paint(over(0x00FF00)).encoded()) << "kind " << kind << " at " << x;
		}
		if (const char* folder = std::getenv("MAP_PICTURES"))
			std::ofstream(text(folder, "/kind", kind, ".png"), std::ios::binary)
				.write(reinterpret_cast<const char*>(paper.encoded().begin()), paper.encoded().length());
	}
}

TEST_F(Backgrounds, IsWholeAgainAfterLowGraphics)
{
	const auto isPlain = [&] {
		Background::loadBG(0);
		paper.paint(Background::paintBGGameScr);
		// Compares one column near the top and near the bottom, at 5 and 595 of 600 rows: a plain
		// background has the same colour at both.
		return paper.at(5, 5) == paper.at(5, 2 * h - 5);
	};
	GameCanvas::lowGraphic = true;
	EXPECT_TRUE(isPlain());
	GameCanvas::lowGraphic = false;
	EXPECT_FALSE(isPlain());
}

TEST_F(Backgrounds, FlashesWhileTheBallEffectLasts)
{
	Background::loadBG(0);
	Background::flash.steps = 2;
	// While steps are left the tick decides the colour: 8 gives nearly white, 7 gives black.
	GameCanvas::gameTick = 8;
	EXPECT_GT(paper.paint(Background::paintBGGameScr).at(5, 5), 0xF0F0F0);
	GameCanvas::gameTick = 7;
	EXPECT_EQ(paper.paint(Background::paintBGGameScr).at(5, 5), 0x000000);
	Background::updateBallEffect();
	EXPECT_EQ(Background::flash.steps, 1);
	Background::updateBallEffect();
	EXPECT_EQ(Background::flash.steps, 0);
}

TEST_F(Backgrounds, DustLastsFiveSteps)
{
	Dust::loadDust();
	EXPECT_TRUE(Dust::startDust(1, 50, 50));
	EXPECT_TRUE(Dust::startDust(-1, 50, 50)) << "the other side is free";
	for (int step = 0; step < 5; step++) {
		// The same side is refused before each of the five updates, and free again after the
		// fifth.
		EXPECT_FALSE(Dust::startDust(1, 50, 50)) << "step " << step;
		EXPECT_GT(paper.paint(Dust::paintDust).painted().w, 0);
		Dust::updateDust();
	}
	EXPECT_TRUE(Dust::startDust(1, 50, 50));
}

TEST_F(Backgrounds, SnowStaysAroundTheCameraUntilItIsStopped)
{
	AnimateEffect snow(AnimateEffect::SNOW, 150);
	const auto paint = [&](mGraphics& g) { snow.paint(g); };
	for (const int x : {0, 900, 3000}) {
		GameScr::view.x = x;
		for (int step = 0; step < 200; step++)
			snow.update();
		// painted() counts screen pixels, of which the view has 1024 across, so more than 512 is
		// more than half.
		EXPECT_GT(paper.paint(paint).painted().w, w) << "over more than half of the view, camera at " << x;
	}
	snow.stop();
	// Stopped snow gets 1000 steps to run out, and then no flake may be left.
	for (int step = 0; step < 1000; step++)
		snow.update();
	EXPECT_EQ(snow.number(), 0);
}

} // namespace
} // namespace vestarn

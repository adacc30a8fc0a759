/*
 * Paints maps into an off-screen Paper at three mixes of zoom and graphics level and checks the
 * pixels. The grid in TileMap and the view in GameScr are shared globals, so a map is set up
 * first, then look places the view, and then the painters run. One test goes through the practice
 * maps view by view, and the other checks the edges of a tiny map made by hand.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "core/Text.h"
#include "gamescreen/Camera.h"
#include "host/Settings.h"
#include "practice/Ground.h"
#include "practice/Tables.h"
#include "shell/mGraphics.h"
#include "support/MapView.h"
#include "support/Paper.h"
#include "world/Background.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

constexpr int w = 512, h = 300;

void paintView(mGraphics& g)
{
	// Painted before the shift, just as expectGround paints it alone, so that the two pictures
	// differ by the tiles only.
	Background::paintBGGameScr(g);
	g.translate(-GameScr::view.x, -GameScr::view.y);
	TileMap::paintTilemap(g);
	TileMap::paintOutTilemap(g);
}

/** With MAP_PICTURES=folder in the environment the pictures are kept there, to be looked at. */
void keep(const Paper& paper, const std::string& name)
{
	if (const char* folder = std::getenv("MAP_PICTURES")) {
		const Bytes& picture = paper.encoded();
		std::ofstream(std::string(folder) + "/" + name + ".png", std::ios::binary)
			.write(reinterpret_cast<const char*>(picture.begin()), picture.length());
	}
}

struct Graphics {
	int zoom;
	bool isLow;
};

class MapPicture : public testing::TestWithParam<Graphics> {
protected:
	MapPicture()
	{
		host::settings().resources.clear(); // those beside the program
		GameScr::view.w = w, GameScr::view.h = h;
		GameCanvas::lowGraphic = GetParam().isLow;
	}

	/** Every cell that one can stand on or is stopped by shows something that its background does not. */
	void expectGround(std::string_view map)
	{
		// Decoded before the next line paints over the paper, since both pictures are needed side
		// by side.
		const auto shown = host::decodePicture(paper.encoded());
		paper.paint(Background::paintBGGameScr);
		using namespace GameScr;
		constexpr int size = TileMap::size;
		// Cells cut by the edge of the view are left out. With cells of 24 and view.x at 24, i
		// runs from 2 to 21.
		for (int i = view.x / size + 1; i < (view.x + w) / size; i++)
			for (int j = view.y / size + 1; j < (view.y + h) / size; j++) {
				const int x = (i * size + size / 2 - view.x) * zoom, y = (j * size + 3 - view.y) * zoom;
				if (!(TileMap::tileTypeAt(i, j) & (TileMap::T_TOP | TileMap::T_SOLIDGROUND)))
					continue;
				EXPECT_NE(host::pixel(*shown, x, y) & 0xFFFFFF, static_cast<std::uint32_t>(paper.at(x, y)))
					<< map << ", cell " << i << ", " << j;
			}
	}

	// Has to stand before paper: members are initialised in this order, and paper is built with
	// zoom.
	const int zoom = GetParam().zoom;
	Paper paper{w, h, zoom};
};

TEST_P(MapPicture, ShowsAllGroundOfThePracticeWorld)
{
	for (const practice::MapRow& map : practice::mapRows()) {
		enter(map);
		const int parts = (TileMap::pxw + w - 1) / w;
		for (int part = 0; part < 2 * parts; part++) {
			const bool isUpper = part >= parts;
			// The last view is pulled back to end one cell before the right edge, so it may
			// overlap its neighbour. With cells of 24 and a map 1000 wide there are two parts, at
			// 24 and at min(536, 464) = 464.
			look(std::min(part % parts * w + TileMap::size, TileMap::pxw - w - TileMap::size),
				 isUpper ? 0 : TileMap::pxh - h - 2 * TileMap::size);
			paper.paint(paintView);
			keep(paper, text("map", map.id, "-x", zoom, GetParam().isLow ? "-low" : "",
							 isUpper ? "-upper" : "-lower", part % parts));
			expectGround(map.name);
		}
	}
}

/** Beside a narrow map nothing is painted, and its rows don't run into each other. */
TEST_P(MapPicture, AMapNarrowerThanTheScreenEndsAtItsEdge)
{
	TileMap::tileID = 1;
	TileMap::setGrid(5, 10, Bytes(50));
	TileMap::maps.fill(22);
	TileMap::loadMap(1);
	// Negative, so that the map's right edge meets that of the screen and the empty space lies on
	// the left.
	look(5 * TileMap::size - w, 0);
	const auto ground = [](mGraphics& g) {
		g.translate(-GameScr::view.x, 0);
		TileMap::paintTilemap(g);
		TileMap::paintOutTilemap(g);
	};
	const int mapWidth = 5 * TileMap::size;
	EXPECT_EQ(paper.paint(ground).painted(),
			  (host::Area{(w - mapWidth) * zoom, 0, mapWidth * zoom, 10 * TileMap::size * zoom}));
}

INSTANTIATE_TEST_SUITE_P(Graphics, MapPicture,
						 testing::Values(Graphics{1, false}, Graphics{2, false}, Graphics{2, true}));

} // namespace
} // namespace vestarn

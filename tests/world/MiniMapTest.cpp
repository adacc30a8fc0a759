#include "world/MiniMap.h"

#include <gtest/gtest.h>

#include "chars/Char.h"
#include "practice/Tables.h"
#include "support/MapView.h"
#include "support/Paper.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

/** Not where the last map was shown, nor on the way from there. */
TEST(MiniMap, ShowsTheCharacterFromTheFirstStepOnAMap)
{
	constexpr int w = 60, h = 42;
	Paper paper{w + 20, h + 20};
	MiniMap::setPosMiniMap(0, 0, w, h);
	Char& me = *Char::getMyChar();
	for (const practice::MapRow& map : practice::mapRows()) {
		enter(map);
		me.cx = TileMap::pxw - 5 * TileMap::size, me.cy = TileMap::pxh / 2;
		MiniMap::updateCmMiniMap();
		paper.paint(MiniMap::paintMiniMap);

		bool isSeen = false;
		for (int x = 0; x < w; x++)
			for (int y = 0; y < h; y++)
				isSeen |= (paper.at(x, y) & 0xF0F0F0) == 0xF00000; // about red
		EXPECT_TRUE(isSeen) << map.name;
	}
}

} // namespace
} // namespace vestarn

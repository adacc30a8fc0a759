/*
 * Checks how the grid of a map turns tile numbers into flags, how cells are looked up and how maps
 * are read from files. The grid, tileID and locationStand are shared by the whole namespace, so
 * each test sets its own grid, and loadMap must follow setGrid because it works out the flags.
 */
#include <gtest/gtest.h>

#include "support/Folder.h"
#include "world/TileMap.h"

namespace vestarn::TileMap {
namespace {

// A map one cell wide. Only the lowest cell is compared; those above it are there because water
// may take flags from them.
struct FlagCase {
	const char* name;
	int set;
	std::vector<std::uint8_t> column; // from top to bottom
	int flags;                        // of the lowest cell
};

// In the column 22, 19, 19 the solid ground passes from the earth to the first water and from
// there to the second, so upper rows must be settled before lower ones.
const FlagCase cases[] = {
	{"no tile", 1, {0}, 0},
	{"grass of the village", 1, {2}, T_TOP | T_SOLIDGROUND},
	{"a ledge is open from below", 1, {1}, T_TOP},
	{"a block with walls to both sides", 1, {61}, T_TOP | T_SOLIDGROUND | T_LEFT | T_RIGHT},
	{"the same in the fields has a ceiling", 2, {61}, T_TOP | T_LEFT | T_RIGHT | T_BOTTOM},
	{"bridge", 2, {7}, T_TOP | T_BRIDGE},
	{"water in the first row", 1, {19}, T_WATERFLOW},
	{"water under air", 3, {0, 25}, T_WATERFLOW},
	{"water under earth", 1, {22, 19}, T_WATERFLOW | T_SOLIDGROUND},
	{"water under water under earth", 1, {22, 19, 19}, T_WATERFLOW | T_SOLIDGROUND},
	{"a river never takes from above", 4, {1, 76}, T_WATERFLOW},
	{"three kinds of a cave's trap", 3, {110}, T_DIE | T_NT0},
	{"last tile of a range", 3, {131}, T_TOP},
	{"a number without a picture", 1, {255}, 0},
	{"an unknown set", 9, {2}, 0},
	{"a negative set", -1, {2}, 0},
};

TEST(TileMap, FlagsFollowTileAndSet)
{
	for (const FlagCase& each : cases) {
		tileID = each.set;
		setGrid(1, static_cast<int>(each.column.size()), each.column);
		loadMap(each.set);
		EXPECT_EQ(tileTypeAt(0, tmh - 1), each.flags) << each.name;
	}
}

TEST(TileMap, AStandPointHoldsWhateverItsTile)
{
	// Index 1 is the right cell of the upper row, which pixel (30, 5) hits. Its tile is 0, so
	// T_TOP can come from the stand point alone.
	locationStand = {1};
	const std::uint8_t cells[] = {0, 0, 38, 0};
	setGrid(2, 2, cells);
	loadMap(1);
	EXPECT_TRUE(tileTypeAt(30, 5, T_TOP));
	// With a third argument the place is given in pixels, and all the flags asked for must be set.
	EXPECT_FALSE(tileTypeAt(5, 30, T_TOP | T_LEFT)) << "a wall alone is not both";
	EXPECT_TRUE(tileTypeAt(5, 30, T_LEFT));
}

TEST(TileMap, ReadsMapsOfAnyWidthAndRefusesShortOnes)
{
	const Folder folder;
	// A map file is one byte of width, one of height, then a byte for each cell, here tile 2
	// throughout. A width of 200 needs the byte to be read as unsigned.
	const auto write = [&](int id, int width, int height, std::size_t cells) {
		folder.write("res/map/" + std::to_string(id),
					 std::string{static_cast<char>(width), static_cast<char>(height)} +
						 std::string(cells, '\2'));
	};
	write(1, 200, 3, 600);
	// One cell short of the 100 that 10 by 10 needs.
	write(2, 10, 10, 99);
	write(4, 2, 2, 9); // what follows the grid is ignored

	loadMapFromResource(1);
	EXPECT_EQ(tmw, 200);
	EXPECT_EQ(tileAt(199, 2), 2);
	EXPECT_THROW(loadMapFromResource(2), Failure);
	EXPECT_THROW(loadMapFromResource(3), Failure) << "there is none";
	EXPECT_EQ(tmw, 200) << "a map that fails leaves the last one";
	loadMapFromResource(4);
	EXPECT_EQ(tileAt(1, 1), 2);
	// The file had more 2s after its four cells, but row 2 lies outside the grid and reads as 0.
	EXPECT_EQ(tileAt(0, 2), 0);
}

TEST(TileMap, OutsideTheGridThereIsNothing)
{
	const std::uint8_t cells[] = {2, 2, 2, 2};
	setGrid(2, 2, cells);
	loadMap(1);
	// Plain division would bring -1 to cell 0, and in a flat array column 2 of the first row would
	// be the first cell of the second.
	for (const auto& [x, y] : {std::pair{-1, 5}, {5, -1}, {48, 5}, {5, 48}, {-100, 30}}) {
		EXPECT_EQ(tileTypeAtPixel(x, y), 0) << x << ", " << y;
		setTileTypeAtPixel(x, y, T_DOWN1PIXEL);
	}
	// Shows that none of the writes outside landed in a cell.
	for (int i = 0; i < 4; i++)
		EXPECT_EQ(tileTypeAt(i % 2, i / 2), T_TOP | T_SOLIDGROUND) << "cell " << i;
}

TEST(TileMap, WaysLeadWhereTheyLead)
{
	EXPECT_EQ(neighbours(0), (Array<std::int16_t>{27}));
	EXPECT_EQ(neighbours(1)[12], 80);
	// Map 80 can be reached from 1, but 1 is not among its own ways.
	EXPECT_EQ(neighbours(80), (Array<std::int16_t>{81, 82, 83})) << "not every way leads back";
	for (const int none : {-1, 74, 160, 255})
		EXPECT_EQ(neighbours(none).length(), 0) << none;
}

} // namespace
} // namespace vestarn::TileMap

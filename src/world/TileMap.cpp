/*
 * Holds the grid of the present map and answers what lies at a cell or pixel. A map is read in two
 * steps: setGrid, directly or through loadMapFromResource, stores the tile numbers with fresh
 * flags, then loadMap adds flags and pictures. Before loadMap, tileID, mapID and locationStand
 * must already belong to the new map, because it reads them. What a tile number means comes from
 * tables that are worked out at compile time from short lists of numbers.
 */
#include "world/TileMap.h"

#include <algorithm>
#include <array>

#include "core/Guard.h"
#include "host/Resources.h"
#include "shell/Canvas.h"
#include "shell/Main.h"
#include "shell/MarroUtil.h"
#include "shell/Res.h"
#include "shell/mGraphics.h"
#include "world/Ambience.h"
#include "world/Background.h"
#include "world/MapMusic.h"
#include "world/MiniMap.h"
#include "world/NumberList.h"

namespace vestarn::TileMap {

namespace {

constexpr int pictureSlots = 150;
constexpr int mapCount = 160;

constexpr struct {
	int set, flag;
	std::string_view tiles;
} flagRows[] = {
#define TILES(set, flag, tiles) {set, flag, tiles},
#include "world/tilesets.inc"
#undef TILES
};

/** The flags of every tile number, by set. */
constexpr auto flagsOfTiles = [] {
	// Sets count from 1, so row 0 stays empty. A tile number is one byte, hence 256 columns; a
	// larger number in a list would not compile. A tile in several rows collects the flags of all
	// of them.
	std::array<std::array<int, 256>, tileSets + 1> flags{};
	for (const auto& row : flagRows)
		eachNumber(row.tiles, [&](int tile) { flags[row.set][tile] |= row.flag; });
	return flags;
}();

/** Tiles whose picture fills the ground below the map. Two of them use the picture after their own. */
constexpr struct {
	// Pictures count from 0 and tiles from 1, so offset -1 is a tile's own picture: tile 22 gives
	// 21, while tile 109 with offset 0 gives 109.
	int set;
	std::string_view tiles;
	int offset;
} groundRows[] = {
	{1, "22", -1},
	{2, "22 103 111", -1},
	{3, "12 51 88 116 128", -1},
	{3, "109 110", 0},
};

constexpr auto groundPictures = [] {
	std::array<std::array<int, 256>, tileSets + 1> pictures{};
	// -1 marks tiles that say nothing about the ground, since 0 is a real picture.
	for (auto& set : pictures)
		set.fill(-1);
	for (const auto& row : groundRows)
		eachNumber(row.tiles, [&](int tile) { pictures[row.set][tile] = tile + row.offset; });
	return pictures;
}();

constexpr std::string_view leafyMaps = "0-4 16-18 22 24-27 33 34 38 57 58 60 68 70-75 81";
constexpr std::string_view snowyMaps = "39-44 46-48 56 62-65";

bool isListed(std::string_view list, int map)
{
	bool found = false;
	eachNumber(list, [&](int each) { found |= each == map; });
	return found;
}

/** -1 outside the grid. */
int cell(int x, int y) { return x >= 0 && x < tmw && y >= 0 && y < tmh ? x + y * tmw : -1; }
// Negative pixels are refused before dividing, because -5 / 24 is 0 and would land in the first
// column.
int cellAtPixel(int px, int py) { return px < 0 || py < 0 ? -1 : cell(px / size, py / size); }

void loadTileUse(int id)
{
	// An empty cell arrives as -1 and has no slot. A picture that is already there is not loaded
	// again, however many cells share it.
	if (!imgTileMap.has(id) || imgTileMap[id])
		return;
	// At zoom 1 the files are named from 0, otherwise from 1: picture 5 is "5" or "6".
	const int name = mGraphics::zoomLevel == 1 ? id : id + 1;
	imgTileMap[id] = GameCanvas::loadImage(text("/t/tile", tileID, "/", name));
}

void addFlags(int index, int tileId)
{
	const int tile = maps[index];
	int& flags = types[index];
	flags |= flagsOfTiles[tileId][tile];
	// Relies on loadMap going row by row, so the cell above is already done. Solid ground is thus
	// handed down through a whole column of flowing water, which paintWater depends on; set 4 is
	// left out.
	const bool isUnderSolidGround = index >= tmw && types[index - tmw] & T_SOLIDGROUND;
	if (flags & T_WATERFLOW && tileId != 4 && isUnderSolidGround)
		flags |= T_SOLIDGROUND;
	// When several cells match, the last one in the grid decides.
	if (const int ground = groundPictures[tileId][tile]; ground >= 0)
		defaultSolidTile = ground;
}

void startAmbience()
{
	if (!Background::isFullGraphics())
		return;
	if (isLeafy())
		Effect2::vAnimateEffect.addElement(make<AnimateEffect>(AnimateEffect::FALLING_LEAVES, 10));
	if (isSnowy())
		Effect2::vAnimateEffect.addElement(make<AnimateEffect>(AnimateEffect::SNOW, Res::random(150, 200)));
}

} // namespace

void setGrid(int width, int height, std::span<const std::uint8_t> cells)
{
	const auto count = static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
	// Checked before anything is assigned, so a grid that is too short leaves the old one whole.
	if (count == 0 || cells.size() < count)
		throw EndOfData();
	tmw = width;
	tmh = height;
	maps = Bytes(cells.first(count));
	types = Array<int>(maps.length());
}

void loadMapFromResource(int mapID)
{
	const Bytes file = host::readResource(text(Main::res, "/map/", mapID));
	if (!file)
		throw MissingResource(text("no map ", mapID));
	// Width and height are one byte each, then come the cells: 30 and 20 need 600 more bytes.
	setGrid(file[0], file[1], std::span<const std::uint8_t>(file).subspan(2));
}

void loadMap(int tileId)
{
	// Must come before the loop, as loadTileUse would keep the pictures of the previous set.
	resetDataImg();
	pxw = tmw * size;
	pxh = tmh * size;
	const int set = knownSet(tileId);
	for (int index = 0; index < maps.length(); index++) {
		if (isStand(index))
			types[index] |= T_TOP;
		// With an unknown set, the cells of locationStand still get their flag, but there are no
		// other flags and no pictures.
		if (set == 0)
			continue;
		loadTileUse(maps[index] - 1);
		addFlags(index, set);
	}
	guard("draw the mini map", MiniMap::loadMiniMap);
	startAmbience();
	MapMusic::setPosWater();
}

void resetDataImg() { imgTileMap = Array<Ref<Image>>(pictureSlots); }

bool isStand(int index) { return locationStand.contains(index); }
bool isLeafy() { return isListed(leafyMaps, mapID); }
bool isSnowy() { return isListed(snowyMaps, mapID); }

int tileAt(int x, int y)
{
	const int index = cell(x, y);
	return maps.has(index) ? maps[index] : 0;
}

int tileTypeAt(int x, int y)
{
	const int index = cell(x, y);
	return types.has(index) ? types[index] : 0;
}

int tileTypeAtPixel(int px, int py)
{
	const int index = cellAtPixel(px, py);
	return types.has(index) ? types[index] : 0;
}

// Comparing with `flags` asks for all of them: a cell with just T_TOP fails for T_TOP | T_LEFT.
// Asking for 0 is true everywhere.
bool tileTypeAt(int px, int py, int flags) { return (tileTypeAtPixel(px, py) & flags) == flags; }

void setTileTypeAtPixel(int px, int py, int flags)
{
	if (const int index = cellAtPixel(px, py); types.has(index))
		types[index] |= flags;
}

void killTileTypeAt(int px, int py, int flags)
{
	if (const int index = cellAtPixel(px, py); types.has(index))
		types[index] &= ~flags;
}

// Pixel 50 gives 48. Division rounds towards zero, so -5 gives 0, not -24.
int tileXofPixel(int px) { return px / size * size; }
int tileYofPixel(int py) { return py / size * size; }

const Array<std::int16_t>& neighbours(int mapID)
{
	// Built once, at the first call, and kept, so the returned reference stays valid. The
	// parameter hides the global mapID here.
	static const auto routes = [] {
		std::array<Array<std::int16_t>, mapCount> table;
		const auto add = [&](int map, std::string_view list) {
			std::vector<std::int16_t> reached;
			eachNumber(list, [&](int each) { reached.push_back(static_cast<std::int16_t>(each)); });
			table[static_cast<std::size_t>(map)] =
				Array<std::int16_t>(std::span<const std::int16_t>(reached));
		};
#define ROUTES(map, reached) add(map, reached);
#include "world/routes.inc"
#undef ROUTES
		return table;
	}();
	static const Array<std::int16_t> none(0);
	// A map outside the table or without a row of its own gets the shared empty list.
	const bool isKnown = mapID >= 0 && mapID < mapCount && routes[static_cast<std::size_t>(mapID)];
	return isKnown ? routes[static_cast<std::size_t>(mapID)] : none;
}

} // namespace vestarn::TileMap

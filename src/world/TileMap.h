#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <unordered_set>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "core/Time.h"
#include "world/TileFlags.h"

namespace vestarn {

class Image;
class mGraphics;
struct Waypoint;

/** The map one stands on: its grid, what each cell is, what came with it. Positions are map pixels. */
namespace TileMap {

constexpr int size = 24; // edge of a cell

constexpr int tileSets = 4; // numbered from 1

/** 0 for a set that does not exist. */
constexpr int knownSet(int tileId) { return tileId >= 1 && tileId <= tileSets ? tileId : 0; }

constexpr int duelMap = 111; // crowded; nobody there is at peace

constexpr int MAP_NORMAL = 0, MAP_DAUTRUONG = 1, MAP_PB = 2, MAP_CHIENTRUONG = 3;

inline int tmw = 0, tmh = 0; // cells
inline int pxw = 0, pxh = 0;
inline Array<std::uint8_t> maps; // tile number of each cell, 0 for none, row by row
inline Array<int> types;         // flags of each cell
inline int tileID = 0;           // the set of tiles
inline Array<Ref<Image>> imgTileMap;
inline int defaultSolidTile = 0;

inline int mapID = 0, zoneID = 0, bgID = 0, typeMap = 0;
inline std::string mapName;
inline int visits = 0; // map entries so far: whoever has waited learns whether it is still the same one
inline Array<std::string> mapNames;

inline MyVector<Ref<Waypoint>> exits;
inline std::unordered_set<int> locationStand; // cells that one can stand on whatever their tile
inline mHashtable<int, Ref<Image>> itemMap;   // pictures of the decorations, by kind

/** A new grid, row by row. Throws when there are fewer cells than the size asks for. */
void setGrid(int width, int height, std::span<const std::uint8_t> cells);

/** Throws when there is no such file or it is shorter than its grid. */
void loadMapFromResource(int mapID);

/** Flags and pictures for the grid that was just read. */
void loadMap(int tileId);
void loadTileImage();
void resetDataImg();
bool isStand(int index);

/** Where leaves or snow fall. */
bool isLeafy();
bool isSnowy();

// Outside the grid nothing is there, and nothing changes.
int tileAt(int x, int y);
int tileTypeAt(int x, int y);
int tileTypeAtPixel(int px, int py);

/** True when the cell has every one of the flags. */
bool tileTypeAt(int px, int py, int flags);
void setTileTypeAtPixel(int px, int py, int flags);
void killTileTypeAt(int px, int py, int flags);

/** The edge of the cell around a coordinate. */
int tileXofPixel(int px);
int tileYofPixel(int py);

/** The maps that can be reached from a map directly. */
const Array<std::int16_t>& neighbours(int mapID);

// TilePainting.cpp
/** The one map that is narrower than some screens: it stands further left there. */
bool hasBareSides();

struct Ground {
	bool isHidden = false; // by the player; it is there all the same
};
inline During<Ground> ground{thisAccount};

void paintTilemap(mGraphics& g);
void paintOutTilemap(mGraphics& g);

} // namespace TileMap
} // namespace vestarn

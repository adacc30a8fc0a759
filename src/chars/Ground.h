#pragma once

#include <algorithm>

#include "chars/Char.h"
#include "data/WorldRecords.h"
#include "world/TileMap.h"

/** What the states of a moving character have in common. */
namespace vestarn::Ground {

inline bool isFloor(int x, int y) { return TileMap::tileTypeAt(x, y, TileMap::T_TOP); }
inline bool isFlow(int x, int y) { return TileMap::tileTypeAt(x, y, TileMap::T_WATERFLOW); }

/** One step slower. */
inline void slowDown(int& speed) { speed -= (speed > 0) - (speed < 0); }

/** A wall before the chest of one who walks; `up` is the height at which it is felt. */
inline bool isWallAhead(const Char& c, int up)
{
	return c.cdir == 1 ? TileMap::tileTypeAt(c.cx + c.chw, c.cy - up, TileMap::T_LEFT)
					   : TileMap::tileTypeAt(c.cx - c.chw - 1, c.cy - up, TileMap::T_RIGHT);
}

/** Flush against it. */
inline void leanOnWall(Char& c)
{
	c.cx = c.cdir == 1 ? TileMap::tileXofPixel(c.cx + c.chw) - c.chw
					   : TileMap::tileXofPixel(c.cx - c.chw - 1) + TileMap::size + c.chw;
	c.cvx = 0;
}

} // namespace vestarn::Ground

#pragma once

#include <algorithm>

#include "gamescreen/Camera.h"
#include "practice/Ground.h"
#include "practice/Tables.h"
#include "world/Background.h"
#include "world/TileMap.h"

namespace vestarn {

/** A map of the practice world becomes the current one. */
inline void enter(const practice::MapRow& map)
{
	const practice::Ground ground(map);
	TileMap::mapID = map.id;
	TileMap::tileID = map.tileSet;
	TileMap::setGrid(ground.columns(), ground.height(), ground.tiles());
	TileMap::loadTileImage();
	TileMap::loadMap(map.tileSet);
	GameCanvas::loadBG(map.background);
}

/** Shows the map from there on, a screen full. */
inline void look(int x, int y)
{
	using namespace GameScr;
	cmx = x;
	cmy = y;
	gssx = std::max(cmx / TileMap::size - 1, 0);
	gssxe = gssx + gW / TileMap::size + 3;
	gssy = cmy / TileMap::size;
	gssye = gssy + gH / TileMap::size + 2;
}

} // namespace vestarn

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
	Background::loadBG(map.background);
}

/** Shows the map from there on, a screen full. */
inline void look(int x, int y)
{
	using namespace GameScr;
	view.x = x;
	view.y = y;
	firstColumn = std::max(view.x / TileMap::size - 1, 0);
	endColumn = firstColumn + view.w / TileMap::size + 3;
	firstRow = view.y / TileMap::size;
	endRow = firstRow + view.h / TileMap::size + 2;
}

} // namespace vestarn

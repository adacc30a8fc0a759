#include "world/TileMap.h"

namespace vestarn::TileMap {

void loadTileMapArr() {}
void loadTileImage() {}
void resetDataImg() {}

void loadMapFromResource(int mapID) {}
void loadMap(int tileId) {}
bool isStand(int index) { return {}; }
int tileAt(int x, int y) { return {}; }
int tileTypeAt(int x, int y) { return {}; }
int tileTypeAtPixel(int px, int py) { return {}; }
bool tileTypeAt(int px, int py, int flags) { return {}; }
void setTileTypeAtPixel(int px, int py, int flags) {}
void killTileTypeAt(int px, int py, int flags) {}
void setTileTypeAt(int x, int y, int flags) {}
int tileXofPixel(int px) { return {}; }
int tileYofPixel(int py) { return {}; }
const Array<std::int16_t>& neighbours(int mapID)
{
	static const Array<std::int16_t> none;
	return none;
}

} // namespace vestarn::TileMap

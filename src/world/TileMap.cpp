#include "world/TileMap.h"

namespace vestarn::TileMap {

void loadTileMapArr() {}
void loadTileImage() {}
void resetDataImg() {}

} // namespace vestarn::TileMap

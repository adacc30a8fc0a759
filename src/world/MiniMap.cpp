#include "world/TileMap.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn::TileMap {

void loadMiniMap() {}
void setPosMiniMap(int x, int y, int w, int h) {}
void updateMiniMap() {}
void updateCmMiniMap() {}
void paintMiniMap(mGraphics& g) {}

} // namespace vestarn::TileMap

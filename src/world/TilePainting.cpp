#include "world/TileMap.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn::TileMap {

void paintTilemap(mGraphics& g) {}
void paintOutTilemap(mGraphics& g) {}

} // namespace vestarn::TileMap

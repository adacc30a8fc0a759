#include "world/TileMap.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn::TileMap {

void loadMusicBackground() {}
void updateMusic() {}
void setPosWater() {}

} // namespace vestarn::TileMap

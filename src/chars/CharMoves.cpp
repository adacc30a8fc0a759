#include "chars/Char.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

void Char::sendMove() {}
bool Char::isInWaypoint() const { return {}; }
int Char::getDistance(int x, int x2) { return {}; }
void Char::moveTo(int toX, int toY) {}
void Char::fixMove() {}

} // namespace vestarn

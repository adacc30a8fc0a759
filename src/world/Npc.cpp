#include "world/Npc.h"

namespace vestarn {

void Npc::update() {}
void Npc::paint(mGraphics& g) {}
void Npc::clearEffTask() {}

} // namespace vestarn

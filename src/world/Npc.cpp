#include "world/Npc.h"

namespace vestarn {

Npc::Npc(int npcId, int status, int cx, int cy, int templateId) : npcId(npcId) {}

void Npc::update() {}
void Npc::paint(mGraphics& g) {}
void Npc::clearEffTask() {}

void Npc::hide() {}

} // namespace vestarn

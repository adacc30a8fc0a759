#include "gamescreen/Shortcuts.h"

namespace vestarn::GameScr {

void doChangeSkill() {}
void paintSelectedSkill(mGraphics& g) {}

} // namespace vestarn::GameScr

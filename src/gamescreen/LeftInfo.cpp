#include "gamescreen/StatusHud.h"

namespace vestarn::GameScr {

void paintDebugInfo(mGraphics& g) {}

} // namespace vestarn::GameScr

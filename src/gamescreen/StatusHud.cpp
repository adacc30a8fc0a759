#include "gamescreen/StatusHud.h"

namespace vestarn::GameScr {

void loadInforBar() {}
void paintMarroStatusHud(mGraphics& g) {}
bool isPcLevelSmall() { return true; }

} // namespace vestarn::GameScr

#include "panels/LuckyDraw.h"

namespace vestarn::GameScr {

void showLucky_Draw(const LuckyDraw& draw) {}
void paintLucky_Draw(mGraphics& g) {}

} // namespace vestarn::GameScr

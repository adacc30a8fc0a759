#include "panels/LuckyDraw.h"

namespace vestarn::GameScr {

void showLucky_Draw(const LuckyDraw& draw) {}
void openLuckySpin() {}

} // namespace vestarn::GameScr

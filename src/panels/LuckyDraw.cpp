#include "panels/LuckyDraw.h"

namespace vestarn::GameScr {

void showLucky_Draw(const LuckyDraw& draw) {}

} // namespace vestarn::GameScr

#include "world/Background.h"

namespace vestarn::GameCanvas {

void loadBG(int typeBG) {}
void paintBGGameScr(mGraphics& g) {}
void loadDust() {}
void loadWaterSplash() {}

} // namespace vestarn::GameCanvas

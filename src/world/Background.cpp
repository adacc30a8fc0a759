#include "world/Background.h"

namespace vestarn::GameCanvas {

void loadBG(int typeBG) {}
void paintBGGameScr(mGraphics& g) {}
void loadDust() {}
void loadWaterSplash() {}

void updateBG() {}
void updateBallEffect() {}
bool startDust(int dir, int x, int y) { return {}; }
bool startWaterSplash(int x, int y) { return {}; }
void updateDust() {}
void updateWaterSplash() {}
void paintDust(mGraphics& g) {}
void paintWaterSplash(mGraphics& g) {}

void paintFog(mGraphics& g) {}

} // namespace vestarn::GameCanvas

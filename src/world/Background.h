#pragma once

#include <cstdint>

#include "core/Array.h"
#include "core/Ref.h"
#include "shell/Image.h"

namespace vestarn {

class mGraphics;

/** The sky and the layers behind a map, dust, splashes. */
namespace GameCanvas {

inline int typeBg = -1;
inline int skyColor = 0;

/** Loads a background unless it is there already. */
void loadBG(int typeBG);
void paintBGGameScr(mGraphics& g);
void updateBG();
void updateBallEffect();

void loadDust();
void loadWaterSplash();
bool startDust(int dir, int x, int y);
bool startWaterSplash(int x, int y);
void updateDust();
void updateWaterSplash();
void paintDust(mGraphics& g);

/** The fog in front of the map. */
void paintFog(mGraphics& g);
void paintWaterSplash(mGraphics& g);

} // namespace GameCanvas
} // namespace vestarn

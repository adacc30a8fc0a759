#pragma once

#include "core/Time.h"
#include "shell/Image.h"

namespace vestarn {

class mGraphics;

/** The sky and the layers behind a map and behind the front screens. */
namespace GameCanvas {

inline int typeBg = -1;
inline int skyColor = 0;

/** Layers, dust and ambience are only for devices that can afford them. */
bool isFullGraphics();

/** Loads a background unless it is there already. */
void loadBG(int typeBG);
void paintBGGameScr(mGraphics& g);
void updateBG();

/** Black and white. */
struct Flash {
	int steps = 0; // left
};
inline During<Flash> flash{thisMap};
void updateBallEffect();

/** The fog in front of the map. */
void paintFog(mGraphics& g);

// Dust under running feet and splashes in water (Dust.cpp).
void loadDust();
void loadWaterSplash();

/** False when there is one already: one to each side, 1 or -1. */
bool startDust(int dir, int x, int y);
bool startWaterSplash(int x, int y);

/** Splashes as well. */
void updateDust();
void paintDust(mGraphics& g);

} // namespace GameCanvas
} // namespace vestarn

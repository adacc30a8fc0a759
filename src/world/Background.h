#pragma once

#include "core/Time.h"

namespace vestarn {

class Image;
class mGraphics;

/** The sky and the layers behind a map and behind the front screens. */
namespace Background {

/** Layers, dust and ambience are only for devices that can afford them. */
bool isFullGraphics();

/** Loads a background unless it is there already, as full as the graphics are now. */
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

} // namespace Background
} // namespace vestarn

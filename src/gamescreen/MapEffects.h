#pragma once

#include <string>

namespace vestarn {

class mGraphics;

/** Numbers and words that rise from a hit, water that splashes, lanterns. All positions are map pixels. */
namespace MapEffects {

/** Dropped when five are on their way. */
void startFlyText(const std::string& flyString, int x, int y, int dx, int dy, int color);

/** False when there are two already. */
bool startSplash(int x, int y, int dir);
void startLanterns(int x, int y);

void updateFlyText();
void updateSplash();
void updateLanterns();

void paintFlyText(mGraphics& g);
void paintSplash(mGraphics& g);
void paintLanterns(mGraphics& g);

/** Their pictures, once. */
void loadSplash();

} // namespace MapEffects
} // namespace vestarn

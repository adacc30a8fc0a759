#pragma once

namespace vestarn {

class mGraphics;

/** Dust under running feet, and splashes in water. */
namespace Dust {

void loadDust();
void loadWaterSplash();

/** False when there is one already: one to each side, 1 or -1. */
bool startDust(int dir, int x, int y);
bool startWaterSplash(int x, int y);

/** Splashes as well. */
void updateDust();
void paintDust(mGraphics& g);

} // namespace Dust
} // namespace vestarn

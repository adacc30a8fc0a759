#pragma once

#include "shell/Card.h"

namespace vestarn::UpgradeGlow {

constexpr int highest = 16;

/** Dots that run around a cell, so that the level of what lies in it is seen at a glance. None below 1. */
void paint(mGraphics& g, const Card& cell, int upgrade);

/** Where a dot is on a square path with such a side. One lap takes four times the side. */
int upgradeEffectX(int tick, int side);
int upgradeEffectY(int tick, int side);

} // namespace vestarn::UpgradeGlow

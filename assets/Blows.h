#pragma once

#include "Painter.h"

/** The great blows of each school and the marks of states; `age` runs from 0 (new) to 1 (nearly gone). */
namespace art {

void fireDragon(Painter& p, double age);
void seaOfFire(Painter& p, double age);
void crossedIce(Painter& p, double age);
void blizzard(Painter& p, double age);
void galeCrescent(Painter& p, double age);
void tornado(Painter& p, double age);

void poisonBubbles(Painter& p, double age);
void smallFlames(Painter& p, double age);
void circlingStars(Painter& p, double age);
void bindingRoots(Painter& p, double age);

void crashingRocks(Painter& p, double age);
void sporeCloud(Painter& p, double age);
void web(Painter& p, double age);

} // namespace art

#pragma once

#include "Painter.h"

/** Weapons lying along the x axis, the hilt at 0 and the point at `length`: figures and items share them. */
namespace art {

void steelSword(Painter& p, double length);
void woodenSword(Painter& p, double length);
void broadBlade(Painter& p, double length);
void bow(Painter& p, double length);
void foldingFan(Painter& p, double length);   // spread out above the axis
void throwingStar(Painter& p, double radius); // around (0, 0)

} // namespace art

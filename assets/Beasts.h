#pragma once

#include "Output.h"
#include "Painter.h"

namespace art {

/** One that carries a rider; its legs swing by the stride. */
void ridingWolf(Painter& p, const Material& fur, double stride);

/** Around its middle. */
void stagHead(Painter& p);

/** Drawn with the other monsters. */
void drawBosses(const Output& output);

} // namespace art

#pragma once

#include "Painter.h"

namespace art {

/** One that carries a rider; its legs swing by the stride. */
void ridingWolf(Painter& p, const Material& fur, double stride);

} // namespace art

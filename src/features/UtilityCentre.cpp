/*
 * Defines openUtilityCentre with an empty body; calling it has no effect.
 */
#include "features/UtilityCentre.h"

namespace vestarn::GameScr {

void openUtilityCentre() {}

} // namespace vestarn::GameScr

#include "autoplay/managers/MultiClientAutomation.h"

namespace vestarn {

void MultiClientAutomation::EnsureLoaded() {}

} // namespace vestarn

#include "autoplay/managers/MultiClientAutomation.h"

namespace vestarn {

void MultiClientAutomation::EnsureLoaded() {}
bool MultiClientAutomation::ShouldAutoAcceptTrade(const std::string& name) { return {}; }

} // namespace vestarn

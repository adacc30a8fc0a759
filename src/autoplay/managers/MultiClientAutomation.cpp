#include "autoplay/managers/MultiClientAutomation.h"

namespace vestarn {

void MultiClientAutomation::EnsureLoaded() {}
void MultiClientAutomation::Update() {}
void MultiClientAutomation::ResetForAccount() {}
void MultiClientAutomation::DisableRuntime() {}
bool MultiClientAutomation::ShouldAutoAcceptTrade(const std::string& name) { return {}; }

} // namespace vestarn

#include "autoplay/managers/AutoFeatureManager.h"

namespace vestarn::AutoFeatureManager {

void Update() {}
void ResetForAccount() {}
void DisableRuntime() {}

void ObserveServerMessage(const std::string& message) {}
void ObserveNpcMessage(int npcTemplateId, const std::string& message) {}
void ObserveAlert(const std::string& title, const std::string& message) {}

} // namespace vestarn::AutoFeatureManager

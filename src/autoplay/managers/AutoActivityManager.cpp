#include "autoplay/managers/AutoActivityManager.h"

namespace vestarn::AutoActivityManager {

void Update() {}
void ResetForAccount() {}
void DisableRuntime() {}

} // namespace vestarn::AutoActivityManager

#include "autoplay/managers/AutoTrainManager.h"

namespace vestarn::AutoTrainManager {

void Update() {}
void ResetForAccount() {}
void NotifyAbort() {}
void OnManualAutoRequested() {}

} // namespace vestarn::AutoTrainManager

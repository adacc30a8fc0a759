#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"

/** Bodies that other rooms are building. */
namespace vestarn {

void AdvancedAutoExtras::StopNpcModeForExclusiveAuto() {}
void AutoActivityManager::StopTravelModeForExclusiveAuto() {}
void AutoFeatureManager::StopNpcModesForExclusiveAuto() {}

} // namespace vestarn

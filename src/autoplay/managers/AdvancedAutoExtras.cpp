#include "autoplay/managers/AdvancedAutoExtras.h"

#include "world/Mob.h"

namespace vestarn::AdvancedAutoExtras {

void Update() {}
void ResetForAccount() {}
void DisableRuntime() {}
bool ScheduleAllowsAuto() { return true; }
Ref<Mob> FindPriorityMob(int templateId, int mobId) { return {}; }

} // namespace vestarn::AdvancedAutoExtras

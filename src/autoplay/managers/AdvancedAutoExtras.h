#pragma once

#include "core/Ref.h"

namespace vestarn {

class Mob;

/** The hours in which the auto-play runs and rests, monsters to fight first, visits to NPCs. */
namespace AdvancedAutoExtras {

void Update();
void ResetForAccount();
void DisableRuntime();

/** False while it rests. */
bool ScheduleAllowsAuto();

/** The one to fight before all others, or none. -1 stands for any kind or monster. */
Ref<Mob> FindPriorityMob(int templateId, int mobId);

} // namespace AdvancedAutoExtras
} // namespace vestarn

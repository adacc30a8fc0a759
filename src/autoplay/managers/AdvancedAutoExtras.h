#pragma once

#include <string>

#include "autoplay/Settings.h"
#include "core/Ref.h"

namespace vestarn {

class Auto;
class Mob;

/** The hours in which the auto-play runs and rests, monsters to fight first, visits to an NPC, refusals. */
namespace AdvancedAutoExtras {

inline Settings kept{"VESTARN_AUTO_EXTRA_"};

inline Setting<std::string> priorityName{kept, "priority"}; // the monsters near this player come first

inline Setting<bool> blockRequests{kept, "block_requests"}; // of everybody
inline Setting<std::string> blockedRequestNames{kept, "blocked_names"};

inline Setting<bool> autoNpc{kept, "auto_npc"}; // visits `npcId` and chooses the same entry each time
inline Setting<int> npcId{kept, "npc_id", -1};
inline Setting<std::string> npcName{kept, "npc_name"};
inline Setting<int> npcMenuIndex{kept, "npc_menu", 0, 0};
inline Setting<int> npcSubMenuIndex{kept, "npc_submenu", 0, 0};
inline Setting<int> npcIntervalSeconds{kept, "npc_interval", 5, 2, 300};

inline Setting<bool> scheduleEnabled{kept, "schedule"};
inline Setting<int> scheduleProfile{kept, "schedule_profile", 0, 0, 2};
inline Setting<bool> scheduleClockMode{kept, "schedule_clock"}; // a part of the day, not turns
inline Setting<int> scheduleStartMinutes{kept, "schedule_start", 0, 0, 1439};
inline Setting<int> scheduleEndMinutes{kept, "schedule_end", 1439, 0, 1439}; // that minute included

void update();

// The schedule.
/** False while it rests. */
bool scheduleAllowsAuto();

/** What the player has started meanwhile does not. */
bool rests(const Ref<Auto>& task);

void setScheduleEnabled(bool enabled);
void nextScheduleProfile();
int scheduleOnMinutes();
int scheduleOffMinutes();
std::string scheduleName();

/** From a time such as 830 for half past eight. */
void setClock(int hhmm, bool start);
std::string formatMinutes(int value);

/** The one to fight before all others, or none. -1 stands for any kind or monster. */
Ref<Mob> findPriorityMob(int templateId, int mobId);

/** The player wants nothing to do with them: what they ask for is refused at once. */
bool shouldBlockRequest(const std::string& playerName);

} // namespace AdvancedAutoExtras
} // namespace vestarn

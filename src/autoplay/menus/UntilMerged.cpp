// Bodies that others write at this time; this file goes when their work is merged.
#include "autoplay/AdvancedAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/MultiClientAutomation.h"

namespace vestarn {

// Passes the call on to kept, as do the other EnsureLoaded bodies below, so loading already works
// through them.
void AdvancedAuto::EnsureLoaded() { kept.EnsureLoaded(); }
void AdvancedAuto::CycleOptimization() {}
const char* AdvancedAuto::OptimizationName() { return "Đẹp"; }
// A fixed name; NextPickMode below changes nothing, so the two agree.
const char* AdvancedAuto::PickModeName() { return "Tất cả"; }
void AdvancedAuto::NextPickMode() {}
void AdvancedAuto::AddCustomItemId(int) {}
void AdvancedAuto::RemoveCustomItemId(int) {}
// Answers no for every skill, and ToggleSkill likewise returns false whatever was asked.
bool AdvancedAuto::IsSkillSelected(int) { return false; }
bool AdvancedAuto::ToggleSkill(int) { return false; }

void AdvancedAutoExtras::EnsureLoaded() { kept.EnsureLoaded(); }
void AdvancedAutoExtras::SetScheduleEnabled(bool) {}
void AdvancedAutoExtras::NextScheduleProfile() {}
std::string AdvancedAutoExtras::ScheduleName() { return "30p chạy / 5p nghỉ"; }
void AdvancedAutoExtras::SetClock(int, bool) {}
// The minutes are not read; every value gives "00:00".
std::string AdvancedAutoExtras::FormatMinutes(int) { return "00:00"; }

void AutoActivityManager::EnsureLoaded() { kept.EnsureLoaded(); }
void AutoActivityManager::ToggleFlipCards() {}
// An empty text, like the other status bodies of this group, so a caller must cope with having
// nothing to show.
std::string AutoActivityManager::FlipStatus() { return {}; }
void AutoActivityManager::ToggleOpenItems() {}
std::string AutoActivityManager::OpenItemStatus() { return {}; }
// Accepts without reading any setting and leaves the passed text untouched; ValidateTrade below
// does the same. The text is therefore no sign of success or failure.
bool AutoActivityManager::ValidateBuy(std::string&) { return true; }
void AutoActivityManager::ArmBuy() {}
void AutoActivityManager::StopBuy(bool) {}
std::string AutoActivityManager::BuyStatus() { return {}; }

void AutoFeatureManager::EnsureLoaded() { kept.EnsureLoaded(); }
std::string AutoFeatureManager::DungeonTierName() { return "Cấp 35"; }

void AutoTrainManager::Toggle() {}
void AutoTrainManager::Stop(bool) {}
std::string AutoTrainManager::StatusText() { return {}; }

// An empty list, so a loop over it does nothing and a search ends at end().
std::vector<RemoteClientInfo> MultiClientAutomation::ListClients() { return {}; }
void MultiClientAutomation::SendCommand(int, const std::string&) {}
void MultiClientAutomation::LaunchClone() {}
bool MultiClientAutomation::ValidateTrade(std::string&) { return true; }
void MultiClientAutomation::ArmTrade() {}
void MultiClientAutomation::ArmWorkflow() {}
// Really steps the mode, from 0 to 4 and then back to 0, while WorkflowName gives the same text
// for each of them.
void MultiClientAutomation::NextWorkflowMode() { workflowMode = (workflowMode + 1) % 5; }
const char* MultiClientAutomation::WorkflowName() { return "Tắt"; }
void MultiClientAutomation::NextStorageMode() {}
const char* MultiClientAutomation::StorageName() { return "Tắt"; }

} // namespace vestarn

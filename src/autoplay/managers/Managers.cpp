#include "autoplay/managers/Managers.h"

#include "autoplay/AdvancedAuto.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "core/Guard.h"

namespace vestarn::Managers {

namespace {

void nothing() {}
bool always() { return true; }

/** In the order of their turns. One that lets no others act ends the turn. */
const struct {
	const char* name;
	void (*update)();
	bool (*letsOthersAct)();
	void (*resetForAccount)();
	void (*disableRuntime)();
} table[] = {
	{"daily route", PrivateDailyAuto::UpdateRuntime, [] { return !PrivateDailyAuto::IsRunning(); }, nothing,
	 nothing},
	{"schedule and visits", AdvancedAutoExtras::Update, AdvancedAutoExtras::ScheduleAllowsAuto,
	 AdvancedAutoExtras::ResetForAccount, AdvancedAutoExtras::DisableRuntime},
	{"general auto-play", AdvancedAuto::Update, always, AdvancedAuto::ResetForAccount,
	 AdvancedAuto::DisableRuntime},
	{"training by level", AutoTrainManager::Update, always, AutoTrainManager::ResetForAccount,
	 AutoTrainManager::DisableRuntime},
	{"several clients", MultiClientAutomation::Update, always, MultiClientAutomation::ResetForAccount,
	 MultiClientAutomation::DisableRuntime},
	{"cards, boxes and purchases", AutoActivityManager::Update, always, AutoActivityManager::ResetForAccount,
	 AutoActivityManager::DisableRuntime},
	{"recurring activities", AutoFeatureManager::Update, always, AutoFeatureManager::ResetForAccount,
	 AutoFeatureManager::DisableRuntime},
};

} // namespace

void update()
{
	for (const auto& manager : table) {
		guard(manager.name, manager.update);
		if (!manager.letsOthersAct())
			return;
	}
}

void resetForAccount()
{
	for (const auto& manager : table)
		guard(manager.name, manager.resetForAccount);
}

void disableRuntime()
{
	for (const auto& manager : table)
		guard(manager.name, manager.disableRuntime);
}

} // namespace vestarn::Managers

#include "autoplay/managers/Managers.h"

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/Hands.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "core/Guard.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/ServerLine.h"
#include "shell/mSystem.h"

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
	{"other clients", MultiClientAutomation::UpdateContact, always, nothing, nothing},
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

bool isOnMap()
{
	return Session_ME::isLoggedIn && !Session_ME::connecting() && Char::myChar && Char::myChar->charID > 0 &&
		   !TileMap::IsDangGoMap && !GameCanvas::isLoading;
}

bool mayMove() { return isOnMap() && !Hands::arePlayers() && !GameCanvas::menu->isInUse(); }

bool awaitsRevival()
{
	constexpr int pause = 5'000;
	static std::int64_t askedAt = 0;
	if (Hands::owner() == Hands::task || !Auto::isDie(*Char::getMyChar()))
		return false;
	if (mSystem::isDue(askedAt, pause))
		Service::gI().returnTownFromDead();
	return true;
}

void letGo()
{
	PrivateDailyAuto::OtherAutoStarted(); // else the next answer of the server would start it again
	AutoTrainManager::Stop(false);
	AutoFeatureManager::Stop();
	AdvancedAutoExtras::StopNpcModeForExclusiveAuto();
	AutoActivityManager::StopTravelModeForExclusiveAuto();
}

bool awaitsAnswer() { return GameCanvas::isWaiting(); }

bool isRefused()
{
	const Ref<Dialog>& dialog = GameCanvas::currentDialog;
	const bool isQuestion = dialog && dialog->left && dialog->right; // others may ask something meanwhile
	return dialog && !isQuestion;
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

/*
 * Gives each manager its turn on every update and answers what they need to know in common:
 * whether the character is on a map, may be moved, or has a dialog open. The order of the table is
 * one of precedence, as a row can keep those behind it from acting. `endWork` and `letGo` switch
 * off whatever would lead the character about, the second one the visits to NPCs too.
 */
#include "autoplay/managers/Managers.h"

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Errands.h"
#include "autoplay/Hands.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/Bots.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "core/Guard.h"
#include "front/Dialog.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/ServerLine.h"

namespace vestarn::Managers {

namespace {

bool always() { return true; }

/** In the order of their turns. One that lets no others act ends the turn. */
const struct {
	const char* name;
	void (*update)();
	bool (*letsOthersAct)();
} table[] = {
	{"other clients", MultiClientAutomation::update, always},
	{"daily route", PrivateDailyAuto::updateRuntime, [] { return !PrivateDailyAuto::isRunning(); }},
	{"schedule and visits", AdvancedAutoExtras::update, AdvancedAutoExtras::scheduleAllowsAuto},
	{"general auto-play", AdvancedAuto::update, always},
	{"training by level", AutoTrainManager::update, always},
	{"bets, trades, box and workbench", Bots::update, always},
	{"cards, boxes and purchases", AutoActivityManager::update, always},
	{"recurring activities", AutoFeatureManager::update, always},
	{"errands", Errands::update, always}, // of those before it
};

} // namespace

void update()
{
	for (const auto& manager : table) {
		guard(manager.name, manager.update);
		// Asked after the row's own update, so a route or schedule that has just begun or ended
		// counts in this very turn. The recurring activities come later in the table and miss
		// their turn then, so their war is ended here.
		if (!manager.letsOthersAct())
			return AutoFeatureManager::endWar();
	}
}

bool isOnMap()
{
	// `myChar` is tested before its id is read, as it may be null.
	return Session_ME::isLoggedIn && !Session_ME::connecting() && Char::myChar && Char::myChar->charID > 0 &&
		   !TileMap::isTravelling && !GameCanvas::isLoading;
}

bool mayMove() { return isOnMap() && !Hands::arePlayers() && !Hands::mustStay(); }

void endWork()
{
	AdvancedAuto::followLeader = false;
	// Without a message, as false is passed.
	AutoTrainManager::stop(false);
	AutoFeatureManager::stop();
	AutoActivityManager::flipCardsEnabled = false;
}

void letGo()
{
	endWork();
	AdvancedAutoExtras::autoNpc = false;
}

bool awaitsAnswer() { return Dialogs::isWaiting(); }

bool isRefused()
{
	const Ref<Dialog>& dialog = GameCanvas::currentDialog;
	// Buttons on both sides mark a question; a dialog with one of them or none is a text to be
	// read. Without a dialog nothing is refused.
	const bool isQuestion = dialog && dialog->left && dialog->right; // others may ask something meanwhile
	return dialog && !isQuestion;
}

} // namespace vestarn::Managers

/*
 * Asks the server for the reward of a dungeon or a battlefield, then clears away what is open.
 */
#include "net/Service.h"
#include "panels/GameMenu.h"
#include "panels/PanelState.h"

namespace vestarn::GameScr {

void goToPlayer(const std::string& name) {}

void takeDungeonReward()
{
	Service::gI().rewardPB();
	resetButton();
}

void takeBattlefieldReward()
{
	Service::gI().rewardCT();
	resetButton();
}

} // namespace vestarn::GameScr

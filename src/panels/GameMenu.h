#pragma once

#include <string>

/** The menus of the game screen that are no panels. */
namespace vestarn::GameMenu {

/** What a fallen player can do. */
void actDead();

/** "Tổng hợp": world map, quests, clan, lucky draw, settings. */
void openOverview();

/** "Tính năng": protection of the account, party, friends, enemies, whom one fights, the quick settings. */
void openTools();
void domenuPrivateLock(); // protection of the account

void askToLeave(); // the game

/** Walks to the stone of the zones where there is one, and asks for them. */
void askForZones();

/** To another player, with a card for it. */
void goToPlayer(const std::string& name);

/** Dies, to wake in the village. */
void goHomeByDying();

/** Offers an account to somebody who plays as a guest. */
void askToRegister();

} // namespace vestarn::GameMenu

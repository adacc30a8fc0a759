#pragma once

#include <string>

/** The menus of the game screen that are no panels. */
namespace vestarn::GameMenu {

/** What a fallen player can do. */
void actDead();

/** World map, quests, clan, lucky draw, settings. */
void doMenusynthesis();

/** Protection of the account, party, friends, enemies, whom one fights, the quick settings. */
void actOrder();
void domenuPrivateLock(); // protection of the account

void actMenu4(); // asks whether to leave

/** Walks to the stone of the zones where there is one, and asks for them. */
void askForZones();

/** To another player, with a card for it. */
void goToPlayer(const std::string& name);

/** Claim what dungeon or battlefield have earned. */
void takeDungeonReward();
void takeBattlefieldReward();

/** Dies, to wake in the village. */
void goHomeByDying();

/** Offers an account to somebody who plays as a guest. */
void askToRegister();

} // namespace vestarn::GameMenu

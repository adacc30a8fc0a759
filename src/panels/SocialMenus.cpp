#include "panels/SocialMenus.h"

namespace vestarn::GameScr {

void doShowTeamUI() {}
void doShowFriendUI() {}
void doShowEnemiesUI() {}
void domenuClan() {}
void domenuLucky_Draw() {}

} // namespace vestarn::GameScr

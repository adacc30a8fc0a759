#include "autoplay/PrivateDailyAuto.h"
#include "itempanels/Hub.h"
#include "panels/GameMenu.h"

/** What the quick buttons open and other rooms are still building. */
namespace vestarn {

void PrivateDailyAuto::OpenPanel() {}

void GameScr::doMenuInforMe() {}
void GameScr::doMenusynthesis() {}
void GameScr::actOrder() {}
void GameScr::actMenu4() {}
void GameScr::askForZones() {}
void GameScr::goHomeByDying() {}
void GameScr::askToRegister() {}

} // namespace vestarn

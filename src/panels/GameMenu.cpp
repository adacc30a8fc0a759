#include "panels/GameMenu.h"

#include "data/mResources.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "shell/Canvas.h"

namespace vestarn::GameScr {

void actDead()
{
	const auto& captions = mResources::DIES;
	GameCanvas::menu->startAt({make<Command>(captions[1]), // stays and watches
							   make<Command>(captions[2], [] { Service::gI().returnTownFromDead(); }),
							   make<Command>(captions[3], [] { Service::gI().wakeUpFromDead(); })},
							  3);
}

} // namespace vestarn::GameScr

#include "autoplay/managers/NpcVisit.h"

#include "front/Menu.h"
#include "net/Service.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/mSystem.h"
#include "world/Npc.h"

namespace vestarn {

bool NpcVisit::goOn(const Npc& npc, int entry, int option)
{
	const std::int64_t now = mSystem::currentTimeMillis();
	const int id = npc.template_->npcTemplateId;
	if (Char::walkUpTo(npc.cx, npc.cy)) {
		movedAt_ = now;
		drop();
		return false;
	}
	if (!hasAsked()) {
		if (now - movedAt_ < rest_ || GameCanvas::menu->showMenu)
			return false;
		GameScr::askForMenu(id);
		askedAt_ = now;
		return false;
	}
	if (now - askedAt_ < reading_)
		return false;
	if (GameCanvas::menu->showMenu)
		GameCanvas::menu->doCloseMenu(); // the answer: nobody else chooses from it
	Service::gI().menu(id, entry, option);
	drop();
	return true;
}

} // namespace vestarn

/*
 * Carries one visit over many calls of `goOn`: walk up, rest, ask for the menu, wait for it, send
 * the choice. `askedAt_` divides asking from waiting, and any walking starts the visit afresh.
 */
#include "autoplay/managers/NpcVisit.h"

#include <utility>

#include "front/Menu.h"
#include "net/Service.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/mSystem.h"
#include "world/Npc.h"

namespace vestarn {

bool NpcVisit::goOn(const Npc& npc, int entry, int option)
{
	constexpr int patience = 5'000;
	const std::int64_t now = mSystem::currentTimeMillis();
	const int id = npc.template_->npcTemplateId;
	if (Char::walkUpTo(npc.cx, npc.cy)) {
		movedAt_ = now;
		drop();
		return false;
	}
	Menu& menu = *GameCanvas::menu;
	const bool isAnswered = menu.showMenu && menu.isOfNpc;
	if (!hasAsked()) {
		// This menu answers a request no longer waited for, so it is closed once before a new
		// request.
		if (isAnswered && std::exchange(isLate_, false))
			menu.doCloseMenu();
		if (now - movedAt_ < rest_ || menu.showMenu)
			return false;
		GameScr::askForMenu(id, GameScr::Asker::autoPlay);
		askedAt_ = now;
		return false;
	}
	// Without a menu the choice still goes out, after 5'000 ms.
	if (now - askedAt_ < (isAnswered ? reading_ : patience))
		return false;
	if (isAnswered)
		menu.doCloseMenu(); // nobody else chooses from it
	isLate_ = !isAnswered;
	askedAt_ = nobody;
	Service::gI().menu(id, entry, option);
	return true;
}

void NpcVisit::drop()
{
	isLate_ = isLate_ || hasAsked();
	askedAt_ = nobody;
}

} // namespace vestarn

/*
 * Brings the character up to an NPC and sends what is to be said, with pauses in which the server
 * can follow. say is the careful way: comesTo walks over several calls, Patience refuses what has
 * been repeated without any change, and speak opens the menu and answers it. The NPC, the map, the
 * number of walks and the time of readiness are kept between calls, so one talker should serve one
 * errand at a time. Menus opened on the way are hidden again.
 */
#include "autoplay/tasks/NpcTalk.h"

#include <algorithm>
#include <cstdlib>

#include "autoplay/Auto.h"
#include "autoplay/Hands.h"
#include "autoplay/Patience.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharSent.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/WorldRecords.h"
#include "front/Menu.h"
#include "net/Service.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Steps.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

bool isNear(const Npc& npc)
{
	constexpr int dx = 70, dy = 50;
	const Char& me = *Char::getMyChar();
	return std::abs(npc.cx - me.cx) <= dx && std::abs(npc.cy - me.cy) <= dy;
}

/** In small steps on the ground, where the server may have to leave the character. */
void moveNear(Script& script, const Npc& npc)
{
	constexpr int stride = 24, edge = 12;
	const int visit = TileMap::visits;
	// Stays 12 off both edges: on a map 480 wide an NPC at 475 is met at 468. The inner max keeps
	// the upper bound from falling below the lower one, which clamp does not allow.
	const int toX = std::clamp(npc.cx, edge, std::max(edge, TileMap::pxw - edge)), toY = npc.cy;
	const Ref<Char> me = Char::getMyChar();
	// From 100 to 160 this sends 100, 124 and 148; the rest is shorter than a stride, and 160
	// follows after the loop.
	for (int x = me->cx;; x += toX > x ? stride : -stride) {
		Service::gI().charMove(x, Travel::groundBelow(x, toY));
		me->sent->x = x; // if it is stopped here, the server hears where it still stands
		me->sent->time = Clock::steady();
		script.sleep(stepLength);
		// The sleep lets other things happen. On another map or dead, the old goal must not be
		// sent any more.
		if (visit != TileMap::visits || Auto::isDead(*me))
			return;
		if (std::abs(toX - x) <= stride)
			break;
	}
	Service::gI().charMove(toX, toY);
	// The character itself moves just here, after the last step was sent; what was sent is set to
	// the same spot, and an older walk is dropped.
	me->cx = me->sent->x = toX;
	me->cy = me->sent->y = toY;
	me->currentMovePoint = nullptr;
}

} // namespace

void NpcTalk::hideMenu()
{
	// A menu in use is left alone. Keys are cleared when one was really showing, so that other
	// calls do not swallow the player's input.
	if (GameCanvas::menu->isInUse() || !std::exchange(GameCanvas::menu->showMenu, false))
		return;
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
}

bool NpcTalk::awaitMenu(Script& script, int entries, int milliseconds)
{
	const std::int64_t end = Clock::steady() + milliseconds;
	const Menu& menu = *GameCanvas::menu;
	while (!InFront::isOpen(InFront::menu) || menu.menuItems.size() < entries) {
		if (Clock::steady() >= end)
			return false;
		script.sleep(stepLength);
	}
	return true;
}

bool NpcTalk::speak(Script& script, const Ref<Npc>& npc, const NpcWords& words)
{
	constexpr int noOption = -1;
	const Ref<Char> me = Char::getMyChar();
	const int id = npc->template_->npcTemplateId;
	// Hides the menu after a timeout too.
	const auto awaitMenu = [&](int entries) {
		const bool hasCome = NpcTalk::awaitMenu(script, entries, patience);
		hideMenu();
		return hasCome;
	};
	me->npcFocus = npc;
	me->clearFocus(Target::npc);
	moves_ = 0;
	hideMenu();
	ServerMenus::askForMenu(id, ServerMenus::Asker::autoPlay);
	// Entries count from 0, so entry 2 needs a menu of three.
	const bool isAnswered = awaitMenu(words.menu + 1);
	if (words.isEntry)
		Service::gI().menu(id, words.menu, words.option);
	if (!words.isQuest)
		return isAnswered;
	// Must be read before getTask, which may give the character its quest.
	const bool isNew = !me->taskMaint;
	Service::gI().getTask(id, words.menu, noOption);
	if (isNew) {
		awaitMenu(1); // whether it wants the quest
		Service::gI().getTask(id, 0, noOption);
	}
	return isAnswered;
}

bool NpcTalk::comesTo(Script& script, const Ref<Npc>& npc)
{
	constexpr std::int64_t arrival = 1'200;
	const int id = npc->template_->npcTemplateId;
	// The walks counted for isStuck belong to one NPC on one map; another of either starts from
	// zero.
	if (id != npc_ || TileMap::mapID != map_) {
		npc_ = id;
		map_ = TileMap::mapID;
		readyAt_ = moves_ = 0;
	}
	if (Clock::steady() < readyAt_ || Hands::mustStay() || InFront::isOpen(InFront::wait))
		return false;
	if (isNear(*npc))
		return true;
	moveNear(script, *npc);
	moves_++;
	// Even when the walk has ended beside the NPC, talking waits for a later call, at least 1.2
	// seconds on.
	readyAt_ = Clock::steady() + arrival;
	return false;
}

bool NpcTalk::say(Script& script, const Ref<Npc>& npc, const NpcWords& words)
{
	if (!comesTo(script, npc))
		return false;
	const Char& me = *Char::getMyChar();
	const Ref<Task>& quest = me.taskMaint;
	// Everything by which a talk could show an effect, together with the words themselves. If all
	// of it is the same as before, the last talk has changed nothing.
	const std::string state =
		text(TileMap::visits, ' ', me.ctaskId, ' ', quest ? quest->index : -1, ' ', quest ? quest->count : -1,
			 ' ', words.isEntry, words.isQuest, ' ', words.menu, ' ', words.option);
	if (!Patience::allows(npc->template_->name, state))
		return false;
	speak(script, npc, words);
	return true;
}

} // namespace vestarn

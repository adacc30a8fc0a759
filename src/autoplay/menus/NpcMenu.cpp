/*
 * Lists the NPCs of the current map by name and sends the character to the one picked. The walk
 * runs as an errand, because it has to sleep and a menu action has no Script of its own.
 */
#include "autoplay/menus/AutoMenu.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "gamescreen/World.h"
#include "panels/ServerMenus.h"
#include "world/Npc.h"

/** Whom the character can walk up to on this map. */
namespace vestarn::MenuAutoV2 {

namespace {

void visit(Script& script, const Ref<Npc>& npc)
{
	constexpr int arrival = 300;
	if (Travel::moveAtOnce(npc->cx, npc->cy))
		script.sleep(arrival);
	// The map can change during the sleep. The captured reference still holds the NPC then, so
	// only the list tells whether it is here.
	if (!GameScr::vNpc.contains(npc))
		return; // another map by now
	Char::getMyChar()->npcFocus = npc;
	ServerMenus::askForMenu(npc->template_->npcTemplateId);
}

} // namespace

void showNpcs()
{
	Entries entries;
	std::string listed = " ";
	for (const auto& npc : GameScr::vNpc) {
		// Of several NPCs with one name the first gets the entry. An empty name is skipped too, as
		// find() matches it at once.
		if (!npc || !npc->template_ || listed.find(npc->template_->name) != std::string::npos)
			continue;
		listed += npc->template_->name;
		entries.addElement({npc->template_->name, [npc] {
								Code::startErrand("visit", [npc](Script& script) { visit(script, npc); });
							}});
	}
	show(entries);
}

} // namespace vestarn::MenuAutoV2

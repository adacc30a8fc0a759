/*
 * Holds the character to the map and zone where it was made: each pass revives it, leads it back,
 * or gathers what lies about and fights.
 */
#include "autoplay/tasks/TanSat.h"

#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

TanSat::TanSat(int templateId, int mobId) : templateId(templateId), mobId(mobId)
{
	mapID = TileMap::mapID;
	zoneID = TileMap::zoneID;
}

std::string TanSat::toString() const
{
	const std::string kind = Mob::nameOfKind(templateId); // known only where it lives
	return text("Tàn sát", kind.empty() ? "" : ": " + kind,
				GameScr::revivesForGold ? " + hồi sinh bằng lượng" : "");
}

void TanSat::run(Script& script)
{
	if (isDead(*Char::getMyChar()))
		return returnToLife(script, true);
	if (!isInPlace())
		return goTo(script, mapID, zoneID);
	pickStone(script);
	pickPotion(script);
	pickMaterial(script);
	// Reading the flag also clears it, so one call of leaveZone gives one move.
	if (std::exchange(leavesZone_, false))
		return goToNextZone(script);
	// An order replaces both kind and monster.
	attack(script, order.value_or(Prey{.templateId = templateId, .mobId = mobId}));
}

} // namespace vestarn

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

std::string TanSat::ToString() const
{
	const std::string kind = templateId == -1 ? "" : ": " + Mob::MobName(templateId);
	return text("Tàn sát", kind, GameScr::HoiSinhLuong ? " + hồi sinh bằng lượng" : "");
}

void TanSat::Run(Script& script)
{
	if (isDie(*Char::getMyChar()))
		return Hoisinh(script, true);
	if (!isInPlace())
		return Go(script, mapID, zoneID);
	Default();
	PickDa(script);
	PickHpMp(script);
	PickNlsk(script);
	if (std::exchange(leavesZone_, false))
		return RandomZone(script);
	Attack(script, order.value_or(Prey{.templateId = templateId, .mobId = mobId}));
}

} // namespace vestarn

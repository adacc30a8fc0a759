#include "autoplay/tasks/TanSat.h"

#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "chars/Char.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

TanSat::TanSat(int templateId, int mobId, bool isOrdered)
	: templateId(templateId), mobId(mobId), isOrdered_(isOrdered)
{
	mapID = TileMap::mapID;
	zoneID = TileMap::zoneID;
}

std::string TanSat::ToString() const
{
	const std::string kind = templateId == -1 ? "" : ": " + Mob::MobName(templateId);
	return text("Tàn sát", kind, " + HS lượng: ", AdvancedAuto::OnOff(GameScr::HoiSinhLuong));
}

void TanSat::Run(Script& script)
{
	if (isDie(*Char::getMyChar()))
		return Hoisinh(script, true);
	using AutoFeatureManager::IsDungeonMap;
	if (isOrdered_ && IsDungeonMap(mapID) && !IsDungeonMap(TileMap::mapID)) // the cave is done
		return isCurrent() ? Code::Drop() : void();
	if (TileMap::mapID != mapID || TileMap::zoneID != zoneID)
		return Go(script, mapID, zoneID);
	Default();
	PickDa(script);
	PickHpMp(script);
	PickNlsk(script);
	if (std::exchange(leavesZone_, false))
		return RandomZone(script);
	Prey prey{.templateId = templateId, .mobId = mobId};
	if (isOrdered_)
		prey.elites = prey.leaders = prey.beasts = prey.movesOn = true;
	Attack(script, prey);
}

} // namespace vestarn

#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/menus/AutoMenu.h"
#include "chars/Char.h"
#include "gamescreen/World.h"
#include "net/Service.h"

/** The party, and players to fight. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAuto;

void ShowParty()
{
	using AdvancedAutoExtras::priorityName;
	show(
		{
			asks("Mời vào nhóm: ", groupName, "Tên những người cần mời vào nhóm"),
			toggles("Tự mời họ: ", autoGroup),
			toggles("Theo trưởng nhóm: ", followLeader).then([] { followName = ""; }), // nobody in particular
			Entry{"Buff + hồi sinh", [] { Code::BHSX(true, true); }}.says("Buff và hồi sinh nhóm"),
			Entry{"Chỉ buff", [] { Code::BHSX(false, true); }}.says("Chỉ buff nhóm"),
			Entry{"Chỉ hồi sinh", [] { Code::BHSX(true, false); }}.says("Chỉ hồi sinh nhóm"),
			{"Tạo nhóm", [] { Service::gI().createParty(); }},
			{"Rời nhóm", [] { Service::gI().outParty(); }},
			asks("Luôn ở gần: ", priorityName, "Tên người cần ở gần khi đánh quái cùng nhóm"),
		},
		ShowParty);
}

namespace {

void fight(const Ref<Char>& player)
{
	Char::getMyChar()->charFocus = player;
	Service::gI().addCuuSat(player->charID);
	GameScr::isTudanh = true;
	Code::Paint("PK: " + player->cName);
}

void follow(const std::string& name)
{
	followName = name;
	followLeader = true;
	Code::Paint("Đang theo " + name);
}

void ShowPlayerActions(const Ref<Char>& player)
{
	const std::string& name = player->cName;
	show({
		{"PK " + name, [player] { fight(player); }},
		{"Theo " + name, [name] { follow(name); }},
		{"Mời vào nhóm", [name] { Service::gI().addParty(name); }},
	});
}

void ShowPlayers()
{
	Entries entries;
	for (const auto& player : GameScr::vCharInMap)
		if (player && player->charID != Char::getMyChar()->charID)
			entries.addElement(
				{text(player->cName, " - Lv", player->clevel, AllowPk(player) ? "" : " - Không PK"),
				 [player] { ShowPlayerActions(player); }});
	if (entries.isEmpty())
		entries.addElement(informs("Không có người khác", "Map hiện tại không có người chơi khác để chọn."));
	show(entries);
}

/** On for players only, or off; what has fought monsters so far turns to players. */
void toggleFightWithPlayers() { pkPlayersOnly = GameScr::isTudanh = !GameScr::isTudanh || !pkPlayersOnly; }

void huntOrStop()
{
	if (AutoFeatureManager::autoPkNegative)
		pkPlayersOnly = GameScr::isTudanh = true;
	else if (Char::getMyChar()->cTypePk == Char::PK_DOSAT)
		Service::gI().changePk(Char::PK_NORMAL);
}

} // namespace

void ShowPk()
{
	using AutoFeatureManager::autoPkNegative;
	show(
		{
			{"Chọn người", ShowPlayers},
			asks("", blockedPkNames, "Tên không PK, cách nhau bằng dấu phẩy")
				.reads("Không PK với: " + Empty(blockedPkNames)),
			asks("Chỉ PK với: ", targetPkNames, "Tên cần PK, cách nhau bằng dấu phẩy"),
			Entry::changes(text("Tự đánh người: ", OnOff(GameScr::isTudanh && pkPlayersOnly)),
						   toggleFightWithPlayers),
			toggles("Săn người có điểm PK: ", autoPkNegative).then(huntOrStop),
		},
		ShowPk);
}

} // namespace vestarn::MenuAutoV2

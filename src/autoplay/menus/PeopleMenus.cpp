/*
 * Builds the menus for the party and for fighting other players. The player list leads to a second
 * menu with actions on one player, while the fight menu edits the name lists and switches the
 * fighting modes. Fighting rests on two shared flags: one says that the character fights by
 * itself, the other that it fights players only.
 */
#include "autoplay/ManualAuto.h"
#include "autoplay/Reunion.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/menus/AutoMenu.h"
#include "chars/Char.h"
#include "gamescreen/World.h"
#include "net/Service.h"

/** The party, and players to fight. */
namespace vestarn::MenuAutoV2 {

using namespace AdvancedAuto;

void showParty()
{
	using AdvancedAutoExtras::priorityName;
	show(
		{
			asks("Mời vào nhóm: ", groupName, "Tên nhân vật cần mời nhóm"),
			toggles("Tự mời: ", autoGroup),
			Entry::changes(text("Theo trưởng nhóm: ", onOff(followLeader)), followOrStay),
			Entry{"Buff + hồi sinh", [] { Code::supportParty(true, true); }}.says("Buff và hồi sinh nhóm"),
			Entry{"Chỉ buff", [] { Code::supportParty(false, true); }}.says("Chỉ buff nhóm"),
			Entry{"Chỉ hồi sinh", [] { Code::supportParty(true, false); }}.says("Chỉ hồi sinh nhóm"),
			{"Tạo nhóm", [] { Service::gI().createParty(); }},
			{"Rời nhóm", Reunion::leaveParty},
			asks("Luôn ở gần: ", priorityName, "Tên người cần ở gần khi đánh quái cùng nhóm"),
		},
		showParty);
}

namespace {

void fight(const Ref<Char>& player)
{
	// The character is freed before the new target is set, so that the former task does not go on
	// beside the fight.
	Code::freeCharacter();
	Char::getMyChar()->charFocus = player;
	Service::gI().addCuuSat(player->charID);
	GameScr::isFightingByItself = true;
	Code::say("PK: " + player->cName);
}

void showPlayerActions(const Ref<Char>& player)
{
	const std::string& name = player->cName;
	// Following and inviting keep a copy of the name, while the fight keeps the player itself,
	// whose ID and focus it needs.
	show({
		{"PK " + name, [player] { fight(player); }},
		Entry{"Theo " + name, [name] { follow(name); }}.says("Đang theo " + name),
		{"Mời vào nhóm", [name] { Service::gI().addParty(name); }},
	});
}

void showPlayers()
{
	Entries entries;
	// The character's own entry is left out by ID. Players whom allowPk refuses stay in the list
	// and are only marked.
	for (const auto& player : GameScr::vCharInMap)
		if (player && player->charID != Char::getMyChar()->charID)
			entries.addElement(
				{text(player->cName, " - Lv", player->clevel, allowPk(player) ? "" : " - Không PK"),
				 [player] { showPlayerActions(player); }});
	if (entries.isEmpty())
		entries.addElement(informs("Không có người khác", "Map hiện tại không có người chơi khác để chọn."));
	show(entries);
}

/** On for players only, or off; what has fought monsters so far turns to players. */
void toggleFightWithPlayers()
{
	// Reads from the right: both flags off, or fighting on with players only off, gives both on;
	// both on gives both off. The two flags thus end equal, which the caption in showPk relies on.
	pkPlayersOnly = GameScr::isFightingByItself = !GameScr::isFightingByItself || !pkPlayersOnly;
	if (pkPlayersOnly)
		Code::freeCharacter();
}

void endWarWithHunt()
{
	// Runs after the switch has flipped, so a false flag means that the hunt has just ended. Other
	// PK modes than PK_DOSAT are left as they are.
	if (!AutoFeatureManager::autoPkNegative && Char::getMyChar()->cTypePk == Char::PK_DOSAT)
		Service::gI().changePk(Char::PK_NORMAL);
}

} // namespace

void showPk()
{
	using AutoFeatureManager::autoPkNegative;
	show(
		{
			{"Chọn người", showPlayers},
			asks("", blockedPkNames, "Tên không PK, cách nhau bằng dấu phẩy")
				.reads("Không PK với: " + valueOrUnset(blockedPkNames)),
			asks("Chỉ PK với: ", targetPkNames, "Tên cần PK, cách nhau bằng dấu phẩy"),
			Entry::changes(text("Tự đánh người: ", onOff(GameScr::isFightingByItself && pkPlayersOnly)),
						   toggleFightWithPlayers),
			toggles("Săn người có điểm PK: ", autoPkNegative).then(endWarWithHunt),
		},
		showPk);
}

} // namespace vestarn::MenuAutoV2

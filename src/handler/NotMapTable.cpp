#include "autoplay/PrivateDailyAuto.h"
#include "handler/Messages.h"
#include "handler/Tables.h"
#include "net/Cmd.h"

namespace vestarn {

constinit const MessageTable notMapTable{
	// The data tables
	{Cmd::UPDATE_VERSION, dataVersions},
	{Cmd::UPDATE_DATA, dataTable},
	{Cmd::UPDATE_MAP, mapTable},
	{Cmd::UPDATE_SKILL, skillTable},
	{Cmd::UPDATE_ITEM, itemTable},

	// The account
	{Cmd::SELECT_PLAYER, characterList},
	{Cmd::REQUEST_ICON, iconArrives},
	{Cmd::ME_LOAD_ACTIVE, protectionState},
	{Cmd::INPUT_CARD, topUpCard},
	{Cmd::CHANGE_NAME, renameCharacter},
	{Cmd::NOT_USEACC, accountRefused},
	{Cmd::GPS, devicePosition},

	// The map
	{Cmd::REQUEST_MAPTEMPLATE, mapGrid},
	{Cmd::CHANGE_BG_ID, mapBackground},

	// Quests and battles
	{Cmd::CLEAR_TASK, questIsDropped},
	{Cmd::MOI_GTC, clanBattleInvites},
	{Cmd::PRIVATE_AUTO, PrivateDailyAuto::Read},

	// Monsters
	{Cmd::REQUEST_NPCTEMPLATE, monsterSprites},
	{Cmd::OAN_HON, soulFlies},
	{Cmd::OAN_HON1, soulsRise},
};

} // namespace vestarn

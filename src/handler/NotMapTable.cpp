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

	// Monsters
	{Cmd::REQUEST_NPCTEMPLATE, monsterSprites},
	{Cmd::OAN_HON, soulFlies},
	{Cmd::OAN_HON1, soulsRise},

	// What is earned, on characters and on its screens
	{Cmd::PLAYER_TITLE, title},
	{Cmd::PLAYER_TREASURE, treasure},
	{Cmd::PLAYER_BLOODLINE, bloodline},
	{Cmd::PLAYER_PROGRESSION, progression},
	{Cmd::MARRO_EQUIPMENT_COLLECTION, equipmentCollection},
	{Cmd::GEM_INSCRIPTION, gemInscription},
};

} // namespace vestarn

#include "features/Receivers.h"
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

	// The feature screens
	{Cmd::MARRO_UTILITY_CENTER, featureScreen<Receivers::utilityCenter>},
	{Cmd::MARRO_EQUIPMENT_COLLECTION, featureScreen<Receivers::equipmentCollection>},
	{Cmd::MARRO_ACHIEVEMENT, featureScreen<Receivers::achievement>},
	{Cmd::MARRO_JOURNEY, featureScreen<Receivers::journey>},
	{Cmd::MARRO_CRAFTING, featureScreen<Receivers::crafting>},
	{Cmd::MARRO_MARKET, featureScreen<Receivers::market>},
	{Cmd::MARRO_SEASON, featureScreen<Receivers::season>},
	{Cmd::PLAYER_PROGRESSION, featureScreen<Receivers::progression>},
	{Cmd::CLAN_PROGRESSION, featureScreen<Receivers::clanProgression>},
	{Cmd::GEM_INSCRIPTION, featureScreen<Receivers::gemInscription>},
	{Cmd::GEM_SANCTUM, featureScreen<Receivers::gemSanctum>},
	{Cmd::AKATSUKI_RAID, featureScreen<Receivers::akatsukiRaid>},
	{Cmd::BIJUU_RAID, featureScreen<Receivers::bijuuRaid>},
	{Cmd::MARRO_QUIZ, featureScreen<Receivers::quiz>},
};

} // namespace vestarn

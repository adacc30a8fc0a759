/*
 * Ties each command number of one group to the function that handles it, from data tables and
 * account to clan and feature screens. The handlers are defined elsewhere; the table only chooses
 * among them. Many feature screens share the featureScreen template, which takes the receiver as
 * its argument, so such a screen needs a row but no handler of its own. As the table is constinit,
 * it is ready before any dynamic initialisation runs.
 */
#include "autoplay/PrivateDailyAuto.h"
#include "features/Receivers.h"
#include "handler/Messages.h"
#include "handler/Tables.h"
#include "net/Cmd.h"

namespace vestarn {

// Only soulFlies is marked ofMap, since it names a monster by number. mapGrid must never be
// marked: it ends the wait for the grid, and if it were kept with the waiting messages, the map
// would not be built. mapBackground can do without the mark because buildMap loads whatever bgID
// holds by then.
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

	// The workbench
	{Cmd::CONVERT_UPGRADE, levelsAreConverted},
	// Quests and battles
	{Cmd::CLEAR_TASK, questIsDropped},
	{Cmd::MOI_GTC, clanBattleInvites},

	// Monsters
	{Cmd::REQUEST_NPCTEMPLATE, monsterSprites},
	{Cmd::OAN_HON, soulFlies, ofMap},
	{Cmd::OAN_HON1, soulsRise},

	// The clan
	{Cmd::REQUEST_CLAN_INFO, clanInfo},
	{Cmd::REQUEST_CLAN_MEMBER, clanMembers},
	{Cmd::REQUEST_CLAN_ITEM, clanStorage},
	{Cmd::REQUEST_CLAN_LOG, clanLog},
	{Cmd::CLAN_CHANGE_ALERT, clanNotice},
	{Cmd::OPEN_CLAN_ITEM, clanStorageGrows},
	{Cmd::UPDATE_OUT_CLAN, clanMoneyIsTaken},
	{Cmd::INPUT_COIN_CLAN, clanMoneyIsGiven},
	{Cmd::CREATE_CLAN, clanIsFounded},
	{Cmd::CLAN_MOVEOUT_MEM, memberLeavesClan},

	// Fame and luck
	{Cmd::UPDATE_PK, aggressionChanges},
	{Cmd::POINT_PB, dungeonPoints},
	{Cmd::CHIENTRUONG_INFO, battlefieldPoints},
	{Cmd::REVIEW_PB, dungeonReview},
	{Cmd::REVIEW_CT, battlefieldReview},
	{Cmd::LAT_HINH, cardsAreTurned},

	// The feature screens
	{Cmd::MARRO_UTILITY_CENTER, featureScreen<Receivers::utilityCenter>},
	{Cmd::PLAYER_TITLE, playerTitle},
	{Cmd::PLAYER_TREASURE, playerTreasure},
	{Cmd::PLAYER_BLOODLINE, playerBloodline},
	{Cmd::PLAYER_PROGRESSION, playerProgression},
	{Cmd::BIJUU_RAID, featureScreen<Receivers::bijuuRaid>},
	{Cmd::MARRO_EQUIPMENT_COLLECTION, featureScreen<Receivers::equipmentCollection>},
	{Cmd::GEM_INSCRIPTION, playerInscription},
	{Cmd::GEM_SANCTUM, featureScreen<Receivers::gemSanctum>},
	{Cmd::MARRO_ACHIEVEMENT, featureScreen<Receivers::achievement>},
	{Cmd::MARRO_JOURNEY, featureScreen<Receivers::journey>},
	{Cmd::MARRO_CRAFTING, featureScreen<Receivers::crafting>},
	{Cmd::CLAN_PROGRESSION, featureScreen<Receivers::clanProgression>},
	{Cmd::MARRO_MARKET, featureScreen<Receivers::market>},
	{Cmd::MARRO_SEASON, featureScreen<Receivers::season>},
	{Cmd::AKATSUKI_RAID, featureScreen<Receivers::akatsukiRaid>},
	{Cmd::MARRO_QUIZ, featureScreen<Receivers::quiz>},
	{Cmd::PRIVATE_AUTO, PrivateDailyAuto::readPlan},
};

} // namespace vestarn

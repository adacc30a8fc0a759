/*
 * Ties the commands of the server to the functions that handle them. A row pairs one command with
 * one handler, which gets the message and reads its fields in the order they were sent.
 * PLAYER_UP_EXP, for instance, leads to experienceGrows, and ME_DIE to ownDeath. The table holds
 * no logic of its own: what a command does is decided in its handler. Some rows also carry the
 * mark ofMap, such as those for monsters, decoys and items lying on the ground. Commands that need
 * a second one to tell them apart have no row here.
 */
#include "handler/Messages.h"
#include "handler/Tables.h"
#include "net/Cmd.h"

namespace vestarn {

// With constinit the table must be built at compile time, or it does not compile; other static
// objects can therefore use it during their own start, whatever the order. The rows are grouped by
// subject for the reader's sake, and each command name stands in one row. A new command needs a
// row here and a handler declared in an included header. Take care with the mark ofMap, which is
// set row by row and not by group: GET_EFFECT lacks it among the monsters and decoys, ME_THROW and
// PLAYER_THROW among the things on the ground, and PLAYER_ATTACK_PLAYER among the strikes.
constinit const MessageTable mainTable{
	// The account
	{Cmd::COMFIRM_ACCOUNT, accountConfirmed},
	{Cmd::info_kiemduyet, identityCheck},

	// The map
	{Cmd::MAP_CLEAR, mapClears},
	{Cmd::MAP_INFO, mapInfo},
	{Cmd::MAP_ITEM, decorations},

	// Monsters, decoys, effects
	{Cmd::NPC_LIVE, monsterLives, ofMap},
	{Cmd::NPC_DIE, monsterDies, ofMap},
	{Cmd::NPC_CHANGE, monsterBecomesItem, ofMap},
	{Cmd::NPC_HP, monsterHitPoints, ofMap},
	{Cmd::NPC_MISS, monsterEvades, ofMap},
	{Cmd::NPC_ATTACK_ME, monsterAttacksMe, ofMap},
	{Cmd::NPC_ATTACK_PLAYER, monsterAttacksOther, ofMap},
	{Cmd::NPC_ATTACK_BUNHIN, monsterAttacksDecoy, ofMap},
	{Cmd::NPC_IS_DISABLE, monsterIsDisabled, ofMap},
	{Cmd::NPC_IS_MOVE, monsterIsBound, ofMap},
	{Cmd::NPC_IS_FIRE, monsterBurns, ofMap},
	{Cmd::NPC_IS_ICE, monsterIsFrozen, ofMap},
	{Cmd::NPC_IS_WIND, monsterIsBlown, ofMap},
	{Cmd::SERVER_ADD_MOB, monstersOrEffects, ofMap},
	{Cmd::CREATE_BUNHIN, decoyAppears, ofMap},
	{Cmd::CLEAR_BUNHIN, decoyVanishes, ofMap},
	{Cmd::GET_EFFECT, effectArrives},

	// Things on the ground
	{Cmd::ITEMMAP_ADD, groundItemAppears, ofMap},
	{Cmd::ITEMMAP_REMOVE, groundItemVanishes, ofMap},
	{Cmd::ITEMMAP_MYPICK, groundItemIsMine, ofMap},
	{Cmd::ITEMMAP_PLAYERPICK, groundItemIsTaken, ofMap},
	{Cmd::ME_THROW, itemIsThrown},
	{Cmd::PLAYER_THROW, otherThrows},
	{Cmd::MOVE_FAST_NPC, leapToMonster, ofMap},

	// The own bag, body, box and mounts
	{Cmd::ITEM_BAG_REFRESH, bagCellCounts},
	{Cmd::ITEM_BAG_ADD, bagGets},
	{Cmd::ITEM_BAG_ADD_QUANTITY, bagGetsMore},
	{Cmd::ITEM_BAG_CLEAR, bagCellEmpties},
	{Cmd::ITEM_USE, itemIsUsed},
	{Cmd::ITEM_USE_UPTOUP, itemIsUsedUp},
	{Cmd::ITEM_BUY, itemIsBought},
	{Cmd::ITEM_SALE, itemIsSold},
	{Cmd::ITEM_BODY_TO_BAG, bodyToBag},
	{Cmd::ITEM_MON_TO_BAG, mountToBag},
	{Cmd::ITEM_BOX_TO_BAG, boxToBag},
	{Cmd::ITEM_BAG_TO_BOX, bagToBox},

	// The own character grows, dies and lives
	{Cmd::PLAYER_UP_EXP, experienceGrows},
	{Cmd::PLAYER_UP_EXPDOWN, debtShrinks},
	{Cmd::ME_DIE, ownDeath},
	{Cmd::ME_DIE_EXP_DOWN, ownDeathWithDebt},
	{Cmd::ME_LIVE, ownRevival},
	{Cmd::RETURN_POINT_MAP, revivalElsewhere},

	// Strikes
	{Cmd::PLAYER_ATTACK_N_P, otherStrikesAll, ofMap},
	{Cmd::PLAYER_ATTACK_NPC, otherStrikesMonsters, ofMap},
	{Cmd::PLAYER_ATTACK_PLAYER, otherStrikesCharacters},
	{Cmd::HAVE_ATTACK_PLAYER, someoneIsHit},
	{Cmd::AUTO_ATTACK_MOVE, serversAutoAttack},

	// Other characters
	{Cmd::PLAYER_ADD, otherAppears},
	{Cmd::PLAYER_REMOVE, otherLeaves},
	{Cmd::PLAYER_MOVE, otherMoves},
	{Cmd::PLAYER_DIE, otherDies},
	{Cmd::VIEW_INFO, characterIsInspected},
	{Cmd::VIEW_INFO1, inspectedLimits},
	{Cmd::REQUEST_PLAYERS, otherPlaces},
	{Cmd::MOVE_FAST, leap},
	{Cmd::UPDATE_INFO_CHAR, otherChanges},

	// Parties and friends
	{Cmd::PARTY_INVITE, partyInvites},
	{Cmd::PLEASE_INPUT_PARTY, someoneAsksForParty},
	{Cmd::PLAYER_IN_PARTY, partyChanges},
	{Cmd::PARTY_OUT, partyIsOver},
	{Cmd::FRIEND_INVITE, someoneAddsMe},
	{Cmd::FRIEND_ADD, friendIsAdded},

	// Duels, pursuits, the arena
	{Cmd::TEST_INVITE, duelIsOffered},
	{Cmd::TEST_GT_INVITE, clanDuelIsOffered},
	{Cmd::TEST_INVITE_ACCEPT, duelBegins},
	{Cmd::TEST_END, duelEnds},
	{Cmd::ADD_CUU_SAT, someonePursuesMe},
	{Cmd::ME_CUU_SAT, pursuitBegins},
	{Cmd::CLEAR_CUU_SAT, pursuitEnds},
	{Cmd::TEST_DUN_INVITE, arenaChallenges},
	{Cmd::TEST_DUN_LIST, arenaMatches},
	{Cmd::RANKED_MATCH, rankedPlayers},

	{Cmd::ThuNuoi_ATTACK, petAttacks, ofMap},
	// Shops and the storage box
	{Cmd::OPEN_UI, panelOpens},
	{Cmd::OPEN_UI_SHOP, goodsArrive},
	{Cmd::OPEN_UI_BOX, boxArrives},
	{Cmd::REQUEST_ITEM_INFO, itemDetails},

	// The workbench
	{Cmd::UPPEARL, crystalsMeltForCoins},
	{Cmd::UPPEARL_LOCK, crystalsMeltForKin},
	{Cmd::UPGRADE, equipmentIsUpgraded},
	{Cmd::SPLIT, equipmentIsSplit},
	{Cmd::NGOCKHAM, gemIsWorked},
	{Cmd::GIAODO, thingsAreHandedOver},
	{Cmd::DOI_OPTION, optionsAreTransferred},
	{Cmd::REQUEST_ITEM_PLAYER, wornItemDetails},
	{Cmd::VIEW_ITEM_AUCTION, auctionItemDetails},

	// The own money
	{Cmd::ME_UP_COIN_LOCK, yenGrows},
	{Cmd::ME_CHANGE_COIN, yenBecomesCoins},
	{Cmd::ME_UP_COIN_BAG, coinsGrow},

	// Trade between players, and the auction
	{Cmd::TRADE_INVITE, tradeInvitation},
	{Cmd::OPEN_UI_TRADE, tradeOpens},
	{Cmd::TRADE_LOCK_ITEM, partnerLocksOffer},
	{Cmd::TRADE_ACCEPT, partnerAcceptsTrade},
	{Cmd::TRADE_CANCEL, tradeIsCancelled},
	{Cmd::TRADE_OK, tradeIsDone},
	{Cmd::SEND_ITEM_TO_AUCTION, itemIsOnSale},
	{Cmd::LOAD_ITEM_AUCTION, auctionArrives},

	// NPCs and menus that the server opens
	{Cmd::OPEN_UI_SAY, npcSpeaks},
	{Cmd::OPEN_UI_CONFIRM, npcAsks},
	{Cmd::OPEN_UI_MENU, npcOffers},
	{Cmd::OPEN_UI_MENU1, npcOffersRows},
	{Cmd::OPEN_UI_NEWMENU, menuOpens},
	{Cmd::OPEN_MENU_ID, menuWithAlertOpens},
	{Cmd::OPEN_TEXT_BOX_ID, textIsAskedFor},
	{Cmd::OPEN_UI_CONFIRM_ID, answerIsAskedFor},
	{Cmd::OPEN_UI_ZONE, zonesArrive},

	// Texts from the server, chat, small notices
	{Cmd::SERVER_DIALOG, serverDialog},
	{Cmd::SERVER_ALERT, serverAlert},
	{Cmd::SERVER_MESSAGE, serverMessage},
	{Cmd::CHAT_MAP, chatMap},
	{Cmd::CHAT_PRIVATE, chatPrivate},
	{Cmd::CHAT_SERVER, chatServer},
	{Cmd::CHAT_PARTY, chatParty},
	{Cmd::CHAT_CLAN, chatClan},
	{Cmd::ALERT_MESSAGE, alertMessage},
	{Cmd::ALERT_OPEN_WEB, alertOpenWeb},
	{Cmd::ALERT_SEND_SMS, alertSendSms},
	{Cmd::UPDATE_ACHIEVEMENT, achievementProgress},
	{Cmd::TASK_UPDATE, taskProgress},
	{Cmd::TASK_GET, questBegins},
	{Cmd::TASK_NEXT, questGoesOn},
	{Cmd::TASK_FINISH, questEnds},
	{Cmd::GET_TASK_ORDER, orderBegins},
	{Cmd::GET_TASK_UPDATE, orderGoesOn},
	{Cmd::CLEAR_TASK_ORDER, orderEnds},
	{Cmd::RESET_POINT, resetPoint},
	{Cmd::NV_BIAN, hiddenQuest},
};

} // namespace vestarn

#include "handler/Messages.h"
#include "handler/Tables.h"
#include "net/Cmd.h"

namespace vestarn {

constinit const MessageTable mainTable{
	// The account
	{Cmd::COMFIRM_ACCOUNT, accountConfirmed},
	{Cmd::info_kiemduyet, identityCheck},

	// The map
	{Cmd::MAP_CLEAR, mapClears},
	{Cmd::MAP_INFO, mapInfo},
	{Cmd::MAP_ITEM, decorations},

	// Monsters, decoys, effects
	{Cmd::NPC_LIVE, monsterLives},
	{Cmd::NPC_DIE, monsterDies},
	{Cmd::NPC_CHANGE, monsterBecomesItem},
	{Cmd::NPC_HP, monsterHitPoints},
	{Cmd::NPC_MISS, monsterEvades},
	{Cmd::NPC_ATTACK_ME, monsterAttacksMe},
	{Cmd::NPC_ATTACK_PLAYER, monsterAttacksOther},
	{Cmd::NPC_ATTACK_BUNHIN, monsterAttacksDecoy},
	{Cmd::NPC_IS_DISABLE, monsterIsDisabled},
	{Cmd::NPC_IS_MOVE, monsterIsBound},
	{Cmd::NPC_IS_FIRE, monsterBurns},
	{Cmd::NPC_IS_ICE, monsterIsFrozen},
	{Cmd::NPC_IS_WIND, monsterIsBlown},
	{Cmd::SERVER_ADD_MOB, monstersOrEffects},
	{Cmd::CREATE_BUNHIN, decoyAppears},
	{Cmd::CLEAR_BUNHIN, decoyVanishes},
	{Cmd::GET_EFFECT, effectArrives},

	// Other characters
	{Cmd::PLAYER_ADD, otherAppears},
	{Cmd::PLAYER_REMOVE, otherLeaves},
	{Cmd::PLAYER_MOVE, otherMoves},
	{Cmd::PLAYER_DIE, otherDies},
	{Cmd::REQUEST_PLAYERS, otherPlaces},
	{Cmd::MOVE_FAST, leap},
	{Cmd::UPDATE_INFO_CHAR, otherChanges},

	// Shops and the storage box
	{Cmd::OPEN_UI, panelOpens},
	{Cmd::OPEN_UI_SHOP, goodsArrive},
	{Cmd::OPEN_UI_BOX, boxArrives},
	{Cmd::REQUEST_ITEM_INFO, itemDetails},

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
	{Cmd::RESET_POINT, resetPoint},
	{Cmd::NV_BIAN, hiddenQuest},
};

} // namespace vestarn

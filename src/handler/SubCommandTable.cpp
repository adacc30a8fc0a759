/*
 * Binds the commands that come inside a sub-command message to the functions that handle them. The
 * rows are plain data: a lookup by command gives the row, and with it the function and whether it
 * must wait for the map. The grouping helps only the reader, since a row's place in the list has
 * no effect on the lookup.
 */
#include "handler/Messages.h"
#include "handler/Tables.h"
#include "net/Cmd.h"

namespace vestarn {

// Built wholly at compile time, so it is ready before any code runs and doesn't depend on the
// order in which other globals start. The signed command is used as an unsigned index, so -30
// would lie in place 226. A row without a third value has `isOfMap` false; `ofMap` belongs on rows
// whose functions use monsters or NPCs of the current map. A command without a row yields a null
// function, which the caller must check before the call.
constinit const MessageTable subCommandTable{
	// The own character
	{Cmd::ME_LOAD_ALL, ownCharacter},
	{Cmd::UPDATE_INFO_ME, ownCharacterAgain},
	{Cmd::ME_LOAD_CLASS, classChanges},
	{Cmd::ME_LOAD_SKILL, skillsChange},
	{Cmd::ME_LOAD_LEVEL, levelChanges},
	{Cmd::ME_LOAD_INFO, purseAndHealth},
	{Cmd::ME_LOAD_HP, ownHealth},
	{Cmd::ME_LOAD_MP, ownChakra},
	{Cmd::REFRESH_HP, someonesHealth},
	{Cmd::POTENTIAL_UP, potentialGrows},
	{Cmd::USE_BOOK_SKILL, bookIsRead},
	{Cmd::ME_UPDATE_PK, ownCrimes},
	{Cmd::LOAD_RMS, storedSlots},

	// The own money, bag and box
	{Cmd::ME_LOAD_GOLD, goldIs},
	{Cmd::ME_UP_GOLD, goldGrows},
	{Cmd::BOX_COIN_IN, coinsIntoBox},
	{Cmd::BOX_COIN_OUT, coinsOutOfBox},
	{Cmd::BAG_SORT, bagIsSorted},
	{Cmd::BOX_SORT, boxIsSorted},
	{Cmd::UPDATE_BAG_COUNT, bagIsEnlarged},
	{Cmd::ITEM_BODY_CLEAR, bodySlotEmpties},
	{Cmd::ITEM_BOX_CLEAR, boxCellEmpties},

	// Pets and mounts
	{Cmd::ME_LOAD_THU_NUOI, ownPet},
	{Cmd::PLAYER_LOAD_THU_NUOI, othersPet},
	{Cmd::LOAD_THU_CUOI, mounts},

	// Status effects
	{Cmd::ME_ADD_EFFECT, ownEffectBegins},
	{Cmd::ME_EDIT_EFFECT, ownEffectIsRenewed},
	{Cmd::ME_REMOVE_EFFECT, ownEffectEnds},
	{Cmd::PLAYER_ADD_EFFECT, otherEffectBegins},
	{Cmd::PLAYER_EDIT_EFFECT, otherEffectIsRenewed},
	{Cmd::PLAYER_REMOVE_EFFECT, otherEffectEnds},
	{Cmd::CALL_EFFECT_ME, effectOnMe},
	{Cmd::CALL_EFFECT_NPC, effectOnMonster, ofMap},
	{Cmd::CALL_EFFECT_BALL, greatFlash},
	{Cmd::CALL_EFFECT_BALL_1, shortFlash},

	// Waits, escorts, the map's time
	{Cmd::SHOW_WAIT, waitBegins},
	{Cmd::END_WAIT, waitEnds},
	{Cmd::TASK_FOLLOW_FAIL, escortFails, ofMap},
	{Cmd::MAP_TIME, mapTimeBegins},
	{Cmd::NPC_PLAYER_UPDATE, npcChanges, ofMap},

	// Other characters
	{Cmd::PLAYER_LOAD_ALL, otherChanges},
	{Cmd::PLAYER_LOAD_LEVEL, otherLevel},
	{Cmd::PLAYER_LOAD_INFO, otherHpAndMaximum},
	{Cmd::PLAYER_LOAD_HP, otherHp},
	{Cmd::PLAYER_LOAD_BODY, otherBuffs},
	{Cmd::PLAYER_LOAD_VUKHI, otherWeapon},
	{Cmd::PLAYER_LOAD_AO, otherShirt},
	{Cmd::PLAYER_LOAD_QUAN, otherTrousers},
	{Cmd::PLAYER_LOAD_MAT_NA, otherHead},
	{Cmd::PLAYER_LOAD_AO_CHOANG, otherCloak},
	{Cmd::PLAYER_LOAD_GIA_TOC, otherGloves},
	{Cmd::PLAYER_LOAD_LIVE, otherRevives},
	{Cmd::UPDATE_TYPE_PK, pkMode},

	// Parties, friends, clans
	{Cmd::MOVE_MEMBER, partyExpelsMe},
	{Cmd::CHANGE_TEAMLEADER, leaderChanges},
	{Cmd::LOCK_PARTY, partyIsLocked},
	{Cmd::FIND_PARTY, partiesOnMap},
	{Cmd::REQUEST_FRIEND, friendList},
	{Cmd::REQUEST_ENEMIES, enemyList},
	{Cmd::FRIEND_REMOVE, friendIsRemoved},
	{Cmd::ENEMIES_REMOVE, enemyIsRemoved},
	{Cmd::CLAN_ACCEPT_INVITE, someoneJoinsClan},
	{Cmd::CLAN_INVITE, clanInvites},
	{Cmd::CLAN_PLEASE, someoneAsksForClan},
};

} // namespace vestarn

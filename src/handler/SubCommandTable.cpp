#include "handler/Messages.h"
#include "handler/Tables.h"
#include "net/Cmd.h"

namespace vestarn {

constinit const MessageTable subCommandTable{
	// The own character
	{Cmd::ME_LOAD_ALL, ownCharacter},
	{Cmd::UPDATE_INFO_ME, ownCharacterAgain},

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
};

} // namespace vestarn

#pragma once

#include "core/Containers.h"
#include "core/Ref.h"
#include "data/SocialRecords.h"

/** People that the social panels list. */
namespace vestarn::GameScr {

inline MyVector<Ref<Party>> vParty; // the player's own party
inline MyVector<Ref<Party>> vPtMap; // parties to join
inline MyVector<Ref<Clan_ThanThu>> clan_thanthu;
inline MyVector<Ref<Friend>> vFriend, vFriendWait, vEnemies;
inline MyVector<Ref<Member>> vClan;

} // namespace vestarn::GameScr

#pragma once

#include "core/Ref.h"
#include "core/Time.h"

namespace vestarn {
class Clan;
}

/** What only the own character has, beside what every one has: see `Char::getMyChar()`. */
namespace vestarn::OwnChar {

inline During<Ref<Clan>> clan{thisLogin}; // the own one
inline bool isAHP = false, isAMP = false, isAFood = false, isABuff = false;
inline int aHpValue = 20, aMpValue = 20, aFoodValue = 70;
inline bool isAPickYen = false, isAPickYHM = false, isAPickYHMS = false, isANoPick = false;
inline int dungeonPoints = 0, battlefieldPoints = 0;
int battlefieldRank();             // the rank that the points of the battlefield give
inline bool isSendMove = true;     // a move message is due
inline bool ischangingMap = false; // asked for another map, not yet answered

/** Its keys do nothing: it lies dead, is stunned, or waits for another map. */
bool isLockKey();
inline bool isManualFocus = false;

} // namespace vestarn::OwnChar

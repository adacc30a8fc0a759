#pragma once

#include "core/Ref.h"

namespace vestarn {

class Skill;

/** Targets, attacks and potions as keys and fingers ask for them. */
namespace GameScr {

// The server lets the own character attack by itself, around a point.
inline bool isUseitemAuto = false, isAllmap = false;
inline int rangeSearch = 0, pointCenterX = 0, pointCenterY = 0;

void doFire(bool isFireByShortCut);
void doUseSkill(const Ref<Skill>& skill, bool isShortcut, bool isOnScreen);
void doUseHP();
void doUseMP();

/** Asks to bring a fallen player back. */
void doRescuedOtherChar(int charID);

/** The nearest target, when there is none. */
void autoFocus();

/** Attacks again as long as it was asked to. */
void checkAuto();
void resetAuto();

} // namespace GameScr
} // namespace vestarn

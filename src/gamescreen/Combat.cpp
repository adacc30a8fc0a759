#include "gamescreen/Combat.h"

namespace vestarn::GameScr {

void doFire(bool isFireByShortCut) {}
void doUseSkill(const Ref<Skill>& skill, bool isShortcut, bool isOnScreen) {}
void doUseHP() {}
void doUseMP() {}
void doRescuedOtherChar(int charID) {}
void autoFocus() {}
void checkAuto() {}
void resetAuto() {}

} // namespace vestarn::GameScr

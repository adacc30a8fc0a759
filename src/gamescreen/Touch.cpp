#include "gamescreen/Touch.h"

namespace vestarn::GameScr {

void updateKeyTouchControl() {}
void doFocusbyTouch() {}
void showCharList() {}
bool updateMobileChatButton() { return false; }
void doViewMessagebyTouch() {}
int messageType() { return -1; }
bool isFreeTreoButtonTouched() { return false; }
bool isNotPaintTouchControl() { return false; }
int getTouchedOnScreenSkill() { return -1; }
void paintTouchControl(mGraphics& g) {}
void paintFreeTreoButton(mGraphics& g) {}

} // namespace vestarn::GameScr

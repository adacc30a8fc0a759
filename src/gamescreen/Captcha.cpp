#include "gamescreen/Captcha.h"

namespace vestarn::GameScr {

void resetCaptcha() {}
void updateKeyCaptcha() {}
void updateTouchCaptcha() {}
void paintCaptcha(mGraphics& g) {}

} // namespace vestarn::GameScr

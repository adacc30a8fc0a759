#include "gamescreen/Captcha.h"

namespace vestarn::GameScr {

void updateKeyCaptcha() {}
void updateTouchCaptcha() {}
void paintCaptcha(mGraphics& g) {}

} // namespace vestarn::GameScr

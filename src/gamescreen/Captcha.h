#pragma once

namespace vestarn {

class mGraphics;

/** Arrows that the player enters to show that somebody plays. The server ends it. */
namespace GameScr {

/** None is entered yet. */
void resetCaptcha();

void updateKeyCaptcha();
void updateTouchCaptcha();
void paintCaptcha(mGraphics& g);

} // namespace GameScr
} // namespace vestarn

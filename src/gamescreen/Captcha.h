#pragma once

namespace vestarn {

class mGraphics;

/** Arrows that the player repeats to show that somebody plays. */
namespace GameScr {

/** Other arrows than before. */
void resetCaptcha();

void updateKeyCaptcha();
void updateTouchCaptcha();
void paintCaptcha(mGraphics& g);

} // namespace GameScr
} // namespace vestarn

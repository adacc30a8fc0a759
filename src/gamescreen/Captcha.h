#pragma once

namespace vestarn {

class mGraphics;

/** Arrows that the player repeats to show that somebody plays. */
namespace GameScr {

void updateKeyCaptcha();
void updateTouchCaptcha();
void paintCaptcha(mGraphics& g);

} // namespace GameScr
} // namespace vestarn

#pragma once

namespace vestarn {

class mGraphics;

/** Arrows that the player enters to show that somebody plays. The server ends it. */
namespace Captcha {

/** None is entered yet. */
void reset();

void updateKeys();
void updateTouch();
void paint(mGraphics& g);

} // namespace Captcha
} // namespace vestarn

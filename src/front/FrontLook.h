#pragma once

#include <string>

namespace vestarn {

class mFont;
class mGraphics;

/** What the screens before the game have in common: a land that drifts by, the game's title, large buttons.
 */
namespace FrontLook {

/** Another land for each visit. */
void openBackground();

/** In each step. */
void drift(int from = 100);
void paintBackground(mGraphics& g);

/** In the middle of the canvas, with its own middle at `y`. */
void paintTitle(mGraphics& g, int y);

/** A button with its caption, shortened where it would leave the button. */
void paintButton(mGraphics& g, int x, int y, int w, int h, const std::string& caption, bool isHighlighted);

/** The line, or as much of it as fits with dots behind it. */
std::string shortened(const mFont& font, const std::string& line, int width);

/** A key that moves the highlight of a column was pressed: -1 up, 1 down, 0 none. */
int pressedMove();

} // namespace FrontLook
} // namespace vestarn

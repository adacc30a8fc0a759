#pragma once

#include <string>

#include "core/Array.h"

namespace vestarn {

class mFont;
class mGraphics;

/**
 * What the screens before the game have in common: a land that drifts by, the game's title, large buttons.
 */
namespace FrontLook {

/** Another land for each visit. */
void openBackground();

/** In each step. */
void drift(int from = 100);
void paintBackground(mGraphics& g);

/** In the middle of the canvas, with its own middle at `y`. */
void paintTitle(mGraphics& g, int y);

/** The line, or as much of it as fits with dots behind it. */
std::string shortened(const mFont& font, const std::string& line, int width);

/** A key that moves the highlight of a column was pressed: -1 up, 1 down, 0 none. */
int pressedMove();

/** Large buttons below each other in a popup. */
struct Column {
	int popupX, popupY, popupW;
	int rows;

	/** Keys and touches move the highlight (-1 for none); true when they have chosen its row. */
	bool isChosen(int& highlighted) const;
	void paint(mGraphics& g, const Array<std::string>& captions, int highlighted) const;
};

} // namespace FrontLook
} // namespace vestarn

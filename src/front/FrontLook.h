#pragma once

#include <string>

#include "core/Containers.h"
#include "front/Command.h"
#include "shell/Card.h"

namespace vestarn {

class mFont;
class mGraphics;

/**
 * What the screens before the game have in common: a land that drifts by, the game's title, large buttons.
 */
namespace FrontLook {

/** Another land for each visit. */
void openBackground();

/** Before a screen opens: the music goes on from the server choice to the login and back. */
void playTheme();

/** In each step. Forms that are opened from the game leave its camera where it is. */
void drift(int from = 100);
void paintBackground(mGraphics& g);

/** In the middle of the canvas, with its own middle at `y`. */
void paintTitle(mGraphics& g, int y);

/** The line, or as much of it as fits with dots behind it. */
std::string shortened(const mFont& font, const std::string& line, int width);

/** The field of a form to go to, from the one that has the focus: left and right move its caret. */
int nextField(int focus, int fields);

/** Large buttons below each other. */
struct Column {
	static constexpr int pitch = 35; // from one to the next
	static constexpr int buttonHeight = 28;

	int x, y, w;
	MyVector<Ref<Command>> buttons;

	/** Keys and touches move the highlight (-1 for none); the button that they have chosen, or none. */
	Ref<Command> chosen(int& highlighted) const;
	void paint(mGraphics& g, int highlighted) const;
	int height() const { return pitch * buttons.size() - (pitch - buttonHeight); }

private:
	Card card(int row) const { return {x, y + pitch * row, w, buttonHeight}; }
};

} // namespace FrontLook
} // namespace vestarn

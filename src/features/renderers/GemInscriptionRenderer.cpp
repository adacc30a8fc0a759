/*
 * Draws the seals of inscribed gems on a character: four small diamonds that circle the body, a
 * larger one that swells and shrinks in the middle, and two crossed lines at the feet. The number
 * of inscriptions, counted up to 5, sets sizes and strength but not how many diamonds there are.
 */
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "features/renderers/OnCharacters.h"
#include "features/renderers/Shapes.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"

namespace vestarn::GemInscriptionRenderer {

void paint(mGraphics& g, const Char& c)
{
	constexpr int mostSeals = 5, usualColour = 0x48CFFF;
	if (c.decorations->gemInscriptionCount <= 0 || c.statusMe == Char::A_HIDE)
		return;
	const int seals = std::min(mostSeals, c.decorations->gemInscriptionCount);
	const int colour =
		c.decorations->gemInscriptionColor > 0 ? c.decorations->gemInscriptionColor : usualColour;
	const int tick = GameCanvas::gameTick + 2 * std::abs(c.charID % 71);
	const auto strength = static_cast<float>(seals);

	g.setColor(colour, 0.5f + 0.06f * strength);
	// A quarter turn apart on a flat ellipse; with 5 seals it reaches 23 pixels sideways and 12 up
	// and down.
	for (int i = 0; i < 4; i++) {
		const double angle = 0.035 * tick + i * std::numbers::pi / 2;
		drawDiamond(g, c.cx + static_cast<int>(std::cos(angle) * (2 * seals + 13)),
					c.cy + static_cast<int>(std::sin(angle) * (seals + 7)) - 16, seals / 2 + 2);
	}
	g.setColor(colour, 0.38f + 0.05f * strength);
	// abs makes it swell twice in each period of the sine, from 9 toward 16 with 5 seals.
	drawDiamond(g, c.cx, c.cy - 17, static_cast<int>(std::abs(std::sin(0.09 * tick)) * (seals + 2)) + 9);
	drawPath(g, c.cx, c.cy, {{-seals - 7, -3}, {seals + 7, -3}});
	drawPath(g, c.cx, c.cy, {{0, -6}, {0, 0}});
}

} // namespace vestarn::GemInscriptionRenderer

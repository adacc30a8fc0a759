/*
 * A rectangle that paints itself, places lines of text by its own edges and tells whether the
 * pointer is on it.
 */
#include "shell/Card.h"

#include "shell/Input.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

bool Card::isTouched() const { return GameCanvas::isPointerHoldIn(x, y, w, h); }
bool Card::isClicked() const { return GameCanvas::isClicked() && isTouched(); }

void Card::paint(mGraphics& g, int inside, int border) const
{
	g.setColor(inside);
	g.fillRect(x, y, w, h);
	g.setColor(border);
	// After the filling, which would cover the border.
	g.drawRect(x, y, w, h);
}

void Card::left(mGraphics& g, const Ref<mFont>& font, int dx, int dy, std::string_view line) const
{
	font->drawString(g, line, x + dx, y + dy, mFont::LEFT);
}

void Card::right(mGraphics& g, const Ref<mFont>& font, int dx, int dy, std::string_view line) const
{
	// The margin is measured inwards: with x 10, w 100 and dx 5 the line ends at 105.
	font->drawString(g, line, x + w - dx, y + dy, mFont::RIGHT);
}

void Card::centre(mGraphics& g, const Ref<mFont>& font, int dy, std::string_view line) const
{
	font->drawString(g, line, x + w / 2, y + dy, mFont::CENTER);
}

} // namespace vestarn

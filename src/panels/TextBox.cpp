#include "panels/TextBox.h"

#include "panels/Panel.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

void TextBox::show(const MyVector<Line>& lines, const Card& place)
{
	lines_.removeAllElements();
	for (const Line& line : lines) {
		if (line.icons)
			lines_.addElement(line);
		else
			for (const auto& part : line.font->splitFontVector(line.text, place.w))
				lines_.addElement({line.font, part});
	}
	scroll_.setStyle(lines_.size(), lineHeight, place.x, place.y, place.w, place.h, true, 1);
	scroll_.updatecm();
}

void TextBox::updateKeys() { scroll_.updateKey(); }

void TextBox::paint(mGraphics& g) const
{
	const mGraphics::Kept kept(g);
	constexpr int overhang = 2; // of letters and their shadows
	g.setClip(scroll_.xPos - overhang, scroll_.yPos, scroll_.width + 2 * overhang, scroll_.height);
	int y = scroll_.yPos - scroll_.cmy;
	for (const Line& line : lines_) {
		if (!line.icons)
			line.font->drawString(g, line.text, scroll_.xPos, y, mFont::LEFT);
		int x = scroll_.xPos + 5;
		for (const int icon : line.icons) {
			SmallImage::drawSmallImage(g, icon, x, y + 6, mGraphics::TRANS_NONE, mGraphics::CENTRED);
			x += 10;
		}
		y += lineHeight;
	}
}

} // namespace vestarn

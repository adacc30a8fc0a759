/*
 * Wraps lines to the width of a rectangle and draws the part that is scrolled into view. show()
 * builds the rows and sets up the scrolling that keys, marking and painting rely on. Each row
 * remembers the given line it came from, so a mark on a row leads back to that line.
 */
#include "panels/TextBox.h"

#include <algorithm>

#include "panels/Panel.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int marker = 942; // stands to the left of the text
constexpr int markerWidth = 9;

} // namespace

void TextBox::show(const MyVector<Line>& lines, const Card& place)
{
	lines_.removeAllElements();
	for (int i = 0; i < lines.size(); i++) {
		const Line& line = lines.elementAt(i);
		// Icons and empty lines take one row as they are; the rest is split, each part with the
		// font of its line.
		if (line.icons || line.text.empty())
			lines_.addElement({line, i});
		else
			for (const auto& part : line.font->splitFontVector(line.text, place.w))
				lines_.addElement({{line.font, part}, i});
	}
	// With fewer rows the mark moves to the last: from 9 to 3 when four are left. An empty list
	// gives -1, no mark.
	mark_ = std::min(mark_, lines_.size() - 1);
	scroll_.setStyle(lines_.size(), lineHeight, place.x, place.y, place.w, place.h, true, 1);
	scroll_.updatecm();
}

void TextBox::updateKeys() { scroll_.updateKey(); }

void TextBox::updateMark(int down)
{
	if (const ScrollResult touch = scroll_.updateKey(); touch.isFinish && lines_.has(touch.selected))
		mark_ = touch.selected;
	const int lines = lines_.size();
	// Adding the count keeps the remainder from going negative: with 5 rows, up from row 0 gives
	// (0 - 1 + 5) % 5 = 4. Without a mark, either direction begins at row 0.
	if (down != 0 && lines > 0)
		mark(mark_ < 0 ? 0 : (mark_ + down + lines) % lines);
}

void TextBox::markLast() { mark(lines_.size() - 1); }

void TextBox::mark(int line)
{
	mark_ = line;
	scroll_.moveTo(line * lineHeight);
}

int TextBox::marked() const { return lines_.has(mark_) ? lines_.elementAt(mark_).given : -1; }

void TextBox::paintBar(mGraphics& g) const
{
	constexpr int aside = 3; // of a bar
	const Card list{scroll_.xPos, scroll_.yPos, scroll_.width - aside, scroll_.height};
	paintScrollBar(g, list, lines_.size() * lineHeight, scroll_.cmy, scroll_.cmyLim);
}

void TextBox::paint(mGraphics& g) const
{
	const mGraphics::Kept kept(g);
	constexpr int overhang = 2; // of letters and their shadows
	const int left = overhang + (mark_ >= 0 ? markerWidth : 0);
	g.setClip(scroll_.xPos - left, scroll_.yPos, scroll_.width + left + overhang, scroll_.height);
	const int top = scroll_.yPos - scroll_.cmy;
	if (mark_ >= 0)
		SmallImage::drawSmallImage(g, marker, scroll_.xPos - markerWidth, top + mark_ * lineHeight + 2,
								   mGraphics::TRANS_NONE, mGraphics::TOP | mGraphics::LEFT);
	// Includes rows that are cut at an edge: scrolled by 30 in a height of 60, rows 2 to 7 are
	// drawn, and the clip trims them.
	const int end = std::min(lines_.size(), (scroll_.cmy + scroll_.height) / lineHeight + 1);
	for (int i = std::max(0, scroll_.cmy / lineHeight); i < end; i++) {
		const Line& line = lines_.elementAt(i).line;
		const int y = top + i * lineHeight;
		if (!line.icons)
			line.font->drawString(g, line.text, scroll_.xPos, y, mFont::LEFT);
		int x = scroll_.xPos + 5;
		for (const int icon : line.icons) {
			SmallImage::drawSmallImage(g, icon, x, y + 6, mGraphics::TRANS_NONE, mGraphics::CENTRED);
			x += 10;
		}
	}
}

} // namespace vestarn

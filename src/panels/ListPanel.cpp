/*
 * Shows a scrolling list of one column, with a count below it or a text when it is empty. The
 * entries are copied once per step, and the grid, the cells and the painting all work from that
 * copy.
 */
#include "panels/ListPanel.h"

#include "core/Text.h"
#include "host/Device.h"
#include "shell/Paint.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

void paintListRow(mGraphics& g, const Card& box, bool isSelected)
{
	box.paint(g, isSelected ? Paint::COLORLIGHT : Paint::COLORBACKGROUND, isSelected ? 0xFFFFFF : 0xD49960);
}

// Called after construction, since update() needs the virtual entries(). The cursor is set first,
// so that the first row is taken at once.
void ListPanel::created()
{
	selected = 0;
	update();
}

void ListPanel::update()
{
	// First, because grids() and at() read entries_ while GridPanel updates.
	entries_ = entries();
	GridPanel::update();
}

int ListPanel::visibleRows() const { return host::isPC() ? 5 : 4; }
// Five rows of 28 give a height of 200, four give 172.
Card ListPanel::place() const { return Panels::popup(175, 60 + visibleRows() * rowHeight()); }

// Reads the entries anew, so that the cursor doesn't land on an outdated first row.
void ListPanel::selectFirst()
{
	entries_ = entries();
	goTo(0);
}

MyVector<Grid> ListPanel::grids() const
{
	const Card frame = place();
	return {{.place = {frame.x + 5, frame.y + 36, frame.w - 11, visibleRows() * rowHeight() + 1},
			 .count = entries_.size(),
			 .size = rowHeight()}};
}

void ListPanel::paint(mGraphics& g) const
{
	GridPanel::paint(g);
	const Card frame = place();
	if (entries_.isEmpty())
		frame.centre(g, mFont::tahoma_7_white, 40, emptyText());
	else if (isCounted())
		frame.centre(g, mFont::tahoma_7_yellow, frame.h - 16, text(selected + 1, "/", entries_.size()));
}

Card ListPanel::paintRow(mGraphics& g, const Card& cell, int index) const
{
	const Card box = cell.part(2, 2);
	paintListRow(g, box, index == selected);
	return box;
}

void ListPanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	const auto [icon, font, line] = row(at(index));
	const Card box = paintRow(g, cell, index);
	SmallImage::drawSmallImage(g, icon, box.x + 10, box.y + box.h / 2, mGraphics::TRANS_NONE,
							   mGraphics::CENTRED);
	box.left(g, font, 20, box.h / 2 - 6, line);
}

} // namespace vestarn

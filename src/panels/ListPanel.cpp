#include "panels/ListPanel.h"

#include <algorithm>

#include "core/Text.h"
#include "shell/Main.h"
#include "shell/Paint.h"
#include "shell/SmallImage.h"

namespace vestarn {

namespace {

constexpr int rowHeight = 28;

int visibleRows() { return Main::isPC ? 5 : 4; }

} // namespace

void ListPanel::created()
{
	selected = 0;
	update();
}

void ListPanel::update()
{
	entries_ = entries();
	GridPanel::update();
	if (const int last = std::max(0, entries_.size() - 1); selected > last)
		select(last);
}

Card ListPanel::place() const { return Panels::popup(175, 60 + visibleRows() * rowHeight); }

MyVector<Grid> ListPanel::grids() const
{
	const Card frame = place();
	return {{.place = {frame.x + 5, frame.y + 36, frame.w - 11, visibleRows() * rowHeight + 1},
			 .count = entries_.size(),
			 .size = rowHeight}};
}

void ListPanel::paint(mGraphics& g) const
{
	GridPanel::paint(g);
	const Card frame = place();
	if (entries_.isEmpty())
		frame.centre(g, mFont::tahoma_7_white, 40, emptyText());
	else
		frame.centre(g, mFont::tahoma_7_yellow, frame.h - 16, text(selected + 1, "/", entries_.size()));
}

void ListPanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	const auto [icon, font, line] = row(at(index));
	const bool isSelected = index == selected;
	const Card box = cell.part(2, 2);
	box.paint(g, isSelected ? Paint::COLORLIGHT : Paint::COLORBACKGROUND, isSelected ? 0xFFFFFF : 0xD49960);
	SmallImage::drawSmallImage(g, icon, box.x + 10, box.y + box.h / 2, mGraphics::TRANS_NONE,
							   mGraphics::CENTRED);
	box.left(g, font, 20, box.h / 2 - 6, line);
}

} // namespace vestarn

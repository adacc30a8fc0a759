/*
 * Keeps a cursor and a scroll position over up to three grids of cells on a page. Each step lays
 * the scrolls out by grids() and then lets the cursor follow its object; touches and keys end in
 * select() or goTo(), and both call take(), which reports a new object through selectionChanged().
 * Scrolls belong to grids by position, so the order of grids() must stay the same while a page
 * shows.
 */
#include "panels/GridPanel.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Guard.h"
#include "shell/Input.h"
#include "shell/Sound.h"
#include "shell/mGraphics.h"

namespace vestarn {

// The gap widens columns only, not rows. With 5 columns, size 28, gap 2 and first 10, cell 17 is
// the eighth: 60 to the right and 28 down. A strip needs at least as many columns as cells to stay
// in one row.
Card Grid::at(int cell) const
{
	const int i = cell - first;
	const int x = place.x + i % columns * (size + gap), y = place.y + i / columns * size;
	return {x, y, columns == 1 && !isStrip ? place.w : size, size};
}

int Grid::tapped(const ScrollResult& touch) const
{
	if (gap == 0)
		return first + touch.selected;
	// Only the x of the touch counts, without any scrolling, so this suits a single row that
	// stands still. With size 28 and gap 4, 40 along is the second cell; 30 falls into the gap and
	// gives a number outside.
	const int along = GameCanvas::px - place.x, step = size + gap;
	return along % step < size ? first + along / step : first - 1;
}

int Grid::next(int cell, int dx, int dy) const
{
	// With 5 rows, down from the last gives (4 + 1 + 5) % 5 = 0. Adding count keeps the step up
	// from row 0 from going negative.
	if (isRing && dy != 0)
		return first + (cell - first + dy + count) % count;
	// With 12 cells in 5 columns, down from 9 would be 14 and becomes 12, the first cell of a
	// following grid.
	if (dy != 0)
		return std::clamp(cell + dy * columns, first - 1, first + count);
	return columns > 1 ? first + (cell - first + dx + count) % count : cell;
}

// The scrolls must know the present rows before follow() moves them.
void GridPanel::update()
{
	layOut();
	follow();
	for (Scroll& scroll : scrolls_)
		scroll.updatecm();
}

void GridPanel::layOut()
{
	const auto shown = grids();
	for (int i = 0; i < shown.size(); i++) {
		const Grid grid = shown.elementAt(i);
		if (grid.count == 0)
			continue; // a list that comes anew stays where it was
		const auto& [x, y, w, h] = grid.place;
		scrolls_.at(i).setStyle(grid.rows(), grid.size, x, y, w, h, !grid.isStrip, grid.rowLength());
	}
}

/** Goods arrive, people come and go: the cursor stays with what it is on, or takes what is there now. */
void GridPanel::follow()
{
	const auto shown = grids();
	// Compares objects, not numbers: the cursor's cell now holds something else.
	const bool hasMoved = chosen_ && at(selected) != chosen_;
	const int before = selected;
	int last = titleRow;
	for (const Grid& grid : shown) {
		last = std::max(last, grid.first + grid.count - 1);
		for (int cell = grid.first; hasMoved && grid.has(cell); cell++)
			if (at(cell) == chosen_)
				selected = cell;
	}
	if (last != titleRow) // a list that comes anew is empty for a moment
		selected = std::min(selected, last);
	// Scrolls by as many rows as the cursor moved, so its row keeps its place on the screen: from
	// row 7 to 5 at size 28 is -56.
	for (int i = 0; i < shown.size(); i++)
		if (const Grid grid = shown.elementAt(i); selected != before && grid.has(selected))
			scrolls_.at(i).moveBy((grid.rowOf(selected) - grid.rowOf(before)) * grid.size);
	// Has to precede take(), which replaces the object that is tested here.
	if (chosen_ && !at(selected))
		emptiedAt_ = Clock::steady();
	take(at(selected));
}

bool GridPanel::isJustEmptied() const
{
	constexpr std::int64_t aSecond = 1'000;
	return !chosen_ && Clock::steady() - emptiedAt_ < aSecond;
}

void GridPanel::select(int cell)
{
	selected = cell;
	emptiedAt_ = 0;
	take(at(cell));
}

void GridPanel::goTo(int cell)
{
	select(cell);
	const auto shown = grids();
	for (int i = 0; i < shown.size(); i++)
		if (const Grid grid = shown.elementAt(i); grid.has(cell))
			scrolls_.at(i).moveTo(grid.rowOf(cell) * grid.size);
}

// The object is stored before the call, so selectionChanged() already finds it through chosen().
void GridPanel::take(const Ref<Shared>& object)
{
	if (object == chosen_)
		return;
	chosen_ = object;
	selectionChanged();
}

void GridPanel::updateKeys()
{
	const auto shown = grids();
	for (int i = 0; i < shown.size(); i++)
		touchGrid(shown.elementAt(i), scrolls_.at(i));
	touchTitle();
	if (isJustEmptied() && (GameCanvas::keyPressedz[GameCanvas::leftSoftKey] || GameCanvas::isClicked()))
		emptiedAt_ = Clock::steady(); // whoever presses on hasn't seen it
	const int dx = GameCanvas::sideways(), dy = GameCanvas::downwards();
	if (!isTitleSelected())
		moveBy(dx, dy);
	else if (dy > 0 && hasCell(0))
		goTo(0);
	else
		turnPages(dx);
}

bool GridPanel::hasCell(int cell) const
{
	return std::ranges::any_of(grids(), [&](const Grid& grid) { return grid.has(cell); });
}

void GridPanel::touchGrid(const Grid& grid, Scroll& scroll)
{
	const ScrollResult touch = scroll.updateKey();
	const int cell = grid.tapped(touch);
	if (!touch.isFinish || !grid.has(cell))
		return;
	Sound::click();
	// Must be asked before select() overwrites the cursor.
	const bool isAgain = cell == selected;
	select(cell);
	isAgain ? clickedAgain() : clicked();
}

/** Up and down lead from one grid to the next, and up from the first one to the title. */
void GridPanel::moveBy(int dx, int dy)
{
	const bool hasPages = titles().length() > 1;
	for (const Grid& grid : grids()) {
		if (!grid.has(selected))
			continue;
		// Up from cell 0 of the first grid gives -1, which is titleRow; it is accepted only if
		// there are titles to turn between.
		const int to = next(grid, dx, dy);
		if (to != selected && (hasCell(to) || (to < 0 && hasPages)))
			goTo(to);
		return;
	}
	if (dy < 0 && hasPages && !grids().isEmpty()) // nothing is left in them
		select(titleRow);
}

void GridPanel::pageChanged()
{
	// Fresh scrolls, or the new page would start where the old one was scrolled to.
	scrolls_ = {};
	layOut();
	select(titleRow);
}

/** Only the rows that show. */
void GridPanel::paintGrid(mGraphics& g, const Grid& grid, const Scroll& scroll) const
{
	const auto& [x, y, w, h] = grid.place;
	if (grid.colour >= 0) {
		g.setColor(grid.colour);
		g.fillRect(x - 1, y - 1, w + 2, h + 2);
	}
	if (grid.hasBar)
		paintScrollBar(g, grid.place, grid.rows() * grid.size, scroll.cmy, scroll.cmyLim);
	const mGraphics::Kept kept(g);
	g.setClip(x, y, w, h);
	g.translate(-scroll.cmx, -scroll.cmy); // one of them is 0
	// Scrolled by 70 at size 28, two rows are skipped. The two extra rows below cover those cut
	// off at either edge; max() holds when the list is pulled beyond its start.
	const int skipped = std::max(0, (scroll.cmx + scroll.cmy) / grid.size);
	const int from = grid.first + skipped * grid.rowLength();
	const int to = from + ((grid.isStrip ? w : h) / grid.size + 2) * grid.rowLength();
	for (int cell = from; cell < to && grid.has(cell); cell++)
		guard("paint a cell", [&] { paintCell(g, grid.at(cell), cell); });
}

void GridPanel::paint(mGraphics& g) const
{
	PagePanel::paint(g);
	const auto shown = grids();
	for (int i = 0; i < shown.size(); i++)
		if (const Grid grid = shown.elementAt(i); grid.count > 0)
			paintGrid(g, grid, scrolls_.at(i));
}

} // namespace vestarn

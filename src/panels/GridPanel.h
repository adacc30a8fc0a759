#pragma once

#include <array>

#include "front/Scroll.h"
#include "panels/PagePanel.h"

namespace vestarn {

/** Cells in rows, as they stand on the screen; a list has one column. Made anew for each use. */
struct Grid {
	Card place{}; // more than fits scrolls
	int count = 0;
	int columns = 1;
	int size = 28;         // height of a row
	int first = 0;         // a panel's cells are numbered on from one grid to the next
	int gap = 0;           // between the cells of a single row
	int colour = 0x001919; // behind the cells, below 0 for none
	bool isRing = false;   // after the last row comes the first
	bool isStrip = false;  // one row, which scrolls sideways
	bool hasBar = false;   // beside it, when it scrolls

	bool has(int cell) const { return cell >= first && cell < first + count; }
	int rowLength() const { return isStrip ? 1 : columns; } // of what scrolls by
	int rows() const { return (count + rowLength() - 1) / rowLength(); }
	int rowOf(int cell) const { return (cell - first) / rowLength(); }
	Card at(int cell) const;

	/** The cell that was touched; a number outside when there is none. */
	int tapped(const ScrollResult& touch) const;

	/** Where a key leads; a number just outside stands for what is above or below. */
	int next(int cell, int dx, int dy) const;
};

/** Pages with titles, and on each page cells to choose from. */
class GridPanel : public PagePanel {
public:
	void paint(mGraphics& g) const override;
	void update() override;
	void updateKeys() override;

protected:
	static constexpr int titleRow = -1;

	virtual MyVector<Grid> grids() const = 0; // of the page that shows, from top to bottom
	virtual void paintCell(mGraphics& g, const Card& cell, int index) const = 0;

	/** The cell that a key leads to from the selected one, which is in that grid. */
	virtual int next(const Grid& grid, int dx, int dy) const { return grid.next(selected, dx, dy); }

	/** What stands in a cell, or none. */
	virtual Ref<Shared> at(int index) const = 0;

	/** Once for each other object under the cursor, also when the server has put it there. */
	virtual void selectionChanged() {}

	/** What is selected now has been clicked; again, when it was so before. */
	virtual void clicked() {}
	virtual void clickedAgain() { clicked(); }
	void pageChanged() override;
	bool isTitleSelected() const override { return selected == titleRow; }

	/** The cursor goes there. */
	void select(int cell);

	/** The same, and the list scrolls to it. */
	void goTo(int cell);

	/** What is selected, or none. It stays so when it moves to another cell. */
	template <class T>
	Ref<T> chosen() const
	{
		return chosen_.template as<T>();
	}

	/** What was selected has gone by itself: a key for its empty cell was meant for the thing. */
	bool isJustEmptied() const;

	int selected = titleRow;

private:
	static constexpr int mostGrids = 3;

	void paintGrid(mGraphics& g, const Grid& grid, const Scroll& scroll) const;
	bool hasCell(int cell) const;
	void layOut();
	void follow();
	void take(const Ref<Shared>& object);
	void touchGrid(const Grid& grid, Scroll& scroll);
	void moveBy(int dx, int dy);

	Ref<Shared> chosen_;
	std::int64_t emptiedAt_ = 0;
	std::array<Scroll, mostGrids> scrolls_;
};

} // namespace vestarn

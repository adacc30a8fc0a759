#pragma once

#include "panels/GridPanel.h"

namespace vestarn {

/** The background of a row. */
void paintListRow(mGraphics& g, const Card& box, bool isSelected);

/** Rows with an icon and a line of text, and which of how many is selected. */
class ListPanel : public GridPanel {
public:
	void created();
	void update() override;
	void paint(mGraphics& g) const override;

	/** The cursor goes back to the first row. */
	void selectFirst();

protected:
	struct Row {
		int icon = 0;
		Ref<mFont> font;
		std::string text;
	};

	/** Asked for once in each step. */
	virtual MyVector<Ref<Shared>> entries() const = 0;
	virtual Row row(const Ref<Shared>& entry) const { return {}; }
	virtual const std::string& emptyText() const = 0;

	virtual int rowHeight() const { return 28; }
	virtual int visibleRows() const;
	virtual bool isCounted() const { return true; }

	/** For a row of its own look: paints the background, and says where there is room. */
	Card paintRow(mGraphics& g, const Card& cell, int index) const;

	Card place() const override;
	MyVector<Grid> grids() const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	Ref<Shared> at(int index) const override { return entries_.elementAt(index); }

private:
	MyVector<Ref<Shared>> entries_;
};

} // namespace vestarn

#pragma once

#include "panels/GridPanel.h"

namespace vestarn {

/** Rows with an icon and a line of text, and which of how many is selected. */
class ListPanel : public GridPanel {
public:
	void created();
	void update() override;
	void paint(mGraphics& g) const override;

protected:
	struct Row {
		int icon;
		Ref<mFont> font;
		std::string text;
	};

	/** Asked for once in each step. */
	virtual MyVector<Ref<Shared>> entries() const = 0;
	virtual Row row(const Ref<Shared>& entry) const = 0;
	virtual const std::string& emptyText() const = 0;

	Card place() const override;
	MyVector<Grid> grids() const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	Ref<Shared> at(int index) const override { return entries_.elementAt(index); }

private:
	MyVector<Ref<Shared>> entries_;
};

} // namespace vestarn

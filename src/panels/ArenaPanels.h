#pragma once

#include "panels/ListPanel.h"

namespace vestarn {

/** The arena's matches, each with its two sides. */
class BattlePanel : public ListPanel {
public:
	SoftKeys softKeys() override;

protected:
	Array<std::string> titles() const override;
	const std::string& emptyText() const override;
	MyVector<Ref<Shared>> entries() const override;
	int visibleRows() const override { return 5; }
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
};

/** Players by rank, to be challenged. */
class RankedPanel : public ListPanel {
public:
	void updateKeys() override;
	SoftKeys softKeys() override;

protected:
	Array<std::string> titles() const override;
	const std::string& emptyText() const override;
	MyVector<Ref<Shared>> entries() const override;
	Card place() const override { return Panels::popup(175, 200); }
	int rowHeight() const override { return 40; }
	int visibleRows() const override { return 3; }
	bool isCounted() const override { return false; }
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
};

} // namespace vestarn

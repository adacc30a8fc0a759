#pragma once

#include <functional>

#include "itempanels/HubPage.h"
#include "panels/GridPanel.h"

namespace vestarn {

/** Points that the player may give to something, one by one or many at once. */
struct Points {
	std::function<int()> owned;
	int most; // that a request can carry
	std::function<void(int)> spend;

	void openMenu() const;

private:
	void ask() const;
};

/** Those for one of the four strengths of the own character, or of its beast. */
Points pointsFor(int potential, bool ofBeast);

/** The four strengths of the own character, or of its beast. */
class PotentialPage : public HubPage<GridPanel> {
public:
	using HubPage::HubPage;

	void paint(mGraphics& g) const override;
	SoftKeys softKeys() override;

protected:
	MyVector<Grid> grids() const override;
	Ref<Shared> at(int) const override { return nullptr; }
	int next(const Grid& grid, int dx, int dy) const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	void clicked() override;
	void clickedAgain() override;

private:
	bool isBeast() const { return tab.page == Hub::beast; }
	int rowHeight() const;
	const std::string& help() const;
};

} // namespace vestarn

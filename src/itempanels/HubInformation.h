#pragma once

#include "itempanels/HubPage.h"
#include "panels/GridPanel.h"
#include "panels/TextBox.h"

namespace vestarn {

/** What is known of a character: two columns, each a title with its rows. */
struct CharacterSheet {
	using Rows = MyVector<TextBox::Line>;

	CharacterSheet(const Char& c, int view);

	std::string leftTitle, rightTitle;
	Rows left, right;
};

/** That on a page: the columns side by side, or one below the other where it is narrow. */
class InformationPage : public HubPage<GridPanel> {
public:
	using HubPage::HubPage;

	void created();
	void update() override;
	void paint(mGraphics& g) const override;

protected:
	MyVector<Grid> grids() const override;
	int next(const Grid& grid, int dx, int dy) const override;
	Ref<Shared> at(int) const override { return nullptr; }
	void paintCell(mGraphics& g, const Card& cell, int index) const override;

private:
	bool isWide() const;
	int leftColumn() const;
	int rightColumn() const;

	CharacterSheet sheet_{*shown, tab.view};
};

std::string formatPermille(int value);    // 125: 12.5%
std::string formatBasisPoints(int value); // 1505: 15.05%

} // namespace vestarn

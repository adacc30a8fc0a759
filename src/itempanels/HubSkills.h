#pragma once

#include "itempanels/HubPage.h"
#include "itempanels/HubPoints.h"
#include "panels/TextBox.h"

namespace vestarn {

class Skill;
struct SkillTemplate;

/** The skills of the own school in a strip, and what the selected one does. The beast has points of its own.
 */
class SkillPage : public HubPage<GridPanel> {
public:
	using HubPage::HubPage;

	void created();
	void updateKeys() override;
	void advance() override;
	void paint(mGraphics& g) const override;
	SoftKeys softKeys() override;

protected:
	MyVector<Grid> grids() const override;
	Ref<Shared> at(int index) const override;
	void paintCell(mGraphics& g, const Card& cell, int index) const override;
	void selectionChanged() override { text_.scrollToTop(); }

private:
	bool isBeast() const { return tab.page == Hub::beast; }
	Card textPlace() const;

	TextBox text_;
};

/** What a skill does at its level of now, and at the next one. */
MyVector<TextBox::Line> linesAbout(const Ref<SkillTemplate>& skill);

/** The points that can be given to a skill. */
Points pointsFor(const Ref<SkillTemplate>& kind, bool ofBeast);

/** Asks for the key or the slot that shall use a skill. */
void openShortcutMenu(const Ref<SkillTemplate>& kind);

} // namespace vestarn

#pragma once

#include "panels/PagePanel.h"
#include "panels/TextBox.h"

namespace vestarn {

/** The main quest step by step, or where the next one is given; and the daily and event quests. */
class QuestPanel : public PagePanel {
public:
	void created() { update(); }
	void update() override;
	void updateKeys() override;
	void paint(mGraphics& g) const override;
	SoftKeys softKeys() override;

protected:
	Card place() const override;
	Array<std::string> titles() const override;

private:
	void showOther();

	bool isSideShown_ = false;
	TextBox text_;
};

namespace GameScr {

void doShowTaskUI();

} // namespace GameScr
} // namespace vestarn

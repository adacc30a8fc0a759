#pragma once

#include "panels/PagePanel.h"
#include "panels/TextBox.h"

namespace vestarn {

/** The chat book: a page for each channel and for each player who was talked to. */
class ChatPanel : public PagePanel {
public:
	void created();
	void update() override;
	void updateKeys() override;
	SoftKeys softKeys() override;
	void paint(mGraphics& g) const override;

protected:
	Card place() const override { return Panels::popup(190, 176); }
	Array<std::string> titles() const override;
	void pageChanged() override;

private:
	Card textPlace() const;

	std::string newest_;
	TextBox text_;
};

} // namespace vestarn

#pragma once

#include "panels/ReadingPanel.h"

namespace vestarn {

/** A long text of the server or of the auto-play. */
class AlertPanel : public ReadingPanel {
public:
	/** With `isBesideMenu` it stands lower, clear of an open menu. */
	AlertPanel(std::string title, const std::string& words, bool isBesideMenu);
	void created() { update(); }
	SoftKeys softKeys() override { return {.center = lineKey(), .right = closeKey()}; }

protected:
	Card place() const override;
	Array<std::string> titles() const override { return {title_}; }
	MyVector<std::string> lines() const override { return lines_; }

private:
	const std::string title_;
	MyVector<std::string> lines_;
	const bool isBesideMenu_;
};

namespace GameScr {

/** Words of the server. An empty title leaves its bar out. */
void showAlert(const std::string& title, const std::string& str);
void doCloseAlert();

} // namespace GameScr
} // namespace vestarn

#pragma once

#include "panels/ReadingPanel.h"

namespace vestarn {

class Service;

/** A long text beside a menu, clear of it. */
class AlertPanel : public ReadingPanel {
public:
	AlertPanel(std::string title, std::string words);
	void created() { update(); }
	SoftKeys softKeys() override { return {.center = lineKey(), .right = closeKey()}; }

protected:
	static Card frame();
	Card place() const override;
	Array<std::string> titles() const override { return {title_}; }
	MyVector<std::string> lines() const override { return lines_; }

	const std::string title_, words_;

private:
	MyVector<std::string> lines_;
};

namespace GameScr {

/**
 * Words of the server, which stay until they are read: what opens lies over them, and what they have covered
 * shows again. An empty title leaves its bar out. With a reward there is a key that claims it.
 */
void showAlert(const std::string& title, const std::string& words, void (Service::*claim)() = nullptr);

/** The last one. */
void doCloseAlert();

} // namespace GameScr
} // namespace vestarn

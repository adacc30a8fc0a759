#include "panels/AlertPanel.h"

#include <algorithm>
#include <utility>

#include "front/Dialog.h"
#include "itempanels/UnderWay.h"
#include "shell/Canvas.h"
#include "shell/Res.h"

namespace vestarn {

AlertPanel::AlertPanel(std::string title, const std::string& words, bool isBesideMenu)
	: title_(std::move(title)), isBesideMenu_(isBesideMenu)
{
	for (const auto& line : Res::split(words, "\n"))
		lines_.addElement(line);
}

Card AlertPanel::place() const
{
	Card frame = Panels::popup(200, 176);
	constexpr int menu = 62;
	if (isBesideMenu_)
		frame.y = std::max(0, std::min(frame.y + 10, GameCanvas::h - menu - frame.h));
	return frame;
}

namespace GameScr {

void showAlert(const std::string& title, const std::string& str)
{
	InfoDlg::hide();
	UnderWay::useIsAnswered();
	Panels::open<AlertPanel>(title, str, false);
}

void doCloseAlert()
{
	if (const Ref<AlertPanel> alert = Panels::find<AlertPanel>())
		alert->close();
}

} // namespace GameScr
} // namespace vestarn

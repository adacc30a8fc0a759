#include "panels/AlertPanel.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "gamescreen/Screen.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Res.h"

namespace vestarn {

namespace {

class Unread : public AlertPanel {
public:
	Unread(const std::string& title, const std::string& words, void (Service::*claim)())
		: AlertPanel(title, words), claim_(claim)
	{}

	bool isShared() const override { return true; }
	bool says(const std::string& title, const std::string& words) const
	{
		return title == title_ && words == words_;
	}
	bool offers(void (Service::*claim)()) const { return claim == claim_; }

	SoftKeys softKeys() override
	{
		SoftKeys keys = AlertPanel::softKeys();
		if (claim_)
			keys.left = make<Command>(mResources::REWARD, this, &Unread::claim);
		return keys;
	}

private:
	Card place() const override { return frame(); }

	/** As it was left: a screen that is opened anew would forget what was typed there. */
	void closed() override
	{
		if (Panels::find<Unread>())
			return;
		const Ref<mScreen> screen = std::exchange(GameScr::gI().covered, {}).get();
		const Ref<Panel> next = Panels::top(); // the player goes on with it
		if (screen && !InFront::isOpen(InFront::screen) && (!next || next->isShared()))
			screen->mScreen::switchToMe();
	}

	void claim()
	{
		(Service::gI().*claim_)();
		close();
	}

	void (Service::*const claim_)();
};

/** The same words stand there once, and a flood ends. */
void dropOlder(const Ref<Unread>& newest, const std::string& title, const std::string& words)
{
	constexpr int most = 10;
	int kept = 0;
	for (const auto& panel : std::views::reverse(Panels::all().snapshot()))
		if (const auto alert = panel.as<Unread>();
			alert && ((alert != newest && alert->says(title, words)) || ++kept > most))
			alert->close();
}

} // namespace

AlertPanel::AlertPanel(std::string title, std::string words)
	: title_(std::move(title)), words_(std::move(words))
{
	for (const auto& line : Res::split(words_, "\n"))
		lines_.addElement(line);
}

Card AlertPanel::frame() { return Panels::popup(200, 176); }

Card AlertPanel::place() const
{
	Card place = frame();
	constexpr int menu = 62;
	place.y = std::max(0, std::min(place.y + 10, GameCanvas::h - menu - place.h));
	return place;
}

namespace GameScr {

void showAlert(const std::string& title, const std::string& words, void (Service::*claim)())
{
	InfoDlg::hide();
	UnderWay::useIsAnswered();
	const Ref<mScreen> before = GameCanvas::currentScreen;
	const auto top = Panels::top().as<Unread>();
	if (top && top->says(title, words) && top->offers(claim) && before->isStage())
		return; // it is being read
	const auto newest = Panels::openOver<Unread>(title, words, claim);
	if (before != GameCanvas::currentScreen)
		gI().covered = before;
	dropOlder(newest, title, words);
}

void doCloseAlert()
{
	if (const auto alert = Panels::find<Unread>())
		alert->close();
}

} // namespace GameScr
} // namespace vestarn

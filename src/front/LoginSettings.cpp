/*
 * Builds the account menu and the settings menu as lists of commands and carries out what the
 * player picks. A choice goes to the record store first; keys and sound then take effect in the
 * running game through shared static flags, while graphics, window size and language end the
 * program and count from the next start. Questions that lead to an exit go through a yes-no box,
 * whereas low graphics is stored before its box appears.
 */
#include "core/Log.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/LanguageScr.h"
#include "front/LoginScr.h"
#include "front/Menu.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "shell/Sound.h"
#include "shell/mGraphics.h"

/** The settings menu, which the game screen opens as well. */
namespace vestarn {

namespace {

// Stores 2 for the other key set and 1 for the first, then sets the live flag, so the change needs
// no restart.
void setKeys(bool isOther)
{
	RMS::saveRMSInt("mapKey", isOther ? 2 : 1);
	GameCanvas::isChangMapKey = isOther;
}

void setTouchKeys(bool isOn)
{
	RMS::saveRMSInt("isSoftKey", isOn ? 1 : 2);
	GameScr::isTouchKey = isOn;
}

// The record changes before the box is answered, so a settings menu opened again before the
// restart already offers the opposite choice.
void setLowGraphics(bool isOn)
{
	RMS::saveRMSInt("lowGraphic", isOn ? 1 : 0);
	GameCanvas::startOK(mResources::RESTART, GameMidlet::exit);
}

void switchSound()
{
	Sound::isSound = !Sound::isSound;
	RMS::saveRMSInt("isSound", Sound::isSound ? 1 : 2);
	// Turning sound off stops the background music as well, since the flag alone is only a
	// setting. Turning it on starts music again only on the login screen.
	if (!Sound::isSound) {
		Sound::stopAllBg();
		return;
	}
	Log::debug("mo am thanh");
	if (GameCanvas::currentScreen == GameCanvas::loginScr)
		Sound::play(Sound::MLogin, 0.5f);
}

} // namespace

// Only a stored 1 means low graphics; any other number counts as high.
bool LoginScr::wantsLowGraphics() { return RMS::loadRMSInt("lowGraphic") == 1; }

void LoginScr::doMenu()
{
	MyVector<Ref<Command>> entries{
		make<Command>(mResources::NEWREGISTER, this, &LoginScr::actRegister),
		make<Command>(mResources::FORGETPASS, this, &LoginScr::askForForgottenAccount),
		make<Command>(mResources::CONFIG, this, &LoginScr::domenuConfig),
		make<Command>(mResources::FORUM, openSite),
	};
	if (host::isPC())
		entries.addElement(make<Command>(mResources::EXIT, GameMidlet::exit));
	GameCanvas::menu->startAt(entries, 0);
}

void LoginScr::domenuConfig()
{
	MyVector<Ref<Command>> entries;
	// Passes on either a plain function or an object with its method, whichever the entry needs.
	const auto add = [&](const std::string& caption, const auto&... act) {
		entries.addElement(make<Command>(caption, act...));
	};
	if (host::isPC()) {
		add(mResources::control1, [] { setKeys(false); });
		add(mResources::control2, [] { setKeys(true); });
		add(mGraphics::zoomLevel == 1 ? mResources::SCREEN2 : mResources::SCREEN1, this,
			&LoginScr::askChangeScreen);
	} else {
		add(mResources::SOFT_KEY, [] { setTouchKeys(true); });
		add(mResources::ANALOG_KEY, [] { setTouchKeys(false); });
	}
	// The caption names the state that the choice leads to: with sound on it offers OFF. It is
	// worked out once, when the menu opens.
	add(mResources::SOUND + (Sound::isSound ? mResources::OFF : mResources::ON), switchSound);
	add(wantsLowGraphics() ? mResources::HIGH_GRAPHIC : mResources::LOW_GRAPHIC,
		[] { setLowGraphics(!wantsLowGraphics()); });
	add(mResources::LANGUAGE, this, &LoginScr::askForArea);
	// Clearing the records is offered only on the login screen itself, not when the game screen
	// has opened this menu.
	if (GameCanvas::currentScreen == this)
		add(mResources::RMS, RMS::clearRMS);
	GameCanvas::menu->startAt(entries, 0);
}

void LoginScr::askForArea()
{
	const auto leave = [](LoginScr& me) {
		// The box is closed first, because the reset ends the program.
		GameCanvas::endDlg();
		me.doResetToSelectLanguage();
	};
	GameCanvas::startYesNoDlg(mResources::SELECT_LANGUAGE, make<Command>(mResources::ACCEPT, this, leave),
							  GameCanvas::no());
}

void LoginScr::askChangeScreen()
{
	const auto& size = mGraphics::zoomLevel == 1 ? mResources::large : mResources::small;
	GameCanvas::startYesNoDlg(text(mResources::Noti_ResizeScr, ' ', size),
							  make<Command>(mResources::YES, this, &LoginScr::doChangeScreen),
							  GameCanvas::no());
}

/** The window has its new size from the next start on. */
void LoginScr::doChangeScreen()
{
	const bool isSmallNow = mGraphics::zoomLevel == 1;
	// Level 1 is the small window: from there 0 is stored for the large one, and from any other
	// level 1 for the small one.
	RMS::saveRMSInt("levelScreenKN", isSmallNow ? 0 : 1);
	GameMidlet::exit();
}

void LoginScr::doResetToSelectLanguage()
{
	LanguageScr::saveLanguageID(-1);
	GameMidlet::notifyDestroyed();
}

} // namespace vestarn

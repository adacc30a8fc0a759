#include "core/Log.h"
#include "data/RMS.h"
#include "data/mResources.h"
#include "front/LanguageScr.h"
#include "front/LoginActions.h"
#include "front/LoginScr.h"
#include "front/Menu.h"
#include "gamescreen/Screen.h"
#include "shell/Canvas.h"
#include "shell/CanvasActions.h"
#include "shell/GameMidlet.h"
#include "shell/Main.h"
#include "shell/Sound.h"

/** The settings menu, which the game screen opens as well. */
namespace vestarn {

using namespace LoginAction;

namespace {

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

void setLowGraphics(bool isOn)
{
	RMS::saveRMSInt("lowGraphic", isOn ? 1 : 0);
	GameCanvas::startOK(mResources::RESTART, CanvasAction::endClient, {});
}

void setEnglish()
{
	LanguageScr::saveLanguageID(mResources::Lang_EN);
	RMS::clearRMS();
	GameCanvas::startOK(mResources::RESTART2, CanvasAction::endClient, {});
}

} // namespace

/** False when the action is none of the settings. */
bool LoginScr::performSetting(int idAction)
{
	switch (idAction) {
	case showSettings:
	case showSettingsToo: domenuConfig(); break;
	case firstKeys:
	case secondKeys: setKeys(idAction == secondKeys); break;
	case touchKeys:
	case analogStick: setTouchKeys(idAction == touchKeys); break;
	case askForScreenSize: AskChangeScreen(); break;
	case changeScreenSize: doChangeScreen(); break;
	case LoginAction::switchSound: switchSound(); break;
	case askForArea:
		GameCanvas::startYesNoDlg(mResources::SELECT_LANGUAGE, command(mResources::ACCEPT, changeArea),
								  GameCanvas::no());
		break;
	case changeArea:
		GameCanvas::endDlg();
		doResetToSelectLanguage();
		break;
	case clearCache: RMS::clearRMS(); break;
	case highGraphics:
	case lowGraphics: setLowGraphics(idAction == lowGraphics); break;
	case useEnglish: setEnglish(); break;
	case showWebPage: openSite(); break;
	case noteWebPage: GameMidlet::flatForm(getFAQLink()); break;
	case askForNetwork: doAskForGPRS(); break;
	case mobileNetwork:
	case fastNetwork:
		doSetGPRS(idAction == mobileNetwork);
		GameCanvas::endDlg();
		break;
	default: return false;
	}
	return true;
}

void LoginScr::doMenu()
{
	MyVector<Ref<Command>> entries{
		command(mResources::NEWREGISTER, startRegistration),
		cmdFogetPass,
		command(mResources::CONFIG, showSettings),
		command(mResources::FORUM, showWebPage),
	};
	if (Main::isPC)
		entries.addElement(GameCanvas::command(mResources::EXIT, CanvasAction::endClient));
	GameCanvas::menu->startAt(entries, 0);
}

void LoginScr::domenuConfig()
{
	MyVector<Ref<Command>> entries;
	const auto add = [&](const std::string& caption, int action) {
		entries.addElement(command(caption, action));
	};
	if (Main::isPC) {
		add(mResources::control1, firstKeys);
		add(mResources::control2, secondKeys);
		add(mGraphics::zoomLevel == 1 ? mResources::SCREEN2 : mResources::SCREEN1, askForScreenSize);
	} else {
		add(mResources::SOFT_KEY, touchKeys);
		add(mResources::ANALOG_KEY, analogStick);
	}
	add(mResources::SOUND + (Sound::isSound ? mResources::OFF : mResources::ON), LoginAction::switchSound);
	add(mResources::LANGUAGE, askForArea);
	if (GameCanvas::currentScreen == this)
		add(mResources::RMS, clearCache);
	GameCanvas::menu->startAt(entries, 0);
}

void LoginScr::switchSound()
{
	Sound::isSound = !Sound::isSound;
	Sound::bMuzikDisable = !Sound::isSound;
	GameMidlet::isPlaySound = Sound::isSound;
	RMS::saveRMSInt("isSound", Sound::isSound ? 1 : 2);
	if (!Sound::isSound) {
		Sound::stopAll();
		Sound::stopAllBg();
		return;
	}
	Log::debug("mo am thanh");
	if (GameCanvas::currentScreen == this)
		Sound::play(Sound::MLogin, 0.5f);
}

void LoginScr::AskChangeScreen()
{
	const auto& size = mGraphics::zoomLevel == 1 ? mResources::large : mResources::small;
	GameCanvas::startYesNoDlg(text(mResources::Noti_ResizeScr, ' ', size),
							  command(mResources::YES, changeScreenSize), GameCanvas::no());
}

/** The window has its new size from the next start on. */
void LoginScr::doChangeScreen()
{
	const bool isSmallNow = mGraphics::zoomLevel == 1;
	RMS::saveRMSInt("levelScreenKN", isSmallNow ? 0 : 1);
	GameMidlet::exit();
}

void LoginScr::doResetToSelectLanguage()
{
	LanguageScr::saveLanguageID(-1);
	GameMidlet::notifyDestroyed();
}

void LoginScr::doAskForGPRS()
{
	GameCanvas::startYesNoDlg(mResources::ASK_NETWORK, command("3G/Wifi", fastNetwork),
							  command("GPRS", mobileNetwork));
}

void LoginScr::doSetGPRS(bool isGPRS)
{
	GameCanvas::isGPRS = isGPRS;
	RMS::saveRMSInt("isGPRS", isGPRS ? 1 : 2);
}

} // namespace vestarn

#include "gamescreen/Screen.h"

#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/Effect2.h"
#include "chars/MonsterDart.h"
#include "data/mResources.h"
#include "features/QuickHud.h"
#include "front/ChatPopup.h"
#include "gamescreen/Images.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/StatusHud.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "world/MapScr.h"
#include "world/TileMap.h"

namespace vestarn::GameScr {

Screen::Screen()
{
	initCommand();
	left = menu;
	right = cmdFocus;
}

void Screen::initCommand()
{
	menu = make<Command>("", actMenu);
	cmdFocus = make<Command>("", [] { Char::getMyChar()->findNextFocusByKey(); });
	cmdDead = make<Command>(GameCanvas::isTouchControlSmallScreen ? "" : mResources::DIES[0], 11038);
	if (!GameCanvas::isTouch || !GameCanvas::isTouchControl)
		return;
	menu->img = imgMenu;
	menu->setpos(gW - 135, 6);
	cmdFocus->setpos(gW, gH); // out of sight: fingers tap their targets
	if (GameCanvas::isTouchControlSmallScreen)
		menu->setpos(gW / 2 - 38, gH - 34);
}

void Screen::switchToMe()
{
	if (GameCanvas::currentScreen != this)
		resetButton();
	TileMap::loadMusicBackground();
	mScreen::switchToMe();
	Code::SwitchToMe();
}

void Screen::perform(int idAction, const Parameter&)
{
	if (idAction == 9999)
		GameCanvas::resetToLoginScr();
}

/** Those of the open panel. Who lies dead is asked for the way on; else fire may have been given a meaning.
 */
SoftKeys Screen::softKeys()
{
	if (const Ref<Panel> panel = Panels::top()) {
		const SoftKeys keys = panel->softKeys();
		placeSoftKeys(keys.left, keys.center, keys.right);
		return keys;
	}
	const Char& me = *Char::getMyChar();
	const bool isDead = me.cHP <= 0 || me.isDying();
	const Ref<Command> fire = isDead ? cmdDead : center == cmdDead ? nullptr : center;
	placeSoftKeys(nullptr, fire, nullptr);
	return {menu, fire, cmdFocus};
}

Screen& gI()
{
	if (!instance)
		instance = make<Screen>();
	return *instance;
}

void clearGameScr() { instance = nullptr; }

void resetAllvector()
{
	vCharInMap.removeAllElements();
	vItemMap.removeAllElements();
	vMobSoul.removeAllElements();
	MonsterDart::clearSparks();
	Effect2::vEffect2.removeAllElements();
	Effect2::vAnimateEffect.removeAllElements();
	Effect2::vEffect2Outside.removeAllElements();
	ChatPopup::currentMultilineChatPopup = nullptr;
	vMob.removeAllElements();
	vNpc.removeAllElements();
	vBuNhin.removeAllElements();
	Char::getMyChar()->vMovePoints.removeAllElements();
}

void loadGameScr()
{
	loadSplash();
	loadInforBar();
}

void doShowMap()
{
	if (TileMap::typeMap != TileMap::MAP_DAUTRUONG)
		MapScr::gI().switchToMe();
}

void actMenu() { MarroQuickHud::ToggleKeyboardFocus(); }

} // namespace vestarn::GameScr

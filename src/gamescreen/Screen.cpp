/*
 * Creates the game screen on demand, switches to it, chooses its soft keys and ends the stay on a
 * map.
 */
#include "gamescreen/Screen.h"

#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/CharFocus.h"
#include "core/Time.h"
#include "data/mResources.h"
#include "features/QuickHud.h"
#include "front/ChatTextField.h"
#include "front/Command.h"
#include "gamescreen/Images.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/StatusHud.h"
#include "panels/GameMenu.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "world/MapMusic.h"
#include "world/MapScr.h"
#include "world/TileMap.h"

namespace vestarn::GameScr {

Screen::Screen() { initCommand(); }

void Screen::initCommand()
{
	menu = make<Command>("", MarroQuickHud::toggleKeyboardFocus);
	cmdFocus = make<Command>("", [] { focusNext(*Char::getMyChar()); });
	cmdDead = make<Command>(mResources::DIES[0], GameMenu::actDead);
}

void Screen::switchToMe()
{
	// Only when coming from another screen. The music and the automatic play are taken up again in
	// either case.
	if (GameCanvas::currentScreen != this)
		makeRoom();
	MapMusic::loadMusicBackground();
	mScreen::switchToMe();
	Code::resume();
}

void Screen::unLoad() { ChatTextField::gI().putAside(); }

/**
 * Those of the open panel. Who lies dead is asked for the way on, also behind a panel that leaves the fire
 * key free; else fire may have been given a meaning.
 */
SoftKeys Screen::softKeys()
{
	if (const Ref<Panel> panel = Panels::top()) {
		SoftKeys keys = panel->softKeys();
		keys.row = SoftKeys::inMiddle;
		// An open panel keeps its own middle key, and the command for the dead fills it only when
		// it is free.
		if (!keys.center && isDead())
			keys.center = cmdDead;
		return keys;
	}
	return {menu, isDead() ? cmdDead : center, cmdFocus, SoftKeys::inMiddle};
}

bool Screen::isDead() const
{
	const Char& me = *Char::getMyChar();
	// Either sign is enough: no health left, or the state of dying.
	return me.cHP <= 0 || me.isDying();
}

Screen& gI()
{
	if (!instance)
		instance = make<Screen>();
	return *instance;
}

void leaveMap()
{
	// The character's own doings end first, while the things that belong to the map are still
	// there.
	Char::getMyChar()->endAll();
	thisMap.end();
}

void loadGameScr()
{
	MapEffects::loadSplash();
	StatusHud::loadInforBar();
}

void doShowMap()
{
	if (TileMap::typeMap != TileMap::MAP_DAUTRUONG)
		MapScr::gI().switchToMe();
}

} // namespace vestarn::GameScr

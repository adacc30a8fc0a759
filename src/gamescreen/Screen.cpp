#include "gamescreen/Screen.h"

#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "chars/Effect2.h"
#include "chars/MonsterDart.h"
#include "data/mResources.h"
#include "features/QuickHud.h"
#include "front/ChatPopup.h"
#include "front/ChatTextField.h"
#include "gamescreen/Images.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/StatusHud.h"
#include "itempanels/Slots.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "world/MapScr.h"
#include "world/TileMap.h"

namespace vestarn::GameScr {

Screen::Screen()
{
	cmdDead = make<Command>(mResources::DIES[0], 11038);
	if (GameCanvas::w == 128 || GameCanvas::h <= 208)
		indexSize = 20;
	initCommand();
	left = menu;
	right = cmdFocus;
}

void Screen::initCommand()
{
	using namespace mResources;
	const std::string VIEW = GameCanvas::isTouch ? mResources::VIEW : "";
	const std::string VIEW_IN_BOTH_LANGUAGES = "Xem";
	const std::string NOTHING;
#define COMMAND(name, caption, action) name = make<Command>(caption, action);
#include "gamescreen/commands.inc"
#undef COMMAND

	cmdTrangbi2->setpos(GameCanvas::w / 2 - cmdW / 2, GameCanvas::h - 26);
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

void Screen::unLoad() { ChatTextField::gI().close(); }

void Screen::perform(int idAction, const Parameter&)
{
	if (idAction == 9999)
		GameCanvas::resetToLoginScr();
}

Screen& gI()
{
	if (!instance)
		instance = make<Screen>();
	return *instance;
}

void clearGameScr()
{
	instance = nullptr;
	arrItemTradeOrder = arrItemTradeMe = arrItemSplit = arrItemUpGrade = arrItemUpPeal = {};
	itemSplit = itemUpGrade = nullptr;
}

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
	Char::getMyChar()->forgetMap();
	DropPendingAutoSkillAttack();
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

/*
 * Turns requests to open or clear windows into calls on the panels. doOpenUI() chooses the panel
 * by its number, and the three closing functions build on one another: resetButton() puts the chat
 * line aside and calls closeAllButLine(), which calls makeRoom() and then closes a trade as well.
 */
#include "panels/PanelState.h"

#include "data/Item.h"
#include "front/ChatTextField.h"
#include "front/Menu.h"
#include "gamescreen/Screen.h"
#include "itempanels/Auction.h"
#include "itempanels/Box.h"
#include "itempanels/ShopPanel.h"
#include "itempanels/TradePanel.h"
#include "itempanels/Workbench.h"
#include "panels/AutoSettings.h"
#include "panels/ChatPanel.h"
#include "panels/LuckySpin.h"
#include "panels/PeoplePanel.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"

namespace vestarn::GameScr {

void doOpenUI(int typeUI, const std::string& svTitle, const std::string& svAction)
{
	ServerMenus::endWish();
	// Shops are sorted out first, by a test that covers their numbers; whatever the switch does
	// not name goes to the workbench.
	if (ShopPanel::isShop(typeUI)) {
		Panels::open<ShopPanel>(typeUI, svTitle);
		return;
	}
	switch (typeUI) {
	case Item::UI_BOX: return Box::open(svTitle, svAction);
	case Item::UI_AUTO: Panels::open<AutoSettingsPanel>(); return;
	case Item::UI_LUCKY_SPIN: Panels::open<LuckySpinPanel>(); return;
	case Item::UI_AUCTION_SALE: return Auction::openStand();
	case Item::UI_AUCTION_BUY: return Auction::open();
	default: Workbench::open(typeUI);
	}
}

void resetButton()
{
	ChatTextField::gI().putAside();
	closeAllButLine();
}

void closeAllButLine()
{
	makeRoom();
	// makeRoom() leaves shared panels open, so the trade has to be looked up and closed by itself.
	if (const auto trade = Panels::find<TradePanel>())
		trade->close();
}

void makeRoom()
{
	Panels::closeOwn();
	GameCanvas::menu->showMenu = false;
	// The fire key's command and the item for changing zones belong to what was just closed, so
	// they are dropped with it.
	gI().center = nullptr;
	gI().zoneItem = nullptr;
}

void openUIChatTab()
{
	ChatTextField::gI().putAside();
	Panels::open<ChatPanel>();
}
void doShowCharInMap() { Panels::open<PeoplePanel>(); }

} // namespace vestarn::GameScr

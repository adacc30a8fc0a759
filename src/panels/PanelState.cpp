#include "panels/PanelState.h"

#include <algorithm>
#include <utility>

#include "chars/Char.h"
#include "front/ChatTextField.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "itempanels/CharacterHub.h"
#include "itempanels/Slots.h"
#include "net/Service.h"
#include "shell/Canvas.h"

namespace vestarn::GameScr {

namespace {

enum Kind { Mode, Popup, Keys, Grid };

struct Panel {
	bool* isOpen;
	Kind kind;
};

const Panel panels[] = {
#define PANEL(flag, kind) {&flag, kind},
#include "panels/panels.inc"
#undef PANEL
};

/** A panel of that kind, or of one that demands more, is open. */
bool isAnyOpen(Kind least)
{
	return std::ranges::any_of(panels,
							   [&](const Panel& panel) { return panel.kind >= least && *panel.isOpen; });
}

/** Back to the cell of the bag that it came from. */
void giveBack(Ref<Item>& slot)
{
	if (!slot)
		return;
	if (auto& bag = Char::getMyChar()->arrItemBag; bag.has(slot->indexUI))
		bag[slot->indexUI] = slot;
	slot = nullptr;
}

void giveBack(Array<Ref<Item>>& slots)
{
	for (auto& slot : slots)
		giveBack(slot);
}

void giveBackTrade()
{
	InfoDlg::hide();
	Char::getMyChar()->xu += std::max(std::exchange(coinTrade, 0), 0);
	giveBack(arrItemTradeMe);
	arrItemTradeOrder.fill(nullptr);
}

/** What the open panels hold belongs to the bag. */
void emptySlots()
{
	if (isPaintUpPearl || isPaintLuyenThach)
		giveBack(arrItemUpPeal);
	if (isPaintUpGrade || isPaintKhamNgoc)
		giveBack(itemUpGrade);
	if (isPaintUpGrade || isPaintKhamNgoc || isPaintGiaoDo)
		giveBack(arrItemUpGrade);
	if (isPaintAuctionSale)
		giveBack(itemSell);
	if (isPaintConvert)
		giveBack(arrItemConvert);
	if (isPaintSplit || isPaintDichChuyen || isPaintTinhluyen || isPaintLuyenNgoc || isPaintKhamNgoc ||
		isPaintGotNgoc || isPaintThaoNgoc)
		giveBack(itemSplit);
	if (isPaintTinhluyen || isPaintDichChuyen || isPaintLuyenNgoc || isPaintGiaoDo)
		giveBack(arrItemSplit);
	if (isPaintSplit)
		arrItemSplit.fill(nullptr); // what splitting would give, not the player's yet
	if (isPaintTrade)
		giveBackTrade();
}

bool isExhausted(const Char& me) { return me.cHP <= 0 || me.isDying(); }

void restoreSoftKeys()
{
	Screen& screen = gI();
	screen.left = screen.menu;
	screen.right = screen.cmdFocus;
	screen.center = nullptr;
	if (!isExhausted(*Char::getMyChar()))
		return;
	screen.center = screen.cmdDead;
	if (GameCanvas::isTouchControlSmallScreen)
		screen.center->caption.clear();
}

struct Opening {
	int typeUI;
	bool* flag;
	int menu;
	Array<Ref<Item>>* items;
	int cells = 0; // empty ones to work with; 0: the server tells what there is
	int request = 0;
};

const Opening openings[] = {
	{Item::UI_WEAPON, &isPaintWeapon, 0, &arrItemWeapon},
	{Item::UI_STACK, &isPaintStack, 0, &arrItemStack},
	{Item::UI_STACK_LOCK, &isPaintStackLock, 0, &arrItemStackLock},
	{Item::UI_GROCERY, &isPaintGrocery, 0, &arrItemGrocery},
	{Item::UI_GROCERY_LOCK, &isPaintGroceryLock, 0, &arrItemGroceryLock},
	{Item::UI_UPGRADE, &isPaintUpGrade, 0, &arrItemUpGrade, 18},
	{Item::UI_UPPEARL, &isPaintUpPearl, 0, &arrItemUpPeal, 24},
	{Item::UI_UPPEARL_LOCK, &isPaintUpPearl, 0, &arrItemUpPeal, 24},
	{Item::UI_SPLIT, &isPaintSplit, 0, &arrItemSplit, 24},
	{Item::UI_STORE, &isPaintStore, 0, &arrItemStore},
	{Item::UI_BOOK, &isPaintStore, 1, &arrItemBook},
	{Item::UI_LIEN, &isPaintLien, 0, &arrItemLien},
	{Item::UI_NHAN, &isPaintNhan, 0, &arrItemNhan},
	{Item::UI_NGOCBOI, &isPaintNgocBoi, 0, &arrItemNgocBoi},
	{Item::UI_PHU, &isPaintPhu, 0, &arrItemPhu},
	{Item::UI_NONNAM, &isPaintNonNam, 0, &arrItemNonNam},
	{Item::UI_NONNU, &isPaintNonNu, 0, &arrItemNonNu},
	{Item::UI_AONAM, &isPaintAoNam, 0, &arrItemAoNam},
	{Item::UI_AONU, &isPaintAoNu, 0, &arrItemAoNu},
	{Item::UI_GANGTAYNAM, &isPaintGangTayNam, 0, &arrItemGangTayNam},
	{Item::UI_GANGTAYNU, &isPaintGangTayNu, 0, &arrItemGangTayNu},
	{Item::UI_QUANNAM, &isPaintQuanNam, 0, &arrItemQuanNam},
	{Item::UI_QUANNU, &isPaintQuanNu, 0, &arrItemQuanNu},
	{Item::UI_GIAYNAM, &isPaintGiayNam, 0, &arrItemGiayNam},
	{Item::UI_GIAYNU, &isPaintGiayNu, 0, &arrItemGiayNu},
	{Item::UI_UPGRADE_GOLD, &isPaintUpGrade, 0, &arrItemUpGrade, 18},
	{Item::UI_FASHION, &isPaintStore, 2, &arrItemFashion},
	{Item::UI_CONVERT, &isPaintConvert, 0, &arrItemConvert, 3},
	{Item::UI_CLANSHOP, &isPaintStore, 3, &arrItemClanShop},
	{Item::UI_ELITES, &isPaintEliteShop, 0, &arrItemElites},
	{Item::UI_LUYEN_THACH, &isPaintLuyenThach, 0, &arrItemUpPeal, 24},
	{Item::UI_TINH_LUYEN_AO, &isPaintTinhluyen, 0, &arrItemSplit, 24},
	{Item::UI_TINH_LUYEN_THU, &isPaintDichChuyen, 0, &arrItemSplit, 24},
	{Item::UI_LUYEN_NGOC, &isPaintLuyenNgoc, 0, &arrItemSplit, 24},
	{Item::UI_KHAM_NGOC, &isPaintKhamNgoc, 0, &arrItemUpGrade, 18},
	{Item::UI_GIAO_DO, &isPaintGiaoDo, 0, &arrItemSplit, 18},
	{Item::UI_SHOP_ONLINE, &isPaintStore, 51, &arrItemFashion, 0, Item::UI_FASHION},
};

void open(const Opening& opening)
{
	*opening.flag = true;
	indexMenu = opening.menu;
	if (opening.cells > 0)
		*opening.items = Array<Ref<Item>>(opening.cells);
	else if (!*opening.items)
		Service::gI().requestItem(opening.request ? opening.request : opening.typeUI);
}

void openBox()
{
	isPaintBox = true;
	indexMenu = 0;
	if (!Char::getMyChar()->arrItemBox)
		Service::gI().requestItem(Item::UI_BOX);
}

void openAuto()
{
	isPaintAuto = true;
	indexTitle = 1;
	indexRow = 0;
	updateCommandForUI();
}

void openLuckySpin()
{
	isPaintLuckySpin = true;
	arrItemSprin = {};
	indexTitle = 1;
	updateCommandForUI();
}

void openAuction()
{
	isPaintAuctionBuy = true;
	updateCommandForUI();
}

} // namespace

bool isPaintUI() { return isAnyOpen(Grid); }
bool isOpenUI() { return isAnyOpen(Keys); }
bool isPaintPopup() { return isAnyOpen(Popup); }

bool isSmallUI()
{
	const bool isSmallHubPage =
		isPaintInfoMe && ((indexMenu >= 1 && indexMenu <= 4) || (indexMenu == 6 && indexBijuuMenu != 0));
	const bool isClanList = isPaintClan && indexMenu != 2;
	return isPaintRankedList || isSmallHubPage || isPaintAuto || isPaintZone || isClanList ||
		   isPaintCharInMap || isPaintTeam || isPaintFindTeam || isPaintFriend || isPaintList ||
		   isPaintEnemies || isPaintTask || isPaintMessage || isPaintAlert || isPaintLucky_Draw;
}

void doOpenUI(int typeUI)
{
	indexTitle = 0;
	gI().right = gI().cmdCloseAll;
	if (typeUI == Item::UI_UPPEARL || typeUI == Item::UI_UPPEARL_LOCK)
		isTypeXu = typeUI == Item::UI_UPPEARL;
	if (typeUI == Item::UI_UPGRADE_GOLD)
		isPaintUpGradeGold = true;
	switch (typeUI) {
	case Item::UI_BOX: openBox(); break;
	case Item::UI_AUTO: openAuto(); break;
	case Item::UI_LUCKY_SPIN: openLuckySpin(); break;
	case Item::UI_AUCTION_BUY: openAuction(); break;
	case Item::UI_AUCTION_SALE:
	case Item::UI_GOT_NGOC:
	case Item::UI_THAO_NGOC: indexMenu = 0; break; // their openers do the rest
	default:
		const auto* opening = std::ranges::find(openings, typeUI, &Opening::typeUI);
		if (opening != std::end(openings))
			open(*opening);
	}
	setPopupSize(175, 200);
}

void setPopupSize(int w, int h)
{
	popupW = w;
	popupH = h;
	popupX = gW2 - w / 2;
	popupY = gH2 - h / 2;
	if (GameCanvas::h <= 250)
		popupY -= 10;
	if (!isSmallUI() && !GameCanvas::isTouchControlSmallScreen && GameCanvas::currentScreen == instance) {
		popupW = 310;
		popupX = gW / 2 - 155;
	}
	popupY = std::max(popupY, GameCanvas::h > 208 ? 0 : GameCanvas::h == 208 ? 10 : -10);
}

void resetButton()
{
	if (Char::getMyChar()->arrItemBag)
		emptySlots();
	if (isPaintTrade)
		Service::gI().cancelTrade();
	GameCanvas::menu->showMenu = false;
	ChatTextField::gI().isShow = false;
	ChatTextField::gI().center = nullptr;

	for (const Panel& panel : panels)
		*panel.isOpen = false;
	gI().isLockKey = false;
	indexMenu = indexSelect = indexTitle = indexRowMax = 0;
	indexRow = indexItemUse = -1;
	typeTrade = typeTradeOrder = 0;
	restoreSoftKeys();
	scrMain.clear();
}

void doCloseItemInfo()
{
	if (GameCanvas::w < 320 || (isPaintInfoMe && indexMenu != 0) || (isPaintClan && indexMenu == 0))
		isPaintItemInfo = false;
	isViewNext = false;
	if (isPaintUI()) {
		updateCommandForUI();
		gI().right = gI().cmdCloseAll;
	} else {
		setLCR();
	}
}

void openUIChatTab() {}
void doShowCharInMap() {}
void scrollDownAlert() {}

void updatePanelKeys() {}
void paintOpenPanel(mGraphics& g) {}
void paintListPanels(mGraphics& g) {}
void updateCommandForUI() {}
int getTaskNpcId() { return -1; }
int getTaskMapId() { return -1; }

} // namespace vestarn::GameScr

/*
 * Runs three automatic jobs under one update: turning cards, using up one kind of bag item, and
 * buying one item from an open shop. Turning cards is a task of its own that Errands keeps in step
 * with its flag, while the other two send their requests straight from update when the character
 * is on a map. A job that has run out clears its own flag and says so. Buying has to go through
 * armBuy, which validates the chosen item and resets the count that updateBuy checks.
 */
#include "autoplay/managers/AutoActivityManager.h"

#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/Errands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/Cards.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/managers/PanelWork.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "front/Dialog.h"
#include "gamescreen/Screen.h"
#include "itempanels/ShopPanel.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Res.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::AutoActivityManager {

namespace {

using Clock::takeTurn;

// --- the cards ---

class TurningCards : public Auto {
public:
	void run(Script& script) override;
	std::string toString() const override { return "Lật Hình"; }

private:
	Cards cards_;
	bool isWayTold_ = false;
};

void TurningCards::run(Script& script)
{
	constexpr int sameZone = -2;
	const auto travel = [&](int map) {
		// The same expression tests the flag and sets it, so the message comes once for each task,
		// even when the cards ask to travel again.
		if (!std::exchange(isWayTold_, true))
			Code::say(text("Auto Lật Hình → ", TileMap::mapNames[map], " · map ", map));
		goTo(script, map, sameZone);
	};
	// Without a result the game goes on at a later call; a result is the closing message, and
	// clearing the flag lets update end the task.
	if (const auto end = cards_.play(script, travel)) {
		flipCardsEnabled = false;
		Code::sayEnd(*end);
	}
}

// --- opening ---

std::int64_t lastOpenItemAt = 0;

int amountInBag(int templateId)
{
	// A kind may lie in several slots: stacks of 20 and 5 give 25.
	int amount = 0;
	for (const Ref<Item>& item : OwnChar::items().bag)
		if (item && item->template_ && item->template_->id == templateId)
			amount += item->quantity;
	return amount;
}

void updateOpenItems()
{
	const bool isBusy = PanelWork::isBoxOpen() || !PanelWork::tradePartner().empty() || InfoDlg::isShow;
	// takeTurn comes last, so that no turn is used up while a box, a trade or a dialog is in the
	// way.
	if (isBusy || !takeTurn(lastOpenItemAt, openItemIntervalSeconds * 1'000))
		return;
	if (const Ref<Item> item = findBagItem(openItemId)) {
		if (Patience::allows(item->template_->name, text(amountInBag(openItemId))))
			Service::gI().useItem(item->indexUI);
		return;
	}
	openItemEnabled = false;
	Code::sayEnd(text("Auto mở vật phẩm đã hết ID ", openItemId, " và tự dừng."));
}

// --- buying ---

int buyPurchases = 0; // since it was confirmed
std::int64_t lastBuyAt = 0;

bool isShopOpen() { return bool(Panels::find<ShopPanel>()); }

/** Of whatever shop has shown its goods. */
Ref<Item> findShopItem(int templateId)
{
	constexpr int shops[] = {
		Item::UI_WEAPON,     Item::UI_NONNAM,     Item::UI_NONNU,   Item::UI_AONAM,        Item::UI_AONU,
		Item::UI_GANGTAYNAM, Item::UI_GANGTAYNU,  Item::UI_QUANNAM, Item::UI_QUANNU,       Item::UI_GIAYNAM,
		Item::UI_GIAYNU,     Item::UI_LIEN,       Item::UI_NHAN,    Item::UI_NGOCBOI,      Item::UI_PHU,
		Item::UI_STACK,      Item::UI_STACK_LOCK, Item::UI_GROCERY, Item::UI_GROCERY_LOCK, Item::UI_STORE,
		Item::UI_ELITES};
	// A list that is missing is passed over; of several shops with the item, the first in the
	// order above wins.
	for (const int shop : shops)
		if (const auto& goods = GameScr::gI().goods.get(shop))
			for (const Ref<Item>& item : goods)
				if (item && item->template_ && item->template_->id == templateId)
					return item;
	return nullptr;
}

void updateBuy()
{
	constexpr int pause = 1'500;
	if (Managers::isRefused())
		return;
	// Counts requests sent, not goods received: with a limit of 3 and a quantity of 10, three
	// requests for 10 go out and the next pass ends it. It is tested before the shop, so the end
	// comes even when the panel is closed.
	if (buyPurchases >= buyMaxPurchases) {
		buyArmed = false;
		return Code::sayEnd(text("Auto Buy đã đủ ", buyPurchases, " lượt và tự dừng."));
	}
	// findShopItem also finds goods of a shop that has been closed again, hence the separate test
	// of the panel.
	if (!isShopOpen() || !takeTurn(lastBuyAt, pause))
		return;
	if (const Ref<Item> item = findShopItem(buyItemId)) {
		Service::gI().buyItem(item->typeUI, item->indexUI, buyQuantity);
		buyPurchases++;
		return;
	}
	buyArmed = false;
	Code::sayEnd(text("Không còn tìm thấy ID ", buyItemId, " trong cửa hàng, Auto Buy đã dừng."));
}

} // namespace

void update()
{
	Errands::follow<TurningCards>(flipCardsEnabled);
	if (openItemEnabled && Managers::isOnMap())
		updateOpenItems();
	if (buyArmed && Managers::isOnMap())
		updateBuy();
}

void toggleFlipCards()
{
	flipCardsEnabled = !flipCardsEnabled;
	if (flipCardsEnabled)
		PrivateDailyAuto::otherAutoStarted(); // beside it nothing else runs
	Code::say(text("Auto Lật Hình: ", AdvancedAuto::onOff(flipCardsEnabled)));
}

std::string flipStatus()
{
	return text("Auto Lật Hình: ", AdvancedAuto::onOff(flipCardsEnabled),
				"\nĐiều kiện: map 72 · cấp 20+ · còn lượt lật"
				"\nLuồng: đến Rakkii → mở Lật Hình → chọn từng ô → tự dừng khi hết lượt.");
}

void toggleOpenItems()
{
	if (!openItemEnabled && openItemId < 0)
		return GameCanvas::startOKDlg("Hãy đặt ID vật phẩm cần mở trước.");
	// Forgets the last turn, so the first item needn't wait out an interval begun earlier.
	lastOpenItemAt = 0;
	openItemEnabled = !openItemEnabled;
	Code::say(text("Auto mở vật phẩm: ", AdvancedAuto::onOff(openItemEnabled)));
}

std::string openItemStatus()
{
	return text("Auto mở vật phẩm: ", AdvancedAuto::onOff(openItemEnabled), "\nID: ", openItemId, " · mỗi ",
				openItemIntervalSeconds,
				" giây\nTự dừng khi hết vật phẩm. Vì an toàn, cần bật lại sau mỗi lần đăng nhập.");
}

bool validateBuy(std::string& error)
{
	error.clear();
	// Goods seen earlier are enough here; updateBuy still waits until a shop panel is open.
	if (buyItemId < 0)
		error = "Chưa đặt ID vật phẩm cần mua.";
	else if (findShopItem(buyItemId))
		return true; // its shop has been open; nobody reaches a menu from inside
	else if (!isShopOpen())
		error = "Hãy mở đúng cửa hàng có vật phẩm trước khi xác nhận Auto Buy.";
	else
		error = text("Cửa hàng đang mở không có vật phẩm ID ", buyItemId, ".");
	return error.empty();
}

void armBuy()
{
	std::string error;
	if (!validateBuy(error))
		return GameCanvas::startOKDlg(error);
	buyPurchases = 0;
	lastBuyAt = 0;
	buyArmed = true;
	Code::say(text("Đã xác nhận Auto Buy · tối đa ", buyMaxPurchases, " lượt"));
}

void stopBuy(bool showMessage)
{
	if (buyArmed && showMessage)
		Code::say("Đã dừng Auto Buy");
	buyArmed = false;
}

std::string buyStatus()
{
	return text("Auto Buy: ", buyArmed ? "Đã xác nhận" : "Chưa chạy", "\nID: ", buyItemId,
				" · số lượng/lượt: ", buyQuantity, "\nTiến độ: ", buyPurchases, "/", buyMaxPurchases,
				"\nChỉ chạy khi đúng cửa hàng đang mở và luôn cần xác nhận lại.");
}

Ref<Item> findBagItem(int templateId)
{
	for (const Ref<Item>& item : OwnChar::items().bag)
		if (item && item->template_ && item->template_->id == templateId)
			return item;
	return nullptr;
}

bool hasNpcMenu(const Ref<Npc>& npc, int mainMenu, int subMenu)
{
	if (!npc || !npc->template_)
		return false;
	const auto& menu = npc->template_->menu;
	// The first element is the caption: 4 elements give options 0 to 2. An entry with the caption
	// alone still counts as one option, 0, and a missing entry has none.
	const int options =
		menu.has(mainMenu) ? std::max(1, menu[mainMenu].length() - 1) : 0; // behind its caption
	return subMenu >= 0 && subMenu < options;
}

} // namespace vestarn::AutoActivityManager

#include "autoplay/managers/AutoActivityManager.h"

#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/managers/NpcVisit.h"
#include "autoplay/managers/PanelWork.h"
#include "autoplay/tasks/AutoTask.h"
#include "front/Dialog.h"
#include "gamescreen/Screen.h"
#include "itempanels/ShopPanel.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Res.h"
#include "shell/mSystem.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::AutoActivityManager {

namespace {

using mSystem::isDue;

// --- the cards of Rakkii in the fishing village ---

constexpr int LuckyMapId = 72, RakkiiNpcId = 30;
constexpr int cardsEntry = 0, cardsOption = 0;

struct Flip {
	NpcVisit visit{1'000, 700};
	std::int64_t actedAt = 0;
	std::int64_t chosenAt = 0; // the panel was asked for; 0: not yet
	std::int64_t seenAt = 0;   // the result came; 0: none shows
} flip;

void stopFlipping(const std::string& why)
{
	flipCardsEnabled = false;
	flip = {};
	Code::Paint(why);
}

void flipCard()
{
	constexpr int pause = 900, look = 1'300, cards = 9;
	const std::int64_t now = mSystem::currentTimeMillis();
	flip.chosenAt = 0;
	flip.visit.drop();
	if (PanelWork::areCardsTurned()) {
		if (flip.seenAt == 0)
			flip.seenAt = now;
		if (now - flip.seenAt < look)
			return;
		PanelWork::coverCards();
		flip.seenAt = 0;
		flip.actedAt = now;
	} else if (GameScr::gI().numSprinLeft <= 0) {
		stopFlipping("Auto Lật Hình đã hết lượt và tự dừng.");
	} else if (!Managers::awaitsAnswer() && isDue(flip.actedAt, pause)) {
		PanelWork::turnCard(Res::random(0, cards));
	}
}

void goToCards()
{
	constexpr int betweenTravels = 12'000;
	if (!isDue(flip.actedAt, betweenTravels))
		return;
	flip.visit.drop();
	Code::Paint("Auto Lật Hình → Làng Chài · map 72");
	Code::GoMap(LuckyMapId);
}

void askForCards()
{
	constexpr int betweenSearches = 8'000, patience = 5'000;
	const std::int64_t now = mSystem::currentTimeMillis();
	const Ref<Npc> rakkii = Char::FindNpc(RakkiiNpcId);
	if (!rakkii) {
		if (isDue(flip.actedAt, betweenSearches))
			Code::Paint("Chưa tìm thấy NPC Rakkii trên map 72.");
	} else if (!HasNpcMenu(rakkii, cardsEntry, cardsOption)) {
		stopFlipping("Auto Lật Hình đã dừng: menu NPC Rakkii không còn khớp dữ liệu server.");
	} else if (now - flip.chosenAt >= patience && flip.visit.goOn(*rakkii, cardsEntry, cardsOption)) {
		flip.chosenAt = now;
	}
}

void UpdateFlipCards()
{
	constexpr int leastLevel = 20;
	if (!Managers::mayMove() || Managers::awaitsRevival())
		return;
	if (Char::getMyChar()->clevel < leastLevel)
		stopFlipping("Auto Lật Hình cần nhân vật từ cấp 20.");
	else if (PanelWork::areCardsOpen())
		flipCard();
	else if (TileMap::mapID != LuckyMapId)
		goToCards();
	else
		askForCards();
}

// --- opening ---

std::int64_t lastOpenItemAt = 0;

void UpdateOpenItems()
{
	const bool isBusy = PanelWork::isBoxOpen() || !PanelWork::tradePartner().empty() || InfoDlg::isShow;
	if (isBusy || !isDue(lastOpenItemAt, openItemIntervalSeconds * 1'000))
		return;
	if (const Ref<Item> item = FindBagItem(openItemId))
		return Service::gI().useItem(item->indexUI);
	openItemEnabled = false;
	Code::Paint(text("Auto mở vật phẩm đã hết ID ", openItemId, " và tự dừng."));
}

// --- buying ---

int buyPurchases = 0; // since it was confirmed
std::int64_t lastBuyAt = 0;

bool IsShopOpen() { return bool(Panels::find<ShopPanel>()); }

/** Of whatever shop has shown its goods. */
Ref<Item> FindShopItem(int templateId)
{
	constexpr int shops[] = {
		Item::UI_WEAPON,     Item::UI_NONNAM,     Item::UI_NONNU,   Item::UI_AONAM,        Item::UI_AONU,
		Item::UI_GANGTAYNAM, Item::UI_GANGTAYNU,  Item::UI_QUANNAM, Item::UI_QUANNU,       Item::UI_GIAYNAM,
		Item::UI_GIAYNU,     Item::UI_LIEN,       Item::UI_NHAN,    Item::UI_NGOCBOI,      Item::UI_PHU,
		Item::UI_STACK,      Item::UI_STACK_LOCK, Item::UI_GROCERY, Item::UI_GROCERY_LOCK, Item::UI_STORE,
		Item::UI_ELITES};
	for (const int shop : shops)
		if (const auto& goods = GameScr::gI().goods.get(shop))
			for (const Ref<Item>& item : goods)
				if (item && item->template_ && item->template_->id == templateId)
					return item;
	return nullptr;
}

void UpdateBuy()
{
	constexpr int pause = 1'500;
	if (Managers::isRefused())
		return;
	if (buyPurchases >= buyMaxPurchases) {
		buyArmed = false;
		return Code::Paint(text("Auto Buy đã đủ ", buyPurchases, " lượt và tự dừng."));
	}
	if (!IsShopOpen() || !isDue(lastBuyAt, pause))
		return;
	if (const Ref<Item> item = FindShopItem(buyItemId)) {
		Service::gI().buyItem(item->typeUI, item->indexUI, buyQuantity);
		buyPurchases++;
		return;
	}
	buyArmed = false;
	Code::Paint(text("Không còn tìm thấy ID ", buyItemId, " trong cửa hàng, Auto Buy đã dừng."));
}

void begin()
{
	openItemEnabled = buyArmed = false;
	buyPurchases = 0;
	lastOpenItemAt = lastBuyAt = 0;
	flip = {};
}

void switchOff()
{
	flipCardsEnabled = false;
	begin();
}

} // namespace

void EnsureLoaded()
{
	if (kept.EnsureLoaded())
		begin();
}

void ResetForAccount()
{
	kept.ResetForAccount();
	switchOff();
}

void DisableRuntime() { switchOff(); }

void Update()
{
	EnsureLoaded();
	const struct {
		const bool& isOn;
		void (*update)();
	} activities[] = {
		{flipCardsEnabled.get(), UpdateFlipCards}, {openItemEnabled, UpdateOpenItems}, {buyArmed, UpdateBuy}};
	for (const auto& [isOn, update] : activities)
		if (isOn && Managers::isOnMap())
			update();
}

void ToggleFlipCards()
{
	EnsureLoaded();
	flipCardsEnabled = !flipCardsEnabled;
	flip = {};
	if (flipCardsEnabled) { // whatever else the character does is elsewhere
		AutoTrainManager::Stop(false);
		PrivateDailyAuto::OtherAutoStarted();
	}
	Code::Paint(text("Auto Lật Hình: ", AdvancedAuto::OnOff(flipCardsEnabled)));
}

std::string FlipStatus()
{
	EnsureLoaded();
	return text("Auto Lật Hình: ", AdvancedAuto::OnOff(flipCardsEnabled),
				"\nĐiều kiện: map 72 · cấp 20+ · còn lượt lật"
				"\nLuồng: đến Rakkii → mở Lật Hình → chọn từng ô → tự dừng khi hết lượt.");
}

void ToggleOpenItems()
{
	EnsureLoaded();
	if (!openItemEnabled && openItemId < 0)
		return GameCanvas::startOKDlg("Hãy đặt ID vật phẩm cần mở trước.");
	lastOpenItemAt = 0;
	openItemEnabled = !openItemEnabled;
	Code::Paint(text("Auto mở vật phẩm: ", AdvancedAuto::OnOff(openItemEnabled)));
}

std::string OpenItemStatus()
{
	EnsureLoaded();
	return text("Auto mở vật phẩm: ", AdvancedAuto::OnOff(openItemEnabled), "\nID: ", openItemId, " · mỗi ",
				openItemIntervalSeconds,
				" giây\nTự dừng khi hết vật phẩm. Vì an toàn, cần bật lại sau mỗi lần đăng nhập.");
}

bool ValidateBuy(std::string& error)
{
	EnsureLoaded();
	error.clear();
	if (buyItemId < 0)
		error = "Chưa đặt ID vật phẩm cần mua.";
	else if (FindShopItem(buyItemId))
		return true; // its shop has been open; nobody reaches a menu from inside
	else if (!IsShopOpen())
		error = "Hãy mở đúng cửa hàng có vật phẩm trước khi xác nhận Auto Buy.";
	else
		error = text("Cửa hàng đang mở không có vật phẩm ID ", buyItemId, ".");
	return error.empty();
}

void ArmBuy()
{
	std::string error;
	if (!ValidateBuy(error))
		return GameCanvas::startOKDlg(error);
	buyPurchases = 0;
	lastBuyAt = 0;
	buyArmed = true;
	Code::Paint(text("Đã xác nhận Auto Buy · tối đa ", buyMaxPurchases, " lượt"));
}

void StopBuy(bool showMessage)
{
	if (std::exchange(buyArmed, false) && showMessage)
		Code::Paint("Đã dừng Auto Buy");
}

std::string BuyStatus()
{
	EnsureLoaded();
	return text("Auto Buy: ", buyArmed ? "Đã xác nhận" : "Chưa chạy", "\nID: ", buyItemId,
				" · số lượng/lượt: ", buyQuantity, "\nTiến độ: ", buyPurchases, "/", buyMaxPurchases,
				"\nChỉ chạy khi đúng cửa hàng đang mở và luôn cần xác nhận lại.");
}

Ref<Item> FindBagItem(int templateId)
{
	for (const Ref<Item>& item : Char::getMyChar()->arrItemBag)
		if (item && item->template_ && item->template_->id == templateId)
			return item;
	return nullptr;
}

bool HasNpcMenu(const Ref<Npc>& npc, int mainMenu, int subMenu)
{
	if (!npc || !npc->template_)
		return false;
	const auto& menu = npc->template_->menu;
	const int options =
		menu.has(mainMenu) ? std::max(1, menu[mainMenu].length() - 1) : 0; // behind its caption
	return subMenu >= 0 && subMenu < options;
}

void StopTravelModeForExclusiveAuto()
{
	EnsureLoaded();
	flipCardsEnabled = false;
	flip = {};
}

} // namespace vestarn::AutoActivityManager

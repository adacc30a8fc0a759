#include <algorithm>
#include <vector>

#include "chars/Char.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "net/Request.h"
#include "net/Service.h"
#include "panels/PanelState.h"

namespace vestarn {

using namespace requests;

namespace {

constexpr int transferStone = 454;
constexpr int transferStonesNeeded = 20;

bool isAny(const Item&) { return true; }

/** A test for one of some kinds. */
auto isOneOf(std::vector<int> templates)
{
	return [templates](const Item& item) {
		return std::ranges::find(templates, item.template_->id) != templates.end();
	};
}

/** The slots of all items that pass a test, in their order; gives how many. */
template <class Test>
int writeSlots(myWriter& out, const Array<Ref<Item>>& items, Test test, int most = INT32_MAX)
{
	int written = 0;
	for (int i = 0; i < items.length() && written < most; i++)
		if (const auto& item = items[i]; item && test(*item)) {
			out.writeByte(item->indexUI);
			written++;
		}
	return written;
}

void writeSlots(myWriter& out, const Array<Ref<Item>>& items) { writeSlots(out, items, isAny); }

void buyOrSell(int command, std::initializer_list<int> place, int quantity)
{
	awaited(command, [&](myWriter& out) {
		for (const int value : place)
			out.writeByte(value);
		if (quantity >= 2)
			out.writeShort(quantity);
	});
}

} // namespace

void Service::requestItemInfo(int typeUI, int indexUI)
{
	request(Cmd::REQUEST_ITEM_INFO, [&](myWriter& out) {
		out.writeByte(typeUI);
		out.writeByte(indexUI);
	});
}

void Service::requestItemPlayer(int charId, int indexUI)
{
	request(Cmd::REQUEST_ITEM_PLAYER, [&](myWriter& out) {
		out.writeInt(charId);
		out.writeByte(indexUI);
	});
}

void Service::useItem(int indexUI)
{
	request(Cmd::ITEM_USE, aByte(indexUI));
	const auto& bag = Char::getMyChar()->arrItemBag;
	if (bag.has(indexUI) && bag[indexUI] && bag[indexUI]->template_->type == Item::TYPE_TASK_WAIT) {
		GameScr::resetButton();
		InfoDlg::showWait("");
	}
}

void Service::useItemChangeMap(int indexUI, int indexMenu)
{
	request(Cmd::ITEM_USE_CHANGEMAP, [&](myWriter& out) {
		out.writeByte(indexUI);
		out.writeByte(indexMenu);
	});
}

void Service::itemBodyToBag(int indexUI) { request(Cmd::ITEM_BODY_TO_BAG, aByte(indexUI)); }

void Service::itemMonToBag(int indexUI) { request(Cmd::ITEM_MON_TO_BAG, aByte(indexUI)); }

void Service::itemBoxToBag(int indexUI) { request(Cmd::ITEM_BOX_TO_BAG, aByte(indexUI)); }

void Service::itemBagToBox(int indexUI) { request(Cmd::ITEM_BAG_TO_BOX, aByte(indexUI)); }

void Service::bagSort() { subCommand(Cmd::BAG_SORT); }

void Service::boxSort() { subCommand(Cmd::BOX_SORT); }

void Service::boxCoinIn(int coinIn) { subCommand(Cmd::BOX_COIN_IN, anInt(coinIn)); }

void Service::boxCoinOut(int coinOut) { subCommand(Cmd::BOX_COIN_OUT, anInt(coinOut)); }

void Service::throwItem(int index) { request(Cmd::ME_THROW, aByte(index)); }

void Service::pickItem(int itemMapId) { request(Cmd::ITEMMAP_MYPICK, aShort(itemMapId)); }

void Service::requestItem(int typeUI) { subCommand(Cmd::REQUEST_ITEM, aByte(typeUI)); }

void Service::buyItem(int typeUI, int indexUI, int quantity)
{
	buyOrSell(Cmd::ITEM_BUY, {typeUI, indexUI}, quantity);
}

void Service::saleItem(int indexUI, int quantity) { buyOrSell(Cmd::ITEM_SALE, {indexUI}, quantity); }

void Service::crystalCollect(const Array<Ref<Item>>& items)
{
	awaited(Cmd::UPPEARL, [&](myWriter& out) { writeSlots(out, items); });
}

void Service::crystalCollectLock(const Array<Ref<Item>>& items)
{
	awaited(Cmd::UPPEARL_LOCK, [&](myWriter& out) { writeSlots(out, items); });
}

void Service::upgradeItem(const Ref<Item>& item, const Array<Ref<Item>>& items, bool isGold)
{
	awaited(Cmd::UPGRADE, [&](myWriter& out) {
		out.writeBoolean(isGold);
		out.writeByte(item->indexUI);
		writeSlots(out, items);
	});
}

void Service::splitItem(const Ref<Item>& item)
{
	awaited(Cmd::SPLIT, [&](myWriter& out) { out.writeByte(item->indexUI); });
}

void Service::inputNumSplit(int indexItem, int numSplit)
{
	notMap(Cmd::ITEM_SPLIT, [&](myWriter& out) {
		out.writeByte(indexItem);
		out.writeInt(numSplit);
	});
}

void Service::doConvertUpgrade(int index1, int index2, int index3)
{
	notMap(Cmd::CONVERT_UPGRADE, [&](myWriter& out) {
		for (const int index : {index1, index2, index3})
			out.writeByte(index);
	});
}

void Service::luyenthach(const Array<Ref<Item>>& items)
{
	awaited(Cmd::LUYEN_THACH, [&](myWriter& out) {
		writeSlots(out, items, isOneOf({10, 11}), 1);
		writeSlots(out, items, isOneOf({455, 456}));
	});
}

void Service::tinhluyen(const Ref<Item>& it, const Array<Ref<Item>>& items)
{
	awaited(Cmd::TINH_LUYEN, [&](myWriter& out) {
		out.writeByte(it->indexUI);
		writeSlots(out, items, isOneOf({455, 456, 457}));
	});
}

void Service::dichchuyen(const Ref<Item>& it, const Array<Ref<Item>>& items)
{
	const auto isStone = isOneOf({transferStone});
	if (std::ranges::count_if(items, [&](const auto& item) { return item && isStone(*item); }) <
		transferStonesNeeded)
		return GameCanvas::startOKDlg(mResources::NOT_ENOUGH_DICHCHUYEN);
	awaited(Cmd::DOI_OPTION, [&](myWriter& out) {
		out.writeByte(it->indexUI);
		writeSlots(out, items, isStone);
	});
}

void Service::ngockham(int type, const Ref<Item>& item, const Ref<Item>& ngoc, const Array<Ref<Item>>& items)
{
	awaited(Cmd::NGOCKHAM, [&](myWriter& out) {
		out.writeByte(type);
		if (type == KHAMNGOC)
			out.writeByte(item->indexUI);
		if (type >= KHAMNGOC && type <= THAONGOC)
			out.writeByte(ngoc->indexUI);
		if (type == KHAMNGOC || type == LUYENNGOC)
			writeSlots(out, items);
	});
}

void Service::giaodo(const Array<Ref<Item>>& items)
{
	awaited(Cmd::GIAODO, [&](myWriter& out) { writeSlots(out, items); });
}

void Service::sendToSaleItem(const Ref<Item>& item, int value)
{
	request(Cmd::SEND_ITEM_TO_AUCTION, [&](myWriter& out) {
		out.writeByte(item->indexUI);
		out.writeInt(value);
	});
}

void Service::requestItemAuction(int itemId) { request(Cmd::VIEW_ITEM_AUCTION, anInt(itemId)); }

void Service::buyItemAuction(int itemId) { request(Cmd::BUY_ITEM_AUCTION, anInt(itemId)); }

void Service::selectCard(int card) { notMap(Cmd::LAT_HINH, aByte(card)); }

void Service::luckyDraw(int type, const std::string& money, int typeLucky)
{
	request(Cmd::OPEN_TEXT_BOX_ID, [&](myWriter& out) {
		out.writeShort(type);
		out.writeUTF(money);
		out.writeByte(typeLucky);
	});
}

void Service::sendCatkeo(int id) { request(Cmd::CAT_KEO, aShort(id)); }

void Service::tradeInvite(int charId) { request(Cmd::TRADE_INVITE, anInt(charId)); }

void Service::acceptInviteTrade(int playerMapId) { request(Cmd::TRADE_INVITE_ACCEPT, anInt(playerMapId)); }

void Service::cancelInviteTrade() { request(Cmd::TRADE_INVITE_CANCEL); }

void Service::tradeItemLock(int coin, const Array<Ref<Item>>& items)
{
	request(Cmd::TRADE_LOCK_ITEM, [&](myWriter& out) {
		out.writeInt(coin);
		out.writeByte(
			static_cast<int>(std::ranges::count_if(items, [](const auto& item) { return bool(item); })));
		writeSlots(out, items);
	});
}

void Service::tradeAccept() { request(Cmd::TRADE_ACCEPT); }

void Service::cancelTrade() { request(Cmd::TRADE_CANCEL); }

} // namespace vestarn

/*
 * Handles the server messages that open shop panels, fill them with goods, fill the box, and tell
 * an item's expiry, prices and options. Lists come first and carry little more than place and
 * template. A detail message then looks up an item that the client already holds and fills it in
 * place, so it depends on the earlier list. What else is in a message often depends on the item's
 * type, so the template must be known before the later fields are read. The table at the end ties
 * each handler to its command.
 */
#include <algorithm>

#include "autoplay/CLock.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "gamescreen/Screen.h"
#include "handler/Controller.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "handler/Things.h"
#include "itempanels/Auction.h"
#include "itempanels/ItemInfo.h"
#include "itempanels/ShopPanel.h"
#include "panels/PanelState.h"
#include "shell/MarroUtil.h"

/** What shops and the box hold, and what an item costs and gives. */
namespace vestarn {

namespace {

Ref<Item> readGoods(myReader& in, int typeUI)
{
	const auto item = make<Item>();
	item->typeUI = typeUI;
	item->indexUI = in.readUnsignedByte();
	item->template_ = ItemTemplates::orUnknown(in.readShort());
	item->isLock = item->isTypeUIShopLock();
	return item;
}

/** Each in the cell of its own index, whatever the order in which they came. */
Array<Ref<Item>> inTheirCells(const Array<Ref<Item>>& received)
{
	// The highest index decides the size: indexes 0, 4 and 2 give five cells, of which 1 and 3 get
	// no item. Nothing received gives no cells, and of two items with one index the later stays.
	int cells = 0;
	for (const auto& item : received)
		cells = std::max(cells, item->indexUI + 1);
	Array<Ref<Item>> goods(cells);
	for (const auto& item : received)
		goods[item->indexUI] = item;
	return goods;
}

// Template id -1 stands for an empty cell, and nothing more is read for it. `maybeHasLevel` is set
// when `readThings` tries an unknown template again, this time with a level byte.
Ref<Item> readBoxItem(myReader& in, int cell, bool maybeHasLevel)
{
	const int id = in.readShort();
	if (id == -1)
		return nullptr;
	const auto item = make<Item>();
	item->typeUI = Item::UI_BOX;
	item->indexUI = cell;
	item->template_ = ItemTemplates::orUnknown(id);
	item->isLock = in.readBoolean();
	if (item->isTypeBody() || item->isTypeNgocKham() || maybeHasLevel)
		item->upgrade = in.readByte();
	item->isExpires = in.readBoolean();
	item->quantity = pieces(in.readShort());
	return item;
}

// The place of the item decides how many prices are in the message: one for the player's own or a
// traded item, three for a shop's, none otherwise. A wrong choice would shift whatever is read
// after them.
void readPrices(Item& item, myReader& in)
{
	if (item.isTypeUIMe() || item.typeUI == Item::UI_TRADE) {
		item.saleCoinLock = in.readInt();
	} else if (item.isTypeUIShopView() || item.isTypeUIShopLock()) {
		item.buyCoin = in.readInt();
		item.buyCoinLock = in.readInt();
		item.buyGold = in.readInt();
	}
}

/** They fill the rest of the message; half a one counts as none. */
void readOptions(Item& item, myReader& in)
{
	// One byte of id and four of value. With 12 bytes left after `sys`, two options are read and
	// the last 2 bytes stay unread.
	constexpr int bytesOfEach = 5;
	item.sys = in.readByte();
	// Details may arrive again for the same item, and its options would otherwise pile up.
	item.options.removeAllElements();
	while (in.available() >= bytesOfEach) {
		const int id = in.readUnsignedByte();
		item.options.addElement(make<ItemOption>(id, in.readInt()));
	}
}

void panelOpens(Message& msg)
{
	auto& in = msg.reader();
	const int typeUI = in.readByte();
	// Both texts are optional. The title is read in a statement of its own, so that it comes
	// before the second text.
	const std::string title = in.available() > 0 ? in.readUTF() : "";
	GameScr::doOpenUI(typeUI, title, in.available() > 0 ? in.readUTF() : "");
}

void goodsArrive(Message& msg)
{
	auto& in = msg.reader();
	const int typeUI = in.readByte();
	if (!ShopPanel::isShop(typeUI))
		return;
	const int count = in.readByte();
	const auto received = readList<Ref<Item>>(in, count, [&](int) { return readGoods(in, typeUI); });
	GameScr::gI().goods.put(typeUI, inTheirCells(received));
	CLock::goodsArrived(typeUI);
}

void boxArrives(Message& msg)
{
	auto& in = msg.reader();
	CharItems& mine = OwnChar::items();
	mine.xuInBox = in.readInt();
	const int cells = in.readUnsignedByte();
	// This form of `readThings` takes the cells for the last part of the message and judges a
	// reading by whether bytes are left over, so nothing may be read after it.
	mine.box = readThings(in, cells, readBoxItem);
	CLock::goodsArrived(Item::UI_BOX);
}

void itemDetails(Message& msg)
{
	auto& in = msg.reader();
	const int typeUI = in.readByte();
	const Ref<Item> asked = askedAbout(typeUI, in.readUnsignedByte());
	if (!asked)
		return;
	Item& item = *asked;
	item.expires = in.readLong();
	readPrices(item, in);
	// Items with these template ids have a picture in the message where others have options or
	// nothing.
	constexpr int firstWithPicture = 233, lastWithPicture = 235;
	const int kind = item.template_->id;
	if (item.isTypeBody() || item.isTypeMounts() || item.isTypeNgocKham())
		readOptions(item, in);
	else if (kind >= firstWithPicture && kind <= lastWithPicture)
		item.img = Controller::createImage(MarroUtil::readByteArray(in));
	// Comes last, when the worn item already has its new options.
	if (typeUI == Item::UI_BODY)
		updateKickOption();
}

/** What somebody wears whom the player looks at. */
void wornItemDetails(Message& msg)
{
	auto& in = msg.reader();
	const Ref<Item> asked = askedAbout(wornByOther, in.readUnsignedByte());
	if (!asked)
		return;
	Item& item = *asked;
	item.expires = in.readLong();
	item.saleCoinLock = in.readInt();
	readOptions(item, in);
}

void auctionItemDetails(Message& msg)
{
	auto& in = msg.reader();
	const Ref<Item> asked = Auction::item(in.readInt());
	if (!asked)
		return; // another page shows by now
	Item& item = *asked;
	// This message has no expiry, so the field is set here instead of being read.
	item.expires = -1;
	item.saleCoinLock = in.readInt();
	if (!item.isTypeBody() && !item.isTypeNgocKham())
		return;
	item.upgrade = in.readByte();
	readOptions(item, in);
}

constexpr MessageRow rows[] = {
	{Cmd::OPEN_UI, panelOpens},
	{Cmd::OPEN_UI_SHOP, goodsArrive},
	{Cmd::OPEN_UI_BOX, boxArrives},
	{Cmd::REQUEST_ITEM_INFO, itemDetails},
	{Cmd::REQUEST_ITEM_PLAYER, wornItemDetails},
	{Cmd::VIEW_ITEM_AUCTION, auctionItemDetails},
};

} // namespace

std::span<const MessageRow> shopRows() { return rows; }

} // namespace vestarn

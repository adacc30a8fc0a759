/*
 * Sends the requests that move, use, buy, sell, craft and trade items. Those that act on an own
 * cell go through UnderWay::ask, either with a place and a cell or with a Question that lists the
 * things involved. The send callback builds the message when it is run, so callbacks capture by
 * value and read slots from the items at that point. Crafts share begin, which turns a Craft into
 * a Question, and beginAwaited, which adds the awaited sender. Simple queries, auction purchases
 * and trade invitations go straight to request.
 */
#include <algorithm>
#include <utility>
#include <vector>

#include "chars/CharItems.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "itempanels/Bench.h"
#include "itempanels/UnderWay.h"
#include "net/Request.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"

namespace vestarn {

using namespace requests;

namespace {

// Template id of the stones that dichchuyen counts and sends.
constexpr int transferStone = 454;
// A lower bound: 19 stones bring up the dialog, 20 go through.
constexpr int transferStonesNeeded = 20;

bool isAny(const Item&) { return true; }

/** A test for one of some kinds. */
auto isOneOf(std::vector<int> templates)
{
	// The list is copied into the test because the test outlives the parameter.
	return [templates](const Item& item) {
		return std::ranges::find(templates, item.template_->id) != templates.end();
	};
}

/** The slots of all items that pass a test, in their order; gives how many. */
template <class Test>
int writeSlots(myWriter& out, const Array<Ref<Item>>& items, Test test, int most = INT32_MAX)
{
	// Null entries and items that fail the test do not count towards most.
	int written = 0;
	for (int i = 0; i < items.length() && written < most; i++)
		if (const auto& item = items[i]; item && test(*item)) {
			// The item's own cell is sent, not its position in the array.
			out.writeByte(item->indexUI);
			written++;
		}
	return written;
}

void writeSlots(myWriter& out, const Array<Ref<Item>>& items) { writeSlots(out, items, isAny); }

// Place bytes come first, and the quantity follows only from 2 upwards, so a message without it
// means a single piece. Place {2, 5} with quantity 1 sends two bytes; quantity 3 adds the short 3.
void buyOrSell(int command, std::initializer_list<int> place, int quantity)
{
	awaited(command, [&](myWriter& out) {
		for (const int value : place)
			out.writeByte(value);
		if (quantity >= 2)
			out.writeShort(quantity);
	});
}

/** Of a request that says nothing but the cell. */
void askAbout(int command, int place, int cell)
{
	// The message uses the cell that UnderWay hands to the callback, not the one captured from the
	// caller.
	UnderWay::ask(command, place, cell, [=](int now) { request(command, aByte(now)); });
}

/** One that names no own thing, and is answered by its own command; a sort moves all things of a place. */
void askFor(int command, std::function<void()> send, int sortedPlace = 0)
{
	const auto question = make<Question>();
	question->command = question->answer = command;
	question->sorted = sortedPlace;
	question->send = std::move(send);
	UnderWay::ask(question);
}

void sort(int command, int place)
{
	askFor(
		command, [=] { subCommand(command); }, place);
}

/** The answer finds the craft, whatever has become of the bench. */
void begin(const Craft& craft, int command, int answer, std::function<void()> send)
{
	const auto question = make<Question>();
	question->command = command;
	question->answer = answer;
	question->craft = craft;
	question->things = craft.things();
	// A craft without things is dropped here, so nothing is asked or sent. The check also makes
	// firstElement valid below.
	if (question->things.isEmpty())
		return;
	// The bench is attached only if it is open and holds the first thing; one that shows other
	// items stays out of the question.
	if (const Ref<Bench> bench = Panels::find<Bench>();
		bench && bench->slots().has(question->things.firstElement()))
		question->bench = bench;
	question->send = std::move(send);
	UnderWay::ask(question);
}

// For crafts sent through awaited. The fields writer is copied into the callback, so it must
// itself own what it reads. doConvertUpgrade uses begin directly because it sends through notMap.
template <class Fields>
void beginAwaited(const Craft& craft, int command, int answer, Fields fields)
{
	begin(craft, command, answer, [=] { awaited(command, fields); });
}

/** By changes of the bag alone. */
constexpr int byBag = 0;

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
	UnderWay::ask(Cmd::ITEM_USE, Item::UI_BAG, indexUI, [](int cell) {
		request(Cmd::ITEM_USE, aByte(cell));
		// The type is read from the cell UnderWay gave. Only items of this type close the panels
		// and show the wait dialog, after their request has gone out.
		if (OwnChar::items().bag[cell]->template_->type == Item::TYPE_TASK_WAIT) {
			GameScr::closeAllButLine();
			InfoDlg::showWait("");
		}
	});
}

void Service::useItemChangeMap(int indexUI, int indexMenu)
{
	UnderWay::ask(Cmd::ITEM_USE_CHANGEMAP, Item::UI_BAG, indexUI, [=](int cell) {
		request(Cmd::ITEM_USE_CHANGEMAP, [&](myWriter& out) {
			out.writeByte(cell);
			out.writeByte(indexMenu);
		});
	});
}

void Service::itemBodyToBag(int indexUI) { askAbout(Cmd::ITEM_BODY_TO_BAG, Item::UI_BODY, indexUI); }

void Service::itemMonToBag(int indexUI) { askAbout(Cmd::ITEM_MON_TO_BAG, Item::UI_MON, indexUI); }

void Service::itemBoxToBag(int indexUI) { askAbout(Cmd::ITEM_BOX_TO_BAG, Item::UI_BOX, indexUI); }

void Service::itemBagToBox(int indexUI) { askAbout(Cmd::ITEM_BAG_TO_BOX, Item::UI_BAG, indexUI); }

void Service::bagSort() { sort(Cmd::BAG_SORT, Item::UI_BAG); }

void Service::boxSort() { sort(Cmd::BOX_SORT, Item::UI_BOX); }

void Service::boxCoinIn(int coinIn)
{
	// The amount is copied, so the callback sends the sum given at the call. No own item is named,
	// hence askFor.
	askFor(Cmd::BOX_COIN_IN, [=] { subCommand(Cmd::BOX_COIN_IN, anInt(coinIn)); });
}

void Service::boxCoinOut(int coinOut)
{
	askFor(Cmd::BOX_COIN_OUT, [=] { subCommand(Cmd::BOX_COIN_OUT, anInt(coinOut)); });
}

void Service::throwItem(int index) { askAbout(Cmd::ME_THROW, Item::UI_BAG, index); }

void Service::pickItem(int itemMapId) { request(Cmd::ITEMMAP_MYPICK, aShort(itemMapId)); }

void Service::requestItem(int typeUI) { subCommand(Cmd::REQUEST_ITEM, aByte(typeUI)); }

void Service::buyItem(int typeUI, int indexUI, int quantity)
{
	// The cell belongs to the seller's list and not to the player, so there is no own thing to
	// follow; saleItem names a bag cell and uses the other form of ask.
	askFor(Cmd::ITEM_BUY, [=] { buyOrSell(Cmd::ITEM_BUY, {typeUI, indexUI}, quantity); });
}

void Service::saleItem(int indexUI, int quantity)
{
	UnderWay::ask(Cmd::ITEM_SALE, Item::UI_BAG, indexUI,
				  [=](int cell) { buyOrSell(Cmd::ITEM_SALE, {cell}, quantity); });
}

void Service::crystalCollect(const Array<Ref<Item>>& items)
{
	beginAwaited({.materials = items}, Cmd::UPPEARL, Cmd::UPPEARL,
				 [=](myWriter& out) { writeSlots(out, items); });
}

void Service::crystalCollectLock(const Array<Ref<Item>>& items)
{
	beginAwaited({.materials = items}, Cmd::UPPEARL_LOCK, Cmd::UPPEARL_LOCK,
				 [=](myWriter& out) { writeSlots(out, items); });
}

void Service::upgradeItem(const Ref<Item>& item, const Array<Ref<Item>>& items, bool isGold)
{
	// Without a subject nothing is sent, since the writer dereferences it.
	if (item)
		beginAwaited({.subject = item, .materials = items}, Cmd::UPGRADE, Cmd::UPGRADE, [=](myWriter& out) {
			// Layout: gold flag, subject slot, then the material slots up to the end with no
			// count.
			out.writeBoolean(isGold);
			out.writeByte(item->indexUI);
			writeSlots(out, items);
		});
}

void Service::splitItem(const Ref<Item>& item)
{
	beginAwaited({.subject = item}, Cmd::SPLIT, Cmd::SPLIT,
				 [=](myWriter& out) { out.writeByte(item->indexUI); });
}

void Service::inputNumSplit(int indexItem, int numSplit)
{
	UnderWay::ask(Cmd::ITEM_SPLIT, Item::UI_BAG, indexItem, [=](int cell) {
		notMap(Cmd::ITEM_SPLIT, [&](myWriter& out) {
			out.writeByte(cell);
			out.writeInt(numSplit);
		});
	});
}

void Service::doConvertUpgrade(int index1, int index2, int index3)
{
	const auto& bag = OwnChar::items().bag;
	// The cells are turned into items here, and the message later takes each item's indexUI.
	const Craft craft{.subject = bag[index1], .gem = bag[index2], .materials = {bag[index3]}};
	const auto send = [=] {
		notMap(Cmd::CONVERT_UPGRADE, [&](myWriter& out) {
			// The slots go out in the order that Craft::things gives, so a change there changes
			// this message.
			for (const auto& thing : craft.things())
				out.writeByte(thing->indexUI);
		});
	};
	begin(craft, Cmd::CONVERT_UPGRADE, Cmd::CONVERT_UPGRADE, send);
}

void Service::luyenthach(const Array<Ref<Item>>& items)
{
	beginAwaited({.materials = items}, Cmd::LUYEN_THACH, byBag, [=](myWriter& out) {
		// At most one item of template 10 or 11 comes first, then all of 455 and 456. From items
		// 455, 11, 10, 456 the slots sent are those of 11, 455 and 456; the 10 is left out.
		writeSlots(out, items, isOneOf({10, 11}), 1);
		writeSlots(out, items, isOneOf({455, 456}));
	});
}

void Service::tinhluyen(const Ref<Item>& it, const Array<Ref<Item>>& items)
{
	beginAwaited({.subject = it, .materials = items}, Cmd::TINH_LUYEN, byBag, [=](myWriter& out) {
		out.writeByte(it->indexUI);
		// Materials of other templates are not written, though they are still part of the craft.
		writeSlots(out, items, isOneOf({455, 456, 457}));
	});
}

void Service::dichchuyen(const Ref<Item>& it, const Array<Ref<Item>>& items)
{
	const auto isStone = isOneOf({transferStone});
	// Counts the entries with the same test that selects them for sending. Twenty is only the
	// minimum: with 25 stones, all 25 slots are sent.
	if (std::ranges::count_if(items, [&](const auto& item) { return item && isStone(*item); }) <
		transferStonesNeeded)
		return GameCanvas::startOKDlg(mResources::NOT_ENOUGH_DICHCHUYEN);
	beginAwaited({.subject = it, .materials = items}, Cmd::DOI_OPTION, Cmd::DOI_OPTION, [=](myWriter& out) {
		out.writeByte(it->indexUI);
		writeSlots(out, items, isStone);
	});
}

void Service::ngockham(int type, const Ref<Item>& item, const Ref<Item>& ngoc, const Array<Ref<Item>>& items)
{
	// For KHAMNGOC the item is the subject and ngoc its gem, and the answer comes as UPGRADE. For
	// other types ngoc is the subject, item is not used, and the answer is NGOCKHAM.
	const Craft inlay{.subject = item, .gem = ngoc, .materials = items},
		work{.subject = ngoc, .materials = items};
	beginAwaited(type == KHAMNGOC ? inlay : work, Cmd::NGOCKHAM,
				 type == KHAMNGOC ? Cmd::UPGRADE : Cmd::NGOCKHAM, [=](myWriter& out) {
					 out.writeByte(type);
					 if (type == KHAMNGOC)
						 out.writeByte(item->indexUI);
					 // The range test relies on the constants from KHAMNGOC to THAONGOC being
					 // consecutive; a new type placed between them would send the gem's slot too.
					 if (type >= KHAMNGOC && type <= THAONGOC)
						 out.writeByte(ngoc->indexUI);
					 if (type == KHAMNGOC || type == LUYENNGOC)
						 writeSlots(out, items);
				 });
}

void Service::giaodo(const Array<Ref<Item>>& items)
{
	beginAwaited({.materials = items}, Cmd::GIAODO, Cmd::GIAODO,
				 [=](myWriter& out) { writeSlots(out, items); });
}

void Service::sendToSaleItem(const Ref<Item>& item, int value)
{
	// The item's cell is read at once, so item must not be null.
	UnderWay::ask(Cmd::SEND_ITEM_TO_AUCTION, Item::UI_BAG, item->indexUI, [=](int cell) {
		request(Cmd::SEND_ITEM_TO_AUCTION, [&](myWriter& out) {
			out.writeByte(cell);
			out.writeInt(value);
		});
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
	// Built by hand because begin drops a question without things, while an offer of coins alone
	// must still be sent. No craft or bench is attached, and the answer is TRADE_OK.
	const auto question = make<Question>();
	question->command = Cmd::TRADE_LOCK_ITEM;
	question->answer = Cmd::TRADE_OK;
	question->things = Craft{.materials = items}.things();
	question->send = [=] {
		request(Cmd::TRADE_LOCK_ITEM, [&](myWriter& out) {
			// The count skips null entries just as writeSlots does, so it matches the slots that
			// follow. An array of 12 with three items sends 3 and then three slots.
			out.writeInt(coin);
			out.writeByte(
				static_cast<int>(std::ranges::count_if(items, [](const auto& item) { return bool(item); })));
			writeSlots(out, items);
		});
	};
	UnderWay::ask(question);
}

void Service::tradeAccept() { request(Cmd::TRADE_ACCEPT); }

void Service::cancelTrade() { request(Cmd::TRADE_CANCEL); }

} // namespace vestarn

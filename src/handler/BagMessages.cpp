/*
 * Keeps the player's bag in step with the server. A typical handler reads a cell number, reaches
 * the cell through cellNamedBy, changes the item in it and then calls countBag. bagGets builds new
 * items, while take lowers a stack and empties its cell at the end. Moves between the bag and
 * body, mount or box are handed on with the own character and the message.
 */
#include "autoplay/CLock.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "gamescreen/Info.h"
#include "handler/Messages.h"
#include "handler/Things.h"
#include "itempanels/TradePanel.h"
#include "itempanels/UnderWay.h"
#include "shell/Dialogs.h"

/** The bag changes by single cells. A message that names an empty one ends there. */
namespace vestarn {

namespace {

// Gives back the cell itself, not a copy, so that a caller can put null into it.
Ref<Item>& cellNamedBy(int index)
{
	Ref<Item>& cell = OwnChar::items().bag[index];
	*cell; // must be there
	UnderWay::isTold(cell);
	return cell;
}

/** What comes by a trade is told at its end. */
void tellReceived(const ItemTemplate& kind)
{
	if (const auto trade = Panels::find<TradePanel>())
		return trade->receives(kind.name);
	if (kind.type != Item::TYPE_TUI_TIEN)
		InfoMe::addInfo(text(mResources::RECEIVE, " ", kind.name));
}

/** What waits to be used up has a box that says so. */
void endWaitFor(const Item& item)
{
	if (item.template_->type == Item::TYPE_TASK_WAIT)
		InfoDlg::hide();
}

void take(Ref<Item>& cell, int count)
{
	// From 5, a count of 3 leaves 2, and a count of 5 or more empties the cell. Callers can't
	// count on an item there afterwards.
	cell->quantity -= count;
	if (cell->quantity <= 0)
		cell = nullptr;
	countBag();
}

void bagCellCounts(Message& msg)
{
	auto& in = msg.reader();
	Ref<Item>& cell = cellNamedBy(in.readUnsignedByte());
	// Sets the number outright, while bagGetsMore adds to it.
	cell->quantity = in.readShort();
	countBag();
}

void bagGets(Message& msg)
{
	auto& in = msg.reader();
	auto& bag = OwnChar::items().bag;
	const int cell = in.readUnsignedByte(), id = in.readShort();
	// cellNamedBy can't serve here, since a new item may well go into an empty cell; hence a check
	// of its own.
	if (!bag.has(cell))
		return Log::warning("Khong them item vao vi tri tui khong hop le: ", cell);
	const auto item = readThings(in, 1, [&](myReader& rest, int, bool maybeHasLevel) {
		const auto thing = make<Item>();
		thing->template_ = ItemTemplates::orUnknown(id);
		thing->typeUI = Item::UI_BAG;
		thing->indexUI = cell;
		thing->isLock = rest.readBoolean();
		// Only some kinds carry this byte. Reading it wrongly, or leaving it out, would shift
		// isExpires and quantity.
		if (thing->isTypeBody() || thing->isTypeNgocKham() || maybeHasLevel)
			thing->upgrade = rest.readByte();
		thing->isExpires = rest.readBoolean();
		// Fewer than two bytes left mean a single piece.
		thing->quantity = pieces(rest.available() >= 2 ? rest.readUnsignedShort() : 1);
		return thing;
	})[0];
	// Stored only when the whole item has been read; it replaces whatever the cell held.
	bag[cell] = item;
	countBag();
	CLock::purchaseEnded();
	tellReceived(*item->template_);
}

void bagGetsMore(Message& msg)
{
	auto& in = msg.reader();
	const Ref<Item>& cell = OwnChar::items().bag[in.readUnsignedByte()]; // nothing that was asked for
	cell->quantity += in.readShort();
	countBag();
	Dialogs::endWait();
	tellReceived(*cell->template_);
}

void bagCellEmpties(Message& msg)
{
	cellNamedBy(msg.reader().readUnsignedByte()) = nullptr;
	countBag();
}

void itemIsUsed(Message& msg)
{
	auto& in = msg.reader();
	Char& me = *Char::getMyChar();
	const int cell = in.readUnsignedByte();
	// Goes before useItem, as cellNamedBy needs the cell still filled.
	endWaitFor(*cellNamedBy(cell));
	useItem(me, cell);
	countBag();
	// Takes its fields from the same message, and the two buff numbers stand behind them, so this
	// order has to stay.
	me.readParam(msg);
	me.eff5BuffHp = in.readShort();
	me.eff5BuffMp = in.readShort();
}

/** So many of a stack; older servers leave the number out. */
void itemIsUsedUp(Message& msg)
{
	auto& in = msg.reader();
	Ref<Item>& cell = cellNamedBy(in.readUnsignedByte());
	endWaitFor(*cell);
	take(cell, in.available() >= 2 ? in.readShort() : 1);
}

void itemIsBought(Message& msg)
{
	auto& in = msg.reader();
	CharItems& mine = OwnChar::items();
	UnderWay::take(Cmd::ITEM_BUY);
	// These are new totals, not differences.
	mine.xu = in.readInt();
	mine.yen = in.readInt();
	mine.luong = in.readInt();
	Dialogs::endWait();
}

void itemIsSold(Message& msg)
{
	auto& in = msg.reader();
	Ref<Item>& cell = cellNamedBy(in.readUnsignedByte());
	OwnChar::items().yen = in.readInt();
	take(cell, in.readShort());
	Dialogs::endWait();
}

void bodyToBag(Message& msg) { itemBodyToBag(*Char::getMyChar(), msg); }
void mountToBag(Message& msg) { itemMonToBag(*Char::getMyChar(), msg); }
void boxToBag(Message& msg) { itemBoxToBag(*Char::getMyChar(), msg); }
void bagToBox(Message& msg) { itemBagToBox(*Char::getMyChar(), msg); }

constexpr MessageRow rows[] = {
	{Cmd::ITEM_BAG_REFRESH, bagCellCounts},
	{Cmd::ITEM_BAG_ADD, bagGets},
	{Cmd::ITEM_BAG_ADD_QUANTITY, bagGetsMore},
	{Cmd::ITEM_BAG_CLEAR, bagCellEmpties},
	{Cmd::ITEM_USE, itemIsUsed},
	{Cmd::ITEM_USE_UPTOUP, itemIsUsedUp},
	{Cmd::ITEM_BUY, itemIsBought},
	{Cmd::ITEM_SALE, itemIsSold},
	{Cmd::ITEM_BODY_TO_BAG, bodyToBag},
	{Cmd::ITEM_MON_TO_BAG, mountToBag},
	{Cmd::ITEM_BOX_TO_BAG, boxToBag},
	{Cmd::ITEM_BAG_TO_BOX, bagToBox},
};

} // namespace

std::span<const MessageRow> bagRows() { return rows; }

} // namespace vestarn

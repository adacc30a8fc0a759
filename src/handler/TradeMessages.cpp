/*
 * Carries a trade between two players from invitation to end, and the sale of items through the
 * auction. An invitation is accepted, refused or put to the player; then the panel opens, the
 * partner locks an offer and accepts, and the trade is done or cancelled. The own offer is kept in
 * `UnderWay` under `TRADE_OK`, apart from the panel, so it can be settled also when the panel is
 * gone. Purse and bag change only when the server reports a finished trade or an item put on sale.
 */
#include <algorithm>

#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "gamescreen/World.h"
#include "handler/Lists.h"
#include "handler/Messages.h"
#include "handler/Things.h"
#include "itempanels/Auction.h"
#include "itempanels/Bag.h"
#include "itempanels/TradePanel.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "panels/Invitations.h"
#include "panels/PanelState.h"
#include "shell/Dialogs.h"

/** What players give each other, and what they sell through the server. */
namespace vestarn {

namespace {

// Unlike a cell of the box, an offered item has neither a mark for an empty cell nor a lock flag.
// The level byte is there for certain types, or when `readThings` tries an unknown template with
// one.
Ref<Item> readOffered(myReader& in, int cell, bool maybeHasLevel)
{
	const auto item = make<Item>();
	item->typeUI = Item::UI_TRADE;
	item->indexUI = cell;
	item->template_ = ItemTemplates::orUnknown(in.readShort());
	if (item->isTypeBody() || item->isTypeNgocKham() || maybeHasLevel)
		item->upgrade = in.readByte();
	item->isExpires = in.readBoolean();
	item->quantity = pieces(in.readShort());
	return item;
}

ItemStands readAuctioned(myReader& in)
{
	const auto item = make<Item>();
	item->typeUI = Item::UI_AUCTION_BUY;
	item->itemId = in.readInt();
	ItemStands offer;
	offer.item = item;
	// The start is not in the message: it is the moment of arrival, in seconds of the client's
	// clock.
	offer.timeStart = static_cast<int>(Clock::steady() / 1000);
	offer.timeEnd = in.readInt();
	item->quantity = pieces(in.readUnsignedShort());
	offer.seller = in.readUTF();
	offer.price = in.readInt();
	// The template comes last here, after the seller and the price, so none of the earlier reads
	// can depend on the item's type.
	item->template_ = ItemTemplates::orUnknown(in.readShort());
	return offer;
}

void tradeInvitation(Message& msg)
{
	const int id = msg.reader().readInt();
	const Ref<Char> inviter = GameScr::findCharInMap(id);
	const std::string name = inviter ? inviter->cName : "";
	// Automatic acceptance is tested before blocking and so wins if both apply. It needs the
	// inviter to be on this map, as does the question to the player; blocking does not.
	if (inviter && MultiClientAutomation::shouldAutoAcceptTrade(name))
		Service::gI().acceptInviteTrade(id);
	else if (AdvancedAutoExtras::shouldBlockRequest(name))
		Service::gI().cancelInviteTrade();
	else if (inviter)
		Invitations::askToTrade(name, id);
}

void tradeOpens(Message& msg)
{
	const std::string partner = msg.reader().readUTF();
	GameScr::closeAllButLine();
	Panels::openOver<TradePanel>(partner);
}

void partnerLocksOffer(Message& msg)
{
	auto& in = msg.reader();
	// Coins and count are read in this order, and the items must be the rest of the message, since
	// `readThings` judges its reading by that.
	const int coins = in.readInt(), count = in.readByte();
	const auto items = readThings(in, count, readOffered);
	if (const auto trade = Panels::find<TradePanel>())
		trade->partnerLocks(coins, items);
}

void partnerAcceptsTrade(Message&)
{
	if (const auto trade = Panels::find<TradePanel>())
		trade->partnerAccepts();
}

/** Nobody gets anything, also after both have accepted: what was offered is free again. */
void tradeIsCancelled(Message&)
{
	// Comes before the check for the panel, so that the offer is released also when the panel has
	// been closed.
	UnderWay::forget(Cmd::TRADE_OK);
	if (!Panels::find<TradePanel>())
		return;
	Dialogs::endWait();
	GameScr::closeAllButLine();
}

/** What was offered leaves the bag, unless the server has put something else there already. */
void tradeIsDone(Message& msg)
{
	const int coins = msg.reader().readInt();
	// Taking the offer by its command gives the things to drop; without one the bag stays as it
	// is, but the coins are still set.
	if (const Ref<Question> offer = UnderWay::take(Cmd::TRADE_OK))
		std::ranges::for_each(offer->things, Bag::drop);
	if (const auto trade = Panels::find<TradePanel>())
		trade->completes();
	// The server tells the new total, not the difference, so it replaces the old one.
	OwnChar::items().xu = coins;
}

void itemIsOnSale(Message& msg)
{
	auto& in = msg.reader();
	CharItems& mine = OwnChar::items();
	const int cell = in.readUnsignedByte();
	// The coins are set and the wait is ended before the cell is checked, so both happen also for
	// a cell that is empty or outside the bag.
	mine.xu = in.readInt();
	Dialogs::endWait();
	if (!mine.bag.has(cell) || !mine.bag[cell])
		return;
	Bag::drop(mine.bag[cell]);
	GameScr::makeRoom();
	InfoMe::addInfo(mResources::SALE_INFO);
}

void auctionArrives(Message& msg)
{
	auto& in = msg.reader();
	// The page is a byte and the count a whole int. Each offer is then read in turn by
	// `readAuctioned`.
	const int page = in.readByte(), count = in.readInt();
	Auction::show(page, readList<ItemStands>(in, count, [&](int) { return readAuctioned(in); }));
}

constexpr MessageRow rows[] = {
	{Cmd::TRADE_INVITE, tradeInvitation},      {Cmd::OPEN_UI_TRADE, tradeOpens},
	{Cmd::TRADE_LOCK_ITEM, partnerLocksOffer}, {Cmd::TRADE_ACCEPT, partnerAcceptsTrade},
	{Cmd::TRADE_CANCEL, tradeIsCancelled},     {Cmd::TRADE_OK, tradeIsDone},
	{Cmd::SEND_ITEM_TO_AUCTION, itemIsOnSale}, {Cmd::LOAD_ITEM_AUCTION, auctionArrives},
};

} // namespace

std::span<const MessageRow> tradeRows() { return rows; }

} // namespace vestarn

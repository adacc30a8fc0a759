/*
 * Runs a trade between two players, each side going from open to locked to accepted. The own offer
 * is gathered in slots_ and mine_.coins, lock() sends it, and accept() confirms it once both sides
 * are fixed and a short wait is over. The partner's side changes when partnerLocks() and
 * partnerAccepts() are called with what the server tells. Cell indexes below `cells` belong to the
 * own offer and the next `cells` to the partner's, and selection, keys and colours all rely on
 * that split. UnderWay delays the lock while a request about an offered thing is still open.
 */
#include "itempanels/TradePanel.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/Info.h"
#include "gamescreen/MapEffects.h"
#include "itempanels/Bag.h"
#include "itempanels/UnderWay.h"
#include "net/Cmd.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

// Twelve cells give four rows. The count has to stay a multiple of the columns, as the division
// would drop a last row that isn't full.
constexpr int columns = 3, rows = TradePanel::cells / columns, size = 28;
constexpr int top = 46; // of the cells, below the names

std::int64_t nowInSeconds() { return Clock::steady() / 1000; }

} // namespace

TradePanel::TradePanel(std::string partner) : theirs_{.name = std::move(partner)}
{
	mine_.name = Char::getMyChar()->cName;
	slots_ = Slots(cells);
	UnderWay::forget(Cmd::TRADE_OK); // the last trade has ended somehow
}

/** The partner takes as long as it takes. */
void TradePanel::update()
{
	ItemPanel::update();
	UnderWay::keep(Cmd::TRADE_OK);
	if (mine_.stage == open) // a shop over it takes coins, too
		mine_.coins = std::clamp(mine_.coins, 0, std::max(0, OwnChar::items().xu));
	// A delayed lock is tried again in each step, after the clamp above, so it never sends more
	// coins than the purse holds now.
	if (isLockWanted_)
		lock();
}

Array<std::string> TradePanel::titles() const { return mResources::TITLETRADE; }
const Array<Ref<Item>>& TradePanel::items() const { return OwnChar::items().bag; }

/** The own offer on the left, the partner's on the right. */
MyVector<Grid> TradePanel::grids() const
{
	if (page == bag)
		return ItemPanel::grids();
	const Card frame = place();
	constexpr int w = columns * size + 1, h = rows * size + 1;
	const Grid mine{
		.place = {frame.x + 3, frame.y + top, w, h}, .count = cells, .columns = columns, .size = size};
	// The same shape moved to the right edge; its indexes run from 12 to 23.
	Grid theirs = mine;
	theirs.place.x = frame.x + frame.w - w - 2;
	theirs.first = cells;
	return {mine, theirs};
}

// Moves across the gap between the grids within the same row. Right from own cell 5 (row 1, last
// column) gives 12 + 5 - 2 = 15, the first cell of the partner's row 1; left from 15 gives 3 + 3 -
// 1 = 5 again.
int TradePanel::next(const Grid& grid, int dx, int dy) const
{
	if (page == bag)
		return ItemPanel::next(grid, dx, dy);
	const bool isMine = grid.first == 0;
	const int cell = selected - grid.first, column = cell % columns;
	if (dy < 0 && cell < columns)
		return titleRow;
	if (dy > 0 && cell + columns >= cells)
		return selected;
	if (dx > 0 && isMine && column == columns - 1)
		return cells + cell - column;
	if (dx < 0 && !isMine && column == 0)
		return cell + columns - 1;
	return grid.next(selected, dx, dy);
}

Ref<Shared> TradePanel::at(int index) const
{
	if (page == bag)
		return ItemPanel::at(index);
	if (index < 0 || index >= 2 * cells)
		return nullptr;
	return index < cells ? slots_.at(index) : theirItems_[index - cells];
}

// The list may be shorter than the grid: cells it doesn't have become empty, which also clears
// what was there. The wait starts here only if the own side has locked already; otherwise lock()
// starts it.
void TradePanel::partnerLocks(int coins, const Array<Ref<Item>>& items)
{
	theirs_.stage = locked;
	theirs_.coins = coins;
	partnerActedAt_ = Clock::steady();
	for (int cell = 0; cell < cells; cell++)
		theirItems_[cell] = items.has(cell) ? items[cell] : nullptr;
	startWaiting();
}

void TradePanel::partnerAccepts()
{
	theirs_.stage = accepted;
	partnerActedAt_ = Clock::steady();
	waitForEnd();
}

/** Once both offers are fixed there is time for a last look. */
void TradePanel::startWaiting()
{
	// Counted in whole seconds: when the second lock falls at 10.9 s, accepting is possible from
	// 15 s on, so the real wait lies between four and five seconds.
	constexpr int lastLook = 5;
	if (mine_.stage == locked && theirs_.stage == locked)
		acceptFrom_ = nowInSeconds() + lastLook;
}

void TradePanel::waitForEnd() const
{
	if (mine_.stage == accepted && theirs_.stage == accepted)
		InfoDlg::showWait();
}

int TradePanel::secondsToWait() const
{
	return static_cast<int>(std::max<std::int64_t>(0, acceptFrom_ - nowInSeconds()));
}

// The partner may have accepted already, so anything but open will do for that side. The stages
// must be tested as well as the time, because acceptFrom_ is 0 until both have locked and
// secondsToWait() then gives 0, too.
bool TradePanel::mayAccept() const
{
	return mine_.stage == locked && theirs_.stage != open && secondsToWait() == 0;
}

void TradePanel::receives(const std::string& item) { received_ += (received_.empty() ? "" : ", ") + item; }

void TradePanel::completes()
{
	const Char& me = *Char::getMyChar();
	// Set before close(), so that whatever runs on closing already finds the trade complete. The
	// panel must outlive close(), as received_ is read after it.
	isComplete_ = true;
	if (theirs_.coins > 0) {
		received_ += text(", ", theirs_.coins, " ", mResources::XU);
		MapEffects::startFlyText(text("+", theirs_.coins), me.cx, me.cy - me.ch - 10, 0, -2, mFont::ADDMONEY);
	}
	close();
	if (!received_.empty())
		InfoMe::addInfo(text(mResources::RECEIVE, " ", received_));
}

/** Also told after the end: the server then has nothing to cancel. Once accepted the end may be under way. */
void TradePanel::closed()
{
	InfoDlg::hide();
	// Forgetting the question frees the offered things for other requests. After accepting it
	// stays, so that a late answer still finds it.
	if (mine_.stage != accepted)
		UnderWay::forget(Cmd::TRADE_OK);
	Service::gI().cancelTrade();
}

Ref<Command> TradePanel::lockKey() { return make<Command>(mResources::LOCK1, this, &TradePanel::lock); }
Ref<Command> TradePanel::acceptKey() { return make<Command>(mResources::ACCEPT, this, &TradePanel::accept); }

/** The next step of the own side, once it may be taken. */
Ref<Command> TradePanel::stageKey()
{
	if (mine_.stage == open)
		return lockKey();
	return mayAccept() ? acceptKey() : nullptr;
}

Ref<Command> TradePanel::actionKey()
{
	const Ref<Item> item = chosen<Item>();
	if (page == bag) {
		// A locked offer is fixed, so the bag gives no key any more. Before that an empty cell of
		// the bag leads to the coins.
		if (mine_.stage != open)
			return nullptr;
		return item ? offerKey(item) : coinsKey();
	}
	if (selected >= cells)
		return nullptr;
	// An empty own cell, or any own cell after locking, leads to the next stage. A filled one in
	// an open offer gets a menu to take the thing back or to lock.
	if (!item || mine_.stage != open)
		return stageKey();
	// The menu keeps the item itself and not its cell, so it acts on the same thing even if the
	// selection moves meanwhile.
	return make<Command>(mResources::SELECT, this, [item](TradePanel& me) {
		const auto takeBack = [item](TradePanel& panel) { panel.takeBack(item); };
		GameCanvas::menu->startAt({make<Command>(mResources::MOVEOUT, &me, takeBack), me.lockKey()}, 3);
	});
}

Ref<Command> TradePanel::offerKey(const Ref<Item>& item)
{
	return make<Command>(mResources::SELECT, this, [item](TradePanel& me) {
		const auto offer = [item](TradePanel& panel) { panel.offer(item); };
		GameCanvas::menu->startAt({make<Command>(mResources::SELECT, &me, offer), me.coinsKey()}, 3);
	});
}

Ref<Command> TradePanel::coinsKey()
{
	return make<Command>(mResources::SENDMONEY, this, [](TradePanel& me) {
		// Worked out when it is called: with 1000 in the purse and 300 offered already, 700 are
		// left.
		const auto left = [panel = Weak<TradePanel>(self(&me))] {
			return OwnChar::items().xu - panel->mine_.coins;
		};
		Bag::askCoins(left, mResources::NOT_ENOUGH_COIN_IN1,
					  [panel = Weak<TradePanel>(self(&me))](int coins) {
						  // The offer may have been locked while the amount was typed, for
						  // instance by the delayed lock in update(). Amounts add up: 300 and then
						  // 200 make 500.
						  if (panel->mine_.stage == open)
							  panel->mine_.coins += coins;
					  });
	});
}

void TradePanel::offer(const Ref<Item>& item)
{
	// Tested again here, as the offer may have been locked or the thing may have left the bag
	// while the menu was open.
	if (mine_.stage != open || !Bag::has(item))
		return;
	if (item->isLock)
		GameCanvas::startOKDlg(mResources::ONLY_NO_LOCK);
	else if (!slots_.put(item))
		GameCanvas::startOKDlg(mResources::TRADE_FULL);
}

void TradePanel::takeBack(const Ref<Item>& item)
{
	for (int slot = 0; slot < cells && mine_.stage == open; slot++)
		if (slots_.at(slot) == item)
			slots_.empty(slot);
}

// Things are named to the server by their cells, so nothing is sent while another request holds
// one of them. Until then the stage stays open and the offer can still change; the next try reads
// the slots afresh.
void TradePanel::lock()
{
	if (mine_.stage != open)
		return;
	Array<Ref<Item>> offered(cells);
	// Empty slots stay in the list as null, for which UnderWay::has() gives false.
	for (int slot = 0; slot < cells; slot++)
		offered[slot] = slots_.at(slot);
	isLockWanted_ = std::ranges::any_of(offered, UnderWay::has);
	if (isLockWanted_)
		return;
	Service::gI().tradeItemLock(mine_.coins, offered);
	mine_.stage = locked;
	startWaiting();
}

void TradePanel::accept()
{
	if (!mayAccept())
		return;
	Service::gI().tradeAccept();
	mine_.stage = accepted;
	waitForEnd();
}

// The strip between the two grids: each side gives up 3 * 28 + 9 = 93 pixels, which leaves the
// frame's width less 186.
Card TradePanel::infoPlace() const
{
	if (page == bag)
		return ItemPanel::infoPlace();
	const Card frame = place();
	const int beside = columns * size + 9;
	return frame.part(beside, top - 2, frame.w - 2 * beside, rows * size + 4);
}

int TradePanel::emptyColor(int index) const
{
	constexpr int colors[] = {0x000000, 0x03382A, 0x0C4B3A};
	if (page == bag)
		return ItemPanel::emptyColor(index);
	// The stage is the index, so the colours must keep the order of the enum: open, locked,
	// accepted.
	return colors[index < cells ? mine_.stage : theirs_.stage];
}

/** Above the cells whose they are, below them the coins and how far that side is. */
void TradePanel::paintSide(mGraphics& g, const Side& side, const Card& place, bool isMine) const
{
	const auto line = [&](const Ref<mFont>& font, int dy, const std::string& words) {
		if (isMine)
			place.left(g, font, 0, dy, words);
		else
			place.right(g, font, 0, dy, words);
	};
	line(mFont::tahoma_7_yellow, -14, side.name);
	line(mFont::tahoma_7_white, place.h + 2,
		 text(MarroUtil::numberToString(side.coins), " ", mResources::XU));
	constexpr int arrow = 942, apart = 20;
	// The right side starts its steps 2 * 20 + 6 = 46 pixels before the edge of its grid, so that
	// the three numbers, 20 pixels apart, end near it.
	const Card steps{isMine ? place.x : place.x + place.w - 2 * apart - 6, place.y + place.h + 14};
	for (int step = open; step <= accepted; step++) {
		steps.left(g, step == side.stage ? mFont::tahoma_7_blue1 : mFont::tahoma_7_silver, step * apart, 0,
				   text(step + 1));
		if (step != accepted)
			SmallImage::drawSmallImage(g, arrow, steps.x + step * apart + 12, steps.y + 7,
									   mGraphics::TRANS_NONE, mGraphics::CENTRED);
	}
}

std::string TradePanel::hint() const
{
	if (mine_.stage == open)
		return mResources::TRADEHELP;
	// The same conditions as in mayAccept(), but with time still left; the hint counts it down.
	if (mine_.stage == locked && theirs_.stage != open && secondsToWait() > 0)
		return text(mResources::WAIT, " ", secondsToWait(), " ", mResources::SECOND);
	return "";
}

void TradePanel::paintFooter(mGraphics& g, const Card& frame) const
{
	// Shows what stays after the offer. The purse can fall below a locked offer, which update() no
	// longer clamps, so the result is kept from going below 0.
	if (page == bag)
		return paintMoney(g, frame, std::max(0, OwnChar::items().xu - mine_.coins));
	const auto shown = grids();
	paintSide(g, mine_, shown.elementAt(0).place, true);
	paintSide(g, theirs_, shown.elementAt(1).place, false);
	frame.centre(g, mFont::tahoma_7_white, frame.h - 15, hint());
}

} // namespace vestarn

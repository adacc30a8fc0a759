/*
 * Shows what others offer in the auction, a page at a time, and lets the player sort and buy. A
 * panel without a list asks for its page from update() and notes that in askedPages. The answer
 * arrives in Auction::show, which hands it to the open panel, or opens one unless the answer
 * belongs to a panel closed since. Cells are painted from offers_ but chosen from items_, so both
 * are always set together.
 */
#include "itempanels/Auction.h"

#include <algorithm>
#include <set>

#include "core/Clock.h"
#include "core/Text.h"
#include "core/Time.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "itempanels/ItemPanel.h"
#include "net/Service.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/Paint.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

constexpr int seller = 28; // the NPC whose menu asks for a page

/**
 * The pages that the panel has asked for: their answers don't open it again once it is closed, unless the
 * player has talked to somebody since.
 */
class AskedPages {
public:
	void add(int page)
	{
		const std::int64_t now = Clock::steady();
		// Pages whose answers never came would otherwise pile up and swallow a later list that the
		// player did ask for.
		if (now - askedAt_ >= patience)
			pages_.clear();
		pages_.insert(page);
		askedAt_ = now;
	}

	bool take(int page)
	{
		// Extraction stands first so that the page is crossed off even when the other conditions
		// fail. It removes a single entry: after two requests for page 2, two answers are still
		// recognised.
		return !pages_.extract(page).empty() && Clock::steady() - askedAt_ < patience &&
			   !ServerMenus::hasChosenSince(askedAt_);
	}

private:
	static constexpr std::int64_t patience = 15'000;
	std::multiset<int> pages_;
	// Far enough back that the first request counts as late even when the clock starts near zero.
	// In 64 bits the subtraction can't overflow.
	std::int64_t askedAt_ = INT32_MIN;
};
During<AskedPages> askedPages{thisLogin};

/** What others sell, a page for each kind. */
class AuctionPanel : public ItemPanel {
public:
	AuctionPanel() = default;
	AuctionPanel(int shownPage, const Array<ItemStands>& offers)
	{
		// With five titles, page 9 becomes 4. The list is set at once, so update() has nothing to
		// ask for.
		page = std::clamp(shownPage, 0, titles().length() - 1);
		show(offers);
	}

	void update() override
	{
		ItemPanel::update();
		// Missing and empty differ: a page without offers has a list of length 0 and is not asked
		// for again.
		if (!items_ && takeTurn(askedAt_)) {
			askedPages.add(page);
			Service::gI().menu(seller, 0, page);
		}
	}

	/** The player may have turned on since that page was asked for. */
	void show(int shownPage, const Array<ItemStands>& offers)
	{
		// While page 2 shows, an answer for page 1 is dropped. A number that fits no title is
		// shown on whatever page is open.
		if (shownPage == page || !titles().has(shownPage))
			show(offers);
	}

	const Array<ItemStands>& offers() const { return offers_; }

protected:
	Array<std::string> titles() const override { return mResources::MENUSTANDS; }
	const Array<Ref<Item>>& items() const override { return items_; }

	/** The page is asked for anew each time: goods come and go. */
	void pageChanged() override
	{
		ItemPanel::pageChanged();
		offers_ = {};
		items_ = {};
		askedAt_ = 0;
	}

	MyVector<Grid> grids() const override
	{
		const Card frame = place();
		// Five rows of 28 and a closing pixel make 141.
		return {{.place = {frame.x + 4, frame.y + 33, 168, 5 * rowHeight + 1},
				 .count = items_ ? items_.length() : 0,
				 .size = rowHeight}};
	}

	Ref<Shared> at(int index) const override { return items_.has(index) ? items_[index] : nullptr; }

	Ref<Command> actionKey() override
	{
		const Ref<Item> item = chosen<Item>();
		if (!item)
			return nullptr;
		// Both commands hold the item itself and not its index, which may mean another offer once
		// the list is sorted or replaced.
		return make<Command>(mResources::SELECT, this, [item](AuctionPanel& me) {
			const auto buy = [item](AuctionPanel& panel) { panel.askToBuy(*item); };
			GameCanvas::menu->startAt({make<Command>(mResources::SORT, &me, &AuctionPanel::openSortMenu),
									   make<Command>(mResources::BUY, &me, buy)},
									  3);
		});
	}

	void paintCell(mGraphics& g, const Card& cell, int index) const override;

	void paintFooter(mGraphics& g, const Card& frame) const override
	{
		// Nothing is written while the list is missing. With no selection the counter still begins
		// at 1, as in "1/12".
		if (items_ && items_.length() == 0)
			frame.part(3, 33, 172, 138).centre(g, mFont::tahoma_7_white, 7, mResources::EMPTY_INFO);
		else if (items_)
			frame.centre(g, mFont::tahoma_7_yellow, frame.h - 16,
						 text(std::max(selected, 0) + 1, "/", items_.length()));
	}

private:
	static constexpr int rowHeight = 28;

	/** What the list can be sorted by, first one way and then the other. */
	enum Order { byPrice, byName, byLevel };

	void show(const Array<ItemStands>& offers)
	{
		offers_ = offers;
		items_ = Array<Ref<Item>>(offers.length());
		std::ranges::transform(offers, items_.begin(), &ItemStands::item);
	}

	/** The question and its answer are about one offer, whatever the list holds by then. */
	void askToBuy(const Item& item) const
	{
		// Compared by address. Sorting keeps the same items and finds them again, while a list
		// from the server that brings new ones ends the matter without a question.
		const auto offer =
			std::ranges::find(offers_, &item, [](const auto& each) { return each.item.get(); });
		if (offer == offers_.end())
			return;
		GameCanvas::startYesNoDlg(
			mResources::replace(mResources::BUY_ASK, MarroUtil::numberToString(offer->price)),
			[id = item.itemId] { Service::gI().buyItemAuction(id); });
	}

	void openSortMenu()
	{
		MyVector<Ref<Command>> entries;
		const auto offer = [&](const std::string& caption, Order order) {
			entries.addElement(make<Command>(caption, this, [order](AuctionPanel& me) { me.sortBy(order); }));
		};
		offer(mResources::SORT_BY_PRICE, byPrice);
		offer(mResources::SORT_BY_NAME, byName);
		offer(mResources::SORT_BY_LEVEL, byLevel);
		GameCanvas::menu->startAt(entries, 3);
	}

	/** The highest price and level come first, and names from A to Z; once more turns it round. */
	void sortBy(Order order)
	{
		// Choosing price twice gives the lowest first, and a third time the highest again. Another
		// order always starts unturned.
		isTurned_ = order == order_ && !isTurned_;
		order_ = order;
		auto sorted = offers_;
		// Stable, so that equal offers keep their former order: by name and then by price leaves
		// those of one price sorted by name.
		const auto sort = [&](auto key, bool isFalling) {
			if (isFalling)
				std::ranges::stable_sort(sorted, std::ranges::greater{}, key);
			else
				std::ranges::stable_sort(sorted, std::ranges::less{}, key);
		};
		if (order == byPrice)
			sort(&ItemStands::price, !isTurned_);
		else if (order == byName)
			sort([](const ItemStands& each) { return each.item->template_->name; }, isTurned_);
		else
			sort([](const ItemStands& each) { return each.item->template_->level; }, !isTurned_);
		show(sorted);
		goTo(0);
	}

	Array<ItemStands> offers_;
	Array<Ref<Item>> items_; // theirs, in the same order; missing until the server has told
	int order_ = -1;
	bool isTurned_ = false;
	std::int64_t askedAt_ = 0;
};

void AuctionPanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	// The index is within range because grids() counts items_, which is as long as offers_.
	const ItemStands& offer = offers_[index];
	const bool isSelected = index == selected;
	cell.part(1, 2).paint(g, isSelected ? Paint::COLORLIGHT : Paint::COLORBACKGROUND,
						  isSelected ? 0xFFFFFF : 0xD49960);
	const Card icon = cell.part(3, 4, 21, 20);
	icon.paint(g, 0, isSelected ? 0xFFFFFF : 0xBB6611);
	paintIcon(g, icon, offer.item->template_->iconID);
	paintCount(g, icon, *offer.item);

	const auto& font = mFont::tahoma_7_white;
	constexpr int first = 3, second = 14;
	const Card words = cell.part(28, 0, 98, cell.h);
	// Only the first line of a wrapped name is shown, which cuts a long one to the width.
	words.left(g, font, 0, first, font->splitFontVector(offer.seller, words.w).elementAt(0));
	words.left(g, font, 0, second, text(MarroUtil::numberToString(offer.price), " ", mResources::XU));

	// In seconds, where timeEnd is a duration counted from timeStart. With 300 from second 1000,
	// at second 1250 there are 50 left, which is under a minute and shows words in place of a
	// time. Once it has run out the value is negative and shows the same words.
	const std::int64_t left = offer.timeEnd - (Clock::steady() / 1000 - offer.timeStart);
	const bool isNearEnd = left < 60;
	const auto& hurry = isNearEnd ? mFont::tahoma_7_blue1 : mFont::tahoma_7_green;
	const Card time = cell.part(cell.w - 42, 0, 40, cell.h);
	time.centre(g, hurry, first, isNearEnd ? mResources::NEAR : mResources::REMAIN);
	time.centre(g, hurry, second, isNearEnd ? mResources::DEADLINE : MarroUtil::getTime(left));
}

} // namespace

void Auction::open()
{
	if (!Panels::find<AuctionPanel>())
		Panels::open<AuctionPanel>();
}

void Auction::show(int page, const Array<ItemStands>& offers)
{
	// Taken before looking for the panel, so that an answer to an open one is crossed off too.
	// Left in, it would keep a later list from opening the auction.
	const bool isAsked = askedPages.take(page);
	if (const auto panel = Panels::find<AuctionPanel>())
		return panel->show(page, offers);
	if (isAsked)
		return;
	ServerMenus::endWish();
	Panels::open<AuctionPanel>(page, offers);
}

Ref<Item> Auction::item(int itemId)
{
	if (const auto panel = Panels::find<AuctionPanel>())
		for (const ItemStands& offer : panel->offers())
			if (offer.item->itemId == itemId)
				return offer.item;
	return nullptr;
}

} // namespace vestarn

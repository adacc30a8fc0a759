/*
 * Lets the player offer one item of the bag for a price. The bag page fills the single slot
 * through put(); the stand page shows that slot with the price field. The sale goes from the
 * action key or the menu to askToSell(), then through a yes-or-no question to the server. The item
 * stays in the bag meanwhile, so its presence is tested again just before sending.
 */
#include "chars/CharItems.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "front/TField.h"
#include "itempanels/Auction.h"
#include "itempanels/Bag.h"
#include "itempanels/ItemPanel.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

// The sale key appears only when the player owns this many xu; exactly 5000 is enough.
constexpr int fee = 5000;

/** Whoever puts a thing on the stand names its price; the other page is the bag. */
class SaleStand : public ItemPanel {
public:
	SaleStand() { slots_ = Slots(1); }

	void created()
	{
		// The price field must exist before ItemPanel::created(), which already runs a step of the
		// panel.
		const Card form = formPlace();
		price_ = make<TField>(form.x + form.w / 2 - 50, form.y + 98, 100, mScreen::ITEM_HEIGHT + 2);
		price_->setInputType(TField::INPUT_TYPE_NUMERIC);
		// Nine digits reach 999'999'999, which still fits an int.
		price_->setMaxTextLenght(9);
		ItemPanel::created();
	}

	Ref<TField> field() const override { return page == stand ? price_ : nullptr; }

protected:
	enum Page { stand, bag };

	Array<std::string> titles() const override { return mResources::TITLESTAND; }
	const Array<Ref<Item>>& items() const override { return OwnChar::items().bag; }

	MyVector<Grid> grids() const override
	{
		if (page == bag)
			return ItemPanel::grids();
		constexpr int size = 28;
		const Card form = formPlace();
		return {{.place = {form.x + (form.w - size) / 2, form.y + 36, size + 1, size + 1},
				 .count = 1,
				 .columns = 1,
				 .size = size}};
	}

	Ref<Shared> at(int index) const override
	{
		if (page == bag)
			return ItemPanel::at(index);
		// Read straight from the slot, because ItemPanel::at() leaves out what a panel holds.
		return index == 0 ? slots_.at(0) : nullptr;
	}

	Ref<Command> actionKey() override
	{
		const Ref<Item> item = chosen<Item>();
		if (page == bag)
			return item ? make<Command>(mResources::SELECT, this, [item](SaleStand& me) { me.put(item); })
						: nullptr;
		if (item)
			return make<Command>(mResources::SELECT, this, &SaleStand::openMenu);
		// Reached when the cell is not the chosen one, for instance while a price is typed. The
		// key then needs an item in the slot, a price of at least 1 and the fee.
		return slots_.at(0) && priceTyped() > 0 && canPay() ? saleKey() : nullptr;
	}

	void paintFooter(mGraphics& g, const Card& frame) const override
	{
		if (page == bag)
			return ItemPanel::paintFooter(g, frame);
		const Card form = formPlace();
		form.centre(g, mFont::tahoma_7_white, 14, mResources::ITEM_SELL);
		form.centre(g, mFont::tahoma_7_white, 80, mResources::MONEY_SELL);
		const auto& font = canPay() ? mFont::tahoma_7_white : mFont::tahoma_7_red;
		frame.centre(g, font, frame.h - 26, mResources::SALENEED);
		frame.centre(g, font, frame.h - 14, mResources::SALETAX);
	}

private:
	/** As large as the bag on the other page. */
	Card formPlace() const { return place().part(3, 32, 168, 140); }

	static bool canPay() { return OwnChar::items().xu >= fee; }
	// Text that holds no number counts as 0, which the callers treat as no price.
	int priceTyped() const { return numberIn(price_->getText()).value_or(0); }
	Ref<Command> saleKey() { return make<Command>(mResources::SALE, this, &SaleStand::askToSell); }

	void put(const Ref<Item>& item)
	{
		// A locked or expiring item is refused with a message, one that has left the bag is passed
		// over silently. An accepted one replaces what lay in the slot.
		if (item->isLock || item->isExpires)
			GameCanvas::startOKDlg(mResources::ONLY_NO_EXPIRE);
		else if (Bag::has(item))
			slots_.put(0, item);
	}

	void openMenu()
	{
		MyVector<Ref<Command>> entries;
		entries.addElement(
			make<Command>(mResources::MOVEOUT, this, [](SaleStand& me) { me.slots_.empty(0); }));
		if (canPay())
			entries.addElement(saleKey());
		GameCanvas::menu->startAt(entries, 3);
	}

	void askToSell()
	{
		const Ref<Item> item = slots_.at(0);
		const int price = priceTyped();
		// The menu offers the sale without looking at the price, so it is tested here.
		if (price < 1)
			return GameCanvas::startOKDlg(mResources::INVALID_NUM);
		GameCanvas::startYesNoDlg(mResources::replace(mResources::SALE_ASK, MarroUtil::numberToString(price)),
								  [item, price] {
									  // Item and price are those the question was asked about,
									  // whatever the slot and the field hold by now.
									  if (!Bag::has(item))
										  return;
									  GameCanvas::startWaitDlg();
									  Service::gI().sendToSaleItem(item, price);
								  });
	}

	Ref<TField> price_;
};

} // namespace

void Auction::openStand() { Panels::open<SaleStand>(); }

} // namespace vestarn

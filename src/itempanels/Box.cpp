/*
 * Moves things and coins between the storage box and the bag. The page that shows decides which
 * array is listed and which way the soft keys move things. No cell is changed here: the keys lead
 * to requests through Service, and the panel shows whatever the own character's arrays hold. With
 * a title from the server, sorting and coins are not offered, and taking out bears the caption
 * that came with it.
 */
#include "itempanels/Box.h"

#include "chars/CharItems.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "itempanels/Bag.h"
#include "itempanels/ItemPanel.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

/** The storage box, and on its other page the bag. */
class BoxPanel : public ItemPanel {
public:
	BoxPanel(const std::string& title, std::string action) : action_(std::move(action))
	{
		serversTitle = title;
	}

	// The box array is null until it has been filled, so an open panel goes on asking for it;
	// takeTurn with askedAt_ decides in which updates.
	void update() override
	{
		ItemPanel::update();
		if (!OwnChar::items().box && takeTurn(askedAt_))
			Service::gI().requestItem(Item::UI_BOX);
	}

protected:
	enum Page { box, bag };

	Array<std::string> titles() const override { return mResources::TITLEBOX; }

	const Array<Ref<Item>>& items() const override
	{
		const CharItems& mine = OwnChar::items();
		return page == box ? mine.box : mine.bag;
	}

	/** One for what is selected; on an empty cell to sort, and on the title for the coins too. */
	Ref<Command> actionKey() override
	{
		if (const Ref<Item> item = chosen<Item>())
			return page == box ? takeOutKey(item) : putInKey(item);
		if (!serversTitle.empty() || !items())
			return nullptr;
		const Ref<Command> sort = sortKey();
		if (!isTitleSelected())
			return sort;
		return make<Command>(mResources::MENU, [entries = MyVector{sort, coinsKey()}] {
			GameCanvas::menu->startAt(entries, 3);
		});
	}

	void paintFooter(mGraphics& g, const Card& frame) const override
	{
		if (page == bag)
			return ItemPanel::paintFooter(g, frame);
		if (items())
			frame.centre(
				g, mFont::tahoma_7_white, frame.h - 18,
				text(mResources::XUINBAG, ": ", MarroUtil::numberToString(OwnChar::items().xuInBox)));
	}

private:
	Ref<Command> takeOutKey(const Ref<Item>& item) const
	{
		return make<Command>(serversTitle.empty() ? mResources::GETOUT : action_, [item] {
			// The key keeps the thing, not its cell. When it is pressed the cell may be gone or
			// hold something else, and the number alone would then take out the wrong thing.
			const auto& cells = OwnChar::items().box;
			if (cells.has(item->indexUI) && cells[item->indexUI] == item)
				Service::gI().itemBoxToBag(item->indexUI);
		});
	}

	static Ref<Command> putInKey(const Ref<Item>& item)
	{
		return make<Command>(mResources::GETIN, [item] {
			if (Bag::has(item))
				Service::gI().itemBagToBox(item->indexUI);
		});
	}

	Ref<Command> sortKey() const
	{
		return page == bag ? Bag::sortKey()
						   : make<Command>(mResources::SORT, [] { Service::gI().boxSort(); });
	}

	// The page on which the key is made sets the direction: from the box coins are drawn on
	// xuInBox, from the bag on xu.
	Ref<Command> coinsKey() const
	{
		if (page == box)
			return make<Command>(mResources::GETOUTMONEY, [] {
				Bag::askCoins([] { return OwnChar::items().xuInBox; }, mResources::NOT_ENOUGH_COIN_OUT,
							  [](int coins) { Service::gI().boxCoinOut(coins); });
			});
		return make<Command>(mResources::GETINMONEY, [] {
			Bag::askCoins([] { return OwnChar::items().xu; }, mResources::NOT_ENOUGH_COIN_IN,
						  [](int coins) { Service::gI().boxCoinIn(coins); });
		});
	}

	const std::string action_;
	std::int64_t askedAt_ = 0;
};

} // namespace

void Box::open(const std::string& svTitle, const std::string& svAction)
{
	Panels::open<BoxPanel>(svTitle, svAction);
}

bool Box::isOpen() { return bool(Panels::find<BoxPanel>()); }

} // namespace vestarn

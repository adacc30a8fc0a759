/*
 * Sells the goods of many shops through one panel, whose pages come from a row of a table. The
 * constructor picks the row and the page by panel type, and shownType() turns the current page
 * back into a type. items() reads the list of that type from the shared goods, or from the
 * player's bag. While a list is missing, update() asks the server for it.
 */
#include "itempanels/ShopPanel.h"

#include <algorithm>
#include <array>

#include "chars/CharItems.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/Screen.h"
#include "itempanels/Bag.h"
#include "net/Service.h"
#include "shell/Canvas.h"

namespace vestarn {

/** The panel type of the goods behind each title. */
struct ShopPanel::Shop {
	const mResources::Texts& titles;
	// A shorter row is filled up with zeros, which is why shopOf() turns type 0 away.
	std::array<int, 4> pages;
};

namespace {

constexpr int bag = Item::UI_BAG;

// The pages of a row stand in the order of its titles. A type is looked up in the first row that
// has it, so apart from the bag it belongs in one row only.
const ShopPanel::Shop shops[] = {
	{mResources::TITLEWEAPON, {Item::UI_WEAPON, bag}},
	{mResources::TITLESTACK, {Item::UI_STACK, bag}},
	{mResources::TITLESTACKLOCK, {Item::UI_STACK_LOCK, bag}},
	{mResources::TITLEGROCERY, {Item::UI_GROCERY, bag}},
	{mResources::TITLEGROCERYLOCK, {Item::UI_GROCERY_LOCK, bag}},
	{mResources::TITLEDAYCHUYEN, {Item::UI_LIEN, bag}},
	{mResources::TITLENHAN, {Item::UI_NHAN, bag}},
	{mResources::TITLENGOCBOI, {Item::UI_NGOCBOI, bag}},
	{mResources::TITLEPHU, {Item::UI_PHU, bag}},
	{mResources::TITLECLOTHE, {Item::UI_NONNAM, bag}},
	{mResources::TITLECLOTHE, {Item::UI_NONNU, bag}},
	{mResources::TITLECLOTHE, {Item::UI_AONAM, bag}},
	{mResources::TITLECLOTHE, {Item::UI_AONU, bag}},
	{mResources::TITLECLOTHE, {Item::UI_GANGTAYNAM, bag}},
	{mResources::TITLECLOTHE, {Item::UI_GANGTAYNU, bag}},
	{mResources::TITLECLOTHE, {Item::UI_QUANNAM, bag}},
	{mResources::TITLEQUAN, {Item::UI_QUANNU, bag}},
	{mResources::TITLECLOTHE, {Item::UI_GIAYNAM, bag}},
	{mResources::TITLECLOTHE, {Item::UI_GIAYNU, bag}},
	{mResources::TITLESTORE, {Item::UI_STORE, Item::UI_BOOK, Item::UI_FASHION, Item::UI_CLANSHOP}},
	{mResources::TITLEELITESHOP, {Item::UI_ELITES}},
	{mResources::TITLEONLINESHOP, {Item::UI_SHOP_ONLINE}},
};

/** Which page shows the goods of a type, or -1. */
int pageOf(const ShopPanel::Shop& shop, int typeUI)
{
	const auto page = std::ranges::find(shop.pages, typeUI);
	return page == shop.pages.end() ? -1 : static_cast<int>(page - shop.pages.begin());
}

const ShopPanel::Shop* shopOf(int typeUI)
{
	const auto shop =
		std::ranges::find_if(shops, [=](const auto& each) { return pageOf(each, typeUI) >= 0; });
	// The bag is a page of many rows and so names no shop, and 0 is only the filler of short rows.
	return typeUI == bag || typeUI == 0 || shop == std::end(shops) ? nullptr : shop;
}

/** The server may have sent the list again since the key was offered. */
bool isStillSold(const Item& item)
{
	// Compares the templates, not the objects, so the same kind of item in the same place of a
	// newer list still counts.
	const auto& goods = GameScr::gI().goods.get(item.typeUI);
	return goods.has(item.indexUI) && goods[item.indexUI] && goods[item.indexUI]->template_ == item.template_;
}

void buy(const Item& item, int quantity)
{
	if (isStillSold(item))
		Service::gI().buyItem(item.typeUI, item.indexUI, quantity);
}

void openBuyMenu(const Ref<Item>& item)
{
	// The quantity is typed later, so buy() looks at the goods only then and does nothing when
	// they have changed.
	const auto several = [=] { Bag::askQuantity([=](int quantity) { buy(*item, quantity); }); };
	GameCanvas::menu->startToSpend(
		{make<Command>(mResources::BUY, [=] { buy(*item, 1); }), make<Command>(mResources::BUYS, several)},
		3);
}

} // namespace

bool ShopPanel::isShop(int typeUI) { return shopOf(typeUI); }

// Only for types that isShop() accepts, since the row found is used without a test. The row lies
// in a constant table and outlives the panel.
ShopPanel::ShopPanel(int typeUI, std::string title) : shop_(*shopOf(typeUI))
{
	page = pageOf(shop_, typeUI);
	serversTitle = std::move(title);
}

Array<std::string> ShopPanel::titles() const { return shop_.titles; }

int ShopPanel::shownType() const
{
	const int type = shop_.pages[page];
	// This shop has its own title but shows the goods of UI_FASHION; the list and the request must
	// both use that type.
	return type == Item::UI_SHOP_ONLINE ? Item::UI_FASHION : type;
}

const Array<Ref<Item>>& ShopPanel::items() const
{
	const int type = shownType();
	return type == bag ? OwnChar::items().bag : GameScr::gI().goods.get(type);
}

void ShopPanel::update()
{
	ItemPanel::update();
	// takeTurn() spaces the requests out, as this runs again and again until the list is there.
	if (shownType() != bag && !items() && takeTurn(askedAt_))
		Service::gI().requestItem(shownType());
}

void ShopPanel::pageChanged()
{
	ItemPanel::pageChanged();
	// Back to the initial value, so the new page does not wait out the interval of the old one.
	askedAt_ = 0;
	// Without its list, items() is missing again and update() asks for a new one. No page of this
	// row is the bag.
	if (shop_.pages[0] == Item::UI_STORE)
		GameScr::gI().goods.remove(shownType()); // what is sold there changes
}

Ref<Command> ShopPanel::actionKey()
{
	const Ref<Item> item = chosen<Item>();
	if (shownType() != bag)
		return item ? make<Command>(mResources::BUY, [=] { openBuyMenu(item); }) : nullptr;
	return item ? Bag::saleKey(item) : Bag::sortKey();
}

} // namespace vestarn

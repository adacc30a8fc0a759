/*
 * Lists, describes, sells and buys back items, and shows the contents of the box. A shop is known
 * by its panel number, which also decides the currency, and a ware by its index in goodsOf.
 * showGoods sends those indices, and describe and buy take them back, so all three must build the
 * list in the same way. Panels for the bag, the box and worn gear lead to the hero's own stacks
 * instead.
 */
#include "practice/Crafts.h"
#include "practice/Play.h"

#include <algorithm>
#include <numeric>

/** Shops, the box's contents, and what an item is worth. */
namespace practice {

namespace {

constexpr int boxPanel = 4, bagPanel = 3, wornPanel = 5, tradePanel = 30;

// Keeps the order of the shop table; a panel without rows gives an empty list, which buy answers
// as sold out.
std::vector<const ItemRow*> goodsOf(int panel)
{
	std::vector<const ItemRow*> goods;
	for (const ShopRow& row : shopRows())
		if (row.panel == panel)
			goods.push_back(item(row.item));
	return goods;
}

/** What is paid with follows from the shop. */
struct Price {
	int xu = 0, yen = 0, luong = 0;

	Price operator*(int quantity) const { return {xu * quantity, yen * quantity, luong * quantity}; }
};

constexpr int clanShop = 34; ///< where coins are the clan's

constexpr int treasures = 35;

/** What is bought for kin stays with its owner. */
bool sellsForKin(int panel)
{
	constexpr int lockedPotions = 7, lockedFood = 9;
	return panel == lockedPotions || panel == lockedFood;
}

Price priceOf(int panel, const ItemRow& item)
{
	constexpr int fashion = 32, coinsForGold = 1000;
	if (sellsForKin(panel))
		return {.yen = item.price};
	// A thousand coins make one luong, rounded down but at least 1: a price of 2500 costs 2, and
	// one of 300 costs 1.
	if (panel == fashion || panel == treasures)
		return {.luong = std::max(1, item.price / coinsForGold)};
	return {.xu = item.price};
}

void showBox(Realm& realm, const Figure& figure)
{
	Out out(code::OPEN_UI_BOX);
	out.i(figure.hero->xuInBox);
	writeCells(out, figure.hero->box, isWearableOrGem);
	realm.tell(figure, std::move(out));
}

void showGoods(Realm& realm, Figure& figure, In& in)
{
	const int panel = in.b();
	if (panel == boxPanel)
		return showBox(realm, figure);
	const auto goods = goodsOf(panel);
	std::vector<int> order(goods.size());
	std::iota(order.begin(), order.end(), 0);
	// Only the order of display is sorted. With prices 300 and 100 the client gets index 1 first
	// and then 0, and still names each ware by its place in goodsOf.
	std::ranges::stable_sort(order, {},
							 [&](int index) { return goods[static_cast<std::size_t>(index)]->price; });
	Out out(code::OPEN_UI_SHOP);
	out.b(panel).b(static_cast<int>(goods.size()));
	for (const int index : order)
		out.b(index).s(goods[static_cast<std::size_t>(index)]->id);
	realm.tell(figure, std::move(out));
}

// Null for an index out of range, an empty cell or another panel. The pointer leads into the
// hero's own cells, so use it before they change.
const Stack* ownStack(const Hero& hero, int panel, std::size_t index)
{
	const auto pick = [&](const auto& cells) {
		return index < cells.size() && !cells[index].empty() ? &cells[index] : nullptr;
	};
	switch (panel) {
	case bagPanel: return pick(hero.bag);
	case boxPanel: return pick(hero.box);
	case wornPanel: return pick(hero.worn);
	default: return nullptr;
	}
}

/** In the offer of the one whom the player trades with. */
const Stack* offeredTo(Realm& realm, const Figure& figure, std::size_t index)
{
	// The player's deal only names the partner; the stack comes from the partner's offer.
	const auto mine = realm.deals.find(figure.id);
	if (mine == realm.deals.end())
		return nullptr;
	const auto& offer = realm.deals[mine->second.with].offer;
	return index < offer.size() ? &offer[index].second : nullptr;
}

void describe(Realm& realm, Figure& figure, In& in)
{
	const int panel = in.b();
	const std::size_t index = in.ub();
	Out out(code::REQUEST_ITEM_INFO);
	out.b(panel).b(static_cast<int>(index)).l(-1);
	constexpr int clanPanel = 39;
	const Stack* own = panel == tradePanel  ? offeredTo(realm, figure, index)
					   : panel == clanPanel ? clanStack(realm, *figure.hero, index)
											: ownStack(*figure.hero, panel, index);
	// What a player holds is described with half its price, the sum that sell pays for one piece;
	// a ware is described with its full price.
	if (own) {
		out.i(own->row().price / 2);
		writeOptions(out, *own);
	} else if (const auto goods = goodsOf(panel); index < goods.size()) {
		if (const Price price = priceOf(panel, *goods[index]); panel != treasures) // their own texts name it
			out.i(price.xu).i(price.yen).i(price.luong);
		writeOptions(out, {goods[index]->id, 1});
	} else {
		return;
	}
	realm.tell(figure, std::move(out));
}

void describeWorn(Realm& realm, Figure& figure, In& in)
{
	const Figure* other = realm.figure(in.i());
	const std::size_t slot = in.ub();
	const Stack* stack = other ? ownStack(*other->hero, wornPanel, slot) : nullptr;
	if (!stack)
		return;
	Out out(code::REQUEST_ITEM_PLAYER);
	out.b(static_cast<int>(slot)).l(-1).i(stack->row().price / 2);
	writeOptions(out, *stack);
	realm.tell(figure, std::move(out));
}

/** A quantity is only sent when it is more than one. */
int quantityIn(In& in) { return in.left() >= 2 ? in.s() : 1; }

void buy(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	const int panel = in.b();
	const auto goods = goodsOf(panel);
	const std::size_t index = in.ub();
	const int quantity = quantityIn(in);
	if (index >= goods.size() || quantity < 1)
		return dialog(realm, figure, "Món này đã hết hàng.");
	constexpr int mostAtOnce = 9999;
	// The quantity is cut before it is multiplied, and the next check still refuses an order above
	// the limit.
	Price price = priceOf(panel, *goods[index]) * std::min(quantity, mostAtOnce);
	// In the clan's shop the coins move out of the price, so that the check and the payment below
	// ask the buyer for 0 xu.
	const int fromClan = panel == clanShop ? std::exchange(price.xu, 0) : 0;
	if (quantity > mostAtOnce || price.xu > hero.xu || price.yen > hero.yen || price.luong > hero.luong)
		return dialog(realm, figure, "Bạn không đủ tiền.");
	const ItemRow& wanted = *goods[index];
	const bool isLocked = sellsForKin(panel);
	// A stacking item needs one cell that takes the whole quantity. Others need an empty cell for
	// each piece: three of them need three.
	const bool fits = wanted.stacks ? cellFor(hero.bag, {wanted.id, quantity, 0, isLocked}) >= 0
									: quantity <= std::ranges::count_if(hero.bag, &Stack::empty);
	if (!fits)
		return dialog(realm, figure, "Hành trang đã đầy.");
	// Asked after the buyer's money and the room in the bag, so that no later check can refuse
	// what the clan has agreed to.
	if (fromClan > 0 && !clanPays(realm, figure, fromClan))
		return;
	for (int piece = 0; piece < (wanted.stacks ? 1 : quantity); ++piece)
		give(realm, figure, {wanted.id, wanted.stacks ? quantity : 1, 0, isLocked});
	hero.xu -= price.xu;
	hero.yen -= price.yen;
	hero.spendGold(price.luong);
	realm.tell(figure, Out(code::ITEM_BUY).i(hero.xu).i(hero.yen).i(hero.luong));
	questProgress(realm, figure, Buy, wanted.id);
}

void sell(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	const std::size_t cell = in.ub();
	const int quantity = quantityIn(in);
	if (cell >= hero.bag.size() || hero.bag[cell].empty() || quantity < 1 ||
		quantity > hero.bag[cell].quantity)
		return dialog(realm, figure, "Không bán được.");
	Stack& stack = hero.bag[cell];
	// Halved for each piece before multiplying: three pieces at 15 bring 7 * 3 = 21. It comes
	// before the stack may be cleared, since the price is read from it.
	hero.yen += stack.row().price / 2 * quantity;
	stack.quantity -= quantity;
	if (stack.quantity == 0)
		stack = {};
	realm.tell(figure, Out(code::ITEM_SALE).b(static_cast<int>(cell)).i(hero.yen).s(quantity));
}

constexpr PlayRow rows[] = {
	{code::REQUEST_ITEM, showGoods},
	{code::REQUEST_ITEM_INFO, describe},
	{code::REQUEST_ITEM_PLAYER, describeWorn},
	{code::ITEM_BUY, buy},
	{code::ITEM_SALE, sell},
};

} // namespace

std::string describe(const ItemRow& row)
{
	const std::string text(row.description);
	const auto goods = goodsOf(treasures);
	// Compares addresses, so the row must be the one in the item table; a copy would get its text
	// without the price.
	if (std::ranges::find(goods, &row) == goods.end())
		return text;
	return text + " Giá " + std::to_string(priceOf(treasures, row).luong) + " lượng.";
}

/** Wearables, mounts and gems end with their element and what they give. */
void writeOptions(Out& out, const Stack& stack)
{
	// Other items get no bytes at all here, not even the leading 0.
	if (!hasUpgrade(stack.row()))
		return;
	out.b(0);
	if (const int option = stack.givenOption(); option >= 0)
		out.b(option).i(powerOf({stack.item, 1, stack.upgrade, false, stack.refined, option}, option));
	for (const auto& [option, value] : craftOptions(stack))
		out.b(option).i(value);
}

std::span<const PlayRow> marketRows() { return rows; }

} // namespace practice

/*
 * Answers two client messages, one for crafting and one for the player market. workshop() first
 * carries out what was asked on the player's kept stock of four materials, then lists the recipes
 * and the upgradable things in the bag as they stand afterwards. market() either just opens its
 * window or, after an offer has been taken back if asked, sums up the realm's sales by kind and
 * adds the player's own offers. A refusal shows a dialog, and the list still follows it.
 * workshopRows() hands out both handlers by message code.
 */
#include "practice/Features.h"

#include <algorithm>

/** The workshop, where things are made and taken apart, and the board of the player market. */
namespace practice {

namespace {

using Materials = std::array<std::int64_t, 4>;

// The four costs match the four amounts of Workshop::stock by position, so both must keep the same
// order.
struct Recipe {
	int item;
	Materials cost;
	int level, yen;
};

constexpr Recipe recipes[] = {
	{12, {4, 0, 1, 0}, 1, 200},  {32, {2, 2, 0, 0}, 1, 100},   {33, {3, 1, 0, 0}, 1, 150},
	{25, {10, 2, 4, 1}, 5, 900}, {39, {6, 6, 6, 6}, 20, 5000},
};

struct Workshop {
	static constexpr auto name = "workshop";
	void each(auto& kept) { kept(stock); }

	Materials stock{};
};

void writeMaterials(Out& out, const Materials& materials)
{
	for (const std::int64_t amount : materials)
		out.l(amount);
}

bool canMake(const Hero& hero, const Materials& stock, const Recipe& recipe)
{
	// With less_equal, equal() asks whether each cost is at most the amount at the same place in
	// the stock: {4, 0, 1, 0} passes against {4, 9, 1, 0} and fails against {3, 9, 9, 9}.
	return hero.level() >= recipe.level && hero.yen >= recipe.yen &&
		   std::ranges::equal(recipe.cost, stock, std::less_equal());
}

/** Better things give more. */
Materials remainsOf(const Stack& stack) { return {1 + stack.row().level / 5, stack.upgrade, 1, 0}; }

void make(Realm& realm, Figure& figure, Materials& stock, std::size_t id)
{
	// A negative id from the client has become a huge size_t by now, so this one comparison turns
	// it away too.
	if (id >= std::size(recipes) || !canMake(*figure.hero, stock, recipes[id]))
		return dialog(realm, figure, "Bạn chưa đủ nguyên liệu.");
	// The thing is given before anything is paid, so a refusal here costs neither materials nor
	// yen.
	if (!give(realm, figure, Stack{.item = recipes[id].item, .quantity = 1, .locked = true}))
		return dialog(realm, figure, "Hành trang đã đầy.");
	for (std::size_t i = 0; i < stock.size(); ++i)
		stock[i] -= recipes[id].cost[i];
	figure.hero->yen -= recipes[id].yen;
	sendMoney(realm, figure);
}

void takeApart(Realm& realm, Figure& figure, Materials& stock, std::size_t cell)
{
	const Cells& bag = figure.hero->bag;
	if (cell >= bag.size() || bag[cell].empty() || !hasUpgrade(bag[cell].row()) || bag[cell].locked)
		return dialog(realm, figure, "Không thể tái chế món này.");
	// Worked out while the thing still lies in its cell: level 20 at upgrade 3 yields {5, 3, 1,
	// 0}.
	const Materials remains = remainsOf(bag[cell]);
	for (std::size_t i = 0; i < stock.size(); ++i)
		stock[i] += remains[i];
	take(realm, figure, static_cast<int>(cell), 1);
}

void workshop(Realm& realm, Figure& figure, In& in)
{
	const Hero& hero = *figure.hero;
	Materials& stock = realm.memory<Workshop>(figure).stock;
	switch (in.b()) {
	case 1: make(realm, figure, stock, static_cast<std::size_t>(in.i())); break;
	case 2: takeApart(realm, figure, stock, in.ub()); break;
	}
	Out out(code::MARRO_CRAFTING);
	out.b(0);
	writeMaterials(out, stock);
	out.s(static_cast<int>(std::size(recipes)));
	int id = 0;
	for (const Recipe& recipe : recipes) {
		const ItemRow& made = *item(recipe.item);
		// The running id is the index into recipes, which make() expects back with action 1.
		out.i(id++).U(made.name).i(made.id).U(made.name).s(made.icon).i(1).b(0).U("Mọi phái").s(recipe.level);
		writeMaterials(out, recipe.cost);
		out.l(recipe.yen).l(0).i(0).z(canMake(hero, stock, recipe));
	}
	std::vector<std::size_t> cells;
	for (std::size_t cell = 0; cell < hero.bag.size(); ++cell)
		if (!hero.bag[cell].empty() && hasUpgrade(hero.bag[cell].row()))
			cells.push_back(cell);
	out.s(static_cast<int>(cells.size()));
	for (const std::size_t cell : cells) {
		const Stack& stack = hero.bag[cell];
		out.b(static_cast<int>(cell)).i(stack.item).U(stack.row().name).s(stack.row().icon);
		out.s(stack.row().level).b(stack.upgrade).z(stack.locked);
		writeMaterials(out, remainsOf(stack));
	}
	realm.tell(figure, std::move(out));
}

// --- The market board ---

/** What has been paid for one kind of thing. */
struct PriceRow {
	int count = 0, least = 0, most = 0;
	// Three prices of 999,999,999 would already overflow 32 bits.
	std::int64_t sum = 0;

	void add(int price)
	{
		// The first price has to replace the starting 0, which min() would otherwise keep for
		// good.
		least = count == 0 ? price : std::min(least, price);
		most = std::max(most, price);
		sum += price;
		++count;
	}
};

void market(Realm& realm, Figure& figure, In& in)
{
	constexpr int auctionPanel = 37, highestPrice = 999'999'999; // as many digits as clients let one type
	const int action = in.b();
	if (action == 1)
		return realm.tell(figure, Out(code::OPEN_UI).b(auctionPanel));
	if (action == 2 && !takeBack(realm, figure, in.i()))
		dialog(realm, figure, "Hành trang đã đầy.");
	std::map<std::pair<int, int>, PriceRow> paid; // by item and upgrade
	for (const Sale& sale : realm.sales)
		paid[{sale.item, sale.upgrade}].add(sale.price);
	Out out(code::MARRO_MARKET);
	out.b(0).l(1).l(highestPrice).s(static_cast<int>(paid.size()));
	for (const auto& [kind, row] : paid) {
		out.i(kind.first).U(item(kind.first)->name).b(kind.second).b(0).i(row.count);
		// Rows come into being only through add(), so count is at least 1 here. Prices of 50 and
		// 30 show as 40, 30 and 50.
		out.l(row.sum / row.count).l(row.least).l(row.most);
	}
	const auto& mine = figure.hero->offers;
	out.s(static_cast<int>(mine.size()));
	for (const Offer& offer : mine) {
		const ItemRow& row = offer.stack.row();
		out.i(offer.id).i(row.id).U(row.name).s(row.icon).b(offer.stack.upgrade);
		out.l(offer.price).i(secondsLeft(realm, offer));
	}
	realm.tell(figure, std::move(out));
}

constexpr PlayRow rows[] = {
	{code::MARRO_CRAFTING, workshop},
	{code::MARRO_MARKET, market},
};

} // namespace

std::span<const PlayRow> workshopRows() { return rows; }

} // namespace practice

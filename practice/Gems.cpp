/*
 * Serves two requests of the client: work on a gem, which workOnGem() passes on to one of four
 * handlers, and handing over monster loot for yen. The handlers read cell numbers from the
 * message, look the stacks up through CellsOnBench, change them in place and answer with a result
 * code. craftOptions() builds the options shown for a stack from the same price and fault
 * functions that the handlers use, so what is shown and what is charged stay equal.
 */
#include "practice/Bench.h"
#include "practice/Crafts.h"

#include <algorithm>

/** Gems at the workbench, and what is handed over for quests. */
namespace practice {

namespace {

struct GemLevel {
	int needed, given;
};
constexpr GemLevel gemLevels[] = {
#define ROW(...) {__VA_ARGS__},
#include "practice/data/gem-levels.inc"
#undef ROW
};
// Growth stops at this level, so the `needed` of the last row is never spent; its `given` still
// counts when such a gem is fed to another.
constexpr int highestGem = static_cast<int>(std::size(gemLevels)) - 1;

int priceOfInlay(const Stack& gem) { return upgradePrice(Wearable::Weapon, gem.upgrade); }
int priceOfRemoval(const Stack& equipment) { return 1000 * (equipment.gemLevel + 1); }
// The price rises with the cube of the level: level 3 costs 5000 * 27 = 135000.
int priceOfCut(const Stack& gem) { return 5000 * gem.upgrade * gem.upgrade * gem.upgrade; }

/** What a gem takes away from whoever wears it; each cut makes it smaller. */
int faultOf(const Stack& gem) { return std::max(0, 5 * (gem.upgrade + 1) - 5 * gem.cuts); }

void refuse(Realm& realm, const Figure& figure) { dialog(realm, figure, "Không làm được với món này."); }
void refusePoor(Realm& realm, const Figure& figure) { dialog(realm, figure, "Bạn không đủ tiền."); }

void answer(Realm& realm, const Figure& figure, int result)
{
	realm.tell(figure, withPurse(std::move(Out(code::NGOCKHAM).b(result)), *figure.hero));
}

/** It is answered like an upgrade. The gem is gone either way. */
void inlay(Realm& realm, Figure& figure, In& in)
{
	constexpr int set = 5, lost = 6;
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	// The order of these two reads is that of the message: equipment first, then the gem. It also
	// fixes their places on the bench, 0 and 1, on which the calls with 2 and 1 below rely.
	Stack *equipment = bench.take(in.ub()), *gem = bench.take(in.ub());
	if (!equipment || !gem || !bench.takeAll(in) || gem->row().type != Gem || equipment->row().type > Charm ||
		equipment->gem >= 0)
		return refuse(realm, figure);
	if (!pay(hero, priceOfInlay(*gem)))
		return refusePoor(realm, figure);
	// Crystals lie from place 2 on. If they are worth 30 where 60 are needed, the chance is 30 *
	// 100 / 60 = 50, unless bestChance() for this level is lower. More crystals than needed can't
	// lift it over that limit.
	const int chance = std::min(bestChance(gem->upgrade), bench.crystalWorthFrom(2) * 100 /
															  crystalsNeeded(Wearable::Weapon, gem->upgrade));
	const bool isGood = works(realm, chance);
	if (isGood) {
		equipment->gem = gem->item;
		equipment->gemLevel = gem->upgrade;
	}
	equipment->locked = true;
	// Place 0, the equipment, stays; the gem and the crystals go, whether it worked or not. The
	// gem's item and level must have been copied before this.
	bench.useUpFrom(1);
	realm.tell(figure,
			   withPurse(std::move(Out(code::UPGRADE).b(isGood ? set : lost)), hero).b(equipment->upgrade));
}

void grow(Realm& realm, Figure& figure, In& in)
{
	constexpr int grown = 1;
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	Stack* gem = bench.take(in.ub());
	// The count includes the gem that grows, so 2 means that there is at least one to feed it
	// with.
	if (!gem || gem->row().type != Gem || gem->upgrade >= highestGem || !bench.takeAll(in) ||
		bench.count() < 2)
		return refuse(realm, figure);
	for (const int cell : bench.from(1)) {
		const Stack& fed = hero.bag[static_cast<std::size_t>(cell)];
		if (fed.row().type != Gem)
			return refuse(realm, figure);
		gem->experience += gemLevels[std::min(fed.upgrade, highestGem)].given;
	}
	// One feeding can bring several levels. If the next two need 100 and 200, an experience of 350
	// raises the gem twice and leaves 50. The subtraction uses the row of the old level, as the
	// index is taken before the increment.
	while (gem->upgrade < highestGem && gem->experience >= gemLevels[gem->upgrade].needed)
		gem->experience -= gemLevels[gem->upgrade++].needed;
	gem->locked = true;
	bench.useUpFrom(1);
	realm.tell(figure, withPurse(std::move(Out(code::NGOCKHAM).b(grown)), hero).b(gem->upgrade));
}

void cut(Realm& realm, Figure& figure, In& in)
{
	constexpr int done = 2;
	Hero& hero = *figure.hero;
	Stack* gem = CellsOnBench(realm, figure).take(in.ub());
	// A gem takes one cut more than its level: at level 3 the fault is 20 uncut and 0 after four
	// cuts, and then there is nothing left to cut.
	if (!gem || gem->row().type != Gem || faultOf(*gem) == 0)
		return refuse(realm, figure);
	if (hero.xu < priceOfCut(*gem))
		return refusePoor(realm, figure);
	hero.xu -= priceOfCut(*gem);
	++gem->cuts;
	answer(realm, figure, done);
}

void remove(Realm& realm, Figure& figure, In& in)
{
	constexpr int done = 3;
	Stack* equipment = CellsOnBench(realm, figure).take(in.ub());
	if (!equipment || equipment->gem < 0)
		return dialog(realm, figure, "Trang bị này không có ngọc.");
	if (figure.hero->yen < priceOfRemoval(*equipment))
		return refusePoor(realm, figure);
	// Finding room for the gem can fail, so it comes before the payment and before the equipment
	// loses the gem. What returns is a new locked stack with the item and level only.
	if (!give(realm, figure, {equipment->gem, 1, equipment->gemLevel, true}))
		return dialog(realm, figure, "Hành trang đã đầy.");
	figure.hero->yen -= priceOfRemoval(*equipment);
	equipment->gem = -1;
	answer(realm, figure, done);
}

void workOnGem(Realm& realm, Figure& figure, In& in)
{
	// The index is the kind number in the message, so the order of this list is part of the
	// protocol.
	void (*const kinds[])(Realm&, Figure&, In&) = {inlay, grow, cut, remove};
	const int kind = in.b();
	if (kind >= 0 && kind < std::ssize(kinds))
		kinds[kind](realm, figure, in);
	else
		refuse(realm, figure);
}

/** The village takes what beasts have left, and pays for it. */
void handOver(Realm& realm, Figure& figure, In& in)
{
	constexpr int done = 0, refused = 1;
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	const auto isWanted = [&](int cell) {
		return hero.bag[static_cast<std::size_t>(cell)].row().type == Meat;
	};
	// The empty bench needs its own test, because all_of() is true for no cells at all.
	if (!bench.takeAll(in) || bench.count() == 0 || !std::ranges::all_of(bench.from(0), isWanted)) {
		realm.tell(figure, Out(code::GIAODO).b(refused));
		return dialog(realm, figure, "Làng chỉ cần những gì quái vật để lại.");
	}
	// The pay is reckoned while the stacks still lie in the bag: 3 pieces at a price of 20 bring
	// 60 yen. Only then may they be taken away.
	for (const int cell : bench.from(0)) {
		const Stack& stack = hero.bag[static_cast<std::size_t>(cell)];
		hero.yen += stack.row().price * stack.quantity;
	}
	bench.takeAwayFrom(0);
	sendMoney(realm, figure);
	realm.tell(figure, Out(code::GIAODO).b(done));
}

constexpr PlayRow rows[] = {{code::NGOCKHAM, workOnGem}, {code::GIAODO, handOver}};

} // namespace

std::vector<OptionValue> craftOptions(const Stack& stack)
{
	enum Option { Refined = 85, Experience = 104, RemovalPrice = 122, InlayPrice = 123, Fault = 125 };
	if (stack.row().type == Gem)
		return {{Fault, faultOf(stack)}, {Experience, stack.experience}, {InlayPrice, priceOfInlay(stack)}};
	std::vector<OptionValue> options;
	if (stack.row().type <= Charm && stack.row().level >= 10)
		options.push_back({Refined, stack.refined});
	if (stack.gem >= 0) {
		// The gem is looked at as a stack of its own, so that powerOf() gives its share without
		// that of the equipment around it.
		const Stack gem{stack.gem, 1, stack.gemLevel};
		options.push_back({gem.givenOption(), powerOf(gem, gem.givenOption())});
		options.push_back({RemovalPrice, priceOfRemoval(stack)});
	}
	return options;
}

std::span<const PlayRow> gemRows() { return rows; }

} // namespace practice

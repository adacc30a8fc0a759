/*
 * Answers the workbench messages: melting crystals, raising equipment, splitting or moving its
 * upgrades, refining, and changing its option. Each handler is found by its message code in the
 * table that craftRows returns. It puts the cells named by the client on a CellsOnBench in the
 * order of the message, so position 0 is the equipment or the first material, and later steps
 * address the rest by position. Checks come first, then payment, then the draw of luck, then the
 * change to the bag and the answer. A refusal is a dialog and ends the handler.
 */
#include "practice/Crafts.h"

#include "practice/Bench.h"

#include <algorithm>
#include <array>

/** Crystals and equipment at the workbench. */
namespace practice {

namespace {

// A refined essence becomes the next number: 455 gives 456 and 456 gives 457. With 457 the row
// ends, so it is refused as material.
constexpr int refusedEssence = 457, commonEssence = 455, rareEssence = 456, transferStone = 454;

// The row at index n leads from refinement n to n + 1, so the order of the data rows matters and
// their number is the highest refinement.
struct Refinement {
	int chance, kin, stones, stone;
};
constexpr Refinement refinements[] = {
#define ROW(...) {__VA_ARGS__},
#include "practice/data/refinements.inc"
#undef ROW
};

void refuse(Realm& realm, const Figure& figure) { dialog(realm, figure, "Không chế tác được."); }
void refusePoor(Realm& realm, const Figure& figure) { dialog(realm, figure, "Bạn không đủ tiền."); }

/** What has to do with its element is for better equipment. */
std::optional<Wearable> wearable(const Stack& stack)
{
	// Upgrading asks kindOf directly, so this limit of level 10 holds for splitting, converting
	// and refining only.
	return stack.row().level < 10 ? std::nullopt : kindOf(stack.row());
}

// Level 19 stops at 4 and level 20 at 8. The top value 16 is the last index of the client's lists,
// which have upgradeLevels = 17 entries.
int highestUpgrade(const ItemRow& row)
{
	return row.level < 20 ? 4 : row.level < 40 ? 8 : row.level < 50 ? 12 : row.level < 60 ? 14 : 16;
}

/** With the same numbers as the client's own forecast. */
int melted(int worth)
{
	// Finds the smallest crystal worth at least as much as the material, or the last kind if none
	// is. A worth of 5 passes crystals 0 (1) and 1 (4) and stops at 2 (16); a worth of exactly 4
	// stops at 1.
	int crystal = 0;
	while (crystal < crystalKinds - 1 && crystalWorth(crystal) < worth)
		++crystal;
	return crystal;
}

// At least two crystals are needed, so their worth is above 1 and the result is at least crystal
// 1. A failure can then always give result - 1.
void melt(Realm& realm, Figure& figure, In& in, bool forCoins)
{
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	bool hasLocked = !forCoins;
	if (!bench.takeAll(in) || bench.count() < 2)
		return refuse(realm, figure);
	for (const int cell : bench.from(0)) {
		const Stack& stack = hero.bag[static_cast<std::size_t>(cell)];
		// A crystal's item number is also its kind. The last kind, 11, can't be melted because
		// there is nothing above it.
		if (stack.row().type != Crystal || stack.item >= crystalKinds - 1)
			return refuse(realm, figure);
		hasLocked |= stack.locked;
	}
	const int worth = bench.crystalWorthFrom(0), result = melted(worth), price = crystalPrice(result);
	if (forCoins && hero.xu < price)
		return refusePoor(realm, figure);
	if (forCoins)
		hero.xu -= price;
	else if (!pay(hero, price))
		return refusePoor(realm, figure);
	// Five crystals 0 are worth 5 towards crystal 2, which is worth 16: the chance is 500 / 16 =
	// 31, the price 50 << 2 = 200, and a failure leaves crystal 1.
	const bool isBetter = works(realm, worth * 100 / crystalWorth(result));
	// The result goes where the first crystal lay, so the cell is noted before the bench uses up
	// its contents and written only afterwards.
	const int cell = bench.cell(0);
	bench.useUpFrom(0);
	Stack& made = hero.bag[static_cast<std::size_t>(cell)];
	made = {isBetter ? result : result - 1, 1, 0, hasLocked};
	Out out(forCoins ? code::UPPEARL : code::UPPEARL_LOCK);
	out.b(isBetter).b(cell).s(made.item).z(made.locked).z(false);
	if (!forCoins)
		out.i(hero.yen);
	realm.tell(figure, std::move(out.i(hero.xu)));
}

void meltForCoins(Realm& realm, Figure& figure, In& in) { melt(realm, figure, in, true); }
void meltForKin(Realm& realm, Figure& figure, In& in) { melt(realm, figure, in, false); }

/** Without protection a failure costs a level. */
void upgrade(Realm& realm, Figure& figure, In& in)
{
	constexpr int success = 1, failure = 0;
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	const bool isCareful = in.z();
	Stack* equipment = bench.take(in.ub());
	// The equipment is taken before the crystals, which is why the material starts at position 1
	// in everything below.
	if (!equipment || !bench.takeAll(in) || !kindOf(equipment->row()) ||
		equipment->upgrade >= highestUpgrade(equipment->row()))
		return refuse(realm, figure);
	const Wearable kind = *kindOf(equipment->row());
	const int level = equipment->upgrade, gold = isCareful ? goldForCare(level) : 0;
	// Gold is compared before pay is called, because pay takes the money as it answers. The other
	// way round, somebody short of gold would lose the price and still be refused.
	if (hero.luong < gold || !pay(hero, upgradePrice(kind, level)))
		return refusePoor(realm, figure);
	hero.spendGold(gold);
	// A weapon at level 2 needs 5 * 27 = 135. Material worth 64 gives 6400 / 135 = 47, below the
	// cap of 90; care raises that to 47 * 3 / 2 = 70.
	const int chance =
		std::min(bestChance(level), bench.crystalWorthFrom(1) * 100 / crystalsNeeded(kind, level));
	// One protecting item is enough. It has to be looked for before useUpFrom, which spends it
	// along with the crystals whatever the outcome.
	const bool isProtected = std::ranges::any_of(bench.from(1), [&](int cell) {
		return hero.bag[static_cast<std::size_t>(cell)].row().type == Protection;
	});
	const bool isGood = works(realm, isCareful ? chance * 3 / 2 : chance);
	if (isGood)
		++equipment->upgrade;
	else if (!isProtected)
		equipment->upgrade = std::max(0, level - 1);
	// Equipment is locked by the attempt itself, also by a failed one.
	equipment->locked = true;
	bench.useUpFrom(1);
	realm.tell(
		figure,
		withPurse(std::move(Out(code::UPGRADE).b(isGood ? success : failure)), hero).b(equipment->upgrade));
}

void splitEquipment(Realm& realm, Figure& figure, In& in)
{
	constexpr std::size_t mostCrystals = 24;
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	Stack* equipment = bench.take(in.ub());
	if (!equipment || !wearable(*equipment) || equipment->upgrade == 0)
		return refuse(realm, figure);
	// Half of what all levels so far needed comes back. Clothes at 2 took 4 + 32 = 36, so 18 is
	// left to share out: one crystal 2 (16) and two crystals 0.
	int worth = 0;
	for (int level = 0; level < equipment->upgrade; ++level)
		worth += crystalsNeeded(*wearable(*equipment), level);
	worth /= 2;
	std::vector<int> crystals;
	// The largest crystals go first, which keeps the number of cells low. If the limit of 24 is
	// reached, the rest of the worth is dropped, and that is the small change.
	for (int crystal = crystalKinds - 1; crystal >= 0; --crystal)
		for (; worth >= crystalWorth(crystal) && crystals.size() < mostCrystals;
			 worth -= crystalWorth(crystal))
			crystals.push_back(crystal);
	// Room for all crystals is checked before the equipment loses its upgrade, so a full bag costs
	// nothing.
	if (std::ranges::count_if(hero.bag, &Stack::empty) < std::ssize(crystals))
		return dialog(realm, figure, "Hành trang đã đầy.");
	equipment->upgrade = 0;
	Out out(code::SPLIT);
	out.b(static_cast<int>(crystals.size()));
	for (const int crystal : crystals) {
		// Each crystal is stored before the next search, so the cell just filled is no longer
		// found as empty.
		const auto free = std::ranges::find_if(hero.bag, &Stack::empty);
		*free = {crystal, 1, 0, equipment->locked};
		out.b(static_cast<int>(free - hero.bag.begin())).s(crystal);
	}
	realm.tell(figure, std::move(out));
}

void convert(Realm& realm, Figure& figure, In& in)
{
	constexpr std::array stones{269, 270, 271};
	CellsOnBench bench(realm, figure);
	Stack *from = bench.take(in.ub()), *to = bench.take(in.ub()), *stone = bench.take(in.ub());
	// Only the giver is tested with wearable: the receiver has the same type and at least the same
	// level, so it passes as well. The receiver must be at 0 and able to hold the whole upgrade.
	if (!from || !to || !stone || std::ranges::find(stones, stone->item) == stones.end() ||
		from->row().type != to->row().type || from->row().level > to->row().level || !wearable(*from) ||
		from->upgrade == 0 || to->upgrade > 0 || from->upgrade > highestUpgrade(to->row()))
		return dialog(realm, figure, "Hai trang bị này không chuyển hoá được.");
	// As the receiver was at 0, the swap also resets the giver.
	std::swap(from->upgrade, to->upgrade);
	from->locked = to->locked = true;
	realm.tell(figure,
			   Out(code::CONVERT_UPGRADE).b(bench.cell(0)).b(from->upgrade).b(bench.cell(1)).b(to->upgrade));
	take(realm, figure, bench.cell(2), 1);
}

/** Nine essences, or three with the crystal that goes with them. The bag's own messages are the answer. */
void refineEssences(Realm& realm, Figure& figure, In& in)
{
	constexpr int chance = 80, highCrystals = 10;
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	if (!bench.takeAll(in) || bench.count() == 0)
		return refuse(realm, figure);
	const auto itemIn = [&](int cell) { return hero.bag[static_cast<std::size_t>(cell)].item; };
	const int first = itemIn(bench.cell(0));
	// A crystal 10 or 11 in the first cell announces the short recipe; the essences then begin at
	// position 1.
	const bool hasCrystal = first >= highCrystals && first < crystalKinds;
	// The last cell holds an essence in both recipes. If a crystal lies there alone, its number
	// falls outside the range of essences and is refused.
	const int essence = itemIn(bench.from(0).back());
	const auto essences = bench.from(hasCrystal ? 1 : 0);
	// Crystal 10 goes with essence 455 and crystal 11 with 456, so both differences must be equal.
	const bool isSound = essence >= commonEssence && essence < refusedEssence &&
						 essences.size() == (hasCrystal ? 3U : 9U) &&
						 (!hasCrystal || first - highCrystals == essence - commonEssence) &&
						 std::ranges::all_of(essences, [&](int cell) { return itemIn(cell) == essence; });
	if (!isSound)
		return refuse(realm, figure);
	// All material goes before the draw, and one essence comes back either way: nine of 455 become
	// one 456 or one 455.
	bench.takeAwayFrom(0);
	const bool isGood = works(realm, chance);
	give(realm, figure, {isGood ? essence + 1 : essence, 1});
	if (!isGood)
		dialog(realm, figure, "Luyện thất bại, bạn nhận lại một tinh thạch.");
}

void refine(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	Stack* equipment = bench.take(in.ub());
	// The refinement reached is the index of the next row, so equipment past the last row is
	// refused before the table is read.
	if (!equipment || !bench.takeAll(in) || !wearable(*equipment) ||
		equipment->refined >= static_cast<int>(std::size(refinements)))
		return refuse(realm, figure);
	const Refinement& next = refinements[equipment->refined];
	const auto stones = bench.from(1);
	if (std::ssize(stones) != next.stones || !std::ranges::all_of(stones, [&](int cell) {
			return hero.bag[static_cast<std::size_t>(cell)].item == next.stone;
		}))
		return dialog(realm, figure, "Số tinh thạch không đúng.");
	if (hero.yen < next.kin)
		return refusePoor(realm, figure);
	hero.yen -= next.kin;
	// The equipment pointer is used again below, so taking the stones away must not move the other
	// cells of the bag.
	bench.takeAwayFrom(1);
	sendMoney(realm, figure);
	const bool isGood = works(realm, next.chance);
	// Adds 1 or 0. A failure costs the stones and the yen but no refinement.
	equipment->refined += isGood;
	notice(realm, figure, isGood ? "Tinh luyện thành công." : "Tinh luyện thất bại.");
}

void transfer(Realm& realm, Figure& figure, In& in)
{
	constexpr int stonesNeeded = 20, leastUpgrade = 12;
	constexpr std::array options{6, 7, 8};
	Hero& hero = *figure.hero;
	CellsOnBench bench(realm, figure);
	Stack* equipment = bench.take(in.ub());
	const auto isStone = [&](int cell) {
		return hero.bag[static_cast<std::size_t>(cell)].item == transferStone;
	};
	if (!equipment || !bench.takeAll(in) || equipment->upgrade < leastUpgrade ||
		bench.count() != 1 + stonesNeeded || !std::ranges::all_of(bench.from(1), isStone))
		return refuse(realm, figure);
	// The options go round: 6 becomes 7, 7 becomes 8, and 8 has place 3, which wraps to 6.
	// Equipment with none of them gets place 0 and so also 6.
	const auto now = std::ranges::find(options, equipment->givenOption());
	const auto place = now == options.end() ? 0 : now - options.begin() + 1;
	equipment->option = options[static_cast<std::size_t>(place) % options.size()];
	bench.takeAwayFrom(1);
	realm.tell(figure, Out(code::DOI_OPTION).b(bench.cell(0)).b(equipment->upgrade));
}

constexpr PlayRow rows[] = {
	{code::UPPEARL, meltForCoins}, {code::UPPEARL_LOCK, meltForKin}, {code::UPGRADE, upgrade},
	{code::SPLIT, splitEquipment}, {code::CONVERT_UPGRADE, convert}, {code::LUYEN_THACH, refineEssences},
	{code::TINH_LUYEN, refine},    {code::DOI_OPTION, transfer},
};

} // namespace

std::optional<Wearable> kindOf(const ItemRow& row)
{
	// The weapon is picked out before the test for even and odd, which would otherwise count it as
	// clothes or adornment.
	if (row.type > Charm)
		return std::nullopt;
	return row.type == Weapon  ? Wearable::Weapon
		   : row.type % 2 == 0 ? Wearable::Clothes
							   : Wearable::Adornment;
}

std::span<const PlayRow> craftRows() { return rows; }

} // namespace practice

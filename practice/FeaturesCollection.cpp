/*
 * Answers one request with the whole collection screen: the kinds owned, the tier they reach and
 * the sets. Owned ids are gathered from the bag and the worn things at each request and are not
 * removed again. Sets go by what is worn now, and setBonus turns that into gains without looking
 * at the collection.
 */
#include "practice/Features.h"

#include <algorithm>

/** What a character has owned, and what wearing it in sets gives. */
namespace practice {

namespace {

struct Collection {
	static constexpr auto name = "collection";
	void each(auto& kept) { kept(owned, isAuraShown); }

	std::set<int> owned;
	bool isAuraShown = true;
};

struct Set {
	std::string_view name;
	std::array<int, 6> items;
	int color;
};

constexpr Set sets[] = {
	{"Bộ Lữ Khách", {32, 28, 29, 33, 34, 12}, 0x4CBBD2},
	{"Bộ Dạ Hành", {39, 140, 141, 33, 142, 25}, 0x9B73D2},
};

// The tiers must stand in rising order of pieces, because tierOf counts those reached and setBonus
// takes the last of them by that count.
struct Tier {
	int pieces;
	Gains gains;
};
constexpr Tier tiers[] = {{2, {100, 0, 0, 0, 0}}, {4, {250, 125, 0, 2, 0}}, {6, {500, 300, 150, 5, 10}}};

constexpr int milestones[] = {5, 12, 25};

// Relies on the order of ItemType: only types that stand before HpPotion count.
bool isCollected(const ItemRow& item) { return hasUpgrade(item) && item.type < HpPotion; }

/** 1 weapons, 2 clothes, 3 jewellery, 4 the rest. */
int groupOf(const ItemRow& item)
{
	constexpr ItemType clothes[] = {Hat, Shirt, Gloves, Trousers, Shoes};
	constexpr ItemType jewellery[] = {Necklace, Ring, Pendant, Charm};
	const auto isOne = [&](const auto& types) {
		return std::ranges::find(types, item.type) != std::end(types);
	};
	return item.type == Weapon ? 1 : isOne(clothes) ? 2 : isOne(jewellery) ? 3 : 4;
}

/** The second set only waits. */
bool isWorn(const Hero& hero, int item)
{
	return std::ranges::count(std::span(hero.worn).first(wornSlots), item, &Stack::item) > 0;
}

int piecesWorn(const Hero& hero, const Set& set)
{
	return static_cast<int>(std::ranges::count_if(set.items, [&](int item) { return isWorn(hero, item); }));
}

int tierOf(int pieces)
{
	// 5 pieces reach the tiers for 2 and 4 and give 2; a single piece gives 0.
	return static_cast<int>(
		std::ranges::count_if(tiers, [=](const Tier& tier) { return pieces >= tier.pieces; }));
}

void writeSet(Out& out, const Hero& hero, const Set& set)
{
	const int worn = piecesWorn(hero, set);
	out.s(1).U(set.name).b(10).b(worn).b(tierOf(worn)).b(1).i(set.color);
	out.b(static_cast<int>(set.items.size()));
	for (const int id : set.items)
		out.s(id).b(item(id)->type).z(isWorn(hero, id));
	out.b(static_cast<int>(std::size(tiers)));
	for (const Tier& tier : tiers) {
		out.b(tier.pieces);
		tier.gains.write(out);
		out.z(true);
	}
}

void collection(Realm& realm, Figure& figure, In& in)
{
	const Hero& hero = *figure.hero;
	auto& [owned, isAuraShown] = realm.memory<Collection>(figure);
	const bool isSwitched = in.b() == 1;
	isAuraShown ^= isSwitched;
	// owned may also take in ids that are not collected. The count below goes by wanted, so they
	// do not matter.
	for (const Stack& stack : hero.bag)
		owned.insert(stack.item);
	for (const Stack& stack : hero.worn)
		owned.insert(stack.item);

	std::vector<const ItemRow*> wanted;
	for (const ItemRow& row : itemRows())
		if (isCollected(row))
			wanted.push_back(&row);
	const auto count = static_cast<int>(
		std::ranges::count_if(wanted, [&](const ItemRow* row) { return owned.contains(row->id); }));
	// Finds the first milestone still ahead, whose position gives the tier. With 12 kinds, 5 and
	// 12 are passed and 25 is at index 2, so the tier is 3; with 25 kinds none is left and it is
	// 4.
	const auto next = std::ranges::find_if(milestones, [=](int needed) { return needed > count; });
	const int tier = 1 + static_cast<int>(next - std::begin(milestones));

	Out out(code::MARRO_EQUIPMENT_COLLECTION);
	out.b(0).z(true).z(isAuraShown).s(count).s(static_cast<int>(wanted.size()));
	out.z(next != std::end(milestones));
	if (next != std::end(milestones))
		out.U("Nhà sưu tập").s(*next);
	out.b(tier).b(1).i(0x4CBBD2).s(static_cast<int>(wanted.size()));
	for (const ItemRow* row : wanted)
		out.s(row->id).b(groupOf(*row)).b(row->type == Weapon ? 1 : 0).z(owned.contains(row->id));
	out.b(static_cast<int>(std::size(sets)));
	for (const Set& set : sets)
		writeSet(out, hero, set);
	realm.tell(figure, std::move(out));
	if (isSwitched)
		realm.tellAll(
			*figure.place,
			Out(code::MARRO_EQUIPMENT_COLLECTION).b(1).i(figure.id).z(isAuraShown).b(tier).b(1).i(0x4CBBD2));
}

constexpr PlayRow rows[] = {{code::MARRO_EQUIPMENT_COLLECTION, collection}};

} // namespace

/** The highest tier that is reached counts. */
int setBonus(const Hero& hero, Bonus bonus)
{
	// The tiers of one set do not add up, but the sets do: four pieces of one and two of the other
	// give tiers[1] plus tiers[0]. Item 33 belongs to both sets and counts in each.
	int sum = 0;
	for (const Set& set : sets)
		if (const int reached = tierOf(piecesWorn(hero, set)); reached > 0)
			sum += tiers[reached - 1].gains.of(bonus);
	return sum;
}

std::span<const PlayRow> collectionRows() { return rows; }

} // namespace practice

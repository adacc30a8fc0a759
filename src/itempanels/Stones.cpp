/*
 * Works out what upgrades cost and how likely they are, from tables in GameScr. The kind of
 * equipment picks the pair of tables, and its present upgrade is the row for the next step.
 */
#include "itempanels/Stones.h"

#include <algorithm>

#include "data/Item.h"
#include "gamescreen/GameTables.h"

namespace vestarn::Stones {

namespace {

struct Tables {
	const Array<int>& needed;
	const Array<int>& coins;
};

Tables tablesFor(const Item& equipment)
{
	// Static, because the result holds references that must outlive this call.
	static const Array<int> none;
	if (equipment.isTypeClothe())
		return {GameScr::upClothe, GameScr::coinUpClothes};
	if (equipment.isTypeAdorn())
		return {GameScr::upAdorn, GameScr::coinUpAdorns};
	if (equipment.isTypeWeapon())
		return {GameScr::upWeapon, GameScr::coinUpWeapons};
	return {none, none};
}

} // namespace

// A row outside the table counts as 0, which also covers tables not yet filled.
int entry(const Array<int>& table, int index) { return table.has(index) ? table[index] : 0; }

std::int64_t worth(const Array<Ref<Item>>& items)
{
	std::int64_t sum = 0;
	for (const Ref<Item>& item : items)
		if (item && item->isTypeCrystal())
			sum += entry(GameScr::crystals, item->template_->id);
	return sum;
}

int percent(std::int64_t worth, int needed)
{
	// Rounded down and not capped at 100: 150 of 200 gives 75, 300 of 200 gives 150.
	return needed > 0 ? static_cast<int>(std::clamp<std::int64_t>(worth * 100 / needed, 0, INT32_MAX)) : 0;
}

Upgrade nextUpgrade(const Item& equipment)
{
	const Tables tables = tablesFor(equipment);
	return {entry(tables.needed, equipment.upgrade), entry(tables.coins, equipment.upgrade)};
}

std::int64_t spentOn(const Item& equipment)
{
	const Array<int>& needed = tablesFor(equipment).needed;
	std::int64_t sum = 0;
	// Upgrade 3 adds rows 0, 1 and 2; row 3 is the step still to come.
	for (int level = 0; level < equipment.upgrade; level++)
		sum += entry(needed, level);
	return sum;
}

int chance(int percent, int level, bool isCareful)
{
	// The cap comes before the bonus: 80 percent under a cap of 50 shows 50, or 75 when careful.
	const int shown = std::min(percent, entry(GameScr::maxPercents, level));
	return std::min(100, isCareful ? shown + shown / 2 : shown);
}

} // namespace vestarn::Stones

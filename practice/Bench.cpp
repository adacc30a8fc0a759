/*
 * Gathers the bag cells that a client names for one craft and works on them by their place in the
 * list. An empty, unknown or repeated cell is refused before it enters, so later steps index the
 * bag unchecked. The free functions settle luck and price.
 */
#include "practice/Bench.h"

#include "practice/Crafts.h"

#include <algorithm>

namespace practice {

Stack* CellsOnBench::take(int cell)
{
	const bool isThere = cell >= 0 && cell < static_cast<int>(hero_.bag.size());
	if (!isThere || hero_.bag[static_cast<std::size_t>(cell)].empty() ||
		std::ranges::find(cells_, cell) != cells_.end())
		return nullptr;
	cells_.push_back(cell);
	return &hero_.bag[static_cast<std::size_t>(cell)];
}

bool CellsOnBench::takeAll(In& in)
{
	while (in.left() > 0)
		if (!take(in.ub()))
			return false;
	return true;
}

int CellsOnBench::crystalWorthFrom(std::size_t first) const
{
	// Only crystals count, so other things may lie among the cells.
	int worth = 0;
	for (const int cell : from(first))
		if (const Stack& stack = hero_.bag[static_cast<std::size_t>(cell)]; stack.row().type == Crystal)
			worth += crystalWorth(stack.item);
	return worth;
}

void CellsOnBench::useUpFrom(std::size_t first)
{
	for (const int cell : from(first))
		hero_.bag[static_cast<std::size_t>(cell)] = {};
}

void CellsOnBench::takeAwayFrom(std::size_t first)
{
	for (const int cell : from(first))
		practice::take(realm_, figure_, cell, hero_.bag[static_cast<std::size_t>(cell)].quantity);
}

bool works(Realm& realm, int percent)
{
	const bool isLucky = realm.roll(1, 100) <= percent;
	return realm.luck.value_or(isLucky);
}

bool pay(Hero& hero, std::int64_t price)
{
	// Summed in 64 bits, as two full purses may overflow an int. With 30 yen, a price of 50 takes
	// all 30 and 20 xu.
	if (std::int64_t{hero.yen} + hero.xu < price)
		return false;
	const int kin = static_cast<int>(std::min<std::int64_t>(price, hero.yen));
	hero.yen -= kin;
	hero.xu -= static_cast<int>(price - kin);
	return true;
}

Out withPurse(Out out, const Hero& hero) { return std::move(out.i(hero.luong).i(hero.xu).i(hero.yen)); }

} // namespace practice

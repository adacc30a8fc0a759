/*
 * Keeps what lay on a bench until the server's answer is dealt with. handOver stores a copy on the
 * screen; takeCraft empties that place as it reads it, so a second call falls back to the open
 * bench, or to an empty Craft.
 */
#include "itempanels/Craft.h"

#include <algorithm>
#include <utility>

#include "chars/Char.h"
#include "gamescreen/Screen.h"
#include "itempanels/Bag.h"
#include "itempanels/Bench.h"

namespace vestarn {

namespace {

void useUp(const Ref<Item>& item)
{
	if (Bag::has(item))
		Char::getMyChar()->arrItemBag[item->indexUI] = nullptr;
	Char::countBag();
}

} // namespace

bool Craft::hasBegun() const
{
	// Empty cells do not count; one material gone is enough.
	return std::ranges::any_of(materials, [](const auto& item) { return item && !Bag::has(item); });
}

void Craft::useUpMaterials()
{
	for (const Ref<Item>& item : materials)
		useUp(item);
}

void Craft::useUpGem() { useUp(gem); }

namespace GameScr {

void handOver(const Craft& craft)
{
	craftPause.begin();
	gI().craft = make<Craft>(craft);
}

Craft takeCraft()
{
	craftPause.begin();
	if (const Ref<Craft> known = std::exchange(gI().craft, nullptr))
		return *known;
	const Ref<Bench> bench = Panels::find<Bench>();
	return bench ? bench->craft() : Craft();
}

} // namespace GameScr
} // namespace vestarn

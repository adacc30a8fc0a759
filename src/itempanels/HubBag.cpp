/*
 * Shows the own bag as a page of the hub, with the grid fitted to the height of the card.
 */
#include "itempanels/HubBag.h"

#include <algorithm>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/Item.h"
#include "itempanels/Bag.h"

namespace vestarn {

const Array<Ref<Item>>& BagPage::items() const { return shown->items->bag; }

/** As many rows as there are above the money. */
MyVector<Grid> BagPage::grids() const
{
	constexpr int moneyHeight = 28;
	const Card card = content();
	Grid grid = HubPage::grids().elementAt(0);
	grid.place.y = card.y + 32;
	// With cells of 28 and a card of 150, (150 - 32 - 28) / 28 gives 3 rows, 85 pixels high. Even
	// a very low card keeps two rows.
	grid.place.h = std::clamp((card.h - 32 - moneyHeight) / grid.size, 2, 5) * grid.size + 1;
	return {grid};
}

Card BagPage::infoPlace() const
{
	const Card card = content();
	return card.part(175, 33, card.w - 179, grids().elementAt(0).place.h - 3);
}

Ref<Command> BagPage::actionKey()
{
	const Ref<Item> item = chosen<Item>();
	return item ? Bag::selectKey(item) : Bag::sortKey();
}

} // namespace vestarn

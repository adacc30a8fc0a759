#pragma once

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {
class Item;
struct ItemStands;
} // namespace vestarn

namespace vestarn::Auction {

/** What the player sells. */
void openStand();

/** What others sell. */
void open();

/** The server's list for one of the pages; opens the auction when it is closed. */
void show(int page, const Array<ItemStands>& offers);

/** By its number in the auction; none when the list that shows does not hold it. */
Ref<Item> item(int itemId);

} // namespace vestarn::Auction

#pragma once

#include "core/Array.h"
#include "data/Item.h"

namespace vestarn::GameScr {

/** What the player sells. */
void openSaleStand();

/** What others sell. */
void openAuction();

/** The server's list for one of the pages; opens the auction when it is closed. */
void showAuction(int page, const Array<ItemStands>& offers);

/** By its number in the auction; none when the list that shows does not hold it. */
Ref<Item> itemInAuction(int itemId);

} // namespace vestarn::GameScr

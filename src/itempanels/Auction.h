#pragma once

namespace vestarn::GameScr {

/** What the player sells. */
void openSaleStand();

/** What others sell. */
void openAuction();

} // namespace vestarn::GameScr

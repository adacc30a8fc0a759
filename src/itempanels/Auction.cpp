#include "itempanels/Auction.h"

namespace vestarn::GameScr {

void openSaleStand() {}
void openAuction() {}

} // namespace vestarn::GameScr

#pragma once

/** What the auto-play waits for: a shop that opens, a purchase that arrives. */
namespace vestarn::CLock {

/** Something was bought, or can't be. */
void HuyLockBuy();

/** The goods of that panel type are known. */
void HuyLockTypeUI(int typeUI);

} // namespace vestarn::CLock

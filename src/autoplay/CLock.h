#pragma once

/** What the auto-play waits for: a shop that opens, a purchase that arrives. */
namespace vestarn::CLock {

/** Something was bought, or can't be. */
void HuyLockBuy();

} // namespace vestarn::CLock

#pragma once

namespace vestarn {

class Script;

/**
 * What the auto-play waits for: a shop that opens, a purchase that arrives. Whoever waits looks at the game
 * afterwards, whether it was woken or the time ran out.
 */
namespace CLock {

/** For a panel by its number among `Item::UI_...`; returns at once for one that has no goods. */
void awaitGoods(Script& script, int typeUI, int milliseconds);
void awaitPurchase(Script& script, int milliseconds);

/** Something was bought, or can't be. */
void purchaseEnded();

/** The goods of that panel type are known. */
void goodsArrived(int typeUI);

} // namespace CLock
} // namespace vestarn

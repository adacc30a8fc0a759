/*
 * Lets scripts sleep until goods or a purchase are reported: the waiting and the reporting side
 * meet at one gate per panel type, or at a single gate for purchases.
 */
#include "autoplay/CLock.h"

#include <unordered_map>

#include "core/Script.h"
#include "data/Item.h"
#include "itempanels/ShopPanel.h"

namespace vestarn::CLock {

namespace {

Script::Gate bought;

/** None for a panel without goods. */
Script::Gate* gateOf(int typeUI)
{
	static std::unordered_map<int, Script::Gate> gates;
	const bool hasGoods =
		ShopPanel::isShop(typeUI) || typeUI == Item::UI_BOX || typeUI == Item::UI_SHOP_ONLINE;
	// Whichever side comes first makes the gate; later insertions don't move it, so the pointer
	// stays good.
	return hasGoods ? &gates[typeUI] : nullptr;
}

} // namespace

void awaitGoods(Script& script, int typeUI, int milliseconds)
{
	if (const Script::Gate* const gate = gateOf(typeUI))
		script.wait(*gate, milliseconds);
}

void awaitPurchase(Script& script, int milliseconds) { script.wait(bought, milliseconds); }
void purchaseEnded() { bought.pulse(); }

void goodsArrived(int typeUI)
{
	if (Script::Gate* const gate = gateOf(typeUI))
		gate->pulse();
}

} // namespace vestarn::CLock

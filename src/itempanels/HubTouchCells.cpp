/*
 * Paints an item's cell in layers: a ground coloured by upgrade, a glow icon from upgrade 4 on,
 * what UpgradeGlow adds, and the item's icon on top.
 */
#include "itempanels/HubTouchCells.h"

#include <algorithm>

#include "data/Item.h"
#include "itempanels/UpgradeGlow.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn::HubTouchCells {

namespace {

constexpr int leastColoured = 4; // upgrades below it look plain

int colorOf(const Item& item, int upgrade)
{
	// Thirteen entries cover upgrades 4 to 16, read as color[upgrade - 4], so UpgradeGlow::highest
	// must not go beyond 16.
	constexpr int color[] = {0x092B09, 0x092B09, 0x0A300A, 0x0A300A, 0x331200, 0x331100, 0x401500,
							 0x4D1A00, 0x320033, 0x3C0033, 0x460033, 0x4D0008, 0x66000A};
	if (upgrade >= leastColoured)
		return color[upgrade - leastColoured];
	return item.isLock ? 0x001919 : 0x002F33;
}

} // namespace

void paintMobileEquipmentItem(mGraphics& g, const Ref<Item>& item, int x, int y, int cellSize)
{
	constexpr int glow = 154, leastSize = 4;
	if (!item || !item->template_ || cellSize < leastSize)
		return;
	// Mounts count as upgrade 0 here and so get the plain ground.
	const int upgrade = item->isTypeMounts() ? 0 : std::clamp(item->upgrade, 0, UpgradeGlow::highest);
	g.setColor(colorOf(*item, upgrade));
	g.fillRect(x + 1, y + 1, cellSize - 2, cellSize - 2);
	if (upgrade >= leastColoured)
		SmallImage::drawMobileIcon(g, glow, x + 1, y + 1, cellSize - 2);
	UpgradeGlow::paint(g, {x, y, cellSize, cellSize}, upgrade);
	SmallImage::drawMobileIcon(g, item->template_->iconID, x + 2, y + 2, cellSize - 4);
}

} // namespace vestarn::HubTouchCells

#pragma once

#include "core/Ref.h"

/** What phones show of the pages about a character: cells of any size. */
namespace vestarn {

class Item;
class mGraphics;

namespace HubTouchCells {

/** Nothing for no item, and in a cell without room for one. */
void paintMobileEquipmentItem(mGraphics& g, const Ref<Item>& item, int x, int y, int cellSize);

} // namespace HubTouchCells
} // namespace vestarn

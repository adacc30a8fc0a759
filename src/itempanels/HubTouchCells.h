#pragma once

#include "core/Ref.h"

/** What phones show of the pages about a character: cells of any size, and the figure. */
namespace vestarn {

class Item;
class mGraphics;

namespace GameScr {

/** Nothing for no item, and in a cell without room for one. */
void paintMobileEquipmentItem(mGraphics& g, const Ref<Item>& item, int x, int y, int cellSize);

/** The same in the size of the cells elsewhere. */
void paintMobileInventoryItem(mGraphics& g, const Ref<Item>& item, int x, int y);

/** The character that the pages show, around a point. */
void paintMobileEquipmentAvatar(mGraphics& g, int x, int y);

} // namespace GameScr
} // namespace vestarn

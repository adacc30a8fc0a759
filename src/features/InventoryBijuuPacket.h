#pragma once

#include "core/Ref.h"
#include "data/Item.h"
#include "net/Message.h"

namespace vestarn {

class Char;
class mGraphics;

namespace InventoryBijuuPacket {

inline void Handle(Message&) {}

/** The value of an item's option; 0 without it. */
inline int Stat(const Ref<Item>& item, int optionId)
{
	for (int i = 0; item && i < item->options.size(); i++)
		if (const auto& option = item->options.elementAt(i); option->optionTemplate->id == optionId)
			return option->param;
	return 0;
}

} // namespace InventoryBijuuPacket

namespace InventoryBijuuPreview {

/** The beast fitted into a box. False when there was nothing to draw. */
inline bool Paint(mGraphics&, const Ref<Char>&, int, int, int, int) { return false; }

} // namespace InventoryBijuuPreview
} // namespace vestarn

/*
 * Keeps weak references and asks the bag at each look, so nobody has to clear a slot.
 */
#include "itempanels/Slots.h"

#include "itempanels/Bag.h"

namespace vestarn {

Ref<Item> Slots::at(int slot) const
{
	const Ref<Item> item = items_[slot].get();
	return Bag::has(item) ? item : nullptr;
}

bool Slots::has(const Ref<Item>& item) const
{
	for (int slot = 0; item && slot < count(); slot++)
		if (at(slot) == item)
			return true;
	return false;
}

bool Slots::put(const Ref<Item>& item)
{
	for (int slot = 0; slot < count(); slot++)
		if (!at(slot)) {
			put(slot, item);
			return true;
		}
	return false;
}

void Slots::put(int slot, const Ref<Item>& item)
{
	// An item that lies in a slot already stays there, so none is held twice.
	if (!has(item))
		items_[slot] = item;
}

} // namespace vestarn

#pragma once

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Item;

/**
 * Items of the bag that a panel works on. They stay in their cells, which only look empty meanwhile: whatever
 * ends the panel, nothing is doubled or lost, and a slot whose item has left the bag is empty by itself.
 */
class Slots {
public:
	explicit Slots(int count = 0) : items_(count) {}

	int count() const { return items_.length(); }
	Ref<Item> at(int slot) const;
	bool has(const Ref<Item>& item) const;

	/** Into the first empty one; false when there is none. */
	bool put(const Ref<Item>& item);
	void put(int slot, const Ref<Item>& item);
	void empty(int slot) { items_[slot] = nullptr; }

private:
	Array<Weak<Item>> items_;
};

} // namespace vestarn

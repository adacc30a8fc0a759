#pragma once

#include <cstdint>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Item;

/** What stones bring at the workbench, by the tables of the server. These may be short, and hold anything. */
namespace Stones {

/** Nothing where the table has no such entry. */
int entry(const Array<int>& table, int index);

/** Of the crystals among them; other items count nothing. */
std::int64_t worth(const Array<Ref<Item>>& items);

/** What they are worth of what is needed; 0 when nobody knows what that is. */
int percent(std::int64_t worth, int needed);

/** So much is never used. */
constexpr int wastefulPercent = 250;

struct Upgrade {
	int needed = 0; // worth of crystals
	int coins = 0;
};

/** From its level to the next one; nothing for what can't be upgraded. */
Upgrade nextUpgrade(const Item& equipment);

/** What stones were used to bring it there. */
std::int64_t spentOn(const Item& equipment);

/** As the player reads it: careful work is half as much again. */
int chance(int percent, int level, bool isCareful);

} // namespace Stones
} // namespace vestarn

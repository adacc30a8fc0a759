#pragma once

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Item;

/** What is asked before something is done with items. */
namespace GameScr {

/** A part of the stack in that cell of the bag goes to a cell of its own. */
void askForSplit(int cell);

/** Which of the two items that send greetings, by `Service::ChucTet`. */
void askForGreeting(int type);

/** They will be locked. */
void askToCombineCrystals(const Array<Ref<Item>>& crystals, bool forCoins);

/** Far more stones than it takes. */
void askToWasteStones();

/** In the lucky draw that is open. */
void askForStake();

} // namespace GameScr
} // namespace vestarn

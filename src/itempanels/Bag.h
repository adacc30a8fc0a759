#pragma once

#include <functional>

#include "core/Ref.h"

namespace vestarn {

class Command;
class Item;

/**
 * What can be done with the things in the own bag. A key does it with the item that it was offered for, and
 * nothing once that has left its cell.
 */
namespace Bag {

bool has(const Ref<Item>& item);
int freeCells();

/** Never before the server has told its size. */
bool isFull();

/** The server has taken it. Something else may lie in its cell already. */
void drop(const Ref<Item>& item);

/** A menu of all that can be done with it. */
Ref<Command> selectKey(const Ref<Item>& item);

/** Of a stack one, several or all. */
Ref<Command> saleKey(const Ref<Item>& item);
Ref<Command> sortKey();

/** Asks the player how many, and does it with a number that a request can carry. */
void askQuantity(std::function<void(int)> act);

/** Asks how many coins; whoever has fewer is told so, in those words. */
void askCoins(std::function<int()> owned, const std::string& notEnough, std::function<void(int)> act);

} // namespace Bag
} // namespace vestarn

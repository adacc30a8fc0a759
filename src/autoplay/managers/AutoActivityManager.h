#pragma once

#include <string>

#include "autoplay/Armed.h"
#include "autoplay/Settings.h"
#include "core/Ref.h"

namespace vestarn {

class Item;
class Npc;

/** Turns cards over, opens items and buys, up to their limits. */
namespace AutoActivityManager {

inline Settings kept{"VESTARN_ACTIVITY_"};

inline Setting<bool> flipCardsEnabled{kept, "flip_cards"};

inline Setting<int> openItemId{kept, "open_item_id", -1};
inline Setting<int> openItemIntervalSeconds{kept, "open_item_interval", 3, 1, 300};

inline Setting<int> buyItemId{kept, "buy_item_id", -1};
inline Setting<int> buyQuantity{kept, "buy_quantity", 1, 1, 999}; // each time
inline Setting<int> buyMaxPurchases{kept, "buy_max", 1, 1, 100};

// What uses things up is never on by itself after a login.
inline Armed openItemEnabled, buyArmed;

void update();

void toggleFlipCards();
std::string flipStatus();

void toggleOpenItems();
std::string openItemStatus();

/** When it can't buy, the error says why. */
bool validateBuy(std::string& error);
void armBuy();
void stopBuy(bool showMessage);
std::string buyStatus();

/** The first such item in the bag, or none. */
Ref<Item> findBagItem(int templateId);

/** The NPC still offers that option of that entry. */
bool hasNpcMenu(const Ref<Npc>& npc, int mainMenu, int subMenu);

} // namespace AutoActivityManager
} // namespace vestarn

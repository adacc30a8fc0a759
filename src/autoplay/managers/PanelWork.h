#pragma once

#include <cstdint>
#include <string>

#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class Item;

/** What the managers do in the panels that the player has opened. */
namespace PanelWork {

bool isBoxOpen();

// The nine cards.
bool areCardsOpen();
bool areCardsTurned(); // what lay there shows
void turnCard(int card);
void coverCards();

// The window of a trade.
/** Whom the window names; empty while none is open. */
std::string tradePartner();
std::int64_t partnerActedAt();
void endTrade();

/** The own offer is not locked yet. */
bool mayOffer();

/** Puts them in and locks the offer, without coins. */
void offer(const MyVector<Ref<Item>>& items);

/** Both offers are locked, and the time for a last look is over. */
bool mayAccept();
void accept();

/** What was accepted last has changed hands. */
bool isTradeComplete();

// The workbench.
/** The bench for a `MultiClientAutomation::WorkflowMode` is open. */
bool isBenchOpen(int mode);

/** Begins there. Both are known to the bench's answer, like what the player puts there. */
void begin(int mode, const Ref<Item>& target, const MyVector<Ref<Item>>& materials, bool isForGold);

} // namespace PanelWork
} // namespace vestarn

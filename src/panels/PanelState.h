#pragma once

#include <string>

#include "core/Ref.h"

namespace vestarn {
class Item;
}

/** How other rooms open and close panels, and what outlives a panel. */
namespace vestarn::GameScr {

inline int typeActive = 0;           // protection of the account: 0 off, 1 locked, 2 unlocked
inline bool isViewClanInvite = true; // whoever is in a clan may invite the player

/** The server opens a panel by its number among `Item::UI_...`, and may have words of its own for it. */
void doOpenUI(int typeUI, const std::string& svTitle = "", const std::string& svAction = "");

/** The zones of this map, to go to one by means of a thing in the bag. */
void doOpenUIZone(const Ref<Item>& item);

/** Closes whatever is open, for what the player opens. Only words that nobody has read yet stay. */
void resetButton();

/** The same for what nobody has chosen, such as death: what the player writes stays. */
void closeAllButLine();

/** For what comes by itself a trade stays, too: somebody else waits there. */
void makeRoom();

/** The chat book at its current tab. */
void openUIChatTab();

/** The players on this map. */
void doShowCharInMap();

} // namespace vestarn::GameScr

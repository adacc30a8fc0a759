#pragma once

#include <optional>
#include <vector>

#include "core/Script.h"

/** The way from map to map that the auto-play takes. */
namespace vestarn::TileMap {

inline bool isTravelling = false; // on the way: maps in between are only passed through
inline int destination = -1;      // where somebody wants to go; -1 once it is reached

inline bool isHidden = false; // the map was entered on the way and does not show yet

/** Pulsed when a map has been entered. */
inline Script::Gate mapEntered;

/** Somebody who brings one to another map, and what to choose in the menu. */
struct NpcHop {
	int npc, menu, option;
	bool operator==(const NpcHop&) const = default;
};

struct Hop {
	int from, to;
	std::optional<NpcHop> npc; // none: through an exit
	bool operator==(const Hop&) const = default;
};

/** The way with the fewest maps that the character may go. Empty at the target itself; none when there is no
 * way. */
std::optional<std::vector<Hop>> findRoute(int start, int target);

/**
 * Goes there, map by map. The newest walk wins: an older one ends at its next hop. True when the character
 * stands on the map at the end.
 */
bool goToMap(Script& script, int mapGo);

/** Through one exit of this map; on wide maps with rests on the way. */
void leaveThrough(Script& script, int exit);
void leaveWithRests(Script& script, int exit);

// Movement.cpp
/** Whoever stands there leaves the map. */
bool isExit(int x, int y);

/** Whoever is on the way stops where it is. */
void endWalks();

} // namespace vestarn::TileMap

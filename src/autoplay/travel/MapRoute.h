#pragma once

#include "core/Script.h"

/** The way from map to map that the auto-play takes. */
namespace vestarn::TileMap {

inline bool IsDangGoMap = false; // on the way: maps in between are only passed through
inline int MapMod = -1;          // where the way leads

/** Pulsed when a map has been entered. */
inline Script::Gate LockMap;

/** Wakes those who wait for a map. */
inline void HuyLockMap() { LockMap.pulse(); }

} // namespace vestarn::TileMap

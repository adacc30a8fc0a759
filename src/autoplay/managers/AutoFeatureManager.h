#pragma once

#include <string>

#include "autoplay/Armed.h"
#include "autoplay/Settings.h"

namespace vestarn {

/** Plays the recurring activities by talking to their NPCs, and follows what the server says meanwhile. */
namespace AutoFeatureManager {

inline Settings kept{"VESTARN_FEATURE_"};

// The first one that is on has the character.
inline Setting<bool> autoDaily{kept, "daily"};
inline Setting<bool> autoBeast{kept, "beast"};
inline Setting<bool> autoGlory{kept, "glory"};
inline Setting<bool> autoDungeon{kept, "dungeon"};

inline Setting<int> dungeonTier{kept, "dungeon_tier", 1, 1, 6};
inline Setting<bool> autoKichYen{kept, "yen_pick"}; // picks money up from afar, whatever else it leaves
inline Armed autoPkNegative;                        // hunts those who have killed players

void update();

/** That it has declared itself: nobody is hunted now. */
void endWar();

/** "Cấp " and the level of the chosen tier. */
std::string dungeonTierName();
bool isDungeonMap(int map);

// What the server says, before the player reads it.
void observeNpcMessage(int npcId, const std::string& message);
void observeServerMessage(const std::string& message);
void observeAlert(const std::string& title, const std::string& message);

/** Something else has the character. */
void stop();

} // namespace AutoFeatureManager
} // namespace vestarn

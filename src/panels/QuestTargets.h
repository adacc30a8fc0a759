#pragma once

/** Where the next step of the main quest leads. */
namespace vestarn::QuestTargets {

// In place of an NPC or a map.
constexpr int unknown = -1;
constexpr int school = -2;  // any of the three: the player has to choose a class
constexpr int allDone = -3; // no quest is left

/** The NPC's template. */
int getTaskNpcId();
int getTaskMapId();

} // namespace vestarn::QuestTargets

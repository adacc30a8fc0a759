#pragma once

#include <cstdint>

#include "autoplay/Armed.h"
#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "core/Script.h"

/** What the auto-play does in the game's own steps. */
namespace vestarn {

class Char;
class Mob;
class Skill;

namespace GameScr {

inline bool isFightingByItself = false;
inline Armed picksFromAfar{thisCharacter}; // also when a lost line is taken up again
inline bool revivesForGold = false;        // where it fell

/** An attack that the auto-play has chosen: the next step sends it. One at a time, others are dropped. */
void queueAttack(const Ref<Skill>& skill, const MyVector<Ref<Mob>>& mobs, const MyVector<Ref<Char>>& players);
bool hasQueuedAttack();
void dropQueuedAttack();
void sendQueuedAttack();

/** Towards the next monster, while the server lets it. */
void appearAtNextMob();

/** Strikes the target in focus, or whomever the player wants fought. */
void strikeByItself(bool onlyPlayers);
void pickFromAfar();

/** A potion, and no second one before the first can have worked. */
void drinkMP();
bool isChakraSpent(); // no attack can be paid for

// The zones of this map, as the server told last.
inline Array<int> zones;              // players in each
inline std::int64_t zonesAskedAt = 0; // by a task: the player does not see that list
inline Script::Gate zonesTold;

} // namespace GameScr

/** Fights whatever is near. */
namespace FreeMobTreoAuto {

bool isOn();
void toggle();

} // namespace FreeMobTreoAuto
} // namespace vestarn

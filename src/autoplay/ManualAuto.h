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

inline bool isTudanh = false;     // fights by itself
inline Armed HutVatPham;          // picks up from afar
inline bool HoiSinhLuong = false; // revives for gold where it fell

/** An attack that the auto-play has chosen: the next step sends it. One at a time, others are dropped. */
void QueueAutoSkillAttack(const Ref<Skill>& skill, const MyVector<Ref<Mob>>& mobs,
						  const MyVector<Ref<Char>>& players);
bool HasPendingAutoSkillAttack();
void DropPendingAutoSkillAttack();
void FlushPendingAutoSkillAttack();

/** Towards the next monster, while the server lets it. */
void updateAutoMovetoMob();

/** Strikes the target in focus, or whomever the player wants fought. */
void TuDanh(bool onlyPlayers);
void HutVP();

/** A potion, and no second one before the first can have worked. */
void drinkMP();
bool isChakraSpent(); // no attack can be paid for

// The zones of this map, as the server told last.
inline Array<int> zones;              // players in each
inline std::int64_t zonesAskedAt = 0; // by a task: the player does not see that list
inline Script::Gate LockZone;
inline void HuyZone() { LockZone.pulse(); }

} // namespace GameScr

/** Fights whatever is near. */
namespace FreeMobTreoAuto {

bool isOn();
void Toggle();

} // namespace FreeMobTreoAuto
} // namespace vestarn

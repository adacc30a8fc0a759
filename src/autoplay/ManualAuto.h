#pragma once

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

inline bool isTudanh = false; // fights by itself

/** An attack that the auto-play has chosen: the next step sends it. One at a time, others are dropped. */
void QueueAutoSkillAttack(const Ref<Skill>& skill, const MyVector<Ref<Mob>>& mobs,
						  const MyVector<Ref<Char>>& players);
bool HasPendingAutoSkillAttack();
void DropPendingAutoSkillAttack();
void FlushPendingAutoSkillAttack();

/** Towards the next monster, while the server lets it. */
void updateAutoMovetoMob();
void TuDanh();

/** Picks up from afar. */
void HutVP();

// The zones of this map, as the server told last.
inline Array<int> zones; // players in each
inline Script::Gate LockZone;
inline void HuyZone() { LockZone.pulse(); }

} // namespace GameScr

/** Fights whatever is near. */
namespace FreeMobTreoAuto {

inline bool Enabled = false;
void Update();
void Toggle();

} // namespace FreeMobTreoAuto
} // namespace vestarn

#pragma once

/** What the auto-play does in the game's own steps. */
namespace vestarn {

namespace GameScr {

inline bool isTudanh = false; // fights by itself

/** Plays the skill that an auto-play script has chosen. */
void FlushPendingAutoSkillAttack();
void TuDanh();

/** Picks up from afar. */
void HutVP();

} // namespace GameScr

/** Fights whatever is near. */
namespace FreeMobTreoAuto {

inline bool Enabled = false;
void Update();
void Toggle();

} // namespace FreeMobTreoAuto
} // namespace vestarn

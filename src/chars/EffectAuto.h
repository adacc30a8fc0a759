#pragma once

/** Pictures and descriptions of effects that the server sends when they are needed. */
namespace vestarn::EffectAuto {

/** Plays an effect at a point. A time of -1: until its runs are over. */
void addEffectAuto(int id, int x, int y, int loopCount, int time, int dir);

// Forget what was not used for a while.
void checkTimeUseImg();
void checkTimeUseData();

} // namespace vestarn::EffectAuto

#pragma once

#include "core/Array.h"

/** Effects that the server places on the map. Pictures and frames come when they are first needed. */
namespace vestarn::EffectAuto {

/**
 * Plays one at a point: for so many seconds, or so many times, or without end when `loopCount` is negative.
 */
void addEffectAuto(int id, int x, int y, int loopCount, int time, int dir);

// What nobody has asked for is dropped.
void receiveData(int id, const Bytes& data);
void receiveImage(int id, const Bytes& data);

// Forget what was not used for a while.
void checkTimeUseImg();
void checkTimeUseData();

} // namespace vestarn::EffectAuto

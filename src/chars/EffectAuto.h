#pragma once

/** Pictures and descriptions of effects that the server sends when they are needed. */
namespace vestarn::EffectAuto {

// Forget what was not used for a while.
void checkTimeUseImg();
void checkTimeUseData();

} // namespace vestarn::EffectAuto

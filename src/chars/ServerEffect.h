#pragma once

#include <cstdint>

#include "core/Ref.h"

namespace vestarn {

class Char;

/** Plays an effect of the game data in the world. An unknown number plays nothing. */
namespace ServerEffect {

// Those that several rooms play.
constexpr int revival = 20, hit = 49, levelUp = 58, puff = 60;

void addServerEffect(int id, int cx, int cy, int loopCount, int dir = 1);

/** On a character, wherever it goes. */
void addServerEffect(int id, const Ref<Char>& c, int loopCount);
void addServerEffectWithTime(int id, const Ref<Char>& c, std::int64_t timeLengthInSecond);

} // namespace ServerEffect
} // namespace vestarn

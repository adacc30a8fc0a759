#pragma once

namespace vestarn {

/** One step of the game in milliseconds. Durations counted in steps are made for this length. */
constexpr int stepLength = 40;

} // namespace vestarn

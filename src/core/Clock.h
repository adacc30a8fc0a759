#pragma once

#include <cstdint>
#include <functional>

/**
 * The one clock. Every timer, time-out and wait of the client runs on it, so a test can turn it by hand.
 */
namespace vestarn::Clock {

/**
 * For timers. Milliseconds since 1970: the wall clock at the start plus the time since, so a changed device
 * clock stops none.
 */
std::int64_t steady();

/**
 * The same by the device's own clock, as other programs see it. It goes on while the device sleeps, and may
 * be changed: for the time of day and what several clients compare.
 */
std::int64_t wall();

/** True once in so long, which begins anew then. */
bool takeTurn(std::int64_t& last, std::int64_t pause);

/**
 * Waits until `isOver` holds or the time is up, and says whether it holds. `isOver` is tested whenever `wake`
 * is called. Takes no lock of the game.
 */
bool wait(std::int64_t milliseconds, const std::function<bool()>& isOver);
void wake();

/** From now on time stands still but for `turn`. */
void stop();
void turn(std::int64_t milliseconds);
bool isStopped();

/** As if the device had slept for so long. */
void sleepDevice(std::int64_t milliseconds);

/** Back to real time. */
void run();

} // namespace vestarn::Clock

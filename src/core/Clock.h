#pragma once

#include <cstdint>
#include <functional>

/**
 * The one clock. Every timer, time-out and wait of the client runs on it, so a test can turn it by hand.
 */
namespace vestarn::Clock {

/**
 * Milliseconds since 1970: the wall clock at the start plus the time since, so a changed device clock stops
 * no timer.
 */
std::int64_t now();

/** Milliseconds since the process started. */
std::int64_t steady();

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

/** Back to real time. */
void run();

} // namespace vestarn::Clock

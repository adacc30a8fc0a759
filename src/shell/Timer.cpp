/*
 * Keeps one pending action with its due time, which update runs once.
 */
#include "shell/Timer.h"

#include <cstdint>
#include <utility>

#include "core/Clock.h"
#include "core/Guard.h"

namespace vestarn::Timer {

namespace {

std::function<void()> awaited;
std::int64_t timeExecute = 0;

} // namespace

void setTimer(std::function<void()> act, int timeEllapse)
{
	awaited = std::move(act);
	timeExecute = Clock::steady() + timeEllapse;
}

void update()
{
	// The slot is emptied first, so the action may set the next timer itself.
	if (awaited && Clock::steady() > timeExecute)
		guard("timer", std::exchange(awaited, {}));
}

} // namespace vestarn::Timer

/*
 * Millisecond time, a check that spaces repeated actions apart, and random integers from half-open
 * ranges.
 */
#include "shell/mSystem.h"

#include "core/Clock.h"
#include "core/Errors.h"

namespace vestarn {

std::int64_t mSystem::currentTimeMillis() { return Clock::now(); }

bool mSystem::takeTurn(std::int64_t& last, std::int64_t pause)
{
	const std::int64_t now = currentTimeMillis();
	if (now - last < pause)
		return false;
	last = now;
	return true;
}

MyRandom::MyRandom() : source_(std::random_device()()) {}

int MyRandom::nextInt() { return nextInt(0, INT32_MAX); }

int MyRandom::nextInt(int a) { return nextInt(0, a); }

int MyRandom::nextInt(int a, int b)
{
	if (a == b)
		return a;
	if (b < a)
		outOfRange(a, b);
	// The distribution includes both its ends, hence b - 1: nextInt(0, 3) gives 0, 1 or 2.
	return std::uniform_int_distribution(a, b - 1)(source_);
}

} // namespace vestarn

/*
 * Draws whole numbers below an excluded upper bound from a generator that starts from the system's
 * random device.
 */
#include "shell/MyRandom.h"

#include "core/Errors.h"

namespace vestarn {

MyRandom::MyRandom() : source_(std::random_device()()) {}

int MyRandom::nextInt(int a) { return nextInt(0, a); }

int MyRandom::nextInt(int a, int b)
{
	if (a == b)
		return a;
	if (b < a)
		outOfRange(a, b);
	return std::uniform_int_distribution(a, b - 1)(source_);
}

} // namespace vestarn

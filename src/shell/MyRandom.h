#pragma once

#include <cstdint>
#include <random>

namespace vestarn {

class MyRandom {
public:
	MyRandom();

	/** The same numbers each time, for a test. */
	void seed(unsigned from) { source_.seed(from); }

	/** 0 to a - 1; 0 when a is 0. */
	int nextInt(int a);

	/** a to b - 1; a when both are equal. */
	int nextInt(int a, int b);

private:
	std::minstd_rand source_;
};

} // namespace vestarn

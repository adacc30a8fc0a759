#pragma once

#include <cstdint>

#include "core/Clock.h"

namespace vestarn {

/**
 * Half a second in which nothing is spent: the second press of a double click was meant for what the first
 * one has changed.
 */
class Pause {
public:
	void begin() { endsAt_ = Clock::steady() + length; }
	bool isOver() const { return Clock::steady() >= endsAt_; }

private:
	static constexpr std::int64_t length = 500; // milliseconds

	std::int64_t endsAt_ = 0;
};

} // namespace vestarn

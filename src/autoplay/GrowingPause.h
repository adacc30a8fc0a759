#pragma once

#include <algorithm>
#include <cstdint>

#include "core/Clock.h"

namespace vestarn {

/** Between two tries of something that comes to nothing: each pause is twice as long as the one before it. */
class GrowingPause {
public:
	constexpr GrowingPause(std::int64_t first, std::int64_t longest) : next_(first), longest_(longest) {}

	void begin()
	{
		end_ = Clock::steady() + next_;
		next_ = std::min(longest_, 2 * next_);
		tries_++;
	}

	bool isOver() const { return Clock::steady() >= end_; }
	int tries() const { return tries_; }

private:
	std::int64_t next_, longest_, end_ = 0;
	int tries_ = 0;
};

} // namespace vestarn

#pragma once

#include <cstdint>

namespace vestarn {

/** What the server has heard of the way of the own character, and when. */
struct CharSent {
	int x = 0, y = 0;
	bool hasLeftExit = true; // since it last asked for another map
	std::int64_t time = 0;
	std::int64_t lastTime = 0; // of a whole way that went out at once
	std::int64_t currMove = 0; // when it moved last, or its rest was reported
	bool isLastMove = false;   // it has moved since
};

} // namespace vestarn

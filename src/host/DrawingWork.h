#pragma once

#include <atomic>
#include <cstdint>

namespace vestarn::host {

/** What drawing has cost so far. Tests and benchmarks look at it. */
struct DrawingWork {
	int textsMade = 0;
	int textsMeasured = 0;
	int textures = 0;                          // that exist now
	std::atomic<std::int64_t> pictureBytes{0}; // pixels and textures of all pictures
};

inline DrawingWork drawingWork;

} // namespace vestarn::host

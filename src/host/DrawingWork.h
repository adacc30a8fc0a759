#pragma once

namespace vestarn::host {

/** What drawing has cost so far. Tests and benchmarks look at it. */
struct DrawingWork {
	int textsMade = 0;
	int textsMeasured = 0;
	int textures = 0; // that exist now
};

inline DrawingWork drawingWork;

} // namespace vestarn::host

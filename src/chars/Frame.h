#pragma once

#include <cstdint>

#include "core/Array.h"
#include "core/Containers.h"

namespace vestarn {

/** One frame put together from regions of a picture; the arrays run side by side. */
struct Frame {
	Array<std::int16_t> dx, dy;
	Array<std::int8_t> idImg; // which region
	Array<std::int8_t> flip;
	Array<std::int8_t> onTop;
};

struct PartFrame {
	std::int16_t dx = 0, dy = 0;
	std::int16_t idSmallImg = 0;
	std::int8_t flip = 0, onTop = 0;
};

/** One frame of a data effect: what lies behind the object and what before it. */
struct FrameEff {
	MyVector<PartFrame> listPartTop, listPartBottom;
};

} // namespace vestarn

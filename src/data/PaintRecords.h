#pragma once

#include <cstdint>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

struct PartImage {
	std::int16_t id = 0;
	std::int8_t dx = 0, dy = 0;
};

/** How one head, body, pair of legs or weapon is drawn in every pose. */
struct Part {
	explicit Part(int type);

	int type;
	Array<PartImage> images; // missing for an unknown type
	int wholeSince = -1;     // all of them are there, by `SmallImage::timesForgotten`
};

struct EffectInfoPaint {
	int idImg = 0;
	int dx = 0, dy = 0;
};

/** An effect: one picture after the other. */
struct EffectCharPaint {
	int idEf = 0;
	Array<EffectInfoPaint> arrEfInfo;
};

struct Arrowpaint {
	int id = 0;
	Array<int> imgId = Array<int>(3);
};

/** Decode what is stored into the tables of the game screen. A damaged record is logged and changes nothing.
 */
namespace PaintRecords {

void readPart();
void readEffect();
void readArrow();
void readSkill();

} // namespace PaintRecords
} // namespace vestarn

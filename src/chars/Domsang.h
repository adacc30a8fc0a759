#pragma once

#include "core/Ref.h"

namespace vestarn {

class mGraphics;

/** A puff left behind by a mount or a dart; its owner drops it when its frames are over. */
struct Domsang : Shared {
	Domsang(int x, int y, int type) : xS(x), yS(y), type(type) {}
	void update();
	void paint(mGraphics& g) const;

	int xS, yS;
	int type;
	int frame = 0;
	int step = 0;
};

} // namespace vestarn

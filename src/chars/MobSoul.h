#pragma once

#include "core/Ref.h"

namespace vestarn {

class mGraphics;

/** What a monster leaves to whoever killed it, on its way there. */
struct MobSoul : Shared {
	void update();
	void paint(mGraphics& g) const;
};

} // namespace vestarn

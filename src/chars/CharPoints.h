#pragma once

#include "core/Array.h"

namespace vestarn {

/** The points that a character has left to spend, and what it has spent them on. */
struct CharPoints {
	int ofPotential = 0, ofSkills = 0;
	Array<int> potential = Array<int>(4);

	int ofBijuu = 0, ofBijuuSkills = 0;
	Array<int> bijuuPotential = Array<int>(4);
};

} // namespace vestarn

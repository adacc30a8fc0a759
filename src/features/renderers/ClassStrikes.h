#pragma once

/** What the guardians of the great skills strike with, drawn with lines from the caster to its target. */
namespace vestarn {

class mGraphics;

namespace ClassStrikes {

struct Flight {
	int casterX, casterY;
	int targetX, targetY;
	int dir;
};

/** At a moment of the guardian's time line. */
void paint(mGraphics& g, int guardian, const Flight& flight, int age);

} // namespace ClassStrikes
} // namespace vestarn

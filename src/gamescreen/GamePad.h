#pragma once

#include "shell/Position.h"

namespace vestarn {

class mGraphics;

/** The movement stick of phones: it stands where the thumb comes down, and leans towards it. */
class GamePad {
public:
	void update();
	void paint(mGraphics& g) const;

private:
	void followThumb();
	void moveKnob(int dx, int dy);

	Position centre_, knob_;
	bool isHeld_ = false;
};

} // namespace vestarn

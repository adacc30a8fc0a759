#pragma once

#include "core/Array.h"

namespace vestarn {

/**
 * An offset that a finger drags, that glides on after a fling and comes back from beyond its ends. Menus and
 * lists scroll with it.
 */
class Fling {
public:
	enum Release { none, tap, longPress, drag };

	/** One step with the finger down. `isInside`: it may begin a press here. */
	void press(int pointer, bool isInside);

	/**
	 * The finger has gone; says what it has done. `isClick`: it was here for so short a time that no step has
	 * seen it.
	 */
	Release release(int pointer, bool isClick);
	void cancel();

	/** One step of gliding and easing. */
	void step();

	/** Aims at an offset within the limits. */
	void aimAt(int offset);
	void jumpTo(int offset);

	bool isPressed() const { return isPressed_; }

	/** The finger has rested long enough to mean what is under it; true once for each press. */
	bool takeLongPress();

	/** The finger has moved in this step. */
	bool hasMoved() const { return hasMoved_; }

	int offset = 0;
	int target = 0;
	int limit = 0;

private:
	int clamped(int offset) const;

	int speed_ = 0; // of a glide, hundredths of a pixel for each step
	int rest_ = 0;  // sixteenths of a pixel
	int first_ = 0;
	Array<int> last_ = Array<int>(3); // newest first
	int time_ = 0;
	bool isPressed_ = false;
	bool hasMoved_ = false;
	bool beganGliding_ = false;
	bool isUsed_ = false;
};

} // namespace vestarn

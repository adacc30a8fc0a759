#pragma once

namespace vestarn {

/** Which of its three pictures a missile shows in flight, and how that is turned. */
struct FlightView {
	int picture, transform;

	/** Whole degrees: 0 is right, 90 up. */
	static FlightView of(int angle);
};

} // namespace vestarn

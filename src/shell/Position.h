#pragma once

namespace vestarn {

/** A point, also a particle of the ambience with its speed and limits. */
struct Position {
	Position() = default;
	Position(int x, int y) : x(x), y(y) {}

	int x = 0, y = 0;
	int v = 0, h = 0;
	int color = 0;
	int limitY = 0;
};

} // namespace vestarn

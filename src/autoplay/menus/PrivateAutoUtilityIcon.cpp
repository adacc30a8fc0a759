/*
 * Draws a small round icon in the upper part of a button, from the back to the front: disc, rim,
 * rays, inner ring and play sign.
 */
#include "autoplay/menus/PrivateAutoUtilityIcon.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "shell/mGraphics.h"

namespace vestarn::PrivateAutoUtilityIcon {

/** A sun around a play sign. */
void paint(mGraphics& g, int x, int y, int size)
{
	constexpr int rays = 12, night = 0x061B33, gold = 0xF5C44D, sky = 0x37D5E8, light = 0xFFE9A1;
	// Two fifths of the button, but at least 16: a size of 60 gives a diameter of 24 and a radius
	// of 12.
	const int d = std::max(16, 2 * size / 5), r = d / 2;
	const int cx = x + size / 2, cy = y + size / 4 - 2;

	g.setColor(night);
	g.fillCircle(cx - r, cy - r, d);
	g.setColor(gold);
	g.drawCircle(cx - r, cy - r, d, 1);
	for (int ray = 0; ray < rays; ray++) {
		const double angle = 2 * std::numbers::pi * ray / rays;
		const auto at = [&](int distance) {
			return std::pair{static_cast<int>(cx + std::cos(angle) * distance),
							 static_cast<int>(cy + std::sin(angle) * distance)};
		};
		const auto [x1, y1] = at(r - 1);
		const auto [x2, y2] = at(r + 2);
		g.drawLine(x1, y1, x2, y2);
	}
	g.setColor(sky);
	g.drawCircle(cx - r + 4, cy - r + 4, d - 8, 1);
	g.setColor(light);
	const int sign = std::max(4, d / 5);
	// Upright lines that shrink towards the right form the triangle. With sign 4 there are nine,
	// of half heights 4, 4, 3, 3, 2, 2, 1, 1, 0.
	for (int i = 0; i <= 2 * sign; i++)
		g.drawLine(cx + i - sign / 2, cy - (sign - i / 2), cx + i - sign / 2, cy + (sign - i / 2));
}

} // namespace vestarn::PrivateAutoUtilityIcon

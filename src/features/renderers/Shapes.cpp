/*
 * Small drawing helpers that the painters share: a triangle wave for pulses, outlines made of
 * lines, and pictures scaled by width. They keep no state. The picture helpers read the image's
 * size at once, so callers must check that there is an image first.
 */
#include "features/renderers/Shapes.h"

#include <algorithm>
#include <cstdlib>

#include "shell/Image.h"

namespace vestarn {

int swing(int step, int top)
{
	// With top 3 the steps 0 to 6 give 0, 1, 2, 3, 2, 1, 0. The period is at least 2, so a top of
	// 0 never divides by zero.
	const int period = std::max(2, 2 * top), phase = std::abs(step % period);
	return phase > top ? period - phase : phase;
}

void drawPath(mGraphics& g, int x, int y, std::initializer_list<Point> points)
{
	// Starts at the second point and looks back one; a single point draws nothing, and a closed
	// shape must repeat its first point.
	for (const Point* to = points.begin() + 1; to < points.end(); to++)
		g.drawLine(x + to[-1].x, y + to[-1].y, x + to->x, y + to->y);
}

void drawDiamond(mGraphics& g, int x, int y, int radius)
{
	drawPath(g, x, y, {{0, -radius}, {radius, 0}, {0, radius}, {-radius, 0}, {0, -radius}});
}

void drawSpark(mGraphics& g, int x, int y, int size) { g.fillRect(x, y, size, size); }

int heightAt(const Ref<Image>& image, int width)
{
	// A picture of 40 by 30 at width 20 becomes 15 high. Flat pictures keep at least one pixel.
	return std::max(1, image->getHeight() * width / std::max(1, image->getWidth()));
}

void paintWide(mGraphics& g, const Ref<Image>& image, int x, int y, int width, int alpha, int anchor,
			   int transform)
{
	g.drawRegionScale(image, 0, 0, image->getWidth(), image->getHeight(), transform, x, y, width,
					  heightAt(image, width), anchor, alpha);
}

} // namespace vestarn

#pragma once

#include <initializer_list>

#include "core/Ref.h"
#include "shell/mGraphics.h"

/** What several painters of the added features draw with. */
namespace vestarn {

/** Levels of titles, bloodlines and the like show as one of ten. */
constexpr int shownLevel(int level) { return level < 0 ? 0 : level > 9 ? 9 : level; }

/** 0 up to `top` and down again, one for each step. */
int swing(int step, int top);

struct Point {
	int x, y;
};

/** Lines from point to point, counted from (x, y). */
void drawPath(mGraphics& g, int x, int y, std::initializer_list<Point> points);
void drawDiamond(mGraphics& g, int x, int y, int radius);

/** A filled square with its upper left corner there. */
void drawSpark(mGraphics& g, int x, int y, int size);

/** The height that keeps the picture's proportions at a width. */
int heightAt(const Ref<Image>& image, int width);

/** The whole picture as wide as that. */
void paintWide(mGraphics& g, const Ref<Image>& image, int x, int y, int width, int alpha,
			   int anchor = mGraphics::CENTRED, int transform = mGraphics::TRANS_NONE);

} // namespace vestarn

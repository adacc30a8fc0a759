/*
 * Draws a bloodline in three ways: a burst of 900 ms when it awakens, a few sparks around a
 * character, and a pulsing preview. Burst and preview show the level's picture twice, a wide faint
 * copy under a strong one; without a picture they draw a seal of lines with the element's sign
 * instead. The level picks the picture and the fallback colours, the element only the sign in the
 * seal. Apart from the pictures nothing is kept between calls: all movement comes from the elapsed
 * time or the game tick.
 */
#include <algorithm>
#include <cstdlib>

#include "features/renderers/OnCharacters.h"
#include "features/renderers/PictureSet.h"
#include "features/renderers/Shapes.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"

namespace vestarn::BloodlineRenderer {

namespace {

struct Level {
	const char* picture;
	int primary, secondary; // where the server names no colour
};

constexpr Level levels[] = {
	{"00_fire", 0xFF5A36, 0xFFD15C},      {"01_wind", 0x64E572, 0xD7FF9C},
	{"02_lightning", 0x56C8FF, 0xF1F7FF}, {"03_ice", 0x9BEAFF, 0xFFFFFF},
	{"04_lava", 0xFF8A2B, 0xFFED7D},      {"05_magnet", 0xB67CFF, 0xFF8BE8},
	{"06_wood", 0x55C96B, 0xB4FF79},      {"07_storm", 0x4169E1, 0x87D9FF},
	{"08_dust", 0xF3E7A1, 0xE7B8FF},      {"09_six_paths", 0xFFF4C2, 0xB8F4FF},
};

constinit PictureSet<10> pictures([](int level) {
	return std::string("Bloodlines/bloodline_") + levels[level].picture;
});

// A colour of 0 counts as none given and is replaced by the level's own, so pure black cannot be
// asked for.
struct Colours {
	Colours(int level, int primary, int secondary)
		: primary(primary != 0 ? primary : levels[shownLevel(level)].primary),
		  secondary(secondary != 0 ? secondary : levels[shownLevel(level)].secondary)
	{}
	int primary, secondary;
};

/** The signs of the elements, line by line around their middle. */
struct Stroke {
	int element;
	Point from, to;
};
constexpr Stroke strokes[] = {
	{0, {0, 8}, {-5, 0}},    {0, {-5, 0}, {0, -10}}, {0, {0, -10}, {6, -1}},  {0, {6, -1}, {0, 8}},
	{1, {-10, -4}, {7, -4}}, {1, {7, -4}, {11, 0}},  {1, {-7, 3}, {9, 3}},    {1, {-3, 9}, {5, 9}},
	{2, {3, -12}, {-5, 0}},  {2, {-5, 0}, {2, 0}},   {2, {2, 0}, {-4, 13}},   {3, {0, -13}, {0, 13}},
	{3, {-12, 0}, {12, 0}},  {3, {-9, -9}, {9, 9}},  {3, {9, -9}, {-9, 9}},   {4, {-11, 8}, {-5, -8}},
	{4, {-5, -8}, {0, 5}},   {4, {0, 5}, {5, -10}},  {4, {5, -10}, {11, 8}},  {5, {-10, -10}, {-10, 7}},
	{5, {-10, 7}, {0, 12}},  {5, {0, 12}, {10, 7}},  {5, {10, 7}, {10, -10}}, {6, {0, 13}, {0, -11}},
	{6, {0, -5}, {-9, -11}}, {6, {0, 0}, {10, -7}},  {6, {0, 5}, {-8, 0}},    {7, {-12, 5}, {-4, -8}},
	{7, {-4, -8}, {3, 7}},   {7, {3, 7}, {12, -5}},
};
// Squares for the elements 8 and 9, which have no strokes; x and y lead from the sign's middle to
// the upper left corner.
struct Frame {
	int element, x, y, size;
	bool isFilled;
};
constexpr Frame frames[] = {
	{8, -9, -9, 18, false}, {8, -5, -5, 10, false}, {8, -1, -1, 3, true}, {9, -11, -11, 22, false},
	{9, -2, -2, 5, true},   {9, -9, -12, 3, true},  {9, -9, 10, 3, true}, {9, -1, -15, 3, true},
	{9, -1, 13, 3, true},   {9, 7, -12, 3, true},   {9, 7, 10, 3, true},
};

void paintElementMark(mGraphics& g, int element, int x, int y)
{
	// Brings every number into 0 to 9, negative ones too: -3 % 10 is -3, and (-3 + 10) % 10 gives
	// 7.
	element = (element % 10 + 10) % 10;
	for (const auto& [of, from, to] : strokes)
		if (of == element)
			g.drawLine(x + from.x, y + from.y, x + to.x, y + to.y);
	for (const auto& [of, dx, dy, size, isFilled] : frames) {
		if (of != element)
			continue;
		if (isFilled)
			drawSpark(g, x + dx, y + dy, size);
		else
			g.drawRect(x + dx, y + dy, size, size);
	}
}

/** Stands for a picture that is missing. */
void paintSeal(mGraphics& g, int element, const Colours& colours, int x, int y, int radius, int pulse)
{
	// The sign inside has a fixed size, so the seal does not shrink below 12 nor its inner square
	// below 6. Only the two outer sparks use reach, which grows by two pixels for each step of the
	// pulse.
	const int r = std::max(12, radius), inner = std::max(6, r / 2), reach = r + 2 * pulse;
	g.setColor(colours.primary);
	g.drawRect(x - r, y - r / 2, 2 * r, r);
	drawDiamond(g, x, y, r);
	g.setColor(colours.secondary);
	g.drawRect(x - inner, y - inner, 2 * inner, 2 * inner);
	drawPath(g, x, y, {{-inner, -inner}, {inner, inner}});
	drawPath(g, x, y, {{inner, -inner}, {-inner, inner}});
	g.setColor(pulse % 2 != 0 ? colours.primary : colours.secondary);
	paintElementMark(g, element, x, y);
	drawSpark(g, x - reach, y - pulse, 2);
	drawSpark(g, x + reach - 1, y + pulse, 2);
}

/** Comes quickly, stays, and fades. */
int awakenAlpha(int elapsed)
{
	// Rises from 70 to 233 within 140 ms, holds 235 until 700, then falls evenly: at 800 it is 100
	// * 235 / 200 = 117, at 900 it is 0.
	if (elapsed < 140)
		return elapsed * 165 / 140 + 70;
	return elapsed <= 700 ? 235 : std::max(0, (900 - elapsed) * 235 / 200);
}

void paintImageSparks(mGraphics& g, int level, const Colours& colours, int x, int y, int pulse)
{
	// Runs through 0 to 17, five ahead for each level. The colour changes halfway, and the
	// different divisors keep the sparks from moving alike.
	const int a = (5 * level + GameCanvas::gameTick) % 18;
	g.setColor(a < 9 ? colours.secondary : colours.primary);
	drawSpark(g, x + a / 3 - level - pulse - 30, y - a % 5 - 9, 2);
	drawSpark(g, x + level + pulse - a / 4 + 30, y - a % 7 + 7, 2);
	if (level > 6)
		drawSpark(g, x - 1, y + a % 7 - 34, 2);
}

} // namespace

void paintAwaken(mGraphics& g, int level, int element, int primaryColor, int secondaryColor, int x, int y,
				 int elapsed)
{
	// Outside the 900 ms nothing is drawn, so a caller may go on with a growing time after the
	// end.
	if (level < 0 || elapsed < 0 || elapsed >= 900)
		return;
	const Colours colours(level, primaryColor, secondaryColor);
	const int pulse = swing(elapsed / 45, 4);
	const Ref<Image>& picture = pictures[shownLevel(level)];
	if (!picture)
		return paintSeal(g, element, colours, x, y - 22, level + 2 * pulse + 18, pulse);
	const int alpha = awakenAlpha(elapsed), width = pulse + 2 * shownLevel(level) + 62;
	// The copy below is six pixels wider and shows as a rim: 47 when the picture has 235, and not
	// less than 14.
	paintWide(g, picture, x, y - 25, width + 6, std::max(14, alpha / 5));
	paintWide(g, picture, x, y - 25, width, alpha);
	paintImageSparks(g, shownLevel(level), colours, x, y - 25, pulse);
}

void paintPassive(mGraphics& g, int level, int element, int primaryColor, int secondaryColor, int x, int y,
				  int seed)
{
	if (level < 0)
		return;
	const Colours colours(level, primaryColor, secondaryColor);
	// The remainder is taken before abs, so no seed can overflow it. It shifts the cycle of 18
	// ticks, which lets seeds set characters apart.
	const int t = (GameCanvas::gameTick + std::abs(seed % 18)) % 18, rise = t % 4;
	g.setColor(t < 9 ? colours.primary : colours.secondary);
	drawSpark(g, x + t % 5 - 8, y - rise - 2, 2);
	drawSpark(g, x - rise + 6, y + t % 3 - 5, 2);
	// From level 5 on a third spark shows higher up, on every third tick.
	if (level <= 4 || t % 3 != 0)
		return;
	g.setColor(colours.secondary);
	drawSpark(g, x - 1, y - 17, 2);
}

void paintPreview(mGraphics& g, int level, int element, int primaryColor, int secondaryColor, int x, int y)
{
	// The clock is the game tick at a third of its speed, as a preview has no start to count from.
	const int pulse = swing(GameCanvas::gameTick / 3, 3);
	const Ref<Image>& picture = pictures[shownLevel(level)];
	if (!picture)
		return paintSeal(g, element, {level, primaryColor, secondaryColor}, x, y, pulse + 22, pulse);
	const int width = pulse + (level >= 8 ? 50 : 48);
	paintWide(g, picture, x, y, width + 4, 45);
	paintWide(g, picture, x, y, width, 225);
}

} // namespace vestarn::BloodlineRenderer

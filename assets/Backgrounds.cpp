/*
 * Draws the layers of the game's backgrounds, then clouds, sun, moon and fog. Each row of the
 * layers table holds a name, a size, a drawing function and a Look; drawBackgrounds calls the
 * function with that Look, which supplies colours, haze and seed. Positions and sizes come from
 * noise with that seed, and nothing is kept between calls. Layers repeat sideways, so shapes that
 * may cross an end go through wrapped. In trees, bamboo and village the plants come first, then
 * the ground that hides their feet, then the haze over both.
 */
#include <cmath>
#include <string>

#include "Drawings.h"

namespace art {

namespace {

/** One layer of a background: what is drawn on it, in which tones, and how much of the sky lies over it. */
struct Look {
	Material ground;
	Colour sky;
	double haze;
	// Feeds the noise. Each row of the table has its own, so two layers with the same drawing
	// still differ.
	int seed;
};

using LayerDrawing = void (*)(Painter&, const Look&);

Shape whole(const Painter& p) { return box(0, 0, p.width(), p.height()); }

/** Layers stand side by side: what leaves one end comes in at the other. */
void wrapped(Painter& p, double x, const std::function<void()>& draw)
{
	// Draws three times, one picture width apart, so draw must give the same result each time. At
	// x 250 in a width of 256 the copies stand at -6, 250 and 506: what the second loses on the
	// right, the first shows on the left.
	for (const int turn : {-1, 0, 1})
		p.placed({.x = x + turn * p.width()}, draw);
}

// A number that the callers treat as 0 to 1. Equal keys give equal values, so a caller that needs
// several for one item adds an offset beyond its count of items, such as i + 50 in meadow for at
// most 42 tufts.
double dice(const Look& look, int number) { return noise({number * 7.0, look.seed * 3.0}, 1, look.seed); }

/** Height of rolling ground at x, 0 to 1. */
double roll(const Painter& p, const Look& look, double x, double size)
{
	return noise({x, 0}, size, look.seed, p.width());
}

void haze(Painter& p, const Look& look)
{
	if (look.haze > 0)
		p.tint(look.sky, look.haze);
}

/** Flat at the top, so that what stands behind it has a foot. */
void meadow(Painter& p, const Look& look)
{
	const Material& m = look.ground;
	p.fill(whole(p), Filling([&](const Spot& spot) {
			   const double y = spot.at.y + 3 * noise(spot.at, 6, look.seed, p.width());
			   return y < 3 ? m.light : y < p.height() * 0.45 ? m.mid : m.dark;
		   }));
	for (int i = 0; i < p.width() / 6; i++)
		wrapped(p, i * 6 + 4 * dice(look, i), [&] {
			const double y = 8 + (p.height() - 10) * dice(look, i + 50);
			p.fill(line({{0, y}, {1, y - 2.5}}), m.light);
			p.fill(line({{1, y}, {3, y - 2}}), m.light);
		});
	haze(p, look);
}

// One mountain with its foot on the lower end, its tip at x 0 and width to either side, so it is 2
// * width across. The dark polygon is the whole outline; the mid one covers the left flank up to a
// jagged ridge.
void peak(Painter& p, const Look& look, double width, double height, bool hasSnow)
{
	const Material& m = look.ground;
	const double foot = p.height(), top = foot - height;
	p.fill(polygon({{-width, foot},
					{-width * 0.4, top + height * 0.35},
					{0, top},
					{width * 0.45, top + height * 0.4},
					{width, foot}}),
		   m.dark);
	p.fill(polygon({{-width, foot},
					{-width * 0.4, top + height * 0.35},
					{0, top},
					{width * 0.05, top + height * 0.3},
					{-width * 0.12, top + height * 0.5},
					{width * 0.1, top + height * 0.75},
					{-width * 0.1, foot}}),
		   m.mid);
	if (!hasSnow)
		return;
	p.fill(polygon({{-width * 0.2, top + height * 0.18},
					{0, top},
					{width * 0.22, top + height * 0.2},
					{width * 0.1, top + height * 0.17},
					{width * 0.03, top + height * 0.27},
					{-width * 0.07, top + height * 0.18},
					{-width * 0.13, top + height * 0.26}}),
		   paper.light);
}

/** Mist at the foot lifts what stands before it. */
void mist(Painter& p, const Look& look)
{
	// Both boxes run past the lower end. Where they overlap, in the lowest 12%, the two coats add
	// up to about 32%: 1 - 0.85 * 0.8.
	p.fill(box(0, p.height() * 0.75, p.width(), p.height()), look.sky.faint(0.15));
	p.fill(box(0, p.height() * 0.88, p.width(), p.height()), look.sky.faint(0.2));
}

// Tall peaks first, then lower ones before them, half a step aside to fill the gaps. At a width of
// 320 there are 4 to a row, the tall at 20, 100, 180 and 260, the low at 60, 140, 220 and 300.
void peaks(Painter& p, const Look& look, bool hasSnow)
{
	// Widths under 70 divide to 0; the minimum still gives the layers 64 wide one peak per row.
	const int count = std::max(1, p.width() / 70);
	p.layer([&] {
		for (const int row : {0, 1})
			for (int i = 0; i < count; i++)
				wrapped(p, (i + 0.5 * row + 0.25) * p.width() / count, [&] {
					const double height =
						p.height() * (row == 0 ? 0.75 + 0.2 * dice(look, i) : 0.5 + 0.15 * dice(look, i + 9));
					// Capped for narrow layers: at 64 wide a peak reaches at most 48 to either
					// side, less than one width, so the copies from wrapped still cover it.
					peak(p, look, std::min(height * 0.95, p.width() * 0.75), height, hasSnow && row == 0);
				});
		haze(p, look);
	});
}

void mountains(Painter& p, const Look& look)
{
	peaks(p, look, false);
	mist(p, look);
}

void snowyMountains(Painter& p, const Look& look)
{
	peaks(p, look, true);
	mist(p, look);
}

void peaksByNight(Painter& p, const Look& look)
{
	peaks(p, look, false);
	// Comes after the haze inside peaks, so the lowest fifth keeps the plain dark shade.
	p.fill(box(0, p.height() * 0.8, p.width(), p.height()), look.ground.dark);
}

/** Soft ground under trees and houses, a fifth of the picture high. */
void knoll(Painter& p, const Look& look)
{
	const Material& m = look.ground;
	p.fill(whole(p), Filling([&](const Spot& spot) {
			   // The top lies between 72 and 86% of the way down. In forest and firs the trees
			   // have their foot at 88%, in village at 86%, so the knoll drawn after them hides
			   // it.
			   const double top = p.height() * (0.86 - 0.14 * roll(p, look, spot.at.x, 40));
			   return spot.at.y < top         ? Colour()
					  : spot.at.y < top + 1.5 ? m.light
					  : spot.at.y < top + 6   ? m.mid
											  : m.dark;
		   }));
}

// Stands at x 0 with its trunk on foot; size is roughly the whole height, as the crown ends at
// 1.03 * size.
void roundTree(Painter& p, const Material& m, double foot, double size)
{
	p.fill(limb({0, foot}, {0, foot - size * 0.6}, size * 0.14, size * 0.09), timber.dark);
	p.fill(circle(0, foot - size * 0.7, size * 0.33) | circle(-size * 0.25, foot - size * 0.52, size * 0.24) |
			   circle(size * 0.25, foot - size * 0.52, size * 0.25),
		   m.dark);
	p.fill(circle(-size * 0.05, foot - size * 0.75, size * 0.25) |
			   circle(-size * 0.28, foot - size * 0.56, size * 0.17),
		   m.mid);
	p.fill(circle(-size * 0.12, foot - size * 0.84, size * 0.1), m.light);
}

void fir(Painter& p, const Material& m, double foot, double size)
{
	p.fill(box(-size * 0.04, foot - size * 0.2, size * 0.08, size * 0.2), timber.dark);
	for (const double up : {0.12, 0.36, 0.6}) {
		const double width = size * (0.34 - up * 0.3), y = foot - size * up;
		p.fill(polygon({{-width, y}, {0, y - size * 0.42}, {width, y}}), m.dark);
		p.fill(polygon({{-width, y}, {0, y - size * 0.42}, {-width * 0.1, y}}), m.mid);
	}
}

void trees(Painter& p, const Look& look, void (*tree)(Painter&, const Material&, double, double))
{
	const int count = p.width() / 15;
	p.layer([&] {
		for (int i = 0; i < count; i++)
			wrapped(p, (i + 0.6 * dice(look, i)) * p.width() / count, [&] {
				// The tallest tree takes 85% of the height above a foot at 88%, so even a round
				// crown, 1.03 times its size, ends just inside the picture: 0.88 - 0.85 * 1.03 =
				// 0.0045.
				tree(p, look.ground, p.height() * 0.88, p.height() * (0.45 + 0.4 * dice(look, i + 30)));
			});
		knoll(p, look);
		haze(p, look);
	});
}

void forest(Painter& p, const Look& look) { trees(p, look, roundTree); }
void firs(Painter& p, const Look& look) { trees(p, look, fir); }

void bamboo(Painter& p, const Look& look)
{
	const Material& m = look.ground;
	p.layer([&] {
		for (int i = 0; i < p.width() / 9; i++)
			wrapped(p, i * 9 + 6 * dice(look, i), [&] {
				const double top = p.height() * 0.35 * dice(look, i + 40), lean = 6 * dice(look, i + 80) - 3;
				p.fill(limb({0, p.height() * 1.0}, {lean, top}, 3, 1.5), i % 2 ? m.dark : m.mid);
				// Joints every 12, starting 8 below the top. Their shift is nearly the full lean
				// up there and shrinks further down, which follows the slant of the stalk.
				for (double y = top + 8; y < p.height(); y += 12)
					p.fill(box(lean * (1 - (y - top) / p.height()) - 1.5, y, 3, 0.5), m.edge);
				// Here leaf is a point beside the stalk's top and hides the material of that name.
				for (const Point leaf : {Point{-7, 6}, {6, 9}, {-6, 18}, {7, 22}})
					p.fill(limb({lean, top + leaf.y - 3}, {lean + leaf.x, top + leaf.y}, 2, 0.5),
						   leaf.x < 0 ? m.light : m.mid);
			});
		knoll(p, look);
		haze(p, look);
	});
}

void house(Painter& p, double foot, double size)
{
	p.fill(box(-size * 0.4, foot - size * 0.5, size * 0.8, size * 0.5), paper.dark);
	p.fill(box(-size * 0.4, foot - size * 0.5, size * 0.8, size * 0.08), timber.dark);
	p.fill(box(-size * 0.1, foot - size * 0.36, size * 0.22, size * 0.36), timber.edge);
	p.fill(box(size * 0.2, foot - size * 0.34, size * 0.12, size * 0.12), gold.light);
	p.fill(polygon({{-size * 0.6, foot - size * 0.42},
					{-size * 0.28, foot - size * 0.88},
					{size * 0.28, foot - size * 0.88},
					{size * 0.6, foot - size * 0.42}}),
		   timber.dark);
	p.fill(polygon({{-size * 0.56, foot - size * 0.47},
					{-size * 0.28, foot - size * 0.88},
					{size * 0.1, foot - size * 0.88},
					{-size * 0.05, foot - size * 0.47}}),
		   timber.mid);
}

void village(Painter& p, const Look& look)
{
	const double foot = p.height() * 0.86;
	p.layer([&] {
		for (int i = 0; i < 9; i++)
			wrapped(p, i * p.width() / 9.0 + 6 * dice(look, i),
					[&] { roundTree(p, look.ground, foot, p.height() * (0.42 + 0.3 * dice(look, i + 20))); });
		// Fixed places and sizes, which fit the one village in the table, 192 wide. Drawn after
		// the trees, the houses stand before them.
		for (const Point at : {Point{30, 34}, {82, 28}, {141, 36}})
			wrapped(p, at.x, [&] { house(p, foot, at.y); });
		knoll(p, look);
		haze(p, look);
	});
}

/** Rock that comes out of the dark above. */
void rockWall(Painter& p, const Look& look)
{
	const Material& m = look.ground;
	p.fill(whole(p), Filling([&](const Spot& spot) {
			   const Point at{spot.at.x, spot.at.y * 0.6};
			   const double rock =
				   0.7 * noise(at, 28, look.seed, p.width()) + 0.3 * noise(at, 9, look.seed + 1, p.width());
			   return rock > 0.6 ? m.mid : rock > 0.45 ? m.dark : m.edge;
		   }));
	haze(p, look);
	// Twelve coats of sky from the top, each shorter than the last. The first reaches 30% down;
	// the topmost rows get all twelve and are about 97% covered: 1 - 0.75^12.
	for (int i = 0; i < 12; i++)
		p.fill(box(0, 0, p.width(), p.height() * 0.3 * (1 - i / 12.0)), look.sky.faint(0.25));
	p.fill(box(0, 0, p.width(), 2), look.sky);
}

/** Pillars that rise from below, with room between them. */
void pillars(Painter& p, const Look& look)
{
	const Material& m = look.ground;
	p.layer([&] {
		for (int i = 0; i < p.width() / 32; i++)
			wrapped(p, i * 32 + 18 * dice(look, i), [&] {
				const double top = p.height() * (0.15 + 0.5 * dice(look, i + 10)),
							 w = 9 + 8 * dice(look, i + 20);
				const double foot = p.height();
				p.fill(polygon({{-w, foot}, {-w * 0.45, top + 24}, {0, top}, {w * 0.4, top + 20}, {w, foot}}),
					   m.dark);
				p.fill(polygon({{-w, foot}, {-w * 0.45, top + 24}, {0, top}, {-w * 0.2, foot}}), m.mid);
			});
		haze(p, look);
	});
}

/** Pillars before a wall, without a gap. */
void cavern(Painter& p, const Look& look)
{
	Look farther = look;
	farther.haze = look.haze + 0.3;
	// Closes the gaps, which pillars itself leaves empty.
	p.fill(whole(p), look.ground.edge);
	// The farther row comes first, with more haze. The nearer one takes another seed, or both rows
	// would stand in the same places.
	pillars(p, farther);
	pillars(p, {look.ground, look.sky, look.haze, look.seed + 5});
}

/** Still water up to its horizon, a third of the way down; islands on it. */
void sea(Painter& p, const Look& look)
{
	const double horizon = p.height() * 0.3;
	p.layer([&] {
		for (int i = 0; i < p.width() / 80; i++)
			wrapped(p, i * 80 + 40 * dice(look, i), [&] {
				const double w = 20 + 26 * dice(look, i + 10), h = horizon * (0.4 + 0.6 * dice(look, i + 20));
				// The islands reach 2 below the horizon; the water, drawn later, covers that part
				// and gives them a straight foot.
				p.fill(blob({{-w, horizon + 2},
							 {-w * 0.5, horizon - h * 0.7},
							 {0, horizon - h},
							 {w * 0.6, horizon - h * 0.5},
							 {w, horizon + 2}}),
					   jade.mid);
			});
		p.tint(look.sky, 0.45);
	});
	p.fill(box(0, horizon, p.width(), p.height()),
		   gradient({look.ground.light, look.ground.mid, look.ground.mid, look.ground.dark}, {0, horizon},
					{0, static_cast<double>(p.height())}));
	for (int i = 0; i < p.width() / 5; i++)
		wrapped(p, dice(look, i + 100) * p.width(), [&] {
			const double y = horizon + 3 + (p.height() - horizon - 4) * dice(look, i + 200);
			// Glints grow longer towards the viewer: little more than 2 near the horizon, about 15
			// at the lower end of a picture 160 high.
			p.fill(box(0, y, 2 + (y - horizon) * 0.12, 0.5), look.ground.light.faint(0.8));
		});
}

/** Hewn blocks with a beam above, one storey high. */
void masonry(Painter& p, const Look& look)
{
	const Material& m = look.ground;
	p.fill(whole(p), m.edge);
	// Blocks of 23 by 11 on a grid of 24 by 12 leave joints of 1 in the edge shade. Odd rows move
	// by half a block, and wrapped fills the half left open at the other end. The width must be a
	// multiple of 24, as 240 is, because the division drops the rest.
	for (int row = 0; row * 12 < p.height(); row++)
		for (int column = 0; column < p.width() / 24; column++)
			wrapped(p, column * 24 + row % 2 * 12, [&] {
				p.fill(box(0, row * 12, 23, 11), dice(look, row * 20 + column) > 0.6 ? m.mid : m.dark);
				p.fill(box(0, row * 12, 23, 1), m.mid);
			});
	p.fill(box(0, 0, p.width(), 6), lacquer.dark);
	p.fill(box(0, 0, p.width(), 1.5), lacquer.mid);
	haze(p, look);
}

/** The wall's upper end: roofs before the night. */
void roofs(Painter& p, const Look& look)
{
	const double foot = p.height();
	p.fill(box(0, foot * 0.7, p.width(), foot), look.ground.dark);
	// Not wrapped: two houses 80 apart, each reaching 34 to either side, stay inside a width of
	// 160 and repeat evenly there.
	for (const double x : {40.0, 120.0}) {
		p.fill(box(x - 20, foot * 0.5, 40, foot), look.ground.dark);
		p.fill(polygon({{x - 34, foot * 0.55},
						{x - 22, foot * 0.48},
						{x, foot * 0.3},
						{x + 22, foot * 0.48},
						{x + 34, foot * 0.55}}),
			   lacquer.dark);
		p.fill(box(x - 5, foot * 0.62, 4, 6), flame.light);
		p.fill(box(x + 2, foot * 0.62, 4, 6), flame.light);
	}
	p.fill(box(0, foot * 0.7, p.width(), 5), lacquer.dark);
}

/** Broken towers and walls against the sky. */
void ruins(Painter& p, const Look& look)
{
	const Material& m = look.ground;
	p.layer([&] {
		for (int i = 0; i < p.width() / 48; i++)
			wrapped(p, i * 48 + 20 * dice(look, i), [&] {
				// A tower's top lies at most 40% down, so it rises above the wall that begins at
				// 60% and covers its foot.
				const double top = p.height() * (0.05 + 0.35 * dice(look, i + 10)),
							 w = 8 + 7 * dice(look, i + 20);
				p.fill(polygon({{-w, p.height() * 1.0},
								{-w, top + 8},
								{-w * 0.3, top + 3},
								{0, top + 9},
								{w * 0.5, top},
								{w, top + 5},
								{w, p.height() * 1.0}}),
					   m.dark);
				p.fill(box(-w, top + 9, w * 0.5, p.height()), m.mid);
				p.fill(rounded(w * 0.1, top + 18, 4, 8, 2), m.edge);
			});
		p.fill(box(0, p.height() * 0.6, p.width(), p.height()), m.dark);
		p.fill(box(0, p.height() * 0.6, p.width(), 2), m.mid);
		haze(p, look);
	});
}

// The shades of a material run from darkest to lightest: edge, dark, mid, light.
constexpr Material basalt{0x16101E, 0x2C2438, 0x4A4058, 0x7C7088};
constexpr Material granite{0x2A3040, 0x4A4058, 0x5A6678, 0x98A6B4};
constexpr Material snowfield{0x98A6B4, 0xB4E4F6, 0xE0EAEE, 0xFFFBEE};
constexpr Material blossom{0x9A1A22, 0xCE8A5E, 0xF7876A, 0xFFE4C4};
constexpr Material dusk{0x30164A, 0x5E307C, 0x9258B0, 0xD0A2E2};
constexpr Material ember{0x3C1400, 0x642200, 0x923200, 0xE84F00};

/** By layer and number, as the game names them. Farther layers have more of the sky over them. */
constexpr struct {
	// Added to bg/bg for the picture's name, so it must be unique: 113 becomes bg/bg113.
	const char* name;
	int width, height;
	LayerDrawing draw;
	Look look;
} layers[] = {
	// Over the village and the open fields the game repeats each layer at a width of its own.
	{"00", 24, 44, meadow, {leaf, 0x5AB2EF, 0, 1}},
	{"10", 24, 50, meadow, {leaf, 0x5AB2EF, 0.2, 2}},
	{"20", 192, 84, village, {leaf, 0x5AB2EF, 0.25, 3}},
	{"30", 64, 92, mountains, {jade, 0x5AB2EF, 0.55, 4}},
	{"01", 24, 44, meadow, {leaf, 0x4880F8, 0, 5}},
	{"11", 24, 50, meadow, {gold, 0x4880F8, 0.15, 6}},
	{"21", 192, 78, firs, {jade, 0x4880F8, 0.25, 7}},
	{"31", 64, 100, snowyMountains, {water, 0x4880F8, 0.35, 8}},

	{"02", 256, 50, meadow, {leaf, 0x28C7F7, 0, 11}},
	{"12", 256, 50, meadow, {leaf, 0x28C7F7, 0.25, 12}},
	{"22", 256, 70, forest, {leaf, 0x28C7F7, 0.35, 13}},
	{"32", 320, 110, mountains, {jade, 0x28C7F7, 0.6, 14}},
	{"03", 256, 50, meadow, {jade, 0x31C7F7, 0, 21}},
	{"13", 256, 59, meadow, {leaf, 0x31C7F7, 0.2, 22}},
	{"23", 256, 130, bamboo, {leaf, 0x31C7F7, 0.25, 23}},
	{"33", 320, 160, bamboo, {jade, 0x31C7F7, 0.6, 24}},
	{"04", 256, 100, cavern, {basalt, 0x000000, 0, 31}},
	{"34", 256, 200, rockWall, {granite, 0x000000, 0.4, 32}},
	{"05", 256, 50, meadow, {snowfield, 0xBDFFFF, 0, 41}},
	{"15", 256, 62, meadow, {snowfield, 0xBDFFFF, 0.3, 42}},
	{"25", 320, 130, snowyMountains, {water, 0xBDFFFF, 0.4, 43}},
	{"06", 256, 50, meadow, {jade, 0x3192C6, 0, 51}},
	{"16", 256, 50, meadow, {water, 0x3192C6, 0.2, 52}},
	{"26", 256, 64, firs, {jade, 0x3192C6, 0.35, 53}},
	{"35", 320, 120, mountains, {water, 0x3192C6, 0.4, 54}},
	{"07", 256, 260, pillars, {granite, 0x171808, 0.1, 61}},
	{"17", 256, 260, rockWall, {granite, 0x171808, 0.3, 62}},
	{"08", 256, 50, meadow, {leaf, 0xFFBFBC, 0.1, 71}},
	{"18", 256, 66, meadow, {blossom, 0xFFBFBC, 0.2, 72}},
	{"28", 256, 86, forest, {blossom, 0xFFBFBC, 0.2, 73}},
	{"37", 320, 130, snowyMountains, {violet, 0xFFBFBC, 0.5, 74}},
	{"09", 240, 75, masonry, {basalt, 0x000000, 0.2, 81}},
	{"38", 160, 130, roofs, {basalt, 0x000000, 0, 82}},
	{"010", 256, 60, forest, {jade, 0x139CAA, 0, 91}},
	{"011", 256, 60, firs, {jade, 0x139CAA, 0.1, 92}},
	{"39", 320, 160, sea, {water, 0x139CAA, 0, 93}},
	{"013", 256, 80, ruins, {basalt, 0x000000, 0, 101}},
	{"113", 320, 200, peaksByNight, {dusk, 0x000000, 0.5, 102}},
	{"014", 256, 50, meadow, {steel, 0x4A7EB5, 0.1, 111}},
	{"114", 256, 50, meadow, {steel, 0x4A7EB5, 0.35, 112}},
	{"214", 320, 150, snowyMountains, {steel, 0x4A7EB5, 0.45, 113}},
	{"015", 256, 120, pillars, {ember, 0x2E100A, 0.2, 121}},
	{"115", 320, 200, peaksByNight, {ember, 0x2E100A, 0.45, 122}},
	{"016", 256, 120, ruins, {steel, 0x426A84, 0.2, 131}},
	{"116", 256, 200, ruins, {steel, 0x426A84, 0.5, 132}},
	{"216", 320, 160, mountains, {steel, 0x426A84, 0.7, 133}},
};

// Works in fractions of the picture, so one shape serves all three cloud sizes. The lighter coats
// are the body moved up and cut with itself, so they stay within the outline and leave the darker
// shade visible below.
void cloud(Painter& p, const Material& m)
{
	const double w = p.width(), h = p.height();
	const Shape body = ellipse(w * 0.5, h * 0.45, w * 0.24, h * 0.42) |
					   ellipse(w * 0.28, h * 0.62, w * 0.2, h * 0.28) |
					   ellipse(w * 0.74, h * 0.62, w * 0.2, h * 0.3) |
					   rounded(w * 0.08, h * 0.6, w * 0.84, h * 0.36, h * 0.18);
	p.fill(body, m.dark);
	p.fill(body & body.moved(-1, -h * 0.1), m.mid);
	p.fill(body & body.moved(-w * 0.03, -h * 0.24), m.light);
}

void sun(Painter& p)
{
	p.fill(circle(20, 20, 19), gold.light.faint(0.25));
	p.fill(circle(20, 20, 16), gold.light.faint(0.4));
	p.fill(circle(20, 20, 12), gold.light);
	p.fill(circle(18, 18, 8), paper.light);
}

void moon(Painter& p)
{
	p.fill(circle(20, 20, 19), paper.light.faint(0.12));
	p.fill(circle(20, 20, 14), paper.mid);
	p.fill(circle(19, 19, 12), paper.light);
	for (const Point at : {Point{15, 16}, {24, 22}, {18, 26}})
		p.fill(circle(at.x, at.y, 2.2), paper.mid);
}

/** Thicker towards the middle. */
void fog(Painter& p)
{
	// Six coats of 9%, each narrower than the last by 7% of the height on either side. Where all
	// six overlap they cover about 43%: 1 - 0.91^6. Each has its own noise, so their borders
	// differ; where reach falls below 0 nothing is drawn.
	for (int i = 0; i < 6; i++)
		p.fill(whole(p), Filling([&, i](const Spot& spot) {
				   const double reach =
					   p.height() * (0.5 - 0.07 * i) - 8 * noise({spot.at.x, 0}, 32, i, p.width());
				   return std::abs(spot.at.y - p.height() / 2.0) < reach ? paper.light.faint(0.09) : Colour();
			   }));
}

} // namespace

void drawBackgrounds(const Output& output)
{
	const PictureFolder& pictures = output.resources;
	for (const auto& layer : layers)
		pictures.picture("bg/bg" + std::string(layer.name), layer.width, layer.height,
						 [&](Painter& p) { layer.draw(p, layer.look); });
	pictures.picture("bg/cl0", 64, 24, [](Painter& p) {
		cloud(p, {steel.edge, water.light, steel.light, paper.light});
	});
	pictures.picture("bg/cl1", 56, 18, [](Painter& p) { cloud(p, ink); });
	pictures.picture("bg/cl2", 200, 70, [](Painter& p) {
		cloud(p, {ink.edge, ink.edge, ink.dark, ink.mid});
	});
	pictures.picture("bg/sun0", 40, 40, sun);
	pictures.picture("bg/sun1", 40, 40, moon);
	pictures.picture("bg/cloud0", 192, 60, fog);
	pictures.picture("bg/cloud1", 160, 40, fog);
}

} // namespace art

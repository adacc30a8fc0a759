/*
 * Draws the item icons and hands each to the icon folder under a number counted from 5000. Numbers
 * 0 to 11 are crystals computed from their level; the rest come from a table that maps a number to
 * a drawing. Its entries are either plain functions or small lambdas that bind materials and
 * sizes, so one function serves several items. Weapons are drawn along a horizontal axis by
 * functions shared through a header, and `across` tilts them into the icon. Within a drawing the
 * order of the calls matters, as later shapes cover earlier ones.
 */
#include <algorithm>
#include <cmath>
#include <map>

#include "Beasts.h"
#include "Drawings.h"
#include "Figures.h"
#include "Weapons.h"

/**
 * Things that lie in a bag: 24 x 24, seen from the front or slanting from the lower left to the upper right.
 */
namespace art {

namespace {

// Added to an item's number to make the name of its picture: item 12 becomes "5012".
constexpr int firstItem = 5000;

/** Weapons lie across the icon, the hilt at the lower left. */
Drawing across(void (*weapon)(Painter&, double), double length)
{
	// Captures by value, because the drawing is kept in the table long after this call has
	// returned. The axis starts at (3, 21), so a point 26 along it lands near (21.4, 2.6).
	return [=](Painter& p) { p.placed({.x = 3, .y = 21, .turn = -45}, [&] { weapon(p, length); }); };
}

void sparkle(Painter& p, double x, double y, double size)
{
	p.fill(star(x, y, 4, size * 0.25, size), paper.light);
}

/** A cut stone: its table, and facets that catch the light one after another. */
void gem(Painter& p, const Material& m, double cx, double cy, double r)
{
	// All measures but the last sparkle follow from `r`, so the same stone fits a whole icon at
	// 9.5 and a ring at 3.5. It reaches from 0.75 r above the centre to r below it.
	const Shape outline = polygon({{cx - r * 0.6, cy - r * 0.75},
								   {cx + r * 0.6, cy - r * 0.75},
								   {cx + r, cy - r * 0.15},
								   {cx, cy + r},
								   {cx - r, cy - r * 0.15}});
	p.solid(outline, m, 1.5);
	// These facets cover the middle and the left; the right side keeps the shading of the outline
	// beneath.
	p.fill(polygon({{cx - r * 0.45, cy - r * 0.15}, {cx + r * 0.45, cy - r * 0.15}, {cx, cy + r * 0.9}}),
		   m.mid);
	p.fill(polygon({{cx - r * 0.9, cy - r * 0.15}, {cx - r * 0.45, cy - r * 0.15}, {cx, cy + r * 0.9}}),
		   m.light);
	p.fill(polygon({{cx - r * 0.55, cy - r * 0.65},
					{cx + r * 0.5, cy - r * 0.65},
					{cx + r * 0.3, cy - r * 0.2},
					{cx - r * 0.4, cy - r * 0.2}}),
		   m.light);
	sparkle(p, cx - r * 0.35, cy - r * 0.35, 1.8);
}

/** Grows from a splinter to a bunch of shining needles with its level, 1 to 12. */
void upgradeCrystal(Painter& p, int level)
{
	// Pointers, since an array can't hold references.
	const Material* const colours[] = {&steel, &leaf, &water, &violet, &gold};
	// Two levels share a colour: 1 and 2 give index 0, 7 and 8 give 3. The minimum holds levels 9
	// to 12 at index 4, the last one.
	const Material& m = *colours[std::min(level - 1, 8) / 2];
	// Below 9, odd levels have one needle and even levels three, so the bunch fills up within each
	// colour. From 9 on it grows one at a time: 1, 2, 3, and 3 again at level 12.
	const int needles = level < 9 ? 1 + (level + 1) % 2 * 2 : std::min(level - 8, 3);
	// The needles turn about the common foot at (12, 20.5); `x` shifts one sideways before the
	// turn. `height` must exceed 4, or the shoulders would sink below the foot.
	const auto needle = [&](double x, double height, double turn) {
		p.placed({.x = 12, .y = 20.5, .turn = turn}, [&] {
			p.solid(
				polygon(
					{{x - 2.8, 0}, {x - 2.8, 4 - height}, {x, -height}, {x + 2.8, 4 - height}, {x + 2.8, 0}}),
				m, 1.2);
			p.fill(polygon({{x - 2.8, 4 - height}, {x, -height}, {x - 0.3, 5 - height}}), m.light);
			p.fill(line({{x - 0.3, 5 - height}, {x - 0.3, -0.5}}), m.light);
		});
	};
	// The side needles come first so that the middle one stands in front of them.
	if (needles > 1)
		needle(1, 11, 34);
	if (needles > 2)
		needle(-1, 12, -32);
	// Its height grows from 13.4 at level 1 to 17.8 at level 12. A single needle leans by 14
	// degrees, while one with neighbours stands upright.
	needle(0, 13 + level * 0.4, needles > 1 ? 0 : 14);
	// Hides the feet of the needles, and is wider when there are several.
	p.solid(ellipse(12, 20.5, needles > 1 ? 7 : 4.5, 1.8), steel, 0.8);
	// The second argument rises from 1 at level 9 to 4 at level 12. Together with the sparkles at
	// 7 and 11 this sets apart levels that share colour and needles.
	if (level >= 9)
		p.glow(m.light, level - 8);
	if (level >= 7)
		sparkle(p, 8, 6, 2.6);
	if (level >= 11)
		sparkle(p, 18, 10, 2.2);
}

void potion(Painter& p, const Material& liquid, bool isLarge)
{
	// The centre follows from the radius, so both sizes stand on row 21.5: it is 13.9 for the
	// large bottle and 15.7 for the small one.
	const double r = isLarge ? 7.6 : 5.8, cy = 21.5 - r;
	p.solid(box(12 - r * 0.32, cy - r - 3, r * 0.64, 5), paper, 0.8);
	p.fill(ellipse(12, cy, r + 0.5, r + 0.5), steel.edge);
	p.fill(ellipse(12, cy, r, r), water.light);
	// The clip is 0.8 smaller than the glass and leaves a clear wall. It also rounds off the
	// liquid, which is a plain box wider than the bottle.
	p.inside(ellipse(12, cy, r - 0.8, r - 0.8), [&] {
		p.soft(box(2, cy - r * 0.3, 20, 20), liquid, 1.6);
		p.fill(ellipse(12, cy - r * 0.3, r, 1), liquid.light);
	});
	p.fill(ellipse(12 - r * 0.45, cy - r * 0.3, r * 0.16, r * 0.3), paper.light);
	p.fill(circle(12 + r * 0.3, cy + r * 0.3, 0.8), liquid.light);
	p.solid(rounded(12 - r * 0.45, cy - r - 4.5, r * 0.9, 3.2, 1), timber, 0.8);
	if (isLarge)
		p.solid(box(12 - r * 0.5, cy - r - 0.8, r, 1.2), gold, 0.5);
}

// `width` is measured from the centre to the side, while the height is fixed. The hole takes half
// of that measure, but at least 1 so that it can't vanish in a narrow coin.
void coin(Painter& p, double x, double y, double width)
{
	p.solid(ellipse(x, y, width, 4.2), gold, 1);
	p.fill(box(x - width * 0.25, y - 1, std::max(1.0, width * 0.5), 2), gold.edge);
}

void coinHeap(Painter& p)
{
	// Listed from the bottom row to the top one, as each coin covers those before it.
	for (const Point at : {Point{7, 18}, {17, 18}, {12, 19}, {9, 14}, {15, 14}, {12, 9.5}}) {
		p.solid(ellipse(at.x, at.y + 1, 4.5, 2.5), gold, 1);
		p.solid(ellipse(at.x, at.y, 4.5, 2.3), gold, 0.8);
		p.fill(box(at.x - 1, at.y - 0.5, 2, 1), gold.edge);
	}
	sparkle(p, 9, 8, 2.4);
}

void coinBag(Painter& p)
{
	p.solid(blob({{8, 9}, {4, 15}, {5, 21}, {12, 22}, {19, 21}, {20, 15}, {16, 9}}), timber, 2);
	p.solid(polygon({{8, 8}, {6.5, 3.5}, {10, 5}, {12, 3}, {14, 5}, {17.5, 3.5}, {16, 8}}), timber, 1);
	// The string lies over the seam between bag and neck, so it has to follow both.
	p.solid(curve({{7.5, 8.5}, {12, 9.5}, {16.5, 8.5}}, 1.6), red, 0.5);
	coin(p, 12, 16, 4);
}

// Borrows its materials: the pointers are dereferenced without a test, so none may be null, and
// whoever fills it in keeps them alive.
struct Sewing {
	const Material *cloth, *trim, *belt;
	bool isArmour;
};

void jacket(Painter& p, const Sewing& s)
{
	// The left sleeve is drawn twice, the second time mirrored about the middle of the icon: x
	// becomes 24 - x, so 4 lands on 20. The coat comes later and covers the inner ends.
	for (const bool isRight : {false, true})
		p.placed({.x = isRight ? 24.0 : 0, .isMirrored = isRight}, [&] {
			p.solid(polygon({{8, 4}, {4, 6}, {1.5, 14}, {5.5, 16}, {8.5, 10}}), *s.cloth, 1.3);
			p.soft(polygon({{2, 12.5}, {1.5, 14}, {5.5, 16}, {6.2, 14.5}}), *s.trim, 0.5);
		});
	const Shape coat =
		polygon({{7.5, 3.5}, {16.5, 3.5}, {18, 9}, {17, 15}, {18.5, 21.5}, {5.5, 21.5}, {7, 15}, {6, 9}});
	p.solid(coat, *s.cloth, 1.6);
	// Seams, collar and belt are drawn too long and cut off by the coat, so they follow its waist
	// without points of their own.
	p.inside(coat, [&] {
		if (s.isArmour) {
			for (const double y : {8.0, 11.5})
				p.fill(line({{5, y}, {12, y + 1.5}, {19, y}}), s.cloth->edge);
			p.fill(line({{12, 5}, {12, 22}}), s.cloth->dark);
		} else {
			// The left lapel runs on down to the hem; the right one ends where it meets the other
			// at the chest.
			p.fill(line({{8, 2.5}, {12.8, 9.5}, {11.5, 22}}, 2), s.trim->light);
			p.fill(line({{16, 2.5}, {12.8, 9}}, 2), s.trim->mid);
		}
		p.soft(box(4, 14, 16, 2.4), *s.belt, 0.7);
	});
	// Outside the clip, because the shoulder plates reach beyond the coat and over the sleeves.
	if (s.isArmour)
		for (const double x : {6.0, 18.0})
			p.solid(ellipse(x, 6, 3.6, 2.6), *s.trim, 1);
	p.solid(circle(12, 15.2, 1.5), *s.belt, 0.5);
}

void trousersIcon(Painter& p, const Sewing& s)
{
	p.solid(polygon({{6, 3.5}, {18, 3.5}, {20.5, 20}, {14, 21.5}, {12, 11}, {10, 21.5}, {3.5, 20}}), *s.cloth,
			1.6);
	p.fill(line({{12, 5}, {12, 11}}), s.cloth->edge);
	// The two cuffs are mirror images written out by hand: their x values add up to 24, as 10.6
	// and 13.4 do. Change them in pairs.
	p.soft(polygon({{4, 17.8}, {10.6, 18.8}, {10, 21.5}, {3.5, 20}}), *s.trim, 0.7);
	p.soft(polygon({{20, 17.8}, {13.4, 18.8}, {14, 21.5}, {20.5, 20}}), *s.trim, 0.7);
	p.solid(box(5.8, 3, 12.4, 2.4), *s.belt, 0.7);
	if (s.isArmour)
		for (const double x : {7.3, 16.7})
			p.solid(ellipse(x, 12.5, 2, 2.5), *s.trim, 0.8);
}

void riceBall(Painter& p)
{
	p.solid(blob({{12, 3}, {17, 9}, {21, 17}, {17, 21}, {7, 21}, {3, 17}, {7, 9}}), paper, 2.2);
	p.solid(polygon({{8, 14}, {16, 14}, {16.5, 21.3}, {7.5, 21.3}}), ink, 1);
	for (const Point at : {Point{9, 9}, {13, 7}, {15, 11}, {6.5, 16}})
		p.fill(ellipse(at.x, at.y, 0.9, 0.5), paper.dark);
}

void strawHatIcon(Painter& p)
{
	p.solid(polygon({{1.5, 17}, {11, 4}, {13, 4}, {22.5, 17}, {17, 19.5}, {12, 20}, {7, 19.5}}), gold, 2);
	for (const double x : {5.0, 9.0, 12.5, 16.0, 19.5})
		p.fill(line({{12, 5}, {x, 18.8}}), gold.dark);
	p.fill(curve({{6, 12}, {12, 13.5}, {18, 12}}, 1.5), red.mid);
}

void gloves(Painter& p)
{
	// The right glove goes first and sits two pixels higher, so the left one appears in front of
	// it.
	for (const bool isRight : {true, false})
		p.placed({.x = isRight ? 24.0 : 0, .y = isRight ? -1.0 : 1, .isMirrored = isRight}, [&] {
			p.solid(blob({{4, 17}, {3, 9}, {5, 5}, {9, 5}, {10, 10}, {12.5, 11}, {11.5, 14}, {9.5, 17}}),
					timber, 1.4);
			p.fill(line({{5.2, 5.5}, {5.2, 9}}), timber.dark);
			p.fill(line({{7.4, 5}, {7.4, 9}}), timber.dark);
			p.solid(rounded(3, 16, 7.5, 4, 1), lacquer, 0.8);
		});
}

void sandals(Painter& p)
{
	for (const double x : {7.0, 17.0}) {
		// The comparison counts as 0 or 1 and sets the right sandal one pixel lower than the left.
		p.solid(rounded(x - 4, 3 + (x > 10), 8, 18, 3.8), gold, 1.4);
		// Gives five rows of straw, at 8, 10.5, 13, 15.5 and 18.
		for (double y = 8; y < 20; y += 2.5)
			p.fill(line({{x - 3, y}, {x + 3, y}}), gold.dark);
		p.solid(line({{x - 3, 12}, {x, 7}, {x + 3, 12}}, 1.6), red, 0.5);
	}
}

void boots(Painter& p)
{
	// The rear boot, further right and two pixels higher, comes first so that the front one
	// overlaps it.
	for (const double x : {9.0, 2.0}) {
		const double y = x > 5 ? 0 : 2;
		p.solid(polygon({{x + 1, y + 3},
						 {x + 7, y + 3},
						 {x + 7, y + 12},
						 {x + 12, y + 15},
						 {x + 12, y + 19},
						 {x + 1, y + 19}}),
				lacquer, 1.6);
		p.solid(box(x + 0.5, y + 2.5, 7, 2.5), paper, 0.7);
		p.soft(box(x + 1, y + 17.5, 11, 1.5), ink, 0.5);
		p.fill(line({{x + 1, y + 12}, {x + 7, y + 12}}, 1), gold.mid);
	}
}

void beads(Painter& p, const Material& bead, const Material& last)
{
	for (int i = 0; i < 14; i++) {
		// Starts at the bottom, as y grows downwards, and the added half step puts the gap between
		// the last and the first bead there. The larger bead then hangs in the middle of that gap.
		const double angle = 1.5708 + 6.2832 * (i + 0.5) / 14;
		p.ball(12 + 8.2 * std::cos(angle), 10.5 + 7.5 * std::sin(angle), 1.7, 1.7, bead);
	}
	p.ball(12, 19.5, 2.6, 2.6, last);
}

void silverRing(Painter& p)
{
	p.solid(ring(12, 14, 7.5, 2.4), steel, 1);
	// The setting lies between ring and stone, and the tip of the stone covers part of it.
	p.solid(polygon({{9, 7.5}, {15, 7.5}, {14, 9.5}, {10, 9.5}}), steel, 0.6);
	gem(p, water, 12, 5.2, 3.5);
}

void jadePendant(Painter& p)
{
	// The cord starts and ends at (12, 8), near the top of the ring painted after it.
	p.fill(curve({{12, 8}, {6, 4}, {9, 1.5}, {15, 1.5}, {18, 4}, {12, 8}}, 0.8), red.mid);
	p.solid(ring(12, 13.5, 6, 3.8), jade, 1.3);
	p.fill(line({{12, 19.5}, {12, 23}}, 2), red.mid);
	p.fill(circle(9, 10.5, 0.8), paper.light);
}

/** Some strokes that look like a sign. */
void sign(Painter& p, double cx, double cy, double r, Colour colour)
{
	// The strokes get thinner with the size: 0.9 for a radius of 3.2, and 0.56 for the 2 used on
	// the book.
	const double w = r * 0.28;
	p.fill(line({{cx - r, cy - r * 0.6}, {cx + r, cy - r * 0.6}}, w) | line({{cx, cy - r}, {cx, cy + r}}, w) |
			   line({{cx - r * 0.8, cy + r * 0.8}, {cx, cy}, {cx + r * 0.8, cy + r * 0.8}}, w),
		   colour);
}

void charm(Painter& p)
{
	p.solid(polygon({{7, 3}, {17, 3}, {17, 21}, {7, 21}}), paper, 1.3);
	p.fill(box(8, 4, 8, 1), red.mid);
	sign(p, 12, 11, 3.2, red.mid);
	p.fill(box(9, 17, 6, 1), red.mid);
	p.solid(circle(12, 3, 1.2), red, 0.4);
}

/** A charm on a shield. */
void protection(Painter& p)
{
	p.solid(curve({{12, 2.5}, {20.5, 5}, {19.5, 14}, {12, 21.5}, {4.5, 14}, {3.5, 5}}), gold, 1.6);
	p.fill(curve({{12, 5}, {17.5, 6.8}, {16.8, 13}, {12, 18}, {7.2, 13}, {6.5, 6.8}}), red.mid);
	sign(p, 12, 11, 3.2, gold.light);
}

void foxMaskIcon(Painter& p)
{
	for (const bool isRight : {false, true})
		p.placed({.x = isRight ? 24.0 : 0, .isMirrored = isRight}, [&] {
			p.solid(polygon({{3, 10}, {4, 1.5}, {11, 7}}), paper, 1);
			p.fill(polygon({{5, 8}, {5.2, 4}, {8.5, 7}}), red.mid);
		});
	p.solid(blob({{12, 5}, {19, 7}, {21, 12}, {15.5, 18}, {12, 22}, {8.5, 18}, {3, 12}, {5, 7}}), paper, 1.8);
	// Eyes and cheeks need a second mirrored pass: the face had to cover the roots of the ears
	// first, and these lie on top of the face.
	for (const bool isRight : {false, true})
		p.placed({.x = isRight ? 24.0 : 0, .isMirrored = isRight}, [&] {
			p.fill(curve({{5.5, 12.5}, {7.5, 11}, {10, 13}}, 1.3), ink.edge);
			p.fill(line({{4.5, 15}, {7.5, 15.2}}, 0.8), red.mid);
		});
	p.fill(ellipse(12, 8.5, 1, 2), red.mid);
	p.fill(ellipse(12, 19.5, 1.4, 1), ink.edge);
}

void snailShell(Painter& p)
{
	p.solid(blob({{4, 14}, {7, 5}, {15, 4}, {21, 11}, {19, 19}, {11, 21}, {5, 19}}), jade, 2);
	p.fill(
		curve({{5, 18}, {15, 18.5}, {18, 12}, {14, 7}, {8.5, 9}, {8.5, 14}, {12, 15}, {13.5, 12}, {11.5, 11}},
			  1.2),
		jade.edge);
	p.fill(ellipse(9, 6.8, 1.6, 0.8), paper.light);
}

void fang(Painter& p)
{
	p.solid(blob({{5, 4}, {12, 3.5}, {18, 8}, {20, 21}, {13, 15}, {6, 11}}), paper, 1.8);
	// Comes last to cover the root of the tooth.
	p.solid(blob({{4, 4}, {9, 2}, {13, 4}, {11, 8}, {7, 11}, {4, 8}}), red, 1.2);
}

void honey(Painter& p)
{
	p.solid(rounded(4, 8, 16, 14, 4), gold, 2.4);
	p.solid(rounded(5, 4, 14, 4.5, 1.2), timber, 1);
	p.fill(blob({{4.5, 9}, {12, 10}, {19.5, 9}, {18, 13}, {15, 11}, {13.5, 15.5}, {11, 11.5}, {7, 13.5}}),
		   gold.light);
	p.solid(polygon({{9.5, 15}, {14.5, 15}, {16, 17.5}, {14.5, 20}, {9.5, 20}, {8, 17.5}}), paper, 0.7);
}

void mushroomIcon(Painter& p)
{
	p.solid(blob({{9, 12}, {15, 12}, {16.5, 20}, {12, 21.5}, {7.5, 20}}), paper, 1.5);
	// The cap reaches down to 14.5 and hides the top of the stem, which begins at 12.
	p.solid(blob({{2, 13}, {5, 5.5}, {12, 2.5}, {19, 5.5}, {22, 13}, {12, 14.5}}), red, 2);
	for (const Point at : {Point{8, 7}, {14.5, 6}, {12, 11}, {18, 11}, {5.5, 11.5}})
		p.fill(ellipse(at.x, at.y, 1.5, 1.2), paper.light);
}

void letter(Painter& p)
{
	p.solid(rounded(2, 6, 20, 13.5, 1), paper, 1.4);
	p.fill(line({{2.5, 7}, {12, 14}, {21.5, 7}}), paper.edge);
	// The seal covers the point where the lines of the flap meet.
	p.solid(circle(12, 13.5, 3), red, 0.9);
}

void fish(Painter& p)
{
	p.fill(line({{2, 22}, {22, 2}}, 1.4), timber.light);
	// The turn lays the fish along the stick behind it, so its own points can be given as if it
	// swam level to the right.
	p.placed({.x = 12, .y = 12, .turn = -45}, [&] {
		p.solid(polygon({{-6, 0}, {-11, -4}, {-9.5, 0}, {-11, 4}}), timber, 1);
		p.solid(ellipse(0.5, 0, 8, 4.2), timber, 1.5);
		for (const double x : {-3.5, -0.5, 2.5})
			p.fill(line({{x, -3}, {x + 1, 3}}, 1), lacquer.edge);
		p.fill(circle(6, -1, 1), paper.light);
		p.fill(circle(6.2, -1, 0.5), ink.edge);
	});
}

void scroll(Painter& p)
{
	p.placed({.x = 12, .y = 12, .turn = -35}, [&] {
		// The rod is longer than the paper by 2 on both sides, so its ends stay visible.
		p.solid(limb({-10, 0}, {10, 0}, 2.5, 2.5), lacquer, 0.7);
		p.solid(rounded(-8, -4, 16, 8, 1.5), paper, 1.5);
		p.solid(box(-1.8, -4.2, 3.6, 8.4), leaf, 0.9);
		p.fill(line({{-7.5, 1.5}, {7.5, 1.5}}), paper.dark);
	});
	// Outside the turned part, so that the loose end of the ribbon hangs down instead of slanting
	// with the scroll.
	p.solid(curve({{12, 14}, {10, 18}, {11, 21}}, 1.4), leaf, 0.4);
}

void book(Painter& p)
{
	// The pages go under the cover and stick out at the right and at the bottom.
	p.solid(polygon({{4, 4}, {17, 2.5}, {20, 5}, {20, 20}, {7, 21.5}, {4, 19}}), paper, 1);
	p.solid(polygon({{4, 4}, {17, 2.5}, {17, 17.5}, {4, 19}}), water, 1.8);
	p.fill(line({{6.3, 4}, {6.3, 18.5}}), paper.light);
	p.solid(polygon({{9, 6}, {14.5, 5.4}, {14.5, 13}, {9, 13.6}}), paper, 0.5);
	sign(p, 11.8, 9.5, 2, red.mid);
}

void envelope(Painter& p)
{
	p.solid(rounded(5, 2, 14, 20, 1.2), red, 1.5);
	p.fill(line({{5.5, 6.5}, {12, 9}, {18.5, 6.5}}), red.edge);
	coin(p, 12, 13.5, 4.2);
	p.fill(line({{8, 19.5}, {16, 19.5}}, 0.8), gold.mid);
}

void convertStone(Painter& p)
{
	p.solid(blob({{4, 12}, {8, 4}, {16, 4}, {21, 12}, {17, 20}, {7, 20}}), ink, 2);
	// The second arc is the first turned by half a circle about (12, 12); keep that when moving
	// points.
	p.fill(curve({{7.5, 12}, {9.5, 8}, {14, 7.5}}, 1.4) | curve({{16.5, 12}, {14.5, 16}, {10, 16.5}}, 1.4),
		   water.light);
	p.fill(polygon({{13, 5.3}, {17, 8}, {13, 10}}) | polygon({{11, 14}, {7, 16.3}, {11, 18.8}}), water.light);
}

void spinningCoin(Painter& p)
{
	p.fill(curve({{3, 8}, {7, 4}, {12, 3}}, 1), gold.light);
	p.fill(curve({{21, 16}, {17, 20}, {12, 21}}, 1), gold.light);
	// Two equal discs 1.5 apart give the coin its thickness; only the front one gets a rim and a
	// hole.
	p.solid(ellipse(13, 12, 6, 8), gold, 1.5);
	p.solid(ellipse(11.5, 12, 6, 8), gold, 1.5);
	p.fill(ring(11.5, 12, 4.8, 0.8), gold.dark);
	p.fill(box(10.5, 10, 2, 4), gold.edge);
}

void refiningStone(Painter& p, const Material& m)
{
	p.fill(ellipse(12, 20.5, 8, 1.8), ink.edge.faint(0.35));
	p.solid(polygon({{3, 14}, {7, 5}, {15, 3}, {21, 10}, {19, 18}, {10, 21}}), m, 2);
	// The facets meet at (13, 11) and take their shades from `m`, so a new stone needs nothing but
	// another material.
	p.fill(polygon({{7, 5}, {15, 3}, {13, 11}}), m.light);
	p.fill(polygon({{13, 11}, {21, 10}, {19, 18}}), m.dark);
	p.fill(line({{3, 14}, {13, 11}, {10, 21}}), m.edge);
	sparkle(p, 10, 7, 2.2);
}

void wolfHead(Painter& p, const Material& fur)
{
	// The ears precede the head, which covers their lower ends.
	p.solid(polygon({{4, 12}, {4.5, 1.5}, {11, 7}}), fur, 1.2);
	p.solid(polygon({{12, 6.5}, {16.5, 1.5}, {17.5, 9}}), fur, 1.2);
	p.solid(polygon({{3, 10},
					 {8, 5.5},
					 {15, 6},
					 {18, 10.5},
					 {22.5, 14},
					 {21.5, 17.5},
					 {14, 18.5},
					 {10, 22},
					 {6, 19},
					 {1.5, 19.5},
					 {3.5, 15}}),
			fur, 1.8);
	p.fill(polygon({{10, 17}, {16, 14}, {21.5, 16}, {20.5, 17.5}, {14, 18.5}, {10, 21.5}}), paper.light);
	p.fill(ellipse(21.3, 14, 1.6, 1.2), ink.edge);
	p.fill(polygon({{12, 11}, {15.8, 12.8}, {13, 13.2}}), gold.light);
	p.fill(box(13.7, 11.8, 1, 1.4), ink.edge);
}

void motorbike(Painter& p, const Material& paint)
{
	for (const double x : {5.5, 18.5}) {
		p.solid(circle(x, 17, 4.3), ink, 0.8);
		p.solid(circle(x, 17, 1.8), steel, 0.6);
	}
	p.solid(limb({16.5, 7}, {18.5, 16.5}, 1.6, 1.6), steel, 0.5);
	p.solid(limb({3, 14.8}, {10, 16.5}, 1.8, 2.4), steel, 0.6);
	// The body comes after wheels and fork and hides where they join it.
	p.solid(blob({{2.5, 9.5}, {7, 10.5}, {11, 8}, {16, 7.5}, {18, 11}, {13, 16}, {8, 16}, {6, 12.5}}), paint,
			1.4);
	p.solid(limb({4, 9.8}, {9.5, 9.8}, 2.4, 2.4), ink, 0.7);
	p.solid(line({{17.5, 7.5}, {14.5, 4.5}, {12.5, 5}}, 1.5), steel, 0.4);
	p.solid(circle(19, 9, 1.9), gold, 0.6);
}

void bundle(Painter& p)
{
	p.solid(blob({{4, 13}, {8, 8.5}, {16, 8.5}, {20, 13}, {19, 20}, {12, 21.5}, {5, 20}}), violet, 2);
	p.solid(polygon({{12, 9.5}, {4.5, 8}, {6, 3}}) | polygon({{12, 9.5}, {19.5, 8}, {18, 3}}), violet, 1);
	// The knot sits on the point shared by both ends of the cloth, so it covers their tips.
	p.solid(circle(12, 9.5, 2.2), violet, 0.8);
	for (const Point at : {Point{8, 15}, {13, 17}, {16.5, 13.5}})
		p.fill(star(at.x, at.y, 5, 0.6, 1.5), gold.light);
}

void weaponStar(Painter& p, double radius)
{
	// Moves the star along the slanting axis to the middle of the icon: 12.67 along it from (3,
	// 21) is about (12, 12).
	p.placed({.x = 9.1 * 1.414 - 0.2}, [&] { throwingStar(p, radius); });
}
void fanInHand(Painter& p, double length)
{
	// Together with the -45 degrees from `across` this leaves a turn of 20 degrees, about a point
	// 5 along the diagonal.
	p.placed({.x = 5, .turn = 65}, [&] { foldingFan(p, length); });
}

// Keys must be 12 or more, since drawItems uses the lower numbers for the crystals, and each may
// occur once: a map keeps just one entry for a repeated key. Nothing is painted while the table is
// built; the drawings run when drawItems passes them on.
const std::map<int, Drawing> items{
	{12, across(steelSword, 26)},
	{13,
	 [](Painter& p) {
		 jacket(p, {&water, &paper, &red, false});
	 }},
	{14,
	 [](Painter& p) {
		 // Repeats the materials of the jacket one number before, as the other trousers do, so
		 // that a set matches. Change both together.
		 trousersIcon(p, {&water, &paper, &red, false});
	 }},
	{15, [](Painter& p) { potion(p, red, false); }},
	{16, [](Painter& p) { potion(p, water, false); }},
	{17, coinHeap},
	{18, [](Painter& p) { gem(p, red, 12, 12.5, 9.5); }},
	{19, [](Painter& p) { potion(p, red, true); }},
	{20, [](Painter& p) { potion(p, water, true); }},
	{21, across(woodenSword, 26)},
	{22, across(bow, 25.5)},
	{23, riceBall},
	{24, across(fanInHand, 16.5)},
	{25, across(broadBlade, 26)},
	{26, across(weaponStar, 10.5)},
	{27, coinBag},
	{28,
	 [](Painter& p) {
		 jacket(p, {&timber, &lacquer, &gold, true});
	 }},
	{29,
	 [](Painter& p) {
		 trousersIcon(p, {&timber, &lacquer, &gold, true});
	 }},
	{30,
	 [](Painter& p) {
		 jacket(p, {&red, &paper, &gold, true});
	 }},
	{31,
	 [](Painter& p) {
		 trousersIcon(p, {&red, &paper, &gold, true});
	 }},
	{32, strawHatIcon},
	{33, gloves},
	{34, sandals},
	{35, [](Painter& p) { beads(p, lacquer, jade); }},
	{36, silverRing},
	{37, jadePendant},
	{38, charm},
	{39, foxMaskIcon},
	{40,
	 [](Painter& p) {
		 jacket(p, {&ink, &steel, &red, true});
	 }},
	{41,
	 [](Painter& p) {
		 trousersIcon(p, {&ink, &steel, &red, true});
	 }},
	{42, boots},
	{43, snailShell},
	{44, fang},
	{45, honey},
	{46, mushroomIcon},
	{47, letter},
	{48, [](Painter& p) { gem(p, leaf, 12, 12.5, 9.5); }},
	{49, [](Painter& p) { gem(p, water, 12, 12.5, 9.5); }},
	{50, fish},
	{51, scroll},
	{52, book},
	{158, protection},
	{242, envelope},
	{269, convertStone},
	{340, spinningCoin},
	{443, [](Painter& p) { wolfHead(p, steel); }},
	{454, [](Painter& p) { refiningStone(p, paper); }},
	{455, [](Painter& p) { refiningStone(p, water); }},
	{456, [](Painter& p) { refiningStone(p, violet); }},
	{457, [](Painter& p) { refiningStone(p, gold); }},
	{485, [](Painter& p) { motorbike(p, red); }},
	{523, [](Painter& p) { wolfHead(p, paper); }},
	{524, [](Painter& p) { motorbike(p, ink); }},
	{580, [](Painter& p) { p.placed({.x = 11.5, .y = 16, .scale = 1.3}, [&] { stagHead(p); }); }},
	{599, bundle},
};

} // namespace

void drawItems(const Output& output)
{
	const auto icon = [&](int item, const Drawing& draw) {
		output.icons.picture(std::to_string(firstItem + item), 24, 24, draw);
	};
	// Levels count from 1 but items from 0, so level 1 becomes "5000" and level 12 "5011".
	for (int level = 1; level <= 12; level++)
		icon(level - 1, [level](Painter& p) { upgradeCrystal(p, level); });
	for (const auto& [item, draw] : items)
		icon(item, draw);
}

} // namespace art

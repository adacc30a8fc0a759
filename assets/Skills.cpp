/*
 * Draws small icons as code and hands each to the icon output under a number as its name. Skill
 * icons combine a drawing with an element's material, so one set of signs serves three elements,
 * and two more have boards of their own. Flying things are drawn around (0, 0) and then placed in
 * the middle of their icon at three angles, while states are drawn straight into a 12 x 12 square.
 * The numbers follow from the order of the lists in `drawSkills`, so reordering a list or
 * inserting into it renumbers pictures.
 */
#include <cmath>

#include "Drawings.h"
#include "Weapons.h"

/** Icons of skills, things that fly, and the small signs of a character's states. */
namespace art {

namespace {

// Joins an element's place in the picture numbers with the material its board and sign are drawn
// in.
struct Element {
	// Becomes the tens of the picture number: 2 leads to 5720 and on.
	int number;
	const Material* material;
};
constexpr Element elements[] = {{1, &flame}, {2, &water}, {3, &leaf}};

/** A dark board in the colour of the element, so that the sign on it stands out. */
void board(Painter& p, const Material& m)
{
	// Each layer's corner radius shrinks by as much as its inset, 4, 3.5 and 2.5 at insets 0, 0.5
	// and 1.5, so the rims keep an even width around the corners.
	p.fill(rounded(0, 0, 24, 24, 4), ink.edge);
	p.fill(rounded(0.5, 0.5, 23, 23, 3.5), m.mid);
	p.fill(rounded(1.5, 1.5, 21, 21, 2.5), m.edge);
	// The circle spans -3.5 to 20.5 and would run over the rim, so it is confined to the inner
	// field.
	p.inside(rounded(1.5, 1.5, 21, 21, 2.5), [&] { p.fill(circle(8.5, 8.5, 12), m.dark); });
}

/** A sickle of light: a blow that has just passed. */
Shape sickle(double cx, double cy, double r)
{
	// The circle cut away is a little smaller and shifted left and down, which leaves a crescent
	// open at the lower left. For r = 9 it is about 4.3 thick at its widest, towards the upper
	// right.
	return circle(cx, cy, r) - circle(cx - r * 0.35, cy + r * 0.2, r * 0.92);
}

void closeBlow(Painter& p, const Material& m)
{
	p.solid(sickle(10.5, 13, 9), m, 1.5);
	p.placed({.x = 4.5, .y = 19.5, .turn = -45}, [&] { steelSword(p, 20); });
}

void shot(Painter& p, const Material& m)
{
	// Three parallel trails on the diagonal. The `y * 0.7` moves a trail sideways, and the
	// absolute value pulls the outer tails in, so that they run 6 along each axis against 9.5 for
	// the middle one.
	for (const double y : {-3.5, 0.0, 3.5})
		p.fill(limb({13 + y * 0.7, 11 + y * 0.7}, {3.5 + y * 0.7 + std::abs(y), 20.5 + y * 0.7 - std::abs(y)},
					2.2, 0.5),
			   y == 0 ? m.light : m.mid);
	p.placed({.x = 15, .y = 9, .turn = 20}, [&] { throwingStar(p, 6.8); });
}

void strongBlow(Painter& p, const Material& m)
{
	p.solid(star(9, 15, 8, 4, 8.5), m, 1.3);
	// Turned 22.5 degrees from the star below, half the 45 between its tips, so these tips point
	// into the other's notches.
	p.fill(star(9, 15, 8, 2.2, 5, -67.5), m.light);
	p.placed({.x = 20.5, .y = 3.5, .turn = 135}, [&] { broadBlade(p, 18); });
}

void blowAllAround(Painter& p, const Material& m)
{
	// The blow is drawn around (0, 0) and placed at the centre, so three turns of 120 degrees
	// close the circle.
	for (const double turn : {0.0, 120.0, 240.0})
		p.placed({.x = 12, .y = 12, .turn = turn}, [&] {
			p.solid(blob({{-2, -3.5}, {2, -8.8}, {8.5, -6}, {9.5, 0.5}, {6.5, -3.5}, {2.5, -4.5}}), m, 1.2);
		});
	p.ball(12, 12, 2.6, 2.6, paper);
}

// `y` is near the shoulders: the head goes up to y - 6.5 and the body down to about y + 6.5. The
// hair is the upper half of a disc slightly larger than the head and must come after it.
void person(Painter& p, double x, double y, const Material& cloth)
{
	p.solid(blob({{x - 4.5, y + 6.5}, {x - 3, y}, {x, y - 1}, {x + 3, y}, {x + 4.5, y + 6.5}}), cloth, 1);
	p.ball(x, y - 3.2, 3, 3, skin);
	p.fill(sector(x, y - 3.4, 3.1, 180, 360), ink.dark);
}

void aura(Painter& p, const Material& m)
{
	p.fill(circle(12, 12.5, 9), m.mid.faint(0.5));
	p.fill(ring(12, 12.5, 9.2, 1.5), m.light);
	// The width of 0.5 is a lower wish: `ring` raises it to a full pixel where pixels are larger.
	p.fill(ring(12, 12.5, 6.8, 0.5), m.light.faint(0.7));
	person(p, 12, 12.5, paper);
}

void innerStrength(Painter& p, const Material& m)
{
	// The extra 22.5 degrees put the eight rays between the main directions, so none points
	// straight up or sideways.
	for (int i = 0; i < 8; i++)
		p.placed({.x = 12, .y = 9, .turn = 45.0 * i + 22.5}, [&] {
			// Starts 6 from the centre, which leaves room for the head of the person drawn
			// afterwards.
			p.fill(limb({6, 0}, {9.5, 0}, 1.6, 0.4), m.light);
		});
	p.solid(blob({{3.5, 19.5}, {7, 16.5}, {17, 16.5}, {20.5, 19.5}, {17, 21.5}, {7, 21.5}}), m, 1);
	person(p, 12, 11.5, m);
	p.fill(circle(12, 15.5, 1.4), paper.light);
}

void fist(Painter& p)
{
	board(p, timber);
	p.fill(star(12, 11.5, 9, 7, 10.5), gold.mid);
	p.solid(rounded(6, 6, 12.5, 10.5, 3), skin, 1.6);
	// Three creases split the hand, 6 to 18.5 across, into four fingers of about 3.1 each. Without
	// a width the lines are one pixel thin at whatever zoom.
	for (const double x : {9.1, 12.2, 15.3})
		p.fill(line({{x, 6.5}, {x, 11.5}}), skin.edge);
	// The thumb lies across the fingers, so it follows the creases and hides their lower ends.
	p.solid(limb({7.5, 12.8}, {13.5, 12.8}, 3, 3), skin, 0.8);
	p.solid(polygon({{7.5, 17}, {17, 17}, {16, 21.5}, {8.5, 21.5}}), red, 1);
}

// The leaf is centred on (0, 0), so `turn` and `size` act about its middle, and `x` and `y` say
// where that middle lands.
void oneLeaf(Painter& p, double x, double y, double turn, double size, const Material& m)
{
	p.placed({.x = x, .y = y, .turn = turn, .scale = size}, [&] {
		p.solid(blob({{-3, 0}, {0, -1.6}, {3.5, 0}, {0, 1.6}}), m, 0.7);
		p.fill(line({{-2.5, 0}, {2.5, 0}}), m.dark);
	});
}

void leafSwirl(Painter& p)
{
	board(p, jade);
	// The points run outwards from the centre of the board, so the curve opens as a spiral; the
	// leaves are set along it afterwards.
	p.fill(
		curve({{12, 12}, {14.5, 10}, {13, 7.5}, {8.5, 8.5}, {7, 13}, {10.5, 17.5}, {16.5, 16.5}, {19.5, 11}},
			  1),
		jade.light);
	oneLeaf(p, 18.5, 7, -50, 1.1, leaf);
	oneLeaf(p, 5.5, 8, 30, 1, gold);
	oneLeaf(p, 7.5, 18, 60, 1.1, leaf);
	oneLeaf(p, 18, 17.5, -20, 1, flame);
}

// Things that fly, pointing right; (0, 0) is their middle.

void flyingStar(Painter& p) { throwingStar(p, 8); }

void icyArrow(Painter& p)
{
	// The shaft comes first, so that feathers and head cover its ends.
	p.solid(limb({-8, 0}, {4, 0}, 1.4, 1.4), timber, 0.5);
	p.solid(polygon({{-9, -2.8}, {-5.5, -2.8}, {-4, 0}, {-5.5, 2.8}, {-9, 2.8}, {-7.5, 0}}), paper, 0.7);
	p.solid(polygon({{2.5, -3}, {9, 0}, {2.5, 3}, {4, 0}}), water, 0.8);
	p.fill(circle(0, -2.8, 0.8), water.light);
	p.fill(circle(-3, 3, 0.6), water.light);
}

void windBlade(Painter& p)
{
	// The larger circle, shifted left, cuts out all but a crescent at the right, 3.5 thick in the
	// middle.
	p.solid(circle(0, 0, 8.5) - circle(-4.5, 0, 9.5), leaf, 1);
	p.fill(limb({2, -4}, {-7, -4.5}, 1.2, 0.4) | limb({3, 0}, {-8.5, 0}, 1.4, 0.4) |
			   limb({2, 4}, {-7, 4.5}, 1.2, 0.4),
		   leaf.light.faint(0.8));
}

void burningStar(Painter& p)
{
	// Both tails are wide at the front and taper to the left; the shorter, brighter one goes on
	// top as the core.
	p.fill(limb({4, 0}, {-9, 0}, 9, 1), flame.mid.faint(0.9));
	p.fill(limb({4, 0}, {-6, 0}, 5, 1), gold.mid);
	p.placed({.x = 3}, [&] { throwingStar(p, 6); });
}

void glacierArrow(Painter& p)
{
	p.fill(limb({2, 0}, {-9, 0}, 6, 1), water.light.faint(0.7));
	p.solid(polygon({{-4, -2}, {1, -4.5}, {9.3, 0}, {1, 4.5}, {-4, 2}}), water, 1.3);
	p.fill(limb({-2, -1}, {7, -0.3}, 1.4, 0.5), paper.light);
}

void stormBlade(Painter& p)
{
	// Two crescents one behind the other, 6.5 apart; the sign of `x` also chooses the material.
	for (const double x : {-3.5, 3.0})
		p.solid(circle(x - 2, 0, 8) - circle(x - 6, 0, 8.8), x < 0 ? jade : leaf, 0.9);
	p.fill(limb({3, 0}, {-9, 0}, 1.6, 0.4), paper.light.faint(0.9));
}

// States, 12 x 12.

void wellFed(Painter& p)
{
	p.solid(blob({{6, 1.5}, {10.5, 8}, {9.5, 10.5}, {2.5, 10.5}, {1.5, 8}}), paper, 1.4);
	p.fill(box(4, 7.5, 4, 3.3), ink.dark);
}

void shield(Painter& p)
{
	p.solid(polygon({{1.5, 2}, {6, 1}, {10.5, 2}, {10, 7}, {6, 11}, {2, 7}}), water, 1.2);
	// One union of two bars, filled as a single cross.
	p.fill(box(5.5, 2.5, 1, 6.5) | box(3, 4.5, 6, 1), paper.light);
}

void smallFlame(Painter& p)
{
	p.solid(blob({{2, 8}, {3.5, 5}, {5, 1}, {8, 4.5}, {10, 8}, {6, 11}}), flame, 1.2);
	p.fill(ellipse(6, 8.3, 1.6, 2), gold.light);
}

void snowflake(Painter& p)
{
	p.fill(circle(6, 6, 5.5), water.dark);
	// Each line passes through the centre, so three of them make six arms.
	for (const double turn : {0.0, 60.0, 120.0})
		p.placed({.x = 6, .y = 6, .turn = turn}, [&] {
			p.fill(line({{0, -4.5}, {0, 4.5}}, 1), paper.light);
		});
}

void greenWhirl(Painter& p)
{
	p.fill(circle(6, 6, 5.5), jade.edge);
	p.fill(curve({{6, 6.5}, {7.5, 5}, {5.5, 3.5}, {3, 5.5}, {4, 8.5}, {8, 9}, {10, 5.5}}, 1.2), leaf.light);
}

void redSword(Painter& p)
{
	p.solid(line({{4, 8}, {10, 2}}, 2), red, 0.6);
	// The guard runs at right angles to the blade, and the grip continues the blade's diagonal
	// below it.
	p.solid(line({{2.5, 6}, {6, 9.5}}, 1.2), gold, 0.4);
	p.solid(line({{2, 10}, {3.8, 8.2}}, 1.2), timber, 0.4);
}

void poisonDrop(Painter& p)
{
	p.solid(blob({{6, 1}, {9.5, 6.5}, {8.5, 10}, {3.5, 10}, {2.5, 6.5}}), violet, 1.2);
	p.fill(circle(4.8, 6.8, 1) | circle(7.4, 6.8, 1), ink.edge);
}

void dizzyStar(Painter& p)
{
	p.fill(circle(6, 6, 5.5), ink.dark);
	// Without an angle the first tip points straight up.
	p.solid(star(6, 6, 5, 2, 4.8), gold, 0.8);
}

void roots(Painter& p)
{
	p.fill(circle(6, 6, 5.5), leaf.edge);
	p.solid(curve({{2, 9.5}, {4, 5}, {8, 7}, {9.5, 2.5}}, 1.6), timber, 0.4);
	p.solid(curve({{2.5, 3}, {5, 7.5}, {9.5, 9}}, 1.6), timber, 0.4);
}

} // namespace

void drawSkills(const Output& output)
{
	// The number itself is the name of the picture, and icons are square.
	const auto icon = [&](int picture, int size, const Drawing& draw) {
		output.icons.picture(std::to_string(picture), size, size, draw);
	};
	// The place in this list is the last digit of the picture number, so the order matters, and
	// the loop below counts exactly these six.
	constexpr void (*kinds[])(Painter&, const Material&) = {closeBlow,     shot, strongBlow,
															blowAllAround, aura, innerStrength};
	// Gives 5710 to 5715, 5720 to 5725 and 5730 to 5735; element 2 with `aura` is 5724. The
	// drawing refers to `kind` and `element` by reference, so it is valid only during its own turn
	// of the loop.
	for (const Element& element : elements)
		for (int kind = 0; kind < 6; kind++)
			icon(5700 + element.number * 10 + kind, 24, [&](Painter& p) {
				board(p, *element.material);
				kinds[kind](p, *element.material);
			});
	// These two lie below 5710, where the elements begin.
	icon(5700, 24, fist);
	icon(5701, 24, leafSwirl);

	// Three numbers in a row for each thing, one per angle: the star has 6800 to 6802, `icyArrow`
	// 6803 to 6805, and the last is 6817.
	int flying = 6800;
	for (const auto draw : {flyingStar, icyArrow, windBlade, burningStar, glacierArrow, stormBlade})
		for (const double turn : {0.0, -22.5, -45.0})
			icon(flying++, 20,
				 [=](Painter& p) { p.placed({.x = 10, .y = 10, .turn = turn}, [&] { draw(p); }); });

	// One number per state in list order, from 6900 for `wellFed` to 6908 for `roots`.
	int state = 6900;
	for (const auto draw :
		 {wellFed, shield, smallFlame, snowflake, greenWhirl, redSword, poisonDrop, dizzyStar, roots})
		icon(state++, 12, draw);
}

} // namespace art

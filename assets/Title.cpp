/*
 * Paints the title and the window icon from shapes given by a few points each. The letters come as
 * a list, every letter joined into one shape, and each is filled, rimmed and edged in a layer of
 * its own. The title stacks a clipped sun, the sword and the letters, then edges sword and letters
 * together. The icon takes the front of the list, so the order matters there too.
 */
#include "Drawings.h"

namespace art {

namespace {

/** A brush stroke with cut ends: it starts broad and runs out. */
Shape stroke(Point from, Point to, double widthFrom, double widthTo)
{
	return polygon({{from.x - widthFrom / 2, from.y - widthFrom / 4},
					{from.x + widthFrom / 2, from.y + widthFrom / 4},
					{to.x + widthTo / 2, to.y + widthTo / 4},
					{to.x - widthTo / 2, to.y - widthTo / 4}});
}

/** The same for strokes that run across. */
Shape bar(Point from, Point to, double widthFrom, double widthTo)
{
	return polygon({{from.x, from.y - widthFrom / 2},
					{to.x, to.y - widthTo / 2},
					{to.x + widthTo / 2, to.y + widthTo / 2},
					{from.x + widthFrom / 3, from.y + widthFrom / 2}});
}

/** "Vestarn", letter by letter from left to right. */
std::vector<Shape> lettering()
{
	// Taking the inner polygon away leaves the hole of the letter open: what lies behind shows
	// through, and the rims follow the hole as well.
	const Shape bowl = polygon({{151, 21}, {169, 15}, {178, 23}, {175, 36}, {160, 42}, {154, 42}}) -
					   polygon({{160, 26}, {167, 23}, {169, 26}, {167, 32}, {160, 34}});
	return {
		stroke({5, 8}, {18, 57}, 13, 5) | stroke({34, 2}, {18, 57}, 9, 4),
		stroke({44, 20}, {44, 54}, 9, 9) | bar({40, 21}, {62, 18}, 6, 8) | bar({43, 37}, {58, 35}, 6, 7) |
			bar({40, 54}, {64, 50}, 7, 8),
		polygon({{71, 20},
				 {90, 14},
				 {93, 23},
				 {79, 27},
				 {79, 32},
				 {92, 39},
				 {91, 54},
				 {70, 58},
				 {66, 51},
				 {82, 47},
				 {82, 43},
				 {70, 37}}),
		bar({95, 21}, {122, 16}, 7, 9) | stroke({109, 19}, {108, 58}, 10, 6),
		stroke({132, 15}, {121, 57}, 8, 6) | stroke({132, 15}, {144, 56}, 9, 10) |
			bar({124, 45}, {141, 42}, 5, 6),
		stroke({155, 20}, {154, 57}, 9, 7) | bowl | stroke({162, 39}, {174, 57}, 8, 8),
		stroke({184, 19}, {183, 57}, 9, 7) | stroke({184, 18}, {206, 55}, 9, 8) |
			stroke({208, 4}, {206, 56}, 11, 6),
	};
}

void letter(Painter& p, const Shape& shape)
{
	p.fill(shape, gradient({gold.light, gold.light, flame.light, flame.mid, flame.dark}, {0, 12}, {0, 60}));
	// What a copy moved by (1, 1) leaves uncovered is a thin rim at the upper left; the opposite
	// move leaves the one at the lower right.
	p.fill(shape - shape.moved(1, 1), paper.light);
	p.fill(shape - shape.moved(-1, -1), flame.dark);
	for (int i = 0; i < p.zoom(); i++)
		p.outline(lacquer.edge);
}

/** The sword on which the title rests. */
void sword(Painter& p)
{
	p.solid(polygon({{50, 59.5}, {200, 59}, {217, 57.5}, {208, 62}, {190, 63.5}, {50, 64}}), steel, 1);
	p.fill(line({{54, 62}, {205, 61}}), paper.light);
	p.solid(limb({6, 62.5}, {46, 61.7}, 5, 5), red, 1);
	for (double x = 9; x < 44; x += 5)
		p.fill(polygon({{x, 60}, {x + 2.5, 62}, {x, 64.5}, {x - 2.5, 62}}), ink.dark);
	p.solid(rounded(47, 57.5, 4, 8.5, 1.5), gold, 1);
}

void title(Painter& p)
{
	// The sun would reach down to 36 + 34 = 70. It is cut at 61, where the blade painted
	// afterwards covers the straight edge.
	p.inside(box(0, 0, 220, 61), [&] {
		p.fill(circle(110, 36, 34), red.dark);
		p.fill(circle(110, 36, 33), gradient({red.mid, red.mid, red.dark}, {0, 8}, {0, 66}));
	});
	p.layer([&] {
		sword(p);
		// The outline takes no shape and goes round what its layer holds, hence a layer for each
		// letter. The 2 moves the first corner from 5 - 13 / 2 = -1.5 to 0.5, inside the picture.
		for (const Shape& shape : lettering())
			p.layer([&] { p.placed({.x = 2}, [&] { letter(p, shape); }); });
		p.outline(gold.dark);
	});
}

/** The title's first letter before its sun. */
void windowIcon(Painter& p)
{
	p.solid(circle(32, 32, 31), red, 1);
	p.placed({.x = 12, .y = 4}, [&] { p.layer([&] { letter(p, lettering().front()); }); });
}

} // namespace

void drawTitle(const Output& output)
{
	output.resources.picture("tt", 220, 72, title);
	output.resources.picture("icon", 64, 64, windowIcon);
}

} // namespace art

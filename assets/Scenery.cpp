/*
 * Draws the buildings, plants and stones of the maps, one function for each, and passes them to
 * the output by way of a table. The parts are placed around x = 0 with the ground at about y = 0,
 * and height is negative y. Within a function the parts go from back to front, since later ones
 * cover earlier ones. Trees and the bush share leafage(), which builds a crown from overlapping
 * clumps; trunk() and plank() serve several things.
 */
#include <cmath>

#include "Drawings.h"

/** What stands on the maps. */
namespace art {

namespace {

/** A round bunch of leaves. */
struct Clump {
	// Centre and radius. leaves() also takes one as the area to strew, and glowingMushrooms() as
	// the cap of a mushroom.
	double x, y, r;
};

/** With a rim of small bows, as leaves have it. */
Shape bunch(const Clump& clump)
{
	// The number of bows is whole, so the rim closes without a jump where the angle wraps around.
	// Adding clump.x turns the rim, which keeps neighbouring clumps from looking alike. Example: r
	// = 16 gives 12 bows between 14.08 and 16.32. The clump is captured by value because the shape
	// outlives the call.
	const auto covers = [clump](Point at, double) {
		const double dx = at.x - clump.x, dy = at.y - clump.y;
		const double bows = std::round(clump.r * 0.75), angle = std::atan2(dy, dx) + clump.x;
		return std::hypot(dx, dy) < clump.r * (0.88 + 0.14 * std::abs(std::sin(angle * bows / 2)));
	};
	// Must be more than the widest bow, 0.88 + 0.14 = 1.02, or the bounds would cut the rim.
	const double reach = clump.r * 1.05;
	return {{clump.x - reach, clump.y - reach, clump.x + reach, clump.y + reach}, covers};
}

void leaves(Painter& p, const Clump& around, Colour colour)
{
	const int count = static_cast<int>(around.r * 1.7);
	for (int i = 0; i < count; i++) { // evenly strewn, like the seeds of a sunflower
		const double reach = around.r * std::sqrt((i + 0.5) / count), angle = 2.4 * i;
		const Point at{around.x + reach * std::cos(angle), around.y + reach * std::sin(angle)};
		p.fill(ellipse(at.x, at.y, 1.5, 0.9).turned(i % 2 ? 35 : -25, at), colour);
	}
}

/** The clumps that lie behind come first. */
void leafage(Painter& p, const std::vector<Clump>& clumps, const Material& m)
{
	// This pass is for the outline alone: on one sheet the clumps merge, so the line runs around
	// the whole crown and not around each clump. The loop after it paints over the dark fill.
	p.layer([&] {
		for (const Clump& clump : clumps)
			p.fill(bunch(clump), m.dark);
		p.outline(m.edge);
	});
	for (const Clump& clump : clumps) {
		const Shape shape = bunch(clump);
		p.fill(shape, m.dark);
		// The overlap with a copy moved up and to the left leaves a dark rim at the lower right.
		// For r = 15 the copy moves by 1.8 and 3.
		p.fill(shape & shape.moved(-clump.r * 0.12, -clump.r * 0.2), m.mid);
		p.inside(shape, [&] {
			leaves(p, {clump.x + clump.r * 0.3, clump.y + clump.r * 0.35, clump.r * 0.5}, m.dark);
			leaves(p, {clump.x - clump.r * 0.28, clump.y - clump.r * 0.35, clump.r * 0.52}, m.light);
		});
	}
}

void plank(Painter& p, double x, double y, double w, double h, const Material& m)
{
	p.solid(box(x, y, w, h), m, 0.8);
}

void house(Painter& p)
{
	p.solid(box(-48, -6, 96, 6), steel, 1.2);
	for (double x = -40; x < 48; x += 12)
		p.fill(line({{x, -5.5}, {x, -0.5}}), steel.edge);
	p.solid(box(-45, -46, 90, 40), timber, 1.5);
	for (double y = -40; y < -6; y += 5)
		p.fill(line({{-44.5, y}, {44.5, y}}), timber.dark);
	for (const double x : {-45.0, -20.0, 16.0, 41.0})
		plank(p, x, -46, 4, 40, lacquer);
	for (const double x : {-38.5, 23.0}) { // paper windows
		p.solid(box(x, -35, 15.5, 14), lacquer, 0.8);
		// Gold tones under a veil of pale paper look like light from within. The 1.5 inset on each
		// side makes 12.5 x 11 out of 15.5 x 14.
		p.soft(box(x + 1.5, -33.5, 12.5, 11), gold, 1);
		p.fill(box(x + 1.5, -33.5, 12.5, 11), paper.light.faint(0.45));
		p.fill(line({{x + 7.7, -33}, {x + 7.7, -23}}) | line({{x + 2, -28}, {x + 13.5, -28}}), lacquer.dark);
	}
	p.solid(box(-14, -36, 28, 30), lacquer, 1);
	// Two door leaves of 12 in a frame of 28: 1.5 stays free at each side and 1 between them.
	for (const double x : {-12.5, 0.5}) {
		p.fill(box(x, -34.5, 12, 28.5), paper.mid);
		p.fill(box(x, -14, 12, 8), timber.mid);
		for (const double y : {-28.0, -21.0, -14.0})
			p.fill(line({{x, y}, {x + 11.5, y}}), timber.dark);
		p.fill(line({{x + 6, -34}, {x + 6, -14.5}}), timber.dark);
	}
	for (const double x : {-10.0, -3.3, 3.4}) // a short curtain over the door
		p.solid(polygon({{x, -37}, {x + 6.5, -37}, {x + 6, -28.5}, {x + 0.5, -28}}), water, 1);
	const Shape roof = blob({{-58, -42},
							 {-48, -56},
							 {-32, -80},
							 {-20, -87},
							 {20, -87},
							 {32, -80},
							 {48, -56},
							 {58, -42},
							 {30, -44},
							 {0, -45},
							 {-30, -44}});
	p.solid(roof, timber, 4);
	// Thatch, cut off at the roof's edge. Every other row is shifted by half a step of 5, and
	// strokes lean towards the middle as they rise: at x = 50 the tip is at 47. noise() makes them
	// 4 to 7 high, the same at each drawing.
	p.inside(roof, [&] {
		for (int row = 0; row < 5; row++)
			for (double x = -60 + row % 2 * 2.5; x < 60; x += 5) {
				const double y = -45 - row * 9.0, tilt = x * 0.06;
				p.fill(line({{x, y}, {x - tilt, y - 4 - 3 * noise({x, y}, 3, 7)}}),
					   row % 2 ? timber.dark : timber.light);
			}
		p.fill(curve({{-60, -44}, {-30, -47}, {0, -48}, {30, -47}, {60, -44}}, 1.2), timber.edge);
	});
	p.solid(rounded(-24, -91, 48, 6.5, 3), timber, 1.5);
	for (const double x : {-16.0, -1.5, 13.0})
		p.solid(polygon({{x - 3, -84}, {x + 1, -94}, {x + 3.5, -94}, {x + 6, -84}}), lacquer, 1);
	// The lantern comes after the roof so that it hangs in front of the eaves.
	p.fill(line({{20, -45}, {20, -39}}), ink.edge);
	p.solid(rounded(16.5, -39, 7, 9, 2.5), red, 1);
	p.fill(box(17.5, -35.5, 5, 1.5), gold.light);
}

void stall(Painter& p)
{
	for (const double x : {-42.0, 38.5})
		plank(p, x, -62, 3.5, 62, timber);
	p.fill(box(-38, -50, 76, 26), lacquer.edge.faint(0.75));
	plank(p, -38, -40, 76, 2.5, timber);
	for (int i = 0; i < 6; i++)
		p.ball(-32 + i * 12.5, -43.5, 3.5, 3.5, i % 3 == 0 ? red : i % 3 == 1 ? leaf : gold);
	plank(p, -45, -25, 90, 4, timber);
	plank(p, -43, -21, 86, 21, lacquer);
	for (double x = -32; x < 43; x += 10.75)
		p.fill(line({{x, -20.5}, {x, -0.5}}), lacquer.edge);
	for (const double x : {-36.0, -10.0, 16.0})
		p.solid(polygon({{x, -31}, {x + 20, -31}, {x + 18, -25}, {x + 2, -25}}), timber, 1);
	// Five fruits to a tray, 3.3 apart and 4.6 wide, so they overlap; every other one lies 1
	// higher.
	for (int i = 0; i < 5; i++) {
		p.ball(-32 + i * 3.3, -32 - i % 2, 2.3, 2.2, flame);
		p.ball(-6 + i * 3.3, -32 - i % 2, 2.3, 2.2, leaf);
		p.ball(20 + i * 3.3, -32 - i % 2, 2.3, 2.2, red);
	}
	// Not drawn itself: it only keeps the shadow strip at the end within the slanted sides. The
	// stripes fill the same outline, eight of 9.5 along the top for 76 and eight of 11.6 along the
	// bottom for 92.8.
	const Shape awning = polygon({{-38, -78}, {38, -78}, {46.5, -58}, {-46.5, -58}});
	for (int i = 0; i < 8; i++) {
		const Material& m = i % 2 ? paper : red;
		const double top = -38 + i * 9.5, low = -46.5 + i * 11.6;
		p.soft(polygon({{top, -78}, {top + 9.5, -78}, {low + 11.6, -58}, {low, -58}}), m, 1.5);
		p.solid(sector(low + 5.8, -58, 5.6, 0, 180), m, 1);
	}
	p.fill(line({{-38, -78.3}, {38, -78.3}}, 1), red.edge);
	p.fill(line({{-46.5, -58}, {46.5, -58}}), red.edge);
	p.fill(awning & box(-47, -61, 94, 3), red.edge.faint(0.3));
}

// `width` is that of the upper stem; the foot spreads to twice as much. For bigTree() this means
// 11 above and 22 at the ground. `height` has to be more than 7, where the foot begins to widen.
void trunk(Painter& p, double height, double width)
{
	p.solid(blob({{-width, 0},
				  {-width * 0.55, -7},
				  {-width * 0.5, -height},
				  {width * 0.5, -height},
				  {width * 0.55, -7},
				  {width, 0}}),
			timber, width * 0.35);
	for (const double x : {-0.15, 0.2})
		p.fill(curve({{x * width, -height}, {x * width * 1.6, -height * 0.5}, {x * width, -3}}), timber.edge);
}

void bigTree(Painter& p)
{
	trunk(p, 56, 11);
	// Both boughs are one shape, so no outline crosses where they start. The leafage drawn next
	// hides their ends.
	p.solid(limb({-3, -40}, {-22, -58}, 6, 3) | limb({3, -44}, {22, -60}, 6, 3), timber, 1.2);
	leafage(p,
			{{-30, -56, 15},
			 {29, -57, 16},
			 {0, -55, 17},
			 {-34, -73, 12},
			 {34, -75, 12},
			 {-18, -77, 18},
			 {18, -79, 18},
			 {0, -93, 17}},
			leaf);
}

void pine(Painter& p)
{
	trunk(p, 24, 5);
	// From the lowest tier up, each covering the tip of the one before. The first has its base at
	// -14 and its tip at -44, the last runs from -62 to -86, just within the picture's height of
	// 88.
	for (int i = 0; i < 4; i++) {
		const double y = -14 - i * 16.0, w = 22 - i * 4.3, h = 30 - i * 2.0;
		const Shape tier = polygon({{0, y - h},
									{w * 0.45, y - h * 0.45},
									{w * 0.38, y - h * 0.4},
									{w, y},
									{w * 0.62, y - 2},
									{w * 0.35, y + 2.5},
									{0, y - 1},
									{-w * 0.35, y + 2.5},
									{-w * 0.62, y - 2},
									{-w, y},
									{-w * 0.38, y - h * 0.4},
									{-w * 0.45, y - h * 0.45}});
		p.solid(tier, jade, 3);
	}
}

void bush(Painter& p)
{
	leafage(p, {{-12, -7, 7}, {12, -7, 7}, {0, -8, 8}, {-6, -14, 7.5}, {7, -14, 7}}, leaf);
	for (const Point at : {Point{-13, -9}, {-4, -16}, {7, -12}, {1, -6}, {14, -6}}) {
		p.fill(star(at.x, at.y, 5, 1.1, 2.6), red.light);
		p.fill(circle(at.x, at.y, 0.8), gold.light);
	}
}

void stoneLantern(Painter& p)
{
	// Three faint discs add up towards the flame: one layer of 13 % at the rim, three in the
	// middle for about 34 %. They come first so that the stone stands in front of its own light.
	for (const double reach : {11.5, 9.5, 7.5})
		p.fill(circle(0, -28, reach), gold.light.faint(0.13));
	p.solid(box(-8.5, -4, 17, 3.5), steel, 0.8);
	p.solid(polygon({{-3, -19}, {3, -19}, {4.2, -4}, {-4.2, -4}}), steel, 1.2);
	p.solid(polygon({{-8, -23}, {8, -23}, {5, -19}, {-5, -19}}), steel, 1);
	p.solid(box(-6, -34, 12, 11), steel, 1);
	p.fill(box(-4, -32.5, 8, 8), flame.mid);
	p.fill(ellipse(0, -28, 2.6, 3.6), gold.light);
	p.fill(line({{0, -32.5}, {0, -24.5}}), steel.edge);
	p.solid(polygon({{-11, -33}, {-6, -40}, {6, -40}, {11, -33}}), steel, 1.5);
	p.fill(polygon({{-8, -37}, {-6, -40}, {0, -40}, {-3, -37}}), jade.light);
	p.ball(0, -42.5, 2.4, 2.6, steel);
}

void signpost(Painter& p)
{
	plank(p, -2, -30, 4, 30, timber);
	p.solid(polygon({{-12, -28}, {9, -28}, {14.5, -22.5}, {9, -17}, {-12, -17}}), timber, 1.2);
	for (const double y : {-24.5, -21.0})
		p.fill(line({{-9, y}, {7, y}}, 1), timber.edge);
	p.fill(polygon({{-8, -2}, {-5, -6}, {-4, 0}}) | polygon({{8, -1}, {5, -5}, {3, 0}}), leaf.mid);
}

void mossyRock(Painter& p)
{
	p.solid(polygon({{-22, 6}, {-20, -12}, {-11, -24}, {1, -29}, {12, -23}, {20, -11}, {22, 6}}), steel, 4);
	p.fill(polygon({{1, -28.5}, {11.5, -23}, {4, -13}}), steel.mid);
	p.fill(line({{1, -28}, {4, -13}, {19, -11}}) | line({{4, -13}, {-2, -1}}) | line({{-11, -23}, {-9, -12}}),
		   steel.dark);
	// The moss rises to -30, 1 above the stone's top, and so hides the outline there.
	p.solid(blob({{-18, -15},
				  {-10, -25},
				  {1, -30},
				  {9, -26},
				  {5, -22},
				  {0, -24},
				  {-3, -19},
				  {-7, -20.5},
				  {-10, -14}}),
			leaf, 1.5);
	for (const double x : {-20.0, -14.0, 10.0, 17.0})
		p.fill(polygon({{x - 2, 0}, {x, -5}, {x + 2, 0}}), leaf.dark);
}

void stalagmite(Painter& p)
{
	p.solid(polygon({{-14, 4}, {-10, -22}, {-8, -25}, {-4, 4}}), water, 1.5);
	p.solid(polygon({{5, 4}, {9.5, -30}, {11, -31}, {15, 4}}), water, 1.5);
	// The tall one comes last because its foot, from -9 to 9, overlaps those of both others.
	p.solid(polygon({{-9, 4}, {-3, -48}, {0, -54}, {3, -44}, {9, 4}}), water, 2.5);
	p.fill(polygon({{-5, -12}, {-1.5, -45}, {0, -30}, {-1, -8}}), water.light);
	p.fill(line({{2, -42}, {4, -3}}), water.dark);
}

void glowingMushrooms(Painter& p)
{
	// The glow surrounds whatever is on the sheet, so it has to come last and inside the layer;
	// outside it would also take in things drawn before.
	p.layer([&] {
		for (const Clump& m : {Clump{-11, -13, 7}, Clump{11, -10, 6}, Clump{1, -21, 9}}) {
			p.solid(limb({m.x, m.y}, {m.x * 0.8, -1}, m.r * 0.45, m.r * 0.6), paper, 0.8);
			// Half disc and flat ellipse form one shape, which gives the cap a rounded lower rim
			// under a single outline.
			p.solid(sector(m.x, m.y, m.r, 180, 360) | ellipse(m.x, m.y, m.r, 1.8), jade, m.r * 0.3);
			for (const double x : {-0.5, 0.0, 0.5})
				p.fill(circle(m.x + x * m.r, m.y - m.r * (0.62 - std::abs(x) * 0.5), 1), gold.light);
		}
		p.glow(jade.light, 3);
	});
}

void redGate(Painter& p)
{
	// `side` mirrors the corners of the posts. A box needs its left edge, so the foot mirrors its
	// middle and then subtracts 5: -30.5 to -20.5 and 20.5 to 30.5.
	for (const double side : {-1.0, 1.0}) {
		p.solid(polygon({{side * 21, -62}, {side * 26, -62}, {side * 28.5, -5}, {side * 22.5, -5}}), red,
				1.5);
		p.solid(box(side * 25.5 - 5, -6, 10, 6), ink, 1);
	}
	p.solid(box(-31, -49, 62, 5), red, 1.2);
	p.solid(box(-4.5, -58, 9, 12), gold, 1);
	p.fill(box(-2, -55, 4, 7), lacquer.edge);
	p.solid(polygon({{-33, -64}, {33, -64}, {31, -57.5}, {-31, -57.5}}), red, 1.3);
	p.solid(polygon({{-35, -71}, {-15, -67.5}, {15, -67.5}, {35, -71}, {33, -63.5}, {-33, -63.5}}), ink, 1.2);
	p.fill(curve({{-22, -44}, {-11, -40}, {0, -38.5}, {11, -40}, {22, -44}}, 1.8), paper.mid);
	for (const double x : {-11.0, 0.0, 11.0})
		p.fill(polygon({{x - 1.5, -39}, {x + 1.5, -39}, {x + 2, -33}, {x, -35}, {x - 2, -33}}), paper.light);
}

void bamboo(Painter& p)
{
	const auto cane = [&](double x, double height, double lean) {
		// One piece of cane every 13, ending short of the next so that a joint shows; the last is
		// cut at `height`. For 76 the piece from y = 65 ends at 76 instead of 77.
		for (double y = 0; y < height; y += 13) {
			const double at = x + lean * y / height, next = x + lean * (y + 13) / height;
			p.solid(limb({at, -y - 1.5}, {next, -std::min(y + 12, height)}, 4, 3.8), leaf, 1.2);
			// Leaves begin with the piece at y = 39 and change sides from joint to joint: 39
			// leaves 13 and goes right, 52 leaves 0 and goes left.
			if (const double side = std::fmod(y, 26) > 0 ? 1 : -1; y > 30)
				for (const double drop : {-3.0, 2.0, 6.0})
					p.solid(blob({{next, -y - 12},
								  {next + side * 5, -y - 13 + drop * 0.5},
								  {next + side * 10, -y - 11 + drop},
								  {next + side * 4, -y - 10 + drop * 0.6}}),
							leaf, 0.8);
		}
	};
	cane(8, 76, 3);
	cane(-9, 84, -1);
	cane(0, 90, 2);
}

struct Thing {
	// The picture's number, which becomes its name, and its size in logical pixels. The size must
	// hold the drawing with its outline: the roof of house() spans -58 to 58 and fits in 120.
	int picture, width, height;
	void (*draw)(Painter&);
};

constexpr Thing things[] = {
	{7000, 120, 96, house},     {7001, 96, 80, stall},
	{7002, 96, 112, bigTree},   {7003, 48, 88, pine},
	{7004, 40, 24, bush},       {7005, 24, 48, stoneLantern},
	{7006, 32, 32, signpost},   {7007, 48, 32, mossyRock},
	{7008, 32, 56, stalagmite}, {7009, 40, 32, glowingMushrooms},
	{7010, 72, 72, redGate},    {7011, 40, 96, bamboo},
};

} // namespace

void drawScenery(const Output& output)
{
	for (const Thing& thing : things)
		output.icons.standing(std::to_string(thing.picture), thing.width, thing.height, thing.draw);
}

} // namespace art

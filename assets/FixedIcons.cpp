/*
 * Draws the icons and map things whose picture numbers are fixed, each by a small function that
 * paints shapes from back to front. Three tables tie numbers and sizes to these functions, and
 * drawFixedIcons walks through them and adds the upgrade stars by counting. Icons are measured
 * from the upper left corner, while things stand on the middle of their lower edge and so have
 * mostly negative y. A thing with several pictures is drawn once for each, with the frame number
 * choosing the variant. Later shapes cover earlier ones, so the order of the calls within a
 * function matters.
 */
#include <cmath>

#include "Drawings.h"
#include "Weapons.h"

/** Icons that every client names by fixed numbers. */
namespace art {

namespace {

void emptySlot(Painter& p)
{
	p.fill(rounded(1, 1, 22, 22, 3), ink.edge.faint(0.35));
	// Taking away the same square moved by one pixel leaves a thin strip: here on the upper and
	// left edges, in the next line on the lower and right ones. Dark above and light below make
	// the slot look sunken.
	p.fill(rounded(1, 1, 22, 22, 3) - rounded(2, 2, 22, 22, 3), ink.edge.faint(0.5));
	p.fill(rounded(1, 1, 22, 22, 3) - rounded(0, 0, 22, 22, 3), flame.light.faint(0.35));
}

void rowMarker(Painter& p) { p.solid(polygon({{1, 1}, {5, 4.5}, {1, 8}}), gold, 0.8); }

/** Open above, where it joins the bubble. */
void bubbleTail(Painter& p)
{
	// Both triangles start at y = 0, so the dark rim shows on the two slanting sides but not along
	// the top, where it would cut the tail off from the bubble.
	p.fill(polygon({{0, 0}, {9, 0}, {4.5, 8.5}}), ink.edge);
	p.fill(polygon({{1.2, 0}, {7.8, 0}, {4.5, 6.3}}), paper.light);
}

void arrowDown(Painter& p)
{
	p.solid(polygon({{3.5, 1}, {7.5, 1}, {7.5, 3.5}, {10, 3.5}, {5.5, 8}, {1, 3.5}, {3.5, 3.5}}), gold, 1);
}

void arrowRight(Painter& p)
{
	// The points of arrowDown with x and y exchanged, so a change to one arrow needs the same
	// change in the other.
	p.solid(polygon({{1, 3.5}, {1, 7.5}, {3.5, 7.5}, {3.5, 10}, {8, 5.5}, {3.5, 1}, {3.5, 3.5}}), gold, 1);
}

/** Seen from afar: the way to a quest or out of the map. */
void wayArrow(Painter& p, const Material& m)
{
	p.solid(polygon({{2, 6}, {2, 12}, {9, 12}, {9, 16.5}, {18, 9}, {9, 1.5}, {9, 6}}), m, 1.3);
}

// Classes, 12 x 12: the weapon on a ground in the colour of the school.

void badge(Painter& p, const Material& m)
{
	// The ground has a radius of 6 and fills the 12 x 12 picture; the softer disc of 5.3 leaves a
	// rim of 0.7.
	p.fill(circle(6, 6, 6), m.edge);
	p.soft(circle(6, 6, 5.3), m, 1);
}

void leafBadge(Painter& p)
{
	p.solid(blob({{2, 10}, {2.5, 4.5}, {10, 1.5}, {9, 8}, {5, 10}}), leaf, 1.3);
	p.fill(line({{1.5, 10.8}, {7.5, 4}}, 0.7), leaf.edge);
}

/** A small blade from the lower left to the upper right. */
void blade(Painter& p, double width)
{
	// Only the blade takes the width. Guard and grip keep their size, so the classes that share
	// this sign differ by blade and ground colour alone.
	p.solid(line({{4.3, 7.7}, {9.2, 2.8}}, width), steel, 0.6);
	p.solid(line({{3, 6.3}, {5.7, 9}}, 1), gold, 0.3);
	p.solid(line({{2.8, 9.2}, {3.7, 8.3}}, 1), ink, 0.3);
}

void starSign(Painter& p) { p.solid(star(6, 6, 4, 1.5, 5), steel, 0.7); }

void bowSign(Painter& p)
{
	p.fill(line({{3.5, 2}, {3.5, 10}}), paper.light);
	p.fill(line({{2, 6}, {9.8, 6}}, 0.8), paper.light);
	p.solid(curve({{3.5, 1.8}, {7.5, 3.5}, {8, 6}, {7.5, 8.5}, {3.5, 10.2}}, 1.3), timber, 0.5);
}

void fanSign(Painter& p)
{
	// With y down, 270 degrees points up, so 205 to 335 opens the fan 65 degrees to either side.
	// The ribs start at the same pivot and end inside the radius of 7.
	p.solid(sector(6, 9.5, 7, 205, 335), paper, 1);
	for (const double x : {3.0, 6.0, 9.0})
		p.fill(line({{6, 9.5}, {x, 3.8}}), red.mid);
}

// The draw member is a plain function pointer, so a lambda in the table can't capture anything.
// The school is held by address and must outlive the table.
struct ClassIcon {
	int picture;
	const Material* school;
	void (*draw)(Painter&);
};
const ClassIcon classIcons[] = {
	{1182, &red, [](Painter& p) { blade(p, 1.5); }}, {1181, &red, starSign},
	{643, &water, [](Painter& p) { blade(p, 1); }},  {645, &water, bowSign},
	{676, &leaf, [](Painter& p) { blade(p, 2.6); }}, {1119, &leaf, fanSign},
};

// Stars of upgraded things.

void upgradeStar(Painter& p, const Material& m) { p.solid(star(4, 4.2, 5, 1.6, 3.6), m, 0.8); }

void emptyStar(Painter& p)
{
	p.fill(star(4, 4.2, 5, 2, 4.2), ink.mid);
	p.fill(star(4, 4.2, 5, 1.3, 3), ink.edge);
}

void halfStar(Painter& p, const Material& m)
{
	// The empty star goes first and the coloured one is then clipped to x from 0 to 4. The star's
	// centre is at x = 4, so exactly its left half is filled.
	emptyStar(p);
	p.inside(box(0, 0, 4, 8), [&] { upgradeStar(p, m); });
}

// Ranks and signs of clans and fights.

void bars(Painter& p, int count)
{
	// A single bar starts at 3.5 and ends at 5.5, the middle of the 9 pixel picture. Two start at
	// 1.5 and 5. A third would start at 8.5 and run over the lower edge.
	for (int i = 0; i < count; i++)
		p.solid(box(1, (count == 1 ? 3.5 : 1.5) + 3.5 * i, 7, 2), gold, 0.6);
}

void crown(Painter& p, const Material& m)
{
	p.solid(polygon({{1, 2}, {3, 4}, {4.5, 1}, {6, 4}, {8, 2}, {7.5, 7.8}, {1.5, 7.8}}), m, 1);
	p.fill(box(4, 5.5, 1, 1), red.mid);
}

void crossedSwords(Painter& p)
{
	// The same sword is drawn twice, the mirrored one first so that the other lies on top. The
	// origins 12.5 and 1.5 add up to the width of 14, which makes the pair symmetrical.
	for (const bool isMirrored : {true, false})
		p.placed({.x = isMirrored ? 12.5 : 1.5, .y = 12.5, .isMirrored = isMirrored}, [&] {
			p.solid(line({{2.5, -2.5}, {10, -10}}, 1.5), steel, 0.5);
			p.solid(line({{1, -4.5}, {4.5, -1}}, 1), gold, 0.3);
			p.solid(line({{0.5, -0.5}, {1.5, -1.5}}, 1.2), red, 0.3);
		});
}

void victory(Painter& p)
{
	// The handles come before the cup, which then covers their inner ends.
	p.fill(curve({{3, 3}, {1, 4}, {3.5, 7}}, 0.8) | curve({{11, 3}, {13, 4}, {10.5, 7}}, 0.8), gold.dark);
	p.solid(polygon({{3, 1.5}, {11, 1.5}, {10, 6.5}, {7.7, 8.5}, {8, 10.5}, {6, 10.5}, {6.3, 8.5}, {4, 6.5}}),
			gold, 1.2);
	p.solid(box(4, 10.8, 6, 2), timber, 0.6);
}

void defeat(Painter& p)
{
	p.solid(polygon({{2, 2}, {7, 4}, {12, 2}, {12, 7}, {7, 13}, {2, 7}}), steel, 1.2);
	p.fill(line({{7, 4}, {5.5, 6.5}, {8.5, 8}, {7, 13}}, 1), ink.edge);
}

void redSkull(Painter& p)
{
	p.solid(ellipse(7, 5.8, 5.3, 4.8) | box(4.3, 8, 5.4, 4.5), red, 1.4);
	p.fill(circle(5, 6.3, 1.5) | circle(9, 6.3, 1.5) | box(6.5, 8, 1, 1.2), red.edge);
	p.fill(line({{6, 10.5}, {6, 12.5}}) | line({{8, 10.5}, {8, 12.5}}), red.edge);
}

void target(Painter& p)
{
	// Filled discs from the largest to the smallest: each covers the middle of the one before, and
	// what stays visible forms the rings.
	p.fill(circle(7, 7, 6.5), red.edge);
	p.fill(circle(7, 7, 5.8), red.mid);
	p.fill(circle(7, 7, 4.2), paper.light);
	p.fill(circle(7, 7, 2.5), red.mid);
	p.fill(circle(7, 7, 1), paper.light);
}

void flag(Painter& p, const Material& m)
{
	p.solid(box(2.5, 1, 1.2, 12), timber, 0.4);
	p.solid(polygon({{4, 1.5}, {8, 2.5}, {12.5, 1.5}, {11, 5}, {12.5, 8.5}, {8, 9.3}, {4, 8.3}}), m, 1.2);
}

void equalsSign(Painter& p)
{
	for (const double y : {3.5, 8.0})
		p.solid(rounded(2, y, 10, 2.5, 0.8), gold, 0.8);
}

void banner(Painter& p, const Material& m, const Material& sign)
{
	p.solid(box(2, 1, 10, 1.2), timber, 0.4);
	p.solid(polygon({{3, 2.8}, {11, 2.8}, {11, 12.5}, {7, 10}, {3, 12.5}}), m, 1.2);
	p.fill(circle(7, 6.2, 1.8), sign.mid);
}

// Things on the map: (0, 0) lies in the middle of the lower edge.

void milestone(Painter& p)
{
	p.solid(blob({{-12, 2}, {-11, -34}, {-6, -42}, {6, -42}, {11, -34}, {12, 2}}), steel, 2.5);
	p.solid(rounded(-8, -34, 16, 19, 1.5), timber, 1.2);
	p.fill(line({{-5, -29}, {5, -29}}, 1.4) | line({{0, -31}, {0, -18}}, 1.4) |
			   line({{-4.5, -19.5}, {0, -25}, {4.5, -19.5}}, 1.4),
		   timber.edge);
	// Grass comes last to hide the foot of the stone, which reaches down to y = 2, below the lower
	// edge.
	p.solid(blob({{-13, 1}, {-10, -5}, {-5, -3}, {1, -4.5}, {5, -2.5}, {10, -4}, {13, 1}}), leaf, 1);
}

void ropePost(Painter& p)
{
	p.solid(box(-4, -52, 8, 51), timber, 1.8);
	p.solid(ellipse(0, -52, 4.5, 2), timber, 0.8);
	p.fill(line({{1, -47}, {1, -3}}), timber.dark);
	// Three turns of rope, 3 apart and each falling by 1 to the right. The loose end below starts
	// at (4, -34), close to where the last turn leaves the post, so they read as one rope.
	for (const double y : {-40.0, -37.0, -34.0})
		p.solid(limb({-4.5, y}, {4.5, y + 1}, 2, 2), paper, 0.6);
	p.solid(curve({{4, -34}, {10, -27}, {12, -17}, {9, -9}, {13, -3}}, 1.8), paper, 0.6);
	p.solid(blob({{-12, 0}, {-7, -4.5}, {7, -4.5}, {12, 0}}), steel, 1.2);
}

// The table passes the frame number as isBright: frame 0 gives the dark lantern, picture 1291, and
// frame 1 the lit one, 1292.
void paperLantern(Painter& p, bool isBright)
{
	p.layer([&] {
		p.fill(line({{0, -27}, {0, -23}}, 1), ink.edge);
		const Shape body = ellipse(0, -13, 7.3, 8.2);
		p.solid(body, red, 1.8);
		// The ribs run from -8 to 8 but the body is only 7.3 wide on each side, so they are
		// clipped to it.
		p.inside(body, [&] {
			p.fill(ellipse(0, -13, 4.3, 6), isBright ? gold.light : red.mid);
			if (isBright)
				p.fill(ellipse(0, -13, 5.7, 7), flame.light.faint(0.5));
			for (const double y : {-17.5, -13.0, -8.5})
				p.fill(curve({{-8, y - 0.5}, {0, y + 0.5}, {8, y - 0.5}}), red.dark);
		});
		p.solid(box(-3.5, -22.8, 7, 1.8), ink, 0.5);
		p.solid(box(-3.5, -5.2, 7, 1.8), ink, 0.5);
		p.fill(line({{0, -3.4}, {0, -0.5}}, 1.4), gold.mid);
		if (isBright)
			p.glow(flame.light, 2.5);
	});
}

void trainingDummy(Painter& p)
{
	// Pole and crossbar come first, so the trunk hides where they cross and only the arms and the
	// lower end stick out.
	p.solid(limb({0, -10}, {0, -1.2}, 3, 3), timber, 0.8);
	p.solid(limb({-10, -20}, {10, -20}, 3, 3), timber, 0.8);
	p.solid(blob({{-6, -23}, {6, -23}, {6.5, -13}, {5, -7}, {-5, -7}, {-6.5, -13}}), gold, 1.8);
	p.fill(circle(0, -15.5, 4), paper.light);
	p.fill(ring(0, -15.5, 4, 1.2), red.mid);
	p.fill(circle(0, -15.5, 1.2), red.mid);
	p.ball(0, -28.5, 5.8, 5.5, gold);
	p.fill(line({{-6.5, -23}, {6.5, -23}}, 1.6), red.mid);
	p.fill(line({{-3, -29.5}, {-1, -27.5}}, 0.8) | line({{-1, -29.5}, {-3, -27.5}}, 0.8), ink.edge);
	p.fill(line({{1.5, -29.5}, {3.5, -27.5}}, 0.8) | line({{3.5, -29.5}, {1.5, -27.5}}, 0.8), ink.edge);
}

void hitFlash(Painter& p)
{
	p.fill(star(0, -12, 8, 5, 11.5), gold.light);
	p.fill(star(0, -12, 8, 3.5, 7.5), paper.light);
}

void iceBlock(Painter& p)
{
	const Shape ice = polygon({{-14.5, -1},
							   {-15, -9},
							   {-10, -15},
							   {-6, -12},
							   {-1, -18.5},
							   {5, -13},
							   {9, -16},
							   {14.5, -8},
							   {14.5, -1}});
	p.fill(ice, water.light.faint(0.75));
	p.fill(line({{-10, -14}, {-7, -2}}) | line({{-1, -18}, {2, -2}}) | line({{9, -15}, {8, -2}}),
		   paper.light);
	p.fill(polygon({{2, -2}, {5, -12}, {8, -2}}) | polygon({{-7, -2}, {-6, -11}, {-2, -2}}),
		   water.mid.faint(0.6));
	p.outline(water.dark);
}

void stunnedStars(Painter& p)
{
	p.fill(ellipse(0, -5, 8.5, 3) - ellipse(0, -5, 7.5, 2.2), gold.light.faint(0.6));
	for (const Point at : {Point{-7, -5.5}, {0.5, -3.5}, {7, -6}})
		p.solid(star(at.x, at.y, 5, 1, 2.4), gold, 0.5);
}

void ropes(Painter& p, bool isTight)
{
	// The frame number arrives as isTight: picture 1082 has loops reaching 11.5 to each side,
	// picture 1084 only 9.5.
	const double w = isTight ? 9.5 : 11.5;
	for (const double y : {-19.0, -13.0, -7.0}) {
		const std::vector<Point> loop{
			{-w, y - 2}, {-w * 0.6, y + 1}, {0, y + 2}, {w * 0.6, y + 1}, {w, y - 2}};
		p.solid(curve(loop, 2.6), paper, 0.8);
		// Only the three inner points get a strand mark; the ends 0 and 4 are left out. The limits
		// depend on the loop having five points.
		for (std::size_t i = 1; i < 4; i++) // twisted strands
			p.fill(line({{loop[i].x - 1, loop[i].y - 1}, {loop[i].x + 1, loop[i].y + 1}}), paper.edge);
	}
	p.solid(curve({{2, -11}, {6, -6}, {4, -1.5}}, 1.8) | curve({{2, -11}, {0, -6}, {-3, -2}}, 1.8), paper,
			0.5);
	// The knot covers (2, -11), where both hanging ends begin, and so has to be drawn after them.
	p.ball(2, -11.5, 2.6, 2.4, paper);
}

void smallWhirl(Painter& p, int frame)
{
	for (int i = 0; i < 3; i++) {
		// The rings widen as they rise: the lowest has y = -2 and w = 4, the highest y = -8.8 and
		// w = 8.8. Each frame turns the light arc by 120 degrees, so three frames close a full
		// circle and the whirl repeats without a jump.
		const double y = -2 - i * 3.4, w = 4 + i * 2.4, from = 120.0 * frame + 80 * i;
		// The hole sits 0.5 higher than the ring, which leaves 0.5 of thickness at the back and
		// 1.5 at the front and gives the ring depth.
		const Shape loop = ellipse(0, y, w, 1.9) - ellipse(0, y - 0.5, w - 1.2, 0.9);
		p.fill(loop, steel.mid.faint(0.7));
		// The angles aren't brought back below 360: in frame 2 the top ring spans 400 to 570. The
		// radius of 20 merely has to exceed the widest ring.
		p.fill(loop & sector(0, y, 20, from, from + 170), paper.light);
	}
}

void burning(Painter& p, int frame)
{
	// Over the four frames sway is -1.3, 1.3, -0.65 and 0.65, and top is -14.5, -13.5, -12.5 and
	// -14.5. The two tips use sway with opposite signs, so they move towards and away from each
	// other.
	const double sway = (frame % 2 ? 1.3 : -1.3) * (frame > 1 ? 0.5 : 1), top = -14.5 + frame % 3;
	p.solid(
		blob({{-4.5, -2.5}, {-4, -7}, {-1.5 + sway, top}, {2, -9}, {3.5 - sway, -11}, {4.8, -4}, {0, -1}}),
		flame, 1.4);
	p.fill(blob({{-2, -2.5}, {-0.5 + sway * 0.5, -7.5}, {2.2, -3}, {0, -1.5}}), gold.light);
}

void gravestone(Painter& p)
{
	p.solid(blob({{-8, -2}, {-8, -20}, {-4, -26}, {4, -26}, {8, -20}, {8, -2}}), steel, 2.2);
	p.fill(line({{0, -21}, {0, -10}}, 1.6) | line({{-3.5, -17.5}, {3.5, -17.5}}, 1.6), steel.edge);
	p.solid(blob({{-11, -0.5}, {-8, -4}, {0, -3}, {8, -4.2}, {11, -0.5}}), leaf, 1);
	p.fill(star(6.5, -4.5, 5, 0.8, 2), red.light);
}

void ghost(Painter& p, int frame)
{
	// Only the three lower tips of the hem contain s. They shift by 2 pixels between the two
	// frames while head and shoulders stay still.
	const double s = frame ? 1 : -1;
	p.layer([&] {
		// Head and robe are joined into one shape before the fill. Two separate translucent fills
		// would show a denser patch where they overlap.
		p.fill(ellipse(0, -19, 6.8, 6.3) | blob({{-5, -15},
												 {5, -15},
												 {7.5, -8},
												 {5 + s, -2},
												 {2, -4},
												 {-1 + s, -1.5},
												 {-3, -4},
												 {-6 + s, -2},
												 {-7.5, -8}}),
			   water.light.faint(0.55));
		p.fill(ellipse(-1, -19, 1, 1.5) | ellipse(3, -19, 1, 1.5), water.edge.faint(0.8));
	});
	p.outline(paper.light.faint(0.85));
}

void dust(Painter& p, int frame)
{
	for (int i = 0; i < 6; i++) {
		// i / 2 is a whole number division, so the six puffs form three pairs, one of each pair
		// per side. The outermost right one goes from x = 9 with r = 2.6 in frame 0 to x = 15.3
		// with r = 1.56 in frame 2, spreading while it shrinks. A fifth frame would make r - 1
		// negative for the outer pair.
		const double side = i % 2 ? 1 : -1, x = side * (2 + i / 2 * 3.5) * (1 + 0.35 * frame),
					 r = (4 - i / 2 * 0.7) * (1 - 0.2 * frame);
		// Subtracting r rests the puff on the ground, and subtracting the frame lifts it by one
		// pixel each time.
		p.fill(circle(x, -r - frame, r), paper.dark.faint(0.75 - 0.2 * frame));
		p.fill(circle(x - 0.6, -r - 0.7 - frame, r - 1), paper.mid.faint(0.85 - 0.2 * frame));
	}
}

void lightBubble(Painter& p, int frame)
{
	// The radius grows from 8 to 23.2 in the fifth frame, just within the 24 pixels around the
	// centre of the 48 x 48 picture. A sixth would be cut off at 27.
	const double r = 8 + frame * 3.8;
	p.fill(circle(0, -24, r), water.light.faint(0.3));
	p.fill(ring(0, -24, r, 1.8), water.mid.faint(0.85));
	p.fill(ring(0, -24, r - 0.6, 0.8), paper.light);
	p.fill(ellipse(-r * 0.45, -24 - r * 0.5, r * 0.2, r * 0.13), paper.light);
}

void soulOrb(Painter& p, int frame)
{
	p.fill(circle(0, -4, frame ? 3.9 : 3.3), violet.light.faint(0.5));
	p.ball(0, -4, 2.3, 2.3, violet);
	p.fill(circle(-0.6, -4.6, 0.7), paper.light);
}

void cardBack(Painter& p)
{
	p.solid(rounded(-8, -23, 16, 22, 2), paper, 0.8);
	p.solid(rounded(-6.3, -21.3, 12.6, 18.6, 1), red, 1);
	// y = -12 is the middle of the card, which reaches from -23 to -1.
	p.placed({.y = -12}, [&] { throwingStar(p, 5.5); });
}

void chest(Painter& p, const Material& lid)
{
	p.solid(rounded(3, 10, 18, 10, 1.5), timber);
	// The lid ends at 11 and the box begins at 10, so no gap shows between them. The lock is drawn
	// last because it spans both.
	p.solid(rounded(3, 4, 18, 7, 3), lid);
	p.solid(rounded(10, 8, 4, 6, 1), gold);
}

void padlock(Painter& p)
{
	// The shackle is a whole ring; the body drawn after it hides the lower part.
	p.solid(ring(12, 9, 5.5, 2.4), steel);
	p.solid(rounded(4.5, 10, 15, 10, 2), gold);
	p.fill(circle(12, 14, 1.6), ink.dark);
	p.fill(rounded(11.3, 14, 1.4, 4, 0.5), ink.dark);
}

/** Drawn from the upper left corner. */
struct Icon {
	int picture, width, height;
	Drawing draw;
};
const Icon icons[] = {
	{154, 24, 24, emptySlot},
	{941, 9, 9, bubbleTail},
	{942, 6, 9, rowMarker},
	{988, 11, 9, arrowDown},
	{989, 9, 11, arrowRight},
	{992, 20, 18, [](Painter& p) { wayArrow(p, gold); }},
	{1213, 20, 18, [](Painter& p) { wayArrow(p, leaf); }},
	{647, 12, 12, leafBadge},
	{633, 8, 8, emptyStar},
	{1214, 9, 9, [](Painter& p) { bars(p, 1); }},
	{1217, 9, 9, [](Painter& p) { bars(p, 2); }},
	{1215, 9, 9, [](Painter& p) { crown(p, steel); }},
	{1216, 9, 9, [](Painter& p) { crown(p, gold); }},
	{1116, 14, 14, crossedSwords},
	{1117, 14, 14, defeat},
	{1118, 14, 14, victory},
	{1121, 14, 14, redSkull},
	{1122, 14, 14, target},
	{1123, 14, 14, [](Painter& p) { flag(p, water); }},
	{1124, 14, 14, [](Painter& p) { flag(p, red); }},
	{1126, 14, 14, equalsSign},
	{1240, 14, 14, [](Painter& p) { banner(p, paper, red); }},
	{1692, 24, 24, [](Painter& p) { chest(p, leaf); }},
	{1693, 24, 24, [](Painter& p) { chest(p, water); }},
	{1694, 24, 24, [](Painter& p) { chest(p, violet); }},
	{1695, 24, 24, [](Painter& p) { chest(p, red); }},
	{1696, 24, 24, [](Painter& p) { chest(p, gold); }},
	{1697, 24, 24, padlock},
	{1241, 14, 14, [](Painter& p) { banner(p, ink, gold); }},
};

/** Drawn from the middle of the lower edge, in one or more frames. */
struct Thing {
	// One number for each frame, in the order of the frames. They needn't be consecutive, as 1082
	// and 1084 show.
	std::vector<int> pictures;
	int width, height;
	std::function<void(Painter&, int frame)> draw;
};

// Lets a drawing without frames stand in the same table as the animated ones: the wrapper keeps a
// copy of the function and ignores the frame number.
template <class Draw>
std::function<void(Painter&, int)> still(Draw draw)
{
	return [draw](Painter& p, int) { draw(p); };
}

const Thing things[] = {
	{{1060}, 32, 48, still(milestone)},     {{1224}, 40, 56, still(ropePost)},
	{{1291, 1292}, 20, 28, paperLantern},   {{1180}, 24, 36, still(trainingDummy)},
	{{288}, 24, 24, still(hitFlash)},       {{290}, 32, 20, still(iceBlock)},
	{{494}, 20, 10, still(stunnedStars)},   {{1082, 1084}, 28, 28, ropes},
	{{998, 999, 1000}, 20, 12, smallWhirl}, {{1013, 1014, 1015, 1016}, 12, 16, burning},
	{{1040}, 24, 28, still(gravestone)},    {{1195, 1196}, 20, 28, ghost},
	{{457, 458, 459}, 32, 12, dust},        {{1366, 1367, 1368, 1369, 1370}, 48, 48, lightBubble},
	{{1433, 1434}, 8, 8, soulOrb},          {{1414}, 24, 24, still(cardBack)},
};

} // namespace

void drawFixedIcons(const Output& output)
{
	const auto icon = [&](int picture, int width, int height, const Drawing& draw) {
		output.icons.picture(std::to_string(picture), width, height, draw);
	};
	for (const Icon& one : icons)
		icon(one.picture, one.width, one.height, one.draw);
	for (const ClassIcon& one : classIcons)
		icon(one.picture, 12, 12, [&](Painter& p) {
			// The badge fills the whole picture, so it must come before the sign.
			badge(p, *one.school);
			one.draw(p);
		});

	// Each material gets a whole star at 625 + level and a half one at 635 + level: gold, the
	// third, has 627 and 637. The eight end at 632 and 642. A ninth would take 633 from the empty
	// star and 643 from a class icon.
	int level = 0; // the white ones are for a blink
	for (const Material* m : {&water, &leaf, &gold, &paper, &violet, &paper, &red, &paper}) {
		icon(625 + level, 8, 8, [m](Painter& p) { upgradeStar(p, *m); });
		// level goes up only here, after both pictures of this material have taken their number
		// from it.
		icon(635 + level++, 8, 8, [m](Painter& p) { halfStar(p, *m); });
	}
	for (const Thing& thing : things)
		for (int frame = 0; frame < static_cast<int>(thing.pictures.size()); frame++)
			output.icons.standing(std::to_string(thing.pictures[frame]), thing.width, thing.height,
								  [&](Painter& p) { thing.draw(p, frame); });
}

} // namespace art

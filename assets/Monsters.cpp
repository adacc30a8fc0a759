/*
 * Draws the monsters from plain shapes, in four frames: two steps, being hit and striking.
 * drawMonsters walks a table that pairs an id and a canvas size with a drawing function, and saves
 * the result under the id and the frame's number. Such a function turns the frame into a few
 * offsets and then paints from back to front, since later shapes cover earlier ones. Coordinates
 * start in the middle of the lower edge and y grows downwards, so heights are negative and a
 * positive offset lowers a part. The wolf's body also serves the mounts, through ridingWolf.
 */
#include <cmath>

#include "Beasts.h"
#include "Drawings.h"

/** Monsters look right. */
namespace art {

namespace {

// The order matters: the value ends up in the picture's name, so a wolf that strikes is "6-3". A
// new frame belongs at the end, and in the loop of drawMonsters.
enum Frame { Step, OtherStep, Hit, Strike };

/** Round and shining, or pressed shut when hit. */
void eye(Painter& p, double x, double y, double r, Frame frame)
{
	// Two strokes that meet at the right replace the whole eye, so neither the shine nor the brow
	// is drawn.
	if (frame == Hit) {
		p.fill(line({{x - r, y - r}, {x + r * 0.7, y}, {x - r, y + r}}, 0.7), ink.edge);
		return;
	}
	p.fill(ellipse(x, y, r, r * 1.25), ink.edge);
	p.fill(circle(x - r * 0.3, y - r * 0.45, r * 0.45), paper.light);
	// The brow falls from y - 2r at the back to y - 0.9r at the front, which looks angry on a face
	// turned to the right.
	if (frame == Strike)
		p.fill(line({{x - r * 1.5, y - r * 2}, {x + r * 1.3, y - r * 0.9}}, 0.8), ink.edge);
}

/** 1 in the one step, -1 in the other. */
double sway(Frame frame) { return frame == OtherStep ? -1 : 1; }

void snail(Painter& p, Frame frame)
{
	// Stretch pushes the front of the snail forwards, drop lowers its head. The points of the tail
	// use neither, so the tail stays where it is.
	const double stretch = frame == OtherStep ? 1.5 : frame == Strike ? 2 : 0, drop = frame == Hit ? 3 : 0;
	// Both numbers need their decimal point: from an int and a double the compiler could not
	// deduce one type for the list.
	for (const double x : {6.0, 9.5}) {
		// The feelers lean forwards, or back when hit. For x = 9.5 the tip lies at (11.9, -13.5)
		// in a strike and at (8.5, -10.5) in a hit.
		const Point tip{x + stretch * 0.7 + (frame == Hit ? -1 : 1), -13.5 + drop};
		p.solid(line({{x - 0.5, -6}, tip}, 1.3), leaf, 0.4);
		p.ball(tip.x, tip.y - 0.6, 1.6, 1.6, leaf);
	}
	p.solid(blob({{-12.5, -1},
				  {-6, -5},
				  {4, -5},
				  {7, -9 + drop},
				  {11 + stretch, -7.5 + drop},
				  {12 + stretch * 0.5, -2},
				  {9, -1}}),
			leaf, 1.2);
	// The shell comes after the body, to cover the back that it sits on. It takes no offset, so
	// only the soft part moves.
	p.solid(blob({{-10, -6}, {-9, -15}, {-2, -20}, {5, -16}, {6, -8}, {1, -3.5}, {-6, -3.5}}), jade, 2.2);
	p.fill(
		curve(
			{{-8, -5.5}, {1, -5}, {4, -10}, {0.5, -15.5}, {-5, -14.5}, {-5.5, -9.5}, {-2, -8.5}, {-0.5, -11}},
			1.1),
		jade.edge);
	p.fill(ellipse(-4.5, -17, 1.8, 0.9), jade.light);
	eye(p, 8.7 + stretch, -5.6 + drop, 1.2, frame);
	p.fill(curve({{9 + stretch, -2.8}, {10.3 + stretch, -2.4}, {11.2 + stretch, -3.2}}, 0.6), leaf.edge);
	if (frame == Strike)
		p.fill(ellipse(11 + stretch, -3, 1.3, 1.2), red.dark);
}

void strawMan(Painter& p, Frame frame)
{
	// Above 0 leans forwards: 14 degrees in a strike, as many backwards in a hit, and 1.5 to
	// either side while stepping.
	const double lean = frame == Hit ? -14 : frame == Strike ? 14 : sway(frame) * 1.5;
	// The post stays outside the turned block and so remains upright. It ends at -12, above the
	// block's origin at -8, where the coat covers the joint at any lean.
	p.solid(limb({0, -12}, {0, -0.8}, 2.4, 2), timber, 0.8);
	p.placed({.y = -8, .turn = lean}, [&] {
		p.solid(limb({-11.5, -10.5}, {11.5, -10.5}, 1.8, 1.8), timber, 0.7);
		// Straw for hands: three stalks on each side fan out from one point on the crossbar. The
		// coat follows and hides where they start.
		for (const double side : {-1.0, 1.0})
			for (const double y : {-13.0, -10.5, -8.0})
				p.fill(line({{side * 8, -10.5}, {side * 12.8, y}}, 0.9), gold.mid);
		p.solid(polygon({{-9, -13.5},
						 {9, -13.5},
						 {8.5, -7.8},
						 {5, -7.5},
						 {6, 1},
						 {2.5, -1},
						 {0, 1.5},
						 {-3, -1},
						 {-6, 1},
						 {-5, -7.5},
						 {-8.5, -7.8}}),
				red, 1.4);
		p.solid(box(-1, -6, 4, 3.6), water, 0.6);
		p.fill(line({{-5, -8.2}, {5, -8.2}}, 1), gold.dark);
		p.ball(0.5, -18.5, 6.3, 5.8, gold);
		p.solid(polygon({{-10.5, -21.3},
						 {-5.5, -23},
						 {-2, -29.5},
						 {1, -27.5},
						 {5, -28.5},
						 {6.2, -23},
						 {10.5, -21},
						 {5, -20.3},
						 {0, -21.2},
						 {-6, -20.2}}),
				timber, 1.3);
		p.fill(line({{-5, -23}, {6, -22.8}}, 1.2), red.dark);
		eye(p, -0.5, -18, 1, frame);
		eye(p, 4, -18, 1, frame);
		p.fill(line({{-1, -15}, {0.5, -14.3}, {2, -15}, {3.5, -14.3}, {5, -15}}), ink.edge);
	});
}

void toad(Painter& p, Frame frame)
{
	// Both move the upper part only, the feet keep their place. The top of the back at -17 rises
	// to -19 in the other step and sinks to -14.5 in a hit.
	const double up = frame == OtherStep ? 2 : 0, flat = frame == Hit ? 2.5 : 0;
	p.solid(limb({-10, -3.5}, {-11.5, -1.2}, 5, 2.4), jade, 1);
	p.solid(blob({{-12, -4},
				  {-9, -13 - up + flat},
				  {0, -17 - up + flat},
				  {9, -14.5 - up + flat},
				  {13, -8},
				  {11, -2.5},
				  {0, -1.2},
				  {-9, -1.5}}),
			jade, 2.4);
	// The belly has no offset, as it lies below the part of the body that moves.
	p.fill(blob({{2, -6.5}, {12, -7}, {10.5, -2.8}, {1, -1.8}}), leaf.light);
	for (const double x : {4.0, 9.5})
		p.ball(x, -15.5 - up + flat, 2.8, 2.8, jade);
	eye(p, 4.5, -15.5 - up + flat, 1.4, frame);
	eye(p, 10, -15.5 - up + flat, 1.4, frame);
	if (frame == Strike) {
		p.solid(limb({8, -7.5}, {13, -7}, 2, 2.2), red, 0.6);
		p.fill(line({{2.5, -8.5}, {13, -9}}, 1.6), red.dark);
	} else {
		p.fill(curve({{3, -8}, {8, -6.6}, {12.5, -9}}, 0.7), jade.edge);
	}
	// Only the first wart has to name Point; the list's type comes from it, as bare braces give
	// the compiler none. The warts rise by half of what the back does, because they sit halfway up
	// the body.
	for (const Point wart : {Point{-7, -7}, {-3.5, -10}, {-8, -10.5}})
		p.fill(circle(wart.x, wart.y - up / 2, 1), jade.light);
	// The leaf on the head takes the same offsets as the eyes, or it would float or sink in. At
	// its highest it reaches -22.5, which still fits the height of 24.
	p.solid(blob({{-8, -16 - up + flat},
				  {-1, -20.5 - up + flat},
				  {3.5, -17.5 - up + flat},
				  {-1, -15 - up + flat}}),
			leaf, 1.2);
	p.fill(line({{-7, -16 - up + flat}, {2, -17.8 - up + flat}}), leaf.edge);
	for (const double x : {-7.0, 6.0})
		p.solid(limb({x, -3}, {x + 3, -1.2}, 3.6, 2.2), jade, 0.8);
}

void hedgehog(Painter& p, Frame frame)
{
	// The quills grow by 1.6 in a strike and in a hit alike.
	const double step = sway(frame), bristle = frame == Strike || frame == Hit ? 1.6 : 0;
	for (const double x : {-5.0, 4.0})
		p.solid(limb({x, -3}, {x + step, -1.2}, 3, 2.4), timber, 0.8);
	// The outline of the quills starts at the front and runs over the back to the tail, then home
	// along the belly.
	std::vector<Point> quills{{10, -6}};
	// Each round adds a root on the inner arc and a tip on the outer one. The angles, in radians,
	// go down from 5.45 to 2.81, which leads from the upper right over the top to the lower left.
	for (int i = 0; i <= 8; i++) {
		const double angle = 5.45 - i * 0.33, tip = 12.2 + bristle, root = 9;
		// The root lies at angle + 0.14, the tip at angle - 0.1 and the next root at angle - 0.19.
		// So the angles keep falling, the outline does not cross itself, and the quills slant
		// backwards. A change of the step 0.33 must keep this order.
		quills.push_back({-2 + root * 0.95 * std::cos(angle + 0.14), -7 + root * std::sin(angle + 0.14)});
		quills.push_back({-2 + tip * 0.95 * std::cos(angle - 0.1), -6.5 + tip * std::sin(angle - 0.1)});
	}
	// These three points close the outline below, from the tail back to the first point.
	quills.insert(quills.end(), {{-11, -3}, {-6, -1.8}, {6, -2}});
	p.solid(polygon(quills), lacquer, 1.6);
	for (const Point at : {Point{-6, -13}, {-1, -14}, {-8, -8.5}, {-3, -9.5}, {2, -11}})
		p.fill(line({at, {at.x - 1.6, at.y - 2}}, 0.8), timber.light);
	// The face is painted over the front quills, and the ear, nose and eye over the face.
	p.solid(blob({{2, -10}, {7, -10.5}, {13.2, -5}, {11, -2.5}, {4, -1.8}, {1, -5}}), skin, 1.3);
	p.ball(3.5, -10.5, 2, 2, skin);
	p.ball(13.2, -5.2, 1, 1, ink);
	eye(p, 7.8, -7, 1.1, frame);
	p.fill(line({{9, -3.6}, {11, -3.4}}, frame == Strike ? 1.3 : 0.5), skin.edge);
}

void bee(Painter& p, Frame frame)
{
	// Wing is added to the turn of both wings, dip turns the whole bee: nose down in a strike,
	// nose up in a hit.
	const double wing = frame == OtherStep ? 40 : 0, dip = frame == Strike ? 20 : frame == Hit ? -20 : 0;
	p.placed({.y = -12, .turn = dip}, [&] {
		// The sting comes first, so that the belly covers its root.
		p.solid(polygon({{-11, 1}, {-13.3, 4}, {-8, 3.5}}), ink, 0.5);
		p.ball(-3, 1.5, 8.8, 6.2, gold);
		// The clip repeats the belly's ellipse and must change with it. The stripes run from -6 to
		// 9 while the belly only spans -4.7 to 7.7; the clip cuts off the rest.
		p.inside(ellipse(-3, 1.5, 8.8, 6.2), [&] {
			for (const double x : {-8.5, -3.5})
				p.soft(curve({{x, -6}, {x + 1.2, 1}, {x, 9}}, 2.6), ink, 0.7);
		});
		p.ball(6, 0, 5.6, 5.4, gold);
		for (const double x : {5.5, 8.5})
			p.fill(curve({{x, -5}, {x + 0.5, -8}, {x + 2.5, -9}}, 0.8), ink.edge);
		eye(p, 5, 0, 1.4, frame);
		eye(p, 9.2, 0, 1.2, frame);
		p.fill(curve({{6, 3}, {7.3, 3.7}, {8.6, 3}}, 0.6), ink.edge);
		// The wings stand at -25 and -60 degrees, and at -65 and -100 in the other step. They are
		// drawn last, and faint, so the body shows through.
		for (const double turn : {-25.0 - wing, -60.0 - wing})
			p.placed({.x = -1, .y = -4, .turn = turn}, [&] {
				p.fill(ellipse(-5, -1, 6, 3), water.edge.faint(0.8));
				p.fill(ellipse(-5, -1, 5.5, 2.5), water.light.faint(0.9));
				p.fill(ellipse(-6, -1.5, 2.5, 1), paper.light);
			});
	});
}

/** A beast on four legs: its far legs, tail and body; the near legs follow by themselves. */
void legPair(Painter& p, double x, double top, double swing, double width, const Material& fur, bool isFar)
{
	// The far leg is mixed without the fur's light tone, which sets it behind the near one.
	const Material toned = isFar ? Material{fur.edge, fur.dark, fur.dark, fur.mid} : fur;
	// Leg and paw are joined before they are painted, so no edge runs between them. Only the foot
	// swings: from x = -9 with a swing of 3 the leg ends at -6 and the paw at -4.5.
	p.solid(limb({x, top}, {x + swing, -2}, width * 1.3, width * 0.8) |
				limb({x + swing, -1.6}, {x + swing + 1.5, -1.5}, width * 0.8, width * 0.7),
			toned, 1);
}

/** Around its middle. */
void wolfHead(Painter& p, const Material& fur, Frame frame)
{
	// The ears go first, and the skull covers their lower edges.
	p.solid(polygon({{-4, -3}, {-5, -10.5}, {1, -5}}), fur, 0.9);
	p.solid(polygon({{0.5, -5}, {2.5, -10.5}, {5, -3}}), fur, 0.9);
	p.solid(polygon({{-6.5, -1},
					 {-4, -4.5},
					 {1, -6},
					 {5, -3},
					 {10, -0.5},
					 {9.5, 2.5},
					 {4, 4},
					 {0, 7},
					 {-2, 4.5},
					 {-5.5, 5},
					 {-5, 2}}),
			fur, 1.3);
	// The pale muzzle lies within the head's lower edge, so it needs no clip; keep it so when
	// moving points of either.
	p.fill(polygon({{1, 2}, {9.8, 0.8}, {9, 2.6}, {3.8, 4}, {0, 6.6}, {-2, 4}}), paper.light);
	p.ball(9.8, -0.6, 1.1, 1, ink);
	if (frame == Strike) {
		p.solid(polygon({{2, 3}, {9, 2.6}, {7, 7}, {2, 6.2}}), red, 0.7);
		p.fill(polygon({{6.5, 2.6}, {8.5, 2.6}, {7.5, 4.6}}), paper.light);
	}
	// When hit, the gold patch around the eye goes and the eye itself is drawn larger, so that the
	// shut eye can be read.
	if (frame != Hit)
		p.fill(polygon({{1, -2.5}, {5, -0.8}, {2, 0.2}}), gold.light);
	eye(p, 2.8, -1.2, frame == Hit ? 1.1 : 0.7, frame);
}

void wolfBody(Painter& p, const Material& fur, double s, Frame frame)
{
	// In spite of its name this lowers the head, as it is added to y: from -20.5 to -18.5 in a
	// hit.
	const double up = frame == Hit ? 2 : frame == Strike ? 1 : 0;
	// Legs move in diagonal pairs: the far hind leg and the near front leg swing by s, the other
	// two by -s. The near pair below must keep the opposite signs, or the wolf would hop.
	legPair(p, -9, -10, s, 3, fur, true);
	legPair(p, 6, -10, -s, 3, fur, true);
	// The tail's root stays at the body while its tip rises by the full s and its middle by half.
	// A stride below 0 lowers it.
	p.solid(polygon({{-11, -17},
					 {-16, -20 - s / 2},
					 {-21, -17 - s},
					 {-19.5, -14 - s},
					 {-21.5, -11 - s},
					 {-15.5, -10.5 - s / 2},
					 {-11, -12}}),
			fur, 1.5);
	// Kept as a shape because it is needed twice: to paint the body, and to clip the dark back,
	// whose points reach beyond it.
	const Shape trunk = blob(
		{{-14, -14}, {-9, -18.5}, {1, -18.5}, {8, -21}, {11, -14}, {7, -8}, {0, -10}, {-8, -8}, {-13, -9}});
	p.solid(trunk, fur, 1.8);
	p.inside(trunk, [&] {
		p.fill(polygon({{-15, -19},
						{10, -24},
						{8, -16},
						{5, -17.5},
						{3, -15},
						{0, -16.5},
						{-3, -14.5},
						{-6, -16},
						{-9, -14},
						{-12, -15.5}}),
			   fur.dark);
	});
	legPair(p, -10, -10, -s, 3.2, fur, false);
	legPair(p, 5, -10, s, 3.2, fur, false);
	// The ruff hides where the neck meets the trunk, and the head is placed over it.
	p.solid(polygon({{2, -19},
					 {8, -24},
					 {14, -17},
					 {11.5, -14.5},
					 {10.5, -11},
					 {8, -12.5},
					 {6, -9.5},
					 {4.5, -13},
					 {1.5, -13},
					 {3, -16}}),
			fur, 1.2);
	p.placed({.x = 10, .y = -20.5 + up}, [&] { wolfHead(p, fur, frame); });
}

// Steps of 3 to either side; the riders' wolves choose their own stride.
void wolf(Painter& p, Frame frame) { wolfBody(p, steel, sway(frame) * 3, frame); }

void poisonMushroom(Painter& p, Frame frame)
{
	// Press moves the cap and its spots but not the stem: down by 3 in a hit, up by 1 in a strike.
	const double s = sway(frame), press = frame == Hit ? 3 : frame == Strike ? -1 : 0;
	// The feet part and close in turn: they stand at -4 and 6 in the one step, at -2 and 4 in the
	// other.
	for (const double x : {-4.0, 4.0})
		p.solid(limb({x, -3}, {x + 1 + s * (x > 0 ? 1 : -1), -1.4}, 3.5, 2.8), lacquer, 0.8);
	p.solid(blob({{-6.5, -14}, {6.5, -14}, {7.5, -5}, {4, -2.2}, {-4, -2.2}, {-7.5, -5}}), paper, 1.8);
	p.solid(blob({{-14, -14 + press},
				  {-11, -23 + press},
				  {0, -30 + press},
				  {11, -23 + press},
				  {14, -14 + press},
				  {7, -12.5 + press},
				  {0, -13.5 + press},
				  {-7, -12.5 + press}}),
			red, 2.6);
	for (const Point at : {Point{-6, -22}, {2.5, -25}, {8.5, -18.5}, {0, -18}, {-10, -16.5}})
		p.fill(ellipse(at.x, at.y + press, 2, 1.6), paper.light);
	eye(p, 0, -8, 1.3, frame);
	eye(p, 5, -8, 1.3, frame);
	// A strike opens the mouth and puffs three spores out in front.
	if (frame == Strike) {
		p.fill(ellipse(2.5, -4.5, 1.6, 1.3), red.dark);
		for (const Point at : {Point{9, -6}, {12, -9}, {12.5, -4}})
			p.fill(circle(at.x, at.y, 1.4), violet.light.faint(0.85));
	} else {
		p.fill(curve({{1.5, -5}, {2.6, -4.5}, {3.8, -5}}, 0.6), paper.edge);
	}
}

void snake(Painter& p, Frame frame)
{
	const double s = sway(frame), ahead = frame == Strike ? 3 : 0, back = frame == Hit ? -2 : 0;
	// Neighbouring points take s with opposite signs, so crest and hollow trade places and the
	// body seems to wind. The tail's y goes from -3 to -1.5 between the steps. From the fifth
	// point on the neck ignores s.
	const std::vector<Point> spine{{-18, -1.5 - (s > 0 ? 1.5 : 0)},
								   {-12, -2.5 - s},
								   {-6, -3.3 + s},
								   {0, -3.2 - s},
								   {5, -3},
								   {7 + back, -7},
								   {9.5 + ahead + back, -12}};
	p.solid(curve(spine, 4.6), leaf, 1.3);
	// Marks the inner points only; the first is the tip of the tail, and the last lies under the
	// head.
	for (std::size_t i = 1; i + 1 < spine.size(); i++)
		p.fill(ellipse(spine[i].x, spine[i].y - 0.8, 1.6, 0.8), leaf.edge);
	// Uses the same offsets as the last point of the spine, so the head stays two units ahead of
	// it. In a strike that is 14.5 against 12.5.
	p.placed({.x = 11.5 + ahead + back, .y = -12.5}, [&] {
		p.solid(blob({{-4.5, -2.5}, {0, -4}, {4.5, -1.5}, {4.5, 1.5}, {0, 3}, {-4.5, 2}}), leaf, 1.2);
		eye(p, 0.8, -1, 1, frame);
		if (frame == Strike)
			p.fill(polygon({{1, 1}, {5, 0}, {4.5, 3.5}}), red.mid);
		else if (frame == OtherStep)
			p.fill(line({{4.5, 0.8}, {6.5, 1}}), red.mid);
	});
}

void bat(Painter& p, Frame frame)
{
	// Added to y, so 7 presses the wings down and -3 raises them for the strike.
	const double lift = frame == OtherStep ? 7 : frame == Hit ? 4 : frame == Strike ? -3 : 0;
	// One wing is described and mirrored for the other side. The right one comes first, in darker
	// tones, and looks further away.
	for (const bool isLeft : {false, true})
		p.placed({.y = -13, .isMirrored = isLeft}, [&] {
			// The points at x = 3 stay fixed to the body, while the tip moves by 1.7 times the
			// lift. So the wing bends instead of sliding up and down.
			p.solid(polygon({{3, -2},
							 {9, -8 + lift},
							 {17, -9 + lift * 1.7},
							 {15.5, -2 + lift * 1.2},
							 {12, 0 + lift},
							 {10.5, 4 + lift * 0.6},
							 {7, 2 + lift * 0.4},
							 {3, 5}}),
					isLeft ? violet : Material{violet.edge, violet.edge, violet.dark, violet.mid}, 1.2);
			p.fill(line({{4, -1}, {9, -7 + lift}, {11, 3 + lift * 0.7}}), violet.edge);
		});
	for (const double x : {-3.5, 3.5})
		p.solid(polygon({{x - 2.5, -17}, {x + (x > 0 ? 1.5 : -1.5), -24}, {x + 2.5, -17}}), violet, 0.8);
	// The body covers the roots of both wings and the ears.
	p.ball(0, -12.5, 6.8, 6.6, violet);
	eye(p, 0, -13.5, 1.4, frame);
	eye(p, 4.3, -13.5, 1.3, frame);
	p.fill(frame == Strike ? ellipse(2.4, -9.4, 2.2, 1.6) : ellipse(2.4, -9.8, 1.6, 0.6), ink.edge);
	for (const double x : {1.2, 3.2})
		p.fill(polygon({{x, -10.2}, {x + 1.2, -10.2}, {x + 0.6, -8.2}}), paper.light);
}

void spider(Painter& p, Frame frame)
{
	// Raise only tells whether a leg goes up; how far is written out below.
	const double s = sway(frame), raise = frame == Strike ? 6 : 0;
	for (const double side : {-1.0, 1.0})
		for (int i = 0; i < 3; i++) {
			// The middle leg steps against its neighbours. The feet stand 9, 15 and 17 from the
			// middle in the one step, and 11, 13 and 19 in the other.
			const double reach = 10 + i * 4, foot = reach + (i % 2 ? s : -s);
			// Only the outermost leg in front is lifted. Its foot goes from -1.2 to -14 and its
			// knee up by 4.
			const bool isRaised = raise > 0 && side > 0 && i == 2;
			p.solid(line({{side * 5, -9},
						  {side * reach * 0.8, -17.5 + i * 1.8 - (isRaised ? 4 : 0)},
						  {side * foot, isRaised ? -14.0 : -1.2}},
						 1.8),
					steel, 0.6);
		}
	p.ball(-4, -12, 8.5, 7.8, steel);
	for (const Point at : {Point{-7, -15}, {-2, -16}, {-5, -10.5}})
		p.fill(polygon({{at.x - 1.5, at.y}, {at.x, at.y - 1.3}, {at.x + 1.5, at.y}, {at.x, at.y + 1.3}}),
			   jade.mid);
	p.ball(6, -8, 5, 4.6, steel);
	eye(p, 5, -9, 1.2, frame);
	eye(p, 8.8, -9, 1.1, frame);
	for (const double x : {5.5, 8.0})
		p.fill(polygon({{x, -5.5}, {x + 1.3, -5.5}, {x + 0.8, -2.8}}), red.mid);
}

// The point given is the middle of the flame's foot, and all else grows with size: at 5.5 the tip
// lies 8.25 above it.
void flameAt(Painter& p, double x, double y, double size)
{
	p.solid(blob({{x - size * 0.5, y},
				  {x - size * 0.35, y - size * 0.6},
				  {x - size * 0.3, y - size * 1.5},
				  {x + size * 0.4, y - size * 0.7},
				  {x + size * 0.5, y}}),
			flame, size * 0.25);
	p.fill(ellipse(x, y - size * 0.25, size * 0.22, size * 0.3), gold.light);
}

void lizard(Painter& p, Frame frame)
{
	const double s = sway(frame), flicker = frame == OtherStep ? 1 : 0;
	// Far legs swing by -2s and near ones by 2s. With the 2 added, the feet lie at x and x + 4,
	// and trade places in the other step.
	for (const double x : {-7.0, 6.0})
		p.solid(limb({x, -6}, {x - s * 2 + 2, -1.4}, 3.6, 2.6),
				Material{red.edge, red.dark, red.dark, red.mid}, 0.8);
	p.solid(curve({{-6, -7}, {-13, -5}, {-17, -7}, {-18, -12}}, 3.6), red, 1);
	flameAt(p, -17.5, -12, 5.5 + flicker);
	// Painted before the body, as the flames grow from behind the ridge of its back.
	for (const double x : {-7.0, -2.0, 3.0})
		flameAt(p, x, -12.5, 3.5 + flicker);
	p.solid(blob({{-10, -6}, {-7, -12}, {2, -13.5}, {9, -12}, {9, -5}, {0, -3}, {-7, -3}}), red, 1.8);
	p.fill(blob({{-5, -4}, {3, -5.5}, {9, -6}, {7, -4}, {0, -3.2}}), gold.light);
	for (const double x : {-6.0, 5.0})
		p.solid(limb({x, -5.5}, {x + s * 2 + 2, -1.4}, 3.8, 2.8), red, 0.9);
	p.placed({.x = 12, .y = -14 + (frame == Hit ? 2.0 : 0)}, [&] {
		p.solid(blob({{-6, 1}, {-3, -5}, {2, -5.5}, {8, -1}, {8, 2.5}, {1, 4.5}, {-4, 4}}), red, 1.5);
		eye(p, 1.5, -1.8, 1.3, frame);
		if (frame == Strike)
			p.fill(polygon({{1.5, 1}, {8.5, -0.5}, {8.5, 4}}), gold.light);
		else
			p.fill(line({{2.5, 2.2}, {8, 1.4}}), red.edge);
	});
}

void crab(Painter& p, Frame frame)
{
	// Lifts the pincers by 4 in a strike and lets them sink by 3 in a hit.
	const double s = sway(frame), raise = frame == Strike ? 4 : frame == Hit ? -3 : 0;
	for (const double side : {-1.0, 1.0}) {
		for (int i = 0; i < 3; i++)
			p.solid(line({{side * 5, -5},
						  {side * (9 + i * 1.5), -6.5 + i},
						  {side * (8.5 + i * 2 + (i % 2 ? s : -s) * 0.6), -1}},
						 1.4),
					flame, 0.5);
		// The arm follows by half the raise, enough to keep touching the pincer.
		p.solid(line({{side * 7, -8}, {side * 11.5, -10.5 - raise / 2}}, 2.2), flame, 0.7);
		// A wedge is cut out of a disc. Its point is the disc's centre and it runs 5 upwards
		// against a radius of 3.6, so the cut is open at the top. All of it takes the same raise.
		p.solid(
			circle(side * 11.5, -13 - raise, 3.6) -
				polygon({{side * 11.5, -13 - raise}, {side * 10, -18 - raise}, {side * 13.5, -18 - raise}}),
			flame, 1);
		p.solid(line({{side * 3, -10}, {side * 3.3, -14.5}}, 1.2), flame, 0.4);
	}
	p.solid(blob({{-9, -8}, {-5, -12}, {5, -12}, {9, -8}, {6, -2.5}, {-6, -2.5}}), flame, 1.8);
	for (const double x : {-3.3, 3.3}) {
		p.ball(x, -14.8, 2, 2, paper);
		eye(p, x + 0.5, -14.8, 1, frame);
	}
	p.fill(curve({{-2.5, -6.2}, {0, -5}, {2.5, -6.2}}, frame == Strike ? 1.6 : 0.7), flame.edge);
}

void lanternGhost(Painter& p, Frame frame)
{
	const double s = sway(frame);
	p.layer([&] {
		// The wisp below swings its tip from 5 to -5 between the steps; the lantern itself hangs
		// still.
		p.solid(blob({{-4, -9}, {4, -9}, {3 - s, -5}, {5 * s, -1.5}, {-2 - s, -4.5}}), violet, 1);
		p.solid(blob({{-8.5, -28}, {8.5, -28}, {11, -19}, {8, -9.5}, {-8, -9.5}, {-11, -19}}), paper, 2.2);
		// The same outline as the lantern just painted; change both together, or the glow and the
		// ribs would leave the paper.
		p.inside(blob({{-8.5, -28}, {8.5, -28}, {11, -19}, {8, -9.5}, {-8, -9.5}, {-11, -19}}), [&] {
			p.fill(ellipse(1, -18, 8, 7), gold.light);
			for (const double y : {-25.0, -21.5, -14.5, -11.5})
				p.fill(curve({{-11, y}, {0, y + 1}, {11, y}}), paper.dark);
		});
		p.solid(box(-6, -30.5, 12, 2.8), ink, 0.8);
		p.solid(box(-5.5, -10.5, 11, 2.3), ink, 0.8);
		p.fill(curve({{-3, -30.5}, {0, -33.5}, {3, -30.5}}, 0.8), ink.edge);
		eye(p, -0.5, -21, 1.8, frame);
		eye(p, 5.5, -21, 1.7, frame);
		p.fill(ellipse(2.5, -15.3, 4, frame == Strike ? 3 : 1.6), red.edge);
		// The tongue comes last, since it hangs from the mouth over the lower band.
		p.solid(blob({{1, -15}, {5, -15}, {5.5 + s * 0.5, -8.5}, {2, -8.5}}), red, 0.8);
	});
}

void bear(Painter& p, Frame frame)
{
	// Rise lifts shoulders and head together in a strike, low sinks the head alone in a hit.
	const double s = sway(frame) * 2, rise = frame == Strike ? 4 : 0, low = frame == Hit ? 2 : 0;
	legPair(p, -10, -10, s, 5.5, timber, true);
	legPair(p, 9, -10, -s, 5.5, timber, true);
	p.ball(-18, -20, 2.6, 2.6, timber);
	p.solid(blob({{-18, -14},
				  {-15, -26},
				  {-5, -30},
				  {6, -31 - rise},
				  {14, -25 - rise},
				  {14, -12},
				  {6, -7},
				  {-8, -6.5},
				  {-16, -8}}),
			timber, 3);
	legPair(p, -11, -10, -s, 6, timber, false);
	// In a strike the near front leg becomes a lifted paw with claws, so the leg must not be drawn
	// as well; the other three stay on the ground.
	if (frame == Strike) {
		p.solid(limb({9, -18}, {18.5, -13}, 7, 5.5), timber, 1.3);
		for (const double y : {-15.0, -12.8, -10.6})
			p.fill(line({{20, y}, {22.5, y + 1.5}}, 1), paper.light);
	} else {
		legPair(p, 7, -10, s, 6, timber, false);
	}
	// The head's centre goes from -27 to -31 in a strike and to -25 in a hit. Ears included, it
	// needs 41.5 of the 44 in height at most.
	p.placed({.x = 11, .y = -27 - rise + low}, [&] {
		for (const double x : {-5.5, 4.5}) {
			p.ball(x, -7.5, 3, 3, timber);
			p.fill(circle(x + 0.3, -7.2, 1.3), skin.dark);
		}
		p.ball(0, 0, 9.3, 8.6, timber);
		p.solid(ellipse(5.8, 2.8, 4.6, 3.6), skin, 1);
		p.ball(7.8, 0.8, 1.8, 1.3, ink);
		eye(p, 0.5, -1.8, 1.3, frame);
		eye(p, 6.3, -2.6, 1.2, frame);
		if (frame == Strike) {
			p.fill(ellipse(6, 4.6, 2.6, 1.8), red.dark);
			p.fill(polygon({{4.5, 3.2}, {5.7, 3.2}, {5.1, 5}}), paper.light);
		} else {
			p.fill(curve({{4.5, 4.3}, {6.5, 5}, {8, 4}}, 0.6), skin.edge);
		}
	});
}

// Width and height are in logical pixels. As the origin is in the middle, a drawing has half the
// width on each side.
struct Monster {
	int id, width, height;
	void (*draw)(Painter&, Frame);
};

// Several ids may share a drawing, as 9 and 54 do with the bat, but each id may appear only once:
// it names the files, and a second entry would overwrite the first.
constexpr Monster monsters[] = {
	{0, 28, 40, strawMan}, {1, 28, 24, snail},         {2, 28, 40, strawMan}, {3, 30, 24, toad},
	{4, 30, 24, hedgehog}, {5, 28, 26, bee},           {6, 44, 32, wolf},     {7, 30, 32, poisonMushroom},
	{8, 40, 18, snake},    {9, 36, 26, bat},           {10, 40, 26, spider},  {11, 44, 26, lizard},
	{12, 32, 22, crab},    {13, 28, 36, lanternGhost}, {14, 48, 44, bear},    {54, 36, 26, bat},
	{69, 40, 26, spider},  {70, 32, 22, crab},         {71, 44, 32, wolf},
};

} // namespace

// Step gives the calm face with its mouth shut, and the stride comes from the caller. It stands
// outside the unnamed namespace so that other files can link to it.
void ridingWolf(Painter& p, const Material& fur, double stride) { wolfBody(p, fur, stride, Step); }

void drawMonsters(const Output& output)
{
	// 19 entries with four frames make 76 names. The drawing runs before standing returns, so
	// capturing the loop variables by reference holds.
	for (const Monster& monster : monsters)
		for (const Frame frame : {Step, OtherStep, Hit, Strike})
			output.monsters.standing(std::to_string(monster.id) + "-" + std::to_string(frame), monster.width,
									 monster.height, [&](Painter& p) { monster.draw(p, frame); });
	drawBosses(output);
}

} // namespace art

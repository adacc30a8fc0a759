/*
 * Draws the clothed trunk with its arms, and the legs, of a figure for a given part number and
 * pose. The number selects a row of materials and cut from one of two maps, and the pose gives the
 * neck, hips, hands and feet, from which elbows and knees are worked out. Far limbs are shaded and
 * painted first, the near ones later, so that the body gains depth. The maps hold pointers to the
 * palette's materials, which are read while drawing.
 */
#include <cmath>
#include <map>
#include <numbers>

#include "Figures.h"

namespace art {

namespace {

enum class Cut { Jacket, Armour, Plates, Robe, Apron };

struct Clothes {
	Cut cut;
	const Material *cloth, *trim, *belt;
	bool isNarrow; // cut for women
};

// Bodies and trousers share no number. The lookups use at, so a number from the wrong map, or an
// unknown one, throws std::out_of_range instead of drawing something else.
const std::map<int, Clothes> bodies{
	{1, {Cut::Jacket, &water, &paper, &red, false}},   {3, {Cut::Armour, &timber, &lacquer, &gold, false}},
	{5, {Cut::Armour, &red, &paper, &gold, true}},     {7, {Cut::Plates, &ink, &steel, &red, false}},
	{10, {Cut::Jacket, &violet, &paper, &gold, true}}, {18, {Cut::Robe, &steel, &paper, &violet, false}},
	{20, {Cut::Apron, &leaf, &paper, &timber, false}},
};

struct Trousers {
	const Material *cloth, *shin, *shoe;
	// A skirt is laid over the drawn legs. A hem replaces them altogether and is tested first.
	bool hasSkirt, isHem;
};

const std::map<int, Trousers> trousers{
	{0, {&water, &paper, &timber, false, false}}, {4, {&timber, &lacquer, &lacquer, false, false}},
	{6, {&red, &paper, &lacquer, true, false}},   {8, {&ink, &steel, &ink, false, false}},
	{9, {&violet, &paper, &timber, true, false}}, {19, {&steel, &steel, &ink, false, true}},
	{21, {&timber, &timber, &ink, false, false}},
};

constexpr double armLength = 7, legLength = 5.8;

void arm(Painter& p, Point shoulder, Point hand, const Clothes& clothes, bool isFar)
{
	const Material cloth = isFar ? shaded(*clothes.cloth) : *clothes.cloth;
	const Point elbow = jointBetween(shoulder, hand, armLength, -1);
	// The sleeve ends 55 percent of the way from elbow to hand: with the elbow at x 0 and the hand
	// at x 4, the wrist is at 2.2. The hand is painted before the sleeve, so the cloth overlaps
	// it.
	const Point wrist{std::lerp(elbow.x, hand.x, 0.55), std::lerp(elbow.y, hand.y, 0.55)};
	const bool isWide = clothes.cut == Cut::Robe;
	p.ball(hand.x, hand.y, 1.8, 1.8, isFar ? shaded(skin) : skin);
	p.solid(limb(shoulder, elbow, 3.8, 3.6) | limb(elbow, wrist, 3.6, isWide ? 5.5 : 3.2), cloth, 0.9);
	// The forearm guard covers the last 60 percent of the way from elbow to wrist, over the sleeve
	// already painted.
	if (clothes.cut == Cut::Armour || clothes.cut == Cut::Plates)
		p.soft(limb({std::lerp(elbow.x, wrist.x, 0.4), std::lerp(elbow.y, wrist.y, 0.4)}, wrist, 3.4, 3.2),
			   isFar ? shaded(*clothes.trim) : *clothes.trim, 0.8);
	// The far shoulder gets no plate; the trunk is painted after that arm.
	if (!isFar && (clothes.cut == Cut::Armour || clothes.cut == Cut::Plates))
		p.solid(ellipse(shoulder.x - 0.3, shoulder.y, 2.8, 2.2), *clothes.trim, 0.8);
}

/** From the neck (0, 0) down to the hips (0, 8). */
void trunk(Painter& p, const Clothes& clothes)
{
	const double chest = clothes.isNarrow ? 4.1 : 4.7, waist = clothes.isNarrow ? 3.3 : 4.2;
	const Shape coat = polygon({{-chest + 1, 0},
								{chest - 1, 0},
								{chest, 2},
								{waist, 6},
								{chest + 0.6, 9.8},
								{-chest - 0.6, 9.8},
								{-waist, 6},
								{-chest, 2}});
	p.solid(coat, *clothes.cloth, 1.2);
	// Stripes, collar and belt are drawn wider than the coat and rely on being kept within its
	// outline: the belt spans -7 to 7, the coat at most -5.3 to 5.3.
	p.inside(coat, [&] {
		if (clothes.cut == Cut::Plates)
			for (const double y : {2.0, 4.0})
				p.soft(box(-2.5, y, 6.5, 1.5), *clothes.trim, 0.6);
		if (clothes.cut == Cut::Armour) {
			p.fill(line({{1, 0}, {1, 6}}), clothes.cloth->dark);
			p.fill(line({{-5, 3.2}, {5, 3.2}}), clothes.cloth->edge);
		}
		if (clothes.cut == Cut::Apron) {
			p.soft(polygon({{-1.5, 1.5}, {4, 1.5}, {5.5, 10}, {-3, 10}}), paper, 0.8);
			p.fill(line({{-0.5, 8}, {3, 8}}), paper.dark);
		}
		if (clothes.cut == Cut::Jacket || clothes.cut == Cut::Robe) {
			p.fill(line({{-1.5, -0.5}, {1.5, 3}, {0.5, 6}}, 1.4), clothes.trim->light);
			p.fill(line({{4.5, -0.5}, {1.5, 3}}, 1.4), clothes.trim->mid);
		}
		p.fill(box(-7, 5.8, 14, 2), clothes.belt->mid);
		p.fill(box(-7, 7, 14, 0.8), clothes.belt->dark);
	});
	// The buckle comes after the clipped part, so that it lies on top of the belt with an outline
	// of its own.
	if (clothes.cut != Cut::Apron)
		p.solid(circle(2, 6.7, 0.9), *clothes.belt, 0.4);
}

void leg(Painter& p, Point hip, Point foot, const Trousers& legs, bool isFar)
{
	const auto toned = [isFar](const Material* m) { return isFar ? shaded(*m) : *m; };
	// The leg ends at the ankle, a little above the foot, which leaves room for the shoe painted
	// last.
	const Point ankle = foot + Point{-0.3, -1.8}, knee = jointBetween(hip, ankle, legLength, 1);
	p.solid(limb(hip, knee, 4.8, 4.2) | limb(knee, ankle, 4.2, 3.2), toned(legs.cloth), 1);
	p.soft(limb({std::lerp(knee.x, ankle.x, 0.8), std::lerp(knee.y, ankle.y, 0.8)}, ankle, 3.4, 3.2),
		   toned(legs.shin), 0.8);
	p.solid(limb(foot + Point{-0.3, -1.1}, foot + Point{2, -1}, 2.4, 2), toned(legs.shoe), 0.7);
}

} // namespace

void drawBody(Painter& p, int part, const BodyPose& pose)
{
	const Clothes& clothes = bodies.at(part);
	// Measured from the vertical, with y growing downward, so an upright figure gives 0. With the
	// neck at (2, -20) and the hips at (0, -12) it is atan2(2, 8), about 14 degrees to the right.
	// The trunk hangs from the neck at a fixed length; the hips decide its direction alone.
	const double lean = std::atan2(pose.neck.x - pose.hips.x, pose.hips.y - pose.neck.y);
	const double width = clothes.isNarrow ? 3.2 : 3.8;
	// Far arm, trunk, near arm: this order puts the trunk between the arms.
	arm(p, pose.neck + Point{width, 2.5}, pose.farHand, clothes, true);
	p.placed({.x = pose.neck.x, .y = pose.neck.y, .turn = lean * 180 / std::numbers::pi},
			 [&] { trunk(p, clothes); });
	arm(p, pose.neck + Point{-width, 2.8}, pose.nearHand, clothes, false);
}

void drawLegs(Painter& p, int part, const LegPose& pose)
{
	const Trousers& legs = trousers.at(part);
	// A robe's hem hides the legs, so the pose is ignored and the shape stands at fixed places
	// around the origin, with the tips of the shoes painted first and the cloth over them.
	if (legs.isHem) {
		for (const double x : {-3.0, 3.0})
			p.solid(limb({x, -1.2}, {x + 2, -1.1}, 2.6, 2.2), *legs.shoe, 0.7);
		p.solid(polygon({{-4.5, -9}, {4.5, -9}, {6.5, -1.5}, {-6.5, -1.5}}), *legs.cloth, 1.2);
		p.fill(line({{1.5, -8}, {2.2, -2}}), legs.cloth->dark);
		return;
	}
	leg(p, pose.hips + Point{1.8, 0}, pose.farFoot, legs, true);
	leg(p, pose.hips + Point{-1.8, 0}, pose.nearFoot, legs, false);
	// Last, so that it covers the top of both legs.
	if (legs.hasSkirt)
		p.solid(polygon({pose.hips + Point{-4, -2}, pose.hips + Point{4, -2}, pose.hips + Point{5.8, 3.2},
						 pose.hips + Point{0, 4}, pose.hips + Point{-5.8, 3.2}}),
				*legs.cloth, 1.2);
}

} // namespace art

/*
 * Draws the parts of the figures by pairing lists of part numbers with tables of poses, and gives
 * each pair to the icon folder as a picture of its own. drawFigures runs the loops; head, roll,
 * body and leg pick the canvas and the drawing function, and all end in cutOut, which works out
 * the picture's name. Standing parts take just the first entry of a pose table, so that entry must
 * stay the standing pose.
 */
#include "Figures.h"

#include <algorithm>
#include <cmath>

#include "Drawings.h"

namespace art {

namespace {

// Poses. The trunk's neck and hips, the legs' hips and the head go up and down together.

constexpr HeadPose headPoses[] = {
	{0, {0.5, -23}, Mood::Friendly, 0},
	{1, {2, -23}, Mood::Friendly, 1},
	{2, {2, -23}, Mood::Determined, 0.6},
	{3, {-1, -24}, Mood::Hurt, -0.4},
};

constexpr BodyPose bodyPoses[] = {
	{1, {0, -15}, {0, -7}, {-6, -6.5}, {6.5, -7}},
	// Running: one stride in five steps. The hands go against the feet.
	{2, {2, -14.5}, {-0.5, -7}, {-8, -10}, {8.5, -12}},
	{3, {2, -13.5}, {-0.5, -6}, {-4, -7.5}, {7.5, -10}},
	{4, {2, -15.5}, {-0.5, -8}, {7, -12.5}, {-5, -10}},
	{5, {2, -15.5}, {-0.5, -8}, {8, -13}, {-6, -11}},
	{6, {2, -14.5}, {-0.5, -7}, {1.5, -8}, {5, -9}},
	{7, {1, -19}, {0, -11}, {-10, -21.5}, {10.5, -22}},
	{8, {1, -18}, {0, -10}, {-11, -17}, {12, -18.5}},
	// A blow from above.
	{10, {1, -14}, {-0.5, -6.5}, {-9, -22}, {7.5, -11}},
	{11, {3, -14}, {-0.5, -6.5}, {11, -18}, {6, -9}},
	{12, {3, -14}, {-0.5, -6.5}, {11.5, -9}, {4, -9}},
	{13, {2.5, -14}, {-0.5, -6.5}, {5, -5.5}, {-4, -9}},
	// A thrust or throw.
	{14, {-0.5, -14}, {-0.5, -6.5}, {-10, -14}, {8, -13.5}},
	{15, {1.5, -14}, {-0.5, -6.5}, {7, -13}, {6, -9}},
	{16, {2, -14}, {-0.5, -6.5}, {13.5, -13.5}, {-5, -10}},
	{17, {1.5, -14}, {-0.5, -6.5}, {7, -11}, {5, -8.5}},
};

// The hips repeat those of the body with the same image, so trunk and legs meet: image 7 has (0,
// -11) in both tables. Bodies 10 to 17 have the hips of legs 9.
constexpr LegPose legPoses[] = {
	{1, {0, -7}, {-3, 0}, {2.8, -0.3}},     {2, {-0.5, -7}, {7, -1}, {-8, -2.5}},
	{3, {-0.5, -6}, {1, 0}, {-3, -4.5}},    {4, {-0.5, -8}, {-7, -0.5}, {5, -4.5}},
	{5, {-0.5, -8}, {-8.5, -4}, {7, -1.5}}, {6, {-0.5, -7}, {0.5, -4}, {-1.5, 0}},
	{7, {0, -11}, {-3, -6}, {4, -7}},       {8, {0, -10}, {-6, -4}, {5, -5}},
	{9, {-0.5, -6.5}, {-8, 0}, {7, 0}},
};

/** The canvas of a kind of part: its size, and its upper left corner from the feet. */
struct Canvas {
	int width, height;
	Point corner;
};
constexpr Canvas headCanvas{32, 30, {-16, -42}}, rollCanvas{32, 32, {-16, -30}},
	bodyCanvas{36, 26, {-18, -26}}, legCanvas{32, 18, {-16, -18}}, weaponCanvas{48, 48, {-24, -48}};

// Each part owns twenty numbers, so an image must stay below 20 or it lands on the next part.
// Heads use 0 to 3 for poses and 4 to 7 for the roll.
constexpr int imagesOfPart = 20, firstRoll = 4;
constexpr int hat = 33, heads[] = {2, 11, 22, 23, 24, 25, 26, 27, 28, hat},
			  standingHeads[] = {29, 30, 31, 32};
constexpr int bodies[] = {1, 3, 5, 7, 10}, standingBodies[] = {18, 20};
constexpr int legs[] = {0, 4, 6, 8, 9}, standingLegs[] = {19, 21};
constexpr int weapons[] = {12, 13, 14, 15, 16, 17};

struct FigurePictures {
	const PictureFolder& pictures;

	void cutOut(int part, int image, const Canvas& canvas, const Drawing& draw) const
	{
		// Part 2 with image 5 is named 3000 + 2 * 20 + 5 = 3045. Moving by the negated corner puts
		// the feet at (16, 42) on the head canvas, below its 30 rows.
		pictures.picture(
			std::to_string(3000 + part * imagesOfPart + image), canvas.width, canvas.height,
			[&](Painter& p) { p.placed({.x = -canvas.corner.x, .y = -canvas.corner.y}, [&] { draw(p); }); });
	}

	void head(int part, const HeadPose& pose) const
	{
		cutOut(part, pose.image, headCanvas, [&](Painter& p) {
			p.placed({.x = pose.middle.x, .y = pose.middle.y}, [&] {
				if (part == hat)
					drawHat(p);
				else
					drawHead(p, part, pose.mood, pose.wind);
			});
		});
	}

	void roll(int part, int quarter) const
	{
		cutOut(part, firstRoll + quarter, rollCanvas, [&](Painter& p) {
			// y = -14 lies 16 below the canvas corner at -30, so the turn is around the exact
			// centre of the 32 x 32 picture.
			p.placed({.y = -14, .turn = 90.0 * quarter}, [&] {
				if (part == hat)
					drawRolledUpHat(p);
				else
					drawRolledUp(p, part);
			});
		});
	}

	void body(int part, const BodyPose& pose) const
	{
		cutOut(part, pose.image, bodyCanvas, [&](Painter& p) { drawBody(p, part, pose); });
	}

	void leg(int part, const LegPose& pose) const
	{
		cutOut(part, pose.image, legCanvas, [&](Painter& p) { drawLegs(p, part, pose); });
	}
};

} // namespace

Point jointBetween(Point from, Point to, double length, int side)
{
	const double dx = to.x - from.x, dy = to.y - from.y, distance = std::max(0.1, std::hypot(dx, dy));
	// Both bones are length / 2 long. From (0, -6) to (0, 0) with length 10 and side 1, bend is 8
	// / 2 = 4 and the joint (4, -3). If the ends are too far apart, bend is 0 and the joint lies
	// midway.
	const double bend = std::sqrt(std::max(0.0, length * length - distance * distance)) / 2 * side;
	return {(from.x + to.x) / 2 + dy / distance * bend, (from.y + to.y) / 2 - dx / distance * bend};
}

void drawFigures(const Output& output)
{
	const FigurePictures figures{output.icons};
	for (const int part : heads) {
		for (const HeadPose& pose : headPoses)
			figures.head(part, pose);
		for (const int quarter : {0, 1, 2, 3})
			figures.roll(part, quarter);
	}
	for (const int part : bodies)
		for (const BodyPose& pose : bodyPoses)
			figures.body(part, pose);
	for (const int part : legs)
		for (const LegPose& pose : legPoses)
			figures.leg(part, pose);

	for (const int part : standingHeads)
		figures.head(part, headPoses[0]);
	for (const int part : standingBodies)
		figures.body(part, bodyPoses[0]);
	for (const int part : standingLegs)
		figures.leg(part, legPoses[0]);
	for (const int part : weapons)
		figures.cutOut(part, 1, weaponCanvas, [&](Painter& p) { drawWeapon(p, part); });
}

} // namespace art

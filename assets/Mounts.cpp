/*
 * Draws the animals and machines that are ridden, one picture for each pose. drawMounts passes
 * lists of poses or picture numbers to a helper for each kind, which saves every picture under its
 * number. A pose is a body drawn on level ground, then tilted and lifted as a whole. The wolves
 * borrow their body from ridingWolf, and stagHead is open to other files too.
 */
#include <cmath>

#include "Beasts.h"
#include "Drawings.h"
#include "Palette.h"

/** Wolves, motorbikes and a stag as they stand, run and jump under a rider, facing right. */
namespace art {

namespace {

// One canvas for every mount, so that the ground line and the middle stay put when poses follow
// each other.
constexpr int width = 64, height = 44;

// The number becomes the file's name. Stride goes to the legs and tail, lean and lift move the
// whole animal.
struct WolfPose {
	int picture;
	double stride, lean, lift; // lean in degrees, up is below 0
};

void drawWolves(const PictureFolder& icons, const Material& fur, std::initializer_list<WolfPose> poses)
{
	for (const auto& [picture, stride, lean, lift] : poses)
		icons.standing(std::to_string(picture), width, height, [&](Painter& p) {
			// Lift counts upwards but y grows downwards, hence the minus.
			p.placed({.y = -lift, .turn = lean}, [&] { ridingWolf(p, fur, stride); });
		});
}

// --- a stag ---

void hoofedLeg(Painter& p, double x, double swing, const Material& fur)
{
	// The knee follows 0.4 of the swing and the hoof all of it: a swing of 5 moves them by 2 and
	// 5, which bends the leg.
	const Point knee{x + swing * 0.4, -6.5}, hoof{x + swing, -1.5};
	p.solid(limb({x, -12}, knee, 4, 2.4) | limb(knee, hoof, 2.4, 1.8), fur, 0.9);
	p.fill(limb(hoof, {hoof.x + 0.8, hoof.y + 0.4}, 2, 2), ink.dark);
}

void stag(Painter& p, double stride)
{
	// For the far legs: without timber's light tone they fall back behind the near ones.
	constexpr Material shaded{timber.edge, timber.dark, timber.dark, timber.mid};
	// As with the wolf, diagonal legs swing together, so the near pair below has the opposite
	// signs.
	hoofedLeg(p, -9, stride, shaded);
	hoofedLeg(p, 8, -stride, shaded);
	p.solid(blob({{-13, -19}, {-17, -20}, {-17, -15.5}, {-13, -15}}), paper, 0.8);
	const Shape trunk =
		blob({{-14, -14}, {-11, -19}, {0, -18.5}, {10, -20}, {13, -15}, {9, -9.5}, {0, -10.5}, {-10, -9}});
	p.solid(trunk, timber, 1.8);
	// The pale belly reaches down to -7, below the trunk, and is cut off at its edge.
	p.inside(trunk, [&] {
		p.fill(ellipse(-1, -9, 13, 2), paper.mid);
		for (const Point spot : {Point{-10, -15}, {-6.5, -13}, {-3, -15.5}, {1, -13}, {5, -15.5}})
			p.fill(circle(spot.x, spot.y, 1), paper.light);
	});
	hoofedLeg(p, -10.5, -stride, timber);
	hoofedLeg(p, 7, stride, timber);
	p.solid(limb({10, -16}, {17, -27}, 7.5, 4.5), timber, 1.2);
	p.placed({.x = 19, .y = -28.5}, [&] { stagHead(p); });
}

struct StagPose {
	int picture;
	double stride, lean, lift;
};

// From standing at 7100 to the jump: 7105 has its front 16 degrees up, 7106 comes down at 12.
constexpr StagPose stagPoses[] = {
	{7100, 0, 0, 0}, {7101, 0, 0, 1},    {7102, -5, -2, 1}, {7103, 0.5, 0, 2},
	{7104, 5, 2, 1}, {7105, -7, -16, 2}, {7106, 5, 12, 1},
};

void drawStag(const PictureFolder& icons)
{
	for (const auto& [picture, stride, lean, lift] : stagPoses)
		icons.standing(std::to_string(picture), width, height,
					   [&, stride = stride, lean = lean, lift = lift](Painter& p) {
						   p.placed({.y = -lift, .turn = lean}, [&] { stag(p, stride); });
					   });
}

// --- motorbikes ---

void wheel(Painter& p, double x)
{
	// Radius and height of the hub are both 7, so the tyre just touches the ground at 0.
	p.solid(circle(x, -7, 7), ink, 1.4);
	p.solid(circle(x, -7, 3.4), steel, 1);
}

/** A strong one has more chrome, and a lamp that burns. */
void machine(Painter& p, const Material& paint, bool isStrong)
{
	// Wheels first: fork, pipes and bodywork overlap them.
	wheel(p, -15);
	wheel(p, 15);
	p.solid(limb({11, -22}, {15, -8}, 2.4, 2.4), steel, 0.8);
	p.solid(limb({-18, -8}, {-2, -6}, 2.6, 3.6), steel, 0.9);
	if (isStrong)
		p.solid(limb({-19, -11.5}, {-2, -9}, 2.2, 3), gold, 0.9);
	p.solid(blob({{-18, -15}, {-9, -14}, {0, -18}, {9, -20}, {13, -14}, {6, -6}, {-4, -6}, {-9, -10}}), paint,
			2);
	p.solid(limb({-14, -15.5}, {-3, -15.5}, 3.4, 3.4), ink, 1);
	p.solid(line({{12, -22}, {7, -27}, {4, -26}}, 2), steel, 0.6);
	p.solid(circle(15.5, -19, 2.8), isStrong ? gold : paper, 0.8);
	if (isStrong)
		p.solid(polygon({{-19, -16}, {-13, -15}, {-20, -21}}), paint, 0.8);
}

// Paint is a reference, so it must outlive the entry; the palette's materials do. The four numbers
// are the names of the pictures.
struct Machine {
	const Material& paint;
	bool isStrong;
	int still, bobbing, jumping, parked;
};

void drawMachine(const PictureFolder& icons, const Machine& each)
{
	const auto draw = [&](int picture, double turn, double lift) {
		icons.standing(std::to_string(picture), width, height, [&](Painter& p) {
			p.placed({.y = -lift, .turn = turn}, [&] { machine(p, each.paint, each.isStrong); });
		});
	};
	// Still and parked are the same drawing under two numbers.
	draw(each.still, 0, 0);
	draw(each.bobbing, 0, 1);
	draw(each.jumping, -14, 3);
	draw(each.parked, 0, 0);
}

/** What comes out of the pipes, or off the wheels. */
void drawFire(const PictureFolder& icons, int picture, const Material& colour, double size)
{
	// Size only raises and spreads the tips. At 3, the largest in use, they reach -9 of the 12 in
	// height.
	icons.standing(std::to_string(picture), 16, 12, [&](Painter& p) {
		p.fill(blob({{-6, -1}, {-4 - size, -5 - size}, {0, -4}, {3, -6 - size}, {6, -1}}),
			   colour.mid.faint(0.8));
		p.fill(blob({{-3, -1}, {-1, -3 - size}, {3, -1}}), colour.light);
	});
}

} // namespace

void stagHead(Painter& p)
{
	// Two antlers, slightly apart, painted before the head so that it covers their roots. The
	// origin is the middle of the head.
	for (const double x : {-1.0, 1.5}) {
		p.fill(curve({{x, -2.5}, {x - 2, -7}, {x, -11}}, 1.3), paper.edge);
		p.fill(line({{x - 1.8, -6.5}, {x - 4.5, -9}}, 1.1), paper.edge);
		p.fill(line({{x - 1.2, -8.5}, {x + 2, -10}}, 1.1), paper.edge);
	}
	p.solid(polygon({{-3, -1.5}, {-6.5, -3.5}, {-2.5, 1}}), timber, 0.7);
	p.solid(blob({{-4, -2.5}, {0, -3.5}, {6, 0.5}, {5.5, 3}, {0, 3}, {-4, 2}}), timber, 1.2);
	p.fill(circle(5.6, 1.2, 1.1), ink.dark);
	p.fill(circle(0.4, -0.6, 1), ink.edge);
}

void drawMounts(const Output& output)
{
	const PictureFolder& icons = output.icons;
	// Each row is picture, stride, lean, lift. Some rows repeat a pose under another number, like
	// 1712 and 1802.
	drawWolves(icons, steel,
			   {{1712, 3, 0, 0},
				{1713, 2.6, 0, 1},
				{1715, -5, -3, 1},
				{1737, 0, 0, 2},
				{1714, 5, 3, 1},
				{1738, 1, 0, 2},
				{1716, -6, -16, 2},
				{1717, 5, 12, 1},
				{1802, 3, 0, 0}, // beside its gear
				{1801, 2.6, 0, 1}});
	drawWolves(icons, ink,
			   {{2073, 3, 0, 0},
				{2072, 2.6, 0, 1},
				{2075, -5, -3, 1},
				{2078, 0, 0, 2},
				{2074, 5, 3, 1},
				{2079, 1, 0, 2},
				{2077, -6, -16, 2},
				{2076, 5, 12, 1},
				{2081, 3, 0, 0},
				{2080, 2.6, 0, 1}});
	drawWolves(icons, paper,
			   {{2047, 3, 0, 0},
				{2048, 2.6, 0, 1},
				{2050, -5, -3, 1},
				{2053, 0, 0, 2},
				{2049, 5, 3, 1},
				{2052, 5, 6, 2},
				{2051, -6, -16, 2},
				{2061, 3, 0, 0},
				{2062, 2.6, 0, 1}});
	drawStag(icons);
	// The order is still, bobbing, jumping, parked, and the numbers need not rise: the strong red
	// one stands as 2056 and bobs as 2055.
	for (const Machine& each : {Machine{red, false, 1709, 1710, 1711, 1800},
								{red, true, 2056, 2055, 2057, 2063},
								Machine{ink, false, 2064, 2065, 2066, 2067},
								{ink, true, 2068, 2069, 2070, 2071}})
		drawMachine(icons, each);
	// The remainder serves as the size, so each flame of a set differs: 2082, 2083, 2084 and 2089
	// give 2, 3, 0 and 1.
	for (const int picture : {2082, 2083, 2084, 2089})
		drawFire(icons, picture, red, picture % 4);
	for (const int picture : {2094, 2095, 2096})
		drawFire(icons, picture, steel, picture % 4);
}

} // namespace art

/*
 * Draws seven round buttons and four small material icons, and hands them to the output. Each
 * button function first calls medal() for the ground and then paints its sign over it from back to
 * front, so the order of calls decides what hides what. drawQuickIcons() pairs the buttons with
 * file names and saves them itself, while the four small ones go to output.icons together with
 * their drawing function.
 */
#include "Drawings.h"

/** The large buttons that lead to the feature screens: a sign on a medal each. And what tools are made of. */
namespace art {

namespace {

// Centre of the 42 x 42 buttons; medal() and the turned parts are placed around it.
constexpr double middle = 21;

void medal(Painter& p, const Material& ground)
{
	p.fill(circle(middle, middle, 20.5), lacquer.edge);
	p.fill(circle(middle, middle, 19.5), gradient({gold.light, gold.mid, gold.dark}, {8, 4}, {34, 38}));
	p.fill(circle(middle, middle, 16.8), ground.edge);
	p.fill(circle(middle, middle, 16), gradient({ground.mid, ground.dark}, {12, 6}, {28, 36}));
	for (const double turn : {0.0, 90.0, 180.0, 270.0})
		p.placed({.x = middle, .y = middle, .turn = turn}, [&] { p.fill(circle(0, -18.2, 1), red.mid); });
}

/** A young fighter with a headband. */
void character(Painter& p)
{
	medal(p, water);
	p.solid(blob({{9, 35}, {12, 28}, {21, 26}, {30, 28}, {33, 35}, {21, 37.5}}), red, 2);
	p.ball(21, 19.5, 8, 8.2, skin);
	p.solid(blob({{12, 18},
				  {11.5, 11},
				  {16, 7},
				  {19, 9},
				  {23, 5.5},
				  {26, 8.5},
				  {30.5, 10},
				  {30.5, 18},
				  {27, 14},
				  {15, 14}}),
			ink, 1.5);
	// Drawn after the hair so that it covers the lower line of the fringe at y = 14.
	p.solid(box(12.6, 14, 16.8, 3), steel, 0.8);
	p.fill(box(17, 20, 1.6, 2.6), ink.edge);
	p.fill(box(23.5, 20, 1.6, 2.6), ink.edge);
	p.fill(line({{19.5, 25}, {22.5, 25}}, 0.8), skin.edge);
}

/** A whirl of chakra around a star. */
void power(Painter& p)
{
	medal(p, violet);
	for (const double turn : {0.0, 120.0, 240.0})
		p.placed({.x = middle, .y = middle, .turn = turn}, [&] {
			p.solid(blob({{0, -6}, {8, -13}, {13, -5}, {10, -6.5}, {6, -6}, {3, -2}}), flame, 1);
		});
	// Comes after the flames to hide their inner ends: (3, -2) is 3.6 from the middle, well under
	// a radius of 5.5.
	p.ball(middle, middle, 5.5, 5.5, gold);
	p.fill(star(middle, middle, 4, 1.2, 4.2), paper.light);
}

/** A scroll with today's list. */
void activities(Painter& p)
{
	medal(p, jade);
	p.solid(box(12, 11, 18, 20), paper, 1.5);
	// The rods are 2 wider than the paper on each side and cover its upper and lower ends.
	p.solid(rounded(10, 8.5, 22, 4.5, 2.2), timber, 1);
	p.solid(rounded(10, 29.5, 22, 4.5, 2.2), timber, 1);
	for (const double y : {16.5, 21.0, 25.5}) {
		p.fill(circle(15.5, y, 1.3), red.mid);
		p.fill(line({{18.5, y}, {27, y}}, 1.2), ink.light);
	}
}

/** Two wheels that turn by themselves. */
void autoPlay(Painter& p)
{
	const auto wheel = [&](double x, double y, double radius, const Material& m) {
		// Teeth and disc are joined into one shape, so the outline runs around both and not
		// between them.
		p.solid(star(x, y, 8, radius - 2.2, radius + 1.4) | circle(x, y, radius), m, 1.2);
		p.fill(circle(x, y, radius * 0.42), ink.edge);
	};
	medal(p, ink);
	wheel(17.5, 18, 7, gold);
	wheel(27, 26.5, 4.8, steel);
}

/** A letter with a seal. */
void community(Painter& p)
{
	medal(p, red);
	p.solid(rounded(9.5, 13, 23, 16.5, 1.5), paper, 1.5);
	p.fill(line({{10.5, 14}, {21, 22}, {31.5, 14}}, 1), paper.edge);
	// Covers the point at (21, 22) where the two lines of the flap meet.
	p.ball(21, 23, 3.8, 3.8, red);
	p.fill(star(21, 23, 4, 0.8, 2.2), gold.light);
}

/** A traveller's bag. */
void utilities(Painter& p)
{
	medal(p, timber);
	// The strap comes first: bag and flap then hide its ends at y = 15.
	p.solid(curve({{15, 15}, {16, 8.5}, {26, 8.5}, {27, 15}}, 2), lacquer, 0.6);
	p.solid(blob({{10.5, 31}, {11, 17}, {15, 14}, {27, 14}, {31, 17}, {31.5, 31}, {27, 33.5}, {15, 33.5}}),
			flame, 2.5);
	p.solid(blob({{11, 16}, {15, 13.5}, {27, 13.5}, {31, 16}, {29, 22}, {21, 24}, {13, 22}}), lacquer, 1.5);
	p.solid(box(18.7, 21, 4.6, 5.4), gold, 1);
}

/** The sage of the six paths: a ring of beads around an eye. */
void rikudou(Painter& p)
{
	medal(p, violet);
	p.solid(
		blob({{7.5, 21}, {14, 14.5}, {21, 12.5}, {28, 14.5}, {34.5, 21}, {28, 27.5}, {21, 29.5}, {14, 27.5}}),
		paper, 1.5);
	p.ball(21, 21, 7.3, 7.3, violet);
	p.fill(ring(21, 21, 5.4, 0.9), violet.edge);
	p.fill(circle(21, 21, 2), ink.edge);
	// The 30 degrees put two beads level with the eye: i = 1 gives 90 and lands at (34.4, 21), on
	// its right corner. ball() lights in screen directions, so the beads stay lit from the upper
	// left however far they are turned.
	for (int i = 0; i < 6; i++)
		p.placed({.x = middle, .y = middle, .turn = 60.0 * i + 30},
				 [&] { p.ball(0, -13.4, 1.7, 1.7, gold); });
}

// What tools are made of, 24 x 24.

void ironEssence(Painter& p)
{
	p.solid(polygon({{4, 17}, {7, 9}, {17, 7}, {20, 14}, {17, 19}, {7, 20}}), steel, 2.5);
	p.fill(polygon({{8, 10.5}, {15.5, 9}, {12, 13}}), steel.light);
	p.fill(star(17, 8, 4, 0.8, 3.4), paper.light);
}

void spiritStone(Painter& p)
{
	p.solid(polygon({{12, 2.5}, {19, 8.5}, {17, 18.5}, {12, 21.5}, {7, 18.5}, {5, 8.5}}), jade, 2.5);
	p.fill(polygon({{12, 5}, {15, 9}, {12, 17}, {9, 9}}), jade.light);
}

void chakraShard(Painter& p)
{
	// The left shard comes first, so the right one and its outline lie in front where they touch.
	p.solid(polygon({{8, 21}, {5, 13}, {10, 3}, {13, 9}, {12, 19}}), water, 2);
	p.solid(polygon({{13, 21}, {14, 12}, {18, 7}, {20, 14}, {17, 20.5}}), water, 1.5);
	p.fill(line({{9.5, 7}, {8, 13}}, 1), paper.light);
}

void toolSeal(Painter& p)
{
	p.solid(rounded(5, 12, 14, 9, 1.5), red, 2);
	// Reaches down to 12.5, half a pixel into the block that begins at 12, so no gap opens between
	// them.
	p.solid(rounded(8.5, 3.5, 7, 9, 3), gold, 1.5);
	p.fill(box(8, 15, 8, 1.2) | box(11.4, 13.6, 1.2, 5.8), gold.light);
}

} // namespace

void drawQuickIcons(const Output& output)
{
	// The client scales these by itself, so there is one of each, at the higher zoom.
	constexpr std::pair<const char*, void (*)(Painter&)> icons[] = {
		{"character_v2", character}, {"power_v2", power},         {"activities_v2", activities},
		{"auto_v2", autoPlay},       {"community_v2", community}, {"utilities_v2", utilities},
		{"rikudou_v2", rikudou},
	};
	// A new painter for each button, as pixels would otherwise carry over. 42 at zoom 2 gives
	// files of 84 x 84.
	for (const auto& [name, drawing] : icons) {
		Painter painter(42, 42, 2);
		drawing(painter);
		savePng(painter, output.resourceFolder / "MarroIconHub" / (std::string(name) + ".png"));
	}
	output.icons.picture("17041", 24, 24, ironEssence);
	output.icons.picture("17049", 24, 24, spiritStone);
	output.icons.picture("17060", 24, 24, chakraShard);
	output.icons.picture("17059", 24, 24, toolSeal);
}

} // namespace art

/*
 * Draws auras and seals for the levels 0 to 9 and the frames of three whirls. drawAuras runs
 * through levels and frames and gives each picture a drawing function, whose colours come from a
 * constant table. Nothing is kept between calls, so a picture depends on its level or age alone.
 * Later fills cover earlier ones, so the order of calls runs from back to front.
 */
#include <cmath>

#include "Drawings.h"

/** What burns around somebody who has awakened something, and the seals of the bloodlines. */
namespace art {

namespace {

// A full circle in radians, for std::sin and std::cos. The .turn of a placement is in degrees
// instead, as in 360.0 * i / rays.
constexpr double turn = 6.2831853;

// Indexed by level without a check, so it needs an entry for each of the ten levels that drawAuras
// asks for.
constexpr const Material* chakraFires[] = {&water, &water,  &jade,   &leaf, &flame,
										   &red,   &violet, &violet, &gold, &gold};

/** Tongues that rise around the figure and lean together above it. */
void chakraAura(Painter& p, int level)
{
	const Material& fire = *chakraFires[level];
	const Material& heart = level == 9 || level == 1 ? paper : level == 7 ? red : fire;
	const int tongues = 7 + level / 2;
	p.placed({.x = 24, .y = 50}, [&] {
		p.fill(ellipse(0, 0, 21, 4.5), fire.dark);
		// The large, dark coat has to come first, or it would hide the smaller and brighter ones.
		for (const double part : {1.0, 0.72, 0.42})
			for (int i = 0; i < tongues; i++) {
				// side is the middle of one of several equal slices between -1 and 1: with 7
				// tongues it runs from -6/7 over 0 to 6/7. Squared below, it makes the outer
				// tongues shorter.
				const double side = (i + 0.5) / tongues * 2 - 1, out = 19 * side * (0.6 + part * 0.4);
				const double height = (46 - 22 * side * side - (i % 2) * 7) * part;
				// The tip keeps 35% of the root's distance from the middle, so the tongues lean
				// inwards; the 3 to either side keeps neighbours from running parallel.
				const double lean = out * 0.35 + (i % 2 ? 3 : -3);
				const Colour colour = part == 1 ? fire.mid : part > 0.5 ? fire.light : heart.light;
				p.fill(blob({{out - 4.5 * part, 0},
							 {out - 5 * part, -height * 0.35},
							 {(out + lean) / 2 - 1, -height * 0.7},
							 {lean, -height},
							 {(out + lean) / 2 + 3 * part, -height * 0.55},
							 {out + 4.5 * part, -height * 0.2},
							 {out + 3.5 * part, 1}}),
					   colour.faint(part == 1 ? 0.85 : 1));
			}
		p.fill(ellipse(0, 0, 19, 4) - ellipse(0, -0.3, 15.5, 2.8), heart.light);
		for (int i = 0; i < 3 + level; i++) {
			// Steps of 2.4 radians and 17 in height scatter the sparks without random numbers. The
			// remainder keeps them from 6 to 48 above the foot: the heights begin with 6, 23, 40,
			// then 15.
			const double x = 20 * std::sin(i * 2.4), y = -6 - std::fmod(i * 17.0, 42);
			p.fill(star(x, y, 4, 0.6, i % 3 ? 1.8 : 2.8), heart.light);
		}
	});
}

// The signs of the elements, around their middle and 13 in reach.

void fireSign(Painter& p)
{
	p.solid(blob({{0, 12}, {-8, 7}, {-8, -1}, {-4, -5}, {-2, -13}, {4, -6}, {7, -8}, {9, 3}, {6, 9}}), flame,
			2);
	p.fill(blob({{0, 10.5}, {-4, 6}, {-1, -1}, {2, 2}, {4.5, 6}}), gold.light);
}

void windSign(Painter& p)
{
	p.solid(curve({{-12, -4}, {0, -5}, {7, -8}, {4, -12}, {0, -9.5}}, 3), leaf, 0.9);
	p.solid(curve({{-10, 2}, {4, 1}, {12, 3}, {10, 8}, {6, 6}}, 3), leaf, 0.9);
	p.solid(curve({{-7, 8}, {1, 8}, {4, 11}}, 2.6), leaf, 0.8);
}

void lightningSign(Painter& p)
{
	p.solid(polygon({{4, -14}, {-8, 2}, {-1, 2}, {-5, 14}, {9, -3}, {2, -3}}), gold, 1.8);
}

void iceSign(Painter& p)
{
	for (int i = 0; i < 3; i++)
		p.placed({.turn = 60.0 * i}, [&] {
			p.solid(line({{0, -13}, {0, 13}}, 2.4), water, 0.7);
			for (const double side : {-1.0, 1.0})
				p.solid(line({{-4, side * 11}, {0, side * 7}, {4, side * 11}}, 1.8), water, 0.5);
		});
	p.solid(star(0, 0, 6, 2.5, 5, 0), paper, 1);
}

void lavaSign(Painter& p)
{
	p.solid(polygon({{-13, 11}, {-4, -4}, {4, -4}, {13, 11}}), lacquer, 2);
	p.fill(polygon({{-4, -4}, {4, -4}, {6, 1}, {3, 0}, {2, 7}, {-1, 1}, {-4, 4}, {-6, 0}}), flame.light);
	for (const Point spark : {Point{-5, -9}, {0, -13}, {6, -9}})
		p.ball(spark.x, spark.y, 2, 2.2, flame);
}

void magnetSign(Painter& p)
{
	// The box keeps the lower half of the ring. The arms reach down to 2.5 while that half starts
	// at 1, so the parts overlap and fuse into one outline.
	const Shape shoe =
		(ring(0, 2, 11, 6) & box(-12, 1, 24, 14)) | box(-11, -11, 6, 13.5) | box(5, -11, 6, 13.5);
	p.solid(shoe, violet, 1.6);
	p.solid(box(-11, -12, 6, 5), steel, 1);
	p.solid(box(5, -12, 6, 5), steel, 1);
	p.fill(line({{-2.5, -11}, {1, -8}, {-1, -6}, {2.5, -3}}, 1), gold.light);
}

void woodSign(Painter& p)
{
	p.solid(limb({0, 13}, {0, -2}, 5, 3), timber, 1.2);
	p.solid(blob({{-11, 0}, {-10, -8}, {0, -14}, {10, -8}, {11, 0}, {4, 3}, {-4, 3}}), leaf, 2.4);
	for (const Point at : {Point{-5, -5}, {4, -8}, {6, -1}})
		p.fill(circle(at.x, at.y, 1.4), red.light);
}

void stormSign(Painter& p)
{
	// Drawn before the cloud, which hides the bolt's upper end.
	p.solid(polygon({{1, 0}, {-5, 8}, {-1, 8}, {-3, 14}, {6, 5}, {2, 5}, {5, 0}}), gold, 1.2);
	p.solid(circle(-6, -2, 5.5) | circle(1, -6, 7) | circle(8, -2, 5) | box(-7, -3, 15, 6), water, 2);
}

void dustSign(Painter& p)
{
	p.solid(polygon({{0, -13}, {11, -7}, {11, 6}, {0, 13}, {-11, 6}, {-11, -7}}), paper, 1.2);
	p.fill(polygon({{-11, -7}, {0, -1}, {0, 12.5}, {-11, 6}}), gold.light);
	p.fill(polygon({{11, -7}, {0, -1}, {0, 12.5}, {11, 6}}), violet.light);
	p.fill(line({{-11, -7}, {0, -1}, {11, -7}}, 0.8), paper.edge);
	p.fill(line({{0, -1}, {0, 13}}, 0.8), paper.edge);
}

void sixPathsSign(Painter& p)
{
	p.solid(circle(0, 0, 6), paper, 1.6);
	for (const double r : {4.2, 2.4})
		p.fill(ring(0, 0, r, 0.9), violet.dark);
	p.fill(circle(0, 0, 0.9), violet.edge);
	// The half step puts one ball straight above the middle and one straight below it.
	for (int i = 0; i < 6; i++)
		p.ball(10.5 * std::cos(turn * (i + 0.5) / 6), 10.5 * std::sin(turn * (i + 0.5) / 6), 2.4, 2.4, ink);
}

// One row per level. The references need materials that live as long as the table, and name
// becomes part of the file name.
struct Bloodline {
	const char* name;
	const Material &rim, &ground;
	void (*sign)(Painter&);
};
constexpr Bloodline bloodlines[] = {
	{"00_fire", red, lacquer, fireSign},
	{"01_wind", leaf, jade, windSign},
	{"02_lightning", water, ink, lightningSign},
	{"03_ice", paper, water, iceSign},
	{"04_lava", flame, ink, lavaSign},
	{"05_magnet", violet, ink, magnetSign},
	{"06_wood", leaf, timber, woodSign},
	{"07_storm", water, steel, stormSign},
	{"08_dust", gold, ink, dustSign},
	{"09_six_paths", gold, violet, sixPathsSign},
};

/** A coin with the element's sign, and flames of its colour around it. */
void bloodlineSeal(Painter& p, int level)
{
	const Bloodline& blood = bloodlines[level];
	p.placed({.x = 32, .y = 32}, [&] {
		const int rays = 10 + level;
		for (const double reach : {31.0, 28.0})
			for (int i = 0; i < rays; i++)
				p.placed({.turn = 360.0 * i / rays + 8}, [&] {
					// Every second flame is 4 shorter, 27 beside 31. The roots at 20 lie under the
					// coin of radius 23 that is drawn afterwards.
					const double tip = reach - i % 2 * 4;
					p.fill(blob({{-4.5, -20}, {-3, -25}, {1.5, -tip}, {3.5, -24}, {4.5, -20}}),
						   (reach > 30 ? blood.rim.mid : blood.rim.light).faint(0.85));
				});
		p.solid(circle(0, 0, 23), blood.rim, 2);
		p.solid(circle(0, 0, 19),
				Material{blood.ground.edge, blood.ground.edge, blood.ground.dark, blood.ground.mid}, 3);
		for (int i = 0; i < 8; i++)
			p.fill(circle(21 * std::cos(turn * i / 8), 21 * std::sin(turn * i / 8), 0.9), blood.rim.edge);
		blood.sign(p);
	});
}

// Shown on the feet of some who strike: light that winds up around them.

struct Whirl {
	int first, frames;
	const Material &band, &sparks;
	int bands;
};
constexpr Whirl whirls[] = {
	{16500, 18, flame, gold, 2}, {18000, 39, water, paper, 3}, {19000, 25, violet, red, 2}};

void whirl(Painter& p, const Whirl& kind, double age)
{
	// Half a sine wave: nothing at age 0, full at 0.5, nothing again at 1. It scales both the
	// thickness and the height of the whirl.
	const double strength = std::sin(age * turn / 2);
	p.fill(ellipse(0, -4, 24 * strength, 4), kind.band.dark.faint(0.5));
	p.fill(ellipse(0, -4, 22 * strength, 3.4) - ellipse(0, -4, 19 * strength, 2.4), kind.band.light);
	for (int band = 0; band < kind.bands; band++)
		for (int i = 0; i < 16; i++) {
			// way climbs the band from 0 at the foot to 1 at the top, while the radius shrinks
			// from 22 to 13. The last term spreads the bands evenly around the circle.
			const double way = i / 15.0, angle = turn * (age * 2.2 + way * 0.8 + band / double(kind.bands));
			const double x = (22 - 9 * way) * std::cos(angle),
						 y = -5 - 52 * way * strength + 3 * std::sin(angle);
			const double size = (3.4 - 1.8 * way) * strength;
			p.fill(circle(x, y, size), (std::sin(angle) > 0 ? kind.band.light : kind.band.mid).faint(0.9));
			if (i % 5 == 0)
				p.fill(star(x, y, 4, size * 0.4, size * 1.7), kind.sparks.light);
		}
}

} // namespace

void drawAuras(const Output& output)
{
	const PictureFolder folder(output.resourceFolder);
	for (int level = 0; level < 10; level++) {
		folder.scalable("MarroProgression/Chakra/chakra_0" + std::to_string(level), 48, 56,
						[&](Painter& p) { chakraAura(p, level); });
		folder.scalable(std::string("Bloodlines/bloodline_") + bloodlines[level].name, 64, 64,
						[&](Painter& p) { bloodlineSeal(p, level); });
	}
	// The age leaves out both ends, running from 1/19 to 18/19 with 18 frames, because strength is
	// 0 there and the whirl would have no size.
	for (const Whirl& kind : whirls)
		for (int frame = 0; frame < kind.frames; frame++)
			output.icons.standing(std::to_string(kind.first + frame), 56, 64,
								  [&](Painter& p) { whirl(p, kind, (frame + 1.0) / (kind.frames + 1)); });
}

} // namespace art

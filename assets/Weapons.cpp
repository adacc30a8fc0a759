/*
 * Paints weapons along the x axis and hangs them on a figure. Most measures along a weapon are
 * shares of its length, while many thicknesses are fixed, so a longer sword doesn't grow fatter in
 * proportion. Parts painted later hide the joints of earlier ones, which makes the order of the
 * calls matter. The last function picks a weapon by its part number and sets its place and turn.
 */
#include "Weapons.h"

#include "Figures.h"

namespace art {

namespace {

void grip(Painter& p, double from, double to, const Material& wrapping)
{
	p.solid(limb({from, 0}, {to, 0}, 2.4, 2.4), wrapping, 0.7);
	// The slanting threads stand 2 apart and begin 1 inside the grip: from 1 to 9.5 they start at
	// 2, 4, 6 and 8.
	for (double x = from + 1; x < to; x += 2)
		p.fill(line({{x, -1}, {x + 0.8, 1}}), wrapping.edge);
}

} // namespace

void steelSword(Painter& p, double length)
{
	p.solid(polygon({{length * 0.27, -1.5}, {length * 0.85, -1.6}, {length, 0.3}, {length * 0.27, 1.5}}),
			steel, 0.8);
	p.fill(line({{length * 0.3, -0.6}, {length * 0.85, -0.7}}), paper.light);
	grip(p, 1, length * 0.25, red);
	// The guard closes the gap between grip and blade. At length 38 the grip ends at 9.5, the
	// blade begins at 10.26 and the guard covers 9.5 to 11.3.
	p.solid(rounded(length * 0.25, -3, 1.8, 6, 0.8), gold, 0.6);
	p.solid(circle(0.7, 0, 1.4), gold, 0.5);
}

void woodenSword(Painter& p, double length)
{
	p.solid(polygon({{length * 0.27, -1.4}, {length * 0.9, -1.6}, {length, 0}, {length * 0.27, 1.6}}), timber,
			0.8);
	p.fill(line({{length * 0.35, 0.2}, {length * 0.8, 0.2}}), timber.dark);
	grip(p, 1, length * 0.25, paper);
	p.solid(rounded(length * 0.25, -2.2, 1.5, 4.4, 0.7), lacquer, 0.5);
}

void broadBlade(Painter& p, double length)
{
	p.solid(polygon({{length * 0.3, -2},
					 {length * 0.9, -4.2},
					 {length, -3},
					 {length * 0.92, 2.6},
					 {length * 0.3, 2.2}}),
			steel, 1.3);
	p.fill(line({{length * 0.34, 1.4}, {length * 0.9, 1.6}}, 0.8), paper.light);
	for (const double x : {0.5, 0.66, 0.82})
		p.solid(circle(length * x, -1.6, 0.9), gold, 0.4);
	grip(p, 1, length * 0.28, ink);
	p.solid(rounded(length * 0.27, -3, 2, 6, 0.8), gold, 0.6);
	p.solid(ring(0.2, 0, 2, 0.8), gold, 0.4);
}

void bow(Painter& p, double length)
{
	// The string goes first, so that the tips of the bow lie over its ends.
	p.fill(line({{1, 2.5}, {length - 1, 2.5}}), paper.light);
	p.solid(curve({{0.5, 3},
				   {length * 0.08, 0.5},
				   {length * 0.28, -3.4},
				   {length * 0.5, -2.5},
				   {length * 0.72, -3.4},
				   {length * 0.92, 0.5},
				   {length - 0.5, 3}},
				  2),
			timber, 0.7);
	p.solid(limb({length * 0.42, -2.8}, {length * 0.58, -2.8}, 2.6, 2.6), red, 0.6);
}

void foldingFan(Painter& p, double length)
{
	p.solid(sector(0, 0, length, -125, -10), red, 2);
	p.fill(sector(0, 0, length, -125, -10) - circle(0, 0, length * 0.82), paper.light);
	p.fill(circle(length * 0.28, -length * 0.6, length * 0.14), gold.light);
	// The step must divide the spread of 115 degrees: 115 / 23 = 5 gives six ribs, with one on
	// each edge of the fan.
	for (int degrees = -125; degrees <= -10; degrees += 23)
		p.placed({.turn = static_cast<double>(degrees)}, [&] {
			p.fill(line({{0, 0}, {length * 0.98, 0}}), lacquer.edge);
		});
	// Painted after the ribs, this hides their inner ends up to 0.38 of the length.
	p.solid(sector(0, 0, length * 0.38, -125, -10), lacquer, 0.8);
	p.solid(circle(0, 0, 1.3), gold, 0.5);
}

void throwingStar(Painter& p, double radius)
{
	p.solid(star(0, 0, 4, radius * 0.34, radius), steel, radius * 0.15);
	for (const double turn : {0.0, 90.0, 180.0, 270.0})
		p.placed({.turn = turn}, [&] { p.fill(line({{radius * 0.2, 0}, {radius * 0.8, 0}}), steel.dark); });
	p.solid(circle(0, 0, radius * 0.22), red, 0.5);
	p.fill(circle(0, 0, radius * 0.1), ink.edge);
}

/** Carried slanting over the back: the hilt sticks out behind the head. */
void drawWeapon(Painter& p, int part)
{
	// Any other part paints nothing. A positive turn leads downwards: part 12 starts at (-17, -31)
	// and its point comes to about (7, -2). Part 16 runs the other way, from (9, -3) up to about
	// (-17, -36).
	switch (part) {
	case 12: return p.placed({.x = -17, .y = -31, .turn = 50}, [&] { steelSword(p, 38); });
	case 13: return p.placed({.x = -19, .y = -27, .turn = 47}, [&] { bow(p, 31); });
	case 14: return p.placed({.x = -4, .y = -9, .turn = -38, .scale = 1.15}, [&] { foldingFan(p, 17); });
	case 15: return p.placed({.x = -17, .y = -30, .turn = 50}, [&] { woodenSword(p, 36); });
	case 16: return p.placed({.x = 9, .y = -3, .turn = -128}, [&] { broadBlade(p, 42); });
	case 17: return p.placed({.x = -8, .y = -14, .turn = 20}, [&] { throwingStar(p, 13); });
	}
}

} // namespace art

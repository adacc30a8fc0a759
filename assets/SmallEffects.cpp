/*
 * Draws short animations such as dust, flames, sparks, a dart, eggs, leaves and splashes, and
 * stores them as named pictures among the resources. Most put their frames one below another in a
 * single picture, so the height given in `drawSmallEffects` must equal the number of frames times
 * the frame height used in the drawing. Splashes and blown dust use a separate picture for each
 * frame instead, with the frame number at the end of the name.
 */
#include <algorithm>
#include <cmath>

#include "Drawings.h"

namespace art {

namespace {

/** A strip of which each frame is older, from 0 (new) to 1 (nearly gone). */
Drawing ageing(int frames, int height, const std::function<void(Painter&, double age)>& draw)
{
	// Six frames have the ages 0, 0.2 and so on up to 1. At least two are needed, as one would
	// divide 0 by 0. `draw` is copied into the strip, so it need not outlive this call.
	return strip(frames, height, [=](Painter& p, int frame) { draw(p, frame / (frames - 1.0)); });
}

/** A puff that spreads and thins out. */
void puff(Painter& p, double cx, double cy, double size, double age, const Material& material)
{
	// Balls drift outwards while they shrink: size 9 goes from 4.5 to 9 in spread and from 4.95 to
	// 1.8 in radius.
	const double spread = size * (0.5 + 0.5 * age), ball = size * (0.55 - 0.35 * age);
	for (int i = 0; i < 5; i++) {
		// A fifth of a full turn in radians, so the five balls stand evenly around the centre; 0.5
		// turns the whole ring a little.
		const double angle = i * 1.2566 + 0.5;
		p.fill(circle(cx + std::cos(angle) * spread * 0.6, cy + std::sin(angle) * spread * 0.5, ball),
			   (i % 2 ? material.mid : material.light).faint(0.9 - 0.6 * age));
	}
}

void flameTongue(Painter& p, double age)
{
	// The tip sinks from 2 to 10 as the flame ages, y pointing down, and swings sideways by up to
	// 2. The core follows with half the swing.
	const double sway = std::sin(age * 12) * 2, top = 2 + age * 8;
	p.solid(blob({{5, 20}, {6, 13}, {12 + sway, top}, {17, 12}, {19, 20}, {12, 23}}), flame, 2);
	p.fill(blob({{9, 20}, {12 + sway / 2, top + 8}, {15, 20}, {12, 22}}), gold.light);
}

/** Three turns of a burning dart; near foes throw only the spark in the upper left corner of the first. */
void dart(Painter& p)
{
	// Each turn has a band 23 high, which makes the 69 of the finished picture.
	for (int turn = 0; turn < 3; turn++)
		p.placed({.y = 23.0 * turn}, [&] {
			// The first is drawn from the corner instead of about its middle, so that the spark
			// sits at (4, 4). The `return` leaves just this drawing, not the loop.
			if (turn == 0) {
				p.solid(limb({4, 4}, {28, 14}, 6, 1), flame, 1);
				p.ball(4, 4, 2.8, 2.8, gold);
				return;
			}
			p.placed({.x = 15, .y = 11, .turn = -22.5 * turn}, [&] {
				p.solid(limb({9, 0}, {-13, 0}, 7, 1), flame, 1);
				p.ball(9, 0, 3, 3, gold);
			});
		});
}

// Centred on (0, 0) with radii 9 and 11; the crack in `eggs` is clipped to the same ellipse, so
// they change together.
void egg(Painter& p)
{
	p.ball(0, 0, 9, 11, paper);
	for (const Point spot : {Point{-3, -4}, {4, 1}, {-2, 5}})
		p.fill(circle(spot.x, spot.y, 1.5), leaf.mid);
}

/** The egg falls turning, then cracks, then only the lower half is left. */
void eggs(Painter& p)
{
	// Reaches from -10 to 10, past the egg's half width of 9, so that it splits the shell from
	// side to side.
	const std::vector<Point> crack{{-10, 0}, {-6, -3}, {-2, 1}, {2, -3}, {6, 1}, {10, -2}};
	// The first four frames turn by -30, -10, 10 and 30 degrees; the cracked ones stand upright.
	for (int frame = 0; frame < 7; frame++)
		p.placed({.x = 16, .y = 32.0 * frame + 19, .turn = frame < 4 ? 20 * (frame - 1.5) : 0}, [&] {
			egg(p);
			// The frame number gives the stroke width: 0, a hair line, in frame 4 and 1 in frame
			// 5.
			if (frame == 4 || frame == 5)
				p.fill(line(crack, frame - 4) & ellipse(0, 0, 9, 11), paper.edge);
			if (frame == 6) {
				// Closing the crack over the top at -13, above the egg's tip at -11, gives an area
				// that holds all of the upper shell.
				std::vector<Point> upperHalf = crack;
				upperHalf.insert(upperHalf.end(), {{10, -13}, {-10, -13}});
				p.erase(polygon(upperHalf));
			}
		});
}

void leaves(Painter& p)
{
	for (int frame = 0; frame < 5; frame++)
		p.placed({.x = 8, .y = 10.0 * frame + 5, .turn = -30.0 + 15 * frame}, [&] {
			// Heights of 1.4, 2.2, 3, 2.2 and 1.4 make the leaf seem to tip towards the viewer and
			// away again.
			const double height = 3 - std::abs(frame - 2) * 0.8;
			p.soft(ellipse(0, 0, 4.5, height) & ellipse(0, height / 3, 5, height), frame % 2 ? flame : leaf,
				   1);
		});
}

void snowflakes(Painter& p)
{
	// Radii from 0.8 to 2.3, each in its own 5 x 5 cell.
	for (int size = 0; size < 4; size++)
		p.fill(circle(2.5, 5 * size + 2.5, 0.8 + 0.5 * size), size < 2 ? water.light : paper.light);
}

void hitSplash(Painter& p, int frame)
{
	// Reaches 5, 8 and 11 from the centre at 12, so the last still fits into 24.
	const double reach = 5 + 3 * frame;
	p.fill(star(12, 12, 6, reach * 0.35, reach), frame == 2 ? flame.light.faint(0.7) : gold.light);
	// The core's tips lie between those of the large star. In the last frame the hole of radius 6
	// goes deeper than the notches at 3.85, so six loose tips remain.
	if (frame < 2)
		p.fill(star(12, 12, 6, reach * 0.2, reach * 0.6, 0), paper.light);
	else
		p.erase(circle(12, 12, 6));
}

void waterSplash(Painter& p, int frame)
{
	const double height = 6 + 3 * frame, spread = 4 + 2 * frame;
	for (const double side : {-1.0, -0.5, 0.5, 1.0}) {
		// The inner jets rise higher than the outer ones: in frame 2 they end at 4.2 and 7.8,
		// measured from the top.
		const double x = 12 + side * spread, y = 15 - height * (1.2 - std::abs(side) * 0.6);
		p.fill(limb({12 + side * spread * 0.5, 15}, {x, y}, 1, 2), side < 0 ? water.light : water.mid);
	}
	p.fill(ellipse(12, 15, spread + 2, 1), paper.light.faint(0.8));
}

} // namespace

void drawSmallEffects(const Output& output)
{
	const PictureFolder& pictures = output.resources;
	pictures.picture("hd/mat", 24, 6 * 24,
					 ageing(6, 24, [](Painter& p, double age) { puff(p, 12, 12, 9, age, paper); }));
	pictures.picture("hd/lua", 24, 6 * 24, ageing(6, 24, flameTongue));

	// Sparks behind a dart, from weak foes to strong ones.
	const auto sparks = [](const Material& material) {
		// The material is held by reference beyond this call, so it has to outlive the drawing, as
		// the shared named materials do.
		return ageing(4, 12, [&material](Painter& p, double age) { puff(p, 6, 6, 5, age, material); });
	};
	pictures.picture("eff/g10", 12, 48, sparks(flame));
	pictures.picture("eff/g6", 12, 48, sparks(violet));
	pictures.picture("eff/g99", 12, 48, sparks(red));
	pictures.picture("eff/g9", 12, 48, sparks(steel));
	pictures.picture("eff/g132", 31, 69, dart);

	pictures.picture("trung1", 32, 7 * 32, eggs);
	pictures.picture("u/cobay", 16, 50, leaves);
	pictures.picture("u/tuyet", 5, 20, snowflakes);
	for (int i = 0; i < 3; i++) {
		const std::string frame = std::to_string(i);
		pictures.picture("e/sp" + frame, 24, 24, [i](Painter& p) { hitSplash(p, i); });
		pictures.picture("e/w" + frame, 24, 18, [i](Painter& p) { waterSplash(p, i); });
	}
	// Names run from e/d00 to e/d04 and, mirrored, from e/d10 to e/d14. The puff drifts from 9 to
	// 5 as it ages from 0 to 1.
	for (int i = 0; i < 5; i++) // the same dust blown to either side
		for (const bool isMirrored : {false, true})
			pictures.picture("e/d" + std::to_string(isMirrored) + std::to_string(i), 16, 12, [=](Painter& p) {
				// The mirrored one is placed from the right edge, 16, so that it falls back into
				// the picture.
				p.placed({.x = isMirrored ? 16.0 : 0, .isMirrored = isMirrored},
						 [&] { puff(p, 9 - i, 7, 5, i / 4.0, paper); });
			});
}

} // namespace art

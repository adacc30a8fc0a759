/*
 * Turns two tables of drawing functions into numbered icon pictures, one picture per frame.
 * drawSets walks a table, works out the age of each frame and calls the row's function with the
 * origin in the middle of the picture. The drawing functions keep no state: a frame follows from
 * its age alone, and what looks random comes from sines and remainders of the index. Within a
 * drawing, later fills lie over earlier ones, so wide faint shapes come first and the bright cores
 * last.
 */
#include <algorithm>
#include <array>
#include <cmath>
#include <span>
#include <tuple>

#include "Blows.h"
#include "Drawings.h"

/** What bursts, glows and vanishes. Each drawing shows its moment `age`, from 0 (new) to 1 (nearly gone). */
namespace art {

namespace {

/** Grows, then fades. */
double strength(double age) { return 1 - 0.6 * age * age; }

/** Points around the middle, the same in every frame. */
Point around(int i, int count, double radius)
{
	// The fixed 0.4 turns the whole circle a little, so that the first point does not lie exactly
	// on the horizontal axis.
	const double angle = 6.2832 * i / count + 0.4;
	return {radius * std::cos(angle), radius * std::sin(angle)};
}

void hitSpark(Painter& p, double age)
{
	// Grows from 5 to 11.5, reached at age 0.625, which still fits the half width of 12.
	const double reach = 5 + 6.5 * std::min(1.0, age * 1.6);
	p.fill(star(0, 0, 8, reach * 0.4, reach, 10), flame.light.faint(strength(age)));
	p.fill(star(0, 0, 8, reach * 0.3, reach * 0.8, 10), gold.light.faint(strength(age)));
	// The young spark has a white core. From age 0.6 the middle is erased out to half the reach,
	// beyond the inner radius of both stars, so that loose tips remain.
	if (age < 0.6)
		p.fill(star(0, 0, 4, reach * 0.2, reach * 0.6), paper.light);
	else
		p.erase(circle(0, 0, reach * 0.5));
}

void smoke(Painter& p, double age)
{
	for (int i = 0; i < 7; i++) {
		const Point at = around(i, 7, 4 + 6 * age);
		// Puffs shrink to 45 percent while they drift outward. The smallest ends at 4.5 * 0.45 =
		// 2.025, so the light circle, 1.2 smaller, still has a positive radius.
		const double r = (i % 2 ? 5.5 : 4.5) * (1 - 0.55 * age);
		p.fill(circle(at.x, at.y - 2 * age, r), paper.dark.faint(0.9 - 0.6 * age));
		p.fill(circle(at.x - 0.8, at.y - 2 * age - 1, r - 1.2), paper.light.faint(0.95 - 0.6 * age));
	}
	if (age < 0.4)
		p.fill(circle(0, -1, 5), paper.light);
}

/** A blade's trace in front of the figure: it sweeps down, then thins out. */
void arc(Painter& p, double age, const Material& m)
{
	// Angles are in degrees. The leading end runs from -23.5 to 70, which it reaches at age 0.69,
	// while the trailing end follows from -100 to -40. At age 1/3 the trace spans -80 to about 22.
	const double from = -100, to = -100 + 170 * std::min(1.0, 0.45 + age * 0.8),
				 thin = 1 - 0.7 * std::max(0.0, age - 0.3);
	// A crescent: a flattened ellipse less a smaller one shifted to the left, cut to the angles of
	// the sweep. The sector's radius of 40 exceeds the largest outer radius, 27, so it limits the
	// angle alone.
	const auto band = [&](double outer, double width) {
		return (ellipse(-6, 0, outer, outer * 0.56) -
				ellipse(-6 - width, -width * 0.3, outer - width * 0.4, outer * 0.56 - width * 0.2)) &
			   sector(-6, 0, 40, from + age * 60, to);
	};
	const double opacity = 1 - 0.5 * age;
	p.fill(band(27, 14 * thin), m.mid.faint(0.85 * opacity));
	p.fill(band(26.5, 9 * thin), m.light.faint(opacity));
	p.fill(band(26, 4.5 * thin), paper.light.faint(opacity));
	for (int i = 0; i < 4; i++) {
		// Four sparks sit at the leading end and 12, 24 and 36 degrees behind it. The factor 0.56
		// is the flattening used in band, so they stay near the blade's path; cos and sin need
		// radians, unlike sector.
		const double angle = (to - 12.0 * i) * 3.1416 / 180, reach = 27 - i * 1.5;
		p.fill(circle(-6 + reach * std::cos(angle), reach * 0.56 * std::sin(angle), 1.4 - age),
			   m.light.faint(opacity));
	}
}

// The table of effects holds plain functions of painter and age, so each material needs a small
// function of its own.
void whiteArc(Painter& p, double age) { arc(p, age, steel); }
void fireArc(Painter& p, double age) { arc(p, age, flame); }
void iceArc(Painter& p, double age) { arc(p, age, water); }
void windArc(Painter& p, double age) { arc(p, age, leaf); }

void fireBurst(Painter& p, double age)
{
	// Full size is reached at age 0.5, while the flames below already shrink by up to 60 percent.
	const double grown = std::min(1.0, 0.45 + age * 1.1), fade = 1 - 0.55 * age;
	for (int i = 0; i < 9; i++) {
		const Point at = around(i, 9, 13 * grown);
		const double r = (i % 2 ? 8 : 6.5) * grown * (1 - 0.6 * age);
		p.fill(limb({at.x * 0.8, at.y * 0.8}, {at.x * 1.45, at.y * 1.45 - 5 * age}, r * 1.5, 1),
			   flame.dark.faint(fade));
		p.fill(circle(at.x * 0.85, at.y * 0.85, r), flame.mid.faint(fade));
	}
	// The inner circle's radius, 4 * (1 - age * 1.2), would turn negative after age 0.83, so the
	// core must be gone before that.
	if (age < 0.8) {
		p.fill(star(0, 0, 9, 7 * grown, 13 * grown, 15), flame.light.faint(fade));
		p.fill(circle(0, 0, 7 * (1 - age)), gold.light);
		p.fill(circle(0, 0, 4 * (1 - age * 1.2)), paper.light);
	}
	if (age > 0.4)
		for (int i = 0; i < 7; i++) {
			const Point at = around(i, 7, 12 + 9 * age);
			p.fill(circle(at.x, at.y - 2, 1.2), gold.light.faint(fade));
		}
}

void iceShards(Painter& p, double age)
{
	// The five frames have the heights 0.3, 0.7, 1, 1 and 0.6: the shards shoot up, stand and
	// sink. For the middle shard of 41 that is 12.3, 28.7, 41, 41 and 24.6. Fade applies to the
	// small stars below, not to the shards.
	const double grown = age > 0.8 ? 0.6 : std::min(1.0, 0.3 + age * 1.6), fade = age > 0.7 ? 0.6 : 0.95;
	p.layer([&] {
		for (const auto& [x, height, lean] : {std::array{-11.0, 22.0, -24.0},
											  {12.0, 24.0, 24.0},
											  {-5.0, 34.0, -9.0},
											  {6.0, 31.0, 11.0},
											  {0.0, 41.0, 1.0}})
			p.placed({.x = x, .y = 22, .turn = lean}, [&] {
				const double h = height * grown;
				p.solid(polygon({{-4, 0}, {-3, -h * 0.6}, {0, -h}, {3, -h * 0.55}, {4, 0}}), water, 1.4);
				p.fill(polygon({{-2, -2}, {-1.8, -h * 0.6}, {0, -h * 0.95}, {0, -h * 0.2}}),
					   paper.light.faint(0.8));
			});
	});
	for (int i = 0; i < 6; i++) {
		const Point at = around(i, 6, 8 + 13 * age);
		p.fill(star(at.x, at.y, 4, 0.5, 2), water.light.faint(fade));
	}
}

void leafWhirl(Painter& p, double age)
{
	const double fade = 1 - 0.5 * age;
	for (int i = 0; i < 5; i++) {
		// Five loops from the ground up, 9 apart and each wider than the one below, make the
		// funnel. The sine shifts them sideways by different amounts, so the funnel sways.
		const double y = 19 - i * 9.0, w = (7 + i * 3.3) * (0.7 + 0.4 * age),
					 shift = 2.5 * std::sin(i * 1.3 + age * 7);
		// The lit part of a loop moves 330 degrees over the life of the whirl, and the white gleam
		// takes the middle third of its 150 degrees.
		const double from = 150.0 * i + age * 330;
		const Shape loop = ellipse(shift, y, w, 3.8) - ellipse(shift, y - 1, w - 1.8, 2.4);
		p.fill(loop, leaf.mid.faint(0.55 * fade));
		p.fill(loop & sector(shift, y, 30, from, from + 150), leaf.light.faint(fade));
		p.fill(loop & sector(shift, y, 30, from + 50, from + 100), paper.light.faint(fade));
	}
	for (int i = 0; i < 7; i++) {
		// The angle is in radians, and 57 turns it roughly into the degrees that turn expects.
		// Only x follows the cosine, which makes the leaves seem to circle the funnel.
		const double angle = i * 0.9 + age * 6, y = 17 - i * 5.5 - age * 3;
		p.placed({.x = (11 + i * 1.3) * std::cos(angle), .y = y, .turn = 57 * angle},
				 [&] { p.solid(ellipse(0, 0, 2.8, 1.2), i % 3 ? leaf : gold, 0.6); });
	}
}

void goldenSparks(Painter& p, double age)
{
	p.fill(ellipse(0, 24, 15 * (1 - 0.4 * age), 3), gold.light.faint(0.5 * (1 - age * 0.6)));
	for (int i = 0; i < 11; i++) {
		// The remainder sends a spark that passes the top back to the bottom. Spark 2 stands at
		// 0.74 at age 0, which is y -11, and at age 0.5 has gone from 1.09 to 0.09, which is y
		// 18.9.
		const double rise = std::fmod(i * 0.37 + age * 0.7, 1.0), x = 16 * std::sin(i * 2.4),
					 y = 23 - 46 * rise;
		const double size = (i % 3 ? 2.6 : 4) * (1 - 0.6 * rise);
		p.fill(limb({x, y}, {x, y + 7}, 1.2, 0.3), gold.mid.faint(0.5 * (1 - rise)));
		p.fill(star(x, y, 4, size * 0.28, size), i % 2 ? gold.light : paper.light);
	}
}

void lightColumn(Painter& p, double age)
{
	// Half the width: it swells fast and then narrows, over the five frames to about 8.5, 15.7,
	// 13.2, 10 and 6.8.
	const double w = 17 * (age < 0.3 ? 0.5 + age * 1.7 : 1.15 - 0.75 * age), fade = 1 - 0.5 * age;
	for (const auto& [part, colour, opacity] :
		 {std::tuple{1.0, gold.mid, 0.35}, {0.72, gold.light, 0.5}, {0.38, paper.light, 0.85}})
		p.fill(box(-w * part, -40, 2 * w * part, 76) | ellipse(0, 36, w * part, 3.6),
			   colour.faint(opacity * fade));
	p.fill(ellipse(0, 35, 19, 4.5) - ellipse(0, 35, 17, 3.4), gold.light.faint(fade));
	for (int i = 0; i < 9; i++) {
		// Stars rise and start again at the foot after 68 units, so y stays between 32 and just
		// above -36.
		const double y = 32 - std::fmod(i * 23 + age * 50, 68.0);
		p.fill(star(15 * std::sin(i * 1.9), y, 4, 0.8, 3), i % 2 ? paper.light : gold.light);
	}
}

void exclamationMark(Painter& p, double age)
{
	// With two frames the age is 0 or 1, so the mark hops by one unit.
	const double y = age > 0.5 ? -0.5 : 0.5;
	p.solid(polygon({{-2.8, y - 8}, {2.8, y - 8}, {1.6, y + 2}, {-1.6, y + 2}}), gold, 1);
	p.ball(0, y + 6, 2.1, 2.1, gold);
}

void questionMark(Painter& p, double age)
{
	const double y = age > 0.5 ? -0.5 : 0.5;
	p.solid(curve({{-3, y - 4.5}, {-1.8, y - 7.3}, {1.8, y - 7.3}, {3, y - 4.5}, {1, y - 1.5}, {0, y + 1.5}},
				  2.7),
			gold, 0.8);
	p.ball(0, y + 6, 2.1, 2.1, gold);
}

void lightShield(Painter& p, double age)
{
	// The radius ends at 22, inside the half width of 24; the three golden arcs meanwhile turn by
	// 90 degrees.
	const double r = 18 + 4 * age, fade = 1 - 0.45 * age;
	p.fill(circle(0, 0, r), water.light.faint(0.22 * fade));
	p.fill(ring(0, 0, r, 2.2), water.mid.faint(0.8 * fade));
	p.fill(ring(0, 0, r - 0.7, 1), paper.light.faint(fade));
	for (int i = 0; i < 3; i++) {
		const double from = 120.0 * i + age * 90;
		p.fill(ring(0, 0, r - 4, 1.4) & sector(0, 0, 30, from, from + 60), gold.light.faint(fade));
	}
	p.fill(ellipse(-r * 0.5, -r * 0.55, 3.5, 2), paper.light.faint(0.7 * fade));
}

void clawMarks(Painter& p, double age)
{
	const double length = std::min(1.0, 0.4 + age * 1.2), thin = 1 - 0.6 * age;
	for (const double x : {-7.0, 0.0, 7.0}) {
		// The outer marks begin 2.8 lower than the middle one. Length reaches 1 at age 0.5, so the
		// scratch is drawn downward to the left before it thins.
		const Point from{x + 5, -12 + std::abs(x) * 0.4}, to{x + 5 - 11 * length, -12 + 25 * length};
		const Point middle{(from.x + to.x) / 2 + 1.5, (from.y + to.y) / 2};
		// Two limbs meet at their thick ends in the middle, which gives a mark pointed at both
		// ends; the middle lies 1.5 to the right to bend it.
		p.fill(limb(from, middle, 0.6, 5 * thin) | limb(middle, to, 5 * thin, 0.6),
			   ink.edge.faint(1 - 0.4 * age));
		p.fill(limb(from, middle, 0.2, 2.4 * thin) | limb(middle, to, 2.4 * thin, 0.2),
			   red.mid.faint(1 - 0.4 * age));
	}
}

void lightning(Painter& p, double age)
{
	// Of the four frames, at ages 0, 1/3, 2/3 and 1, the two in the middle are mirrored, so the
	// bolt flickers. Its last point has x 0 and therefore strikes the same spot in all of them.
	const double flip = age > 0.3 && age < 0.7 ? -1 : 1, fade = 1 - 0.5 * age;
	const std::vector<Point> way{{3 * flip, -32}, {-5 * flip, -17}, {5 * flip, -9},
								 {-6 * flip, 6},  {4 * flip, 12},   {0, 26}};
	p.fill(line(way, 7), violet.light.faint(0.35 * fade));
	p.fill(line(way, 3.6), gold.light.faint(fade));
	p.fill(line(way, 1.6), paper.light);
	p.fill(line({way[2], {11 * flip, 0}, {8 * flip, 7}}, 1.4), gold.light.faint(fade));
	// The burst grows to a radius of 11 around y 27 and would run past the lower edge at 32; the
	// box cuts it at 31.
	p.fill(star(0, 27, 9, 3 + 2 * age, 5 + 6 * age) & box(-16, -32, 32, 63), gold.light.faint(fade));
}

/** Something at the workbench has become better: rays and a ring spread, and sparks fly. */
void success(Painter& p, double age)
{
	const double reach = 6 + 13 * std::min(1.0, age * 1.4), fade = 1 - 0.75 * age;
	p.fill(star(0, 0, 8, reach * 0.22, reach, 12 + 25 * age), gold.light.faint(0.8 * fade));
	// The ring thins from 2.2 to 0.55 as it spreads, because its width follows the fade.
	p.fill(circle(0, 0, reach * 0.8) - circle(0, 0, reach * 0.8 - 2.2 * fade), paper.light.faint(fade));
	if (age < 0.5)
		p.fill(circle(0, 0, 6 * (1 - age)), paper.light.faint(1 - age));
	for (int i = 0; i < 8; i++) {
		const Point at = around(i, 8, 4 + 13.5 * age);
		const double size = (i % 2 ? 2.2 : 3.2) * (1 - 0.5 * age);
		p.fill(star(at.x, at.y, 4, size * 0.3, size), i % 2 ? flame.light : gold.light);
	}
}

// One row of a table. Frames must be at least 2, since the age is divided by frames - 1, and at
// most 10, since the next effect begins ten numbers later.
struct Effect {
	int frames, width, height;
	void (*draw)(Painter&, double age);
};

/** By their numbers; the pictures of one begin at 6000 + number * 10. */
constexpr Effect effects[] = {
	{4, 24, 24, hitSpark},     {4, 32, 32, smoke},       {4, 48, 32, whiteArc},
	{4, 48, 32, fireArc},      {4, 48, 32, iceArc},      {4, 48, 32, windArc},
	{5, 48, 48, fireBurst},    {5, 48, 48, iceShards},   {5, 48, 48, leafWhirl},
	{5, 40, 56, goldenSparks}, {5, 40, 80, lightColumn}, {2, 12, 20, exclamationMark},
	{2, 12, 20, questionMark}, {4, 48, 48, lightShield}, {4, 32, 32, clawMarks},
	{4, 32, 64, lightning},    {6, 40, 40, success},
};

/** The great blows of the schools, the marks of states, and what monsters do. */
constexpr Effect blows[] = {
	{5, 56, 40, fireDragon},    {5, 64, 48, seaOfFire},     {4, 56, 40, crossedIce},
	{5, 64, 48, blizzard},      {4, 56, 48, galeCrescent},  {5, 56, 64, tornado},
	{4, 20, 16, poisonBubbles}, {4, 20, 16, smallFlames},   {4, 32, 16, circlingStars},
	{4, 36, 28, bindingRoots},  {5, 64, 40, crashingRocks}, {4, 40, 36, sporeCloud},
	{4, 40, 40, web},
};

// The place in the table decides the numbers, so rows may be added at the end but not reordered.
// The last row of blows, web, has index 12 and starts at 6170 + 120 = 6290; its four frames end at
// 6293.
void drawSets(const Output& output, int first, std::span<const Effect> sets)
{
	for (const Effect& effect : sets) {
		for (int frame = 0; frame < effect.frames; frame++)
			output.icons.picture(std::to_string(first + frame), effect.width, effect.height, [&](Painter& p) {
				// The origin moves to the middle, so a drawing may use coordinates up to half the
				// width and height on either side.
				p.placed({.x = effect.width / 2.0, .y = effect.height / 2.0},
						 [&] { effect.draw(p, frame / (effect.frames - 1.0)); });
			});
		first += 10;
	}
}

} // namespace

void drawEffects(const Output& output)
{
	drawSets(output, 6000, effects);
	// The first table has 17 rows and takes 6000 to 6169. A further row there would begin at 6170
	// too, so this start must move along with it.
	drawSets(output, 6170, blows);
}

} // namespace art

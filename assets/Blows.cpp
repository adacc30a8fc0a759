/*
 * Draws single moments of blows and lasting effects around the painter's origin, each from nothing
 * but its age. The formulas are laid out for ages from 0 to 1. Many of the blows take their size
 * from swell and their opacity from fading, while tongue and crescent draw shapes that are used
 * several times. No state is kept, so moments can be drawn in any order; movement comes from
 * adding the age to a phase, a distance or a remainder.
 */
#include "Blows.h"

#include <algorithm>
#include <cmath>

#include "Palette.h"

namespace art {

namespace {

constexpr double turn = 6.2832;

/** Comes up quickly, then goes down. */
double swell(double age) { return age < 0.35 ? 0.45 + age * 1.57 : 1 - (age - 0.35) * 0.6; }
// Full at age 0, still 86% at half time and 45% at age 1, so most of the loss comes late.
double fading(double age) { return 1 - 0.55 * age * age; }

void tongue(Painter& p, double x, double y, double height, double lean, double opacity)
{
	const double w = height * 0.3;
	// One flame shrunk towards its root by part. As all four share the root, the smaller and
	// brighter ones lie inside the darker.
	const auto flameOf = [&](double part) {
		return blob({{x - w * part, y},
					 {x - w * 0.8 * part, y - height * 0.35 * part},
					 {x + lean * part, y - height * part},
					 {x + w * 0.9 * part, y - height * 0.4 * part},
					 {x + w * part, y}});
	};
	p.fill(flameOf(1), flame.dark.faint(opacity));
	p.fill(flameOf(0.8), flame.mid.faint(opacity));
	p.fill(flameOf(0.55), gold.mid.faint(opacity));
	p.fill(flameOf(0.3), paper.light.faint(opacity));
}

/** A crescent that opens to the left. */
void crescent(Painter& p, double x, double reach, double width, const Material& m, double opacity)
{
	// An ellipse minus a slightly smaller one moved left by width * part, which leaves a rim on
	// the right that tapers to both ends. A smaller part gives a thinner blade, so the bright
	// ones, drawn later, lie along the outer edge.
	const auto blade = [&](double part) {
		return ellipse(x, 0, reach * 0.62, reach) -
			   ellipse(x - width * part, 0, reach * 0.62 - 0.5, reach * (0.98 - 0.06 * part));
	};
	p.fill(blade(1), m.mid.faint(0.8 * opacity));
	p.fill(blade(0.65), m.light.faint(opacity));
	p.fill(blade(0.3), paper.light.faint(opacity));
}

} // namespace

/** It coils forward, head first. */
void fireDragon(Painter& p, double age)
{
	constexpr int joints = 12;
	const double opacity = fading(age), ahead = -21 + 9 * age;
	// Joint 0 is the tail. The wave runs along the body with age and flattens towards the front,
	// to 64% at joint 12, where the head is placed.
	const auto joint = [&](int i) {
		return Point{ahead + i * 2.6, 10 * std::sin(i * 0.62 - age * 5) * (1 - i * 0.03)};
	};
	for (int i = 0; i < joints; i++) {
		const Point at = joint(i);
		const double r = 2.2 + i * 0.33;
		p.fill(circle(at.x, at.y, r + 1.4), flame.dark.faint(0.6 * opacity));
		p.fill(limb({at.x, at.y - r}, {at.x - 4, at.y - r - 3.5}, 2, 0.4), flame.mid.faint(opacity));
	}
	// A second pass, so that no dark rim covers the bright core of the joint before it.
	for (int i = 0; i < joints; i++)
		p.fill(circle(joint(i).x, joint(i).y, 1.6 + i * 0.26),
			   (i % 2 ? gold.mid : flame.light).faint(opacity));
	const Point head = joint(joints);
	p.placed({.x = head.x, .y = head.y}, [&] {
		for (const double y : {-1.0, 1.0})
			p.fill(limb({-2, y * 3.5}, {-9, y * 7.5}, 2.2, 0.5), gold.mid.faint(opacity));
		p.solid(blob({{-5, -4.5}, {1, -5.5}, {8, -2.5}, {4, 0.5}, {8, 3.5}, {0, 5.5}, {-5, 4}}), flame, 1.6);
		p.fill(circle(0.5, -2.2, 1.2), paper.light);
	});
}

void seaOfFire(Painter& p, double age)
{
	const double high = swell(age), opacity = fading(age);
	p.fill(ellipse(0, 21, 30 * std::min(1.0, 0.5 + age), 3.2), flame.light.faint(0.6 * opacity));
	for (int i = 0; i < 9; i++) {
		const double x = (i - 4) * 6.6, far = std::abs(i - 4) * 0.11;
		const double height = (i % 2 ? 30 : 38) * high * (1 - far);
		tongue(p, x, 22, height, 3 * std::sin(i * 2.1 + age * 9), opacity);
	}
	for (int i = 0; i < 7; i++)
		p.fill(circle((i - 3) * 8 + 2 * std::sin(i + age * 6), 6 - 20 * std::fmod(age + i * 0.3, 1), 1.1),
			   gold.light.faint(opacity));
}

/** Two blades of cold light, one after the other. */
void crossedIce(Painter& p, double age)
{
	const double opacity = fading(age);
	for (const double side : {-1.0, 1.0}) {
		// The blade with side -1 starts half grown and is complete at about age 0.21. The other
		// starts at 0.1, is skipped until it has grown to 0.2 and is complete at 0.375.
		const double grown = std::clamp(age * 2.4 + (side < 0 ? 0.5 : 0.1), 0.0, 1.0), thin = 1 - 0.6 * age;
		if (grown < 0.2)
			continue;
		const Point from{-22, side * 15}, to{-22 + 45 * grown, side * (15 - 30 * grown)};
		const Point middle{(from.x + to.x) / 2, (from.y + to.y) / 2 - 2.5};
		for (const auto& [width, colour] :
			 {std::pair{9.0, water.mid.faint(0.6 * opacity)}, {5.5, water.light}, {2.4, paper.light}})
			p.fill(limb(from, middle, 0.4, width * thin) | limb(middle, to, width * thin, 0.4), colour);
	}
	if (age > 0.3)
		for (int i = 0; i < 8; i++) {
			const double angle = turn * i / 8 + 0.3, reach = 6 + 15 * age;
			p.fill(star(reach * std::cos(angle), reach * 0.7 * std::sin(angle), 4, 0.7, 2.8),
				   paper.light.faint(opacity));
		}
}

void blizzard(Painter& p, double age)
{
	const double high = swell(age), opacity = fading(age);
	p.fill(ellipse(0, 21, 30, 3), water.light.faint(0.7 * opacity));
	p.layer([&] {
		for (int i = 0; i < 9; i++) {
			const double x = (i - 4) * 6.8, height = (i % 2 ? 15 : 27) * high * (1 - std::abs(i - 4) * 0.09);
			// Each spike has its own origin on the ground, so the turn of -20 to 20 degrees fans
			// the tips out and leaves the feet in place.
			p.placed({.x = x, .y = 22, .turn = (i - 4) * 5.0}, [&] {
				p.solid(polygon({{-3, 0}, {-2, -height * 0.6}, {0, -height}, {2.2, -height * 0.5}, {3, 0}}),
						water, 1.2);
				p.fill(polygon({{-1.4, -1}, {0, -height * 0.9}, {0, -2}}), paper.light.faint(0.8));
			});
		}
	});
	for (int i = 0; i < 12; i++) {
		const double fall = std::fmod(i * 0.29 + age, 1.0);
		p.fill(star(28 * std::sin(i * 2.3) + 5 * fall, -22 + 38 * fall, 6, 0.5, i % 3 ? 1.7 : 2.6),
			   paper.light.faint(opacity));
	}
}

void galeCrescent(Painter& p, double age)
{
	const double opacity = fading(age), ahead = -2 + 14 * age;
	crescent(p, ahead - 9, 13 * swell(age), 4, leaf, 0.5 * opacity);
	crescent(p, ahead, 18 * swell(age), 7, leaf, opacity);
	for (int i = 0; i < 5; i++) {
		const double y = (i - 2) * 6.0;
		p.fill(limb({ahead - 4, y}, {ahead - 17 - 4 * (i % 2), y}, 1.4, 0.3),
			   leaf.light.faint(0.8 * opacity));
	}
}

void tornado(Painter& p, double age)
{
	constexpr int rings = 9;
	const double opacity = fading(age), wide = swell(age);
	p.fill(ellipse(0, 29, 14 * wide, 2.6), paper.dark.faint(0.6 * opacity));
	for (int i = 0; i < rings; i++) {
		const double y = 27 - i * 6.4, w = (5 + i * 2.3) * wide, x = 3.5 * std::sin(i * 0.8 + age * 8);
		const double from = 97.0 * i + age * 400;
		// The hole is moved up by 1.3, so the ring is thick in front and thin behind. Its width
		// stays above 0 because the smallest ring, at age 0, is 5 * 0.45 = 2.25 wide.
		const Shape loop = ellipse(x, y, w, 4.2) - ellipse(x, y - 1.3, w - 2.2, 2.5);
		p.fill(ellipse(x, y, w, 4), leaf.mid.faint(0.16 * opacity));
		p.fill(loop, (i % 2 ? jade : leaf).mid.faint(0.75 * opacity));
		p.fill(loop & sector(x, y, 40, from, from + 170), leaf.light.faint(opacity));
		p.fill(loop & sector(x, y, 40, from + 60, from + 120), paper.light.faint(opacity));
	}
	for (int i = 0; i < 9; i++) {
		const double angle = i * 0.8 + age * 8, y = 24 - i * 6.0;
		p.placed({.x = (9 + i * 1.8) * std::cos(angle), .y = y, .turn = 57 * angle},
				 [&] { p.solid(ellipse(0, 0, 2.6, 1.1), i % 3 ? leaf : gold, 0.5); });
	}
}

void poisonBubbles(Painter& p, double age)
{
	for (int i = 0; i < 5; i++) {
		// A bubble rises by 8 while its radius shrinks from 2.6 to 1.6, then starts over; steps of
		// 0.37 keep the bubbles out of step.
		const double rise = std::fmod(i * 0.37 + age * 0.8, 1.0);
		p.ball((i - 2) * 3.1, 4 - 8 * rise, 2.6 - rise, 2.6 - rise, i % 2 ? violet : leaf);
	}
}

void smallFlames(Painter& p, double age)
{
	for (int i = 0; i < 3; i++)
		tongue(p, (i - 1) * 5.2, 6, 8.5 + 3 * std::sin(i * 2 + age * 7), std::sin(i + age * 9), 1);
}

void circlingStars(Painter& p, double age)
{
	for (int i = 0; i < 4; i++) {
		const double angle = turn * (i + age * 0.75) / 4;
		// Largest at the lower edge of the flattened circle, where the sine is 1, so that star
		// looks nearest.
		const double size = 3.2 + std::sin(angle);
		p.solid(star(11 * std::cos(angle), 3.2 * std::sin(angle), 5, size * 0.45, size), gold, 0.8);
	}
}

void bindingRoots(Painter& p, double age)
{
	const double tight = 1 - 0.12 * std::sin(age * 3.14);
	// Each root starts on its own side, crosses over to the other and comes back past the middle,
	// so the two entwine.
	for (const double side : {-1.0, 1.0}) {
		p.solid(curve({{side * 15, 12},
					   {side * 11 * tight, 5},
					   {side * -6 * tight, 2},
					   {side * -9 * tight, -4},
					   {side * 2, -8}},
					  2.6),
				timber, 0.8);
		p.fill(ellipse(side * -9 * tight, -5, 2.4, 1.2), leaf.light);
	}
	p.solid(curve({{-12, 8}, {0, 10 * tight}, {12, 8}}, 2.4), timber, 0.8);
}

void crashingRocks(Painter& p, double age)
{
	const double opacity = fading(age), far = std::min(1.0, 0.3 + age);
	for (int i = 0; i < 7; i++)
		p.fill(circle((i - 3) * 8 * far, 15 - (i % 2) * 3, 7 * swell(age)), paper.dark.faint(0.55 * opacity));
	for (int i = 0; i < 8; i++) {
		const double x = (i - 3.5) * 7.5 * far, flight = age * 3.14;
		// Rocks near the middle fly highest, up to 19 above y 14, at about age 0.53. At age 1 they
		// are still on their way down.
		const double y = 14 - (20 - 2 * std::abs(i - 3.5)) * std::sin(flight * 0.8 + 0.25);
		p.placed({.x = x, .y = y, .turn = 70 * i + 200 * age}, [&] {
			const double r = i % 3 ? 3 : 4.6;
			p.solid(
				polygon({{-r, -r * 0.5}, {0, -r}, {r, -r * 0.3}, {r * 0.7, r * 0.8}, {-r * 0.6, r * 0.7}}),
				steel, 1);
		});
	}
	// The flash lasts for the first half only. The box cuts the star off below y 18.
	if (age < 0.5)
		p.fill(star(0, 12, 9, 5, 15 * swell(age)) & box(-30, -16, 60, 34), gold.light.faint(0.9 - age));
}

void sporeCloud(Painter& p, double age)
{
	for (int i = 0; i < 9; i++) {
		const double angle = turn * i / 9, reach = 6 + 8 * age;
		p.fill(circle(reach * std::cos(angle), reach * 0.7 * std::sin(angle), 5.5 * swell(age)),
			   (i % 2 ? violet.light : leaf.light).faint(0.55 * fading(age)));
	}
	for (int i = 0; i < 10; i++)
		p.fill(circle((5 + 12 * age) * std::cos(i * 2.4), (4 + 10 * age) * std::sin(i * 2.4), 0.9),
			   leaf.dark);
}

void web(Painter& p, double age)
{
	// Spreads from 40% at age 0 to its full 17 at age 0.5.
	const double reach = 17 * std::min(1.0, 0.4 + age * 1.2), opacity = fading(age);
	constexpr int threads = 8;
	// Thread 8 falls on thread 0 again after a full turn, which lets the loop below ask for i + 1
	// and close each ring.
	const auto at = [&](int i, double part) {
		return Point{reach * part * std::cos(turn * i / threads),
					 reach * part * std::sin(turn * i / threads)};
	};
	for (int i = 0; i < threads; i++) {
		p.fill(line({{0, 0}, at(i, 1)}, 1), paper.light.faint(opacity));
		for (const double part : {0.35, 0.65, 0.95})
			p.fill(line({at(i, part), at(i + 1, part)}, 0.8), paper.light.faint(0.85 * opacity));
	}
}

} // namespace art

/*
 * Draws the frames of six short animations in which a legless spirit appears, lifts its arm,
 * strikes and dissolves. drawGuardians turns each frame number into a time from 0 to 1, and the
 * poses are computed from that time alone, so no state passes from one frame to the next. A table
 * supplies colours, arm angles and a weapon function, which arm calls with the origin already in
 * the hand. drawGuardian paints from back to front and leaves scatter for last, because that
 * erases what has been painted.
 */
#include <algorithm>
#include <cmath>

#include "Drawings.h"

/** The spirits that stand by whoever uses the greatest skill of a class. They rise, strike and scatter. */
namespace art {

namespace {

constexpr int frames = 36, width = 132, height = 112;

struct Guardian {
	const char* folder;
	const Material &armour, &cloth, &light;
	void (*weapon)(Painter&, const Guardian&); // in its hand, pointing to the right
	// Zero points right and negative angles point up: -125 is up and backwards, 38 forwards and
	// down. `raised` has to stay below `struck`, since trace sweeps from the one to the other.
	double raised, struck;                     // degrees of the arm
	// Added to the picture's height while the ground stays at row 112, so 55 gives 167 rows.
	int below;                                 // rows below its ground
};

void sword(Painter& p, const Guardian& who)
{
	p.solid(polygon({{5, -3.5}, {47, -2.5}, {55, 0.5}, {47, 3}, {5, 3.5}}), steel, 1.6);
	p.fill(line({{7, 0}, {48, 0.3}}, 1), who.light.mid);
	p.solid(limb({-8, 0}, {4, 0}, 3.6, 3.6), ink, 0.9);
	p.solid(rounded(3, -8, 4, 16, 1.5), gold, 1);
}

void disc(Painter& p, const Guardian& who)
{
	p.solid(star(13, 0, 8, 10, 16.5, 10), who.light, 2);
	p.solid(ring(13, 0, 11, 4), gold, 1);
	p.fill(circle(13, 0, 5), who.cloth.edge.faint(0.6));
}

void kunai(Painter& p, const Guardian& who)
{
	// The offset also sets the angle: blades at -7, 0 and 7 spread by -14, 0 and 14 degrees.
	for (const double side : {-7.0, 0.0, 7.0})
		p.placed({.y = side, .turn = side * 2}, [&] {
			p.solid(polygon({{6, -1.5}, {13, -4}, {31, 0}, {13, 4}, {6, 1.5}}), water, 1.3);
			p.solid(limb({-3, 0}, {6, 0}, 2.4, 2.4), ink, 0.6);
			p.solid(ring(-5, 0, 3.2, 1.5), who.armour, 0.5);
		});
}

void bow(Painter& p, const Guardian& who)
{
	// The string bends at (-11, 0), where the shaft of the arrow begins; move both together.
	p.fill(line({{3, -31}, {-11, 0}, {3, 31}}, 0.8), paper.light);
	p.solid(curve({{2, -32}, {9, -19}, {5, 0}, {9, 19}, {2, 32}}, 4), gold, 1.1);
	p.solid(limb({5, -5}, {5, 5}, 5.5, 5.5), who.cloth, 1);
	p.solid(line({{-11, 0}, {27, 0}}, 1.6), timber, 0.5);
	p.solid(polygon({{25, -4}, {37, 0}, {25, 4}}), who.light, 1);
}

void saber(Painter& p, const Guardian& who)
{
	p.solid(blob({{4, -4}, {24, -7}, {42, -13}, {54, -15}, {47, -3}, {30, 5}, {4, 4}}), steel, 2.4);
	p.fill(curve({{8, 1}, {28, 1}, {46, -6}}, 1.4), who.light.light);
	p.solid(limb({-9, 0}, {4, 0}, 4, 4), who.cloth, 1);
	p.solid(circle(4, 0, 5.5), gold, 1.2);
}

void fan(Painter& p, const Guardian& who)
{
	const Shape leaf = sector(0, 0, 37, -58, 58) - circle(0, 0, 11);
	p.solid(leaf, paper, 2);
	p.fill((sector(0, 0, 35, -56, 56) - circle(0, 0, 26)), who.light.mid);
	p.fill((sector(0, 0, 27, -56, 56) - circle(0, 0, 24.5)), gold.mid);
	for (int i = -3; i <= 3; i++)
		p.placed({.turn = 17.0 * i}, [&] { p.solid(limb({0, 0}, {35, 0}, 1.8, 1.4), timber, 0.5); });
	p.ball(0, 0, 3, 3, gold);
}

constexpr Guardian guardians[] = {
	{"Level150Sword", steel, violet, water, sword, -125, 38, 55},
	{"Level150Tieu", gold, red, flame, disc, -150, 12, 0},
	{"Level150Kunai", steel, water, paper, kunai, -140, 5, 0},
	{"Level150Cung", paper, jade, water, bow, -24, -4, 0},
	{"Level150Dao", ink, violet, violet, saber, -135, 42, 0},
	{"Level150Quat", gold, jade, leaf, fan, -115, 20, 0},
};

/** From 0 to 1 while `time` runs from `begin` to `end`, slow at both. */
double between(double time, double begin, double end)
{
	// The clamp gives 0 before `begin` and 1 after `end`, so callers can combine phases without
	// testing the time. A quarter of the way yields 0.0625 * 2.5, about 0.16. The two limits must
	// differ, or this divides by zero.
	const double t = std::clamp((time - begin) / (end - begin), 0.0, 1.0);
	return t * t * (3 - 2 * t);
}

double armAt(const Guardian& who, double time)
{
	constexpr double atRest = 40;
	const double up = between(time, 0.12, 0.38), down = between(time, 0.4, 0.54),
				 back = between(time, 0.7, 0.9);
	const double raised = atRest + (who.raised - atRest) * up;
	// The phases don't overlap, so each term starts from where the one before it ended. For the
	// sword the angle goes from 40 to -125, then to 38 and back to 40.
	return raised + (who.struck - who.raised) * down + (atRest - who.struck) * back;
}

/** No legs: it grows out of a circle of light like smoke. */
void mist(Painter& p, const Guardian& who, double time)
{
	const double sway = 3 * std::sin(time * 12);
	p.fill(ellipse(0, -4, 34, 5), who.light.dark.faint(0.5));
	p.fill(ellipse(0, -4, 32, 4) - ellipse(0, -4.4, 27, 2.8), who.light.light);
	// Only points between waist and hem sway; the upper ones stand still to stay hidden behind the
	// trunk.
	p.solid(blob({{-13, -46},
				  {10, -46},
				  {13 + sway, -28},
				  {5 - sway, -15},
				  {10, -4},
				  {-3, -8},
				  {-14, -5},
				  {-9 - sway, -18},
				  {-15, -32}}),
			who.cloth, 4);
	for (const double x : {-5.0, 2.0})
		p.fill(curve({{x, -42}, {x + 2 + sway, -28}, {x - 1, -13}}, 1.5), who.cloth.light);
}

void trunk(Painter& p, const Guardian& who)
{
	p.solid(blob({{-14, -68}, {0, -72}, {14, -68}, {11, -54}, {9, -44}, {-10, -44}, {-12, -54}}), who.armour,
			3.5);
	p.fill(line({{-11, -58}, {0, -53}, {11, -58}}, 1.4), who.armour.edge);
	p.solid(star(1, -62, 4, 2, 5), who.light, 1);
	p.solid(rounded(-12, -48, 24, 5, 2), gold, 1.2);
}

/** A helmet with a crest; only the eyes shine out of it. */
void helmet(Painter& p, const Guardian& who, double time)
{
	p.placed({.x = 3, .y = -81}, [&] {
		const double wind = 2 * std::sin(time * 15);
		p.solid(blob({{-6, -8}, {-15, -10 + wind}, {-25, -3 - wind}, {-17, -3}, {-21, 5 + wind}, {-9, 2}}),
				who.light, 1.8);
		for (const double side : {-1.0, 1.0})
			p.solid(limb({side * 6, -8}, {side * 12 + 1, -15}, 4, 3) |
						limb({side * 12 + 1, -15}, {side * 10 + 2, -22}, 3, 0.6),
					gold, 1);
		// Painted after crest and horns to cover their roots, and before the face that lies on it.
		p.ball(0, -1, 11, 10.5, who.armour);
		p.fill(blob({{-4, -1}, {10.5, -2}, {9.5, 6}, {2, 9}, {-3, 5}}), ink.edge);
		for (const double x : {1.0, 7.0})
			p.fill(polygon({{x - 2.2, 0.3}, {x + 2, 1.6}, {x - 1.6, 3}}), who.light.light);
		p.solid(curve({{-9, -4}, {1, -6}, {10.5, -4}}, 3), gold, 0.9);
	});
}

void arm(Painter& p, const Guardian& who, Point shoulder, double degrees, bool isArmed)
{
	p.placed({.x = shoulder.x, .y = shoulder.y, .turn = degrees}, [&] {
		p.solid(limb({0, 0}, {20, 0}, 9, 7), who.cloth, 1.6);
		p.solid(limb({12, 0}, {20, 0}, 8, 8.5), who.armour, 1.4);
		// The weapon comes before the hand, which then closes over its grip.
		if (isArmed)
			p.placed({.x = 23}, [&] { who.weapon(p, who); });
		p.ball(23, 0, 4.2, 4.2, who.armour);
	});
	p.ball(shoulder.x, shoulder.y, 8, 7, who.armour);
	p.fill(curve({{shoulder.x - 6, shoulder.y + 2},
				  {shoulder.x, shoulder.y + 4},
				  {shoulder.x + 6, shoulder.y + 2}},
				 1.2),
		   gold.mid);
}

/** What the weapon leaves in the air while it comes down. */
void trace(Painter& p, const Guardian& who, double time)
{
	// The bow's arm moves by just 20 degrees, too little for a trace.
	if (time < 0.42 || time > 0.62 || who.struck - who.raised < 60)
		return;
	// The tail follows at most 95 degrees behind the arm and catches up with it between 0.52 and
	// 0.62. At 0.5 the sword's arm is near 6 degrees, so the trace begins near -89.
	const double to = armAt(who, time),
				 from = std::max(who.raised, to - 95 * (1 - between(time, 0.52, 0.62)));
	for (const auto& [outer, inner, colour] : {std::tuple{62.0, 40.0, who.light.mid.faint(0.5)},
											   {62.0, 52.0, who.light.light.faint(0.8)},
											   {62.0, 58.5, paper.light}})
		p.fill(sector(4, -62, outer, from, to) - circle(4, -62, inner), colour);
}

/** Comes out of sparks and goes back into them. `left`: 0 nothing, 1 all of it. */
void scatter(Painter& p, const Guardian& who, double left)
{
	if (left >= 1)
		return;
	constexpr int holes = 90;
	for (int i = 0; i < holes; i++) {
		// The remainders strew the holes without a random generator. Their places are the same in
		// every frame, so they grow or shrink instead of flickering.
		const double x = std::fmod(i * 37.7, 100) - 50, y = -std::fmod(i * 61.3, 110);
		p.erase(circle(x, y, (1 - left) * (7 + i % 4)));
	}
	// Painted after the erasing, or the holes would swallow the sparks.
	for (int i = 0; i < 26; i++) {
		const double x = std::fmod(i * 23.9, 70) - 35, y = -std::fmod(i * 47.1 + (1 - left) * 40, 104) - 4;
		p.fill(star(x, y, 4, 0.7, 1.2 + 2.4 * left), i % 3 ? who.light.light : paper.light);
	}
}

void drawGuardian(Painter& p, const Guardian& who, double time)
{
	const double lift = 2 * std::sin(time * 9),
				 lean = 9 * between(time, 0.4, 0.54) * (1 - between(time, 0.7, 0.9));
	mist(p, who, time);
	p.placed({.y = lift, .turn = lean}, [&] {
		arm(p, who, {-11, -64}, 70 - 25 * between(time, 0.4, 0.54), false);
		trunk(p, who);
		helmet(p, who, time);
		trace(p, who, time);
		arm(p, who, {8, -63}, armAt(who, time), true);
	});
	// The limits reach beyond 0 and 1 so that the first and last frames aren't empty: about 0.14
	// and 0.13 of the spirit are left there.
	scatter(p, who, std::min(between(time, -0.05, 0.16), 1 - between(time, 0.86, 1.04)));
}

} // namespace

void drawGuardians(const Output& output)
{
	for (const Guardian& who : guardians)
		for (int frame = 0; frame < frames; frame++) {
			const std::string number = (frame < 9 ? "0" : "") + std::to_string(frame + 1);
			PictureFolder(output.resourceFolder / who.folder)
				.scalable("frame_" + number, width, height + who.below, [&](Painter& p) {
					// The origin moves to the ground, hence the negative heights everywhere above.
					// Dividing by 36 - 1.0 keeps the fraction and lets the last frame reach
					// exactly 1.
					p.placed({.x = 58, .y = height, .scale = 0.86},
							 [&] { drawGuardian(p, who, frame / (frames - 1.0)); });
				});
		}
}

} // namespace art

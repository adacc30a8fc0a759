/*
 * Draws what a guardian throws at its target purely from the age it is given; nothing is stored,
 * so the same input gives the same picture. Guardian 0 has a sword cut and a burst of its own. The
 * others take a row of a table with times, shots, colours and two functions for what is special to
 * the class. Each shot's trail is worked out first and drawn with its head on top; the extras and
 * the burst at the target come last and cover them. All times are of the time line, not real
 * milliseconds.
 */
#include "features/renderers/ClassStrikes.h"

#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <optional>

#include "features/renderers/Shapes.h"
#include "shell/mGraphics.h"

namespace vestarn::ClassStrikes {

namespace {

struct Colours {
	int outer, middle, core;
};

/** One of the things that fly; places count from the caster's feet and the target, x forward. */
struct Shot {
	// Delays the whole course of this shot: with leaves at 190 and a lag of 34 it sets off at 224
	// and arrives 34 later as well.
	int lag;
	int x, y, targetY;
	int arc; // how far the middle of its way is lifted
	int radius;
};

/** Where a shot is just now, with the trail behind it. */
struct Trail {
	Point tail, head;
	float alpha;
	int dir;
};

using PaintHead = void (*)(mGraphics& g, const Trail& trail, int shot);
using PaintMore = void (*)(mGraphics& g, const Flight& flight, int age);

// The times must grow strictly from leaves to arrives to gone, as trailOf divides by both
// differences. A burst must last longer than the 36 it takes to grow, for the same reason.
struct Strike {
	Colours trail;
	int leaves, arrives, gone; // of the time line
	Shot shots[3];
	int count;
	PaintHead paintHead;
	PaintMore paintMore;
	struct {
		int from, to;
		int outer, core;
	} burst;
};

void setColour(mGraphics& g, int colour, double alpha) { g.setColor(colour, static_cast<float>(alpha)); }

void drawThickTrail(mGraphics& g, Point from, Point to, int radius, const Colours& colours, double alpha)
{
	// Thickness comes from 2 * reach + 1 lines shifted up and down, each layer drawn over the one
	// before. With a radius of 1 the middle layer covers the same lines as the outer one.
	const auto draw = [&](int reach, int colour, double strength) {
		setColour(g, colour, alpha * strength);
		for (int k = -reach; k <= reach; k++)
			g.drawLine(from.x, from.y + k, to.x, to.y + k);
	};
	draw(radius, colours.outer, 0.58);
	draw(1, colours.middle, 0.84);
	draw(0, colours.core, 1);
}

void drawGem(mGraphics& g, Point at, int radius, int outer, int core, double alpha)
{
	setColour(g, outer, alpha * 0.72);
	drawDiamond(g, at.x, at.y, radius);
	setColour(g, core, alpha);
	drawSpark(g, at.x - 1, at.y - 1, 3);
}

/** 0 to 1000, slow at both ends. */
int smoothStep(int value)
{
	const int v = std::clamp(value, 0, 1000);
	// The clamp keeps the product at 1000 * 1000 * 1000 at most, which still fits an int. 250
	// gives 62,500 * 2500 / 1,000,000 = 156, and 500 gives 500.
	return v * v * (3000 - 2 * v) / 1'000'000;
}

std::optional<Trail> trailOf(const Strike& strike, const Shot& shot, const Flight& flight, int age)
{
	constexpr int length = 250; // of the whole way in thousandths
	if (age < strike.leaves || age > strike.gone)
		return std::nullopt;
	const Point from{flight.casterX + flight.dir * shot.x, flight.casterY + shot.y};
	const Point to{flight.targetX, flight.targetY + shot.targetY};
	const auto at = [&](int way) {
		// A parabola that is 0 at both ends and -arc halfway: an arc of 25 gives -4 * 25 * 500 *
		// 500 / 1,000,000 = -25. Up is negative, so a shot with a negative arc sags instead.
		const int lift = -4 * shot.arc * way * (1000 - way) / 1'000'000;
		return Point{from.x + (to.x - from.x) * way / 1000, from.y + (to.y - from.y) * way / 1000 + lift};
	};
	// On the way the eased head draws a tail a quarter of the way behind it, held at the start
	// until there is room. At time 500 the head is at 500 and the tail at 250.
	if (age <= strike.arrives) {
		const int time = (age - strike.leaves) * 1000 / (strike.arrives - strike.leaves);
		const int way = smoothStep(time);
		return Trail{at(std::max(0, way - length)), at(way), 0.48f + 0.00052f * static_cast<float>(time),
					 flight.dir};
	}
	// Once arrived, the head stays on the target and the tail catches up from 750 to 1000, so the
	// trail closes while it fades from 1 to 0.15.
	const int time = (age - strike.arrives) * 1000 / (strike.gone - strike.arrives);
	return Trail{at(1000 - length + time / 4), at(1000), 1 - 0.00085f * static_cast<float>(time), flight.dir};
}

/** A cross that bursts out of the target and shrinks again. */
void drawBurst(mGraphics& g, const Flight& flight, int size, int outer, double outerAlpha, int core,
			   double alpha)
{
	const int x = flight.targetX, y = flight.targetY;
	setColour(g, outer, alpha * outerAlpha);
	drawPath(g, x, y, {{-size, -size}, {size, size}});
	drawPath(g, x, y, {{size, -size}, {-size, size}});
	setColour(g, core, alpha);
	drawPath(g, x, y, {{-size, 0}, {size, 0}});
	drawPath(g, x, y, {{0, -size}, {0, size}});
	drawSpark(g, x - 2, y - 2, 5);
}

void paintBurst(mGraphics& g, const Strike& strike, const Flight& flight, int age)
{
	constexpr int grows = 36;
	const auto& [from, to, outer, core] = strike.burst;
	const int time = age - from;
	if (time < 0 || age > to)
		return;
	// The size grows from 5 to 26, then shrinks to 9 over the time that is left. Both branches
	// meet at 26 with an alpha close to 1, so the change does not jump.
	if (time <= grows)
		return drawBurst(g, flight, time * 21 / grows + 5, outer, 0.64, core, 0.7 + 0.008 * time);
	const int fading = (time - grows) * 1000 / (to - from - grows);
	drawBurst(g, flight, 26 - 17 * fading / 1000, outer, 0.64, core, 1 - 0.00082 * fading);
}

// What each class throws.

void fireDisc(mGraphics& g, const Trail& trail, int shot)
{
	const auto [x, y] = trail.head;
	// The middle shot of the three has a radius of 5, the two beside it 6.
	drawGem(g, trail.head, std::abs(shot - 1) + 5, 0xFF7A00, 0xFFF2B0, trail.alpha);
	setColour(g, 0xFFF7CF, trail.alpha);
	drawPath(g, x, y, {{-5 * trail.dir, -3}, {5 * trail.dir, 3}});
}

void iceKunai(mGraphics& g, const Trail& trail, int)
{
	drawGem(g, trail.head, 5, 0x258EE0, 0xE8FFFF, trail.alpha);
	setColour(g, 0xDFFFFF, trail.alpha);
	drawPath(g, trail.head.x, trail.head.y, {{-8 * trail.dir, 0}, {3 * trail.dir, 0}});
}

void arrowHead(mGraphics& g, const Trail& trail, int)
{
	constexpr int size = 9;
	setColour(g, 0xEFFFFF, trail.alpha);
	drawPath(g, trail.head.x, trail.head.y,
			 {{-trail.dir * size, -size / 2}, {0, 0}, {-trail.dir * size, size / 2}});
}

void gust(mGraphics& g, const Trail& trail, int)
{
	const auto& [tail, head, alpha, dir] = trail;
	// Gems at each quarter of the trail with radii from 3 to 6, so the gust swells toward its
	// head.
	for (int n = 1; n <= 4; n++)
		drawGem(g, {tail.x + (head.x - tail.x) * n / 4, tail.y + (head.y - tail.y) * n / 4}, n + 2, 0x158B70,
				0x93FFE2, alpha);
}

void arrowRain(mGraphics& g, const Flight& flight, int age)
{
	constexpr int begins = 500, falls = 155, lasts = 235;
	for (int k = 0; k < 5; k++) {
		// The middle arrow falls first; the others start 16 later and 4 pixels higher for each
		// place they are away from it.
		const int side = std::abs(k - 2), time = age - begins - 16 * side;
		if (time < 0 || time > lasts)
			continue;
		const int way = smoothStep(std::min(1000, time * 1000 / falls));
		// The arrows draw together as they fall: they start 13 apart, and the drift of 14 - 7 * k
		// leaves them 6 apart, from -12 to 12 around the target. Its part with dir takes back the
		// 10 pixels by which they start behind.
		const int drift = (10 * flight.dir + 14 - 7 * k) * way / 1000;
		const int y = flight.targetY - 72 - 4 * side + way * (72 + 4 * side) / 1000;
		const int x = flight.targetX + 13 * k - 10 * flight.dir - 26 + drift;
		// Fades only after landing, when the arrow no longer moves: 80 later it is at 0.92 - 0.84
		// = 0.08.
		setColour(g, 0xD9FCFF, 0.92 - 0.0105 * std::max(0, time - falls));
		drawPath(g, x, y, {{3 * flight.dir, -12}, {0, 0}});
		drawPath(g, x, y, {{-3, -5}, {0, 0}, {3, -5}});
	}
}

void thunder(mGraphics& g, const Flight& flight, int age)
{
	constexpr int begins = 515, ends = 745;
	if (age < begins || age > ends)
		return;
	// Divided by 300 though it shows for only 230, so the bolt is still at about 0.23 when it goes
	// out.
	const double alpha = 1 - (age - begins) / 300.0;
	setColour(g, 0xAE78FF, alpha * 0.78);
	drawPath(g, flight.targetX, flight.targetY, {{-4, -75}, {7, -55}, {-6, -33}, {3, -14}, {0, 4}});
	setColour(g, 0xFFFFFF, alpha);
	drawPath(g, flight.targetX, flight.targetY, {{0, -72}, {0, 5}});
}

// These two fill places in the table, so that paint can call both functions without asking whether
// there is one.
void nothingMore(mGraphics&, const Flight&, int) {}
void noHead(mGraphics&, const Trail&, int) {}

// One row for each guardian from 1 to 5, found by guardian - 1, so the order of the rows has to
// follow that of the guardians.
constexpr Strike strikes[] = {
	{{0x8B1E10, 0xFF6A00, 0xFFF0A0},
	 210,
	 537,
	 735,
	 {{18, 24, -63, -2, -15, 2}, {0, 24, -52, 0, 0, 2}, {18, 24, -41, 2, 15, 2}},
	 3,
	 fireDisc,
	 nothingMore,
	 {530, 770, 0xB52A12, 0xFFD15A}},
	{{0x164A9C, 0x48CFFF, 0xF0FFFF},
	 190,
	 492,
	 690,
	 {{0, 23, -58, -2, 12, 1}, {34, 23, -47, 0, 0, 1}, {68, 23, -36, 2, -12, 1}},
	 3,
	 iceKunai,
	 nothingMore,
	 {540, 775, 0x3159B8, 0xBFFFFF}},
	{{0x2675B8, 0x7FE8FF, 0xFFFFFF},
	 300,
	 590,
	 720,
	 {{0, 27, -61, 0, 25, 2}},
	 1,
	 arrowHead,
	 arrowRain,
	 {585, 790, 0x397FC5, 0xE0FFFF}},
	{{0x28105C, 0x7B34E8, 0xEEF0FF},
	 220,
	 511,
	 700,
	 {{0, 30, -55, 0, 18, 4}, {34, 30, -47, 3, -12, 2}},
	 2,
	 noHead,
	 thunder,
	 {515, 755, 0x5B21B3, 0xD7C8FF}},
	{{0x126D5A, 0x34D5AE, 0xC6FFF1},
	 225,
	 558,
	 760,
	 {{0, 24, -49, 0, 23, 1}, {32, 24, -41, 0, -23, 1}},
	 2,
	 gust,
	 nothingMore,
	 {565, 795, 0x6E2CB6, 0x73FFD5}},
};

/** The sword's cut runs to the target, and its tail after it. */
void paintSlash(mGraphics& g, const Flight& flight, int age)
{
	constexpr int begins = 180, arrives = 390, ends = 680;
	constexpr Colours colours{0x5426A8, 0x78D8FF, 0xFFFFFF};
	if (age < begins || age > ends)
		return;
	const Point from{flight.casterX + 26 * flight.dir, flight.casterY - 58};
	const Point to{flight.targetX, flight.targetY};
	// Until it arrives, the cut reaches from its start to the moving point, and after that from
	// the moving point to the target. The alpha is 0.9 on both sides of the change, so it does not
	// flicker there.
	const bool isOnItsWay = age <= arrives;
	const int way =
		isOnItsWay ? (age - begins) * 100 / (arrives - begins) : (age - arrives) * 100 / (ends - arrives);
	const Point middle{from.x + (to.x - from.x) * way / 100, from.y + (to.y - from.y) * way / 100};
	const Point start = isOnItsWay ? from : middle;
	const double alpha = isOnItsWay ? 0.48 + 0.0042 * way : 0.9 - 0.0065 * way;
	drawThickTrail(g, start, isOnItsWay ? middle : to, 3, colours, alpha);
	setColour(g, 0xD8B35B, alpha * 0.9);
	drawPath(g, start.x, start.y, {{-4, -3}, {4, 3}});
}

void paintSwordBurst(mGraphics& g, const Flight& flight, int age)
{
	constexpr int begins = 350, grown = 378, ends = 660;
	if (age < begins || age > ends)
		return;
	// Below zero while the burst still grows, when it is not used. The burst starts at 350, before
	// the cut arrives at 390, grows from 5 to 23 by 378 and shrinks to 8 at the end.
	const int fading = (age * 100 - grown * 100) / (ends - grown);
	const bool grows = age <= grown;
	drawBurst(g, flight, grows ? (age - begins) * 18 / (grown - begins) + 5 : 23 - 15 * fading / 100,
			  0x6E35D4, 0.62, 0xD6F7FF, grows ? 0.72 + 0.01 * (age - begins) : 1 - 0.0075 * fading);
}

} // namespace

void paint(mGraphics& g, int guardian, const Flight& flight, int age)
{
	if (guardian == 0) {
		paintSlash(g, flight, age);
		return paintSwordBurst(g, flight, age);
	}
	const Strike& strike = strikes[guardian - 1];
	for (int i = 0; i < strike.count; i++) {
		const Shot& shot = strike.shots[i];
		if (const auto trail = trailOf(strike, shot, flight, age - shot.lag)) {
			drawThickTrail(g, trail->tail, trail->head, shot.radius, strike.trail, trail->alpha);
			strike.paintHead(g, *trail, i);
		}
	}
	strike.paintMore(g, flight, age);
	paintBurst(g, strike, flight, age);
}

} // namespace vestarn::ClassStrikes

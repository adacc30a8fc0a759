/*
 * Draws ten beasts from one shared body plan and writes four pictures of each: a large angry
 * apparition, a projectile, an impact and a sheet of walking frames. The level from 0 to 9 runs
 * through everything: it picks the row of the table, the number of tails and the file names. Each
 * beast is painted back to front around its feet at (0, 0), with y growing downwards, and the
 * callers place, scale or mirror it. Movement depends only on a phase in which 1 is a full cycle,
 * so frames close into a loop.
 */
#include <cmath>

#include "Drawings.h"

/** Ten beasts with one to ten tails: they follow their holders, tower over them, and strike from the sky. */
namespace art {

namespace {

constexpr double turn = 6.2831853;

enum class Head { Badger, Cat, Turtle, Ape, Horse, Slug, Beetle, Ox, Fox, Elder };

// Holds references, so the materials must outlive the table.
struct Beast {
	int follower; // its number among the monsters
	Head head;
	const Material &fur, &belly, &marks;
};

// The position is the level, and the level plus one the number of tails. Moving a row also changes
// its file names and who gets the special cases for levels 0 and 9.
constexpr Beast beasts[] = {
	{247, Head::Badger, gold, paper, timber}, {248, Head::Cat, water, paper, violet},
	{249, Head::Turtle, jade, leaf, steel},   {250, Head::Ape, red, skin, gold},
	{251, Head::Horse, paper, paper, violet}, {252, Head::Slug, steel, water, jade},
	{253, Head::Beetle, leaf, gold, jade},    {254, Head::Ox, violet, skin, water},
	{255, Head::Fox, flame, paper, red},      {237, Head::Elder, ink, violet, red},
};

/** They fan out behind it, and each sways a little later than the one below. */
void tails(Painter& p, const Beast& beast, int count, double phase)
{
	// Counts down so that the lowest tail, i = 0, is painted last and lies in front.
	for (int i = count - 1; i >= 0; i--) {
		// A single tail has no range to spread over, and the formula would divide by zero.
		const double spread = count == 1 ? 0.45 : i / (count - 1.0);
		const double sway = 1.6 * std::sin(turn * phase + i * 0.8), length = 17 + 2 * std::sin(i * 2.0);
		// From 0.53 of a turn, almost straight back, to 0.77, upright and a little forward.
		const double angle = turn * (0.53 + 0.24 * spread);
		const Point root{-6, -8},
			tip{root.x + length * std::cos(angle) + sway, root.y + length * std::sin(angle) + sway};
		// The bend sits 0.35 radians off the line to the tip and does not sway, so only the outer
		// half of a tail swings.
		const Point middle{root.x + length * 0.55 * std::cos(angle - 0.35),
						   root.y + length * 0.55 * std::sin(angle - 0.35)};
		// More than six tails are drawn thinner, to stay apart in the same fan.
		const double thick = count > 6 ? 3.4 : 4.6;
		p.solid(limb(root, middle, thick * 0.8, thick) | limb(middle, tip, thick, 0.6), beast.fur, 1);
		// The coloured end starts two thirds of the way from the bend to the tip.
		p.fill(limb({(middle.x + 2 * tip.x) / 3, (middle.y + 2 * tip.y) / 3}, tip, thick * 0.4, 0.5),
			   beast.marks.light);
	}
}

void legs(Painter& p, const Material& fur, double phase)
{
	const double step = 1.8 * std::sin(turn * phase);
	// Point serves here as a pair of place and swing. The first and third leg move together
	// against the other two; at phase 0.25 the first foot is 1.8 ahead and the second 1.8 behind.
	for (const auto& [x, swing] : {Point{-6, step}, {-2, -step}, {4, step}, {8, -step}})
		p.solid(limb({x, -6}, {x + swing, -1.3}, 3.8, 3), fur, 0.8);
}

void eyes(Painter& p, double x, double y, bool isAngry)
{
	// The second eye lies 4.6 to the right. The brows slope towards each other, low in the middle,
	// which makes the frown.
	for (const double dx : {0.0, 4.6}) {
		p.fill(ellipse(x + dx, y, 1.2, 1.6), isAngry ? red.mid : ink.edge);
		p.fill(circle(x + dx - 0.35, y - 0.6, 0.5), paper.light);
		if (isAngry)
			p.fill(
				line({{x + dx - 1.8, y - (dx == 0 ? 2.8 : 1.4)}, {x + dx + 1.6, y - (dx == 0 ? 1.4 : 2.8)}},
					 0.9),
				ink.edge);
	}
}

void ears(Painter& p, const Material& m, double height, double lean)
{
	// Both sides are set around x = 1, the middle of the head. A positive lean spreads the tips
	// outwards, a negative one draws them together.
	for (const double side : {-1.0, 1.0}) {
		const double x = 1 + side * 4.6;
		p.solid(polygon({{x - 2.6, -4.5}, {x + side * lean, -6.5 - height}, {x + 2.6, -4.5}}), m, 0.9);
	}
}

void horns(Painter& p, const Material& m, double reach)
{
	// Both pieces are joined into one shape before painting, so that no outline crosses the bend.
	for (const double side : {-1.0, 1.0})
		p.solid(limb({1 + side * 5, -5}, {1 + side * (7 + reach), -8}, 3, 2.4) |
					limb({1 + side * (7 + reach), -8}, {1 + side * (6 + reach), -12.5}, 2.4, 0.6),
				m, 0.8);
}

/** What tells one from another, its middle at (0, 0). */
void face(Painter& p, const Beast& beast, bool isAngry)
{
	const auto& [follower, head, fur, belly, marks] = beast;
	// Painted before the head, which then covers the roots of ears, horns and stalks.
	switch (head) {
	case Head::Badger:
	case Head::Ape:
		for (const double x : {-5.5, 7.5})
			p.ball(x, -4.5, 2.7, 2.7, fur);
		break;
	case Head::Cat: ears(p, fur, 4.5, 0.8); break;
	case Head::Fox: ears(p, fur, 7, 2); break;
	case Head::Horse: ears(p, fur, 5, -0.5); break;
	case Head::Ox: horns(p, gold, 1.5); break;
	case Head::Elder: horns(p, marks, 2.5); break;
	case Head::Slug:
		for (const double x : {-2.5, 4.5}) {
			p.solid(line({{x, -4}, {x + 0.8, -10.5}}, 1.6), fur, 0.5);
			p.ball(x + 0.8, -11, 1.7, 1.7, marks);
		}
		break;
	case Head::Beetle: p.solid(curve({{2, -5}, {4, -11}, {9, -12.5}}, 2.4), marks, 0.8); break;
	case Head::Turtle: break;
	}
	p.ball(1, 0, 8.2, 7.4, fur);
	p.fill(ellipse(4.4, 3, 4.6, 3.2), belly.light);
	p.fill(ellipse(7.2, 1.4, 1.3, 0.9), ink.edge);
	// This one has a single ringed eye in place of the pair, and it looks the same whether angry
	// or not.
	if (head == Head::Elder) {
		p.solid(circle(3, -1.6, 3.9), red, 0.9);
		for (const double r : {2.8, 1.6})
			p.fill(ring(3, -1.6, r, 0.7), red.edge);
		p.fill(circle(3, -1.6, 0.7), ink.edge);
	} else {
		eyes(p, 1.2, -1.4, isAngry);
	}
	if (head == Head::Badger || head == Head::Cat || head == Head::Fox)
		for (const double y : {-0.4, 1.6})
			p.fill(line({{-6.4, y + 0.6}, {-3, y}}, 1), marks.mid);
	// Comes after the head, so the horn stands in front of the brow instead of being covered like
	// the ears.
	if (head == Head::Horse)
		p.solid(limb({2.5, -6}, {5, -14}, 2.6, 0.5), gold, 0.7);
	p.fill(curve({{3, 4.2}, {5.4, 5}, {8, 3.8}}, isAngry ? 1.4 : 0.7), ink.edge);
	// The teeth hang from the mouth line at y = 4 and so are painted after it.
	if (isAngry)
		for (const double x : {4.0, 6.6})
			p.fill(polygon({{x - 0.8, 4}, {x + 0.8, 4}, {x, 6.4}}), paper.light);
}

/** Stands on (0, 0) and looks to the right. */
void drawBeast(Painter& p, int level, double phase, bool isAngry)
{
	const Beast& beast = beasts[level];
	// Lifts body, head and back stripes by up to 0.5 while the feet stay on the ground.
	const double breath = 0.5 * std::sin(turn * phase);
	tails(p, beast, level + 1, phase);
	// This body rests on a broad foot, so there are no legs to swing.
	if (beast.head == Head::Slug)
		p.solid(blob({{-12, -1}, {-8, -6}, {6, -6}, {12, -1}}), beast.fur, 1.2);
	else
		legs(p, beast.fur, phase);
	p.solid(ellipse(0, -8 + breath, 9.5, 6.2), beast.fur, 2);
	// What lies on the back goes over the body but under the head. Beasts without a shell or wings
	// get two stripes.
	if (beast.head == Head::Turtle) {
		p.solid(blob({{-10.5, -8}, {-7, -15}, {0, -17}, {6, -14}, {8.5, -8}, {0, -6}}), beast.marks, 2);
		for (const double x : {-5.0, 0.0, 4.5})
			p.fill(polygon({{x - 2, -11}, {x, -13.5}, {x + 2, -11}, {x, -8.8}}), beast.marks.edge);
	} else if (beast.head == Head::Beetle) {
		for (const double lift : {0.0, 4.0})
			p.solid(limb({-1, -12}, {-12, -17 - lift + 3 * breath}, 3, 5), water, 1);
	} else {
		for (const double x : {-5.0, -1.5})
			p.fill(curve({{x, -13.4 + breath}, {x - 0.8, -11}, {x, -9}}, 1.2), beast.marks.mid);
	}
	// The face is drawn around its own middle, so it is moved to the neck here and rises with the
	// breath.
	p.placed({.x = 8, .y = -15.5 + breath}, [&] { face(p, beast, isAngry); });
}

/** Light of its own colour around it, as large as a house. */
void apparition(Painter& p, int level)
{
	// Fitted to the 176 by 150 canvas chosen in drawTailedBeasts: the feet stand 4 above its lower
	// edge. The phase is fixed, as this is a still picture.
	p.placed({.x = 97, .y = 146, .scale = 3.75}, [&] { drawBeast(p, level, 0.2, true); });
	// The fur of the tenth beast is ink, so its light is taken from red instead.
	p.glow(beasts[level].head == Head::Elder ? red.mid : beasts[level].fur.light, 2.5);
}

void projectile(Painter& p, int level)
{
	const Beast& beast = beasts[level];
	const Material& fire = beast.head == Head::Elder ? red : beast.fur;
	p.placed({.x = 24, .y = 46}, [&] {
		for (int i = 0; i < 7; i++) {
			// Heights vary between 17 and 35 by a sine of flame and level, not by chance, so each
			// run draws the same fire.
			const double x = -12 + 4 * i, height = 26 + 9 * std::sin(i * 2.2 + level);
			p.fill(limb({x * 0.9, -2}, {x * 0.45, -height}, 8, 0.8), fire.dark.faint(0.6));
			p.fill(limb({x * 0.6, -2}, {x * 0.3, -height * 0.75}, 6, 0.6), fire.mid.faint(0.8));
		}
		// Painted after the flames, so that the ball hides where they begin.
		p.ball(0, 0, 14, 14, level == 0 ? timber : fire);
		p.fill(ring(0, 0, 12, 2), fire.light.faint(0.7));
		// The division drops the remainder: levels 0 and 1 both give 3, level 9 gives 7.
		p.solid(star(0, 0, 3 + level / 2, 3, 8, 20.0 * level), beast.marks, 1.2);
		p.fill(circle(-4, -5, 2.2), paper.light.faint(0.8));
	});
}

void impact(Painter& p, int level)
{
	const Beast& beast = beasts[level];
	const Material& fire = beast.head == Head::Elder ? red : beast.fur;
	p.placed({.x = 60, .y = 50}, [&] {
		p.fill(ellipse(0, 0, 58, 9), fire.edge.faint(0.45));
		p.fill(ellipse(0, 0, 56, 8) - ellipse(0, -1, 48, 5.5), fire.light);
		// Longest and darkest first, so each shorter, brighter burst stays visible on top.
		for (const auto& [reach, width, colour] : {std::tuple{46.0, 13.0, fire.dark},
												   {38.0, 10.0, fire.mid},
												   {28.0, 7.0, fire.light},
												   {18.0, 5.0, paper.light}})
			for (int i = 0; i < 9; i++) {
				// Nine rays fan over the upper half, from 190 to 350 degrees, every second one
				// shortened. The middle ray, i = 4, points straight up and reaches 46 of the 50
				// above the origin.
				const double angle = turn * (0.5 + (i + 0.5) / 18), length = reach * (i % 2 ? 0.78 : 1);
				p.fill(limb({0, 0}, {length * 1.1 * std::cos(angle), length * std::sin(angle)}, width, 0.8),
					   colour);
			}
		for (int i = 0; i < 9; i++) {
			// Offset from the rays by 0.3 of their spacing, at distances of 40, 45 and 50 in turn.
			const double angle = turn * (0.5 + (i + 0.2) / 18), r = 40 + i % 3 * 5;
			p.solid(star(r * 1.15 * std::cos(angle), r * std::sin(angle) * 0.95, 4, 1.2, 3), beast.marks,
					0.7);
		}
	});
}

/** Eight pictures of a step, in rows; on the sheet they look to the left, as the client expects. */
void followerSheet(Painter& p, int level, int width, int height, int columns)
{
	constexpr int frames = 8;
	// Mirroring puts the tails on the right, so the beast is moved left to give them room. At
	// width 84 the scale is about 1.83 and the shift about 6.4.
	const double scale = width / 46.0, behind = 3.5 * scale; // the tails reach out further than the head
	for (int frame = 0; frame < frames; frame++) {
		const double left = width * (frame % columns), top = height * (frame / columns);
		// Cuts off what reaches past the frame, which would otherwise show up in the neighbouring
		// one.
		p.inside(box(left, top, width, height), [&] {
			p.placed(
				{.x = left + width / 2.0 - behind, .y = top + height, .scale = scale, .isMirrored = true},
				[&] { drawBeast(p, level, frame / double(frames), false); });
		});
	}
}

} // namespace

void drawTailedBeasts(const Output& output)
{
	const PictureFolder folder(output.resourceFolder / "JinchurikiChakra");
	for (int level = 0; level < 10; level++) {
		// One digit follows the 0, which is enough for levels up to 9.
		const std::string name = "jin_0" + std::to_string(level);
		folder.scalable(level == 0 ? "shukaku_chakra_v1" : name + "_apparition", 176, 150,
						[&](Painter& p) { apparition(p, level); });
		folder.scalable(level == 0 ? "shukaku_sand_meteor_v1" : name + "_projectile", 48, 64,
						[&](Painter& p) { projectile(p, level); });
		folder.scalable(level == 0 ? "shukaku_sand_impact_v1" : name + "_impact", 120, 62,
						[&](Painter& p) { impact(p, level); });

		const bool isGreat = level == 9; // the client shows that one smaller
		// Columns times rows must hold the 8 frames: 4 by 2 fits exactly, 3 by 3 leaves the last
		// cell empty.
		const int width = isGreat ? 84 : 46, height = isGreat ? 72 : 36, columns = isGreat ? 3 : 4;
		output.monsters.picture(std::to_string(beasts[level].follower) + "-0", width * columns,
								height * (isGreat ? 3 : 2),
								[&](Painter& p) { followerSheet(p, level, width, height, columns); });
	}
}

} // namespace art

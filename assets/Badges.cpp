/*
 * Draws title and reputation badges for the levels 0 to 9 and VIP plates for 1 to 3. drawBadges
 * loops over levels and animation frames and passes them to the drawing functions, which choose
 * materials by level and add ornaments from certain levels on. Parts are painted from back to
 * front, and bothSides mirrors what is drawn for one side. Nothing is kept between calls.
 */
#include <cmath>

#include "Drawings.h"

/** Titles over heads, ranks of reputation, VIP plates. */
namespace art {

namespace {

// Indexed by level, like titleStones below; both need an entry for each level from 0 to 9.
constexpr const Material* titleMetals[] = {&timber, &steel, &leaf,  &jade, &water,
										   &violet, &red,   &flame, &gold, &gold};
constexpr const Material* titleStones[] = {&leaf, &water, &gold,  &paper, &violet,
										   &gold, &gold,  &paper, &red,   &violet};

double radians(double degrees) { return degrees * 3.14159265 / 180; }

/** A twinkle of four rays. */
void twinkle(Painter& p, double x, double y, double size)
{
	if (size > 0)
		p.fill(star(x, y, 4, size * 0.25, size), paper.light);
}

/** Both sides of a badge around x 0. */
void bothSides(Painter& p, const std::function<void()>& draw)
{
	// draw runs twice, mirrored and then as written, so it must be laid out around x 0 and leave
	// alone whatever it reads.
	p.placed({.isMirrored = true}, draw);
	draw();
}

/** Feathers that spread out to the right. */
void wing(Painter& p, const Material& m, int feathers, double lift)
{
	// From the highest and shortest feather to the lowest and longest, which ends up on top. Each
	// step turns 17 degrees further up; lift raises them all together.
	for (int i = feathers - 1; i >= 0; i--) {
		const double angle = radians(-6 - 17.0 * i - lift), length = 26 - 2.6 * i;
		const Point root{8, 2}, tip{8 + std::cos(angle) * length * 0.84, 3 + std::sin(angle) * length * 0.62};
		p.solid(limb(root, tip, 5.5, 2), m, 1.1);
	}
}

/** One more ornament for every few levels; `glow` grows and shrinks from 0 to 3. */
void titleBadge(Painter& p, int level, int glow)
{
	const Material &metal = *titleMetals[level], &stone = *titleStones[level];
	p.placed({.x = 32, .y = 17}, [&] {
		if (level >= 8)
			for (int i = 0; i < 12; i++) {
				const double angle = radians(30.0 * i + 15), reach = (i % 2 ? 13 : 15) + glow * 0.5;
				p.fill(limb({0, 0}, {std::cos(angle) * reach * 1.2, std::sin(angle) * reach}, 5, 0.6),
					   (level == 9 ? violet : flame).light.faint(0.45 + 0.1 * glow));
			}
		// Wings get 2 + level / 3 feathers: 2 at level 2, 3 from level 3, 4 from level 6 and 5 at
		// level 9. Below level 2 there are ribbons instead.
		if (level >= 2)
			bothSides(p, [&] { wing(p, level >= 5 ? paper : metal, 2 + level / 3, glow * 1.5); });
		else
			bothSides(p, [&] { p.solid(polygon({{6, -2}, {24, -3}, {20, 2}, {24, 7}, {6, 7}}), red, 1.2); });
		if (level >= 4)
			bothSides(p, [&] {
				p.solid(polygon({{5, 6}, {19, 7}, {16, 10}, {18.5, 13}, {4, 11}}), level == 6 ? violet : red,
						1.2);
			});
		p.solid(blob({{-12, -6}, {0, -9.5}, {12, -6}, {13, 2}, {7, 9}, {0, 12.5}, {-7, 9}, {-13, 2}}), metal,
				2);
		p.fill(blob({{-8.5, -4}, {0, -6.5}, {8.5, -4}, {9, 2}, {5, 6.5}, {0, 9}, {-5, 6.5}, {-9, 2}}),
			   metal.edge);
		const Shape gem =
			polygon({{0, -5.5 - glow * 0.2}, {6, -0.5}, {3.5, 5}, {0, 7.5}, {-3.5, 5}, {-6, -0.5}});
		p.solid(gem, stone, 1.5);
		p.fill(polygon({{0, -5}, {-5, -0.5}, {0, 1}}), stone.light);
		if (glow >= 2)
			p.fill(polygon({{0, -5}, {5, -0.5}, {0, 1}}), paper.light.faint(0.3 * glow));
		if (level >= 6) {
			const double top = -15.5;
			p.solid(polygon({{-8, -8},
							 {-9, top + 2},
							 {-4.5, top + 4.5},
							 {0, top - 1},
							 {4.5, top + 4.5},
							 {9, top + 2},
							 {8, -8}}),
					gold, 1.3);
			for (const double x : {-5.0, 0.0, 5.0})
				p.fill(circle(x, -9.7, 1), x == 0 ? red.mid : water.mid);
		}
		// One to five stars, counted anew from level 5. Subtracting half of the last index centres
		// them: at level 2 they stand at -6, 0 and 6.
		for (int i = 0; i <= level % 5; i++)
			p.solid(star((i - level % 5 / 2.0) * 6, 10, 5, 1.3, 2.9), gold, 0.6);
	});
	// A gleam that runs over the metal.
	const Point gleams[] = {{20, 12}, {27, 9}, {39, 11}, {45, 20}};
	// Here glow is an index into the four gleams, so it must stay from 0 to 3. The second twinkle
	// mirrors the x and so runs the other way.
	twinkle(p, gleams[glow].x, gleams[glow].y, 3 + 0.7 * (level >= 5));
	if (level >= 3)
		twinkle(p, 64 - gleams[glow].x, 27 - gleams[glow].y * 0.6, 2.2);
}

constexpr const Material* reputationMetals[] = {&ink,    &timber, &steel, &jade,  &water,
												&violet, &red,    &flame, &paper, &gold};

void reputationBadge(Painter& p, int level)
{
	const Material& m = *reputationMetals[level];
	p.placed({.x = 16, .y = 7.5}, [&] {
		bothSides(p, [&] {
			// Gives level / 3 + 1 spikes to a side, from 1 up to 4; the lowest is drawn last, over
			// the others.
			for (int i = level / 3; i >= 0; i--)
				p.solid(limb({3, 1}, {13.5 - 1.5 * i, 0.5 - 2.2 * i}, 3.4, 1.2), level >= 6 ? gold : m, 0.8);
		});
		p.solid(polygon({{-5, -5.5}, {0, -6.8}, {5, -5.5}, {4.5, 2}, {0, 7}, {-4.5, 2}}), m, 1.2);
		p.solid(star(0, -0.5, level >= 8 ? 8 : 5, 1.5, 3.6), level == 9 ? red : gold, 0.7);
	});
}

/** Three letters cut into a plate. */
void vipBadge(Painter& p, int level)
{
	const Material& plate = level == 1 ? steel : level == 2 ? gold : red;
	const Material& rim = level == 3 ? gold : plate;
	p.solid(polygon({{1, 9}, {5, 2}, {49, 2}, {53, 9}, {49, 16}, {5, 16}}), rim, 1.4);
	p.fill(polygon({{4, 9}, {7, 4}, {47, 4}, {50, 9}, {47, 14}, {7, 14}}), plate.dark);
	// Hides the material ink for the rest of the function.
	const Colour ink = level == 3 ? gold.light : paper.light;
	const auto letters = [&](double down, Colour colour) {
		p.fill(line({{14, 5.5 + down}, {17.5, 12 + down}, {21, 5.5 + down}}, 2), colour);
		p.fill(line({{26, 5.5 + down}, {26, 12 + down}}, 2), colour);
		p.fill(line({{32, 12 + down},
					 {32, 5.5 + down},
					 {37, 5.5 + down},
					 {38, 7.3 + down},
					 {37, 9 + down},
					 {32, 9 + down}},
					1.8),
			   colour);
	};
	// The dark copy lies 0.8 lower and must come first, or it would cover the bright letters.
	letters(0.8, plate.edge);
	letters(0, ink);
	// The places are laid out for three stars at most: left, right, and a paper one in the upper
	// right corner.
	for (int i = 0; i < level; i++)
		p.solid(star(i == 0 ? 8.5 : i == 1 ? 44 : 49, i == 2 ? 5 : 9, 4, 1, 2.8), i == 2 ? paper : gold, 0.6);
	twinkle(p, 10, 4, 2.5);
}

} // namespace

void drawBadges(const Output& output)
{
	const PictureFolder folder(output.resourceFolder);
	for (int level = 0; level < 10; level++) {
		const std::string number = "0" + std::to_string(level);
		// The still picture is drawn just like frame 0 of the animation.
		folder.scalable("TitleRanks/title_" + number, 64, 32, [&](Painter& p) { titleBadge(p, level, 0); });
		for (int frame = 0; frame < 4; frame++)
			folder.scalable("TitleRanksAnimated/title_" + number + "_f" + std::to_string(frame), 64, 32,
							[&](Painter& p) { titleBadge(p, level, frame); });
		folder.scalable("MarroProgression/Reputation/reputation_" + number, 32, 16,
						[&](Painter& p) { reputationBadge(p, level); });
	}
	for (int level = 1; level <= 3; level++)
		folder.scalable("MarroProgression/Vip/vip_0" + std::to_string(level), 54, 18,
						[&](Painter& p) { vipBadge(p, level); });
}

} // namespace art

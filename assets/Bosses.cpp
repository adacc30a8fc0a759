/*
 * Draws a stone giant in six poses on one monster sheet, and as icons the rock spikes in five
 * frames and a burning rock under three numbers. The giant, its fists and its head are built from
 * the same boulder shape, and arms[] gives the fist positions for each pose. Parts are painted
 * from back to front, so the order of the calls decides what covers what. Every figure is drawn
 * around its own origin and moved into its cell by placed.
 */
#include <array>

#include "Beasts.h"
#include "Palette.h"

/** Those who throw: one sheet for all their pictures. */
namespace art {

namespace {

// The enum's last name counts the poses, so the sheet is 240 wide and 64 * 6 / 3 = 128 high. Keep
// the number of poses a multiple of three, or the height no longer comes out as whole rows.
constexpr int width = 80, height = 64, columns = 3;
enum Pose { Rest, Step, Beat, Lift, Throw, Hurt, poses };

void boulder(Painter& p, double x, double y, double rx, double ry)
{
	p.solid(blob({{x - rx, y + ry * 0.2},
				  {x - rx * 0.7, y - ry * 0.8},
				  {x + rx * 0.1, y - ry},
				  {x + rx * 0.9, y - ry * 0.6},
				  {x + rx, y + ry * 0.4},
				  {x + rx * 0.3, y + ry},
				  {x - rx * 0.7, y + ry * 0.9}}),
			steel, 2.2);
	p.fill(ellipse(x - rx * 0.1, y - ry * 0.85, rx * 0.5, ry * 0.16), leaf.mid);
}

void burningRock(Painter& p, double x, double y, double size)
{
	p.fill(star(x, y, 9, size * 0.9, size * 1.35, 10), flame.dark);
	p.fill(star(x, y, 9, size * 0.8, size * 1.15, 30), flame.light);
	p.solid(polygon({{x - size * 0.8, y - size * 0.3},
					 {x, y - size * 0.8},
					 {x + size * 0.8, y - size * 0.2},
					 {x + size * 0.5, y + size * 0.7},
					 {x - size * 0.5, y + size * 0.6}}),
			timber, 1);
	p.fill(line({{x - size * 0.4, y}, {x, y + size * 0.2}, {x + size * 0.3, y - size * 0.3}}, 1), gold.light);
}

struct Arms {
	double nearX, nearY, farX, farY; // the fists
};
// Indexed by Pose, so the rows must stay in the order of the enum.
constexpr Arms arms[poses] = {{24, -12, -24, -12}, {25, -14, -23, -10}, {27, -5, 10, -5},
							  {10, -56, -8, -56},  {31, -34, 14, -38},  {20, -20, -28, -26}};

/** Looks to the right; (0, 0) lies between the feet. */
void giant(Painter& p, Pose pose)
{
	// Bow moves the upper body sideways and low moves it down; the feet and the fists stay where
	// they are. In Beat the head lands at x 5 + 7 * 1.4 = 14.8 and y -39.
	const double bow = pose == Beat ? 7 : pose == Throw ? 4 : pose == Hurt ? -5 : 0;
	const double low = pose == Beat   ? 6
					   : pose == Hurt ? 2
					   : pose == Step ? 1
									  : 0,
				 stride = pose == Step ? 4 : 0;
	const Arms& fists = arms[pose];
	const auto arm = [&](double shoulder, double x, double y) {
		p.solid(limb({shoulder + bow, -37 + low}, {x, y}, 9, 10), steel, 1.8);
		boulder(p, x, y, 6.5, 6);
	};
	arm(-13, fists.farX, fists.farY);
	boulder(p, -10 - stride, -6, 8, 7);
	boulder(p, 9 + stride, -6, 8.5, 7);
	boulder(p, bow * 0.5, -26 + low, 19, 16);
	p.fill(curve({{-9 + bow, -30 + low}, {-3 + bow, -24 + low}, {-6 + bow, -18 + low}}, 1), flame.light);
	p.fill(curve({{6 + bow, -22 + low}, {10 + bow, -27 + low}}, 1), flame.light);

	p.placed({.x = 5 + bow * 1.4, .y = -45 + low}, [&] {
		boulder(p, 0, 0, 10, 9);
		p.fill(box(-2, -3.5, 11, 2), steel.edge);
		for (const double x : {1.0, 7.0})
			p.fill(ellipse(x, 0, 1.8, pose == Hurt ? 0.6 : 1.5), pose == Hurt ? steel.edge : gold.light);
		p.fill(pose == Beat || pose == Throw ? ellipse(4.5, 5, 3.4, 2) : box(1.5, 4.5, 6, 1), flame.dark);
	});
	arm(13, fists.nearX, fists.nearY);
	// The rock's x of 1 is the middle between the two lifted fists at 10 and -8; change them
	// together.
	if (pose == Lift)
		burningRock(p, 1, -57, 5);
}

/** Stone that shoots up under whoever stands there, and breaks. */
void spikes(Painter& p, double age)
{
	// Full height is reached at age 0.6. The five frames have ages 0, 0.25, 0.5, 0.75 and 1, so
	// the heights are 0.4, 0.65, 0.9, 1 and 1, and the last two are fainter in shadow and glow.
	const double grown = age < 0.6 ? 0.4 + age : 1, opacity = age > 0.7 ? 0.6 : 1;
	p.fill(ellipse(0, -2, 16 * grown, 2.5), timber.edge.faint(0.6 * opacity));
	for (const auto& [x, tall, lean] : {std::array{-11.0, 20.0, -16.0},
										{11.0, 23.0, 18.0},
										{-5.0, 33.0, -6.0},
										{5.0, 30.0, 8.0},
										{0.0, 42.0, 0.0}})
		p.placed({.x = x, .y = -1, .turn = lean}, [&] {
			const double h = tall * grown;
			p.solid(polygon({{-4, 0}, {-2.5, -h * 0.6}, {0, -h}, {3, -h * 0.5}, {4, 0}}), steel, 1.6);
			p.fill(limb({0, -h * 0.1}, {0.5, -h * 0.6}, 1.6, 0.5), flame.light.faint(opacity));
		});
}

} // namespace

void drawBosses(const Output& output)
{
	output.monsters.picture("115-0", width * columns, height * poses / columns, [](Painter& p) {
		for (int pose = 0; pose < poses; pose++)
			p.placed({.x = width * (pose % columns + 0.5), .y = height * (pose / columns + 1) - 1.0},
					 [&] { giant(p, static_cast<Pose>(pose)); });
	});
	// The drawing lambda captures nothing, so these must stay constexpr to be usable inside it.
	constexpr int frames = 5, spikeWidth = 40, spikeHeight = 48;
	output.icons.picture("6990", frames * spikeWidth, spikeHeight, [](Painter& p) {
		for (int frame = 0; frame < frames; frame++)
			p.placed({.x = spikeWidth * (frame + 0.5), .y = spikeHeight - 1.0},
					 [&] { spikes(p, frame / (frames - 1.0)); });
	});
	for (const int picture : {1379, 1380, 1382})
		output.icons.picture(std::to_string(picture), 20, 20, [=](Painter& p) {
			p.placed({.x = 10, .y = 10, .turn = 120.0 * (picture % 10)}, [&] { burningRock(p, 0, 0, 6.5); });
		});
}

} // namespace art

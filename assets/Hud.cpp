#include "Drawings.h"

namespace art {

namespace {

constexpr int statusWidth = 160, statusHeight = 67;
constexpr int hubWidth = 380, hubHeight = 220;

/** The client paints bars and portrait first, at these parts of the size; they show through the windows. */
void statusFrame(Painter& p)
{
	constexpr int w = statusWidth, h = statusHeight;
	constexpr int barLeft = w * 34 / 100, barWidth = w - barLeft - 7, barHeight = h * 12 / 100;
	constexpr int portraitX = w * 17 / 100, portraitY = h * 45 / 100;

	p.fill(rounded(24, 1, w - 24, h - 1, 6), lacquer.edge);
	p.fill(rounded(24.5, 1.5, w - 25, h - 2, 5.5), gold.dark);
	p.fill(rounded(25.5, 2.5, w - 27, h - 4, 4.5), lacquer.edge);
	p.solid(circle(portraitX, portraitY, 26), gold, 2);
	p.fill(circle(portraitX, portraitY, 22.5), lacquer.edge);
	for (const double turn : {45.0, 135.0, 225.0, 315.0})
		p.placed({.x = portraitX, .y = portraitY, .turn = turn},
				 [&] { p.solid(circle(0, -24.2, 1.2), red, 0.5); });
	for (const int percent : {15, 40, 65}) {
		const int y = h * percent / 100;
		p.fill(box(barLeft - 1, y - 1, barWidth + 2, barHeight + 2), lacquer.mid);
		p.erase(box(barLeft, y, barWidth, barHeight));
	}
	p.erase(circle(portraitX, portraitY, 21.5));
}

/** Level, rank and standing side by side below the status. */
void progressionStrip(Painter& p)
{
	p.fill(rounded(0, 0, 105, 21, 5), lacquer.edge);
	p.fill(rounded(0.5, 0.5, 104, 20, 4.5), gold.dark);
	p.fill(rounded(1.5, 1.5, 102, 18, 3.5), lacquer.edge);
}

/** Behind the pages about a character, of whatever size: it is stretched. */
void hubFrame(Painter& p)
{
	constexpr int w = hubWidth, h = hubHeight;
	p.fill(rounded(0, 0, w, h, 7), lacquer.edge);
	p.fill(rounded(0.5, 0.5, w - 1, h - 1, 6.5), gold.dark);
	p.fill(rounded(1.5, 1.5, w - 3, h - 3, 5.5), lacquer.edge);
	p.fill(rounded(3, 3, w - 6, h - 6, 4), lacquer.mid);
	p.fill(rounded(4, 4, w - 8, h - 8, 3), lacquer.dark);
	for (const double x : {5.5, w - 5.5})
		for (const double y : {5.5, h - 5.5})
			p.solid(star(x, y, 4, 1.5, 4.5), gold, 0.5);
}

/** Training on its own: a straw man and a blade. */
void trainingButton(Painter& p)
{
	p.fill(circle(16, 16, 16), lacquer.edge);
	p.fill(circle(16, 16, 15), gold.mid);
	p.fill(circle(16, 16, 13.5), lacquer.dark);
	p.solid(box(15, 12, 2, 14), timber, 0.5);
	p.solid(limb({9, 15}, {23, 15}, 3, 3), timber, 0.5);
	p.ball(16, 9, 4, 4, timber);
	p.solid(polygon({{9, 25}, {7, 22}, {23, 12}, {26, 11}, {24, 14}}), steel, 1);
}

} // namespace

void drawHud(const Output& output)
{
	// The client scales these by itself, so there is one of each, at the higher zoom.
	const std::filesystem::path folder = output.resourceFolder / "MarroHud";
	const auto draw = [&](const char* name, int width, int height, int zoom, const Drawing& drawing) {
		Painter painter(width, height, zoom);
		drawing(painter);
		savePng(painter, folder / (std::string(name) + ".png"));
	};
	draw("status_frame_runtime", statusWidth, statusHeight, 2, statusFrame);
	draw("progression_frame_runtime", 105, 21, 2, progressionStrip);
	draw("character_hub_frame_runtime", hubWidth, hubHeight, 2, hubFrame);
	draw("treo_auto_icon_x1", 32, 32, 1, trainingButton);
	draw("treo_auto_icon_x2", 32, 32, 2, trainingButton);
}

} // namespace art

/*
 * Runs every drawing function of the table in a thread of its own, all writing through one shared
 * output. The functions must therefore not rely on each other's results or order. The exit code is
 * 0 on success, 1 after an exception and 2 for wrong arguments.
 */
#include <SDL_image.h>
#include <cstdio>
#include <exception>
#include <functional>
#include <future>
#include <vector>

#include "Drawings.h"
#include "Sheet.h"

namespace {

using namespace art;

constexpr void (*drawings[])(const Output&) = {
	drawTitle,        drawInterface,    drawTouchControls, drawHud,     drawWorldMap,     drawTiles,
	drawBackgrounds,  drawSmallEffects, drawFigures,       drawItems,   drawMonsters,     drawFixedIcons,
	drawMounts,       drawSkills,       drawEffects,       drawScenery, drawQuickIcons,   copyFonts,
	writeClientTexts, composeSounds,    drawBadges,        drawAuras,   drawTailedBeasts, drawGuardians,
};

} // namespace

/** Draws everything, or with --sheet shows the pictures of a folder enlarged. */
int main(int argc, char** argv)
{
	try {
		if (argc == 4 && std::string_view(argv[1]) == "--sheet") {
			saveSheet(argv[2], argv[3]);
			return 0;
		}
		if (argc != 2) {
			std::fputs("usage: draw-assets BUILDFOLDER | --sheet FOLDER FILE\n", stderr);
			return 2;
		}
		const Output output{argv[1]};
		IMG_Init(IMG_INIT_PNG); // before the threads need it
		std::vector<std::future<void>> running;
		for (const auto draw : drawings)
			running.push_back(std::async(std::launch::async, draw, std::cref(output)));
		// Fetching the result rethrows a thread's exception here. The remaining futures then wait
		// for their threads as they are destroyed, before the output goes.
		for (auto& drawing : running)
			drawing.get();
		return 0;
	} catch (const std::exception& e) {
		std::fprintf(stderr, "draw-assets: %s\n", e.what());
		return 1;
	}
}

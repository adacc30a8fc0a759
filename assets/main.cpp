#include <cstdio>
#include <exception>

#include "Drawings.h"
#include "Sheet.h"

namespace {

using namespace art;

constexpr void (*drawings[])(const Output&) = {
	drawTitle,        drawInterface, drawTouchControls, drawHud,       drawWorldMap,
	drawSmallEffects, copyFonts,     writeClientTexts,  composeSounds,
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
		for (const auto draw : drawings)
			draw(output);
		return 0;
	} catch (const std::exception& e) {
		std::fprintf(stderr, "draw-assets: %s\n", e.what());
		return 1;
	}
}

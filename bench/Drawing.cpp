/*
 * Measures what the host's drawing costs beside direct SDL calls, and whether known texts are made
 * again. Both ways paint the same regions from the same picture at the same places, so that just
 * the path to SDL differs. The window must exist before a picture or font is used, which is why
 * each benchmark creates it first.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <functional>

#include "PlainSdl.h"
#include "core/Text.h"
#include "host/DrawingWork.h"
#include "host/Picture.h"

namespace vestarn::host {

namespace {

constexpr int regionCount = 1500;
constexpr int regionSize = 24;

/** A window without a display, to draw in straight away. */
class Sheet : Client {
public:
	Sheet()
	{
		// SDL reads these when it starts, so they must be set before the window opens. The
		// software renderer keeps the graphics card out of the numbers.
		setenv("SDL_VIDEODRIVER", "offscreen", 1);
		setenv("SDL_RENDER_DRIVER", "software", 1);
		open(*this, {.title = "benchmark", .w = 1024, .h = 600, .isFullScreen = false, .stepLength = 40});
		picture = blankPicture(10 * regionSize, regionSize);
		// Diagonal stripes, 3 of 7 pixels empty, give the blending both kinds of pixels.
		for (int x = 0; x < picture->w; x++)
			for (int y = 0; y < picture->h; y++)
				setPixel(*picture, x, y, (x + y) % 7 < 3 ? 0 : 0xFF30A050);
	}
	~Sheet() { close(); }

	PictureRef picture;

private:
	void start() override {}
	void step() override {}
	void input(const Event&) override {}
	void paint(double) override {}
	void quit() override {}
};

// The factors scatter the regions, and the remainders keep them in the window: at most 999 + 24 =
// 1023 of 1024 across and 569 + 24 = 593 of 600 down.
Area placeOf(int region) { return {region * 37 % 1000, region * 53 % 570, regionSize, regionSize}; }

Area sourceOf(int region) { return {region % 10 * regionSize, 0, regionSize, regionSize}; }

void paintThroughHost(const Picture& picture, const Look& look)
{
	for (int i = 0; i < regionCount; i++)
		drawPicture(picture, sourceOf(i), placeOf(i), look);
}

void paintStraight(const Picture& picture, const Look& look)
{
	SDL_Texture* const texture = picture.texture();
	// SDL keeps the blend mode with the texture, so setting it once before the loop is enough.
	SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
	for (int i = 0; i < regionCount; i++) {
		const auto [x, y, w, h] = sourceOf(i);
		const Area place = placeOf(i);
		const SDL_Rect source{x, y, w, h}, target{place.x, place.y, place.w, place.h};
		if (look.turn == 0 && !look.isMirrored)
			SDL_RenderCopy(renderer, texture, &source, &target);
		else
			SDL_RenderCopyEx(renderer, texture, &source, &target, look.turn, nullptr,
							 look.isMirrored ? SDL_FLIP_HORIZONTAL : SDL_FLIP_NONE);
	}
}

/** What is left for the surface above. */
void hostRegions(benchmark::State& state, const Look& look)
{
	const Sheet sheet;
	compare(
		state, [&] { paintThroughHost(*sheet.picture, look); }, [&] { paintStraight(*sheet.picture, look); });
}
BENCHMARK_CAPTURE(hostRegions, plain, Look{})->UseManualTime()->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(hostRegions, mirrored, Look{.isMirrored = true})
	->UseManualTime()
	->Unit(benchmark::kMicrosecond);
BENCHMARK_CAPTURE(hostRegions, turned, Look{.turn = 90})->UseManualTime()->Unit(benchmark::kMicrosecond);

/** A screen full of texts that were drawn before: nothing is shaped or uploaded again. */
void knownTexts(benchmark::State& state)
{
	const Sheet sheet;
	const auto font = openFont("FontSys/x2/chelthm");
	const auto paint = [&] {
		for (int i = 0; i < 100; i++)
			drawText(*font, text("Nhân vật ", i), 100, i * 5, Anchor::left, {1, 1, 1, 1});
		// SDL may collect draw calls; the flush makes it carry them out within the measured time.
		SDL_RenderFlush(renderer);
		forgetShownTexts();
	};
	// The first round makes the texts outside the measurement. The counter then stays at 0 as long
	// as each later round finds them all.
	paint();
	const int before = drawingWork.textsMade;
	for (auto _ : state)
		paint();
	state.counters["shapedAgain"] = drawingWork.textsMade - before;
}
BENCHMARK(knownTexts)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vestarn::host

/*
 * Compares drawing many small regions through mGraphics with the same copies made straight by SDL.
 * Both ways take their places from placeOf and sourceOf and have to hit the same pixels. The
 * straight way is written out by hand, so compare is called directly and nothing is recorded.
 */
#include <benchmark/benchmark.h>

#include "Painting.h"
#include "PlainSdl.h"
#include "host/Picture.h"
#include "shell/Image.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int regionCount = 1500;
constexpr int regionSize = 24; // screen pixels

/** A sheet whose regions have holes, as figures have. */
Ref<Image> sheet()
{
	auto image = Image::createImage(10 * regionSize, regionSize);
	for (int x = 0; x < image->w; x++)
		for (int y = 0; y < image->h; y++)
			host::setPixel(*image->texture, x, y, (x + y) % 7 < 3 ? 0 : 0xFF30A050);
	return image;
}

// Scatters the regions inside the 1024 by 600 window: x stays below 1000 and y below 570, which
// leaves room for 24 pixels. Region 30 lands at 110, 450.
host::Area placeOf(int region) { return {region * 37 % 1000, region * 53 % 570, regionSize, regionSize}; }

int sourceOf(int region) { return region % 10 * regionSize; }

void paintThroughSurface(mGraphics& g, const Ref<Image>& image)
{
	constexpr int zoom = 2;
	for (int i = 0; i < regionCount; i++) {
		const host::Area place = placeOf(i);
		g.drawRegion(image, sourceOf(i) / zoom, 0, regionSize / zoom, regionSize / zoom, 0, place.x / zoom,
					 place.y / zoom, mGraphics::TOP | mGraphics::LEFT);
	}
}

void paintStraight(const Ref<Image>& image)
{
	SDL_Texture* const texture = image->texture->texture();
	SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
	for (int i = 0; i < regionCount; i++) {
		const host::Area place = placeOf(i);
		const SDL_Rect source{sourceOf(i), 0, regionSize, regionSize};
		// Rounds down to even pixels, as the division by zoom does in paintThroughSurface: region
		// 1, placed at 37, 53, belongs at 36, 52.
		const SDL_Rect target{place.x / 2 * 2, place.y / 2 * 2, regionSize, regionSize};
		SDL_RenderCopy(host::renderer, texture, &source, &target);
	}
}

/** 1.15 times plain SDL is the limit. */
void regions(benchmark::State& state)
{
	const Painting painting([&](mGraphics& g) {
		const auto image = sheet();
		g.setClip(0, 0, 512, 300);
		compare(
			state, [&] { paintThroughSurface(g, image); }, [&] { paintStraight(image); });
	});
}
BENCHMARK(regions)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vestarn

#include "support/BusyMap.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <cstdlib>
#include <functional>
#include <vector>

#include "data/SkillRecords.h"
#include "host/Folder.h"
#include "host/Picture.h"
#include "shell/mFont.h"

// Everything that reaches SDL is noted while a picture is recorded, to be drawn again without the client.
namespace {
std::vector<std::function<void()>> drawn;
bool isRecording = false;
} // namespace

extern "C" {
int __real_SDL_RenderCopyF(SDL_Renderer*, SDL_Texture*, const SDL_Rect*, const SDL_FRect*);
int __real_SDL_RenderFillRect(SDL_Renderer*, const SDL_Rect*);

int __wrap_SDL_RenderCopyF(SDL_Renderer* renderer, SDL_Texture* texture, const SDL_Rect* from,
						   const SDL_FRect* to)
{
	if (isRecording) {
		SDL_BlendMode mode;
		SDL_GetTextureBlendMode(texture, &mode);
		drawn.push_back([=, isWhole = !from, from = from ? *from : SDL_Rect{}, to = *to] {
			SDL_SetTextureBlendMode(texture, mode);
			__real_SDL_RenderCopyF(renderer, texture, isWhole ? nullptr : &from, &to);
		});
	}
	return __real_SDL_RenderCopyF(renderer, texture, from, to);
}

int __wrap_SDL_RenderFillRect(SDL_Renderer* renderer, const SDL_Rect* place)
{
	if (isRecording) {
		SDL_Color colour;
		SDL_GetRenderDrawColor(renderer, &colour.r, &colour.g, &colour.b, &colour.a);
		drawn.push_back([=, place = *place] {
			SDL_SetRenderDrawColor(renderer, colour.r, colour.g, colour.b, colour.a);
			__real_SDL_RenderFillRect(renderer, &place);
		});
	}
	return __real_SDL_RenderFillRect(renderer, place);
}
}

namespace vestarn {

namespace {

/** The client's picture of a crowded map, drawn without a display. */
class Painting : host::Client {
public:
	explicit Painting(std::function<void(mGraphics&)> work) : work_(std::move(work))
	{
		setenv("SDL_VIDEODRIVER", "offscreen", 1);
		setenv("SDL_RENDER_DRIVER", "software", 1);
		host::settings().resources.clear(); // those beside the program
		mGraphics::zoomLevel = 2;
		GameCanvas::w = 512;
		GameCanvas::h = 300;
		host::open(*this,
				   {.title = "benchmark", .w = 1024, .h = 600, .isFullScreen = false, .stepLength = 40});
		mFont::init();
		host::turn();
		host::close();
	}

private:
	void start() override {}
	void step() override {}
	void input(const host::Event&) override {}
	void paint(double) override { work_(g_); }
	void quit() override {}

	const Folder folder_; // of its own, for records
	std::function<void(mGraphics&)> work_;
	mGraphics g_;
};

double secondsFor(const std::function<void()>& work)
{
	const auto begin = std::chrono::steady_clock::now();
	work();
	SDL_RenderFlush(host::renderer);
	return std::chrono::duration<double>(std::chrono::steady_clock::now() - begin).count();
}

BusyMap crowded()
{
	BusyMap map(practice::mapRows().front());
	map.look(48, std::max(0, TileMap::pxh - 300 - 48));
	map.fill(100, 50, 20);
	return map;
}

/** `timesPlainSdl`: how much more it costs than the same quads without the client; 1.2 is the limit. */
void paintBusyMap(benchmark::State& state)
{
	const Painting painting([&](mGraphics& g) {
		BusyMap map = crowded();
		const auto paint = [&] {
			const mGraphics::Kept kept(g);
			map.paint(g);
		};
		for (int i = 0; i < 3; i++) {
			map.step();
			paint();
			map.sendIcons();
		}
		isRecording = true;
		paint();
		isRecording = false;
		double client = 0, straight = 0;
		for (auto _ : state) {
			const double taken = secondsFor(paint);
			straight += secondsFor([] {
				for (const auto& draw : drawn)
					draw();
			});
			client += taken;
			state.SetIterationTime(taken);
		}
		state.counters["quads"] = static_cast<double>(drawn.size());
		state.counters["timesPlainSdl"] = client / straight;
		drawn.clear();
	});
}
BENCHMARK(paintBusyMap)->UseManualTime()->Unit(benchmark::kMicrosecond);

/** One logic step of all that stands there; 1000 microseconds are the limit. */
void stepBusyMap(benchmark::State& state)
{
	const Painting painting([&](mGraphics&) {
		BusyMap map = crowded();
		for (auto _ : state)
			map.step();
	});
}
BENCHMARK(stepBusyMap)->Unit(benchmark::kMicrosecond);

} // namespace
} // namespace vestarn

#include "support/BusyMap.h"

#include <benchmark/benchmark.h>

#include <cstdlib>
#include <functional>

#include "PlainSdl.h"
#include "data/SkillRecords.h"
#include "support/Folder.h"
#include "host/Picture.h"
#include "shell/mFont.h"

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
		const PlainSdl plain(paint);
		double client = 0, straight = 0;
		for (auto _ : state) {
			const double taken = secondsFor(paint);
			straight += secondsFor([&] { plain.draw(); });
			client += taken;
			state.SetIterationTime(taken);
		}
		state.counters["quads"] = plain.quads();
		state.counters["timesPlainSdl"] = client / straight;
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

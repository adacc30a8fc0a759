#include "support/BusyMap.h"

#include <benchmark/benchmark.h>

#include "Painting.h"
#include "PlainSdl.h"
#include "data/SkillRecords.h"
#include "host/Picture.h"

namespace vestarn {

namespace {

BusyMap crowded()
{
	BusyMap map(practice::mapRows().front());
	look(48, std::max(0, TileMap::pxh - 300 - 48));
	map.fill(100, 50, 20);
	return map;
}

/** 1.2 times plain SDL is the limit. */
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
		measurePicture(state, paint);
	});
}
BENCHMARK(paintBusyMap)->UseManualTime()->Unit(benchmark::kMicrosecond);

/** Each map of the practice world without those who live there; less than 1 is the limit. */
void paintWithLowGraphics(benchmark::State& state)
{
	const Painting painting([&](mGraphics& g) {
		const practice::MapRow& row = practice::mapRows()[state.range()];
		BusyMap map(row);
		look(48, std::max(0, TileMap::pxh - 300 - 48));
		state.SetLabel(std::string(row.name));
		const auto paint = [&](bool isLow) {
			GameCanvas::lowGraphic = isLow;
			const mGraphics::Kept kept(g);
			map.paint(g);
		};
		compare(
			state, [&] { paint(true); }, [&] { paint(false); }, "timesFullGraphics");
	});
}
BENCHMARK(paintWithLowGraphics)
	->DenseRange(0, std::ssize(practice::mapRows()) - 1)
	->UseManualTime()
	->Unit(benchmark::kMicrosecond);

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

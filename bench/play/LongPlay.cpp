#include <benchmark/benchmark.h>

#include <fstream>

#include "Guest.h"
#include "host/DrawingWork.h"
#include "shell/SmallImage.h"

namespace vestarn {
namespace {

constexpr int stepsInAMinute = 60'000 / stepLength;

double megabytes()
{
	std::ifstream status("/proc/self/statm");
	double pages = 0;
	status >> pages >> pages; // the second: what is in memory
	return pages * 4096 / 1e6;
}

/** To and fro for a minute, with a jump now and then. */
void walks(Guest& guest)
{
	for (int step = 0; step < stepsInAMinute; step += 50) {
		const int key = step / 50 % 2 ? host::keyLeft : host::keyRight;
		host::push({.kind = host::Event::keyDown, .key = key});
		guest.player.waits(40);
		host::push({.kind = host::Event::keyUp, .key = key});
		guest.player.presses(host::keyUp).waits(8);
		guest.world.advance(50 * stepLength);
	}
}

/** Each round is six minutes of play from map to map, as fast as they can be drawn. Nothing may grow. */
void longPlay(benchmark::State& state)
{
	Guest& guest = Guest::gI();
	guest.entersTheWorld();
	const auto round = [&] {
		for (const int map : {21, 23, 25, 26, 6, Guest::village}) {
			guest.goesTo(map);
			walks(guest);
		}
	};
	round();
	const double before = megabytes();
	for (auto _ : state)
		round();
	state.counters["megabytes"] = megabytes();
	state.counters["grown"] = megabytes() - before;
	state.counters["textures"] = host::drawingWork.textures;
	state.counters["icons"] = SmallImage::imgNew.size();
}
BENCHMARK(longPlay)->Iterations(2)->Unit(benchmark::kSecond);

} // namespace
} // namespace vestarn

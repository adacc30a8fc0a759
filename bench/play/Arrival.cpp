#include <benchmark/benchmark.h>

#include "Guest.h"

namespace vestarn {
namespace {

/** From the click on a character to standing in the world, at the true pace; 1000 milliseconds are the limit.
 */
void enterTheWorld(benchmark::State& state)
{
	Guest& guest = Guest::gI();
	for (auto _ : state) {
		Clock::run();
		guest.player.clicks("linh");
		while (!Guest::standsOn(Guest::village) && host::turn()) {
		}
		Clock::stop();
	}
}
BENCHMARK(enterTheWorld)->Iterations(1)->UseRealTime()->Unit(benchmark::kMillisecond);

} // namespace
} // namespace vestarn

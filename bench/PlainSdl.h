#pragma once

#include <benchmark/benchmark.h>

#include <functional>

namespace vestarn {

/** All that some work has drawn, to be drawn again without the client: what SDL alone needs for it. */
class PlainSdl {
public:
	explicit PlainSdl(const std::function<void()>& work);
	void draw() const;
	int quads() const;
};

/** Until SDL has drawn everything. */
double secondsFor(const std::function<void()>& work);

/** How much longer one way takes than another: the client's than the same straight through SDL. */
void compare(benchmark::State& state, const std::function<void()>& client,
			 const std::function<void()>& straight, const char* counter = "timesPlainSdl");
void measurePicture(benchmark::State& state, const std::function<void()>& paint);

} // namespace vestarn

#pragma once

#include <chrono>
#include <thread>

namespace vestarn {

/** Waits for what other threads or programs do. False when it does not come about in ten seconds. */
template <class Condition>
bool soon(Condition condition)
{
	using namespace std::chrono_literals;
	const auto end = std::chrono::steady_clock::now() + 10s;
	while (!condition() && std::chrono::steady_clock::now() < end)
		std::this_thread::sleep_for(1ms);
	return condition();
}

} // namespace vestarn

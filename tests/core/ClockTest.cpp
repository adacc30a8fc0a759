/*
 * Checks a clock in milliseconds that tests can stop, turn by hand and let run again, and the
 * log's limits on repeated lines, which go by that clock. A wait ends when the clock has gone far
 * enough or when its condition holds.
 */
#include "core/Clock.h"

#include <atomic>
#include <gtest/gtest.h>
#include <thread>

#include "core/Log.h"

namespace vestarn {
namespace {

using namespace std::chrono_literals;

TEST(Clock, StandsStillButForTheHand)
{
	Clock::stop();
	const auto steady = Clock::steady(), now = Clock::steady();
	std::this_thread::sleep_for(30ms);
	EXPECT_EQ(Clock::steady(), steady);
	Clock::turn(40);
	EXPECT_EQ(Clock::steady(), steady + 40);
	EXPECT_EQ(Clock::steady(), now + 40);

	Clock::run();
	std::this_thread::sleep_for(30ms);
	// Readings are whole milliseconds, so a sleep of 30 may show as only 29.
	EXPECT_GE(Clock::steady(), steady + 40 + 29) << "it goes on from where it stood";
	EXPECT_LT(Clock::steady(), steady + 40 + 10'000);
}

TEST(Clock, WaitsForTimeOrEvent)
{
	EXPECT_FALSE(Clock::wait(10, [] { return false; }));
	EXPECT_TRUE(Clock::wait(0, [] { return true; }));

	Clock::stop();
	std::atomic<bool> hasHappened{false};
	std::atomic<int> results{0};
	// An hour is 120 turns of 30'000, so a few turns end only the other wait. This one adds 1 and
	// the other 10, which makes 11.
	std::jthread event([&] { results += Clock::wait(3'600'000, [&] { return hasHappened.load(); }); });
	std::jthread time([&] { results += 10 * !Clock::wait(30'000, [] { return false; }); });
	std::this_thread::sleep_for(30ms);
	EXPECT_EQ(results, 0);
	while (results == 0) { // a busy machine may not have begun to wait
		Clock::turn(30'000);
		std::this_thread::sleep_for(1ms);
	}
	time.join();
	// The flag is set before the wake. Otherwise the waiter could look too early and sleep on, as
	// the clock stands still.
	hasHappened = true;
	Clock::wake();
	event.join();
	EXPECT_EQ(results, 11);
}

TEST(Log, RepeatsTheSameFailureSeldom)
{
	Clock::stop();
	int lines = 0;
	Log::setSink([&](Log::Level, const std::string&) { lines++; });
	const auto fail = [](int times, const std::string& line) {
		for (int i = 0; i < times; i++)
			Log::seldom(Log::Level::error, line);
	};
	fail(60, "a");
	fail(60, "b");
	// The limit goes by text, so each gives one line.
	EXPECT_EQ(lines, 2);
	Clock::turn(10'000);
	fail(60, "a");
	EXPECT_EQ(lines, 3);

	Log::once(Log::Level::error, "c");
	Clock::turn(3'600'000);
	Log::once(Log::Level::error, "c");
	EXPECT_EQ(lines, 4);
	Log::debug("for developers only");
	EXPECT_EQ(lines, 4);
}

} // namespace
} // namespace vestarn

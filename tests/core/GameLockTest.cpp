/*
 * Plays a main thread against real workers: the test body takes a Hold for a step and lets go
 * between steps, while workers run under the same lock until they sleep, wait, block or post a
 * call. Plain variables that both sides touch rely on that lock; atomics are for reads made
 * without it. Real time passes throughout.
 */
#include "core/GameLock.h"

#include <chrono>
#include <gtest/gtest.h>
#include <thread>

#include "core/Clock.h"
#include "core/Errors.h"
#include "core/Text.h"

namespace vestarn {
namespace {

using namespace std::chrono;

// Spins instead of sleeping, so a caller that holds the lock keeps it for the whole length.
void work(milliseconds length)
{
	for (const auto end = steady_clock::now() + length; steady_clock::now() < end;) {
	}
}

/** Steps of the main thread, without the lock between them, until something has happened. */
template <class Happened>
bool stepsUntil(Happened happened)
{
	for (const auto end = steady_clock::now() + 10s; steady_clock::now() < end;) {
		{
			const GameLock::Hold hold;
			// Posted calls run before the look; without this a worker inside onMain would wait
			// until the ten seconds are over.
			GameLock::runPosted();
			if (happened())
				return true;
		}
		std::this_thread::sleep_for(1ms);
	}
	return false;
}

TEST(GameLock, BusyWorkersCostTheMainThreadNoFrame)
{
	int state = 0; // what the lock guards; the thread sanitizer sees whether it does
	std::atomic<int> turns{0};
	{
		const GameLock::Hold hold;
		for (const char* name : {"first", "second"})
			GameLock::startWorker(name, [&] {
				while (true) {
					// turns goes up before the work and state after it, within one hold of the
					// lock, so the two agree whenever the worker lets go in sleep.
					turns++;
					work(3ms);
					state++;
					GameLock::sleep(0);
				}
			});
	}
	int starved = 0; // frames that waited for more than one turn of each worker
	for (int frame = 0; frame < 50; frame++) {
		std::this_thread::sleep_for(10ms);
		// Read before the lock is asked for: with 10 here and 14 once it is held, four turns went
		// by and the frame counts as starved; 13 would pass.
		const int asked = turns;
		const GameLock::Hold hold;
		starved += turns - asked > 3;
		state++;
	}
	const GameLock::Hold hold;
	GameLock::joinWorkers();
	EXPECT_EQ(state, 50 + turns);
	EXPECT_GT(turns, 50) << "the workers work all the while";
	EXPECT_LT(starved, 25) << "but for a few that the system has held up";
}

TEST(GameLock, AReplyBetweenRequestAndWaitIsNotMissed)
{
	GameLock::Gate gate;
	std::atomic<int> requests{0}; // the network: it knows no game lock
	int replies = 0;
	// Declared after gate and requests, so that its destructor stops and joins it while both still
	// exist.
	std::jthread network([&](const std::stop_token& ended) {
		for (int answered = 0; !ended.stop_requested();)
			if (answered < requests) {
				const GameLock::Hold hold;
				answered++;
				gate.pulse();
			}
	});
	{
		const GameLock::Hold hold;
		GameLock::startWorker("asker", [&] {
			for (int i = 0; i < 500; i++) {
				requests++;
				if (i % 10 == 0)
					work(1ms); // the reply is there before the wait begins
				// wait gives true for a pulse and false once its 5000 ms have run out, so one
				// missed reply keeps the sum below 500.
				replies += GameLock::wait(gate, 5000);
			}
		});
	}
	EXPECT_TRUE(stepsUntil([&] { return replies == 500; })) << replies;
	const GameLock::Hold hold;
	GameLock::joinWorkers();
}

TEST(GameLock, AWaitEndsWithItsTime)
{
	Clock::stop();
	GameLock::Gate gate;
	MaybeText result;
	{
		const GameLock::Hold hold;
		GameLock::startWorker("patient",
							  [&] { result = GameLock::wait(gate, 60'000) ? "pulse" : "time-out"; });
	}
	std::this_thread::sleep_for(50ms);
	{
		const GameLock::Hold hold;
		EXPECT_FALSE(result);
	}
	Clock::turn(60'000);
	EXPECT_TRUE(stepsUntil([&] { return result.has_value(); }));
	EXPECT_EQ(result, "time-out");
}

TEST(GameLock, TheMainThreadDoesWhatAWorkerPosts)
{
	const auto mainThread = std::this_thread::get_id();
	std::thread::id doneBy;
	std::string failure;
	int blocked = 0;
	{
		const GameLock::Hold hold;
		GameLock::startWorker("worker", [&] {
			GameLock::onMain([&] { doneBy = std::this_thread::get_id(); });
			blocked = GameLock::blocking([] { return GameLock::isHeldHere() ? 1 : 2; });
			try {
				GameLock::onMain([] { throw Failure("from the main thread"); });
			} catch (const Failure& thrown) {
				// Set last, so that once it is filled doneBy and blocked are settled too.
				failure = thrown.what();
			}
		});
	}
	EXPECT_TRUE(stepsUntil([&] { return !failure.empty(); }));
	EXPECT_EQ(doneBy, mainThread);
	EXPECT_EQ(blocked, 2);
	EXPECT_EQ(failure, "from the main thread");
}

TEST(GameLock, StoppingEndsWorkersWhereverTheyAre)
{
	GameLock::Gate gate;
	int started = 0, ended = 0, posted = 0;
	struct Counted {
		int& count;
		~Counted() { count++; }
	};
	const std::function<void()> places[] = {
		[] { GameLock::sleep(3'600'000); },
		[&] { GameLock::wait(gate, 3'600'000); },
		[&] { GameLock::onMain([&] { posted++; }); },
		[] { GameLock::blocking([] { work(20ms); }); },
	};
	const GameLock::Hold hold;
	for (const auto& place : places)
		GameLock::startWorker("stopped", [&] {
			// The endless loop can be left just by an exception, and this destructor counts that
			// unwinding.
			const Counted counted{ended};
			started++;
			while (true)
				place();
		});
	// The test keeps its Hold, so it must give the lock away through blocking or no worker would
	// move.
	while (started < 4)
		GameLock::blocking([] { work(1ms); });

	GameLock::stopWorkers();
	GameLock::startWorker("newer", [&] {
		GameLock::sleep(1);
		started++;
	});
	while (ended < 4 || started < 5)
		GameLock::blocking([] { work(1ms); });
	GameLock::runPosted();
	EXPECT_EQ(posted, 0) << "what a stopped worker wanted is not done any more";
	GameLock::joinWorkers();
}

TEST(GameLock, AWorkerStartedByAStoppedOneEndsToo)
{
	bool isStarted = false, wasStarted = false, hasRun = false;
	const GameLock::Hold hold;
	GameLock::startWorker("elder", [&] {
		isStarted = true;
		GameLock::unlock(); // stands for a long piece of work in which the stop comes
		std::this_thread::sleep_for(50ms);
		GameLock::lock();
		// The stop has come during the sleep; a worker born from a stopped one inherits it, so its
		// body does not run.
		GameLock::startWorker("younger", [&] { hasRun = true; });
		wasStarted = true;
	});
	while (!isStarted)
		GameLock::blocking([] { work(1ms); });
	GameLock::stopWorkers();
	while (!wasStarted)
		GameLock::blocking([] { work(1ms); });
	GameLock::joinWorkers();
	EXPECT_FALSE(hasRun);
}

} // namespace
} // namespace vestarn

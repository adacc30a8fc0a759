/*
 * Computes one adjustable time as the wall time at the start plus the steady time since, shifted
 * or frozen by a single atomic value that readers load without locking. Whatever changes that
 * value holds the mutex and then notifies, so that sleeping waits work out anew what is left.
 * Device sleep is counted apart and reaches only the wall time.
 */
#include "core/Clock.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>

namespace vestarn::Clock {

namespace {

using namespace std::chrono;

std::mutex lock;

// Never destroyed: that would wait for threads that still wait here when the program ends.
std::condition_variable& changed = *new std::condition_variable;

/** One word, so that no reader ever sees half a change. */
struct Hands {
	std::int64_t time : 63; // stopped: the time itself; running: what is added to the real time
	std::uint64_t isStopped : 1;
};
std::atomic<Hands> hands{Hands{0, false}};
static_assert(std::atomic<Hands>::is_always_lock_free);

std::atomic<std::int64_t> slept = 0;

std::int64_t deviceTime()
{
	return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

std::int64_t sinceStart()
{
	static const auto start = steady_clock::now();
	return duration_cast<milliseconds>(steady_clock::now() - start).count();
}

std::int64_t wallAtStart()
{
	static const std::int64_t start = deviceTime() - sinceStart();
	return start;
}

/** Since the start, by the hands. */
std::int64_t shown()
{
	const Hands current = hands;
	return current.isStopped ? current.time : sinceStart() + current.time;
}

} // namespace

std::int64_t steady() { return wallAtStart() + shown(); }

std::int64_t wall()
{
	const Hands current = hands;
	return slept + (current.isStopped ? steady() : deviceTime() + current.time);
}

bool takeTurn(std::int64_t& last, std::int64_t pause)
{
	const std::int64_t now = steady();
	if (now - last < pause)
		return false;
	last = now;
	return true;
}

// `isOver` runs with the mutex held, so it must not call `wake`, `stop`, `turn` or `run`, which
// lock it too.
bool wait(std::int64_t length, const std::function<bool()>& isOver)
{
	const std::int64_t end = steady() + length;
	std::unique_lock hold(lock);
	while (!isOver()) {
		const std::int64_t left = end - steady();
		if (left <= 0)
			return false;
		// Needs no time limit: while stopped, time moves only through calls that notify.
		if (hands.load().isStopped)
			changed.wait(hold);
		else
			changed.wait_for(hold, milliseconds(left));
	}
	return true;
}

void wake()
{
	{
		// A waiter keeps the mutex from its test until it sleeps, so the notification can't fall
		// in between.
		const std::scoped_lock hold(lock);
	}
	changed.notify_all();
}

void stop()
{
	{
		const std::scoped_lock hold(lock);
		hands = Hands{shown(), true};
	}
	changed.notify_all();
}

void turn(std::int64_t length)
{
	{
		const std::scoped_lock hold(lock);
		const Hands current = hands;
		hands = Hands{current.time + length, current.isStopped};
	}
	changed.notify_all();
}

bool isStopped() { return hands.load().isStopped; }

void sleepDevice(std::int64_t length) { slept += length; }

void run()
{
	{
		const std::scoped_lock hold(lock);
		const Hands current = hands;
		// Goes on from the time shown: stopped at 5000 with 8000 really gone, the offset becomes
		// -3000.
		if (current.isStopped)
			hands = Hands{current.time - sinceStart(), false};
	}
	changed.notify_all();
}

} // namespace vestarn::Clock

#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>

#include "core/Guard.h"

namespace vestarn {

/**
 * Does one after the other what may take long, so that nobody waits for it. Lives to the very end of the
 * program, like the thread itself: make it with `new` and keep it.
 */
class JobThread {
public:
	explicit JobThread(const char* name) : name_(name)
	{
		std::thread([this] { run(); }).detach();
	}

	/** What has to wait holds up nothing else. */
	void post(std::function<void()> job, std::chrono::milliseconds wait = {})
	{
		{
			const std::scoped_lock hold(lock_);
			jobs_.emplace(Time::clock::now() + wait, std::move(job));
		}
		changed_.notify_all();
	}

	/** Waits until nothing is left to do, or the time is up. */
	void finish(std::chrono::milliseconds limit)
	{
		std::unique_lock hold(lock_);
		changed_.wait_for(hold, limit, [&] { return jobs_.empty() && !isWorking_; });
	}

private:
	using Time = std::chrono::steady_clock::time_point;

	std::function<void()> next()
	{
		std::unique_lock hold(lock_);
		isWorking_ = false;
		changed_.notify_all();
		while (jobs_.empty() || jobs_.begin()->first > Time::clock::now())
			if (jobs_.empty())
				changed_.wait(hold);
			else
				changed_.wait_until(hold, Time(jobs_.begin()->first));
		isWorking_ = true;
		return std::move(jobs_.extract(jobs_.begin()).mapped());
	}

	[[noreturn]] void run()
	{
		while (true)
			guard(name_, next());
	}

	const char* const name_;
	std::mutex lock_;
	std::condition_variable changed_;
	std::multimap<Time, std::function<void()>> jobs_; // by the time from which each may be done
	bool isWorking_ = false;
};

} // namespace vestarn

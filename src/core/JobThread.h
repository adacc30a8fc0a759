#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <memory>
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

	void post(std::function<void()> job)
	{
		{
			const std::scoped_lock hold(lock_);
			jobs_.push_back(std::move(job));
		}
		posted_.notify_one();
	}

	/** Waits until everything posted so far is done, or the time is up. */
	void finish(std::chrono::milliseconds limit)
	{
		const auto isDone = std::make_shared<std::promise<void>>();
		post([isDone] { isDone->set_value(); });
		isDone->get_future().wait_for(limit);
	}

private:
	std::function<void()> next()
	{
		std::unique_lock hold(lock_);
		posted_.wait(hold, [&] { return !jobs_.empty(); });
		auto job = std::move(jobs_.front());
		jobs_.pop_front();
		return job;
	}

	[[noreturn]] void run()
	{
		while (true)
			guard(name_, next());
	}

	const char* const name_;
	std::mutex lock_;
	std::condition_variable posted_;
	std::deque<std::function<void()>> jobs_;
};

} // namespace vestarn

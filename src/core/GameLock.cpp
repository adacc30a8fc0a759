#include "core/GameLock.h"

#include <condition_variable>
#include <deque>
#include <exception>
#include <memory>
#include <mutex>
#include <pthread.h>
#include <thread>

#include "core/Clock.h"
#include "core/Guard.h"

namespace vestarn::GameLock {

namespace {

std::mutex desk;
std::condition_variable& called = *new std::condition_variable; // never destroyed, like the one of the clock
std::uint64_t nextTicket = 0;
std::uint64_t nowServing = 0;
std::atomic<std::thread::id> holder;

std::atomic<std::uint64_t> round{0}; // goes up whenever all workers shall end
std::atomic<int> workers{0};
thread_local std::uint64_t myRound = 0;
thread_local bool isWorker = false;

bool isStopped() { return isWorker && myRound != round; }

struct Job {
	const std::function<void()>* work; // none once the worker has given up
	std::exception_ptr failure;
	std::atomic<bool> isDone{false};
};

auto& posted = *new std::deque<std::shared_ptr<Job>>; // under the game lock

/** Lets the lock go, waits on the clock, and takes the lock again. */
bool awayUntil(std::int64_t milliseconds, const std::function<bool()>& isOver)
{
	endIfStopped();
	unlock();
	const bool happened = Clock::wait(milliseconds, [&] { return isStopped() || isOver(); });
	lock();
	endIfStopped();
	return happened;
}

} // namespace

void lock()
{
	std::unique_lock hold(desk);
	const std::uint64_t ticket = nextTicket++;
	called.wait(hold, [&] { return ticket == nowServing; });
	holder = std::this_thread::get_id();
}

void unlock()
{
	holder = std::thread::id();
	{
		const std::scoped_lock hold(desk);
		nowServing++;
	}
	called.notify_all();
}

bool isHeldHere() { return holder.load() == std::this_thread::get_id(); }

void Gate::pulse()
{
	pulses_++;
	Clock::wake();
}

void endIfStopped()
{
	if (isStopped())
		throw WorkerStopped();
}

void sleep(std::int64_t milliseconds)
{
	awayUntil(milliseconds, [] { return false; });
}

bool wait(Gate& gate, std::int64_t milliseconds)
{
	const std::uint64_t seen = gate.pulses_;
	return awayUntil(milliseconds, [&] { return gate.pulses_ != seen; });
}

void onMain(const std::function<void()>& work)
{
	const auto job = std::make_shared<Job>();
	job->work = &work;
	posted.push_back(job);
	try {
		awayUntil(INT32_MAX, [&] { return job->isDone.load(); });
	} catch (...) {
		job->work = nullptr; // what it refers to is gone with this call
		throw;
	}
	if (job->failure)
		std::rethrow_exception(job->failure);
}

void runPosted()
{
	while (!posted.empty()) {
		const auto job = posted.front();
		posted.pop_front();
		if (!job->work)
			continue;
		try {
			(*job->work)();
		} catch (...) {
			job->failure = std::current_exception();
		}
		job->isDone = true;
		Clock::wake();
	}
}

void startWorker(const char* name, std::function<void()> body)
{
	// One started by a worker that shall end, but hasn't noticed yet, ends with it.
	const std::uint64_t ownRound = isWorker ? myRound : round.load();
	std::thread thread([name, body = std::move(body), ownRound] {
		pthread_setname_np(pthread_self(), name);
		isWorker = true;
		myRound = ownRound;
		{
			const Hold hold;
			try {
				if (!isStopped())
					guard(name, body);
			} catch (const WorkerStopped&) {
			}
		}
		workers--;
		Clock::wake();
	});
	thread.detach();
	workers++; // it can't have ended yet: its body waits for the lock
}

void stopWorkers()
{
	round++;
	Clock::wake();
}

void joinWorkers()
{
	stopWorkers();
	unlock();
	while (workers > 0)
		Clock::wait(INT32_MAX, [] { return workers == 0; });
	lock();
}

} // namespace vestarn::GameLock

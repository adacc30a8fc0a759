#pragma once

#include <atomic>
#include <cstdint>
#include <functional>
#include <type_traits>

/**
 * All game state stands under one lock. The main thread holds it during each call of the host; a worker
 * thread (auto-play, travel) holds it for its whole body and lets go in the four calls `sleep`, `wait`,
 * `onMain` and `blocking` only. Code in between never locks. Whoever came first gets the lock first, or a
 * busy worker would starve the picture.
 *
 * After one of the four calls nothing is taken for granted: others have run meanwhile.
 */
namespace vestarn::GameLock {

void lock();
void unlock();
bool isHeldHere();

/** Holds the lock for a block. */
struct Hold {
	Hold() { lock(); }
	~Hold() { unlock(); }
	Hold(const Hold&) = delete;
	Hold& operator=(const Hold&) = delete;
};

/** Something that a worker can wait for: a message handler pulses it. */
class Gate {
public:
	/** Wakes all that wait. Called under the lock. */
	void pulse();

private:
	friend bool wait(Gate&, std::int64_t);
	std::atomic<std::uint64_t> pulses_{0};
};

/** Throws WorkerStopped when this worker shall end. */
void endIfStopped();

// The four calls in which a worker lets go. All throw WorkerStopped once the worker shall end.

void sleep(std::int64_t milliseconds);

/** False when the time ran out. No pulse since the caller took the lock is missed. */
bool wait(Gate& gate, std::int64_t milliseconds);

/** Has the main thread do it in its next step, and waits for that. */
void onMain(const std::function<void()>& work);

/** Does without the lock what may take long: files, other programs. Touches no game state. */
template <class Work>
auto blocking(Work work)
{
	struct Away {
		Away() { unlock(); }
		~Away() { lock(); }
	};
	if constexpr (std::is_void_v<std::invoke_result_t<Work>>) {
		{
			const Away away;
			work();
		}
		endIfStopped();
	} else {
		auto result = [&] {
			const Away away;
			return work();
		}();
		endIfStopped();
		return result;
	}
}

/** Starts a worker thread. Called under the lock; the body runs under it too, and under a guard. */
void startWorker(const char* name, std::function<void()> body);

/** Ends every worker at its next call of the four. Called under the lock when a login is over. */
void stopWorkers();

/** The same, and waits until all are gone, letting the lock go meanwhile. For the end of the client. */
void joinWorkers();

/** Main thread, each step: does what workers have posted with `onMain`. */
void runPosted();

} // namespace vestarn::GameLock

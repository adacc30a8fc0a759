/*
 * Holds requests in order between the threads that ask and the one that sends. `next` shows the
 * front without taking it and `remove` drops it after the write, so a request whose write fails is
 * still first for the next connection.
 */
#include "net/Outbox.h"

#include "core/Log.h"

namespace vestarn {

namespace {

constexpr std::size_t mostRequests = 2000;

} // namespace

void Outbox::add(Message request)
{
	auto added = std::make_shared<const Message>(std::move(request));
	{
		const std::scoped_lock hold(lock_);
		if (requests_.size() == mostRequests) {
			requests_.pop_front();
			Log::seldom(Log::Level::warning, "too many requests wait: the oldest are dropped");
		}
		requests_.push_back(std::move(added));
	}
	changed_.notify_all();
}

Outbox::Request Outbox::next(const std::atomic<bool>& isOver)
{
	std::unique_lock hold(lock_);
	changed_.wait(hold, [&] { return isOver || !requests_.empty(); });
	return isOver ? nullptr : requests_.front();
}

void Outbox::remove(const Request& sent)
{
	const std::scoped_lock hold(lock_);
	// The front may be another by now, if `add` dropped the oldest or `clear` ran during the
	// write.
	if (!requests_.empty() && requests_.front() == sent)
		requests_.pop_front();
}

void Outbox::clear()
{
	const std::scoped_lock hold(lock_);
	requests_.clear();
}

bool Outbox::isEmpty()
{
	const std::scoped_lock hold(lock_);
	return requests_.empty();
}

void Outbox::wake()
{
	{
		// Taken and released at once: a waiter is then either before its look at `isOver` or
		// already asleep, and can't miss the call below.
		const std::scoped_lock hold(lock_);
	}
	changed_.notify_all();
}

} // namespace vestarn

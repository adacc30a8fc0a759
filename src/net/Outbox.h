#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>

#include "net/Message.h"

namespace vestarn {

/** Requests that wait to be sent. */
class Outbox {
public:
	using Request = std::shared_ptr<const Message>;

	/** Of too many the oldest is dropped: the server has no use for it any more. */
	void add(Message request);

	/** Waits for the oldest request, which stays in the list; none once `isOver` holds. */
	Request next(const std::atomic<bool>& isOver);
	void remove(const Request& sent);
	void clear();
	bool isEmpty();

	/** Has `next` look at `isOver` again. */
	void wake();

private:
	std::mutex lock_;
	std::condition_variable changed_;
	std::deque<Request> requests_;
};

} // namespace vestarn

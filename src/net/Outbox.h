#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <string>

#include "net/Message.h"

namespace vestarn {

struct Server {
	std::string host;
	int port;
	bool operator==(const Server&) const = default;
};

/** Requests that wait to be sent, all for one server. They outlive the connection, to go out on the next. */
class Outbox {
public:
	using Request = std::shared_ptr<const Message>;

	/** What was queued for another server is dropped. */
	void address(const Server& server);

	/** Of too many the oldest is dropped: the server has no use for it any more. */
	void add(Message request);

	/** Waits for the oldest request, which stays in the list; none once `isOver` holds. */
	Request next(const std::atomic<bool>& isOver);
	void remove(const Request& sent);
	bool isEmpty();

	/** Has `next` look at `isOver` again. */
	void wake();

private:
	std::mutex lock_;
	std::condition_variable changed_;
	std::optional<Server> server_;
	std::deque<Request> requests_;
};

} // namespace vestarn

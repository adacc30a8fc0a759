#include "net/Session.h"

#include <cstdlib>
#include <mutex>
#include <utility>

#include "core/Clock.h"
#include "core/Log.h"
#include "net/Connection.h"

namespace vestarn {

namespace {

constexpr int largestRequest = 0xFFFF; // its frame can't tell more

class Session : public ISession {
public:
	bool isConnected() override
	{
		const auto connection = current();
		return connection && !connection->isOver();
	}

	void setHandler(IMessageHandler& handler) override { state_.handler = &handler; }

	void connect(const std::string& host, int port) override
	{
		if (isConnected())
			return;
		close(); // the last one may still be about to tell how it ended
		Log::message("host: ", host, ":", port);
		forgetRequests();
		const auto next = std::make_shared<Connection>(Server{host, port}, state_);
		next->open();
		replaceCurrent(next);
	}

	void sendMessage(Message message) override
	{
		if (message.writer().size() > largestRequest)
			Log::warning("request ", message.command, " is too long: ", message.writer().size(), " bytes");
		else
			state_.outbox.add(std::move(message));
	}

	void forgetRequests() { state_.outbox.clear(); }

	void close() override
	{
		Session_ME::isLoggedIn = Session_ME::isAccountAwaited = false;
		Session_ME::whenLoggedIn = {};
		if (const auto last = replaceCurrent(nullptr))
			last->close();
	}

	std::shared_ptr<Connection> current()
	{
		const std::scoped_lock hold(lock_);
		return current_;
	}

	const SessionState& state() const { return state_; }

private:
	std::shared_ptr<Connection> replaceCurrent(std::shared_ptr<Connection> next)
	{
		const std::scoped_lock hold(lock_);
		return std::exchange(current_, std::move(next));
	}

	SessionState state_;
	std::mutex lock_;
	std::shared_ptr<Connection> current_;
};

/** Never destroyed: threads of a connection may outlive `main` by a moment. */
Session& session()
{
	static Session& only = *[] {
		std::atexit([] { session().close(); });
		return new Session;
	}();
	return only;
}

} // namespace

namespace Session_ME {

ISession& gI() { return session(); }

bool connected() { return session().isConnected(); }

bool connecting()
{
	const auto connection = session().current();
	return connection && connection->isConnecting();
}

bool receiving()
{
	const auto connection = session().current();
	return connection && connection->isReceiving();
}

void forgetRequests() { session().forgetRequests(); }

void update(std::int64_t longest)
{
	const auto connection = session().current();
	IMessageHandler* const handler = session().state().handler;
	if (!connection || !handler)
		return;
	connection->watch();
	// What comes in meanwhile waits for the next call, and so does what takes long, or a busy server would
	// stop the picture.
	const std::int64_t end = Clock::steady() + longest;
	for (int left = connection->waitingMessages(); left > 0 && Clock::steady() < end; left--)
		if (auto message = connection->take())
			handler->onMessage(*message);
}

Progress progress()
{
	const auto connection = session().current();
	return connection ? connection->progress() : Progress{};
}

std::string strRecvByteCount()
{
	const std::int64_t bytes = session().state().shownTraffic;
	return bytes == 0 ? "" : text(bytes / 1024, ".", bytes % 1024 / 102, "Kb");
}

} // namespace Session_ME
} // namespace vestarn

#pragma once

#include <atomic>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "host/Socket.h"
#include "net/Message.h"
#include "net/Outbox.h"
#include "net/Session.h"

namespace vestarn {

struct Server {
	std::string host;
	int port;
};

/** What stays when a connection ends. */
struct SessionState {
	std::atomic<IMessageHandler*> handler{nullptr};
	Outbox outbox;
	std::atomic<std::int64_t> bytesSent{0}, bytesReceived{0};
	std::atomic<std::int64_t> shownTraffic{0}; // as of the last message received
};

/** Combines each byte of one direction with the next byte of the key; without a key the bytes stay plain. */
class Scrambler {
public:
	void use(std::vector<std::uint8_t> key) { key_ = std::move(key); }
	void apply(std::span<std::uint8_t> bytes);

private:
	std::vector<std::uint8_t> key_;
	std::size_t position_ = 0;
};

/**
 * One attempt to reach a server and, when it succeeds, the connection. Three threads serve it: one connects,
 * then one sends and one receives. Each keeps the object alive until it ends.
 */
class Connection : public std::enable_shared_from_this<Connection> {
public:
	Connection(Server server, SessionState& session) : server_(std::move(server)), session_(session) {}

	void open();

	/** Ends it at once, from any state: nothing more is sent, reported or handed over. */
	void close();

	bool isOver() const { return isOver_; }
	bool isConnecting() const { return isConnecting_ && !isOver_; }

	/** The rest of a message is on its way. */
	bool isReceiving() const { return restSince_ != 0 && !isOver_; }

	/**
	 * Main thread, now and then: a server that owes an answer or the rest of a message for too long is lost.
	 */
	void watch();

	Session_ME::Progress progress();
	int waitingMessages();

	/** The oldest message that has come in. */
	std::optional<Message> take();

private:
	using Report = void (IMessageHandler::*)();
	struct Ending {
		Report report;
		std::string reason;
	};

	void startThread(void (Connection::*body)());
	void connect();
	void send();
	void receive();

	void write(const Message& request);
	void read(std::span<std::uint8_t> bytes);
	Message readMessage();
	Bytes readPayload(int length);
	void installKey(myReader& in);
	void keep(Message message);
	void waitForMainThread();

	void endAfterLastWords(Report report, const char* reason);
	std::optional<Ending> dueEnding();

	void end(Report report, const char* reason);
	void tell(Report report);
	void stop();
	void stopSending();

	const Server server_;
	SessionState& session_;
	host::Socket socket_;
	Scrambler outgoing_, incoming_;
	std::atomic<bool> isConnecting_{true}, hasKey_{false}, isSendingOver_{false}, isOver_{false};
	std::atomic<int> sent_{0}, received_{0};                 // messages, the key's included
	std::atomic<std::int64_t> restSince_{0}, loginSince_{0}; // when the waiting began, 0 while there is none
	std::int64_t timeConnected_ = 0;

	/** Held while the handler is told something, so that it hears nothing after `close`. */
	std::mutex lock_;
	std::condition_variable taken_;
	std::deque<Message> messages_;
	std::size_t waitingBytes_ = 0;
	std::optional<Ending> ending_; // once the last of them are taken
};

} // namespace vestarn

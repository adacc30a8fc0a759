/*
 * Runs one connection from the first attempt to its end. `connect` opens the socket and asks for
 * the key; then one thread sends from the outbox while another reads messages into a queue, which
 * the main thread empties with `take`. Requests wait until the key has come, because from then on
 * both directions are combined with it. `lock_` guards the queue, its byte count and the pending
 * end. Whichever thread finds a reason to stop calls `end`, and the first call wins: later ones
 * find `isOver_` set and return.
 */
#include "net/Connection.h"

#include <algorithm>
#include <array>
#include <functional>
#include <numeric>
#include <thread>

#include "core/Clock.h"
#include "core/Length.h"
#include "core/Log.h"
#include "net/Cmd.h"

namespace vestarn {

namespace {

constexpr int patience = 10'000;     // milliseconds for the server to answer, and again for its key
constexpr int restPatience = 30'000; // for the next part of a message that has begun
constexpr int refusalTime = 500;     // a connection lost so soon counts as failed
constexpr int receiveBuffer = 128'000;
constexpr int largestPayload = 16 << 20;
constexpr std::size_t payloadStep = 4 << 10;       // such a part arrives in time at 140 bytes a second
constexpr std::size_t mostWaitingBytes = 16 << 20; // then the server has to wait for the main thread
constexpr int headerSize = 3;
constexpr int countedHeaderSize = 5; // as the traffic is shown

// Counts the object as well, so that many empty messages add up too. The length is that of the
// whole payload, not of the unread rest, so `take` subtracts exactly what `keep` added.
std::size_t memoryOf(Message& message) { return sizeof(Message) + message.reader().length(); }

std::vector<std::uint8_t> frameOf(const Message& request)
{
	const Bytes payload = request.getData();
	const int length = payload ? payload.length() : 0;
	// A payload of 300 bytes gives the length bytes 1 and 44.
	std::vector<std::uint8_t> frame{static_cast<std::uint8_t>(request.command),
									static_cast<std::uint8_t>(length >> 8),
									static_cast<std::uint8_t>(length)};
	frame.insert(frame.end(), payload.begin(), payload.end());
	return frame;
}

} // namespace

// The place in the key carries over from call to call, so a stream may be handed over in pieces of
// any size, but each byte must pass once and in order.
void Scrambler::apply(std::span<std::uint8_t> bytes)
{
	if (key_.empty())
		return;
	for (auto& byte : bytes) {
		byte ^= key_[position_];
		if (++position_ == key_.size())
			position_ = 0;
	}
}

void Connection::open() { startThread(&Connection::connect); }

void Connection::startThread(void (Connection::*body)())
{
	// The thread owns a share of the object. That needs a `shared_ptr` to exist already, so `open`
	// can't be called from the constructor.
	std::thread([self = shared_from_this(), body] { (self.get()->*body)(); }).detach();
}

void Connection::close()
{
	const std::scoped_lock hold(lock_);
	stop();
	messages_.clear();
	waitingBytes_ = 0;
}

// Callers hold `lock_`. Otherwise `isOver_` could change between the receiver's check and its
// sleep in `waitForMainThread`, and the wake-up would be lost.
void Connection::stop()
{
	isOver_ = true;
	stopSending();
	socket_.close();
	taken_.notify_all();
}

void Connection::stopSending()
{
	// Set before the two calls that wake the sender, which may be waiting for a request or still
	// for the key: it looks at this flag again when woken.
	isSendingOver_ = true;
	session_.outbox.wake();
	Clock::wake();
}

void Connection::end(Report report, const char* reason)
{
	const std::scoped_lock hold(lock_);
	if (isOver_)
		return;
	stop();
	Log::warning("the connection has ended: ", reason);
	tell(report);
}

void Connection::tell(Report report)
{
	if (IMessageHandler* const handler = session_.handler)
		(handler->*report)();
}

void Connection::connect()
{
	try {
		socket_.connect(server_.host, server_.port, patience, receiveBuffer);
		// A plain field is enough, since it is written before the receiver starts, and only that
		// thread reads it.
		timeConnected_ = Clock::steady();
		isConnecting_ = false;
		// Sent from here while there is no sender yet, so `outgoing_` is used by one thread at a
		// time. It goes out plain, as there is no key.
		write(Message(Cmd::GET_SESSION_ID));
		{
			const std::scoped_lock hold(lock_);
			if (!isOver_)
				tell(&IMessageHandler::onConnectOK);
		}
		startThread(&Connection::send);
		startThread(&Connection::receive);
	} catch (const std::exception& failure) {
		end(&IMessageHandler::onConnectionFail, failure.what());
	}
}

void Connection::send()
{
	// The wait also ends well when sending is over. Then `next` gives no request and the loop is
	// never entered.
	if (!Clock::wait(patience, [&] { return hasKey_ || isSendingOver_; }))
		return end(&IMessageHandler::onConnectionFail, "the server has sent no key");
	try {
		while (const auto request = session_.outbox.next(isSendingOver_)) {
			write(*request);
			session_.outbox.remove(request);
		}
	} catch (const std::exception&) {
		// What was not sent waits for the next connection. How this one has ended is for `receive` to tell:
		// it may still find the server's last words.
	}
}

void Connection::write(const Message& request)
{
	auto frame = frameOf(request);
	outgoing_.apply(frame);
	// Before the write: set after it, this could overwrite the 0 of an answer that came quickly,
	// and `watch` would report a server that has answered.
	if (request.command == Cmd::NOT_LOGIN)
		loginSince_ = Clock::steady();
	socket_.write(frame);
	// The frame has 3 bytes of header, but 5 are counted: a payload of 10 bytes adds 5 - 3 + 13 =
	// 15.
	session_.bytesSent += countedHeaderSize - headerSize + frame.size();
	sent_++;
}

void Connection::receive()
{
	try {
		while (true) {
			Message message = readMessage();
			if (message.command == Cmd::GET_SESSION_ID)
				installKey(message.reader());
			else
				keep(std::move(message));
			// Counted after the key is in use or the message is in the queue, so `progress` never
			// counts one that is still being handled.
			received_++;
		}
	} catch (const std::exception& failure) {
		const bool isRefused = Clock::steady() - timeConnected_ <= refusalTime;
		stopSending();
		endAfterLastWords(isRefused ? &IMessageHandler::onConnectionFail : &IMessageHandler::onDisconnected,
						  failure.what());
	}
}

/** While there are any the main thread ends it, so that it always learns of the end in its next step. */
void Connection::endAfterLastWords(Report report, const char* reason)
{
	{
		// The queue is checked and the end is noted under one lock. `watch` finds it through
		// `dueEnding` once `take` has emptied the queue.
		const std::scoped_lock hold(lock_);
		if (!messages_.empty()) {
			ending_ = {report, reason};
			return;
		}
	}
	// Outside the block above, because `end` locks the same mutex, which can't be locked twice by
	// one thread.
	end(report, reason);
}

void Connection::read(std::span<std::uint8_t> bytes)
{
	socket_.read(bytes);
	incoming_.apply(bytes);
}

Message Connection::readMessage()
{
	std::array<std::uint8_t, headerSize> header;
	read(header);
	std::uint8_t command = header[0];
	std::int32_t length = header[1] << 8 | header[2];
	// In this longer form the second byte is the command and the length has four bytes. After the
	// marker, 5, 0, 1, 0, 0 mean command 5 with 65,536 bytes.
	if (static_cast<std::int8_t>(command) == Cmd::FULL_SIZE) {
		std::array<std::uint8_t, 3> rest;
		read(rest);
		command = header[1];
		length = header[2] << 24 | rest[0] << 16 | rest[1] << 8 | rest[2];
	}
	loginSince_ = 0; // an answer, however long the rest takes
	Message message(static_cast<std::int8_t>(command), readPayload(checkedLength(length, largestPayload)));
	session_.bytesReceived += countedHeaderSize + length;
	session_.shownTraffic = session_.bytesSent + session_.bytesReceived;
	return message;
}

Bytes Connection::readPayload(int length)
{
	// Memory grows with what arrives, not with what the header announces, and the time allowed
	// starts anew with each step. 10,000 bytes are read as 4,096, 4,096 and 1,808.
	std::vector<std::uint8_t> payload;
	while (const std::size_t left = length - payload.size()) {
		const std::size_t step = std::min(left, payloadStep);
		payload.resize(payload.size() + step);
		restSince_ = Clock::steady();
		read(std::span(payload).last(step));
	}
	restSince_ = 0;
	return Bytes(std::span(payload));
}

/** Each byte of the key is combined with all before it. */
void Connection::installKey(myReader& in)
{
	// A second key is ignored: the sender may be using `outgoing_` from the moment `hasKey_` is
	// set.
	if (hasKey_)
		return;
	const int length = in.readByte();
	// The length is a signed byte, so a key has 1 to 127 bytes, and the payload must hold them
	// all.
	if (length < 1 || length > in.available())
		return end(&IMessageHandler::onConnectionFail, "unusable key");
	std::vector<std::uint8_t> key(length);
	in.read(key);
	// The bytes 1, 2, 4 become 1, 3, 7.
	std::partial_sum(key.begin(), key.end(), key.begin(), std::bit_xor<std::uint8_t>());
	incoming_.use(key);
	outgoing_.use(key);
	// Comes after both directions have the key, since the sender may write as soon as it sees
	// this.
	hasKey_ = true;
	Clock::wake();
}

void Connection::keep(Message message)
{
	// Waits before it adds, so the queue can pass the limit by one message. While it waits nothing
	// is read from the socket. The lock is free again afterwards, as the next line takes it.
	waitForMainThread();
	const std::scoped_lock hold(lock_);
	if (isOver_)
		return;
	waitingBytes_ += memoryOf(message);
	messages_.push_back(std::move(message));
}

void Connection::waitForMainThread()
{
	std::unique_lock hold(lock_);
	taken_.wait(hold, [&] { return isOver_ || waitingBytes_ <= mostWaitingBytes; });
}

std::optional<Connection::Ending> Connection::dueEnding()
{
	const std::scoped_lock hold(lock_);
	return messages_.empty() ? ending_ : std::nullopt;
}

void Connection::watch()
{
	// `since` is a copy, because the receiver may set the field to 0 between the test and the
	// subtraction, which would then look like a very long wait.
	const auto isLate = [](std::int64_t since, int allowed) {
		return since != 0 && Clock::steady() - since > allowed;
	};
	if (isLate(loginSince_, patience))
		end(&IMessageHandler::onConnectionFail, "the server does not answer");
	else if (isLate(restSince_, restPatience))
		end(&IMessageHandler::onDisconnected, "the server has stopped within a message");
	else if (const auto ending = dueEnding())
		end(ending->report, ending->reason.c_str());
}

Session_ME::Progress Connection::progress()
{
	const std::scoped_lock hold(lock_);
	// Read in this order: the key, once it counts as received, has set the requests free.
	const int received = received_;
	// Until the first write the request for the key is still to come. After it the outbox counts
	// only once the key is there.
	const bool hasMore = sent_ == 0 || (hasKey_ && !session_.outbox.isEmpty());
	return {!isSendingOver_ && hasMore, sent_, received, isOver_ || ending_};
}

int Connection::waitingMessages()
{
	const std::scoped_lock hold(lock_);
	return static_cast<int>(messages_.size());
}

std::optional<Message> Connection::take()
{
	const std::scoped_lock hold(lock_);
	if (messages_.empty())
		return {};
	std::optional<Message> oldest(std::move(messages_.front()));
	messages_.pop_front();
	waitingBytes_ -= memoryOf(*oldest);
	taken_.notify_all();
	return oldest;
}

} // namespace vestarn

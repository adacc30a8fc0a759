#include "practice/Connection.h"

namespace practice {

namespace {

/** A client that asks for everything and reads nothing is let go. */
constexpr std::size_t largestOutbox = 16 << 20;

} // namespace

void Connection::start(std::function<void(Frame)> frameTaker, std::function<void()> closeTaker)
{
	onFrame = std::move(frameTaker);
	onClosed = std::move(closeTaker);
	asio::error_code ignored;
	socket.set_option(asio::ip::tcp::no_delay(true), ignored);
	read();
}

void Connection::read()
{
	socket.async_read_some(asio::buffer(chunk),
						   [self = shared_from_this()](const asio::error_code& error, std::size_t count) {
							   if (error)
								   return self->close();
							   self->received(count);
						   });
}

void Connection::received(std::size_t count)
{
	incoming.apply({chunk.data(), count});
	inbox.insert(inbox.end(), chunk.begin(), chunk.begin() + static_cast<std::ptrdiff_t>(count));
	while (socket.is_open()) {
		auto frame = takeFrame(inbox);
		if (!frame)
			break;
		onFrame(std::move(*frame));
		++framesTaken;
	}
	if (socket.is_open())
		read();
}

void Connection::useKey(const Bytes& sentKey)
{
	incoming = Scrambler(sentKey);
	outgoing = Scrambler(sentKey);
	// What came in the same chunk as the key request was scrambled already.
	incoming.apply(inbox);
}

void Connection::send(Bytes frame)
{
	if (!socket.is_open())
		return;
	++framesSent;
	outgoing.apply(frame);
	outbox.insert(outbox.end(), frame.begin(), frame.end());
	if (outbox.size() > largestOutbox)
		return close();
	if (writing.empty())
		write();
}

void Connection::write()
{
	writing.swap(outbox);
	asio::async_write(socket, asio::buffer(writing),
					  [self = shared_from_this()](const asio::error_code& error, std::size_t) {
						  self->writing.clear();
						  if (error)
							  self->close();
						  else if (!self->outbox.empty())
							  self->write();
					  });
}

void Connection::close()
{
	if (!socket.is_open())
		return;
	asio::error_code ignored;
	socket.shutdown(asio::ip::tcp::socket::shutdown_both, ignored);
	socket.close(ignored);
	// Later: whoever sent the message that ended the line may still be using the session.
	asio::post(socket.get_executor(), [self = shared_from_this()] {
		if (const auto closed = std::exchange(self->onClosed, {}))
			closed();
	});
}

} // namespace practice

#include "practice/Connection.h"

namespace practice {

namespace {

/** A client that asks for everything and reads nothing is let go. */
constexpr std::size_t largestOutbox = 16 << 20;

} // namespace

void Connection::start(std::function<void(Frame)> frameTaker, std::function<void()> closeTaker)
{
	onFrame_ = std::move(frameTaker);
	onClosed_ = std::move(closeTaker);
	asio::error_code ignored;
	socket_.set_option(asio::ip::tcp::no_delay(true), ignored);
	read();
}

void Connection::read()
{
	socket_.async_read_some(asio::buffer(chunk_),
							[self = shared_from_this()](const asio::error_code& error, std::size_t count) {
								if (error)
									return self->close();
								self->received(count);
							});
}

void Connection::received(std::size_t count)
{
	incoming_.apply({chunk_.data(), count});
	inbox_.insert(inbox_.end(), chunk_.begin(), chunk_.begin() + static_cast<std::ptrdiff_t>(count));
	while (socket_.is_open()) {
		auto frame = takeFrame(inbox_);
		if (!frame)
			break;
		onFrame_(std::move(*frame));
		++framesTaken;
	}
	if (socket_.is_open())
		read();
}

void Connection::useKey(const Bytes& sentKey)
{
	incoming_ = Scrambler(sentKey);
	outgoing_ = Scrambler(sentKey);
	// What came in the same chunk as the key request was scrambled already.
	incoming_.apply(inbox_);
}

void Connection::send(Bytes frame)
{
	if (!socket_.is_open())
		return;
	++framesSent;
	outgoing_.apply(frame);
	outbox_.insert(outbox_.end(), frame.begin(), frame.end());
	if (outbox_.size() > largestOutbox)
		return close();
	if (writing_.empty())
		write();
}

void Connection::write()
{
	writing_.swap(outbox_);
	asio::async_write(socket_, asio::buffer(writing_),
					  [self = shared_from_this()](const asio::error_code& error, std::size_t) {
						  self->writing_.clear();
						  if (error)
							  self->close();
						  else if (!self->outbox_.empty())
							  self->write();
					  });
}

void Connection::close()
{
	if (!socket_.is_open())
		return;
	asio::error_code ignored;
	socket_.shutdown(asio::ip::tcp::socket::shutdown_both, ignored);
	socket_.close(ignored);
	// Later: whoever sent the message that ended the line may still be using the session.
	asio::post(socket_.get_executor(), [self = shared_from_this()] {
		if (const auto closed = std::exchange(self->onClosed_, {}))
			closed();
	});
}

} // namespace practice

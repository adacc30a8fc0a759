#pragma once

#include "practice/Wire.h"

#include <asio.hpp>
#include <functional>
#include <memory>

namespace practice {

/** One client's line: takes frames off the socket, scrambles and sends what the world answers. */
class Connection : public std::enable_shared_from_this<Connection> {
public:
	Connection(asio::ip::tcp::socket socket, int id) : id(id), socket_(std::move(socket)) {}

	/** Both are called on the world's thread; onClosed once, whoever ended the line. */
	void start(std::function<void(Frame)> onFrame, std::function<void()> onClosed);
	void send(Bytes frame);
	/** Everything after this, both ways, is scrambled. */
	void useKey(const Bytes& sentKey);
	void close();
	int socket() { return socket_.native_handle(); }
	bool isOpen() const { return socket_.is_open(); }

	const int id;
	int framesTaken = 0, framesSent = 0;

private:
	void read();
	void received(std::size_t count);
	void write();

	asio::ip::tcp::socket socket_;
	std::function<void(Frame)> onFrame_;
	std::function<void()> onClosed_;
	std::array<std::uint8_t, 8192> chunk_{};
	Bytes inbox_;
	Bytes outbox_;
	Bytes writing_;
	Scrambler incoming_;
	Scrambler outgoing_;
};

} // namespace practice

/*
 * Plays the server's side for tests, down to single bytes: a loopback socket accepts connections,
 * and each one carries bytes plainly or XORed with a repeating key. sendKey() has to come before
 * send() and receive(), which index a key that is empty until then. Each direction keeps its own
 * position in the key, so sending and receiving may alternate in any way. Waits for a caller or
 * for bytes end after ten seconds.
 */
#pragma once

#include <arpa/inet.h>
#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <sys/socket.h>
#include <unistd.h>
#include <utility>
#include <vector>

using Raw = std::vector<std::uint8_t>;

/** The server's end of one connection, byte by byte. */
class Peer {
public:
	explicit Peer(int socket) : socket_(socket)
	{
		const timeval patience{.tv_sec = 10, .tv_usec = 0};
		setsockopt(socket_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
	}
	/* The source is left with -1, so its destructor closes nothing and the socket is closed once. */
	Peer(Peer&& other) noexcept : key_(std::move(other.key_)), socket_(std::exchange(other.socket_, -1)) {}
	~Peer() { drop(); }

	void drop()
	{
		if (socket_ >= 0)
			::close(std::exchange(socket_, -1));
	}

	void sendPlain(const Raw& bytes) const
	{
		for (std::size_t done = 0; done < bytes.size();) {
			/* send() may take only part of the bytes, so the loop goes on from there. MSG_NOSIGNAL
			   makes a closed connection an error here instead of a signal that ends the test
			   program. */
			const ssize_t count = ::send(socket_, bytes.data() + done, bytes.size() - done, MSG_NOSIGNAL);
			if (count <= 0)
				throw std::runtime_error("the client has gone");
			done += count;
		}
	}

	/** No more goes either way; a call that waits returns. */
	void endLine() const { shutdown(socket_, SHUT_RDWR); }

	int socket() const { return socket_; }

	/** Fewer when the client ends the connection before. */
	Raw receivePlain(std::size_t count) const
	{
		Raw bytes(count);
		const ssize_t received = recv(socket_, bytes.data(), count, MSG_WAITALL);
		/* An error gives -1, which becomes an empty result. */
		bytes.resize(received < 0 ? 0 : received);
		return bytes;
	}

	/** Takes the request for a key and sends one. */
	void sendKey(const Raw& key = {1, 2, 3, 4})
	{
		receivePlain(3);
		/* The length counts the key and its size byte: 0, 5 for the default key. Its high byte is
		   fixed at 0, so a key may have at most 254 bytes. */
		Raw frame{0xE5, 0, static_cast<std::uint8_t>(key.size() + 1), static_cast<std::uint8_t>(key.size())};
		frame.insert(frame.end(), key.begin(), key.end());
		sendPlain(frame);
		std::uint8_t chained = 0;
		/* Each byte is XORed with all before it: 1, 2, 3, 4 is sent, but 1, 3, 0, 4 is used. */
		for (const auto byte : key)
			key_.push_back(chained ^= byte);
	}

	void send(const Raw& bytes) { sendPlain(scrambled(bytes, sent_)); }
	Raw receive(std::size_t count) { return scrambled(receivePlain(count), received_); }

private:
	Raw scrambled(Raw bytes, std::size_t& position) const
	{
		for (auto& byte : bytes)
			byte ^= key_[position++ % key_.size()];
		return bytes;
	}

	Raw key_;
	std::size_t sent_ = 0, received_ = 0;
	int socket_;
};

/** Listens on the loopback. */
class TestServer {
public:
	/** So many callers may wait to be accepted. */
	explicit TestServer(int waiting = 5)
	{
		sockaddr_in address{};
		address.sin_family = AF_INET;
		address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
		socklen_t size = sizeof address;
		const timeval patience{.tv_sec = 10, .tv_usec = 0};
		setsockopt(socket_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
		bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
		listen(socket_, waiting);
		/* The port was left at 0, so the system chose a free one, which is read back here. */
		getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
		port = ntohs(address.sin_port);
	}
	~TestServer() { ::close(socket_); }

	Peer accept() const { return Peer(::accept(socket_, nullptr, nullptr)); }

	int port = 0;

private:
	int socket_ = ::socket(AF_INET, SOCK_STREAM, 0);
};

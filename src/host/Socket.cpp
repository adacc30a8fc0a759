#include "host/Socket.h"

#include <atomic>
#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <mutex>
#include <netdb.h>
#include <netinet/in.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <utility>

#include "core/Clock.h"
#include "core/Errors.h"
#include "core/Text.h"

namespace vestarn::host {

namespace {

constexpr int glance = 20; // milliseconds between two looks at the clock while connecting

/** Seconds. A line that dies says nothing: it counts as lost when what was sent stays unanswered for so long.
 */
constexpr int patience = 30;

// Who has nothing to send asks whether the other side is still there.
constexpr int quietBeforeAsking = 15, betweenQuestions = 5;

[[noreturn]] void fail(const char* what, int error) { throw Failure(text(what, ": ", std::strerror(error))); }

/** The addresses of a name, looked up on a thread of its own: the system can't be told to stop looking. */
struct Lookup {
	std::atomic<bool> isDone{false};
	int error = 0;
	addrinfo* found = nullptr;

	~Lookup()
	{
		if (found)
			freeaddrinfo(found);
	}
};

std::shared_ptr<Lookup> lookUp(const std::string& host, int port)
{
	auto lookup = std::make_shared<Lookup>();
	std::thread([lookup, host, port] {
		addrinfo wanted{};
		wanted.ai_socktype = SOCK_STREAM;
		wanted.ai_flags = AI_NUMERICSERV;
		lookup->error = getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &lookup->found);
		lookup->isDone = true;
		Clock::wake();
	}).detach();
	return lookup;
}

void setOption(int socket, int level, int option, int value)
{
	setsockopt(socket, level, option, &value, sizeof value);
}

int openSocket(const addrinfo& address, int receiveBuffer)
{
	const int socket = ::socket(address.ai_family, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
	if (socket < 0)
		fail("socket", errno);
	setOption(socket, SOL_SOCKET, SO_RCVBUF, receiveBuffer);
	setOption(socket, SOL_SOCKET, SO_KEEPALIVE, 1);
	setOption(socket, IPPROTO_TCP, TCP_NODELAY, 1);
	setOption(socket, IPPROTO_TCP, TCP_KEEPIDLE, quietBeforeAsking);
	setOption(socket, IPPROTO_TCP, TCP_KEEPINTVL, betweenQuestions);
	setOption(socket, IPPROTO_TCP, TCP_USER_TIMEOUT, patience * 1000);
	return socket;
}

int pendingError(int socket)
{
	int error = 0;
	socklen_t size = sizeof error;
	getsockopt(socket, SOL_SOCKET, SO_ERROR, &error, &size);
	return error;
}

} // namespace

struct Socket::State {
	/** Guards the number of the socket: given back, the system may hand it to another file. */
	std::mutex lock;
	int socket = -1;
	std::atomic<bool> isClosed{false};

	~State() { forget(); }

	void forget()
	{
		const std::scoped_lock hold(lock);
		if (socket >= 0)
			::close(std::exchange(socket, -1));
	}

	void endIfClosed() const
	{
		if (isClosed)
			throw Failure("connection closed");
	}

	std::shared_ptr<Lookup> resolve(const std::string& host, int port, std::int64_t end) const
	{
		auto lookup = lookUp(host, port);
		const bool isAnswered =
			Clock::wait(end - Clock::steady(), [&] { return isClosed || lookup->isDone; });
		endIfClosed();
		if (!isAnswered)
			throw Failure("no answer about the address of " + host);
		if (lookup->error)
			throw Failure(text(host, ": ", gai_strerror(lookup->error)));
		return lookup;
	}

	/** Gives 0 or what went wrong. */
	int tryAddress(const addrinfo& address, int receiveBuffer, std::int64_t end)
	{
		{
			const std::scoped_lock hold(lock);
			socket = openSocket(address, receiveBuffer);
		}
		if (::connect(socket, address.ai_addr, address.ai_addrlen) == 0)
			return 0;
		if (errno != EINPROGRESS)
			return errno;
		pollfd connected{socket, POLLOUT, 0};
		while (poll(&connected, 1, glance) <= 0) {
			endIfClosed();
			if (Clock::steady() >= end)
				return ETIMEDOUT;
		}
		return pendingError(socket);
	}
};

Socket::Socket() : state_(std::make_unique<State>()) {}
Socket::~Socket() = default;

void Socket::connect(const std::string& host, int port, int milliseconds, int receiveBuffer)
{
	const std::int64_t end = Clock::steady() + milliseconds;
	const auto lookup = state_->resolve(host, port, end);
	int error = EHOSTUNREACH;
	for (const addrinfo* address = lookup->found; address; address = address->ai_next) {
		// Each gets half of the time left, so that a dead address doesn't use up what a living one needs.
		const std::int64_t left = end - Clock::steady();
		error = state_->tryAddress(*address, receiveBuffer, end - (address->ai_next ? left / 2 : 0));
		state_->endIfClosed();
		if (error == 0) {
			fcntl(state_->socket, F_SETFL, fcntl(state_->socket, F_GETFL) & ~O_NONBLOCK);
			return;
		}
		state_->forget();
	}
	fail(host.c_str(), error);
}

std::size_t Socket::readSome(std::span<std::uint8_t> bytes)
{
	if (bytes.empty())
		return 0;
	while (true) {
		const ssize_t count = recv(state_->socket, bytes.data(), bytes.size(), 0);
		state_->endIfClosed();
		if (count > 0)
			return count;
		if (count == 0)
			throw Failure("the other side has ended the connection");
		if (errno != EINTR)
			fail("read", errno);
	}
}

void Socket::read(std::span<std::uint8_t> bytes)
{
	while (!bytes.empty())
		bytes = bytes.subspan(readSome(bytes));
}

void Socket::write(std::span<const std::uint8_t> bytes)
{
	while (!bytes.empty()) {
		// Without this flag a lost connection would end the whole program.
		const ssize_t count = send(state_->socket, bytes.data(), bytes.size(), MSG_NOSIGNAL);
		state_->endIfClosed();
		if (count >= 0)
			bytes = bytes.subspan(count);
		else if (errno != EINTR)
			fail("write", errno);
	}
}

void Socket::close()
{
	state_->isClosed = true;
	{
		const std::scoped_lock hold(state_->lock);
		if (state_->socket >= 0)
			shutdown(state_->socket, SHUT_RDWR);
	}
	Clock::wake();
}

} // namespace vestarn::host

#include "host/Socket.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

#include "core/Clock.h"
#include "core/Errors.h"

namespace vestarn::host {
namespace {

using namespace std::chrono;

/** Listens on the loopback; `accept` gives the other end of a connection. */
class Listener {
public:
	explicit Listener(int waiting = 5)
	{
		sockaddr_in address{
			.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
		socklen_t size = sizeof address;
		bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
		listen(socket_, waiting);
		getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
		port = ntohs(address.sin_port);
	}
	~Listener() { ::close(socket_); }
	int accept() const { return ::accept(socket_, nullptr, nullptr); }

	int port = 0;

private:
	int socket_ = ::socket(AF_INET, SOCK_STREAM, 0);
};

/** Runs a blocking call and closes the socket shortly after it has begun; gives how long it outlived that. */
template <class Call>
milliseconds outlivesClose(Socket& socket, Call call)
{
	steady_clock::time_point closed;
	std::jthread closer([&] {
		std::this_thread::sleep_for(100ms);
		closed = steady_clock::now();
		socket.close();
	});
	EXPECT_THROW(call(), Failure);
	const auto ended = steady_clock::now();
	closer.join();
	return duration_cast<milliseconds>(ended - closed);
}

TEST(Socket, CarriesBytesBothWays)
{
	const Listener listener;
	Socket socket;
	socket.connect("localhost", listener.port, 5000, 128'000);
	const int peer = listener.accept();

	std::vector<std::uint8_t> sent(3'000'000);
	for (std::size_t i = 0; i < sent.size(); i++)
		sent[i] = static_cast<std::uint8_t>(i * 7 + i / 256);
	std::jthread echo([&] {
		std::vector<std::uint8_t> bytes(10'000);
		for (ssize_t count; (count = recv(peer, bytes.data(), bytes.size(), 0)) > 0;)
			for (ssize_t done = 0; done < count;)
				done += send(peer, bytes.data() + done, count - done, 0);
	});
	std::jthread writer([&] { socket.write(sent); });
	std::vector<std::uint8_t> received(sent.size());
	socket.read(received);
	EXPECT_EQ(received, sent);

	writer.join();
	shutdown(peer, SHUT_RDWR);
	EXPECT_THROW(socket.read(received), Failure);
	for (int i = 0; i < 3; i++) // the first goes into the void, later ones meet the end: none may kill us
		try {
			socket.write(sent);
		} catch (const Failure&) {
		}
	echo.join();
	::close(peer);
}

TEST(Socket, CloseEndsEveryCallAtOnce)
{
	std::vector<std::uint8_t> bytes(10'000'000);
	const Listener listener;
	{
		Socket socket;
		socket.connect("127.0.0.1", listener.port, 5000, 128'000);
		EXPECT_LT(outlivesClose(socket, [&] { socket.read(bytes); }), 1s);
		EXPECT_THROW(socket.connect("127.0.0.1", listener.port, 5000, 128'000), Failure);
	}
	{
		Socket socket;
		socket.connect("127.0.0.1", listener.port, 5000, 128'000);
		EXPECT_LT(outlivesClose(socket, [&] { socket.write(bytes); }), 1s);
	}
}

/** A listener whose queue is full answers no further caller. */
struct SilentServer {
	SilentServer()
	{
		for (auto& caller : callers)
			try {
				caller.connect("127.0.0.1", listener.port, 200, 128'000);
			} catch (const Failure&) {
			}
	}

	const Listener listener{0};
	Socket callers[3];
};

TEST(Socket, ConnectingEndsByCloseAndByTheClock)
{
	const SilentServer server;
	{
		Socket socket;
		EXPECT_LT(outlivesClose(socket,
								[&] { socket.connect("127.0.0.1", server.listener.port, 60'000, 128'000); }),
				  1s);
	}
	Clock::stop();
	std::jthread hand([] {
		std::this_thread::sleep_for(100ms);
		Clock::turn(60'000);
	});
	Socket socket;
	const auto start = steady_clock::now();
	EXPECT_THROW(socket.connect("127.0.0.1", server.listener.port, 60'000, 128'000), Failure);
	EXPECT_GE(steady_clock::now() - start, 90ms);
	EXPECT_LT(steady_clock::now() - start, 1s);
}

TEST(Socket, ARefusedConnectionSaysWhere)
{
	int port = 0;
	{
		port = Listener().port;
	}
	Socket socket;
	try {
		socket.connect("127.0.0.1", port, 5000, 128'000);
		FAIL();
	} catch (const Failure& failure) {
		EXPECT_STREQ(failure.what(), "127.0.0.1: Connection refused");
	}
}

} // namespace
} // namespace vestarn::host

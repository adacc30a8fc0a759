/*
 * Runs real sockets against a local server and checks that bytes arrive whole and that a blocked
 * call ends with a Failure on close, on timeout or on a dead line. A second thread closes the
 * socket, turns the clock or echoes while the first is blocked. The upper time limits are
 * generous, as they only tell a call that ended from one that hangs.
 */
#include "host/Socket.h"

#include <gtest/gtest.h>
#include <thread>
#include <vector>

#include "core/Clock.h"
#include "core/Errors.h"
#include "support/DeadLine.h"
#include "support/TestServer.h"

namespace vestarn::host {
namespace {

using namespace std::chrono;

constexpr auto longAfter = 10s; // the calls themselves would last a minute or for ever

/** Runs a blocking call and closes the socket shortly after it has begun; gives how long it outlived that. */
template <class Call>
milliseconds outlivesClose(Socket& socket, Call call)
{
	steady_clock::time_point closed;
	std::jthread closer([&] {
		// Gives the call time to block before the socket is closed.
		std::this_thread::sleep_for(100ms);
		closed = steady_clock::now();
		socket.close();
	});
	EXPECT_THROW(call(), Failure);
	const auto ended = steady_clock::now();
	// Only after the join may closed be read, since the other thread writes it.
	closer.join();
	return duration_cast<milliseconds>(ended - closed);
}

TEST(Socket, CarriesBytesBothWays)
{
	const TestServer server;
	Socket socket;
	// Works before accept in the same thread, because the system queues the connection.
	socket.connect("localhost", server.port, 5000, 128'000);
	const Peer peer = server.accept();

	std::vector<std::uint8_t> sent(3'000'000);
	// A plain i * 7 would repeat every 256 bytes. The second term shifts each block by one: byte 0
	// is 0, byte 256 is 1, so swapped blocks show.
	for (std::size_t i = 0; i < sent.size(); i++)
		sent[i] = static_cast<std::uint8_t>(i * 7 + i / 256);
	std::jthread echo([&] {
		for (Raw bytes; !(bytes = peer.receivePlain(10'000)).empty();)
			peer.sendPlain(bytes);
	});
	// Writing everything before reading could block both ends once the buffers are full.
	std::jthread writer([&] { socket.write(sent); });
	std::vector<std::uint8_t> received(sent.size());
	socket.read(received);
	EXPECT_EQ(received, sent);

	writer.join();
	peer.endLine();
	EXPECT_THROW(socket.read(received), Failure);
	for (int i = 0; i < 3; i++) // the first goes into the void, later ones meet the end: none may kill us
		try {
			socket.write(sent);
		} catch (const Failure&) {
		}
	echo.join();
}

TEST(Socket, CloseEndsEveryCallAtOnce)
{
	std::vector<std::uint8_t> bytes(10'000'000);
	const TestServer server;
	{
		Socket socket;
		socket.connect("127.0.0.1", server.port, 5000, 128'000);
		EXPECT_LT(outlivesClose(socket, [&] { socket.read(bytes); }), longAfter);
		// Close is final: the server still listens, yet this socket may not connect again.
		EXPECT_THROW(socket.connect("127.0.0.1", server.port, 5000, 128'000), Failure);
	}
	{
		Socket socket;
		socket.connect("127.0.0.1", server.port, 5000, 128'000);
		// Nobody reads at the other end, so the buffers fill up and write blocks.
		EXPECT_LT(outlivesClose(socket, [&] { socket.write(bytes); }), longAfter);
	}
}

/** In real time: the system itself finds out. */
TEST(Socket, ALineThatDiesWithoutAFarewellIsLostAfterHalfAMinute)
{
	if (!canCutCables())
		GTEST_SKIP() << "this user may not filter a socket here";
	const auto lasts = [](bool isWriting) {
		const TestServer server;
		Socket socket;
		socket.connect("127.0.0.1", server.port, 5000, 128'000);
		const Peer peer = server.accept();
		cutCable(peer.socket());
		const auto start = steady_clock::now();
		// Declared after the socket, so it is stopped and joined before the socket is destroyed.
		std::jthread writer([&](const std::stop_token& end) {
			try {
				for (; isWriting && !end.stop_requested(); std::this_thread::sleep_for(200ms))
					socket.write(Raw{1});
			} catch (const Failure&) {
			}
		});
		Raw answer(1);
		EXPECT_THROW(socket.read(answer), Failure);
		return steady_clock::now() - start;
	};
	// The silent line and the writing one run side by side, which saves waiting out the half
	// minute twice.
	std::jthread quiet([&] { EXPECT_LT(lasts(false), 45s); });
	const auto busy = lasts(true);
	EXPECT_LT(busy, 45s);
	EXPECT_GT(busy, 20s) << "a slow line is no dead one";
}

/** A listener whose queue is full answers no further caller. */
struct SilentServer {
	SilentServer()
	{
		for (auto& caller : callers)
			try {
				// Callers that fail here are expected; they find the queue already full.
				caller.connect("127.0.0.1", server.port, 200, 128'000);
			} catch (const Failure&) {
			}
	}

	const TestServer server{0};
	Socket callers[3];
};

TEST(Socket, ConnectingEndsByCloseAndByTheClock)
{
	const SilentServer silent;
	{
		Socket socket;
		EXPECT_LT(
			outlivesClose(socket, [&] { socket.connect("127.0.0.1", silent.server.port, 60'000, 128'000); }),
			longAfter);
	}
	// Not earlier, because the callers in SilentServer need a running clock to reach their limit
	// of 200.
	Clock::stop();
	const auto start = steady_clock::now();
	std::jthread hand([] {
		// Turning the clock before connect has begun would move its start too, and its limit would
		// never pass.
		std::this_thread::sleep_for(100ms);
		Clock::turn(60'000);
	});
	Socket socket;
	EXPECT_THROW(socket.connect("127.0.0.1", silent.server.port, 60'000, 128'000), Failure);
	EXPECT_GE(steady_clock::now() - start, 100ms);
	EXPECT_LT(steady_clock::now() - start, longAfter);
}

TEST(Socket, ARefusedConnectionSaysWhere)
{
	int port = 0;
	{
		// The temporary server is gone after this statement, which leaves a port where nobody
		// listens.
		port = TestServer().port;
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

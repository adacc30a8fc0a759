/*
 * Runs the real session over loopback sockets against a TestServer in the same process, with the
 * test playing the server's side through a Peer. A test connects, usually sends a key, then
 * compares raw bytes or what Notes has written down. Messages reach Notes when the test calls
 * Session_ME::update(), while openings, failures and losses are polled with soon(). Tests about
 * time stop the Clock and turn it by hand. Session and Clock are shared by the process, so the
 * fixture closes the one and restarts the other after each test.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <chrono>
#include <cstdlib>
#include <functional>
#include <thread>

#include "core/Clock.h"
#include "core/Log.h"
#include "net/Cmd.h"
#include "net/Session.h"
#include "support/Soon.h"
#include "support/TestServer.h"

namespace vestarn {
namespace {

using namespace std::chrono_literals;

/** Writes down what the session tells. */
struct Notes : IMessageHandler {
	void onMessage(Message& msg) override
	{
		commands.push_back(msg.command);
		lengths.push_back(msg.reader().length());
		if (onEach)
			onEach();
	}
	void onConnectionFail() override { failed++; }
	void onDisconnected() override { lost++; }
	void onConnectOK() override { opened++; }

	// The vectors are plain because messages come inside update() on the test's thread; the
	// counters are atomic because the session's threads may raise them while a test polls.
	std::vector<int> commands, lengths;
	std::function<void()> onEach;
	std::atomic<int> failed{0}, lost{0}, opened{0};
};

Message request(int command, int fields = 0)
{
	Message message(command);
	for (int i = 0; i < fields; i++)
		message.writer().writeByte(i);
	return message;
}

struct SessionTest : testing::Test {
	SessionTest() { session.setHandler(notes); }

	// Quits as the client does, with the threads still on their way.
	~SessionTest() override
	{
		// Runs before the members are destroyed, so the session is closed while the server still
		// exists.
		session.close();
		Clock::run();
	}

	Peer connected(const TestServer& server)
	{
		session.connect("127.0.0.1", server.port);
		EXPECT_TRUE(Session_ME::connected());
		return server.accept();
	}

	Peer connectedWithKey(const TestServer& server)
	{
		Peer peer = connected(server);
		peer.sendKey();
		return peer;
	}

	bool receives(std::size_t count)
	{
		return soon([&] {
			Session_ME::update();
			return notes.commands.size() >= count;
		});
	}

	/** The threads of the session may tell it something to the very end. */
	Notes& notes = *new Notes;
	ISession& session = Session_ME::gI();
	const TestServer server;
};

TEST_F(SessionTest, RequestsWaitForTheKeyAndGoOutScrambledInOrder)
{
	session.connect("127.0.0.1", server.port);
	session.sendMessage(request(1));
	session.sendMessage(request(-30, 2));
	Peer peer = server.accept();
	// No key has come yet, so the key request, 0xE5 (-27) with length 0, goes out alone and both
	// messages wait.
	EXPECT_EQ(peer.receivePlain(3), (Raw{0xE5, 0, 0}));
	EXPECT_TRUE(soon([&] { return notes.opened == 1; }));
	EXPECT_FALSE(Session_ME::connecting());

	// The payload is a count, 3, and three key bytes. Each is XORed with the result before it: 1,
	// then 2 ^ 1 = 3, then 7 ^ 3 = 4.
	peer.sendPlain({0xE5, 0, 4, 3, 1, 2, 7}); // chained: 1, 3, 4
	// The key runs on from one message into the next: the first takes 1, 3, 4 and the second 1, 3,
	// 4, 1, 3. Command -30 is 0xE2.
	EXPECT_EQ(peer.receivePlain(8), (Raw{1 ^ 1, 0 ^ 3, 0 ^ 4, 0xE2 ^ 1, 0 ^ 3, 2 ^ 4, 0 ^ 1, 1 ^ 3}));
}

TEST_F(SessionTest, MessagesOfBothSizesArriveInOrder)
{
	Peer peer = connectedWithKey(server);
	peer.send({5, 0, 1, 9});
	// 0xE0 marks the long form: the real command, 6, comes next, then four length bytes,
	// 0x00011170 = 65,536 + 4,464.
	Raw large{0xE0, 6, 0, 1, 0x11, 0x70}; // 70,000 bytes
	large.resize(6 + 70'000);
	peer.send(large);
	peer.send({7, 0, 0});
	ASSERT_TRUE(receives(3));
	EXPECT_EQ(notes.commands, (std::vector{5, 6, 7}));
	// The byte count checked after this is cut, not rounded: these three messages alone are 4 +
	// 70,006 + 3 = 70,013 bytes, or 68.37 times 1024.
	EXPECT_EQ(notes.lengths, (std::vector{1, 70'000, 0}));
	// The client's request, the key, and these three.
	EXPECT_EQ(Session_ME::strRecvByteCount(), "68.3Kb");
}

TEST_F(SessionTest, ALineOf140BytesASecondIsGoodEnough)
{
	constexpr int partLength = 4096, parts = 3;
	Clock::stop();
	Peer peer = connectedWithKey(server);
	session.sendMessage(request(Cmd::NOT_LOGIN));
	peer.receive(3);
	peer.send({5, parts * partLength >> 8, 0});
	for (int part = 0; part < parts; part++) {
		std::this_thread::sleep_for(300ms); // until the client waits for it
		// 4096 * 1000 / 140 = 29,257 ms pass before each part, and the session must still not give
		// up on the line.
		Clock::turn(partLength * 1000 / 140);
		Session_ME::update();
		peer.send(Raw(partLength));
	}
	ASSERT_TRUE(receives(1));
	EXPECT_EQ(notes.failed + notes.lost, 0);
}

struct Drop {
	int afterMilliseconds;
	int failed, lost;
};

struct DropTest : SessionTest, testing::WithParamInterface<Drop> {};

TEST_P(DropTest, TellsARefusalFromALoss)
{
	Clock::stop();
	Peer peer = connectedWithKey(server);
	// The opening has to be told before the clock turns, so that the whole delay lies after it. A
	// drop after 300 ms counts as a failure, one after 2000 ms as a loss.
	ASSERT_TRUE(soon([&] { return notes.opened == 1; }));
	Clock::turn(GetParam().afterMilliseconds);
	peer.drop();
	ASSERT_TRUE(soon([&] { return notes.failed + notes.lost > 0; }));
	EXPECT_EQ(notes.failed, GetParam().failed);
	EXPECT_EQ(notes.lost, GetParam().lost);
	EXPECT_FALSE(Session_ME::connected());
}

INSTANTIATE_TEST_SUITE_P(Session, DropTest, testing::Values(Drop{300, 1, 0}, Drop{2000, 0, 1}));

struct BadServer {
	const char* name;
	Raw answer;
	bool isFailure;
};

struct BadServerTest : SessionTest, testing::WithParamInterface<BadServer> {};

TEST_P(BadServerTest, EndsTheConnection)
{
	Clock::stop();
	const Peer peer = connected(server);
	ASSERT_TRUE(soon([&] { return notes.opened == 1; }));
	// After two seconds a plain drop would be a loss, so a failure here comes from the bad key
	// itself.
	Clock::turn(2000);
	peer.sendPlain(GetParam().answer);
	ASSERT_TRUE(soon([&] { return notes.failed + notes.lost > 0; }));
	EXPECT_EQ(notes.failed, GetParam().isFailure);
	EXPECT_FALSE(Session_ME::connected());
	EXPECT_EQ(peer.receivePlain(4), (Raw{0xE5, 0, 0})); // and nothing more
}

// In the key answers the count follows the length: 0xFF is -1, and CutKey promises 4 bytes but
// brings 2. The last two use the long form with the lengths 0x80000000, negative as a signed int,
// and 0x7F000000, over two billion.
INSTANTIATE_TEST_SUITE_P(Session, BadServerTest,
						 testing::Values(BadServer{"EmptyKey", {0xE5, 0, 1, 0}, true},
										 BadServer{"KeyWithoutCount", {0xE5, 0, 0}, true},
										 BadServer{"NegativeKey", {0xE5, 0, 3, 0xFF, 1, 2}, true},
										 BadServer{"CutKey", {0xE5, 0, 3, 4, 1, 2}, true},
										 BadServer{"NegativeLength", {0xE0, 6, 0x80, 0, 0, 0}, false},
										 BadServer{"HugeLength", {0xE0, 6, 0x7F, 0, 0, 0}, false}),
						 [](const auto& info) { return info.param.name; });

TEST_F(SessionTest, AServerWithoutAnswerCountsAsFailed)
{
	Clock::stop();
	const Peer silent = connected(server);
	ASSERT_TRUE(soon([&] {
		Clock::turn(1000);
		return notes.failed == 1;
	}));
	EXPECT_FALSE(Session_ME::connected());

	int port = 0;
	{
		// The temporary server is gone after this statement, so nobody listens on its port and the
		// connection fails.
		port = TestServer().port;
	}
	session.connect("127.0.0.1", port);
	EXPECT_TRUE(soon([&] { return notes.failed == 2; }));
	EXPECT_EQ(notes.lost, 0);
}

TEST_F(SessionTest, NothingFromBeforeGoesOutOnANewConnection)
{
	{
		const Peer peer = connected(server);
		session.sendMessage(request(1, 1));
	}
	ASSERT_TRUE(soon([&] { return !Session_ME::connected(); }));
	session.sendMessage(request(2, 1));
	Peer peer = connectedWithKey(server);
	session.sendMessage(request(3));
	EXPECT_EQ(peer.receive(3), (Raw{3, 0, 0}));
}

TEST_F(SessionTest, AQuickChangeOfServerLeavesNothingOfTheOldOne)
{
	Peer old = connectedWithKey(server);
	old.send({5, 0, 0});
	// Something has arrived, but update() has not run, so command 5 is not handed over before the
	// close.
	ASSERT_TRUE(soon([&] { return !Session_ME::strRecvByteCount().empty(); }));
	session.close();
	EXPECT_FALSE(Session_ME::connected());

	const TestServer other;
	session.connect("127.0.0.1", other.port);
	session.connect("127.0.0.1", server.port); // one is enough
	session.sendMessage(request(9));
	Peer peer = other.accept();
	peer.sendKey({0x55});
	EXPECT_EQ(peer.receive(3), (Raw{9, 0, 0}));
	EXPECT_TRUE(old.receivePlain(1).empty());
	peer.send({6, 0, 0});
	ASSERT_TRUE(receives(1));
	EXPECT_EQ(notes.commands, std::vector{6});
	EXPECT_EQ(notes.failed + notes.lost, 0);
}

TEST_F(SessionTest, AMessageMayCloseTheSession)
{
	Peer peer = connectedWithKey(server);
	notes.onEach = [&] { session.close(); };
	for (const std::uint8_t command : {5, 6, 7})
		peer.send({command, 0, 0});
	ASSERT_TRUE(receives(1));
	std::this_thread::sleep_for(20ms);
	Session_ME::update();
	EXPECT_EQ(notes.commands, std::vector{5});
}

TEST_F(SessionTest, TheLastWordsComeBeforeTheLoss)
{
	Peer peer = connectedWithKey(server);
	peer.send({5, 0, 0});
	peer.drop();
	std::this_thread::sleep_for(50ms);
	// The end of the connection is held back while command 5 still waits to be fetched.
	EXPECT_EQ(notes.failed + notes.lost, 0);
	ASSERT_TRUE(receives(1));
	ASSERT_TRUE(soon([&] {
		Session_ME::update();
		return notes.failed + notes.lost == 1;
	}));
}

TEST_F(SessionTest, ATooLongRequestIsDroppedAndNoPayloadIsLogged)
{
	static std::string log;
	Log::isDebugOn = true;
	Log::setSink([](Log::Level, const std::string& line) { log += line + "\n"; });
	Peer peer = connectedWithKey(server);
	Message tooLong(1);
	tooLong.writer().writeUTF("secret");
	// writeUTF gives 2 length bytes and 6 letters, so the payload is 8 + 65,528 = 65,536 bytes,
	// one more than a two-byte length can hold.
	tooLong.writer().write(Bytes(65'528));
	session.sendMessage(std::move(tooLong));
	Message login(2);
	login.writer().writeUTF("secret");
	session.sendMessage(std::move(login));
	EXPECT_EQ(peer.receive(3), (Raw{2, 0, 8}));
	Log::setSink({});
	EXPECT_NE(log.find("too long"), std::string::npos);
	EXPECT_EQ(log.find("secret"), std::string::npos);
}

TEST_F(SessionTest, MessagesThatTakeLongLeaveTimeForPicturesInBetween)
{
	Clock::stop();
	Peer peer = connectedWithKey(server);
	for (std::uint8_t command = 1; command <= 6; command++)
		peer.send({command, 0, 0});
	ASSERT_TRUE(soon([] { return Session_ME::progress().received == 7; })) << "with the key";
	// Each message costs 60 ms. An update() goes on after 60 but stops after 120, which makes two
	// messages a call.
	notes.onEach = [] { Clock::turn(60); };
	for (const std::size_t handled : {2, 4, 6}) {
		Session_ME::update();
		EXPECT_EQ(notes.commands.size(), handled);
	}
	EXPECT_EQ(notes.commands, (std::vector{1, 2, 3, 4, 5, 6}));
}

TEST(Session, TheProcessMayEndWhileTheServerIsSilent)
{
	GTEST_FLAG_SET(death_test_style, "threadsafe");
	const auto start = std::chrono::steady_clock::now();
	// The exit code is the number of openings, so 1 also proves that the connection stood. The
	// statics outlive the block, as the session's threads may still use them while exit runs.
	EXPECT_EXIT(
		{
			static Notes notes;
			static const TestServer silent;
			Session_ME::gI().setHandler(notes);
			Session_ME::gI().connect("127.0.0.1", silent.port);
			std::this_thread::sleep_for(100ms);
			std::exit(notes.opened);
		},
		testing::ExitedWithCode(1), "");
	EXPECT_LT(std::chrono::steady_clock::now() - start, 10s);
}

} // namespace
} // namespace vestarn

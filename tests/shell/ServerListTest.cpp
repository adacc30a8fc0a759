/*
 * Hands server lists to GameMidlet and checks the parallel arrays, the two index lookups and the
 * stored record that come out of them. The fixture writes the port of a local TestServer into the
 * settings before the client starts. The lists are static members of GameMidlet, so a test fills
 * them before it looks.
 */
#include "data/RMS.h"
#include "shell/GameMidlet.h"
#include "support/Player.h"
#include "support/TestServer.h"

namespace vestarn {
namespace {

struct ServerListTest : testing::Test {
	ServerListTest()
	{
		host::settings().serverPort = server.port;
		player.starts();
	}

	TestServer server;
	Player player;
};

TEST_F(ServerListTest, CountsTheServersOfEachLanguage)
{
	// C differs from the others in its fifth number: the last index stays at 1, and with
	// isWorldver the world index moves to 2.
	GameMidlet::setServers(
		{{"A", "127.0.0.1", 1, 0, 0}, {"B", "127.0.0.1", 2, 1, 0}, {"C", "127.0.0.1", 60000, 0, 1}});
	EXPECT_EQ(GameMidlet::nameServer, (Array<std::string>{"A", "B", "C"}));
	EXPECT_EQ(GameMidlet::portList, (Array<int>{1, 2, 60000}));
	EXPECT_EQ(GameMidlet::serverST, (Array<std::int8_t>{0, 1, 0}));
	EXPECT_EQ(GameMidlet::getLastIndex(), 1);
	EXPECT_EQ(GameMidlet::getWorldIndex(), 0);
	GameMidlet::isWorldver = true;
	EXPECT_EQ(GameMidlet::getWorldIndex(), 2);
}

TEST_F(ServerListTest, WithoutAnEnglishServerTheLastOneIsTheLast)
{
	GameMidlet::setServers({{"A", "127.0.0.1", 1, 0, 0}, {"B", "127.0.0.1", 2, 1, 0}});
	EXPECT_EQ(GameMidlet::getLastIndex(), 1);
}

TEST_F(ServerListTest, KeepsTheListAsARecord)
{
	GameMidlet::setServers({{"A", "h1", 14444, 0, 0}, {"B", "h2", 14444, 1, 0}});
	const Bytes record = RMS::loadRMS("RUzavu");
	// The number of servers comes first, texts follow a two-byte length, and port 14444 is 0x386C,
	// high byte first.
	const Bytes begins{2, 0, 1, 'A', 0, 2, 'h', '1', 0x38, 0x6C, 0, 0, 0, 0, 1, 'B'};
	// std::equal reads as many bytes from the record as begins holds, so a shorter record has to
	// stop the test here.
	ASSERT_GE(record.length(), begins.length());
	EXPECT_TRUE(std::equal(begins.begin(), begins.end(), record.begin()));
}

TEST_F(ServerListTest, ANameMayHoldAnySign)
{
	host::settings().serverName = "Home, sweet: home";
	GameMidlet::useBuiltServer();
	EXPECT_EQ(GameMidlet::nameServer, (Array<std::string>{"Home, sweet: home"}));
	EXPECT_EQ(GameMidlet::PORT, server.port);
}

} // namespace
} // namespace vestarn

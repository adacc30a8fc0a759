/*
 * Drives a real client against a practice world and checks what it does by itself once its line is
 * gone, and how it deals with other clients on the machine. The fixture logs a guest in. The tests
 * then break the line by command, by stopping the world or by cutting sockets, let the client run
 * step by step, and compare the screen with the logins that the world has recorded. Other clients
 * are played by entries and orders written through ClientFolder. Switches such as autoReconnect
 * are set after the login and need a step before the line is broken.
 */
#include <sys/wait.h>
#include <unistd.h>

#include <set>

#include "autoplay/Code.h"
#include "autoplay/Settings.h"
#include "autoplay/managers/ClientFolder.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Screen.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/GameMidlet.h"
#include "support/Accounts.h"
#include "support/DeadLine.h"

/** A client that is left alone: it takes up a lost line, and knows of the others on its machine. */
namespace vestarn {
namespace {

using namespace MultiClientAutomation;

constexpr int aSecond = 1000 / stepLength;

struct MultiClient : testing::Test {
	static Char& me() { return *Char::getMyChar(); }

	void enters()
	{
		// The login itself is recorded by the world, so the record is emptied afterwards;
		// otherwise the tests that expect no LOGIN at all would count this one.
		lan.entersAs("lanhoa");
		world.command("forget");
	}

	// Declared before the player, who is built with a reference to it and is destroyed first.
	PracticeWorld world;
	Player lan{world};
};

TEST_F(MultiClient, ALostLineIsTakenUpAgainButNotAfterThePlayerHasLeft)
{
	enters();
	const auto isBack = [&](int seconds) {
		lan.waits(seconds * aSecond);
		return Session_ME::isLoggedIn && GameCanvas::currentScreen == GameScr::instance;
	};
	autoReconnect = true;
	lan.waits();
	// The second cut shows that a line which was taken up once is taken up again.
	for (int cut = 0; cut < 2; cut++) {
		world.command("drop");
		EXPECT_TRUE(isBack(10));
		EXPECT_EQ(me().cName, "lanhoa");
	}
	// Leaving by hand has to end the reconnecting: twice the time that was enough above must not
	// bring the player back.
	GameCanvas::resetToLoginScr();
	EXPECT_FALSE(isBack(20));
}

TEST_F(MultiClient, WhoeverHasTypedTheRememberedAccountIsTakenBackToo)
{
	enters();
	GameCanvas::resetToLoginScr();
	lan.waits(5);
	typesAccount(lan, SelectServerScr::uname, SelectServerScr::rememberedPassword().get());
	lan.clicks("Chơi tiếp");
	lan.waits(20);
	lan.clicks("lanhoa").waits(20);
	ASSERT_TRUE(Session_ME::isLoggedIn);
	autoReconnect = true;
	lan.waits();
	world.command("drop");
	lan.waits(10 * aSecond);
	EXPECT_TRUE(Session_ME::isLoggedIn);
}

TEST_F(MultiClient, WhoeverChoosesAnotherAccountMeanwhileIsNotTakenBackToTheLastOne)
{
	enters();
	const std::string guest = SelectServerScr::uname;
	// Reconnecting is switched on under both names, the guest last, so that the settings end on
	// the account that is logged in.
	for (const auto& user : {std::string("lan47"), guest}) {
		Settings::accountIs(GameMidlet::IP, user);
		autoReconnect = true;
	}
	lan.waits();
	// The world is down while the other account is typed and tried, so that attempt cannot succeed
	// either. Once it is up again, a whole minute must pass without any LOGIN.
	world.stop();
	lan.waits(3);
	lan.clicks("OK").waits();
	typesAccount(lan, "lan47", "secret");
	lan.clicks("Chơi tiếp: lan47");
	lan.waits(5);
	lan.clicks("OK").waits();
	world.start();
	lan.waits(60 * aSecond);
	EXPECT_EQ(world.count("LOGIN"), 0);
	lan.clicks("Chơi tiếp").waits(20);
	EXPECT_EQ(world.last("LOGIN")["name"], guest);
	EXPECT_TRUE(Session_ME::isLoggedIn);
}

/** No farewell reaches the client: the system finds out, in real time. */
TEST_F(MultiClient, WhoseLineDiesIsBackWithinAMinuteOfItsReturn)
{
	if (!canCutCables())
		GTEST_SKIP() << "this user may not filter a socket here";
	using namespace std::chrono;
	enters();
	autoReconnect = true;
	lan.waits();
	world.command("silent");
	std::ranges::for_each(world.sockets(), cutCable);
	const auto cut = steady_clock::now();
	// Each turn gives the client one step and 10 ms of real time, because the system's timeouts do
	// not follow the steps of the test. The 45 seconds keep a client that notices nothing from
	// hanging the test.
	while (Session_ME::isLoggedIn && steady_clock::now() - cut < 45s) {
		lan.waits();
		std::this_thread::sleep_for(10ms);
	}
	ASSERT_FALSE(Session_ME::isLoggedIn) << "the client plays on alone";
	// With the cables still cut, its attempts must not make it believe that it is logged in.
	lan.waits(60 * aSecond);
	EXPECT_FALSE(Session_ME::isLoggedIn);

	world.command("silent off");
	std::ranges::for_each(world.sockets(), mendCable);
	lan.waits(60 * aSecond);
	EXPECT_TRUE(Session_ME::isLoggedIn && GameCanvas::currentScreen == GameScr::instance);
	EXPECT_EQ(me().cName, "lanhoa");
}

TEST_F(MultiClient, AServerThatRefusesIsAskedLessAndLessOften)
{
	enters();
	autoReconnect = true;
	lan.waits();
	// The refusal has to be in force before the line falls, or the first attempt would succeed.
	world.command("refuse \"Bảo trì\"");
	world.command("drop");
	for (int minute = 0; minute < 4; minute++) {
		lan.waits(60 * aSecond);
		world.command("drop"); // else the line stands
	}
	// Asking every 10 seconds would make 24 logins in these four minutes, so at most 6 needs
	// growing pauses, and at least 2 shows that it has not given up.
	EXPECT_LE(world.received("LOGIN").size(), 6);
	EXPECT_GE(world.received("LOGIN").size(), 2);
}

TEST_F(MultiClient, AnAccountIsNotTakenBackFromAnotherClientHere)
{
	enters();
	autoReconnect = true;
	lan.waits();
	// This heartbeat is written once and never renewed. After 9 seconds it still holds the client
	// back; after 19 it is too old to count.
	ClientFolder::tell(
		{.pid = 4100, .character = "lanhoa", .account = SelectServerScr::uname, .heartbeat = Clock::wall()});
	world.command("drop");
	lan.waits(9 * aSecond);
	EXPECT_EQ(world.count("LOGIN"), 0);
	lan.waits(10 * aSecond);
	EXPECT_TRUE(Session_ME::isLoggedIn) << "the other one has ended";
}

/** Another client on this machine, as far as this one can see. */
TEST_F(MultiClient, ClientsSeeEachOtherAndTakeOrders)
{
	constexpr int other = 4100;
	enters();
	// Gives this client time to enter itself in the list, which must hold two entries below.
	lan.waits(3 * aSecond);
	ClientFolder::tell(
		{.pid = other, .character = "Mi\tnh", .account = "minh", .mapId = 3, .heartbeat = Clock::wall()});
	const auto clients = listClients();
	ASSERT_EQ(clients.size(), 2);
	// The comparison serves as the index: if the first entry is the other client it yields 0,
	// otherwise 1. The check for lanhoa turns it round.
	const auto& minh = clients[clients[0].pid != other];
	EXPECT_EQ(minh.character, "Mi nh");
	EXPECT_EQ(minh.mapId, 3);
	EXPECT_EQ(clients[clients[0].pid == other].character, "lanhoa");

	// An order to 0 goes to everyone: the other client finds it among its orders, and this one
	// starts a task from it.
	sendCommand(0, "ts|15");
	EXPECT_EQ(ClientFolder::takeOrders(other), std::vector<std::string>{"ts|15"});
	lan.waits(aSecond);
	EXPECT_TRUE(Code::task);
	sendCommand(currentPid(), "STOP");
	sendCommand(currentPid(), "HELLO");
	lan.waits(aSecond);
	EXPECT_FALSE(Code::task);
	EXPECT_TRUE(lan.reads("HELLO"));

	lan.waits(10 * aSecond);
	EXPECT_EQ(listClients().size(), 1) << "the other one says nothing any more";
}

TEST_F(MultiClient, WhatAKilledClientHasLeftGoesAtTheNextStart)
{
	// The child ends at once through _exit, without running the parent's cleanup, and waitpid
	// clears it away. What remains is a number that did belong to a process and now belongs to
	// none.
	const int killed = fork();
	if (killed == 0)
		_exit(0);
	waitpid(killed, nullptr, 0);
	// The parent is another process that is surely running, so its entry and its order have to
	// survive the start.
	const int alive = getppid();
	for (const int pid : {killed, alive}) {
		ClientFolder::tell({.pid = pid, .character = "", .account = "", .heartbeat = Clock::wall()});
		ClientFolder::leaveOrder(pid, "STOP");
	}
	lan.starts().waits(8);
	std::set<int> left;
	for (const auto& client : listClients())
		left.insert(client.pid);
	EXPECT_EQ(left, (std::set{alive, getpid()}));
	EXPECT_TRUE(ClientFolder::takeOrders(killed).empty());
	EXPECT_FALSE(ClientFolder::takeOrders(alive).empty());
}

/** It shares no other clock with a client that was started after the sleep. */
TEST_F(MultiClient, AClientIsStillThereAfterTheDeviceHasSlept)
{
	enters();
	// An hour in milliseconds. The heartbeat must then lie within two seconds of the wall clock,
	// so it may not lag behind by the time slept.
	Clock::sleepDevice(3'600'000);
	lan.waits(3 * aSecond);
	const auto clients = listClients();
	ASSERT_EQ(clients.size(), 1);
	EXPECT_LE(Clock::wall() - clients[0].heartbeat, 2'000);
}

} // namespace
} // namespace vestarn

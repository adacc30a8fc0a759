/*
 * Moves characters over small maps drawn in letters, one step at a time, on a clock that stands
 * still but for those steps. The own character is driven by run and jump, which set state and
 * speed directly; another player is driven by points such as the server tells. A third group
 * connects to a local test server and reads what the client has sent. Tiles measure 24 and y grows
 * downwards, so ground in row 2 carries feet at 48. Map and own character are globals, so the map
 * is drawn before anybody moves on it.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "chars/World.h"
#include "data/WorldRecords.h"
#include "gamescreen/World.h"
#include "handler/Controller.h"
#include "net/Cmd.h"
#include "net/Session.h"
#include "shell/ServerLine.h"
#include "support/TestServer.h"
#include "world/MapObjects.h"

namespace vestarn {
namespace {

constexpr int right = 1, left = -1;

// Char::getMyChar makes a new character once myChar is null. Otherwise this is the one that was
// there before, and only position, health and state are reset.
Char& meAt(int x, int y)
{
	Clock::stop();
	Char& me = *Char::getMyChar();
	me.cx = x;
	me.cy = y;
	me.cHP = me.cMaxHP = 100;
	me.statusMe = Char::A_STAND;
	return me;
}

/** What a held arrow key does. */
void run(Char& c, int dir)
{
	// In the air or in death the key changes nothing, so a test may go on calling this while the
	// character falls.
	if (c.statusMe != Char::A_STAND && c.statusMe != Char::A_RUN)
		return;
	c.statusMe = Char::A_RUN;
	c.cdir = dir;
	c.cvx = 5 * dir;
}

// Upwards is negative: the jump starts with 10 up and 4 sideways, a little slower than the 5 of a
// run.
void jump(Char& c, int dir)
{
	c.statusMe = Char::A_JUMP;
	c.cdir = dir;
	c.cvx = 4 * dir;
	c.cvy = -10;
}

struct Walk {
	const char* name;
	std::vector<std::string_view> map;
	int x, y;
	int dir, steps; // of the held key
	bool jumps;
	int endX, endY, endState;
};

// Marks an end point that the test leaves unchecked, such as the x where a fall after a run comes
// down.
constexpr int anywhere = -1;

// Flush means 11 from the wall's edge: a wall in column 5 begins at 120 and stops him at 109, one
// in column 2 ends at 72 and stops him at 83. The border of the map stops him at 10, where 30
// steps of 5 from 40 would lead to -110.
const Walk walks[] = {
	{"runs off a ledge and lands flush",
	 {"........", "........", "##......", "........", "########"},
	 30,
	 48,
	 right,
	 12,
	 false,
	 anywhere,
	 96,
	 Char::A_STAND},
	{"stops flush at a wall to the right",
	 {"........", ".....#..", "########"},
	 40,
	 48,
	 right,
	 30,
	 false,
	 5 * 24 - 11,
	 48,
	 Char::A_STAND},
	{"stops flush at a wall to the left",
	 {"........", "..#.....", "########"},
	 150,
	 48,
	 left,
	 30,
	 false,
	 3 * 24 + 11,
	 48,
	 Char::A_STAND},
	{"jumps at a high wall to the right",
	 {".....#..", ".....#..", ".....#..", ".....#..", "########"},
	 80,
	 96,
	 right,
	 0,
	 true,
	 5 * 24 - 11,
	 96,
	 Char::A_STAND},
	{"jumps at a high wall to the left",
	 {"..#.....", "..#.....", "..#.....", "..#.....", "########"},
	 100,
	 96,
	 left,
	 0,
	 true,
	 3 * 24 + 11,
	 96,
	 Char::A_STAND},
	{"jumps through a ledge and stands on it",
	 {"........", "........", "........", "..====..", "........", "########"},
	 84,
	 120,
	 right,
	 0,
	 true,
	 anywhere,
	 72,
	 Char::A_STAND},
	{"a ceiling ends the jump",
	 {"########", "........", "........", "########"},
	 84,
	 72,
	 right,
	 0,
	 true,
	 anywhere,
	 72,
	 Char::A_STAND},
	{"falls into a pond and stands on its ground",
	 {"##......", "........", "........", "~~~~~~~~", "........", "########"},
	 40,
	 24,
	 right,
	 12,
	 false,
	 anywhere,
	 120,
	 Char::A_STAND},
	{"drowns in deep water",
	 {"##......", "........", "........", "~~~~~~~~", "oooooooo", "########"},
	 40,
	 24,
	 right,
	 12,
	 false,
	 anywhere,
	 anywhere,
	 Char::A_DEADFLY},
	{"stays on the map",
	 {"........", "........", "########"},
	 40,
	 48,
	 left,
	 30,
	 false,
	 10,
	 48,
	 Char::A_STAND},
	{"stands at the lower edge of a map without ground",
	 {"##......", "........", "........"},
	 40,
	 24,
	 right,
	 12,
	 false,
	 anywhere,
	 anywhere,
	 Char::A_STAND},
};

TEST(Movement, FollowsTheTiles)
{
	for (const Walk& walk : walks) {
		SCOPED_TRACE(walk.name);
		drawMap(walk.map);
		Char& me = meAt(walk.x, walk.y);
		me.cyStartFall = 1000; // of an earlier fall, further down
		if (walk.jumps)
			jump(me, walk.dir);
		for (int i = 0; i < walk.steps; i++) {
			run(me, walk.dir);
			step(me);
		}
		// The bound of 100 lets a walk that never gets to its end state fail below instead of
		// running for ever.
		for (int i = 0; i < 100 && me.statusMe != walk.endState; i++)
			step(me);
		EXPECT_EQ(me.statusMe, walk.endState);
		EXPECT_TRUE(walk.endX == anywhere || walk.endX == me.cx) << me.cx;
		EXPECT_TRUE(walk.endY == anywhere || walk.endY == me.cy) << me.cy;
		// Drowning takes all health. A landing takes none, even with the cyStartFall left over
		// from another fall.
		EXPECT_EQ(me.cHP, walk.endState == Char::A_STAND ? 100 : 0);
		// The next meAt now starts with a new character, free of this one's speed, fall or death.
		// The reference me must not be used after this.
		Char::myChar = nullptr;
	}
}

TEST(Movement, AHitHoldsForFourSteps)
{
	drawMap({"........", "........", "########"});
	Char& me = meAt(60, 48);
	run(me, right);
	// The hit comes at a speed of 5. He stays at 60 for four steps, and the speed outlasts the
	// hit: the fifth step leads to 65 without another key.
	me.doInjure(30, 0, false, 0);
	for (int i = 0; i < 4; i++) {
		step(me);
		EXPECT_EQ(me.cx, 60);
		EXPECT_EQ(me.cf, 21);
	}
	step(me);
	EXPECT_EQ(me.cx, 65);
	EXPECT_EQ(me.cHP, 70);
	me.doInjure(500, 0, false, 0); // whether that kills is for the server to say
	EXPECT_EQ(me.cHP, 1);
}

/** Another player, whose moves the server tells. */
struct Other : testing::Test {
	Other()
	{
		Clock::stop();
		drawMap({"............", "............", "............", "............", "############"});
		c->charID = 7;
		c->cx = 60;
		c->cy = 96;
		c->cHP = c->cMaxHP = 100;
	}

	void hears(int x, int y)
	{
		c->cxMoveLast = x;
		c->cyMoveLast = y;
		c->moveTo(x, y);
	}

	Ref<Char> c = make<Char>();
};

TEST_F(Other, SixQuickMovesEndAtTheLastPoint)
{
	// The points go from 80 to 180. With so many waiting, one step passes over them all and takes
	// the last.
	for (int i = 1; i <= 6; i++)
		hears(60 + 20 * i, 96);
	step(*c);
	EXPECT_EQ(c->cx, 180);
	EXPECT_TRUE(c->vMovePoints.isEmpty());
}

TEST_F(Other, GoesFromPointToPoint)
{
	// Height decides the state: from 96 up to 60 is a jump, from 60 down to 96 a fall, and the
	// same level a run. Each move starts where the one before ended, so the order of the rows
	// matters.
	const struct {
		int x, y;
		int state; // in which it sets out
	} moves[] = {
		{120, 96, Char::A_RUN}, {150, 60, Char::A_JUMP}, {170, 96, Char::A_FALL}, {90, 96, Char::A_RUN}};
	for (const auto& move : moves) {
		hears(move.x, move.y);
		const int from = c->cx;
		step(*c);
		EXPECT_EQ(c->statusMe, move.state);
		int farthest = 0;
		for (int i = 0; i < 60 && (c->currentMovePoint || c->cx != move.x); i++) {
			step(*c);
			farthest = std::max(farthest, std::abs(c->cx - from));
		}
		EXPECT_EQ(c->cx, move.x);
		// The 5 leaves room for one stride: on the way from 170 to 90 he may get 85 away from his
		// start, not more.
		EXPECT_LE(farthest, std::abs(move.x - from) + 5) << "ran past its point";
	}
	EXPECT_EQ(c->cy, 96);
}

TEST_F(Other, ComesDownWhenItHangsInTheAir)
{
	c->cy = 24;
	for (int i = 0; i < 40; i++)
		step(*c);
	EXPECT_EQ(c->cy, 96);
	EXPECT_TRUE(c->isAtRest());
}

TEST_F(Other, DiesWhereTheServerSaysAndStaysThere)
{
	hears(90, 96);
	for (int i = 0; i < 20; i++)
		step(*c);
	// He is at 90 and has to reach 130 before he lies dead. Coming back to life fills his health
	// up to cMaxHP on the same spot.
	c->waitToDie(130, 96);
	for (int i = 0; i < 60; i++)
		step(*c);
	EXPECT_EQ(c->statusMe, Char::A_DEAD);
	EXPECT_EQ(std::tuple(c->cx, c->cy, c->cHP), std::tuple(130, 96, 0));
	c->liveFromDead();
	step(*c);
	EXPECT_EQ(std::tuple(c->statusMe, c->cx, c->cHP), std::tuple(int{Char::A_STAND}, 130, 100));
}

/** The other end of the line, with all that it has heard. */
struct Heard : testing::Test, IMessageHandler {
	struct Request {
		int command;
		Raw fields;
	};

	// The server is a member and so exists before this body runs. The handler is set before the
	// connection is made.
	Heard()
	{
		Session_ME::gI().setHandler(*this);
		Session_ME::gI().connect("127.0.0.1", server.port);
		peer.emplace(server.accept());
		peer->sendKey();
	}
	~Heard() override { Session_ME::gI().close(); }

	/** All requests so far; a last one of its own shows where they end. */
	std::vector<Request> requests()
	{
		// This command marks the end of what was sent. Reading takes requests off the line, so a
		// second call returns only those sent since the first.
		constexpr int end = 99;
		Session_ME::gI().sendMessage(Message(end));
		std::vector<Request> all;
		for (;;) {
			// A request begins with its command and a length of two bytes, high byte first: 0 and
			// 4 mean that four bytes follow. Fewer than three bytes end the list as well.
			const Raw head = peer->receive(3);
			if (head.size() < 3 || head[0] == end)
				return all;
			all.push_back({static_cast<std::int8_t>(head[0]), peer->receive(head[1] << 8 | head[2])});
		}
	}

	void onMessage(Message&) override {}
	void onConnectionFail() override {}
	void onDisconnected() override {}
	void onConnectOK() override {}

	TestServer server;
	std::optional<Peer> peer;
};

TEST_F(Heard, MovesComeSeldomAndTheLastOneTellsWhereItRests)
{
	drawMap({std::string(100, '.'), std::string(100, '.'), std::string(100, '#')});
	Char& me = meAt(60, 48);
	constexpr int running = 50, resting = 30;
	for (int i = 0; i < running; i++) {
		run(me, right);
		step(me);
	}
	for (int i = 0; i < resting; i++)
		step(me);
	const auto heard = requests();
	EXPECT_GE(heard.size(), 6);
	// The upper limit is one move for each 250 milliseconds of running, with three to spare.
	EXPECT_LE(heard.size(), running * stepLength / 250 + 3);
	for (const Request& request : heard)
		EXPECT_EQ(request.command, Cmd::PLAYER_MOVE);
	EXPECT_EQ(heard.back().fields[0] << 8 | heard.back().fields[1], me.cx);
}

TEST_F(Heard, AnExitAsksForTheNextMapOnce)
{
	drawMap({"........", "........", "########"});
	TileMap::exits.addElement(make<Waypoint>(Waypoint{.minX = 150, .minY = 0, .maxX = 192, .maxY = 72}));
	Char& me = meAt(60, 48);
	for (int i = 0; i < 100; i++) {
		// A request for a map locks the keys, and from then on the loop presses none.
		if (!OwnChar::isLockKey())
			run(me, right);
		step(me);
	}
	const auto heard = requests();
	ASSERT_GE(heard.size(), 2);
	EXPECT_EQ(heard.back().command, Cmd::MAP_CHANGE) << "places on the old map come before";
	const Raw& place = heard[heard.size() - 2].fields;
	EXPECT_GE(place.at(0) << 8 | place.at(1), 150) << "the server knows that he stands in the exit";

	const auto asks = [this] {
		return std::ranges::count(requests(), int{Cmd::MAP_CHANGE}, &Request::command);
	};
	const auto goes = [&](int dir, int steps) {
		for (int i = 0; i < steps; i++) {
			if (!OwnChar::isLockKey())
				run(me, dir);
			step(me);
			ServerLine::watchForAnswer();
		}
	};
	EXPECT_EQ(asks(), 0);
	EXPECT_TRUE(OwnChar::isLockKey());
	// This turns the stopped clock past ten seconds, after which watchForAnswer gives the keys
	// free again.
	goes(right, 10'000 / stepLength + 2);
	EXPECT_FALSE(OwnChar::isLockKey()) << "no answer came";
	// He still stands in the exit, but that alone brings no second request.
	EXPECT_EQ(asks(), 0);
	// Twenty steps of 5 lead 100 to the left and so out of the exit, even from its far edge at
	// 192. Only entering it anew asks again.
	goes(left, 20);
	goes(right, 40);
	EXPECT_EQ(asks(), 1) << "he comes back to the exit";
}

TEST_F(Heard, WhoFallsLandsWhereTheServerPutsHim)
{
	drawMap({"........", "........", "########", "########"});
	Char& me = meAt(60, 30);
	me.statusMe = Char::A_FALL;
	me.cyStartFall = 2000; // he fell on another map, far below
	myWriter place;
	// The place told is above the ground at 48, so he has to fall the rest of the way from there.
	place.writeShort(80);
	place.writeShort(10);
	Message message(Cmd::RESET_POINT, place.getData());
	Controller::gI().onMessage(message);
	for (int i = 0; i < 40; i++)
		step(me);
	EXPECT_EQ(me.cy, 48);
}

} // namespace
} // namespace vestarn

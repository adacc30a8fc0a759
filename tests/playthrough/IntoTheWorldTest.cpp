/*
 * Follows a character into the world and around it: the first view of the village, runs and jumps,
 * other players, notices, exits to further maps, and the way back after a lost line. What the
 * player sees is read from the screen, and what the server knows from the requests the practice
 * world has received, so many tests compare both sides of one action. A second fixture repeats
 * some of it with a phone's screen and touches.
 */
#include "chars/Char.h"
#include "chars/Skill.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "practice/ScriptedClient.h"
#include "shell/InFront.h"
#include "support/Player.h"

namespace vestarn {
namespace {

using Nothing = std::vector<std::string>;

/** Lan has created a character and stands in the village. */
struct IntoTheWorld : testing::Test {
	// Each test calls this itself, which lets the constructor of the phone fixture set its screen
	// before the login.
	void enters()
	{
		lan.entersAs("lanhoa");
		ASSERT_TRUE(lan.reads("Làng Tone"));
	}

	/** As the server knows it. */
	int x() const { return std::stoi(world.last("PLAYER_MOVE")["x"]); }
	// Both read the last move the world has received, so a test lets some steps pass after
	// entering or running before it asks.
	int y() const { return std::stoi(world.last("PLAYER_MOVE")["y"]); }

	PracticeWorld world;
	Player lan{world};
};

TEST_F(IntoTheWorld, ShowsTheVillage)
{
	enters();
	for (const char* text : {"Khu vực 0", "285/285", "140/140", "LV 1", "Thợ rèn Bảo"})
		EXPECT_TRUE(lan.reads(text)) << text;
	lan.sees("village");
}

TEST_F(IntoTheWorld, TheServerHearsOfARunFourTimesASecondAndOnceOfItsEnd)
{
	enters();
	lan.waits(20);
	const int start = x(), ground = y();
	// Comes after start and ground have been read, because it clears the moves that x() and y()
	// read.
	world.command("forget");
	lan.holds(host::keyRight, 50).waits(50);

	const auto moves = world.received("PLAYER_MOVE");
	ASSERT_GE(moves.size(), 6);
	// A gap of at least 250 milliseconds means at most four moves a second. The last one, which
	// tells the end of the run, also has to bring a new x.
	for (std::size_t i = 1; i < moves.size(); i++) {
		EXPECT_GE(moves[i].time - moves[i - 1].time, 250);
		EXPECT_NE(moves[i]["x"], moves[i - 1]["x"]) << "nothing new";
	}
	EXPECT_GT(x(), start + 200);
	EXPECT_EQ(y(), ground);

	world.command("forget");
	lan.waits(50);
	EXPECT_EQ(world.received("PLAYER_MOVE").size(), 0) << "who stands has nothing to tell";
}

TEST_F(IntoTheWorld, AStepInTheGroundStopsARunAndAJumpTakesIt)
{
	enters();
	lan.waits(20);
	const int ground = y();
	lan.holds(host::keyRight, 150).waits(20);
	const int wall = x();
	// A second run that changes nothing proves that the first one ended at the wall and not for
	// want of time.
	lan.holds(host::keyRight, 50).waits(20);
	EXPECT_EQ(x(), wall);
	EXPECT_EQ(y(), ground);

	// Held through pushed events because the jump is held at the same time: the character has to
	// move right while it is in the air.
	host::push({.kind = host::Event::keyDown, .key = host::keyRight});
	lan.holds(host::keyUp, 10).waits(5);
	host::push({.kind = host::Event::keyUp, .key = host::keyRight});
	lan.waits(40);
	EXPECT_GT(x(), wall);
	// y grows downwards, so 24 less means that the character now stands higher.
	EXPECT_EQ(y(), ground - 24);
}

TEST_F(IntoTheWorld, AnotherPlayerComesWalksAndLeaves)
{
	enters();
	EXPECT_FALSE(lan.reads("minh"));
	{
		ScriptedClient minh(world.port());
		minh.enterWorld("minh");
		lan.waits(5);
		const auto before = lan.find("minh");
		ASSERT_TRUE(before);
		// Walks to x 366, which the check below takes as 60 to the right of where minh came in.
		// Found places are in zoomed pixels, so at a zoom of 2 the name has to move by 120.
		minh.send(1, s(366) + s(y()));
		lan.waits(40);
		EXPECT_EQ(lan.find("minh")->x, before->x + 60 * mGraphics::zoomLevel);
	}
	// The end of the block has destroyed the client and with it the connection; these steps let
	// the news arrive.
	lan.waits(5);
	EXPECT_FALSE(lan.reads("minh"));
}

TEST_F(IntoTheWorld, ANoticeScrollsBy)
{
	enters();
	const std::string notice = "Hôm nay có hội làng";
	world.command("send SERVER_MESSAGE U:\"" + notice + "\"");
	ASSERT_TRUE(lan.waitsForText(notice));
	const int first = lan.find(notice)->x;
	lan.waits(3);
	EXPECT_LT(lan.find(notice)->x, first);
	lan.waits(250);
	EXPECT_FALSE(lan.reads(notice));
}

TEST_F(IntoTheWorld, ExitsLeadToTheNextMapAndToOneThatOnlyTheServerKnows)
{
	enters();
	EXPECT_TRUE(lan.holdsUntil(host::keyLeft, "Đồi Gió"));
	EXPECT_EQ(world.count("MAP_CHANGE"), 1);
	EXPECT_TRUE(lan.holdsUntil(host::keyRight, "Làng Tone")) << "and back";

	world.command("go 6 60");
	lan.waits(20);
	// No ground had to be asked for until now. The next exit leads to map 20, which the client
	// requests on the way in.
	EXPECT_EQ(world.count("REQUEST_MAPTEMPLATE"), 0);
	EXPECT_TRUE(lan.holdsUntil(host::keyRight, "Giếng Trời"));
	EXPECT_EQ(world.last("REQUEST_MAPTEMPLATE")["map"], "20");
	EXPECT_TRUE(lan.holdsUntil(host::keyLeft, "Hang Đá Lạnh"));
	lan.waits(50);
	EXPECT_EQ(world.askedTwice(), Nothing());
}

/** Whatever comes before the ground that the client has to ask for. */
TEST_F(IntoTheWorld, WordsThatGreetAtALoginCloseOverTheWorld)
{
	enters();
	const std::string greeting = "send ALERT_MESSAGE U:Tin U:\"Hội làng\"", endOfWait = "send sub -89";
	// The greeting comes alone in the first round and behind a message that ends a wait in the
	// second.
	for (const auto& before : {Nothing{greeting}, Nothing{endOfWait, greeting}}) {
		// Puts the character on the map whose ground has to be requested, so that the login after
		// the lost line begins with that request.
		world.command("go 20");
		lan.waits(20);
		world.command("drop");
		lan.waits(5);
		lan.clicks("OK").waits();
		lan.clicks("Chơi tiếp").waits(20);
		lan.clicks("lanhoa");
		// The messages have to arrive while the map is still loading, so they are sent only once
		// that has begun.
		ASSERT_TRUE(lan.waitsFor([] { return GameCanvas::isLoading; }));
		world.hears();
		for (const auto& message : before)
			ASSERT_TRUE(world.command(message).starts_with("sent"));
		lan.waits(40);
		ASSERT_EQ(world.count("REQUEST_MAPTEMPLATE"), 1);
		lan.clicks("Đóng").waits(20);
		// Nothing may be left over the map, and the run below shows that keys reach the character
		// again.
		EXPECT_EQ(InFront::top(), InFront::map);
		const int start = Char::getMyChar()->cx;
		lan.holds(host::keyRight, 20);
		EXPECT_GT(Char::getMyChar()->cx, start);
	}
}

TEST_F(IntoTheWorld, ALostLineLeadsBackAndTheNextLoginWorks)
{
	enters();
	world.command("drop");
	lan.waits(5);
	ASSERT_TRUE(lan.reads("OK")) << "the player reads what happened";
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	EXPECT_TRUE(lan.reads("Làng Tone"));
	EXPECT_EQ(world.count("CLIENT_OK"), 2) << "once for each login";
	EXPECT_EQ(world.askedTwice(), (Nothing{"REQUEST_NPCTEMPLATE 0", "REQUEST_NPCTEMPLATE 5"}))
		<< "each login reads the monsters and pets anew";
}

/** The same with a phone. */
struct IntoTheWorldOnAPhone : IntoTheWorld {
	IntoTheWorldOnAPhone() { host::settings().phone = {{2400, 1080}}; }

	// Where the thumb goes down, in unzoomed pixels. A drag of 35 to either side from here gives
	// the direction.
	static constexpr int stickX = 60, stickY = 230;
};

/** While the character strikes, nobody clears the click. */
TEST_F(IntoTheWorldOnAPhone, ATapUsesASkillOnce)
{
	enters();
	lan.waits(20);
	// Puts the character into a strike by hand, the state in which the click stays.
	Char::getMyChar()->skillPaint = make<SkillPaint>();
	lan.taps(Shortcuts::slotX[1] + 12, Shortcuts::slotY[1] + 12);
	EXPECT_EQ(GameScr::gI().selectedIndexSkill, 1);
	// Were the click still pending, the next step would choose 1 again.
	GameScr::gI().selectedIndexSkill = -1;
	lan.waits();
	EXPECT_EQ(GameScr::gI().selectedIndexSkill, -1);
}

TEST_F(IntoTheWorldOnAPhone, ShowsTheVillageAndTheStickWalksThere)
{
	enters();
	lan.sees("village-phone");
	lan.waits(20);
	const int start = x();
	lan.touches(stickX, stickY).drags(stickX + 35, stickY).waits(25);
	lan.lets_go(stickX + 35, stickY).waits(30);
	EXPECT_GT(x(), start + 100);
	// The thumb isn't lifted here, so the character keeps walking until the next map shows.
	lan.touches(stickX, stickY).drags(stickX - 35, stickY);
	EXPECT_TRUE(lan.waitsForText("Đồi Gió"));
}

TEST_F(IntoTheWorldOnAPhone, ALostLineLeadsBackAndTheNextLoginWorks)
{
	enters();
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	EXPECT_TRUE(lan.reads("Làng Tone"));
}

} // namespace
} // namespace vestarn

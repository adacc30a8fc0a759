/*
 * Runs the auto-play against the practice world and judges it by what the world receives and where
 * the character stands. Tests enter with one character, start a task, a journey or the grinding
 * button, let game steps pass, and then disturb it with death, a lost line, withheld answers or
 * the player's own keys. Time passes in the waits of the simulated player, so blows and arrives
 * measure in steps. Tasks and settings live in static state, which is why they can outlast a new
 * login and why some tests check that they do not pass to another character.
 */
#include "autoplay/Auto.h"
#include "autoplay/CLock.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/Effect2.h"
#include "chars/OwnChar.h"
#include "data/Item.h"
#include "data/RMS.h"
#include "front/Menu.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "support/Player.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** The auto-play in the practice world: the player chooses what it does and watches. */
namespace vestarn {
namespace {

// The number of game steps in a second: steps of 40 ms would make it 25.
constexpr int village = 22, field = 21, crossroads = 2, aSecond = 1000 / stepLength;

struct AutoPlay : testing::Test {
	static Char& me() { return *Char::getMyChar(); }

	void enters()
	{
		lan.entersAs("lanhoa");
		// Keeps the messages of the login out of the counts that follow.
		world.command("forget");
	}

	// Being on the map does not end the wait while the journey is still going on. It gives up
	// after the given seconds, and whoever is there already does not wait at all.
	bool arrives(int map, int seconds = 30)
	{
		for (int step = 0; step < seconds * aSecond && !(TileMap::mapID == map && !TileMap::isTravelling);
			 step++)
			lan.waits();
		return TileMap::mapID == map;
	}

	/** How often it strikes in that time. */
	int blows(int seconds)
	{
		// Takes the difference of two counts, so earlier blows need not be forgotten first.
		const int before = world.count("PLAYER_ATTACK_NPC");
		lan.waits(seconds * aSecond);
		return world.count("PLAYER_ATTACK_NPC") - before;
	}

	// The way back after a lost line: close the notice, go on with the same account, and pick the
	// character. The waits give each screen time to come.
	void logsInAgain()
	{
		lan.waits(5);
		lan.clicks("OK").waits();
		lan.clicks("Chơi tiếp").waits(20);
		lan.clicks("lanhoa").waits(20);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(AutoPlay, AMassacreOutlivesADeathAndALostLine)
{
	enters();
	Code::runCommand("gm2");
	EXPECT_TRUE(arrives(crossroads)) << "over two maps";
	Code::runCommand("ts");
	EXPECT_GT(blows(10), 5);
	ServerMenus::awaitPage();
	world.command("feature MARRO_SEASON");
	EXPECT_GT(blows(10), 5) << "also behind a screen";
	lan.presses(host::keyEscape);

	world.command("hurt 100000");
	EXPECT_TRUE(arrives(village, 5)) << "the fallen wake at home";
	EXPECT_TRUE(arrives(crossroads)) << "and go back to work";
	EXPECT_GT(blows(5), 2);

	// The journey leads away from the place of the massacre and the line breaks on the way.
	// Afterwards the character has to be at the crossroads, where the task belongs, and not in the
	// field.
	Code::goToMap(field);
	lan.waits(aSecond);
	EXPECT_TRUE(TileMap::isTravelling);
	world.command("drop");
	logsInAgain();
	EXPECT_EQ(GameCanvas::currentScreen, GameScr::instance);
	EXPECT_TRUE(arrives(crossroads)) << "the task outlives the login";
	EXPECT_GT(blows(5), 2);
}

TEST_F(AutoPlay, AQuestWithoutAnswersCanBeEnded)
{
	enters();
	// The quests need the menus of NPCs, so the task now hangs on an answer that does not come.
	world.command("withhold OPEN_UI_MENU");
	Code::followQuests("kiem", -1);
	lan.waits(10 * aSecond);
	world.command("withhold off");
	Code::runCommand("e");
	lan.waits(aSecond);
	EXPECT_FALSE(Code::task);
	// Repeated attempts must not have piled up effects in the meantime.
	EXPECT_LT(Effect2::vEffect2.size(), 20);
}

TEST_F(AutoPlay, TheButtonGrindsAndAShopPausesIt)
{
	enters();
	world.command("go 21 30");
	lan.waits(aSecond);
	lan.clicks(GameCanvas::w - 45, GameCanvas::h - 60); // the practice dummy
	ASSERT_TRUE(FreeMobTreoAuto::isOn());
	EXPECT_GT(blows(5), 3);

	world.command("shop 8");
	lan.waits(aSecond);
	EXPECT_EQ(blows(5), 0);
	lan.presses(host::keyEscape).waits();
	EXPECT_GT(blows(5), 3);

	Code::runCommand("ts");
	EXPECT_FALSE(FreeMobTreoAuto::isOn()) << "a task takes over";
}

TEST_F(AutoPlay, GrindingGoesOnWithoutChakra)
{
	constexpr int hill = 23, column = 72, plainBlow = 0;
	enters();
	world.command("experience 2500");
	lan.waits(aSecond);
	Service::gI().upSkill(plainBlow, 1);
	world.command(text("go ", hill, " ", column)); // where bees fly over a step of the ground
	lan.waits(aSecond);
	// Tells the client that no chakra is left. The blows have to go on with what costs none.
	world.command("send ME_LOAD_MP l:0");
	FreeMobTreoAuto::toggle();
	EXPECT_GT(blows(6), 4);
}

TEST_F(AutoPlay, NobodyElseMovesTheCharacterWhileThePlayerDoes)
{
	enters();
	const auto runsFreely = [&] {
		// Leaves just this lambda when it fails; the test itself goes on.
		ASSERT_GT(blows(3), 1);
		// Pressed without being released, so the key stays down through the waits until the keyUp
		// below.
		host::push({.kind = host::Event::keyDown, .key = host::keyLeft});
		lan.waits(10);
		int x = me().cx;
		EXPECT_EQ(blows(1), 0);
		// Ten looks at most, and none near the left edge, where the character could go no further.
		// It may stand still between two looks but never be pulled back to the right.
		for (int i = 0; i < 10 && x > 50; i++, x = me().cx) {
			lan.waits(3);
			EXPECT_LE(me().cx, x);
		}
		host::push({.kind = host::Event::keyUp, .key = host::keyLeft});
		EXPECT_EQ(blows(1), 0) << "the player may have let go for a moment only";
		EXPECT_GT(blows(5), 2) << "then it goes on";
	};
	const auto goes = [&] {
		world.command("go 21 30"); // a fight may have led to the edge of the map
		lan.waits(aSecond);
	};
	goes();
	Code::massacre(-1, -1);
	runsFreely();
	Code::stopAll();
	goes();
	FreeMobTreoAuto::toggle();
	runsFreely();
	// The command ends the grinding of the button as well, not just a task.
	Code::runCommand("e");
	EXPECT_EQ(blows(2), 0);
}

TEST_F(AutoPlay, ATaskWaitsWhileThePlayerTalksToSomebody)
{
	enters();
	Code::massacre(-1, -1);
	lan.waits(aSecond);
	const Ref<Npc> elder = Travel::findNpc(Npc::TRUONG_LANG_TONE);
	// A touch of the key makes the task give way for a moment, and the move and the click have to
	// fall into that time.
	lan.holds(host::keyLeft, 2);
	Travel::moveAtOnce(elder->cx + 10, elder->cy);
	lan.waits(aSecond);
	// Clicks are in screen coordinates: an elder at x 300 with the view at 200 is clicked at 100.
	// The 15 pixels less aim above the point where he stands.
	lan.clicks(elder->cx - GameScr::view.x, elder->cy - GameScr::view.y - 15).waits(aSecond);
	lan.presses(host::keyReturn).waits(5 * aSecond);
	EXPECT_TRUE(GameCanvas::menu->showMenu);
	EXPECT_LE(std::abs(me().cx - elder->cx), 20);
	lan.presses(host::keyEscape);
	EXPECT_GT(blows(6), 0);
}

TEST_F(AutoPlay, AnotherCharacterDoesNotGoOnWithTheLastOnesTask)
{
	enters();
	Code::massacre(-1, -1);
	GameScr::isFightingByItself = true;
	lan.waits(aSecond);
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	lan.clicks("Chơi mới").waits(20);
	lan.clicks("Chơi mới").waits(20); // whatever becomes of the guest's
	lan.clicks("Tạo mới").waits(20);
	lan.writes("Tên nhân vật", "minhtu").clicks("Tạo mới").waits(5);
	lan.clicks("minhtu").waits(20);
	ASSERT_EQ(me().cName, "minhtu");
	EXPECT_FALSE(Code::task);
	EXPECT_EQ(blows(5), 0);
}

TEST_F(AutoPlay, AMapThatNeverComesLeadsBackToTheLogin)
{
	enters();
	Code::massacre(-1, -1);
	// The journey can begin, but the map itself is never described, so the client has to give up
	// and go back to the login. The task must survive that.
	world.command("withhold MAP_INFO");
	Code::goToMap(field);
	lan.waits(15 * aSecond);
	world.command("withhold off");
	EXPECT_FALSE(TileMap::isTravelling);
	logsInAgain();
	EXPECT_EQ(GameCanvas::currentScreen, GameScr::instance);
	EXPECT_TRUE(Code::task);
}

TEST_F(AutoPlay, AWayThatEndsHalfWayLeavesThePlayerThere)
{
	enters();
	Code::goToMap(crossroads);
	// Waits for the first change of map, so that the next gate is refused in the middle of the
	// way.
	for (int step = 0; step < 30 * aSecond && TileMap::mapID == village; step++)
		lan.waits();
	ASSERT_NE(TileMap::mapID, village);
	world.command("silent"); // the next gate stays shut
	lan.waits(15 * aSecond);
	EXPECT_FALSE(TileMap::isTravelling);
	// Unlike a map that never comes, a shut gate costs neither the connection nor the place, and
	// no box is left open.
	EXPECT_EQ(GameCanvas::currentScreen, GameScr::instance);
	EXPECT_FALSE(GameCanvas::currentDialog);
}

TEST_F(AutoPlay, ATaskKeepsToItsZone)
{
	enters();
	world.command("go 21 30");
	lan.waits(aSecond);
	Code::massacre(-1, -1);
	lan.waits(11 * aSecond);
	// The player's own change of zone does not move the task: it began in zone 0 and has to lead
	// back there.
	Service::gI().requestChangeZone(2, -1);
	lan.waits(5);
	ASSERT_EQ(TileMap::zoneID, 2);
	lan.waits(15 * aSecond);
	EXPECT_EQ(TileMap::zoneID, 0) << "back at the first chance";
}

TEST_F(AutoPlay, AMassacreNamesItsMonstersWhereTheyLive)
{
	enters();
	world.command("go 21 30");
	lan.waits(aSecond);
	Code::massacre(GameScr::vMob.lastElement()->templateId, -1);
	EXPECT_TRUE(Code::nameOfTask().starts_with("Tàn sát: "));
	world.command("go 22");
	lan.waits(10);
	ASSERT_EQ(TileMap::mapID, village);
	EXPECT_EQ(Code::task->toString(), "Tàn sát");
}

TEST_F(AutoPlay, WordsOfTheChatAreCommandsWithANumberRightBehindThem)
{
	enters();
	const int x = me().cx;
	EXPECT_FALSE(Code::runCommand("xin chào")) << "for others to read";
	EXPECT_TRUE(Code::runCommand("R120"));
	EXPECT_EQ(me().cx, x + 120);
	// Because of the blank the number is not read and the usual 50 steps are taken: 120 to the
	// right and 50 to the left leave 70.
	EXPECT_TRUE(Code::runCommand("l 120"));
	EXPECT_EQ(me().cx, x + 70) << "a blank ends the word";
	world.command("forget");
	// The largest 32-bit number: added to the position as it is, it would overflow. The character
	// has to end at the edge of the map, and the jump must not flood the server with moves.
	EXPECT_TRUE(Code::runCommand("r2147483647"));
	EXPECT_EQ(me().cx, TileMap::pxw);
	lan.waits(2);
	EXPECT_LT(world.count("PLAYER_MOVE"), 100);
	EXPECT_TRUE(Code::runCommand("tdm9000"));
	// The chat allows a rest of up to 5000, while the box in the menu stops at 500.
	EXPECT_EQ(Code::restAfterMap, 5000);
	// True means that the word was understood, even if no task comes of it.
	EXPECT_TRUE(Code::runCommand("buff"));
	EXPECT_FALSE(Code::task) << "only for a healer in a party";
}

TEST_F(AutoPlay, AMoveIsToldInSteps)
{
	enters();
	const int x = me().cx, y = me().cy;
	me().cspeed = 2;
	EXPECT_FALSE(Travel::moveAtOnce(-1, -1));
	EXPECT_TRUE(Travel::moveAtOnce(x + 100, y));
	lan.waits(2);
	std::vector<int> told;
	for (const auto& move : world.received("PLAYER_MOVE"))
		told.push_back(std::stoi(move["x"]) - x);
	// A hundred pixels are told in strides of 32, and the last message carries the remaining 4.
	EXPECT_EQ(told, (std::vector{32, 64, 96, 100}));
}

TEST_F(AutoPlay, TheNewestWishWins)
{
	enters();
	Code::goToMap(crossroads);
	lan.waits(aSecond);
	Code::goToMap(23);
	EXPECT_TRUE(arrives(23));
	// Time enough for the first journey to show itself if it were still alive.
	lan.waits(3 * aSecond);
	EXPECT_EQ(TileMap::mapID, 23) << "the first way is given up";

	Code::goToMap(crossroads);
	lan.waits(3 * aSecond);
	Code::runCommand("e");
	const int map = TileMap::mapID;
	lan.waits(5 * aSecond);
	EXPECT_EQ(TileMap::mapID, map);
	EXPECT_FALSE(TileMap::isTravelling);
	EXPECT_FALSE(GameCanvas::currentDialog) << "the player can go on by hand";
}

TEST_F(AutoPlay, EachCharacterDrinksByItsOwnRules)
{
	enters();
	const int lanhoa = me().charID, another = lanhoa + 50;
	// Plays a change of character without a login: suspend keeps the rules under the old id, and
	// resume fetches those of the new one.
	const auto enterAs = [](int character) {
		Code::suspend();
		me().charID = character;
		Code::resume();
	};
	OwnChar::isAHP = true;
	OwnChar::aHpValue = 50;
	enterAs(another);
	EXPECT_FALSE(OwnChar::isAHP);
	EXPECT_EQ(OwnChar::aHpValue, 20) << "as at the start";
	enterAs(lanhoa);
	EXPECT_TRUE(OwnChar::isAHP);
	EXPECT_EQ(OwnChar::aHpValue, 50);
	OwnChar::aHpValue = 70;
	// Nothing was suspended, so the stored 50 must not be read over the newer 70.
	Code::resume();
	EXPECT_EQ(OwnChar::aHpValue, 70) << "another map changes nothing";

	// Neither suspend nor resume follows, so the value has to be stored while the game simply
	// runs.
	OwnChar::aHpValue = 80;
	lan.waits(aSecond);
	EXPECT_EQ(RMS::loadRMSInt(text("-", lanhoa, "-aHpValue")), 80) << "for a client that is killed";
}

TEST_F(AutoPlay, WhoWaitsForGoodsGoesOnWhenTheyCome)
{
	enters();
	const auto waitsFor = [&](int panel) {
		// The errand runs during the waits below and holds copies of what it uses; through the
		// shared pointer its result still reaches this place.
		const auto time = std::make_shared<std::int64_t>(-1);
		Code::startErrand("wait", [=](Script& script) {
			const std::int64_t start = Clock::steady();
			Service::gI().requestItem(panel);
			CLock::awaitGoods(script, panel, 5'000);
			*time = Clock::steady() - start;
		});
		// One second more than the longest wait, so that the errand is over when the time is read.
		lan.waits(6 * aSecond);
		return *time;
	};
	EXPECT_LT(waitsFor(Item::UI_GROCERY), 200);
	EXPECT_EQ(waitsFor(Item::UI_BAG), 0) << "nothing is sold there";
	world.command("withhold OPEN_UI_SHOP");
	EXPECT_EQ(waitsFor(Item::UI_GROCERY), 5'000);
}

TEST_F(AutoPlay, AHealerStaysWithItsLeader)
{
	constexpr int healing = 29, reviving = 49;
	enters();
	world.command("school 6");
	world.command("experience 400000");
	lan.waits(5);
	for (const int skill : {healing, reviving})
		Service::gI().upSkill(skill, 1);
	world.command("go 21");
	lan.waits(aSecond);
	ASSERT_FALSE(GameScr::vCharInMap.isEmpty());
	const Ref<Char> leader = GameScr::vCharInMap.firstElement();
	// The party is made by hand in the client's own list, with the leader's character tied to the
	// row so that the healer can see how he fares.
	const auto row = make<Party>(leader->charID, 0, leader->cName, false);
	row->character = leader;
	GameScr::vParty.addElement(row);

	world.command("forget");
	EXPECT_TRUE(Code::runCommand("buff"));
	ASSERT_TRUE(Code::task);
	lan.waits(20 * aSecond);
	EXPECT_GE(world.count("USE_SKILL_MY_BUFF"), 1);
	// Nobody is revived while the leader lives.
	EXPECT_EQ(world.count("BUFF_LIVE"), 0);
	EXPECT_EQ(world.count("CHAT_MAP"), 1) << "once a minute";

	// He falls in the client's eyes alone, which is enough for the healer to act.
	leader->cHP = 0;
	lan.waits(2 * aSecond);
	EXPECT_EQ(world.count("BUFF_LIVE"), 1) << "then it has to cool down";
}

} // namespace
} // namespace vestarn

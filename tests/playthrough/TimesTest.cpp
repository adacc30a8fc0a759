/*
 * Plays a client against a practice world and checks that a running action dies together with
 * whatever it depends on. The first half is a table test: meetings() pairs orders with ends, and
 * EndOfOrder gives the order, brings the end about, then looks for leftover movement, blows or
 * dialogs. The Held tests cover single cases, such as stuns, deaths and late answers, and what a
 * login or an account keeps. Both halves drive the client with keys and clicks, send it server
 * messages with says(), and read the client's global state directly.
 */
#include <gtest/gtest.h>

#include <vector>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/Settings.h"
#include "chars/Arrow.h"
#include "chars/CharFocus.h"
#include "chars/CharServersAttack.h"
#include "chars/OwnChar.h"
#include "front/ChatManager.h"
#include "front/Menu.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "panels/PanelLists.h"
#include "panels/ServerMenus.h"
#include "playthrough/InTheField.h"
#include "support/Accounts.h"
#include "world/Background.h"
#include "world/TileMap.h"

/** What the character is about to do ends with what it belongs to: each order meets each end half-way. */
namespace vestarn {
namespace {

using Times = InTheField;

// Looked up at each use and not kept, because some tests go on as another character after a new
// login.
Char& me() { return *Char::getMyChar(); }

// The order of the values counts: meetings() compares them, so a later one must outlast those
// before it.
enum Time { target, life, login };

struct Order {
	const char* name;
	void (*give)(Times& t);
	// Required where belongsTo is target, since the "Target" end has no action of its own and
	// calls this one.
	void (*loseTarget)(Times& t) = nullptr;
	// The shortest-lived thing whose loss must stop the order; ends of a smaller Time are not
	// tried on it.
	Time belongsTo = target;
};

struct End {
	const char* name;
	Time of;
	void (*come)(Times& t);
};

// Casts the skill whose template id is 16 from the fight skills. If the school has none, nothing
// is cast and the caller's wait for an arrow fails.
void shootsAs(Times& t, int school)
{
	t.world.command("experience 400000");
	t.world.command(text("school ", school));
	t.lan.waits(40);
	t.aimsAt(Mob::byId(1));
	for (const auto& skill : me().vSkillFight.snapshot())
		if (skill->template_->id == 16)
			Combat::doUseSkill(skill, false, true);
}

// Accepts either a walk or a blow in progress, as the distance to the monster is not fixed here. A
// failed ASSERT leaves just this function; the test itself stops through ASSERT_NO_FATAL_FAILURE
// around the order.
void fightsOn(Times& t)
{
	t.aimsAt(Mob::byId(1));
	t.lan.presses(host::keyReturn).waits(3);
	t.lan.presses(host::keyReturn).waits(12);
	ASSERT_TRUE(me().currentMovePoint || me().skillPaint);
}

void killTarget(Times& t) { t.says("NPC_DIE b:1 l:100 b:0"); }

const Order orders[] = {
	{"WalksUp",
	 [](Times& t) {
		 t.aimsAt(Mob::byId(1));
		 t.lan.presses(host::keyReturn).waits(3);
		 ASSERT_TRUE(Combat::isApproaching());
	 },
	 killTarget},
	{"Shoots",
	 [](Times& t) {
		 shootsAs(t, 4);
		 ASSERT_TRUE(t.waitsUntil([] { return bool(me().arrow); }));
	 },
	 nullptr, life}, // a blow finds another target
	{"GreatSkill",
	 [](Times& t) {
		 t.aimsAt(Mob::byId(1));
		 // Standing 20 beside the monster at its height spares the walk, so that the end falls
		 // between the start of the skill and its hit, which is still due.
		 me().cx = me().mobFocus->x + 20;
		 me().cy = me().mobFocus->y;
		 me().myskill->template_->look = 100;
		 t.lan.presses(host::keyReturn).waits(3);
		 ASSERT_TRUE(me().skillPaint && me().isHitDue);
	 },
	 nullptr, life},
	{"GoesToTalk",
	 [](Times& t) {
		 const Ref<Char> other = t.fighterComes();
		 // Far enough away that the walk is still going on when the end comes.
		 other->putAt(me().cx + 200, me().cy);
		 t.aimsAt(other);
		 t.lan.presses(host::keyReturn).waits(3);
		 ASSERT_TRUE(Combat::isApproaching());
	 },
	 [](Times& t) { t.says("PLAYER_REMOVE i:", me().charFocus->charID); }},
	{"GoesToPickUp",
	 [](Times& t) {
		 // The message takes two positions; both are the same, so the item lies still 200 to the
		 // right. Its id 900 is what ITEMMAP_REMOVE names below.
		 const std::string place = text(" s:", me().cx + 200, " s:", me().cy);
		 t.says("ITEMMAP_ADD s:900 s:15", place, place);
		 t.lan.waits(3);
		 t.aimsAt(GameScr::vItemMap.lastElement());
		 t.lan.presses(host::keyReturn).waits(3);
		 ASSERT_TRUE(Combat::isApproaching());
	 },
	 [](Times& t) { t.says("ITEMMAP_REMOVE s:900"); }},
	{"FightsOn", fightsOn, nullptr, life},
	{"Leaps",
	 [](Times& t) {
		 const int id = me().charID;
		 t.says("main 64 i:", id, " s:", me().cx + 300, " s:", me().cy, " i:", id);
		 t.lan.waits(3);
		 ASSERT_TRUE(me().moveFast);
	 },
	 nullptr, life},
	{"IsLedByTheServer",
	 [](Times& t) {
		 t.says("AUTO_ATTACK_MOVE b:-1 i:400");
		 fightsOn(t);
		 ASSERT_TRUE(me().serversAttack->isUseitemAuto);
	 },
	 nullptr, login},
};

// Lifts any withholding first, so that the login which follows gets its answers, then breaks the
// connection and closes the notice about it.
void loseLine(Times& t)
{
	t.world.command("withhold off");
	t.world.command("drop");
	t.lan.waits(10);
	t.lan.clicks("OK").waits();
}

const End ends[] = {
	{"Target", target, nullptr},
	{"Life", life,
	 [](Times& t) {
		 // Dies and revives on the spot: the later checks then concern a living character, whose
		 // stillness is not just that of the dead.
		 t.says("ME_DIE b:0 s:", me().cx, " s:", me().cy, " l:0");
		 t.lan.waits(2);
		 t.says("ME_LIVE");
		 t.lan.waits(1);
		 ASSERT_FALSE(me().isDying());
	 }},
	{"Map", life,
	 [](Times& t) {
		 t.world.command("go 21 60");
		 t.lan.waits(2);
	 }},
	{"Login", login,
	 [](Times& t) {
		 loseLine(t);
		 t.lan.clicks("Chơi tiếp").waits(20);
		 t.lan.clicks("lanhoa").waits(20);
		 ASSERT_EQ(GameCanvas::currentScreen, GameScr::instance);
	 }},
	{"Account", login,
	 [](Times& t) {
		 loseLine(t);
		 t.lan.clicks("Chơi mới").waits(20);
		 t.lan.clicks("Chơi mới").waits(20); // whatever becomes of the guest's
		 t.lan.clicks("Tạo mới").waits(20);
		 t.lan.writes("Tên nhân vật", "binhminh").clicks("Tạo mới").waits(5);
		 t.lan.clicks("binhminh").waits(20);
		 t.world.command("go 21 17");
		 t.lan.waits(20);
		 ASSERT_EQ(me().cName, "binhminh");
	 }},
};

struct Meeting {
	Order order;
	End end;
};

// An end meets the orders that belong to something no longer-lived than itself. "Map" is of life,
// so it meets WalksUp (target) and Leaps (life), but not IsLedByTheServer (login), which has to
// survive a change of map.
std::vector<Meeting> meetings()
{
	std::vector<Meeting> all;
	for (const Order& order : orders)
		for (const End& end : ends)
			if (end.of >= order.belongsTo)
				all.push_back({order, end});
	return all;
}

struct EndOfOrder : Times, testing::WithParamInterface<Meeting> {};

TEST_P(EndOfOrder, NothingMovesStrikesOrShowsAfterwards)
{
	const auto& [order, end] = GetParam();
	entersField();
	ASSERT_NO_FATAL_FAILURE(order.give(*this));
	// An end without an action is the loss of the target, which each order brings about in its own
	// way.
	ASSERT_NO_FATAL_FAILURE((end.come ? end.come : order.loseTarget)(*this));
	lan.waits(1);
	// Read after the end, which may itself have put the character elsewhere, as "go" does.
	const int x = me().cx;
	focusNearestMob(me()); // an old order would have a new target
	OwnChar::isManualFocus = true;
	world.hears();
	lan.waits(150);
	EXPECT_NEAR(me().cx, x, 12);
	EXPECT_FALSE(me().skillPaint || me().arrow || GameCanvas::menu->showMenu || GameCanvas::currentDialog);
	const auto isHarmless = [](const std::string& told) {
		constexpr std::string_view harmless[] = {"PLAYER_MOVE", "REQUEST_", "DAILY_ROUTE"};
		return std::ranges::any_of(harmless, [&](auto each) { return told.find(each) != std::string::npos; });
	};
	for (const auto& frame : world.received())
		EXPECT_TRUE(isHarmless(frame.text())) << frame.text();
	// Moves pass as harmless above, so their number is limited here: a few reports of the position
	// are fine, a walk is not.
	EXPECT_LE(world.count("PLAYER_MOVE"), 3);
}

// Gives names such as WalksUpUntilTheTargetEnds. GoogleTest accepts only letters, digits and
// underscores and wants them unique, so the names in both tables must keep to that.
INSTANTIATE_TEST_SUITE_P(All, EndOfOrder, testing::ValuesIn(meetings()), [](const auto& info) {
	return text(info.param.order.name, "UntilThe", info.param.end.name, "Ends");
});

struct Held : Times {
	void starts()
	{
		entersField();
		aimsAt(Mob::byId(1));
		lan.presses(host::keyReturn).waits(3);
		ASSERT_TRUE(Combat::isApproaching());
	}
	// Lets two steps pass before noting the position, so that the interruption has taken hold,
	// then allows a drift of 12 and no blow at all.
	void expectsRest(int steps = 40)
	{
		lan.waits(2);
		const int x = me().cx;
		world.hears();
		lan.waits(steps);
		EXPECT_NEAR(me().cx, x, 12);
		EXPECT_EQ(world.count("PLAYER_ATTACK_NPC"), 0);
	}
};

// The lock is checked on both sides of the map change, then once more 300 steps later, to show
// that it runs out and is not merely stuck.
TEST_F(Held, AStunEndsTheWalkAndOutlivesTheMap)
{
	starts();
	world.command("state 8 10");
	expectsRest();
	EXPECT_TRUE(OwnChar::isLockKey());
	world.command("go 21 28");
	lan.waits(20);
	EXPECT_TRUE(OwnChar::isLockKey());
	lan.waits(300);
	EXPECT_FALSE(OwnChar::isLockKey());
}

TEST_F(Held, NothingButARevivalRaisesTheDead)
{
	entersField();
	world.command("hurt 100000");
	lan.waits(40);
	const int x = me().cx, y = me().cy;
	for (const int held : {1, 8})
		world.command(text("state ", held, " 1"));
	// Names the place where the body already lies, so that any shift seen below comes from the key
	// held down.
	says("RESET_POINT s:", x, " s:", y);
	lan.waits(50);
	EXPECT_TRUE(me().isDying());
	lan.holds(host::keyLeft, 10);
	EXPECT_NEAR(me().cx, x, 12);
}

// Tested twice: on the fight already under way, then on key presses made while the captcha is up.
TEST_F(Held, TheCaptchaStopsAFight)
{
	starts();
	lan.presses(host::keyReturn).waits(3);
	lan.presses(host::keyReturn).waits(3);
	world.command("captcha");
	expectsRest(100);
	lan.presses(host::keyReturn).waits(3);
	lan.presses(host::keyReturn).waits(3);
	expectsRest(100);
}

// Death and revival both arrive while another screen is shown. The 20 steps after the return give
// a death that was put off the time to appear.
TEST_F(Held, ARevivalDropsTheDeathThatWaitsBehindTheWorldMap)
{
	entersField();
	GameScr::doShowMap();
	lan.waits(3);
	ASSERT_NE(GameCanvas::currentScreen, GameScr::instance);
	says("ME_DIE b:0 s:", me().cx, " s:", me().cy, " l:0");
	lan.waits(5);
	says("main 88 i:", me().charID, " s:", me().cx, " s:", me().cy);
	lan.waits(5);
	GameScr::gI().switchToMe();
	lan.waits(20);
	EXPECT_FALSE(me().isDying());
	EXPECT_FALSE(OwnChar::isLockKey());
}

TEST_F(Held, AFlashEndsWithItsMap)
{
	entersField();
	says("CALL_EFFECT_BALL_1");
	lan.waits(3);
	EXPECT_GT(Background::flash.steps, 0);
	world.command("drop");
	lan.waits(5);
	EXPECT_EQ(Background::flash.steps, 0);
}

// The request goes unanswered until the map has changed. An NPC of the new map is then in focus,
// so the late menu would have somebody to attach itself to.
TEST_F(Held, AMenuOfTheLastMapOpensNowhere)
{
	lan.entersAs("lanhoa").waits(10);
	world.command("withhold OPEN_UI_MENU");
	ServerMenus::askForMenu(5);
	lan.waits(3);
	world.command("go 22 20");
	lan.waits(20);
	me().clearFocus(Target::none);
	me().npcFocus = GameScr::vNpc.elementAt(0);
	OwnChar::isManualFocus = true;
	world.command("withhold off");
	says("OPEN_UI_MENU U:abc");
	lan.waits(1);
	EXPECT_FALSE(GameCanvas::menu->showMenu);
}

TEST_F(Held, WhoIsAskedFromAfarAnswersInANotice)
{
	constexpr int storekeeper = 5; // out of sight
	lan.entersAs("lanhoa").waits(10);
	world.command("withhold OPEN_UI_MENU");
	ServerMenus::askForMenu(storekeeper);
	lan.waits(1);
	aimsAt(nullptr);
	says("OPEN_UI_SAY s:5 U:xin-chao");
	EXPECT_TRUE(waitsUntil([&] { return lan.reads("xin-chao"); }, 200));
}

// The list makes "an" first and "binh" second. Leader index 1 then brings "binh" to the front, and
// the lock set under "an" must show on him.
TEST_F(Held, ALockStaysWithThePartyWhoeverLeadsIt)
{
	entersField();
	says("PLAYER_IN_PARTY b:0 i:5 b:1 U:an i:6 b:1 U:binh");
	says("LOCK_PARTY b:1");
	says("CHANGE_TEAMLEADER b:1");
	lan.waits(2);
	ASSERT_EQ(GameScr::vParty.firstElement()->name, "binh");
	EXPECT_TRUE(GameScr::vParty.firstElement()->isLock);
}

TEST_F(Held, WordsStayWithTheirAccountAndNoticesWithTheLogin)
{
	lan.entersAs("lanhoa").waits(10);
	ChatManager::gI().addChat("bao", "bao", "hi");
	InfoMe::addInfo("Bảo đã vào làng");
	world.command("drop");
	lan.waits(10);
	EXPECT_TRUE(InfoMe::ticker.isEmpty());
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	EXPECT_TRUE(ChatManager::gI().findTab("bao"));

	// A refused login changes no account, so the chat stays; it goes once accountIs names a
	// different one.
	GameCanvas::resetToLoginScr();
	lan.waits(5);
	typesAccount(lan, "lna47", "secret");
	lan.clicks("Chơi tiếp: lna47").waits(5);
	ASSERT_TRUE(lan.reads("không tồn tại"));
	EXPECT_TRUE(ChatManager::gI().findTab("bao")) << "nobody else was let in";
	Settings::accountIs("here", "another");
	EXPECT_FALSE(ChatManager::gI().findTab("bao"));
}

/** As every guest does one day: the same player goes on under another name. */
TEST_F(Held, ARegistrationEndsNothing)
{
	// Must differ from the default, or the check that a new account starts without it would fail.
	constexpr int often = 200;
	lan.entersAs("lanhoa").waits(10);
	Code::massacre(-1, -1);
	ChatManager::gI().addChat("bao", "bao", "hi");
	ChatManager::gI().blockPrivateChat = true;
	AdvancedAuto::autoTickMs = often;
	OwnChar::isAPickYen = true;
	registersGuest(lan, "lan47", "secret");
	ASSERT_EQ(SelectServerScr::uname, "lan47");
	EXPECT_TRUE(Code::task);
	EXPECT_TRUE(ChatManager::gI().findTab("bao"));
	EXPECT_EQ(AdvancedAuto::autoTickMs, often);

	// A new guest is another account: chat, blocking and auto-play settings of the registered one
	// must not pass to it.
	GameCanvas::resetToLoginScr();
	lan.waits(5);
	lan.clicks("Chơi mới").waits(20);
	lan.clicks("Tạo mới").clicks("Chọn").waits(20);
	lan.writes("Tên nhân vật", "minhtu").clicks("Tạo mới").waits(5);
	lan.clicks("minhtu").waits(20);
	ASSERT_EQ(me().cName, "minhtu");
	EXPECT_FALSE(ChatManager::gI().findTab("bao"));
	EXPECT_FALSE(ChatManager::gI().blockPrivateChat);
	EXPECT_NE(AdvancedAuto::autoTickMs, often);
	EXPECT_FALSE(OwnChar::isAPickYen);

	// Back in the registered account, its settings return, so they were stored under it and not
	// just wiped.
	GameCanvas::resetToLoginScr();
	lan.waits(5);
	typesAccount(lan, "lan47", "secret");
	lan.clicks("Chơi tiếp: lan47").waits(20);
	lan.clicks("lanhoa").waits(20);
	EXPECT_EQ(AdvancedAuto::autoTickMs, often);
	EXPECT_TRUE(OwnChar::isAPickYen);
}

// Death is reported 200 away from the revival, so a character left where it fell would miss the
// tolerance of 60.
TEST_F(Held, OthersRiseWhereTheServerSays)
{
	entersField();
	const Ref<Char> other = fighterComes();
	const int id = other->charID, x = me().cx;
	says("PLAYER_DIE i:", id, " b:0 s:", x + 200, " s:", me().cy);
	says("PLAYER_LOAD_LIVE i:", id, " l:100 l:100 s:", x, " s:", me().cy);
	lan.waits(2);
	EXPECT_FALSE(other->isDying());
	EXPECT_NEAR(other->cx, x, 60);
}

} // namespace
} // namespace vestarn

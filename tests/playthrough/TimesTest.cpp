#include <gtest/gtest.h>

#include <tuple>

#include "autoplay/Settings.h"
#include "chars/Arrow.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "front/ChatManager.h"
#include "front/Menu.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "panels/ServerMenus.h"
#include "support/Player.h"
#include "world/Background.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** What the character is about to do ends with what it belongs to: each order meets each end half-way. */
namespace vestarn {
namespace {

Char& me() { return *Char::getMyChar(); }

struct Times : testing::Test {
	void entersField(const std::string& column)
	{
		lan.entersAs("lanhoa").waits(10);
		world.command("go 21 " + column);
		lan.waits(40);
	}

	void aimsAt(int mob)
	{
		me().clearFocus(Target::none);
		me().mobFocus = Mob::get_Mob(mob);
		Char::isManualFocus = true;
	}

	void kills(int mob) { world.command(text("send NPC_DIE b:", mob, " l:100 b:0")); }

	template <class Condition>
	bool waitsUntil(Condition condition, int steps = 200)
	{
		while (steps-- > 0 && !condition())
			lan.waits();
		return condition();
	}

	PracticeWorld world;
	Player lan{world};
};

struct Order {
	const char* name;
	void (*give)(Times& t);
	bool endsWithTarget = true;
};

struct End {
	const char* name;
	void (*come)(Times& t);
	bool isTarget = false;
};

void shootsAs(Times& t, int school)
{
	t.world.command("experience 400000");
	t.world.command(text("school ", school));
	t.lan.waits(40);
	t.aimsAt(1);
	for (const auto& skill : me().vSkillFight.snapshot())
		if (skill->template_->id == 16)
			GameScr::doUseSkill(skill, false, true);
}

const Order orders[] = {
	{"WalksUp",
	 [](Times& t) {
		 t.aimsAt(1);
		 t.lan.presses(host::keyReturn).waits(3);
		 ASSERT_TRUE(GameScr::isApproaching());
	 }},
	{"FightsOn",
	 [](Times& t) {
		 t.aimsAt(1);
		 t.lan.presses(host::keyReturn).waits(3);
		 t.lan.presses(host::keyReturn).waits(12);
		 ASSERT_TRUE(me().currentMovePoint || me().skillPaint);
	 },
	 false},
	{"Shoots",
	 [](Times& t) {
		 shootsAs(t, 4);
		 ASSERT_TRUE(t.waitsUntil([] { return bool(me().arr); }));
	 }},
	{"GreatSkill",
	 [](Times& t) {
		 t.aimsAt(1);
		 me().cx = me().mobFocus->x + 20;
		 me().cy = me().mobFocus->y;
		 me().myskill->template_->look = 100;
		 t.lan.presses(host::keyReturn).waits(3);
		 ASSERT_TRUE(me().skillPaint && me().isHitDue);
	 }},
	{"Leaps",
	 [](Times& t) {
		 const int id = me().charID;
		 t.world.command(text("send MOVE_FAST i:", id, " s:", me().cx + 300, " s:", me().cy, " i:", id));
		 me().moveFast = {0, static_cast<std::int16_t>(me().cx + 300), static_cast<std::int16_t>(me().cy)};
		 t.lan.waits(3);
	 },
	 false},
};

const End ends[] = {
	{"TargetDies",
	 [](Times& t) {
		 t.kills(1);
		 t.lan.waits(1);
	 },
	 true},
	{"Death",
	 [](Times& t) {
		 t.world.command(text("send ME_DIE b:0 s:", me().cx, " s:", me().cy, " l:0"));
		 t.lan.waits(2);
		 t.world.command("send ME_LIVE");
		 t.lan.waits(1);
		 ASSERT_FALSE(me().isDying());
	 }},
	{"Map",
	 [](Times& t) {
		 t.world.command("go 21 60");
		 t.lan.waits(2);
	 }},
	{"Login",
	 [](Times& t) {
		 t.world.command("drop");
		 t.lan.waits(10);
		 t.lan.clicks("OK").waits();
		 t.lan.clicks("Chơi tiếp").waits(20);
		 t.lan.clicks("lanhoa").waits(20);
		 ASSERT_EQ(GameCanvas::currentScreen, GameScr::instance);
	 }},
};

using Meeting = std::tuple<Order, End>;
std::string nameOf(const Meeting& meeting)
{
	return text(std::get<0>(meeting).name, "Until", std::get<1>(meeting).name);
}

struct EndOfOrder : Times, testing::WithParamInterface<Meeting> {};

TEST_P(EndOfOrder, NothingMovesOrStrikesAfterwards)
{
	const auto& [order, end] = GetParam();
	if (end.isTarget && !order.endsWithTarget)
		GTEST_SKIP();
	entersField("17");
	ASSERT_NO_FATAL_FAILURE(order.give(*this));
	ASSERT_NO_FATAL_FAILURE(end.come(*this));
	const int x = me().cx;
	me().focusNearestMob(); // an old order would have a new target
	Char::isManualFocus = true;
	world.hears();
	lan.waits(150);
	EXPECT_NEAR(me().cx, x, 12);
	std::string told;
	for (const auto& frame : world.received())
		if (frame.text().find("REQUEST_ICON") == std::string::npos)
			told += frame.text() + "\n";
	for (const char* strike : {"PLAYER_ATTACK", "SKILL_SELECT", "ATTACK"})
		EXPECT_EQ(told.find(strike), std::string::npos) << told;
	EXPECT_LE(world.count("PLAYER_MOVE"), 3) << told;
}

INSTANTIATE_TEST_SUITE_P(All, EndOfOrder,
						 testing::Combine(testing::ValuesIn(orders), testing::ValuesIn(ends)),
						 [](const auto& info) { return nameOf(info.param); });

struct Held : Times {
	void starts()
	{
		entersField("17");
		aimsAt(1);
		lan.presses(host::keyReturn).waits(3);
		ASSERT_TRUE(GameScr::isApproaching());
	}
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

TEST_F(Held, AStunEndsTheWalkAndOutlivesTheMap)
{
	starts();
	world.command("state 8 10");
	expectsRest();
	EXPECT_TRUE(Char::isLockKey());
	world.command("go 21 28");
	lan.waits(20);
	EXPECT_TRUE(Char::isLockKey());
	lan.waits(300);
	EXPECT_FALSE(Char::isLockKey());
}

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

TEST_F(Held, ARevivalDropsTheDeathThatWaitsBehindTheWorldMap)
{
	entersField("17");
	GameScr::doShowMap();
	lan.waits(3);
	ASSERT_NE(GameCanvas::currentScreen, GameScr::instance);
	world.command(text("send ME_DIE b:0 s:", me().cx, " s:", me().cy, " l:0"));
	lan.waits(5);
	world.command(text("send main 88 i:", me().charID, " s:", me().cx, " s:", me().cy));
	lan.waits(5);
	GameScr::gI().switchToMe();
	lan.waits(20);
	EXPECT_FALSE(me().isDying());
	EXPECT_FALSE(Char::isLockKey());
}

TEST_F(Held, AFlashEndsWithItsMap)
{
	entersField("17");
	world.command("send CALL_EFFECT_BALL_1");
	lan.waits(3);
	EXPECT_GT(*GameCanvas::flash, 0);
	world.command("drop");
	lan.waits(5);
	EXPECT_EQ(*GameCanvas::flash, 0);
}

TEST_F(Held, AMenuOfTheLastMapOpensNowhere)
{
	lan.entersAs("lanhoa").waits(10);
	world.command("withhold OPEN_UI_MENU");
	GameScr::askForMenu(5);
	lan.waits(3);
	world.command("go 21 17");
	lan.waits(20);
	me().clearFocus(Target::none);
	world.command("withhold off");
	world.command("send OPEN_UI_MENU U:abc");
	lan.waits(1);
	EXPECT_FALSE(GameCanvas::menu->showMenu);
}

TEST_F(Held, TheServersOwnAttackEndsWithTheLogin)
{
	lan.entersAs("lanhoa").waits(10);
	world.command("send AUTO_ATTACK_MOVE b:-1 i:400");
	lan.waits(3);
	EXPECT_TRUE(me().isUseitemAuto);
	world.command("drop");
	lan.waits(10);
	EXPECT_FALSE(me().isUseitemAuto);
}

TEST_F(Held, WordsStayWithTheirAccount)
{
	lan.entersAs("lanhoa").waits(10);
	ChatManager::gI().addChat("bao", "bao", "hi");
	world.command("drop");
	lan.waits(10);
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	EXPECT_TRUE(ChatManager::gI().findTab("bao"));
	Settings::accountIs("here", "another");
	EXPECT_FALSE(ChatManager::gI().findTab("bao"));
}

TEST_F(Held, OthersRiseWhereTheServerSays)
{
	entersField("17");
	world.command("fighter 1");
	lan.waits(10);
	const Ref<Char> other = GameScr::vCharInMap.elementAt(GameScr::vCharInMap.size() - 1);
	const int id = other->charID, x = me().cx;
	world.command("withhold PLAYER_MOVE");
	world.command(text("send PLAYER_DIE i:", id, " b:0 s:", x + 200, " s:", me().cy));
	world.command(text("send PLAYER_LOAD_LIVE i:", id, " l:100 l:100 s:", x, " s:", me().cy));
	lan.waits(2);
	EXPECT_FALSE(other->isDying());
	EXPECT_NEAR(other->cx, x, 60);
}

} // namespace
} // namespace vestarn

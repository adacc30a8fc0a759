/*
 * Lets a practice world strike at the player and checks that both sides agree on life, death and
 * return. Tests give the world commands that bring a fighter, a state or a boss, then step the
 * client until the result shows or a limit is reached. The life the client shows is compared with
 * what the world reports, with time left for messages on their way.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/Effect2.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "support/Player.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** A world that fights back: monsters with tricks, a boss, and players who strike, heal and die. */
namespace vestarn {
namespace {

// Unlike a peaceful field, this one is shared: fighters called by a test join the end of the list
// of characters, where the tests look for them.
struct Fighters : testing::Test {
	void entersField()
	{
		lan.entersAs("lanhoa");
		world.command("go 21 60");
		lan.waits(20);
	}

	static Char& me() { return *Char::getMyChar(); }

	/** What the world believes. */
	bool isInStep()
	{
		// The line break belongs to what is sought: without it a life of 12 would also be found in
		// "HP 120".
		return world.command("clients").find(text("HP ", me().cHP, "\n")) != std::string::npos;
	}

	template <class Condition>
	bool waitsUntil(Condition condition, int steps = 1000)
	{
		// The condition is looked at before each step and once more at the end, so a change made
		// by the very last step still counts.
		while (steps-- > 0 && !condition())
			lan.waits();
		return condition();
	}

	void dies()
	{
		// A failed assertion leaves only this helper, and the calling test goes on.
		ASSERT_TRUE(waitsUntil([] { return me().statusMe == Char::A_DEAD; }));
		lan.waits(5);
		lan.clicks("Kiệt sức").waits(15);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(Fighters, AnotherPlayerKillsAndOneRisesOnTheSpotOrInTheVillage)
{
	entersField();
	world.command("fighter 4 against");
	dies();
	// Read after death, as the place where the player has to rise again.
	const int x = me().cx;
	lan.clicks("Hồi sinh tại").waits(15);
	lan.clicks("Có").waits(20);
	EXPECT_EQ(me().cHP, me().cMaxHP);
	EXPECT_EQ(me().cx, x);
	EXPECT_EQ(TileMap::mapID, 21);

	// Far more than the player's life, so that a single blow is enough for the second death.
	world.command("hurt 100000");
	dies();
	lan.clicks("Trở về").waits(40);
	EXPECT_EQ(TileMap::mapID, 22);
	EXPECT_EQ(me().cHP, me().cMaxHP);
	EXPECT_FALSE(OwnChar::isLockKey());
}

TEST_F(Fighters, ABlowIsSeenBeforeItHurts)
{
	entersField();
	world.command("fighter 4 against");
	lan.waits(5);
	const Ref<Char> archer = GameScr::vCharInMap.elementAt(GameScr::vCharInMap.size() - 1);
	bool hasSwung = false;
	// The swing is looked for before each step, and the loop ends as soon as life is missing. A
	// swing first seen together with the harm would therefore come too late to count.
	for (int step = 0; step < 200 && me().cHP == me().cMaxHP; step++) {
		hasSwung = hasSwung || archer->skillPaint;
		lan.waits();
	}
	EXPECT_LT(me().cHP, me().cMaxHP);
	EXPECT_TRUE(hasSwung);
}

TEST_F(Fighters, WhoeverAttacksIsStruckBackAndDies)
{
	entersField();
	world.command("experience 5000000");
	world.command("fighter 4 against");
	lan.waits(20);
	const Ref<Char> archer = GameScr::vCharInMap.elementAt(GameScr::vCharInMap.size() - 1);
	lan.clicks(archer->cx - GameScr::view.x, archer->cy - GameScr::view.y - 15);
	ASSERT_EQ(me().charFocus, archer);
	// At most 60 presses with 15 steps each. Death is looked for in each of those steps and
	// remembered, for it may be over by the next press.
	bool hasDied = false; // it may rise again at once
	for (int press = 0; press < 60 && !hasDied; press++) {
		lan.presses(host::keyReturn);
		hasDied = waitsUntil([&] { return archer->isDying(); }, 15);
	}
	EXPECT_TRUE(hasDied);
	EXPECT_GT(world.count("PLAYER_ATTACK_PLAYER"), 0);
}

TEST_F(Fighters, AHealerBringsOneBackAndCanBeBroughtBack)
{
	entersField();
	world.command("hurt 100000");
	ASSERT_TRUE(waitsUntil([] { return me().statusMe == Char::A_DEAD; }));
	world.command("fighter 6");
	EXPECT_TRUE(waitsUntil([] { return !me().isDying(); }));

	world.command("experience 400000");
	world.command("school 6");
	lan.waits(20);
	const Ref<Char> healer = GameScr::vCharInMap.elementAt(GameScr::vCharInMap.size() - 1);
	// The command below goes by name, so the name is checked first.
	ASSERT_EQ(healer->cName, "QuạtMai");
	world.command("slay QuạtMai");
	ASSERT_TRUE(waitsUntil([&] { return healer->statusMe == Char::A_DEAD; }));
	// The dead healer is aimed at by hand and marked as chosen, so that the automatic focus does
	// not take somebody living instead.
	me().clearFocus(Target::none);
	me().charFocus = healer;
	OwnChar::isManualFocus = true;
	constexpr int revival = 49;
	for (const auto& skill : me().vSkillFight.snapshot())
		if (skill->template_->id == revival)
			for (int press = 0; press < 2; press++)
				Combat::doUseSkill(skill, true, true);
	EXPECT_TRUE(waitsUntil([&] { return !healer->isDying(); }, 20));
	lan.waits(20);
	EXPECT_EQ(world.count("BUFF_LIVE"), 1);
	EXPECT_NE(me().myskill->template_->id, revival) << "ready to fight again";
}

TEST_F(Fighters, BoundFeetStayBoundWhateverOnePresses)
{
	entersField();
	world.command("state 9 30");
	lan.waits(5);
	// Fighting on would make the client walk towards a target, which bound feet must not do
	// either.
	Char::getMyChar()->fightsOn = FightsOn::yes;
	for (int press = 0; press < 2; press++) {
		lan.presses(host::keyReturn);
		lan.waits(5);
	}
	const int x = me().cx;
	lan.holds(host::keyLeft, 20);
	EXPECT_EQ(me().cx, x);
}

/** Both sides count the poison, but only the world the fire. */
TEST_F(Fighters, PoisonAndFireGnawAsTheWorldSaysAndEnd)
{
	entersField();
	for (const int state : {6, 7}) {
		SCOPED_TRACE(state);
		const std::string harm = text("state ", state, " 3");
		world.command(harm);
		lan.waits(30);
		ASSERT_EQ(me().vEff.size(), 1);
		world.command(harm); // more of the same
		// One pulse takes three hundredths of the full life: 30 of 1000. The two sides may be one
		// pulse apart, as either may have counted it before the other has.
		const std::int64_t pulse = me().cMaxHP * 3 / 100;
		std::int64_t before = me().cHP;
		EXPECT_LT(before, me().cMaxHP);
		EXPECT_TRUE(waitsUntil(
			[&] {
				const std::string clients = world.command("clients");
				// Skips the three characters of "HP " and reads the digits up to the end of the
				// line.
				const auto known = std::stoll(clients.substr(clients.find("HP ") + 3));
				EXPECT_LE(std::abs(known - me().cHP), pulse);
				EXPECT_LE(me().cHP, before + pulse) << "it heals";
				// Keeps the lowest life seen so far. Life may rise above it by one pulse at most,
				// which allows for a correction but not for healing.
				before = std::min(before, me().cHP);
				return me().vEff.isEmpty();
			},
			120));
		lan.waits(30);
		// Once the state is over and the last messages have come in, both sides have to agree
		// exactly.
		EXPECT_TRUE(isInStep());
	}
}

TEST_F(Fighters, ABossStrikesWhoeverComesNearFromWhereverItStands)
{
	constexpr int giant = 115;
	lan.entersAs("lanhoa");
	world.command("experience 400000");
	world.command("go 20 8");
	lan.waits(20);
	const Ref<Mob> boss = Mob::byId(1);
	ASSERT_EQ(boss->templateId, giant);
	ASSERT_TRUE(boss->isBoss);
	// The same boss is on the map, but from this column it is out of its reach; the loss of life
	// below therefore comes from going nearer.
	EXPECT_EQ(me().cHP, me().cMaxHP) << "far above it";
	world.command("go 20");
	lan.holds(host::keyRight, 25);
	EXPECT_TRUE(waitsUntil([] { return me().cHP < me().cMaxHP; }, 200));
	lan.waits(30);
	EXPECT_TRUE(isInStep());
}

TEST_F(Fighters, AnEffectOnTheMapPlaysItsRunsAndIsAskedForOnce)
{
	entersField();
	const int before = Effect2::vEffect2.size();
	const std::string place = text(" s:", me().cx, " s:", me().cy);
	// The two effects differ only in their runs: three for the first, while -1 lets the second go
	// on without end.
	world.command(text("send SERVER_ADD_MOB b:1 b:0", place, " b:3 s:0"));
	world.command(text("send SERVER_ADD_MOB b:1 b:0", place, " b:-1 s:0"));
	lan.waits(10);
	EXPECT_EQ(Effect2::vEffect2.size(), before + 2);
	lan.waits(40);
	EXPECT_EQ(Effect2::vEffect2.size(), before + 1) << "the other one never ends";
	// Both effects share what was asked for, so there are two requests and not four.
	EXPECT_EQ(world.count("EFFECT_OR_CAPTCHA"), 2) << "its frames and its picture";

	constexpr int untilForgotten = 601'000;
	// Moves the clock just over ten minutes on, after which the frames are dropped. The endless
	// effect has to ask for them again and keep its place meanwhile.
	Clock::turn(untilForgotten);
	lan.waits(10);
	EXPECT_EQ(Effect2::vEffect2.size(), before + 1) << "it goes on with frames that come again";
	EXPECT_GT(world.count("EFFECT_OR_CAPTCHA"), 2);
}

} // namespace
} // namespace vestarn

/*
 * Drives a character by keys and taps through whole fights and compares what the practice world
 * received with what was pressed. The fixture brings the player to a chosen column of the field
 * and has the world forget the journey, so that the attacks counted afterwards belong to the test.
 * An attack takes many steps from the press through the walk and the strike to the message, so the
 * tests wait between pressing and counting. On the map a smaller y is higher.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/CharFocus.h"
#include "chars/CharPoints.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/Shortcuts.h"
#include "gamescreen/TouchLayout.h"
#include "gamescreen/World.h"
#include "support/Player.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** Fights as a player has them: keys and taps on this side, what the server received on the other. */
namespace vestarn {
namespace {

// Holds a world and a player in it, both new for each test.
struct Fight : testing::Test {
	void enters()
	{
		lan.entersAs("lanhoa");
		lan.waits(10);
	}

	/** A field with two scarecrows to the left, snails to the right. */
	void entersField(const std::string& column = "14")
	{
		// The journey itself sends messages; they are forgotten only after 40 steps, when the
		// player has arrived and come to rest.
		enters();
		world.command("go 21 " + column);
		lan.waits(40);
		world.command("forget");
	}

	static Char& me() { return *Char::getMyChar(); }
	// Monsters are numbered from 0, so -1 can stand for no target.
	static int targetId() { return me().mobFocus ? me().mobFocus->mobId : -1; }

	/** Each names its monsters. */
	std::vector<std::string> attacks() const
	{
		// There is one entry for each attack. An attack on several monsters stays one entry, with
		// its numbers parted by a space, as in "1 0".
		std::vector<std::string> monsters;
		for (const auto& attack : world.received("PLAYER_ATTACK_NPC"))
			monsters.push_back(attack["monsters"]);
		return monsters;
	}

	/** Each attack follows its choice of skill, and waits for the one before it to cool down. */
	void expectFairAttacks() const
	{
		// The cool-down is that of the skill now in hand, so this suits fights with a single
		// skill. With one attack or none there is no pair to compare, and only the numbers of
		// choices and attacks count.
		const auto all = world.received("PLAYER_ATTACK_NPC"), choices = world.received("SKILL_SELECT");
		EXPECT_EQ(choices.size(), all.size());
		for (std::size_t i = 1; i < all.size(); i++)
			EXPECT_GE(all[i].time - all[i - 1].time, me().myskill->coolDown);
	}

	using Monsters = std::vector<std::string>;

	// The world has to come before the player, who is built on it and has to be gone before it.
	PracticeWorld world;
	Player lan{world};
};

TEST_F(Fight, ANewCharacterLeavesTheVillageAndStrikesAMonsterWithOnePress)
{
	enters();
	// The upper key is pushed down by hand because it has to stay down while the other key is
	// held; it needs its own release afterwards.
	host::push({.kind = host::Event::keyDown, .key = host::keyUp});
	ASSERT_TRUE(lan.holdsUntil(host::keyRight, "Cánh đồng Sương")) << "jumping over what is in the way";
	host::push({.kind = host::Event::keyUp, .key = host::keyUp});
	lan.waits(40);
	world.command("forget");

	lan.presses(host::keyReturn).waits(100);
	ASSERT_EQ(attacks().size(), 1);
	const Ref<Mob> struck = Mob::byId(std::stoi(attacks()[0]));
	ASSERT_TRUE(struck);
	EXPECT_LT(struck->hp, struck->maxHp);
	expectFairAttacks();
}

/** By the fire key alone: it finds a target, walks there, strikes, and picks up what is left. */
TEST_F(Fight, ANewCharacterFightsItsWayFromTheVillageToTheSecondLevel)
{
	enters();
	host::push({.kind = host::Event::keyDown, .key = host::keyUp});
	ASSERT_TRUE(lan.holdsUntil(host::keyRight, "Cánh đồng Sương"));
	host::push({.kind = host::Event::keyUp, .key = host::keyUp});
	lan.waits(40);
	world.command("forget");
	ASSERT_EQ(me().clevel, 1);

	constexpr int patience = 150; // presses
	Monsters struck;
	const auto hasPickedUp = [&] { return world.count("ITEMMAP_MYPICK") > 0; };
	for (int press = 0; press < patience && !(me().clevel >= 2 && hasPickedUp()); press++) {
		lan.presses(host::keyReturn);
		// A press may begin with a walk, so the strike is given up to 60 steps to start.
		for (int step = 0; step < 60 && !me().skillPaint; step++)
			lan.waits();
		if (!me().skillPaint)
			continue; // it was for a thing on the ground, or nobody has come back yet
		// The target is noted while the strike begins, since the focus may have moved on by its
		// end.
		struck.push_back(std::to_string(targetId()));
		// The next press has to wait for the end of this strike, or presses and attacks could not
		// be matched one to one.
		while (me().skillPaint)
			lan.waits();
	}
	EXPECT_GE(me().clevel, 2);
	EXPECT_EQ(attacks(), struck) << "one attack for each strike, at whom it was aimed";
	EXPECT_TRUE(hasPickedUp());
	EXPECT_GT(me().points->ofPotential, 0);
	expectFairAttacks();
}

TEST_F(Fight, FireWalksUpToAMonsterBehindAStepAndStrikesIt)
{
	entersField("19");
	const int x = me().cx, y = me().cy;
	me().mobFocus = Mob::byId(4);
	// Marks the target as chosen by hand, so that it is not replaced by a nearer one.
	OwnChar::isManualFocus = true;
	ASSERT_LT(me().mobFocus->y, y);
	lan.presses(host::keyReturn).waits(100);
	EXPECT_EQ(attacks(), Monsters{"4"});
	EXPECT_GT(me().cx, x);
	EXPECT_LT(me().cy, y);
}

TEST_F(Fight, FireGoesDownFromALedgeToTheMonsterBelow)
{
	entersField("17");
	const int y = me().cy;
	lan.presses(host::keyReturn).waits(60);
	EXPECT_EQ(attacks().size(), 1);
	EXPECT_GT(me().cy, y);
}

TEST_F(Fight, FireJumpsAtABeeOverhead)
{
	enters();
	world.command("go 23 75");
	lan.waits(40);
	world.command("forget");
	lan.presses(host::keyReturn);
	const int ground = me().cy;
	// Stops in the step in which the strike begins. The height has to be read then, while the
	// player is still in the air.
	for (int step = 0; step < 60 && !me().skillPaint; step++)
		lan.waits();
	EXPECT_LT(me().cy, ground);
	lan.waits(20);
	EXPECT_EQ(attacks().size(), 1);
}

TEST_F(Fight, AKeyEndsTheWalkToAMonster)
{
	entersField("17");
	// Taking the view away turns a place on the map into one on the screen; 10 higher lies on the
	// body and not at the feet.
	lan.clicks((Mob::byId(1)->x - GameScr::view.x), Mob::byId(1)->y - GameScr::view.y - 10);
	ASSERT_EQ(targetId(), 1);
	lan.presses(host::keyReturn);
	EXPECT_TRUE(me().currentMovePoint);
	lan.holds(host::keyRight, 3).waits(50);
	EXPECT_FALSE(me().currentMovePoint);
	EXPECT_EQ(attacks(), Monsters());
}

/** Several pictures to a step, and several steps to a picture. */
TEST_F(Fight, OnePressIsOneAttackAtAnyFrameRate)
{
	entersField();
	lan.presses(host::keyReturn).waits(60); // beside it now
	world.command("forget");
	// With 0, a normal step is followed by one more picture for which no time has passed. With 3,
	// the time of three steps passes before a single picture. Either way 60 rounds may yield only
	// one attack.
	for (const int steps : {0, 3}) {
		lan.presses(host::keyReturn);
		for (int i = 0; i < 60; i++) {
			lan.waits(steps == 0);
			world.turns(steps * stepLength);
			host::turn();
			world.goOn();
		}
	}
	EXPECT_EQ(attacks(), (Monsters{"1", "1"}));
	expectFairAttacks();
}

TEST_F(Fight, ASecondPressFightsOnUntilOneWalks)
{
	entersField();
	lan.presses(host::keyReturn).waits(50);
	// The second press follows within a few steps of the first, which is what turns single strikes
	// into fighting on.
	lan.presses(host::keyReturn).waits(3);
	lan.presses(host::keyReturn).waits(300);
	EXPECT_GE(attacks().size(), 5);
	EXPECT_EQ(Mob::byId(1)->status, Mob::MA_INHELL);
	expectFairAttacks();

	// Walking ends the fight. The world forgets before the monster returns, so an attack on the
	// risen one would show.
	lan.holds(host::keyRight, 3).waits(20);
	world.command("forget");
	lan.waits(400); // it has come back meanwhile
	EXPECT_NE(Mob::byId(1)->status, Mob::MA_INHELL);
	EXPECT_EQ(attacks(), Monsters());
}

TEST_F(Fight, WhoeverWalksBetweenTheStrokesStrikesWithEachPress)
{
	constexpr int presses = 10;
	entersField();
	// The monster must not die in the client, whatever the world thinks of its life. Together with
	// the refilled life below, it stays a valid target for all ten presses.
	world.command("withhold NPC_DIE");
	const Ref<Mob> mob = Mob::byId(1);
	for (int press = 0; press < presses; press++) {
		mob->hp = mob->maxHp;
		// The player is set back each time, because the key held down would carry it past the
		// monster.
		me().putAt(mob->x - 15, mob->y);
		me().mobFocus = mob;
		host::push({.kind = host::Event::keyDown, .key = host::keyRight});
		lan.waits(2);
		lan.presses(' ').waits(10);
		host::push({.kind = host::Event::keyUp, .key = host::keyRight});
	}
	EXPECT_EQ(attacks().size(), presses);
}

TEST_F(Fight, AStrikeNamesAsManyMonstersAsTheSkillReaches)
{
	entersField();
	lan.presses(host::keyReturn).waits(60);
	// The first attack comes from the press above, and the four limits follow. A limit of 0 still
	// strikes the target itself, and 9 finds no more than the two that stand within reach.
	for (const int most : {0, 1, 2, 9}) {
		me().myskill->maxFight = most;
		lan.presses(host::keyReturn).waits(40);
	}
	EXPECT_EQ(attacks(), (Monsters{"1", "1", "1", "1 0", "1 0"})) << "the scarecrows stand side by side";
}

TEST_F(Fight, AStrikeNamesItsSkillWhateverItLooksLike)
{
	constexpr int other = 1;
	entersField();
	// The look now differs from the number of the skill, and the message has to carry the number.
	me().myskill->template_->look = other;
	lan.presses(host::keyReturn).waits(60);
	ASSERT_EQ(attacks().size(), 1);
	EXPECT_EQ(world.last("SKILL_SELECT")["skill"], text(int{me().myskill->template_->id}));
}

TEST_F(Fight, AStrikeUnderWayStaysOnItsMap)
{
	entersField();
	lan.presses(host::keyReturn).waits(60);
	world.command("forget");
	lan.presses(host::keyReturn);
	// The strike has begun but its attack has not been sent. After the journey it must not reach a
	// monster that merely bears the same number.
	ASSERT_TRUE(me().skillPaint);
	world.command("go 21 28"); // others have the same numbers there
	lan.waits(60);
	EXPECT_EQ(attacks(), Monsters());
}

TEST_F(Fight, TheTargetKeyGoesThroughAllThatIsInView)
{
	entersField();
	std::vector<int> chosen;
	for (int i = 0; i < 8; i++) {
		focusNext(me());
		chosen.push_back(targetId());
		// Ten steps give the automatic choice time to interfere with the one made by key.
		lan.waits(10);
		EXPECT_EQ(targetId(), chosen.back()) << "what was chosen stays";
	}
	// The fourth one walks in and out of view.
	const bool seesFourth = chosen[3] == 4;
	// The choice goes round in a ring: after the last one in view it starts again with 1, so eight
	// presses pass through three monsters or four.
	EXPECT_EQ(chosen,
			  seesFourth ? (std::vector{1, 2, 3, 4, 1, 2, 3, 4}) : (std::vector{1, 2, 3, 1, 2, 3, 1, 2}));
}

struct FightOnAPhone : Fight {
	// The world and the player exist by now, but the player has not entered yet; the screen has
	// its size before the game is laid out for it.
	FightOnAPhone() { host::settings().phone = {{2400, 1080}}; }
};

TEST_F(FightOnAPhone, ATapChoosesAndTheButtonStrikes)
{
	entersField();
	// Number 0 is the farther scarecrow. The automatic choice would take 1, so only the tap can
	// explain this target.
	const Ref<Mob> mob = Mob::byId(0);
	lan.clicks(mob->x - GameScr::view.x, mob->y - GameScr::view.y - 10);
	ASSERT_EQ(targetId(), 0) << "not the nearest";
	lan.clicks(TouchLayout::fireButton.x + 20, TouchLayout::fireButton.y + 20).waits(100);
	EXPECT_EQ(attacks(), Monsters{"0"});
	lan.clicks(Shortcuts::skillRow.x + Shortcuts::slotX[0] + 12, Shortcuts::slotY[0] + 12).waits(40);
	EXPECT_EQ(attacks(), (Monsters{"0", "0"})) << "the slot strikes, too";
}

} // namespace
} // namespace vestarn

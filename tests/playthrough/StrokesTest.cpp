/*
 * Lets the target of an attack die at a later moment in each round and checks that mana and
 * cooldown are spent only where an attack reached the server. FallingTargets sets the field up
 * once with prepares(), puts it back with beginsAnew() before each round, presses the attack key
 * and then kills the target through the world. The rounds end when the blow lands before the
 * target can fall. The OnTheWay tests look at fighting without a key and at walking up to a
 * target, and check that the player's keys, place and chosen skill are respected.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <string>

#include "chars/Arrow.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "playthrough/InTheField.h"

/** Targets fall at every moment of a stroke, by somebody else's hand: whatever was paid for hits somebody. */
namespace vestarn {
namespace {

struct Stroke {
	const char* name;
	int school, skill;
	bool hasNeighbour;
};

constexpr int target = 1, neighbour = 0; // two scarecrows

struct FallingTargets : InTheField, testing::WithParamInterface<Stroke> {
	// Sets what beginsAnew() relies on: the skill whose cooldown it clears and the place to which
	// it returns the player.
	void prepares()
	{
		entersField(14);
		world.command("experience 1000000000");
		joins(GetParam().school);
		used = skill(GetParam().skill);
		ASSERT_TRUE(used);
		me().myskill = used;
		x = me().cx;
		y = me().cy;
		Mob::byId(neighbour)->xFirst = Mob::byId(target)->xFirst + 10; // they stand apart
	}

	/** Everybody stands again, and nothing is spent. */
	void beginsAnew()
	{
		// Only the target and, where the case has one, its neighbour are left alive. Everybody
		// else dies, so that no third monster can take the blow.
		for (int i = 0; i < GameScr::vMob.size(); i++)
			if (i == target || (i == neighbour && GetParam().hasNeighbour))
				says("NPC_LIVE b:", i, " b:1 b:0 l:10000");
			else if (GameScr::vMob.elementAt(i)->hp > 0)
				says("NPC_DIE b:", i, " l:1 b:0");
		me().putAt(x, y);
		lan.waits(2);
		// Without these resets a round would start on cooldown or short of mana, and an old
		// lastStroke would look like a blow that has already landed.
		used->lastTimeUseThisSkill = 0;
		me().cMP = me().cMaxMP;
		me().lastStroke = 0;
		GameScr::gI().lastFire = 0; // no second press of the last one
		aimsAt(Mob::byId(target));
		// The test expects at most one attack per round, so those of the round before must not be
		// counted again.
		world.hears();
	}

	// While one of these holds, an attack may still go out, so the round can't be judged yet.
	bool isBusy() const { return me().skillPaint || me().arrow || Combat::isApproaching(); }

	Ref<Skill> used;
	int x = 0, y = 0;
};

TEST_P(FallingTargets, CostNothingForNothing)
{
	const bool hasNeighbour = GetParam().hasNeighbour;
	// An ASSERT inside prepares() leaves only that method; this wrapper ends the test as well.
	ASSERT_NO_FATAL_FAILURE(prepares());
	int inStroke = 0, inFlight = 0, steps = 0;
	for (; steps < 100; steps++) {
		beginsAnew();
		if (steps == 0)
			says("NPC_DIE b:", target, " l:100 b:0"); // and the press comes too late
		// In round 0 the target is dead before the press; in round 5 it dies five waits after it.
		host::push({.kind = host::Event::keyDown, .key = host::keyReturn});
		lan.waits(steps);
		host::push({.kind = host::Event::keyUp, .key = host::keyReturn});
		if (me().lastStroke > 0)
			break; // before it could fall
		// Read before the target dies, because it decides whether the neighbour must be hit
		// afterwards.
		const bool isUnderWay = me().isHitDue;
		inStroke += isUnderWay && !me().arrow;
		inFlight += bool(me().arrow);
		says("NPC_DIE b:", target, " l:100 b:0");
		lan.waits(3);
		ASSERT_TRUE(waitsUntil([&] { return !isBusy(); }));

		const auto attacks = world.received("PLAYER_ATTACK_NPC");
		// The condition counts as 0 or 1. With a neighbour, a stroke under way must give exactly
		// one attack, and one that was not may give one or none. Without a neighbour there must be
		// none.
		EXPECT_EQ(attacks.size(), hasNeighbour && (isUnderWay || !attacks.empty())) << steps;
		for (const auto& attack : attacks)
			EXPECT_EQ(attack["monsters"], std::to_string(neighbour)) << steps;
		if (attacks.empty()) {
			EXPECT_EQ(me().cMP, me().cMaxMP) << steps;
			EXPECT_FALSE(used->isCooldown()) << steps;
		}
	}
	EXPECT_GT(me().lastStroke, 0) << "a stroke whose target stands";
	EXPECT_GT(inStroke, 0);
	// Compares two conditions: an arrow has to be seen in flight with school 4 and must not be
	// seen with the other.
	EXPECT_EQ(inFlight > 0, GetParam().school == 4);
}

constexpr int one = 1, several = 3, arrow = 16, great = 100;

// The name of each case becomes part of the test's name, so it has to be unique and made of
// letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(
	All, FallingTargets,
	testing::Values(Stroke{"OneBesideAnother", 1, one, true}, Stroke{"OneAlone", 1, one, false},
					Stroke{"SeveralBesideAnother", 1, several, true},
					Stroke{"SeveralAlone", 1, several, false}, Stroke{"ArrowBesideAnother", 4, arrow, true},
					Stroke{"ArrowAlone", 4, arrow, false}, Stroke{"GreatSkillBesideAnother", 1, great, true},
					Stroke{"GreatSkillAlone", 1, great, false}),
	[](const auto& info) { return info.param.name; });

using OnTheWay = InTheField;

constexpr int rhythm = 10; // steps, of whoever fights by itself

TEST_F(OnTheWay, AStrokeByItselfLeavesThePlayersKeysAlone)
{
	constexpr int drinks = '7';
	entersField(14);
	joins(1);
	for (int step = 0; step < rhythm; step++) {
		says("NPC_LIVE b:", target, " b:1 b:0 l:10000000");
		me().putAt(Mob::byId(target)->x - 15, Mob::byId(target)->y);
		aimsAt(Mob::byId(target));
		me().fightsOn = FightsOn::yes;
		// Each round presses at another tick of the rhythm, 0 to 9, so that no moment of it is
		// left untried.
		ASSERT_TRUE(waitsUntil([&] { return GameCanvas::gameTick % rhythm == step && !me().skillPaint; }));
		lan.presses(drinks).waits(rhythm);
		EXPECT_EQ(world.count("ITEM_USE"), step + 1);
	}
	EXPECT_GT(world.count("PLAYER_ATTACK_NPC"), 0);
}

/** In whichever step of its rhythm the last one within reach falls. */
TEST_F(OnTheWay, WhoeverFightsByItselfGoesNowhereForTheNextOne)
{
	entersField(14);
	joins(1);
	const Ref<Mob> near = Mob::byId(target);
	for (int step = 0; step < rhythm; step++) {
		says("NPC_LIVE b:", target, " b:1 b:0 l:10000000");
		lan.waits(2);
		me().putAt(near->x - 15, near->y);
		aimsAt(near);
		OwnChar::isManualFocus = false;
		me().fightsOn = FightsOn::yes;
		lan.waits(20);
		ASSERT_TRUE(waitsUntil([&] { return GameCanvas::gameTick % rhythm == step && !me().skillPaint; }));
		says("NPC_DIE b:", target, " l:100 b:0");
		// Looks after each single wait through two whole rhythms, since a short approach would be
		// missed by one look at the end.
		for (int i = 0; i < 2 * rhythm; i++) {
			lan.waits();
			EXPECT_FALSE(Combat::isApproaching()) << step;
		}
	}
	EXPECT_GT(world.count("PLAYER_ATTACK_NPC"), 0);
}

TEST_F(OnTheWay, WhoeverStrengthensItselfWalksOn)
{
	constexpr int strong = 2, ownBuff = 4;
	entersField();
	joins(1);
	const int x = me().cx, y = me().cy;
	for (const bool isFromSlot : {false, true}) {
		me().putAt(x, y);
		lan.waits(3);
		skill(strong)->lastTimeUseThisSkill = skill(ownBuff)->lastTimeUseThisSkill = 0;
		aimsAt(Mob::byId(1));
		world.hears();
		Combat::doUseSkill(skill(strong), isFromSlot, true);
		lan.waits(3);
		// The walk must still be going on here, or the buff would interrupt nothing.
		ASSERT_TRUE(Combat::isApproaching());
		Combat::doUseSkill(skill(ownBuff), true, true);
		ASSERT_TRUE(waitsUntil([&] { return world.count("PLAYER_ATTACK_NPC") > 0; }));
		EXPECT_EQ(world.count("USE_SKILL_MY_BUFF"), 1);
		// Goes through the messages in order up to the first attack and keeps the last skill
		// selected before it. The buff may be selected on the way, but the blow has to be struck
		// with the skill that began the walk.
		std::string inHand;
		for (const auto& frame : world.received()) {
			if (frame.name == "PLAYER_ATTACK_NPC")
				break;
			inHand = frame.name == "SKILL_SELECT" ? frame["skill"] : inHand;
		}
		EXPECT_EQ(inHand, std::to_string(strong)) << isFromSlot;
		lan.waits(30);
	}
}

} // namespace
} // namespace vestarn

/*
 * Counts how many steps effects stay alive under a clock that moves only when told to. The fixture
 * stops the clock and sets up three paints, the helper then plays game ticks of 40 milliseconds
 * until Effect2::vEffect2 is empty. Each effect removes itself from that shared list, so the
 * number of steps is its length.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/Effect.h"
#include "chars/Effect2.h"
#include "chars/Lightning.h"
#include "chars/ServerEffect.h"
#include "core/Clock.h"
#include "data/PaintRecords.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"

namespace vestarn {
namespace {

constexpr int frames = 3;

/** Effects of three pictures, driven as the game screen does. */
struct ServerEffectTest : testing::Test {
	ServerEffectTest()
	{
		Clock::stop();
		const auto three = make<EffectCharPaint>();
		three->arrEfInfo = Array<EffectInfoPaint>(frames);
		// Number 0 has three frames, 1 has none, and 2 is a null reference; the last two serve the
		// test of empty effects.
		GameScr::effectPaints = {three, make<EffectCharPaint>(), {}};
	}

	/** How many steps it stays, or the most that were waited for. */
	static int stepsUntilItEnds(int most = 100)
	{
		int steps = 0;
		for (; steps < most && !Effect2::vEffect2.isEmpty(); steps++) {
			GameCanvas::gameTick++;
			Clock::turn(40);
			// A snapshot is walked, because an update may take its effect out of the list.
			for (const auto& each : Effect2::vEffect2.snapshot())
				each->update();
		}
		return steps;
	}
};

TEST_F(ServerEffectTest, PlaysSoManyTimes)
{
	const struct {
		int loops, steps;
	} cases[] = {{0, frames}, {1, frames}, {4, 4 * frames}};
	// Zero loops count as one, so both last 3 steps; four loops last 12.
	for (const auto& c : cases) {
		ServerEffect::addServerEffect(0, 10, 10, c.loops);
		EXPECT_EQ(stepsUntilItEnds(), c.steps) << c.loops << " loops";
	}
}

TEST_F(ServerEffectTest, WaitsForItsPicturesButNotForLong)
{
	// No picture has number 5000, so the wait runs out: 500 / 40 is about 12 steps, then the 3
	// frames play.
	constexpr int unknown = 5000, halfASecond = 12;
	for (EffectInfoPaint& frame : GameScr::effectPaints[0]->arrEfInfo)
		frame.idImg = unknown;
	ServerEffect::addServerEffect(0, 10, 10, 1);
	EXPECT_NEAR(stepsUntilItEnds(), halfASecond + frames, 1);
}

TEST_F(ServerEffectTest, OrForATime)
{
	ServerEffect::addServerEffectWithTime(0, Char::getMyChar(), 2);
	// Two seconds at 40 milliseconds a step are 50 steps.
	EXPECT_NEAR(stepsUntilItEnds(), 2000 / 40, 1);
}

TEST_F(ServerEffectTest, LeavesWithTheCharacterThatItFollows)
{
	const auto other = make<Char>();
	GameScr::vCharInMap.addElement(other);
	ServerEffect::addServerEffect(0, other, 1000);
	// 1000 loops would take 3000 steps, so reaching the limit of 50 means it still plays.
	EXPECT_EQ(stepsUntilItEnds(50), 50);
	GameScr::vCharInMap.removeAllElements();
	EXPECT_LE(stepsUntilItEnds(), 11);

	ServerEffect::addServerEffect(0, Char::getMyChar(), 1000);
	EXPECT_EQ(stepsUntilItEnds(50), 50) << "the own character is in no list";
}

TEST_F(ServerEffectTest, WhatIsUnknownOrEmptyPlaysNothing)
{
	// In turn: below the table, without frames, a null entry, one past the end, and far past it.
	for (const int id : {-1, 1, 2, 3, 30'000})
		ServerEffect::addServerEffect(id, 10, 10, 1);
	EXPECT_TRUE(Effect2::vEffect2.isEmpty());
}

TEST_F(ServerEffectTest, ALightningStrikesFiveTimes)
{
	MyVector<EPosition> targets;
	targets.addElement(EPosition(50, 0));
	targets.addElement(EPosition(90, 10));
	Lightning::addLight(targets, EPosition(0, 0), true, 0xFF);
	EXPECT_LE(stepsUntilItEnds(), 10);

	MyVector<EPosition> far;
	far.addElement(EPosition(100, 0));
	Lightning::addLight(far, EPosition(0, 0), true, 0xFF);
	// At 100 pixels the target is too far, so it ends at once instead of playing its strikes.
	EXPECT_LE(stepsUntilItEnds(), 2) << "out of reach";
}

} // namespace
} // namespace vestarn

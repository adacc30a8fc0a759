/*
 * Follows the daily route from the player's wish to its end in the practice world. A test lays
 * down a selection of groups as bits, waits until the plan owns the worker, and then watches
 * phase, map and status while the client runs on. wantRun falls when the plan is over, which most
 * waits look for. In between, the tests throw the character off its way, slow the line, weaken the
 * character or send a message that the client cannot read.
 */
#include <utility>

#include "autoplay/Code.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "chars/OwnChar.h"
#include "playthrough/Day.h"
#include "world/TileMap.h"

/** The route that the server plans for a day, and the client follows. */
namespace vestarn {
namespace {

constexpr int village = 22, field = 21;

struct DailyPlan : testing::Test, Day {
	/** As the player does in the panel. */
	void starts(int selection)
	{
		// Other activities have to let go of the character first. The rest is merely a wish left
		// in shared variables, and the client takes it up while time passes.
		PrivateDailyAuto::takeControl();
		PrivateDailyAuto::wantRun = true;
		PrivateDailyAuto::queuedSelection = selection;
		PrivateDailyAuto::pendingAction = PrivateDailyAuto::startPlan;
	}
};

TEST_F(DailyPlan, IsDoneLegByLeg)
{
	// With the limit at 100 the player's own rule would drink at the smallest wound. The plan must
	// leave the potions alone all the same.
	OwnChar::isAHP = true;
	OwnChar::aHpValue = 100;
	AutoTrainManager::start();
	starts(0b10011);
	EXPECT_FALSE(AutoTrainManager::enabled) << "nobody else has the character";
	ASSERT_TRUE(waitsUntil([] { return PrivateDailyAuto::ownsWorker(); }));
	bool hasFought = false;
	EXPECT_TRUE(waitsUntil([&] {
		const bool isFighting =
			PrivateDailyAuto::phase == PrivateDailyAuto::fighting && TileMap::mapID == field;
		// std::exchange gives the old value and sets the new one, so the character is thrown off
		// its way just once.
		if (isFighting && !std::exchange(hasFought, true))
			world.command("go 6"); // it finds back
		return !PrivateDailyAuto::wantRun;
	}));
	EXPECT_TRUE(hasFought);
	EXPECT_EQ(world.count("ITEM_USE"), 0) << "potions are the player's own";
	EXPECT_EQ(PrivateDailyAuto::status, "Đã xong kế hoạch hôm nay");
	EXPECT_EQ(TileMap::mapID, village);
	EXPECT_FALSE(Code::task);
}

TEST_F(DailyPlan, GoesThroughADoorOnceOnASlowLine)
{
	world.isLate(500, 500);
	starts(0b10000);
	ASSERT_TRUE(waitsUntil([] { return PrivateDailyAuto::ownsWorker(); }));
	// Counted from here, so that maps entered before the plan do not matter. Going through a door
	// a second time because the answer is late would make more than two visits.
	const int before = TileMap::visits;
	EXPECT_TRUE(waitsUntil([] { return !PrivateDailyAuto::wantRun; }));
	EXPECT_EQ(TileMap::visits, before + 2) << "to the field and back";
}

TEST_F(DailyPlan, FightsTheBossAndThePlayersThatTheServerNames)
{
	// Bits of the selection: group 8 is 256, group 13 is 8192 and group 16 is 65536.
	constexpr int hunters = 1 << 8, bosses = 1 << 13, duels = 1 << 16;
	world.command("experience 9000000");
	world.command("school 1");
	lan.waits(aSecond);
	starts(hunters | bosses | duels);
	ASSERT_TRUE(waitsUntil([] { return PrivateDailyAuto::ownsWorker(); }));
	bool isHunted = false;
	EXPECT_TRUE(waitsUntil([&] {
		// The phase has passed by the time the plan ends, so it is noted while it lasts.
		isHunted |= PrivateDailyAuto::phase == PrivateDailyAuto::againstHunter;
		return !PrivateDailyAuto::wantRun;
	}));
	EXPECT_TRUE(isHunted);
	EXPECT_EQ(PrivateDailyAuto::status, "Đã xong kế hoạch hôm nay");
	EXPECT_GT(world.count("PLAYER_ATTACK_NPC"), 0);
	EXPECT_GT(world.count("PLAYER_ATTACK_PLAYER"), 0);
}

TEST_F(DailyPlan, PausesWhenTheCharacterIsWeakAndStopsWhenTold)
{
	starts(0b10000);
	ASSERT_TRUE(waitsUntil([] { return TileMap::mapID == field; }));
	// Takes so much that a fifth is left: with 90 of 100 it is 90 - 20 = 70, and 20 remain.
	world.command(text("hurt ", me().cHP - me().cMaxHP / 5));
	lan.waits(aSecond);
	EXPECT_EQ(world.last("DAILY_ROUTE")["action"], "4");
	lan.waits(10 * aSecond);
	EXPECT_FALSE(PrivateDailyAuto::running);
	EXPECT_FALSE(Code::task);
	EXPECT_TRUE(PrivateDailyAuto::canResume);

	world.command("experience 100000"); // a new level heals
	starts(0b10000);
	ASSERT_TRUE(waitsUntil([] { return PrivateDailyAuto::ownsWorker(); }));
	Code::runCommand("e");
	lan.waits(10 * aSecond);
	// The command ends the plan for good; ten seconds later it has not come back with a new task.
	EXPECT_FALSE(Code::task);
}

TEST_F(DailyPlan, ForgetsWhatItDoesNotUnderstand)
{
	starts(0b10000);
	ASSERT_TRUE(waitsUntil([] { return PrivateDailyAuto::ownsWorker(); }));
	world.command("send DAILY_ROUTE b:6 b:1");
	lan.waits(2);
	EXPECT_FALSE(PrivateDailyAuto::ownsWorker());
	// The state is dropped as a whole, down to whose plan it was, and is fetched anew for the same
	// character within seconds.
	EXPECT_EQ(PrivateDailyAuto::character, 0);
	lan.waits(5 * aSecond);
	EXPECT_EQ(PrivateDailyAuto::character, me().charID) << "and asks again";
}

} // namespace
} // namespace vestarn

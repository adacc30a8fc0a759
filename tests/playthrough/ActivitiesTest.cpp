/*
 * Lets a character do the daily activities by itself in a practice world: orders, cards, beasts,
 * glory and dungeons. A test switches on a flag of AutoFeatureManager, lets comesTo run the client
 * until something holds, and then looks at the menu choices and attacks the world has recorded, at
 * the status text or at the running task. Commands to the world play the part of the server, as
 * when they hurt or move the character or hold messages back. The limits in minutes are time of
 * the game, counted in steps.
 */
#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/tasks/TanSat.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "gamescreen/World.h"
#include "support/Player.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** What comes back each day, played by itself for more than one round. */
namespace vestarn {
namespace {

using namespace AutoFeatureManager;

constexpr int wolf = 71; // nobody attacks it without an order

struct Activities : testing::Test {
	Activities()
	{
		lan.takesAnyPicture().entersAs("lanhoa");
		world.command("experience 170000"); // level 20
		world.command("quest 16");
		world.command("school 1");
		lan.waits(10);
		// Clears the record, so that the counts in the tests begin after the preparations.
		world.command("forget");
	}

	template <class Condition>
	bool comesTo(Condition condition, int minutes)
	{
		constexpr int aSecond = 1000 / stepLength;
		// Looks once per second of the game and stops early on success. With 2 minutes that is at
		// most 120 rounds. A state that lasts less than a second can slip through, so the
		// conditions should be ones that stay.
		for (int seconds = 60 * minutes; seconds > 0 && !condition(); seconds--)
			lan.waits(aSecond);
		return condition();
	}

	static Ref<Mob> ofKind(int kind)
	{
		const auto isIt = [=](const Ref<Mob>& mob) { return mob->templateId == kind; };
		// A kind may be missing on the map, which gives null, so callers have to check before use.
		const auto found = std::ranges::find_if(GameScr::vMob, isIt);
		return found == GameScr::vMob.end() ? nullptr : *found;
	}

	/** How often that option of an NPC's entry was chosen. */
	int chosen(const char* npc, const char* entry, const char* option) const
	{
		return static_cast<int>(std::ranges::count_if(world.received("MENU"), [&](const auto& frame) {
			return frame["npc"] == npc && frame["entry"] == entry && frame["option"] == option;
		}));
	}

	/** And no longer of the order that the world has given, not even of the blow that is under way. */
	void hearsOfGlory(const std::string& order)
	{
		// The order matters: the alert is let through just for the one message sent here and
		// withheld again afterwards, so that no progress report of the world replaces the order.
		for (const std::string& command :
			 {std::string("withhold SERVER_ALERT"), std::string("withhold off"),
			  "send SERVER_ALERT U:\"" + order + "\"", std::string("withhold SERVER_ALERT")})
			world.command(command);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(Activities, DailyOrdersAreFulfilledOneAfterTheOther)
{
	autoDaily = true;
	EXPECT_TRUE(comesTo([&] { return chosen("25", "1", "2") == 2; }, 5));
	// Two rounds are complete, with one choice of this option for each, and a third has not begun.
	EXPECT_EQ(chosen("25", "1", "0"), 2);
}

TEST_F(Activities, WhoeverFallsOnTheWayGoesOnFromHome)
{
	autoDaily = true;
	// Waits until the character is on the road, as a fall in the village would prove nothing.
	ASSERT_TRUE(comesTo([] { return TileMap::isTravelling; }, 1));
	world.command("hurt 100000");
	EXPECT_TRUE(comesTo([&] { return chosen("25", "1", "0") == 1; }, 1));
}

TEST_F(Activities, TheCardsHaveTheCharacterToThemselvesAndGiveItBack)
{
	using namespace AutoActivityManager;
	constexpr int village = 1, cards = 72;
	autoDaily = true;
	ASSERT_TRUE(comesTo([] { return TileMap::mapID == village; }, 1));
	toggleFlipCards();
	EXPECT_TRUE(Code::nameOfTask().starts_with("Auto NV ngày")) << Code::nameOfTask();
	// With the orders out of the way the cards have to take over.
	autoDaily = false;
	EXPECT_TRUE(comesTo([] { return Code::nameOfTask().starts_with("Auto Lật Hình"); }, 1))
		<< Code::nameOfTask();
	// Switched on while the cards have their turn, the orders must wait until the cards have
	// switched themselves off.
	autoDaily = true;
	EXPECT_TRUE(comesTo([] { return TileMap::mapID == cards; }, 1));
	EXPECT_TRUE(comesTo([] { return !flipCardsEnabled; }, 1));
	EXPECT_TRUE(comesTo([&] { return chosen("25", "1", "0") == 1; }, 1)) << "then the orders go on";

	// A command of the player ends the daily orders, and the one further down ends the cards as
	// well.
	Code::runCommand("ts");
	EXPECT_FALSE(autoDaily) << "the player wants something else";
	toggleFlipCards();
	EXPECT_TRUE(comesTo([] { return TileMap::mapID == cards; }, 1));
	Code::runCommand("e");
	EXPECT_FALSE(flipCardsEnabled) << "all ends";
}

TEST_F(Activities, BeastsAreHuntedUntilTheServerHasNoMoreForToday)
{
	autoBeast = true;
	// Nobody resets the flag here: it falls by itself once no hunt is left.
	EXPECT_TRUE(comesTo([] { return !autoBeast; }, 8));
	constexpr int huntsOfADay = 5;
	EXPECT_EQ(chosen("25", "2", "2"), huntsOfADay);
}

TEST_F(Activities, WhoeverCanNotGetThereReadsWhy)
{
	constexpr int caveWithoutExits = 110;
	world.command(text("go ", caveWithoutExits));
	lan.waits(10);
	autoDaily = true;
	EXPECT_TRUE(comesTo([&] { return lan.reads("chờ đường tới Trường Hirosaki"); }, 1));
	// Long enough to show that the reason stays readable and is not just a passing message.
	lan.waits(1'000);
	EXPECT_TRUE(lan.reads("chờ đường tới Trường Hirosaki"));
	world.command("go 22");
	EXPECT_TRUE(comesTo([&] { return chosen("25", "1", "0") == 1; }, 1)) << "it goes on by itself";
}

TEST_F(Activities, BeastsAreLeftAloneWithoutAnOrder)
{
	world.command("go 25 15");
	lan.waits(10);
	const Ref<Mob> beast = ofKind(wolf);
	ASSERT_TRUE(beast);
	// Even when this kind is asked for by its number the character has to wait, and the beast
	// keeps its full health.
	Code::massacre(wolf, -1);
	EXPECT_TRUE(comesTo([&] { return lan.reads("chờ quái"); }, 1));
	EXPECT_EQ(beast->hp, beast->maxHp);
}

/** The second order is about elites, and none lives where the character trains. */
TEST_F(Activities, GloryIsSoughtInOtherZones)
{
	autoGlory = true;
	EXPECT_TRUE(comesTo([&] { return chosen("2", "1", "1") == 2; }, 8));
}

TEST_F(Activities, GloryThatIsNowhereNearIsSoughtOnOtherMaps)
{
	autoGlory = true;
	// The first blow shows that an order is under way, which is then replaced by one that cannot
	// be fulfilled here.
	ASSERT_TRUE(comesTo([&] { return world.count("PLAYER_ATTACK_NPC") > 0; }, 2));
	hearsOfGlory("Tiêu diệt Thủ Lĩnh 0/9");
	const int first = TileMap::mapID;
	EXPECT_TRUE(comesTo([] { return TileMap::zoneID != 0; }, 3));
	// Other zones come first, then other maps. Having arrived is part of the condition, so setting
	// out is not enough.
	EXPECT_TRUE(comesTo([&] { return TileMap::mapID != first && !TileMap::isTravelling; }, 4));
	Code::runCommand("e");
	// Forgets the earlier blows, so that the zero below speaks for the time after the end alone.
	world.command("forget");
	lan.waits(1'000);
	EXPECT_FALSE(Code::task) << "it was told to end";
	EXPECT_EQ(world.count("PLAYER_ATTACK_NPC"), 0);
}

/** The quests lag behind the level: nobody may go yet where that belongs. */
TEST_F(Activities, GloryDoesNotWaitBeforeAClosedRoad)
{
	constexpr int village = 1;
	world.command("experience 200000");
	lan.waits(10);
	// Makes sure of the premise: no route leads to the map recommended for this level.
	ASSERT_FALSE(TileMap::findRoute(village, AutoTrainManager::recommendedMap(Char::getMyChar()->clevel)));
	for (const char* const order : {"Tiêu diệt Tinh Anh 0/9", "Cừu sát 0/9"}) {
		autoGlory = true;
		ASSERT_TRUE(comesTo([&] { return chosen("2", "1", "0") == 1; }, 2));
		hearsOfGlory(order);
		EXPECT_TRUE(comesTo([] { return !Char::isInVillage(); }, 2)) << order;
		// Back to the village, so that leaving it has to happen anew for the second order.
		world.command(text("go ", village));
		lan.waits(10);
	}
}

TEST_F(Activities, GloryLeavesNothingSwitchedOn)
{
	autoGlory = true;
	ASSERT_TRUE(comesTo([&] { return world.count("PLAYER_ATTACK_NPC") > 0; }, 2));
	hearsOfGlory("Cừu sát 0/9");
	EXPECT_TRUE(comesTo([] { return Char::getMyChar()->cTypePk == Char::PK_DOSAT; }, 1));
	EXPECT_FALSE(GameScr::isFightingByItself || AdvancedAuto::pkPlayersOnly) << "those are the player's";
	// Switching off has to restore the fighting mode, too, and not just stop the work.
	autoGlory = false;
	lan.waits(50);
	EXPECT_EQ(Char::getMyChar()->cTypePk, Char::PK_NORMAL);
}

TEST_F(Activities, TheWarOfGloryIsOverWhileQuestsHaveTheCharacter)
{
	const auto isAtWar = [] { return Char::getMyChar()->cTypePk == Char::PK_DOSAT; };
	// Gives the character something to go back to when glory pauses.
	Code::followQuests("kiem", -1);
	autoGlory = true;
	ASSERT_TRUE(comesTo([&] { return chosen("2", "1", "0") == 1; }, 2));
	hearsOfGlory("Cừu sát 0/9");
	EXPECT_TRUE(comesTo(isAtWar, 2));
	// The turn of glory ends and the quests take over. The war mode has to end with it, and return
	// when glory has its next turn.
	EXPECT_TRUE(comesTo([] { return !Code::task->isDailyWork(); }, 3)) << "nobody is there to fight";
	lan.waits(50);
	EXPECT_FALSE(isAtWar());
	EXPECT_TRUE(comesTo(isAtWar, 5)) << "with its next turn";
}

TEST_F(Activities, WhatGloryWaitsForStaysOnTheScreen)
{
	autoGlory = true;
	ASSERT_TRUE(comesTo([&] { return chosen("2", "1", "0") == 1; }, 2));
	world.command("send ALERT_MESSAGE U:x U:\"Lôi đài 0/1\n- Sử dụng Thần kiếm\"");
	lan.waits(1'000);
	// The dialog is closed, yet the status must still name the missing thing.
	lan.clicks("Đóng").waits(10);
	EXPECT_TRUE(lan.reads("Auto Danh Vọng · chờ Thần kiếm"));
	// Level and item are supplied, so the reason for waiting has to change to the next one.
	world.command("experience 9000000");
	world.command("give 155");
	EXPECT_TRUE(comesTo([&] { return lan.reads("chờ bạn vào lôi đài"); }, 1));
	lan.waits(1'000);
	EXPECT_TRUE(lan.reads("chờ bạn vào lôi đài"));
}

/** No road leads back to the village of the one who has sent the character there. */
TEST_F(Activities, AMomentWithoutSuccessEndsNoDungeon)
{
	constexpr int firstCave = 91, aMoment = 125;
	Code::followQuests("kiem", -1);
	autoDungeon = true;
	ASSERT_TRUE(comesTo([] { return TileMap::mapID == firstCave; }, 3));
	world.command("late 8000");
	lan.waits(aMoment);
	// If the dungeon were given up, the quests behind it would take over, and they are no daily
	// work.
	EXPECT_TRUE(Code::task->isDailyWork()) << Code::nameOfTask();
}

TEST_F(Activities, WhoeverFallsInADungeonGoesBackToIt)
{
	constexpr int firstCave = 91;
	// The map alone is not enough, since a fallen character may still lie there.
	const auto isInside = [] { return TileMap::mapID == firstCave && !Auto::isDead(*Char::getMyChar()); };
	autoDungeon = MultiClientAutomation::autoReconnect = true;
	// One fall with the line intact and one with the line cut right after it; both have to lead
	// back.
	for (const bool isLineLost : {false, true}) {
		// Forgets the blows of the round before, so that new ones have to be struck inside.
		world.command("forget");
		ASSERT_TRUE(comesTo([&] { return isInside() && world.count("PLAYER_ATTACK_NPC") > 0; }, 3));
		world.command("hurt 100000000");
		if (isLineLost)
			world.command("drop");
		ASSERT_TRUE(comesTo([] { return TileMap::mapID != firstCave; }, 1));
	}
	EXPECT_TRUE(comesTo(isInside, 3)) << Code::nameOfTask();
}

TEST_F(Activities, ADungeonEndsWithItsReward)
{
	constexpr int lastCave = 93, questOfTheSmith = 18;
	world.command(text("quest ", questOfTheSmith)); // it stands in his menu, too
	// This setting is shared, so the dungeon has to leave it as it was.
	const bool movedOnBefore = Auto::Actions::movesOnWhenEmpty;
	autoDungeon = true;
	EXPECT_TRUE(comesTo([] { return TileMap::mapID == lastCave; }, 3));
	EXPECT_TRUE(comesTo([] { return TileMap::mapID != lastCave; }, 3));
	EXPECT_TRUE(comesTo([] { return !autoDungeon; }, 2));
	// Time in which a second choice of the reward would show; it must remain at one.
	lan.waits(100);
	EXPECT_EQ(chosen("0", "2", "0"), 1);
	EXPECT_TRUE(lan.reads("Hang sạch rồi à?"));
	EXPECT_EQ(Auto::Actions::movesOnWhenEmpty, movedOnBefore);
}

} // namespace
} // namespace vestarn

/*
 * Checks how the automatic tasks and the player share one character: which things the player does
 * or leaves open hold a task, for how long, and which don't. The fixture logs in and puts the
 * character on map 21. A test then starts a task, acts as the player, lets game time pass in
 * steps, and judges by the attacks the world has received, by the map the character is on, or by
 * the name the task shows.
 */
#include "autoplay/Code.h"
#include "autoplay/Errands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "features/MarroUtilityCenterScr.h"
#include "front/ChatTextField.h"
#include "front/Command.h"
#include "front/Menu.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Screen.h"
#include "gamescreen/TouchLayout.h"
#include "gamescreen/World.h"
#include "itempanels/Hub.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "panels/ServerMenus.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/Input.h"
#include "support/Player.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** Who has the character when several want it. */
namespace vestarn {
namespace {

// Waiting is counted in steps, so spans of time are written as multiples of this.
constexpr int aSecond = 1000 / stepLength;

struct ManyHands : testing::Test {
	explicit ManyHands(std::optional<host::ScreenSize> phone = {})
	{
		host::settings().phone = phone;
		lan.takesAnyPicture().entersAs("lanhoa");
		world.command("go 21 30");
		lan.waits(aSecond);
	}

	// Lets the game run for that long and counts only the attacks received meanwhile. The call
	// itself spends the time, so two calls in a row measure two spans that follow each other.
	int blows(int seconds)
	{
		const int before = world.count("PLAYER_ATTACK_NPC");
		lan.waits(seconds * aSecond);
		return world.count("PLAYER_ATTACK_NPC") - before;
	}

	// The task tells its state only through its displayed name, so these tests depend on that
	// exact wording.
	static bool waitsForPlayer() { return Code::nameOfTask().find("chờ bạn") != std::string::npos; }

	PracticeWorld world;
	Player lan{world};
};

TEST_F(ManyHands, PressesOfFireHoldNoTaskWhileSomethingLiesOutOfReach)
{
	constexpr int wolf = 71; // none lives here
	Code::massacre(wolf, -1);
	lan.waits(5 * aSecond);
	for (int i = 0; i < 12 && !Combat::staysPut(); i++)
		lan.presses(host::keyReturn).waits(8);
	world.command("go 21 5");
	lan.waits(10 * aSecond);
	EXPECT_FALSE(waitsForPlayer());
}

TEST_F(ManyHands, AFightAfterADoublePressEndsWithTheNextTask)
{
	lan.presses(host::keyReturn).waits(4);
	lan.presses(host::keyReturn).waits(4);
	EXPECT_GT(blows(5), 1);
	Code::massacre(-1, -1);
	EXPECT_GT(blows(5), 1);
	Code::stopAll();
	lan.waits(aSecond);
	// Silence here shows that the massacre had replaced the fight begun by the double press;
	// otherwise that fight would go on after stopAll.
	EXPECT_EQ(blows(5), 0);
}

TEST_F(ManyHands, EachKeyLeavesATaskItsCharacterAfterEscape)
{
	constexpr int named[] = {
		host::keyReturn, host::keyBackspace, host::keyUp,     host::keyDown,   host::keyLeft,
		host::keyRight,  host::keyF1,        host::keyF2,     host::keyF3,     host::keyTab,
		host::keyHome,   host::keyEnd,       host::keyEscape, host::keyDelete, int{' '},
		int{'.'},        int{'@'},           int{'-'},        int{'='},
	};
	std::vector<int> keys(std::begin(named), std::end(named));
	// Between the digits and the small letters lie other characters, which the condition leaves
	// out. That adds 10 + 26 keys to the 19 named ones.
	for (int key = '0'; key <= 'z'; key++)
		if (key <= '9' || key >= 'a')
			keys.push_back(key);
	// Tries one second at a time and stops at the first blow. If that falls in the third of 8
	// seconds, 6 are left and the answer is true; after 8 silent ones 0 are left and it is false.
	const auto strikesWithin = [&](int seconds) {
		while (seconds > 0 && blows(1) == 0)
			seconds--;
		return seconds > 0;
	};
	Code::massacre(-1, -1);
	ASSERT_GT(blows(5), 3);
	for (const int key : keys) {
		lan.presses(key).waits(5);
		// Closes whatever the key may have opened, since each key is tried on the same running
		// task.
		lan.presses(host::keyEscape).waits(5);
		EXPECT_TRUE(strikesWithin(8)) << "key " << key << ", " << Code::nameOfTask();
	}
}

struct Phone {
	Phone() { host::settings().phone = {{800, 480}}; }
};
struct ManyThumbs : Phone, ManyHands {};

TEST_F(ManyThumbs, LetGoOfTheFireButtonWhereverTheyStand)
{
	constexpr int noKind = 99;
	const int x = TouchLayout::fireButton.x + 20, y = TouchLayout::fireButton.y + 20;
	Code::massacre(noKind, -1);
	for (const char* const place : {"go 21 30", "go 22 30", "go 21 30"}) {
		world.command(place);
		lan.waits(2 * aSecond);
		lan.touches(x, y).waits(4);
		lan.lets_go(x, y).waits(5 * aSecond);
		EXPECT_FALSE(GameCanvas::keyHold[GameCanvas::fireKey]) << place << ", " << Code::nameOfTask();
	}
}

TEST_F(ManyHands, GrindingGoesOnBehindAQuestion)
{
	FreeMobTreoAuto::toggle();
	ASSERT_GT(blows(5), 3);
	GameCanvas::startYesNoDlg("?", make<Command>("Có", [] {}), make<Command>("Không", [] {}));
	EXPECT_GT(blows(5), 3);
	EXPECT_TRUE(GameCanvas::currentDialog);
}

TEST_F(ManyHands, AShopThatWasLeftOpenHoldsATaskForAMinute)
{
	Code::massacre(-1, -1);
	ASSERT_GT(blows(5), 3);
	lan.presses(host::keyLeft);
	world.command("shop 8");
	lan.waits(3 * aSecond);
	// The shop has been open for 3 seconds. No blow falls until second 33, and after second 63 the
	// fight is on again, so the hold has to end between the two.
	EXPECT_EQ(blows(30), 0);
	EXPECT_TRUE(waitsForPlayer());
	lan.waits(30 * aSecond);
	EXPECT_GT(blows(5), 3);
}

TEST_F(ManyHands, ATalkThatWasLeftOpenHoldsATaskForAMoment)
{
	world.command("go 22");
	lan.waits(aSecond);
	const Ref<Npc> elder = Travel::findNpc(Npc::TRUONG_LANG_TONE);
	ASSERT_TRUE(elder);
	Travel::moveAtOnce(elder->cx + 10, elder->cy);
	lan.waits(aSecond);
	// The place in the world less that of the view gives the place on the screen; the 15 lifts the
	// click above the elder's cy.
	lan.clicks(elder->cx - GameScr::view.x, elder->cy - GameScr::view.y - 15).waits(aSecond);
	lan.presses(host::keyReturn).waits(aSecond);
	ASSERT_TRUE(GameCanvas::menu->showMenu);
	Code::massacre(-1, -1);
	// A menu holds for a shorter time than a shop: 10 seconds without a blow, and within the 20
	// after them the fight is back.
	EXPECT_EQ(blows(10), 0);
	lan.waits(10 * aSecond);
	EXPECT_GT(blows(10), 0);
}

TEST_F(ManyHands, NobodyTravelsAwayUnderWhatThePlayerTypes)
{
	Code::goToMap(22); // the village
	lan.waits(20 * aSecond);
	world.command("quest 16");
	world.command("experience 170000");
	lan.waits(aSecond);
	lan.presses('0').types("xin chào");
	ASSERT_TRUE(ChatTextField::gI().isShow);
	const int map = TileMap::mapID;
	AutoTrainManager::start();
	lan.waits(40 * aSecond);
	EXPECT_EQ(TileMap::mapID, map);
	EXPECT_TRUE(ChatTextField::gI().isShow);
	EXPECT_TRUE(waitsForPlayer());
	lan.waits(50 * aSecond);
	EXPECT_NE(TileMap::mapID, map) << "the player has gone away";
}

// Hands the screen size to the base constructor, which puts it into the settings before it logs
// in.
struct OnAPhone : ManyHands {
	OnAPhone() : ManyHands(host::ScreenSize{800, 480}) {}
};

TEST_F(OnAPhone, NobodyTravelsAwayUnderWhatIsWrittenOnTheScreen)
{
	world.command("experience 170000");
	lan.waits(aSecond);
	const Position button = TouchLayout::chatButton;
	lan.clicks(button.x + 17, button.y + 17).types("xin chào");
	AutoTrainManager::start(); // in another map
	lan.waits(40 * aSecond);
	EXPECT_EQ(TileMap::mapID, 21);
	EXPECT_TRUE(lan.reads("xin chào"));
	lan.waits(60 * aSecond);
	EXPECT_NE(TileMap::mapID, 21) << "the player has gone away";
}

TEST_F(ManyHands, ATaskRestsUntilThePlayerHasEnteredTheArrows)
{
	Code::massacre(-1, -1);
	ASSERT_GT(blows(5), 3);
	world.command("captcha");
	lan.waits(aSecond);
	EXPECT_EQ(blows(10), 0);
	// Eleven seconds after the captcha came the words can still be read; the three arrows below
	// then answer it.
	EXPECT_TRUE(lan.reads("Hãy bấm")) << "told again";
	lan.presses(host::keyLeft).presses(host::keyUp).presses(host::keyRight).waits(3 * aSecond);
	EXPECT_GT(blows(5), 3);
}

TEST_F(ManyHands, NobodyTravelsAwayUnderWhatThePlayerReads)
{
	world.command("experience 170000");
	lan.waits(aSecond);
	lan.presses(host::keyEscape);
	MarroUtilityCenterScr::gI().open();
	AutoTrainManager::start(); // in another map
	lan.waits(30 * aSecond);
	EXPECT_EQ(TileMap::mapID, 21);
	EXPECT_EQ(GameCanvas::currentScreen, &MarroUtilityCenterScr::gI());
	// Closing the screen frees the journey, so here no time limit has to run out as with things
	// left open.
	lan.presses(host::keyEscape).waits(30 * aSecond);
	EXPECT_NE(TileMap::mapID, 21);
}

/** While the answer is awaited a box lies over what is open. */
TEST_F(ManyHands, NobodyTravelsAwayWhileThePlayerSells)
{
	world.command("quest 9");
	world.command("experience 45000");
	lan.waits(aSecond);
	lan.presses(host::keyEscape);
	Hub::openOwn({Hub::information});
	Code::followQuests("kiem", -1); // to a school
	world.isLate(3'000, 3'000);
	// With answers 3000 late, the box is still there one second after a sale and the answer has
	// come by the fifth. Three rounds make 15 seconds in which the box comes and goes over the
	// open panel.
	for (int sold = 0; sold < 3; sold++) {
		Service::gI().saleItem(0, 1);
		lan.waits(aSecond);
		EXPECT_TRUE(Dialogs::isWaiting());
		lan.waits(4 * aSecond);
	}
	EXPECT_TRUE(Panels::isOpen());
	EXPECT_EQ(TileMap::mapID, 21);

	// The panel was still open a moment ago, yet a journey that is ordered now sets out: only the
	// task's own journeys are held.
	Code::stopAll();
	Code::goToMap(22); // as the player chooses now
	lan.waits(20 * aSecond);
	EXPECT_EQ(TileMap::mapID, 22);
}

TEST_F(ManyHands, TheDailyRouteLeavesThroughNoDoorUnderWhatThePlayerTypes)
{
	PrivateDailyAuto::takeControl();
	PrivateDailyAuto::wantRun = true;
	PrivateDailyAuto::queuedSelection = 0b10000;
	PrivateDailyAuto::pendingAction = PrivateDailyAuto::startPlan;
	for (int steps = 0; PrivateDailyAuto::phase != PrivateDailyAuto::fighting && steps < 60 * aSecond;
		 steps++)
		lan.waits();
	// Visits are compared and not map numbers, so that a way out and back again would show as
	// well.
	const int visit = TileMap::visits;
	lan.presses('0').types("xin chào");
	for (int steps = 0; PrivateDailyAuto::phase != PrivateDailyAuto::throughDoor && steps < 40 * aSecond;
		 steps++)
		lan.waits();
	ASSERT_EQ(PrivateDailyAuto::phase, PrivateDailyAuto::throughDoor);
	// The wait for the door may have taken 40 seconds, and typing holds a journey only for a
	// limited time, so another letter renews it.
	lan.types("!").waits(10 * aSecond);
	EXPECT_EQ(TileMap::visits, visit);
	lan.presses(host::keyReturn).waits(10 * aSecond);
	EXPECT_GT(TileMap::visits, visit);
}

TEST_F(ManyHands, OpenUtilitiesHoldAJourneyForAMinute)
{
	world.command("experience 170000");
	lan.waits(aSecond);
	lan.clicks("Tiện ích").waits(3);
	AutoTrainManager::start(); // in another map
	lan.waits(40 * aSecond);
	EXPECT_EQ(TileMap::mapID, 21);
	EXPECT_TRUE(lan.reads("Thủ khố"));
	lan.waits(60 * aSecond);
	EXPECT_NE(TileMap::mapID, 21);
}

TEST_F(ManyHands, WhatOpensOnTheWayStaysOpen)
{
	Code::goToMap(22);
	for (int steps = 0; TileMap::mapID != 22 && steps < 60 * aSecond; steps++)
		lan.waits();
	// Only a few steps after the arrival, so that the page opens while the journey has barely
	// ended.
	lan.waits(3);
	ServerMenus::awaitPage();
	world.command("feature MARRO_SEASON");
	lan.waits(5 * aSecond);
	EXPECT_TRUE(lan.reads("MÙA GIẢI"));
}

TEST_F(ManyHands, AFightGoesOnUnderWhatThePlayerTypes)
{
	Code::massacre(-1, -1);
	ASSERT_GT(blows(5), 3);
	lan.presses('0').types("xin chào");
	ASSERT_TRUE(ChatTextField::gI().isShow);
	EXPECT_GT(blows(10), 3);
	EXPECT_TRUE(ChatTextField::gI().isShow);
}

TEST_F(ManyHands, TrainingLeavesOnlyWhenThePlayerHasLetGo)
{
	world.command("experience 170000");
	lan.waits(10);
	AutoTrainManager::start();
	// Pushed without its keyUp, so the key stays down through the next 5 seconds, in which no
	// journey may begin.
	host::push({.kind = host::Event::keyDown, .key = host::keyLeft});
	lan.waits(5 * aSecond);
	EXPECT_FALSE(TileMap::isTravelling);
	host::push({.kind = host::Event::keyUp, .key = host::keyLeft});
	lan.waits(5 * aSecond);
	// Five seconds may be enough to arrive, so being on another map counts as well as being on the
	// way.
	EXPECT_TRUE(TileMap::isTravelling || TileMap::mapID != 21);
}

TEST_F(ManyHands, WhatIsEndedInARestStaysEnded)
{
	AutoFeatureManager::autoGlory = true;
	lan.waits(5);
	AdvancedAutoExtras::setScheduleEnabled(true);
	// Turns the clock half an hour on in one go; the few steps after it let the schedule notice.
	Clock::turn(30 * 60'000);
	lan.waits(3);
	Code::stopAll();
	EXPECT_FALSE(AutoFeatureManager::autoGlory);
	// Six more minutes give the schedule its chance to resume. No task may come back, so stopAll
	// has to end also what was only put aside.
	Clock::turn(6 * 60'000);
	lan.waits(5);
	EXPECT_FALSE(Code::task);
}

TEST_F(ManyHands, AVisitAndAMassacreTakeTurns)
{
	constexpr int keeperOfZones = 13;
	Code::massacre(-1, -1);
	AdvancedAutoExtras::npcId = keeperOfZones;
	AdvancedAutoExtras::npcIntervalSeconds = 20;
	AdvancedAutoExtras::autoNpc = true;
	// Clears the counts, so that in the next 60 seconds an interval of 20 gives exactly 60 / 20 =
	// 3 menus, while the blows go on between the visits.
	world.command("forget");
	EXPECT_GT(blows(60), 20);
	EXPECT_EQ(world.count("MENU"), 3);
}

TEST_F(ManyHands, AFightGoesOnUnderWhatThePlayerOpensDuringAVisit)
{
	Code::massacre(-1, -1);
	AdvancedAutoExtras::npcId = Npc::KHU_VUC;
	AdvancedAutoExtras::autoNpc = true;
	// Steps on until a visit has begun, for at most 10 seconds, so that the typing falls into the
	// middle of it.
	for (int steps = 10 * aSecond; steps > 0 && !Errands::current(); steps--)
		lan.waits();
	ASSERT_TRUE(Errands::current());
	lan.presses('0').types("xin chào");
	ASSERT_TRUE(ChatTextField::gI().isShow);
	EXPECT_GT(blows(10), 3);
}

} // namespace
} // namespace vestarn

/*
 * Lets the client play unattended for minutes or hours of its own time and checks that it neither
 * gets stuck nor floods the world with requests. Each test prepares the character by world
 * commands, starts a task or sets a switch, lets steps pass, and then reads the client's state,
 * the name of its task and the number of messages the world received. Many limits are upper bounds
 * per minute, which show that refused attempts are spaced out. LostLine adds reconnecting to the
 * same fixture. The switches are static and outlive a login, which the tests with a second
 * character rely on.
 */
#include <algorithm>
#include <set>
#include <utility>
#include <vector>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/Errands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/OwnChar.h"
#include "data/Item.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "itempanels/ShopPanel.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "support/Player.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** What happens while nobody looks: refusals, lost lines, strangers and another character. */
namespace vestarn {
namespace {

// Both count steps, the unit of waits; minutesPass takes plain minutes instead.
constexpr int aSecond = 1000 / stepLength, aMinute = 60 * aSecond;

struct Night : testing::Test {
	// Every test starts logged in and with an empty record, so counts do not include the login.
	Night()
	{
		lan.takesAnyPicture().entersAs("lanhoa");
		world.command("forget");
	}

	static Char& me() { return *Char::getMyChar(); }
	static bool isPlaying()
	{
		return Session_ME::isLoggedIn && GameCanvas::currentScreen == GameScr::instance;
	}

	// Takes the difference of two counts instead of emptying the record, so a test can go on using
	// its other counts.
	int blows(int seconds)
	{
		const int before = world.count("PLAYER_ATTACK_NPC");
		lan.waits(seconds * aSecond);
		return world.count("PLAYER_ATTACK_NPC") - before;
	}

	/** How often the world hears it in the next minute. */
	int aMinuteOf(const char* name)
	{
		const int before = world.count(name);
		lan.waits(aMinute);
		return world.count(name) - before;
	}

	/** The clock of the client alone: the world stands still meanwhile. */
	void minutesPass(int minutes)
	{
		// The clock is turned in milliseconds, so 30 minutes are 1'800'000. The few steps
		// afterwards let the client act on the new time.
		Clock::turn(minutes * 60'000);
		lan.waits(3);
	}

	/** Until no cell is free. */
	void fillsTheBag()
	{
		constexpr int crystal = 0, cells = 30;
		for (int i = 0; i < cells; i++)
			world.command(text("give ", crystal));
		lan.waits(5);
		// A failed ASSERT leaves only this helper and not the test that called it; the test goes
		// on, marked as failed.
		ASSERT_TRUE(std::ranges::all_of(me().items->bag, [](const auto& item) { return bool(item); }));
	}

	// Changes the character within the same running client: the line is dropped, the message
	// closed, and a new character created and entered. Whatever is static in the client therefore
	// survives unless the client itself clears it.
	void becomesAnother(const std::string& name)
	{
		world.command("drop");
		lan.waits(5);
		lan.clicks("OK").waits();
		lan.clicks("Chơi tiếp").waits(20);
		lan.clicks("Tạo mới").waits(20);
		lan.writes("Tên nhân vật", name).clicks("Tạo mới").waits(5);
		lan.clicks(name).waits(20);
		ASSERT_EQ(me().cName, name);
	}

	PracticeWorld world;
	Player lan{world};
};

// --- fights ---

TEST_F(Night, GrindingGetsAtWhatHoversAboveTheGround)
{
	world.command("school 1");
	world.command("go 25");
	lan.waits(aSecond);
	OwnChar::isAHP = true;
	world.command("give 15 200");
	FreeMobTreoAuto::toggle();
	// Each minute is measured by itself. A single total would hide a character that earns
	// something at first and then hovers about without a hit.
	for (int minute = 0; minute < 3; minute++) {
		const auto experience = me().cEXP;
		lan.waits(aMinute);
		EXPECT_GT(me().cEXP, experience) << "minute " << minute;
	}
}

/** Whoever comes back reads it also after a death. */
TEST_F(Night, ATaskThatRunsLowTellsWhereDrinkingIsSwitchedOn)
{
	const auto tells = [&](const char* what) {
		return Code::nameOfTask().find(text("chưa bật tự uống ", what, ": Tiện ích > Tính năng > Tự động")) !=
			   std::string::npos;
	};
	lan.waits(aSecond);
	// Follows the very path that the warning names, to prove that the switch is found there. The
	// second click on the entry takes the change back, because the warning is about drinking that
	// is switched off.
	for (const char* const entry : {"Tiện ích", "Tính năng", "Tự động", "HP: "})
		lan.clicks(entry).waits(20);
	ASSERT_TRUE(OwnChar::isAHP) << "it is there";
	lan.clicks("HP: ").waits(20);
	lan.presses(host::keyEscape);
	world.command("go 21 30");
	lan.waits(aSecond);
	Code::massacre(-1, -1);
	lan.waits(aSecond);
	EXPECT_FALSE(tells("HP")) << "nothing is missing";
	world.command("hurt 100000");
	lan.waits(10 * aSecond);
	// The blow must leave the character alive, since the warning is meant for one that is low and
	// not for a dead one.
	ASSERT_FALSE(Auto::isDead(me()));
	EXPECT_TRUE(tells("HP")) << Code::nameOfTask();
	// Only the client is told of the low MP. The same warning must now list both, and it must
	// vanish once both switches are on.
	world.command("send ME_LOAD_MP l:1");
	lan.waits(2);
	EXPECT_TRUE(tells("HP, MP")) << Code::nameOfTask();
	OwnChar::isAHP = OwnChar::isAMP = true;
	lan.waits(aSecond);
	EXPECT_EQ(Code::nameOfTask().find("chưa bật"), std::string::npos) << Code::nameOfTask();
}

/** Where the client looks for it nothing is to be struck. */
TEST_F(Night, AMonsterThatCanNotBeHurtIsLeftForOthers)
{
	constexpr int alone = 150;
	world.command("go 21 30");
	lan.waits(aSecond);
	Code::massacre(-1, -1);
	// Makes sure that the fight is under way, so that there is a target to take hold of.
	ASSERT_GT(blows(5), 3);
	const Ref<Mob> mob = me().mobFocus.get();
	ASSERT_TRUE(mob);
	const auto isFar = [&](int x) {
		return std::ranges::all_of(GameScr::vMob, [&](const Ref<Mob>& other) {
			return other == mob || std::abs(other->xFirst - x) > alone;
		});
	};
	// Walks along the map tile by tile until every other monster's place is more than 150 pixels
	// away. There a blow cannot hit a neighbour by chance. Reaching the right edge means that no
	// such spot exists.
	int x = TileMap::size;
	while (x < TileMap::pxw && !isFar(x))
		x += TileMap::size;
	ASSERT_LT(x, TileMap::pxw);
	// Only the client's own copy is changed: the world still has the monster at its old place. The
	// large hp keep the target from seeming nearly dead, so the client has to notice for itself
	// that its blows achieve nothing.
	mob->xFirst = x;
	mob->hp = mob->maxHp = 1'000'000;
	const auto experience = me().cEXP;
	lan.waits(aMinute);
	EXPECT_GT(me().cEXP, experience);
}

// --- refusals ---

TEST_F(Night, AZoneThatRefusesIsGivenUpForTheOneAtHand)
{
	constexpr int noZone = 90;
	world.command("go 21 30");
	lan.waits(aSecond);
	Code::massacre(-1, -1);
	Code::task->zoneID = noZone;
	// Opened before the task gets a step, so that all its attempts to change the zone happen under
	// an open panel, which they must not close.
	world.command("shop 8");
	lan.waits(aMinute + 10 * aSecond);
	EXPECT_TRUE(Panels::find<ShopPanel>()) << "the player's own";
	lan.presses(host::keyEscape).waits(5); // what the world says of the zone
	lan.presses(host::keyEscape);
	ASSERT_FALSE(Panels::isOpen());
	// The two limits below cover only the minute that blows lets pass, so that call has to come
	// before them.
	world.command("forget");
	EXPECT_GT(blows(60), 10);
	EXPECT_LE(world.count("ZONE_CHANGE"), 6);
	EXPECT_LE(world.count("OPEN_UI_ZONE"), 6);
}

TEST_F(Night, WhoeverMissesItsPreyLooksIntoEachZoneOnceBeforeAnyTwice)
{
	constexpr int zones = 5, beginning = 10, wolf = 71; // nobody attacks it without an order
	const bool movedOnBefore = std::exchange(Auto::Actions::movesOnWhenEmpty, true);
	world.command("go 25 40");
	lan.waits(aSecond);
	Code::massacre(wolf, -1);
	// The present zone counts as the first one entered. It is looked at once a second, and only a
	// change adds an entry, so a long stay is not counted twice.
	std::vector<int> entered{TileMap::zoneID};
	bool saysWhy = true;
	for (int seconds = 0; seconds < 240 && std::ssize(entered) <= 2 * zones; seconds++) {
		lan.waits(aSecond);
		if (entered.back() != TileMap::zoneID)
			entered.push_back(TileMap::zoneID);
		// After the first ten seconds the task's name has to give the reason for waiting at every
		// single look; one miss makes the result false for good.
		saysWhy &= seconds < beginning || Code::nameOfTask().find("· chờ ") != std::string::npos;
	}
	EXPECT_TRUE(saysWhy);
	ASSERT_GT(std::ssize(entered), 2 * zones);
	EXPECT_EQ(std::set(entered.begin(), entered.begin() + zones).size(), zones);
	// The last zone of the first round is also the first of the second. With 5 zones the first
	// check takes entries 0 to 4 and this one 4 to 8, each of which must hold five different
	// zones.
	EXPECT_EQ(std::set(entered.begin() + zones - 1, entered.begin() + 2 * zones - 1).size(), zones);
	Auto::Actions::movesOnWhenEmpty = movedOnBefore;
}

TEST_F(Night, ThingsThatFindNoRoomAreLeftOnTheGround)
{
	world.command("go 21 30");
	fillsTheBag();
	Code::massacre(-1, -1);
	GameScr::picksFromAfar = true;
	lan.waits(2 * aMinute);
	// Allows about three attempts a minute for each thing, with 15 more things for what falls
	// meanwhile: 5 on the ground give 3 * 20 = 60.
	EXPECT_LE(aMinuteOf("ITEMMAP_MYPICK"), 3 * std::max(1, GameScr::vItemMap.size() + 15));
}

/** Whoever ran to where it still falls would stand in the air from then on. */
TEST_F(Night, WhatAFlyingMonsterDropsIsPickedUpFromTheGround)
{
	constexpr int bee = 5, flask = 15, noKind = 99, aside = 48;
	world.command("go 23 72");
	lan.waits(aSecond);
	const auto flying =
		std::ranges::find_if(GameScr::vMob, [](const Ref<Mob>& mob) { return mob->templateId == bee; });
	ASSERT_NE(flying, GameScr::vMob.end());
	const int x = me().cx + aside, ground = me().cy;
	// A task without any prey: it keeps the character where it is until something falls, so the
	// walk to the thing is the only movement.
	Code::massacre(noKind, -1);
	// Reports the bee's death with a flask that lands 48 pixels aside at the height of the
	// character's feet, whatever the height at which the bee flew.
	world.command(
		text("send NPC_DIE b:", (*flying)->mobId, " l:1 z:0 s:900 s:", flask, " s:", x, " s:", ground));
	lan.waits(aSecond);
	EXPECT_GT(world.count("ITEMMAP_MYPICK"), 0);
	EXPECT_EQ(me().cx, x);
	EXPECT_EQ(me().cy, ground);
}

/** After a restart the wish for money is all that is left of it. */
TEST_F(Night, MoneyIsPickedUpFromAfarWithoutAllElse)
{
	constexpr int flask = 15;
	// Lays a thing 400 pixels away and returns how many attempts to pick it up follow within three
	// seconds. The number 900 + kind keeps the two kinds apart: 915 for the flask, 917 for the
	// coins.
	const auto drops = [&](int kind) {
		world.command(
			text("send ITEMMAP_ADD s:", 900 + kind, " s:", kind, " s:", me().cx + 400, " s:", me().cy));
		const int before = world.count("ITEMMAP_MYPICK");
		lan.waits(3 * aSecond);
		return world.count("ITEMMAP_MYPICK") - before;
	};
	constexpr int coins = 17;
	AutoFeatureManager::autoKichYen = true;
	EXPECT_EQ(drops(flask), 0);
	EXPECT_GT(drops(coins), 0);
	AutoFeatureManager::autoKichYen = false;
	// This wish is set before the line drops and must still hold after the same character has
	// logged in again. For another character it ends, as WhatCostsSomethingEndsWithTheLogin shows.
	GameScr::picksFromAfar = true;
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	EXPECT_GT(drops(flask), 0) << "the same character plays on";
}

TEST_F(Night, ATaskTakesTheMoneyThatItsMonstersDrop)
{
	world.command("go 21 30");
	lan.waits(aSecond);
	Code::massacre(-1, -1);
	const int yen = me().items->yen;
	lan.waits(2 * aMinute);
	EXPECT_GT(me().items->yen, yen);
}

TEST_F(Night, AHealerWhosePartyHasEndedRises)
{
	constexpr int healer = 6;
	world.command(text("school ", healer));
	// Supports a party that does not exist, so nobody can revive the healer. It has to rise
	// without help and then say that it waits for a party.
	Code::supportParty(true, true);
	lan.waits(aSecond);
	world.command("slay lanhoa");
	lan.waits(15 * aSecond);
	EXPECT_FALSE(Auto::isDead(me()));
	EXPECT_NE(Code::nameOfTask().find("chờ nhóm"), std::string::npos) << Code::nameOfTask();
}

TEST_F(Night, WhoeverFallsAgainAndAgainRisesAtOnce)
{
	constexpr int deaths = 6;
	world.command("money 1000 1000");
	world.command("go 21 30");
	lan.waits(aSecond);
	Code::massacre(-1, -1);
	// Six deaths in a row for each way of rising, at home first and then for gold. Five seconds
	// must be enough every time, so the pause may not grow with the number of deaths.
	for (const bool forGold : {false, true}) {
		GameScr::revivesForGold = forGold;
		for (int death = 0; death < deaths; death++) {
			world.command("slay lanhoa");
			lan.waits(5 * aSecond);
			EXPECT_FALSE(Auto::isDead(me())) << death << (forGold ? " for gold" : " at home");
		}
	}
}

/** Its task has the character meanwhile. */
TEST_F(Night, WhoeverFallsOnTheWayToTheCardsGoesThereLaterEachTime)
{
	world.command("experience 170000");
	world.command("quest 16");
	world.command("go 21 30");
	lan.waits(aSecond);
	Code::massacre(-1, -1);
	AutoActivityManager::toggleFlipCards();
	int ways = 0;
	for (int second = 0; second < 150; second++) {
		lan.waits(aSecond);
		// Counts a way when the character is alive, has an errand and has left the map of its
		// task, and ends it there. Without the look at isDead the same way would count again for
		// each second that it lies dead.
		if (TileMap::mapID != 21 && Errands::current() && !Auto::isDead(me())) {
			ways++;
			world.command("slay lanhoa");
		}
	}
	// At least two ways show that the errand is tried again, at most five in 150 seconds that it
	// waits longer in between. The blows show that the task goes on in the pauses.
	EXPECT_GE(ways, 2);
	EXPECT_LE(ways, 5);
	EXPECT_GT(world.count("PLAYER_ATTACK_NPC"), 100);
	EXPECT_NE(Code::nameOfTask().find("Lật Hình sẽ thử lại"), std::string::npos) << Code::nameOfTask();
}

TEST_F(Night, CardsAloneSayWhyTheyWait)
{
	world.command("experience 170000");
	lan.waits(aSecond);
	AutoActivityManager::toggleFlipCards(); // a new character has no road there
	lan.waits(20 * aSecond);
	EXPECT_NE(Code::nameOfTask().find("Lật Hình chờ đường"), std::string::npos) << Code::nameOfTask();
}

/** There was no room for it when it was given. */
TEST_F(Night, ABookThatIsMissingIsAskedForLessAndLess)
{
	// The bag has to be full before the quest is set, or the book would find its place.
	fillsTheBag();
	world.command("quest 9");
	world.command("experience 45000");
	world.command("school 1");
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	lan.waits(20 * aSecond);
	const Ref<Item> meal = AutoActivityManager::findBagItem(23);
	// Sells the whole pile, because a remainder would go on occupying the cell.
	Service::gI().saleItem(meal->indexUI, meal->quantity); // there is room for one thing
	lan.waits(10 * aSecond);
	EXPECT_LE(aMinuteOf("OPEN_UI_MENU"), 6);
	EXPECT_NE(Code::nameOfTask().find("chờ sách võ công"), std::string::npos) << Code::nameOfTask();
}

TEST_F(Night, ThingsThatTheServerDoesNotOpenAreTriedLessAndLess)
{
	constexpr int crystal = 0;
	world.command(text("give ", crystal, " 5"));
	lan.waits(5);
	AutoActivityManager::openItemId = crystal;
	// At one second between attempts a minute would bring 60 of them; the limit of 6 shows that
	// failures stretch the interval.
	AutoActivityManager::openItemIntervalSeconds = 1;
	AutoActivityManager::toggleOpenItems();
	lan.waits(5 * aSecond);
	EXPECT_LE(aMinuteOf("ITEM_USE"), 6);
}

// --- lost lines ---

struct LostLine : Night {
	// Night's constructor has logged in by now, so the switch is set for a character that is
	// already playing.
	LostLine()
	{
		MultiClientAutomation::autoReconnect = true;
		lan.waits();
	}

	bool isBack(int seconds)
	{
		// Lets the whole time pass before it looks, so the result tells how things stand at the
		// end and not whether the client was back in between.
		lan.waits(seconds * aSecond);
		return isPlaying();
	}
};

TEST_F(LostLine, ARefusedLoginIsTriedAgain)
{
	world.command("refuse \"Tài khoản đang được lưu\"");
	world.command("drop");
	EXPECT_FALSE(isBack(60));
	EXPECT_GE(world.count("LOGIN"), 2);
	EXPECT_LE(world.count("LOGIN"), 6);
	world.command("refuse off");
	// Longer than the first wait, because the pause between attempts may have grown by the time
	// the refusal ends.
	EXPECT_TRUE(isBack(130));
}

TEST_F(LostLine, WhoeverPlaysElsewhereIsLeftInPeace)
{
	// The same words arrive as each of four messages. The greeting sent after them must not make
	// the client forget them, and the record is emptied just before the cut so that any LOGIN
	// counts.
	for (const char* message : {"SERVER_DIALOG", "SERVER_MESSAGE", "SERVER_ALERT", "notmap -86"}) {
		SCOPED_TRACE(message);
		world.command(text("send ", message, " U:\"Tài khoản của bạn vừa đăng nhập ở nơi khác.\""));
		world.command("send SERVER_ALERT U:\"Chúc mừng năm mới!\"");
		world.command("forget");
		world.command("drop");
		EXPECT_FALSE(isBack(60));
		EXPECT_EQ(world.count("LOGIN"), 0);
		// Several messages may lie on top of each other, so they are closed one by one. The login
		// by hand then has to work, and it prepares the next round.
		while (GameCanvas::currentDialog)
			lan.clicks("OK").waits(aSecond);
		lan.clicks("Chơi tiếp").waits(2 * aSecond);
		ASSERT_TRUE(isPlaying());
	}
}

TEST_F(LostLine, OtherLastWordsStopNobody)
{
	world.command("send SERVER_DIALOG U:\"Máy chủ bảo trì.\"");
	world.command("drop");
	EXPECT_TRUE(isBack(20));
}

TEST_F(LostLine, InARestItIsTakenUpAtOnce)
{
	Code::massacre(-1, -1);
	AdvancedAutoExtras::setScheduleEnabled(true);
	minutesPass(30);
	// Makes sure that the rest has begun before the line is cut; otherwise the test would only
	// repeat an ordinary reconnect.
	ASSERT_FALSE(AdvancedAutoExtras::scheduleAllowsAuto());
	world.command("drop");
	EXPECT_TRUE(isBack(20));
	EXPECT_FALSE(AdvancedAutoExtras::scheduleAllowsAuto()) << "and rests on";
}

/** A server may have nothing to say to one question, and a device may sleep. */
TEST_F(LostLine, ASilentOneIsGivenUpOnlyAfterManyQuestions)
{
	constexpr int noKind = 99;
	Code::massacre(noKind, -1);
	// Here a single question goes unanswered while the rest of the world goes on talking; 130
	// seconds of that are no reason to give up the line.
	world.command("withhold OPEN_UI_MENU");
	Service::gI().openMenu(0);
	lan.waits(130 * aSecond);
	EXPECT_TRUE(isPlaying());
	world.command("silent");
	Service::gI().openMenu(0);
	// The clock jumps an hour with just one question open. Time alone must not count as silence.
	minutesPass(60);
	lan.waits(10 * aSecond);
	EXPECT_TRUE(isPlaying());

	// Without a task even 130 unanswered questions leave the line alone. As soon as a task runs
	// again, they are enough to give it up within a second.
	Code::stopAll();
	for (int second = 0; second < 130; second++) {
		Service::gI().openMenu(0);
		lan.waits(aSecond);
	}
	EXPECT_TRUE(isPlaying()) << "the player sees it";
	Code::massacre(noKind, -1);
	lan.waits(aSecond);
	EXPECT_FALSE(isPlaying());
	world.command("silent off");
	EXPECT_TRUE(isBack(60));
}

TEST_F(LostLine, TheDailyRouteGoesOnAfterwards)
{
	PrivateDailyAuto::takeControl();
	PrivateDailyAuto::wantRun = true;
	// Bits 0, 1 and 4 are chosen. Nothing is read before the next steps, so the selection and the
	// action arrive together.
	PrivateDailyAuto::queuedSelection = 0b10011;
	PrivateDailyAuto::pendingAction = PrivateDailyAuto::startPlan;
	lan.waits(5 * aSecond);
	ASSERT_TRUE(PrivateDailyAuto::ownsWorker());
	world.command("drop");
	EXPECT_TRUE(isBack(20));
	EXPECT_TRUE(PrivateDailyAuto::ownsWorker());
}

// --- another character ---

TEST_F(Night, WhatCostsSomethingEndsWithTheLogin)
{
	constexpr int mask = 39;
	using namespace MultiClientAutomation;
	world.command("money 5000000");
	world.command(text("give ", mask, " 3"));
	lan.waits(5);
	AutoActivityManager::openItemId = mask;
	AutoActivityManager::toggleOpenItems();
	vxmmEnabled = true;
	tradeTarget = "minhtu";
	tradeItemIds = text(mask);
	// Comes after the target and the things have been set, so that the trade is armed with both.
	armTrade();
	Code::runCommand("cnhat");
	Code::runCommand("s30");
	// Everything must really be switched on before the change of character, or the checks below
	// would hold without proving anything.
	ASSERT_TRUE(tradeArmed && GameScr::picksFromAfar && Code::hasOwnSpeed);
	becomesAnother("haiyen");
	EXPECT_FALSE(vxmmEnabled);
	EXPECT_FALSE(tradeArmed);
	EXPECT_FALSE(AutoActivityManager::openItemEnabled);
	EXPECT_FALSE(GameScr::picksFromAfar);
	EXPECT_FALSE(Code::hasOwnSpeed);
}

TEST_F(Night, ATaskThatRestsIsNotTheNextOnes)
{
	Code::massacre(-1, -1);
	AdvancedAutoExtras::setScheduleEnabled(true);
	minutesPass(30);
	becomesAnother("haiyen");
	// Moves the clock on once more, so that the old task would have its chance to come back from
	// the rest under the new character.
	minutesPass(6);
	EXPECT_FALSE(Code::task);
}

// --- words ---

TEST_F(Night, GloryCountsOnlyWhatIsToldOfItsOwnOrder)
{
	world.command("experience 170000");
	world.command("quest 16");
	world.command("school 1");
	lan.waits(10);
	AutoFeatureManager::autoGlory = true;
	// Waits at most two minutes for the first blow, so the words below arrive while the order is
	// being carried out.
	for (int second = 0; second < 120 && world.count("PLAYER_ATTACK_NPC") == 0; second++)
		lan.waits(aSecond);
	// Both lines look like news of an order but speak of another player: one contains a success,
	// the other a count of 3/10. The fight must go on after them.
	for (const char* const words : {"Chúc mừng minhtu đã nâng cấp thành công Thần Kiếm +8", "minhtu: 3/10"})
		world.command(text("send SERVER_ALERT U:\"", words, "\""));
	EXPECT_GT(blows(20), 5);
}

TEST_F(Night, AWordOfTheChatThatNeedsItsNumberIsNoneWithoutIt)
{
	EXPECT_FALSE(Code::runCommand("s"));
	EXPECT_FALSE(Code::hasOwnSpeed);
	EXPECT_TRUE(Code::runCommand("s20"));
	EXPECT_EQ(me().getSpeed(), 20);
}

} // namespace
} // namespace vestarn

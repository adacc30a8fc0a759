/*
 * Starts quests, training and daily work and checks, step by step, how far they get while nobody
 * helps. A test first sets the world up by commands such as quest, experience, school or give,
 * waits until the client has heard of it, and only then starts a task through Code or one of the
 * managers. Code::task holds the task at work, and Code::resting the quests that stand back for
 * daily work. Progress is read from the quest's number and step, from the messages the world
 * received and from the status text, so many checks depend on its wording.
 */
#include <algorithm>
#include <functional>
#include <set>
#include <utility>
#include <vector>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/menus/MenuAutoV2.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "front/ChatPopup.h"
#include "front/Menu.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "playthrough/Day.h"
#include "support/EarlierRun.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** The auto-play's longer tasks in the practice world: the player starts one and leaves it alone. */
namespace vestarn {
namespace {

constexpr int village = 22;
constexpr int cells = 30; // of the bag

// Gives as many crystals as the bag has cells. This fills it because each takes a cell of its own;
// those for which the bag's other things leave no room are simply too many.
void fillBag(PracticeWorld& world)
{
	constexpr int crystal = 0;
	for (int i = 0; i < cells; i++)
		world.command(text("give ", crystal));
}

// Recognises the wait by the words of the status, so both have to change together.
bool waitsForRoom() { return Code::nameOfTask().find("chờ chỗ trống") != std::string::npos; }

// Joins the test fixture with Day, which brings the world, the player and reaches(). The first
// test below builds its Day by itself instead, because it needs two of them.
struct Tasks : testing::Test, Day {
	// Begins at step 1 of quest 17 and returns once the task may no longer rest, which is the sign
	// that somebody is being led. Callers rely on that moment. They pass the quest at which to
	// end, or leave it at -1 to name none.
	void leadsTheChild(int untilQuest = -1)
	{
		world.command("quest 17 1");
		world.command("experience 400000");
		world.command("school 1");
		lan.waits(aSecond);
		Code::followQuests("kiem", untilQuest);
		ASSERT_TRUE(waitsUntil([] { return !Code::task->mayRest(); }));
	}
};

TEST(LeftAlone, ANewCharacterGetsThroughTheFirstQuestsInTheSameWayEachTime)
{
	// Lives outside both runs, as each Day is gone when the records are compared.
	const Folder folder;
	for (const char* const name : {"first", "second"})
		earlierRun([&] {
			Day day;
			Code::followQuests("kiem", 4);
			EXPECT_TRUE(day.reaches(4, 10)) << "quest " << Day::me().ctaskId << " step " << Day::step();
			day.lan.waits(2 * aSecond);
			EXPECT_FALSE(Code::task) << "it was told to end there";
			EXPECT_LT(day.world.received().size(), 6'000) << "no flood";
			folder.write(name, day.record());
		});
	// Two empty records would be equal as well, so their size is checked first.
	EXPECT_GT(folder.read("first").size(), 10'000);
	// Compared as a condition, so that a failure doesn't print two records of more than 10,000
	// entries.
	EXPECT_TRUE(folder.read("first") == folder.read("second"));
}

TEST_F(Tasks, AQuestSurvivesSilenceANewLoginAndADeath)
{
	world.command("withhold TASK_GET");
	Code::followQuests("kiem", -1);
	lan.waits(20 * aSecond);
	// Still -1, as the quest can't be accepted while the world is silent about TASK_GET.
	EXPECT_EQ(step(), -1);
	EXPECT_LT(world.count("TASK_GET"), 20) << "it asks again, but not all the time";

	world.command("withhold off");
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	lan.clicks("Chơi tiếp").waits(20);
	lan.clicks("lanhoa").waits(20);
	// Nobody calls followQuests() after the login, so the step can only move if the earlier task
	// goes on.
	ASSERT_TRUE(waitsUntil([] { return step() >= 1; })) << "the task outlives the login";

	world.command("hurt 100000");
	EXPECT_TRUE(reaches(1)) << "and a death";
}

TEST_F(Tasks, AQuestWaitsWhileThePlayerChoosesFromAMenu)
{
	Code::followQuests("kiem", -1);
	lan.waits(3);
	MenuAutoV2::open();
	lan.waits(12 * aSecond);
	// The key shows that the player is still there, so the menu has to stay open for 24 seconds in
	// all. Only when no further key comes may the quest go on.
	lan.presses(host::keyRight);
	lan.waits(12 * aSecond);
	EXPECT_TRUE(GameCanvas::menu->showMenu);
	EXPECT_EQ(step(), -1);
	EXPECT_TRUE(waitsUntil([] { return step() >= 1; }, 1)) << "the player has left it open";
}

TEST_F(Tasks, AYoungFighterFindsASchoolAndLearns)
{
	world.command("quest 9");
	world.command("experience 45000");
	lan.waits(aSecond);
	Code::followQuests("kiem", 10);
	EXPECT_TRUE(reaches(10, 3)) << "quest " << me().ctaskId << " step " << step();
	// No school was given by command here, so the task itself must have joined the one that
	// belongs to the code it was started with.
	EXPECT_EQ(AdvancedAuto::currentClassCode(), "kiem");
}

TEST_F(Tasks, WhoTrainsForALevelWithPointsInHandReadsWhichOne)
{
	world.command("quest 9");
	world.command("experience 20000"); // level 10
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	// At level 10 the status has to name the next one, 11, although there are still points to
	// spend.
	EXPECT_TRUE(waitsUntil([&] { return lan.reads("chờ cấp 11"); }, 3)) << Code::nameOfTask();
}

TEST_F(Tasks, WhoComesLateToTheFirstMealBuysWhatIsSold)
{
	world.command("quest 3");
	world.command("experience 8000000");
	lan.waits(aSecond);
	Code::followQuests("kiem", 4);
	EXPECT_TRUE(waitsUntil([] { return step() >= 2; }, 3)) << "step " << step() << ", level " << me().clevel;
}

TEST_F(Tasks, LaterQuestsSayThemselvesWhatTheyAreAfter)
{
	world.command("quest 16");
	lan.waits(aSecond);
	ASSERT_EQ(me().ctaskId, 16);
	Code::followQuests("kiem", 18);
	EXPECT_TRUE(reaches(18, 15)) << "step " << step() << ", level " << me().clevel;
}

TEST_F(Tasks, WhatAQuestNeedsIsGivenAgainToWhoeverHadNoRoomForIt)
{
	constexpr int gourd = 219, elder = 3;
	const auto hasGourd = [] { return bool(AutoActivityManager::findBagItem(gourd)); };
	world.command("experience 45000");
	world.command("quest 19");
	fillBag(world);
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	ASSERT_TRUE(waitsUntil([] { return step() == 1; }, 2));
	// Ends the task, so that from here on only the test acts and the gourd can't come from the
	// quest's own efforts.
	Code::runCommand("e");
	EXPECT_FALSE(hasGourd());

	world.command("go 22");
	// Cells count from 0, so this empties the last of the 30 and makes just the one place that the
	// gourd needs.
	Service::gI().throwItem(cells - 1);
	lan.waits(aSecond);
	Service::gI().openMenu(elder);
	lan.waits(aSecond);
	EXPECT_TRUE(hasGourd());
}

struct QuestWithAThing : testing::TestWithParam<int>, Day {};

TEST_P(QuestWithAThing, FetchesWhatThereWasNoRoomFor)
{
	world.command("experience 200000");
	// Filled before the quest is set, so that the thing it hands out finds no room.
	fillBag(world);
	world.command(text("quest ", GetParam()));
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	ASSERT_TRUE(waitsUntil(waitsForRoom, 2)) << Code::nameOfTask();
	// Remembers where the quest is stuck. Progress may be a higher step or a later quest; the
	// latter is asked for separately because steps start again with a new quest.
	const int without = step();
	Service::gI().throwItem(cells - 1);
	EXPECT_TRUE(waitsUntil([=] { return me().ctaskId > GetParam() || step() > without; }))
		<< "step " << step() << " on map " << TileMap::mapID;
}

constexpr int ofTheGourd = 19, ofTheChests = 40;
INSTANTIATE_TEST_SUITE_P(Quests, QuestWithAThing, testing::Values(ofTheGourd, ofTheChests));

TEST_F(Tasks, WhoCollectsWithAFullBagWaitsForRoom)
{
	world.command("experience 170000");
	world.command("school 1");
	world.command("quest 14 1");
	fillBag(world);
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	ASSERT_TRUE(waitsUntil(waitsForRoom, 2));
	// From here on attacks are counted afresh, so the next 20 seconds show whether it really
	// stands still while it waits.
	world.command("forget");
	lan.waits(20 * aSecond);
	EXPECT_EQ(world.count("PLAYER_ATTACK_NPC"), 0);
	Service::gI().throwItem(cells - 1);
	EXPECT_TRUE(waitsUntil([] { return step() > 1; })) << "two shells, but on one stack";
}

/** What the player says over the character stays there meanwhile. */
TEST_F(Tasks, AProblemIsSaidOnceAndStaysInTheStatus)
{
	Ref<ChatPopup> last;
	int said = 0;
	world.command("experience 200000");
	fillBag(world);
	world.command("quest 40 1"); // the chest for it finds no room
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	for (int i = 0; i < 40 * aSecond; i++) {
		lan.waits();
		// Counts bubbles and not the waits during which they are seen: one that stays is the same
		// as last and adds nothing, while a repeated message would come in a new bubble and make
		// it two.
		const Ref<ChatPopup> bubble = me().chatPopup;
		if (bubble && bubble != last && lan.reads("[Marro Tarn]"))
			said++;
		last = bubble;
	}
	EXPECT_EQ(said, 1);
	EXPECT_TRUE(waitsForRoom()) << Code::nameOfTask();
}

TEST_F(Tasks, WhoMeetsNobodyLooksForFriendsWhereTheQuestLeads)
{
	constexpr int lonely = 28;
	world.command("experience 170000");
	world.command("school 1");
	world.command("quest 11 1");
	world.command(text("go ", lonely));
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	EXPECT_TRUE(waitsUntil([] { return step() > 1; }, 2)) << Code::nameOfTask();
}

struct Upgrade : Tasks {
	// Runs quest 12 from its step 1 to the end. Whatever the quest is to choose from has to be
	// given before the call. Good luck and plenty of money keep the result from depending on
	// chance or price.
	void doesTheQuest()
	{
		world.command("school 1");
		world.command("luck good");
		world.command("money 100000 100000");
		world.command("quest 12 1");
		lan.waits(aSecond);
		Code::followQuests("kiem", 13);
		ASSERT_TRUE(reaches(13)) << "step " << step() << ", " << Code::nameOfTask();
	}

	// Gives name and upgrade as one text, such as "Kiếm thép +8". A weapon must be worn, as the
	// item is used without a check.
	static std::string weapon()
	{
		const Item& worn = *me().items->body[Item::TYPE_VUKHI];
		return text(worn.template_->name, " +", worn.upgrade);
	}
};

constexpr int bow = 22, steelSword = 12, longSword = 154;

TEST_F(Upgrade, TakesTheCheapestCrystalsAndWhatIsUpgradedAlready)
{
	constexpr int kinds = 12, more = 10; // together more than the bench has cells
	world.command("experience 170000");
	// Ten crystals of kind 11 come first, then one of each kind from 11 down to 0. Whoever took
	// them in the order of the cells would begin with kind 11, while 1 and 2 are the ones that
	// should go.
	for (int i = 0; i < more; i++)
		world.command(text("give ", kinds - 1));
	for (int crystal = kinds - 1; crystal >= 0; crystal--)
		world.command(text("give ", crystal));
	world.command(text("give ", bow));
	// One sword, already at upgrade 8. It meets the demand for a weapon as it is, so no crystal
	// has to be spent on the bow.
	world.command(text("give ", steelSword, " 1 8"));
	doesTheQuest();
	EXPECT_EQ(weapon(), "Kiếm thép +8");
	// A kind that can no longer be found in the bag has been used up.
	std::vector<int> used;
	for (int crystal = 0; crystal < kinds; crystal++)
		if (!AutoActivityManager::findBagItem(crystal))
			used.push_back(crystal);
	EXPECT_EQ(used, (std::vector{1, 2})) << "one for the ring, one for the clothes";
}

TEST_F(Upgrade, GivesTheBetterWeaponBack)
{
	constexpr int crystal = 1;
	world.command("experience 170000");
	world.command(text("give ", longSword));
	lan.waits(5);
	// The long sword is put on first, and the bow comes at upgrade 1. Whatever part the bow plays
	// in the quest, the long sword must be in the hand again at the end, itself not upgraded.
	Service::gI().useItem(AutoActivityManager::findBagItem(longSword)->indexUI);
	world.command(text("give ", bow, " 1 1"));
	world.command(text("give ", crystal, " 2"));
	doesTheQuest();
	EXPECT_EQ(weapon(), "Trường kiếm +0");
}

/** What they ask for besides levels: lessons, friends, better equipment and tests of strength. */
TEST_F(Tasks, TheQuestsAroundTheSchoolsAreDoneInOneGo)
{
	const auto clothesWorn = [] {
		return std::ranges::count_if(me().items->body,
									 [](const auto& item) { return item && item->isTypeClothe(); });
	};
	world.command("quest 7");
	world.command("experience 170000");
	world.command(text("give ", steelSword));
	lan.waits(aSecond);
	// Counted before the start, because these quests change the equipment: the number may grow but
	// not fall.
	const auto clothes = clothesWorn();
	Code::followQuests("quat", 14);
	EXPECT_TRUE(reaches(14, 10)) << "quest " << me().ctaskId << " step " << step();
	EXPECT_EQ(AdvancedAuto::currentClassCode(), "quat");
	EXPECT_EQ(me().items->body[Item::TYPE_VUKHI]->template_->id, steelSword) << "upgraded is the better one";
	EXPECT_GE(clothesWorn(), clothes) << "nobody is left undressed";
}

/** By water, maps, ropes and fireworks, with somebody to lead and somebody strong to fight. */
struct LaterQuest : Tasks, testing::WithParamInterface<int> {};

TEST_P(LaterQuest, IsDoneWhereItSendsOne)
{
	world.command("quest 16");
	world.command("experience 400000");
	world.command("school 1");
	lan.waits(aSecond);
	AdvancedAuto::attackElite = false; // the player wants none, but the quest does
	world.command(text("quest ", GetParam()));
	lan.waits(5);
	// Ends at the following quest, so that reaching it proves this one done: the case 17 runs
	// until 18.
	Code::followQuests("kiem", GetParam() + 1);
	EXPECT_TRUE(reaches(GetParam() + 1)) << "step " << step();
}

INSTANTIATE_TEST_SUITE_P(Tasks, LaterQuest, testing::Values(17, 19, 20, 22, 23, 24, 32, 35, 40));

TEST_F(Tasks, WhoeverIsLeftBehindIsFetchedAgain)
{
	const auto leads = [] { return Code::nameOfTask().find("chờ cháu bà Rei") != std::string::npos; };
	leadsTheChild(18);
	ASSERT_TRUE(waitsUntil(leads));

	// Dying leaves the child behind. The failure has to be announced first, and then the same task
	// must fetch the child again and still get to quest 18.
	world.command("hurt 1000000");
	EXPECT_TRUE(waitsUntil([&] { return lan.reads("nhiệm vụ đã thất bại"); }));
	EXPECT_TRUE(reaches(18)) << "step " << step() << " on map " << TileMap::mapID;
}

/** A blow or a lost line inside the earth would drop it through the ground. */
TEST_F(Tasks, TheWayWithTheChildLeadsOverTheHill)
{
	std::set<int> heights;
	leadsTheChild();
	// The checks stand inside the condition, so they run at each look along the way and not only
	// at its end.
	EXPECT_TRUE(waitsUntil([&] {
		heights.insert(me().cy);
		EXPECT_TRUE(TileMap::tileTypeAt(me().cx, me().cy, TileMap::T_TOP)) << me().cx << ' ' << me().cy;
		return step() == 2;
	}));
	// A walk on level ground would pass the check above too; more than two heights show that it
	// went over the hill.
	EXPECT_GT(heights.size(), 2);
}

TEST_F(Tasks, DailyWorkWaitsUntilNobodyIsLeftBehind)
{
	leadsTheChild();
	const int begin = me().cx;
	AutoFeatureManager::autoDaily = true;
	// Daily work is switched on, but a task that leads somebody may not rest, so it mustn't take
	// over during these 20 seconds.
	lan.waits(20 * aSecond);
	EXPECT_FALSE(Code::task->isDailyWork());
	// A second start must neither open a gap for the daily work nor begin the way again.
	Code::followQuests("kiem", -1); // once more
	lan.waits(4 * aSecond);
	EXPECT_FALSE(Code::task->isDailyWork());
	// The way leads to the left, so x has to be well below where it began.
	EXPECT_LT(me().cx, begin - 100) << "nobody goes back";
	EXPECT_TRUE(waitsUntil([] { return Code::task->isDailyWork(); }));
	// Daily work got its turn only when the child had arrived, that is, when step 1 was done.
	EXPECT_EQ(step(), 2);
}

/** One after the other, as they come. */
TEST_F(Tasks, TheQuestsOfTheOtherVillagesLeadToTheFeast)
{
	constexpr int beyondTheLast = 43;
	world.command("quest 25");
	world.command("experience 400000");
	world.command("school 2");
	lan.waits(aSecond);
	// Each pair runs up to, but not including, its second number: quests 25 to 29, 31 to 38, and
	// 42 alone. The quest command jumps over the gaps.
	for (const auto& [first, next] : {std::pair{25, 30}, {31, 39}, {42, beyondTheLast}}) {
		world.command(text("quest ", first));
		lan.waits(5);
		Code::followQuests("tieu", next);
		EXPECT_TRUE(reaches(next, 30)) << "quest " << me().ctaskId << " step " << step();
	}
}

TEST_F(Tasks, AQuestGoesOnOnceADungeonIsWon)
{
	constexpr int dungeonStep = 2, begins = 1;
	world.command("quest 39 2");
	world.command("experience 400000");
	world.command("school 1");
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	lan.waits(20 * aSecond);
	EXPECT_TRUE(lan.reads("chờ bạn làm bước này"));
	EXPECT_EQ(step(), dungeonStep);
	// The task only waits at this step, so the test makes the request in the player's place. The
	// quest then has to go on without being started again.
	Service::gI().requestGemSanctum(begins, 0);
	EXPECT_TRUE(waitsUntil([] { return step() > dungeonStep; }));
}

TEST_F(Tasks, ALostSwordIsReplacedBeforeTheNextFight)
{
	constexpr int weapon = 1;
	// Puts the weapon into the bag and sells it from there together with any other weapon found,
	// so that no spare one can simply be put on.
	const auto losesIt = [&] {
		Service::gI().itemBodyToBag(weapon);
		lan.waits(5);
		ASSERT_FALSE(me().items->body[weapon]);
		for (const auto& item : me().items->bag)
			if (item && item->isTypeWeapon())
				Service::gI().saleItem(item->indexUI, 1);
		lan.waits(5);
	};
	world.command("quest 2");
	losesIt();
	Code::followQuests("kiem", 4);
	ASSERT_TRUE(waitsUntil([] { return me().ctaskId == 2 && step() == 1; })) << "it is worn";
	// A count above zero means the fight has begun, so the second loss comes in the middle of it,
	// while the first came before the task was started.
	ASSERT_TRUE(waitsUntil([] { return me().taskMaint->count > 0; })) << "and strikes";
	losesIt();
	EXPECT_TRUE(reaches(4)) << "quest " << me().ctaskId << " step " << step();
	EXPECT_TRUE(me().items->body[weapon]);
}

TEST_F(Tasks, QuestsEatOnceTheLastMealIsOver)
{
	constexpr int rice = 23, meal = 120;
	const auto left = [] { return AutoActivityManager::findBagItem(rice)->quantity; };
	const int all = left();
	Code::followQuests("kiem", -1);
	// A meal lasts 120 seconds. After 60 the first is still at work and one portion is gone; after
	// 180 the second is, so two are gone. In the last 120 seconds, with the task ended, the number
	// must stay the same.
	lan.waits(meal / 2 * aSecond);
	EXPECT_EQ(left(), all - 1);
	lan.waits(meal * aSecond);
	EXPECT_EQ(left(), all - 2);
	Code::runCommand("e");
	lan.waits(meal * aSecond);
	EXPECT_EQ(left(), all - 2) << "that was the task's wish";
}

/** The status names each entry that leads there. */
TEST_F(Tasks, QuestsRestWhileTheDailyWorkIsDoneThatTheyNeedAndGoOnAfterwards)
{
	world.command("experience 170000");
	world.command("quest 30 2");
	world.command("school 1");
	lan.waits(aSecond);
	Code::followQuests("kiem", 31);
	const std::string way = "bật MenuAuto > Hoạt động Auto > Truy bắt Tà Thú";
	ASSERT_TRUE(waitsUntil([&] { return Code::nameOfTask().find(way) != std::string::npos; }, 1))
		<< Code::nameOfTask();
	MenuAutoV2::open();
	lan.waits(20);
	for (const char* const entry : {"Hoạt động", "Truy bắt"}) {
		// Steps through the menu, so that an entry further to the right is in sight before it is
		// clicked.
		for (int i = 0; i < 8; i++)
			lan.presses(host::keyRight).waits(5);
		lan.clicks(entry).waits(20);
	}
	lan.presses(host::keyEscape);
	ASSERT_TRUE(waitsUntil([] { return step() == 3; }, 5));
	EXPECT_TRUE(AutoFeatureManager::autoBeast) << "there is more to do today";
	world.command("withhold GET_TASK_ORDER"); // the next hunt gets nowhere
	EXPECT_TRUE(reaches(31, 10)) << Code::nameOfTask();
	lan.waits(10 * aSecond);
	EXPECT_TRUE(AutoFeatureManager::autoBeast && Code::nameOfTask().starts_with("Auto Tà Thú"))
		<< "the player has wished for them: " << Code::nameOfTask();
	// The quests have reached their end by now, so without the hunt no task may be left.
	AutoFeatureManager::autoBeast = false;
	lan.waits(aSecond);
	EXPECT_FALSE(Code::task);
	EXPECT_TRUE(lan.reads("Đã hoàn thành Auto nhiệm vụ 1 → 31")) << "for whoever was away";
}

TEST_F(Tasks, FirstQuestsAreLeftToThemselvesUntilThereIsARoadToTheDailyWork)
{
	Code::followQuests("kiem", -1);
	AutoFeatureManager::autoDaily = true;
	int turns = 0;
	bool wasDaily = false;
	EXPECT_TRUE(waitsUntil([&] {
		const bool isDaily = Code::task && Code::task->isDailyWork();
		// Adds one only where work that was not daily turns into daily work, since exchange()
		// returns the former value. Daily, quest, daily would make two, which would mean that the
		// tasks took turns.
		turns += !std::exchange(wasDaily, isDaily) && isDaily;
		return me().ctaskId >= 3;
	}));
	EXPECT_EQ(turns, 1);
}

/** Daily work goes on by itself after a restart, and quests don't. */
TEST_F(Tasks, DailyWorkComesBeforeQuestsWhicheverIsStartedFirst)
{
	const auto startsQuests = [] { Code::followQuests("kiem", -1); };
	const auto startsBeasts = [] { AutoFeatureManager::autoBeast = true; };
	world.command("quest 16");
	lan.waits(aSecond);
	// Both orders must end the same way, and starting the quests a second time must not push the
	// hunt aside either.
	for (const auto& starts : {std::vector<std::function<void()>>{startsQuests, startsBeasts},
							   {startsBeasts, startsQuests},
							   {startsBeasts, startsQuests, startsQuests}}) {
		for (const auto& start : starts) {
			start();
			lan.waits(aSecond);
		}
		EXPECT_TRUE(AutoFeatureManager::autoBeast);
		EXPECT_TRUE(Code::nameOfTask().starts_with("Auto Tà Thú, rồi nhiệm vụ chính")) << Code::nameOfTask();
		// Once the hunt is switched off, the quests have to come back by themselves. stopAll()
		// then clears the field for the next order.
		AutoFeatureManager::autoBeast = false;
		lan.waits(aSecond);
		EXPECT_TRUE(Code::nameOfTask().starts_with("Auto nhiệm vụ")) << Code::nameOfTask();
		Code::stopAll();
	}
}

TEST_F(Tasks, WhoWaitsForThePlayerStrikesBack)
{
	constexpr int bear = 14;
	world.command("experience 400000");
	world.command("school 1");
	world.command("quest 30 1");
	world.command("go 25 8");
	lan.waits(aSecond);
	// Provokes a monster first, so that one has the player in its sight when the quests begin to
	// wait.
	Code::massacre(bear, -1);
	ASSERT_TRUE(waitsUntil([&] { return world.count("PLAYER_ATTACK_NPC") > 0; }, 1));
	ASSERT_TRUE(waitsUntil([] {
		return std::ranges::any_of(GameScr::vMob, [](const auto& mob) { return mob->cFocus.get() == &me(); });
	}));
	const int here = me().cx, far = here + 50 * TileMap::size;
	Code::followQuests("kiem", -1);
	Travel::moveToGroundNear(far, me().cy);
	// The character has been moved 50 tiles away, and the waiting task has 15 seconds in which it
	// might wrongly walk back to the monster.
	lan.waits(15 * aSecond);
	EXPECT_GT(me().cx, far - 100) << "whoever has got away doesn't go back for that";
	// Back within reach, it has to defend itself. The status checked at the end still shows the
	// wait, so the experience comes from striking back and not from a quest that went on.
	Travel::moveToGroundNear(here, me().cy);
	const auto experience = me().cEXP;
	EXPECT_TRUE(waitsUntil([=] { return me().cEXP > experience; }, 1)) << "it has won";
	EXPECT_NE(Code::nameOfTask().find("chờ bạn"), std::string::npos) << Code::nameOfTask();
}

/** By one potion after the other, and by no more than it takes. */
TEST_F(Tasks, WhateverATaskDoesItDrinksBeforeItIsEndedForLowHealth)
{
	constexpr int potion = 15, heals = 150, needed = 3, far = 25;
	// Each case has a way to begin and a sign that it is really under way, as health is to be
	// lowered only then.
	const struct {
		const char* name;
		std::function<void()> start;
		std::function<bool()> isAtIt;
	} cases[] = {
		{"waits for the player", [] { Code::followQuests("kiem", -1); },
		 [] { return Code::nameOfTask().find("chờ bạn") != std::string::npos; }},
		{"behind a menu", [] { MenuAutoV2::open(); }, [] { return GameCanvas::menu->showMenu; }},
		{"waits for a party", [] { Code::supportParty(true, true); },
		 [] { return Code::nameOfTask().find("chờ nhóm") != std::string::npos; }},
		{"travels",
		 [] {
			 Code::restAfterMap = 5'000;
			 Code::massacre(-1, -1);
			 // The map is set on the task that massacre() has just made, so this line can't come
			 // earlier.
			 Code::task->mapID = far;
		 },
		 [] { return TileMap::isTravelling; }},
	};
	const auto left = [] { return AutoActivityManager::findBagItem(potion)->quantity; };
	world.command("experience 2000000");
	world.command("school 1");
	world.command("quest 30 1");
	world.command(text("give ", potion, " 50"));
	lan.waits(aSecond);
	for (const auto& [name, start, isAtIt] : cases) {
		SCOPED_TRACE(name);
		start();
		ASSERT_TRUE(waitsUntil(isAtIt, 1)) << Code::nameOfTask();
		const int all = left();
		const auto limit = me().cMaxHP * OwnChar::aHpValue / 100;
		// Leaves the health 375 below the limit: two potions of 150 and half of one. After two it
		// would still lack 75, and the third brings it 75 above, so exactly three are needed.
		world.command(text("hurt ", me().cHP - limit + (needed - 1) * heals + heals / 2));
		lan.waits(2 * aSecond);
		EXPECT_EQ(left(), all) << "it may not";
		// Only now may it drink; until here the stack had to stay untouched in spite of the low
		// health.
		AdvancedAuto::hpGuard = OwnChar::isAHP = true;
		lan.waits(12 * aSecond);
		EXPECT_EQ(left(), all - needed);
		EXPECT_GE(me().cHP, limit);
		EXPECT_TRUE(Code::task) << Code::nameOfTask();
		// Switched off again, because the next case also begins by checking that nothing is drunk.
		AdvancedAuto::hpGuard = OwnChar::isAHP = false;
	}
}

/** Also on the way back to where it waits: else it would pay again and again. */
TEST_F(Tasks, ARevivalIsPaidForOnlyWhereTheQuestIsFoughtFor)
{
	// Returns once the character is alive again, whichever way that came about. Whether it was
	// paid for is told by the count of ME_LIVE.
	const auto falls = [&] {
		world.command("slay lanhoa");
		EXPECT_TRUE(waitsUntil([] { return Auto::isDead(me()); }, 1));
		EXPECT_TRUE(waitsUntil([] { return !Auto::isDead(me()); }, 1));
	};
	world.command("experience 170000");
	world.command("school 1");
	world.command("quest 14 1");
	world.command("money 1000 1000");
	fillBag(world);
	lan.waits(aSecond);
	// Paying is allowed and there is money, so where nothing is paid below it is the task that has
	// declined.
	GameScr::revivesForGold = true;
	Code::followQuests("kiem", -1);
	ASSERT_TRUE(waitsUntil(waitsForRoom, 2));
	lan.waits(aSecond);
	const int place = TileMap::mapID;
	// In each round the character dies once where it waits for room and once on the way back
	// there. None of these four deaths may be paid for.
	for (const bool isFirst : {true, false}) {
		SCOPED_TRACE(isFirst);
		falls();
		EXPECT_NE(TileMap::mapID, place);
		ASSERT_TRUE(waitsUntil([] { return TileMap::isTravelling; }, 1));
		lan.waits(aSecond);
		falls();
		ASSERT_TRUE(waitsUntil([=] { return TileMap::mapID == place; }, 2));
	}
	EXPECT_EQ(world.count("ME_LIVE"), 0);
	ASSERT_TRUE(waitsUntil(waitsForRoom, 1));
	Service::gI().throwItem(cells - 1);
	ASSERT_TRUE(waitsUntil([&] { return world.count("PLAYER_ATTACK_NPC") > 0; }, 2));
	falls();
	EXPECT_EQ(world.count("ME_LIVE"), 1);

	// Each skill now costs one more mana than the character can ever hold, so the task has to wait
	// in the middle of its fight. A death there is still paid for, and the count rises to 2.
	for (const auto& skill : me().vSkill)
		skill->manaUse = me().cMaxMP + 1;
	ASSERT_TRUE(waitsUntil([] { return Code::nameOfTask().find("chờ MP") != std::string::npos; }, 1));
	falls();
	EXPECT_EQ(world.count("ME_LIVE"), 2) << "it is still in the fight";
}

TEST_F(Tasks, QuestsThatRestEndWithAllElse)
{
	world.command("quest 16");
	lan.waits(aSecond);
	Code::followQuests("kiem", -1);
	AutoFeatureManager::autoDaily = true;
	lan.waits(aSecond);
	// Daily work has taken the place of the quests, which are kept here until it ends.
	ASSERT_TRUE(Code::resting);
	AutoFeatureManager::autoDaily = false;
	lan.waits(aSecond);
	ASSERT_TRUE(Code::task && !Code::resting) << "the player ends the daily work";
	AutoFeatureManager::autoDaily = true;
	lan.waits(aSecond);
	// If this ended only the daily work, the resting quests would come back as they did a moment
	// ago.
	Code::runCommand("e");
	lan.waits(aSecond);
	EXPECT_FALSE(Code::task);
}

TEST_F(Tasks, TrainingGoesWhereTheLevelBelongs)
{
	world.command("quest 16"); // schools on the way let nobody pass before
	world.command("experience 20000");
	lan.waits(aSecond);
	const int map = AutoTrainManager::recommendedMap(me().clevel);
	// In the village itself there would be no journey for the open menu to hold up.
	ASSERT_NE(map, village);
	AutoTrainManager::start();
	MenuAutoV2::open();
	lan.waits(10 * aSecond);
	EXPECT_TRUE(GameCanvas::menu->showMenu) << "another map would close it";
	lan.presses(host::keyEscape);
	EXPECT_TRUE(waitsUntil([=] { return TileMap::mapID == map && !TileMap::isTravelling; }));
	lan.waits(20 * aSecond);
	EXPECT_GT(world.count("PLAYER_ATTACK_NPC"), 5);
	EXPECT_TRUE(AutoTrainManager::enabled);

	// A task started by hand has to switch the training off and take its place.
	Code::massacre(-1, -1);
	EXPECT_FALSE(AutoTrainManager::enabled) << "the player wants something else";
	EXPECT_TRUE(Code::task);
}

TEST_F(Tasks, TrainingDoesNotWaitBeforeAClosedRoad)
{
	world.command("quest 12");
	world.command("experience 57000");
	lan.waits(aSecond);
	// Makes sure of the setting: if a road were open, the fights below would say nothing about
	// closed ones.
	ASSERT_FALSE(TileMap::findRoute(village, AutoTrainManager::recommendedMap(me().clevel)));
	AutoTrainManager::start();
	lan.waits(20 * aSecond);
	EXPECT_GT(world.count("PLAYER_ATTACK_NPC"), 5);
}

TEST_F(Tasks, TrainingTellsThatNoWayLeadsThere)
{
	constexpr int caveWithoutExits = 110;
	world.command("experience 5000000"); // its snails are no match
	world.command(text("go ", caveWithoutExits));
	lan.waits(aSecond);
	AutoTrainManager::start();
	lan.waits(5 * aSecond);
	// Builds the expected text with the manager's own choice and name of the map, so that it holds
	// for whatever level the experience has led to.
	EXPECT_TRUE(lan.reads("chờ đường tới " +
						  AutoTrainManager::mapName(AutoTrainManager::recommendedMap(me().clevel))));
}

} // namespace
} // namespace vestarn

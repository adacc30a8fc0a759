/*
 * Plays the same part of a day twice with the same dice and compares the requests the world
 * received, so that anything that depends on chance or leftover state shows up. A Day owns the
 * world, the player and a line that can delay messages; its plays method is the one clock that
 * steps the game, delivers late messages and inspects each second. The parts at the end choose
 * tasks, while lives and travels throw in random incidents and comesBack leads the player back
 * into the world afterwards.
 */
#include <cstdlib>
#include <deque>
#include <fstream>
#include <functional>
#include <map>
#include <random>
#include <sstream>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/menus/MenuAutoV2.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/Effect2.h"
#include "chars/OwnChar.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "handler/Controller.h"
#include "host/DrawingWork.h"
#include "net/Service.h"
#include "net/Session.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "support/Complaints.h"
#include "support/EarlierRun.h"
#include "support/Player.h"
#include "world/MapObjects.h"
#include "world/TileMap.h"

#ifdef __SANITIZE_ADDRESS__
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();
#endif

/**
 * The auto-play does one thing after the other while all that happens that happens to players. With the other
 * tests it is a day in short; LONG_DAY_MINUTES=60 plays a whole hour of the game's time, and LONG_DAY_DICE=2
 * another day.
 */
namespace vestarn {
namespace {

constexpr int aSecond = 1000 / stepLength;

int wanted(const char* variable, int usual)
{
	// A value that is no number reads as 0; for the minutes that makes lives return without
	// playing.
	const char* const value = std::getenv(variable);
	return value ? std::atoi(value) : usual;
}

int minutes() { return wanted("LONG_DAY_MINUTES", 2); }

/** Between the line and the client: at times all that comes is late, or nothing comes for a while. */
class SlowLine : public IMessageHandler {
public:
	void onMessage(Message& message) override
	{
		constexpr std::int64_t delay = 1'500;
		// A message goes straight through only if none is waiting, so that none overtakes another.
		// Say a slow line takes one at 9900, due at 11400, and is quick again at 10000: one that
		// comes at 10100 is due at once but still waits behind the first until 11400.
		if (!isSlow && !isStill && late_.empty())
			Controller::gI().onMessage(message);
		else
			late_.push_back({Clock::steady() + (isSlow ? delay : 0), std::move(message)});
	}

	/** Each step. */
	void delivers()
	{
		// What was late on a lost connection must not reach the next login.
		if (!Session_ME::connected())
			late_.clear();
		while (!isStill && !late_.empty() && late_.front().due <= Clock::steady()) {
			// Leaves the queue before it is handled, so that whatever the Controller sets off
			// already finds the next letter in front.
			Message message = std::move(late_.front().message);
			late_.pop_front();
			Controller::gI().onMessage(message);
		}
	}

	void onConnectionFail() override { Controller::gI().onConnectionFail(); }
	void onDisconnected() override { Controller::gI().onDisconnected(); }
	void onConnectOK() override { Controller::gI().onConnectOK(); }

	bool isSlow = false, isStill = false;

private:
	struct Letter {
		std::int64_t due;
		Message message;
	};
	std::deque<Letter> late_;
};

int entriesOf(const char* folder)
{
	// Under /proc/self each thread and each open descriptor is one entry. The listing of fd counts
	// the descriptor it has itself opened.
	const std::filesystem::directory_iterator entries(folder);
	return static_cast<int>(std::distance(begin(entries), end(entries)));
}

/** What may not grow, however long the day is. */
void expectBoundedHoldings()
{
#ifdef __SANITIZE_ADDRESS__
	// With the practice world, and up to 40 MB of pictures for the strikes of each class that was seen.
	EXPECT_LT(__sanitizer_get_current_allocated_bytes(), 160'000'000);
#endif
	EXPECT_LT(host::drawingWork.textures, 2'000);
	EXPECT_LT(SmallImage::imgNew.size(), 300);
	EXPECT_LT(entriesOf("/proc/self/task"), 15);
	EXPECT_LT(entriesOf("/proc/self/fd"), 35);
	EXPECT_LT(Effect2::vEffect2.size() + Effect2::vAnimateEffect.size(), 40);
	EXPECT_LT(GameScr::vCharInMap.size() + GameScr::vMob.size() + GameScr::vNpc.size(), 60);
	EXPECT_LT(GameScr::vItemMap.size(), 100);
}

class Day {
public:
	explicit Day(const std::filesystem::path& file) : record_(file), pictures_(file.string() + " pictures")
	{
		lan.takesAnyPicture().entersAs(hero_);
		Session_ME::gI().setHandler(line_);
		bringsPotions();
	}
	// The line is declared after the player and the world and so is destroyed before them. The
	// player has to end and the Controller has to be back while the line still exists, because the
	// session refers to it.
	~Day()
	{
		lan.ends();
		Session_ME::gI().setHandler(Controller::gI());
	}

	void plays(int seconds)
	{
		for (; seconds > 0; seconds--) {
			for (int step = 0; step < aSecond; step++) {
				// Processor time and not time on the wall, so waiting costs nothing. The late
				// messages belong to the step and are measured with it.
				const std::clock_t before = std::clock();
				lan.waits();
				line_.delivers();
				mostWork_ = std::max(mostWork_, std::clock() - before);
			}
			looks();
		}
	}

	/** For its part of the day, whatever happens meanwhile. */
	void lives(int partOfHour)
	{
		// The part is in sixtieths, and the six parts of the suite add up to 60. A 14 with 2
		// minutes gives 28 seconds, and with 60 minutes 840. Incidents use up seconds as well, so
		// left may be negative after one; plays then does nothing and the loop ends.
		const int end = second_ + partOfHour * minutes();
		while (true) {
			const int left = end - second_;
			plays(std::min(left, between(8, 50)));
			if (second_ >= end)
				return;
			somethingHappens();
		}
	}

	void travels(int map)
	{
		constexpr int mostTries = 3, patience = 60;
		Code::runCommand("e");
		// An incident can kill the player or cut the line on the way, so each try ends with
		// comesBack and the next one sets out anew. A player who is already there doesn't travel
		// at all.
		for (int tries = 0; tries < mostTries && TileMap::mapID != map; tries++) {
			Code::goToMap(map);
			plays(1);
			if (between(1, 4) == 1)
				somethingHappens();
			for (int i = 0; i < patience && TileMap::isTravelling; i++)
				plays(1);
			comesBack();
		}
		EXPECT_EQ(TileMap::mapID, map) << when();
	}

	void becomesAnother(const std::string& name, bool hasNewAccount)
	{
		Code::runCommand("e");
		// Off while the player leaves, so that the client doesn't log the old character in again.
		// It is on again below, as wishes() has to find it unchanged.
		MultiClientAutomation::autoReconnect = false;
		leavesTheWorld();
		lan.clicks(hasNewAccount ? "Chơi mới" : "Chơi tiếp").waits(aSecond);
		if (hasNewAccount)
			lan.clicks("Chơi mới").waits(aSecond); // whatever becomes of the guest's
		lan.clicks("Tạo mới").waits(aSecond);
		lan.writes("Tên nhân vật", name).clicks("Tạo mới").waits(aSecond);
		lan.clicks(name).waits(aSecond);
		// From here on comesBack looks for this character.
		hero_ = name;
		MultiClientAutomation::autoReconnect = true;
		bringsPotions();
	}

	void ends()
	{
		constexpr int mostInVain = 7; // a minute begins somewhere in between
		// Minutes are counted by second_ / 60, so second 59 belongs to minute 0 and second 60 to
		// minute 1.
		for (const auto& [minute, requests] : requests_)
			for (const auto& [name, count] : requests) {
				const int most = name == "PLAYER_MOVE" ? 3'000 : 200; // a long way is told in many steps
				EXPECT_LT(count, isMostlyRefused(name) ? mostInVain : most)
					<< name << " again and again in minute " << minute;
			}
		for (const auto& [line, count] : complaints_.take())
			EXPECT_LT(count, 5) << "again and again: " << line;
	}

	PracticeWorld world;
	Player lan{world};

private:
	/** What has come about is not asked for twice. */
	static bool isMostlyRefused(const std::string& name)
	{
		return name == "OPEN_UI_ZONE" || name == "ZONE_CHANGE" || name == "PARTY_INVITE";
	}

	// Both ends are included: for 8 to 50 there are 43 values, and a throw of 100 gives 8 + 100 %
	// 43 = 22. The plain remainder depends on nothing but the generator, whose numbers the
	// standard fixes.
	int between(int least, int most) { return least + static_cast<int>(dice_() % (most - least + 1)); }
	std::string when() const { return text("second ", second_, " of ", hero_, "'s day"); }

	static Char& me() { return *Char::getMyChar(); }
	static bool isPlaying()
	{
		// A dialog over the world doesn't count here; comesBack asks for that separately.
		return Session_ME::isLoggedIn && GameScr::instance && GameCanvas::currentScreen == GameScr::instance;
	}

	void bringsPotions()
	{
		constexpr int potion = 15, largePotion = 19;
		for (const int item : {potion, largePotion})
			world.command(text("give ", item, " 100"));
		OwnChar::isAHP = OwnChar::isAMP = true;
		OwnChar::aHpValue = 50;
	}

	// --- what a second has brought ---

	void looks()
	{
		second_++;
		std::map<std::string, int> requests;
		for (const auto& frame : world.hears()) {
			if (frame.name != "LOGIN") // the world invents another name for each guest
				record_ << frame.text() << "\n";
			last_.push_back(frame.text());
			if (last_.size() > 12)
				last_.pop_front();
			requests[frame.name]++;
			// Counts for the whole minute, which ends() judges; the map above it covers this
			// second only.
			requests_[second_ / 60][frame.name]++;
		}
		for (const auto& [name, count] : requests)
			EXPECT_LT(count, name == "PLAYER_MOVE" || name == "REQUEST_ICON" ? 150 : 12)
				<< name << " floods the world in " << when();
		// Written to a file of its own, because times differ from run to run and would spoil the
		// comparison of the requests. The exchange starts the next second at 0, and 250'000 ticks
		// at a million per second are written as 250.
		pictures_ << std::exchange(mostWork_, 0) * 1000 / CLOCKS_PER_SEC << "\n";
		expectProgress();
		if (second_ % 60 == 0) {
			SCOPED_TRACE(when());
			expectBoundedHoldings();
		}
	}

	/** A task that gets nowhere for a minute, and doesn't say why, stands still or runs in circles. */
	void expectProgress()
	{
		constexpr int longest = 60;
		const auto& quest = me().taskMaint;
		const auto progress =
			std::tuple(me().cEXP, me().ctaskId, quest ? quest->index : -1, quest ? quest->count : -1);
		const bool saysWhyNot = Code::nameOfTask().find("chờ ") != std::string::npos;
		const bool isAtWork = Code::task && !saysWhyNot;
		// The count starts anew with any progress, and also while the player is out of the world,
		// has no task or is told what the task waits for. After progress at second 100 the
		// complaint comes at 160 and only there, since the check is for exactly 60.
		if (!isPlaying() || !isAtWork || progress != progress_) {
			progress_ = progress;
			progressedAt_ = second_;
		}
		EXPECT_NE(second_ - progressedAt_, longest)
			<< Code::nameOfTask() << " gets nowhere on map " << TileMap::mapID << ", quest " << me().ctaskId
			<< " step " << (quest ? quest->index : -1) << ", " << when() << ", after "
			<< testing::PrintToString(last_);
	}

	// --- what happens to players ---

	void somethingHappens()
	{
		// The dice choose an entry by its place, so adding or moving one changes the day that each
		// LONG_DAY_DICE gives.
		static constexpr void (Day::*incidents[])() = {&Day::opensTheAutoMenu,
													   &Day::opensTheMainMenu,
													   &Day::buys,
													   &Day::chats,
													   &Day::steers,
													   &Day::dies,
													   &Day::losesTheLine,
													   &Day::missesAnswers,
													   &Day::hearsNothing,
													   &Day::hearsLate,
													   &Day::isInvited,
													   &Day::hearsOfOthers,
													   &Day::findsMuch};
		(this->*incidents[between(0, std::size(incidents) - 1)])();
		comesBack();
	}

	void opensTheAutoMenu()
	{
		MenuAutoV2::open();
		plays(4);
		lan.presses(host::keyEscape);
	}

	void opensTheMainMenu()
	{
		lan.presses(host::keyF1);
		plays(4);
		lan.presses(host::keyEscape);
	}

	void buys()
	{
		constexpr int grocer = 8, potion = 15;
		world.command("money 1000 1000");
		world.command(text("shop ", grocer));
		plays(1);
		// The item is chosen before the purchase is armed, and only after a second in which the
		// shop can open.
		AutoActivityManager::buyItemId = potion;
		AutoActivityManager::armBuy();
		plays(4);
		lan.presses(host::keyEscape);
	}

	void chats()
	{
		lan.presses('0').types("xin chào").presses(host::keyReturn);
		plays(1);
		lan.presses(host::keyEscape);
	}

	void steers() { lan.holds(between(0, 1) ? host::keyLeft : host::keyRight, 2 * aSecond); }

	void dies()
	{
		world.command("hurt 1000000");
		plays(1);
	}

	void losesTheLine()
	{
		world.command("drop");
		plays(2);
	}

	void missesAnswers()
	{
		static constexpr const char* answers[] = {"OPEN_UI_MENU", "TASK_GET",     "TASK_NEXT", "ME_DIE",
												  "OPEN_UI_SHOP", "ITEM_BAG_ADD", "MAP_INFO",  "NPC_HP"};
		world.command(text("withhold ", answers[between(0, std::size(answers) - 1)]));
		plays(8);
		world.command("withhold off");
		plays(10); // until the client knows
	}

	/** A line that stands loses no word: whatever was said meanwhile comes at once. */
	void hearsNothing()
	{
		line_.isStill = true;
		plays(3);
		line_.isStill = false;
		plays(10);
	}

	void hearsLate()
	{
		line_.isSlow = true;
		plays(15);
		// Messages that are already queued keep their delay, so the last ones still come up to 1.5
		// seconds later.
		line_.isSlow = false;
	}

	/** Nobody answers for a while. */
	void isInvited()
	{
		world.command("send PARTY_INVITE i:5 U:minhtam");
		plays(20);
		if (lan.reads(mResources::NO))
			lan.clicks(mResources::NO);
	}

	void hearsOfOthers()
	{
		for (const char* const words :
			 {"Chúc mừng minhtam đã nâng cấp thành công Thần Kiếm +8", "minhtam: 3/10"})
			world.command(text("send SERVER_ALERT U:\"", words, "\""));
		plays(5);
	}

	/** More than the bag holds; the player sells it later. */
	void findsMuch()
	{
		constexpr int crystal = 0, cells = 30;
		for (int i = 0; i < cells; i++)
			world.command(text("give ", crystal));
		// Longer than the 60 seconds that expectProgress allows, so a task that a full bag stops
		// without a word is noticed.
		plays(90);
		const auto bag = me().items->bag;
		for (const auto& item : bag)
			if (item && item->template_->id == crystal) {
				Service::gI().saleItem(item->indexUI, 1);
				// One sale a second stays far below the 12 equal requests at which looks()
				// complains.
				plays(1);
			}
		plays(1);
	}

	void leavesTheWorld()
	{
		world.command("drop");
		plays(1);
		lan.clicks("OK");
		plays(1);
	}

	/** From wherever that has left the player. */
	void comesBack()
	{
		constexpr int patience = 60;
		for (int tries = 0; tries < patience && (!isPlaying() || GameCanvas::currentDialog); tries++) {
			// One click a second on the first of these that can be read. OK comes first, as it
			// belongs to a box over the rest; then the way into the game, then the character. If
			// none shows, the second just passes.
			for (const std::string& way : {std::string("OK"), std::string("Chơi tiếp"), hero_})
				if (lan.reads(way)) {
					lan.clicks(way);
					break;
				}
			plays(1);
		}
		ASSERT_TRUE(isPlaying()) << "no way back, " << when();
		// With a task running, the return from death is left to that task.
		if (!Code::task && Auto::isDead(me()))
			Service::gI().returnTownFromDead();
	}

	Complaints complaints_;
	SlowLine line_;
	std::mt19937 dice_{static_cast<unsigned>(wanted("LONG_DAY_DICE", 1))}; // the same in each run
	std::string hero_ = "lanhoa";
	int second_ = 0, progressedAt_ = 0;
	std::clock_t mostWork_ = 0; // for a step and its picture, in this second
	std::tuple<std::int64_t, int, int, int> progress_;
	std::map<int, std::map<std::string, int>> requests_; // of each minute
	std::ofstream record_, pictures_;
	std::deque<std::string> last_; // requests
};

/** What the player has chosen for good. */
std::string wishes()
{
	// The blanks keep neighbouring numbers apart: without them 5 and 12 would read the same as 51
	// and 2.
	return text(AdvancedAuto::attackElite, AdvancedAuto::attackLeader, AdvancedAuto::pickMode,
				AdvancedAuto::pkPlayersOnly, GameScr::isFightingByItself, GameScr::revivesForGold,
				OwnChar::isAHP, OwnChar::isAMP, OwnChar::isAFood, ' ', OwnChar::aHpValue, ' ',
				OwnChar::aFoodValue, Auto::Actions::movesOnWhenEmpty, AutoFeatureManager::autoKichYen,
				MultiClientAutomation::autoReconnect);
}

void learns(Day& day)
{
	Code::followQuests("kiem", -1);
	day.lives(14);
}

void trains(Day& day)
{
	constexpr int snail = 1, wolf = 6;
	day.travels(21);
	Code::massacre(snail, -1);
	day.lives(2);
	day.travels(23);
	AdvancedAuto::attackElite = false;
	Code::massacre(wolf, -1);
	day.lives(3);
	// Has to be on again before the part ends, because wishes() includes it and is compared.
	AdvancedAuto::attackElite = true;
	AutoTrainManager::start();
	day.lives(5);
}

void seesTheWorld(Day& day)
{
	day.world.command("quest 16");
	Code::followQuests("kiem", -1);
	day.lives(10);
	day.world.command("quest 38"); // all roads are open
	for (const int map : {10, 48, 38, 1, 72, 65, 22, 20, 26})
		day.travels(map);
}

void isSomebodyElse(Day& day)
{
	day.becomesAnother("minhtu", false);
	Code::followQuests("tieu", -1);
	day.lives(8);
}

void hasAnotherAccount(Day& day)
{
	day.becomesAnother("haiyen", true);
	Code::followQuests("cung", -1);
	day.lives(4);
	day.travels(21);
	FreeMobTreoAuto::toggle();
	day.lives(2);
}

void followsOrders(Day& day)
{
	PrivateDailyAuto::takeControl();
	PrivateDailyAuto::wantRun = true;
	PrivateDailyAuto::queuedSelection = 0b10011;
	PrivateDailyAuto::pendingAction = PrivateDailyAuto::startPlan;
	day.lives(2);
	day.world.command("experience 170000");
	day.world.command("quest 16");
	day.world.command("school 4");
	AutoFeatureManager::autoDaily = true;
	day.lives(4);
	// Ended before the next one begins, so that the last 6 parts belong to autoGlory alone.
	AutoFeatureManager::autoDaily = false;
	AutoFeatureManager::autoGlory = true;
	day.lives(6);
	EXPECT_TRUE(AutoFeatureManager::autoGlory) << "somebody has ended it";
}

/** Tells where two days part, and what led there. */
void expectSameLines(const std::string& first, const std::string& second)
{
	// Given both ends, mismatch also copes with records of different length; only if both are used
	// up are the days the same.
	const auto [at, other] = std::mismatch(first.begin(), first.end(), second.begin(), second.end());
	if (at == first.end() && other == second.end())
		return;
	constexpr std::size_t before = 1'500, after = 500;
	// The clamp keeps from at 0 or above: a difference at 900 shows the first record from its
	// start, one at 5000 from 3500. If the second record merely stops early, its excerpt is empty.
	const std::size_t same = at - first.begin(), from = same - std::min(same, before);
	ADD_FAILURE() << "the first day:\n"
				  << first.substr(from, same - from + after) << "\n\nthe second one goes on:\n"
				  << second.substr(same, after);
}

struct PartOfDay {
	const char* name;
	void (*play)(Day&);

	friend void PrintTo(const PartOfDay& which, std::ostream* out) { *out << which.name; }
};

struct LongDay : testing::TestWithParam<PartOfDay> {};

TEST_P(LongDay, IsTheSameEachTimeAndNothingGrowsFloodsOrHangs)
{
	const Folder folder;
	for (const char* const name : {"first", "second"})
		earlierRun([&] {
			Day day(folder.path / name);
			MultiClientAutomation::autoReconnect = true;
			const std::string before = wishes();
			GetParam().play(day);
			// A part may change such settings on its way but has to leave them as they were;
			// incidents and tasks may not change them either.
			EXPECT_EQ(wishes(), before);
			day.ends();
		});
	// Two records that are nearly empty would be equal too, so the day must have brought
	// something.
	EXPECT_GT(folder.read("first").size(), 10'000);
	expectSameLines(folder.read("first"), folder.read("second"));

	constexpr int most = 1'000; // milliseconds of a processor
	std::istringstream first(folder.read("first pictures")), second(folder.read("second pictures"));
	int work = 0, workAgain = 0;
	// The smaller of the two times counts, so one run slowed by a busy machine does no harm: 1400
	// and 300 pass, 1400 and 1200 don't.
	for (int at = 1; first >> work && second >> workAgain; at++)
		EXPECT_LT(std::min(work, workAgain), most) << "for a picture of second " << at;
}

INSTANTIATE_TEST_SUITE_P(Parts, LongDay,
						 testing::Values(PartOfDay{"Learns", learns}, PartOfDay{"Trains", trains},
										 PartOfDay{"SeesTheWorld", seesTheWorld},
										 PartOfDay{"IsSomebodyElse", isSomebodyElse},
										 PartOfDay{"HasAnotherAccount", hasAnotherAccount},
										 PartOfDay{"FollowsOrders", followsOrders}),
						 [](const auto& info) { return info.param.name; });

} // namespace
} // namespace vestarn

#include <array>
#include <cstdint>
#include <cstdlib>
#include <functional>
#include <iostream>
#include <set>
#include <string>
#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoFeatureManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "chars/OwnChar.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "gamescreen/World.h"
#include "net/Cmd.h"
#include "net/Service.h"
#include "net/Session.h"
#include "panels/PanelLists.h"
#include "practice/ScriptedClient.h"
#include "shell/Main.h"
#include "support/EarlierRun.h"
#include "support/Player.h"
#include "world/TileMap.h"

/**
 * What a night of the auto-play brings. A task is left alone for three minutes beside whatever else acts by
 * itself, and whatever happens: it brings at least half of what it brings alone, or the status says the
 * reason. Always played are the pairs that once cost a whole night; TOGETHER=all plays every one,
 * TOGETHER=cards those with that in their names.
 */
namespace vestarn {
namespace {

using namespace AutoActivityManager;
using namespace AutoFeatureManager;
using namespace MultiClientAutomation;

constexpr int aSecond = 1000 / stepLength, threeMinutes = 180;
constexpr int crystal = 0, potion = 15, mask = 39, meal = 150, turnOfCards = 340;
constexpr int box = 4, grocer = 8;

struct Night {
	Night()
	{
		minh.enterWorld("minhtu");
		lan.takesAnyPicture().entersAs("lanhoa"); // last: a command is about whoever came last
	}

	/** Nobody looks: painting takes most of the time. */
	void passes(int seconds)
	{
		for (int step = 0; step < seconds * aSecond; step++) {
			AutoFeatureManager::autoDungeon = AutoFeatureManager::autoDungeon || wantsDungeons;
			world.turns(stepLength);
			Main::client().step();
			Session_ME::update();
			world.goOn();
			stepsBesideLeader += isBesideLeader();
			stepsInCompany += GameScr::vParty.size() > 1;
			stepsOfQuests += std::exchange(stepOfQuest, nowInQuest()) != nowInQuest();
			stepsOfGrowth += std::exchange(experience, me().cEXP) < me().cEXP;
		}
	}

	template <class Condition>
	void passesUntil(Condition isOver, int mostSeconds)
	{
		for (int second = 0; second < mostSeconds && !isOver(); second++)
			passes(1);
	}

	static bool isBesideLeader()
	{
		constexpr int near = 150;
		const Ref<Char> leader = AdvancedAuto::findFollowTarget();
		return leader && std::abs(leader->cx - me().cx) < near;
	}

	void tells(const std::string& command)
	{
		const std::string answer = world.command(command);
		EXPECT_FALSE(answer.starts_with("error")) << command << ": " << answer;
		passes(1);
	}

	/** Of level 20, and with potions. The quests open the roads. */
	void isGrown(int quest = 16, int school = 1)
	{
		tells("experience 170000");
		tells(text("quest ", quest));
		tells(text("school ", school));
		for (const int kind : {potion, potion + 1})
			tells(text("give ", kind, " 1000"));
		OwnChar::isAHP = OwnChar::isAMP = true;
	}

	/** Minh comes, asks for something, and is told yes. */
	void minhAsks(int message, const std::string& field)
	{
		minhComes();
		minh.send(message, field);
		lan.waits(20);
		lan.clicks("Có");
	}

	void minhComes() { tells(text("go ", TileMap::mapID, ' ', me().cx / TileMap::size, " @1")); }

	static Char& me() { return *Char::getMyChar(); }

	/** Quest, step, and how often that is done. */
	static std::array<int, 3> nowInQuest()
	{
		const auto& quest = me().taskMaint;
		return {me().ctaskId, quest ? quest->index : -1, quest ? quest->count : 0};
	}

	PracticeWorld world;
	ScriptedClient minh{world.port()};
	Player lan{world};
	std::array<int, 3> stepOfQuest{};
	int stepsBesideLeader = 0, stepsInCompany = 0, stepsOfQuests = 0, stepsOfGrowth = 0;
	std::int64_t experience = 0;
	bool wantsDungeons = false; // one after the other: each ends with its reward
};

using Deed = std::function<void(Night&)>;

// --- the tasks ---

int kills(const Night& night) { return night.stepsOfGrowth; }
int blows(const Night& night) { return night.world.count("PLAYER_ATTACK_NPC"); }
int stepsOfQuests(const Night& night) { return night.stepsOfQuests; }
int buffs(const Night& night) { return night.world.count("USE_SKILL_MY_BUFF"); }
int secondsBesideLeader(const Night& night) { return night.stepsBesideLeader / aSecond; }
int secondsInCompany(const Night& night) { return night.stepsInCompany / aSecond; }

Deed onTheHill(void (*begins)(), int quest = 16)
{
	return [=](Night& night) {
		night.isGrown(quest);
		night.tells("go 23 25");
		begins();
	};
}

Deed grown(void (*begins)(), int quest = 16)
{
	return [=](Night& night) {
		night.isGrown(quest);
		begins();
	};
}

void invites(const char* name)
{
	AdvancedAuto::groupName = name;
	AdvancedAuto::autoGroup = true;
}

void supportsMinh(Night& night)
{
	constexpr int healer = 6;
	night.isGrown(16, healer);
	night.minhAsks(Cmd::PARTY_INVITE, U("lanhoa"));
	Code::supportParty(true, true);
}

void dungeons(Night& night)
{
	night.isGrown();
	Code::followQuests("kiem", -1);
	night.wantsDungeons = true;
}

struct Task {
	const char* name;
	int alone; // what it brings
	Deed begins;
	int (*earned)(const Night&) = kills;
	bool returnsToLife = true; // by itself

	friend void PrintTo(const Task& task, std::ostream* out) { *out << task.name; }
};

const Task tasks[] = {
	{"massacre", 140, onTheHill([] { Code::massacre(-1, -1); })},
	{"massacreWithoutRoads", 140, onTheHill([] { Code::massacre(-1, -1); }, 0)},
	{"grinding", 140, onTheHill(FreeMobTreoAuto::toggle), kills, false},
	{"training", 85, grown(AutoTrainManager::start)},
	{"dailyOrders", 26, grown([] { autoDaily = true; })},
	{"beasts", 30, grown([] { autoBeast = true; }), blows}, // they die slowly
	{"glory", 66, grown([] { autoGlory = true; })},
	{"dungeon", 179, dungeons, blows},
	{"quests", 16, grown([] { Code::followQuests("kiem", -1); }, 14), stepsOfQuests},
	{"firstQuests", 35, [](Night&) { Code::followQuests("kiem", -1); }, stepsOfQuests},
	{"support", 18, supportsMinh, buffs},
	// She stands in the village, and joins at once.
	{"following", threeMinutes, grown([] { AdvancedAuto::follow("BéMây"); }), secondsBesideLeader, false},
	{"leading", threeMinutes, [](Night&) { invites("BéMây"); }, secondsInCompany},
};

// --- what else acts by itself ---

void visits(Night&)
{
	constexpr int keeperOfZones = 13;
	AdvancedAutoExtras::npcId = keeperOfZones;
	AdvancedAutoExtras::autoNpc = true;
}

/** The task rests for them; what it brings counts afterwards. */
void cards(Night& night)
{
	constexpr int longestWay = 240;
	night.tells(text("give ", turnOfCards, " 3"));
	toggleFlipCards();
	night.passesUntil([] { return !flipCardsEnabled; }, longestWay);
}

void opening(Night& night)
{
	night.tells(text("give ", meal, " 500"));
	openItemId = meal;
	toggleOpenItems();
}

void purchases(Night& night)
{
	night.tells("money 1000000 1000000");
	night.tells(text("shop ", grocer));
	buyItemId = potion;
	buyMaxPurchases = 100;
	armBuy();
}

void storage(Night& night)
{
	night.tells(text("give ", mask));
	night.tells(text("shop ", box));
	storageItemIds = text(mask);
	storageMode = storesItems;
}

void tradeWithASleeper(Night& night)
{
	night.minhComes();
	night.tells(text("give ", mask));
	tradeTarget = "minhtu";
	tradeItemIds = text(mask);
	armTrade();
	night.passes(1);
	night.minh.send(Cmd::TRADE_INVITE_ACCEPT, i(night.me().charID));
}

void hunters(Night& night)
{
	night.tells("fighter 4 against");
	autoPkNegative = AdvancedAuto::pkPlayersOnly = GameScr::isFightingByItself = true;
}

void inviting(Night&) { invites("haiyen"); } // who never comes

void rest(Night& night)
{
	AdvancedAutoExtras::setScheduleEnabled(true);
	for (const int minutes : {30, 5}) {
		Clock::turn(minutes * 60'000);
		night.passes(1);
	}
}

void dailyWork(Night&) { autoDaily = true; }

// --- what happens ---

void death(Night& night) { night.tells("hurt 100000000"); }

void deathWithCardsWanted(Night& night)
{
	toggleFlipCards();
	death(night);
}

void lostLine(Night& night)
{
	autoReconnect = true;
	night.passes(1);
	night.tells("drop");
	night.passes(20); // it is taken up again
}

/** It stays open, and carries nothing any more: another one does. */
void deadLine(Night& night)
{
	autoReconnect = true;
	night.tells("silent");
	night.passesUntil([] { return !Session_ME::isLoggedIn; }, 240);
	if (!Session_ME::isLoggedIn)
		night.tells("silent off");
	night.passes(20);
}

/** Whom she supports invites her again, and she is asleep. */
void splitParty(Night& night)
{
	lostLine(night);
	night.minh.send(Cmd::PARTY_INVITE, U("lanhoa"));
}

void fullBag(Night& night)
{
	constexpr int cells = 30;
	for (int i = 0; i < cells; i++)
		night.world.command(text("give ", crystal));
}

/** They find no room, and give the character back each time. */
void cardsWithFullBag(Night& night)
{
	night.tells(text("give ", turnOfCards, " 3"));
	fullBag(night);
	toggleFlipCards();
}

void noPotions(Night& night)
{
	for (const auto& item : night.me().items->bag)
		if (item && isOneOf(item->template_->type, {Item::TYPE_HP, Item::TYPE_MP}))
			Service::gI().saleItem(item->indexUI, item->quantity); // what is thrown away is picked up
}

void endOfParty(Night& night) { night.tells("drop @1"); }

void companionLeaves(Night&) { Service::gI().moveMember(1); }

void deathAfterEndOfParty(Night& night)
{
	endOfParty(night);
	death(night);
}

void openTrade(Night& night) { night.minhAsks(Cmd::TRADE_INVITE, i(night.me().charID)); }

void openShop(Night& night)
{
	night.lan.presses(host::keyLeft); // the player's own
	night.tells(text("shop ", grocer));
}

void question(Night& night) { night.tells("send PARTY_INVITE i:5 U:minhtam"); }

void noAnswers(Night& night)
{
	night.tells("late 8000"); // no line loses a word
	night.passes(60);
	night.tells("late 0");
}

void noMonsters(Night& night) { night.tells("withhold NPC_LIVE"); }

/** A task alone, too: its number must hold. */
const struct Meeting {
	const char* name;
	Deed happens;
	const char* reason = nullptr;     // that the status may give instead
	std::set<std::string> always{};   // also without the variable, with these tasks
	std::set<std::string> onlyWith{}; // it means nothing to others
} meetings[] = {
	{"nothing", [](Night&) {}, nullptr, {"dailyOrders", "beasts", "glory"}},
	{"visits", visits, nullptr, {"massacre"}},
	{"cards", cards, nullptr, {"massacreWithoutRoads", "grinding", "training", "following"}},
	{"opening", opening},
	{"purchases", purchases},
	{"storage", storage},
	{"tradeWithASleeper", tradeWithASleeper, nullptr, {"massacre"}},
	{"hunters", hunters},
	{"inviting", inviting},
	{"rest", rest},
	{"dailyWork", dailyWork, nullptr, {"firstQuests"}, {"firstQuests"}}, // later ones rest for it

	{"death", death},
	{"deathWithCardsWanted", deathWithCardsWanted, nullptr, {"massacre"}},
	{"lostLine", lostLine, "chờ nhóm"},
	{"deadLine", deadLine, "chờ nhóm", {"massacre"}},
	{"splitParty", splitParty, nullptr, {"support"}, {"support"}},
	{"fullBag", fullBag, "chờ chỗ trống", {"quests"}},
	{"cardsWithFullBag", cardsWithFullBag, "· chờ chỗ trống", {"massacre"}}, // not that of the cards
	{"noPotions", noPotions, "chờ MP"},
	{"endOfParty", endOfParty, "chờ nhóm", {}, {"support"}},
	{"deathAfterEndOfParty", deathAfterEndOfParty, "chờ nhóm", {"support"}, {"support"}},
	{"companionLeaves", companionLeaves, nullptr, {"leading"}, {"leading"}},
	{"openTrade", openTrade, "chờ bạn"},
	{"openShop", openShop, "chờ bạn"},
	{"question", question},
	{"noAnswers", noAnswers},
	{"noMonsters", noMonsters, "chờ quái"},
};

bool isWanted(const Task& task, const Meeting& meeting)
{
	const char* const wanted = std::getenv("TOGETHER");
	const std::string name = text(task.name, ' ', meeting.name);
	if (!meeting.onlyWith.empty() && !meeting.onlyWith.contains(task.name))
		return false;
	return wanted ? wanted == std::string("all") || name.find(wanted) != std::string::npos
				  : meeting.always.contains(task.name);
}

/** Of somebody who lies dead it may speak of nothing but revival, and only where the player sees to that. */
bool saysWhyNot(const Night& night, const Task& task, const Meeting& meeting)
{
	const char* const revival = task.returnsToLife ? nullptr : "chờ hồi sinh";
	const char* const reason = Auto::isDead(night.me()) ? revival : meeting.reason;
	return reason && Code::nameOfTask().find(reason) != std::string::npos;
}

void meet(const Task& task, const Meeting& meeting)
{
	constexpr int beginning = 10;
	Night night;
	task.begins(night);
	night.passes(beginning);
	meeting.happens(night);
	const int before = task.earned(night);
	int excused = 0;
	for (int second = 0; second < threeMinutes; second++) {
		night.passes(1);
		excused += saysWhyNot(night, task, meeting);
	}
	const int earned = task.earned(night) - before;
	if (std::getenv("TOGETHER"))
		std::cout << task.name << ' ' << meeting.name << ": " << earned << " of " << task.alone
				  << ", excused " << excused << ", map " << TileMap::mapID << ", " << Code::nameOfTask()
				  << std::endl;
	const bool isHalf = 2 * earned * threeMinutes >= task.alone * (threeMinutes - excused); // of the rest
	EXPECT_TRUE(isHalf || 2 * excused >= threeMinutes)
		<< task.name << " and " << meeting.name << ": " << earned << " of " << task.alone << " on map "
		<< TileMap::mapID << ", " << Code::nameOfTask();
}

struct Together : testing::TestWithParam<Task> {};

TEST_P(Together, BringsHalfOfWhatTheTaskBringsAlone)
{
	for (const Meeting& meeting : meetings)
		if (isWanted(GetParam(), meeting))
			earlierRun([&] { meet(GetParam(), meeting); });
}

/** Somebody follows slowly, who would be left behind; the way back from a visit comes before the next step.
 */
TEST(Visits, LeaveNobodyBehind)
{
	Night night;
	night.isGrown(17);
	visits(night);
	Code::followQuests("kiem", -1);
	night.passesUntil([] { return !Code::task->mayRest(); }, 60);
	const int talks = night.world.count("OPEN_UI_MENU");
	night.passesUntil([] { return Code::task->mayRest(); }, threeMinutes);
	EXPECT_EQ(night.world.count("OPEN_UI_MENU"), talks);
	EXPECT_EQ(Night::nowInQuest()[1], 2);
}

INSTANTIATE_TEST_SUITE_P(Night, Together, testing::ValuesIn(tasks),
						 [](const auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace vestarn

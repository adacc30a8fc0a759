/*
 * Checks the quest tables against what a client is shown when it opens somebody's menu. For each
 * quest, and each step that names an npc, the hero is set to that point and sent to the map, and
 * the menu is asked for there. The caption must be the quest or the step, or the npc's own menu
 * must serve the goal. A last test looks only at the shop tables, for goods that fit the
 * workbench.
 */
#include "practice/ScriptedClient.h"
#include "practice/Tables.h"
#include "practice/World.h"

#include <algorithm>
#include <gtest/gtest.h>

/** Clients put a mark over somebody for each quest and each of its steps: that one has something to say. */
namespace {

using namespace practice;

struct Mark {
	int npc, map;
};

/** As a swordsman sees it. */
Mark markOf(int npc, int map)
{
	// ownHead may stand for the npc, the map or both, and each is replaced by itself. The pair
	// fits the school 1 that the fixture sets.
	constexpr Mark own{9, 1};
	return {npc == ownHead ? own.npc : npc, map == ownHead ? own.map : map};
}

bool sells(int panel, int item)
{
	return std::ranges::any_of(shopRows(),
							   [&](const ShopRow& row) { return row.panel == panel && row.item == item; });
}

/** What the own menu of somebody is good for. */
bool serves(const MenuRow& row, const QuestStepRow& step)
{
	constexpr int bench = 10, cards = 38;
	// A goal without a case here, such as TalkTo, is not served by any row, so such a step needs
	// its own name as the caption.
	switch (step.goal) {
	case Meet: return row.action == Chat;
	case Buy: return row.action == OpenPanel && sells(row.panel, step.target);
	case Improve: return row.action == OpenPanel && row.panel == bench;
	case Turn: return row.action == OpenPanel && row.panel == cards;
	case Deliver: return row.action == TaskOrder && row.panel == step.target;
	case Win: return row.action == OpenSanctum;
	default: return false;
	}
}

struct QuestMarks : testing::Test {
	static constexpr int menu = 29, openMenu = 40, questComes = 47, stepDone = 48, questDone = 49;

	QuestMarks()
	{
		world.start();
		lan = std::make_unique<ScriptedClient>(world.port());
		lan->enterWorld("Lan");
		world.command("experience 400000");
		world.command("school 1");
	}

	/** What stands above their own menu; nothing when they are not there. */
	std::string asks(const Mark& mark)
	{
		world.command("go " + std::to_string(mark.map));
		lan->expect(-18);
		lan->send(openMenu, s(mark.npc));
		auto answer = lan->within(500, openMenu);
		// Keeps two cases apart: an answer without fields gives an empty caption, which a serving
		// menu may make good, while no answer gives a word that fails the check.
		return !answer ? "silence" : answer->ended() ? "" : answer->text();
	}

	void choosesFirst(int npc) { lan->send(menu, b(0) + b(npc) + b(0) + b(0)); }

	practice::World world{{.followsRealTime = false, .residents = 0}};
	std::unique_ptr<ScriptedClient> lan;
};

} // namespace

TEST_F(QuestMarks, StandOverWhoeverGivesAQuest)
{
	for (const QuestRow& quest : questRows()) {
		world.command("quest " + std::to_string(quest.id));
		const Mark mark = markOf(quest.giver, quest.map);
		EXPECT_EQ(asks(mark), "Nhiệm vụ: " + std::string(quest.name));
		choosesFirst(mark.npc);
		EXPECT_EQ(lan->expect(questComes).number(2), quest.id);
	}
}

TEST_F(QuestMarks, StandOverWhoeverHasToDoWithAStep)
{
	int quest = -1, number = 0;
	for (const QuestStepRow& step : questStepRows()) {
		// Numbers the steps of a quest from 0, which needs its rows to stand together. Quests 0,
		// 0, 1 give 0, 1, 0: exchange hands back the quest of the row before, and -1 makes the
		// first row a new quest.
		number = std::exchange(quest, step.quest) == step.quest ? number + 1 : 0;
		// Skipped only after the numbering, since a step without an npc still has its place in the
		// quest.
		if (step.npc == nobody)
			continue;
		const auto which = testing::Message() << "quest " << quest << ": " << step.name;
		world.command("quest " + std::to_string(quest) + " " + std::to_string(number));
		const Mark mark = markOf(step.npc, step.map);
		const std::string caption = asks(mark);
		const bool isServed = std::ranges::any_of(
			menuRows(), [&](const MenuRow& row) { return row.npc == mark.npc && serves(row, step); });
		EXPECT_TRUE(caption == step.name || (caption.empty() && isServed)) << which << ": " << caption;
		// Talking ends the step at once, so the answer shows where it stood: of three steps, 0 and
		// 1 bring stepDone and 2 brings questDone.
		if (step.goal == TalkTo) {
			choosesFirst(mark.npc);
			EXPECT_TRUE(
				lan->within(500, number + 1 < std::ranges::count(questStepRows(), quest, &QuestStepRow::quest)
									 ? stepDone
									 : questDone))
				<< which;
		}
	}
}

TEST(QuestGoods, ForTheWorkbenchAreSold)
{
	// Both ends count: goods of level 10 and 12 will do, 9 and 13 will not.
	constexpr int least = 10, most = 12; // for the bench, and for the hero who is sent there
	const auto isSold = [&](std::initializer_list<ItemType> types) {
		return std::ranges::any_of(shopRows(), [&](const ShopRow& row) {
			const ItemRow& goods = *item(row.item);
			return std::ranges::count(types, goods.type) && goods.level >= least && goods.level <= most;
		});
	};
	EXPECT_TRUE(isSold({Weapon}));
	EXPECT_TRUE(isSold({Necklace, Ring, Pendant, Charm}));
	EXPECT_TRUE(isSold({Hat, Shirt, Gloves, Trousers, Shoes}));
}

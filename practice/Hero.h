#pragma once

#include "practice/Tables.h"
#include "practice/Wire.h"

#include <array>
#include <map>
#include <set>

namespace practice {

/** What lies in a cell of a bag or box, or is worn. */
struct Stack {
	int item = -1;
	int quantity = 0;
	int upgrade = 0;
	bool locked = false;

	bool empty() const { return item < 0; }
	const ItemRow& row() const { return *practice::item(item); }
	bool operator==(const Stack&) const = default;
};

/** Wearables and gems carry their upgrade level on the wire. */
bool hasUpgrade(const ItemRow& item);
/** What the item gives of an option, with its upgrades. */
int powerOf(const Stack& stack, int option);

using Cells = std::vector<Stack>;

/** The first cell that takes the item: one with the same stacking kind, else an empty one; -1 when all are
 * full. */
int cellFor(const Cells& cells, const Stack& stack);
/** Joins stacks of one kind and closes the gaps, as the client does by itself when it is told to sort. */
void sortCells(Cells& cells);

/** So many monsters of a kind, on a map where they live. */
struct Order {
	int monster = -1, map = 0;
	int count = 0, goal = 0; ///< goal 0: nothing has been ordered
	int done = 0;            ///< handed in today
};

/** How far the hero is with the daily route. */
struct DailyPlan {
	int selection = 0; ///< groups of activities, a bit each
	bool solo = false, runs = false;
	int leg = 0, killed = 0;
};

/** A character as it is kept between two games. */
struct Hero {
	std::string name;
	int gender = Man, head = 2, classId = 0;
	std::int64_t experience = experienceOfLevel(0);
	int hp = 1, mp = 1;
	int potentialPoints = 5, skillPoints = 0;
	std::array<int, 4> potential{5, 5, 5, 5}; ///< strength, agility, health, chakra
	int xu = 1000, yen = 1000, luong = 20, xuInBox = 0;
	Cells bag = Cells(30), box = Cells(30);
	std::array<Stack, 16> worn;
	std::array<Stack, 5> mounts; ///< the last one is ridden
	std::map<int, int> skills;   ///< skill id to its level
	int map = 22, x = 306, y = 0;
	int quest = 0, step = -1, count = 0; ///< step -1: the quest has not been taken
	std::map<std::string, Bytes> records;
	std::set<std::string> friends;
	std::array<Order, 2> orders; ///< of the day: usual and strong monsters. Like the plan, the day's alone
	DailyPlan plan;

	int level() const { return levelOf(experience); }
	int maxHp() const;
	int maxMp() const;
	int attack() const;
	/** Part of the worn item in a slot, -1 for bare skin. */
	int partOf(ItemType slot) const;
	int wornPower(int option) const;
};

/** Clothes, a sword, something against hunger. */
Hero newHero(std::string name, int gender, int head);

} // namespace practice

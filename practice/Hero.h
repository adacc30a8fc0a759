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

	// What the workbench has made of it.
	int refined = 0;              ///< inner level of equipment
	int option = -1;              ///< in place of its own one
	int gem = -1, gemLevel = 0;   ///< that is set into it
	int experience = 0, cuts = 0; ///< of a gem

	void each(auto& kept)
	{
		kept(item, quantity, upgrade, locked, refined, option, gem, gemLevel, experience, cuts);
		if (!isKnown())
			*this = {};
	}

	/** The tables may have changed since it was kept. */
	bool isKnown() const { return (item < 0 || practice::item(item)) && (gem < 0 || practice::item(gem)); }

	bool empty() const { return item < 0; }
	const ItemRow& row() const { return *practice::item(item); }
	int givenOption() const { return option >= 0 ? option : row().option; }
	bool operator==(const Stack&) const = default;
};

/** Its level stands on the wire wherever the item does; that of a mount only in the whole bag. */
bool isWearableOrGem(const ItemRow& item);
/** Whether the item has options and a level. */
bool hasUpgrade(const ItemRow& item);
/** What the item gives of an option, with its upgrades. */
int powerOf(const Stack& stack, int option);

using Cells = std::vector<Stack>;

/** The first cell that takes the item: one with the same stacking kind, else an empty one; -1 when all are
 * full. */
int cellFor(const Cells& cells, const Stack& stack);
/** Joins stacks of one kind and closes the gaps, as the client does by itself when it is told to sort. */
void sortCells(Cells& cells);

/** What somebody sells through the world. */
struct Offer {
	int id = 0;
	int price = 0;
	Stack stack;
};
constexpr int wornSlots = 16;
/** What everybody sees on somebody: the level of each layer, -1 without it. */
struct Looks {
	int title = -1, beast = -1, bloodline = -1, chakra = -1, aura = -1, seals = -1, kept = -1;
	std::int64_t beastRestsUntil = 0;
	std::array<Stack, 5> gear; ///< of the beast

	void each(auto& kept) { kept(title, beast, bloodline, chakra, aura, seals, this->kept, gear); }
};

/** What a hero has done. The pages tell of it, and honours are earned by it. */
struct Deeds {
	int days = 0;             ///< on which it has played
	std::int64_t lastDay = 0; ///< of these
	int killsToday = 0, killsThisWeek = 0;
	std::int64_t playedMs = 0;
	int kills = 0, leaders = 0;
	std::int64_t blood = 0; ///< the levels of all that it has killed
	int fame = 0;           ///< for quests, orders and glory
	int chests = 0;         ///< earned in the sanctum, and not yet taken
	int staked = 0;         ///< coins in a draw that is not over
	int gold = 0;           ///< that it has spent
	int floors = 0;         ///< of the caves that it has won, and has no reward for yet

	void each(auto& kept)
	{
		kept(days, lastDay, killsToday, killsThisWeek, playedMs, kills, leaders, blood, fame, chests, staked,
			 gold, floors);
	}
};

/** So many monsters of a kind, on a map where they live. */
struct Order {
	int monster = -1, map = 0;
	int weapon = -1;         ///< that must be in hand, for an order of glory
	int count = 0, goal = 0; ///< goal 0: nothing has been ordered
	int done = 0;            ///< handed in today

	void each(auto& kept) { kept(monster, map, weapon, count, goal, done); }
};

/** How far the hero is with the daily route. */
struct DailyPlan {
	int selection = 0; ///< groups of activities, a bit each
	bool solo = false, runs = false;
	int leg = 0, killed = 0;
	std::int64_t day = 0;

	void each(auto& kept) { kept(selection, solo, leg, killed, day); }
};

/** What is left of the last one that the hero has eaten. */
struct Meal {
	std::int64_t msLeft = 0;
	int power = 0;

	void each(auto& kept) { kept(msLeft, power); }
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
	std::array<Stack, 2 * wornSlots> worn; ///< a second set follows the first one
	std::array<Stack, 5> mounts;           ///< the last one is ridden
	std::map<int, int> skills;             ///< skill id to its level
	int map = 22, x = 306, y = 0;
	int quest = 0, step = -1, count = 0; ///< step -1: the quest has not been taken
	std::map<std::string, Bytes> records;
	std::set<std::string> friends;
	std::vector<Offer> offers;
	std::set<std::string> enemies; ///< who have killed the hero
	std::string clan;              ///< empty without one
	int clanRank = 0, crimes = 0;
	Looks looks;
	std::array<Order, 2> orders; ///< of the day: usual and strong monsters
	Order glory;
	DailyPlan plan; ///< the day's alone
	Deeds deeds;
	Meal meal;
	std::array<int, 4> clanSkills{};             ///< levels of what the whole clan has learned
	std::map<std::string, std::string> memories; ///< of the features, each a line of Kept

	/** What has no line of its own in the file. */
	void each(auto& kept) { kept(looks, orders, glory, enemies, clan, clanRank, crimes, deeds, plan, meal); }

	void spendGold(int gold)
	{
		luong -= gold;
		deeds.gold += gold;
	}

	int level() const { return levelOf(experience); }
	int maxHp() const;
	int maxMp() const;
	int attack() const;
	/** Part of the worn item in a slot, -1 for bare skin. */
	int partOf(ItemType slot) const;
	int wornPower(int option) const;
	/** The learned skills, and at level 0 those that the class could learn. */
	std::map<int, int> knownSkills() const;
};

/** Clothes, a sword, something against hunger. */
Hero newHero(std::string name, int gender, int head);

} // namespace practice

#pragma once

#include "practice/Play.h"

/** What stands behind the feature screens. */
namespace practice {

/** Money and things, given for a deed. */
struct Reward {
	int yen = 0, xu = 0, luong = 0;
	int item = -1, quantity = 0;

	void each(auto& kept)
	{
		kept(yen, xu, luong, item, quantity);
		if (item >= 0 && !practice::item(item))
			item = -1;
	}
};

std::string textOf(const Reward& reward);

/** False, and nothing is given, when the bag has no room for it. */
bool give(Realm& realm, Figure& figure, const Reward& reward);

/** A letter waits for the character in its utility centre. */
void post(Realm& realm, const Figure& figure, std::string title, std::string body, const Reward& reward);

/** Seals for the shop of the utility centre, and a ticket for each of its wheels. */
void addSpoils(Realm& realm, const Figure& figure, int seals);

/** By the gold that it has spent. */
int vipLevel(const Hero& hero);
std::string vipName(int level);

int sanctumsLeft(Realm& realm, const Figure& figure);

/** How far a character has come in what the goals are about. */
enum class Measure { Level, Worn, Skills, Friends, Coins, Quests, OrdersToday, KillsToday, KillsThisWeek };
int measureOf(const Hero& hero, Measure measure);

/** The dungeon where each fights alone. */
void showSanctum(Realm& realm, Figure& figure);

std::span<const PlayRow> centreRows();
std::span<const PlayRow> goalRows();
std::span<const PlayRow> workshopRows();
std::span<const PlayRow> collectionRows();
std::span<const PlayRow> dungeonRows();
std::span<const PlayRow> progressRows();

} // namespace practice

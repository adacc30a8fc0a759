#pragma once

#include "practice/Play.h"

/** What stands behind the feature screens. */
namespace practice {

/** Money and things, given for a deed. */
struct Reward {
	int yen = 0, xu = 0, luong = 0;
	int item = -1, quantity = 0;

	void each(auto& kept) { kept(yen, xu, luong, item, quantity); }
};

std::string textOf(const Reward& reward);

/** False, and nothing is given, when the bag has no room for it. */
bool give(Realm& realm, Figure& figure, const Reward& reward);

/** A letter waits for the character in its utility centre. */
void post(Realm& realm, const Figure& figure, std::string title, std::string body, const Reward& reward);

/** For the shop of the utility centre. */
void addSeals(Realm& realm, const Figure& figure, int seals);

/** How far a character has come in what the goals are about. */
enum class Measure { Level, Worn, Skills, Friends, Coins, Quests };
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

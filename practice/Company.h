#pragma once

#include "practice/Hero.h"
#include "practice/Schedule.h"

/** What the world remembers of clans and games of luck, for as long as it runs. */
namespace practice {

/** What a player is asked to type, by the number that comes back with it. */
enum TypedBox { WayToPlayer = 1, ClanName = 7, Stake = 100, RenewDraw, OpenDraw };

enum ClanRank { Member = 0, Elite, Elder, ChiefElder, ClanMaster };

struct Clan {
	struct Person {
		std::string name;
		int points = 0; ///< coins that they have given

		void each(auto& kept) { kept(name, points); }
	};

	std::string name, notice{};
	int level = 1, storageLevel = 0, coins = 100000;
	int points = 100;                    ///< for its skills; grow with what members give
	std::map<std::size_t, int> skills{}; ///< their levels
	std::vector<Person> members{};
	std::vector<Stack> storage{};
	std::string log{};
	Ms eggHatches = 0;

	void each(auto& kept)
	{
		kept(name, notice, level, storageLevel, coins, points, skills, members, storage, log);
	}
};

/** Players stake coins; one of them gets it all. */
struct LuckyDraw {
	Ms ends = 0;
	std::map<std::string, int> stakes{};
	std::string lastWinner = "chưa có";
};

} // namespace practice

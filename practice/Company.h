#pragma once

#include "practice/Hero.h"
#include "practice/Schedule.h"

/** What belongs to more than one player: clans, sales and games of luck. */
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
	int level = 1, storageLevel = 0, coins = 0;
	int points = 0;                      ///< for its skills; grow with what members give
	std::map<std::size_t, int> skills{}; ///< their levels
	std::vector<Person> members{};
	std::vector<Stack> storage{};
	std::string log{};
	std::string founded{};
	Ms eggHatches = 0;

	void each(auto& kept)
	{
		kept(name, notice, level, storageLevel, coins, points, skills, members, storage, log, founded);
	}
};

/** What somebody has paid for a thing of another player. */
struct Sale {
	int item = 0, upgrade = 0, price = 0;
	std::int64_t day = 0;

	void each(auto& kept) { kept(item, upgrade, price, day); }
};

/** Players stake coins; one of them gets it all. */
struct LuckyDraw {
	Ms ends = 0;
	std::map<std::string, int> stakes{};
	std::string lastWinner = "chưa có";
};

} // namespace practice

#pragma once

#include "practice/Hero.h"
#include "practice/Schedule.h"

/** What belongs to more than one player: parties, clans, sales and games of luck. */
namespace practice {

/** What a player is asked to type, by the number that comes back with it. */
enum TypedBox { WayToPlayer = 1, ClanName = 7, Stake = 100, RenewDraw, OpenDraw };

struct Boss {
	std::string_view name;
	int health;
};

/** Bosses that fall one after the other, out of sight: whoever takes part strikes once in a second. */
struct BossFight {
	std::span<const Boss> bosses{};
	std::size_t stage = 0;
	std::int64_t health = 0;
	Ms began = 0, end = 0;
	int number = 0; ///< of the fight, so that nobody strikes for an earlier one

	bool isOn() const { return stage < bosses.size(); }
	void begin(std::span<const Boss> row, Ms now, int seconds)
	{
		*this = {row, 0, row.front().health, now, now + 1000 * Ms{seconds}, number + 1};
	}
	void stop() { bosses = {}; }
	/** True when the boss falls. */
	bool takes(std::int64_t damage)
	{
		health = std::max<std::int64_t>(0, health - damage);
		if (health > 0)
			return false;
		if (++stage < bosses.size())
			health = bosses[stage].health;
		return true;
	}
	int secondsLeft(Ms now) const { return static_cast<int>(std::max<Ms>(0, end - now) / 1000); }
};

struct Party {
	static constexpr std::size_t raidKinds = 2;

	bool locked = false;
	std::vector<int> members{};               ///< the first one leads
	std::array<BossFight, raidKinds> raids{}; ///< they go on when the leader leaves
};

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

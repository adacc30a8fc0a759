#pragma once

#include "practice/Hero.h"

#include <optional>

/** The numbers of the workbench. Clients get them with their data, and foresee by them what will happen. */
namespace practice {

enum class Wearable { Clothes, Adornment, Weapon };
/** None for what can't be upgraded. */
std::optional<Wearable> kindOf(const ItemRow& row);
/** How quests name it. */
constexpr int questTargetOf(Wearable kind) { return 3 - static_cast<int>(kind); }

constexpr int crystalKinds = 12, upgradeLevels = 17;

constexpr int crystalWorth(int crystal) { return 1 << 2 * crystal; }
/** To make that one. */
constexpr int crystalPrice(int crystal) { return 50 << crystal; }

/** From a level to the next one. */
constexpr int crystalsNeeded(Wearable kind, int level)
{
	constexpr int factors[] = {4, 3, 5};
	return factors[static_cast<int>(kind)] * (level + 1) * (level + 1) * (level + 1);
}
constexpr int upgradePrice(Wearable kind, int level)
{
	constexpr int factors[] = {100, 80, 120};
	return factors[static_cast<int>(kind)] * (level + 1) * (level + 1);
}
constexpr int goldForCare(int level) { return 1 + level / 3; }
constexpr int bestChance(int level) { return 100 - 5 * level; }

struct OptionValue {
	int option, value;
};

/** What an item says about itself at the workbench. */
std::vector<OptionValue> craftOptions(const Stack& stack);

} // namespace practice

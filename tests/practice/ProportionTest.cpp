#include "practice/Play.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace practice;

namespace {

/** The best of a kind that a shop has for somebody of the level; nullptr when there is none. */
const ItemRow* bestFor(int level, ItemType type)
{
	const ItemRow* best = nullptr;
	for (const ShopRow& shop : shopRows())
		if (const ItemRow* row = item(shop.item); row->type == type && row->gender != Woman &&
												  row->level <= std::max(1, level) &&
												  (!best || row->power > best->power))
			best = row;
	return best;
}

/** Somebody who does nothing but hunt, and puts every point into the blow. */
Hero hunterOf(int level)
{
	Hero hero = newHero("Lan", Man, 23);
	hero.classId = 1;
	for (int step = 0; step < level; ++step)
		hero.experience += experienceOfLevel(step);
	hero.potential[0] += 5 * level;
	hero.worn[Weapon] = {bestFor(level, Weapon)->id, 1};
	learnSkills(hero);
	return hero;
}

double experienceInASecond(const Hero& hero)
{
	constexpr double way = 3; // from one monster to the next, in seconds
	double damage = 0, best = 0;
	for (const auto& [id, level] : hero.skills)
		if (const SkillRow& row = *skill(id); row.type == Attack)
			damage =
				std::max(damage, hero.attack() * (row.power + 10. * (level - 1)) / 100 * 1000 / row.coolDown);
	for (const MonsterRow& row : monsterRows())
		if (row.rank <= 1 && row.level <= hero.level() + 4)
			best = std::max(best, static_cast<double>(lessonOf(row, hero)) / (row.hp / damage + way));
	return best;
}

} // namespace

TEST(Proportion, LevelFortyTakesSomeDaysOfHunting)
{
	double hours = 0;
	for (int level = 0; level < 40; ++level) {
		const double more =
			static_cast<double>(experienceOfLevel(level)) / experienceInASecond(hunterOf(level)) / 3600;
		EXPECT_LT(more, 4) << "no level is endless: " << level;
		hours += more;
	}
	EXPECT_GT(hours, 8);
	EXPECT_LT(hours, 40);
}

TEST(Proportion, ThereIsSomethingBetterToBuyOnTheWay)
{
	for (const ItemType type : {Weapon, Shirt, Trousers})
		for (int level = 0; level < 40; level += 10)
			EXPECT_GT(bestFor(level + 10, type)->power, bestFor(level, type)->power)
				<< "type " << type << " from level " << level;
}

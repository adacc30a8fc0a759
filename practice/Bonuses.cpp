#include "practice/Bonuses.h"

#include <algorithm>

namespace practice {

int bonusOf(const Hero& hero, Bonus bonus)
{
	return titleBonus(hero.looks.title, bonus) + beastBonus(hero.looks.beast, bonus) +
		   bloodlineBonus(hero.looks.bloodline, bonus) + setBonus(hero, bonus) + sealBonus(hero, bonus) +
		   chakraBonus(hero, bonus) + clanBonus(hero, bonus) + vipBonus(hero, bonus);
}

int raised(int value, int bonus)
{
	return static_cast<int>(std::int64_t{value} * (100 * percent + bonus) / (100 * percent));
}

int felt(const Hero& hero, int damage, int byClass)
{
	constexpr int most = 80 * percent;
	constexpr Bonus elements[] = {Bonus::AgainstFire, Bonus::AgainstIce, Bonus::AgainstWind};
	int shield = bonusOf(hero, Bonus::Shield);
	if (byClass > 0)
		shield += bonusOf(hero, Bonus::AgainstSchools) + bonusOf(hero, elements[(byClass - 1) / 2]);
	return std::max(1, raised(damage, -std::min(shield, most)) - bonusOf(hero, Bonus::Armour));
}

} // namespace practice

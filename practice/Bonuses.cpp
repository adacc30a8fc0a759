/*
 * Sums what each source gives a hero for one bonus and applies such sums to values and blows.
 * Bonuses count in hundredths of a percent, so 10000 is the whole.
 */
#include "practice/Bonuses.h"

#include <algorithm>

namespace practice {

int Gains::of(Bonus bonus) const
{
	switch (bonus) {
	case Bonus::Health: return health;
	case Bonus::Chakra: return chakra;
	case Bonus::Damage: return damage;
	case Bonus::Accuracy: return accuracy * percent;
	case Bonus::Armour: return armour;
	default: return 0;
	}
}

void Gains::write(Out& out) const { out.i(health).i(chakra).i(damage).s(accuracy).s(armour); }

int bonusOf(const Hero& hero, Bonus bonus)
{
	return titleBonus(hero.looks.title, bonus) + beastBonus(hero.looks.beast, bonus) +
		   bloodlineBonus(hero.looks.bloodline, bonus) + setBonus(hero, bonus) + sealBonus(hero, bonus) +
		   chakraBonus(hero, bonus) + clanBonus(hero, bonus) + vipBonus(hero, bonus);
}

int raised(int value, int bonus)
{
	// Multiplies in 64 bits before dividing: 200 raised by 1500 is 200 * 11500 / 10000 = 230.
	return static_cast<int>(std::int64_t{value} * (100 * percent + bonus) / (100 * percent));
}

int felt(const Hero& hero, int damage, int byClass)
{
	constexpr int most = 80 * percent;
	constexpr Bonus elements[] = {Bonus::AgainstFire, Bonus::AgainstIce, Bonus::AgainstWind};
	int shield = bonusOf(hero, Bonus::Shield);
	// Classes 1 and 2 share fire, 3 and 4 ice, 5 and 6 wind.
	if (byClass > 0)
		shield += bonusOf(hero, Bonus::AgainstSchools) + bonusOf(hero, elements[(byClass - 1) / 2]);
	// Armour comes off after the capped shield: 1000 against 9000 and 50 armour leaves 200 - 50 =
	// 150.
	return std::max(1, raised(damage, -std::min(shield, most)) - bonusOf(hero, Bonus::Armour));
}

} // namespace practice

#pragma once

#include "practice/Hero.h"

/** What honours, sets, gems and the clan add to a hero. The pages promise it by the same functions that
 * fights ask. */
namespace practice {

/** Each in hundredths of a percent, but for the armour. */
enum class Bonus {
	Health,
	Chakra,
	Damage,
	Experience,
	Critical,
	CriticalDamage,
	Accuracy,
	Dodge,
	AgainstMonsters,
	AgainstPlayers,
	AgainstFire, ///< weakens the blows of its two schools
	AgainstIce,
	AgainstWind,
	AgainstSchools, ///< of all six
	Shield,         ///< weakens every blow
	Armour,         ///< points that each blow loses
	Recovery        ///< of the health, whenever a monster falls
};

constexpr int percent = 100;

/** What a set of equipment or a seal gives. */
struct Gains {
	int health, chakra, damage; ///< in hundredths of a percent
	int accuracy;               ///< in percent
	int armour;

	int of(Bonus bonus) const;
	void write(Out& out) const;
};

int titleBonus(int level, Bonus bonus);
int beastBonus(int level, Bonus bonus);
int bloodlineBonus(int level, Bonus bonus);
int setBonus(const Hero& hero, Bonus bonus);
int sealBonus(const Hero& hero, Bonus bonus);
int chakraBonus(const Hero& hero, Bonus bonus);
int clanBonus(const Hero& hero, Bonus bonus);
int vipBonus(const Hero& hero, Bonus bonus);

/** All of them together. */
int bonusOf(const Hero& hero, Bonus bonus);
int raised(int value, int bonus);

/** What a blow of so much does to the hero; class 0 for monsters. */
int felt(const Hero& hero, int damage, int byClass = 0);

} // namespace practice

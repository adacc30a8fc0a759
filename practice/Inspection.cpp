/*
 * Answers the wish to look at a player, found by name, with one long message about that hero and a
 * short second one. The values carry no names, so the order and width of the writes are the
 * format, and the helpers must run in the sequence in which inspect() calls them. All data comes
 * from the other figure, while the replies go to the one who asked.
 */
#include "practice/Features.h"

/** What one player may know of another, and of itself. */
namespace practice {

namespace {

/** The points of each kind of equipment: better things bring more. */
void writePoints(Out& out, const Hero& hero)
{
	// The client gets only numbers, so this order tells it which slot each belongs to. An item
	// with upgrade 4 counts 10 * 5 = 50, an empty slot 0.
	constexpr ItemType kinds[] = {Hat,    Shirt,    Gloves, Trousers, Shoes,
								  Weapon, Necklace, Ring,   Pendant,  Charm};
	for (const ItemType kind : kinds)
		out.s(hero.worn[kind].empty() ? 0 : 10 * (1 + hero.worn[kind].upgrade));
}

void writeAdvanced(Out& out, const Hero& hero)
{
	// Bonuses are kept in units of `percent`, and the division turns them into whole percents,
	// dropping fractions.
	const auto inPercent = [&](int bonus) { out.i(bonus / percent); };
	// The first value is the lower end of the damage: an attack of 105 gives 105 - 10 = 95.
	out.l(hero.attack() - hero.attack() / 10).l(hero.attack()).i(0); // as the page before reckons it
	inPercent(100 * percent + bonusOf(hero, Bonus::CriticalDamage));
	for (const Bonus bonus : {Bonus::Accuracy, Bonus::Dodge, Bonus::CriticalDamage, Bonus::Chakra})
		inPercent(bloodlineBonus(hero.looks.bloodline, bonus));
	// Unlike the values around them, these title bonuses go out undivided.
	for (const Bonus bonus : {Bonus::AgainstFire, Bonus::AgainstIce, Bonus::AgainstWind,
							  Bonus::AgainstSchools, Bonus::Recovery, Bonus::Shield})
		out.i(titleBonus(hero.looks.title, bonus));
	for (const Bonus bonus : {Bonus::Health, Bonus::Chakra, Bonus::Experience})
		inPercent(chakraBonus(hero, bonus));
}

} // namespace

void inspect(Realm& realm, Figure& figure, In& in)
{
	const Figure* other = realm.figureNamed(in.U());
	if (!other)
		return notice(realm, figure, "Người này không có mặt.");
	const Hero& hero = *other->hero;
	Out out(code::VIEW_INFO);
	out.i(other->id).U(hero.name).s(hero.head).b(hero.gender).b(hero.classId).b(hero.crimes);
	out.l(hero.hp).l(hero.maxHp()).l(hero.mp).l(hero.maxMp()).b(5);
	for (const Bonus bonus : {Bonus::AgainstFire, Bonus::AgainstIce, Bonus::AgainstWind})
		out.i(bonusOf(hero, bonus) / percent);
	out.l(hero.attack()).l(bonusOf(hero, Bonus::Armour)).i(bonusOf(hero, Bonus::Accuracy) / percent);
	// The critical chance is sent in tenths of a percent, so 12.5 percent becomes 125. Multiplying
	// before dividing keeps that digit.
	out.i(bonusOf(hero, Bonus::Dodge) / percent).i(criticalChance(hero) * 10 / percent).i(0).i(0).i(0);
	out.s(hero.level()).s(0).U(hero.clan);
	// The rank is only there after a non-empty clan name, so everything behind it moves by one
	// value.
	if (!hero.clan.empty())
		out.b(hero.clanRank);
	out.s(hero.deeds.fame);
	writePoints(out, hero);
	constexpr int usual = 0, strong = 1;
	out.b(hero.orders[usual].done).b(ordersLeft(realm, *other->hero, strong).left);
	out.b(sanctumsLeft(realm, *other)).b(0).b(0);
	writeWorn(out, hero);
	writeSecondSet(out, hero);
	writeAdvanced(out, hero);
	realm.tell(figure, std::move(out));
	realm.tell(figure, Out(code::VIEW_INFO1).i(0).b(0).b(0));
}

} // namespace practice

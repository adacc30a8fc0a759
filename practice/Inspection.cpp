#include "practice/Play.h"

/** What one player may know of another, and of itself. */
namespace practice {

namespace {

constexpr int critical = 5;

/** The points of each kind of equipment: better things bring more. */
void writePoints(Out& out, const Hero& hero)
{
	constexpr ItemType kinds[] = {Hat,    Shirt,    Gloves, Trousers, Shoes,
								  Weapon, Necklace, Ring,   Pendant,  Charm};
	for (const ItemType kind : kinds)
		out.s(hero.worn[kind].empty() ? 0 : 10 * (1 + hero.worn[kind].upgrade));
}

void writeAdvanced(Out& out, const Hero& hero)
{
	constexpr int moreDamage = 100, shares = 15;
	out.l(hero.attack() * 9 / 10).l(hero.attack()).i(0).i(moreDamage);
	for (int share = 2; share < shares; ++share)
		out.i(0);
}

} // namespace

void inspect(Realm& realm, Figure& figure, In& in)
{
	const Figure* other = realm.figureNamed(in.U());
	if (!other)
		return notice(realm, figure, "Người này không có mặt.");
	const Hero& hero = *other->hero;
	Out out(code::VIEW_INFO);
	out.i(other->id).U(hero.name).s(hero.head).b(hero.gender).b(hero.classId).b(0);
	out.l(hero.hp).l(hero.maxHp()).l(hero.mp).l(hero.maxMp()).b(5).i(0).i(0).i(0);
	out.l(hero.attack()).l(0).i(0).i(hero.potential[1]).i(critical + hero.potential[1] / 5).i(0).i(0).i(0);
	out.s(hero.level()).s(0).U("").s(0);
	writePoints(out, hero);
	for (int counter = 0; counter < 5; ++counter)
		out.b(0);
	writeWorn(out, hero);
	writeSecondSet(out, hero);
	writeAdvanced(out, hero);
	realm.tell(figure, std::move(out));
	realm.tell(figure, Out(code::VIEW_INFO1).i(0).b(0).b(0));
}

} // namespace practice

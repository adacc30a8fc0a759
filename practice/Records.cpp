/*
 * Lays out what messages say about characters: bags, worn things, a figure as others see it, and a
 * client's own character. The two large records are put together from the small writers, so a
 * change to the clan or fashion part reaches both. The order of the calls is the format itself,
 * since fields go out without names.
 */
#include "practice/Play.h"

/** The records that several messages share. */
namespace practice {

void writeNoFashion(Out& out)
{
	for (int layer = 0; layer < 10; ++layer)
		out.s(-1);
}

void writeCells(Out& out, const Cells& cells, bool (*hasLevel)(const ItemRow&))
{
	out.b(static_cast<int>(cells.size()));
	for (const Stack& stack : cells) {
		out.s(stack.item);
		// An empty cell ends with its item number; the row is looked up for filled cells alone.
		if (stack.empty())
			continue;
		out.z(stack.locked);
		if (hasLevel(stack.row()))
			out.b(stack.upgrade);
		out.z(false).s(stack.quantity);
	}
}

namespace {

void writeSet(Out& out, std::span<const Stack> worn)
{
	for (const Stack& stack : worn) {
		out.s(stack.item);
		if (!stack.empty())
			out.b(stack.upgrade).b(0);
	}
}

void writeClan(Out& out, const Hero& hero)
{
	out.U(hero.clan);
	// The rank follows a clan's name; without a clan, the empty name ends this part.
	if (!hero.clan.empty())
		out.b(hero.clanRank);
}

} // namespace

void writeWorn(Out& out, const Hero& hero) { writeSet(out, std::span(hero.worn).first(wornSlots)); }
void writeSecondSet(Out& out, const Hero& hero) { writeSet(out, std::span(hero.worn).last(wornSlots)); }

void writeOther(Out& out, const Figure& figure)
{
	const Hero& hero = *figure.hero;
	writeClan(out, hero);
	out.z(false).b(figure.pkMode).b(hero.classId).b(hero.gender).s(hero.head).U(hero.name);
	// Health goes ahead of its maximum here, while ownCharacter() sends the maximum first.
	out.l(hero.hp).l(hero.maxHp()).s(hero.level());
	out.s(hero.partOf(Weapon)).s(hero.partOf(Shirt)).s(hero.partOf(Trousers)).b(-1);
	out.s(figure.x).s(figure.y).s(0).s(0).b(0).z(true).z(false);
	out.s(hero.partOf(Mask)).s(-1).s(-1).s(-1);
	writeNoFashion(out);
}

Out ownCharacter(const Figure& figure)
{
	const Hero& hero = *figure.hero;
	Out out(code::ME_LOAD_ALL);
	writeClan(out.i(figure.id), hero);
	out.b(hero.quest).b(hero.gender).s(hero.head).b(5).U(hero.name).b(hero.crimes).b(figure.pkMode);
	out.l(hero.maxHp())
		.l(hero.hp)
		.l(hero.maxMp())
		.l(hero.mp)
		.l(hero.experience)
		.l(0)
		.s(0)
		.s(0)
		.b(hero.classId);
	out.i(hero.potentialPoints);
	for (const int points : hero.potential)
		out.i(points);
	const auto known = hero.knownSkills();
	out.i(hero.skillPoints).b(static_cast<int>(known.size()));
	// Skill and level share one number: skill 3 at level 2 goes out as 3 * 20 + 2 = 62.
	for (const auto& [id, level] : known)
		out.s(skillLevelId(id, level));
	out.i(hero.xu).i(hero.yen).i(hero.luong);
	writeCells(out, hero.bag);
	writeWorn(out, hero);
	out.z(true).z(false).s(-1).s(-1).s(-1).s(-1);
	writeNoFashion(out);
	writeSecondSet(out, hero);
	return out;
}

} // namespace practice

/*
 * Works out a hero's strength and keeps bags in order. powerOf() rates one stack for one option,
 * wornPower() adds up the first worn set, and maxHp(), maxMp() and attack() combine that with
 * level, potential and percentage bonuses. None of these results is stored, so they follow each
 * change of equipment or level at once.
 */
#include "practice/Hero.h"

#include "practice/Bonuses.h"

#include <algorithm>
#include <span>

namespace practice {

namespace {

enum Option { MoreHp = 6, MoreMp = 7, MoreAttack = 8 };

int passivePercent(const Hero& hero)
{
	int percent = 0;
	// Each skill is rounded down by itself: power 7 at level 3 adds 21 / 5 = 4.
	for (const auto& [id, level] : hero.skills)
		if (skill(id)->type == Passive)
			percent += skill(id)->power * level / 5;
	return percent;
}

} // namespace

bool isWearableOrGem(const ItemRow& item) { return item.type < HpPotion || item.type == Gem; }

bool hasUpgrade(const ItemRow& item) { return isWearableOrGem(item) || (item.type >= 29 && item.type <= 33); }

int powerOf(const Stack& stack, int option)
{
	if (stack.empty())
		return 0;
	// The gem is rated by the same rule. The recursion ends there, as this temporary stack has no
	// gem of its own.
	const int fromGem = stack.gem >= 0 ? powerOf({stack.gem, 1, stack.gemLevel}, option) : 0;
	const int own = stack.givenOption() == option ? stack.row().power : 0;
	// Each upgrade or inner level adds a tenth: power 50 with upgrade 3 and refined 2 gives 50 *
	// 15 / 10 = 75.
	return own * (10 + stack.upgrade + stack.refined) / 10 + fromGem;
}

int cellFor(const Cells& cells, const Stack& stack)
{
	// Locked and unlocked pieces of the same item must not mix, or the lock of one part would be
	// lost.
	const auto joins = [&](const Stack& cell) {
		return cell.item == stack.item && cell.locked == stack.locked;
	};
	auto cell = cells.end();
	if (stack.row().stacks)
		cell = std::ranges::find_if(cells, joins);
	if (cell == cells.end())
		cell = std::ranges::find_if(cells, &Stack::empty);
	return cell == cells.end() ? -1 : static_cast<int>(cell - cells.begin());
}

void sortCells(Cells& cells)
{
	Cells sorted;
	for (const Stack& stack : cells) {
		if (stack.empty())
			continue;
		// `sorted` holds no empty cells yet, so cellFor() can only find a stack to join, and -1
		// means to append.
		const int cell = stack.row().stacks ? cellFor(sorted, stack) : -1;
		if (cell >= 0)
			sorted[static_cast<std::size_t>(cell)].quantity += stack.quantity;
		else
			sorted.push_back(stack);
	}
	sorted.resize(cells.size());
	cells = std::move(sorted);
}

int Hero::wornPower(int option) const
{
	int power = 0;
	for (const Stack& stack : std::span(worn).first(wornSlots)) // the second set only waits
		power += powerOf(stack, option);
	return power;
}

int Hero::maxHp() const
{
	// With level 10, 20 points in health and 100 from equipment, this is 150 + 500 + 200 + 100 =
	// 950 before percentages.
	const int own = 150 + level() * 50 + potential[2] * 10 + wornPower(MoreHp);
	return raised(own, passivePercent(*this) * percent + bonusOf(*this, Bonus::Health));
}

int Hero::maxMp() const
{
	return raised(80 + level() * 20 + potential[3] * 8 + wornPower(MoreMp), bonusOf(*this, Bonus::Chakra));
}

int Hero::attack() const
{
	return raised(8 + level() * 4 + potential[0] * 2 + wornPower(MoreAttack), bonusOf(*this, Bonus::Damage));
}

int Hero::partOf(ItemType slot) const
{
	const Stack& stack = worn[slot];
	return stack.empty() ? -1 : stack.row().part;
}

std::map<int, int> Hero::knownSkills() const
{
	std::map<int, int> known = skills;
	// emplace() leaves existing entries alone, so learned skills keep their level.
	for (const SkillRow& row : skillRows())
		if (row.classId == classId)
			known.emplace(row.id, 0);
	return known;
}

Hero newHero(std::string name, int gender, int head)
{
	Hero hero;
	hero.name = std::move(name);
	hero.gender = gender;
	hero.head = head;
	const bool man = gender == Man;
	for (const int id : {194, man ? 13 : 152, man ? 14 : 153})
		hero.worn[item(id)->type] = {id, 1, 0, true};
	hero.worn[wornSlots + Hat] = {32, 1, 0, true};
	hero.bag[0] = {15, 20, 0, true};
	hero.bag[1] = {16, 20, 0, true};
	hero.bag[2] = {23, 5, 0, true};
	hero.bag[3] = {32, 1, 0, true};
	hero.skills = {{0, 1}, {38, 1}};
	// Comes last, since the limits depend on the clothes and skills set above.
	hero.hp = hero.maxHp();
	hero.mp = hero.maxMp();
	return hero;
}

} // namespace practice

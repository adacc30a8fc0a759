/*
 * Fills the world with characters that it moves by itself. Table rows become heroes, these appear
 * as figures without a session, and a repeating action on the realm's schedule then lets them
 * talk, stand, stroll or rise again.
 */
#include "practice/Play.h"

#include <algorithm>

namespace practice {

namespace {

constexpr Ms thinks = 2500;
constexpr int longestWalk = 130;

} // namespace

Hero heroOf(const ResidentRow& row)
{
	Hero hero = newHero(std::string(row.name), row.gender, row.head);
	hero.classId = row.classId;
	// Adds the cost of the levels below the wanted one: for level 2 that is 100 + 160 = 260, which
	// levelOf() turns back into 2.
	for (int level = 0; level < row.level; ++level)
		hero.experience += experienceOfLevel(level);
	// The item's type is its slot in worn. A negative id leaves the slot alone; others must be in
	// the item table.
	for (const int id : {row.weapon, row.shirt, row.trousers, row.pet})
		if (id >= 0)
			hero.worn[item(id)->type] = {id, 1};
	hero.hp = hero.maxHp();
	stockStand(hero);
	return hero;
}

namespace {

void stroll(Realm& realm, Figure& figure, const ResidentRow& row)
{
	const int x = figure.x + realm.roll(-longestWalk, longestWalk);
	figure.x = std::clamp(x, row.from * Ground::cell, row.to * Ground::cell);
	constexpr int jump = 3 * Ground::cell; // else who comes to a bridge from below goes on under it
	figure.y = figure.place->ground->floorBelow(figure.x, figure.y - jump);
	realm.tellAll(*figure.place, Out(code::PLAYER_MOVE).i(figure.id).s(figure.x).s(figure.y));
}

void live(Realm& realm, Figure& figure, const ResidentRow& row)
{
	constexpr int talksPercent = 5, standsPercent = 30;
	if (figure.dead()) {
		figure.hero->hp = figure.hero->maxHp();
		return enter(realm, figure, *figure.place, figure.x, figure.y);
	}
	// 1 to 5 talks, 6 to 30 stands still, 31 to 100 walks.
	const int mood = realm.roll(1, 100);
	if (mood <= talksPercent) {
		const auto texts = sayings();
		const auto text = texts[static_cast<std::size_t>(realm.roll(0, static_cast<int>(texts.size()) - 1))];
		realm.tellAll(*figure.place, Out(code::CHAT_MAP).i(figure.id).U(text));
	} else if (mood > standsPercent) {
		stroll(realm, figure, row);
	}
}

} // namespace

void wakeResidents(Realm& realm, int count)
{
	for (const ResidentRow& row : residentRows().first(
			 std::min<std::size_t>(residentRows().size(), static_cast<std::size_t>(count)))) {
		// The realm owns the hero through a pointer, so its address holds while the list grows.
		Hero& hero = *realm.residents.emplace_back(std::make_unique<Hero>(heroOf(row)));
		hero.name = freeName(realm, hero.name);
		Figure& figure = realm.appear(hero, nullptr);
		enter(realm, figure, *realm.place(row.map, 0), (row.from + row.to) / 2 * Ground::cell, 0);
		// The action repeats without end and holds references, so the figure must stay in the
		// world as long as the schedule runs.
		realm.schedule.every(thinks, [&realm, &figure, &row] { live(realm, figure, row); });
	}
	if (count > 0)
		wakeFighters(realm);
}

} // namespace practice

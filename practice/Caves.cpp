#include "practice/Features.h"

#include <algorithm>

/** Caves end: who clears the last floor is led out, and has a reward at the smith's. */
namespace practice {

namespace {

const CaveRow* caveOf(const Place& place) { return rowOf(caveRows(), place.map->id); }

bool isCleared(const Place& place)
{
	return std::ranges::all_of(place.beasts, [](const Beast& beast) { return beast.hp <= 0; });
}

void renew(Place& place)
{
	for (Beast& beast : place.beasts)
		beast.hp = beast.row->hp;
	place.fighters.clear();
}

/** Those of the party who heal or have just come belong to it, too. */
void joinCompany(Place& place)
{
	std::set<int> parties;
	for (const Figure* figure : place.figures)
		if (figure->party && place.fighters.contains(figure->hero->name))
			parties.insert(figure->party);
	for (const Figure* figure : place.figures)
		if (parties.contains(figure->party))
			place.fighters.insert(figure->hero->name);
}

/** Who is away wakes up where everybody begins. */
void returnToStart(Hero& hero)
{
	const Hero newcomer;
	hero.map = newcomer.map;
	hero.x = newcomer.x;
	hero.y = newcomer.y;
}

/** Also those whom death or a lost line has taken away before the end. */
void win(Realm& realm, Place& place, const CaveRow& cave)
{
	joinCompany(place);
	for (const std::string& name : place.fighters) {
		Hero* hero = heroNamed(realm, name);
		if (!hero)
			continue; // one of the world's own fighters, who has left
		hero->deeds.floors += cave.floors;
		if (const Figure* figure = realm.figureNamed(name))
			remindOfCaves(realm, *figure);
		else if (hero->map == place.map->id)
			returnToStart(*hero);
	}
	realm.save();
}

void leadOut(Realm& realm, Place& place)
{
	constexpr int village = 22;
	for (Figure* figure : std::vector(place.figures))
		goTo(realm, *figure, village);
	renew(place);
}

} // namespace

void fightInCave(const Figure& figure)
{
	if (caveOf(*figure.place))
		figure.place->fighters.insert(figure.hero->name);
}

bool fallsInCave(Realm& realm, Place& place)
{
	constexpr int secondsToPickUp = 10;
	const CaveRow* cave = caveOf(place);
	if (!cave || !isCleared(place))
		return cave;
	win(realm, place, *cave);
	realm.tellAll(place, Out(code::MAP_TIME).i(secondsToPickUp));
	realm.schedule.in(1000 * secondsToPickUp, [&realm, &place] { leadOut(realm, place); });
	return true;
}

/** Whoever has died or lost the line before the end may come back and go on. */
void leaveCave(Realm& realm, Hero& hero, Place& place)
{
	constexpr Ms patience = 2 * 60'000;
	if (!caveOf(place))
		return;
	if (isCleared(place))
		returnToStart(hero);
	if (!place.figures.empty())
		return;
	place.leftAt = realm.schedule.now();
	realm.schedule.in(patience, [&realm, &place] {
		if (place.figures.empty() && realm.schedule.now() - place.leftAt >= patience)
			renew(place);
	});
}

void rewardForCaves(Realm& realm, Figure& figure, int npc)
{
	constexpr int envelope = 242, coins = 100;
	int& floors = figure.hero->deeds.floors;
	const Reward reward{.xu = coins * floors, .item = envelope, .quantity = floors};
	if (floors == 0)
		say(realm, figure, npc, "Dọn sạch tầng cuối của một hang đi, rồi ta thưởng.");
	else if (!give(realm, figure, reward))
		remindOfCaves(realm, figure);
	else {
		floors = 0;
		say(realm, figure, npc, "Hang sạch rồi à? Của con đây: " + textOf(reward) + ".");
	}
}

void remindOfCaves(Realm& realm, const Figure& figure)
{
	if (figure.hero->deeds.floors > 0)
		notice(realm, figure, "Hang động đã sạch: thợ rèn Bảo giữ phần thưởng cho bạn.");
}

} // namespace practice

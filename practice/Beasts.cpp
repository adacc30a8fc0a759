/*
 * Drives the beasts of a place through callbacks of the schedule. populate() fills place.beasts
 * from the tables and, where a kind attacks unasked, starts a regular look around. An angry beast
 * has the id of its target in angryAt, and beastStrikesBack() schedules itself again after each
 * turn until the beast is dead or the target out of reach. The callbacks hold the place by
 * reference and the beast by index, so the place must outlive them and its beasts must keep their
 * order.
 */
#include "practice/Play.h"

#include <algorithm>

/** How beasts fight: each kind with its own reach, pace and tricks, as data/tempers.inc has them. */
namespace practice {

namespace {

const TemperRow& temperOf(const Beast& beast)
{
	// Serves the kinds without a row of their own. It is static because a reference to it is
	// returned.
	static constexpr TemperRow usual{-1, 160, 0, 2000, -1, -1, 0};
	const auto row = std::ranges::find(temperRows(), beast.row->id, &TemperRow::monster);
	return row == temperRows().end() ? usual : *row;
}

int distance(const Beast& beast, const Figure& figure)
{
	// The larger of both offsets counts, so the reach is a square: 30 across and 50 up make 50.
	return std::max(std::abs(figure.x - beast.x), std::abs(figure.y - beast.y));
}

bool isPrey(const Place& place, const Beast& beast, const Figure* figure, int reach)
{
	return figure && figure->place == &place && !figure->dead() && distance(beast, *figure) <= reach;
}

/** What stays of a blow begins when the client has shown it. */
void leaveState(Realm& realm, const TemperRow& temper, int id, int damage)
{
	constexpr Ms lasts = 5000;
	if (temper.state < 0 || realm.roll(1, 100) > temper.percent)
		return;
	// The figure may have left before the blow arrives, so its id is kept and looked up then, not
	// a pointer.
	realm.schedule.in(blowArrives, [&realm, id, damage, state = temper.state] {
		if (Figure* struck = realm.figure(id); struck && !struck->dead())
			putState(realm, *struck, state, lasts, std::max(1, damage / 4));
	});
}

void strike(Realm& realm, Place& place, std::size_t index, Figure& target)
{
	constexpr int missPercent = 8, worstPercent = 60;
	const Beast& beast = place.beasts[index];
	const TemperRow& temper = temperOf(beast);
	// A dodge share of 10 makes 18 misses in 100, and one of 70 is cut to 60, so that nobody
	// becomes untouchable by dodging.
	const bool isMissed = realm.roll(1, 100) <=
						  std::min(worstPercent, missPercent + bonusOf(*target.hero, Bonus::Dodge) / percent);
	const int damage = isMissed ? 0 : felt(*target.hero, beast.row->damage * realm.roll(80, 120) / 100);
	constexpr int fromTables = 0, onTheMap = 1; // where a client finds the effect
	// Rolled once for both packets, so that the target and the onlookers see the same effect.
	const bool isSpecial = beast.row->boss && realm.roll(1, 3) == 1;
	const auto withManner = [&](Out& out) -> Out& {
		return isSpecial ? out.s(spikes).b(0).b(onTheMap) : out.s(temper.effect).b(0).b(fromTables);
	};
	Out own(code::NPC_ATTACK_ME), others(code::NPC_ATTACK_PLAYER);
	own.b(static_cast<int>(index)).l(damage).l(0);
	// The onlookers are told the health that remains, the target the damage. hurt() comes later,
	// so the remainder is worked out here. A miss is sent as well, with damage 0.
	others.b(static_cast<int>(index))
		.i(target.id)
		.l(std::max(0, target.hero->hp - damage))
		.l(target.hero->mp);
	realm.tell(target, withManner(own));
	realm.tellAll(place, withManner(others), &target);
	if (isMissed)
		return;
	hurt(realm, target, damage);
	leaveState(realm, temper, target.id, damage);
}

void provoke(Realm& realm, Place& place, std::size_t index, const Figure& by)
{
	place.beasts[index].angryAt = by.id;
	realm.schedule.in(blowArrives, [&realm, &place, index] { beastStrikesBack(realm, place, index); });
}

void lookAround(Realm& realm, Place& place)
{
	for (std::size_t index = 0; index < place.beasts.size(); ++index) {
		const Beast& beast = place.beasts[index];
		// A beast with a target already has its chain of callbacks; a second one would make it
		// strike twice as often.
		if (beast.hp <= 0 || beast.angryAt || temperOf(beast).wary == 0)
			continue;
		// The first figure of the list within range is taken, which need not be the nearest.
		const auto prey = std::ranges::find_if(place.figures, [&](const Figure* figure) {
			return isPrey(place, beast, figure, temperOf(beast).wary);
		});
		if (prey != place.figures.end())
			provoke(realm, place, index, **prey);
	}
}

} // namespace

void beastStrikesBack(Realm& realm, Place& place, std::size_t index)
{
	Beast& beast = place.beasts[index];
	const TemperRow& temper = temperOf(beast);
	Figure* target = realm.figure(beast.angryAt);
	// The target may have left, died or changed place since the last turn. Clearing angryAt ends
	// the chain and lets lookAround() choose anew.
	if (beast.hp <= 0 || !isPrey(place, beast, target, temper.reach)) {
		beast.angryAt = 0;
		return;
	}
	// A held beast misses its turn but keeps its target, and goes on once the time is over.
	if (realm.schedule.now() >= beast.heldUntil)
		strike(realm, place, index, *target);
	realm.schedule.in(temper.pause, [&realm, &place, index] { beastStrikesBack(realm, place, index); });
}

void touchWithElement(Realm& realm, const Figure& figure, std::size_t index)
{
	constexpr int percent = 20;
	constexpr Ms lasts = 3000;
	constexpr Code elements[] = {code::NPC_IS_FIRE, code::NPC_IS_ICE,
								 code::NPC_IS_WIND}; // of two classes each
	const int classId = figure.hero->classId;
	Place& place = *figure.place;
	Beast& beast = place.beasts[index];
	if (classId == 0 || beast.heldUntil > realm.schedule.now() || realm.roll(1, 100) > percent)
		return;
	// Classes 1 and 2 bring fire, 3 and 4 ice, 5 and 6 wind; the index is good for these six only.
	// Fire doesn't hold the beast.
	const Code element = elements[(classId - 1) / 2];
	if (element != code::NPC_IS_FIRE)
		beast.heldUntil = realm.schedule.now() + lasts;
	realm.tellAll(place, Out(element).b(static_cast<int>(index)).z(true));
	realm.schedule.in(lasts, [&realm, &place, index, element] {
		if (place.beasts[index].hp > 0)
			realm.tellAll(place, Out(element).b(static_cast<int>(index)).z(false));
	});
}

void populate(Realm& realm, Place& place)
{
	constexpr int flyingHeight = 40;
	constexpr Ms looksAround = 1000;
	constexpr int elite = 1;
	// True means that the one elite is already placed or not wanted. Of 5 zones only zone 4 starts
	// with false, and a map with a single zone has none.
	bool hasElite =
		place.zone == 0 || place.zone < place.map->zones - 1; // only the last zone has room for one
	for (const PlaceRow& row : placeRows()) {
		if (row.map != place.map->id || row.kind != Monster)
			continue;
		const MonsterRow* kind = monster(row.id);
		const int y = place.ground->floorBelow(row) - (kind->move == Flies ? flyingHeight : 0);
		// The exchange stands last, so a beast that can't be an elite doesn't use up the place.
		// The first suitable one gets it and the rest find true.
		const bool isElite = kind->rank == 0 && kind->damage > 0 && !std::exchange(hasElite, true);
		place.beasts.push_back(
			{kind, place.ground->middleOf(row), y, kind->hp, isElite ? elite : kind->rank});
	}
	if (std::ranges::any_of(place.beasts, [](const Beast& beast) { return temperOf(beast).wary > 0; }))
		realm.schedule.every(looksAround, [&realm, &place] { lookAround(realm, place); });
}

} // namespace practice

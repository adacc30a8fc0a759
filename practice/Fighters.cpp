/*
 * Moves the computer-led hunters, who decide on a timer and act through the same message handlers
 * as players. wakeFighters() brings them up where somebody is watching, and callFighter() fetches
 * one to a player's side or against him. From then on live() runs at each beat and takes the first
 * thing that applies: drinking, reviving, fighting a foe, hunting, or strolling at home. Walking
 * is the exception to the messages: comesNear() moves the figure itself and tells the place.
 */
#include "practice/Play.h"

#include <algorithm>

/** Players who hunt. They live by the rules of all others: whatever they do is a message of a client. */
namespace practice {

namespace {

// Milliseconds between two decisions of a hunter, and between two looks for places to wake them
// in.
constexpr Ms thinks = 700;
constexpr int sight = 300, revival = 49;

// Packs the message as if it had just arrived and gives it to the first handler with its code. A
// code found in neither table does nothing.
void act(Realm& realm, Figure& figure, const Out& message)
{
	In in(message.payload());
	for (const auto& rows : {fightRows(), belongingRows()})
		if (const auto row = std::ranges::find(rows, message.code(), &PlayRow::code); row != rows.end())
			return row->handle(realm, figure, in);
}

Hero fighterOf(const ResidentRow& row)
{
	Hero hero = heroOf(row);
	learnSkills(hero);
	// drinks() uses cell 0 for health and cell 1 for mana, so the two must stay in this order.
	hero.bag[0].quantity = hero.bag[1].quantity = 30000;
	hero.hp = hero.maxHp();
	hero.mp = hero.maxMp();
	return hero;
}

bool isWatched(const Place& place)
{
	return std::ranges::any_of(place.figures, [](const Figure* figure) { return figure->session; });
}

int distance(const Figure& one, int x) { return std::abs(one.x - x); }

/** Up a step or down; ledges are for those who jump. */
int groundAhead(const Ground& ground, const Figure& figure)
{
	constexpr int deepest = 4 * Ground::cell;
	// Looks for a floor from one, two, then three cells above the feet, and takes the first that
	// lies at most four cells below them. If there is none, the height stays as it is.
	for (int steps = 1; steps <= 3; ++steps)
		if (const int floor = ground.floorBelow(figure.x, figure.y - steps * Ground::cell);
			floor - figure.y <= deepest)
			return floor;
	return figure.y;
}

/** True once it stands so near that it can act. */
bool comesNear(Realm& realm, Figure& figure, int x, int reach)
{
	constexpr int stride = 70;
	// Depending on the id, a hunter stops 10, 22 or 34 short; abs() keeps the remainder from
	// turning negative.
	const int besides = 10 + std::abs(figure.id) % 3 * 12; // not all in one place
	const int way = x - figure.x;
	if (std::abs(way) <= reach)
		return true;
	// From 200 away it walks the full 70. From 60 away, with a reach of 40 and 22 to keep, it
	// walks 38. Even then the answer is false, and it acts at the next beat.
	const int step = std::min(stride, std::abs(way) - std::min(reach, besides));
	figure.x += way > 0 ? step : -step;
	figure.y = groundAhead(*figure.place->ground, figure);
	realm.tellAll(*figure.place, Out(code::PLAYER_MOVE).i(figure.id).s(figure.x).s(figure.y));
	return false;
}

/** The strongest for which the chakra lasts, and not always that one. */
const SkillRow& takeSkill(Realm& realm, Figure& figure)
{
	const SkillRow* chosen = skill(0);
	for (const auto& [id, level] : figure.hero->skills) {
		const SkillRow& row = *skill(id);
		// Each skill that fits is taken two times out of three, and a later one replaces an
		// earlier one. If none is taken, skill 0 remains.
		if (row.type == Attack && row.mana + level <= figure.hero->mp && isRested(realm, figure, row) &&
			realm.roll(0, 2) > 0)
			chosen = &row;
	}
	act(realm, figure, Out(code::SKILL_SELECT).s(chosen->id));
	return *chosen;
}

bool drinks(Realm& realm, Figure& figure)
{
	const Hero& hero = *figure.hero;
	// Health comes first: mana is drunk only when health is at half or more and mana is below a
	// quarter.
	const bool isWeak = hero.hp < hero.maxHp() / 2;
	if (!isWeak && hero.mp >= hero.maxMp() / 4)
		return false;
	act(realm, figure, Out(code::ITEM_USE).b(isWeak ? 0 : 1));
	return true;
}

bool revivesSomebody(Realm& realm, Figure& figure)
{
	if (!figure.hero->skills.contains(revival))
		return false;
	const auto& all = figure.place->figures;
	const auto fallen = std::ranges::find_if(all, [&](const Figure* other) {
		return other != &figure && other->dead() && distance(figure, other->x) <= sight;
	});
	if (fallen == all.end())
		return false;
	if (comesNear(realm, figure, (*fallen)->x, skill(revival)->reach)) {
		act(realm, figure, Out(code::SKILL_SELECT).s(revival));
		act(realm, figure, Out(code::BUFF_LIVE).i((*fallen)->id));
	}
	// Also true while still on the way, so that the hunter doesn't turn to a beast before it
	// arrives.
	return true;
}

bool fightsFoe(Realm& realm, Figure& figure)
{
	constexpr int forgivesPercent = 5;
	const Figure* foe = realm.figure(figure.foe);
	// Only a hunter in mode 0 may forgive, with 5 chances in 100 at each beat; one called against
	// somebody keeps on until the foe is dead or gone.
	const bool isForgiven = figure.pkMode == 0 && realm.roll(1, 100) <= forgivesPercent;
	if (!foe || foe->place != figure.place || foe->dead() || isForgiven) {
		figure.foe = 0;
		if (figure.pkMode != 0)
			act(realm, figure, Out(code::CHANGE_TYPE_PK).b(0));
		return false;
	}
	if (comesNear(realm, figure, foe->x, takeSkill(realm, figure).reach))
		act(realm, figure, Out(code::PLAYER_ATTACK_PLAYER).i(foe->id));
	return true;
}

bool hunts(Realm& realm, Figure& figure)
{
	const auto& beasts = figure.place->beasts;
	const auto isPrey = [&](const Beast& beast) {
		constexpr int tooHigh = 100;
		return beast.hp > 0 && beast.row->damage > 0 && std::abs(beast.y - figure.y) < tooHigh;
	};
	const Beast* nearest = nullptr;
	for (const Beast& beast : beasts)
		if (isPrey(beast) && distance(figure, beast.x) <= sight &&
			(!nearest || distance(figure, beast.x) < distance(figure, nearest->x)))
			nearest = &beast;
	if (!nearest)
		return false;
	if (!comesNear(realm, figure, nearest->x, takeSkill(realm, figure).reach))
		return true;
	constexpr int around = 100;
	Out blow(code::PLAYER_ATTACK_NPC);
	// The nearest goes first because attack() cuts the list down to the skill's targets from the
	// front.
	blow.b(static_cast<int>(nearest - beasts.data()));
	for (const Beast& beast : beasts)
		if (&beast != nearest && isPrey(beast) && std::abs(beast.x - nearest->x) <= around)
			blow.b(static_cast<int>(&beast - beasts.data()));
	act(realm, figure, blow);
	return true;
}

void live(Realm& realm, Figure& figure, const ResidentRow& row)
{
	constexpr int risesPercent = 8;
	if (!isWatched(*figure.place))
		return;
	if (figure.dead()) {
		// reviveHere() takes one luong, so it is filled up each time. At 8 percent a beat, rising
		// takes about nine seconds on average.
		figure.hero->luong = 1; // what it costs
		if (realm.roll(1, 100) <= risesPercent)
			act(realm, figure, Out(code::ME_LIVE));
		return;
	}
	// The order is the order of importance, and the first that answers true uses up the beat.
	if (drinks(realm, figure) || revivesSomebody(realm, figure) || fightsFoe(realm, figure) ||
		hunts(realm, figure))
		return;
	if (figure.place->map->id == row.map)
		comesNear(realm, figure, realm.roll(row.from, row.to) * Ground::cell, Ground::cell);
}

const ResidentRow& fighterOfClass(int classId)
{
	return *std::ranges::find(fighterRows(), classId, &ResidentRow::classId);
}

Figure& wake(Realm& realm, const ResidentRow& row, bool isShadow = false)
{
	const std::string name = fighterName(realm, row.classId, isShadow);
	// Makes it harmless to call this at every beat: a hunter who is already there is handed back,
	// not made twice.
	if (Figure* there = realm.figureNamed(name))
		return *there;
	// The realm owns the hero through a pointer, so its address holds when more residents are
	// added.
	Hero& hero = *realm.residents.emplace_back(std::make_unique<Hero>(fighterOf(row)));
	hero.name = name;
	Figure& figure = realm.appear(hero, nullptr, isShadow);
	enter(realm, figure, *realm.place(row.map, 0), (row.from + row.to) / 2 * Ground::cell, 0);
	// The timer keeps references to figure and row, so both must last as long as it runs.
	realm.schedule.every(thinks, [&realm, &figure, &row] { live(realm, figure, row); });
	return figure;
}

} // namespace

std::string freeName(const Realm& realm, std::string name)
{
	// A taken name grows by one 2 at a time: X, X2, X22.
	while (realm.accounts.findHero(name))
		name += "2";
	return name;
}

std::string fighterName(const Realm& realm, int classId, bool isShadow)
{
	return freeName(realm, (isShadow ? "Bóng" : "") + std::string(fighterOfClass(classId).name));
}

void wakeFighters(Realm& realm)
{
	realm.schedule.every(thinks, [&realm] {
		for (const ResidentRow& row : fighterRows())
			if (isWatched(*realm.place(row.map, 0)))
				wake(realm, row);
	});
}

Figure& callFighter(Realm& realm, Figure& to, int classId, bool isAgainst, bool isShadow)
{
	constexpr int besides = 60, anybody = 3;
	Figure& fighter = wake(realm, fighterOfClass(classId), isShadow);
	enter(realm, fighter, *to.place, to.x - besides, to.y - Ground::cell);
	if (isAgainst) {
		// With the foe set and mode 3 on, fightsFoe() goes for this player from the next beat on,
		// outside villages where mayFight() allows it.
		fighter.foe = to.id;
		act(realm, fighter, Out(code::CHANGE_TYPE_PK).b(anybody));
	}
	return fighter;
}

} // namespace practice

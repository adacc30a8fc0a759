/*
 * Runs the fights of a place, from the client's message to the blow, the death, the drop and the
 * way back to life. An attack checks the chosen skill, takes mana and rest time through paysFor(),
 * tells the others, and hands the blows to land(), which strikes at once or after the swing. Each
 * blow then goes through hitBeast() or hitPlayer(), which check their target anew since things may
 * have changed. Timers find figures, beasts and fallen things again by id or index, and they rely
 * on the realm and its places to outlive them. fightRows() offers the handlers by message code.
 */
#include "practice/Play.h"

#include <algorithm>

namespace practice {

namespace {

// Milliseconds until the timer of letFall() takes a thing off the ground.
constexpr Ms thingLies = 60000;

/** The strong ones keep away for longer. */
Ms returnsAfter(const MonsterRow& row)
{
	constexpr int elite = 1;
	constexpr Ms usual = 10000, elites = 30000, leaders = 180000;
	// Rank 0 is back after 10 seconds, rank 1 after 30, and anything higher after three minutes.
	return row.rank > elite ? leaders : row.rank == elite ? elites : usual;
}

const SkillRow& chosenSkill(const Figure& figure) { return *skill(figure.skill); }

/** The client learns what it has left each time: it doesn't count all of its strikes. */
bool paysFor(Realm& realm, Figure& figure, const SkillRow& used)
{
	const auto learned = figure.hero->skills.find(used.id);
	// The dead, the untaught and the unrested are refused before the client is told anything about
	// mana.
	if (figure.dead() || learned == figure.hero->skills.end() || !isRested(realm, figure, used))
		return false;
	const int mana = manaFor(used, learned->second);
	const bool isEnough = figure.hero->mp >= mana;
	if (isEnough) {
		figure.hero->mp -= mana;
		Ms& ready = figure.ready[used.id];
		// Rest is added to the later of now and the old time, so blows that come in a bunch pile
		// up their debt. With a cool-down of 1000, strikes at 5000, 5100 and 5200 move ready to
		// 5900, 6800 and 7700; one at 5300 is refused by isRested(), as 7700 lies more than 2000
		// ahead.
		ready = std::max(ready, realm.schedule.now()) + used.coolDown * 9 / 10;
	}
	if (mana > 0)
		realm.tell(figure, Out(code::ME_LOAD_MP).l(figure.hero->mp));
	return isEnough;
}

/** Clients strike at what they see, and the world hears a little late where both are. */
bool reaches(const Figure& figure, const SkillRow& used, int x, int y, int strays = 0)
{
	constexpr int late = 250;
	// The skill's reach counts sideways only. With a reach of 40 and no straying, a target may be
	// 290 away along the ground but 250 up or down.
	return std::abs(figure.x - x) <= used.reach + strays + late && std::abs(figure.y - y) <= strays + late;
}

bool isArmed(const Figure& figure) { return !figure.hero->worn[Weapon].empty(); }

struct Blow {
	int damage;
	bool critical;
};

// Rolls one blow of the chosen skill against nobody in particular: dodging and the target's
// defence are left to hitPlayer(). The skill must have been learned, as at() throws otherwise;
// paysFor() has seen to that before a blow gets here.
Blow strike(Realm& realm, const Figure& figure, Bonus against)
{
	const Hero& hero = *figure.hero;
	const SkillRow& used = chosenSkill(figure);
	// Each level after the first adds ten points: power 100 at level 3 with a strongerPercent of
	// 20 makes a share of 140, so an attack of 200 counts as 280 before bonuses and luck.
	const int share = used.power + (hero.skills.at(used.id) - 1) * 10 + figure.strongerPercent;
	const bool critical = realm.roll(1, 100 * percent) <= criticalChance(hero);
	const int damage =
		raised(hero.attack() * share / 100, bonusOf(hero, against)) * realm.roll(90, 110) / 100;
	const int twice = critical ? 100 * percent + bonusOf(hero, Bonus::CriticalDamage) : 0;
	// Small numbers can round down to nothing, so a blow is lifted to at least 1; only a dodge
	// later makes it 0.
	return {std::max(1, raised(damage, twice)), critical};
}

/** Who has a bloodline may be quicker. */
bool isDodged(Realm& realm, const Hero& by, const Hero& target)
{
	return realm.roll(1, 100 * percent) <= bonusOf(target, Bonus::Dodge) - bonusOf(by, Bonus::Accuracy);
}

/** What a beast leaves behind: its own thing now and then, often some money. */
Stack dropOf(Realm& realm, const Figure& killer, const MonsterRow& row)
{
	constexpr int moneyPercent = 60;
	// The sign is tested first because a negative drop stands for no thing and must not be looked
	// up. Quest things fall only for a killer who needs them.
	const bool hasThing =
		row.drop >= 0 && (item(row.drop)->type != QuestThing || isWantedForQuest(killer, row.drop));
	if (hasThing && realm.roll(1, 100) <= row.dropPercent)
		return {row.drop, 1, 0, false};
	// Reached only when the beast's own thing did not fall, so a death leaves one stack at most. A
	// beast of level 10 leaves 50 to 120.
	if (row.damage > 0 && realm.roll(1, 100) <= moneyPercent)
		return {17, realm.roll(row.level * 5, row.level * 12), 0, false};
	return {};
}

const Fallen& letFall(Realm& realm, Place& place, const Stack& stack, int x, int y)
{
	constexpr std::size_t mostThings = 100;
	// New things go to the back, so the front is the oldest. Its timer still runs, but then finds
	// no such id and sends no second removal.
	if (place.fallen.size() >= mostThings) {
		realm.tellAll(place, Out(code::ITEMMAP_REMOVE).s(place.fallen.front().id));
		place.fallen.erase(place.fallen.begin());
	}
	const int id = realm.newThing();
	// The timer remembers the id and not a position, since positions shift whenever something else
	// is picked up or removed.
	realm.schedule.in(thingLies, [&realm, &place, id] {
		if (std::erase_if(place.fallen, [&](const Fallen& thing) { return thing.id == id; }))
			realm.tellAll(place, Out(code::ITEMMAP_REMOVE).s(id));
	});
	// The reference points into place.fallen, so callers must be done with it before that list
	// changes again.
	return place.fallen.emplace_back(Fallen{id, stack, x, place.ground->floorBelow(x, y - Ground::cell)});
}

/** It has strayed from its place, and died within reach of the killer. */
int whereItDied(const Place& place, const Beast& beast, const Figure& killer)
{
	const int reach = chosenSkill(killer).reach;
	// A killer at 500 with a reach of 40 pulls the spot of a beast at 600 to 540. If the floor
	// there is at another height than under the beast, the beast's own spot is kept, so the thing
	// doesn't land on another ledge.
	const int x = std::clamp(beast.x, killer.x - reach, killer.x + reach);
	const auto floorAt = [&](int column) { return place.ground->floorBelow(column, beast.y - Ground::cell); };
	return floorAt(x) == floorAt(beast.x) ? x : beast.x;
}

void countKill(Realm& realm, Figure& killer, const MonsterRow& row)
{
	constexpr int elite = 1;
	Hero& hero = *killer.hero;
	realm.beginDay(hero);
	++hero.deeds.kills;
	++hero.deeds.killsToday;
	++hero.deeds.killsThisWeek;
	// The comparison adds 1 for ranks above elite and 0 for the others.
	hero.deeds.leaders += row.rank > elite;
	hero.deeds.blood += row.level;
	if (const int recovery = bonusOf(hero, Bonus::Recovery); recovery > 0 && !killer.dead()) {
		// raised() gives the whole maximum plus the recovery, so the maximum is taken off again to
		// leave just the gain, which can't lift health above the maximum.
		hero.hp = std::min(hero.maxHp(), raised(hero.maxHp(), recovery) - hero.maxHp() + hero.hp);
		sendHealth(realm, killer);
	}
}

void beastDies(Realm& realm, Figure& killer, std::size_t index, Blow blow)
{
	Place& place = *killer.place;
	Beast& beast = place.beasts[index];
	// Zero health is what marks a beast as dead: hitBeast() passes over it until the timer below
	// fills it up again.
	beast.hp = 0;
	beast.angryAt = 0;

	Out death(code::NPC_DIE);
	death.b(static_cast<int>(index)).l(blow.damage).z(blow.critical);
	// The drop is laid down before the death is told, because the message carries its id and
	// resting place. Without a drop it simply ends after the critical flag.
	if (const Stack drop = dropOf(realm, killer, *beast.row); !drop.empty()) {
		const Fallen& thing = letFall(realm, place, drop, whereItDied(place, beast, killer), beast.y);
		death.s(thing.id).s(drop.item).s(thing.x).s(thing.y);
	}
	if (beast.rank > 0)
		realm.tellAll(place, Out(code::OAN_HON).b(static_cast<int>(index)).i(killer.id));
	realm.tellAll(place, death);
	countKill(realm, killer, *beast.row);
	gainExperience(realm, killer, lessonOf(*beast.row, *killer.hero));
	questProgress(realm, killer, Kill, beast.row->id);
	orderProgress(realm, killer, beast);
	routeProgress(killer, beast.row->id);
	// When the cave takes charge of the fallen beast, no timer to bring it back is set.
	if (fallsInCave(realm, place))
		return;
	realm.schedule.in(returnsAfter(*beast.row), [&realm, &place, index] {
		Beast& back = place.beasts[index];
		back.hp = back.row->hp;
		realm.tellAll(place, Out(code::NPC_LIVE).b(static_cast<int>(index)).b(1).b(back.rank).l(back.hp));
	});
}

void hitBeast(Realm& realm, Figure& figure, std::size_t index)
{
	Place& place = *figure.place;
	// The index comes from the client, so it is checked before use. A beast that died between the
	// swing and the blow is skipped here as well.
	if (index >= place.beasts.size() || place.beasts[index].hp <= 0)
		return;
	Beast& beast = place.beasts[index];
	if (!reaches(figure, chosenSkill(figure), beast.x, beast.y, beast.row->range))
		return;
	fightInCave(figure);
	const Blow blow = strike(realm, figure, Bonus::AgainstMonsters);
	beast.hp -= blow.damage;
	if (beast.hp <= 0)
		return beastDies(realm, figure, index, blow);
	realm.tellAll(place,
				  Out(code::NPC_HP).b(static_cast<int>(index)).l(beast.hp).l(blow.damage).z(blow.critical));
	beastHelps(realm, figure, static_cast<int>(index));
	// A beast that is already angry gets no second timer, so many blows in a row do not each earn
	// their own strike back.
	if (beast.row->damage > 0 && !beast.angryAt) {
		beast.angryAt = figure.id;
		realm.schedule.in(blowArrives, [&realm, &place, index] { beastStrikesBack(realm, place, index); });
	}
	touchWithElement(realm, figure, index);
}

/** Clients strike when their swing has landed. Those whom the world moves swing when others are told. */
void land(Realm& realm, const Figure& by, std::function<void(Figure&)> blow)
{
	constexpr Ms swing = 280, flight = 120;
	constexpr int armsLength = 100;
	const Ms delay = by.session ? 0 : swing + (chosenSkill(by).reach > armsLength ? flight : 0);
	// The striker is looked up again by id when the blow lands. If it has gone, died or changed
	// place meanwhile, the blow is lost, though mana and rest are already spent.
	const auto strike = [&realm, id = by.id, place = by.place, blow = std::move(blow)] {
		if (Figure* figure = realm.figure(id); figure && figure->place == place && !figure->dead())
			blow(*figure);
	};
	if (delay == 0)
		strike();
	else
		realm.schedule.in(delay, strike);
}

void attack(Realm& realm, Figure& figure, std::span<const std::uint8_t> beasts)
{
	const SkillRow& used = chosenSkill(figure);
	// paysFor() stands last because it takes mana and starts the rest; a strike refused for
	// another reason must cost nothing.
	if (beasts.empty() || used.type != Attack || !isArmed(figure) || !paysFor(realm, figure, used))
		return;
	// The front of the list is kept, so whoever sends it should put the main target first.
	beasts = beasts.first(std::min(beasts.size(), static_cast<std::size_t>(used.targets)));
	realm.tellAll(*figure.place, Out(code::PLAYER_ATTACK_NPC).i(figure.id).b(used.id).raw(beasts), &figure);
	// The indexes are copied, as the span belongs to the caller and a delayed blow runs after the
	// caller has returned.
	land(realm, figure, [&realm, struck = Bytes(beasts.begin(), beasts.end())](Figure& by) {
		for (const std::uint8_t index : struck)
			hitBeast(realm, by, index);
	});
}

void attackBeasts(Realm& realm, Figure& figure, In& in)
{
	// Here every byte left is the index of a beast, with no count in front.
	Bytes beasts(in.left());
	std::ranges::generate(beasts, [&] { return in.ub(); });
	attack(realm, figure, beasts);
}

/** Beasts and players at once: only the beasts feel it here. */
void attackBoth(Realm& realm, Figure& figure, In& in)
{
	// This message starts with the number of beasts; what follows their indexes is left unread.
	Bytes beasts(in.ub());
	std::ranges::generate(beasts, [&] { return in.ub(); });
	attack(realm, figure, beasts);
}

// A duel overrides village and party. Otherwise it takes a pursuit on either side, mode 3 on
// either side or mode 1 on both, and then a place that is no village and two who don't share a
// party.
bool mayFight(const Figure& one, const Figure& other)
{
	constexpr int group = 1, anybody = 3;
	if (one.duelWith == other.id)
		return true;
	const bool wanted = one.pursues == other.id || other.pursues == one.id || one.pkMode == anybody ||
						other.pkMode == anybody || (one.pkMode == group && other.pkMode == group);
	return wanted && one.place->map->kind != Village && (!one.party || one.party != other.party);
}

void hitPlayer(Realm& realm, Figure& figure, Figure& target)
{
	Blow blow = strike(realm, figure, Bonus::AgainstPlayers);
	// A dodged blow stays in play as 0, so the others still see the swing, while nothing is taken
	// from the target.
	blow.damage = isDodged(realm, *figure.hero, *target.hero)
					  ? 0
					  : felt(*target.hero, blow.damage, figure.hero->classId);
	if (endsDuel(realm, figure, target, blow.damage))
		return;
	// The remaining health is worked out ahead, because the blow is told before hurt() takes it
	// off and perhaps reports a death. A critical blow travels as a negative number: 120 goes out
	// as -120.
	const int left = std::max(0, target.hero->hp - blow.damage);
	realm.tellAll(*figure.place, Out(code::HAVE_ATTACK_PLAYER)
									 .i(target.id)
									 .l(left)
									 .l(blow.critical ? -blow.damage : blow.damage)
									 .l(target.hero->mp)
									 .l(0));
	if (blow.damage > 0)
		hurt(realm, target, blow.damage);
	if (target.dead()) {
		rememberKiller(realm, figure, target);
		routeProgress(figure, target.hero->classId, true);
	}
}

void attackPlayers(Realm& realm, Figure& figure, In& in)
{
	const SkillRow& used = chosenSkill(figure);
	std::vector<Figure*> targets;
	// Ids that don't fit are read and dropped without using up one of the skill's targets.
	while (in.left() > 0 && static_cast<int>(targets.size()) < used.targets)
		if (Figure* other = realm.figure(in.i()); other && other->place == figure.place && !other->dead() &&
												  mayFight(figure, *other) &&
												  reaches(figure, used, other->x, other->y))
			targets.push_back(other);
	if (targets.empty() || used.type != Attack || !isArmed(figure) || !paysFor(realm, figure, used))
		return;

	Out shown(code::PLAYER_ATTACK_PLAYER);
	shown.i(figure.id).b(used.id);
	for (Figure* target : targets) {
		shown.i(target->id);
		// Noted when the swing begins, even if the blow is dodged later; fightsFoe() makes a
		// hunter turn on whoever stands here.
		target->foe = figure.id;
	}
	realm.tellAll(*figure.place, shown, &figure);
	// Ids are kept instead of pointers, since a target may leave before a delayed blow lands. That
	// is also why place, life and mayFight() are asked again below.
	std::vector<int> struck;
	std::ranges::transform(targets, std::back_inserter(struck), &Figure::id);
	land(realm, figure, [&realm, struck](Figure& by) {
		for (const int id : struck)
			if (Figure* target = realm.figure(id);
				target && target->place == by.place && !target->dead() && mayFight(by, *target))
				hitPlayer(realm, by, *target);
	});
}

void selectSkill(Realm&, Figure& figure, In& in)
{
	// An unknown skill is ignored and the old choice stays.
	if (const int id = in.s(); figure.hero->skills.contains(id))
		figure.skill = id;
}

void useOnMyself(Realm& realm, Figure& figure, In&)
{
	constexpr Ms lasts = 30000;
	constexpr int healing = 29;
	const SkillRow& used = chosenSkill(figure);
	if (used.type != Buff || !paysFor(realm, figure, used))
		return;
	// Power 20 at level 3 makes 40, which heals 40 percent of the maximum or adds 40 points to the
	// share in strike().
	const int power = used.power + (figure.hero->skills.at(used.id) - 1) * 10;
	if (used.id == healing) {
		figure.hero->hp =
			std::min(figure.hero->maxHp(), figure.hero->hp + figure.hero->maxHp() * power / 100);
		return sendHealth(realm, figure);
	}
	constexpr int strongerState = 5;
	figure.strongerPercent = power;
	putState(realm, figure, strongerState, lasts, power);
}

/** Back on its feet where it fell. */
void rise(Realm& realm, Figure& figure)
{
	figure.hero->hp = figure.hero->maxHp();
	figure.hero->mp = figure.hero->maxMp();
	realm.tell(figure, Out(code::ME_LIVE));
	realm.tellAll(*figure.place,
				  Out(code::PLAYER_LOAD_LIVE)
					  .i(figure.id)
					  .l(figure.hero->hp)
					  .l(figure.hero->maxHp())
					  .s(figure.x)
					  .s(figure.y),
				  &figure);
}

void reviveHere(Realm& realm, Figure& figure, In&)
{
	if (!figure.dead())
		return;
	if (figure.hero->luong < 1)
		return dialog(realm, figure, "Bạn không đủ lượng.");
	figure.hero->spendGold(1);
	rise(realm, figure);
	sendMoney(realm, figure);
}

/** Who sinks, or falls out of the map, dies without a word from here. */
bool hasSunk(const Figure& figure)
{
	const Ground& ground = *figure.place->ground;
	return ground.floorBelow(figure.x, figure.y) >= ground.height() * Ground::cell;
}

void reviveAtHome(Realm& realm, Figure& figure, In&)
{
	// A sunk figure may still have health here, so it is set to 0 to let it pass as dead. Somebody
	// alive on firm ground gets no free way home.
	if (hasSunk(figure))
		figure.hero->hp = 0;
	if (figure.dead())
		goHome(realm, figure);
}

void reviveOther(Realm& realm, Figure& figure, In& in)
{
	Figure* other = realm.figure(in.i());
	const SkillRow& used = chosenSkill(figure);
	// Payment comes last again, so a wrong target or skill costs no mana.
	if (other && other->dead() && other->place == figure.place && used.type == Revive &&
		reaches(figure, used, other->x, other->y) && paysFor(realm, figure, used))
		rise(realm, *other);
}

void changePkMode(Realm& realm, Figure& figure, In& in)
{
	const int mode = in.b();
	if (mode != 0 && mode != 1 && mode != 3)
		return;
	figure.pkMode = mode;
	realm.tellAll(*figure.place, Out(code::UPDATE_TYPE_PK).i(figure.id).b(mode));
}

void pickUp(Realm& realm, Figure& figure, In& in)
{
	auto& fallen = figure.place->fallen;
	const int id = in.s();
	const auto thing = std::ranges::find(fallen, id, &Fallen::id);
	if (thing == fallen.end() || figure.dead())
		return;
	// Copied because erase() below ends the life of the thing that the iterator points to.
	const Stack stack = thing->stack;
	const bool money = stack.row().type == Money;
	// Room is checked while the thing still lies there; once erased, it could not be put back
	// under the same id. Money needs no cell.
	if (!money && cellFor(figure.hero->bag, stack) < 0)
		return notice(realm, figure, "Hành trang đã đầy.");
	fallen.erase(thing);

	Out mine(code::ITEMMAP_MYPICK);
	mine.s(id);
	if (money) {
		mine.s(stack.quantity);
		figure.hero->yen += stack.quantity;
	}
	realm.tell(figure, std::move(mine));
	realm.tellAll(*figure.place, Out(code::ITEMMAP_PLAYERPICK).s(id).i(figure.id), &figure);
	if (!money)
		give(realm, figure, stack);
}

void throwAway(Realm& realm, Figure& figure, In& in)
{
	const std::size_t cell = in.ub();
	Cells& bag = figure.hero->bag;
	if (cell >= bag.size() || bag[cell].empty())
		return;
	// The cell is emptied and the whole stack moved out in one step, so it is never in the bag and
	// on the ground at once.
	const Stack stack = std::exchange(bag[cell], {});
	const Fallen& thing = letFall(realm, *figure.place, stack, figure.x, figure.y);
	realm.tell(figure, Out(code::ME_THROW).b(static_cast<int>(cell)).s(thing.id).s(thing.x).s(thing.y));
	realm.tellAll(*figure.place,
				  Out(code::PLAYER_THROW).i(figure.id).s(thing.id).s(stack.item).s(thing.x).s(thing.y),
				  &figure);
}

// Hunters without a client go through these same handlers by way of act(), so a check added to one
// binds them too.
constexpr PlayRow rows[] = {
	{code::SKILL_SELECT, selectSkill},
	{code::PLAYER_ATTACK_NPC, attackBeasts},
	{code::PLAYER_ATTACK_N_P, attackBoth},
	{code::PLAYER_ATTACK_P_N, attackBoth},
	{code::AUTO_ATTACK_MOVE, attackBeasts},
	{code::PLAYER_ATTACK_PLAYER, attackPlayers},
	{code::USE_SKILL_MY_BUFF, useOnMyself},
	{code::ME_LIVE, reviveHere},
	{code::ME_BACK, reviveAtHome},
	{code::BUFF_LIVE, reviveOther},
	{code::CHANGE_TYPE_PK, changePkMode},
	{code::ITEMMAP_MYPICK, pickUp},
	{code::ME_THROW, throwAway},
};

} // namespace

std::int64_t lessonOf(const MonsterRow& row, const Hero& hero)
{
	constexpr int near = 5, lostALevel = 8, least = 15;
	// The first five levels above the beast cost nothing, and each further one costs 8 percent. A
	// hero of 30 learns 60 percent from a beast of 20, and from 16 levels above on it stays at 15.
	const int above = std::max(0, hero.level() - row.level - near);
	const int learned = std::max(least, 100 - above * lostALevel);
	return raised(row.experience * learned / 100, bonusOf(hero, Bonus::Experience));
}

int criticalChance(const Hero& hero)
{
	constexpr int everybody = 5;
	// Every five points of potential[1] add one percent to the basic five: 50 points make 15
	// before bonuses.
	return (everybody + hero.potential[1] / 5) * percent + bonusOf(hero, Bonus::Critical);
}

/** A slow line brings several blows at once; in the long run nobody strikes more often than the skill allows.
 */
bool isRested(const Realm& realm, const Figure& figure, const SkillRow& used)
{
	constexpr Ms bunched = 2000;
	const auto ready = figure.ready.find(used.id);
	// A skill without an entry has not been used yet and is rested.
	return ready == figure.ready.end() || ready->second <= realm.schedule.now() + bunched;
}

void sendHealth(Realm& realm, const Figure& figure)
{
	realm.tell(figure, Out(code::ME_LOAD_HP).l(figure.hero->hp));
	realm.tell(figure, Out(code::ME_LOAD_MP).l(figure.hero->mp));
	realm.tellAll(*figure.place, Out(code::PLAYER_LOAD_HP).i(figure.id).l(figure.hero->hp), &figure);
}

void hurt(Realm& realm, Figure& figure, int damage)
{
	Hero& hero = *figure.hero;
	hero.hp = std::max(0, hero.hp - damage);
	if (figure.dead()) {
		leaveDuel(realm, figure);
		endPursuits(realm, figure);
		realm.tell(figure, Out(code::ME_DIE).b(0).s(figure.x).s(figure.y).l(hero.experience));
		realm.tellAll(*figure.place, Out(code::PLAYER_DIE).i(figure.id).b(0).s(figure.x).s(figure.y),
					  &figure);
		return;
	}
	// The client takes the damage off when the blow lands; the true figure follows it.
	realm.schedule.in(blowArrives, [&realm, id = figure.id] {
		// Looked up anew, as the figure may have left by then; for one that died meanwhile the
		// news of its death already said enough.
		if (const Figure* still = realm.figure(id); still && !still->dead())
			realm.tell(*still, Out(code::ME_LOAD_HP).l(still->hero->hp));
	});
}

std::span<const PlayRow> fightRows() { return rows; }

} // namespace practice

/*
 * Puts timed states on figures, lets them work and takes them off again. putState() enters a state
 * and tells the clients; wait() then schedules goOn(), which ends the state or applies one round
 * and calls wait() again. The due time kept in the figure's state ties it to one such chain. Food
 * is also noted in the hero's meal, from which goOnEating() can take it up again.
 */
#include "practice/Play.h"

#include <algorithm>

/** States of a character: data/states.inc names them, and what a client makes of one hangs on its type. */
namespace practice {

namespace {

/** Clients do by themselves what they know of a type; 5 and 6 they only show. */
enum Type {
	Fed = 0,
	Frozen = 2,
	Stunned = 3,
	Healing = 4,
	Stronger = 5,
	Burning = 6,
	Hidden = 11,
	Poisoned = 13,
	Rooted = 14
};

constexpr Ms pulse = 800; ///< in which clients count what food and herbs give, and poison takes

bool isCounted(const StateRow& state)
{
	return state.type == Fed || state.type == Healing || state.type == Poisoned;
}

bool holds(const StateRow& state)
{
	return state.type == Frozen || state.type == Stunned || state.type == Rooted;
}

/** Others learn the same, and of whom. */
void tell(Realm& realm, const Figure& figure, Code own, Code others, const Out& fields)
{
	// Both messages share the fields; the figure itself is left out of the second, so it hears of
	// the change once.
	realm.tell(figure, Out(own).raw(fields.payload()));
	realm.tellAll(*figure.place, Out(others).i(figure.id).raw(fields.payload()), &figure);
}

void showMark(Realm& realm, const Figure& figure, const StateRow& state, Ms lasts)
{
	constexpr int attach = 0, character = 0, noPause = 0, onHead = 1;
	if (state.mark >= 0)
		realm.tellAll(*figure.place, Out(code::GET_EFFECT)
										 .b(attach)
										 .b(character)
										 .i(figure.id)
										 .s(state.mark)
										 .i(lasts)
										 .b(noPause)
										 .b(onHead));
}

void end(Realm& realm, Figure& figure, const StateRow& state)
{
	figure.states.erase(state.id);
	// Otherwise goOnEating() could start a finished meal again.
	if (state.type == Fed)
		figure.hero->meal = {};
	if (state.type == Stronger)
		figure.strongerPercent = 0;
	Out fields(code::ME_REMOVE_EFFECT);
	fields.b(state.id);
	// Clients count these states by themselves, so the end brings them the world's own figures.
	if (isCounted(state))
		fields.l(figure.hero->hp);
	if (state.type == Fed)
		fields.l(figure.hero->mp);
	if (state.type != Hidden)
		return tell(realm, figure, code::ME_REMOVE_EFFECT, code::PLAYER_REMOVE_EFFECT, fields);
	realm.tell(figure, fields);
	realm.tellAll(*figure.place,
				  Out(code::PLAYER_REMOVE_EFFECT).i(figure.id).b(state.id).s(figure.x).s(figure.y),
				  &figure); // they haven't seen where it went
}

void burn(Realm& realm, Figure& figure, int power)
{
	// The message goes out before hurt() takes the health, so what will be left is worked out
	// here: 30 health and a power of 50 give 0.
	const int left = std::max(0, figure.hero->hp - power);
	realm.tellAll(*figure.place,
				  Out(code::HAVE_ATTACK_PLAYER).i(figure.id).l(left).l(power).l(figure.hero->mp).l(0));
	hurt(realm, figure, power);
}

void count(Hero& hero, const StateRow& state, int power)
{
	constexpr int poisonPercent = 3; // and nobody dies of it
	// With a maximum of 1000 a round takes 30, and 20 health becomes 1.
	if (state.type == Poisoned)
		hero.hp = std::max(1, hero.hp - hero.maxHp() * poisonPercent / 100);
	else
		hero.hp = std::min(hero.hp + power, hero.maxHp());
	if (state.type == Fed)
		hero.mp = std::min(hero.mp + power, hero.maxMp());
}

void goOn(Realm& realm, int id, const StateRow& state, Ms due);

void wait(Realm& realm, Figure& figure, const StateRow& state)
{
	constexpr Ms second = 1000;
	const Ms pause = isCounted(state) ? pulse : second, due = realm.schedule.now() + pause;
	auto& own = figure.states.at(state.id);
	own.due = due;
	if (state.type == Fed)
		figure.hero->meal = {own.until - realm.schedule.now(), own.power};
	// The figure may vanish during the pause, so its id is kept and looked up again. The state's
	// row belongs to a fixed table and can be held by reference.
	realm.schedule.in(pause, [&realm, &state, id = figure.id, due] { goOn(realm, id, state, due); });
}

void goOn(Realm& realm, int id, const StateRow& state, Ms due)
{
	Figure* figure = realm.figure(id);
	// Food put on at 0 is due at 800. If it goes and comes back at 300, it is due at 1100, and the
	// old round at 800 stops here instead of running beside the new one.
	if (!figure || !figure->states.contains(state.id) || figure->states.at(state.id).due != due)
		return; // it has gone, and perhaps come back
	const auto [until, power, _] = figure->states.at(state.id);
	// This comes before count(), which would lift a dead hero's health above 0. Food for 2000 ms
	// counts at 800 and 1600, then ends at 2400.
	if (figure->dead() || realm.schedule.now() >= until)
		return end(realm, *figure, state);
	if (state.type == Burning)
		burn(realm, *figure, power);
	if (isCounted(state))
		count(*figure->hero, state, power);
	wait(realm, *figure, state);
}

} // namespace

// The id must be in the state table, and the figure must already stand in a place, as those around
// it are told. A new span replaces what was left of the old one.
void putState(Realm& realm, Figure& figure, int id, Ms lasts, int power)
{
	const StateRow& state = *rowOf(stateRows(), id);
	// Asked before the next line, which creates the entry.
	const bool isNew = !figure.states.contains(id);
	auto& own = figure.states[id];
	own.until = realm.schedule.now() + lasts;
	own.power = power;
	Out fields(code::ME_ADD_EFFECT);
	fields.b(id).i(0).i(lasts).s(power);
	showMark(realm, figure, state, lasts);
	// The round under way will read the new values. Another wait() would replace its due time and
	// put off the next count.
	if (!isNew)
		return tell(realm, figure, code::ME_EDIT_EFFECT, code::PLAYER_EDIT_EFFECT, fields);
	if (holds(state))
		fields.s(figure.x).s(figure.y);
	tell(realm, figure, code::ME_ADD_EFFECT, code::PLAYER_ADD_EFFECT, fields);
	wait(realm, figure, state);
}

void goOnEating(Realm& realm, Figure& figure)
{
	if (const auto [left, power] = figure.hero->meal; left > 0)
		putState(realm, figure, fed, left, power);
}

} // namespace practice

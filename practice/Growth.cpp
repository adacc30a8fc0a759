/*
 * Lets heroes grow by experience, by spending points and by joining a class. gainExperience()
 * compares the level before and after, and newLevel() hands out points for the difference.
 * raisePotential() and raiseSkill() answer the client's requests to spend them. Each path changes
 * the hero first and writes the messages afterwards, because limits and skill lists are worked out
 * from the hero's current state.
 */
#include "practice/Play.h"

#include <algorithm>
#include <utility>

namespace practice {

namespace {

void writePotential(Out& out, const Hero& hero)
{
	for (const int points : hero.potential)
		out.i(points);
}

// Must follow the change that it belongs to, since both limits depend on level, potential and what
// is worn.
void restore(Hero& hero)
{
	hero.hp = hero.maxHp();
	hero.mp = hero.maxMp();
}

// Several levels can come at once: 3 of them give 15 potential points and 3 skill points.
void newLevel(Realm& realm, Figure& figure, int levels)
{
	constexpr int potentialALevel = 5, skillsALevel = 1;
	Hero& hero = *figure.hero;
	hero.potentialPoints += levels * potentialALevel;
	hero.skillPoints += levels * skillsALevel;
	restore(hero);
	Out own(code::ME_LOAD_LEVEL);
	writeLimits(own, hero);
	own.l(hero.experience).i(hero.skillPoints).i(hero.potentialPoints);
	writePotential(own, hero);
	realm.tell(figure, std::move(own));
	sendHealth(realm, figure);
	// The figure itself is left out here, as it has just received the fuller message of its own.
	realm.tellAll(*figure.place,
				  Out(code::PLAYER_LOAD_LEVEL).i(figure.id).l(hero.hp).l(hero.maxHp()).s(hero.level()),
				  &figure);
}

void raisePotential(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	const std::size_t row = in.ub();
	const int points = in.s();
	if (hero.classId == 0)
		return dialog(realm, figure, "Hãy vào một trường trước khi cộng điểm.");
	// Demanding at least 1 point keeps a negative number in the message from moving points back
	// into the pool.
	if (row >= hero.potential.size() || points < 1 || points > hero.potentialPoints)
		return dialog(realm, figure, "Bạn không đủ điểm tiềm năng.");
	hero.potential[row] += points;
	hero.potentialPoints -= points;
	restore(hero);
	Out out(code::POTENTIAL_UP);
	writeLimits(out, hero);
	out.i(hero.potentialPoints);
	writePotential(out, hero);
	realm.tell(figure, std::move(out));
	questProgress(realm, figure, Spread, 0);
}

/** A new skill takes the first free places among the slots that the client keeps here. */
void putIntoSlots(Realm& realm, Figure& figure, int id)
{
	constexpr std::uint8_t empty = 0xFF;
	if (skill(id)->type == Passive)
		return;
	// The two records are filled independently. One that does not exist yet is created empty by
	// the lookup and so has no free place; one that is full or already holds the skill stays as it
	// is.
	for (const char* name : {"KSkill", "OSkill"}) {
		Bytes& slots = figure.hero->records[name];
		const auto free = std::ranges::find(slots, empty);
		if (free == slots.end() || std::ranges::count(slots, id) > 0)
			continue;
		*free = static_cast<std::uint8_t>(id);
		realm.tell(figure, Out(code::LOAD_RMS).U(name).block(slots).b(0));
	}
}

/** The first point teaches a skill of the own class, further ones raise it. */
void raiseSkill(Realm& realm, Figure& figure, In& in)
{
	Hero& hero = *figure.hero;
	const SkillRow* wanted = skill(in.s());
	const int points = in.b();
	if (!wanted || (wanted->classId != hero.classId && wanted->classId != 0) || points < 1 ||
		points > hero.skillPoints)
		return dialog(realm, figure, "Bạn không đủ điểm kỹ năng.");
	const auto learned = hero.skills.find(wanted->id);
	// The level that would be reached, which is what the two limits below are checked against.
	const int level = points + (learned == hero.skills.end() ? 0 : learned->second);
	if (level > wanted->levels)
		return dialog(realm, figure, "Kỹ năng này chỉ có " + std::to_string(wanted->levels) + " cấp.");
	// Each further skill level asks for three more hero levels: a skill that starts at level 10
	// needs 10 + 3 * 3 = 19 for its fourth.
	if (const int needed = wanted->firstLevel + (level - 1) * 3; hero.level() < needed)
		return dialog(realm, figure,
					  "Lên cấp " + std::to_string(needed) + " mới nâng được kỹ năng này tới cấp " +
						  std::to_string(level) + ".");
	hero.skills[wanted->id] = level;
	hero.skillPoints -= points;
	restore(hero);
	sendSkills(realm, figure);
	putIntoSlots(realm, figure, wanted->id);
	questProgress(realm, figure, Learn, 0);
}

constexpr PlayRow rows[] = {
	{code::POTENTIAL_UP, raisePotential},
	{code::SKILL_UP, raiseSkill},
};

} // namespace

// Several messages here start with these three values, so a change shifts everything that follows
// them in each.
void writeLimits(Out& out, const Hero& hero)
{
	constexpr int speed = 5;
	out.b(speed).l(hero.maxHp()).l(hero.maxMp());
}

void sendSkills(Realm& realm, const Figure& figure)
{
	Out out(code::ME_LOAD_SKILL);
	writeLimits(out, *figure.hero);
	// Includes skills of the class that are not learned yet, at level 0, so the client gets these
	// too.
	const auto known = figure.hero->knownSkills();
	out.i(figure.hero->skillPoints).b(static_cast<int>(known.size()));
	for (const auto& [id, level] : known)
		out.s(skillLevelId(id, level));
	realm.tell(figure, std::move(out));
	sendHealth(realm, figure); // clients take new skills for a refill
}

void gainExperience(Realm& realm, Figure& figure, std::int64_t amount)
{
	// The level is derived from the experience, so it has to be read before the amount is added.
	// If it does not rise, no points are given.
	const int before = figure.hero->level();
	figure.hero->experience += amount;
	realm.tell(figure, Out(code::PLAYER_UP_EXP).l(amount));
	if (const int levels = figure.hero->level() - before; levels > 0)
		newLevel(realm, figure, levels);
	questProgress(realm, figure, Rise, figure.hero->level());
}

// Skills of class 0 fall back to level 1 and return the rest as points: one at level 4 gives back
// 3. This happens before the messages are written, so they carry the new number of points.
void joinClass(Realm& realm, Figure& figure, int classId)
{
	Hero& hero = *figure.hero;
	hero.classId = classId;
	// The class has no page for what everybody knows, so the points in it are to be spent anew.
	for (auto& [id, level] : hero.skills)
		if (skill(id)->classId == 0)
			hero.skillPoints += std::exchange(level, 1) - 1;
	// The first blow of the class is a gift of the master.
	const auto first = std::ranges::find_if(
		skillRows(), [&](const SkillRow& row) { return row.classId == classId && row.type == Attack; });
	// The search result is used directly, so the class must have at least one Attack skill in the
	// table.
	hero.skills[first->id] = 1;
	Out out(code::ME_LOAD_CLASS);
	writeLimits(out, hero);
	writePotential(out, hero);
	realm.tell(figure, out.b(classId).i(hero.skillPoints).i(hero.potentialPoints));
	sendSkills(realm, figure);
	// Going through all skills is harmless for those already in a slot record, because
	// putIntoSlots() passes over them.
	for (const auto& [id, _] : hero.skills)
		putIntoSlots(realm, figure, id);
}

// Gives each skill of the class the highest level that raiseSkill() would allow, without spending
// points. At hero level 20, a skill that starts at 10 gets 1 + 10 / 3 = 4, or its own maximum if
// that is lower.
void learnSkills(Hero& hero)
{
	const int level = hero.level();
	for (const SkillRow& row : skillRows())
		if (row.classId == hero.classId && row.firstLevel <= level)
			hero.skills[row.id] = std::min(row.levels, 1 + (level - row.firstLevel) / 3);
}

std::span<const PlayRow> growthRows() { return rows; }

} // namespace practice

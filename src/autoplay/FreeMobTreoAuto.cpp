/*
 * Each run takes one decision: wait while the character is dead or the map is new, settle on a
 * monster, list the attack skills, then walk, strike or leave the monster. A strike is only queued
 * through GameScr, which sends it later, and run does nothing more while one is queued or a skill
 * is still showing. The turn of the skills is kept in skillCursor_ from one strike to the next.
 * Distances go by xFirst and yFirst, not by where a monster stands at the moment.
 */
#include <algorithm>
#include <cstdlib>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "data/SkillRecords.h"
#include "gamescreen/World.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** The simple way to train: the nearest monster, one skill after the other, no other maps and no revivals. */
namespace vestarn::FreeMobTreoAuto {

namespace {

using Skills = MyVector<Ref<Skill>>;

// Bosses and monsters of a special level are left out here, so they become neither the target nor
// one of those hit along with it.
bool isNormalMob(const Mob& mob)
{
	return mob.hp > 0 && mob.status >= Mob::MA_STANDWAIT && !mob.isBoss && mob.levelBoss == Mob::usual;
}

bool isAttackSkill(const Ref<Skill>& skill)
{
	return skill && skill->template_ && skill->template_->type == Skill::SKILL_CLICK_USE_ATTACK &&
		   skill->isLearned();
}

/** Each kind once. */
void addAttackSkill(Skills& all, const Ref<Skill>& skill)
{
	const auto isSame = [&](const Ref<Skill>& each) { return each->template_->id == skill->template_->id; };
	// isSame reads the template of the skill without a check, so isAttackSkill has to come first.
	if (isAttackSkill(skill) && std::ranges::none_of(all, isSame))
		all.addElement(skill);
}

Skills attackSkills(const Char& me)
{
	// The list is built anew in each step, and its order decides the turns: vSkillFight, then what
	// vSkill adds, then the skill in hand.
	Skills all;
	for (const auto* list : {&me.vSkillFight, &me.vSkill})
		for (const auto& skill : *list)
			addAttackSkill(all, skill);
	addAttackSkill(all, me.myskill);
	return all;
}

/** Where it lives: there it is back soonest. */
bool reaches(const Char& me, const Skill& skill, const Mob& mob)
{
	// A short reach is rounded up: a skill with dx 20 counts as reaching 28 across, one with dx 60
	// keeps its 60.
	constexpr int leastX = 28, leastY = 24;
	return std::abs(mob.xFirst - me.cx) <= std::max(leastX, skill.dx) &&
		   std::abs(mob.yFirst - me.cy) <= std::max(leastY, skill.dy);
}

MyVector<Ref<Mob>> buildMobTargets(const Ref<Mob>& primary, const Skill& skill)
{
	// The area lies around the primary monster, not the character. The primary counts towards the
	// limit: a maxFight of 3 leaves room for two others, and 0 still leaves the primary itself.
	const int dx = std::max(100, skill.dx), dy = std::max(50, skill.dy), most = std::max(1, skill.maxFight);
	MyVector<Ref<Mob>> targets{primary};
	for (const auto& mob : GameScr::vMob)
		if (targets.size() < most && mob != primary && isNormalMob(*mob) &&
			std::abs(mob->xFirst - primary->xFirst) <= dx && std::abs(mob->yFirst - primary->yFirst) <= dy)
			targets.addElement(mob);
	return targets;
}

class Grinding : public Auto {
public:
	void run(Script& script) override;
	std::string toString() const override { return "Treo đánh quái"; }

private:
	Ref<Mob> nearest(const Char& me) const;
	Ref<Mob> target(Char& me) const;
	template <class Test>
	int nextSkill(const Char& me, const Skills& all, Test suits) const;
	void strike(const Ref<Mob>& mob, const Skills& all, int place);
	bool comesNearer(Script& script, const Mob& mob);

	int skillCursor_ = 0; // of the next skill: they take turns
	int visit_ = TileMap::visits;
	bool isToldOfNoSkill_ = false;
};

Ref<Mob> Grinding::nearest(const Char& me) const
{
	// Height counts double: a monster 50 away on the same level (50) is preferred to one 10 across
	// and 30 above (70).
	const auto way = [&](const Mob& mob) {
		return std::abs(mob.xFirst - me.cx) + 2 * std::abs(mob.yFirst - me.cy);
	};
	Ref<Mob> found;
	for (const auto& mob : GameScr::vMob)
		if (isNormalMob(*mob) && !isLeft(*mob) && (!found || way(*mob) < way(*found)))
			found = mob;
	return found;
}

/** The one in focus, or the nearest. */
Ref<Mob> Grinding::target(Char& me) const
{
	Ref<Mob> mob = me.mobFocus.get();
	// A focus that is still good is kept even if another monster is nearer, so the character does
	// not waver between two.
	if (!mob || !isNormalMob(*mob) || isLeft(*mob))
		mob = nearest(me);
	me.mobFocus = mob;
	me.clearFocus(Target::monster);
	return mob;
}

/** The place of the next one that is ready, or -1. */
template <class Test>
int Grinding::nextSkill(const Char& me, const Skills& all, Test suits) const
{
	for (int i = 0; i < all.size(); i++) {
		// With three skills and the cursor at 2 the order is 2, 0, 1. The list may have become
		// shorter since the last strike: a cursor of 5 then becomes 3 and starts again at 0. An
		// empty list never gets here, so nothing is divided by zero.
		const int place = (std::min(skillCursor_, all.size()) + i) % all.size();
		if (AdvancedAuto::isUsableCombatSkill(me, all.elementAt(place)) && suits(*all.elementAt(place)))
			return place;
	}
	return -1;
}

void Grinding::strike(const Ref<Mob>& mob, const Skills& all, int place)
{
	const Ref<Skill> skill = all.elementAt(place);
	// After a strike the missing skills may be reported again.
	isToldOfNoSkill_ = false;
	waitFor("");
	watch(*mob);
	GameScr::queueAttack(skill, buildMobTargets(mob, *skill), {});
	skillCursor_ = (place + 1) % all.size();
}

/** On the ground below or beside it; false when it stands there. */
bool Grinding::comesNearer(Script& script, const Mob& mob)
{
	constexpr int afterMove = 90;
	if (!Travel::moveToGroundNear(mob.xFirst, mob.yFirst))
		return false;
	script.sleep(afterMove);
	return true;
}

void Grinding::run(Script& script)
{
	constexpr int arrival = 350;
	const Ref<Char> me = Char::getMyChar();
	if (isDead(*me))
		return waitFor("hồi sinh");
	// The new count is stored and the old one compared, so this happens once for each change of
	// map. The focus belonged to the map before.
	if (std::exchange(visit_, TileMap::visits) != TileMap::visits) {
		me->mobFocus = nullptr;
		return script.sleep(arrival);
	}
	const Ref<Mob> mob = target(*me);
	if (!mob)
		return waitFor("quái");
	const Skills all = attackSkills(*me);
	if (all.isEmpty() && !std::exchange(isToldOfNoSkill_, true))
		Code::say("Treo: Chưa có kỹ năng tấn công");
	if (GameScr::hasQueuedAttack() || me->skillPaint)
		return;
	const auto canReach = [&](const Skill& skill) { return reaches(*me, skill, *mob); };
	// The next skill in turn is chosen without regard to distance, and the character walks for its
	// sake. Only when no step nearer is possible may another ready skill that reaches take its
	// place; if there is none, the monster is left.
	const int next = nextSkill(*me, all, [](const Skill&) { return true; });
	// Without a usable skill the step ends. Only when no attack can be paid for is MP named as the
	// reason.
	if (next < 0)
		return GameScr::isChakraSpent() ? waitFor("MP") : void();
	if (!canReach(*all.elementAt(next)) && comesNearer(script, *mob))
		return;
	if (const int place = nextSkill(*me, all, canReach); place >= 0)
		strike(mob, all, place);
	else
		leave(*mob);
}

} // namespace

bool isOn() { return Code::task && Code::task.as<Grinding>(); }

void toggle()
{
	// Read before the change, since both branches alter what isOn looks at.
	const bool wasOn = isOn();
	if (wasOn)
		Code::freeCharacter();
	else
		Code::start(make<Grinding>());
	Code::say(text("Treo đánh quái: ", AdvancedAuto::onOff(!wasOn)));
}

} // namespace vestarn::FreeMobTreoAuto

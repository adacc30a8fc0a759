#include <algorithm>
#include <cstdlib>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "gamescreen/World.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** The simple way to train: the nearest monster, one skill after the other, no potions and no other maps. */
namespace vestarn::FreeMobTreoAuto {

namespace {

using Skills = MyVector<Ref<Skill>>;

bool IsNormalMob(const Mob& mob)
{
	return mob.hp > 0 && mob.status >= Mob::MA_STANDWAIT && !mob.isBoss && mob.levelBoss == 0;
}

bool IsAttackSkill(const Ref<Skill>& skill)
{
	return skill && skill->template_ && skill->template_->type == Skill::SKILL_CLICK_USE_ATTACK;
}

/** Each kind once. */
void AppendUniqueAttackSkill(Skills& all, const Ref<Skill>& skill)
{
	const auto isSame = [&](const Ref<Skill>& each) { return each->template_->id == skill->template_->id; };
	if (IsAttackSkill(skill) && std::ranges::none_of(all, isSame))
		all.addElement(skill);
}

Skills attackSkills(const Char& me)
{
	Skills all;
	for (const auto* list : {&me.vSkillFight, &me.vSkill})
		for (const auto& skill : *list)
			AppendUniqueAttackSkill(all, skill);
	AppendUniqueAttackSkill(all, me.myskill);
	return all;
}

Ref<Mob> FindNearestNormalMob(const Char& me)
{
	const auto way = [&](const Mob& mob) {
		return std::abs(mob.xFirst - me.cx) + 2 * std::abs(mob.yFirst - me.cy);
	};
	Ref<Mob> nearest;
	for (const auto& mob : GameScr::vMob)
		if (IsNormalMob(*mob) && (!nearest || way(*mob) < way(*nearest)))
			nearest = mob;
	return nearest;
}

MyVector<Ref<Mob>> BuildMobTargets(const Ref<Mob>& primary, const Skill& skill)
{
	const int dx = std::max(100, skill.dx), dy = std::max(50, skill.dy), most = std::max(1, skill.maxFight);
	MyVector<Ref<Mob>> targets{primary};
	for (const auto& mob : GameScr::vMob)
		if (targets.size() < most && mob != primary && IsNormalMob(*mob) &&
			std::abs(mob->xFirst - primary->xFirst) <= dx && std::abs(mob->yFirst - primary->yFirst) <= dy)
			targets.addElement(mob);
	return targets;
}

/** The one in focus, or the nearest. */
Ref<Mob> target(Char& me)
{
	Ref<Mob> mob = me.mobFocus.get();
	if (!mob || !IsNormalMob(*mob))
		mob = FindNearestNormalMob(me);
	me.mobFocus = mob;
	me.clearFocus(Target::monster);
	return mob;
}

class Grinding : public Auto {
public:
	void Run(Script& script) override;
	std::string ToString() const override { return "Treo đánh quái"; }

private:
	int nextReady(const Char& me, const Skills& all) const;
	void strike(const Char& me, const Ref<Mob>& mob, const Skills& all, int place);

	int skillCursor_ = 0; // of the next skill: they take turns
	int visit_ = TileMap::visits;
	bool isToldOfNoSkill_ = false;
};

/** Its place among them, or -1 when none is ready. */
int Grinding::nextReady(const Char& me, const Skills& all) const
{
	for (int i = 0; i < all.size(); i++) {
		const int place = (std::min(skillCursor_, all.size()) + i) % all.size();
		if (AdvancedAuto::IsUsableCombatSkill(me, all.elementAt(place)))
			return place;
	}
	return -1;
}

void Grinding::strike(const Char& me, const Ref<Mob>& mob, const Skills& all, int place)
{
	if (all.isEmpty() && !std::exchange(isToldOfNoSkill_, true))
		Code::Paint("Treo: Chưa có kỹ năng tấn công");
	if (place < 0 && GameScr::isChakraSpent())
		waitFor("MP");
	if (place < 0 || GameScr::HasPendingAutoSkillAttack() || me.skillPaint)
		return;
	isToldOfNoSkill_ = false;
	const Ref<Skill> skill = all.elementAt(place);
	GameScr::QueueAutoSkillAttack(skill, BuildMobTargets(mob, *skill), {});
	skillCursor_ = (place + 1) % all.size();
}

void Grinding::Run(Script& script)
{
	constexpr int arrival = 350, afterMove = 90, leastX = 28, leastY = 24;
	const Ref<Char> me = Char::getMyChar();
	if (isDie(*me))
		return;
	UseAuto();
	if (std::exchange(visit_, TileMap::visits) != TileMap::visits) {
		me->mobFocus = nullptr;
		return script.sleep(arrival);
	}
	const Ref<Mob> mob = target(*me);
	if (!mob)
		return waitFor("quái");
	const Skills all = attackSkills(*me);
	const int place = nextReady(*me, all);
	const int dx = place < 0 ? leastX : std::max(leastX, all.elementAt(place)->dx);
	const int dy = place < 0 ? leastY : std::max(leastY, all.elementAt(place)->dy);
	if (std::abs(mob->xFirst - me->cx) <= dx && std::abs(mob->yFirst - me->cy) <= dy)
		strike(*me, mob, all, place);
	else if (!me->skillPaint && Char::b(mob->xFirst, mob->yFirst))
		script.sleep(afterMove);
}

} // namespace

bool isOn() { return Code::T && Code::T.as<Grinding>(); }

void Toggle()
{
	const bool wasOn = isOn();
	Code::Abort();
	if (!wasOn)
		Code::S(make<Grinding>());
	Code::Paint(text("Treo đánh quái: ", AdvancedAuto::OnOff(!wasOn)));
}

} // namespace vestarn::FreeMobTreoAuto

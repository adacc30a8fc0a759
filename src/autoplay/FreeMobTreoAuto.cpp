#include <algorithm>
#include <cstdlib>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "front/ChatPopup.h"
#include "front/ChatTextField.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/World.h"
#include "itempanels/Hub.h"
#include "panels/Panel.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/mSystem.h"
#include "world/Mob.h"
#include "world/TileMap.h"

/** The simple way to train: the nearest monster, one skill after the other, no potions and no other maps. */
namespace vestarn::FreeMobTreoAuto {

namespace {

using Skills = MyVector<Ref<Skill>>;

int skillCursor = 0; // of the next skill: they take turns
int currentMapId = -1;
std::int64_t nextMoveAt = 0, nextAttackAt = 0;
bool warnedNoAttackSkill = false;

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

/** Its place among them, or -1 when none is ready. */
int nextReady(const Char& me, const Skills& all)
{
	for (int i = 0; i < all.size(); i++) {
		const int place = (std::min(skillCursor, all.size()) + i) % all.size();
		if (AdvancedAuto::IsUsableCombatSkill(me, all.elementAt(place)))
			return place;
	}
	return -1;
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

/** The player is busy with something else on the screen. */
bool isPaused()
{
	switch (InFront::top()) {
	case InFront::map:
	case InFront::screen: return false;
	case InFront::panel: return !GameScr::isOwnCharacterHub();
	default: return true;
	}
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

void tellOfNoSkill()
{
	if (!std::exchange(warnedNoAttackSkill, true))
		Code::Paint("Treo: Chưa có kỹ năng tấn công");
}

void strike(const Char& me, const Ref<Mob>& mob, const Skills& all, int place, std::int64_t now)
{
	constexpr int pause = 80;
	if (place < 0) {
		if (all.isEmpty())
			tellOfNoSkill();
		return;
	}
	warnedNoAttackSkill = false;
	if (now < nextAttackAt || GameScr::HasPendingAutoSkillAttack() || me.skillPaint)
		return;
	const Ref<Skill> skill = all.elementAt(place);
	GameScr::QueueAutoSkillAttack(skill, BuildMobTargets(mob, *skill), {});
	nextAttackAt = now + pause;
	skillCursor = (place + 1) % all.size();
}

void approach(const Char& me, const Mob& mob, std::int64_t now)
{
	constexpr int moves = 250, strikes = 90;
	if (now < nextMoveAt || me.skillPaint)
		return;
	Char::b(mob.xFirst, mob.yFirst);
	nextMoveAt = now + moves;
	nextAttackAt = now + strikes;
}

} // namespace

void Update()
{
	constexpr int arrival = 350, leastX = 28, leastY = 24;
	const Ref<Char> me = Char::myChar;
	if (!Enabled || !me || me->cHP < 1 || me->isDying() || isPaused() || TileMap::IsDangGoMap ||
		Code::isSteered())
		return;
	const std::int64_t now = mSystem::currentTimeMillis();
	if (std::exchange(currentMapId, TileMap::mapID) != TileMap::mapID) {
		me->mobFocus = nullptr;
		nextMoveAt = now + arrival;
		return;
	}
	const Ref<Mob> mob = target(*me);
	if (!mob)
		return;
	const Skills all = attackSkills(*me);
	const int place = nextReady(*me, all);
	const int dx = place < 0 ? leastX : std::max(leastX, all.elementAt(place)->dx);
	const int dy = place < 0 ? leastY : std::max(leastY, all.elementAt(place)->dy);
	if (std::abs(mob->xFirst - me->cx) <= dx && std::abs(mob->yFirst - me->cy) <= dy)
		strike(*me, mob, all, place, now);
	else
		approach(*me, *mob, now);
}

void Toggle()
{
	if (Enabled)
		return Stop(true);
	GameScr::isTudanh = false;
	Code::Abort();
	Enabled = true;
	skillCursor = 0;
	warnedNoAttackSkill = false;
	nextMoveAt = nextAttackAt = 0;
	currentMapId = TileMap::mapID;
	Code::Paint("Treo đánh quái: Bật");
}

void Stop(bool showMessage)
{
	if (!std::exchange(Enabled, false))
		return;
	const Ref<Char> me = Char::getMyChar();
	if (const Ref<Mob> mob = me->mobFocus.get(); mob && IsNormalMob(*mob))
		me->mobFocus = nullptr;
	if (showMessage)
		Code::Paint("Treo đánh quái: Tắt");
}

} // namespace vestarn::FreeMobTreoAuto

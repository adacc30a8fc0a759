#include "autoplay/ManualAuto.h"

#include <optional>
#include <utility>

#include "autoplay/PrivateDailyAuto.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "core/Guard.h"
#include "net/Service.h"

namespace vestarn {

namespace GameScr {

namespace {

struct Attack {
	Ref<Skill> skill;
	MyVector<Ref<Mob>> mobs;
	MyVector<Ref<Char>> players;
	bool isOfDailyRoute = false;
};

std::optional<Attack> pendingAttack;

void send(const Attack& attack)
{
	constexpr int monsterFocus = 1;
	const SkillTemplate& kind = *attack.skill->template_;
	Service& service = Service::gI();
	service.selectSkill(kind.id);
	if (kind.type == Skill::SKILL_CLICK_USE_ATTACK)
		service.sendPlayerAttack(attack.mobs, attack.players, monsterFocus);
	else if (kind.type == Skill::SKILL_CLICK_USE_BUFF)
		service.sendUseSkillMyBuff();
	attack.skill->Paint(attack.mobs, attack.players, Skill::ATT_STAND);
}

} // namespace

void QueueAutoSkillAttack(const Ref<Skill>& skill, const MyVector<Ref<Mob>>& mobs,
						  const MyVector<Ref<Char>>& players)
{
	if (skill && !pendingAttack)
		pendingAttack = {skill, mobs, players, PrivateDailyAuto::OwnsWorker()};
}

bool HasPendingAutoSkillAttack() { return pendingAttack.has_value(); }
void DropPendingAutoSkillAttack() { pendingAttack.reset(); }

void FlushPendingAutoSkillAttack()
{
	const Ref<Char> me = Char::getMyChar();
	if (me->skillPaint || !pendingAttack)
		return;
	const Attack attack = *std::exchange(pendingAttack, std::nullopt);
	me->myskill = attack.skill;
	if (attack.isOfDailyRoute && !PrivateDailyAuto::OwnsWorker())
		return;
	if (!guard("Auto skill dispatch failed", [&] { send(attack); }))
		me->endSkill();
}

void updateAutoMovetoMob() {}
void TuDanh() {}
void HutVP() {}

} // namespace GameScr

void FreeMobTreoAuto::Update() {}
void FreeMobTreoAuto::Toggle() {}

} // namespace vestarn

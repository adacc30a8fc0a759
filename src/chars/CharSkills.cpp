/*
 * Carries a skill from its start to its end. `useSkill` pays for it and `showSkill` sets up the
 * animation; from then on `updateSkillPaint` finds out in each step whether the hit or the end is
 * due, and hands the hit to `strike` or sends the buff. `isHitDue` keeps one use to one hit, while
 * `skillPaint` tells whether a skill is in use at all. Mana, cooldown and the return to an earlier
 * skill concern the own character alone.
 */
#include "chars/CharSkills.h"

#include <algorithm>

#include "autoplay/Hands.h"
#include "chars/Char.h"
#include "chars/CharEffects.h"
#include "chars/CharFocus.h"
#include "chars/Ground.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "chars/SkillPictures.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "data/SkillRecords.h"
#include "features/renderers/Level150SkillEffectRenderer.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "shell/Res.h"
#include "shell/Sound.h"

namespace vestarn {

using namespace Ground;

namespace {

/** What the weapon of a school sounds like; one of them at random. */
int soundOf(int classId, int skillId)
{
	const int chance = Res::random(3);
	switch (classId) {
	case 0: return Sound::MKiemGo;
	case 1: return Array<int>{Sound::MKiem, Sound::MKiem2, Sound::MKiem3}[chance];
	case 2: return Sound::MTieu;
	case 3: return Sound::MKunai;
	case 4: return Array<int>{Sound::MCung, Sound::MCung2, Sound::MCung3}[chance];
	case 5: return skillId == 41 ? Sound::MDao2 : skillId == 45 ? Sound::MDao3 : Sound::MDao;
	case 6: return Sound::MQuat;
	default: return -1;
	}
}

void playSound(const Char& c, int skillId)
{
	const int sound = soundOf(c.nClass ? c.nClass->classId : 0, skillId);
	if (sound >= 0)
		Sound::play(sound, c.me ? 0.8f : 0.4f);
}

int lengthOf(const Array<SkillInfoPaint>& steps) { return steps ? steps.length() : 0; }

/** For developers. */
int countOf(const Array<SkillInfoPaint>& steps) { return steps ? steps.length() : -1; }

bool isMyGreatSkill(const Char& c)
{
	return c.me && c.skillPaint && Level150SkillEffectRenderer::isLevel150(c.skillPaint->id);
}

std::string nameOfStrike(const Char& c)
{
	return isMyGreatSkill(c) ? text("[LV150] strike failed. skill=", c.skillPaint->id,
									" frame=", c.indexSkill, " effId=", c.skillPaint->effId)
							 : "strike";
}

/** What is due in this step of a skill. */
struct Moment {
	bool isHit, isOver;
};

// The great skills run by the clock, the others by their steps. The hit falls in the last third of
// the steps: with 12 of them it is due from index 8 to 11, and at 12 the skill is over. Without
// any steps it is over at once, with no hit.
Moment momentOf(const Char& c)
{
	const int id = c.skillPaint->id;
	if (Level150SkillEffectRenderer::isLevel150(id)) {
		const std::int64_t elapsed = Clock::steady() - c.greatSkill->startedAt;
		return {elapsed >= Level150SkillEffectRenderer::getAttackDelay(id),
				elapsed >= Level150SkillEffectRenderer::getControlReleaseDelay(id)};
	}
	const int steps = lengthOf(c.skillInfoPaint1());
	return {c.indexSkill < steps && c.indexSkill >= steps - steps / 3, c.indexSkill >= steps};
}

void carryOut(Char& c)
{
	// `strike` clears `isHitDue` itself; a buff does not pass through it and has to do so here.
	// The earlier skill comes back last, as that may replace the `myskill` that `strike` still
	// reads.
	const bool isBuff = c.me && c.myskill && c.myskill->template_->type == Skill::SKILL_CLICK_USE_BUFF;
	if (isBuff) {
		c.isHitDue = false;
		Service::gI().sendUseSkillMyBuff();
	} else {
		c.strike();
	}
	if (c.me)
		saveLoadPreviousSkill(c);
}

void start(EffectOnce& once, int effId)
{
	once.effect = GameScr::entry(GameScr::effectPaints, effId);
	once.frame = once.effect ? 0 : -1;
}

} // namespace

void Char::useSkill(const Ref<SkillPaint>& skillPaint, int sType)
{
	if ((me && Hands::owner() == Hands::task) || !skillPaint)
		return;
	if (me) {
		if (!myskill || myskill->isCooldown())
			return;
		myskill->lastTimeUseThisSkill = Clock::steady();
		cMP = std::max<std::int64_t>(0, cMP - myskill->manaUse);
	}
	if (me || isCharInScreen(*this))
		playSound(*this, skillPaint->id);
	showSkill(skillPaint, sType);
	// After `showSkill`, which clears this flag through `endSkill`: set any earlier, it would be
	// lost and the skill would not strike.
	isHitDue = true;
}

void Char::showSkill(const Ref<SkillPaint>& skillPaint, int sType)
{
	endSkill();
	this->skillPaint = skillPaint;
	this->sType = sType;
	if (isMyGreatSkill(*this))
		Log::debug("[LV150] showSkill: skill=", skillPaint->id, " effId=", skillPaint->effId,
				   " sType=", sType, " stand=", countOf(skillPaint->skillStand),
				   " fly=", countOf(skillPaint->skillfly), " mob=", bool(mobFocus),
				   " char=", bool(charFocus));
	Level150SkillEffectRenderer::begin(*this, skillPaint);
}

void Char::endSkill()
{
	// Assigns only the `CharSkillInUse` part: paint, type, step and layers start afresh, while
	// arrow, targets and orders stay.
	static_cast<CharSkillInUse&>(*this) = {};
	isHitDue = false;
}

void updateSkillPaint(Char& c)
{
	if (c.isDying() || !c.skillPaint)
		return;
	const Moment moment = momentOf(c);
	if (moment.isHit && c.isHitDue && !c.arrow) // else the arrow strikes where it ends
		guard(nameOfStrike(c), [&] { carryOut(c); });
	// An arrow in flight keeps the skill in use even when its steps have run out, since `strike`
	// needs `skillPaint`.
	if (!moment.isOver || c.arrow)
		return;
	c.endSkill();
	if (!c.me && isFloor(c.cx, c.cy))
		c.stand();
	else if (!c.me)
		c.statusMe = Char::A_NOTHING;
}

// True from 72 percent of the skill on. Multiplying first keeps the fraction: of 10 steps, index 7
// gives 700 against 720 and is too early, 8 gives 800 and will do.
bool Char::mayChooseNextSkill() const
{
	constexpr int percent = 72;
	if (!skillPaint)
		return false;
	if (Level150SkillEffectRenderer::isLevel150(skillPaint->id)) {
		const int duration = Level150SkillEffectRenderer::getControlReleaseDelay(skillPaint->id);
		const std::int64_t elapsed = Clock::steady() - greatSkill->startedAt;
		return duration > 0 && elapsed * 100 >= duration * percent;
	}
	const int steps = lengthOf(skillInfoPaint1());
	return steps > 0 && indexSkill * 100 >= steps * percent;
}

bool isHealer(const Char& c)
{
	constexpr int school = 6;
	return c.nClass && c.nClass->classId == school;
}

void takeBack(Char& me)
{
	me.isHitDue = false;
	if (!me.myskill)
		return;
	// Gives back what `useSkill` took, but not above the maximum: with 95 of 100 and a cost of 10
	// it ends at 100.
	me.cMP = std::min(me.cMaxMP, me.cMP + me.myskill->manaUse);
	me.myskill->lastTimeUseThisSkill = 0;
}

void saveLoadPreviousSkill(Char& me)
{
	const bool isAttack = me.myskill && me.myskill->template_->type == Skill::SKILL_CLICK_USE_ATTACK;
	// While it fights on by itself, an attack leaves the remembered skill alone. An attack called
	// by shortcut takes the other branch and is put back like a buff.
	if (isAttack && !me.currentFireByShortcut) {
		if (me.fightsOn != FightsOn::yes)
			me.lastNormalSkill = me.myskill;
	} else if (me.lastNormalSkill && me.myskill != me.lastNormalSkill) {
		me.myskill = me.lastNormalSkill;
		Service::gI().selectSkill(me.myskill->template_->id);
	}
}

int Char::skillReachX() const { return myskill ? myskill->dx : 0; }
int Char::skillReachY() const { return myskill ? myskill->dy : 0; }

bool Char::isUseLongRangeWeapon() const
{
	const int school = nClass ? nClass->classId : 0;
	return school == 2 || school == 4 || school == 6;
}

const Array<SkillInfoPaint>& Char::skillInfoPaint1() const
{
	static const Array<SkillInfoPaint> none;
	if (!skillPaint)
		return none;
	return sType == Skill::ATT_STAND ? skillPaint->skillStand : skillPaint->skillfly;
}

void callEff(Char& c, int effId) { start(c.effects->latest, effId); }
void Char::callEffTask(int effId) { start(effects->news, effId); }

int OwnChar::battlefieldRank()
{
	// The rank is the number of thresholds reached: 700 points pass 200 and 600 and give 2, fewer
	// than 200 give 0.
	constexpr int leastPoints[] = {200, 600, 1500, 4000};
	return static_cast<int>(
		std::ranges::count_if(leastPoints, [](int least) { return battlefieldPoints >= least; }));
}

} // namespace vestarn

#include "chars/Char.h"
#include "chars/Skill.h"
#include "gamescreen/World.h"
#include "shell/MarroUtil.h"
#include "shell/Sound.h"

namespace vestarn {

namespace {

/** What the weapon of a school sounds like; one of them at random. */
int soundOf(int classId, int skillId)
{
	const int chance = MarroUtil::randomNumber(3);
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

} // namespace

void Char::setSkillPaint(const Ref<SkillPaint>& skillPaint, int sType) {}
void Char::setAutoSkillPaint(const Ref<SkillPaint>& skillPaint, int sType) {}
void Char::updateSkillPaint() {}
void Char::setAttack() {}
bool Char::isMeCanAttackOtherPlayer(const Char& cAtt) const { return {}; }
void Char::saveLoadPreviousSkill() {}
bool Char::IsAutoComboQueueWindow() const { return {}; }
void Char::setAttk() {}

void Char::playSound(const Ref<SkillPaint>& skillPaint) const
{
	const int sound = soundOf(nClass ? nClass->classId : 0, skillPaint ? skillPaint->id : -1);
	if (sound >= 0)
		Sound::play(sound, me ? 0.8f : 0.4f);
}

int Char::getdxSkill() const { return {}; }
int Char::getdySkill() const { return {}; }
bool Char::isUseLongRangeWeapon() const { return {}; }
const Array<SkillInfoPaint>& Char::skillInfoPaint1() const
{
	static const Array<SkillInfoPaint> none;
	if (!skillPaint)
		return none;
	return sType == Skill::ATT_STAND ? skillPaint->skillStand : skillPaint->skillfly;
}
void Char::callEff(int effId)
{
	eff = GameScr::entry(GameScr::efs, effId);
	indexEff = eff ? 0 : -1;
}
void Char::callEffTask(int effId)
{
	effTask = GameScr::entry(GameScr::efs, effId);
	indexEffTask = effTask ? 0 : -1;
}
void Char::previewTreasureAttack(int targetX, int targetY) {}
void Char::startTreasureAttack(int level, int targetX, int targetY, std::int64_t damage) {}
void Char::startBloodlineAwaken(int level, int element, int primaryColor, int secondaryColor) {}

} // namespace vestarn

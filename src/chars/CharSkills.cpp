#include "chars/Char.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "data/SkillRecords.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

void Char::setSkillPaint(const Ref<SkillPaint>& skillPaint, int sType) {}
void Char::setAutoSkillPaint(const Ref<SkillPaint>& skillPaint, int sType) {}
void Char::updateSkillPaint() {}
void Char::setAttack() {}
bool Char::isMeCanAttackOtherPlayer(const Char& cAtt) const { return {}; }
void Char::saveLoadPreviousSkill() {}
bool Char::IsAutoComboQueueWindow() const { return {}; }
void Char::setAttk() {}
int Char::getdxSkill() const { return {}; }
int Char::getdySkill() const { return {}; }
bool Char::isUseLongRangeWeapon() const { return {}; }
const Array<SkillInfoPaint>& Char::skillInfoPaint1() const
{
	static const Array<SkillInfoPaint> none;
	return none;
}
void Char::callEff(int effId) {}
void Char::callEffTask(int effId) {}
void Char::previewTreasureAttack(int targetX, int targetY) {}
void Char::startTreasureAttack(int level, int targetX, int targetY, std::int64_t damage) {}
void Char::startBloodlineAwaken(int level, int element, int primaryColor, int secondaryColor) {}

} // namespace vestarn

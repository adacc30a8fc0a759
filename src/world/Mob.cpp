#include "world/Mob.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

Mob::Mob(const Arrival& arrival)
	: mobId(static_cast<std::int16_t>(arrival.mobId)), templateId(arrival.templateId)
{}

void Mob::created() {}
void Mob::update() {}
void Mob::paint(mGraphics& g) const {}
void Mob::advance() {}
void Mob::setAttack(const Ref<Char>& cFocus) {}
void Mob::setAttack(const Ref<BuNhin>& bFocus) {}
void Mob::setTypeAtk(int idSkill_atk, int typeAtk, int typeTool) {}
void Mob::startDie() {}
void Mob::setInjure() {}
void Mob::attackOtherMob(const Ref<Mob>& m) {}
void Mob::attackOtherChar(const Ref<Char>& c) {}
void Mob::attackOtherInRange() {}
Ref<MobTemplate> Mob::getTemplate() const { return {}; }
bool Mob::isUpdate() const { return {}; }
bool Mob::isPaint() const { return {}; }
int Mob::getHPColor() const { return {}; }
Ref<Mob> Mob::get_Mob(int id) { return {}; }
std::string Mob::MobName(int templateId) { return {}; }
bool Mob::MobContain(int templateId) { return {}; }

} // namespace vestarn

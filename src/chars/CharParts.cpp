#include "chars/Char.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

Ref<DataSkillEff> Char::getPartEff(int id, bool ishorse) { return {}; }
void Char::SetRemove() {}
void Char::setDefaultPart() {}
void Char::setDefaultWeapon() {}
void Char::setDefaultBody() {}
void Char::setDefaultLeg() {}
Ref<Part> Char::getDefaultHead(int gender) { return {}; }
Ref<Part> Char::GetSafeCharacterPart(int partId, int fallbackId) { return {}; }
bool Char::IsPartEffectReady(const Ref<DataSkillEff>& effect) { return {}; }
bool Char::HasPartFullBodyCostumeVisual() const { return {}; }
bool Char::HasFullBodyCostumeVisual() const { return {}; }
int Char::GetClassicMaskPart() const { return {}; }

} // namespace vestarn

#include "chars/Char.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

void Char::paintCharName_HP_MP_Overhead(mGraphics& g) const {}
void Char::paintHp(mGraphics& g, int px, int py) const {}
int Char::getClassColor() const { return {}; }
Ref<mFont> Char::getTitleFont() const { return {}; }
bool Char::isStandingStillForTitle() const { return {}; }
void Char::paintNameInSameParty(mGraphics& g) const {}
void Char::paintBloodline(mGraphics& g) const {}
void Char::paintJinchuriki(mGraphics& g) const {}
void Char::startCoatEffect(int x, int y) {}

} // namespace vestarn

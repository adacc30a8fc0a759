#include "chars/Char.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

void Char::paintPP_Bot(mGraphics& g) const {}
void Char::paintPP_Top(mGraphics& g) const {}
void Char::paintWeaponUIBot(mGraphics& g, int cx, int cy, int f) const {}
void Char::paintWeaponUITop(mGraphics& g, int cx, int cy, int f) const {}
void Char::paintPPUIBot(mGraphics& g, int cx, int cy, int f) const {}
void Char::paintPPUITop(mGraphics& g, int cx, int cy, int f) const {}
void Char::paintHeadUI(mGraphics& g, int cx, int cy, int f) const {}
void Char::paintBodyUI(mGraphics& g, int cx, int cy, int f) const {}
void Char::paintLegUI(mGraphics& g, int cx, int cy, int f) const {}
void Char::paintMatNaUI(mGraphics& g, int cx, int cy, int f) const {}
void Char::paintHudAvatar(mGraphics& g, int centerX, int centerY) const {}

} // namespace vestarn

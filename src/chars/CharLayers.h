#pragma once

#include <exception>

#include "core/Ref.h"

/** The figure of a character, and what it wears over its parts. The bob `f` counts while it stands. */
namespace vestarn {

class Char;
class DataSkillEff;
class mGraphics;

void paintCharWithoutSkill(const Char& c, mGraphics& g);
void paintWeaponBot(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partWeapon);
void paintWeaponTop(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partWeapon);
void paintMatNaBot(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa);
void paintMatNaTop(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa);
void paintClassicMaskPart(const Char& c, mGraphics& g, int x, int y, int frame);
void paintBody(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintHair(const Char& c, mGraphics& g, int cx, int cy, int f);
void paintPP_Bot(const Char& c, mGraphics& g);
void paintPP_Top(const Char& c, mGraphics& g);

} // namespace vestarn

#pragma once

#include "core/Ref.h"

/** The great skills of level 150: a guardian rises before its caster and strikes. */
namespace vestarn {

class Char;
class mGraphics;
struct SkillPaint;

namespace Level150SkillEffectRenderer {

bool isLevel150(int skillTemplateId);

/** Nothing for other skills. */
void begin(Char& character, const Ref<SkillPaint>& skillPaint);

/** Loads the guardian's pictures a few at a time, and ends the effect. */
void advance(Char& character);

// Milliseconds from its start until it strikes, and until it ends.
int getAttackDelay(int skillTemplateId);
int getControlReleaseDelay(int skillTemplateId);

/** The guardian and its strike, before the caster. */
void paintSwordFront(mGraphics& g, const Char& character);

} // namespace Level150SkillEffectRenderer
} // namespace vestarn

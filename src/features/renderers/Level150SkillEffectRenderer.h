#pragma once

#include "core/Ref.h"

/** The great skills of level 150. */
namespace vestarn {

class Char;
class mGraphics;
struct SkillPaint;

namespace Level150SkillEffectRenderer {

bool isLevel150(int skillTemplateId);

/** Nothing for other skills. */
void begin(Char& character, const Ref<SkillPaint>& skillPaint);

// Milliseconds from its start until it strikes, and until it ends.
int getAttackDelay(int skillTemplateId);
int getControlReleaseDelay(int skillTemplateId);

// Behind the character, and the guardian before it.
void paint(mGraphics& g, const Char& character);
void paintSwordFront(mGraphics& g, const Char& character);

} // namespace Level150SkillEffectRenderer
} // namespace vestarn

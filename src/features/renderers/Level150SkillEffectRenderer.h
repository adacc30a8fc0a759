#pragma once

/** The great skills of level 150. */
namespace vestarn {

class Char;
class mGraphics;

namespace Level150SkillEffectRenderer {

bool isLevel150(int skillTemplateId);

// Behind the character, and the guardian before it.
void paint(mGraphics& g, const Char& character);
void paintSwordFront(mGraphics& g, const Char& character);

} // namespace Level150SkillEffectRenderer
} // namespace vestarn

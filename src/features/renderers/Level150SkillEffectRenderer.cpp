#include "features/renderers/Level150SkillEffectRenderer.h"

namespace vestarn::Level150SkillEffectRenderer {

bool isLevel150(int skillTemplateId) { return false; }
void begin(Char& character, const Ref<SkillPaint>& skillPaint) {}
int getAttackDelay(int skillTemplateId) { return {}; }
int getControlReleaseDelay(int skillTemplateId) { return {}; }
void paint(mGraphics& g, const Char& character) {}
void paintSwordFront(mGraphics& g, const Char& character) {}

} // namespace vestarn::Level150SkillEffectRenderer

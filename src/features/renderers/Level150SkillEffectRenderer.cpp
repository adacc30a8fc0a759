#include "features/renderers/Level150SkillEffectRenderer.h"

namespace vestarn::Level150SkillEffectRenderer {

bool isLevel150(int skillTemplateId) { return false; }

} // namespace vestarn::Level150SkillEffectRenderer

#pragma once

/** The great skills of level 150. */
namespace vestarn::Level150SkillEffectRenderer {

bool isLevel150(int skillTemplateId);

} // namespace vestarn::Level150SkillEffectRenderer

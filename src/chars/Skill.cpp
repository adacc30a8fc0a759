#include "chars/Skill.h"

#include "shell/mSystem.h"

namespace vestarn {

bool Skill::isCooldown() const { return mSystem::currentTimeMillis() - lastTimeUseThisSkill < coolDown; }

} // namespace vestarn

#pragma once

#include <cstdint>

#include "core/Array.h"
#include "core/Ref.h"
#include "data/SkillRecords.h"

namespace vestarn {

class mGraphics;

/** One level of a skill, learned or to be learned. */
class Skill : public Shared {
public:
	static constexpr int SKILL_AUTO_USE = 0, SKILL_CLICK_USE_ATTACK = 1, SKILL_CLICK_USE_BUFF = 2,
						 SKILL_CLICK_NPC = 3, SKILL_CLICK_LIVE = 4;
	static constexpr int ATT_STAND = 0, ATT_FLY = 1; // which animation: on the ground, in the air

	bool isCooldown() const;

	Ref<SkillTemplate> template_;
	std::int16_t skillId = 0;
	int point = 0;
	int level = 0;
	int coolDown = 0;
	std::int64_t lastTimeUseThisSkill = 0;
	int dx = 0, dy = 0;
	int maxFight = 0;
	int manaUse = 0;
	Array<Ref<SkillOption>> options;
	bool paintCanNotUseSkill = false;
};

} // namespace vestarn

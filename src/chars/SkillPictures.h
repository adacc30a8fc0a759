#pragma once

#include <array>
#include <cstdint>

#include "core/Ref.h"

namespace vestarn {

struct EffectCharPaint;

/** An effect around somebody who uses a skill, and where it plays from the feet. */
struct SkillLayer {
	Ref<EffectCharPaint> effect;
	int frame = 0, dx = 0, dy = 0;
};

/** The steps of a skill start up to three. */
struct SkillLayers : std::array<SkillLayer, 3> {};

/** The skill of level 150 that plays, 0 for none: since when, and where. */
struct GreatSkill {
	int templateId = 0;
	std::int64_t startedAt = 0;
	int x = 0, y = 0;
};

} // namespace vestarn

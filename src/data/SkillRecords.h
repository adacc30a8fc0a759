#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"

namespace vestarn {

class Skill;

struct SkillTemplate : Shared {
	std::int8_t id = 0;
	int classId = 0;
	std::string name;
	int maxPoint = 0;
	int type = 0; // one of Skill::SKILL_...
	int iconId = 0;
	int look = -1; // another skill whose pictures the player wants to see
	Array<std::string> description;
	Array<Weak<Skill>> skills; // one for each level; the table of all levels owns them
};

/** A school of fighting. */
struct NClass {
	int classId = 0;
	std::string name;
	Array<Ref<SkillTemplate>> skillTemplates;
};

struct SkillOptionTemplate {
	int id = 0;
	std::string name; // with a `#` where the value goes
};

struct SkillOption {
	std::string getOptionString() const;

	int param = 0;
	Ref<SkillOptionTemplate> optionTemplate;
};

/** Every level of every skill by its id. */
namespace Skills {
inline mHashtable<std::int16_t, Ref<Skill>> skills;
void add(const Ref<Skill>& skill);
Ref<Skill> get(int skillId);
} // namespace Skills

/** One step of a skill's animation. Effect and arrow ids count from 1; 0 is none. */
struct SkillInfoPaint {
	struct Start {
		int effectId = 0, dx = 0, dy = 0;
	};

	int status = 0;
	std::array<Start, 3> starts; // one in each layer
	int arrowId = 0, arrowDx = 0, arrowDy = 0;
};

/** How a skill is drawn. */
struct SkillPaint {
	int id = 0;
	int effId = 0, numEff = 0;
	Array<SkillInfoPaint> skillStand; // on the ground
	Array<SkillInfoPaint> skillfly;   // in the air
};

} // namespace vestarn

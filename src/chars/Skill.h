#pragma once

#include <cstdint>
#include <string>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "data/SkillRecords.h"

namespace vestarn {

class Char;
class Mob;
class mGraphics;

/** One level of a skill, learned or to be learned. */
class Skill : public Shared {
public:
	static constexpr int SKILL_AUTO_USE = 0, SKILL_CLICK_USE_ATTACK = 1, SKILL_CLICK_USE_BUFF = 2,
						 SKILL_CLICK_NPC = 3, SKILL_CLICK_LIVE = 4;
	static constexpr int ATT_STAND = 0, ATT_FLY = 1; // which animation: on the ground, in the air

	/** Some lie in the book at level 0 until a point is spent on them. */
	bool isLearned() const { return template_->maxPoint <= 0 || point > 0; }

	/** It was used less than its cool-down ago, with so many milliseconds to spare. */
	bool isCooldown(std::int64_t add = 0) const;
	std::string strTimeReplay() const; // the cool-down in seconds

	/** How the own character moves when it uses it, or none. */
	const Ref<SkillPaint>& animation() const;

	/** Its icon around a point; a shade over it shrinks until it can be used again. */
	void paint(int x, int y, mGraphics& g) const;

	/** The own character uses it on these, whom the server was told of already. */
	void show(const MyVector<Ref<Mob>>& mobs, const MyVector<Ref<Char>>& players, int type);

	Ref<SkillTemplate> template_;
	std::int16_t skillId = 0;
	int point = 0;
	int level = 0;
	int coolDown = 0;
	std::int64_t lastTimeUseThisSkill = 0;
	int dx = 0, dy = 0;
	int maxFight = 0;
	int manaUse = 0;
	Array<SkillOption> options;
};

} // namespace vestarn

#pragma once

#include "data/WorldRecords.h"
#include "world/Mob.h"

/** What sets some kinds of monsters apart, by template. */
namespace vestarn::MobKinds {

constexpr int hatching = 202;           // comes out of an egg
constexpr int firstWithSequences = 168; // see MobFrames

/** They go down into the water or the ground instead of flying off when they die. */
constexpr bool sinks(int templateId) { return templateId == 98 || templateId == 99; }

/** They hang in the air and bob up and down. */
constexpr bool floats(int templateId) { return templateId >= 205 && templateId <= 208; }

/** The server sends their sequences; the damage of their attack lands when they are back home. */
inline bool isNewBoss(const Mob& mob) { return mob.isBoss && mob.templateId > 210; }

inline bool flies(const MobTemplate& kind)
{
	return kind.type == Mob::TYPE_BAY || kind.type == Mob::TYPE_BAY_DAU;
}

} // namespace vestarn::MobKinds

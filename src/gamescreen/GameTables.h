#pragma once

#include <cstdint>

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {
struct ItemOptionTemplate;
struct SkillOptionTemplate;
} // namespace vestarn

/** Tables of numbers that the server sends with the game data. */
namespace vestarn::GameScr {

inline Array<std::int64_t> exps; // experience for each level

struct Level {
	int level = 0;
	std::int64_t rest = 0; // experience within it
};

/** All the experience that passing a level takes. */
std::int64_t getMaxExp(int level);
Level getLevelExp(std::int64_t exp);

/** Takes over the own character's experience, and its level when `value` is set. */
void setLevel_Exp(std::int64_t exp, bool value);

// What an upgrade costs and brings, by crystal or by level.
inline Array<int> crystals, upClothe, upAdorn, upWeapon;
inline Array<int> coinUpCrystals, coinUpClothes, coinUpAdorns, coinUpWeapons;
inline Array<int> goldUps, maxPercents;

inline Array<Ref<ItemOptionTemplate>> iOptionTemplates;

// For each quest and step the NPC and the map.
inline Array<Array<std::int8_t>> tasks, mapTasks;

// Versions of the tables: held here, announced by the server.
inline std::int8_t vcData = 0, vcMap = 0, vcSkill = 0, vcItem = 0;
inline std::int8_t vsData = 0, vsMap = 0, vsSkill = 0, vsItem = 0;

} // namespace vestarn::GameScr

#pragma once

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "core/Time.h"

namespace vestarn {

class Char;
class ItemMap;
class Mob;
class Npc;
struct Arrowpaint;
struct BuNhin;
struct EffectCharPaint;
struct ItemTree;
struct MobSoul;
struct NClass;
struct Part;
struct SkillPaint;

/** What is on the map, and the tables from which it is drawn. */
namespace GameScr {

inline During<MyVector<Ref<Char>>> vCharInMap{thisMap}; // without the own character
inline During<MyVector<Ref<Mob>>> vMob{thisMap};
inline During<MyVector<Ref<Npc>>> vNpc{thisMap};
inline During<MyVector<Ref<ItemMap>>> vItemMap{thisMap};
inline During<MyVector<Ref<MobSoul>>> vMobSoul{thisMap};
inline During<MyVector<Ref<BuNhin>>> vBuNhin{thisMap};
inline MyVector<Ref<ItemTree>> vItemTreeFront, vItemTreeBehind, vItemTreeBetween; // until others are sent
inline During<Ref<Char>> currentCharViewInfo{thisLogin};

/** The server lets the player stay for so long. */
struct Stay {
	std::int64_t start = 0, length = 0; // seconds
};
inline During<Stay> stay{thisMap};

constexpr int focusArrow = 988; // the small image over whatever the player has an eye on

// Missing until the game data is decoded. An entry may be empty.
inline Array<Ref<SkillPaint>> skillPaints; // by skill template
inline Array<Ref<Arrowpaint>> arrowPaints;
inline Array<Ref<Part>> parts;
inline Array<Ref<EffectCharPaint>> effectPaints;
inline Array<Ref<NClass>> classes;

/** The entry of a table, or none for any number outside it. */
template <class T>
const Ref<T>& entry(const Array<Ref<T>>& table, std::int64_t id)
{
	static const Ref<T> none;
	return table.has(id) ? table[id] : none;
}

Ref<Char> findCharInMap(int charId);

/** The same, the own character included. */
Ref<Char> characterById(int charId);
Ref<BuNhin> findBuNhinInMap(int index);

} // namespace GameScr
} // namespace vestarn

#pragma once

#include "core/Ref.h"

namespace vestarn {

class Char;
class Skill;
class myReader;

// Records that several messages about characters share, and how messages name a character.

/** The character that the next field names. The message ends when nobody on the map has that id. */
Char& characterNamedBy(myReader& in);

/** The same among the others only. */
Char& otherNamedBy(myReader& in);

/** The own character has come: the player is in the world, or will be in a moment. */
bool hasOwnCharacter();

/** The own character knows a skill. If it is the one in use at a new level, the new level is used. */
void learnSkill(const Ref<Skill>& skill);

/** Which ids of items stand for nothing worn. */
enum class EmptySlot { minusOne, anyNegative };

/** What it wears, with the parts that show it. */
void readEquipment(Char& c, myReader& in, EmptySlot empty = EmptySlot::minusOne);

/** What it wears when it changes clothes. The list may end early. */
void readSecondEquipment(Char& c, myReader& in, EmptySlot empty = EmptySlot::minusOne);

/** Parts that show in place of the worn ones. */
void readPartOverrides(Char& c, myReader& in);

constexpr int fashionLayers = 10;

/** Older servers leave out the last layers. */
void readFashion(Char& c, myReader& in);

} // namespace vestarn

#pragma once

#include <span>

#include "core/Ref.h"

/** What a skill does between its start and its end: see `Char::useSkill`. */
namespace vestarn {

class Char;
class Mob;

void updateSkillPaint(Char& c);

/** Of the school that heals, strengthens others and brings back the fallen. */
bool isHealer(const Char& c);

/** The server has heard nothing of the skill in use: it has cost nothing. */
void takeBack(Char& me);

/** After a buff, and after a skill that a key has called, the skill before it is in hand again. */
void saveLoadPreviousSkill(Char& me);

void showHits(Char& c, std::span<const Ref<Mob>> mobs, std::span<const Ref<Char>> chars);

/** Plays an effect over it, once. */
void callEff(Char& c, int effId);

} // namespace vestarn

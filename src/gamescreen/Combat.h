#pragma once

#include "core/Ref.h"

namespace vestarn {

class Char;
class Skill;

/** Targets, attacks and potions as keys and fingers ask for them. */
namespace Combat {

/**
 * Does what the target is for: strikes it, talks to it, picks it up, offers what one can do with a player.
 * Walks there first when it is out of reach.
 */
void doFire(bool isFireByShortCut);

/** Takes the skill in hand and uses it; its turn comes when the one in use is over. */
void doUseSkill(const Ref<Skill>& skill, bool isShortcut, bool isSelectSkill);

bool hasWeapon(const Char& who); // in hand
bool canUse(const Char& who, const Skill& skill);

void doUseHP();
void doUseMP();

/** The skill that brings others back, or none. */
Ref<Skill> revivalSkillOf(const Char& who);

/** Asks to bring a fallen player back with it; afterwards the one for fights is in hand again. */
void revive(const Ref<Skill>& skill, int charId);

/** Keeps the player in focus who was chosen from the list. */
void autoFocus();

/** Each step: two presses of fire in short order fight on by themselves, until one moves. */
void checkAuto();
void resetAuto();

/** The own character fights on where it stands. */
bool staysPut();

/** It is on its way to the target of the last press of fire. */
bool isApproaching();

/** Each step: what can't be done any more with the one in focus is not done. */
void endLostOrder(Char& me);

// PlayerMenu.cpp
/** What one can do with another player. */
void openPlayerMenu(const Ref<Char>& other);

} // namespace Combat
} // namespace vestarn

#pragma once

#include "core/Array.h"
#include "core/Ref.h"

namespace vestarn {

class Skill;
class mGraphics;

/** The skills at hand: a key or a tap uses them. */
namespace GameScr {

/** The next one of the slots. */
void doChangeSkill();

/** The skills for fights in the order of their templates. */
void sortSkill();

/** Asks the server for the slots that it keeps. */
void loadSkillShortcut();

// What the server has kept of the slots: template numbers. Without any the usual ones are set.
void onKSkill(const Bytes& slots);
void onOSkill(const Bytes& slots);
void onCSkill(const Bytes& slots);

/** A new skill takes the first free slot. */
void addSkillShortcut(const Ref<Skill>& skill);

void paintSelectedSkill(mGraphics& g);

} // namespace GameScr
} // namespace vestarn

#pragma once

namespace vestarn {

class mGraphics;

/** The skills at hand: a key or a tap uses them. */
namespace GameScr {

/** The next one of the slots. */
void doChangeSkill();

/** The skills for fights in the order of their templates. */
void sortSkill();

/** Asks the server for the slots that it keeps. */
void loadSkillShortcut();

void paintSelectedSkill(mGraphics& g);

} // namespace GameScr
} // namespace vestarn

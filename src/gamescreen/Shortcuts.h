#pragma once

namespace vestarn {

class mGraphics;

/** The skills at hand: a key or a tap uses them. */
namespace GameScr {

/** The next one of the slots. */
void doChangeSkill();
void paintSelectedSkill(mGraphics& g);

} // namespace GameScr
} // namespace vestarn

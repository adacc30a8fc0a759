#pragma once

namespace vestarn {

class mGraphics;

/** The movement stick of phones: it stands where the thumb comes down, and leans towards it. */
namespace GamePad {

/** Holds the keys of where the thumb leans. */
void update();
void paint(mGraphics& g);

} // namespace GamePad
} // namespace vestarn

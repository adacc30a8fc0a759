#pragma once

namespace vestarn {

class Char;
class mGraphics;

/** A character as it stands, with all that it wears, its feet at (x, feet). */
void paintFigure(mGraphics& g, const Char& c, int x, int feet);

} // namespace vestarn

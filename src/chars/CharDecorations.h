#pragma once

#include <cstdint>
#include <span>

/** What belongs to the bloodline, the treasure, the coat and the gloves of a character. */
namespace vestarn {

class Char;
class mGraphics;

/** What its treasure will do, until the server says what it does. */
void previewTreasureAttack(Char& c, int targetX, int targetY);
void startTreasureAttack(Char& c, int level, int targetX, int targetY, std::int64_t damage);
void startBloodlineAwaken(Char& c, int level, int element, int primaryColor, int secondaryColor);

void paintBloodline(const Char& c, mGraphics& g);
void paintJinchuriki(const Char& c, mGraphics& g);

/** The tailed beast that strikes: larger than all, so it rises behind whoever fights. */
void paintApparition(const Char& c, mGraphics& g);
void advanceJinchuriki(Char& c);
std::span<const int> getClassCoat(const Char& c);  // pictures, one after the other; empty for none
std::span<const int> getClanEffect(const Char& c); // five pictures, or none
void paintClanEffect(const Char& c, mGraphics& g, int x, int y);
void paintClanEffectRun(const Char& c, mGraphics& g, int x, int y);
void paintClanEffect2(const Char& c, mGraphics& g, int x, int y);

} // namespace vestarn

#pragma once

namespace vestarn {

struct Card;
class mGraphics;

/** Health, chakra and experience in the corner of the screen. */
namespace StatusHud {

/** Where the chat button, the menu key and the small map stand. */
void loadInforBar();
void paintMarroStatusHud(mGraphics& g);

/** The first tasks are done, or one plays on a PC: all buttons show. */
bool isPcLevelSmall();

/** Time left on the map, effects, new messages, at the left edge. */
void paintDebugInfo(mGraphics& g);

/** Where its lines stand, and those that tell of new messages. */
void placeLeftNotes();

/** Right of the status in the upper left corner. */
int besideStatus();

/** How far down the status, the icons and the small map reach between two places; 0 where nothing is. */
int bottomOfHud(int left, int right);

/** The own character stands behind it: more than an elbow or a shoe. */
bool hidesMe(const Card& ground);

/** How far right its lines reach between two heights; 0 where there are none. */
int rightOfNotes(int top, int bottom);

} // namespace StatusHud
} // namespace vestarn

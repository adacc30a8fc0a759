#pragma once

#include "front/Fling.h"

namespace vestarn {

class mGraphics;
struct Card;

struct ScrollResult {
	int selected = -1;
	bool isFinish = false; // the item was chosen in this step
};

/** A list or grid that is dragged, glides on and tells which item was touched. */
class Scroll {
public:
	void setStyle(int nItem, int ITEM_SIZE, int xPos, int yPos, int width, int height, bool styleUPDOWN,
				  int ITEM_PER_LINE);
	ScrollResult updateKey();
	void updatecm();

	/** Brings the item at that place of the list into the middle. */
	void moveTo(int to);
	void moveBy(int distance) { fling_.aimAt(fling_.target + distance); }

	/** Clips to the list and moves the drawing by its offset. */
	void setClip(mGraphics& g) const;
	void setClip(mGraphics& g, int x, int y, int w, int h) const;
	void clear();

	int cmx = 0, cmy = 0; // how far it is scrolled; only one of them moves
	int cmxLim = 0, cmyLim = 0;
	int xPos = 0, yPos = 0, width = 0, height = 0;
	int selectedItem = -1;
	int ITEM_SIZE = 0, nITEM = 0, ITEM_PER_LINE = 0;
	bool styleUPDOWN = true;

private:
	int itemAt(int offset) const;
	void follow();

	Fling fling_;
};

/**
 * Beside a list of which more is there than shows: how much, and where it is. `at` goes from 0 to `limit`, in
 * whatever the list moves by.
 */
void paintScrollBar(mGraphics& g, const Card& list, int contentHeight, int at, int limit);

} // namespace vestarn

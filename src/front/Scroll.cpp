/*
 * Turns pointer and wheel movement into a scroll offset and a selected item for a list along one
 * axis. The motion itself lives in fling_; after each change its offset is copied to cmx or cmy,
 * which painting uses. setStyle must come first, for it sets the area, the item size and the
 * limit; updateKey then takes the input, and updatecm moves the glide on.
 */
#include "front/Scroll.h"

#include <algorithm>

#include "shell/Card.h"
#include "shell/Input.h"
#include "shell/mGraphics.h"

namespace vestarn {

void Scroll::setStyle(int nItem, int ITEM_SIZE, int xPos, int yPos, int width, int height, bool styleUPDOWN,
					  int ITEM_PER_LINE)
{
	if (this->styleUPDOWN != styleUPDOWN)
		clear(); // an offset means nothing along the other axis
	nITEM = nItem;
	this->ITEM_SIZE = ITEM_SIZE;
	this->xPos = xPos;
	this->yPos = yPos;
	this->width = width;
	this->height = height;
	this->styleUPDOWN = styleUPDOWN;
	this->ITEM_PER_LINE = ITEM_PER_LINE;
	// Eight items of 50 in a view of 175 give 400 - 175 = 225; a list that fits gets 0.
	fling_.limit = std::max(0, nItem * ITEM_SIZE - (styleUPDOWN ? height : width));
	(styleUPDOWN ? cmyLim : cmxLim) = fling_.limit;
}

/** The item under the pointer, or -1. */
int Scroll::itemAt(int offset) const
{
	if (ITEM_SIZE <= 0)
		return -1;
	const int along = offset + (styleUPDOWN ? GameCanvas::py - yPos : GameCanvas::px - xPos);
	if (along < 0)
		return -1;
	// Offset 100 and a pointer 30 below the top give 130 / 50 = row 2.
	const int row = along / ITEM_SIZE;
	if (!styleUPDOWN || ITEM_PER_LINE < 2)
		return row < nITEM ? row : -1;

	const int column = (GameCanvas::px - xPos) / ITEM_SIZE;
	// In a grid nITEM counts rows: row 2, column 1 with 4 in a line is item 9. A last line that is
	// not full still yields numbers for its empty places.
	return row < nITEM && column >= 0 && column < ITEM_PER_LINE ? row * ITEM_PER_LINE + column : -1;
}

ScrollResult Scroll::updateKey()
{
	const int pointer = styleUPDOWN ? GameCanvas::py : GameCanvas::px;
	ScrollResult result;
	const bool isInside = Card{xPos, yPos, width, height}.isTouched();
	if (!GameCanvas::isPointerDown && !GameCanvas::isPointerJustRelease)
		fling_.cancel(); // it was let go elsewhere
	// A list that fits leaves the wheel untouched.
	if (fling_.limit > 0)
		moveBy(-GameCanvas::takeWheel());
	if (GameCanvas::isPointerDown) {
		const bool wasPressed = fling_.isPressed();
		fling_.press(pointer, isInside);
		// The old selection goes as soon as a press begins or turns into a drag.
		if (fling_.hasMoved() || wasPressed != fling_.isPressed())
			selectedItem = -1;
		if (fling_.takeLongPress())
			selectedItem = itemAt(fling_.target);
	}
	const bool isClick = isInside && GameCanvas::isClicked();
	if (GameCanvas::isPointerJustRelease && (fling_.isPressed() || isClick)) {
		// The release is used up here, so nothing asked later in the step reacts to it too.
		GameCanvas::isPointerJustRelease = false;
		const Fling::Release release = fling_.release(pointer, isClick);
		if (release == Fling::tap)
			selectedItem = itemAt(fling_.offset);
		// A tap finishes even beside the items, with -1 selected, while a long press has to have
		// found one.
		result.isFinish = release == Fling::tap || (release == Fling::longPress && selectedItem >= 0);
	}
	follow();
	result.selected = selectedItem;
	return result;
}

void Scroll::updatecm()
{
	fling_.step();
	follow();
}

void Scroll::follow() { (styleUPDOWN ? cmy : cmx) = fling_.offset; }

void Scroll::moveTo(int to) { fling_.aimAt(to - ((styleUPDOWN ? height : width) - ITEM_SIZE) / 2); }

void Scroll::setClip(mGraphics& g) const { setClip(g, xPos, yPos, width, height); }

void Scroll::setClip(mGraphics& g, int x, int y, int w, int h) const
{
	g.setClip(x, y, w, h - 1);
	// Undoes any earlier translation, so the list's coordinates are those of the canvas less the
	// offset. The clip is set before that and stays in place.
	g.translate(-g.getTranslateX(), -g.getTranslateY());
	g.translate(-cmx, -cmy);
}

void Scroll::clear()
{
	fling_ = {};
	// The size goes as well, so setStyle must follow before the list is used again.
	cmx = cmy = cmxLim = cmyLim = width = height = 0;
}

void paintScrollBar(mGraphics& g, const Card& list, int contentHeight, int at, int limit)
{
	constexpr int width = 3;
	if (limit <= 0)
		return;
	const int content = std::max(list.h + 1, contentHeight);
	// A list 100 high with 400 of content gets a thumb of 25, and at the limit it starts 75 down,
	// ending flush with the list. It is at least 12 high, unless the list itself is lower.
	const int thumb = std::clamp(list.h * list.h / content, std::min(12, list.h), list.h);
	const int x = list.x + list.w + width;
	g.setColor(0x07121A, 0.86f);
	g.fillRect(x, list.y, width, list.h);
	g.setColor(0x3ABAD4, 0.96f);
	g.fillRect(x, list.y + at * (list.h - thumb) / limit, width, thumb);
}

} // namespace vestarn

/*
 * Lets the player pick among freely placed slots, for which a subclass gives the places and a
 * table of where each key leads. Taps are looked at first, then keys, then ItemPanel's own
 * handling. The slots are painted in place of the footer once items() is there.
 */
#include "itempanels/HubSlots.h"

#include "core/Guard.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Sound.h"
#include "shell/mFont.h"

namespace vestarn {

void HubSlots::updateKeys()
{
	touchSlots();
	moveByKeys();
	ItemPanel::updateKeys();
}

void HubSlots::touchSlots()
{
	for (int slot = 0; slot < slots(); slot++)
		if (slotReach(slot).isClicked()) {
			GameCanvas::useUpClick();
			Sound::click();
			select(slot);
			return clicked();
		}
}

/** From the title sideways keys lead to other pages. */
void HubSlots::moveByKeys()
{
	const int dy = GameCanvas::downwards();
	if (isTitleSelected()) {
		if (dy > 0)
			select(0);
		return;
	}
	const int dx = GameCanvas::sideways();
	const Ways& from = ways()[selected];
	// Up and down win over sideways when both are pressed.
	if (dx != 0 || dy != 0)
		select(dy < 0 ? from.up : dy > 0 ? from.down : dx < 0 ? from.left : from.right);
}

/** There is no money here: the slots take the whole frame. */
void HubSlots::paintFooter(mGraphics& g, const Card&) const
{
	const Card card = content();
	if (!items()) {
		GameCanvas::paintShukiren(card.x + card.w / 2, card.y + 50, g);
		return card.centre(g, mFont::tahoma_7b_white, 64, mResources::PLEASEWAIT);
	}
	paintBehind(g);
	for (int slot = 0; slot < slots(); slot++)
		guard("paint a slot", [&] { paintSlot(g, slot); });
}

void HubSlots::paintSlot(mGraphics& g, int slot) const
{
	const Card card = slotPlace(slot);
	if (at(slot))
		return paintCell(g, card, slot);
	card.paint(g, 0x001919, slot == selected ? 0xFFFFFF : 0xBB6611);
	const Array<std::string> words = caption(slot);
	const int lines = words ? words.length() : 0;
	for (int i = 0; i < lines; i++)
		card.centre(g, mFont::tahoma_7_silver, card.h / 2 - 6 * lines + 10 * i + (lines > 1 ? 1 : 0),
					words[i]);
}

} // namespace vestarn

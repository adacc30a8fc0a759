/*
 * Shows one item over the whole phone, with the worn one to compare, through two ItemInfo boxes.
 * advance() sets their places and texts, and paint() and updateKeys() follow the hasWorn_ that it
 * leaves, so it has to run before them; created() sees to that. The item and isThere must be
 * given, as they are used without a check, while the action may be null.
 */
#include "itempanels/ItemDetails.h"

#include <utility>

#include "data/Item.h"
#include "front/Command.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

constexpr int head = 28;

Card frame() { return Panels::onWholePhone(); }

Card closeButton()
{
	const Card card = frame();
	return {card.x + card.w - 34, card.y + 4, 30, head - 6};
}

} // namespace

ItemDetails::ItemDetails(Ref<Item> item, Ref<Command> action, std::function<bool()> isThere,
						 bool isAtNextLevel)
	: item_(std::move(item)), action_(std::move(action)), isThere_(std::move(isThere)),
	  isAtNextLevel_(isAtNextLevel)
{}

void ItemDetails::update()
{
	if (!isThere_())
		close();
}

/** What is worn in its place stands beside it where there is room, else below. */
void ItemDetails::advance()
{
	constexpr int leastWidth = 400, gap = 6;
	Card place = frame().part(7, head + 2, 0, frame().h - head - 10);
	const Ref<Item> worn = wornInPlaceOf(item_);
	hasWorn_ = worn && place.w >= leastWidth;
	if (hasWorn_) {
		// A width of 400 gives two boxes of (400 - 6) / 2 = 197 with the gap between them.
		place.w = (place.w - gap) / 2;
		worn_.show(nullptr, {place.x + place.w + gap, place.y, place.w, place.h}, worn);
	}
	info_.show(item_, place, hasWorn_ ? nullptr : worn, isAtNextLevel_);
}

void ItemDetails::updateKeys()
{
	if (closeButton().isClicked()) {
		GameCanvas::useUpClick();
		Sound::click();
		return close();
	}
	info_.updateKeys();
	if (hasWorn_)
		worn_.updateKeys();
	// Keys scroll the item's own box even when the worn one stands beside it.
	if (const int lines = GameCanvas::downwards())
		info_.moveBy(lines);
}

void ItemDetails::paint(mGraphics& g) const
{
	const Card card = frame(), button = closeButton();
	GameCanvas::paintz->paintFrame(card.x, card.y, card.w, card.h, g);
	card.left(g, mFont::tahoma_7b_yellow, 12, 10,
			  isKnown(*item_) ? "Thông tin vật phẩm" : "Đang tải thông tin...");
	button.paint(g, 0x563A17, 0xB88A35);
	button.centre(g, mFont::tahoma_7b_yellow, button.h / 2 - 5, "X");
	info_.paint(g);
	if (hasWorn_)
		worn_.paint(g);
}

SoftKeys ItemDetails::softKeys()
{
	SoftKeys keys{.right = closeKey()};
	if (action_)
		keys.left = make<Command>(action_->caption, this, &ItemDetails::act);
	return keys;
}

void ItemDetails::act()
{
	// Closing comes first, so that the action doesn't start while this panel is still in use.
	close();
	action_->performAction();
}

} // namespace vestarn

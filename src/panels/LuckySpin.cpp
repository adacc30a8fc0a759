/*
 * Runs a card game in which the server decides what lies under the cards. flip() sends the choice
 * and puts up a wait dialog; reveal() stores the answer, stamps the time and takes the dialog
 * down. These free functions share three variables with the panel, which reads them in each
 * update() to fill or empty its item cells and in painting to pick the look of a card. startOver()
 * clears the answer, which turns the cards face down again and lets the action key offer a new
 * choice.
 */
#include "panels/LuckySpin.h"

#include <algorithm>

#include "core/Clock.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/Paint.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

Ref<Item> itemUnder(int templateId)
{
	const auto item = make<Item>();
	item->typeUI = Item::UI_LUCKY_SPIN;
	item->template_ = ItemTemplates::orUnknown(templateId);
	item->expires = -1;
	return item;
}

} // namespace

namespace LuckySpin {

void flip(int card)
{
	// Kept before the request goes out, because the answer carries the templates but not which
	// card was chosen; update() and paintCell() read it from here.
	indexCard = card;
	Service::gI().selectCard(card);
	GameCanvas::startWaitDlgWithoutCancel();
}

void startOver()
{
	indexCard = nobody;
	arrItemSprin = {};
}

void reveal(const Array<std::int16_t>& templates)
{
	arrItemSprin = templates;
	timePoint = Clock::steady();
	Dialogs::endWait(); // the turns that are left follow from the bag
}

} // namespace LuckySpin

void LuckySpinPanel::created()
{
	// The state outlives the panel, so a round left over from an earlier one is dropped before the
	// base class sets itself up.
	LuckySpin::startOver();
	selected = 0;
	ItemPanel::created();
}

/** The chosen card is turned first, the others a moment later. */
void LuckySpinPanel::update()
{
	constexpr std::int64_t othersWait = 1000;
	const bool areAllShown = Clock::steady() - LuckySpin::timePoint >= othersWait;
	const auto& known = LuckySpin::arrItemSprin;
	for (int card = 0; card < items_.length(); card++) {
		// With card 4 chosen, cell 4 fills at once and the other eight once 1000 ms have passed
		// since reveal(). Without an answer no card is known, and the cells are emptied whatever
		// the time.
		const bool isShown = known.has(card) && (areAllShown || card == LuckySpin::indexCard);
		if (!isShown)
			items_[card] = nullptr;
		else if (!items_[card])
			items_[card] = itemUnder(known[card]);
	}
	ItemPanel::update();
}

Array<std::string> LuckySpinPanel::titles() const { return {mResources::LATQUA}; }

MyVector<Grid> LuckySpinPanel::grids() const
{
	const int pitch = host::isPC() ? 40 : 37;
	const Card frame = place();
	return {{.place = {frame.x + 32, frame.y + 48, 3 * pitch, 3 * pitch},
			 .count = LuckySpin::cards,
			 .columns = 3,
			 .size = pitch}};
}

Ref<Command> LuckySpinPanel::actionKey()
{
	// An answer on the table means the round is over, so the key clears it; otherwise the key
	// flips the card that was selected when the command was made.
	if (LuckySpin::arrItemSprin)
		return make<Command>(mResources::CONTINUE, LuckySpin::startOver);
	return make<Command>(mResources::SELECT, [card = selected] { LuckySpin::flip(card); });
}

void LuckySpinPanel::paintCell(mGraphics& g, const Card& cell, int index) const
{
	constexpr int back = 1414, frame = 154;
	constexpr int size = 29, middle = 15;
	// Centres the 29-pixel card in its cell: a cell 40 wide leaves (40 - 29) / 2 = 5 pixels at the
	// left, one of 37 leaves 4.
	const Card card = cell.part((cell.w - size) / 2, (cell.h - size) / 2, size, size);
	const bool isSelected = index == selected, isKnown = static_cast<bool>(LuckySpin::arrItemSprin);
	// The turned card has a golden border for ticks 5 to 9 of each ten, and its usual one for the
	// rest.
	const bool blinks = isKnown && index == LuckySpin::indexCard && GameCanvas::gameTick % 10 > 4;
	card.paint(g, Paint::COLORDARK, blinks ? 0xCC9933 : isSelected ? 0xFFFFFF : Paint::COLORLIGHT);
	const auto icon = [&](int id) {
		SmallImage::drawSmallImageNew(g, id, card.x + middle, card.y + middle, mGraphics::TRANS_NONE,
									  mGraphics::CENTRED);
	};
	const Card inside = card.part(4, 4, 22, 22);
	if (isKnown) {
		inside.paint(g, 0x001919, isSelected ? 0xFFFFFF : 0x9C6531);
		icon(frame);
	} else {
		card.part(2, 2, 25, 25).paint(g, 0x993300, 0x993300);
		inside.paint(g, Paint::COLORDARK, Paint::COLORDARK);
	}
	// Drawn last, over the frame. A card whose cell is still empty shows its back, even when the
	// answer is already here.
	const Ref<Item> item = items_[index];
	icon(item ? item->template_->iconID : back);
}

void LuckySpinPanel::paintFooter(mGraphics& g, const Card& frame) const
{
	frame.part(0, 0, 175, frame.h)
		.centre(g, mFont::tahoma_7_yellow, frame.h - 20,
				text(mResources::LUOTLATQUA, GameScr::gI().spinsLeft));
}

} // namespace vestarn

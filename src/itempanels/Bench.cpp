/*
 * The common part of panels where items from the bag are laid into cells to be worked on. Cells
 * are numbered through, first the large ones and then the small ones, and slots_, the grids and
 * the selection share that numbering. On benchPage the cells show; the other pages are left to
 * ItemPanel and offer items of the bag to take(). The keys check again when pressed what may have
 * changed since they were offered.
 */
#include "itempanels/Bench.h"

#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "chars/CharItems.h"
#include "core/Numbers.h"
#include "data/Item.h"
#include "data/PaintRecords.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "itempanels/Bag.h"
#include "itempanels/UnderWay.h"
#include "shell/Dialogs.h"
#include "shell/MarroUtil.h"
#include "shell/Paint.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int cellSize = 28, columns = 6;

} // namespace

// With one large and 18 small cells, 0 is the large one and 1 to 18 are the small ones.
Bench::Bench(const Plan& plan) : plan_(plan) { slots_ = Slots(plan.large + plan.small); }

/** A success is short: its pictures must be there before it comes. */
void Bench::created()
{
	ItemPanel::created();
	for (const int id : {upgradeEffect, splitEffect})
		if (const Ref<EffectCharPaint> effect = GameScr::entry(GameScr::effectPaints, id);
			effect && effect->arrEfInfo)
			for (const EffectInfoPaint& picture : effect->arrEfInfo)
				SmallImage::isExistingImage(picture.idImg);
}

void Bench::update()
{
	ItemPanel::update();
	for (int cell = 0; cell < plan_.large; cell++)
		if (const Ref<Item> item = large(cell))
			askWhenUnknown(*item);
}

/** Nobody waits for what is made on a bench that is gone. */
void Bench::closed()
{
	// A wait that has nothing to do with this bench must go on, so the dialog ends only if one of
	// its own questions has left the state `waits`.
	const auto isMine = [&](const auto& question) {
		return question->bench == this && question->state != Question::waits;
	};
	if (std::ranges::any_of(GameScr::gI().questions, isMine))
		Dialogs::endWait();
}

void Bench::advance()
{
	ItemPanel::advance();
	// Worked out anew each time, because both the words and their place depend on the page and on
	// what lies there. Beside the grid the text is set in a little from the box that paintFooter
	// draws.
	text_.show(lines(), isBesideGrid() ? textPlace().part(6, 2) : textPlace());
	// The frame moves on every second tick, as the increment is reached only on even ones: ten
	// pictures last about twenty ticks. Past the last one the effect is let go.
	if (success_ && GameCanvas::gameTick % 2 == 0 && !success_->arrEfInfo.has(++frame_))
		success_ = nullptr;
}

void Bench::celebrate(int effectId)
{
	const Ref<EffectCharPaint> effect = GameScr::entry(GameScr::effectPaints, effectId);
	// An effect without a first picture is not begun at all.
	success_ = effect && effect->arrEfInfo.has(0) ? effect : nullptr;
	frame_ = 0;
}

// What lies there

const Array<Ref<Item>>& Bench::items() const { return OwnChar::items().bag; }

Ref<Shared> Bench::at(int cell) const
{
	// On the bench the selection may lie outside the cells, and then there is nothing to show.
	if (page != benchPage)
		return ItemPanel::at(cell);
	return cell >= 0 && cell < slots_.count() ? shown(cell) : nullptr;
}

Array<Ref<Item>> Bench::small() const
{
	// Keeps the positions: an empty cell stays null, and the length is plan_.small in any case.
	Array<Ref<Item>> items(plan_.small);
	for (int cell = 0; cell < plan_.small; cell++)
		items[cell] = slots_.at(plan_.large + cell);
	return items;
}

bool Bench::hasSmall() const
{
	return std::ranges::any_of(small(), [](const auto& item) { return bool(item); });
}

bool Bench::putSmall(const Ref<Item>& item, int most)
{
	// `most` can hold back part of the cells: with 18 small cells and a limit of 12, the last six
	// stay empty and the thirteenth item is refused.
	for (int cell = 0; cell < std::min(most, plan_.small); cell++)
		if (!slots_.at(plan_.large + cell)) {
			slots_.put(plan_.large + cell, item);
			return true;
		}
	refuse(mResources::CRYSTAL_FULL);
	return false;
}

// Keys

Ref<Command> Bench::beginKey()
{
	return make<Command>(beginCaption(), this, [](Bench& me) {
		// Asked on pressing, so the key may be offered during the pause but does nothing until
		// that is over.
		if (UnderWay::craftPause.isOver())
			me.begin();
	});
}

Ref<Command> Bench::moveOutKey(const Ref<Item>& item)
{
	return make<Command>(mResources::MOVEOUT, this, [item](Bench& me) {
		// Searched by item, since it may lie in another cell by the time the key is pressed, or in
		// none.
		for (int cell = 0; cell < me.slots_.count(); cell++)
			if (me.slots_.at(cell) == item)
				me.slots_.empty(cell);
	});
}

Ref<Command> Bench::menuKey(const Ref<Item>& item)
{
	return make<Command>(mResources::SELECT, this, [item](Bench& me) {
		MyVector<Ref<Command>> entries{me.moveOutKey(item)};
		// Judged when the menu opens, not when its key was made.
		if (me.isReady())
			entries.addElement(me.beginKey());
		GameCanvas::menu->startToSpend(entries, 0);
	});
}

Ref<Command> Bench::actionKey()
{
	const Ref<Item> item = chosen<Item>();
	if (page != benchPage)
		return item ? make<Command>(mResources::SELECT, this,
									[item](Bench& me) {
										// By now the item may have left the bag or been laid on
										// the bench already.
										if (Bag::has(item) && !me.slots_.has(item))
											me.take(item);
									})
					: nullptr;
	if (isTitleSelected())
		return isOfferedAtTitle() ? beginKey() : nullptr;
	if (const Ref<Item> there = slots_.at(selected)) // which may look different
		return hasMenu(selected) ? menuKey(there) : moveOutKey(there);
	// An empty small cell begins the work once all is ready; an empty large one has no key.
	return selected >= plan_.large && isReady() ? beginKey() : nullptr;
}

/** Of equipment that lies where levels are raised, for players who wish so. */
bool Bench::tellsNextLevel(const Ref<Item>& item) const
{
	return AdvancedAuto::showRefinementInfo && page == benchPage && slots_.has(item) && item->isTypeBody() &&
		   !item->isUpMax() &&
		   isOneOf(plan_.typeUI, {Item::UI_UPGRADE, Item::UI_UPGRADE_GOLD, Item::UI_TINH_LUYEN_AO,
								  Item::UI_TINH_LUYEN_THU});
}

// Words

void Bench::refuse(const std::string& why) { GameCanvas::startNotice(why, mResources::CLOSE, {}); }

TextBox::Line Bench::help(const std::string& line)
{
	return {host::isPC() ? mFont::tahoma_7_white : mFont::tahoma_7b_white, line};
}

TextBox::Line Bench::price(const std::string& line, std::int64_t price, std::int64_t owned)
{
	// Owning exactly the price is enough and stays yellow.
	return {owned < price ? mFont::tahoma_7_red : mFont::tahoma_7_yellow,
			mResources::replace(line, MarroUtil::numberToString(price))};
}

// Places

MyVector<Grid> Bench::grids() const
{
	if (page != benchPage)
		return ItemPanel::grids();
	const Card frame = place();
	MyVector<Grid> grids;
	if (plan_.large > 0)
		grids.addElement({.place = {frame.x + (plan_.large > 1 ? 45 : 74), frame.y + 31,
									plan_.large > 1 ? 84 : cellSize + 1, cellSize + 1},
						  .count = plan_.large,
						  .columns = plan_.large,
						  .size = cellSize,
						  .gap = 27,
						  .colour = -1});
	if (plan_.small > 0)
		grids.addElement({.place = {frame.x + 3, frame.y + (plan_.large > 0 ? 62 : 32),
									columns * cellSize + 1, plan_.small / columns * cellSize + 1},
						  .count = plan_.small,
						  .columns = columns,
						  .size = cellSize,
						  .first = plan_.large});
	return grids;
}

/** Up from the grid leads to the first large cell. */
int Bench::next(const Grid& grid, int dx, int dy) const
{
	const int to = ItemPanel::next(grid, dx, dy);
	// Numbers from 0 up to grid.first belong to the large cells, and all of them lead to 0. A
	// negative result is passed on unchanged.
	return to >= 0 && to < grid.first ? 0 : to;
}

/** Fingers hide what lies below the cells. */
bool Bench::isBesideGrid() const
{
	return page == benchPage && !host::isPC() && !Panels::isNarrow() && !lines().isEmpty();
}

Card Bench::infoPlace() const
{
	const Card usual = ItemPanel::infoPlace();
	const bool isForStones = // of which there is little to tell
		page == benchPage && plan_.large == 0 && !lines().isEmpty();
	// The 80 leaves room below for the box of textPlace: 80, a gap of 4 and 76 make 160.
	return usual.part(0, 0, usual.w, isBesideGrid() ? 80 : isForStones ? 116 : usual.h);
}

Card Bench::textPlace() const
{
	const Card frame = place(), info = infoPlace();
	if (isBesideGrid())
		return {info.x, info.y + info.h + 4, info.w, 76};
	// The small grid is added last, so this is the lowest one. The plan needs at least one cell of
	// either size.
	const Grid grid = grids().lastElement();
	const int y = grid.place.y + grid.place.h, rest = frame.y + frame.h - y;
	// With 50 left below the grid, 5 go to the gap and 45 to the text; with 40 or less the text
	// gets everything.
	const int above = rest > 40 ? 5 : 0;
	// The text is narrowed only where it starts above the lower edge of the item's description,
	// and then ends 2 pixels before it.
	const bool isBesideInfo = tellsBeside() && y + above < info.y + info.h;
	return {frame.x + 4, y + above, isBesideInfo ? info.x - frame.x - 6 : frame.w - 8, rest - above};
}

void Bench::paintFooter(mGraphics& g, const Card& frame) const
{
	if (page != benchPage)
		return ItemPanel::paintFooter(g, frame);
	// Painted from back to front: the box has to come before its words, and the success lies over
	// everything.
	paintAround(g, frame);
	if (isBesideGrid())
		textPlace().paint(g, Paint::COLORBACKGROUND, 0xCF9F38);
	text_.paint(g);
	paintSuccess(g);
}

void Bench::paintSuccess(mGraphics& g) const
{
	// The frame is checked here as well, since painting relies on a picture being there.
	if (!success_ || !success_->arrEfInfo.has(frame_))
		return;
	const EffectInfoPaint& picture = success_->arrEfInfo[frame_];
	const Card cell = grids().firstElement().at(cellOfSuccess());
	const int below = success_->idEf == splitEffect ? 0 : 9; // the middle of these pictures lies higher
	SmallImage::drawSmallImage(g, picture.idImg, cell.x + cell.w / 2 + picture.dx,
							   cell.y + cell.h / 2 + below + picture.dy, mGraphics::TRANS_NONE,
							   mGraphics::CENTRED);
}

} // namespace vestarn

/*
 * Applies what the server reports about the own money and about the cells of bag, box and body.
 * Most money messages bring a difference that is added to the local sum, so each must be applied
 * exactly once. Messages that answer a request of the player also report to UnderWay, which keeps
 * track of what is still pending. Gains are shown as text flying up from the own head.
 */
#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Text.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/Screen.h"
#include "handler/Messages.h"
#include "itempanels/Bag.h"
#include "itempanels/UnderWay.h"
#include "shell/mFont.h"

/** The own money, and the cells that the bag, the box and the body have. */
namespace vestarn {

namespace {

Char& me() { return *Char::getMyChar(); }

/** Over the own head. */
void showGain(int amount, int colour, bool alwaysWithSign = false)
{
	// A negative number brings its own minus sign. So 50 shows as +50, and 0 as plain 0 unless
	// alwaysWithSign makes it +0.
	const char* const sign = amount > 0 || alwaysWithSign ? "+" : "";
	MapEffects::startFlyText(text(sign, amount), me().cx, me().cy - me().ch - 10, 0, -2, colour);
}

void yenGrows(Message& msg)
{
	const int amount = msg.reader().readInt();
	me().items->yen += amount;
	GameScr::gI().yenTemp = amount;
	InfoMe::addInfo(text(mResources::RECEIVE, " ", amount, " ", mResources::YEN));
	showGain(amount, mFont::YELLOW);
}

void yenBecomesCoins(Message& msg)
{
	const int amount = msg.reader().readInt();
	// The amount moves from one purse to the other and the sum stays the same: 100 xu and 500 yen
	// with an amount of 200 become 300 and 300.
	me().items->xu += amount;
	me().items->yen -= amount;
	showGain(amount, mFont::YELLOW, true);
}

void coinsGrow(Message& msg)
{
	const int amount = msg.reader().readInt();
	me().items->xu += amount;
	showGain(amount, mFont::YELLOW);
}

// This is the full sum and replaces the old one, where goldGrows adds a difference.
void goldIs(Message& msg) { me().items->luong = msg.reader().readInt(); }

void goldGrows(Message& msg)
{
	const int amount = msg.reader().readInt();
	me().items->luong += amount;
	showGain(amount, mFont::ADDMONEY, true);
	InfoMe::addInfo(text(mResources::RECEIVE, " ", amount, " ", mResources::GOLD), 20,
					mFont::tahoma_7_yellow);
}

void coinsIntoBox(Message& msg)
{
	const int amount = msg.reader().readInt();
	UnderWay::take(Cmd::BOX_COIN_IN);
	// What leaves the bag enters the box, so both lines belong together; coinsOutOfBox is the
	// exact reverse.
	me().items->xu -= amount;
	me().items->xuInBox += amount;
}

void coinsOutOfBox(Message& msg)
{
	const int amount = msg.reader().readInt();
	UnderWay::take(Cmd::BOX_COIN_OUT);
	me().items->xuInBox -= amount;
	me().items->xu += amount;
}

void bagIsSorted(Message&)
{
	UnderWay::take(Cmd::BAG_SORT);
	// The message carries no new order of cells: the client sorts by itself, so its rules have to
	// give the same result as the server's.
	bagSort(me());
}

void boxIsSorted(Message&)
{
	UnderWay::take(Cmd::BOX_SORT);
	boxSort(me());
}

/** By a thing in the bag, which is used up. */
void bagIsEnlarged(Message& msg)
{
	auto& in = msg.reader();
	// The new size is the whole size, not the number of cells gained. Things keep their cell
	// numbers, as the copy goes index by index.
	Array<Ref<Item>> larger(in.readUnsignedByte());
	const int usedUp = in.readUnsignedByte();
	Array<Ref<Item>>& bag = me().items->bag;
	for (int cell = 0; cell < bag.length(); cell++)
		larger[cell] = bag[cell];
	bag = larger;
	// bag refers to the character's own field, so after the assignment this cell and the length
	// below are those of the larger bag.
	Bag::drop(bag[usedUp]);
	InfoMe::addInfo(text(mResources::BAG_EXPANDED, " ", bag.length(), " ô"));
}

void bodySlotEmpties(Message& msg)
{
	const int slot = msg.reader().readByte();
	// UnderWay must see the item before the slot is emptied. wearPart comes last, so that the
	// looks follow the empty slot.
	UnderWay::isTold(me().items->body[slot]);
	me().items->body[slot] = nullptr;
	wearPart(me(), slot);
}

void boxCellEmpties(Message& msg)
{
	// A reference to the cell, not a copy of it, so that setting it to null empties the box
	// itself.
	Ref<Item>& cell = me().items->box[msg.reader().readUnsignedByte()];
	UnderWay::isTold(cell);
	cell = nullptr;
}

constexpr MessageRow rows[] = {
	{Cmd::ME_UP_COIN_LOCK, yenGrows},
	{Cmd::ME_CHANGE_COIN, yenBecomesCoins},
	{Cmd::ME_UP_COIN_BAG, coinsGrow},
	{Cmd::SUB_COMMAND, Cmd::ME_LOAD_GOLD, goldIs},
	{Cmd::SUB_COMMAND, Cmd::ME_UP_GOLD, goldGrows},
	{Cmd::SUB_COMMAND, Cmd::BOX_COIN_IN, coinsIntoBox},
	{Cmd::SUB_COMMAND, Cmd::BOX_COIN_OUT, coinsOutOfBox},
	{Cmd::SUB_COMMAND, Cmd::BAG_SORT, bagIsSorted},
	{Cmd::SUB_COMMAND, Cmd::BOX_SORT, boxIsSorted},
	{Cmd::SUB_COMMAND, Cmd::UPDATE_BAG_COUNT, bagIsEnlarged},
	{Cmd::SUB_COMMAND, Cmd::ITEM_BODY_CLEAR, bodySlotEmpties},
	{Cmd::SUB_COMMAND, Cmd::ITEM_BOX_CLEAR, boxCellEmpties},
};

} // namespace

std::span<const MessageRow> purseRows() { return rows; }

} // namespace vestarn

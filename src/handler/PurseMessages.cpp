#include "chars/Char.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/Screen.h"
#include "handler/Messages.h"
#include "itempanels/UnderWay.h"
#include "net/Cmd.h"
#include "shell/mFont.h"

/** The own money, and the cells that the bag, the box and the body have. */
namespace vestarn {

namespace {

Char& me() { return *Char::getMyChar(); }

/** Over the own head. */
void showGain(int amount, int colour, bool alwaysWithSign = false)
{
	const char* const sign = amount > 0 || alwaysWithSign ? "+" : "";
	GameScr::startFlyText(text(sign, amount), me().cx, me().cy - me().ch - 10, 0, -2, colour);
}

} // namespace

void yenGrows(Message& msg)
{
	const int amount = msg.reader().readInt();
	me().yen += amount;
	GameScr::gI().yenTemp = amount;
	InfoMe::addInfo(text(mResources::RECEIVE, " ", amount, " ", mResources::YEN));
	showGain(amount, mFont::YELLOW);
}

void yenBecomesCoins(Message& msg)
{
	const int amount = msg.reader().readInt();
	me().xu += amount;
	me().yen -= amount;
	showGain(amount, mFont::YELLOW, true);
}

void coinsGrow(Message& msg)
{
	const int amount = msg.reader().readInt();
	me().xu += amount;
	showGain(amount, mFont::YELLOW);
}

void goldIs(Message& msg) { me().luong = msg.reader().readInt(); }

void goldGrows(Message& msg)
{
	const int amount = msg.reader().readInt();
	me().luong += amount;
	showGain(amount, mFont::ADDMONEY, true);
	InfoMe::addInfo(text(mResources::RECEIVE, " ", amount, " ", mResources::GOLD), 20,
					mFont::tahoma_7_yellow);
}

void coinsIntoBox(Message& msg)
{
	const int amount = msg.reader().readInt();
	UnderWay::take(Cmd::BOX_COIN_IN);
	me().xu -= amount;
	me().xuInBox += amount;
}

void coinsOutOfBox(Message& msg)
{
	const int amount = msg.reader().readInt();
	UnderWay::take(Cmd::BOX_COIN_OUT);
	me().xuInBox -= amount;
	me().xu += amount;
}

void bagIsSorted(Message&)
{
	UnderWay::take(Cmd::BAG_SORT);
	me().bagSort();
}

void boxIsSorted(Message&)
{
	UnderWay::take(Cmd::BOX_SORT);
	me().boxSort();
}

/** By a thing in the bag, which is used up. */
void bagIsEnlarged(Message& msg)
{
	auto& in = msg.reader();
	Array<Ref<Item>> larger(in.readUnsignedByte());
	const int usedUp = in.readUnsignedByte();
	Array<Ref<Item>>& bag = me().arrItemBag;
	for (int cell = 0; cell < bag.length(); cell++)
		larger[cell] = bag[cell];
	bag = larger;
	bag[usedUp] = nullptr;
	Char::countBag();
	InfoMe::addInfo(text(mResources::BAG_EXPANDED, " ", bag.length(), " ô"));
}

void bodySlotEmpties(Message& msg)
{
	const int slot = msg.reader().readByte();
	me().arrItemBody[slot] = nullptr;
	me().wearPart(slot);
}

void boxCellEmpties(Message& msg) { me().arrItemBox[msg.reader().readUnsignedByte()] = nullptr; }

} // namespace vestarn

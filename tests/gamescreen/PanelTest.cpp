/*
 * Checks what closing a panel does with the items and coins laid into it. Tests fill the global
 * slots and flags by hand, call resetButton() and look at the bag, where an item goes back to the
 * cell named by its indexUI.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "itempanels/Slots.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "support/Player.h"

namespace vestarn {
namespace {

using namespace GameScr;

struct PanelTest : testing::Test {
	PanelTest()
	{
		player.starts();
		GameCanvas::currentScreen = self(&gI());
		Char::getMyChar()->arrItemBag = Array<Ref<Item>>(30);
	}

	/** An item that came from a cell of the bag. */
	static Ref<Item> itemOf(int cell)
	{
		const auto item = make<Item>();
		item->indexUI = cell;
		return item;
	}

	Player player;
};

TEST_F(PanelTest, ClosingATradeGivesEverythingBack)
{
	const Ref<Char> me = Char::getMyChar();
	me->xu = 100;
	isPaintTrade = true;
	// Cells 3 and 7 are to be filled again; the empty slot between them must be passed over.
	arrItemTradeMe = {itemOf(3), {}, itemOf(7)};
	arrItemTradeOrder = {itemOf(0)};
	coinTrade = 500;

	resetButton();

	EXPECT_EQ(me->xu, 600);
	EXPECT_TRUE(me->arrItemBag[3] && me->arrItemBag[7]);
	EXPECT_FALSE(me->arrItemBag[0]) << "the partner's";
	EXPECT_FALSE(arrItemTradeOrder[0]);
	EXPECT_FALSE(isPaintPopup());
	resetButton();
	// 100 + 500 is 600; a second close would give 1100 if coinTrade were kept.
	EXPECT_EQ(me->xu, 600) << "only once";
}

TEST_F(PanelTest, WorkbenchesGiveBackWhatIsTheBags)
{
	const struct {
		const char* name;
		bool* panel;
		int cell; // where the slot's item ends, or -1
	} cases[] = {{"refine", &isPaintTinhluyen, 4}, {"split", &isPaintSplit, -1}};
	for (const auto& c : cases) {
		Char::getMyChar()->arrItemBag[4] = nullptr;
		*c.panel = true;
		// Both benches share this slot array, so the open panel's flag decides whether the item
		// returns.
		arrItemSplit = {itemOf(4)};
		resetButton();
		EXPECT_EQ(static_cast<bool>(Char::getMyChar()->arrItemBag[4]), c.cell == 4) << c.name;
	}
}

TEST_F(PanelTest, CloseAlsoWithAnItemThatHasNoCellAnyMore)
{
	isPaintSplit = true;
	// The bag has cells 0 to 29, so 30 is the first index outside it.
	itemSplit = itemOf(30);
	resetButton();
	EXPECT_FALSE(isPaintSplit);
	EXPECT_FALSE(itemSplit);
}

TEST_F(PanelTest, WidePanelsFillTheWidth)
{
	doOpenUI(Item::UI_SPLIT);
	EXPECT_EQ(popupW, 310);
	// The split panel must be closed first, or its width would still apply.
	resetButton();
	isPaintTeam = true;
	setPopupSize(175, 200);
	EXPECT_EQ(popupW, 175);
}

} // namespace
} // namespace vestarn

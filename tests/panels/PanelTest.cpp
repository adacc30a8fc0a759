/*
 * Drives the stack of panels with simulated keys, clicks and waits, and checks the cursor, the
 * item slots, the focus and what closes together. The first cases open a NumberPanel, whose
 * content is a list of blank objects, so that a test compares identity instead of painted text.
 * The cases with people fill the list of characters on the map and read the painted rows instead.
 * Both fixtures rest on global state, such as the own character, the bag and the GameScr instance,
 * which their constructors prepare before a panel opens.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "front/TField.h"
#include "gamescreen/Screen.h"
#include "gamescreen/World.h"
#include "panels/PanelState.h"
#include "panels/PeoplePanel.h"
#include "support/AtTheDoor.h"
#include "support/MapView.h"
#include "world/MapObjects.h"

namespace vestarn {
namespace {

/** Numbers to choose from, two slots and a field to type into. */
class NumberPanel : public GridPanel {
public:
	using GridPanel::chosen;
	using GridPanel::selected;
	using Panel::slots_;

	// Carries no value: the tests tell two numbers apart by identity alone.
	struct Number : Shared {};

	void created()
	{
		slots_ = Slots(2);
		// The tests read the numbers as soon as Panels::open returns, so they have to be there by
		// then.
		for (int i = 0; i < 12; i++)
			numbers.addElement(make<Number>());
	}
	Ref<TField> field() const override { return field_; }

	MyVector<Ref<Number>> numbers;
	// Counted, so that a test notices a callback that comes twice as well as one that is missing.
	int changes = 0, closings = 0;

protected:
	Card place() const override { return Panels::popup(175, 200); }
	Array<std::string> titles() const override { return {"Số"}; }
	MyVector<Grid> grids() const override
	{
		const Card frame = place();
		// With four columns index 5 is the second cell of the second row. The count is taken from
		// the list at each call, so the grid shrinks when a test removes a number.
		return {{.place = {frame.x + 5, frame.y + 60, 113, 85}, .count = numbers.size(), .columns = 4}};
	}
	void paintCell(mGraphics& g, const Card& cell, int index) const override {}
	Ref<Shared> at(int index) const override { return numbers.elementAt(index); }
	void selectionChanged() override { changes++; }
	void closed() override { closings++; }

private:
	// The typing test clicks at (210, 70), which has to land inside this field.
	const Ref<TField> field_ = make<TField>(200, 60, 100, 20);
};

struct PanelTest : AtTheDoor {
	PanelTest()
	{
		GameScr::gI().switchToMe();
		Char::getMyChar()->cHP = Char::getMyChar()->cMaxHP = 1;
		// Thirty empty cells. putIntoBag writes by index and does not grow the array, so its cell
		// must lie between 0 and 29.
		OwnChar::items().bag = Array<Ref<Item>>(30);
	}

	static Ref<Item> putIntoBag(int cell)
	{
		const auto item = make<Item>();
		// The item's own index and its cell have to agree, as both say where it lies.
		item->indexUI = cell;
		OwnChar::items().bag[cell] = item;
		return item;
	}
};

TEST_F(PanelTest, TheCursorStaysWithWhatItIsOn)
{
	const auto panel = Panels::open<NumberPanel>();
	// Down goes from no selection to 0, right to 1, and down adds a row of four: 5, after three
	// changes.
	player.presses(host::keyDown).presses(host::keyRight).presses(host::keyDown);
	const auto fifth = panel->numbers.elementAt(5);
	ASSERT_TRUE(panel->chosen<NumberPanel::Number>() == fifth);
	ASSERT_EQ(panel->changes, 3);

	// The fifth now has index 4. The panel has to find it again and correct the index without
	// reporting a change.
	panel->numbers.removeElementAt(0);
	player.waits(3);
	EXPECT_EQ(panel->selected, 4);
	EXPECT_EQ(panel->changes, 3) << "it is still the same";

	// Taken before the removal: once the fifth is gone, this number slides from 5 to 4, right
	// under the cursor. The index stays, but the object differs, so a change is reported.
	const auto next = panel->numbers.elementAt(5);
	panel->numbers.removeElement(fifth);
	player.waits(3);
	EXPECT_TRUE(panel->chosen<NumberPanel::Number>() == next) << "what is there now";
	EXPECT_EQ(panel->changes, 4);
}

TEST_F(PanelTest, OnlyTheTopOneHasTheKeysAndGoesWithTheOneBelow)
{
	const auto below = Panels::open<NumberPanel>();
	const auto above = Panels::openOver<NumberPanel>();
	player.presses(host::keyDown);
	// A negative index means that nothing is selected.
	EXPECT_LT(below->selected, 0);
	EXPECT_EQ(above->selected, 0);
	player.presses(host::keyF2);
	EXPECT_TRUE(Panels::top() == below) << "the right soft key closes one";

	// F2 has closed this panel once already. Put back on top, it is closed a second time by the
	// reset, which takes the one below along for its first.
	Panels::add(above);
	GameScr::resetButton();
	EXPECT_FALSE(Panels::isOpen());
	EXPECT_EQ(below->closings, 1);
	EXPECT_EQ(above->closings, 2);
}

TEST_F(PanelTest, ItemsInSlotsAreNeitherDoubledNorLost)
{
	const auto panel = Panels::open<NumberPanel>();
	const auto sword = putIntoBag(3), shirt = putIntoBag(7), hat = putIntoBag(8);
	// Without a slot number an item goes into a free slot: the sword into 0, the shirt into 1.
	EXPECT_TRUE(panel->slots_.put(sword));
	EXPECT_TRUE(panel->slots_.put(shirt));
	EXPECT_FALSE(panel->slots_.put(hat)) << "both are full";
	// The sword already lies in slot 0, so this must not push the shirt out of slot 1.
	panel->slots_.put(1, sword);
	EXPECT_TRUE(panel->slots_.at(1) == shirt) << "one thing is in one slot";
	EXPECT_TRUE(Panels::hold(sword));

	// Nobody tells the slots: they have to notice that the bag has lost the sword.
	OwnChar::items().bag[3] = nullptr; // the server says so
	EXPECT_FALSE(panel->slots_.at(0));
	EXPECT_TRUE(panel->slots_.put(hat)) << "so there is room again";

	// Closing gives up the hold on the items but leaves the bag as it is.
	panel->close();
	EXPECT_FALSE(Panels::hold(shirt));
	EXPECT_TRUE(OwnChar::items().bag[7] == shirt);
}

TEST_F(PanelTest, WhoTypesDoesNotMoveTheCursor)
{
	const auto panel = Panels::open<NumberPanel>();
	player.clicks(210, 70).waits(2);
	ASSERT_TRUE(panel->field()->isFocused());
	// Each character arrives as a key and as text. The text has to enter the field once, and the
	// key must not reach the grid.
	player.presses('s').types("s").presses('2').types("2").waits(2);
	EXPECT_EQ(panel->field()->getText(), "s2");
	EXPECT_LT(panel->selected, 0);
	player.presses(host::keyDown).presses(host::keyDown);
	EXPECT_EQ(panel->selected, 0) << "out of the field, then into the grid";
}

TEST_F(PanelTest, NothingOfItOutlivesTheLogin)
{
	Panels::open<NumberPanel>();
	GameScr::gI().goods.put(Item::UI_STORE, Array<Ref<Item>>(1));
	// The next gI() has to come up with a screen that lacks the goods stored above.
	GameScr::instance = nullptr;
	EXPECT_FALSE(Panels::isOpen());
	EXPECT_FALSE(GameScr::gI().goods.get(Item::UI_STORE));
}

/** Twelve people, of whom five show. */
struct PeopleTest : PanelTest {
	PeopleTest()
	{
		enter(*practice::map(22));
		Char::getMyChar()->cx = 300;
		Char::getMyChar()->cy = 200;
		GameScr::loadCamera(true);
		for (int i = 1; i <= 12; i++) {
			const auto person = make<Char>();
			person->charID = 100 + i;
			person->cName = text("người", i);
			person->cx = 300 + i;
			person->cy = 200;
			GameScr::vCharInMap.addElement(person);
		}
		GameScr::doShowCharInMap();
		player.waits(2);
	}

	static Ref<Char> target() { return Char::getMyChar()->charFocus.get(); }
};

TEST_F(PeopleTest, KeysWheelDragAndTapReachEverybody)
{
	// More presses than there are people: a cursor that wrapped around would not end at 12.
	for (int i = 0; i < 20; i++)
		player.presses(host::keyDown);
	player.waits(20);
	EXPECT_TRUE(player.reads("12/12")) << "the list ends there";

	host::push({.kind = host::Event::wheel, .y = 9});
	player.waits(30);
	// The blank after the name keeps người10, người11 and người12 from matching.
	EXPECT_TRUE(player.reads("người1 "));
	player.clicks("người2 ").waits(3);
	EXPECT_TRUE(player.reads("2/12"));

	const auto row = *player.find("người4 ");
	// What is found is measured in screen pixels, while touches and clicks take units before
	// zooming.
	const int x = row.x / mGraphics::zoomLevel, y = row.y / mGraphics::zoomLevel;
	player.touches(x, y).drags(x, y - 30).drags(x, y - 60).waits(10);
	player.lets_go(x, y - 60).waits(30);
	EXPECT_FALSE(player.reads("người1 "));
	EXPECT_TRUE(player.reads("2/12")) << "dragging chooses nobody";
}

TEST_F(PeopleTest, ARowIsClickedWhereItIsPainted)
{
	const int name = player.find("người3 ")->y / mGraphics::zoomLevel;
	const int x = player.find("người3 ")->x / mGraphics::zoomLevel;
	const int above = player.find("người2 ")->y / mGraphics::zoomLevel;
	// With names at 100 and 124 a row is 24 high, row three begins at 116, and the clicks go to
	// 117 and 138, just inside its two edges.
	const int height = name - above, top = name - 8; // of the row: its text stands in the middle
	for (const int y : {top + 1, top + height - 2}) {
		// Choosing row two first makes sure that 3/12 comes from the click under test and not from
		// the round before.
		player.clicks(x, above).waits(2);
		player.clicks(x, y).waits(2);
		EXPECT_TRUE(player.reads("3/12")) << y - top;
	}
}

TEST_F(PeopleTest, TheChosenOneStaysTheTargetUntilReleased)
{
	player.clicks("người3 ").waits(2);
	player.clicks(mResources::SELECT).waits(2);
	EXPECT_FALSE(Panels::isOpen());
	ASSERT_TRUE(target());
	EXPECT_EQ(target()->cName, "người3");
	EXPECT_FALSE(GameScr::gI().center) << "the fire key strikes again";

	GameScr::doShowCharInMap();
	player.waits(10);
	EXPECT_TRUE(player.reads("3/12")) << "the list begins at the target";
	player.clicks(mResources::UNSELECT).waits(2);
	EXPECT_FALSE(target());
}

} // namespace
} // namespace vestarn

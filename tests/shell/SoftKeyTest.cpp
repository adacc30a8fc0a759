/*
 * Sends touches and key presses to a screen whose three soft keys append their numbers to a list,
 * so the list tells which actions ran, how often and in what order. AtTheDoor has brought the
 * client past its splash by the time the fixture makes this screen the current one.
 */
#include "front/Command.h"
#include "front/Dialog.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

/** Counts what its soft keys do. */
struct KeyedScreen : mScreen {
	SoftKeys softKeys() override { return {key("left", 1), key("centre", 2), key("right", 3)}; }

	Ref<Command> key(const std::string& caption, int number)
	{
		// The command keeps a bare pointer to the screen, so it must not run after the screen is
		// gone.
		return make<Command>(caption, [this, number] { done.push_back(number); });
	}

	std::vector<int> done;
};

struct SoftKeyTest : AtTheDoor {
	SoftKeyTest()
	{
		screen->switchToMe();
		// The base class has started the client already, so the canvas has its final size here.
		right = GameCanvas::w - 20;
		bottom = GameCanvas::h - 10;
	}

	Ref<KeyedScreen> screen = make<KeyedScreen>();
	int right, bottom;
};

using Actions = std::vector<int>;

TEST_F(SoftKeyTest, ATouchActsOnceWhereItEnds)
{
	player.clicks(20, bottom).clicks(GameCanvas::w / 2, bottom).clicks(right, bottom);
	player.waits(3);
	EXPECT_EQ(screen->done, (Actions{1, 2, 3}));
}

TEST_F(SoftKeyTest, ATouchThatEndsElsewhereDoesNothing)
{
	// The first touch leaves the key before it ends, the second begins elsewhere and ends on it;
	// neither may count.
	player.touches(right, bottom).drags(right, 100).lets_go(right, 100);
	player.touches(right, 100).drags(right, bottom).lets_go(right, bottom);
	EXPECT_EQ(screen->done, Actions{});
	player.clicks(right, bottom);
	EXPECT_EQ(screen->done, Actions{3}) << "once, whatever was touched before";
}

TEST_F(SoftKeyTest, ATouchThatMovesOnTheKeyDoesNothing)
{
	// Both ends lie on the left key, yet moving from 20 to 40 makes this a drag and no click.
	player.touches(20, bottom).drags(40, bottom).lets_go(40, bottom).waits(2);
	EXPECT_EQ(screen->done, Actions{});
}

TEST_F(SoftKeyTest, KeysDoTheSame)
{
	player.presses(host::keyF1).presses(host::keyReturn).presses(host::keyF2);
	EXPECT_EQ(screen->done, (Actions{1, 2, 3}));
}

TEST_F(SoftKeyTest, ADialogCoversThem)
{
	GameCanvas::startOKDlg("Wait");
	player.clicks(20, bottom);
	EXPECT_EQ(screen->done, Actions{});
	player.waits(5);
	// Return is also the centre soft key, so the press must end at the dialog and not add a 2.
	player.presses(host::keyReturn);
	EXPECT_FALSE(GameCanvas::currentDialog);
	EXPECT_EQ(screen->done, Actions{}) << "the key that closed the dialog";
}

} // namespace
} // namespace vestarn

#include "front/Command.h"
#include "front/Dialog.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

/** Counts what its soft keys do. */
struct KeyedScreen : mScreen, IActionListener {
	void created()
	{
		left = make<Command>("left", self(this), 1);
		center = make<Command>("centre", self(this), 2);
		right = make<Command>("right", self(this), 3);
	}
	void perform(int idAction, const Parameter&) override { done.push_back(idAction); }

	std::vector<int> done;
};

struct SoftKeyTest : AtTheDoor {
	SoftKeyTest()
	{
		mScreen::cmdW = 70;
		screen->switchToMe();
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
	player.touches(right, bottom).drags(right, 100).lets_go(right, 100);
	player.touches(right, 100).drags(right, bottom).lets_go(right, bottom);
	EXPECT_EQ(screen->done, Actions{});
	player.clicks(right, bottom);
	EXPECT_EQ(screen->done, Actions{3}) << "once, whatever was touched before";
}

TEST_F(SoftKeyTest, NoneStaysLitAfterATouchThatMoved)
{
	player.touches(20, bottom);
	EXPECT_EQ(mScreen::keyTouch, 0);
	player.drags(40, bottom).lets_go(40, bottom).waits(2);
	EXPECT_EQ(mScreen::keyTouch, -1);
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
	player.presses(host::keyReturn);
	EXPECT_FALSE(GameCanvas::currentDialog);
	EXPECT_EQ(screen->done, Actions{}) << "the key that closed the dialog";
}

} // namespace
} // namespace vestarn

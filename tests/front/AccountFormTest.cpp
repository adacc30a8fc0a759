/*
 * Checks the form in which a guest registers an own account while the game goes on behind it. The
 * fixture enters the game, and opens() shows the form and gives it time to settle. The tests go
 * through its four fields by keys, leave it in different ways and look at what remains: the game's
 * screen, the camera, dialogs and typed texts.
 */
#include "front/LoginScr.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "support/Player.h"
#include "world/TileMap.h"

namespace vestarn {
namespace {

/** A guest who plays looks at the form for an own account. */
struct AccountForm : testing::Test {
	AccountForm()
	{
		lan.entersAs("lanhoa");
		lan.waits(50); // until the camera has come to rest
	}

	void opens()
	{
		GameCanvas::loginScr->switchToMe(true);
		lan.waits(50);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(AccountForm, LeavesTheGameBehindItAsItWas)
{
	// Holds the screen object itself, so that a newly built GameScr after closing would be
	// noticed.
	const Ref<GameScr::Screen> screen = GameScr::instance;
	const int land = TileMap::bgID, camera = GameScr::view.x;
	opens();
	EXPECT_EQ(GameScr::view.x, camera);
	lan.clicks("Hủy").waits();
	EXPECT_EQ(GameCanvas::currentScreen, screen);
	EXPECT_EQ(GameScr::instance, screen) << "the chat line writes for it";
	EXPECT_EQ(TileMap::bgID, land);
}

TEST_F(AccountForm, LeftAndRightMoveTheCaretUpDownAndTabChangeTheField)
{
	opens();
	// From the end of "ln47" three steps to the left put the caret behind the l, so the a makes
	// "lan47".
	lan.types("ln47").presses(host::keyLeft).presses(host::keyLeft).presses(host::keyLeft).types("a");
	EXPECT_TRUE(lan.reads("lan47"));
	// Down leads to the password, one Tab to its repetition and the next to the last field. The
	// caret of the first field stays behind the a, which is why the x below gives "laxn47".
	lan.presses(host::keyDown).types("secret").presses(host::keyTab).presses(host::keyTab).types("lan@vn");
	EXPECT_TRUE(lan.reads("******"));
	EXPECT_TRUE(lan.reads("lan@vn"));
	lan.presses(host::keyDown).types("x");
	EXPECT_TRUE(lan.reads("laxn47")) << "the first field follows the last one";
}

TEST_F(AccountForm, EnterLeadsToTheNextFieldAndBehindTheLastOneItIsOK)
{
	opens();
	for (const char* const text : {"lan47", "secret", "secret"})
		lan.types(text).presses(host::keyReturn);
	lan.types("lan@vn");
	EXPECT_TRUE(lan.reads("lan@vn"));
	// Return in the first three fields has moved on without asking anything. In the fourth it
	// brings the question.
	EXPECT_FALSE(GameCanvas::currentDialog);
	lan.presses(host::keyReturn).waits();
	EXPECT_TRUE(lan.reads("Đồng ý"));
	lan.clicks("Không").waits();
	lan.clicks("Hủy").waits();

	opens();
	for (const char* const text : {"lan47", "***", "lan@vn"})
		EXPECT_FALSE(lan.reads(text)) << "whoever types again would have it twice";
}

TEST_F(AccountForm, EscapeLeavesItWithoutARequest)
{
	opens();
	lan.types("lan47").presses(host::keyDown).types("secret").presses(host::keyEscape);
	EXPECT_EQ(GameCanvas::currentScreen, GameScr::instance);
	EXPECT_FALSE(GameCanvas::currentDialog);

	// Losing the connection leads back to the front screens, where the form can be opened without
	// a game behind it.
	world.command("drop");
	lan.waits(5);
	lan.clicks("OK").waits();
	lan.clicks("Đổi tài khoản").waits();
	lan.clicks("Tiếp tục").waits();
	lan.types("x").presses(host::keyEscape).waits();
	EXPECT_TRUE(lan.reads("Chơi tiếp"));
	EXPECT_FALSE(lan.reads("Chơi tiếp: ")) << "nothing was confirmed";
}

TEST_F(AccountForm, MayBeReadForLongWhileTheGuestPlays)
{
	opens();
	// Sets the tick so that it reaches 10001 during the wait. With a stepLength of 40, patience is
	// 21000 / 40 = 525 steps, the tick starts at 9476 and the last ten steps lie beyond the mark.
	constexpr int everySteps = 10'001, patience = 21'000 / stepLength;
	GameCanvas::gameTick = everySteps - patience;
	EXPECT_TRUE(lan.waits(patience + 10)) << "the client has ended";
}

TEST_F(AccountForm, ClosesWithTheAnswer)
{
	opens();
	// The server's dialog would otherwise cover the screen and hide whether the form closed by
	// itself.
	world.command("withhold SERVER_DIALOG");
	// Three fields are filled and the last stays empty; the form goes through all the same.
	lan.types("lan47").presses(host::keyTab).types("secret").presses(host::keyTab).types("secret");
	lan.clicks("OK").clicks("Tiếp tục").waits(5);
	EXPECT_EQ(GameCanvas::currentScreen, GameScr::instance);
	EXPECT_FALSE(GameCanvas::currentDialog);
}

} // namespace
} // namespace vestarn

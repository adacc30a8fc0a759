#include "front/LoginScr.h"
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
	const Ref<GameScr::Screen> screen = GameScr::instance;
	const int land = TileMap::bgID, camera = GameScr::cmx;
	opens();
	EXPECT_EQ(GameScr::cmx, camera);
	lan.clicks("Hủy").waits();
	EXPECT_EQ(GameCanvas::currentScreen, screen);
	EXPECT_EQ(GameScr::instance, screen) << "the chat line writes for it";
	EXPECT_EQ(TileMap::bgID, land);
}

TEST_F(AccountForm, LeftAndRightMoveTheCaretUpDownAndTabChangeTheField)
{
	opens();
	lan.types("ln47").presses(host::keyLeft).presses(host::keyLeft).presses(host::keyLeft).types("a");
	EXPECT_TRUE(lan.reads("lan47"));
	lan.presses(host::keyDown).types("secret").presses(host::keyTab).presses(host::keyTab).types("lan@vn");
	EXPECT_TRUE(lan.reads("******"));
	EXPECT_TRUE(lan.reads("lan@vn"));
	lan.presses(host::keyDown).types("x");
	EXPECT_TRUE(lan.reads("laxn47")) << "the first field follows the last one";
}

} // namespace
} // namespace vestarn

/*
 * Runs the whole client against a test server and checks what the canvas does around a screen: who
 * gets the keys, what is painted, what a failure or loading stops, and where a lost connection
 * leads. CountingScreen records which of its methods the canvas calls and can throw from each of
 * them. A test first calls begin(), which starts the client and puts that screen in front; those
 * about connections then take the server's end as a Peer and drop it.
 */
#include "core/Text.h"
#include "data/mResources.h"
#include "front/Dialog.h"
#include "front/LanguageScr.h"
#include "front/Menu.h"
#include "front/SelectServerScr.h"
#include "net/Session.h"
#include "shell/Input.h"
#include "shell/Timer.h"
#include "support/Player.h"
#include "support/TestServer.h"

namespace vestarn {
namespace {

/** Fails wherever it can, if told to. */
struct CountingScreen : mScreen {
	void update() override { does(updates); }
	void updateKey() override { does(keys); }
	void advance() override { does(advances); }
	void paint(mGraphics& g) override
	{
		// Leaves the graphics moved away and cut to one pixel, so a dialog is readable afterwards
		// only if the canvas starts it from a fresh state.
		g.translate(1000, 1000);
		g.setClip(0, 0, 1, 1);
		does(paints);
	}

	void does(int& counter)
	{
		// Counted before the throw, so a call that fails is seen as well.
		counter++;
		if (isBroken)
			throw Failure("broken for the test");
	}

	bool isBroken = false;
	int updates = 0, keys = 0, advances = 0, paints = 0;
};

struct CanvasTest : testing::Test {
	// The port has to be set before the player starts, as the client connects then.
	CanvasTest() { host::settings().serverPort = server->port; }

	void begin()
	{
		player.starts();
		player.waits(8);
		screen->switchToMe();
	}

	/** The server's end of a connection that has stood for two seconds. */
	Peer connectedPeer()
	{
		Peer peer = server->accept();
		peer.receivePlain(3); // the request for a key
		player.waits(50);
		return peer;
	}

	/** The beginning of a text, as its first line shows it. */
	static std::string start(const std::string& text) { return lettersOf(text, 0, 20); }

	// Optional so that a test can end the server while the player lives on.
	std::optional<TestServer> server{std::in_place};
	Player player;
	const Ref<CountingScreen> screen = make<CountingScreen>();
};

TEST_F(CanvasTest, ABrokenScreenHidesNothingElse)
{
	begin();
	screen->isBroken = true;
	GameCanvas::startOKDlg("Read me");
	player.waits(3);
	EXPECT_TRUE(player.reads("Read me"));
	// Three steps give three calls although each one throws: a failure neither ends the step nor
	// switches the screen off. The keys go to the dialog.
	EXPECT_EQ(screen->updates, 3);
	EXPECT_EQ(screen->keys, 0);
	EXPECT_EQ(screen->advances, 3);
	EXPECT_EQ(screen->paints, 3);
	player.presses(host::keyEscape);
	EXPECT_FALSE(player.reads("Read me"));
}

TEST_F(CanvasTest, WhileAMapLoadsNothingOfTheScreenWorks)
{
	begin();
	GameCanvas::isLoading = true;
	player.presses(host::keyF2);
	EXPECT_EQ(screen->updates, 0);
	EXPECT_EQ(screen->paints, 0);
	EXPECT_EQ(screen->keys, 0);
	GameCanvas::isLoading = false;
	// A key pressed during loading must not wait in the table and work once the map is there.
	EXPECT_FALSE(GameCanvas::keyPressedz[GameCanvas::rightSoftKey]) << "nor afterwards";
}

TEST_F(CanvasTest, AMenuTakesTheKeysAndADialogCoversIt)
{
	begin();
	GameCanvas::menu->startAt({make<Command>("Row")}, 3);
	player.waits(40);
	EXPECT_TRUE(player.reads("Row"));
	EXPECT_EQ(screen->keys, 0);
	GameCanvas::startOKDlg("Over it");
	player.waits();
	EXPECT_FALSE(player.reads("Row"));
	EXPECT_EQ(screen->keys, 0);
}

TEST_F(CanvasTest, TheFireKeyAnswersYes)
{
	begin();
	GameCanvas::startYesNoDlg("Continue?", [] { GameCanvas::languageScr->switchToMe(); });
	player.presses(host::keyReturn);
	EXPECT_TRUE(GameCanvas::currentScreen == GameCanvas::languageScr);
}

TEST_F(CanvasTest, ARefusedConnectionIsTold)
{
	// With the server gone before the start, nobody listens on the port and the connection is
	// refused.
	server.reset();
	player.starts();
	ASSERT_TRUE(player.waitsForText(start(mResources::SERVER_MAINTENANCE)));
	player.waits(8);
	player.presses(host::keyReturn);
	EXPECT_FALSE(GameCanvas::currentDialog);
	EXPECT_TRUE(GameCanvas::currentScreen == GameCanvas::selectsvScr);
}

TEST_F(CanvasTest, ALostConnectionLeadsBackToTheServersAndIsTold)
{
	begin();
	Peer peer = connectedPeer();
	// Set by hand, as the test server goes through no login.
	Session_ME::isLoggedIn = true;
	peer.drop();
	EXPECT_TRUE(player.waitsForText(start(mResources::LINE_LOST)));
	EXPECT_TRUE(GameCanvas::currentScreen == GameCanvas::selectsvScr);
}

TEST_F(CanvasTest, TheServersLastWordStaysToBeRead)
{
	begin();
	Peer peer = connectedPeer();
	Session_ME::isLoggedIn = true;
	GameCanvas::startOKDlg("You are banned");
	peer.drop();
	ASSERT_TRUE(player.waitsFor([] { return GameCanvas::currentScreen == GameCanvas::selectsvScr; }));
	player.waits();
	EXPECT_TRUE(player.reads("You are banned"));
}

TEST_F(CanvasTest, TheTimerOfTheLogOutLeadsBackToTheServers)
{
	begin();
	Timer::setTimer(GameCanvas::resetToLoginScr, 1000);
	// A step takes 40 ms, so 25 of them make exactly the 1000 of the timer, which fires only in
	// the step after.
	player.waits(25);
	EXPECT_TRUE(GameCanvas::currentScreen == screen);
	player.waits();
	EXPECT_TRUE(GameCanvas::currentScreen == GameCanvas::selectsvScr);
}

TEST_F(CanvasTest, TheAgeNoticeRunsOnlyWhereItDoesNotFit)
{
	begin();
	GameCanvas::isKiemduyet = true;
	player.waits(5);
	EXPECT_EQ(GameCanvas::ageNoticeX, 0);
	GameCanvas::w = 100;
	player.waits(5);
	// One pixel to the left in each step once the window is too narrow. At that pace 435 more
	// steps reach -440, and the next one puts the notice back at the right edge, 100.
	EXPECT_EQ(GameCanvas::ageNoticeX, -5);
	player.waits(436);
	EXPECT_EQ(GameCanvas::ageNoticeX, 100);
}

} // namespace
} // namespace vestarn

/*
 * Plays against a practice world that sends dialogs faster than the player closes them, and checks
 * that Escape still leads to the question whether to leave and that its button still works. The
 * fixture logs in first; pours then adds numbered texts, so that a test can tell which dialog lies
 * in front.
 */
#include "data/mResources.h"
#include "handler/Controller.h"
#include "net/Session.h"
#include "panels/GameMenu.h"
#include "support/Player.h"

/** A server that sends more than anybody can read or close: the player can leave. */
namespace vestarn {
namespace {

struct Flood : testing::Test {
	Flood() { lan.takesAnyPicture().entersAs("lanhoa"); }

	void pours()
	{
		for (int i = 0; i < 20; i++)
			world.command(text("send SERVER_DIALOG U:\"Tin ", poured++, "\""));
	}

	PracticeWorld world;
	Player lan{world};
	int poured = 0;
};

TEST_F(Flood, EscapeAgainAndAgainAsksWhetherToLeave)
{
	for (int press = 0; press < 8; press++) {
		EXPECT_FALSE(lan.reads(mResources::DOYOUWANTEXIT2));
		pours();
		lan.waits(5);
		lan.presses(host::keyEscape);
	}
	ASSERT_TRUE(lan.reads(mResources::DOYOUWANTEXIT2));
	lan.presses(host::keyEscape).waits(2);
	// Seven presses closed Tin 0 to Tin 6 and the eighth brought the question, so Tin 7 is the
	// next to show.
	EXPECT_TRUE(lan.reads("Tin 7")) << "which lay in front";
	for (int press = 0; press < 7; press++)
		lan.presses(host::keyEscape);
	ASSERT_TRUE(lan.reads(mResources::DOYOUWANTEXIT2));
	pours();
	lan.waits(10);
	lan.clicks(mResources::YES).waits(5);
	EXPECT_FALSE(Session_ME::connected());
}

TEST_F(Flood, WhatHappensBehindAQuestionLeavesItsClickAlone)
{
	GameMenu::askToLeave();
	lan.waits(10);
	const auto yes = lan.find(mResources::YES);
	ASSERT_TRUE(yes);
	// The found box is in zoomed pixels, a touch is not: at a zoom of 2, an x of 300 with a width
	// of 40 gives 320 / 2 = 160.
	const int x = (yes->x + yes->w / 2) / mGraphics::zoomLevel;
	const int y = (yes->y + yes->h / 2) / mGraphics::zoomLevel;
	const auto waitsInVain = [&] {
		world.command("send SHOW_WAIT U:\"Chờ chút\"");
		world.command("send END_WAIT");
		world.command("send OPEN_UI_MENU U:\"Mua\"");
	};
	waitsInVain();
	lan.touches(x, y);
	waitsInVain();
	lan.lets_go(x, y).waits(5);
	EXPECT_FALSE(Session_ME::connected());
}

/** Each takes long. */
struct SlowHandler : IMessageHandler {
	SlowHandler() { Session_ME::gI().setHandler(*this); }
	// The session was given this very object, so the Controller has to be back before it is
	// destroyed.
	~SlowHandler() { Session_ME::gI().setHandler(Controller::gI()); }
	void onMessage(Message&) override
	{
		// Moves the clock by 60 for each message, so a limit by time shows as a count: two
		// messages make 120, and the other eighteen wait.
		Clock::turn(60);
		taken++;
	}
	void onConnectionFail() override {}
	void onDisconnected() override {}
	void onConnectOK() override {}

	int taken = 0;
};

TEST_F(Flood, TakesItsShareOfATurnWhateverThePlayerDoesMeanwhile)
{
	SlowHandler handler;
	pours();
	for (int i = 0; i < 10; i++)
		host::push({.kind = host::Event::wheel, .y = 1});
	lan.waits();
	EXPECT_EQ(handler.taken, 2);
}

} // namespace
} // namespace vestarn

/*
 * Checks which of several things that open at once lies in front, what lies behind it, and that no
 * key or click reaches the wrong one. A player acts in a practice world, whose commands make the
 * server send pages, notices, menus and panels; each test then compares InFront::top() with the
 * expected layer and looks for words on the screen. Requests are counted on the world's side,
 * mostly after "forget" has emptied its list. Escape is the way back, so closing in turn also
 * shows the order in which things lie.
 */
#include "shell/InFront.h"
#include "chars/CharItems.h"

#include "autoplay/Code.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "features/BijuuRaidScr.h"
#include "features/MarroUtilityCenterScr.h"
#include "front/ChatPopup.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/Menu.h"
#include "front/Questions.h"
#include "gamescreen/Screen.h"
#include "itempanels/TradePanel.h"
#include "panels/ServerMenus.h"
#include "shell/Dialogs.h"
#include "support/Player.h"
#include "world/MapScr.h"

namespace vestarn {
namespace {

constexpr int toLook = 15; // steps until somebody has seen what is new

/** Lan stands in the village. */
struct InFrontTest : testing::Test {
	// The waiting lets the client finish entering before a test opens anything.
	InFrontTest() { lan.entersAs("lanhoa").waits(100); }

	/** What she has asked somebody for, if it is a page. */
	void comes(const std::string& command)
	{
		// Has to come before the command: whether a page was awaited decides if it may come
		// forward.
		ServerMenus::awaitPage();
		const std::string answer = world.command(command);
		// A mistyped command fails here, instead of passing as a message that changed nothing.
		ASSERT_FALSE(answer.starts_with("error")) << answer;
		lan.waits(toLook);
	}

	/** True when it leads to the map, where the keys are free. */
	bool leavesByEscape()
	{
		// Four presses are enough for what these tests pile up; the limit keeps a layer that
		// refuses to close from running the loop forever.
		for (int presses = 0; presses < 4 && InFront::top() != InFront::map; presses++)
			lan.presses(host::keyEscape).waits(2);
		return InFront::top() == InFront::map;
	}

	PracticeWorld world;
	Player lan{world};
};

// This and the openers below are free functions, so that a table can hold them as plain pointers.
void openCentre(InFrontTest& t)
{
	MarroUtilityCenterScr::gI().open();
	t.lan.waits(toLook);
}

void openWorldMap(InFrontTest& t)
{
	MapScr::gI().switchToMe();
	t.lan.waits(2);
}

void openTrade(InFrontTest& t) { t.comes("send OPEN_UI_TRADE U:BéMây"); }

void openMenu(InFrontTest& t)
{
	// The entry does nothing, so only the menu's place in front matters.
	GameCanvas::menu->startAt({make<Command>("Một", [] {})}, 0);
	t.lan.waits(toLook);
}

void askNpc(InFrontTest& t)
{
	// A silent world leaves the question unanswered, so the wait is still in front when it is
	// checked. Speech is given back at the end, and the caller sends the answer of its choice.
	t.world.command("silent");
	ServerMenus::askForMenu(6, ServerMenus::Asker::player);
	t.lan.waits(2);
	ASSERT_EQ(InFront::top(), InFront::wait);
	t.world.command("silent off");
}

/** What the server opens comes forward, and what it says is read where the player looks. */
TEST_F(InFrontTest, NothingOpensUnseen)
{
	// Each row opens something, lets a message come over it and names a text that must be readable
	// and the layer that must be in front.
	const struct {
		const char* name;
		void (*opens)(InFrontTest&);
		const char *comes, *reads;
		InFront::Layer inFront;
	} cases[] = {
		{"trade over a feature screen", openCentre, "send OPEN_UI_TRADE U:BéMây", "BéMây", InFront::panel},
		{"shop over a feature screen", openCentre, "shop 14", "Lượng", InFront::panel},
		{"page over a feature screen", openCentre, "send ALERT_MESSAGE U:Tin U:\"Hội làng\"", "Hội làng",
		 InFront::panel},
		{"page over a trade", openTrade, "send ALERT_MESSAGE U:Tin U:\"Hội làng\"", "Hội làng",
		 InFront::panel},
		{"feature screen over a menu", openMenu, "feature MARRO_SEASON", "MÙA GIẢI", InFront::screen},
		{"shop over a menu", openMenu, "shop 14", "Lượng", InFront::panel},
		{"notice over a feature screen", openCentre, "send SERVER_MESSAGE U:\"Bạn nhận 5 Xu\"",
		 "Bạn nhận 5 Xu", InFront::screen},
		{"notice over the world map", openWorldMap, "send SERVER_MESSAGE U:\"Bạn nhận 6 Xu\"",
		 "Bạn nhận 6 Xu", InFront::screen},
		{"feature screen over a trade", openTrade, "feature MARRO_SEASON", "MÙA GIẢI", InFront::screen},
		{"feature screen from somebody who was asked", askNpc, "feature MARRO_SEASON", "MÙA GIẢI",
		 InFront::screen},
		{"notice from somebody who was asked", askNpc, "send SERVER_MESSAGE U:\"Hôm nay nghỉ\"",
		 "Hôm nay nghỉ", InFront::map},
	};
	for (const auto& [name, opens, message, reads, inFront] : cases) {
		SCOPED_TRACE(name);
		// A failed ASSERT leaves only the helper it stands in; the wrapper makes it end the test
		// as well.
		ASSERT_NO_FATAL_FAILURE(opens(*this));
		ASSERT_NO_FATAL_FAILURE(comes(message));
		EXPECT_TRUE(lan.reads(reads));
		// A notice takes no layer of its own: the feature screen, the world map or the map stays
		// in front below it.
		EXPECT_EQ(InFront::top(), inFront);
		// Tests the way back and also clears the ground for the next row.
		EXPECT_TRUE(leavesByEscape());
		lan.waits(100); // the notice has gone
	}
}

/** Words before it take nothing away, and what would disturb is told of. */
TEST_F(InFrontTest, APageComesForWhoeverStillWaitsForIt)
{
	const auto sends = [&](const char* message) {
		// Gives back a function, so that a row of the table holds the message and sends it only
		// when its turn comes. The pointer is copied, as the parameter is gone by then.
		return [=, this] {
			ASSERT_FALSE(world.command(message).starts_with("error"));
			lan.waits(toLook);
		};
	};
	const auto strikes = [&] {
		lan.presses(host::keyReturn);
		// Up to 150 steps for the first stroke. It counts from a lastStroke of 0, so a row that
		// strikes earlier would let this one pass without a stroke.
		for (int steps = 0; steps < 150 && Char::getMyChar()->lastStroke == 0; steps++)
			lan.waits();
		ASSERT_GT(Char::getMyChar()->lastStroke, 0);
	};
	const auto hears = [&] {
		// Somebody else is asked while the page is awaited, and answers with a question of his
		// own.
		askNpc(*this);
		world.command("send OPEN_UI_CONFIRM s:6 U:\"Mài kiếm không?\" b:1 U:Thôi");
		lan.waits(toLook);
		ASSERT_EQ(InFront::top(), InFront::menu);
	};
	const auto isAskedByItself = [&] {
		// The same kind of request, but made for the auto-play and not by the player.
		ServerMenus::askForMenu(25, ServerMenus::Asker::autoPlay);
		lan.waits(toLook);
		ASSERT_EQ(InFront::top(), InFront::menu);
	};
	// The page opens; or it stays back and a line tells of it; or it stays back without a word, as
	// something else has answered the request.
	enum Fate { comesForward, isTold, isNotMeant };
	const struct {
		const char* name;
		std::function<void()> before;
		Fate fate;
	} cases[] = {
		{"speech", sends("send OPEN_UI_SAY s:0 U:\"Chào con\""), comesForward},
		{"long words", sends("send ALERT_MESSAGE U:Tin U:\"Hội làng\""), comesForward},
		{"line", sends("send SERVER_MESSAGE U:\"Bạn nhận 5 Xu\""), comesForward},
		{"notice", sends("send SERVER_DIALOG U:\"Hội làng\""), comesForward},
		{"somebody else's question", hears, comesForward},
		{"menu for the auto-play", isAskedByItself, comesForward},
		{"panel", sends("shop 14"), isNotMeant},
		{"auction", sends("send LOAD_ITEM_AUCTION b:0 i:0"), isNotMeant},
		{"zones", sends("send OPEN_UI_ZONE b:2 b:3 b:0 b:5 b:0"), isNotMeant},
		{"field", sends("send OPEN_TEXT_BOX_ID U:Tên s:5"), isNotMeant},
		{"question", sends("send OPEN_UI_CONFIRM_ID b:1 U:\"Vào không?\""), isNotMeant},
		{"written", [&] { lan.presses('0').types("chào").presses(host::keyReturn).waits(2); }, isTold},
		{"another map", sends("go 21 17"), isTold},
		{"struck", strikes, isTold},
	};
	lan.takesAnyPicture();
	for (const auto& [name, before, fate] : cases) {
		SCOPED_TRACE(name);
		lan.waits(100); // the last notice has gone
		// The wait begins before the row's event, which may end it or leave it standing.
		ServerMenus::awaitPage();
		ASSERT_NO_FATAL_FAILURE(before());
		// What the event opened is closed first, so the layer seen below is the page's own doing.
		ASSERT_TRUE(leavesByEscape());
		// Sent without comes(), which would call awaitPage() again and renew the very wait that is
		// being tested.
		world.command("feature GEM_SANCTUM");
		lan.waits(toLook);
		EXPECT_EQ(InFront::top(), fate == comesForward ? InFront::screen : InFront::map);
		EXPECT_EQ(lan.reads("Trang bạn hỏi đã đến"), fate == isTold);
		leavesByEscape();
		// Whatever became of the first page, a new request must work, so no row leaves a refusal
		// behind.
		comes("feature GEM_SANCTUM");
		EXPECT_EQ(InFront::top(), InFront::screen) << "asked for again";
		leavesByEscape();
	}
}

TEST_F(InFrontTest, NothingComesOverALineThatIsWritten)
{
	// The line is open and holds text, which a screen or panel in front would take away from the
	// writer.
	ChatTextField::gI().startChatPC(self(&GameScr::gI()), "Công cộng", true);
	lan.waits(2);
	lan.types("xin chào");
	for (const char* message : {"feature GEM_SANCTUM", "send ALERT_MESSAGE U:Tin U:\"Hội làng\""}) {
		comes(message);
		EXPECT_EQ(InFront::top(), InFront::chatLine) << message;
		// The typed text must be whole, not just the line still open.
		EXPECT_TRUE(lan.reads("xin chào")) << message;
	}
	EXPECT_TRUE(lan.reads("Trang bạn hỏi đã đến"));
}

TEST_F(InFrontTest, OnlyWhoWaitsForAPageIsToldThatItIsBroken)
{
	for (const bool isAwaited : {false, true}) {
		// Both rounds get the same shortened page and differ only in the wait, so the complaint
		// depends on that alone.
		world.command("cut 12");
		if (isAwaited)
			ServerMenus::awaitPage();
		world.command("feature GEM_SANCTUM");
		lan.waits(toLook);
		EXPECT_EQ(lan.reads("Không đọc được"), isAwaited);
	}
}

/** To leave the raid after its end would be to leave the party. */
TEST_F(InFrontTest, AnAgreementToWhatHasEndedSendsNothing)
{
	// Sends the state of the raid; the flag after the zeros is the only part that changes, 1 while
	// the fight goes on and 0 after its end.
	const auto tells = [&](bool isFighting) {
		world.command(text("send BIJUU_RAID b:0 z:1 s:1 b:2 b:6 b:1 b:3 s:600 z:0 z:", int{isFighting},
						   " b:1 b:3 s:500 U:A l:9 l:9 i:0 i:0 l:0 l:0 l:0 i:0 i:0 b:0 b:0"));
		lan.waits(toLook);
	};
	lan.takesAnyPicture(); // the question covers the page
	for (const bool hasEnded : {true, false}) {
		BijuuRaidScr::gI().open();
		lan.waits(toLook);
		tells(true);
		lan.clicks("Rời raid").waits(toLook);
		ASSERT_TRUE(lan.reads("Bạn sẽ mất lượt này"));
		// The state changes while the question is still open, so the agreement meets a raid that
		// may have ended since.
		tells(!hasEnded);
		// Forgetting comes after the page has asked for its state, so only what the agreement
		// sends is counted.
		world.command("forget");
		lan.clicks(mResources::YES).waits(2);
		// No request after the end, exactly one while the fight goes on. The second round shows
		// that the button works at all.
		EXPECT_EQ(world.count("BIJUU_RAID"), !hasEnded);
	}
}

TEST_F(InFrontTest, ATradeOutlivesWhatComesByItself)
{
	openTrade(*this);
	// Kept to compare with: a trade that was closed and opened anew would be another object.
	const auto trade = Panels::find<TradePanel>();
	ASSERT_TRUE(trade);
	world.command("forget");
	// Answers to things she has not asked for: the trade doesn't even get covered.
	for (const char* late : {"send notmap -86 U:\"Chưa được\"", "send INPUT_COIN_CLAN i:900",
							 "send SEND_ITEM_TO_AUCTION b:0 i:900"}) {
		comes(late);
		EXPECT_EQ(Panels::top(), trade) << late;
	}
	for (const char* message :
		 {"feature MARRO_SEASON", "send ALERT_MESSAGE U:Tin U:\"Hội làng\"",
		  "send OPEN_UI_ZONE b:2 b:3 b:0 b:5 b:0", "shop 8", "send LOAD_ITEM_AUCTION b:0 i:0"}) {
		comes(message);
		// These may lie over the trade, but one Escape closes only them and gives the same trade
		// back.
		lan.presses(host::keyEscape).waits(3);
		EXPECT_EQ(Panels::top(), trade) << message;
	}
	// Counted before the last Escape, which is the one that is meant for the trade and must cancel
	// it.
	EXPECT_EQ(world.count("TRADE_CANCEL"), 0);
	lan.presses(host::keyEscape).waits(3);
	EXPECT_EQ(world.count("TRADE_CANCEL"), 1);
}

/** Whichever comes first: what lies over the other one is closed, and the other one is there. */
TEST_F(InFrontTest, WordsAndThePageThatCameWithThemAreBothRead)
{
	const char* const words = "send ALERT_MESSAGE U:Tin U:\"Hội làng\"";
	const struct {
		const char *comes, *reads;
		InFront::Layer layer;
	} pages[] = {
		{"shop 14", "Lượng", InFront::panel},
		{"feature MARRO_SEASON", "MÙA GIẢI", InFront::screen},
		{"send OPEN_UI_TRADE U:BéMây", "BéMây", InFront::panel},
		{"send OPEN_UI_ZONE b:2 b:3 b:0 b:5 b:0", "Khu vực", InFront::panel},
		{"send OPEN_UI_CONFIRM s:6 U:\"Mài kiếm không?\" b:1 U:Thôi", "Thôi", InFront::menu},
	};
	lan.takesAnyPicture(); // one lies over the other
	for (const auto& [page, says, layer] : pages)
		for (const bool areWordsFirst : {true, false}) {
			SCOPED_TRACE(text(page, areWordsFirst ? " after" : " before", " the words"));
			// The question comes from somebody who was asked, so he has to be asked first.
			if (layer == InFront::menu)
				askNpc(*this);
			comes(areWordsFirst ? words : page);
			comes(areWordsFirst ? page : words);
			// The later one lies in front, except that a menu stays over words that come after it.
			// A shop before the words is covered by them; a menu before the words is not.
			const bool isPageInFront = areWordsFirst || layer == InFront::menu;
			// Words stand in a panel of their own, so they count as that layer.
			EXPECT_EQ(InFront::top(), isPageInFront ? layer : InFront::panel);
			EXPECT_TRUE(lan.reads(isPageInFront ? says : "Hội làng"));
			lan.presses(host::keyEscape).waits(toLook);
			// The first Escape takes away just the one in front, and the other must be there with
			// its text.
			EXPECT_EQ(InFront::top(), isPageInFront ? InFront::panel : layer);
			EXPECT_TRUE(lan.reads(isPageInFront ? "Hội làng" : says));
			lan.presses(host::keyEscape).waits(toLook);
			// Two things came and two presses close them; neither was opened twice.
			EXPECT_EQ(InFront::top(), InFront::map);
		}
}

/** Death, a flash or the next map closes what is open, but nobody has read the words. */
TEST_F(InFrontTest, OnlyTheReaderClosesWords)
{
	for (const char* message : {"hurt 100000", "send ME_LIVE", "go 21 17", "shop 14"}) {
		comes("send ALERT_MESSAGE U:Tin U:\"Hội làng\"");
		comes(message);
		lan.waits(100);
		// The shop covers the words and takes one Escape; after the others they may be in front
		// already, and a press would close them unread.
		if (!lan.reads("Hội làng"))
			lan.presses(host::keyEscape).waits(toLook);
		EXPECT_TRUE(lan.reads("Hội làng")) << message;
		lan.presses(host::keyEscape).waits(toLook);
		EXPECT_EQ(InFront::top(), InFront::map) << message;
	}
}

TEST_F(InFrontTest, AFloodOfWordsEnds)
{
	const auto closes = [&] {
		int closed = 0;
		// Counts the presses needed; the limit of 50 ends the loop if a panel never closes.
		for (; Panels::isOpen() && closed < 50; closed++)
			lan.presses(host::keyEscape).waits(30);
		return closed;
	};
	// Words that are open already come to the front again instead of piling up: four messages with
	// two different texts leave two to close, and text 1 is on top.
	for (const int number : {1, 2, 1, 1})
		comes(text("send ALERT_MESSAGE U:Tin U:\"Hội ", number, '"'));
	EXPECT_TRUE(lan.reads("Hội 1"));
	EXPECT_EQ(closes(), 2);
	openCentre(*this);
	// Thirty different texts leave only ten to close. The latest, 29, must be among them and in
	// front.
	for (int number = 0; number < 30; number++)
		comes(text("send ALERT_MESSAGE U:Tin U:\"Hội ", number, '"'));
	EXPECT_TRUE(lan.reads("Hội 29"));
	EXPECT_EQ(closes(), 10);
	EXPECT_TRUE(lan.reads("HOẠT ĐỘNG")) << "which they have covered";
}

TEST_F(InFrontTest, WhoeverFallsWhileSomebodySpeaksIsAskedForTheWayOn)
{
	// Two parts, so the speech still waits for a key to go on when she falls.
	ChatPopup::addChatPopupMultiLine("Một\nHai", 999, Char::getMyChar());
	lan.waits(toLook);
	ASSERT_TRUE(lan.reads(mResources::NEXT));
	comes("hurt 100000");
	EXPECT_TRUE(lan.reads(mResources::DIES[0]));
	// The key has to reach the choices of the fallen; spent on the speech, it would only show its
	// next part.
	lan.presses(host::keyReturn).waits(toLook);
	EXPECT_TRUE(lan.reads(mResources::DIES[2]));
}

TEST_F(InFrontTest, WordsKeepNobodyLyingDead)
{
	lan.takesAnyPicture(); // the menu lies over them
	// She falls first, so the words come over somebody who lies dead already.
	for (const char* each : {"hurt 100000", "send ALERT_MESSAGE U:Tin U:\"Hội làng\""})
		comes(each);
	lan.waits(50);
	EXPECT_TRUE(lan.reads("Hội làng"));
	lan.presses(host::keyReturn).waits(toLook);
	// Choosing the way back must send its request although the words are still open.
	lan.clicks(mResources::DIES[2]).waits(toLook);
	EXPECT_EQ(world.count("ME_BACK"), 1);
}

/** Nobody has asked for them, and perhaps nobody is there. */
TEST_F(InFrontTest, AFightByItselfGoesOnBehindWords)
{
	comes("go 21 14");
	lan.waits(40);
	// Starts the fight with two presses before any words are there; no key is pressed after that.
	for (int press = 0; press < 2; press++)
		lan.presses(host::keyReturn).waits(5);
	comes("send ALERT_MESSAGE U:Tin U:\"Hội làng\"");
	// Only attacks made behind the open words count; more than two show that the fight goes on and
	// didn't just end its last stroke.
	world.command("forget");
	lan.waits(300);
	EXPECT_TRUE(lan.reads("Hội làng"));
	EXPECT_GT(world.count("PLAYER_ATTACK_NPC"), 2);
}

/** The same words come again, over what the player has opened since. */
TEST_F(InFrontTest, WordsGiveBackWhatLiesRightBehindThem)
{
	openCentre(*this);
	for (const char* each :
		 {"send ALERT_MESSAGE U:Tin U:\"Hội làng\"", "shop 14", "send ALERT_MESSAGE U:Tin U:\"Hội làng\""})
		comes(each);
	// The repeated words lie over the shop now. Had they kept their first place in mind, closing
	// them would lead to the centre and skip the shop.
	lan.presses(host::keyEscape).waits(toLook);
	EXPECT_EQ(InFront::top(), InFront::panel);
	EXPECT_TRUE(lan.reads("Lượng")) << "the shop";
}

TEST_F(InFrontTest, WordsGiveBackTheirScreenAlsoAfterAnotherOneOverThem)
{
	openCentre(*this);
	comes("send ALERT_MESSAGE U:Tin U:\"Hội làng\"");
	// The world map is a screen of its own and covers the words together with the centre behind
	// them.
	openWorldMap(*this);
	lan.presses(host::keyEscape).waits(toLook);
	ASSERT_TRUE(lan.reads("Hội làng"));
	// The words must still know the centre, although another screen was in front in between.
	lan.presses(host::keyEscape).waits(toLook);
	EXPECT_TRUE(lan.reads("HOẠT ĐỘNG"));
}

/** Maps on the way don't show: what the player looks at stays, also below words. */
TEST_F(InFrontTest, OnTheWayWordsGiveBackTheScreenBehindThem)
{
	constexpr int farAway = 99;
	const char* const words = "send ALERT_MESSAGE U:Tin U:\"Hội làng\"";
	TileMap::isTravelling = true;
	// Map 20 is not the destination, so arriving there counts as passing through.
	TileMap::destination = farAway;
	for (const bool areWordsFirst : {true, false}) {
		openCentre(*this);
		if (areWordsFirst)
			comes(words);
		world.command("go 20"); // its ground has to be asked for
		// Sent without waiting in between, so the words arrive while the map is still being
		// loaded.
		if (!areWordsFirst)
			world.command(words);
		lan.waits(toLook);
		ASSERT_TRUE(lan.reads("Hội làng"));
		lan.presses(host::keyEscape).waits(toLook);
		// Arriving on a map on the way must not close the centre, whether the words came before or
		// during the change.
		EXPECT_TRUE(lan.reads("HOẠT ĐỘNG")) << areWordsFirst;
		lan.presses(host::keyEscape).waits(toLook);
		EXPECT_EQ(InFront::top(), InFront::map);
	}
}

TEST_F(InFrontTest, ARewardIsOfferedAlsoWhereTheSameWordsStandAlready)
{
	// Same text, but only the second message offers the reward. Dropped as a repeat, it would
	// leave no button to click.
	for (const char* each : {"send REVIEW_CT U:Thắng b:0", "send REVIEW_CT U:Thắng b:1"})
		comes(each);
	lan.clicks(mResources::REWARD).waits(toLook);
	EXPECT_EQ(world.count("REWARD_CT"), 1);
	// One click is enough to get back to the map, so the two messages share one panel.
	EXPECT_EQ(InFront::top(), InFront::map);
}

TEST_F(InFrontTest, AfterARefusalShowsWhatWasThere)
{
	const auto refuses = [&] {
		// The steps let the request go out and its wait appear before the refusal comes.
		lan.waits(3);
		comes("send SERVER_DIALOG U:\"Hôm nay nghỉ\"");
		lan.clicks("OK").waits(2);
	};
	openCentre(*this);
	// The world keeps its answers for this page back, so the click leads into a wait that only the
	// refusal ends.
	world.command("withhold MARRO_UTILITY_CENTER");
	lan.clicks("Hộp thư");
	refuses();
	EXPECT_TRUE(lan.reads("HOẠT ĐỘNG")) << "the page before";
	leavesByEscape();
	// Opened from the map this time, and still without an answer, so there is no earlier page to
	// return to.
	MarroUtilityCenterScr::gI().open();
	refuses();
	EXPECT_EQ(InFront::top(), InFront::map) << "where it was opened";
}

TEST_F(InFrontTest, WhatIsPressedForADialogChoosesNothingBehindIt)
{
	int agreed = 0, chosen = 0;
	const auto opensMenu = [&] {
		GameCanvas::menu->startAt({make<Command>("Một", [&] { chosen++; })}, 0);
		lan.waits(toLook);
	};
	GameCanvas::startYesNoDlg("Thật không?", [&] { agreed++; });
	// The menu opens behind the question, so both could take the same key.
	opensMenu();
	// The second press comes right after the first has closed the question; it must be lost and
	// not choose from the menu that is now in front.
	lan.presses(host::keyReturn).presses(host::keyReturn).waits(toLook);
	EXPECT_EQ(agreed, 1);
	EXPECT_EQ(chosen, 0);

	GameCanvas::startWaitDlg();
	opensMenu();
	// Only the key's going down is sent, so it is still held when the wait ends and the menu comes
	// to the front.
	host::push({.kind = host::Event::keyDown, .key = host::keyReturn});
	host::turn();
	Dialogs::endWait();
	lan.waits(toLook);
	EXPECT_EQ(chosen, 0);
	// After the key is let go, a fresh press chooses; the protection is not a lasting deafness.
	host::push({.kind = host::Event::keyUp, .key = host::keyReturn});
	lan.presses(host::keyReturn).waits(toLook);
	EXPECT_EQ(chosen, 1);
}

TEST_F(InFrontTest, TheEndOfALineAnswersNoQuestion)
{
	int agreed = 0;
	ChatTextField::gI().startChatPC(self(&GameScr::gI()), "Công cộng", true);
	lan.waits(2);
	lan.types("xin ");
	// The question comes in the middle of the writing, and the keys still belong to the line.
	GameCanvas::startYesNoDlg("Thật không?", [&] { agreed++; });
	// This Return ends the line. The steps after it give a wrongly kept press time to answer the
	// question.
	lan.types("chào").presses(host::keyReturn).waits(25);
	EXPECT_EQ(agreed, 0);
	lan.presses(host::keyReturn).waits(2);
	EXPECT_EQ(agreed, 1);
	EXPECT_TRUE(lan.reads("xin"));
}

/** The first press has changed what the second one would mean. */
TEST_F(InFrontTest, ADoublePressSpendsOnce)
{
	world.command("money 90000 90000 900");
	world.command("give 12 2");
	// The last number is how many requests two quick presses may cause; the crafting page sends
	// none, as its first press only opens a question.
	const struct {
		const char *screen, *tab, *request;
		int sent;
	} cases[] = {
		{"MARRO_CRAFTING", "TÁI CHẾ", "MARRO_CRAFTING", 0}, // it asks first
		{"MARRO_UTILITY_CENTER", "Vòng quay", "MARRO_UTILITY_CENTER", 1},
		{"MARRO_UTILITY_CENTER", "Hộp thư", "MARRO_UTILITY_CENTER", 1},
		{"GEM_SANCTUM", "Đổi Ngọc", "GEM_SANCTUM", 1},
	};
	for (const auto& [screen, tab, request, sent] : cases) {
		SCOPED_TRACE(tab);
		// Compared as a string_view, since == on two char pointers would compare addresses.
		if (std::string_view(screen) == "MARRO_UTILITY_CENTER")
			openCentre(*this);
		else
			comes(text("feature ", screen));
		lan.clicks(tab).waits(toLook);
		lan.presses(host::keyDown);
		// Opening the page and its tab may send requests of their own, which must not be counted.
		world.command("forget");
		// Two steps between the presses are meant to be too few for the page to have settled after
		// the first.
		lan.presses(host::keyReturn).waits(2);
		lan.presses(host::keyReturn).waits(toLook);
		EXPECT_EQ(world.count(request), sent);
		EXPECT_TRUE(leavesByEscape());
	}
}

/** Another one may lie in its cell since the list came. */
TEST_F(InFrontTest, OnlyTheWeaponThatWasMeantIsTakenApart)
{
	auto& bag = OwnChar::items().bag;
	world.command("give 12 1 2");
	comes("feature MARRO_CRAFTING");
	lan.clicks("TÁI CHẾ").waits(toLook);
	const auto agrees = [&] {
		// The list on the screen is still the one that came with the page, so it offers the +2
		// weapon whatever lies in the cell by now.
		lan.clicks("+2").presses(host::keyReturn).waits(3);
		ASSERT_TRUE(lan.reads("không lấy lại được"));
		lan.clicks(mResources::YES).waits(toLook);
	};
	world.command("forget");
	// Holds on to the real weapon, so that it can go back into its cell later.
	const Ref<Item> meant = bag[4];
	ASSERT_TRUE(meant && meant->upgrade == 2);
	// A copy with another upgrade stands for a different weapon in the same cell; changing the
	// original would alter what the test compares with.
	bag[4] = make<Item>(*meant);
	bag[4]->upgrade = 14;
	agrees();
	for (const auto& asked : world.received("MARRO_CRAFTING"))
		EXPECT_EQ(asked.fields.at(0).second, "0") << "it only asks what there is";
	// With the right weapon back, the same steps do take it apart. This shows that the first round
	// was stopped by the exchange and nothing else.
	bag[4] = meant;
	agrees();
	EXPECT_FALSE(bag[4]);
}

TEST_F(InFrontTest, ARowThatWasUsedUpLeavesNothingSelected)
{
	// Builds a market list with the count first and then one offer for each id, so a new list can
	// drop or move rows.
	const auto listings = [](std::initializer_list<int> ids) {
		std::string message = text("send MARRO_MARKET b:0 l:1 l:2 s:0 s:", ids.size());
		for (const int id : ids)
			message += text(" i:", id, " i:1 U:A s:0 b:0 l:5 i:900");
		return message;
	};
	const auto withdraws = [&] {
		// The answer is kept back so that the request leaves the list as it is; the number that
		// was asked for tells which row was selected.
		world.command("withhold MARRO_MARKET");
		lan.presses(host::keyReturn).waits(2);
		world.command("withhold off");
		return world.last("MARRO_MARKET")["value"];
	};
	comes(listings({1, 2, 3}));
	lan.clicks("Tin của tôi").waits(2);
	lan.presses(host::keyDown);
	EXPECT_EQ(withdraws(), "2");
	comes(listings({1, 3}));
	// Offer 2 is gone, and the button must go with it, or a press would withdraw an offer that
	// nobody chose.
	EXPECT_FALSE(lan.reads("Hủy tin"));
	lan.presses(host::keyDown);
	EXPECT_EQ(withdraws(), "3") << "which has taken its place";
	comes(listings({7, 1, 3}));
	// A new first row moves offer 3 from second to third place; the selection follows the offer
	// and not the row.
	EXPECT_EQ(withdraws(), "3") << "wherever it stands";
}

TEST_F(InFrontTest, TheWorldMapTellsThatNoPlaceIsChosen)
{
	openWorldMap(*this);
	// The first click hits a spot without a place, so nothing is chosen when the button is
	// pressed.
	lan.clicks(20, 20).clicks("Đến").waits(toLook);
	EXPECT_TRUE(lan.reads("Hãy chọn một địa điểm"));
	EXPECT_EQ(InFront::top(), InFront::screen);
	lan.clicks(mResources::CHANGE).waits(2);
	EXPECT_FALSE(lan.reads("Đến")) << "the map of the place has none";
}

TEST_F(InFrontTest, EscapeLeavesEveryDialog)
{
	using namespace GameCanvas;
	lan.takesAnyPicture(); // they cover words on the map
	// Counts each answer that is given, whether yes, a typed text or a chosen entry; Escape must
	// cause none of them.
	int given = 0;
	const auto give = [&] { given++; };
	const auto take = [&](const std::string&) { given++; };
	// Stored as functions and opened one at a time, as opened together they would cover each
	// other.
	const std::pair<const char*, std::function<void()>> openers[] = {
		{"notice", [] { startOKDlg("Hội làng"); }},
		{"question", [&] { startYesNoDlg("Thật không?", give); }},
		{"question of others", [&] { startQuestionOfOthers("Giao dịch?", give, {}); }},
		{"web page", [] { openWeb("Mở", "Thôi", "http://localhost", "Trang mới"); }},
		{"field", [&] { Questions::ask("Tên?", {}, take); }},
		{"two fields",
		 [&] {
			 Questions::askTwo("Ai?", {.title = "Tên"}, {.title = "Tuổi"}, [&](auto&, auto&) { given++; });
		 }},
		{"wait", [&] { startWaitDlg("Đợi", [] {}); }},
		{"menu", [&] { menu->startAt({make<Command>("Một", give)}, 0); }},
		{"chat line", [] { ChatTextField::gI().startChatPC(self(&GameScr::gI()), "Công cộng", true); }},
		{"world map", [] { MapScr::gI().switchToMe(); }},
		{"speech", [] { ChatPopup::addChatPopupMultiLine("Một\nHai", 999, Char::getMyChar()); }},
	};
	for (const auto& [name, open] : openers) {
		open();
		lan.waits(3);
		// Makes sure that something did open; otherwise the check after Escape would pass for
		// nothing.
		ASSERT_NE(InFront::top(), InFront::map) << name;
		lan.presses(host::keyEscape).waits(toLook);
		// A single press has to be enough here, unlike in leavesByEscape(), which may need
		// several.
		EXPECT_EQ(InFront::top(), InFront::map) << name;
		// Clears what a failed row has left, so that the next one starts from the map.
		leavesByEscape();
	}
	EXPECT_EQ(given, 0);
}

} // namespace
} // namespace vestarn

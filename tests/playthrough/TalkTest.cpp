/*
 * Plays a user who chats, answers questions, changes zones and leaves, by clicks, keys and typed
 * letters, and checks both the screen and the messages that the practice world received. Each test
 * calls enters(), which logs in and makes the world forget what it heard, so that counts start
 * afresh. The world's "send" command plays the server, and "withhold" keeps an answer back so that
 * waiting can be tested. Writing runs one test for a phone and for a PC.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/ChatTextField.h"
#include "front/SelectServerScr.h"
#include "gamescreen/Screen.h"
#include "gamescreen/TouchLayout.h"
#include "net/Service.h"
#include "panels/AlertPanel.h"
#include "panels/AutoSettings.h"
#include "panels/ChatMenu.h"
#include "panels/GameMenu.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "panels/ServerMenus.h"
#include "panels/ZonePanel.h"
#include "support/Player.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** Chat, zones, the arrows of the captcha and the ways out, as a player uses them. */
namespace vestarn {
namespace {

struct Talk : testing::Test {
	// Called by the tests themselves and not by the constructor, because those for a phone must
	// change the host's settings before the login.
	void enters()
	{
		lan.entersAs("lanhoa");
		lan.waits(60);
		world.command("forget");
	}

	static Char& me() { return *Char::getMyChar(); }

	/** Types a line into the open tab of the chat book. */
	void says(const std::string& line)
	{
		lan.clicks("Chat").waits(30);
		lan.types(line).presses(host::keyReturn).waits(30);
		// A field that is still open after sending would take the arrow keys with which the test
		// goes on to the next tab.
		if (ChatTextField::gI().isShow)
			lan.presses(host::keyF2).waits(5);
	}

	PracticeWorld world;
	Player lan{world};
};

TEST_F(Talk, ALineGoesToTheChannelWhoseTabIsOpen)
{
	enters();
	GameScr::openUIChatTab();
	lan.waits(5);
	says("chào làng");
	EXPECT_EQ(world.last("CHAT_MAP")["text"], "chào làng");
	// The right arrow leads from the public tab to party, server and clan in turn. The player
	// belongs to no party and no clan, so those two lines must not reach the world at all.
	lan.presses(host::keyRight).waits(5);
	says("nhóm ơi");
	EXPECT_EQ(world.count("CHAT_PARTY"), 0);
	EXPECT_TRUE(lan.reads("không vào nhóm nào"));
	lan.presses(host::keyRight).waits(5);
	says("chào cả nước");
	EXPECT_EQ(world.last("CHAT_SERVER")["text"], "chào cả nước");
	lan.presses(host::keyRight).waits(5);
	says("tộc ơi");
	EXPECT_EQ(world.count("CHAT_CLAN"), 0);
}

TEST_F(Talk, TheBookCanBeClosedWhileALineIsWritten)
{
	enters();
	GameScr::openUIChatTab();
	lan.waits(5);
	const auto title = *Player::find("Công cộng");
	lan.clicks("Chat").waits(30);
	// Clicks 20 units to the right of the open tab's title, towards the next one. While a line is
	// being written this must not turn the page. Title places are in screen pixels, hence the
	// division by the zoom.
	lan.clicks((title.x + title.w) / mGraphics::zoomLevel + 20, title.y / mGraphics::zoomLevel + 5).waits(3);
	EXPECT_FALSE(lan.reads("Chung nhóm")) << "the line is for this page";
	// One press may close just the text field, so a second one is given for the book behind it.
	for (int each = 0; each < 2; each++)
		lan.presses(host::keyEscape).waits(3);
	EXPECT_FALSE(Panels::isOpen());
	EXPECT_FALSE(ChatTextField::gI().isShow);
}

TEST_F(Talk, ANeighbourIsFoundInTheBookAndAnswers)
{
	enters();
	world.command("send CHAT_SERVER U:BéMây U:\"Ai đi câu cá không?\"");
	// Tabs count from 0, so this is the third one, where lines sent as CHAT_SERVER appear.
	ChatManager::gI().currentTabIndex = 2;
	GameScr::openUIChatTab();
	lan.waits(5);
	lan.clicks("@BéMây").presses(host::keyReturn).waits(20);
	lan.clicks("Chat riêng").waits(30);
	lan.presses('a').types("Mình đi với!").presses(host::keyReturn).waits(5);
	lan.presses(host::keyEscape).waits(5);
	EXPECT_EQ(world.last("CHAT_PRIVATE")["to"], "BéMây");
	EXPECT_TRUE(lan.reads("Mình đi với!")) << "at once";
	EXPECT_TRUE(lan.waitsForText("@BéMây")) << "no answer";
	lan.clicks("Đóng tab").waits(5);
	EXPECT_FALSE(ChatManager::gI().findTab("BéMây"));
}

TEST_F(Talk, WhoeverTalksFightsOnOrGoesOnResting)
{
	enters();
	const std::function<void()> openers[] = {
		[&] { lan.presses('0'); },
		[&] { lan.clicks(TouchLayout::chatButton.x + 17, TouchLayout::chatButton.y + 17); },
	};
	for (const FightsOn before : {FightsOn::yes, FightsOn::no, FightsOn::yes})
		for (const auto& open : openers) {
			// Set anew before each opening, by key and by button, and compared after the line is
			// sent: opening the field, typing and pressing Enter must leave it as it was.
			me().fightsOn = before;
			open();
			ASSERT_TRUE(ChatTextField::gI().isShow);
			lan.types("chào").presses(host::keyReturn).waits(30);
			EXPECT_FALSE(ChatTextField::gI().isShow);
			EXPECT_EQ(me().fightsOn, before);
		}
}

TEST_F(Talk, WhoLiesDeadWritesAndPaysNothingUnasked)
{
	enters();
	world.command("hurt 100000");
	lan.waits(40);
	lan.presses('0').types("cứu với").presses(host::keyReturn).waits(20);
	EXPECT_EQ(world.last("CHAT_MAP")["text"], "cứu với");
	// Neither Enter nor the entry for reviving on the spot may send ME_LIVE by itself. First the
	// price is shown, and only the yes to that question pays.
	lan.presses(host::keyReturn).waits(20);
	lan.clicks("chỗ").waits(20);
	EXPECT_EQ(world.count("ME_LIVE"), 0);
	EXPECT_TRUE(lan.reads("1 lượng"));
	lan.clicks(mResources::YES).waits(5);
	EXPECT_EQ(world.count("ME_LIVE"), 1);
}

struct Writing : Talk, testing::WithParamInterface<bool> {};

/** Also where the chat book, in which it was begun, closes. */
TEST_P(Writing, OutlivesDeathAndTheWayToAnotherMap)
{
	const bool isOnPhone = GetParam();
	if (isOnPhone)
		host::settings().phone = {{800, 480}};
	lan.takesAnyPicture(); // the keyboard of a phone covers much
	enters();
	ChatMenu::openPrivateChat("BéMây");
	lan.waits(5);
	if (isOnPhone)
		lan.clicks("Chat").waits(5);
	lan.types("xin ");
	world.command("hurt 100000");
	lan.waits(40);
	lan.types("ch");
	// With the world answering late, the change of map is still under way while the next letters
	// are typed.
	world.isLate(400, 400);
	world.command("go 7");
	// Grows only by the letters that were really typed, as those that meet a dialog on a phone are
	// left out. With none left out it ends as "xin chào!", and the message sent must be equal to
	// it.
	std::string written = "xin ch";
	for (const char* const letter : {"à", "o", "!"}) {
		lan.waits(8);
		if (isOnPhone && GameCanvas::currentDialog)
			continue; // the keyboard is gone meanwhile
		lan.types(letter);
		written += letter;
	}
	lan.waits(30);
	EXPECT_EQ(TileMap::mapID, 7);
	lan.presses(host::keyReturn).waits(30);
	EXPECT_EQ(world.last("CHAT_PRIVATE")["to"], "BéMây");
	EXPECT_EQ(world.last("CHAT_PRIVATE")["text"], written);
	EXPECT_FALSE(ChatTextField::gI().isOpen());
}

// Bool() gives false and true, which the last argument turns into the names Pc and Phone.
INSTANTIATE_TEST_SUITE_P(On, Writing, testing::Bool(),
						 [](const auto& info) { return info.param ? "Phone" : "Pc"; });

/** Whatever stands in a line: only pages of the web open, and nobody talks to themselves. */
TEST_F(Talk, ALinkOrANameInALineGivesTheFireKeyAMeaning)
{
	enters();
	// Where a line has both a link and a name, the link decides. A lone @, the player's own name,
	// a plain "@minh" and an ftp address give no key.
	const struct {
		std::string line, key;
	} cases[] = {
		{"c0xem http://example.org/tin nhé", "Mở liên kết"},
		{"c0http://example.org/ @minh", "Mở liên kết"},
		{"c3@minh chào", "Chọn"},
		{"c3@lanhoa", ""},
		{"c3@", ""},
		{"@minh", ""},
		{"c0ftp://example.org/", ""},
	};
	for (const auto& [line, key] : cases) {
		GameScr::showAlert("Tin", line);
		lan.presses(host::keyDown).waits(2);
		const auto command = GameScr::gI().softKeys().center;
		// A missing command counts as an empty caption, so the table needs no separate mark for
		// "no key".
		EXPECT_EQ(command ? command->caption : "", key) << line;
	}
}

TEST_F(Talk, AnNpcAsksAndHearsTheAnswer)
{
	enters();
	// The login must leave the player beside somebody, whose id the second question below carries.
	ASSERT_TRUE(me().npcFocus);
	const std::string id = std::to_string(me().npcFocus->template_->npcTemplateId);
	world.command("send OPEN_UI_CONFIRM s:99 U:\"Nghe không?\" b:1 U:Nghe");
	lan.waits(20);
	EXPECT_FALSE(lan.reads("Nghe")) << "somebody whom nobody has asked";
	world.command("send OPEN_UI_CONFIRM s:" + id + " U:\"Mài kiếm không?\" b:2 U:Thôi U:Nhờ");
	lan.waits(20);
	EXPECT_TRUE(lan.reads("Mài kiếm"));
	lan.clicks("Nhờ").waits(20);
	const auto answer = world.last("TASK_GET");
	EXPECT_EQ(answer["npc"], id);
	// Entries count from 0: "Thôi" is 0 and "Nhờ", which was clicked, is 1.
	EXPECT_EQ(answer["entry"], "1");
}

/** Whoever stands next to the player. */
TEST_F(Talk, AMenuBelongsToTheOneThatWasAsked)
{
	enters();
	ASSERT_TRUE(me().npcFocus);
	lan.clicks("Lục Đạo").waits(30);
	lan.clicks("Luật đấu").waits(20);
	// Expects the one that was clicked, 25, and not whoever happens to be in focus.
	EXPECT_EQ(world.last("MENU")["npc"], "25");

	lan.presses(host::keyEscape).waits(20);
	for (const char* words : {"SERVER_MESSAGE U:Chào", "OPEN_UI_SAY s:25 U:Chào"}) {
		// Holds the menu back so that other words arrive during the wait for it. They end the
		// wait, but the menu that is sent afterwards must still be answered in the name of 25.
		world.command("withhold OPEN_UI_MENU");
		lan.clicks("Lục Đạo").waits(3);
		world.command(text("send ", words));
		lan.waits(20);
		EXPECT_FALSE(lan.reads(mResources::PLEASEWAIT));
		world.command("withhold off");
		world.command("forget");
		world.command("send OPEN_UI_MENU U:Sau");
		lan.waits(20);
		lan.clicks("Sau").waits(20);
		EXPECT_EQ(world.last("MENU")["npc"], "25") << words;
		lan.presses(host::keyEscape).waits(20);
	}
}

TEST_F(Talk, WordsEndNoWaitThatTheServerHasBegun)
{
	enters();
	world.command("withhold OPEN_UI_MENU");
	for (const char* words : {"OPEN_UI_SAY s:25 U:Chào", "ALERT_MESSAGE U:Tin U:Chào"}) {
		// Begins the client's own wait. The first message may end it, SHOW_WAIT then begins one
		// for the server, and the last message must leave that one on the screen.
		ServerMenus::askForMenu(25);
		for (const char* message : {words, "SHOW_WAIT U:\"Đang múc nước\"", "SERVER_MESSAGE U:Chào"}) {
			world.command(text("send ", message));
			lan.waits(20);
		}
		EXPECT_TRUE(lan.reads("Đang múc nước")) << words;
	}
}

TEST_F(Talk, WhoGetsNoAnswerIsFreeAfterTenSeconds)
{
	enters();
	world.command("withhold OPEN_UI_MENU");
	// After 200 waits the screen must still be locked and after some 80 more it must be free, so
	// the limit has to lie between the two.
	lan.clicks("Lục Đạo").waits(200);
	const int x = me().cx;
	EXPECT_TRUE(lan.reads(mResources::PLEASEWAIT));
	lan.presses(host::keyReturn).waits(80);
	EXPECT_FALSE(lan.reads(mResources::PLEASEWAIT));
	EXPECT_EQ(world.count("OPEN_UI_MENU"), 1) << "a press at the locked screen asks nobody";
	// Walking shows that the keys work again, not just that the text is gone.
	lan.holds(host::keyRight, 10);
	EXPECT_GT(me().cx, x);

	// A window and a dialog both count as an answer and have to end the wait at once, without the
	// time limit.
	for (const char* answer : {"OPEN_UI b:8", "SERVER_DIALOG U:\"Ta đang bận.\""}) {
		lan.clicks("Lục Đạo").waits(20);
		world.command(text("send ", answer));
		lan.waits(3);
		EXPECT_FALSE(lan.reads(mResources::PLEASEWAIT)) << answer;
		GameScr::resetButton();
		lan.waits(3);
	}
}

TEST_F(Talk, ATapOnTheLineThatTellsOfAMessageOpensIt)
{
	enters();
	world.command("send CHAT_PRIVATE U:minh U:\"Có đó không?\"");
	lan.waits(5);
	lan.clicks("tin nhắn riêng").waits(5);
	EXPECT_TRUE(lan.reads("Có đó không?"));
	lan.presses(host::keyF2).waits(5);
	EXPECT_FALSE(lan.reads("tin nhắn riêng")) << "it has been read";
}

TEST_F(Talk, AnotherZoneIsChosenFromTheList)
{
	constexpr int keeper = 5; // the column where somebody keeps them
	enters();
	world.command(text("go 22 ", keeper));
	lan.waits(10);
	Service::gI().openUIZone();
	lan.waits(10);
	ASSERT_TRUE(lan.reads("Số người"));
	lan.presses(host::keyReturn).waits(5);
	EXPECT_EQ(world.count("ZONE_CHANGE"), 0) << "one is there already";
	// The list opens on the zone where the player is, which is why Enter alone asked for nothing;
	// one step to the right is zone 1.
	lan.presses(host::keyRight).presses(host::keyReturn).waits(40);
	EXPECT_EQ(TileMap::zoneID, 1);
	EXPECT_FALSE(Panels::isOpen());
}

TEST_F(Talk, TheArrowsOfTheCaptchaAreKeys)
{
	enters();
	world.command("captcha");
	lan.waits(3);
	ASSERT_TRUE(me().isCaptcha);
	const int x = me().cx;
	// The click in the corner must add nothing, and a key held for 30 waits must count once. New
	// answers come in from the right, 0 for left and 1 for up, so four of the six places still
	// hold -1.
	lan.clicks(2, 2).holds(host::keyLeft, 30).presses(host::keyUp);
	EXPECT_EQ(GameScr::gI().arrowCaptcha, (Array<std::int8_t>{-1, -1, -1, -1, 0, 1}));
	EXPECT_EQ(me().cx, x);
	lan.presses(host::keyRight).waits(3);
	EXPECT_FALSE(me().isCaptcha);
}

TEST_F(Talk, OnAPhoneTheyAreButtons)
{
	host::settings().phone = host::ScreenSize{2400, 1080};
	enters();
	world.command("captcha");
	lan.waits(3);
	const std::pair<int, int> buttons[] = {{TouchLayout::leftButton.x, TouchLayout::leftButton.y},
										   {TouchLayout::upButton.x, TouchLayout::upButton.y},
										   {TouchLayout::rightButton.x, TouchLayout::rightButton.y}};
	// Each button has to send one message of its own, and the third one settles the captcha.
	for (const auto& [x, y] : buttons)
		lan.clicks(x + 17, y + 17);
	lan.waits(3);
	EXPECT_EQ(world.count("EFFECT_OR_CAPTCHA"), 3);
	EXPECT_FALSE(me().isCaptcha);
}

TEST_F(Talk, ALockedAccountDrinksNothingByItselfUntilItsCodeIsGiven)
{
	enters();
	const auto answers = [&](void (*ask)(), const std::string& entry) {
		ask();
		lan.waits(20);
		lan.clicks(entry).waits(20);
	};
	const auto types = [&](const std::string& code) {
		lan.types(code).presses(host::keyReturn).waits(10);
		EXPECT_FALSE(lan.reads(code)) << "shown in the clear";
	};
	answers(GameMenu::domenuPrivateLock, "Kích hoạt");
	lan.clicks("Có").waits(5);
	types("654321");
	// Here 2 means that a code is set and the account is open, and 1 that it is locked. Below, a
	// wrong code leaves it at 1 and the right one brings it back to 2.
	ASSERT_EQ(GameScr::typeActive, 2);

	world.command("send ME_LOAD_ACTIVE b:1");
	Panels::open<AutoSettingsPanel>();
	lan.waits(5);
	// While the account is locked this click must not switch the drinking on, but has to call for
	// the code.
	lan.clicks("HP:").waits(3);
	EXPECT_FALSE(OwnChar::isAHP);
	EXPECT_TRUE(lan.waitsForText("mở khóa bảo vệ"));
	lan.presses(host::keyF2).waits(5);

	answers(GameMenu::domenuPrivateLock, "Mở khóa");
	types("111111");
	EXPECT_EQ(GameScr::typeActive, 1);
	answers(GameMenu::domenuPrivateLock, "Mở khóa");
	types("654321");
	EXPECT_EQ(GameScr::typeActive, 2);
	Panels::open<AutoSettingsPanel>();
	lan.waits(5);
	lan.clicks("HP:").waits(3);
	EXPECT_TRUE(OwnChar::isAHP);
}

TEST_F(Talk, WhoLeavesChoosesAServerAgain)
{
	enters();
	GameMenu::askToLeave();
	lan.waits(3);
	lan.clicks("Có").waits(60);
	EXPECT_TRUE(GameCanvas::currentScreen == GameCanvas::selectsvScr);
	EXPECT_FALSE(GameCanvas::currentDialog);
	// The world's own list of clients is asked too, since a changed screen alone doesn't show that
	// the connection has ended.
	EXPECT_EQ(world.command("clients").find("lanhoa"), std::string::npos);
}

} // namespace
} // namespace vestarn

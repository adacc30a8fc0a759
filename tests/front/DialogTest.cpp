/*
 * Opens the dialogs of GameCanvas, works them through `player` with keys, clicks and touches, and
 * then reads the shown texts or the text fields. The command made by sends() counts an answer in
 * `given` before it closes the dialog, so a test can tell an answer from a mere closing. The
 * dialogs are reached through GameCanvas itself, and a field can still be read after its dialog
 * has closed. The fixtures for phones repeat the game with a screen size, where the keyboard on
 * the screen comes into it.
 */
#include "front/Dialog.h"

#include "data/mResources.h"
#include "front/Command.h"
#include "front/TField.h"
#include "host/Device.h"
#include "shell/Input.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

struct DialogTest : AtTheDoor {
	explicit DialogTest(std::optional<host::ScreenSize> phone = {}) : AtTheDoor(phone)
	{
		// A bare mScreen becomes the current one, so the dialogs don't open over whatever screen
		// the start has left there.
		make<mScreen>()->switchToMe();
	}

	// Lets the client run after show(), so that the question stands before the test types or
	// reads.
	void asks(const std::string& question, int kind = TField::INPUT_TYPE_ANY)
	{
		GameCanvas::inputDlg->show(question, sends(), kind);
		player.waits();
	}

	// The second field takes a password. The closing command ends the dialog without touching
	// `given`, unlike the one from sends().
	void asksTwice(const std::string& question)
	{
		auto& dialog = *GameCanvas::input2Dlg;
		dialog.setTitle("Tên", "Lời chúc");
		dialog.show(question, make<Command>(mResources::CLOSE, GameCanvas::endDlg), sends(),
					TField::INPUT_TYPE_ANY, TField::INPUT_TYPE_PASSWORD);
		player.waits();
	}

	static const std::string& written() { return GameCanvas::inputDlg->tfInput->getText(); }

	Ref<Command> sends()
	{
		return make<Command>("Gửi", [this] {
			given++;
			GameCanvas::endDlg();
		});
	}

	int given = 0; // answers
};

TEST_F(DialogTest, TakesAnAnswerInVietnamese)
{
	asks("Tên của bạn?");
	player.types("Đặng Thị Ửng").presses(host::keyBackspace);
	EXPECT_TRUE(player.reads("Đặng Thị Ửn"));
	player.clicks("Gửi");
	EXPECT_EQ(given, 1);
	EXPECT_EQ(written(), "Đặng Thị Ửn");
	EXPECT_FALSE(player.reads("Tên của bạn?"));
}

TEST_F(DialogTest, TypingGoesOnAfterAClickBesideTheField)
{
	asks("Tên của bạn?");
	// The click on the key takes the c away and must leave the field its focus: "abc" becomes
	// "ab", and the d makes "abd".
	player.types("abc").clicks(mResources::DELETE).types("d");
	EXPECT_EQ(written(), "abd");
	// This point is meant to lie beside the field. The click may neither close the dialog nor keep
	// the e from the field.
	player.clicks(20, 20).types("e");
	EXPECT_EQ(written(), "abde");
	player.clicks(mResources::CLOSE);
	EXPECT_FALSE(GameCanvas::currentDialog);
	EXPECT_EQ(given, 0);
	asks("Tên của bạn?");
	EXPECT_EQ(written(), "") << "of the question before";
}

TEST_F(DialogTest, APressFromBeforeIsNoAnswer)
{
	// Set before the dialog opens. If show() left the flag standing, the first step would take it
	// for an answer and `given` would be 1.
	GameCanvas::keyPressedz[GameCanvas::fireKey] = true; // of a fight
	asks("Tên của bạn?");
	EXPECT_EQ(given, 0);
	GameCanvas::endDlg();
	// The same for a notice, which such a press would close before it could be read.
	GameCanvas::keyPressedz[GameCanvas::fireKey] = true;
	GameCanvas::startOKDlg("Xin chào");
	player.waits();
	EXPECT_TRUE(player.reads("Xin chào"));
}

TEST_F(DialogTest, EachPressOfTheClearKeyCounts)
{
	asks("Tên của bạn?");
	player.types("123456789");
	// The pairs are pushed with no wait between them, so several can reach the client in one step.
	// Nine letters less four leave "12345"; a mere flag for the key would lose some of them.
	for (int i = 0; i < 4; i++) {
		host::push({.kind = host::Event::keyDown, .key = host::keyBackspace});
		host::push({.kind = host::Event::keyUp, .key = host::keyBackspace});
	}
	player.waits(5);
	EXPECT_EQ(written(), "12345");
}

TEST_F(DialogTest, ALongQuestionStandsAboveTheField)
{
	std::string question;
	for (int i = 0; i < 60; i++)
		question += "dài lắm ";
	asks(question);
	// The question as broken into lines; at least four are needed for the test to mean anything.
	const int lines = GameCanvas::inputDlg->info.length();
	ASSERT_GE(lines, 4);
	int shown = 0;
	for (const auto& text : host::shownTexts())
		if (text.text.find("dài") != std::string::npos) {
			shown++;
			// Shown texts are measured in pixels of the screen, the field in units of the game,
			// hence the zoom.
			EXPECT_LE(text.y + text.h, GameCanvas::inputDlg->tfInput->y * mGraphics::zoomLevel);
			EXPECT_EQ(text.visibleW, text.w);
		}
	// A line that was left out would pass the checks in the loop, so the lines are counted as
	// well.
	EXPECT_EQ(shown, lines);
}

TEST_F(DialogTest, TwoFieldsTakeTheKeysInTurn)
{
	asksTwice("Gửi lời chúc");
	const auto& dialog = *GameCanvas::input2Dlg;
	// The down key leads to the second field, so DELETE shortens "bimat" to "bima" and spares
	// "lan". The four stars below stand for those four letters.
	player.types("lan").presses(host::keyDown).types("bimat").clicks(mResources::DELETE);
	EXPECT_EQ(dialog.tfInput->getText(), "lan");
	EXPECT_EQ(dialog.tfInput2->getText(), "bima");
	EXPECT_TRUE(player.reads("****"));
	EXPECT_FALSE(player.reads("bima"));
	player.clicks(dialog.tfInput->x + 10, dialog.tfInput->y + 10).types("hoa");
	EXPECT_EQ(dialog.tfInput->getText(), "lanhoa");
	// Tab goes to the second field and, pressed again, back round to the first: the t completes
	// "bimat", the s ends up behind "lanhoa".
	player.presses(host::keyTab).types("t").presses(host::keyTab).types("s");
	EXPECT_EQ(dialog.tfInput2->getText(), "bimat");
	EXPECT_EQ(dialog.tfInput->getText(), "lanhoas");
	player.presses(host::keyReturn);
	EXPECT_EQ(given, 1);
}

TEST_F(DialogTest, TheCountdownOfAWaitBoxSparesTheQuestionAfterIt)
{
	GameCanvas::startWaitDlgWithoutCancel();
	// The question replaces the box after 10 of 20 steps and is then watched for 20 more, well
	// past the end of the old countdown. The second half shows that a box left alone does close.
	GameCanvas::msgdlg->timeShow = 20;
	player.waits(10);
	EXPECT_TRUE(player.reads(mResources::PLEASEWAIT));
	GameCanvas::startYesNoDlg("Thật không?", [] {});
	player.waits(20);
	EXPECT_TRUE(player.reads("Thật không?"));
	GameCanvas::endDlg();

	GameCanvas::startWaitDlgWithoutCancel();
	GameCanvas::msgdlg->timeShow = 20;
	player.waits(20);
	EXPECT_FALSE(GameCanvas::currentDialog);
}

TEST_F(DialogTest, OnlyWhatShowsIsClicked)
{
	const auto ask = [&] {
		GameCanvas::startYesNoDlg("Thật không?", [this] { given++; });
		player.waits(7);
	};
	ask();
	player.clicks(GameCanvas::w / 2, GameCanvas::h - 15);
	EXPECT_TRUE(player.reads("Thật không?")) << "between the keys";
	// Escape counts as no and Return as yes, so `given` goes from 0 to 1 only with the second
	// question.
	player.presses(host::keyEscape);
	EXPECT_FALSE(player.reads("Thật không?"));
	EXPECT_EQ(given, 0);
	ask();
	player.presses(host::keyReturn);
	EXPECT_EQ(given, 1);
}

TEST_F(DialogTest, EscapeLeavesAFieldAsItIs)
{
	asks("Tên của bạn?");
	player.types("abc").presses(host::keyEscape);
	EXPECT_FALSE(GameCanvas::currentDialog);
	EXPECT_EQ(written(), "abc");
	EXPECT_EQ(given, 0);
}

TEST_F(DialogTest, ALongNoticeIsReadByWheelKeyAndFinger)
{
	// All within the ten seconds after which the silent server is given up.
	std::string notice = "Đầu tiên";
	for (int i = 0; i < 400; i++)
		notice += " rồi còn nữa";
	notice += " cuối cùng";
	// Closes the notice before and opens it anew, so that each way of reading starts at the top
	// with the end out of sight.
	const auto open = [&] {
		GameCanvas::endDlg();
		GameCanvas::startOKDlg(notice);
		player.waits();
		EXPECT_TRUE(player.reads("Đầu tiên"));
		EXPECT_FALSE(player.reads("cuối cùng"));
	};
	open();
	host::push({.kind = host::Event::wheel, .y = -50});
	player.waits(20);
	EXPECT_TRUE(player.reads("cuối cùng"));
	open();
	for (int i = 0; i < 30; i++)
		player.presses(host::keyDown);
	player.waits(20);
	EXPECT_TRUE(player.reads("cuối cùng"));
	open();
	const int x = GameCanvas::w / 2, low = GameCanvas::h - 80;
	for (int i = 0; i < 3; i++) {
		player.touches(x, low);
		// The finger moves up in steps of 20, which pulls the text up with it. The wait after
		// letting go gives the movement time to run out.
		for (int y = low; y > 40; y -= 20)
			player.drags(x, y);
		player.lets_go(x, 40).waits(15);
	}
	EXPECT_TRUE(player.reads("cuối cùng"));
	player.clicks(mResources::OK);
	EXPECT_FALSE(GameCanvas::currentDialog);
}

struct PhoneDialogTest : DialogTest {
	PhoneDialogTest() : DialogTest(host::ScreenSize{480, 320}) {}
};

TEST_F(PhoneDialogTest, TheKeyboardOnTheScreenHoldsWhatTheFieldHasTaken)
{
	asks("Tên của bạn?");
	const TField& field = *GameCanvas::inputDlg->tfInput;
	// The limit counts letters, not bytes: of the six in "Thủyên" the n is dropped. If the
	// keyboard still held it, the backspace would take that n and the field would stay at "Thủyê"
	// instead of "Thủy".
	GameCanvas::inputDlg->tfInput->setMaxTextLenght(5);
	player.clicks(field.x + 20, field.y + 10).types("Thủyên").waits(2);
	EXPECT_EQ(written(), "Thủyê");
	player.presses(host::keyBackspace).waits(2);
	EXPECT_EQ(written(), "Thủy");

	player.clicks(field.x + field.width - 8, field.y + 10).waits(2);
	EXPECT_EQ(written(), "") << "the cross empties it";
	// Return and the click together must give one answer, not two.
	player.types("Lê").presses(host::keyReturn).waits(2);
	player.clicks("Gửi");
	EXPECT_EQ(given, 1);
	EXPECT_EQ(written(), "Lê");
}

TEST_F(PhoneDialogTest, EachFieldHasItsOwnText)
{
	asksTwice("Mật khẩu mới");
	const TField& name = *GameCanvas::input2Dlg->tfInput;
	const TField& secret = *GameCanvas::input2Dlg->tfInput2;
	player.clicks(name.x + 20, name.y + 10).types("lan");
	player.clicks(secret.x + 20, secret.y + 10).types("bimat").waits();
	EXPECT_EQ(name.getText(), "lan");
	EXPECT_EQ(secret.getText(), "bimat");
	// The keyboard has to take up the text of the field it returns to: the 2 goes behind "lan",
	// and "bimat" stays as it was.
	player.clicks(name.x + 20, name.y + 10).types("2").presses(host::keyReturn).waits();
	EXPECT_EQ(name.getText(), "lan2");
	EXPECT_EQ(secret.getText(), "bimat");
}

TEST_F(PhoneDialogTest, AnAttachedKeyboardNeedsNoneOnTheScreen)
{
	asks("Tên của bạn?");
	// No click into the field comes first, so nothing has called for the keyboard on the screen.
	// One backspace removes the whole Ý, though it has several bytes, and the space before it
	// stays.
	player.types("Lê Ý").presses(host::keyBackspace);
	EXPECT_EQ(written(), "Lê ");
	EXPECT_FALSE(host::isScreenKeyboardOpen());
}

TEST_F(PhoneDialogTest, WhatTheServerSaysDuringAMapChangeIsRead)
{
	GameCanvas::startWaitDlgIpad(mResources::PLEASEWAIT, true);
	player.waits(2);
	// The notice comes while the wait box is still open and has to take its place.
	GameCanvas::startOKDlg("Bảo trì lúc 12 giờ");
	player.waits();
	EXPECT_TRUE(player.reads("Bảo trì lúc 12 giờ"));
}

struct SmallPhoneDialogTest : DialogTest {
	SmallPhoneDialogTest() : DialogTest(host::ScreenSize{320, 240}) {}
};

TEST_F(SmallPhoneDialogTest, TheKeysStandInARow)
{
	asks("Tên?");
	const auto close = player.find(mResources::CLOSE), send = player.find("Gửi");
	ASSERT_TRUE(close && send);
	// Equal heights mean that neither key was moved to a row of its own on so narrow a screen.
	EXPECT_EQ(close->y, send->y);
}

} // namespace
} // namespace vestarn

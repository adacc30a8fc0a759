/*
 * Tests bubbles, the chat line and the book of chats on a small stage of its own instead of the
 * full game. The stage updates and paints the effects and the chat line, and writes down what the
 * line sends. The fixture makes it the current screen and the line's parent before a test starts.
 * A second fixture repeats the setting on a phone, where the keyboard works differently, and a
 * third looks at the book without typing.
 */
#include "chars/Char.h"
#include "data/mResources.h"
#include "front/ChatManager.h"
#include "front/ChatPopup.h"
#include "front/ChatTextField.h"
#include "front/Command.h"
#include "front/Dialog.h"
#include "front/TField.h"
#include "shell/Input.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

/** Where somebody stands and talks, and where the player chats. */
struct Stage : mScreen, IChatable {
	bool isStage() const override { return true; }

	void update() override
	{
		// An effect may leave the list or add another while it is updated, so the loop runs over a
		// snapshot.
		for (const auto& effect : Effect2::vEffect2.snapshot())
			effect->update();
		ChatTextField::gI().update();
	}

	void updateKey() override
	{
		// The commands see the keys first; then they are cleared, so that one press does not count
		// again in the next step.
		mScreen::updateKey();
		GameCanvas::clearKeyPressed();
	}

	void paint(mGraphics& g) override
	{
		for (const auto& effect : Effect2::vEffect2.snapshot())
			effect->paint(g);
		// Painted after the bubbles and therefore above them; the screen's commands come last.
		ChatTextField::gI().paint(g);
		mScreen::paint(g);
	}

	void onChatFromMe(const std::string& text, const std::string& to) override
	{
		// Recipient and text go into one string, so a test compares both at once.
		said.push_back(to + ": " + text);
	}
	void onCancelChat() override { cancelled++; }

	std::vector<std::string> said;
	int cancelled = 0;
};

struct ChatTest : AtTheDoor {
	explicit ChatTest(std::optional<host::ScreenSize> phone = {}) : AtTheDoor(phone)
	{
		stage->switchToMe();
		speaker->cx = 200;
		speaker->cy = 200;
		// The line is one object for all tests, so its parent and place are set again for each.
		auto& line = ChatTextField::gI();
		line.parentScreen = stage;
		line.tfChat->y = GameCanvas::h - 60;
	}

	/** As the server does at any time. */
	static void asks()
	{
		GameCanvas::inputDlg->show("Mật khẩu?", make<Command>("Gửi", GameCanvas::endDlg),
								   TField::INPUT_TYPE_ANY);
	}

	// The middle of a text in the units of the game, or -1 if it is not shown. With zoom 2, a text
	// at 380 with width 40 gives (380 + 20) / 2 = 200, the speaker's cx.
	static int placeOf(const std::string& text)
	{
		for (const auto& shown : host::shownTexts())
			if (shown.text == text)
				return (shown.x + shown.w / 2) / mGraphics::zoomLevel;
		return -1;
	}

	const Ref<Stage> stage = make<Stage>();
	const Ref<Char> speaker = make<Char>();
};

TEST_F(ChatTest, ABubbleFollowsItsSpeakerForAHundredSteps)
{
	ChatPopup::addChatPopup("Xin chào", 100, speaker);
	player.waits(1);
	EXPECT_NEAR(placeOf("Xin chào"), 200, 2);
	speaker->cx = 260;
	// Together with the step before, this is step 99 of 100, the last one with the bubble. The
	// tolerance of 2 allows for rounding when the text is centred.
	player.waits(98);
	EXPECT_NEAR(placeOf("Xin chào"), 260, 2);
	player.waits(1);
	EXPECT_FALSE(player.reads("Xin chào"));
}

TEST_F(ChatTest, ANewBubbleTakesThePlaceOfTheLast)
{
	ChatPopup::addChatPopup("Một", 100, speaker);
	player.waits(5);
	ChatPopup::addChatPopup("Hai", 100, speaker);
	player.waits(1);
	EXPECT_FALSE(player.reads("Một"));
	EXPECT_TRUE(player.reads("Hai"));
}

TEST_F(ChatTest, AnNpcTalksPageByPage)
{
	// Each line of the text is a page. The click on the last page closes the talk, and its button
	// goes with it.
	ChatPopup::addChatPopupMultiLine("Trang một\nTrang hai\nTrang ba", 1000, speaker);
	for (const char* page : {"Trang một", "Trang hai", "Trang ba"}) {
		player.waits(10); // no burst
		EXPECT_TRUE(player.reads(page));
		player.clicks(mResources::NEXT);
	}
	player.waits(2);
	EXPECT_FALSE(player.reads("Trang"));
	EXPECT_FALSE(player.reads(mResources::NEXT));
}

TEST_F(ChatTest, NoKeyOutlivesWhatAnNpcSays)
{
	// The talk lasts 30 steps: at 20 its button is there, at 32 both have to be gone although
	// nobody clicked.
	ChatPopup::addChatPopupMultiLine("Trang một\nTrang hai", 30, speaker);
	player.waits(20);
	EXPECT_TRUE(player.reads(mResources::NEXT));
	player.waits(12);
	EXPECT_FALSE(player.reads("Trang"));
	EXPECT_FALSE(player.reads(mResources::NEXT));
}

TEST_F(ChatTest, TheLineSendsWhatWasTypedAndCloses)
{
	auto& line = ChatTextField::gI();
	line.startChatPC(stage, "Công cộng", true);
	player.waits();
	EXPECT_TRUE(player.reads("Công cộng")) << "it says who will hear it";
	player.types("Chào cả làng!").presses(host::keyReturn);
	EXPECT_EQ(stage->said, std::vector<std::string>{"Công cộng: Chào cả làng!"});
	EXPECT_FALSE(line.isShow);

	line.startChatPC(stage, "Công cộng", true);
	player.waits();
	player.types("Lại đây").presses(host::keyReturn);
	EXPECT_EQ(stage->said.size(), 1) << "within a second of the last one";
	EXPECT_TRUE(player.reads("Lại đây")) << "the text stays to be sent";
	// 25 steps take the line past the pause of a second, and the same text can then be sent
	// without typing it again.
	player.waits(25);
	player.presses(host::keyReturn);
	EXPECT_EQ(stage->said.back(), "Công cộng: Lại đây");
}

TEST_F(ChatTest, TheLineTakesFortyLettersAndCanBeClosed)
{
	auto& line = ChatTextField::gI();
	line.startChatPC(stage, "lan", false);
	player.waits();
	std::string text;
	// The limit counts letters, not bytes. In UTF-8 this letter takes three bytes, so 40 of the 45
	// letters are 120 bytes.
	for (int i = 0; i < 45; i++)
		text += "ạ";
	player.types(text);
	EXPECT_EQ(line.tfChat->getText(), text.substr(0, 40 * std::string("ạ").size()));
	player.clicks(mResources::CLOSE);
	EXPECT_FALSE(line.isShow);
	EXPECT_EQ(stage->cancelled, 1);
	EXPECT_TRUE(stage->said.empty());
}

TEST_F(ChatTest, TheLineRestsWhileADialogIsOpen)
{
	auto& line = ChatTextField::gI();
	line.startChatPC(stage, "Công cộng", true);
	player.waits();
	player.types("Chà");
	asks();
	// While the box is open, letters and Return belong to it, and "Chà" waits in the line. The "o"
	// typed afterwards completes it to "Chào", which is the one thing said.
	player.types("bí mật").waits(25);
	player.presses(host::keyReturn).waits(2);
	EXPECT_EQ(GameCanvas::inputDlg->tfInput->getText(), "bí mật");
	player.types("o").presses(host::keyReturn);
	EXPECT_EQ(stage->said, std::vector<std::string>{"Công cộng: Chào"});
}

struct PhoneChatTest : ChatTest {
	PhoneChatTest() : ChatTest(host::ScreenSize{480, 320}) {}
};

TEST_F(PhoneChatTest, WhatIsTypedIntoABoxIsNotSaid)
{
	// On the phone Return ends the typing but does not answer the box, so a click on "Gửi" is
	// needed before the line gets the keys back.
	ChatTextField::gI().startChat(stage, "Công cộng");
	player.types("Chà");
	asks();
	player.types("bí mật").presses(host::keyReturn).waits(2);
	const TField& answer = *GameCanvas::inputDlg->tfInput;
	EXPECT_EQ(answer.getText(), "bí mật");
	EXPECT_EQ(stage->said.size(), 0);
	player.clicks("Gửi").waits(2);
	player.types("o").presses(host::keyReturn).waits(2);
	EXPECT_EQ(stage->said, std::vector<std::string>{"Công cộng: Chào"});
	EXPECT_EQ(answer.getText(), "bí mật");
}

TEST_F(PhoneChatTest, TheEndOfALineAnswersNoQuestion)
{
	ChatTextField::gI().startChat(stage, "Công cộng");
	player.types("Chà");
	GameCanvas::startYesNoDlg("Thật không?", [] {});
	// The letter and Return finish the chat line that was begun before. If Return reached the
	// dialog as well, it would answer a question the player has hardly seen.
	player.types("o").presses(host::keyReturn).waits(2);
	EXPECT_TRUE(player.reads("Thật không?"));
}

TEST_F(PhoneChatTest, ThePlayerSeesWhatTheKeyboardOnTheScreenWrites)
{
	auto& line = ChatTextField::gI();
	line.startChat(stage, "Công cộng");
	player.waits(2);
	EXPECT_TRUE(player.reads("Công cộng"));
	player.types("Chào!").waits(2);
	EXPECT_TRUE(player.reads("Chào!"));
	player.presses(host::keyReturn).waits(2);
	EXPECT_EQ(stage->said, std::vector<std::string>{"Công cộng: Chào!"});
	EXPECT_FALSE(player.reads("Công cộng"));

	line.startChat(stage, "Công cộng");
	// The touch closes the line without sending, and the draft is kept. Opened again for the same
	// recipient, " nhé" continues it to "Thôi nhé"; for another recipient the line starts empty.
	player.types("Thôi").clicks(50, 50).waits(2);
	EXPECT_FALSE(player.reads("Thôi")) << "a touch elsewhere puts it aside";
	EXPECT_EQ(stage->said.size(), 1);

	line.startChat(stage, "Công cộng");
	player.types(" nhé").waits(2);
	EXPECT_TRUE(player.reads("Thôi nhé"));
	line.startChat(stage, "lan");
	player.waits(2);
	EXPECT_TRUE(player.reads("lan")) << "nothing of it is for her";
}

struct ChatBook : ChatTest {
	// One book for the whole program, so tabs added by a test may still be there in a later one.
	ChatManager& book = ChatManager::gI();
};

TEST_F(ChatBook, KeepsTheFirstLineAndTheNewestOfEachTab)
{
	const auto tab = book.findTab(mResources::CLANCHAT[0]);
	const std::string note = tab->contents.elementAt(0);
	// Each message adds two entries, the name and then the text. 60 messages make 120 entries, of
	// which the newest 49 stay behind the first line. The last text is therefore at 49 and its
	// speaker at 48.
	for (int i = 0; i < 60; i++)
		book.addChat(mResources::CLANCHAT[0], "lan", "dòng " + std::to_string(i));
	EXPECT_EQ(tab->contents.size(), 50);
	EXPECT_EQ(tab->contents.elementAt(0), note);
	EXPECT_EQ(tab->contents.elementAt(49), "c0dòng 59");
	EXPECT_EQ(tab->contents.elementAt(48), "c3@lan");
}

TEST_F(ChatBook, StrangersCantFillIt)
{
	book.addChat("lan", "lan", "Chào");
	// Marks the tab as waiting to be read. That protects it, although it is older than the
	// strangers' tabs that have to go.
	book.addWaitList("lan");
	for (int i = 0; i < 300; i++)
		book.addChat("người " + std::to_string(i), "x", "Chào");
	// Beyond the limit the oldest read-or-unmarked strangers give way: number 0 is gone, number
	// 299 is there, and the public tab stays.
	EXPECT_LE(book.chatTabs.size(), 100);
	EXPECT_TRUE(book.findTab("lan")) << "nobody has read it yet";
	EXPECT_TRUE(book.findTab("người 299"));
	EXPECT_FALSE(book.findTab("người 0"));
	EXPECT_TRUE(book.findTab(mResources::PUBLICCHAT[0]));
}

} // namespace
} // namespace vestarn

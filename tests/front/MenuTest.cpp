/*
 * Drives the menu the way a player does, with clicks, short taps, drags, the wheel and keys, and
 * checks which entry acts and when. Entries are commands that write their number into a shared
 * list, so one comparison tells both what was chosen and that nothing else was. Opening,
 * highlighting and closing take several steps of the game; a test therefore waits between an
 * action and its check. Several cases turn on input that began before the menu was open, which
 * must neither choose nor close.
 */
#include "front/Menu.h"

#include <algorithm>

#include "front/Command.h"
#include "shell/Input.h"
#include "shell/mFont.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

using Chosen = std::vector<int>;

struct MenuTest : AtTheDoor {
	MenuTest() { make<mScreen>()->switchToMe(); }

	// The number is copied into the closure, so the command still knows it after the caller's loop
	// has moved on. The expectation inside runs at the moment of the choice: the menu must already
	// count as closed, or an entry that opens a further menu would collide with the old one.
	Ref<Command> entry(const std::string& caption, int number)
	{
		return make<Command>(caption, [this, number] {
			EXPECT_FALSE(GameCanvas::menu->showMenu) << "an entry acts once the menu has closed";
			chosen.push_back(number);
		});
	}

	/** So many entries, from "Mục 1" on. */
	void opens(int count)
	{
		MyVector<Ref<Command>> entries;
		for (int i = 1; i <= count; i++)
			entries.addElement(entry("Mục " + std::to_string(i), i));
		GameCanvas::menu->startAt(entries, 0);
		// A longer menu gets more time to come in: 5 entries wait 15 steps, 20 entries wait 30. A
		// test that clicked earlier could meet entries that are still on their way.
		player.waits(count + 10);
	}

	/** On the strip, or well above it. */
	int inStrip() const { return GameCanvas::menu->menuY + 8; }
	int above() const { return GameCanvas::menu->menuY - 60; }

	Chosen chosen;
};

TEST_F(MenuTest, AClickedEntryActs)
{
	opens(5);
	// The click is followed by two checks: after 5 steps nothing has acted yet, after 10 more the
	// entry has. Shortening the first wait is harmless, lengthening it may run past the highlight.
	player.clicks("Mục 4").waits(5);
	EXPECT_EQ(chosen, Chosen{}) << "it is highlighted for a while";
	player.waits(10);
	EXPECT_EQ(chosen, Chosen{4});
	EXPECT_FALSE(player.reads("Mục"));
}

TEST_F(MenuTest, APressFromBeforeChoosesNothing)
{
	for (const int key : {GameCanvas::rightArrow, GameCanvas::fireKey}) {
		// The key is set down by hand before the menu opens, as if left over from the screen
		// below. Neither the arrow may move the selection off entry 0, nor the fire key choose it.
		GameCanvas::keyPressedz[key] = true;
		opens(3);
		EXPECT_EQ(GameCanvas::menu->menuSelectedItem, 0);
		EXPECT_EQ(chosen, Chosen{});
		player.presses(host::keyEscape).waits(5);
	}
}

TEST_F(MenuTest, ATapMayBeShorterThanAStep)
{
	opens(5);
	// 70 to the right of the menu's edge lies the second entry, hence the 2. Press and release
	// come without a step between them, so the menu has to keep the tap until it next looks.
	player.taps(GameCanvas::menu->menuX + 70, inStrip()).waits(15);
	EXPECT_EQ(chosen, Chosen{2});
}

TEST_F(MenuTest, ADragBringsTheHiddenEntries)
{
	opens(12);
	EXPECT_FALSE(player.reads("Mục 12"));
	for (int i = 0; i < 2; i++) {
		player.touches(400, inStrip());
		// Eleven moves of 30 go from 400 down to 100, so each round pulls the strip 300 to the
		// left. One round is not relied on to reach the twelfth entry; the wait after letting go
		// gives the strip time to come to rest.
		for (int x = 400; x >= 100; x -= 30)
			player.drags(x, inStrip());
		player.lets_go(100, inStrip()).waits(30);
	}
	EXPECT_EQ(chosen, Chosen{}) << "a drag chooses nothing";
	player.clicks("Mục 12").waits(15);
	EXPECT_EQ(chosen, Chosen{12});
}

TEST_F(MenuTest, ATapOutsideClosesIt)
{
	opens(3);
	player.clicks(20, above()).waits(3);
	EXPECT_FALSE(player.reads("Mục"));
	EXPECT_EQ(chosen, Chosen{});
}

TEST_F(MenuTest, OneWithoutACloseKeyStaysUntilAChoice)
{
	MyVector<Ref<Command>> entries;
	entries.addElement(entry("Chọn tôi", 1));
	GameCanvas::menu->startWithoutCloseButton(entries, 0);
	player.waits(10);
	// A click beside the menu and F2 would both close an ordinary menu. Here the entry must still
	// be there to be clicked afterwards.
	player.clicks(20, above()).presses(host::keyF2).waits(3);
	player.clicks("Chọn tôi").waits(15);
	EXPECT_EQ(chosen, Chosen{1});
}

TEST_F(MenuTest, AnOpenMenuKeepsItsEntriesAndItsWayOut)
{
	opens(3);
	MyVector<Ref<Command>> others;
	others.addElement(entry("Khác", 9));
	// Starting a second menu over an open one changes nothing: the old entries stay, and so does
	// the right to close by a click outside, although the second start asks for none.
	GameCanvas::menu->startWithoutCloseButton(others, 0);
	player.waits(2);
	EXPECT_TRUE(player.reads("Mục 2"));
	player.clicks(20, above()).waits(3);
	EXPECT_FALSE(GameCanvas::menu->showMenu);
}

TEST_F(MenuTest, AnEntryOpensAnotherMenu)
{
	// The inner entries are made only when the outer one acts. That works because the outer menu
	// has closed by then; a start during an open menu would be ignored.
	const auto more = [this] { GameCanvas::menu->startAt({entry("Trong 1", 1), entry("Trong 2", 2)}, 0); };
	GameCanvas::menu->startAt({make<Command>("Thêm", more)}, 0);
	player.waits(10);
	player.clicks("Thêm").waits(15);
	player.clicks("Trong 2").waits(15);
	EXPECT_EQ(chosen, Chosen{2});
}

TEST_F(MenuTest, TheWheelBringsTheHiddenEntries)
{
	opens(20);
	EXPECT_FALSE(player.reads("Mục 20"));
	// The wheel turns far enough to reach the end of twenty entries, and the same amount back
	// returns to the first. Turning it may not count as a choice.
	host::push({.kind = host::Event::wheel, .y = -30});
	player.waits(40);
	EXPECT_TRUE(player.reads("Mục 20"));
	host::push({.kind = host::Event::wheel, .y = 30});
	player.waits(40);
	EXPECT_TRUE(player.reads("Mục 1"));
	EXPECT_EQ(chosen, Chosen{});
}

TEST_F(MenuTest, KeysGoRoundTheEntries)
{
	opens(12);
	player.presses(host::keyLeft).waits(2);
	EXPECT_TRUE(player.reads("Mục 12")) << "from the first to the last";
	// Standing on entry 12, the first step to the right goes round to 1 and the second reaches 2,
	// which Return then chooses.
	player.presses(host::keyRight).presses(host::keyRight).presses(host::keyReturn).waits(5);
	EXPECT_EQ(chosen, Chosen{2});
}

TEST_F(MenuTest, AFingerThatRestsChoosesWhenItLeaves)
{
	opens(5);
	// Two widths past the left edge begins the third entry, and 30 more lies inside it. Its index
	// is 2 but its number is 3, since numbers start at 1.
	const int x = GameCanvas::menu->menuX + 2 * GameCanvas::menu->menuW + 30;
	player.touches(x, inStrip()).waits(8);
	EXPECT_EQ(GameCanvas::menu->menuSelectedItem, 2);
	player.lets_go(x, inStrip()).waits(3);
	EXPECT_EQ(chosen, Chosen{3});
}

/** Any key or click opens the menu there. */
struct Opener : mScreen {
	explicit Opener(std::function<void()> open) : open(std::move(open)) {}
	void updateKey() override
	{
		if (GameCanvas::isClicked() || std::ranges::count(GameCanvas::keyPressedz, true))
			open();
	}
	std::function<void()> open;
};

TEST_F(MenuTest, ADoublePressOnlyOpensIt)
{
	make<Opener>([this] { GameCanvas::menu->startAt({entry("Một", 1), entry("Hai", 2)}, 0); })->switchToMe();
	const int x = GameCanvas::w / 2, closes = above();
	const auto enter = [&] { player.presses(host::keyReturn); };
	const auto escape = [&] { player.presses(host::keyF2); };
	const struct {
		const char* name;
		std::function<void()> press;
		bool isChoice;
	} cases[] = {
		{"Enter", enter, true},
		{"F2", escape, false},
		{"beside it", [&] { player.clicks(x, closes); }, false},
		{"on an entry", [&] { player.clicks(x - 20, GameCanvas::h - 50); }, true},
		{"shorter than a step", [&] { player.taps(x, closes); }, false},
	};
	// Each way of pressing is tried three times. The first press opens the menu, the second
	// follows at once and must be swallowed, and the third, after a wait, chooses entry 1 or
	// closes without a choice.
	for (const auto& [name, press, isChoice] : cases) {
		chosen.clear();
		press();
		press();
		player.waits(20);
		EXPECT_TRUE(player.reads("Một")) << name;
		press();
		player.waits(20);
		EXPECT_FALSE(player.reads("Một")) << name;
		EXPECT_EQ(chosen, isChoice ? Chosen{1} : Chosen{}) << name;
	}
	chosen.clear();
	// Keys are different when an arrow comes between them: Return opens, the arrow moves to the
	// second entry, and the next Return chooses it without any wait for the menu to come in.
	player.presses(host::keyReturn).presses(host::keyRight).presses(host::keyReturn).waits(5);
	EXPECT_EQ(chosen, Chosen{2}) << "by heart";
}

TEST_F(MenuTest, AFingerFromBeforeAnswersNothing)
{
	// One place is above the strip, where a fresh tap would close the menu, the other on the
	// strip, where it would choose. The finger is down before the menu opens, so even moving by 5
	// and letting go must do neither.
	const std::pair<int, int> places[] = {{GameCanvas::w / 2, above()},
										  {GameCanvas::w / 2 - 70, GameCanvas::h - 50}};
	for (const auto& [x, y] : places) {
		player.touches(x, y);
		opens(5);
		player.drags(x + 5, y).waits(8);
		EXPECT_EQ(GameCanvas::menu->menuSelectedItem, 0) << "it rests";
		player.lets_go(x + 5, y).waits(15);
		EXPECT_TRUE(player.reads("Mục 2"));
		EXPECT_EQ(chosen, Chosen{});
		player.presses(host::keyEscape).waits(5);
	}
}

TEST_F(MenuTest, ALongCaptionEndsInDots)
{
	MyVector<Ref<Command>> entries;
	entries.addElement(entry("Tự đánh quái quanh đây rồi nhặt mọi thứ và về làng bán đồ", 1));
	entries.addElement(entry("Khoảng cách nhặt: Không giới hạn", 2));
	GameCanvas::menu->startAutoAt(entries, 0);
	player.waits(10);
	const auto& lines = entries.elementAt(0)->subCaption;
	// The first caption is too long for four lines and is cut, so the last line carries the dots;
	// those dots must fit into the width of 52 as well.
	ASSERT_EQ(lines.length(), 4);
	EXPECT_TRUE(lines[3].ends_with("..."));
	EXPECT_TRUE(player.reads("Không giới")) << "one of four lines shows whole";
	for (const auto& line : lines)
		EXPECT_LE(mFont::tahoma_7_yellow->getWidth(line), 52) << line;
}

} // namespace
} // namespace vestarn

/*
 * Puts a list of rows on a small screen and moves it with fingers, checking where it comes to rest
 * and which row it reports. Each step the screen asks the scroll for its result, notes a finished
 * choice and then lets the scroll move; painting uses the same scroll, so the texts a test reads
 * are those in view. Tests compare the offset and the noted choices.
 */
#include "front/Scroll.h"

#include "shell/Input.h"
#include "shell/mFont.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

constexpr int rowHeight = 20, listY = 30, listX = 40, listWidth = 200, listHeight = 100;

/** Shows a list, and remembers what was chosen in it. */
struct ListScreen : mScreen {
	void updateKey() override
	{
		// The result is read before the list moves on, so a choice belongs to the rows as they
		// stood when the finger left. A finished result is noted even when it is -1, which is how
		// a click on an empty part of the list shows up.
		const ScrollResult result = scroll.updateKey();
		highlighted = result.selected;
		if (result.isFinish)
			chosen.push_back(result.selected);
		scroll.updatecm();
		GameCanvas::clearKeyPressed();
	}

	void paint(mGraphics& g) override
	{
		// Rows are drawn at the places they have in an unscrolled list, so this has to come before
		// them to bring in the offset and cut off what lies outside. The dot after each number
		// keeps a search for row 1 from finding row 12.
		scroll.setClip(g);
		for (int i = 0; i < scroll.nITEM; i++)
			mFont::tahoma_7_white->drawString(g, "Hàng " + std::to_string(i) + ".", listX + 5,
											  listY + i * rowHeight + 3, mFont::LEFT);
	}

	Scroll scroll;
	int highlighted = -1;
	std::vector<int> chosen;
};

using Chosen = std::vector<int>;

struct ScrollTest : AtTheDoor {
	ScrollTest()
	{
		screen->switchToMe();
		shows(30);
	}

	void shows(int rows)
	{
		screen->scroll.setStyle(rows, rowHeight, listX, listY, listWidth, listHeight, true, 0);
		player.waits(1);
	}

	/** Without letting go. */
	void drags(int from, int to, int step)
	{
		// The step must have the sign of the way and divide it evenly, as -10 does from 120 to 40;
		// otherwise y passes the end and the loop does not stop there.
		player.touches(listX + 50, from);
		for (int y = from; y != to; y += step)
			player.drags(listX + 50, y);
		player.drags(listX + 50, to);
	}

	const Ref<ListScreen> screen = make<ListScreen>();
};

TEST_F(ScrollTest, AFlingGlidesOnToWhatWasHidden)
{
	EXPECT_FALSE(player.reads("Hàng 12."));
	drags(120, 40, -10);
	const int dragged = screen->scroll.cmy;
	player.lets_go(listX + 50, 40).waits(40);
	EXPECT_GT(screen->scroll.cmy, dragged + 30) << "it glides on";
	EXPECT_EQ(screen->chosen, Chosen{});

	// Picks a row surely in view. With an offset of 150 it is 150 / 20 + 2 = 9, whose top lies 180
	// - 150 = 30 below the top of the list.
	const int row = screen->scroll.cmy / rowHeight + 2;
	player.clicks("Hàng " + std::to_string(row) + ".").waits(2);
	EXPECT_EQ(screen->chosen, Chosen{row});
}

TEST_F(ScrollTest, ATapMayBeShorterThanAStep)
{
	// 45 / 20 gives row 2.
	player.taps(listX + 50, listY + 45).waits(2);
	EXPECT_EQ(screen->chosen, Chosen{2});
	player.taps(listX + 50, listY + listHeight + 60).waits(2);
	EXPECT_EQ(screen->chosen, Chosen{2}) << "beside the list";
}

TEST_F(ScrollTest, ATouchStopsTheGlideAndChoosesNothing)
{
	drags(120, 40, -10);
	player.lets_go(listX + 50, 40).waits(3);
	// The click lands while the list still glides, so it only stops it. The tolerance of 10 leaves
	// room for a little settling.
	player.clicks(listX + 50, 60);
	const int stopped = screen->scroll.cmy;
	player.waits(20);
	EXPECT_NEAR(screen->scroll.cmy, stopped, 10);
	EXPECT_EQ(screen->chosen, Chosen{});
}

TEST_F(ScrollTest, ComesBackFromBeyondItsEnds)
{
	drags(40, 120, 10);
	EXPECT_LT(screen->scroll.cmy, 0);
	player.lets_go(listX + 50, 120).waits(40);
	EXPECT_EQ(screen->scroll.cmy, 0);

	screen->scroll.moveTo(29 * rowHeight);
	player.waits(60);
	EXPECT_TRUE(player.reads("Hàng 29."));
	// Eight rows are 160 high in a window of 100, so the offset kept from thirty rows now lies
	// beyond the end and has to come back to the new limit.
	shows(8);
	player.waits(60);
	EXPECT_TRUE(player.reads("Hàng 7.")) << "a list that became shorter is not left empty";
	EXPECT_EQ(screen->scroll.cmy, screen->scroll.cmyLim);
}

TEST_F(ScrollTest, ARestingFingerHighlightsAndTouchesElsewhereKeepThat)
{
	player.touches(listX + 50, listY + 45).waits(8);
	EXPECT_EQ(screen->highlighted, 2);
	EXPECT_EQ(screen->chosen, Chosen{});
	player.lets_go(listX + 50, listY + 45);
	EXPECT_EQ(screen->chosen, Chosen{2});
	player.touches(listX + 50, listY + listHeight + 60).waits(2);
	EXPECT_EQ(screen->highlighted, 2) << "a soft key acts on it";
}

TEST_F(ScrollTest, OnlyWhatIsThereCanBeChosen)
{
	// In a grid the count is one of rows: x 60 / 28 is column 2, y 30 / 28 is row 1, and 1 * 5 + 2
	// gives item 7. In the first case 70 / 20 is row 3, one past the last; in the third 150 / 28
	// is column 5, also one past. A size of zero must not be divided by.
	const struct {
		const char* name;
		int count, size, columns, x, y, item;
	} cases[] = {
		{"below the last row", 3, 20, 0, 50, 70, -1},
		{"a cell of a grid", 3, 28, 5, 60, 30, 7},
		{"right of the last column", 3, 28, 5, 150, 30, -1},
		{"no size yet", 3, 0, 0, 50, 30, -1},
	};
	for (const auto& [name, count, size, columns, x, y, item] : cases) {
		screen->scroll.setStyle(count, size, listX, listY, listWidth, listHeight, true, columns);
		screen->chosen.clear();
		player.clicks(listX + x, listY + y).waits(1);
		EXPECT_EQ(screen->chosen, Chosen{item}) << name;
	}
}

} // namespace
} // namespace vestarn

/*
 * Checks how the line of running notices joins, queues, moves and draws its texts. Lines are added
 * to a queue, update() brings the next one up and moves it left, and a line that begins like one
 * still there is joined to it instead of waiting. Tests read ticker.info for the text and ticker.x
 * for its place.
 */
#include <gtest/gtest.h>

#include <set>

#include "core/Text.h"
#include "gamescreen/Info.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"
#include "support/Paper.h"

namespace vestarn {
namespace {

struct TickerTest : testing::Test {
	void add(const std::string& line) { ticker.addInfo(line, 20, mFont::tahoma_7_white); }

	void waitFor(const std::string& line)
	{
		for (int steps = 0; steps < 500 && (!ticker.info || ticker.info->text != line); steps++)
			ticker.update();
		// A failure here leaves only this helper, not the test that called it.
		ASSERT_TRUE(ticker.info);
		EXPECT_EQ(ticker.info->text, line);
	}

	Paper paper{400, 100};
	Ticker ticker{20, true};
};

TEST_F(TickerTest, JoinsLikeLines)
{
	add("Bạn nhận được 10 Xu");
	// The first line must be up before the next is added, so that joining happens on the line
	// being shown.
	ticker.update();
	add("Bạn nhận được 25 Xu");
	EXPECT_EQ(ticker.info->text, "Bạn nhận được 10 Xu, 25 Xu");
	add("Bạn nhận được 10 Xu, 25 Xu");
	EXPECT_EQ(ticker.info->text, "Bạn nhận được 10 Xu, 25 Xu") << "a repeat says nothing new";
}

TEST_F(TickerTest, NeverSplitsAWordOrNumber)
{
	const struct {
		// What both lines share is cut at whole words: 10 and 12 share a digit, yet 12 is added,
		// not 2. A line that is just the beginning of the shown one adds nothing.
		const char *shown, *added, *joined;
	} cases[] = {
		{"Current PK 10", "Current PK 12", "Current PK 10, 12"},
		{"Current PK 12", "Current PK 1", "Current PK 12, 1"},
		{"You got Sword", "You got Stone", "You got Sword, Stone"},
		{"You got Sword", "You got Sword of wood", "You got Sword, Sword of wood"},
		{"The gate opens soon", "The gate opens", "The gate opens soon"},
		{"Bạn nhận được áo vải", "Bạn nhận được áo vàng", "Bạn nhận được áo vải, vàng"},
	};
	for (const auto& c : cases) {
		// A fresh ticker for each case, so that nothing waits from the one before.
		Ticker notices{160, false};
		notices.addInfo(c.shown, 20, mFont::tahoma_7_white);
		notices.update();
		notices.addInfo(c.added, 20, mFont::tahoma_7_white);
		EXPECT_EQ(notices.info->text, c.joined);
	}
}

TEST_F(TickerTest, NamesEachThingOnce)
{
	for (const char* const thing :
		 {"HP potion", "MP potion", "HP potion", "MP potion", "HP pill 2", "HP pill 2"})
		add(text("Bạn nhận được ", thing));
	// The pill keeps its HP, although the line's first item begins with the same word.
	waitFor("Bạn nhận được HP potion, MP potion, HP pill 2");
}

TEST_F(TickerTest, ALineThatGrowsPassesByWhole)
{
	add("Nhận được 1 quả táo");
	ticker.update();
	for (int i = 0; i < 100; i++)
		add(text("Nhận được ", i, " quả táo"));
	EXPECT_LE(letterCount(ticker.info->text), 230) << "then others must wait";

	const int width = mFont::tahoma_7_white->getWidth(ticker.info->text);
	const std::string first = ticker.info->text;
	int steps = 0;
	// Stops when the line is replaced, has left completely, or after 2000 steps. x is the left
	// edge, so the end was seen once x is near -width; 8 allows for the last move.
	for (; ticker.info && ticker.info->text == first && ticker.x > -width && steps < 2000; steps++)
		ticker.update();
	EXPECT_LE(ticker.x, -width + 8) << "its end was seen";
}

TEST_F(TickerTest, AVeryLongLineDrawsWhatShowsOfIt)
{
	std::string news;
	for (int i = 0; i < 5000; i++)
		news += text("tin ", i, " ");
	add(news);
	waitFor(news);
	std::set<std::string> seen;
	std::size_t most = 0;
	for (int steps = 0; steps < 3000; steps++) {
		ticker.update();
		// Painting each twentieth step gives 150 samples on the way.
		if (steps % 20 != 0)
			continue;
		paper.paint([&](mGraphics& g) { ticker.paint(g, 10); });
		for (const auto& shown : host::shownTexts()) {
			seen.insert(shown.text);
			most = std::max(most, shown.text.size());
		}
	}
	// The whole line has 43,890 bytes, so texts below 500 show that only a part is drawn at a
	// time.
	EXPECT_LT(most, 500);
	EXPECT_GT(seen.size(), 3) << "one piece after the other";
}

TEST_F(TickerTest, KeepsTheNewestElevenLines)
{
	const char* const beginnings[] = {"a", "b", "c", "d", "e", "f", "g", "h", "i", "k", "l", "m"};
	// Twelve lines with different first words, so none are joined; one too many, and the oldest,
	// a, gives way.
	for (const char* beginning : beginnings)
		add(text(beginning, " is a line of its own"));
	waitFor("b is a line of its own");
}

} // namespace
} // namespace vestarn

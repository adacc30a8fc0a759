/*
 * Checks three ways in which mFont cuts text: splitFontArray by the measured width, splitStrInLine
 * by an estimate and splitStringSv at a separator. Widths are measured with the same font, not
 * written down in pixels, so the cases don't depend on how wide its letters are.
 */
#include <gtest/gtest.h>

#include "core/Text.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

using Lines = std::vector<std::string>;

struct WrapCase {
	const char* name;
	std::string text;
	int letters; // the line is as wide as the first letters of the text
	Lines lines;
};

// In the first case 7 letters make room for "aaaa aa", so the line goes back to the blank after
// the fourth. With room for 4, that blank fits on neither line and is dropped.
const WrapCase wraps[] = {
	{"breaks at the last blank that fits", "aaaa aaaa", 7, {"aaaa", "aaaa"}},
	{"drops the blank that does not fit", "aaaa aaaa", 4, {"aaaa", "aaaa"}},
	{"cuts a word wider than the line", "aaaaaaaaa", 4, {"aaaa", "aaaa", "a"}},
	{"counts letters, not bytes", "ếếếếế", 2, {"ếế", "ếế", "ế"}},
	{"ends at no width at all", "ab", 0, {"a", "b"}},
	{"keeps empty lines", "a\n\nb", 1, {"a", "", "b"}},
	{"adds none for a break at the end", "abc\n", 3, {"abc"}},
	{"leaves out blanks at the end", "aa   ", 2, {"aa"}},
	{"has no lines for no text", "", 9, {}},
};

Lines linesOf(const Array<std::string>& lines) { return {lines.begin(), lines.end()}; }

} // namespace

TEST(Wrap, FollowsTheWidth)
{
	const mFont font(16);
	// lettersOf counts whole letters, so a letter of several bytes is never measured in part.
	for (const auto& [name, text, letters, lines] : wraps)
		EXPECT_EQ(linesOf(font.splitFontArray(text, font.getWidth(lettersOf(text, 0, letters)))), lines)
			<< name;
	EXPECT_EQ(linesOf(font.splitFontArray("ab", -5)), (Lines{"a", "b"})) << "a panel without room";
}

TEST(Wrap, FollowsTheEstimate)
{
	const mFont font(16);
	// Room for five letters holds one word of three, but not two with a blank between them, which
	// need seven.
	const int ofFive = 5 * font.getWidth("o");
	EXPECT_EQ(linesOf(font.splitStrInLine("abc", 1)), (Lines{"abc"}));
	EXPECT_EQ(linesOf(font.splitStrInLine("aaa bbb ccc", ofFive)), (Lines{"aaa", "bbb", "ccc"}));
	EXPECT_EQ(linesOf(font.splitStrInLine("aaa\nbbb", ofFive)), (Lines{"aaa", "bbb"}));
	EXPECT_EQ(linesOf(font.splitStrInLine("abcde", 0)), (Lines{"a", "b", "c", "d", "e"}));
}

TEST(Wrap, SplitsAtASeparator)
{
	EXPECT_EQ(linesOf(mFont::splitStringSv("a,,b", ",")), (Lines{"a", "", "b"}));
	// A separator of two signs is matched as a whole, and one at the end leaves an empty last
	// piece. An empty separator, below, leaves the text in one piece.
	EXPECT_EQ(linesOf(mFont::splitStringSv("ab--c--", "--")), (Lines{"ab", "c", ""}));
	EXPECT_EQ(linesOf(mFont::splitStringSv("ab", "")), (Lines{"ab"}));
}

} // namespace vestarn

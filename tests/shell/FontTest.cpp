/*
 * Checks where the fonts place their text, in which order the shadow and the letters come, and
 * which font only measures. Texts are painted on a Paper, and the host's list of shown texts then
 * gives their places in screen pixels.
 */
#include "shell/mFont.h"
#include "support/Paper.h"

namespace vestarn {

namespace {

host::ShownText shownFor(Paper& paper, const mFont& font, int x, int align)
{
	paper.paint([&](mGraphics& g) { font.drawString(g, "Rồng", x, 50, align); });
	// The last text is the lettering itself; a shadow would come before it.
	return host::shownTexts().back();
}

} // namespace

class Fonts : public testing::TestWithParam<int> {};

TEST_P(Fonts, StandWhereTheyAreAligned)
{
	const int zoom = GetParam();
	Paper paper(300, 100, zoom);
	const mFont& font = *mFont::tahoma_7_white;

	// Letters stand one unit left of the place asked for, and the zoom multiplies that: 99 at zoom
	// 1, 198 at zoom 2.
	EXPECT_EQ(shownFor(paper, font, 100, mFont::LEFT).x, 99 * zoom);
	const auto right = shownFor(paper, font, 100, mFont::RIGHT);
	EXPECT_EQ(right.x + right.w, 99 * zoom);
	const auto centred = shownFor(paper, font, 100, mFont::CENTER);
	// An odd width has its middle between two pixels, hence the half.
	EXPECT_NEAR(centred.x + centred.w / 2.0, 99 * zoom, 0.5);
}

INSTANTIATE_TEST_SUITE_P(BothSizes, Fonts, testing::Values(1, 2));

TEST(Font, DrawsItsShadowFirst)
{
	Paper paper(200, 100);
	paper.paint([](mGraphics& g) { mFont::number_red->drawString(g, "15", 100, 50, mFont::LEFT); });
	const auto& texts = host::shownTexts();
	ASSERT_EQ(texts.size(), 2);
	EXPECT_EQ(texts[0].x, 98);
	EXPECT_EQ(texts[0].y, 47);
	EXPECT_EQ(texts[1].x, 97);
	EXPECT_EQ(texts[1].y, 47);
}

TEST(Font, TakesTheColoursOfASecondOneForTheTextBelow)
{
	Paper paper(200, 100);
	const auto hasRed = [&] {
		for (int y = 0; y < paper.height(); y++)
			for (int x = 0; x < paper.width(); x++)
				if (const int colour = paper.at(x, y); colour >> 16 > 0x80 && (colour & 0xFFFF) == 0)
					return true;
		return false;
	};
	paper.paint(
		[](mGraphics& g) { mFont::tahoma_7_white->drawString(g, "HHH", 9, 9, 0, mFont::tahoma_7b_red); });
	EXPECT_EQ(host::shownTexts().size(), 2);
	// The lower text comes first, one pixel below the 9 asked for, so the upper one covers it.
	EXPECT_EQ(host::shownTexts().front().y, 10);
	EXPECT_TRUE(hasRed());
	paper.paint([](mGraphics& g) { mFont::tahoma_7_white->drawString(g, "HHH", 9, 9, 0); });
	EXPECT_FALSE(hasRed());
}

TEST(Font, TheFirstOneOnlyMeasures)
{
	Paper paper(200, 100);
	paper.paint([](mGraphics& g) { mFont::gI->drawString(g, "15", 100, 50, mFont::LEFT); });
	EXPECT_TRUE(host::shownTexts().empty());
	EXPECT_GT(mFont::gI->getWidth("15"), 0);
}

} // namespace vestarn

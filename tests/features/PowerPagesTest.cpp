/*
 * Opens the pages of the power hub and uses them as a player does: turning them, reading prices,
 * buying a level and meeting a broken answer. The pages are single objects that outlive a visit,
 * so the hub can return to the one seen last. The title page gets its contents from the world,
 * which is why a test waits after open() before reading it. Commands such as "silent" and
 * "withhold" hold answers back to reach the states in between.
 */
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharItems.h"
#include "data/mResources.h"
#include "features/BloodlineScr.h"
#include "features/MarroPowerHub.h"
#include "features/TitleScr.h"
#include "features/TreasureScr.h"
#include "gamescreen/Screen.h"
#include "support/Player.h"

namespace vestarn {
namespace {

// Each page is a singleton, so comparing addresses tells which one is on the screen.
template <class Page>
bool isOpen()
{
	return GameCanvas::currentScreen == &Page::gI();
}

TEST(PowerPages, AreTurnedByKeysAndClicks)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	MarroPowerHub::openLast();
	lan.waits(5);
	EXPECT_TRUE(isOpen<TitleScr>());
	lan.presses(host::keyLeft).waits(5);
	EXPECT_TRUE(isOpen<BloodlineScr>());
	lan.presses(host::keyRight).waits(5);
	EXPECT_TRUE(isOpen<TitleScr>());
	lan.clicks("Jinchuriki").waits(5);
	EXPECT_TRUE(isOpen<TreasureScr>());

	lan.clicks("Hút HP/MP");
	EXPECT_TRUE(lan.reads("Mỗi đòn"));
	lan.clicks("OK").clicks("Đóng").waits(3);
	EXPECT_TRUE(GameCanvas::currentScreen == &GameScr::gI());
	// The first openLast led to the titles. After closing on the treasure page, the same call has
	// to lead there.
	MarroPowerHub::openLast();
	EXPECT_TRUE(isOpen<TreasureScr>());
}

struct PowerPagesOn : testing::TestWithParam<std::pair<int, int>> {};

TEST_P(PowerPagesOn, ShowAllThatTheNextLevelCosts)
{
	// The pair 0, 0 stands for no phone and leaves the settings alone. A phone must be set before
	// the player is made.
	if (const auto [w, h] = GetParam(); w > 0)
		host::settings().phone = {{w, h}};
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	for (int tab = 0; tab < MarroPowerHub::tabCount; tab++) {
		MarroPowerHub::open(tab);
		lan.waits(5);
		// Looks for the line with this cost. If its visible height is less than its full height,
		// the page has cut it off.
		const auto last = Player::find("Lượng: ");
		ASSERT_TRUE(last) << tab;
		EXPECT_EQ(last->visibleH, last->h) << tab;
	}
}

INSTANTIATE_TEST_SUITE_P(EachScreen, PowerPagesOn, testing::Values(std::pair(0, 0), std::pair(2400, 1080)));

TEST(PowerPages, SellTheNextLevelOnceForEachPress)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	world.command("deeds 100");
	// Enough for the first level: it costs 300 of the 1000 xu, which leaves the 700 checked at the
	// end.
	world.command("money 1000 1000 10");
	TitleScr::gI().open();
	lan.waits(15);
	EXPECT_TRUE(lan.reads("Yêu cầu nâng lên Hạ Nhẫn"));
	world.command("forget");
	// The world takes the request but does not answer, so the page stays in its waiting state and
	// must not offer the button again.
	world.command("silent");
	const auto buys = [&] {
		lan.clicks("Nâng cấp").waits(15);
		EXPECT_TRUE(lan.reads("300 Xu")) << "the price";
		lan.clicks(mResources::YES);
	};
	buys();
	EXPECT_FALSE(lan.reads("Nâng cấp")) << "an answer is on its way";
	EXPECT_TRUE(lan.waitsFor([&] { return world.count("PLAYER_TITLE") == 1; }));
	world.command("silent off");

	// Opening the page anew ends the waiting. In the end one level has been paid for, so the
	// unanswered request cost nothing.
	TitleScr::gI().open();
	lan.waits(15);
	buys();
	lan.waits(5);
	EXPECT_TRUE(lan.reads("Yêu cầu nâng lên Trung Nhẫn"));
	EXPECT_EQ(Char::getMyChar()->decorations->titleLevel, 1);
	EXPECT_EQ(OwnChar::items().xu, 700);
}

TEST(PowerPages, TellThatAnAnswerCannotBeRead)
{
	PracticeWorld world;
	Player lan{world};
	lan.entersAs("lanhoa");
	// Keeps the real answer away, so that the message sent by hand is the one the page has to deal
	// with.
	world.command("withhold PLAYER_TITLE");
	TitleScr::gI().open();
	lan.waits(15);
	world.command("withhold off");
	world.command("send PLAYER_TITLE b:0 b:4 U:Kage b:1 i:1 i:2 i:3 i:4 i:5 i:6"); // does it have a next one?
	lan.waits(5);
	EXPECT_TRUE(lan.reads("Không đọc được dữ liệu danh hiệu."));
	lan.clicks("OK").waits(2);
	// An unreadable answer must not pass for the highest title, which also has no next level to
	// show.
	EXPECT_FALSE(lan.reads("CAO NHẤT"));
	lan.clicks("Thử lại").waits(5);
	EXPECT_TRUE(lan.reads("Yêu cầu nâng lên"));

	// Level 9 is the last one: the page says so and has no button to buy.
	world.command("look title 9");
	TitleScr::gI().open();
	lan.waits(15);
	EXPECT_TRUE(lan.reads("ĐÃ ĐẠT CẤP DANH HIỆU CAO NHẤT"));
	EXPECT_FALSE(lan.reads("Nâng cấp"));
}

} // namespace
} // namespace vestarn

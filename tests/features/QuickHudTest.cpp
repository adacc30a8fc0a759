#include "chars/Char.h"
#include "gamescreen/Screen.h"
#include "support/Player.h"

namespace vestarn {
namespace {

struct QuickHud : testing::Test {
	explicit QuickHud(std::optional<host::ScreenSize> phone = {})
	{
		host::settings().phone = phone;
		lan.entersAs("lanhoa").waits(100);
	}

	bool isInCentre() const { return lan.reads("HOẠT ĐỘNG"); }

	PracticeWorld world;
	Player lan{world};
};

TEST_F(QuickHud, AClickOpensWhatItSaysAndMovesNobody)
{
	const int x = Char::getMyChar()->cx;
	world.command("forget");
	lan.clicks("Trung tâm").waits(5);
	EXPECT_TRUE(isInCentre());
	EXPECT_EQ(world.count("MARRO_UTILITY_CENTER"), 1);
	lan.presses(host::keyF2).waits(10);
	EXPECT_EQ(Char::getMyChar()->cx, x);
}

TEST_F(QuickHud, HasTheKeysWhileItHasTheFocus)
{
	const int x = Char::getMyChar()->cx;
	lan.presses(host::keyF1).presses(host::keyRight).presses(host::keyRight);
	lan.holds(host::keyRight, 5).presses(host::keyLeft);
	EXPECT_EQ(Char::getMyChar()->cx, x);
	lan.presses(host::keyReturn).waits(5);
	EXPECT_TRUE(isInCentre());
	lan.presses(host::keyF2).waits(5);
	lan.holds(host::keyRight, 10);
	EXPECT_GT(Char::getMyChar()->cx, x) << "the character has them again";
}

TEST_F(QuickHud, UtilitiesLieBehindOneButton)
{
	EXPECT_FALSE(lan.reads("Thủ khố"));
	lan.clicks("Tiện ích").waits(2);
	lan.clicks("Tự sát").waits(2);
	EXPECT_TRUE(lan.reads("Bạn có chắc muốn hồi sinh về làng?"));
	lan.clicks("Không").waits(2);
	EXPECT_FALSE(lan.reads("Thủ khố")) << "they close when one was chosen";
}

struct QuickHudOnASmallPhone : QuickHud {
	QuickHudOnASmallPhone() : QuickHud(host::ScreenSize{320, 240}) {}
};

TEST_F(QuickHudOnASmallPhone, NothingHappensBehindTheUtilities)
{
	const auto pushesPad = [&] {
		const int before = Char::getMyChar()->cx;
		lan.touches(50, 180).drags(85, 180).waits(5);
		lan.lets_go(85, 180).waits(10);
		return Char::getMyChar()->cx - before;
	};
	ASSERT_GT(pushesPad(), 0);

	lan.presses(host::keyF1);
	for (int i = 0; i < 4; i++)
		lan.presses(host::keyRight);
	lan.presses(host::keyReturn);
	ASSERT_TRUE(lan.reads("Thủ khố"));
	EXPECT_EQ(pushesPad(), 0);
	lan.clicks("Khu vực").waits(5);
	EXPECT_FALSE(lan.reads("Thủ khố"));
}

} // namespace
} // namespace vestarn

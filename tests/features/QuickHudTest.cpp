/*
 * Tests the row of quick buttons over the game with mouse, keys and touch. The main concern is who
 * gets an input: the buttons, the opened utilities or the character behind them. Most tests
 * therefore compare the character's cx before and after an action. The fixture enters the world
 * and waits until the game runs, and a derived fixture repeats this on a small phone.
 */
#include "features/QuickHud.h"
#include "chars/Char.h"
#include "gamescreen/Screen.h"
#include "support/Player.h"

namespace vestarn {
namespace {

struct QuickHud : testing::Test {
	// The phone is an argument because it has to be set before the player enters; a derived
	// fixture could not do it afterwards.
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
	// Drops the requests from entering, so that the count below belongs to the click.
	world.command("forget");
	lan.clicks("Trung tâm").waits(5);
	EXPECT_TRUE(isInCentre());
	EXPECT_EQ(world.count("MARRO_UTILITY_CENTER"), 1);
	lan.presses(host::keyF2).waits(10);
	// Had the click also reached the map, the character would have walked by now.
	EXPECT_EQ(Char::getMyChar()->cx, x);
}

TEST_F(QuickHud, HasTheKeysWhileItHasTheFocus)
{
	const int x = Char::getMyChar()->cx;
	lan.presses(host::keyF1).presses(host::keyRight).presses(host::keyRight);
	// Holding the key matters: a character that still listened would cover some distance in five
	// steps.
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

TEST_F(QuickHud, UtilitiesCloseLikeEverythingElse)
{
	const auto opens = [&] {
		lan.clicks("Tiện ích").waits(2);
		ASSERT_TRUE(lan.reads("Thủ khố"));
	};
	// Tells whether the right arrow reaches the character, by holding it for ten steps and
	// comparing the position.
	const auto walks = [&] {
		const int x = Char::getMyChar()->cx;
		lan.holds(host::keyRight, 10);
		return Char::getMyChar()->cx != x;
	};
	opens();
	const auto one = *Player::find("Thủ khố"), next = *Player::find("Khu vực");
	// The middle of the gap between two neighbours. If one starts at 100 with width 40 and the
	// next at 180, it is (100 + 40 + 180) / 2 = 160, before dividing by the zoom level. Such a
	// near miss must not close the utilities.
	lan.clicks((one.x + one.w + next.x) / 2 / mGraphics::zoomLevel, one.y / mGraphics::zoomLevel).waits(2);
	EXPECT_TRUE(lan.reads("Thủ khố")) << "between two of them";
	// Opened by a click, the utilities leave the arrows to the character. After F1, further below,
	// the arrows belong to the icons until Escape.
	EXPECT_TRUE(walks());
	lan.presses(host::keyEscape);
	EXPECT_FALSE(lan.reads("Thủ khố"));
	opens();
	lan.clicks(GameCanvas::w / 2, GameCanvas::h * 3 / 4);
	EXPECT_FALSE(lan.reads("Thủ khố")) << "a click beside them";
	opens();
	world.command("go 21");
	lan.waits(60);
	EXPECT_FALSE(lan.reads("Thủ khố")) << "on the next map";

	lan.presses(host::keyF1);
	EXPECT_FALSE(walks()) << "the arrows choose an icon";
	lan.presses(host::keyEscape);
	EXPECT_TRUE(walks());
}

TEST_F(QuickHud, HiddenButtonsTakeNoClicks)
{
	// Remembered while the button shows, because a hidden one cannot be found by its text.
	const auto centre = *Player::find("Trung tâm");
	const auto clicksThere = [&] {
		lan.clicks((centre.x + centre.w / 2) / mGraphics::zoomLevel, centre.y / mGraphics::zoomLevel - 10);
		lan.waits(5);
	};
	// Writes the word into the chat line, which switches the buttons off or on. The same call is
	// used for both directions, so the number of calls matters.
	const auto hidesOrShows = [&] {
		lan.presses('0').types("angiaodien").presses(host::keyReturn).presses(host::keyEscape).waits(5);
	};
	hidesOrShows();
	ASSERT_FALSE(lan.reads("Trung tâm"));
	clicksThere();
	EXPECT_FALSE(isInCentre());
	// With the buttons hidden, the chat line must still appear once it is opened.
	lan.presses('0').waits(2);
	EXPECT_TRUE(lan.reads("Đóng")) << "what has the keys shows";
	lan.presses(host::keyEscape).waits(2);
	hidesOrShows();
	clicksThere();
	EXPECT_TRUE(isInCentre());
}

struct QuickHudOnASmallPhone : QuickHud {
	QuickHudOnASmallPhone() : QuickHud(host::ScreenSize{320, 240}) {}
};

TEST_F(QuickHudOnASmallPhone, NothingHappensBehindTheUtilities)
{
	// Pushes the pad 35 to the right and returns how far the character went. The wait after
	// letting go keeps a remaining movement out of the next measurement.
	const auto pushesPad = [&] {
		const int before = Char::getMyChar()->cx;
		lan.touches(50, 180).drags(85, 180).waits(5);
		lan.lets_go(85, 180).waits(10);
		return Char::getMyChar()->cx - before;
	};
	// Proves that the pad works at this place; without it, the 0 expected below would mean
	// nothing.
	ASSERT_GT(pushesPad(), 0);

	const auto opensByKeys = [&] {
		lan.presses(host::keyF1);
		for (int i = 0; i < 4; i++)
			lan.presses(host::keyRight);
		lan.presses(host::keyReturn);
	};
	const auto opensByATap = [&] {
		const Card icons = MarroQuickHud::place();
		// Five sixths of the height is the middle of the lowest third of the icons.
		lan.clicks(icons.x + 15, icons.y + icons.h * 5 / 6);
	};
	// Opening by keys gives the icons the focus and opening by a tap does not, so the pad is tried
	// in both states.
	for (const bool hasKeys : {true, false}) {
		GameScr::isTouchKey = !hasKeys; // its arrows, too
		hasKeys ? opensByKeys() : opensByATap();
		lan.waits(10);
		ASSERT_TRUE(lan.reads("Thủ khố")) << hasKeys;
		EXPECT_EQ(pushesPad(), 0) << hasKeys;
		lan.clicks("Tự sát").waits(10);
		EXPECT_FALSE(lan.reads("Thủ khố")) << hasKeys;
		// Closes the question, so that the next round starts from the map again.
		lan.clicks("Không").waits(10);
	}
}

} // namespace
} // namespace vestarn

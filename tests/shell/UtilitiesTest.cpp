/*
 * Checks small helpers for numbers, times, texts and message bytes, mostly against tables of input
 * and expected output. Only the last test runs a client, because it looks for a text on the
 * screen.
 */
#include <gtest/gtest.h>

#include "core/Clock.h"
#include "data/mResources.h"
#include "net/Message.h"
#include "shell/MarroUtil.h"
#include "shell/Res.h"
#include "support/Player.h"

namespace vestarn {
namespace {

TEST(Utilities, NumbersAreGroupedInThrees)
{
	const std::pair<const char*, const char*> cases[] = {
		{"", ""},
		{"-", "-"},
		{"999", "999"},
		{"1000", "1.000"},
		{"7654321", "7.654.321"},
		{"-999", "-999"},
		{"-999999", "-999.999"},
	};
	for (const auto& [number, grouped] : cases)
		EXPECT_EQ(MarroUtil::numberToString(number), grouped);
	// This number has no positive counterpart in 64 bits, so simply negating it before grouping
	// would overflow.
	EXPECT_EQ(MarroUtil::numberToString(INT64_MIN), "-9.223.372.036.854.775.808");
}

TEST(Utilities, DecimalsEndWithTheirLastDigit)
{
	// The value is a whole number scaled by ten to the power of places: 125 with 2 places is 1.25.
	// Zeros at the end go, and the point with them, so 300 becomes 3. The sign has to survive a
	// whole part of 0, as in -0.05.
	const struct {
		int value, places;
		const char* written;
	} cases[] = {{150, 2, "1.5"},
				 {125, 2, "1.25"},
				 {300, 2, "3"},
				 {1, 2, "0.01"},
				 {0, 2, "0"},
				 {125, 1, "12.5"},
				 {-5, 2, "-0.05"},
				 {-250, 2, "-2.5"},
				 {120, 1, "12"},
				 {7, 0, "7"},
				 {INT32_MIN, 2, "-21474836.48"}};
	for (const auto& [value, places, written] : cases)
		EXPECT_EQ(MarroUtil::decimal(value, places), written);
}

TEST(Utilities, TimesAreShort)
{
	// Larger units take over late: 60 seconds still read 00:60, 3659 still 60:59 and 89'999 still
	// 24h59'.
	const std::pair<int, const char*> times[] = {
		{0, "00:00"},   {60, "00:60"},      {61, "01:01"},    {3659, "60:59"},
		{3660, "1h1'"}, {89'999, "24h59'"}, {90'000, "1d1h"},
	};
	for (const auto& [seconds, shown] : times)
		EXPECT_EQ(MarroUtil::getTime(seconds), shown);

	Clock::stop();
	const std::pair<int, const char*> countdowns[] = {
		{-5000, ""},          {999, ""},           {5000, "05s"},
		{61'000, "1m01s"},    {720'000, "12m00s"}, {3'600'000, "1h"},
		{7'500'000, "2h05m"}, {259'200'000, "3d"}, {273'600'000, "3d04h"},
	};
	// The start lies 1000 ms back and the duration is 1000 ms longer, so exactly `left` remains.
	// The stopped clock keeps it exact; 999 is still too short to show.
	for (const auto& [left, shown] : countdowns)
		EXPECT_EQ(Res::getTimeCountDown(Clock::steady() - 1000, left + 1000), shown);
}

TEST(Utilities, TextsAreCutAndFilled)
{
	EXPECT_EQ(Res::split("a,b,,c", ","), (Array<std::string>{"a", "b", "", "c"}));
	// What was put in is not searched again, or the # in "1#" would be replaced without end.
	EXPECT_EQ(MarroUtil::replace("#.#*", "#", "1#"), "1#.1#*");
	EXPECT_EQ(MarroUtil::replace("a.b", ".", ""), "ab");
	EXPECT_EQ(MarroUtil::replace("ab", "", "x"), "ab");
}

TEST(Utilities, BytesInAMessageAreReadByTheirLength)
{
	// The payload begins with a length of four bytes, high byte first. A last byte that is missing
	// reads as 0, while a length of -1, one far beyond the payload or one cut short gives no
	// array.
	const auto read = [](Bytes payload) {
		Message message(0, std::move(payload));
		return MarroUtil::readByteArray(message);
	};
	EXPECT_EQ(read({0, 0, 0, 3, 7, 8, 9}), (Bytes{7, 8, 9}));
	EXPECT_EQ(read({0, 0, 0, 3, 7, 8}), (Bytes{7, 8, 0}));
	EXPECT_FALSE(read({0xFF, 0xFF, 0xFF, 0xFF}));
	EXPECT_FALSE(read({0x7F, 0, 0, 0, 1}));
	EXPECT_FALSE(read({0, 0}));
}

TEST(Utilities, APageThatDoesNotOpenKeepsTheClientRunning)
{
	Player player;
	player.starts().waits(8);
	MarroUtil::downloadGame("file:///etc/passwd");
	EXPECT_TRUE(player.waits(2));
	EXPECT_TRUE(player.reads(mResources::LINK_NOT_OPENED));
}

} // namespace
} // namespace vestarn

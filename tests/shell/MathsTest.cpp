/*
 * Pins down the integer maths: sine and cosine scaled by 1024, directions in whole degrees, roots
 * that may miss by one, and random ranges without their upper end.
 */
#include <cmath>
#include <gtest/gtest.h>

#include "core/Errors.h"
#include "shell/MyRandom.h"
#include "shell/Res.h"

namespace vestarn {
namespace {

TEST(Maths, SineAndCosineFollowTheCircle)
{
	struct Case {
		int angle, sin, cos;
	};
	// 30 degrees gives 0.5 * 1024 = 512 and 0.866 * 1024, rounded to 887.
	for (const auto [angle, sin, cos] :
		 {Case{0, 0, 1024}, Case{30, 512, 887}, Case{90, 1024, 0}, Case{120, 887, -512}, Case{180, 0, -1024},
		  Case{210, -512, -887}, Case{270, -1024, 0}, Case{300, -887, 512}, Case{360, 0, 1024},
		  Case{-90, -1024, 0}}) {
		EXPECT_EQ(Res::sin(angle), sin) << angle;
		EXPECT_EQ(Res::cos(angle), cos) << angle;
	}
}

TEST(Maths, DirectionsTurnClockwiseFromTheRight)
{
	struct Case {
		int dx, dy, angle;
	};
	// No direction at all counts as 270, and a hair above the right gives 360, not 0.
	for (const auto [dx, dy, angle] :
		 {Case{10, 10, 45}, Case{-10, 10, 135}, Case{-10, -10, 225}, Case{10, -10, 315}, Case{0, 0, 270},
		  Case{0, 5, 90}, Case{5, 0, 0}, Case{-5, 0, 180}, Case{2000, -1, 360}, Case{1, INT32_MAX, 90}})
		EXPECT_EQ(Res::angle(dx, dy), angle) << dx << ", " << dy;
}

TEST(Maths, RootsMayBeOffByOne)
{
	EXPECT_EQ(Res::sqrt(-4), 0);
	EXPECT_EQ(Res::sqrt(1), 0);
	EXPECT_EQ(Res::sqrt(100), 10);
	// Runs past INT32_MAX, so the root must take 64 bits.
	for (std::int64_t number = 2; number < 3'000'000'000; number = number * 3 / 2)
		EXPECT_NEAR(Res::sqrt(number), std::floor(std::sqrt(number)), 1) << number;
	EXPECT_EQ(Res::distance(0, 0, 3, 4), 5);
	EXPECT_NEAR(Res::distance(-1'000'000, 0, 1'000'000, 0), 2'000'000, 1);
}

TEST(Maths, RandomNumbersStayInTheirRange)
{
	MyRandom source;
	// An empty range yields its lower end; a negative bound throws.
	EXPECT_EQ(source.nextInt(0), 0);
	EXPECT_EQ(source.nextInt(5, 5), 5);
	EXPECT_THROW(source.nextInt(-1), OutOfRange);
	bool isSeen[3] = {};
	// Draws are -1, 0 or 1; a 2 would index past the array.
	for (int i = 0; i < 200; i++)
		isSeen[source.nextInt(-1, 2) + 1] = true;
	EXPECT_TRUE(isSeen[0] && isSeen[1] && isSeen[2]);
}

} // namespace
} // namespace vestarn

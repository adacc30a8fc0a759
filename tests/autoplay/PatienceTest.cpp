/*
 * Counts how often a repeated wish is granted while a stopped clock is turned by hand, and checks
 * which texts are read as a glory task.
 */
#include "autoplay/Patience.h"

#include <gtest/gtest.h>

#include "autoplay/managers/GloryTask.h"
#include "core/Clock.h"

namespace vestarn {
namespace {

struct Asking : testing::Test {
	Asking() { Clock::stop(); }

	/** By somebody who wants it all the time. */
	static int timesIn(int seconds, const char* state = "")
	{
		int times = 0;
		// One ask each 100 ms, so 60 seconds make 600 asks.
		for (int tenths = 10 * seconds; tenths > 0; tenths--) {
			times += Patience::allows("sách", state);
			Clock::turn(100);
		}
		return times;
	}
};

TEST_F(Asking, LessAndLessOftenWhileItIsRefused)
{
	const int first = timesIn(60);
	EXPECT_GE(first, 4) << "an answer may have got lost";
	EXPECT_LE(first, 6);
	EXPECT_LE(timesIn(600), 12);
	EXPECT_EQ(Patience::awaited(), "sách");
}

TEST_F(Asking, AtOnceWhenSomethingHasComeAbout)
{
	timesIn(60);
	// The new state wins the first ask; the other nine of that second are refused.
	EXPECT_EQ(timesIn(1, "another"), 1);
	Clock::turn(20'000);
	EXPECT_EQ(Patience::awaited(), "") << "nobody wants it any more";
	// After 20 seconds without an ask, the wish counts as new.
	EXPECT_EQ(timesIn(1), 1);
}

TEST(Glory, IsToldByADeedWithItsCount)
{
	const auto order = GloryTask::toldIn("Danh vọng\nHạ quái Tinh Anh 3/10\n- Sử dụng Thần Kiếm");
	ASSERT_TRUE(order);
	EXPECT_EQ(order->kind, GloryTask::elites);
	EXPECT_EQ(order->progress, (GloryTask::Progress{3, 10}));
	EXPECT_EQ(order->equipment, "Thần Kiếm");
	// The first has no count, the second no deed, the third counts something else.
	for (const char* const words :
		 {"minhtu đã nâng cấp thành công Thần Kiếm +8", "3/10", "Lôi đài\nCòn 3/10 chỗ", ""})
		EXPECT_FALSE(GloryTask::toldIn(words)) << words;
}

} // namespace
} // namespace vestarn

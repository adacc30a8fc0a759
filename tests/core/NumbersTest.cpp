/*
 * Checks number parsing, division, cutting of real numbers and length checks at the very edges of
 * their types, where a result either fits or an exception names the trouble.
 */
#include "core/Numbers.h"

#include <gtest/gtest.h>

#include "core/Length.h"

namespace vestarn {
namespace {

TEST(Numbers, AreParsedWholeOrNotAtAll)
{
	EXPECT_EQ(parseNumber(" -2147483648\n"), INT32_MIN);
	EXPECT_EQ(parseNumber("+007"), 7);
	EXPECT_EQ(parseNumber<std::int8_t>("-128"), -128);
	EXPECT_EQ(parseNumber<std::int64_t>("9223372036854775807"), INT64_MAX);
	for (const char* junk :
		 {"", " ", "+", "-", "+-1", "--1", "1 2", "12a", "0x1F", "1.5", "2147483648", "１"})
		EXPECT_THROW(parseNumber(junk), BadNumber) << junk;
	EXPECT_THROW(parseNumber<std::int8_t>("128"), BadNumber);
	EXPECT_THROW(parseNumber<std::uint8_t>("-1"), BadNumber);
}

TEST(Numbers, DivisionNeverKills)
{
	EXPECT_EQ(divided(-7, 2), -3);
	EXPECT_EQ(remainder(-7, 2), -1);
	// The true quotient, 2147483648, does not fit in 32 bits; it wraps to the minimum instead of
	// trapping.
	EXPECT_EQ(divided(INT32_MIN, -1), INT32_MIN);
	EXPECT_EQ(remainder(INT64_MIN, -1), 0);
	EXPECT_THROW(divided(1, 0), DivisionByZero);
	EXPECT_THROW(remainder(1, 0), DivisionByZero);
}

TEST(Numbers, RealOnesAreCutTowardZero)
{
	EXPECT_EQ(cut(-1.9), -1);
	// The range is judged after the cut: the fraction goes first, and 2147483647 still fits.
	EXPECT_EQ(cut(2147483647.9), INT32_MAX);
	EXPECT_EQ(cut(-2147483648.9), INT32_MIN);
	for (const double wild : {2147483648.0, -2147483649.0, std::nan(""), HUGE_VAL, -HUGE_VAL})
		EXPECT_THROW(cut(wild), BadNumber) << wild;
	// -2^63 is exactly INT64_MIN, while 2^63 is one more than INT64_MAX.
	EXPECT_EQ(cut<std::int64_t>(-0x1p63), INT64_MIN);
	EXPECT_THROW(cut<std::int64_t>(0x1p63), BadNumber);
}

TEST(Numbers, LengthsFromOutsideFitWhatIsLeft)
{
	EXPECT_EQ(checkedLength(3, 3), 3);
	EXPECT_THROW(checkedLength(4, 3), OutOfRange);
	EXPECT_THROW(checkedLength(-1, 3), OutOfRange);
}

} // namespace
} // namespace vestarn

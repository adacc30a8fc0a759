/*
 * Gives small sets of drawn texts to Readable and counts the faults it reports on a screen of 200
 * by 100 pixels. The helper at() builds a text from its place, full size and visible part, and a
 * table pairs sets of texts with the number of faults expected.
 */
#include "support/Readable.h"

#include <gtest/gtest.h>

namespace vestarn {
namespace {

/** A text of 60 × 20 pixels, seen whole where the screen of 200 × 100 shows it. */
host::ShownText at(int x, int y, const char* text = "text", bool isOnMap = false)
{
	// At x 150 only 50 of the 60 pixels are left, as the screen ends at 200.
	const host::Area seen = host::Area{x, y, 60, 20}.cutTo({0, 0, 200, 100});
	return {text, x, y, 60, 20, seen.x, seen.y, seen.w, seen.h, isOnMap};
}

TEST(Readable, TellsWhatNobodyCanRead)
{
	// Shows 20 pixels where the screen would show 50, so a window cuts it and not the screen's
	// edge.
	auto inAWindow = at(150, 10);
	inAWindow.visibleW = 20;
	const struct {
		const char* name;
		std::vector<host::ShownText> texts;
		std::size_t faults;
	} cases[] = {
		{"lines below each other", {at(10, 10), at(10, 28)}, 0},
		{"a text with its shadow", {at(10, 12), at(10, 10)}, 0},
		{"one over another", {at(10, 10), at(40, 14, "other")}, 1},
		{"the same twice", {at(10, 10), at(40, 14)}, 1},
		{"beyond the right edge", {at(150, 10)}, 1},
		{"above the upper edge", {at(10, -8)}, 1},
		{"scrolling in a window", {inAWindow}, 0},
		{"names of passers-by", {at(150, 10, "lan", true), at(130, 12, "minh", true)}, 0},
	};
	for (const auto& c : cases)
		EXPECT_EQ(Readable(200, 100).faults(c.texts).size(), c.faults) << c.name;
}

} // namespace
} // namespace vestarn

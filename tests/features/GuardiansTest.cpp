/*
 * Checks the timing of the guardians as plain functions, without a world or a screen. One test
 * turns an elapsed time into an age with ageAt and passes that age to frameAt and placeAt. The
 * other compares the delays of the level 150 skills with the time for which a guardian is shown.
 */
#include <gtest/gtest.h>

#include "features/renderers/Guardians.h"
#include "features/renderers/Level150SkillEffectRenderer.h"

namespace vestarn {
namespace {

TEST(Guardians, MoveByTheirOwnTime)
{
	// Time outside the animation is held at its ends: -50 gives picture 0, and 5000 gives the same
	// picture 35 as 1799.
	const struct {
		const char* name;
		int guardian;
		std::int64_t elapsed;
		int frame, x;
	} cases[] = {
		{"has not begun", 1, -50, 0, 0},
		{"the sword stands still", 0, 1000, 20, 20},
		{"the fan goes back", 5, 1000, 19, 4},
		{"the saber is furthest out", 4, 1000, 21, 11},
		{"the bow waits", 3, 600, 10, 0},
		{"shows the last picture to the end", 2, 1799, 35, 0},
		{"stays with it after the end", 2, 5000, 35, 0},
	};
	for (const auto& row : cases) {
		const int age = Guardians::ageAt(row.elapsed);
		EXPECT_EQ(Guardians::frameAt(row.guardian, age), row.frame) << row.name;
		EXPECT_EQ(Guardians::placeAt(row.guardian, age).x, row.x) << row.name;
	}
}

TEST(Guardians, StrikeBeforeTheyLetGo)
{
	using namespace Level150SkillEffectRenderer;
	EXPECT_FALSE(isLevel150(99));
	EXPECT_FALSE(isLevel150(106));
	// Both ends of the range count. For each skill the order is 0 < attack < release < shownFor,
	// so control returns after the blow and while the guardian is still visible.
	for (int skill = 100; skill <= 105; skill++) {
		EXPECT_TRUE(isLevel150(skill));
		EXPECT_GT(getAttackDelay(skill), 0);
		EXPECT_GT(getControlReleaseDelay(skill), getAttackDelay(skill));
		EXPECT_LT(getControlReleaseDelay(skill), Guardians::shownFor);
	}
}

} // namespace
} // namespace vestarn

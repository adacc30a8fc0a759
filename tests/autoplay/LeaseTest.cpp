/*
 * Feeds a PriorityTargetLease with sightings of monsters at invented times, so no test has to
 * wait. The calls within a test build on each other, because the lease remembers what it saw
 * before.
 */
#include <gtest/gtest.h>

#include "autoplay/PriorityTargetLease.h"

namespace vestarn {
namespace {

constexpr int normal = 0, leader = 2;

struct Lease : testing::Test {
	bool holds(int id, int rank, std::int64_t hp, std::int64_t now)
	{
		return lease.hold({21, 0, id}, rank, hp, true, now);
	}

	PriorityTargetLease lease;
};

TEST_F(Lease, OnlyStrongMonstersAreHeld)
{
	EXPECT_FALSE(holds(1, normal, 100, 0));
	EXPECT_TRUE(holds(1, leader, 100, 0));
	EXPECT_FALSE(holds(1, leader, 0, 0)) << "dead";
}

TEST_F(Lease, OneThatLosesNoHealthIsLeftAloneForAWhile)
{
	EXPECT_TRUE(holds(1, leader, 100, 0));
	EXPECT_TRUE(holds(1, leader, 90, 20'000));
	EXPECT_TRUE(holds(1, leader, 90, 49'999)) << "30 seconds since the last wound";
	// The wound at 20'000 began the 30 seconds anew, so they end at 50'000. The refusal then bars
	// this monster for 5 seconds, up to 54'999.
	EXPECT_FALSE(holds(1, leader, 90, 50'000));
	EXPECT_FALSE(lease.canSelect({21, 0, 1}, 54'999));
	EXPECT_TRUE(lease.canSelect({21, 0, 2}, 50'000)) << "another one";
	EXPECT_TRUE(lease.canSelect({21, 0, 1}, 55'000));
	EXPECT_TRUE(holds(1, leader, 90, 55'000));
}

TEST_F(Lease, AnotherZoneHasOtherMonsters)
{
	EXPECT_TRUE(holds(1, leader, 100, 0));
	EXPECT_FALSE(holds(1, leader, 100, 30'000));
	EXPECT_TRUE(lease.hold({21, 1, 1}, leader, 100, true, 30'001));
	// Without the change of zone the bar set at 30'000 would still hold.
	EXPECT_TRUE(lease.canSelect({21, 0, 1}, 30'001)) << "forgotten";
}

} // namespace
} // namespace vestarn

/*
 * Puts the envelope and command of each row into a set and fails, naming both, on a pair already
 * there.
 */
#include <gtest/gtest.h>

#include <set>
#include <utility>

#include "handler/Messages.h"

namespace vestarn {

TEST(MessageRows, NoTwoAnswerTheSameNumber)
{
	std::set<std::pair<int, int>> seen;
	for (const MessageRow& row : messageRows())
		EXPECT_TRUE(seen.emplace(row.envelope, row.command).second)
			<< "envelope " << int{row.envelope} << ", command " << int{row.command};
}

} // namespace vestarn

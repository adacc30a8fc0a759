/*
 * Writes settings for several accounts and reads them back, partly through the settings themselves
 * and partly through the store beneath them. Changing the account swaps the values of all the
 * fixture's settings at once. The last test parses lists of numbers and names as a player may type
 * them.
 */
#include <gtest/gtest.h>

#include "autoplay/Lists.h"
#include "autoplay/Settings.h"
#include "host/Settings.h"
#include "host/Store.h"
#include "support/Folder.h"

namespace vestarn {
namespace {

struct Kept : testing::Test {
	static void plays(const char* user) { Settings::accountIs("server", user); }

	// Declared first, so it exists before the settings and outlives them.
	const Folder folder;
	Settings settings{"TRIAL_"};
	Setting<bool> follows{settings, "follow"}, elites{settings, "elites", true};
	Setting<int> percent{settings, "percent", 20, 1, 99};
	Setting<std::string> name{settings, "name"};
	int pace = 0;
	// Ties a plain int to the store: 500 is the default, 50 and 5000 are the limits. The int must
	// be declared before it.
	StoredField<int> storedPace{settings, "pace", pace, 500, 50, 5000};
};

TEST_F(Kept, EachAccountHasItsOwn)
{
	plays("lan");
	follows = true;
	elites = false;
	percent = 150;
	name = "Hải Long";
	pace = 100;
	EXPECT_EQ(percent, 99) << "within its limits";

	plays("minh");
	EXPECT_FALSE(follows);
	EXPECT_TRUE(elites);
	EXPECT_EQ(percent, 20);
	EXPECT_EQ(name.get(), "");
	EXPECT_EQ(pace, 500);

	// The case of the user name makes no difference, so this is the first account again.
	plays("LAN");
	EXPECT_TRUE(follows);
	EXPECT_FALSE(elites);
	EXPECT_EQ(percent, 99);
	EXPECT_EQ(name.get(), "Hải Long");
	EXPECT_EQ(pace, 100);
}

TEST_F(Kept, WhatIsStoredWronglyIsPutRight)
{
	plays("lan");
	const std::string key = text("TRIAL_", Settings::account, "_");
	host::store::put(key + "follow", "2");
	// A number out of range goes to the nearest limit, here 1, while text that is no number gives
	// the default.
	host::store::put(key + "percent", "-7");
	host::store::put(key + "pace", "quick");
	Settings::readAll();
	EXPECT_FALSE(follows);
	EXPECT_EQ(percent, 1);
	EXPECT_EQ(pace, 500);
}

TEST_F(Kept, WhatAnotherClientHasChangedStays)
{
	plays("lan");
	const std::string key = text("TRIAL_", Settings::account, "_");
	host::store::put(key + "percent", "33");
	follows = true;
	// Writes what was changed here and nothing else; writing percent as well would overwrite the
	// 33 with the old value.
	Settings::writeChanged();
	EXPECT_EQ(host::store::get(key + "follow"), "1");
	EXPECT_EQ(host::store::get(key + "percent"), "33");
}

TEST_F(Kept, NothingIsStoredForNobody)
{
	follows = true;
	Settings::readAll();
	Settings::writeChanged();
	EXPECT_TRUE(follows) << "but it holds";
	EXPECT_EQ(host::store::get("TRIAL_-1_follow"), "");
}

TEST(Lists, TakeWhatThePlayerTyped)
{
	EXPECT_EQ(parseNumbers("12, 7;abc 12"), (std::vector{12, 7, 12}));
	EXPECT_EQ(joinNumbers({5, 12, 400}), "5,12,400");
	EXPECT_TRUE(containsName(" Sao ,mộc", "sao"));
	EXPECT_TRUE(containsName(" Sao ,mộc", "MỘC"));
	// Names are compared whole, and these words are two entries of the list.
	EXPECT_FALSE(containsName(" Sao ,mộc", "Sao Mộc"));
	EXPECT_FALSE(containsName(",", "")) << "an empty name is nobody";
}

} // namespace
} // namespace vestarn

#include "host/Secrets.h"

#include <gtest/gtest.h>
#include <sys/stat.h>

#include "support/EarlierRun.h"
#include "support/Folder.h"

namespace vestarn::host {
namespace {

/** Without the player's own key ring: here the file is meant. */
class Secrets : public testing::Test {
protected:
	Secrets() { setenv("VESTARN_KEY_RING", "off", 1); }

	static MaybeText read(const std::string& name)
	{
		secrets::get(name);
		secrets::finish();
		EXPECT_TRUE(secrets::isRead(name));
		return secrets::get(name);
	}

	bool isInFile(const std::string& text) const
	{
		return folder.read("data/secrets").find(text) != std::string::npos;
	}

	const Folder folder;
};

TEST_F(Secrets, SurviveARestartWhereOnlyTheOwnerReadsThem)
{
	earlierRun([] {
		secrets::keep("pass", "blank \" \\ and\nline");
		secrets::keep("other", "kept");
	});

	struct stat status {};
	ASSERT_EQ(stat((folder.path / "data/secrets").c_str(), &status), 0);
	EXPECT_EQ(status.st_mode & 0777, 0600u);
	EXPECT_EQ(read("pass"), "blank \" \\ and\nline");
	EXPECT_EQ(read("never"), std::nullopt);

	secrets::forget("pass");
	EXPECT_EQ(read("pass"), std::nullopt);
	EXPECT_FALSE(isInFile("pass"));
	EXPECT_TRUE(isInFile("kept"));
}

TEST_F(Secrets, WhatIsKeptHoldsAtOnce)
{
	folder.write("data/secrets", "\"pass\" \"old\"\n");
	secrets::get("pass"); // the old one is on its way
	secrets::keep("pass", "new");
	EXPECT_EQ(secrets::get("pass"), "new");
	EXPECT_EQ(read("pass"), "new") << "the old one has come meanwhile";
	EXPECT_TRUE(isInFile("new"));
}

} // namespace
} // namespace vestarn::host

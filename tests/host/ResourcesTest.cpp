/*
 * Builds a throwaway tree of files and checks which names reach one of them and which yield
 * nothing. The lookups take no folder, so the Folder and its files must be there before the first
 * of them.
 */
#include "host/Resources.h"

#include <gtest/gtest.h>

#include "support/Folder.h"

namespace vestarn::host {
namespace {

std::string content(const std::string& name)
{
	// A file that is found but empty must still count as true here, or res/empty would give
	// "missing" instead of "".
	const Bytes bytes = readResource(name);
	return bytes ? std::string(bytes.begin(), bytes.end()) : "missing";
}

TEST(Resources, NamesLeadToFiles)
{
	const Folder folder;
	folder.write("res/map/22", "exact");
	folder.write("res/map/23.bin", "bin");
	folder.write("res/agent.txt", "7");
	folder.write("res/empty", "");
	folder.write("res/FontSys/x2/chelthm.ttf", "font");
	folder.write("secret", "outside");
	// The name res2 begins like res, so a check that only compares the start of the path text
	// would let res/../res2/near through.
	folder.write("res2/near", "outside");

	struct {
		const char *name, *content;
	} const cases[] = {
		{"res/map/22", "exact"},
		{"res/map/23", "bin"},
		{"res/agent", "7"},
		{"agent", "7"},
		{"res/empty", ""},
		{"res/map", "missing"},
		{"res/map/24", "missing"},
		{"res/../secret", "missing"},
		{"res/map/../../secret", "missing"},
		{"res/../res2/near", "missing"},
		{"", "missing"},
		{"res/", "missing"},
	};
	for (const auto& each : cases)
		EXPECT_EQ(content(each.name), each.content) << each.name;
	EXPECT_EQ(content(folder.path / "secret"), "missing") << "an absolute name";
	EXPECT_EQ(content("res/" + (folder.path / "secret").string()), "missing")
		<< "an absolute name behind res/";

	EXPECT_EQ(resourceFile("FontSys/x2/chelthm", {".otf", ".ttf"}),
			  folder.path / "res/FontSys/x2/chelthm.ttf");
	// The file exists, but .ttf is not asked for.
	EXPECT_EQ(resourceFile("FontSys/x2/chelthm", {".otf"}), "");
}

TEST(Resources, DamagedPictureIsNone)
{
	const Folder folder;
	folder.write("res/x2/tt.png", "no picture");
	EXPECT_FALSE(readPicture("res/x2/tt"));
	EXPECT_FALSE(readPicture("res/x2/missing"));
}

} // namespace
} // namespace vestarn::host

/*
 * Feeds command lines to readSettings and checks values, messages and exit codes, then checks
 * where the program may put its own files and with which permissions. The folder tests work
 * through the shared settings() and the environment, so each sets what it depends on before it
 * asks for a folder.
 */
#include "host/Settings.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <unistd.h>
#include <vector>

#include "host/OwnFiles.h"
#include "support/Folder.h"

namespace vestarn::host {
namespace {

std::optional<Settings> started(std::vector<std::string> words)
{
	// A program name goes first, as in main. The pointers made below lead into words, which must
	// therefore not change or grow afterwards.
	words.insert(words.begin(), "vestarn");
	std::vector<char*> arguments;
	for (auto& word : words)
		arguments.push_back(word.data());
	return readSettings(static_cast<int>(arguments.size()), arguments.data());
}

TEST(Settings, BothManners)
{
	// In "Home:::1:14445" the name ends at the first colon and the port starts after the last,
	// which leaves "::1" as host. Likewise "a=b" survives because only the first equals sign
	// separates, and a lone "-" is a value, not an option.
	const auto settings =
		started({"--server", "Home:::1:14445", "--phone=2400x1080", "--site-caption=a=b", "--web-page", "-"});
	ASSERT_TRUE(settings);
	EXPECT_EQ(settings->serverName, "Home");
	EXPECT_EQ(settings->serverHost, "::1");
	EXPECT_EQ(settings->serverPort, 14445);
	EXPECT_EQ(settings->phone->w, 2400);
	EXPECT_EQ(settings->phone->h, 1080);
	EXPECT_EQ(settings->siteCaption, "a=b");
	EXPECT_EQ(settings->webPage, "-");
	EXPECT_EQ(settings->guestPassword, Settings().guestPassword);
}

TEST(Settings, WrongOnesAreNamedInOneLine)
{
	// Several values lie just past a limit: ports 0 and 65536, a width of 0, a third number in a
	// size.
	const std::vector<std::vector<std::string>> wrong = {
		{"--colour", "red"},       {"--data"},         {"--data="},         {"--server", "Home:14444"},
		{"--server", "A:b:65536"}, {"--server=A:b:0"}, {"--phone", "2400"}, {"--phone=0x1080"},
		{"--phone", "9x9x9"},      {"elsewhere"},
	};
	for (const auto& words : wrong) {
		testing::internal::CaptureStderr();
		EXPECT_FALSE(started(words)) << words[0];
		const std::string said = testing::internal::GetCapturedStderr();
		EXPECT_EQ(std::ranges::count(said, '\n'), 1) << said;
		// Reduces "--phone=0x1080" to "--phone". Without an equals sign find gives npos, and
		// substr keeps the whole word.
		EXPECT_NE(said.find(words[0].substr(0, words[0].find('='))), std::string::npos) << said;
		EXPECT_EQ(settingsExitCode(), 2);
	}
}

TEST(Settings, HelpListsEachOptionWithItsDefault)
{
	testing::internal::CaptureStdout();
	EXPECT_FALSE(started({"--help"}));
	const std::string help = testing::internal::GetCapturedStdout();
	EXPECT_EQ(settingsExitCode(), 0);
	for (const char* shown : {"--server", "Practice:127.0.0.1:14444", "--data", "--resources", "--phone",
							  "--guest-password", "--web-page", "--site-caption", "--help"})
		EXPECT_NE(help.find(shown), std::string::npos) << shown;
}

TEST(Settings, OnlyTheOwnerLooksIntoTheDataFolder)
{
	const Folder folder;
	settings().data = folder.path / "a/b";
	struct stat status {};
	// Asking for the folder also makes it, here together with its parent; 0700 leaves it to the
	// owner alone.
	ASSERT_EQ(stat(dataFolder().c_str(), &status), 0);
	EXPECT_EQ(status.st_mode & 0777, 0700u);
}

TEST(Settings, NothingIsKeptWhereOthersMayWrite)
{
	namespace files = std::filesystem;
	const Folder folder;
	const auto data = folder.path / "data";
	settings().data = data;
	// Asks for the folder anew each time, so the permissions of that moment decide.
	const auto isTaken = [&] { return writeOwnFile(dataFolder() + "/file", "text"); };
	EXPECT_TRUE(isTaken());
	for (const auto others : {files::perms::group_write, files::perms::others_write}) {
		files::permissions(data, files::perms::owner_all | others);
		EXPECT_FALSE(isTaken());
	}
	files::permissions(data, files::perms::owner_all);
	EXPECT_TRUE(isTaken());
	if (geteuid() == 0) { // nobody else can give a folder away
		// The permissions are still the owner's alone, so only the foreign owner can be the reason
		// for the refusal.
		ASSERT_EQ(chown(data.c_str(), 1, 1), 0);
		EXPECT_FALSE(isTaken());
	}
}

TEST(Settings, AFileOfOursIsNeverWrittenThroughALink)
{
	const Folder folder;
	const std::string precious = folder.write("precious", "text"), link = folder.path / "link";
	std::filesystem::create_symlink(precious, link);
	EXPECT_FALSE(writeOwnFile(link, "spoilt"));
	// Appending opens a file differently from replacing it, so it must refuse the link as well.
	EXPECT_FALSE(writeOwnFile(link, "spoilt", Writing::appends));
	EXPECT_EQ(folder.read("precious"), "text");
}

TEST(Settings, WithoutTheOptionDataLiesWithTheUsersOwn)
{
	const Folder folder;
	setenv("XDG_DATA_HOME", folder.path.c_str(), 1);
	settings().data = "";
	// This compares the folders themselves, not their spelling, and so needs dataFolder to have
	// made its folder.
	EXPECT_TRUE(std::filesystem::equivalent(dataFolder(), folder.path / "vestarn"));
}

TEST(Settings, WithoutAHomeNoFileIsMade)
{
	settings().data = "";
	unsetenv("XDG_DATA_HOME");
	unsetenv("XDG_CONFIG_HOME");
	for (const char* home : {"", "/", "/no such home"}) {
		setenv("HOME", home, 1);
		// With both XDG variables gone the folders depend on HOME. None of these homes may lead to
		// a path where a folder or file can be made, not even for root with "/".
		for (const std::string& folder : {dataFolder(), keyFolder()}) {
			std::error_code failed;
			EXPECT_FALSE(std::filesystem::create_directories(folder + "/Acc", failed)) << home;
			EXPECT_FALSE(std::ofstream(folder + "/records.db")) << home;
		}
	}
	// An unset variable gives a null pointer from getenv, unlike the empty text tried above.
	unsetenv("HOME");
	EXPECT_FALSE(std::ofstream(dataFolder() + "/records.db"));
}

} // namespace
} // namespace vestarn::host

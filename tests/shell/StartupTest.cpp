/*
 * Starts the client with different records, settings and folders, then checks which screen it
 * reaches, what it tells the player and what its records hold. Whatever a start should find has to
 * be in place before player.starts(). Records of a former run are written by earlierRun in a
 * forked process, because much of the client's state is static. Where the folder is unusable at
 * first, the test repairs it, waits for host::store::isKept and lets the client make more steps
 * before it looks again.
 */
#include <csignal>
#include <sys/resource.h>

#include "data/RMS.h"
#include "front/SelectServerScr.h"
#include "host/Store.h"
#include "shell/SplashScr.h"
#include "support/EarlierRun.h"
#include "support/Player.h"
#include "support/TestServer.h"

namespace vestarn {
namespace {

struct StartupTest : testing::Test {
	StartupTest() { host::settings().serverPort = server.port; }

	TestServer server;
	Player player;
};

bool isSplash() { return GameCanvas::currentScreen == SplashScr::instance; }

TEST_F(StartupTest, TheSplashGivesWayInTheSeventhStep)
{
	player.starts().waits(6);
	EXPECT_TRUE(isSplash());
	player.waits();
	EXPECT_FALSE(isSplash());
	EXPECT_TRUE(GameCanvas::currentScreen == GameCanvas::selectsvScr);
}

TEST_F(StartupTest, ItStartsWithoutAnyResource)
{
	host::settings().resources = "/nowhere";
	player.starts().waits(8);
	EXPECT_TRUE(GameCanvas::currentScreen == GameCanvas::selectsvScr);
}

TEST_F(StartupTest, AnotherZoomDropsTheCachedGameDataOnly)
{
	// The stored zoom 1 differs from the 2 that this start chooses, so dataVersion is dropped and
	// reads as -1, while the account stays. The new zoom is stored for the next start.
	RMS::saveRMSInt("lastZoomlevel", 1);
	RMS::saveRMSInt("dataVersion", 5);
	RMS::saveRMSString("acc", "lan");
	player.starts();
	EXPECT_EQ(RMS::loadRMSInt("dataVersion"), -1);
	EXPECT_EQ(RMS::loadRMSString("acc"), "lan");
	EXPECT_EQ(RMS::loadRMSInt("lastZoomlevel"), 2);
}

TEST_F(StartupTest, TheSameZoomKeepsTheCachedGameData)
{
	RMS::saveRMSInt("lastZoomlevel", 2);
	RMS::saveRMSInt("dataVersion", 5);
	player.starts();
	EXPECT_EQ(RMS::loadRMSInt("dataVersion"), 5);
}

TEST_F(StartupTest, TheSmallWindowShowsTheWholePicture)
{
	// This record asks for the small window. At zoom 1 the canvas has the size of the window
	// itself, 480 by 320.
	RMS::saveRMSInt("levelScreenKN", 1);
	player.starts();
	EXPECT_EQ(Main::window().w, 480);
	EXPECT_EQ(GameCanvas::w, 480);
	EXPECT_EQ(GameCanvas::h, 320);
	EXPECT_EQ(mGraphics::zoomLevel, 1);
	EXPECT_EQ(RMS::loadRMSInt("levelScreenKN"), 1) << "and the next time again";
}

TEST_F(StartupTest, ItTellsOnceThatNothingIsKept)
{
	// A device file can't hold a folder or a file, so keeping records fails here even for root.
	player.keepsRecordsIn("/dev/null").starts().waits(9);
	ASSERT_TRUE(player.reads("Chưa ghi được dữ liệu"));
	EXPECT_TRUE(player.reads("quyền")) << "of the folder";
	player.clicks("OK").waits(5);
	EXPECT_FALSE(player.reads("Chưa ghi được dữ liệu"));
	EXPECT_TRUE(player.reads("Chơi mới"));
}

TEST_F(StartupTest, WhatCanNotBeReadYetIsNeitherRemovedNorOverwrittenByWhatIsUsual)
{
	const Folder folder;
	const auto data = folder.path / "data", away = folder.path / "away";
	constexpr std::pair<const char*, int> chosen[] = {
		{"levelScreenKN", 1}, {"isSound", 2},     {"isSoftKey", 2}, {"indServer", 3},
		{"lastZoomlevel", 2}, {"dataVersion", 5}, {"47", 7}}; // a picture
	earlierRun([&] {
		for (const auto& [name, value] : chosen)
			RMS::saveRMSInt(name, value);
		RMS::saveRMSString("random", "47");
		host::store::put("deviceId", "48");
	});
	// With the folder moved away and a plain file under its name, the records can't be opened, but
	// they are still whole for the second half of the test.
	std::filesystem::rename(data, away);
	folder.write("data", "a file where the folder should be");
	player.keepsRecordsIn(data).starts().waits(9);
	// A missing record would give "47" through value_or and fail, so this asks for a record that
	// exists and differs from the earlier one.
	EXPECT_TRUE(RMS::loadRMSString("random").value_or("47") != "47") << "one for the meantime";

	// The file has to go first, as a folder can't be renamed onto a plain file.
	std::filesystem::remove(data);
	std::filesystem::rename(away, data);
	ASSERT_TRUE(soon(host::store::isKept));
	player.waits(9);
	for (const auto& [name, value] : chosen)
		EXPECT_EQ(RMS::loadRMSInt(name), value) << name;
	EXPECT_EQ(RMS::loadRMSString("random"), "47");
	EXPECT_EQ(host::store::get("deviceId"), "48");
}

/** Whoever has chosen the small window gets the large one for as long as nobody knows. */
TEST_F(StartupTest, PicturesOfAnotherZoomGoAlsoWhenTheFolderComesLate)
{
	const Folder folder;
	const auto data = folder.path / "data";
	earlierRun([] {
		RMS::saveRMSInt("lastZoomlevel", 1);
		RMS::saveRMSInt("47", 7);
	});
	// Rights for everybody make the folder one that is not used yet. Taking rights away instead
	// would not hold back a test that runs as root.
	std::filesystem::permissions(data, std::filesystem::perms::all);
	player.keepsRecordsIn(data).starts().waits(9);
	std::filesystem::permissions(data, std::filesystem::perms::owner_all);
	ASSERT_TRUE(soon(host::store::isKept));
	player.waits();
	// The picture was stored at zoom 1 and this run has zoom 2, so it goes as soon as the records
	// can be read.
	EXPECT_FALSE(RMS::loadRMS("47"));
	EXPECT_EQ(RMS::loadRMSInt("lastZoomlevel"), 2);
}

/** One start with the rights of the system has left them. */
TEST_F(StartupTest, FilesThatBelongToAnotherUserAreNotCalledAFullDisk)
{
	if (geteuid() != 0)
		GTEST_SKIP() << "only root can make one";
	const Folder folder;
	const auto records = folder.write("data/records.db", "");
	constexpr int nobody = 65534;
	ASSERT_EQ(chmod(records.c_str(), 0600), 0);
	// Both folders change hands while the file stays with root at mode 0600: the other user can
	// enter the folder but can't open the records.
	for (const auto& own : {folder.path, records.parent_path()})
		ASSERT_EQ(chown(own.c_str(), nobody, nobody), 0);
	earlierRun([&] {
		// Real, effective and saved user change together. This happens in the forked process, so
		// the test itself keeps the rights it needs to remove the folder.
		ASSERT_EQ(setresuid(nobody, nobody, nobody), 0);
		player.keepsRecordsIn(records.parent_path()).starts().waits(9);
		EXPECT_TRUE(player.reads("quyền"));
	});
}

TEST_F(StartupTest, OnlyAFullDiskIsCalledFull)
{
	player.starts().waits(9);
	// By default this signal ends the process when a file would grow past its limit. Ignored, it
	// lets the write fail with an error that the client can report.
	signal(SIGXFSZ, SIG_IGN);
	const rlimit room{100'000, RLIM_INFINITY}; // in each file
	setrlimit(RLIMIT_FSIZE, &room);
	RMS::saveRMSString("large", std::string(50'000, 'x'));
	player.waits(3);
	EXPECT_TRUE(player.reads("ổ đĩa"));
}

TEST_F(StartupTest, ItEndsWhenAsked)
{
	player.starts().waits(8);
	Main::exit();
	// waits() returns false once the client has ended, which is also how OtherClient::play leaves
	// its loop.
	EXPECT_FALSE(player.waits());
	player.ends();
	EXPECT_FALSE(GameCanvas::bRun);
}

// One screen and what the start should make of it. Without a phone the case is a PC; windowW and
// windowH are the window's size, w and h the canvas that the game draws on.
struct ScreenCase {
	const char* name;
	std::optional<host::ScreenSize> phone;
	int windowW, windowH, zoom, w, h;

	// GoogleTest finds this by its argument and prints the name in place of the raw bytes of the
	// struct.
	friend void PrintTo(const ScreenCase& which, std::ostream* out) { *out << which.name; }
};

// StartupTest is a testing::Test already, so only the interface for the parameter is added.
struct ScreenSizeTest : StartupTest, testing::WithParamInterface<ScreenCase> {};

TEST_P(ScreenSizeTest, GivesTheCanvas)
{
	const ScreenCase& wanted = GetParam();
	host::settings().phone = wanted.phone;
	player.starts();
	const host::Window window = Main::window();
	EXPECT_EQ(window.w, wanted.windowW);
	EXPECT_EQ(window.h, wanted.windowH);
	EXPECT_EQ(mGraphics::zoomLevel, wanted.zoom);
	EXPECT_EQ(GameCanvas::w, wanted.w);
	EXPECT_EQ(GameCanvas::h, wanted.h);
}

// At zoom 2 the canvas is half the window plus 2: 1024 by 600 gives 514 by 302. At zoom 1 it
// equals the window. A phone of 2400 by 1080 gets a window of the same proportions, 1280 by 576,
// and so does one held upright. The names end up in the test names, where blanks and signs are not
// allowed.
INSTANTIATE_TEST_SUITE_P(Screens, ScreenSizeTest,
						 testing::Values(ScreenCase{"Pc", std::nullopt, 1024, 600, 2, 514, 302},
										 ScreenCase{"LargePhone", {{2400, 1080}}, 1280, 576, 2, 642, 290},
										 ScreenCase{
											 "PhoneHeldUpright", {{1080, 2400}}, 1280, 576, 2, 642, 290},
										 ScreenCase{"SmallPhone", {{480, 320}}, 480, 320, 1, 480, 320}),
						 [](const auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace vestarn

/*
 * Starts the client as on a new machine and follows it from the login to the choice of a
 * character, once by mouse with a restart and once by keys alone. The two runs meet only in the
 * port and in the folders for accounts and records.
 */
#include "support/EarlierRun.h"
#include "support/Player.h"

namespace vestarn {
namespace {

/** The player's machine and the world, both of which are started again. */
struct FirstStart : testing::Test {
	// The same port and account folder let a second world pass for the first one started again.
	practice::World::Options options() const { return {.port = port, .keep = home.path / "accounts"}; }
	std::filesystem::path records() const { return home.path / "records"; }

	const Folder home;
	const std::uint16_t port = PracticeWorld().port(); // free, and the same one after the restart
};

TEST_F(FirstStart, OneClickMakesAGuestWhoGoesOnAfterARestart)
{
	earlierRun([&] {
		PracticeWorld world(options());
		Player lan{world};
		lan.keepsRecordsIn(records()).starts().waits(3);
		EXPECT_FALSE(lan.reads("Chơi mới")) << "the splash comes first";
		// With the 3 steps above this makes the 8 that the other starts wait for at once.
		lan.waits(5);
		lan.sees("login");
		EXPECT_FALSE(lan.reads("Chơi tiếp"));

		lan.clicks("Chơi mới").waits(20);
		// A guest without a name yet sends -1; after the restart it logs in with the one it was
		// given.
		EXPECT_EQ(world.last("LOGIN")["name"], "-1");
		EXPECT_EQ(world.count("UPDATE_ITEM"), 1) << "the tables are new to this client";
		lan.writes("Tên nhân vật", "lanhoa").clicks("Tạo mới").waits(10);
		lan.sees("characters");
		lan.clicks("lanhoa").waits(10);
		EXPECT_EQ(world.last("SELECT_PLAYER")["name"], "lanhoa");

		EXPECT_EQ(world.count("LOGIN"), 1);
		EXPECT_EQ(world.count("CLIENT_OK"), 1);
		EXPECT_EQ(world.askedTwice(), std::vector<std::string>());
	});

	PracticeWorld world(options());
	Player lan{world};
	lan.keepsRecordsIn(records()).starts().waits(8);
	EXPECT_FALSE(lan.reads("tmpusr")) << "a guest has no name of its own to show";
	lan.doubleClicks("Chơi tiếp").waits(20);
	EXPECT_TRUE(world.last("LOGIN")["name"].starts_with("tmpusr"));
	lan.clicks("lanhoa").waits(10);
	EXPECT_EQ(world.last("SELECT_PLAYER")["name"], "lanhoa");

	EXPECT_EQ(world.count("CLIENT_OK"), 1);
	// The tables were loaded in the first run and kept in its records, so none may be asked for
	// again.
	for (const char* table : {"UPDATE_DATA", "UPDATE_MAP", "UPDATE_SKILL", "UPDATE_ITEM"})
		EXPECT_EQ(world.count(table), 0) << table;
}

TEST_F(FirstStart, TheKeyboardAloneLeadsThereToo)
{
	PracticeWorld world;
	Player lan{world};
	lan.starts().waits(8);
	// One step down from where the login begins lies the new game, and the return key starts it.
	lan.presses(host::keyDown).presses(host::keyReturn).waits(20);
	lan.types("lanhoa").presses(host::keyReturn).waits(12);
	EXPECT_EQ(world.last("CREATE_PLAYER")["name"], "lanhoa");
	lan.presses(host::keyReturn).waits(10);
	EXPECT_EQ(world.last("SELECT_PLAYER")["name"], "lanhoa");
}

} // namespace
} // namespace vestarn

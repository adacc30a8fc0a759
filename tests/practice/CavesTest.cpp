/*
 * Fights a cave empty with scripted clients and measures who is paid for it. The world's clock is
 * turned by the tests, and names lead through the shared friends to a client and to the number by
 * which commands reach it. A name has to sign up once and then come before it can slay or ask for
 * the reward. The world keeps its players in a file, so a copy taken at the win can start a second
 * world.
 */
#include "practice/Codes.h"
#include "practice/ScriptedClient.h"
#include "practice/Tables.h"
#include "practice/World.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <memory>
#include <thread>
#include <unistd.h>

using namespace practice;

namespace {

constexpr int second = 1000, cave = 93, village = 22, smith = 0;

/** Friends go into a cave, in a world that is kept. */
struct Cave : testing::Test {
	~Cave() override
	{
		for (const auto& path : {file, killed})
			for (const char* end : {"", ".lock", ".before", ".new"})
				std::filesystem::remove(path.string() + end);
	}

	struct Friend {
		std::unique_ptr<ScriptedClient> client;
		std::string number; ///< for commands
		int map = 0;
	};

	Friend& comes(const std::string& name)
	{
		Friend& one = friends[name];
		one.client = std::make_unique<ScriptedClient>(world->port());
		one.map =
			static_cast<int>(one.client->enterWorld(name, name, "secret").number(1)); // an unsigned byte
		const std::string all = world->command("clients");
		// The two spaces around the name keep tu from matching inside a longer name; from there
		// the search goes back to the @ of the same row. A row with @3 before the name gives "
		// @3", whose space lets it be put straight behind a command.
		const std::size_t at = all.rfind('@', all.find("  " + name + "  "));
		one.number = " " + all.substr(at, all.find(' ', at) - at);
		return one;
	}

	void signsUp(const std::string& name)
	{
		ScriptedClient newcomer(world->port());
		ASSERT_TRUE(newcomer.shakeHands());
		ask(newcomer, code::COMFIRM_ACCOUNT, U(name) + U("secret") + U(""));
		newcomer.expect(code::SERVER_DIALOG.value);
	}

	void enters(const std::string& name, int column = 30)
	{
		world->command("go " + std::to_string(cave) + " " + std::to_string(column) + friends[name].number);
	}

	void losesLine(const std::string& name)
	{
		// Counted before the client goes, or the world could notice the loss first and the loop
		// would wait for a change that has already been.
		const std::size_t before = world->lines().size();
		friends[name].client.reset();
		while (world->lines().size() == before)
			std::this_thread::yield();
	}

	static void ask(ScriptedClient& client, Code code, const std::string& payload = "")
	{
		if (code.space == Space::Main)
			client.send(code.value, payload);
		else
			client.sendSub(envelopeOf(code.space), code.value, payload);
	}

	/** Monsters by their numbers on the map. */
	void slays(const std::string& name, int from, int to)
	{
		ScriptedClient& client = *friends[name].client;
		int number = 0;
		for (const PlaceRow& row : placeRows()) {
			// The first number is slain, the last is not. For slays(name, 1, 3) monster 1 passes,
			// as 1 < 1 is false and number is then 2; monster 2 passes with 3; monster 3 makes it
			// 4 and is skipped. Rows of other kinds or maps leave number as it is.
			if (row.map != cave || row.kind != Monster || number++ < from || number > to)
				continue;
			enters(name, row.column);
			int blows = 0;
			do {
				ask(client, code::PLAYER_ATTACK_NPC, b(number - 1));
				world->advance(second);
			} while (!client.within(50, code::NPC_DIE.value) && ++blows < 30);
			// Only a monster that outlives thirty blows brings the count to 30; one that dies of
			// the last blow leaves it at 29.
			ASSERT_LT(blows, 30) << "monster " << number - 1;
		}
	}

	static int monsters()
	{
		return static_cast<int>(std::ranges::count_if(
			placeRows(), [](const PlaceRow& row) { return row.map == cave && row.kind == Monster; }));
	}

	/** Coins that the smith hands out. */
	int reward(const std::string& name)
	{
		const auto coins = [&] {
			const std::string all = world->command("belongings" + friends[name].number);
			return std::stoi(all.substr(all.find("\nxu ") + 4));
		};
		const int before = coins();
		world->command("go 1 20" + friends[name].number);
		ask(*friends[name].client, code::MENU, b(0) + b(smith) + b(2) + b(0));
		// Whether the smith says something doesn't matter here; the wait gives him time, and the
		// difference in coins decides.
		friends[name].client->within(200, code::OPEN_UI_SAY.value);
		return coins() - before;
	}

	const std::filesystem::path file =
		std::filesystem::temp_directory_path() / ("caves-" + std::to_string(getpid()));
	const std::filesystem::path killed = file.string() + "-killed";
	std::unique_ptr<World> world =
		std::make_unique<World>(World::Options{.followsRealTime = false, .keep = file, .residents = 0});
	std::map<std::string, Friend> friends;
};

} // namespace

TEST_F(Cave, IsWonByAllWhoHaveFoughtWhereverTheyAreAtTheEnd)
{
	world->start();
	for (const char* name : {"lan", "minh", "hoa", "tu"}) {
		signsUp(name);
		comes(name);
		world->command("experience 9000000" + friends[name].number);
	}
	slays("lan", 0, 1);
	losesLine("lan");
	slays("minh", 1, monsters() - 1);
	world->advance(200 * second);
	EXPECT_EQ(reward("minh"), 0) << "one is left";
	enters("minh");
	for (const char* name : {"hoa", "tu"}) // they come late, and one of them belongs to nobody
		enters(name);
	ask(*friends["minh"].client, code::PARTY_INVITE, U("hoa"));
	friends["hoa"].client->expect(code::PARTY_INVITE.value);
	ask(*friends["hoa"].client, code::PARTY_ACCEPT, i(friends["minh"].client->id));
	friends["hoa"].client->expect(code::PLAYER_IN_PARTY.value);
	// hoa has struck nothing but is in the party of minh when the last monster falls, while tu is
	// only in the cave.
	slays("minh", monsters() - 1, monsters());
	world->command("clients"); // by then the win is written
	std::filesystem::copy_file(file, killed);
	world->command("hurt 100000000" + friends["hoa"].number);

	world->advance(10 * second);
	for (const char* name : {"minh", "hoa", "tu"})
		EXPECT_NE(world->command("clients").find(std::string(name) + "  map 22 "), std::string::npos) << name;
	EXPECT_EQ(comes("lan").map, village);
	for (const char* name : {"lan", "minh", "hoa"}) {
		EXPECT_GT(reward(name), 0) << name;
		EXPECT_EQ(reward(name), 0) << name << " has it";
	}
	EXPECT_EQ(reward("tu"), 0);
	enters("minh");
	slays("minh", 0, 1); // it is full again

	// The clients belong to the old world. The new world is made before the old one goes, so it
	// needs a file of its own.
	friends.clear();
	world = std::make_unique<World>(World::Options{
		.followsRealTime = false, .keep = killed, .residents = 0}); // as it was kept at the end
	world->start();
	for (const char* name : {"lan", "minh", "hoa"}) {
		comes(name);
		EXPECT_GT(reward(name), 0) << name;
	}
}

TEST_F(Cave, KeepsTheRewardForWhoeverHasNoRoomAndLosesTheLine)
{
	world->start();
	signsUp("lan");
	comes("lan");
	world->command("experience 9000000");
	slays("lan", 0, monsters());
	losesLine("lan");
	EXPECT_EQ(comes("lan").map, village);
	world->command("give 12 40");
	EXPECT_EQ(reward("lan"), 0);
	losesLine("lan");
	comes("lan");
	// One cell sold makes the room that was missing, and the reward has waited over two logins.
	ask(*friends["lan"].client, code::ITEM_SALE, b(10));
	EXPECT_GT(reward("lan"), 0);
}

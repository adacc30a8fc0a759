/*
 * Logs a real client in to a practice server and counts which tables it asks for, depending on
 * what is stored from earlier logins. logsIn does the whole round and returns the requests; the
 * tests damage a stored record or a version in between and compare. Stored tables carry over from
 * one logsIn to the next, so the order of the calls is part of each test.
 */
#include "data/PaintRecords.h"
#include "data/RMS.h"
#include "gamescreen/GameTables.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "net/Session.h"
#include "practice/World.h"
#include "shell/ServerLine.h"
#include "support/Player.h"

namespace vestarn {
namespace {

using Requests = std::vector<std::string>;

struct LoginRoad : testing::Test {
	LoginRoad()
	{
		// The world starts first, because its port is known only then and the client needs it for
		// connecting.
		world.start();
		host::settings().serverPort = world.port();
		player.starts().waits(8);
	}

	/** As a new guest, up to the list of characters. Tells which tables the client asked for. */
	Requests logsIn()
	{
		Session_ME::gI().close();
		// Each login counts from nothing. Otherwise the check for a single CLIENT_OK would also
		// see the one of the login before.
		world.command("forget");
		ServerLine::connect();
		Service::gI().login("-1", "guest", "2.1.8");
		EXPECT_TRUE(player.waitsFor([&] { return count("CLIENT_OK") > 0; }));
		for (int i = 0; i < 10; i++) { // time for a second one
			player.waits();
			std::this_thread::sleep_for(std::chrono::milliseconds(5));
		}
		EXPECT_EQ(count("CLIENT_OK"), 1);

		// The result follows the order of this list, not that of arrival. A table asked for twice
		// appears twice and so fails the comparison.
		Requests asked;
		for (const char* table : {"UPDATE_DATA", "UPDATE_MAP", "UPDATE_SKILL", "UPDATE_ITEM"})
			for (int i = count(table); i > 0; i--)
				asked.push_back(table);
		return asked;
	}

	int count(const char* name) const { return static_cast<int>(world.received(name).size()); }

	practice::World world;
	Player player;
};

const Requests allTables = {"UPDATE_DATA", "UPDATE_MAP", "UPDATE_SKILL", "UPDATE_ITEM"};

TEST_F(LoginRoad, FetchesEachTableOnce)
{
	EXPECT_EQ(logsIn(), allTables);
	EXPECT_EQ(logsIn(), Requests());

	player.ends();
	player.starts();
	EXPECT_EQ(logsIn(), Requests()) << "after a restart";
}

/**
 * What may be wrong with the stored tables, and what is fetched for it. The login after it asks for nothing.
 */
TEST_F(LoginRoad, FetchesAgainWhatIsDamaged)
{
	// Fills the store, so that the damage below has something to act on.
	logsIn();
	const auto change = [](const char* record, const std::function<Bytes(Bytes)>& change) {
		RMS::saveRMS(record, change(RMS::loadRMS(record)));
	};
	const auto cut = [](Bytes data) { return Bytes(std::span(data.begin(), data.length() / 2)); };
	// The version is the first byte of a stored table.
	const auto otherVersion = [](Bytes data) {
		data[0]++;
		return data;
	};
	const struct {
		const char* name;
		std::function<void()> damage;
		Requests asked;
	} cases[] = {
		{"a table cut short", [&] { change("map", cut); }, {"UPDATE_MAP"}},
		{"a table that is gone", [] { RMS::deleteRecord("item"); }, {"UPDATE_ITEM"}},
		{"a table of another version than noted", [&] { change("skill", otherVersion); }, {"UPDATE_SKILL"}},
		{"another version on the server", [] { GameScr::vcData++; }, {"UPDATE_DATA"}},
		{"all forgotten", RMS::clearRMS, allTables},
	};
	// The cases build on each other: the second login proves that the damage is repaired before
	// the next case begins.
	for (const auto& each : cases) {
		SCOPED_TRACE(each.name);
		each.damage();
		EXPECT_EQ(logsIn(), each.asked);
		EXPECT_EQ(logsIn(), Requests());
	}
}

TEST_F(LoginRoad, FetchesTheDataAgainAfterADamagedPaintRecord)
{
	logsIn();
	RMS::saveRMS("kx_part", Bytes{0x7F, 0xFF, 1});
	// The damage shows when the record is read, so this has to run before the login that fetches
	// the data again.
	PaintRecords::readPart();
	EXPECT_EQ(logsIn(), Requests{"UPDATE_DATA"});
	EXPECT_EQ(logsIn(), Requests());
}

} // namespace
} // namespace vestarn

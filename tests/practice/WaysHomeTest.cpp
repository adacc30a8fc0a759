/*
 * Checks that a player can get back to the village from each map in the practice world's table.
 * The test grows a set of maps with a known way home: a map joins when one journey, by a menu
 * offer or through an exit, ends on a map already in the set. For each try the client is put on
 * the map by command, sends what a player would send and reads the arrival message that follows.
 */
#include "practice/ScriptedClient.h"
#include "practice/Tables.h"
#include "practice/World.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <set>

/** A program travels as a player does: through exits, and by what people offer. */
namespace {

constexpr int village = 22;

/** What a client is told of the map that it comes to. */
struct Surroundings {
	explicit Surroundings(ScriptedClient::Message told)
	{
		// The mask turns a byte read as negative into a count from 0 to 255, so -1 becomes 255.
		const auto count = [&] { return static_cast<int>(told.number(1)) & 255; };
		map = count();
		told.skip(3);
		told.text();
		told.skip(1 + 4);
		for (int left = count(); left > 0; --left) {
			const auto minX = told.number(2), minY = told.number(2), maxX = told.number(2),
					   maxY = told.number(2);
			// A spot midway across the exit and ten above its lower edge, but not above its top:
			// 100 to 148 gives 138, 100 to 105 gives 100.
			exits.emplace_back((minX + maxX) / 2, std::max(minY, maxY - 10));
		}
		for (int left = count(); left > 0; --left)
			told.skip(5 + 2 + 1 + 8 + 2 + 8 + 2 + 2 + 1 + 1 + 1);
		told.skip(1);
		for (int left = count(); left > 0; --left) {
			told.skip(5);
			people.push_back(count());
		}
	}

	int map;
	std::vector<std::pair<std::int64_t, std::int64_t>> exits;
	std::vector<int> people;
};

struct Offer {
	int entry, option;
};

/** Where somebody takes one, by the words of the menu. */
std::vector<Offer> journeysOf(int npc)
{
	std::vector<Offer> journeys;
	int entry = 0;
	for (const auto& row : practice::menuRows())
		if (row.npc == npc) {
			const auto texts = practice::textsOf(row.caption);
			// With several texts the first is the heading, so text 1 is option 0; a lone text is
			// the entry itself and also counts as option 0.
			for (std::size_t at = texts.size() > 1 ? 1 : 0; at < texts.size(); ++at)
				if (texts[at] == "Vào trường" ||
					std::ranges::count(practice::worldMaps(), texts[at], &practice::MapRow::name))
					journeys.push_back({entry, std::max(0, static_cast<int>(at) - 1)});
			++entry;
		}
	return journeys;
}

struct WaysHome : testing::Test {
	static constexpr int step = 1, mapChange = -17, arrival = -18, menu = 29;

	WaysHome()
	{
		world.start();
		lan = std::make_unique<ScriptedClient>(world.port());
		lan->enterWorld("Lan");
	}

	Surroundings arrives() { return Surroundings(lan->expect(arrival)); }
	Surroundings comesTo(int map)
	{
		world.command("go " + std::to_string(map));
		return arrives();
	}

	/** One journey away from the map stands a place from which the way home is known. */
	bool isNearHome(int map, const std::set<int>& known)
	{
		const Surroundings here = comesTo(map);
		for (const int npc : here.people)
			for (const Offer& offer : journeysOf(npc)) {
				// The try before has led the client away, so each one starts from the map anew.
				comesTo(map);
				lan->send(menu, b(0) + b(npc) + b(offer.entry) + b(offer.option));
				if (known.contains(arrives().map))
					return true;
			}
		for (const auto& [x, y] : here.exits) {
			comesTo(map);
			lan->send(step, s(static_cast<int>(x)) + s(static_cast<int>(y)));
			lan->send(mapChange);
			if (known.contains(arrives().map))
				return true;
		}
		return false;
	}

	practice::World world{{.followsRealTime = false, .residents = 0}};
	std::unique_ptr<ScriptedClient> lan;
};

} // namespace

TEST_F(WaysHome, LeadFromEveryMap)
{
	std::set<int> known{village}, lost;
	for (const auto& map : practice::worldMaps())
		lost.insert(map.id);
	lost.erase(village);
	for (std::size_t before = 0; before != known.size();) {
		before = known.size();
		// A map joins the set during the pass, so those after it can already lead through it; a
		// pass that adds none ends the loop.
		std::erase_if(lost, [&](int map) { return isNearHome(map, known) && known.insert(map).second; });
	}
	for (const int map : lost)
		ADD_FAILURE() << "no way home from " << map << ", " << practice::map(map)->name;
}

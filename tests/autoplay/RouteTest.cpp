/*
 * Looks for ways between maps and compares them with expected ones written as short strings. Each
 * Journey sets up the own character's quest, kind and perhaps a daily order, since these decide
 * which maps may be entered. The route is then searched and turned into text by shown(), so that a
 * failure prints both ways in full.
 */
#include <gtest/gtest.h>

#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "core/Text.h"
#include "data/WorldRecords.h"

namespace vestarn {
namespace {

/** "1 >2 >6": through exits; "22 >7:1.0 10": the NPC, its menu and the option that lead to map 10. */
std::string shown(int start, int target)
{
	const auto route = TileMap::findRoute(start, target);
	// An empty route is still a way: from 22 to 22 it leaves just "22".
	if (!route)
		return "no way";
	std::string way = text(start);
	for (const auto& hop : *route)
		way += hop.npc ? text(" >", hop.npc->npc, ":", hop.npc->menu, ".", hop.npc->option, " ", hop.to)
					   : text(" >", hop.to);
	return way;
}

struct Journey {
	const char* name;
	int from, to, quest;
	const char* way;
	bool isClone = false;
	int orderMap = -1;

	// Lets a failure name the journey instead of dumping its bytes.
	friend void PrintTo(const Journey& journey, std::ostream* out) { *out << journey.name; }
};

struct Routes : testing::TestWithParam<Journey> {};

TEST_P(Routes, TakeTheFewestMapsThatTheCharacterMayEnter)
{
	const Journey& journey = GetParam();
	Char& me = *Char::getMyChar();
	me.ctaskId = journey.quest;
	me.isHuman = !journey.isClone;
	// Map 0 would count as an order too; -1 means there is none.
	if (journey.orderMap >= 0) {
		const auto order = make<TaskOrder>();
		order->taskId = TaskOrder::TASK_DAY;
		order->mapId = journey.orderMap;
		me.taskOrders.addElement(order);
	}
	EXPECT_EQ(shown(journey.from, journey.to), journey.way);
}

// Neighbouring cases often differ in one thing: from 10 to 48 there is a way with quest 17 but
// none with 16, and from 2 to 1 with quest 5 only the clone gets through.
INSTANTIATE_TEST_SUITE_P(
	Journeys, Routes,
	testing::Values(Journey{"ToWhereOneStands", 22, 22, 0, "22"},
					Journey{"ThroughExits", 22, 2, 0, "22 >21 >6 >2"},
					Journey{"ByCoachBetweenVillages", 10, 48, 17, "10 >7:7.0 48"},
					Journey{"NotToAVillageBeforeItsQuest", 10, 48, 16, "no way"},
					Journey{"NotToASchoolBeforeItsQuest", 2, 1, 5, "no way"},
					Journey{"ButAsAClone", 2, 1, 5, "2 >1", true},
					Journey{"NotFromSchoolToSchoolTooEarly", 1, 27, 8, "1 >2 >6 >21 >22 >23 >25 >26 >27"},
					Journey{"FromSchoolToSchool", 1, 27, 9, "1 >8:1.0 27"},
					Journey{"ToTheMapOfTheDailyOrder", 1, 35, 9, "1 >25:1.3 35", false, 35},
					Journey{"TheLowestOfEquallyShortWays", 1, 104, 9, "1 >25:3.0 98 >99 >100 >103 >104"},
					Journey{"FromAGateByItsKeeper", 0, 27, 9, "0 >27"},
					Journey{"NowhereFromAMapWithoutWays", 74, 1, 40, "no way"},
					Journey{"NotBeyondTheTable", 1, 160, 40, "no way"},
					Journey{"NorBelowIt", -1, 1, 40, "no way"}),
	[](const auto& info) { return std::string(info.param.name); });

} // namespace
} // namespace vestarn

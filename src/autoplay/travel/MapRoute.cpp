/*
 * Finds the way with the fewest hops between two maps, by Dijkstra's method with every hop costing
 * one. findRoute checks both ends, Search spreads out from the start until the target is settled,
 * and wayTo follows the recorded steps back. What the main quest still forbids is left out while
 * spreading, so the answer depends on the character's progress. Hops that go through an NPC carry
 * whom to ask and which entries to choose.
 */
#include "autoplay/travel/MapRoute.h"

#include <algorithm>
#include <array>

#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "core/Numbers.h"
#include "data/WorldRecords.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::TileMap {

namespace {

// Sizes the arrays of Search, so only maps 0 to 159 can be looked up.
constexpr int mapCount = 160;
constexpr int special = 98; // every school leads there
constexpr int unknown = -1;

bool isTruong(int map) { return isOneOf(map, {1, 27, 72}); }
bool isLang(int map) { return isOneOf(map, {10, 17, 22, 32, 38, 43, 48, 138}); }

/** Whom to ask, from any village or any school. */
struct Road {
	int to;
	NpcHop hop;
};

constexpr Road fromVillages[] = {
	{10, {Npc::XA_PHU_LANG, 1, 0}}, {17, {Npc::XA_PHU_LANG, 2, 0}}, {22, {Npc::XA_PHU_LANG, 3, 0}},
	{32, {Npc::XA_PHU_LANG, 4, 0}}, {38, {Npc::XA_PHU_LANG, 5, 0}}, {43, {Npc::XA_PHU_LANG, 6, 0}},
	{48, {Npc::XA_PHU_LANG, 7, 0}}, {139, {Npc::THU_KHO, 2, 0}},
};

constexpr Road fromSchools[] = {
	{1, {Npc::XA_PHU_TRUONG, 0, 0}},
	{27, {Npc::XA_PHU_TRUONG, 1, 0}},
	{72, {Npc::XA_PHU_TRUONG, 2, 0}},
};

constexpr NpcHop toDailyOrder{Npc::DAU_TRUONG, 1, 3};

constexpr Road fromSchoolsToo[] = {
	{80, {Npc::BINH_KHI, 1, 1}},    {91, {Npc::BINH_KHI, 2, 1}},    {94, {Npc::BINH_KHI, 2, 2}},
	{98, {Npc::DAU_TRUONG, 3, 0}},  {104, {Npc::DAU_TRUONG, 3, 1}}, {105, {Npc::BINH_KHI, 2, 3}},
	{113, {Npc::DAU_TRUONG, 4, 0}}, {114, {Npc::BINH_KHI, 2, 4}},   {125, {Npc::BINH_KHI, 2, 5}},
	{139, {Npc::THU_KHO, 2, 0}},    {157, {Npc::BINH_KHI, 2, 6}},
};

template <std::size_t count>
std::optional<NpcHop> among(const Road (&roads)[count], int to)
{
	const auto road = std::ranges::find(roads, to, &Road::to);
	return road == std::end(roads) ? std::nullopt : std::optional(road->hop);
}

/** The map of the daily order, or -1. */
int dailyOrderMap()
{
	// An order outside the table counts as none, since its map becomes an index in Search.
	const Ref<TaskOrder> order = Travel::findTask(TaskOrder::TASK_DAY);
	return order && order->mapId >= 0 && order->mapId < mapCount ? order->mapId : -1;
}

// No value means that the hop needs no NPC.
std::optional<NpcHop> npcHop(int from, int to, int orderMap)
{
	if (isLang(from))
		return among(fromVillages, to);
	if (!isTruong(from))
		return std::nullopt;
	if (const auto toSchool = among(fromSchools, to))
		return toSchool;
	// The daily order goes before the fixed roads: if it lies on map 94, DAU_TRUONG is asked
	// rather than BINH_KHI.
	return to == orderMap ? toDailyOrder : among(fromSchoolsToo, to);
}

/** How far the main quest must have come before a map lets one in. */
constexpr struct {
	int map, quest;
} gates[] = {{1, 6}, {27, 6}, {72, 6}, {7, 15}, {10, 17}, {32, 17}, {48, 17}, {38, 28}, {43, 33}, {17, 37}};

bool mayGo(const Char& me, int from, int to)
{
	constexpr int betweenSchools = 9;
	// Holds for everyone, while the gates below are only for those with isHuman. At quest 16, map
	// 7 is open but map 10 is not yet.
	if (isTruong(from) && isTruong(to) && me.ctaskId < betweenSchools)
		return false;
	return !me.isHuman || std::ranges::none_of(gates, [&](const auto& gate) {
		return gate.map == to && me.ctaskId < gate.quest;
	});
}

class Search {
public:
	explicit Search(int start)
	{
		hops_.fill(unknown);
		before_.fill(unknown);
		// The start keeps no predecessor, which is where wayTo stops.
		hops_[start] = 0;
	}

	/** False when no way leads there. */
	bool findWayTo(int target)
	{
		const Char& me = *Char::getMyChar();
		while (!isSettled_[target]) {
			const int map = nearest();
			// Nothing reachable is left unsettled, so the target cannot be reached.
			if (map == unknown)
				return false;
			isSettled_[map] = true;
			for (const int next : neighbours(map))
				if (mayGo(me, map, next))
					leads(map, next);
			// Links the schools have besides their neighbours; they do not pass through mayGo.
			if (isTruong(map)) {
				if (orderMap_ >= 0)
					leads(map, orderMap_);
				leads(map, special);
			}
		}
		return true;
	}

	std::vector<Hop> wayTo(int target) const
	{
		std::vector<Hop> way;
		// Collected backwards: for 1, 3, 5 it gets 3 to 5, then 1 to 3, and is turned round
		// afterwards. If target and start are the same, the way is empty.
		for (int map = target; before_[map] != unknown; map = before_[map])
			way.push_back({before_[map], map, npcHop(before_[map], map, orderMap_)});
		std::ranges::reverse(way);
		return way;
	}

private:
	/** Not settled yet; the lowest of those that are equally near. */
	int nearest() const
	{
		int found = unknown;
		for (int map = 0; map < mapCount; map++)
			if (!isSettled_[map] && hops_[map] != unknown && (found == unknown || hops_[map] < hops_[found]))
				found = map;
		return found;
	}

	void leads(int from, int to)
	{
		// Only a strictly shorter way replaces a known one; among equals the first found stays.
		if (isSettled_[to] || (hops_[to] != unknown && hops_[to] <= hops_[from] + 1))
			return;
		hops_[to] = hops_[from] + 1;
		before_[to] = from;
	}

	// Read once for each search, so findWayTo and wayTo agree even if the order changes in
	// between.
	const int orderMap_ = dailyOrderMap();
	std::array<bool, mapCount> isSettled_{};
	std::array<int, mapCount> hops_, before_;
};

bool isOnTable(int map) { return map >= 0 && map < mapCount; }

} // namespace

std::optional<std::vector<Hop>> findRoute(int start, int target)
{
	// The start is checked before its neighbours are asked for. A map without neighbours gives no
	// route, not even to itself.
	if (!isOnTable(start) || !isOnTable(target) || neighbours(start).length() == 0)
		return std::nullopt;
	Search search(start);
	if (!search.findWayTo(target))
		return std::nullopt;
	return search.wayTo(target);
}

} // namespace vestarn::TileMap

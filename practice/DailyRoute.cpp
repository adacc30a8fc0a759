/*
 * Leads a character through a fixed list of legs, with the plan kept on the hero as an index into
 * that list. Each message from the client first brings the plan up to date and applies the action,
 * then passes over finished legs, calls an opponent if the leg is a duel, and answers with the leg
 * now due. Between messages routeProgress counts who has fallen, and the next message turns that
 * count into progress. A running plan has an index below lastLeg, and the code relies on that
 * wherever it reads the route.
 */
#include "practice/Play.h"

#include <algorithm>

/** The daily route: the world plans a day for the character, whose client does it and asks what comes next.
 */
namespace practice {

namespace {

/** As clients number them. */
enum Leg { GoThere = 1, StandThere = 2, FightThere = 3, HuntedThere = 6, LeaveThere = 7, DuelThere = 8 };

struct RouteRow {
	int group;
	Leg leg;
	int map, target, count; ///< a monster, or a fighter's class, and how many; the next map; or a column
	std::string_view says;
};

#define ROW(...) {__VA_ARGS__},
constexpr RouteRow route[] = {
#include "practice/data/route.inc"
};
#undef ROW

// One past the last row: a plan with this index is finished, and the route must not be read there.
constexpr int lastLeg = std::size(route);

enum Action { Status, Start, Progress, Stop, Pause, Resume, Open };

/** Against somebody whom the world sends. */
bool isDuel(Leg leg) { return leg == DuelThere || leg == HuntedThere; }

// The shift binds tighter than the &, so this reads one bit for each group: a selection of 0b101
// chooses groups 0 and 2.
bool isChosen(const DailyPlan& plan, const RouteRow& row) { return plan.selection >> row.group & 1; }

/** Where the client is to stand. */
int pointX(const Place& place, const RouteRow& row)
{
	if (row.leg != LeaveThere)
		return row.count * Ground::cell;
	constexpr int insideExit = 30;
	// A LeaveThere row needs an exit row from its map to its target, because the exit found is
	// used at once.
	const auto exit = std::ranges::find_if(
		exitRows(), [&](const ExitRow& each) { return each.map == row.map && each.toMap == row.target; });
	return exit->atRight ? place.ground->width() - insideExit : insideExit;
}

// Reaching any other map finishes LeaveThere, not just the target. Fights look only at the count,
// which advance sets back for each leg.
bool isDone(const Realm&, const Figure& figure, const RouteRow& row)
{
	constexpr int near = 24;
	const int map = figure.place->map->id;
	switch (row.leg) {
	case GoThere: return map == row.map;
	case StandThere: return map == row.map && std::abs(figure.x - pointX(*figure.place, row)) <= near;
	case FightThere:
	case HuntedThere:
	case DuelThere: return figure.hero->plan.killed >= row.count;
	case LeaveThere: return map != row.map;
	}
	return true;
}

/** To the next leg that is neither done nor left out. */
void advance(Realm& realm, Figure& figure)
{
	constexpr int gift = 15;
	DailyPlan& plan = figure.hero->plan;
	// Passes over several legs in one call if they are done or not chosen, and stops at the first
	// that still needs doing.
	while (plan.runs && plan.leg < lastLeg) {
		const RouteRow& row = route[plan.leg];
		if (isChosen(plan, row) && !isDone(realm, figure, row))
			return;
		// A chosen leg gets here only when it is done, so the gift is given once, as the index
		// moves on right after.
		if (isChosen(plan, row) && row.leg == StandThere)
			give(realm, figure, {gift, 1});
		// Without this, those who fell in one fight would count towards the next.
		plan.killed = 0;
		++plan.leg;
	}
	// Reached at the end of the route too, which keeps the rule that a running plan has a leg to
	// read.
	plan.runs = false;
}

/** Which one exactly; -1 any monster of the kind. Strong monsters are fought only by number. */
int opponentOf(Realm& realm, const Figure& figure, const RouteRow& row)
{
	// The number means different things: for a duel it is the fighter's figure id, for a strong
	// monster its index among the beasts of the place where the figure stands now.
	if (isDuel(row.leg)) {
		const Figure* there = realm.figureNamed(fighterName(realm, row.target, row.leg == HuntedThere));
		return there ? there->id : -1;
	}
	const auto& beasts = figure.place->beasts;
	const auto boss = std::ranges::find_if(
		beasts, [&](const Beast& beast) { return beast.row->boss && beast.row->id == row.target; });
	return row.leg == FightThere && boss != beasts.end() ? static_cast<int>(boss - beasts.begin()) : -1;
}

/** Comes to the duel, and again when it has gone its way. */
void callOpponent(Realm& realm, Figure& figure)
{
	const DailyPlan& plan = figure.hero->plan;
	if (!plan.runs || !isDuel(route[plan.leg].leg) || figure.place->map->id != route[plan.leg].map)
		return;
	const Figure* there = realm.figure(opponentOf(realm, figure, route[plan.leg]));
	// Called again if the fighter is gone, is in another place, or has turned to a different foe.
	if (!there || there->place != figure.place || there->foe != figure.id)
		callFighter(realm, figure, route[plan.leg].target, true, route[plan.leg].leg == HuntedThere);
}

std::string_view statusOf(const DailyPlan& plan)
{
	// Tested before the route is read, since there is no row at lastLeg.
	if (plan.leg == lastLeg)
		return "Đã xong kế hoạch hôm nay";
	return plan.runs ? route[plan.leg].says : "Chưa chạy";
}

void answer(Realm& realm, const Figure& figure, int action)
{
	constexpr int version = 7, groups = 20, anyZone = -2, allKinds = 7;
	// One bit for each group, counted from the right: 0, 1, 4, 8, 13 and 16 are offered. The
	// others get an empty text below.
	constexpr int supported = 0b10010000100010011;
	const DailyPlan& plan = figure.hero->plan;
	const RouteRow* row = plan.runs ? &route[plan.leg] : nullptr;
	// The point is worked out on the ground of the leg's own map, which need not be where the
	// figure is.
	const Place* place = row ? realm.place(row->map, 0) : nullptr;
	const int x = row ? pointX(*place, *row) : 0, y = row ? place->ground->floorBelow(x, 0) : 0;
	Out out(code::DAILY_ROUTE);
	out.b(version).b(action).z(false).i(0).i(figure.id).z(plan.runs).s(0).z(action == Open);
	out.b(row ? row->leg : 0).i(row ? row->map : 0).i(row ? row->target : 0).s(x).s(y);
	out.i(plan.leg).i(lastLeg).i(lastLeg - plan.leg).b(row ? row->group : 0);
	out.s(row && isDuel(row->leg) ? figure.place->zone : anyZone);
	out.i(row ? opponentOf(realm, figure, *row) : -1).b(allKinds).i(supported).b(groups);
	for (int group = 0; group < groups; ++group) {
		// A group is finished once no row of it remains from the current leg on, whether or not it
		// was chosen.
		const bool isLeft = std::any_of(route + plan.leg, std::end(route),
										[&](const RouteRow& each) { return each.group == group; });
		out.U(!(supported >> group & 1) ? "" : isLeft ? "Chưa xong" : "Đã xong");
	}
	out.U(statusOf(plan))
		.i(plan.selection)
		.z(plan.solo)
		.z(!plan.runs && plan.selection && plan.leg < lastLeg);
	realm.tell(figure, std::move(out));
}

void plan(Realm& realm, Figure& figure, In& in)
{
	DailyPlan& plan = figure.hero->plan;
	// A plan that is still running on the next day is kept; one that has stopped starts afresh.
	if (!plan.runs && plan.day != realm.today())
		plan = {.day = realm.today()};
	plan.leg = std::clamp(plan.leg, 0, lastLeg); // the route may have changed since it was kept
	in.b();
	const int action = in.b();
	switch (action) {
	case Start:
		// Initializers in braces run from left to right, so the selection is read first, then a
		// byte is skipped, then the solo byte is read. Fields left out return to their defaults,
		// which starts the count anew.
		plan = {.selection = in.i(), .solo = (in.b(), in.b() > 0), .runs = true, .day = realm.today()};
		break;
	case Resume: plan.runs = plan.leg < lastLeg; break;
	// Both keep the leg, so Resume goes on from there.
	case Stop:
	case Pause: plan.runs = false; break;
	}
	// The order matters: the opponent and the answer both belong to the leg that is due after
	// advancing.
	advance(realm, figure);
	callOpponent(realm, figure);
	answer(realm, figure, action);
}

constexpr PlayRow rows[] = {{code::DAILY_ROUTE, plan}};

} // namespace

void routeProgress(const Figure& figure, int fallen, bool isFighter)
{
	DailyPlan& plan = figure.hero->plan;
	const RouteRow* row = plan.runs ? &route[plan.leg] : nullptr;
	// What has fallen is a fighter's class in duels and a monster's number otherwise; the flag
	// keeps equal numbers of the two apart.
	if (row && (isFighter ? isDuel(row->leg) : row->leg == FightThere) && row->target == fallen)
		++plan.killed;
}

std::span<const PlayRow> dailyRouteRows() { return rows; }

} // namespace practice

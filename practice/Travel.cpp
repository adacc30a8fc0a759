/*
 * Moves figures within a map, between maps and between zones, and tells clients what they see
 * there. Each way into a place ends in enter, which first takes the figure out of its old place
 * through leave, then describes the new one to it and shows it to the others. goTo chooses a spot
 * for a map, while changeMap looks for the exit that leads back. A figure's position is kept on
 * the hero as well, and the two are set together.
 */
#include "practice/Play.h"

#include <algorithm>

namespace practice {

namespace {

constexpr int village = 22, villageX = 700, villageY = 360;
// Whoever arrives stands 100 from the edge, clear of the strip of 60 that leads out again.
constexpr int exitDepth = 60, arrivalX = 100;

// On a map 1200 wide a depth of 100 gives 1100 at the right edge and 100 at the left.
int edgeX(const Place& place, bool atRight, int depth)
{
	return atRight ? place.ground->width() - depth : depth;
}

// Looks one step inside the edge, downwards from the exit's row, so exits on the same side at
// different heights find their own floors.
int exitFloor(const Place& place, const ExitRow& exit)
{
	return place.ground->floorBelow(edgeX(place, exit.atRight, 1), exit.row * Ground::cell);
}

/** Some steps inside an exit, on the ground that leads there. */
void enterBeside(Realm& realm, Figure& figure, Place& place, const ExitRow& exit)
{
	// enter drops a figure to the floor below the given height. Starting two cells above the
	// exit's floor still finds ground that rises by that much between the edge and the arrival
	// point.
	constexpr int highestStep = 2 * Ground::cell;
	enter(realm, figure, place, edgeX(place, exit.atRight, arrivalX), exitFloor(place, exit) - highestStep);
}

/** The strip at a map's edge that leads on, as high as a figure around the ground there. */
void writeExit(Out& out, const Place& place, const ExitRow& exit)
{
	const int floor = exitFloor(place, exit);
	const int left = exit.atRight ? place.ground->width() - exitDepth : 0;
	// With a floor at 400 the strip reaches from 300 to 410; at the right edge of a map 1200 wide
	// it runs from 1140 to 1200.
	out.s(left).s(floor - 100).s(left + exitDepth).s(floor + 10);
}

void writeBeast(Out& out, const Beast& beast, bool strange)
{
	constexpr int walking = 5, gone = 0, unknownTemplate = 30000;
	for (int condition = 0; condition < 5; ++condition)
		out.z(false);
	out.s(strange ? unknownTemplate : beast.row->id).b(1).l(beast.hp).s(beast.row->level).l(beast.row->hp);
	out.s(beast.x).s(beast.y).b(beast.hp > 0 ? walking : gone).b(beast.rank).z(beast.row->boss);
}

std::vector<const PlaceRow*> standingOn(const Place& place, PlaceKind kind)
{
	std::vector<const PlaceRow*> rows;
	for (const PlaceRow& row : placeRows())
		if (row.map == place.map->id && row.kind == kind)
			rows.push_back(&row);
	return rows;
}

void writePeople(Out& out, const Place& place, bool strange)
{
	constexpr int standing = 1, unknownTemplate = 127;
	const auto people = standingOn(place, Person);
	out.b(static_cast<int>(people.size()));
	for (const PlaceRow* row : people)
		out.b(standing)
			.s(place.ground->middleOf(*row))
			.s(place.ground->floorBelow(*row))
			.b(strange ? unknownTemplate : row->id);
}

Out mapInfo(const Realm& realm, const Figure& figure)
{
	const Place& place = *figure.place;
	Out out(code::MAP_INFO);
	out.b(place.map->id).b(place.map->tileSet).b(place.map->background).b(0).U(place.map->name).b(place.zone);
	out.s(figure.x).s(figure.y);
	// Each list is preceded by its count, so this must count by the same condition as the loop
	// that writes the exits.
	out.b(static_cast<int>(std::ranges::count(exitRows(), place.map->id, &ExitRow::map)));
	for (const ExitRow& exit : exitRows())
		if (exit.map == place.map->id)
			writeExit(out, place, exit);
	out.b(static_cast<int>(place.beasts.size()));
	for (const Beast& beast : place.beasts)
		writeBeast(out, beast, realm.mischief.strangeMonsters);
	out.b(0);
	writePeople(out, place, realm.mischief.strangePeople);
	out.b(static_cast<int>(place.fallen.size()));
	for (const Fallen& thing : place.fallen)
		out.s(thing.id).s(thing.stack.item).s(thing.x).s(thing.y);
	return out.U(place.map->name).b(0);
}

/** The pictures of what stands around, then where: all of it behind the figures. */
Out scenery(Realm& realm, const Place& place, int zoom)
{
	constexpr int firstPicture = 7000;
	const auto things = standingOn(place, Scenery);
	// A set, so that each picture is sent once however often it stands on the map: things of kinds
	// 4, 4 and 9 make two pictures and three positions.
	std::set<int> kinds;
	for (const PlaceRow* row : things)
		kinds.insert(row->id);

	Out out(code::MAP_ITEM);
	out.b(static_cast<int>(kinds.size()));
	for (const int kind : kinds)
		out.s(kind).block(realm.pictures.icon(firstPicture + kind, zoom));
	out.b(static_cast<int>(things.size()));
	// The row of cells just above the floor: a floor ten cells down gives 9.
	for (const PlaceRow* row : things)
		out.b(row->id).b(row->column).b(place.ground->floorBelow(*row) / Ground::cell - 1);
	return out.b(0).b(0);
}

void walk(Realm& realm, Figure& figure, In& in)
{
	const int x = in.s(), y = in.s();
	if (figure.dead())
		return;
	const Ground& ground = *figure.place->ground;
	const int cameFrom = figure.y;
	figure.x = figure.hero->x = std::clamp(x, 0, ground.width());
	figure.y = figure.hero->y = std::clamp(y, 0, ground.height() * Ground::cell);
	realm.tellAll(*figure.place, Out(code::PLAYER_MOVE).i(figure.id).s(figure.x).s(figure.y), &figure);
	// Tests the reported y, since the stored one is already clamped. The others have seen the fall
	// by now; then the figure is set on the ground below the height it came from and loses all its
	// hp.
	if (y >= ground.height() * Ground::cell) { // out of the map; the grave can be seen where there is ground
		figure.y = figure.hero->y = ground.floorBelow(figure.x, cameFrom);
		return hurt(realm, figure, figure.hero->hp);
	}
	leadOn(realm, figure);
}

/** The exit of the map that is nearest to the figure, or nullptr; a tired line may report the step a little
 * late. */
const ExitRow* exitNear(const Figure& figure)
{
	constexpr int nearEnough = exitDepth + 80;
	const ExitRow* nearest = nullptr;
	const auto height = [&](const ExitRow& exit) {
		return std::abs(figure.y - exitFloor(*figure.place, exit));
	};
	// Several exits can lie within reach on one side, and height decides between them. With floors
	// at 200 and 500 a figure at 450 takes the second, 50 away against 250. On a tie the earlier
	// row stays.
	for (const ExitRow& exit : exitRows())
		if (exit.map == figure.place->map->id &&
			std::abs(figure.x - edgeX(*figure.place, exit.atRight, 0)) <= nearEnough &&
			(!nearest || height(exit) < height(*nearest)))
			nearest = &exit;
	return nearest;
}

/** The client stepped into an exit. */
void changeMap(Realm& realm, Figure& figure, In&)
{
	const ExitRow* exit = figure.dead() ? nullptr : exitNear(figure);
	// Sends the client back to the position known here, as it may believe it has already left.
	if (!exit)
		return realm.tell(figure, Out(code::RESET_POINT).s(figure.x).s(figure.y));
	// Leaving map 5 for map 7 looks for a row on 7 that leads to 5, so the figure comes out where
	// the way back begins. Without such a row goTo chooses the spot.
	const auto back = std::ranges::find_if(
		exitRows(), [&](const ExitRow& row) { return row.map == exit->toMap && row.toMap == exit->map; });
	if (back == exitRows().end())
		return goTo(realm, figure, exit->toMap);
	enterBeside(realm, figure, *realm.place(exit->toMap, 0), *back);
}

void travelByMap(Realm& realm, Figure& figure, In& in)
{
	const int id = in.ub();
	// The map must exist, as goTo doesn't check it. The dead are refused because goTo would revive
	// them with full hp and mp.
	if (realm.place(id, 0) && !figure.dead())
		goTo(realm, figure, id);
	else
		dialog(realm, figure, "Chưa có đường tới đó.");
}

/** With one of their cards the zones can be asked for anywhere. */
bool mayAskForZones(const Figure& figure)
{
	constexpr int keeper = 13, near = 150, cards[] = {35, 37};
	// Near means within 150 on each axis by itself, so the area is a square around the keeper.
	const auto isNear = [&](const PlaceRow* row) {
		return row->id == keeper && std::abs(figure.place->ground->middleOf(*row) - figure.x) <= near &&
			   std::abs(figure.place->ground->floorBelow(*row) - figure.y) <= near;
	};
	return std::ranges::any_of(standingOn(*figure.place, Person), isNear) ||
		   std::ranges::any_of(figure.hero->bag, [&](const Stack& stack) {
			   return std::ranges::find(cards, stack.item) != std::end(cards);
		   });
}

/** Whoever asks for them where nobody can answer wants to be home, and gives up its life for it. */
void zones(Realm& realm, Figure& figure, In&)
{
	if (mayAskForZones(figure))
		showZones(realm, figure);
	else if (!figure.dead())
		hurt(realm, figure, figure.hero->hp);
}

void changeZone(Realm& realm, Figure& figure, In& in)
{
	if (Place* place = realm.place(figure.place->map->id, in.b()); place && !figure.dead())
		enter(realm, figure, *place, figure.x, figure.y);
	else
		dialog(realm, figure, "Không thể vào khu vực này.");
}

void whereAre(Realm& realm, Figure& figure, In& in)
{
	std::vector<const Figure*> found;
	// Collected first, because the number found precedes them in the answer. Ids that are unknown
	// or stand in another place are left out.
	for (int left = in.ub(); left > 0; --left)
		if (const Figure* other = realm.figure(in.i()); other && other->place == figure.place)
			found.push_back(other);
	Out out(code::REQUEST_PLAYERS);
	out.b(static_cast<int>(found.size()));
	for (const Figure* other : found)
		out.i(other->id).s(other->x).s(other->y).l(other->hero->hp);
	realm.tell(figure, std::move(out));
}

constexpr PlayRow rows[] = {
	{code::PLAYER_MOVE, walk},   {code::MAP_CHANGE, changeMap},   {code::ADMIN_MOVE, travelByMap},
	{code::OPEN_UI_ZONE, zones}, {code::ZONE_CHANGE, changeZone}, {code::REQUEST_PLAYERS, whereAre},
};

} // namespace

void showZones(Realm& realm, const Figure& figure)
{
	const MapRow& map = *figure.place->map;
	Out out(code::OPEN_UI_ZONE);
	out.b(map.zones);
	for (int zone = 0; zone < map.zones; ++zone) {
		// Counts different parties, not members: five figures with parties 3, 3, 0, 8 and 0 give 5
		// and 2.
		std::set<int> parties;
		const auto& figures = realm.place(map.id, zone)->figures;
		for (const Figure* other : figures)
			if (other->party)
				parties.insert(other->party);
		out.b(static_cast<int>(figures.size())).b(static_cast<int>(parties.size()));
	}
	realm.tell(figure, std::move(out));
}

// Does nothing for a figure that is nowhere yet, so enter can call it for newcomers too.
void leave(Realm& realm, Figure& figure)
{
	if (!figure.place)
		return;
	// Duel and pursuits end while figure.place is still set. After that the figure is taken off
	// the list before the others are told, so it gets no message about its own removal.
	leaveDuel(realm, figure);
	endPursuits(realm, figure);
	Place& place = *std::exchange(figure.place, nullptr);
	std::erase(place.figures, &figure);
	realm.tellAll(place, Out(code::PLAYER_REMOVE).i(figure.id));
	leaveCave(realm, *figure.hero, place);
}

void enter(Realm& realm, Figure& figure, Place& place, int x, int y)
{
	leave(realm, figure);
	leaveLoneParty(realm, figure);
	Out arrival(code::PLAYER_ADD);
	figure.place = &place;
	figure.x = figure.hero->x = std::clamp(x, 0, place.ground->width());
	figure.y = figure.hero->y = place.ground->floorBelow(figure.x, y);
	figure.hero->map = place.map->id;
	arrival.i(figure.id);
	writeOther(arrival, figure);
	// The newcomer isn't in place.figures yet, so this reaches only those already there, and the
	// loop below doesn't describe the figure to itself.
	realm.tellAll(place, arrival);

	realm.tell(figure, Out(code::MAP_CLEAR));
	realm.tell(figure, mapInfo(realm, figure));
	for (const Figure* other : place.figures) {
		Out present(code::PLAYER_ADD);
		present.i(other->id);
		writeOther(present, *other);
		realm.tell(figure, std::move(present));
		realm.tell(figure, mountsOf(*other));
		showLooks(realm, *other, figure);
		if (!other->hero->worn[Pet].empty())
			showPet(realm, *other, figure);
	}
	// The size of the pictures depends on the client's zoom, which only a session has.
	if (figure.session)
		realm.tell(figure, scenery(realm, place, figure.session->zoom));
	// From here on the figure counts as one of those present, so the messages to the place and the
	// last loop reach it as well.
	place.figures.push_back(&figure);
	realm.tellAll(place, mountsOf(figure));
	questProgress(realm, figure, Reach, place.map->id);
	leadOn(realm, figure);
	tellRank(realm, figure);
	for (const Figure* other : place.figures) {
		showLooks(realm, figure, *other);
		if (!figure.hero->worn[Pet].empty())
			showPet(realm, figure, *other);
	}
}

void goTo(Realm& realm, Figure& figure, int map)
{
	// Travelling this way revives the dead, and the client hears of it before the new map arrives.
	if (figure.dead()) {
		figure.hero->hp = figure.hero->maxHp();
		figure.hero->mp = figure.hero->maxMp();
		realm.tell(figure, Out(code::ME_LIVE));
	}
	Place& place = *realm.place(map, 0);
	// The first exit listed for the map serves as its entrance. A map without one lets the figure
	// drop from the top at the middle of its width.
	const auto exit = std::ranges::find(exitRows(), map, &ExitRow::map);
	if (map == village)
		enter(realm, figure, place, villageX, villageY);
	else if (exit == exitRows().end())
		enter(realm, figure, place, place.ground->width() / 2, 0);
	else
		enterBeside(realm, figure, place, *exit);
}

void goHome(Realm& realm, Figure& figure)
{
	const int home = realm.memory<Home>(figure).map;
	goTo(realm, figure, realm.place(home, 0) ? home : village); // it may be one of an older world
}

std::span<const PlayRow> travelRows() { return rows; }

} // namespace practice

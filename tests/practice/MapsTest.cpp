/*
 * Follows a figure's runs and jumps over the letter grids of the maps and checks that exits,
 * ledges and inhabitants fit them. Walk cuts a map's text into rows, lands() traces one move to
 * the cell where it ends, and reachedFrom() repeats that until no new cell turns up. The fixture
 * Maps builds the Walk for its parameter and turns exit rows into cells, which the tests compare
 * with those found. The lists at the end decide which maps go through which tests.
 */
#include "practice/Ground.h"
#include "practice/Tables.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <map>
#include <set>

/** Walks every map as a player can: each place that can be reached must lead back to an exit. */
namespace {

using practice::Ground;
using practice::MapRow;

constexpr int cell = Ground::cell;
/** Letters that one stands on, and those that stop who walks against them. */
constexpr std::string_view floors = "=-b", solid = "=#ov";

// The row is that of the floor, with the figure in the row above; a row equal to the map's height
// means it fell out. The ordering lets std::set hold it.
struct Spot {
	int column, row;
	auto operator<=>(const Spot&) const = default;
};

/** A second push in the air makes a jump three cells high instead of two. */
enum Move { Run, Jump, PushedJump };

class Walk {
public:
	explicit Walk(const MapRow& map)
	{
		for (std::string_view text = map.ground; !text.empty();) {
			const std::string_view line = text.substr(0, text.find('\n'));
			// The last line may lack its newline, so the cut is held to what is left. Rows stay
			// views into the map's text, which has to outlive them.
			text.remove_prefix(std::min(text.size(), line.size() + 1));
			if (!line.empty())
				rows.push_back(line);
		}
	}

	int width() const { return static_cast<int>(rows[0].size()); }
	int height() const { return static_cast<int>(rows.size()); }
	bool is(std::string_view letters, int column, int row) const
	{
		// Cells outside the map match no letter, so a floor in row 0 has room above it and a fall
		// past the last row finds no hold.
		return column >= 0 && column < width() && row >= 0 && row < height() &&
			   letters.find(rows[static_cast<std::size_t>(row)][static_cast<std::size_t>(column)]) !=
				   std::string_view::npos;
	}
	/** Ground with room for a figure above it. */
	bool canStand(Spot spot) const
	{
		return is(floors, spot.column, spot.row) && !is(solid, spot.column, spot.row - 1);
	}

	std::set<Spot> reachedFrom(Spot start, bool pushes = true) const
	{
		// Result and visited list in one: only cells that insert() reports as new are opened, so
		// the search ends. A cell below the map lands on itself and adds nothing.
		std::set<Spot> reached{start};
		for (std::vector<Spot> open{start}; !open.empty();) {
			const Spot from = open.back();
			open.pop_back();
			for (const int side : {-1, 1})
				for (const Move move : {Run, Jump, pushes ? PushedJump : Jump})
					for (int steps = 1; steps < 40; steps += 3)
						if (const Spot to = lands(from, side, move, steps); reached.insert(to).second)
							open.push_back(to);
		}
		return reached;
	}

	std::vector<std::string_view> rows;

private:
	/** Runs or jumps towards a side for some steps, and falls. */
	Spot lands(Spot from, int side, Move move, int steps) const
	{
		constexpr int speed = 5, halfWidth = 8;
		// Starts in the middle of the cell, feet on its upper edge. A negative rise goes up: a
		// plain jump climbs 10 + 9 + ... + 1 = 55 pixels.
		int x = from.column * cell + cell / 2, y = from.row * cell, rise = move == Run ? 0 : -10;
		bool canPush = move == PushedJump;
		for (; y < height() * cell; --steps) {
			// Looks 13 pixels ahead, in the cell just above the feet. A wall stops the way
			// sideways but not the flight; once the steps are used up, the figure falls straight
			// down.
			const int front = x + side * (speed + halfWidth);
			if (steps > 0 && front > 0 && front < width() * cell && !is(solid, front / cell, (y - 1) / cell))
				x += side * speed;
			// The push comes after 10 + 9 + ... + 4 = 49 pixels and adds 7 + 6 + ... + 1 = 28, so
			// 77 in all.
			if (canPush && rise >= -3) {
				canPush = false;
				rise = -7;
			}
			const int row = (y + rise) / cell;
			// Lands when this step takes the feet to or past the upper edge of a row. With cells
			// of 24, y 90 and rise 8, row 4 begins at 96 and catches the figure.
			if (rise >= 0 && row * cell >= y && canStand({x / cell, row})) {
				// A run already stands on its floor, so it ends there with its last step only; a
				// lower row means it ran over an edge and fell.
				if (move != Run || steps <= 1 || row * cell > y)
					return {x / cell, row};
				continue; // still running
			}
			y = std::max(0, y + rise);
			rise = std::min(rise + 1, 20);
		}
		return {x / cell, height()};
	}
};

int exitColumn(const Walk& walk, const practice::ExitRow& exit)
{
	return exit.atRight ? walk.width() - 1 : 0;
}

/** Where it stands. */
Spot ground(const Walk& walk, const practice::ExitRow& exit)
{
	const int column = exitColumn(walk, exit);
	// Searches down from the table's row. Without any floor the result is the map's height.
	int row = exit.row;
	while (row < walk.height() && !walk.is(floors, column, row))
		++row;
	return {column, row};
}

class Maps : public testing::TestWithParam<const MapRow*> {
protected:
	// Has to stay before walk, which is built from it.
	const MapRow& map = *GetParam();
	const Walk walk{map};

	std::vector<Spot> exits() const
	{
		std::vector<Spot> found;
		for (const auto& exit : practice::exitRows())
			if (exit.map == map.id)
				found.push_back(ground(walk, exit));
		return found;
	}
};

} // namespace

TEST_P(Maps, EveryLedgeCanBeReachedAndLeftAgain)
{
	for (const std::string_view row : walk.rows)
		ASSERT_EQ(row.size(), walk.rows[0].size());
	ASSERT_FALSE(exits().empty());
	const auto reached = walk.reachedFrom(exits().front());
	for (int row = 1; row < walk.height(); ++row)
		for (int column = 0; column < walk.width(); ++column)
			if (walk.canStand({column, row}) && walk.is(floors, column, row)) {
				EXPECT_TRUE(reached.contains({column, row}))
					<< "out of reach: column " << column << ", row " << row;
			}

	std::set<Spot> leads; // places already known to lead out
	for (const Spot spot : reached) {
		EXPECT_LT(spot.row, walk.height()) << "one falls out of the map near column " << spot.column;
		if (leads.contains(spot))
			continue;
		const auto onward = walk.reachedFrom(spot);
		for (const Spot exit : exits())
			EXPECT_TRUE(onward.contains(exit)) << "a trap: column " << spot.column << ", row " << spot.row;
		leads.insert(onward.begin(), onward.end());
	}
}

TEST_P(Maps, PlainJumpsLeadFromExitToExit)
{
	for (const Spot from : exits()) {
		const auto reached = walk.reachedFrom(from, false);
		for (const Spot to : exits())
			EXPECT_TRUE(reached.contains(to)) << "from column " << from.column << " to " << to.column;
	}
}

TEST_P(Maps, ExitsLeadBack)
{
	for (const auto& exit : practice::exitRows())
		if (exit.map == map.id) {
			const auto back = [&](const auto& other) {
				return other.map == exit.toMap && other.toMap == map.id;
			};
			// A second way back fails just as a missing one does.
			EXPECT_EQ(std::ranges::count_if(practice::exitRows(), back), 1) << "to map " << exit.toMap;
		}
}

/** The roads, too: some have more monsters than the map whose ground they share. */
class Inhabitants : public Maps {};

/** The outermost cells don't show. */
TEST_P(Inhabitants, WalkOutOfThePictureOnlyByAnExit)
{
	const std::vector<Spot> out = exits();
	for (const int column : {0, walk.width() - 1})
		for (int row = 1; row < walk.height(); ++row)
			if (const Spot spot{column, row}; walk.canStand(spot)) {
				EXPECT_NE(std::ranges::find(out, spot), out.end()) << "column " << column << ", row " << row;
			}
}

TEST_P(Inhabitants, HaveRoom)
{
	const Ground ground(map);
	// Inhabitants passed so far, so a pair is compared once. Scenery must stand on floor but takes
	// up no room.
	std::vector<const practice::PlaceRow*> living;
	for (const auto& place : practice::placeRows()) {
		if (place.map != map.id)
			continue;
		const int row = ground.floorBelow(place) / cell;
		const auto where = testing::Message() << "id " << place.id << " at column " << place.column;
		EXPECT_TRUE(walk.canStand({place.column, row})) << where;
		if (place.kind == practice::Scenery)
			continue;
		// On one floor, columns 10 and 13 are too close, 10 and 14 are not.
		for (const auto* other : living)
			EXPECT_TRUE(std::abs(other->column - place.column) >= 4 ||
						std::abs(ground.floorBelow(*other) / cell - row) > 3)
				<< where << " stands before id " << other->id;
		living.push_back(&place);
		for (const auto& exit : practice::exitRows())
			if (exit.map == map.id) {
				EXPECT_TRUE(std::abs(exitColumn(walk, exit) - place.column) >= 4 ||
							std::abs(::ground(walk, exit).row - row) > 3)
					<< where << " blocks an exit";
			}

		const auto* beast = place.kind == practice::Monster ? practice::monster(place.id) : nullptr;
		if (!beast || beast->move == practice::Flies)
			continue;
		for (int x = ground.middleOf(place) - beast->range; x <= ground.middleOf(place) + beast->range; ++x)
			ASSERT_TRUE(walk.canStand({x / cell, row})) << where << " walks off its ground";
	}
}

namespace {

std::vector<const MapRow*> allMaps()
{
	std::vector<const MapRow*> maps;
	for (const MapRow& map : practice::worldMaps())
		maps.push_back(&map);
	return maps;
}

/** One for each ground, and for each way to close it. */
std::vector<const MapRow*> mapsToWalk()
{
	std::vector<const MapRow*> maps;
	for (const MapRow& map : practice::mapRows())
		maps.push_back(&map);
	for (const int road : {7, 58, 99})
		maps.push_back(practice::map(road));
	return maps;
}

// GoogleTest wants unique names within a suite, so an id may occur only once in each list.
std::string idOf(const testing::TestParamInfo<const MapRow*>& map) { return std::to_string(map.param->id); }

INSTANTIATE_TEST_SUITE_P(Map, Maps, testing::ValuesIn(mapsToWalk()), idOf);
INSTANTIATE_TEST_SUITE_P(Map, Inhabitants, testing::ValuesIn(allMaps()), idOf);

} // namespace

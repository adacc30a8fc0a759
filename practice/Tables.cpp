/*
 * Holds the world's tables and derives from them the maps, exits and places that roads add. Rows
 * are compiled in from the data files, and most tables are handed out as they are. The three
 * joined lists are built on their first call and then kept, so spans and row pointers into them
 * stay valid. A road borrows the ground of one shared map, with rock where it leads nowhere, and
 * the people and monsters of the map that it is like. Splitting captions and reckoning levels
 * stand at the end.
 */
#include "practice/Tables.h"

#include <algorithm>
#include <deque>

namespace practice {

namespace {

// Turns a row of a data file into a braced initializer, so its columns must follow the order of
// the struct's fields.
#define ROW(...) {__VA_ARGS__},

constexpr ItemRow items[] = {
#include "practice/data/items.inc"
};
constexpr OptionRow options[] = {
#include "practice/data/options.inc"
};
constexpr ClassRow classes[] = {
#include "practice/data/classes.inc"
};
constexpr SkillRow skills[] = {
#include "practice/data/skills.inc"
};
constexpr StrikeRow strikes[] = {
#include "practice/data/strikes.inc"
};
constexpr EffectSetRow effectSets[] = {
#include "practice/data/effect-sets.inc"
};
constexpr EffectRow effects[] = {
#include "practice/data/effects.inc"
};
constexpr StateRow states[] = {
#include "practice/data/states.inc"
};
constexpr PartRow parts[] = {
#include "practice/data/parts.inc"
};
constexpr MonsterRow monsters[] = {
#include "practice/data/monsters.inc"
};
constexpr TemperRow tempers[] = {
#include "practice/data/tempers.inc"
};
constexpr ResidentRow fighters[] = {
#include "practice/data/fighters.inc"
};
constexpr NpcRow npcs[] = {
#include "practice/data/npcs.inc"
};
constexpr MenuRow menus[] = {
#include "practice/data/menus.inc"
};
constexpr ShopRow shops[] = {
#include "practice/data/shops.inc"
};
constexpr MapRow maps[] = {
#include "practice/data/maps.inc"
};
constexpr RoadRow roads[] = {
#include "practice/data/roads.inc"
};
constexpr CaveRow caves[] = {
#include "practice/data/caves.inc"
};
constexpr ExitRow exits[] = {
#include "practice/data/exits.inc"
};
constexpr PlaceRow places[] = {
#include "practice/data/places.inc"
};
constexpr QuestRow quests[] = {
#include "practice/data/quests.inc"
};
constexpr QuestStepRow questSteps[] = {
#include "practice/data/quest-steps.inc"
};
constexpr QuestionRow questions[] = {
#include "practice/data/questions.inc"
};
constexpr ResidentRow residents[] = {
#include "practice/data/residents.inc"
};
constexpr StandRow stands[] = {
#include "practice/data/stands.inc"
};
#undef ROW

// Sayings are bare texts and need no braces.
#define ROW(text) text,
constexpr std::string_view said[] = {
#include "practice/data/sayings.inc"
};

constexpr int sharedGround = 2;

bool isGate(const RoadRow& road) { return road.like == 0; }

constexpr std::size_t belowLedges = 13; // the first row

/** Rock for so many columns at one end, in the rows from first to before last. */
void close(std::string& rows, bool atRight, std::size_t thick, std::size_t first, std::size_t last)
{
	// The text begins with a line break, so the first row starts at 1. In "\nabcd\nefgh\n" the
	// second break is at 5, which gives a width of 4.
	const std::size_t width = rows.find('\n', 1) - 1;
	// A row takes its width and a line break. With width 4, two columns at the right of row 1
	// start at 1 + 5 + 2 = 8, the "g" above. Replacing like with like keeps the length, so later
	// positions hold.
	for (std::size_t row = first; row < last; ++row)
		rows.replace(1 + row * (width + 1) + (atRight ? width - thick : 0), thick, thick, '#');
}

/** With rock where nothing leads on: a whole end, or a ledge's, which stands in the cells that don't show. */
std::string closed(std::string_view ground, const bool (&leads)[4])
{
	std::string rows(ground);
	// The leading break is one more than there are rows.
	const auto height = static_cast<std::size_t>(std::ranges::count(rows, '\n')) - 1;
	for (const std::size_t end : {0, 1}) {
		// Left is 0 and right is 1; the upper exits come two later. If just the lower left leads
		// on, the left end gets one column of rock in rows 0 to 12, and the right end two from top
		// to bottom.
		const bool below = leads[end], above = leads[end + 2];
		if (!below && !above)
			close(rows, end == 1, 2, 0, height);
		else if (!below)
			close(rows, end == 1, 1, belowLedges, height);
		else if (!above)
			close(rows, end == 1, 1, 0, belowLedges);
	}
	return rows;
}

std::vector<MapRow> withRoads()
{
	constexpr struct {
		int tileSet, background;
	} looks[] = {{1, 0}, {1, 1}, {2, 4}, {4, 3}, {3, 8}};
	// The map rows hold views of these texts. A deque leaves its elements where they are as it
	// grows, and being static it outlives the rows.
	static std::deque<std::string> grounds;
	std::vector<MapRow> all(std::begin(maps), std::end(maps));
	const auto shared = std::ranges::find(all, sharedGround, &MapRow::id);
	// Taken before the shared map gets its closed ground, so that roads start from the open one
	// and their upper exits aren't blocked already. The map must be in the table.
	const std::string_view ground = shared->ground;
	shared->ground = grounds.emplace_back(closed(ground, {true, true, false, false}));
	for (const RoadRow& road : roads) {
		// The order of looks is that of the enum Look: Shore is 3 and gets tile set 4 with
		// background 3.
		const auto [tileSet, background] = looks[road.look];
		bool leads[4];
		// A gate has rock at both ends, even if it has exits, as these aren't walked through.
		for (int exit = 0; exit < 4; ++exit)
			leads[exit] = !isGate(road) && road.exits[exit] != 0;
		all.push_back({road.id, road.name, road.like == sharedGround ? Field : Village, tileSet, background,
					   2, false, grounds.emplace_back(closed(ground, leads))});
	}
	return all;
}

/** Lower left, lower right, upper left, upper right. A gate is left by talking. */
std::vector<ExitRow> exitsWithRoads()
{
	std::vector<ExitRow> all(std::begin(exits), std::end(exits));
	// Odd exits are at the right and the first two start below the ledges: exit 1 gives right and
	// row 13, exit 2 left and row 0. The loop ends at the first 0.
	for (const RoadRow& road : roads)
		for (int exit = 0; exit < 4 && road.exits[exit] != 0 && !isGate(road); ++exit)
			all.push_back({road.id, road.exits[exit], exit % 2 == 1, exit < 2 ? int{belowLedges} : 0});
	return all;
}

std::vector<PlaceRow> placesWithRoads()
{
	std::vector<PlaceRow> all(std::begin(places), std::end(places));
	// Copies come from the fixed table, not from the list that grows here. A road that is like
	// itself is passed over, else its entries would be there twice.
	for (const RoadRow& road : roads)
		for (PlaceRow place : places)
			if (place.map == road.like && road.id != road.like) {
				place.map = road.id;
				all.push_back(place);
			}
	return all;
}

} // namespace

std::span<const ItemRow> itemRows() { return items; }
std::span<const OptionRow> optionRows() { return options; }
std::span<const ClassRow> classRows() { return classes; }
std::span<const SkillRow> skillRows() { return skills; }
std::span<const StrikeRow> strikeRows() { return strikes; }
std::span<const EffectSetRow> effectSetRows() { return effectSets; }
std::span<const EffectRow> effectRows() { return effects; }
std::span<const StateRow> stateRows() { return states; }
std::span<const PartRow> partRows() { return parts; }
std::span<const MonsterRow> monsterRows() { return monsters; }
std::span<const TemperRow> temperRows() { return tempers; }
std::span<const ResidentRow> fighterRows() { return fighters; }
std::span<const NpcRow> npcRows() { return npcs; }
std::span<const MenuRow> menuRows() { return menus; }
std::span<const QuestionRow> questionRows() { return questions; }
std::span<const ShopRow> shopRows() { return shops; }
std::span<const CaveRow> caveRows() { return caves; }
// These keep the shared map's ground as written; worldMaps() has it with the upper ends closed.
std::span<const MapRow> mapRows() { return maps; }
std::span<const MapRow> worldMaps()
{
	static const auto all = withRoads();
	return all;
}
std::span<const ExitRow> exitRows()
{
	static const auto all = exitsWithRoads();
	return all;
}
std::span<const PlaceRow> placeRows()
{
	static const auto all = placesWithRoads();
	return all;
}
std::span<const QuestRow> questRows() { return quests; }
std::span<const QuestStepRow> questStepRows() { return questSteps; }
std::span<const ResidentRow> residentRows() { return residents; }
std::span<const StandRow> standRows() { return stands; }
std::span<const std::string_view> sayings() { return said; }

// "A>B>C" gives A, B and C, and a caption without ">" gives itself. The parts are views, so the
// caption's text must outlive them.
std::vector<std::string_view> textsOf(std::string_view caption)
{
	std::vector<std::string_view> texts;
	for (std::size_t end; (end = caption.find('>')) != std::string_view::npos; caption.remove_prefix(end + 1))
		texts.push_back(caption.substr(0, end));
	texts.push_back(caption);
	return texts;
}

// What it takes to leave this level: 100 at level 0, 160 at level 1, 340 at level 2.
std::int64_t experienceOfLevel(int level) { return 100 + 60ll * level * level; }

int levelOf(std::int64_t experience)
{
	int level = 0;
	// Pays for one level after another: 300 less 100 and 160 leaves 40, short of 340, so the level
	// is 2. Whatever lies beyond the highest level changes nothing.
	while (level < highestLevel && experience >= experienceOfLevel(level))
		experience -= experienceOfLevel(level++);
	return level;
}

} // namespace practice

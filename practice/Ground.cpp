/*
 * Turns the letters of a map into tile numbers for the client and answers where one stands or
 * swims. The constructor splits the text into rows, then gives each letter its edge or wall shape
 * and looks up its tile. The questions go to the unshaped letters in rows_, so edges count as
 * plain ground there. rows_ only holds views, so the map's text must outlive the Ground.
 */
#include "practice/Ground.h"

#include <algorithm>

namespace practice {

namespace {

/** Tile numbers by letter, for tile sets 1 to 4. Where there are variants, the place picks one. The map
 * drawings don't use the brackets: edges and walls find their places by themselves. */
struct TileRow {
	char letter;
	std::uint8_t sets[4][3];
};

constexpr TileRow tileTable[] = {
	{'=', {{2, 3, 4}, {3, 4, 5}, {1, 2, 3}, {1, 2, 3}}},
	{'[', {{37, 37, 37}, {37, 37, 37}, {6, 6, 6}, {9, 9, 9}}},
	{']', {{36, 36, 36}, {36, 36, 36}, {7, 7, 7}, {10, 10, 10}}},
	{'#', {{22, 20, 21}, {22, 20, 21}, {12, 9, 10}, {7, 8, 18}}},
	{'o', {{22, 20, 21}, {22, 20, 21}, {12, 9, 10}, {7, 8, 18}}},
	{'v', {{22, 22, 22}, {22, 22, 22}, {8, 8, 8}, {7, 7, 7}}},
	{'{', {{38, 38, 38}, {38, 38, 38}, {15, 15, 15}, {11, 11, 11}}},
	{'}', {{39, 39, 39}, {39, 39, 39}, {16, 16, 16}, {12, 12, 12}}},
	{'-', {{1, 1, 1}, {2, 2, 2}, {11, 11, 11}, {43, 44, 45}}},
	{'b', {{7, 7, 7}, {7, 7, 7}, {17, 17, 17}, {13, 14, 13}}},
	{'~', {{19, 19, 19}, {19, 19, 19}, {25, 25, 25}, {76, 77, 76}}},
	{'w', {{35, 35, 35}, {35, 35, 35}, {34, 34, 34}, {78, 78, 78}}},
	{'T', {{18, 18, 18}, {18, 18, 18}, {24, 24, 24}, {0, 0, 0}}},
	{'|', {{17, 17, 17}, {17, 17, 17}, {23, 23, 23}, {0, 0, 0}}},
	{'f', {{32, 33, 34}, {32, 33, 34}, {26, 33, 26}, {30, 31, 32}}},
};

constexpr std::string_view floors = "=-b", solid = "=#ov";

bool isOneOf(std::string_view letters, char letter) { return letters.find(letter) != std::string_view::npos; }

/** Where ground ends at the open it gets an edge, and below that a wall, which stops whoever walks against
 * it. */
char shaped(const std::vector<std::string_view>& rows, std::size_t row, std::size_t column)
{
	const std::string_view line = rows[row];
	const char letter = line[column];
	if (letter != '=' && letter != '#')
		return letter;
	// At column 0 the index column - 1 wraps to a huge number and fails the size test, so the
	// border of the map does not count as open. A '=' beside another floor, such as '-', gets no
	// edge either, while '#' beside it does become a wall.
	const auto isOpen = [&](std::size_t beside) {
		return beside < line.size() && !isOneOf(solid, line[beside]) &&
			   !(letter == '=' && isOneOf(floors, line[beside]));
	};
	if (isOpen(column - 1))
		return letter == '=' ? '[' : '{';
	if (isOpen(column + 1))
		return letter == '=' ? ']' : '}';
	return letter;
}

// The variant depends on the place alone, so a map looks the same each time. For '#' in tile set 1
// at column 4, row 3: 28 / 3 + 15 / 2 = 9 + 7 = 16, and 16 % 3 = 1 picks tile 20. Unknown letters
// give 0.
std::uint8_t tileOf(char letter, int tileSet, std::size_t column, std::size_t row)
{
	const auto found = std::ranges::find(tileTable, letter, &TileRow::letter);
	return found == std::end(tileTable) ? 0 : found->sets[tileSet - 1][(column * 7 / 3 + row * 5 / 2) % 3];
}

} // namespace

Ground::Ground(const MapRow& map)
{
	for (std::string_view text = map.ground; !text.empty();) {
		const std::string_view line = text.substr(0, text.find('\n'));
		// The extra 1 skips the line break; min() covers a last line that has none.
		text.remove_prefix(std::min(text.size(), line.size() + 1));
		if (!line.empty())
			rows_.push_back(line);
	}
	for (std::size_t row = 0; row < rows_.size(); ++row)
		for (std::size_t column = 0; column < rows_[row].size(); ++column)
			tileNumbers_.push_back(tileOf(shaped(rows_, row, column), map.tileSet, column, row));
}

int Ground::floorBelow(int x, int y) const
{
	// columns() measures the first row, so no other row may be shorter. A point outside the map is
	// moved to the nearest column.
	const auto column = static_cast<std::size_t>(std::clamp(x / cell, 0, columns() - 1));
	for (int row = std::max(0, y / cell); row < height(); ++row)
		if (isOneOf(floors, rows_[static_cast<std::size_t>(row)][column]))
			return row * cell;
	return height() * cell;
}

bool Ground::isWater(int x, int feet) const
{
	// The test point is half a cell above the feet. With feet at 96, on top of row 4, it is 84 and
	// falls into row 3, the cell in which the body stands.
	const int column = x / cell, row = (feet - cell / 2) / cell;
	return column >= 0 && column < columns() && row >= 0 && row < height() &&
		   isOneOf("~w", rows_[static_cast<std::size_t>(row)][static_cast<std::size_t>(column)]);
}

} // namespace practice

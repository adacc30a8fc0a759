#include "practice/Ground.h"

#include <algorithm>

namespace practice {

namespace {

/** Tile numbers by letter, for tile sets 1 to 3. Where there are variants, the column picks one. */
struct TileRow {
	char letter;
	std::uint8_t sets[3][3];
};

constexpr TileRow tileTable[] = {
	{'=', {{2, 3, 4}, {3, 4, 5}, {1, 2, 3}}},          {'[', {{37, 37, 37}, {37, 37, 37}, {6, 6, 6}}},
	{']', {{36, 36, 36}, {36, 36, 36}, {7, 7, 7}}},    {'#', {{22, 22, 22}, {22, 22, 22}, {12, 12, 12}}},
	{'o', {{22, 22, 22}, {22, 22, 22}, {12, 12, 12}}}, {'{', {{38, 38, 38}, {38, 38, 38}, {15, 15, 15}}},
	{'}', {{39, 39, 39}, {39, 39, 39}, {16, 16, 16}}}, {'-', {{1, 1, 1}, {2, 2, 2}, {11, 11, 11}}},
	{'b', {{7, 7, 7}, {7, 7, 7}, {17, 17, 17}}},       {'~', {{19, 19, 19}, {19, 19, 19}, {25, 25, 25}}},
	{'w', {{35, 35, 35}, {35, 35, 35}, {34, 34, 34}}}, {'T', {{18, 18, 18}, {18, 18, 18}, {24, 24, 24}}},
	{'|', {{17, 17, 17}, {17, 17, 17}, {23, 23, 23}}}, {'f', {{32, 33, 34}, {32, 33, 34}, {26, 26, 26}}},
};

std::uint8_t tileOf(char letter, int tileSet, std::size_t column)
{
	const auto row = std::ranges::find(tileTable, letter, &TileRow::letter);
	return row == std::end(tileTable) ? 0 : row->sets[tileSet - 1][column * 7 / 3 % 3];
}

bool isFloor(char letter) { return std::string_view("=[]-b").find(letter) != std::string_view::npos; }

} // namespace

Ground::Ground(const MapRow& map)
{
	for (std::string_view text = map.ground; !text.empty();) {
		const std::string_view line = text.substr(0, text.find('\n'));
		text.remove_prefix(std::min(text.size(), line.size() + 1));
		if (!line.empty())
			rows.push_back(line);
	}
	for (const std::string_view row : rows)
		for (std::size_t column = 0; column < row.size(); ++column)
			tileNumbers.push_back(tileOf(row[column], map.tileSet, column));
}

int Ground::floorBelow(int x, int y) const
{
	const auto column = static_cast<std::size_t>(std::clamp(x / cell, 0, columns() - 1));
	for (int row = std::max(0, y / cell); row < height(); ++row)
		if (isFloor(rows[static_cast<std::size_t>(row)][column]))
			return row * cell;
	return height() * cell;
}

} // namespace practice

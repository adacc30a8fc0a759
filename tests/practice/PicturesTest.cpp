/*
 * Checks that the picture files beside the test program exist and, where a size is known, have it
 * at both zooms. One test takes the numbers from the written list of pictures, the other derives
 * them from the world's tables; both read sizes through sizeOf(), which looks only at the head of
 * a file.
 */
#include "practice/Tables.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <regex>

/** Whatever the world's tables name has been drawn, at both sizes. */
namespace {

const std::filesystem::path drawn = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "world";

/** Width and height out of the head of a PNG file; 0 when there is none. */
std::pair<int, int> sizeOf(const std::filesystem::path& file)
{
	// Zeroed first, so a missing file gives 0 by 0. PNG keeps width and height as four big-endian
	// bytes from 16 and 20; the lower two of each are read, so bytes 1 and 44 make 300.
	unsigned char head[24] = {};
	std::ifstream(file, std::ios::binary).read(reinterpret_cast<char*>(head), sizeof head);
	return {head[18] * 256 + head[19], head[22] * 256 + head[23]};
}

void expectIcon(int id, std::pair<int, int> size = {})
{
	for (const int zoom : {1, 2}) {
		const auto file = drawn / "icon" / ("x" + std::to_string(zoom)) / (std::to_string(id) + ".png");
		const auto [width, height] = sizeOf(file);
		EXPECT_GT(width, 0) << file;
		// Without a size only the file's presence counts. A size is that of x1: 24 by 24 must be
		// 48 by 48 in x2.
		if (size.first > 0) {
			EXPECT_EQ(std::pair(width, height), std::pair(size.first * zoom, size.second * zoom)) << file;
		}
	}
}

using Matches = std::sregex_iterator;

/** A row of a table: every cell that holds nothing but picture numbers, and the size that stands beside them.
 */
int expectRow(const std::string& row)
{
	// A cell "154 to 157, 160" yields five pictures. The size cell is passed over as a number cell
	// because of its sign between the figures.
	static const std::regex cell("[^|]+"), numbers("[0-9,; to]+"), range("([0-9]+)(?: to ([0-9]+))?"),
		size("([0-9]+) × ([0-9]+)");
	constexpr int firstPicture = 154; // smaller numbers are poses, sets or tiles
	int found = 0;
	std::smatch sized;
	std::pair<int, int> expected;
	if (std::regex_search(row, sized, size))
		expected = {std::stoi(sized[1]), std::stoi(sized[2])};
	for (Matches at(row.begin(), row.end(), cell), end; at != end; ++at) {
		const std::string text = at->str();
		if (!std::regex_match(text, numbers))
			continue;
		for (Matches part(text.begin(), text.end(), range); part != end; ++part) {
			const int from = std::stoi((*part)[1]), to = (*part)[2].matched ? std::stoi((*part)[2]) : from;
			// A range that starts below the first picture is skipped as a whole.
			for (int id = from; id <= to && from >= firstPicture; ++id, ++found)
				expectIcon(id, expected);
		}
	}
	return found;
}

} // namespace

TEST(Pictures, AreDrawnForEveryRowOfTheirList)
{
	std::ifstream list(std::filesystem::path(__FILE__).parent_path() / "../../practice/data/PICTURES.md");
	int found = 0;
	for (std::string row; std::getline(list, row);)
		if (row.starts_with('|'))
			found += expectRow(row);
	// Catches a list that could not be opened, which would otherwise pass with no rows read.
	EXPECT_GT(found, 400);
}

TEST(Pictures, AreDrawnForAllThatTheWorldKnows)
{
	for (const auto& item : practice::itemRows())
		expectIcon(item.icon, {24, 24});
	for (const auto& skill : practice::skillRows())
		expectIcon(skill.icon, {24, 24});
	for (const auto& state : practice::stateRows())
		expectIcon(state.icon, {12, 12});
	for (const auto& strike : practice::strikeRows())
		for (int turn = 0; strike.arrow > 0 && turn < 3; ++turn)
			expectIcon(6800 + (strike.arrow - 1) * 3 + turn, {20, 20});
	for (const auto& set : practice::effectSetRows())
		for (int frame = 0; frame < set.frames; ++frame)
			expectIcon(6000 + set.id * 10 + frame);
	for (const auto& monster : practice::monsterRows())
		for (const char* zoom : {"x1", "x2"})
			for (int picture = 0; picture < (monster.boss ? 1 : 4); ++picture) {
				const std::string name = std::to_string(monster.id) + "-" + std::to_string(picture) + ".png";
				EXPECT_GT(sizeOf(drawn / "monster" / zoom / name).first, 0) << zoom << "/" << name;
			}
}

/*
 * Looks up which picture a kind of monster shows. Moving pictures come from digit strings indexed
 * by the game tick, so all monsters of a kind run in step and nothing is stored for each of them.
 * Fixed poses come from a table, where usual leaves the choice to the caller and running sends it
 * on to attack().
 */
#include "world/MobFrames.h"

#include <algorithm>
#include <iterator>
#include <span>
#include <string_view>

namespace vestarn::MobFrames {

namespace {

/** One digit for each step, over and over. */
struct Sequence {
	// Both ends belong to the range.
	int firstTemplate, lastTemplate;
	// One character is one picture, so a sequence can only name pictures 0 to 9.
	std::string_view frames;
};

// Repeated digits slow a sequence down: "012" changes at each tick, "001122" at every second one.
// The ranges do not overlap, so their order does not matter.
constexpr Sequence walking[] = {
	{168, 168, "3456"}, {169, 169, "0"},      {170, 170, "22223333"},   {171, 172, "01"},
	{173, 173, "345"},  {174, 174, "0"},      {175, 175, "334455"},     {176, 176, "0"},
	{177, 177, "345"},  {178, 178, "01234"},  {179, 179, "345"},        {180, 180, "456"},
	{181, 181, "0"},    {182, 183, "01"},     {184, 184, "334455"},     {185, 186, "012"},
	{187, 187, "5678"}, {188, 190, "012"},    {191, 191, "3456"},       {192, 192, "012"},
	{193, 193, "0123"}, {194, 197, "012"},    {198, 201, "0"},          {202, 202, "012"},
	{203, 204, "0"},    {205, 205, "001122"}, {206, 206, "0011223344"}, {207, 218, "00112233"},
	{219, 220, "01"},
};
constexpr Sequence appearing[] = {{168, 218, "00112233"}};
// The strings that count down end in 1, the picture at which a hiding monster becomes inactive.
constexpr Sequence disappearing[] = {
	{168, 168, "54321"}, {175, 177, "54321"}, {179, 179, "54321"}, {213, 222, "00112233"}};

// The callers come here only for kinds whose pose is running.
constexpr Sequence attacking[] = {{168, 168, "12345"}, {174, 174, "56789"}, {175, 175, "02345"},
								  {176, 176, "23456"}, {177, 177, "12345"}, {178, 178, "56780"},
								  {179, 179, "02345"}};

/** A kind without a sequence shows its first picture. */
int frameOf(std::span<const Sequence> sequences, int templateId, int gameTick)
{
	// At tick 13 the string "3456" gives 13 % 4 = 1, the digit 4, so picture 4. The first range
	// that holds the id wins.
	for (const Sequence& each : sequences)
		if (templateId >= each.firstTemplate && templateId <= each.lastTemplate)
			return each.frames[static_cast<std::size_t>(gameTick) % each.frames.size()] - '0';
	return 0;
}

// clang-format off
constexpr Poses table[] = {
	// kind  stand begin  strike   near     hurt    dead
	{168,    6,    6,     running, 6,       7,      7},
	{169,    0,    2,     usual,   usual,   3,      usual},
	{170,    0,    4,     usual,   usual,   3,      3},
	{171,    0,    2,     usual,   usual,   3,      usual},
	{172,    0,    2,     usual,   usual,   3,      usual},
	{173,    1,    0,     3,       3,       6,      6},
	{174,    4,    running, running, running, 10,   10},
	{175,    1,    7,     7,       7,       8,      8},
	{176,    1,    6,     6,       6,       7,      7},
	{177,    1,    6,     6,       6,       7,      7},
	{178,    0,    0,     usual,   usual,   4,      4},
	{179,    1,    6,     6,       6,       7,      7},
	{180,    1,    0,     3,       3,       7,      7},
	{181,    1,    3,     3,       3,       4,      4},
	{182,    0,    2,     usual,   usual,   3,      usual},
	{183,    1,    4,     3,       3,       5,      4},
	{184,    1,    0,     3,       3,       6,      6},
	{185,    1,    3,     usual,   usual,   4,      4},
	{186,    0,    0,     usual,   usual,   usual,  3},
	{187,    0,    running, running, running, usual, 9},
	{188,    0,    3,     3,       usual,   usual,  4},
	{189,    0,    0,     usual,   usual,   usual,  3},
	{190,    0,    0,     usual,   usual,   usual,  3},
	{191,    0,    0,     usual,   usual,   usual,  7},
	{192,    0,    3,     3,       usual,   usual,  4},
	{193,    0,    4,     4,       usual,   usual,  5},
	{194,    0,    3,     3,       usual,   usual,  4},
	{195,    0,    0,     usual,   usual,   usual,  3},
	{196,    0,    0,     usual,   usual,   usual,  3},
	{197,    0,    0,     usual,   usual,   usual,  3},
	{202,    0,    0,     3,       3,       4,      usual},
	{209,    1,    0,     6,       usual,   3,      6},
	{210,    1,    0,     6,       usual,   3,      6},
};
// clang-format on
constexpr Poses others{0, 0, 0, usual, usual, usual, usual};

} // namespace

const Poses& poses(int templateId)
{
	// A plain search by id. What is returned refers to constant tables, so callers may keep the
	// reference. Ids without a row share one entry that stands in picture 0 and leaves the rest at
	// usual.
	const auto found = std::ranges::find(table, templateId, &Poses::templateId);
	return found == std::end(table) ? others : *found;
}

int walk(int templateId, int gameTick) { return frameOf(walking, templateId, gameTick); }
int appear(int templateId, int gameTick) { return frameOf(appearing, templateId, gameTick); }
// For kind 168 at tick 14 this is 14 % 5 = 4, the last digit, and so picture 1.
int disappear(int templateId, int gameTick) { return frameOf(disappearing, templateId, gameTick); }
// For kind 174 at tick 7 this is 7 % 5 = 2, and so picture 7.
int attack(int templateId, int gameTick) { return frameOf(attacking, templateId, gameTick); }

} // namespace vestarn::MobFrames

/*
 * Reads a glory task from a text of the server. The first line that has a known deed in front of a
 * count makes the order; the equipment is then looked for in the whole text. Words are compared in
 * lower case, but the equipment is cut from the text as it was written.
 */
#include "autoplay/managers/GloryTask.h"

#include <algorithm>
#include <sstream>
#include <string_view>

#include "core/Numbers.h"

namespace vestarn {

namespace {

/** The first that is found holds. */
constexpr struct {
	// Must be in lower case, as `kindIn` looks for them in a lower-case copy.
	std::string_view words;
	GloryTask::Kind kind;
} table[] = {
	{"tinh anh", GloryTask::elites},  {"thủ lĩnh", GloryTask::leaders}, {"thu linh", GloryTask::leaders},
	{"lôi đài", GloryTask::arena},    {"loi dai", GloryTask::arena},    {"cừu sát", GloryTask::players},
	{"cuu sat", GloryTask::players},  {"yên từ quái", GloryTask::yen},  {"yen tu quai", GloryTask::yen},
	{"nâng cấp", GloryTask::upgrade}, {"nang cap", GloryTask::upgrade},
};

constexpr std::string_view digits = "0123456789";

std::optional<GloryTask::Kind> kindIn(const std::string& deed)
{
	const std::string lower = lowerCase(deed);
	for (const auto& [words, kind] : table)
		if (lower.find(words) != std::string::npos)
			return kind;
	return std::nullopt;
}

/** A deed with its count right behind it, such as "Hạ quái Tinh Anh 3/10". */
std::optional<GloryTask> countedIn(const std::string& line)
{
	// The last slash counts, so the deed itself may contain one. At 0 there is no count in front,
	// and slash - 1 would wrap round.
	const std::size_t slash = line.rfind('/');
	if (slash == std::string::npos || slash == 0)
		return std::nullopt;
	// Goes over the digits on both sides of the slash: with 3/10, `first` is the place of the 3
	// and `end` is the one behind the 0. What stands before `first` is searched for the deed.
	const std::size_t before = line.find_last_not_of(digits, slash - 1);
	const std::size_t first = before == std::string::npos ? 0 : before + 1;
	const std::size_t end = std::min(line.find_first_not_of(digits, slash + 1), line.size());
	const auto kind = kindIn(line.substr(0, first));
	const auto done = numberIn(line.substr(first, slash - first));
	const auto goal = numberIn(line.substr(slash + 1, end - slash - 1));
	return kind && done && goal ? std::optional(GloryTask{*kind, {*done, *goal}, ""}) : std::nullopt;
}

std::string equipmentIn(const std::string& text)
{
	constexpr std::string_view marker = "- sử dụng ";
	const std::string lower = lowerCase(text);
	const std::size_t found = lower.find(marker);
	if (found == std::string::npos)
		return "";
	// A letter may take another number of bytes in lower case.
	const std::string rest = lettersOf(text, letterCount(lower.substr(0, found + marker.size())));
	// Without a line break, `find_first_of` gives npos and the whole rest is kept.
	return trim(rest.substr(0, rest.find_first_of("\r\n")));
}

} // namespace

std::optional<GloryTask> GloryTask::toldIn(const std::string& text)
{
	std::istringstream lines(text);
	// Lines without a deed and a count are passed over, so an introduction does no harm.
	for (std::string line; std::getline(lines, line);)
		if (auto order = countedIn(line)) {
			order->equipment = equipmentIn(text);
			return order;
		}
	return std::nullopt;
}

} // namespace vestarn

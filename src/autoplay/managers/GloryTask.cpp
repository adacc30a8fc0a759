#include "autoplay/managers/GloryTask.h"

#include <algorithm>
#include <string_view>

#include "core/Numbers.h"

namespace vestarn {

namespace {

/** The first that is found holds. */
constexpr struct {
	std::string_view words;
	GloryTask::Kind kind;
} table[] = {
	{"tinh anh", GloryTask::elites},  {"thủ lĩnh", GloryTask::leaders}, {"thu linh", GloryTask::leaders},
	{"lôi đài", GloryTask::arena},    {"loi dai", GloryTask::arena},    {"cừu sát", GloryTask::players},
	{"cuu sat", GloryTask::players},  {"yên từ quái", GloryTask::yen},  {"yen tu quai", GloryTask::yen},
	{"nâng cấp", GloryTask::upgrade}, {"nang cap", GloryTask::upgrade},
};

constexpr std::string_view digits = "0123456789";

} // namespace

std::optional<GloryTask::Kind> GloryTask::kindIn(const std::string& text)
{
	const std::string lower = lowerCase(text);
	for (const auto& [words, kind] : table)
		if (lower.find(words) != std::string::npos)
			return kind;
	return std::nullopt;
}

std::optional<GloryTask::Progress> GloryTask::progressIn(const std::string& text)
{
	const std::size_t slash = text.find('/');
	if (slash == std::string::npos || slash == 0)
		return std::nullopt;
	const std::size_t before = text.find_last_not_of(digits, slash - 1);
	const std::size_t first = before == std::string::npos ? 0 : before + 1;
	const std::size_t end = std::min(text.find_first_not_of(digits, slash + 1), text.size());
	const auto done = numberIn(text.substr(first, slash - first));
	const auto goal = numberIn(text.substr(slash + 1, end - slash - 1));
	return done && goal ? std::optional(Progress{*done, *goal}) : std::nullopt;
}

std::string GloryTask::equipmentIn(const std::string& text)
{
	constexpr std::string_view marker = "- sử dụng ";
	const std::string lower = lowerCase(text);
	const std::size_t found = lower.find(marker);
	if (found == std::string::npos)
		return "";
	// A letter may take another number of bytes in lower case.
	const std::string rest = lettersOf(text, letterCount(lower.substr(0, found + marker.size())));
	return trim(rest.substr(0, rest.find_first_of("\r\n")));
}

} // namespace vestarn

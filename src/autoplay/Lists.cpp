/*
 * Typed lists are cut up by one shared loop, and each caller decides what to do with a part.
 * Numbers that joinNumbers writes can be read back by parseNumbers, as the comma is among its
 * separators.
 */
#include "autoplay/Lists.h"

#include <algorithm>

#include "core/Numbers.h"
#include "core/Text.h"

namespace vestarn {

namespace {

template <class Take>
void eachPart(std::string_view list, std::string_view separators, Take take)
{
	while (!list.empty()) {
		const std::size_t end = std::min(list.find_first_of(separators), list.size());
		take(list.substr(0, end));
		// Without a further separator, end is the whole length, and the limit keeps the cut inside
		// the text. "5,,7" gives "5", an empty part and "7".
		list.remove_prefix(std::min(end + 1, list.size()));
	}
}

} // namespace

std::vector<int> parseNumbers(std::string_view list)
{
	std::vector<int> numbers;
	eachPart(list, ",; \t", [&](std::string_view part) {
		if (const auto number = numberIn(part))
			numbers.push_back(*number);
	});
	return numbers;
}

bool containsNumber(std::string_view list, int number)
{
	return std::ranges::count(parseNumbers(list), number) > 0;
}

std::string joinNumbers(const std::vector<int>& numbers)
{
	std::string list;
	for (const int number : numbers)
		list += text(list.empty() ? "" : ",", number);
	return list;
}

bool containsName(std::string_view list, std::string_view name)
{
	// An empty name is never found, not even in a list with empty parts such as "a,,b".
	const std::string wanted = lowerCase(trim(name));
	bool isThere = false;
	eachPart(list, ",",
			 [&](std::string_view part) { isThere |= !wanted.empty() && lowerCase(trim(part)) == wanted; });
	return isThere;
}

} // namespace vestarn

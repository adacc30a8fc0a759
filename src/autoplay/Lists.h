#pragma once

#include <string>
#include <string_view>
#include <vector>

/** Lists that the player types: numbers with ",", ";" or blanks between them, names with ",". */
namespace vestarn {

/** What is no number is left out. */
std::vector<int> ParseNumbers(std::string_view list);
bool ContainsNumber(std::string_view list, int number);
std::string JoinNumbers(const std::vector<int>& numbers);

/** Upper and lower case are the same. */
bool ContainsName(std::string_view list, std::string_view name);

} // namespace vestarn

#pragma once

#include <string>
#include <string_view>
#include <vector>

/** Lists that the player types: numbers with ",", ";" or blanks between them, names with ",". */
namespace vestarn {

/** What is no number is left out. */
std::vector<int> parseNumbers(std::string_view list);
bool containsNumber(std::string_view list, int number);
std::string joinNumbers(const std::vector<int>& numbers);

/** Upper and lower case are the same. */
bool containsName(std::string_view list, std::string_view name);

} // namespace vestarn

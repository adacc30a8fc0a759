#pragma once

#include <string_view>

namespace vestarn {

/** Calls `take` for each number of a list such as "1-7 36 37". */
constexpr void eachNumber(std::string_view list, auto take)
{
	int first = -1, number = 0;
	for (std::size_t i = 0; i <= list.size(); i++) {
		const char letter = i < list.size() ? list[i] : ' ';
		if (letter >= '0' && letter <= '9') {
			number = number * 10 + (letter - '0');
		} else {
			if (letter == '-') {
				first = number;
			} else {
				for (int each = first < 0 ? number : first; each <= number; each++)
					take(each);
				first = -1;
			}
			number = 0;
		}
	}
}

} // namespace vestarn

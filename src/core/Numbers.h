#pragma once

#include <algorithm>
#include <charconv>
#include <cmath>
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <limits>
#include <optional>
#include <string_view>
#include <type_traits>

#include "core/Errors.h"
#include "core/Text.h"

namespace vestarn {

/** A number in decimal, blanks around it allowed; throws BadNumber on anything else and on overflow. */
template <std::integral T = std::int32_t>
T parseNumber(std::string_view written)
{
	const std::string digits = trim(written);
	const char* first = digits.data() + (digits.starts_with('+') ? 1 : 0);
	const char* last = digits.data() + digits.size();
	T value{};
	const auto [end, error] = std::from_chars(first, last, value);
	if (error != std::errc{} || end != last || (first != digits.data() && digits.starts_with("+-")))
		throw BadNumber(text("not a number of its kind: ", digits));
	return value;
}

/** None when it is no number. Says nothing of the text: it may be a secret. */
template <std::integral T = std::int32_t>
std::optional<T> numberIn(std::string_view written)
{
	try {
		return parseNumber<T>(written);
	} catch (const BadNumber&) {
		return std::nullopt;
	}
}

/** Division whose divisor is data. Cuts toward zero. */
template <std::integral T>
T divided(T value, std::type_identity_t<T> by)
{
	if (by == 0) [[unlikely]]
		throw DivisionByZero();
	if constexpr (std::signed_integral<T>)
		if (by == -1)
			return static_cast<T>(0 - value); // the smallest number has no positive twin
	return static_cast<T>(value / by);
}

template <std::integral T>
T remainder(T value, std::type_identity_t<T> by)
{
	if (by == 0) [[unlikely]]
		throw DivisionByZero();
	if constexpr (std::signed_integral<T>)
		if (by == -1)
			return 0;
	return static_cast<T>(value % by);
}

/** A real number cut to a whole one; throws when there is no such number. */
template <std::integral T = std::int32_t>
T cut(double value)
{
	const double whole = std::trunc(value);
	const double tooMuch = 2.0 * (std::numeric_limits<T>::max() / 2 + 1); // exact, unlike the greatest number
	if (!(whole >= static_cast<double>(std::numeric_limits<T>::min()) && whole < tooMuch))
		throw BadNumber("real number outside the whole ones");
	return static_cast<T>(whole);
}

constexpr bool isOneOf(int number, std::initializer_list<int> list)
{
	return std::ranges::find(list, number) != list.end();
}

} // namespace vestarn

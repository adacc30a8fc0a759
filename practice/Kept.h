#pragma once

#include <algorithm>
#include <charconv>
#include <concepts>
#include <iomanip>
#include <sstream>
#include <string>

namespace practice {

/** What is remembered, as one line of the accounts' file. A struct names its fields once, in each(), and they
 * are written or read in that order. What is damaged, or was not there yet when the line was written, stays
 * as new. */
class Kept {
public:
	Kept() = default;
	explicit Kept(const std::string& line) : line_(line), reads_(true) {}

	std::string line() const { return line_.str(); }

	template <typename... Fields>
	void operator()(Fields&... fields)
	{
		(field(fields), ...);
	}

private:
	template <std::integral Number>
	void field(Number& number)
	{
		if (!reads_) {
			line_ << static_cast<std::int64_t>(number) << ' ';
			return;
		}
		std::string word;
		std::int64_t value = 0;
		if (line_ >> word && std::from_chars(word.data(), word.data() + word.size(), value).ec == std::errc())
			number = static_cast<Number>(value);
	}

	void field(std::string& text)
	{
		constexpr char end = '\n', inside = '\v'; // a line of the file stays one
		std::string value = text;
		std::ranges::replace(value, end, inside);
		if (!reads_)
			line_ << std::quoted(value) << ' ';
		else if (line_ >> std::quoted(value)) {
			std::ranges::replace(value, inside, end);
			text = value;
		}
	}

	/** A line of its own, in quotes: it may grow, or be damaged, and what follows it is still found. */
	template <typename Struct>
	requires requires(Struct& value, Kept& kept) { value.each(kept); }
	void field(Struct& value)
	{
		Kept written;
		if (!reads_)
			value.each(written);
		std::string text = written.line();
		field(text);
		if (!reads_ || !line_)
			return;
		Kept inner(text);
		value.each(inner);
	}

	template <typename Value, std::size_t count>
	void field(Value (&values)[count])
	{
		for (Value& value : values)
			field(value);
	}

	template <typename First, typename Second>
	void field(std::pair<First, Second>& pair)
	{
		(*this)(pair.first, pair.second);
	}

	template <typename List>
	requires requires(List& list) { list.size(); }
	void field(List& list)
	{
		if constexpr (requires { list.insert(list.end(), *list.begin()); }) {
			std::size_t left = list.size();
			field(left);
			if (!reads_) {
				for (const auto& each : list) {
					decltype(valueOf(list)) value = each;
					(*this)(value);
				}
				return;
			}
			if (!line_)
				return;
			for (list.clear(); left > 0 && line_; --left) {
				auto value = valueOf(list);
				(*this)(value);
				if (line_)
					list.insert(list.end(), std::move(value));
			}
		} else {
			for (auto& value : list)
				(*this)(value);
		}
	}

	template <typename Map>
	requires requires { typename Map::mapped_type; }
	static std::pair<typename Map::key_type, typename Map::mapped_type> valueOf(const Map&) { return {}; }
	template <typename List>
	static typename List::value_type valueOf(const List&)
	{
		return {};
	}

	std::stringstream line_;
	bool reads_ = false;
};

} // namespace practice

#pragma once

#include <cstdint>
#include <optional>
#include <sstream>
#include <string>
#include <string_view>

namespace vestarn {

/** A text that may be missing, which is not the same as empty. */
using MaybeText = std::optional<std::string>;

/** A number of one byte shows as a number, not as the letter of that code. */
template <class Part>
auto printable(const Part& part) -> const Part&
{
	return part;
}
inline int printable(std::int8_t number) { return number; }
inline int printable(std::uint8_t number) { return number; }

/** The arguments written one after the other: `text("HP ", hp, "/", maxHp)`. */
template <class... Parts>
std::string text(const Parts&... parts)
{
	std::ostringstream out;
	(out << ... << printable(parts));
	return std::move(out).str();
}

/**
 * The letters of a text, each with its bytes. Limits, carets and wrapping count letters, only the wire counts
 * bytes. Damaged bytes come out as one replacement letter each.
 */
class Letters {
public:
	struct Letter {
		char32_t code;
		std::string_view bytes;
	};

	class Iterator {
	public:
		Iterator(const char* at, const char* end) : at_(at), end_(end) { read(); }
		const Letter& operator*() const { return letter_; }
		const Letter* operator->() const { return &letter_; }
		Iterator& operator++()
		{
			at_ += letter_.bytes.size();
			read();
			return *this;
		}
		bool operator==(const Iterator& other) const { return at_ == other.at_; }

	private:
		void read();

		const char* at_;
		const char* end_;
		Letter letter_{};
	};

	explicit Letters(std::string_view text) : text_(text) {}
	Iterator begin() const { return {text_.data(), text_.data() + text_.size()}; }
	Iterator end() const { return {text_.data() + text_.size(), text_.data() + text_.size()}; }

private:
	std::string_view text_;
};

int letterCount(std::string_view text);

/** `count` letters from letter `first` on; what lies outside the text is left out. */
std::string lettersOf(std::string_view text, int first, int count = INT32_MAX);

void appendLetter(std::string& text, char32_t code);

/** The same text with every damaged byte replaced, as all text from outside is read. */
std::string validText(std::string_view bytes);

// These know Vietnamese letters.
std::string lowerCase(std::string_view text);
std::string upperCase(std::string_view text);
char32_t lowerCase(char32_t letter);
char32_t upperCase(char32_t letter);

std::string trim(std::string_view text);

} // namespace vestarn

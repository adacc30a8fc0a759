/*
 * Turns UTF-8 into letter codes and back, and builds counting, cutting and change of case on that.
 * `Letters::Iterator` has `readLetter` decode one letter per step. `validText` and the case
 * functions go through `changed`, which hands each code to a function and writes the outcome with
 * `appendLetter`. Both directions ask `isLetterCode`, so a surrogate is neither read nor written.
 */
#include "core/Text.h"

#include <array>

namespace vestarn {

namespace {

constexpr char32_t replacement = 0xFFFD;

/** Vietnamese letters outside the regular blocks, capital first. */
constexpr std::array<std::pair<char32_t, char32_t>, 6> oddPairs{
	{{0x102, 0x103}, {0x110, 0x111}, {0x128, 0x129}, {0x168, 0x169}, {0x1A0, 0x1A1}, {0x1AF, 0x1B0}}};

bool isToneBlock(char32_t letter) { return letter >= 0x1EA0 && letter <= 0x1EF9; }

bool isLetterCode(char32_t code) { return code < 0xD800 || (code >= 0xE000 && code <= 0x10FFFF); }

Letters::Letter readLetter(const char* at, const char* end)
{
	const auto byte = [&](int i) { return static_cast<unsigned char>(at[i]); };
	// Spans a single byte, so the iterator tries again at the very next one: `E1 BA` cut off at
	// the end of a text gives two replacement letters.
	const Letters::Letter damaged{replacement, {at, 1}};

	// How many bytes follow the first. 0x80 to 0xBF cannot begin a letter, 0xC0 and 0xC1 could
	// only spell ASCII in two bytes, and from 0xF5 on the code would pass 0x10FFFF.
	const int more = byte(0) < 0x80   ? 0
					 : byte(0) < 0xC2 ? -1
					 : byte(0) < 0xE0 ? 1
					 : byte(0) < 0xF0 ? 2
					 : byte(0) < 0xF5 ? 3
									  : -1;
	if (more < 0 || end - at <= more)
		return damaged;

	// For `C4 90`, 0xC4 & 0x1F leaves 4, and 4 << 6 | 0x10 gives 0x110.
	char32_t code = more == 0 ? byte(0) : byte(0) & (0x3F >> more);
	for (int i = 1; i <= more; i++) {
		if ((byte(i) & 0xC0) != 0x80)
			return damaged;
		code = code << 6 | (byte(i) & 0x3F);
	}
	// The smallest code that needs so many further bytes. A longer spelling than necessary is
	// damage: `E0 80 80` would give 0, below 0x800.
	constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
	if (code < least[more] || !isLetterCode(code))
		return damaged;
	return {code, {at, static_cast<std::size_t>(more) + 1}};
}

template <class Change>
std::string changed(std::string_view text, Change change)
{
	std::string result;
	result.reserve(text.size());
	for (const auto& letter : Letters(text))
		appendLetter(result, change(letter.code));
	return result;
}

// ASCII blanks only. The bytes of longer letters are 0x80 and up, so `trim` can go byte by byte
// without cutting a letter.
bool isBlank(char letter) { return letter == ' ' || (letter >= '\t' && letter <= '\r'); }

} // namespace

void Letters::Iterator::read()
{
	if (at_ != end_)
		letter_ = readLetter(at_, end_);
}

int letterCount(std::string_view text)
{
	int count = 0;
	for ([[maybe_unused]] const auto& letter : Letters(text))
		count++;
	return count;
}

std::string lettersOf(std::string_view text, int first, int count)
{
	std::string result;
	int index = 0;
	for (const auto& letter : Letters(text)) {
		// A difference, because `first + count` would overflow with the default count.
		if (index >= first && index - first < count)
			result += letter.bytes;
		index++;
	}
	return result;
}

void appendLetter(std::string& text, char32_t code)
{
	if (code < 0x80) {
		text += static_cast<char>(code);
		return;
	}
	if (!isLetterCode(code))
		code = replacement;
	const int more = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
	// The shift leaves 0xC0, 0xE0 or 0xF0 for one, two or three further bytes.
	text += static_cast<char>((0xF00 >> (more + 1) & 0xFF) | code >> 6 * more);
	for (int i = more - 1; i >= 0; i--)
		text += static_cast<char>(0x80 | (code >> 6 * i & 0x3F));
}

std::string validText(std::string_view bytes)
{
	return changed(bytes, [](char32_t letter) { return letter; });
}

char32_t lowerCase(char32_t letter)
{
	if ((letter >= 'A' && letter <= 'Z') || (letter >= 0xC0 && letter <= 0xDE && letter != 0xD7))
		return letter + 0x20;
	// Here capitals are even and their small letters the odd code after: 0x1EA0 becomes 0x1EA1.
	if (isToneBlock(letter))
		return letter | 1;
	for (const auto& [capital, small] : oddPairs)
		if (letter == capital)
			return small;
	return letter;
}

char32_t upperCase(char32_t letter)
{
	if ((letter >= 'a' && letter <= 'z') || (letter >= 0xE0 && letter <= 0xFE && letter != 0xF7))
		return letter - 0x20;
	if (isToneBlock(letter))
		return letter & ~char32_t{1};
	for (const auto& [capital, small] : oddPairs)
		if (letter == small)
			return capital;
	return letter;
}

std::string lowerCase(std::string_view text)
{
	return changed(text, [](char32_t letter) { return lowerCase(letter); });
}

std::string upperCase(std::string_view text)
{
	return changed(text, [](char32_t letter) { return upperCase(letter); });
}

std::string trim(std::string_view text)
{
	while (!text.empty() && isBlank(text.front()))
		text.remove_prefix(1);
	while (!text.empty() && isBlank(text.back()))
		text.remove_suffix(1);
	return std::string(text);
}

} // namespace vestarn

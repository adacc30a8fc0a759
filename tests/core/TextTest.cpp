/*
 * Checks that text is handled by whole UTF-8 letters: how damaged bytes are split and replaced,
 * how letters are counted, cut out and appended, and how capitals are made. The last test covers
 * how values are joined to text.
 */
#include "core/Text.h"

#include <gtest/gtest.h>
#include <vector>

namespace vestarn {
namespace {

std::vector<std::string> letters(std::string_view text)
{
	std::vector<std::string> result;
	for (const auto& letter : Letters(text))
		result.emplace_back(letter.bytes);
	return result;
}

TEST(Letters, EachDamagedByteIsOneLetter)
{
	// A broken sequence is not replaced as a unit: \xE1\xBB lacks its third byte and becomes two
	// replacement letters, one for each byte.
	const struct {
		const char* name;
		std::string bytes, valid;
	} cases[] = {
		{"whole letters of 1 to 4 bytes", "ađ€😀", "ađ€😀"},
		{"lone continuation", "a\x80z", "a�z"},
		{"letter cut off by the end", "a\xE1\xBB", "a��"},
		{"letter cut off by another", "\xE1\xBBz", "��z"},
		{"slash in two bytes", "\xC0\xAF", "��"},
		{"slash in three bytes", "\xE0\x80\xAF", "���"},
		{"half of a pair", "\xED\xA0\x80", "���"},
		{"beyond the last code", "\xF4\x90\x80\x80", "����"},
		{"no lead byte at all", "\xFF\xFE", "��"},
	};
	for (const auto& each : cases) {
		EXPECT_EQ(validText(each.bytes), each.valid) << each.name;
		EXPECT_EQ(letterCount(each.bytes), letterCount(each.valid)) << each.name;
	}
}

TEST(Letters, AreCountedAndCutWhole)
{
	EXPECT_EQ(letters("Đóng"), (std::vector<std::string>{"Đ", "ó", "n", "g"}));
	EXPECT_EQ(letterCount(""), 0);
	EXPECT_EQ(lettersOf("Tiếp tục", 2, 2), "ếp");
	EXPECT_EQ(lettersOf("Tiếp tục", 5), "tục");
	// The range covers positions -1 and 0, and just 0 exists, so one letter is left of the two.
	EXPECT_EQ(lettersOf("Tiếp", -1, 2), "T");
	EXPECT_EQ(lettersOf("Tiếp", 9), "");
	EXPECT_EQ(lettersOf("Tiếp", 1, -1), "");

	std::string built;
	// The last two codes, half of a pair and one past the highest, have no letter and are appended
	// as replacements.
	for (const char32_t code : {U'a', U'đ', U'€', U'😀', char32_t{0xD800}, char32_t{0x110000}})
		appendLetter(built, code);
	EXPECT_EQ(built, "ađ€😀��");
}

TEST(Letters, KnowVietnameseCapitals)
{
	const std::string small = "aàảãáạăằẳẵắặâầẩẫấậbcdđeèẻẽéẹêềểễếệiìỉĩíịoòỏõóọôồổỗốộơờởỡớợuùủũúụưừửữứựyỳỷỹýỵz";
	const std::string capital =
		"AÀẢÃÁẠĂẰẲẴẮẶÂẦẨẪẤẬBCDĐEÈẺẼÉẸÊỀỂỄẾỆIÌỈĨÍỊOÒỎÕÓỌÔỒỔỖỐỘƠỜỞỠỚỢUÙỦŨÚỤƯỪỬỮỨỰYỲỶỸÝỴZ";
	EXPECT_EQ(upperCase(small), capital);
	EXPECT_EQ(lowerCase(capital), small);

	// Pairs such as @ and `, [ and {, × and ÷ lie 32 apart, just like small and capital letters,
	// so shifting by 32 without a look at the letter would spoil them.
	const std::string neither = "0@[`{×÷ßÿ漢😀";
	EXPECT_EQ(upperCase(neither), neither);
	EXPECT_EQ(lowerCase(neither), neither);
}

TEST(Text, ShowsSmallNumbersAsNumbers)
{
	// The 8-bit types are character types in C++; streamed as they are, 65 would come out as A.
	EXPECT_EQ(text("HP ", std::int64_t{12}, '/', std::int8_t{-28}, ' ', std::uint8_t{65}), "HP 12/-28 65");
}

} // namespace
} // namespace vestarn

/*
 * Splits leading font codes from server lines and pairs each line with the font in force.
 */
#include "panels/ColouredText.h"

namespace vestarn {

MyVector<TextBox::Line> colouredLines(std::span<const std::string> lines, FontCodes fonts, Ref<mFont> font)
{
	MyVector<TextBox::Line> coloured;
	for (const auto& line : lines) {
		// With ten fonts "c3Hi" becomes "Hi" in font 3, while "cat" stays whole: 'a' - '0' is 49.
		// Characters below '0' wrap to huge values and fail too.
		const std::size_t code = line.size() >= 2 && line[0] == 'c' ? line[1] - '0' : fonts.size();
		const bool hasCode = code < fonts.size();
		if (hasCode)
			font = *fonts[code];
		coloured.addElement({font, line.substr(hasCode ? 2 : 0)});
	}
	return coloured;
}

} // namespace vestarn

#include "panels/ColouredText.h"

#include "shell/Res.h"

namespace vestarn {

MyVector<TextBox::Line> colouredLines(const std::string& words, std::span<const Ref<mFont>> fonts)
{
	MyVector<TextBox::Line> lines;
	Ref<mFont> font = fonts.front();
	for (const auto& line : Res::split(words, "\n")) {
		const std::size_t code = line.size() >= 2 && line[0] == 'c' ? line[1] - '0' : fonts.size();
		const bool hasCode = code < fonts.size();
		if (hasCode)
			font = fonts[code];
		lines.addElement({font, line.substr(hasCode ? 2 : 0)});
	}
	return lines;
}

} // namespace vestarn

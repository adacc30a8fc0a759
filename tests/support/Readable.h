#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "core/Text.h"
#include "host/Drawing.h"
#include "host/Host.h"

namespace vestarn {

/**
 * What a player could not read in a picture: texts that the screen's edge cuts, and texts over one another.
 * Names, numbers and bubbles of what stands on the map may do both, and lie under everything else.
 */
class Readable {
public:
	Readable(int screenW, int screenH) : screen_{0, 0, screenW, screenH} {}

	std::vector<std::string> faults(const std::vector<host::ShownText>& texts) const
	{
		std::vector<std::string> found;
		for (auto text = texts.begin(); text != texts.end(); ++text) {
			if (text->isOnMap || visibleLetters(*text).isEmpty())
				continue;
			if (isCut(*text))
				found.push_back(placed(*text) + " is cut off by the screen's edge");
			for (auto under = texts.begin(); under != text; ++under)
				if (!under->isOnMap && covers(*text, *under))
					found.push_back(placed(*text) + " covers " + placed(*under));
		}
		return found;
	}

private:
	static std::string placed(const host::ShownText& text)
	{
		return vestarn::text("\"", text.text, "\" at ", text.x, ", ", text.y);
	}

	/** Where its letters are: there is room for accents above and below them. */
	static host::Area letters(const host::ShownText& text)
	{
		return {text.x + 1, text.y + text.h / 4, text.w - 2, text.h / 2};
	}

	static host::Area visibleLetters(const host::ShownText& text)
	{
		return letters(text).cutTo({text.visibleX, text.visibleY, text.visibleW, text.visibleH});
	}

	/** A clip that ends before the edge is a window on something that scrolls. */
	bool isCut(const host::ShownText& text) const
	{
		const host::Area whole = letters(text), onScreen = whole.cutTo(screen_);
		return !(whole == onScreen) && visibleLetters(text) == onScreen;
	}

	static bool covers(const host::ShownText& text, const host::ShownText& under)
	{
		constexpr int shadow = 4; // or an edge on all sides
		const bool isShadow = text.text == under.text && std::abs(text.x - under.x) <= shadow &&
							  std::abs(text.y - under.y) <= shadow;
		return !isShadow && !visibleLetters(text).cutTo(visibleLetters(under)).isEmpty();
	}

	const host::Area screen_;
};

} // namespace vestarn

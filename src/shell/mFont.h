#pragma once

#include <string>
#include <string_view>

#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "host/Drawing.h"

namespace vestarn {

class mGraphics;

/** A face, a colour and a shadow, chosen by a small id. */
class mFont {
public:
	static constexpr int LEFT = 0, RIGHT = 1, CENTER = 2;
	static constexpr int RED = 0, YELLOW = 1, GREEN = 2, FATAL = 3, MISS = 4, ORANGE = 5, ADDMONEY = 6,
						 MISS_ME = 7, FATAL_ME = 8;

	static inline Ref<mFont> gI;
	static inline Ref<mFont> tahoma_7b_red, tahoma_7b_blue, tahoma_7b_purple, tahoma_7b_yellow,
		tahoma_7b_green, tahoma_7b_white, tahoma_7, tahoma_7_blue1, tahoma_7_white, tahoma_7_yellow,
		tahoma_7_grey, tahoma_7_red, tahoma_7_blue, tahoma_7_green, tahoma_8b, tahoma_7_white_b,
		tahoma_7_gold_soft, tahoma_7_silver, tahoma_7_deep_blue, tahoma_7_deep_green;
	static inline Ref<mFont> number_yellow, number_red, number_green, number_white, number_orange,
		numberb_yellow, numberb_red, numberb_green, numberb_white, numberb_orange;
	static inline Ref<mFont> bigNumber_red, bigNumber_While, bigNumber_yellow, bigNumber_green,
		bigNumber_orange, bigNumber_blue;

	/** Makes all of them. The zoom must be fixed before. */
	static void init();

	explicit mFont(int id);

	/** The same colours in another face, such as "FontSys/x1/barmeneb". */
	mFont(int id, const std::string& face);

	/** (x, y) is the top of the text and, after `align`, its left end, right end or centre. */
	void drawString(mGraphics& g, std::string_view st, int x, int y, int align) const;

	/** The same over a copy in another font's colours, one pixel lower. */
	void drawString(mGraphics& g, std::string_view st, int x, int y, int align, const Ref<mFont>& font) const;

	int getWidth(std::string_view s) const;
	int getHeight() const;

	/** The lines of a text that fit a width; a word too long for one line is cut. */
	MyVector<std::string> splitFontVector(std::string_view src, int lineWidth) const;
	Array<std::string> splitFontArray(std::string_view src, int lineWidth) const;

	/** The same by an estimate of the width. */
	Array<std::string> splitStrInLine(std::string_view src, int lineWidth) const;

	/** The pieces between the separators, empty ones included. */
	static Array<std::string> splitStringSv(std::string_view text, std::string_view separator);

	const int id;

private:
	/** The bytes of the longest beginning, in whole letters, that is no wider than a line. */
	std::size_t lengthThatFits(std::string_view text, int lineWidth) const;
	void draw(mGraphics& g, std::string_view st, int x, int y, int align, int idFont) const;

	host::FontRef face_;
	int letterWidth_ = 0; // of an "o"
	mutable int height_ = 0;
};

} // namespace vestarn

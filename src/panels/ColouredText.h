#pragma once

#include <span>
#include <string>

#include "panels/TextBox.h"
#include "shell/mFont.h"

namespace vestarn {

/** What "c" and a digit stand for, in that order. Grey and dark blue are pale: the ground is dark. */
using FontCodes = std::span<const Ref<mFont>* const>;

inline constexpr const Ref<mFont>* textFonts[] = {
	&mFont::tahoma_7_white, &mFont::tahoma_7b_yellow, &mFont::tahoma_7b_white, &mFont::tahoma_7_yellow,
	&mFont::tahoma_7b_red,  &mFont::tahoma_7_red,     &mFont::tahoma_7_silver, &mFont::tahoma_7_blue1,
	&mFont::tahoma_7_blue,  &mFont::tahoma_7_green};

/** Lines as the server writes them. One that begins with a code changes the font from there on. */
MyVector<TextBox::Line> colouredLines(std::span<const std::string> lines, FontCodes fonts = textFonts,
									  Ref<mFont> font = mFont::tahoma_7_white);

} // namespace vestarn

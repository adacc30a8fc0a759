#pragma once

#include <span>
#include <string>

#include "panels/TextBox.h"

namespace vestarn {

/**
 * Lines as the server writes them. One that begins with "c" and a digit changes the font from there on, to
 * that of the table; the first font stands before any of them.
 */
MyVector<TextBox::Line> colouredLines(const std::string& words, std::span<const Ref<mFont>> fonts);

} // namespace vestarn

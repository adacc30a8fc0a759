#pragma once

#include <string>

namespace vestarn::GameScr {

/** The storage box; with words of the server it hands out things for one purpose. */
void openBox(const std::string& svTitle, const std::string& svAction);
bool isBoxOpen();

} // namespace vestarn::GameScr

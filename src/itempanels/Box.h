#pragma once

#include <string>

namespace vestarn::Box {

/** The storage box; with words of the server it hands out things for one purpose. */
void open(const std::string& svTitle = "", const std::string& svAction = "");
bool isOpen();

} // namespace vestarn::Box

#include "itempanels/Box.h"

namespace vestarn::GameScr {

void openBox(const std::string& svTitle, const std::string& svAction) {}

} // namespace vestarn::GameScr

#include "chars/Char.h"

namespace vestarn {

void Char::searchFocus() {}
void Char::findNextFocusByKey() {}
void Char::clearFocus(int index) {}
void Char::deFocusNPC() {}
bool Char::isCharInScreen(const Char& c) { return {}; }
int Char::getIndexChar(int ID) { return {}; }

} // namespace vestarn

#include "chars/Char.h"

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "world/MapObjects.h"
#include "world/Mob.h"

namespace vestarn {

void Char::searchFocus() {}
void Char::findNextFocusByKey() {}
void Char::clearFocus(int index) {}
void Char::deFocusNPC() {}
bool Char::isCharInScreen(const Char& c) { return {}; }
int Char::getIndexChar(int ID) { return {}; }

} // namespace vestarn

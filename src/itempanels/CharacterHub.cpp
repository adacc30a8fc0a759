#include "itempanels/CharacterHub.h"

namespace vestarn::GameScr {

void setLCR() {}
void updateSS() {}

} // namespace vestarn::GameScr

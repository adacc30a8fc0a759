/*
 * Gives three functions of GameScr empty bodies, so calling them changes nothing.
 */
#include "itempanels/CharacterHub.h"

namespace vestarn::GameScr {

void setLCR() {}
void switchEquipmentPage() {}
void updateSS() {}

} // namespace vestarn::GameScr

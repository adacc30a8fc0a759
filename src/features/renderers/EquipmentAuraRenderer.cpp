#include "features/renderers/OnCharacters.h"

namespace vestarn::EquipmentAuraRenderer {

void paint(mGraphics& g, const Char& c) {}

} // namespace vestarn::EquipmentAuraRenderer

#include "features/QuickHud.h"

namespace vestarn {

void MarroQuickHud::ToggleKeyboardFocus() {}
bool MarroQuickHud::UpdateInput() { return false; }
void MarroQuickHud::Paint(mGraphics& g) {}
void MobileInventoryUI::HandleInput() {}

} // namespace vestarn

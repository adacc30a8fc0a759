#pragma once

namespace vestarn {

class mGraphics;

/** The quick buttons to the feature screens. */
namespace MarroQuickHud {

void ToggleKeyboardFocus();

/** True when the buttons took the input. */
bool UpdateInput();
void Paint(mGraphics& g);

} // namespace MarroQuickHud

/** The character's pages as phones show them. */
namespace MobileInventoryUI {

inline bool Active = false;
inline bool Details = false; // an item's description is open
void HandleInput();

} // namespace MobileInventoryUI
} // namespace vestarn

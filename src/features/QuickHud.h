#pragma once

#include "shell/Card.h"

namespace vestarn {

class mGraphics;

/** The quick buttons to the feature screens. */
namespace MarroQuickHud {

void toggleKeyboardFocus();

/** What the icons along the upper edge take, with their captions; empty while they are hidden. */
Card place();

/** The utilities lie over the map. */
bool isOpen();
bool covers(const Position& place);

/** The keys choose among the buttons. */
bool hasKeys();

/** They are open, or have the keys: there is something to leave. */
bool isInUse();

/** True when the buttons took the input. */
bool updateInput();
void paint(mGraphics& g);

} // namespace MarroQuickHud
} // namespace vestarn

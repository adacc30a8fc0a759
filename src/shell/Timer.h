#pragma once

#include "core/Ref.h"

namespace vestarn {

struct IActionListener;

/** One action after a while, always delivered to the game screen. */
namespace Timer {

void setTimer(const Weak<IActionListener>& listener, int action, int timeEllapse);
void update();

} // namespace Timer
} // namespace vestarn

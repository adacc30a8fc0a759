#pragma once

#include <functional>

/** One thing to do after a while. */
namespace vestarn::Timer {

/** In so many milliseconds, in place of what was to be done before. */
void setTimer(std::function<void()> act, int timeEllapse);
void update();

} // namespace vestarn::Timer

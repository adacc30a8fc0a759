/*
 * Defines actionPerform with an empty body, so a call has no effect.
 */
#include "panels/Dispatcher.h"

namespace vestarn::GameScr {

void actionPerform(int idAction, const Parameter& p) {}

} // namespace vestarn::GameScr

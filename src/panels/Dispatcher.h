#pragma once

#include "front/Command.h"

namespace vestarn::GameScr {

/** Does what a command without a listener asks for. */
void actionPerform(int idAction, const Parameter& p);

} // namespace vestarn::GameScr

#pragma once

#include "front/Scroll.h"
#include "shell/mScreen.h"

namespace vestarn {

/** The form for the player's identity. */
class RegisterScr : public mScreen {
public:
	Scroll scroll;
};

} // namespace vestarn

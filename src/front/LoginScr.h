#pragma once

#include "shell/mScreen.h"

namespace vestarn {

/** The form for an account. */
class LoginScr : public mScreen {
public:
	static inline bool isAutoLogin = false;
};

} // namespace vestarn

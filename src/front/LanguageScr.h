#pragma once

#include "shell/mScreen.h"

namespace vestarn {

/** The choice of the area. */
class LanguageScr : public mScreen {
public:
	static void saveLanguageID(int languageID);

	/** -1 when none was chosen yet. */
	static int loadLanguageID();
};

} // namespace vestarn

#pragma once

#include "front/FrontLook.h"
#include "shell/mScreen.h"

namespace vestarn {

/** The choice of the area. */
class LanguageScr : public mScreen {
public:
	static void saveLanguageID(int languageID);

	/** -1 when none was chosen yet. */
	static int loadLanguageID();

	/** The player left the last run to choose again. */
	static bool isAskedFor();

	void switchToMe() override;
	void update() override;
	void updateKey() override;
	void paint(mGraphics& g) override;
	SoftKeys softKeys() override;

	int popupX = 0, popupY = 0, popupW = 170, popupH = 175;
	int indexRow = -1; // the highlighted area, -1 for none

private:
	FrontLook::Column column() const;

	bool isFromServers_ = false; // and leads back there
};

} // namespace vestarn

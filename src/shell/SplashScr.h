#pragma once

#include "shell/mScreen.h"

namespace vestarn {

class Image;

/** The first screen: waits six steps, then leads to the choice of a server or an area. */
class SplashScr : public mScreen {
public:
	SplashScr();
	static Ref<SplashScr> gI();
	static void loadSplashScr();

	void update() override;
	void paint(mGraphics& g) override;

	static inline Ref<SplashScr> instance;
	static inline int splashScrStat = 0;
	static inline bool asksForArea = false;
	Ref<Image> imgTitle;
};

} // namespace vestarn

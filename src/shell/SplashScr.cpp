/*
 * Shows a black screen, with a title picture on a PC, while update counts steps; then it sets up
 * the canvas and switches to the next screen. loadSplashScr must run first, as it resets the count
 * and settles which screen follows.
 */
#include "shell/SplashScr.h"

#include "front/LanguageScr.h"
#include "front/SelectServerScr.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int waitingSteps = 6;

} // namespace

SplashScr::SplashScr() : imgTitle(GameCanvas::loadImage("/tt")) {}

Ref<SplashScr> SplashScr::gI()
{
	if (!instance)
		instance = make<SplashScr>();
	return instance;
}

/** Before the first server is taken, which stores its language. */
void SplashScr::loadSplashScr()
{
	splashScrStat = 0;
	asksForArea = LanguageScr::isAskedFor();
}

void SplashScr::update()
{
	// The first six calls return here; the seventh goes on.
	if (splashScrStat++ < waitingSteps)
		return;
	GameCanvas::initGameCanvas();
	if (asksForArea)
		GameCanvas::languageScr->switchToMe();
	else
		GameCanvas::selectsvScr->switchToMe();
}

void SplashScr::paint(mGraphics& g)
{
	g.setColor(0);
	g.fillRect(0, 0, GameCanvas::w, GameCanvas::h);
	if (host::isPC() && imgTitle)
		g.drawImage(imgTitle, GameCanvas::halfW, GameCanvas::h / 2, mGraphics::CENTRED);
}

} // namespace vestarn

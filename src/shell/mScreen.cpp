/*
 * Hands the display from one screen to the next and supplies the default key handling and soft key
 * painting.
 */
#include "shell/mScreen.h"

#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/mGraphics.h"

namespace vestarn {

void mScreen::switchToMe()
{
	GameCanvas::letGoOfKeys();
	GameCanvas::forgetPresses();
	// A screen switched to while already current skips unLoad, since it stays in use.
	if (const Ref<mScreen> last = GameCanvas::currentScreen; last && last != this)
		last->unLoad();
	GameCanvas::currentScreen = self(this);
}

void mScreen::updateKey() { SoftKeys::now().act(); }

void mScreen::paint(mGraphics& g)
{
	g.translate(-g.getTranslateX(), -g.getTranslateY());
	g.setClip(0, 0, GameCanvas::w, GameCanvas::h + 1);
	if (InFront::top() != InFront::dialog)
		SoftKeys::now().paint(g);
}

void mScreen::initPos() { cmdH = GameCanvas::isTouch ? 22 : 24; }

} // namespace vestarn

#include "gamescreen/Screen.h"

#include "shell/Canvas.h"

namespace vestarn::GameScr {

Screen::Screen() {}

void Screen::switchToMe() { mScreen::switchToMe(); }
void Screen::keyPress(int keyCode) {}
void Screen::update() {}
void Screen::updateKey() { mScreen::updateKey(); }
void Screen::paint(mGraphics& g) { mScreen::paint(g); }
void Screen::advance() {}
void Screen::onChatFromMe(const std::string& text, const std::string& to) {}
void Screen::onCancelChat() {}

void Screen::perform(int idAction, const Parameter& p)
{
	if (idAction == 9999)
		GameCanvas::resetToLoginScr();
}

Screen& gI()
{
	if (!instance)
		instance = make<Screen>();
	return *instance;
}

void clearGameScr() { instance = nullptr; }
void resetAllvector() {}
void loadGameScr() {}

} // namespace vestarn::GameScr

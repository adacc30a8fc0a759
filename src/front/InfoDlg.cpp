/*
 * Keeps the single message box at the top of the canvas, either a plain notice or a locked wait
 * box with a turning sign. show() fills the shared fields, showWait() also locks the box, update()
 * counts its steps and hides it when the delay runs out, and paint() chooses the layout from
 * `isLock` and `subtitle`.
 */
#include <algorithm>

#include "data/mResources.h"
#include "front/Dialog.h"
#include "gamescreen/Screen.h"
#include "gamescreen/StatusHud.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/mFont.h"

namespace vestarn::InfoDlg {

namespace {

constexpr int ownWait = 250, serverWait = 5000; // steps, when no answer comes
constexpr int waitUnseen = 10;                  // an answer that comes at once shows no box
int age = 0;

} // namespace

void show(const std::string& newTitle, const std::string& subtitle, int newDelay)
{
	isShow = true;
	shown++;
	title = newTitle;
	InfoDlg::subtitle = subtitle;
	delay = newDelay;
	age = 0;
}

void showWait()
{
	showWait(mResources::PLEASEWAIT);
	// Replaces the delay of 5000 steps that the other showWait() has just set.
	delay = ownWait;
}

void showWait(const std::string& newTitle)
{
	show(newTitle, "", serverWait);
	isLock = true;
}

void hide()
{
	if (isLock && !Dialogs::isRead()) { // nobody has heard them
		GameCanvas::useUpClick();
		GameCanvas::clearKeyPressed();
	}
	title.clear();
	subtitle.clear();
	isLock = false;
	delay = 0;
	isShow = false;
}

void update()
{
	age++;
	// A delay that starts at 0 never runs out: such a box stays until hide() is called.
	if (delay > 0 && --delay == 0)
		hide();
}

void paint(mGraphics& g)
{
	if (!isShow || (isLock && age < waitUnseen))
		return;
	const auto& font = mFont::tahoma_8b;
	const int star = isLock ? 30 : 0;
	const int width = std::max(128, font->getWidth(title) + star + 20);
	const bool isInGame = GameCanvas::currentScreen == GameScr::instance;
	// In the game the box keeps clear of the status. With a canvas of 320, a width of 128 and
	// besideStatus() at 120, the middle moves from 160 to 185 and the left edge lies at 121.
	const int middle = std::max(GameCanvas::w / 2, isInGame ? StatusHud::besideStatus() + width / 2 + 1 : 0);
	GameCanvas::paintz->paintFrame(middle - width / 2, 10, width, 40, g);
	if (isLock) {
		GameCanvas::paintShukiren(middle - font->getWidth(title) / 2 - 10, 30, g);
		font->drawString(g, title, middle + 5, 23, mFont::CENTER);
	} else if (subtitle.empty()) {
		font->drawString(g, title, middle, 23, mFont::CENTER);
	} else {
		font->drawString(g, title, middle, 18, mFont::CENTER);
		mFont::tahoma_7_white->drawString(g, subtitle, middle, 32, mFont::CENTER);
	}
}

} // namespace vestarn::InfoDlg

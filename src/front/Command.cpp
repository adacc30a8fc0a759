#include "front/Command.h"

#include "data/mResources.h"
#include "gamescreen/Images.h"
#include "panels/Dispatcher.h"
#include "shell/Canvas.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"

namespace vestarn {

Command::Command() : w(mScreen::cmdW), h(mScreen::cmdH) {}

Command::Command(std::string caption) : Command() { this->caption = std::move(caption); }

Command::Command(std::string caption, std::function<void()> act) : Command(std::move(caption))
{
	this->act = std::move(act);
}

Command::Command(std::string caption, int action, Parameter p) : Command(std::move(caption))
{
	idAction = action;
	this->p = std::move(p);
}

Command::Command(std::string caption, int action, int x, int y) : Command(std::move(caption), action)
{
	setpos(x, y);
}

Command::Command(std::string caption, Weak<IActionListener> listener, int action, Parameter p)
	: Command(std::move(caption), action, std::move(p))
{
	actionListener = std::move(listener);
}

Command::Command(std::string caption, Weak<IActionListener> listener, int action, Parameter p, int x, int y)
	: Command(std::move(caption), std::move(listener), action, std::move(p))
{
	setpos(x, y);
}

void Command::performAction()
{
	if (act)
		return std::function(act)(); // it may drop this command
	if (idAction <= 0)
		return;
	if (actionListener.isNone())
		GameScr::actionPerform(idAction, p);
	else if (const auto listener = actionListener.get())
		listener->perform(idAction, p);
}

void Command::perform(const std::string& str)
{
	if (actionChat)
		actionChat(str);
}

void Command::setpos(int x, int y)
{
	this->x = x;
	this->y = y;
}

bool Command::isPosCmd() const { return x > 0 && y > 0; }

bool Command::input()
{
	// Closing is what a finger most wants to hit.
	const bool closes = caption == mResources::CLOSE;
	const int painted = img || back || caption.empty() ? w : std::max(w, Paint::keyWidth(caption));
	const int width = closes ? std::max({painted, mScreen::cmdW, getImageWidth(GameScr::imgLbtn)}) : painted;
	const int left = x - (painted - w) / 2;
	const int height = closes ? std::max({h, mScreen::cmdH, getImageHeight(GameScr::imgLbtn)}) : h;
	const int marginX = closes ? 12 : 3;
	const int marginY = closes ? 10 : 3;

	const bool isTouched =
		GameCanvas::isPointerHoldIn(left - marginX, y - marginY, width + 2 * marginX, height + 2 * marginY);
	isFocus = isTouched && GameCanvas::isPointerDown;
	if (!isTouched || !GameCanvas::isPointerJustRelease || !GameCanvas::isPointerClick)
		return false;
	Sound::click();
	return true;
}

void Command::updatePointer()
{
	if (!isPosCmd() || !input())
		return;
	performAction();
	GameCanvas::isPointerDown = false;
	isFocus = false;
}

void Command::paint(mGraphics& g)
{
	g.drawImage(back, x, y, 0);
	if (isFocus)
		g.drawImage(focus, x, y, 0);
	if (img) {
		g.drawImage(img, x + img->getWidth() / 2, y + img->getHeight() / 2, mGraphics::CENTRED);
	} else if (!caption.empty()) {
		GameCanvas::paintz->paintKey(g, caption, isFocus, x + 35, y);
	}
}

} // namespace vestarn

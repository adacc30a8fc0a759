/*
 * Gives a key its place, its look and its reaction to a finger. card() yields the painted area,
 * reach() widens it for touching, and updatePointer() turns a click there into performAction().
 */
#include "front/Command.h"

#include "data/mResources.h"
#include "shell/Canvas.h"
#include "shell/Card.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mScreen.h"

namespace vestarn {

Command::Command(std::string caption) : caption(std::move(caption)) {}

Command::Command(std::string caption, std::function<void()> act)
	: caption(std::move(caption)), act(std::move(act))
{}

void Command::performAction()
{
	if (const auto mine = act) // it may drop this command
		mine();
}

void Command::setpos(int x, int y)
{
	this->x = x;
	this->y = y;
}

Card Command::card() const
{
	// The key is centred on the standard width, so a caption that needs 20 more than cmdW starts
	// 10 to the left of x.
	const int width = Paint::keyWidth(caption);
	return {x + (mScreen::cmdW - width) / 2, y, width, mScreen::cmdH};
}

/** What a finger may miss it by; closing is what it most wants to hit. */
Card Command::reach() const
{
	return caption == mResources::CLOSE ? card().part(-12, -10) : card().part(-3, -3);
}

bool Command::isTouched() const { return !caption.empty() && reach().isTouched(); }

bool Command::isClicked() const { return GameCanvas::isClicked() && isTouched(); }

void Command::updatePointer()
{
	if (!isPosCmd() || !isClicked())
		return;
	// The click is used up before the action, so that nothing the action opens takes it again. The
	// action comes last because it may drop this command.
	GameCanvas::useUpClick();
	Sound::click();
	performAction();
}

void Command::paint(mGraphics& g) const
{
	const bool isHeld = GameCanvas::isPointerDown && GameCanvas::isPointerClick && isTouched();
	if (!caption.empty())
		GameCanvas::paintz->paintKey(g, caption, isHeld, card());
}

} // namespace vestarn

#include "front/Dialog.h"

#include "data/mResources.h"
#include "shell/Canvas.h"
#include "shell/Paint.h"
#include "shell/Sound.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

using enum GameCanvas::LogicalKey;

/** The logical key of a key code, for as long as a dialog takes the keys. */
int logicalKey(int keyCode)
{
	switch (keyCode) {
	case -1:
	case -38: return 2;
	case -2:
	case -39: return 8;
	case -5:
	case 10: return fireKey;
	case -6:
	case -21: return leftSoftKey;
	case -7:
	case -22: return rightSoftKey;
	case 'w': return 16;
	case 's': return 17;
	case 'a': return 18;
	case 'd': return 19;
	default: return -1;
	}
}

void place(const Ref<Command>& command, int fromMiddle)
{
	if (command)
		command->setpos(GameCanvas::w / 2 + fromMiddle, GameCanvas::h - mScreen::softKeyBar);
}

} // namespace

void Dialog::keyPress(int keyCode)
{
	const int key = logicalKey(keyCode);
	if (key >= 0)
		GameCanvas::keyHold[key] = GameCanvas::keyPressedz[key] = true;
}

void Dialog::update()
{
	const std::pair<Ref<Command>, int> keys[] = {
		{center, fireKey}, {left, leftSoftKey}, {right, rightSoftKey}};
	for (const auto& [command, key] : keys) {
		if (!command || (!GameCanvas::keyPressedz[key] && !mScreen::getCmdPointerLast(command)))
			continue;
		GameCanvas::keyPressedz[key] = false;
		GameCanvas::isPointerClick = false;
		GameCanvas::isPointerJustRelease = false;
		mScreen::keyTouch = -1;
		command->performAction();
		mScreen::keyTouch = -1;
		Sound::click();
	}
	GameCanvas::clearKeyPressed();
	GameCanvas::clearKeyHold();
}

void Dialog::paint(mGraphics& g)
{
	GameCanvas::resetTrans(g);
	GameCanvas::paintz->paintCmdBar(g, left, center, right);
}

void MsgDlg::setInfo(const std::string& info, const Ref<Command>& left, const Ref<Command>& center,
					 const Ref<Command>& right)
{
	setInfoIpad(info, left, center, right, isIpad);
	place(center, -35);
	place(left, center ? -115 : -80);
	place(right, center ? 45 : 10);
}

void MsgDlg::setInfoIpad(const std::string& info, const Ref<Command>& left, const Ref<Command>& center,
						 const Ref<Command>& right, bool isIpad)
{
	this->info = mFont::tahoma_8b->splitFontArray(info, GameCanvas::w - 2 * padLeft - 40);
	this->left = left;
	this->center = center;
	this->right = right;
	this->isIpad = isIpad;
	isWait = false;
	timeShow = 0; // the countdown of a wait box must not close the question after it
	const int lines = this->info.length();
	h = lines < 5 ? 80 : lines * mFont::tahoma_8b->getHeight() + 20;
}

void MsgDlg::pleasewait()
{
	setInfo(mResources::PLEASEWAIT, nullptr, nullptr, nullptr);
	show();
}

void MsgDlg::show() { GameCanvas::currentDialog = self(this); }

void MsgDlg::update()
{
	if (timeShow > 0 && timeShow-- == 2) {
		GameCanvas::endDlg();
		timeShow = 0;
	}
	Dialog::update();
}

void MsgDlg::paint(mGraphics& g)
{
	const int middle = GameCanvas::w / 2;
	const int lineHeight = mFont::tahoma_8b->getHeight();
	if (isIpad) {
		g.setColor(0);
		g.fillRect(0, 0, GameCanvas::w, GameCanvas::h);
		GameCanvas::paintShukiren(middle, GameCanvas::h / 2, g);
		mFont::tahoma_7b_yellow->drawString(g, mResources::PLEASEWAIT, middle,
											GameCanvas::h / 2 + mFont::tahoma_7b_yellow->getHeight(),
											mFont::CENTER);
		return Dialog::paint(g);
	}

	const int top = GameCanvas::h - h - 38;
	GameCanvas::paintz->paintFrame(padLeft, top, GameCanvas::w - 2 * padLeft, h, g);
	int y = top + (h - info.length() * lineHeight) / 2;
	if (isWait)
		GameCanvas::paintShukiren(middle, y - 6, g);
	y += isWait ? 6 : -2;
	for (const auto& line : info) {
		mFont::tahoma_8b->drawString(g, line, middle, y, mFont::CENTER);
		y += lineHeight;
	}
	Dialog::paint(g);
}

} // namespace vestarn

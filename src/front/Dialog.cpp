/*
 * Handles keys, timing and painting for boxes that wait for an answer. keyPress() turns key codes
 * into logical keys and drops those that come too early, judged by what comesForward() noted.
 * update() then lets the soft keys answer and clears all keys, so a derived box must read its own
 * keys before calling it. MsgDlg adds wrapped text, which scrolls when it is too long, and the
 * look of a wait.
 */
#include "front/Dialog.h"

#include <algorithm>

#include "core/Clock.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/Input.h"
#include "shell/Paint.h"
#include "shell/Presses.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

using enum GameCanvas::LogicalKey;

constexpr int belowText = 38; // the soft keys and a gap
constexpr int aboveText = 8;
constexpr std::int64_t aSecond = 1'000;

/** The logical key of a key code, for as long as a dialog takes the keys. */
int logicalKey(int keyCode)
{
	switch (keyCode) {
	case -1:
	case -38: return upArrow;
	case -2:
	case -39: return downArrow;
	case -5:
	case 10: return fireKey;
	case ' ': return spaceKey;
	case -6:
	case -21: return leftSoftKey;
	case -7:
	case -22: return rightSoftKey;
	case 'w': return Key::NUM2;
	case 's': return Key::NUM8;
	// No key of the dialog; keyPress() tests for this before it uses the result as an index.
	default: return -1;
	}
}

/** The key that leaves the dialog without an answer. */
int leavingKey(const SoftKeys& keys)
{
	if (keys.left && keys.left->caption == mResources::CLOSE)
		return leftSoftKey;
	// With only a centre key, leaving means pressing that one.
	return keys.right ? rightSoftKey : fireKey;
}

int lineHeight() { return mFont::tahoma_8b->getHeight(); }

} // namespace

void Dialog::keyPress(int keyCode)
{
	const bool isLeft = keyCode == GameCanvas::escape;
	const int key = isLeft ? leavingKey(softKeys()) : logicalKey(keyCode);
	// Escape skips the test of isMeant(), so a box can be left at once.
	if (key >= 0 && (isLeft || isMeant(key)))
		GameCanvas::keyHold[key] = GameCanvas::keyPressedz[key] = true;
}

/** Who strikes or writes has not read it yet. Others get no answer at once, nor before that has ended. */
bool Dialog::isMeant(int key) const
{
	const bool isStroke = key == fireKey || key == spaceKey;
	const bool isSoftKey = key == leftSoftKey || key == rightSoftKey;
	// Arrows pass at any time. A box of others holds back strokes and soft keys, one of the
	// player's own holds back strokes only if it came amidst something.
	const bool mayBeUnread = isOfOthers ? isStroke || isSoftKey : isStroke && cameAmidst_;
	if (!mayBeUnread)
		return true;
	const std::int64_t open = Clock::steady() - cameAt_;
	// For a stroke at a box of others both times must reach a second: open for 3000 but rested for
	// 400 is refused. A soft key needs only the 1000 since the box came.
	return (isOfOthers && isStroke ? std::min(open, Presses::restBeforeStroke()) : open) >= aSecond;
}

void Dialog::show() { Dialogs::open(self(this)); }

void Dialog::comesForward()
{
	// The second counts from here and not from show(), so a box that had to queue still gets all
	// of it.
	cameAt_ = Clock::steady();
	cameAmidst_ = Presses::isBusy() || host::isScreenKeyboardOpen();
}

/** On a small phone its keys lie where one strikes. */
bool Dialog::isTapOfAFight() const
{
	return isOfOthers && !host::isPC() && GameCanvas::isClicked() && Clock::steady() - cameAt_ < aSecond;
}

void Dialog::update()
{
	if (isTapOfAFight())
		GameCanvas::useUpClick();
	Dialogs::answer([this] { softKeys().act(); });
	GameCanvas::clearKeyPressed();
	GameCanvas::clearKeyHold();
}

void Dialog::paint(mGraphics& g)
{
	GameCanvas::resetTrans(g);
	softKeys().paint(g);
}

void MsgDlg::setInfo(const std::string& info, const Ref<Command>& left, const Ref<Command>& center,
					 const Ref<Command>& right)
{
	// padLeft must be set before this, as it decides where lines break. At 60 the frame is w - 120
	// wide and the text w - 160, which leaves 20 on each side.
	this->info = mFont::tahoma_8b->splitFontArray(info, GameCanvas::w - 2 * padLeft - 40);
	this->left = left;
	this->center = center;
	this->right = right;
	layOut();
}

/** What is too long for the screen scrolls. */
void MsgDlg::layOut()
{
	const int lines = info.length();
	const int wanted = lines < 5 ? 80 : lines * lineHeight() + 20;
	// On a screen 240 high the box gets at most 240 - 38 - 8 = 194. The scrolled area is 16 lower
	// than the box, 8 at each end.
	h = std::min(wanted, GameCanvas::h - belowText - aboveText);
	scroll_.clear();
	scroll_.setStyle(lines, lineHeight(), padLeft + 5, GameCanvas::h - belowText - h + 8,
					 GameCanvas::w - 2 * padLeft - 10, h - 16, true, 1);
}

void MsgDlg::update()
{
	// Has to come before Dialog::update(), which clears the keys that scroll.
	if (isLong())
		read();
	Dialog::update();
}

/** By finger, wheel and key. */
void MsgDlg::read()
{
	scroll_.moveBy(GameCanvas::downwards() * 3 * lineHeight());
	scroll_.updateKey();
	scroll_.updatecm();
}

void MsgDlg::paint(mGraphics& g)
{
	if (isIpad)
		paintDarkWait(g);
	else
		paintText(g);
	Dialog::paint(g);
}

void MsgDlg::paintDarkWait(mGraphics& g) const
{
	const auto& font = *mFont::tahoma_7b_yellow;
	const int middle = GameCanvas::w / 2;
	g.setColor(0);
	g.fillRect(0, 0, GameCanvas::w, GameCanvas::h);
	GameCanvas::paintShukiren(middle, GameCanvas::h / 2, g);
	font.drawString(g, mResources::PLEASEWAIT, middle, GameCanvas::h / 2 + font.getHeight(), mFont::CENTER);
}

void MsgDlg::paintText(mGraphics& g) const
{
	const int middle = GameCanvas::w / 2;
	const int top = GameCanvas::h - h - belowText;
	GameCanvas::paintz->paintFrame(padLeft, top, GameCanvas::w - 2 * padLeft, h, g);
	int y = top + (h - info.length() * lineHeight()) / 2;
	if (isWait)
		GameCanvas::paintShukiren(middle, y - 6, g);
	y += isWait ? 6 : -2;
	if (isLong()) {
		// Set after the frame is painted, which would otherwise be cut to the text area. The
		// scroll's own start then replaces the centred y.
		scroll_.setClip(g);
		y = scroll_.yPos;
	}
	for (const auto& line : info) {
		mFont::tahoma_8b->drawString(g, line, middle, y, mFont::CENTER);
		y += lineHeight();
	}
}

} // namespace vestarn

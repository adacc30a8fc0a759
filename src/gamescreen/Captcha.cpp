#include "gamescreen/Captcha.h"

#include <algorithm>

#include "chars/Char.h"
#include "gamescreen/Screen.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn::GameScr {

namespace {

enum Direction : std::int8_t { none = -1, left, up, right };

/** The oldest one makes room. */
void enter(Direction direction)
{
	auto& row = gI().arrowCaptcha;
	std::shift_left(row.begin(), row.end(), 1);
	row[row.length() - 1] = direction;
	Service::gI().send_Captcha(direction);
	GameCanvas::clearKeyHold(); // a key that stays down is one answer
}

} // namespace

void resetCaptcha() { gI().arrowCaptcha.fill(none); }

void updateKeyCaptcha()
{
	using namespace GameCanvas;
	if (keyHold[Key::NUM4] || keyHold[leftArrow])
		enter(left);
	else if (keyHold[Key::NUM2] || keyHold[upArrow])
		enter(up);
	else if (keyHold[Key::NUM6] || keyHold[rightArrow])
		enter(right);
}

void updateTouchCaptcha()
{
	if (!GameCanvas::isPointerJustRelease)
		return;
	constexpr int size = 34;
	if (GameCanvas::isPointerHoldIn(xL, yL, size, size))
		enter(left);
	if (GameCanvas::isPointerHoldIn(xU, yU, size, size))
		enter(up);
	if (GameCanvas::isPointerHoldIn(xR - 5, yR, 40, size))
		enter(right);
}

void paintCaptcha(mGraphics& g)
{
	constexpr int arrow = 989, width = 10;
	constexpr int turns[] = {mGraphics::TRANS_MIRROR, mGraphics::TRANS_ROT270, mGraphics::TRANS_NONE};
	const Char& me = *Char::getMyChar();
	const auto& row = gI().arrowCaptcha;
	if (!me.isCaptcha)
		return;
	for (int i = 0; i < row.length(); i++)
		if (row[i] != none)
			SmallImage::drawSmallImage(g, arrow, me.cx - 25 + width * i, me.cy - 40, turns[row[i]],
									   mGraphics::CENTRED);
}

} // namespace vestarn::GameScr

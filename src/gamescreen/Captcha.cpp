/*
 * Takes arrows from keys or touch and shows the latest ones above the own character. Both inputs
 * end in enter(), which stores the arrow in the screen's row and sends it to the server at once;
 * nothing here judges the answer.
 */
#include "gamescreen/Captcha.h"

#include <algorithm>
#include <utility>

#include "chars/Char.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/TouchLayout.h"
#include "net/Service.h"
#include "shell/Card.h"
#include "shell/Input.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn::Captcha {

using namespace GameScr;

namespace {

// The numbers are sent to the server and pick the turn in paint(), so their order matters; `none`
// must not be used as an index.
enum Direction : std::int8_t { none = -1, left, up, right };

/** The oldest one makes room. */
void enter(Direction direction)
{
	auto& row = gI().arrowCaptcha;
	std::shift_left(row.begin(), row.end(), 1);
	// Shifting leaves the last place without a meaningful value, so it has to be written.
	row[row.length() - 1] = direction;
	Service::gI().send_Captcha(direction);
	GameCanvas::clearKeyHold(); // a key that stays down is one answer
}

} // namespace

void reset() { gI().arrowCaptcha.fill(none); }

void updateKeys()
{
	// Sideways goes before up when both are held, and down enters nothing.
	const int across = GameCanvas::sideways(), down = GameCanvas::downwards();
	if (across != 0)
		enter(across < 0 ? left : right);
	else if (down < 0)
		enter(up);
}

void updateTouch()
{
	// Only the release counts, so one touch gives one arrow however long it lasts.
	if (!GameCanvas::isPointerJustRelease)
		return;
	const std::pair<Card, Direction> buttons[] = {
		{TouchLayout::leftArea(), left}, {TouchLayout::upArea(), up}, {TouchLayout::rightArea(), right}};
	for (const auto& [button, direction] : buttons)
		if (button.isTouched())
			enter(direction);
}

void paint(mGraphics& g)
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

} // namespace vestarn::Captcha

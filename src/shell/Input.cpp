#include "shell/Input.h"

#include <cstdlib>
#include <utility>

#include "front/Scroll.h"
#include "front/TField.h"
#include "gamescreen/Camera.h"
#include "shell/Canvas.h"
#include "shell/Main.h"
#include "shell/mScreen.h"
#include "shell/mSystem.h"
#include "world/TileMap.h"

namespace vestarn::GameCanvas {

namespace {

constexpr int clickTolerance = 9;
constexpr int longPress = 800; // milliseconds

/** The pointer, moved by an offset, is down or was just released inside; edges included. */
bool isPointerAt(int dx, int dy, int x, int y, int w, int h)
{
	return (isPointerDown || isPointerJustRelease) && px + dx >= x && px + dx <= x + w && py + dy >= y &&
		   py + dy <= y + h;
}

/** Each by its number key and its arrow. */
int takeDirection(std::pair<int, int> back, std::pair<int, int> on)
{
	const auto take = [](std::pair<int, int> keys) {
		const bool isNumber = std::exchange(keyPressedz[keys.first], false);
		return std::exchange(keyPressedz[keys.second], false) || isNumber;
	};
	return -take(back) + take(on);
}

} // namespace

void textTyped(const std::string& text)
{
	lastTimePress = mSystem::currentTimeMillis();
	if (const Ref<TField> field = TField::focused())
		field->typed(text);
}

void pointerPressed(int x, int y)
{
	isPointerDown = isPointerClick = true;
	isPointerJustRelease = false; // else one that nobody used would make this press a click
	pxFirst = pxLast = px = x;
	pyFirst = pyLast = py = y;
	lastTimePress = mSystem::currentTimeMillis();
}

void pointerDragged(int x, int y)
{
	if (std::abs(x - pxLast) > clickTolerance || std::abs(y - pyLast) > clickTolerance)
		isPointerClick = false;
	px = x;
	py = y;
	curPos = (curPos + 1) % arrPos.length();
	arrPos[curPos] = Position(x, y);
}

void pointerReleased(int x, int y)
{
	isPointerDown = false;
	isPointerJustRelease = true;
	mScreen::keyTouch = -1;
	px = x;
	py = y;
}

void clearKeyPressed()
{
	keyPressedz.fill(false);
	isPointerJustRelease = false;
	otherTouch.reset();
}

void clearKeyHold() { keyHold.fill(false); }

int sideways() { return takeDirection({Key::NUM4, leftArrow}, {Key::NUM6, rightArrow}); }
int downwards() { return takeDirection({Key::NUM2, upArrow}, {Key::NUM8, downArrow}); }

bool isClicked() { return isPointerClick && isPointerJustRelease; }
void useUpClick() { isPointerClick = isPointerJustRelease = false; }

void forgetPresses()
{
	useUpClick();
	clearKeyPressed();
}

int takeWheel()
{
	constexpr int notch = 40;
	return notch * std::exchange(wheel, 0);
}

bool isPointerHoldIn(int x, int y, int w, int h) { return isPointerAt(0, 0, x, y, w, h); }

bool isPointer(int x, int y, int w, int h) { return isPointerHoldIn(x, y, w, h); }

bool isPointerInRoll(int x, int y, int w, int h, const Scroll& scroll)
{
	return isPointerAt(scroll.cmx, scroll.cmy, x, y, w, h);
}

bool isPointerInGame(int x, int y, int w, int h)
{
	const int margin = TileMap::hasBareSides() ? 40 : 0;
	return isPointerAt(GameScr::cmx + margin, GameScr::cmy, x, y, w, h);
}

bool isHoldPress() { return mSystem::currentTimeMillis() - lastTimePress >= longPress; }

} // namespace vestarn::GameCanvas

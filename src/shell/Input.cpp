#include "shell/Input.h"

#include <cstdlib>
#include <utility>

#include "core/Clock.h"
#include "front/TField.h"
#include "gamescreen/Camera.h"
#include "shell/Dialogs.h"
#include "shell/InFront.h"
#include "shell/Presses.h"
#include "shell/mScreen.h"
#include "world/TileMap.h"

namespace vestarn::GameCanvas {

namespace {

constexpr int clickTolerance = 9;
constexpr int longPress = 800; // milliseconds

int curPos = 0;                        // of the newest drag in `arrPos`
bool isFromMap = false;                // where the finger came down
std::optional<Position> restingFinger; // on the map, since before something has opened over it

/** The pointer, moved by an offset, is down or was just released inside; edges included. */
bool isPointerAt(int dx, int dy, int x, int y, int w, int h)
{
	return (isPointerDown || isPointerJustRelease) && px + dx >= x && px + dx <= x + w && py + dy >= y &&
		   py + dy <= y + h;
}

/** The keys of one direction: its number and its arrow. */
using Keys = std::pair<int, int>;

Keys leftKeys() { return {Key::NUM4, leftArrow}; }
Keys rightKeys() { return {Key::NUM6, rightArrow}; }
Keys upKeys() { return {Key::NUM2, upArrow}; }
Keys downKeys() { return {Key::NUM8, downArrow}; }

bool takes(Keys keys)
{
	const bool isNumber = std::exchange(keyPressedz[keys.first], false);
	return std::exchange(keyPressedz[keys.second], false) || isNumber;
}

bool holds(Keys keys) { return keyHold[keys.first] || keyHold[keys.second]; }

/** Nothing lies over the map any more. To let go is no click then. */
bool steersAgain()
{
	if (!restingFinger || !InFront::isFree(InFront::map))
		return false;
	pxFirst = pxLast = restingFinger->x;
	pyFirst = pyLast = restingFinger->y;
	restingFinger.reset();
	return isPointerDown = true;
}

} // namespace

void textTyped(const std::string& text)
{
	lastTimePress = Clock::steady();
	Presses::textCame();
	if (const Ref<TField> field = TField::focused())
		field->typed(text);
}

void pointerPressed(int x, int y)
{
	isPointerDown = isPointerClick = Presses::isMeant(Position(x, y));
	isPointerJustRelease = false; // else one that nobody used would make this press a click
	isFromMap = InFront::isFree(InFront::map);
	pxFirst = pxLast = px = x;
	pyFirst = pyLast = py = y;
	lastTimePress = Clock::steady();
}

void pointerDragged(int x, int y)
{
	if (!isPointerDown && !steersAgain())
		return;
	if (std::abs(x - pxLast) > clickTolerance || std::abs(y - pyLast) > clickTolerance)
		isPointerClick = false;
	px = x;
	py = y;
	curPos = (curPos + 1) % arrPos.length();
	arrPos[curPos] = Position(x, y);
}

void pointerReleased(int x, int y)
{
	restingFinger.reset();
	mScreen::keyTouch = -1;
	if (!std::exchange(isPointerDown, false))
		return;
	isPointerJustRelease = true;
	px = x;
	py = y;
	Presses::fingerLifts();
}

/** Where the first one is from before, it serves what has opened. */
void otherFingerPressed(int x, int y)
{
	if (isPointerDown) {
		if (Presses::isMeant(Position(x, y)))
			otherTouch = Position(x, y);
		return;
	}
	const auto resting = restingFinger;
	pointerPressed(x, y);
	pointerReleased(x, y);
	restingFinger = resting;
}

void clearKeyPressed()
{
	keyPressedz.fill(false);
	isPointerJustRelease = false;
	otherTouch.reset();
}

void clearKeyHold() { keyHold.fill(false); }

int sideways() { return -takes(leftKeys()) + takes(rightKeys()); }
int downwards() { return -takes(upKeys()) + takes(downKeys()); }
int heldSideways() { return holds(rightKeys()) - holds(leftKeys()); }
int heldDownwards() { return holds(downKeys()) - holds(upKeys()); }

bool isClicked() { return isPointerClick && isPointerJustRelease; }
void useUpClick() { isPointerClick = isPointerJustRelease = false; }

void letGoOfKeys()
{
	if (Dialogs::isRead())
		return;
	clearKeyHold();
	clearKeyPressed();
}

void forgetPresses()
{
	if (Dialogs::isRead())
		return;
	if (std::exchange(isPointerDown, false) && isFromMap)
		restingFinger = Position(pxFirst, pyFirst);
	useUpClick();
	clearKeyPressed();
	Presses::forget();
}

int takeWheel()
{
	constexpr int notch = 40;
	return notch * std::exchange(wheel, 0);
}

bool isPointerHoldIn(int x, int y, int w, int h) { return isPointerAt(0, 0, x, y, w, h); }

bool isPointerInGame(int x, int y, int w, int h)
{
	const int margin = TileMap::hasBareSides() ? 40 : 0;
	return isPointerAt(GameScr::view.x + margin, GameScr::view.y, x, y, w, h);
}

bool isHoldPress() { return Clock::steady() - lastTimePress >= longPress; }

} // namespace vestarn::GameCanvas

#include "shell/Input.h"

#include <cstdlib>
#include <map>
#include <utility>

#include "core/Clock.h"
#include "features/QuickHud.h"
#include "front/TField.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Screen.h"
#include "gamescreen/TouchLayout.h"
#include "shell/Dialogs.h"
#include "shell/InFront.h"
#include "shell/Presses.h"
#include "shell/mScreen.h"
#include "world/TileMap.h"

namespace vestarn::GameCanvas {

namespace {

constexpr int clickTolerance = 9;
constexpr int longPress = 800; // milliseconds

int curPos = 0;            // of the newest drag in `arrPos`
std::int64_t pointing = 0; // the finger that is the pointer

/** Where all others have come down that have not moved since: each is a click when it lifts. */
std::map<std::int64_t, Position> taps;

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

bool hasLeft(const Position& first, const Position& now)
{
	return std::abs(now.x - first.x) > clickTolerance || std::abs(now.y - first.y) > clickTolerance;
}

bool isThumb(std::int64_t finger) { return thumb && thumb->finger == finger; }

void press(std::int64_t finger, const Position& place)
{
	pointing = finger;
	isPointerDown = isPointerClick = true;
	isPointerJustRelease = false; // else one that nobody used would make this press a click
	pxFirst = pxLast = px = place.x;
	pyFirst = pyLast = py = place.y;
}

void release(const Position& place)
{
	mScreen::keyTouch = -1;
	isPointerDown = false;
	isPointerJustRelease = true;
	px = place.x;
	py = place.y;
	Presses::fingerLifts();
}

/** The pointer rests where the stick is, below what has come over the map. */
bool isReadyToSteer()
{
	return !thumb && !InFront::isOpen(InFront::screen) && TouchLayout::steers({pxFirst, pyFirst});
}

/**
 * The pointer gives way, and is a click when it lifts. What lies over the map has one finger at a time, but
 * for a thumb that waits to steer on.
 */
void tap(std::int64_t finger, const Position& place)
{
	if (isPointerDown && !InFront::isFree(InFront::map)) {
		if (!isReadyToSteer())
			return;
		thumb = {.finger = pointing, .first = {pxFirst, pyFirst}, .now = {px, py}};
	} else if (isPointerDown && isPointerClick) {
		taps[pointing] = {pxFirst, pyFirst};
	}
	press(finger, place);
	release(place);
}

} // namespace

void textTyped(const std::string& text)
{
	lastTimePress = Clock::steady();
	Presses::textCame();
	if (const Ref<TField> field = TField::focused())
		field->typed(text);
}

void pointerPressed(int x, int y, std::int64_t finger)
{
	const Position place(x, y);
	const bool isMeant = Presses::isMeant(place);
	const bool steers = !thumb && InFront::isFree(InFront::map) && !MarroQuickHud::covers(place) &&
						TouchLayout::steers(place);
	lastTimePress = Clock::steady();
	if (steers)
		thumb = {.finger = finger, .first = place, .now = place};
	const bool isArrow = steers && GameScr::isTouchKey; // to stop is no tap
	if (!isMeant || isArrow)
		return;
	if (steers || (isPointerDown && finger != pointing))
		taps[finger] = place;
	else
		press(finger, place);
}

void pointerDragged(int x, int y, std::int64_t finger)
{
	const Position place(x, y);
	if (const auto other = taps.find(finger); other != taps.end() && hasLeft(other->second, place))
		taps.erase(other);
	if (isThumb(finger)) {
		thumb->now = place;
		curPos = (curPos + 1) % arrPos.length();
		arrPos[curPos] = place;
	} else if (isPointerDown && finger == pointing) {
		isPointerClick &= !hasLeft({pxFirst, pyFirst}, place);
		px = x;
		py = y;
	}
}

void pointerReleased(int x, int y, std::int64_t finger)
{
	const auto other = taps.extract(finger);
	if (isThumb(finger)) {
		thumb.reset();
		stopSteering();
	}
	if (other)
		tap(finger, other.mapped());
	else if (isPointerDown && finger == pointing)
		release({x, y});
}

void pointersLost()
{
	taps.clear();
	thumb.reset();
	stopSteering();
	isPointerDown = isPointerClick = false;
}

void clearKeyPressed()
{
	keyPressedz.fill(false);
	isPointerJustRelease = false;
}

void clearKeyHold() { keyHold.fill(false); }

void stopSteering()
{
	for (const int key : {Key::NUM1, Key::NUM2, Key::NUM3, Key::NUM4, Key::NUM6})
		keyHold[key] = false;
}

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
	isPointerDown = false;
	taps.clear();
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

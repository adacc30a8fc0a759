#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/Array.h"
#include "core/Ref.h"
#include "shell/Position.h"

namespace vestarn {

class mGraphics;

/**
 * The keys and the pointer as all screens read them. Every key becomes one of 33 logical keys, each with a
 * pressed and a held flag; a screen clears the pressed one when it acts on it.
 */
namespace GameCanvas {

/** The logical keys that are no digits; those are 0 to 9. */
enum LogicalKey {
	fireKey = 5,
	starKey = 10,
	hashKey,
	leftSoftKey,
	rightSoftKey,
	spaceKey = 20,
	skillKey,
	rightArrow,
	leftArrow,
	upArrow,
	downArrow,
	backspaceKey = 27,
	tabKey = 32,
};

constexpr int escape = -27; // a key code: leaves a dialog, else the right soft key

inline Array<bool> keyPressedz, keyHold;
inline int keyAsciiPress = 0;
inline std::int64_t lastTimePress = 0;

inline int px = 0, py = 0;           // where the pointer is
inline int pxFirst = 0, pyFirst = 0; // where the touch began
inline int pxLast = 0, pyLast = 0;   // there as well
inline bool isPointerDown = false;
inline bool isPointerClick = false; // not moved by more than 9 pixels so far
inline bool isPointerJustRelease = false;
inline int wheel = 0;          // notches since the last step, up is above 0
inline Array<Position> arrPos; // the last four positions of the thumb, in a ring

/** The finger that steers the character: no pointer, and a click only if it rests on the stick. */
struct Thumb {
	std::int64_t finger;
	Position first, now;
};
inline std::optional<Thumb> thumb;

void keyPressed(int keyCode);
void keyReleased(int keyCode);

/** What the keys or an input method have written goes to the field that has the focus. */
void textTyped(const std::string& text);

void pointerPressed(int x, int y, std::int64_t finger = 0);
void pointerDragged(int x, int y, std::int64_t finger = 0);
void pointerReleased(int x, int y, std::int64_t finger = 0);

/** Nobody will tell when they lift: they mean nothing any more. */
void pointersLost();

void clearKeyPressed();
void clearKeyHold();

/** The keys that the thumb holds. */
void stopSteering();

/** The direction key that was pressed since it was last asked for: -1 back, 1 on, 0 none. Uses it up. */
int sideways();
int downwards();

/** The same of those that are held, which stay. */
int heldSideways();
int heldDownwards();

/** The pointer was let go in this step and had not moved. */
bool isClicked();

/** Nobody else acts on this click. */
void useUpClick();

/** What the keys were for has ended, but for whoever answers a dialog meanwhile. */
void letGoOfKeys();

/**
 * Something opens: what was pressed before is no answer to it, nor are the keys and the finger that are still
 * down, nor the second press of a double one. Over the map they go on once it has closed. Behind a dialog
 * they are for that one, and stay.
 */
void forgetPresses();

/** How far the mouse wheel moves a list, in pixels, up above 0; nobody else moves by it. */
int takeWheel();

/** The pointer is down or was just released inside; edges included. */
bool isPointerHoldIn(int x, int y, int w, int h);
bool isPointerInGame(int x, int y, int w, int h);
bool isHoldPress();

} // namespace GameCanvas

/** The logical keys by the names that screens test. On a PC the letters around S move. */
namespace Key {
inline int NUM1 = 1, NUM2 = 2, NUM3 = 3, NUM4 = 4, NUM6 = 6, NUM8 = 8;
void mapKeyPC();
} // namespace Key

namespace MyKeyMap {
/** The client's code of a host key, or 0. */
int map(int hostKey);
} // namespace MyKeyMap

} // namespace vestarn

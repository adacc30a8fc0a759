/*
 * Carries a key from the host's code to the flags that screens read. MyKeyMap::map() gives the
 * client's code; keyPressed() drops presses that are not meant, then offers the code to the
 * dialog, or to the screen and the table of logical keys. Releases skip these filters, so that no
 * key stays held.
 */
#include <algorithm>
#include <utility>

#include "core/Clock.h"
#include "features/QuickHud.h"
#include "front/Dialog.h"
#include "front/TField.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "host/Host.h"
#include "net/Session.h"
#include "panels/GameMenu.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/Dialogs.h"
#include "shell/InFront.h"
#include "shell/Input.h"
#include "shell/Presses.h"
#include "shell/mScreen.h"

namespace vestarn {

namespace {

using enum GameCanvas::LogicalKey;

/** When a key reaches its logical key. */
enum class When {
	always,
	inGame,        // the game screen with number-pad movement and no chat line
	somethingOpen, // on the game screen; always on the others
};

// Several codes may share a logical key. The condition is tested on the press only.
struct KeyRow {
	int code;
	int logicalKey;
	When when = When::always;
};

// The letters that move lead to 14 to 19, the numbers that Key::mapKeyPC() gives to the direction
// names; change both together.
constexpr KeyRow keys[] = {
	{-25, 31},
	{GameCanvas::escape, rightSoftKey, When::somethingOpen},
	{-24, 30},
	{-23, 29},
	{-22, rightSoftKey},
	{-7, rightSoftKey},
	{-21, leftSoftKey},
	{-6, leftSoftKey},
	{-8, backspaceKey, When::inGame},
	{-5, fireKey},
	{10, fireKey},
	{-4, rightArrow},
	{-3, leftArrow},
	{-2, downArrow},
	{-1, upArrow},
	{' ', spaceKey, When::inGame},
	{'#', hashKey},
	{'*', starKey},
	{'0', 0},
	{'1', 1, When::inGame},
	{'2', 2, When::inGame},
	{'3', 3, When::inGame},
	{'4', 4, When::inGame},
	{'5', backspaceKey, When::inGame},
	{'6', 6, When::inGame},
	{'7', 7},
	{'8', 8, When::inGame},
	{'9', 9},
	{'a', 18},
	{'d', 19},
	{'e', 15},
	{'o', 26, When::inGame},
	{'p', skillKey, When::inGame},
	{'q', 14},
	{'s', 17},
	{'w', 16},
};

constexpr int tab = -26;

const KeyRow* rowOf(int code)
{
	const auto found = std::ranges::find(keys, code, &KeyRow::code);
	return found == std::end(keys) ? nullptr : found;
}

bool isGameScreen() { return GameScr::instance && GameCanvas::currentScreen == GameScr::instance; }

bool applies(When when)
{
	switch (when) {
	case When::always: return true;
	case When::inGame:
		return isGameScreen() && GameCanvas::isMoveNumberPad && InFront::top() != InFront::chatLine;
	case When::somethingOpen: return !InFront::isFree(InFront::map) || MarroQuickHud::isInUse();
	}
	return false;
}

void mapKeyPress(int keyCode)
{
	// The dialog takes the raw code alone: no logical key is set, and the typed character is wiped
	// so that nothing behind the dialog reads it.
	if (const Ref<Dialog> dialog = GameCanvas::currentDialog) {
		dialog->keyPress(keyCode);
		GameCanvas::keyAsciiPress = 0;
		return;
	}
	// The screen sees the code first and the table still runs after it, so what the screen opens
	// or closes here already counts in applies().
	if (const Ref<mScreen> screen = GameCanvas::currentScreen; screen && InFront::isFree(InFront::screen))
		screen->keyPress(keyCode);

	if (keyCode == tab) {
		GameCanvas::keyHold[tabKey] = true; // acts when it is let go
		return;
	}
	const KeyRow* row = rowOf(keyCode);
	if (row && applies(row->when))
		GameCanvas::keyHold[row->logicalKey] = GameCanvas::keyPressedz[row->logicalKey] = true;
}

/** It lets go of what it has pressed. */
void mapKeyRelease(int keyCode)
{
	// No look at the row's condition: a key pressed in the game and let go after the chat line
	// opened must still be released.
	if (const KeyRow* row = rowOf(keyCode))
		GameCanvas::keyHold[row->logicalKey] = false;
	if (keyCode == tab) {
		GameCanvas::keyHold[tabKey] = false;
		GameCanvas::keyPressedz[tabKey] = true;
	}
}

/** What a key types, as far as anybody asks. */
bool isTyped(int code)
{
	constexpr int others[] = {-8, 8, 10, 13, 32};
	return (code >= '0' && code <= '9') || (code >= 'A' && code <= 'z') || std::ranges::count(others, code);
}

/** Escape again and again, and still something lies in front: a server opens more than anybody can close. */
bool isWayOutWanted()
{
	constexpr int often = 8; // nobody else opens so much
	constexpr std::int64_t inTime = 4'000;
	static std::int64_t since = 0;
	static int presses = 0;
	const std::int64_t now = Clock::steady();
	// A new count starts when 4 seconds have passed since its first press, when the map is free,
	// or without a connection. The eighth press within that time says yes, and so would the
	// sixteenth.
	if (now - since > inTime || InFront::isFree(InFront::map) || !Session_ME::connected()) {
		since = now;
		presses = 0;
	}
	return ++presses % often == 0;
}

} // namespace

void GameCanvas::keyPressed(int keyCode)
{
	lastTimePress = Clock::steady();
	if (!Presses::isMeant(keyCode))
		return;
	// The order matters, as isWayOutWanted() counts its calls and only Escape may count. The press
	// that asks to leave goes no further, so the dialog in front does not get it.
	if (keyCode == escape && isWayOutWanted())
		return Dialogs::askFirst(GameMenu::askToLeave);
	if (isTyped(keyCode))
		keyAsciiPress = keyCode;
	mapKeyPress(keyCode);
}

void GameCanvas::keyReleased(int keyCode)
{
	keyAsciiPress = 0;
	Presses::keyLifts(keyCode);
	mapKeyRelease(keyCode);
	if (const Ref<TField> field = TField::focused())
		field->keyReleased();
}

// The names take the logical keys of Q, W, E, A, D and S: NUM2 becomes 16, which the table gives
// for 'w'. Elsewhere they keep their digits.
void Key::mapKeyPC()
{
	if (!host::isPC())
		return;
	NUM1 = 14;
	NUM2 = 16;
	NUM3 = 15;
	NUM4 = 18;
	NUM6 = 19;
	NUM8 = 17;
}

// Lower-case letters and digits stand for themselves. Zero means that the client has no use for
// the key, and checkInput() then drops it.
int MyKeyMap::map(int hostKey)
{
	constexpr std::pair<int, int> named[] = {
		{' ', ' '},
		{'.', '.'},
		{'@', '@'},
		{'-', -24},
		{'=', -25},
		{host::keyReturn, -5},
		{host::keyBackspace, -8},
		{host::keyUp, -1},
		{host::keyDown, -2},
		{host::keyLeft, -3},
		{host::keyRight, -4},
		{host::keyF1, -21},
		{host::keyF2, -22},
		{host::keyF3, -23},
		{host::keyTab, -26},
		{host::keyDelete, TField::deleteKey},
		{host::keyHome, TField::homeKey},
		{host::keyEnd, TField::endKey},
		{host::keyEscape, GameCanvas::escape},
	};
	if ((hostKey >= 'a' && hostKey <= 'z') || (hostKey >= '0' && hostKey <= '9'))
		return hostKey;
	const auto found = std::ranges::find(named, hostKey, &std::pair<int, int>::first);
	return found == std::end(named) ? 0 : found->second;
}

} // namespace vestarn

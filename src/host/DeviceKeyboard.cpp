/*
 * Lets the keys of a PC edit the text of a phone's keyboard. While it is open, feedScreenKeyboard
 * applies each event to the shared state; Return keeps the text for takeScreenKeyboardText, Escape
 * does not.
 */
#include <atomic>
#include <utility>

#include "core/Text.h"
#include "host/Device.h"
#include "host/Host.h"

namespace vestarn::host {

namespace {

struct ScreenKeyboard {
	std::string text;
	MaybeText confirmed;
};

ScreenKeyboard keyboard;
std::atomic<bool> isOpen = false; // the host looks between the steps

void press(int key)
{
	if (key == keyBackspace)
		keyboard.text = lettersOf(keyboard.text, 0, letterCount(keyboard.text) - 1);
	else if (key == keyReturn)
		keyboard.confirmed = keyboard.text;
	if (key == keyReturn || key == keyEscape)
		closeScreenKeyboard();
}

} // namespace

void openScreenKeyboard(const std::string& text, const std::string&, KeyboardKind)
{
	// Also drops a confirmed text that nobody has taken yet.
	keyboard = {.text = text, .confirmed = {}};
	isOpen = true;
	takeText(true);
}

bool isScreenKeyboardOpen() { return isOpen; }

void closeScreenKeyboard()
{
	// A second close does nothing, so it can't switch off text input that something else has
	// turned on since.
	if (isOpen.exchange(false))
		takeText(false);
}

std::optional<std::string> screenKeyboardText()
{
	return isOpen ? std::optional(keyboard.text) : std::nullopt;
}

std::optional<std::string> takeScreenKeyboardText()
{
	return std::exchange(keyboard.confirmed, std::nullopt);
}

bool feedScreenKeyboard(const Event& event)
{
	if (!isOpen)
		return false;
	if (event.kind == Event::text)
		keyboard.text += event.typed;
	else if (event.kind == Event::keyDown)
		press(event.key);
	// The Return that closes the keyboard still counts as used up; pointer events pass through.
	return event.kind == Event::text || event.kind == Event::keyDown || event.kind == Event::keyUp;
}

} // namespace vestarn::host

#pragma once

#include <optional>
#include <string>

namespace vestarn::host {

/**
 * Hands an http or https address to the system's browser. False when it is another kind or nothing opens it.
 */
bool openWebPage(const std::string& address);

/** Or else a phone, also where a PC plays as one. */
bool isPC();

/** A text that stays the same on this device. */
std::string deviceId();

/** The words that this program was started with, its name first. Only the game itself tells them, no test. */
void keepCommandLine(int count, char** words);

/** Another client beside this one, started the same way. Gives the reason when it can't, else nothing. */
std::string startAnotherClient();

/** The system's number of this client. */
int processId();
bool isRunning(int process);

/**
 * The on-screen keyboard of a phone; on a PC that plays as one, the keys take its place. Return confirms the
 * text, Escape leaves without one.
 */
enum class KeyboardKind { text, number, password };

void openScreenKeyboard(const std::string& text, const std::string& caption, KeyboardKind kind);
bool isScreenKeyboardOpen();
void closeScreenKeyboard();

/** What it holds so far; none while it is closed. */
std::optional<std::string> screenKeyboardText();

/** The final text, once, after the player has confirmed. */
std::optional<std::string> takeScreenKeyboardText();

/** The host offers each event here first; true when the open keyboard has used it up. */
bool feedScreenKeyboard(const struct Event& event);

} // namespace vestarn::host

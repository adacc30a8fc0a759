#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace vestarn::host {

/** Keys that are no letters; letters, digits and signs have their own character code in lower case. */
enum Key : int {
	keyReturn = 0x100,
	keyBackspace,
	keyUp,
	keyDown,
	keyLeft,
	keyRight,
	keyF1,
	keyF2,
	keyF3,
	keyTab,
	keyEscape,
	keyDelete,
	keyHome,
	keyEnd,
};

/**
 * One thing that the player did. Positions are screen pixels from the upper left corner. Each finger is a
 * pointer of its own, beside the mouse. With `pointersLost` the window hears no more of those that are down.
 */
struct Event {
	enum Kind { pointerDown, pointerHeld, pointerUp, pointersLost, wheel, keyDown, keyUp, text };

	Kind kind;
	int x = 0;
	int y = 0;
	int key = 0;
	std::int64_t finger = 0; // none: the mouse
	std::string typed{};     // with `text`: what the keyboard, the input method or the clipboard has written
};

/** What the host calls: all on the main thread and under the game lock. */
class Client {
public:
	virtual ~Client() = default;
	virtual void start() = 0;
	virtual void step() = 0;
	virtual void input(const Event& event) = 0;

	/**
	 * `sinceStep` is the part of a step gone by since the last one, 0 to 1. It is always 1 where only one
	 * picture follows each step: that one shows the step whole.
	 */
	virtual void paint(double sinceStep) = 0;
	virtual void quit() = 0;
};

struct Window {
	std::string title;
	int w, h;
	bool isFullScreen;
	int stepLength; // milliseconds
};

/** The whole screen of the phone, in its own pixels. */
int physicalWidth();
int physicalHeight();

/** Opens the window, or a picture in memory where there is no display, and starts the client. */
void open(Client& client, const Window& window);

/**
 * One turn: what the player did, the steps that are due (5 at most after a stall), then one picture. Waits
 * for the next step unless the clock stands still. False once the client has ended.
 */
bool turn();

/** The size that the player wants on the screen; phones have no windows. The picture keeps its own. */
void resizeWindow(int w, int h);

/** The client asks to end: `turn` gives false from the next time on. */
void askToQuit();

/** Calls the client's `quit` if it has not been called yet, and gives everything back. */
void close();

/** Input from a script, as if a device had sent it. */
void push(Event event);

/** A focused text field: letters typed on a PC come as `text` only, not as keys, until it is switched off. */
void takeText(bool isOn);
bool takesText();

/**
 * One text that the last picture showed; not those under a filled area. `visible` is the part not cut off by
 * the clip or the screen's edge.
 */
struct ShownText {
	std::string text;
	int x, y, w, h;
	int visibleX, visibleY, visibleW, visibleH;
	bool isOnMap; // belongs to something in the world: walks out of the picture and behind other texts
};

const std::vector<ShownText>& shownTexts();

/** The last picture as a PNG file. */
bool savePicture(const std::string& file);

} // namespace vestarn::host

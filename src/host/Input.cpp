#include <algorithm>
#include <atomic>
#include <set>
#include <span>
#include <vector>

#include "core/Guard.h"
#include "host/Device.h"
#include "host/Sdl.h"

namespace vestarn::host {

namespace {

/** The primary button or the first finger. */
struct Pointer {
	int x = 0, y = 0;
	bool isDown = false;
	bool hasMoved = false; // since the client was told its place
	bool isTold = false;   // since the last picture
};

Client* receiver = nullptr;
std::vector<Event> inbox;
Pointer pointer;
std::set<int> keysDown;
std::atomic<bool> isTextTaken = false; // any thread may give a field the focus

const struct {
	SDL_Keycode theirs;
	Key ours;
} namedKeys[] = {
	{SDLK_RETURN, keyReturn}, {SDLK_BACKSPACE, keyBackspace},
	{SDLK_UP, keyUp},         {SDLK_DOWN, keyDown},
	{SDLK_LEFT, keyLeft},     {SDLK_RIGHT, keyRight},
	{SDLK_F1, keyF1},         {SDLK_F2, keyF2},
	{SDLK_F3, keyF3},         {SDLK_TAB, keyTab},
	{SDLK_ESCAPE, keyEscape},
};

/** 0 for a key that the client does not know. */
int keyOf(SDL_Keycode code)
{
	if (code >= ' ' && code < SDLK_DELETE)
		return code;
	const auto found = std::ranges::find(namedKeys, code, [](const auto& each) { return each.theirs; });
	return found == std::end(namedKeys) ? 0 : found->ours;
}

/** Held keys go on deleting in a text, and walking: an attack or a new map lets go of all keys. */
bool mayRepeat(int key)
{
	static constexpr int editing[] = {keyBackspace, keyLeft, keyRight, keyUp, keyDown};
	static constexpr int walking[] = {keyLeft, keyRight, keyUp, keyDown, 'a', 'd', 'e', 'q', 's', 'w'};
	const std::span<const int> keys = takesText() ? std::span<const int>(editing) : walking;
	return std::ranges::find(keys, key) != keys.end();
}

std::optional<Event> keyEvent(const SDL_KeyboardEvent& event)
{
	const int key = keyOf(event.keysym.sym);
	if (key == 0 || (event.repeat && !mayRepeat(key)))
		return {};
	return Event{.kind = event.type == SDL_KEYDOWN ? Event::keyDown : Event::keyUp, .key = key};
}

/** None for what means nothing here. The first finger comes as the left mouse button. */
std::optional<Event> translated(const SDL_Event& event)
{
	switch (event.type) {
	case SDL_MOUSEBUTTONDOWN:
	case SDL_MOUSEBUTTONUP:
		if (event.button.button != SDL_BUTTON_LEFT)
			return {};
		return Event{.kind = event.type == SDL_MOUSEBUTTONDOWN ? Event::pointerDown : Event::pointerUp,
					 .x = event.button.x,
					 .y = event.button.y};
	case SDL_MOUSEMOTION: return Event{.kind = Event::pointerHeld, .x = event.motion.x, .y = event.motion.y};
	case SDL_MOUSEWHEEL: return Event{.kind = Event::wheel, .y = event.wheel.y};
	case SDL_KEYDOWN:
	case SDL_KEYUP: return keyEvent(event.key);
	case SDL_TEXTINPUT: return Event{.kind = Event::text, .typed = event.text.text};
	default: return {};
	}
}

void pass(const Event& event)
{
	guard("input", [&] { receiver->input(event); });
}

void tellPointer()
{
	pointer.hasMoved = false;
	pointer.isTold = true;
	pass({.kind = Event::pointerHeld, .x = pointer.x, .y = pointer.y});
}

void movePointer(const Event& event)
{
	pointer.hasMoved |= event.x != pointer.x || event.y != pointer.y;
	pointer.x = event.x;
	pointer.y = event.y;
}

void pressPointer(const Event& event)
{
	movePointer(event);
	pointer.isDown = true;
	pass(event);
	tellPointer();
}

void releasePointer(const Event& event)
{
	if (!pointer.isDown)
		return;
	movePointer(event);
	if (pointer.hasMoved)
		tellPointer(); // a quick drag must not look like a click
	pointer.isDown = false;
	pass(event);
}

bool isLetter(int key) { return key < keyReturn; }

void pressKey(const Event& event)
{
	if ((isTextTaken && isLetter(event.key)) || feedScreenKeyboard(event))
		return;
	keysDown.insert(event.key);
	pass(event);
}

/** Also while text is taken: the key may have been pressed before, and would stay down for ever. */
void releaseKey(const Event& event)
{
	if (keysDown.erase(event.key))
		pass(event);
}

void take(const Event& event)
{
	switch (event.kind) {
	case Event::pointerDown: return pressPointer(event);
	case Event::pointerHeld: return movePointer(event);
	case Event::pointerUp: return releasePointer(event);
	case Event::wheel: return pass(event);
	case Event::keyDown: return pressKey(event);
	case Event::keyUp: return releaseKey(event);
	case Event::text:
		if (isTextTaken && !feedScreenKeyboard(event))
			pass(event);
	}
}

/** Here, because fields may get the focus on any thread. */
void switchTextInput()
{
	if (SDL_IsTextInputActive() == isTextTaken)
		return;
	isTextTaken ? SDL_StartTextInput() : SDL_StopTextInput();
}

} // namespace

void readDevices()
{
	switchTextInput();
	SDL_Event event;
	while (SDL_PollEvent(&event)) {
		if (event.type == SDL_QUIT)
			askToQuit();
		else if (event.type == SDL_RENDER_DEVICE_RESET)
			Texture::forgetAll();
		else if (auto known = translated(event))
			push(std::move(*known));
	}
}

void giveInput(Client& client)
{
	receiver = &client;
	pointer.isTold = false;
	for (const auto& event : std::exchange(inbox, {}))
		take(event);
	if (pointer.isDown && !pointer.isTold)
		tellPointer();
}

void forgetInput()
{
	inbox.clear();
	pointer = {};
	keysDown.clear();
	isTextTaken = false;
}

void push(Event event) { inbox.push_back(std::move(event)); }

void takeText(bool isOn) { isTextTaken = isOn; }

bool takesText() { return isTextTaken; }

} // namespace vestarn::host

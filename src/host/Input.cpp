#include <algorithm>
#include <atomic>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <span>

#include "core/Guard.h"
#include "core/Text.h"
#include "host/Device.h"
#include "host/Sdl.h"

namespace vestarn::host {

namespace {

/** A finger, or the mouse with its primary button down. */
struct Pointer {
	int x = 0, y = 0;
	bool hasMoved = false; // since the client was told its place
	bool isTold = false;   // since the last picture
};

/** What SDL makes texts of: the attached keys alone, or also input methods and a keyboard on the screen. */
enum class TextInput { none, ofKeys, whole };

Client* receiver = nullptr;
std::deque<Event> inbox;
std::map<std::int64_t, Pointer> pointers; // that are down, by their fingers
std::set<int> keysDown;
std::atomic<bool> isTextTaken = false; // any thread may give a field the focus
TextInput textInput = TextInput::none;

const struct {
	SDL_Keycode theirs;
	Key ours;
} namedKeys[] = {
	{SDLK_RETURN, keyReturn}, {SDLK_BACKSPACE, keyBackspace},
	{SDLK_UP, keyUp},         {SDLK_DOWN, keyDown},
	{SDLK_LEFT, keyLeft},     {SDLK_RIGHT, keyRight},
	{SDLK_F1, keyF1},         {SDLK_F2, keyF2},
	{SDLK_F3, keyF3},         {SDLK_TAB, keyTab},
	{SDLK_ESCAPE, keyEscape}, {SDLK_DELETE, keyDelete},
	{SDLK_HOME, keyHome},     {SDLK_END, keyEnd},
};

/** What no step has seen yet. */
struct Unseen {
	std::set<int> keys; // pressed
	bool isClick = false;
} unseen;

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
	static constexpr int editing[] = {keyBackspace, keyDelete, keyLeft, keyRight, keyUp, keyDown};
	static constexpr int walking[] = {keyLeft, keyRight, keyUp, keyDown, 'a', 'd', 'e', 'q', 's', 'w'};
	const std::span<const int> keys = takesText() ? std::span<const int>(editing) : walking;
	return std::ranges::find(keys, key) != keys.end();
}

bool isPaste(const SDL_KeyboardEvent& event)
{
	return event.type == SDL_KEYDOWN && event.keysym.sym == SDLK_v &&
		   event.keysym.mod & (KMOD_CTRL | KMOD_GUI) && takesText();
}

Event pasted()
{
	char* const text = SDL_GetClipboardText();
	Event event{.kind = Event::text, .typed = validText(text ? text : "")};
	SDL_free(text);
	return event;
}

std::optional<Event> keyEvent(const SDL_KeyboardEvent& event)
{
	if (isPaste(event))
		return pasted();
	const int key = keyOf(event.keysym.sym);
	if (key == 0 || (event.repeat && !mayRepeat(key)))
		return {};
	return Event{.kind = event.type == SDL_KEYDOWN ? Event::keyDown : Event::keyUp, .key = key};
}

std::optional<Event> fingerEvent(Event::Kind kind, const SDL_TouchFingerEvent& finger)
{
	const SDL_TouchDeviceType device = SDL_GetTouchDeviceType(finger.touchId);
	if (device == SDL_TOUCH_DEVICE_INDIRECT_ABSOLUTE || device == SDL_TOUCH_DEVICE_INDIRECT_RELATIVE)
		return {}; // a touchpad, which moves the mouse
	return Event{.kind = kind,
				 .x = static_cast<int>(finger.x * static_cast<float>(screen.w)),
				 .y = static_cast<int>(finger.y * static_cast<float>(screen.h)),
				 .finger = finger.fingerId + 1};
}

/** None for what means nothing here. */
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
	case SDL_FINGERDOWN: return fingerEvent(Event::pointerDown, event.tfinger);
	case SDL_FINGERMOTION: return fingerEvent(Event::pointerHeld, event.tfinger);
	case SDL_FINGERUP: return fingerEvent(Event::pointerUp, event.tfinger);
	case SDL_WINDOWEVENT:
		if (event.window.event != SDL_WINDOWEVENT_FOCUS_LOST)
			return {};
		return Event{.kind = Event::pointersLost};
	default: return {};
	}
}

void pass(const Event& event)
{
	guard("input", [&] { receiver->input(event); });
}

void tellPointer(std::int64_t finger, Pointer& pointer)
{
	pointer.hasMoved = false;
	pointer.isTold = true;
	pass({.kind = Event::pointerHeld, .x = pointer.x, .y = pointer.y, .finger = finger});
}

void movePointer(Pointer& pointer, const Event& event)
{
	pointer.hasMoved |= event.x != pointer.x || event.y != pointer.y;
	pointer.x = event.x;
	pointer.y = event.y;
}

void pressPointer(const Event& event)
{
	Pointer& pointer = pointers[event.finger];
	movePointer(pointer, event);
	pass(event);
	tellPointer(event.finger, pointer);
}

void dragPointer(const Event& event)
{
	if (const auto found = pointers.find(event.finger); found != pointers.end())
		movePointer(found->second, event);
}

void releasePointer(const Event& event)
{
	const auto found = pointers.find(event.finger);
	if (found == pointers.end())
		return;
	movePointer(found->second, event);
	if (found->second.hasMoved)
		tellPointer(event.finger, found->second); // a quick drag must not look like a click
	pointers.erase(found);
	unseen.isClick = true;
	pass(event);
}

void losePointers(const Event& event)
{
	pointers.clear();
	pass(event);
}

bool isLetter(int key) { return key < keyReturn; }

void pressKey(const Event& event)
{
	if ((isTextTaken && isLetter(event.key)) || feedScreenKeyboard(event))
		return;
	keysDown.insert(event.key);
	unseen.keys.insert(event.key);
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
	case Event::pointerHeld: return dragPointer(event);
	case Event::pointerUp: return releasePointer(event);
	case Event::pointersLost: return losePointers(event);
	case Event::wheel: return pass(event);
	case Event::keyDown: return pressKey(event);
	case Event::keyUp: return releaseKey(event);
	case Event::text:
		if (isTextTaken && !feedScreenKeyboard(event))
			pass(event);
	}
}

/** It would hide a key or a click that is over before a step has seen it. */
bool mustWait(const Event& event)
{
	const bool isPointer = event.kind == Event::pointerDown || event.kind == Event::pointerUp;
	return (event.kind == Event::keyUp && unseen.keys.contains(event.key)) || (isPointer && unseen.isClick);
}

/** Here, because fields may get the focus on any thread. */
void switchTextInput()
{
	// A phone with a keyboard of its own needs none on the screen.
	const bool isWhole = isScreenKeyboardOpen() || !SDL_HasScreenKeyboardSupport();
	const TextInput wanted = !isTextTaken ? TextInput::none : isWhole ? TextInput::whole : TextInput::ofKeys;
	if (std::exchange(textInput, wanted) == wanted)
		return;
	SDL_StopTextInput();
	if (wanted == TextInput::whole)
		SDL_StartTextInput();
	else if (wanted == TextInput::ofKeys)
		SDL_EventState(SDL_TEXTINPUT, SDL_ENABLE);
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
	for (auto& [finger, pointer] : pointers)
		pointer.isTold = false;
	while (!inbox.empty() && !mustWait(inbox.front())) {
		const Event event = std::move(inbox.front());
		inbox.pop_front();
		take(event);
	}
	for (auto& [finger, pointer] : pointers)
		if (!pointer.isTold)
			tellPointer(finger, pointer);
}

void inputIsSeen() { unseen = {}; }

void forgetInput()
{
	inbox.clear();
	unseen = {};
	pointers.clear();
	keysDown.clear();
	isTextTaken = false;
	textInput = TextInput::none;
}

void push(Event event) { inbox.push_back(std::move(event)); }

void takeText(bool isOn) { isTextTaken = isOn; }

bool takesText() { return isTextTaken; }

} // namespace vestarn::host

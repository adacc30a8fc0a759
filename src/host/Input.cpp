#include <algorithm>

#include "host/Sdl.h"

namespace vestarn::host {

namespace {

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

/** 0 for a key that the client does not know. */
int keyOf(SDL_Keycode code)
{
	if (code >= ' ' && code < SDLK_DELETE)
		return code;
	const auto found = std::ranges::find(namedKeys, code, [](const auto& each) { return each.theirs; });
	return found == std::end(namedKeys) ? 0 : found->ours;
}

/** Keys that a person holds down to go on deleting or moving in a text. */
bool mayRepeat(int key)
{
	static constexpr int editing[] = {keyBackspace, keyDelete, keyLeft, keyRight, keyUp, keyDown};
	return takesText() && std::ranges::find(editing, key) != std::end(editing);
}

std::optional<Event> keyEvent(const SDL_KeyboardEvent& event)
{
	const int key = keyOf(event.keysym.sym);
	if (key == 0 || (event.repeat && !mayRepeat(key)))
		return {};
	return Event{.kind = event.type == SDL_KEYDOWN ? Event::keyDown : Event::keyUp, .key = key};
}

} // namespace

/** The first finger comes as the left mouse button; other fingers and buttons mean nothing. */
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

} // namespace vestarn::host

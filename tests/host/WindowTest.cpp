/*
 * Drives the window through a client that notes each call in a diary, and compares the diary with
 * what was expected. Input comes either as the program's own events through push() or as SDL
 * events, so that the translation from devices is tested too. A test turns the clock, calls turn()
 * and takes the diary, which empties it for the next case. Without a turned clock a turn paints
 * but makes no step, and some input is held back until a step has seen what came before, so the
 * order of these calls matters.
 */
#include <SDL2/SDL_clipboard.h>
#include <SDL2/SDL_events.h>
#include <SDL2/SDL_video.h>
#include <stdexcept>

#include "core/Errors.h"
#include "host/ScriptedClient.h"

namespace vestarn::host {
namespace {

TEST(Window, MakesTheStepsThatAreDueAndOnePicture)
{
	ScriptedClient client;
	EXPECT_EQ(client.takeDiary(), "start");

	// The cases build on each other, with a step each 40 ms. 39 ms give none and 1 more gives the
	// first; 100 ms give two and leave 20, which the next 20 complete. Of the 25 steps due after
	// 1000 ms only five are made, and the rest are dropped, as the last case shows.
	const struct {
		int milliseconds;
		const char* diary;
	} cases[] = {
		{0, "paint"},       {39, "paint"},
		{1, "step paint"},  {100, "step step paint"},
		{20, "step paint"}, {1000, "step step step step step paint"}, // a stall is not made up
		{40, "step paint"},
	};
	for (const auto& [milliseconds, diary] : cases) {
		Clock::turn(milliseconds);
		EXPECT_TRUE(turn());
		EXPECT_EQ(client.takeDiary(), diary) << milliseconds;
	}
}

TEST(Window, GivesInputInOrderBeforeTheSteps)
{
	ScriptedClient client;
	client.takeDiary();
	// One client goes through all the cases, so what one leaves pressed is still pressed in the
	// next: the pointer from the first case is held until the quick drag ends, and the "w" pressed
	// as a key is let go only in the case with the field.
	const struct {
		const char* name;
		std::vector<Event> events;
		bool takesText;
		const char* diary;
	} cases[] = {
		{"a press is held at the same place", {{Event::pointerDown, 5, 6}}, false, "down:5,6 held:5,6"},
		{"a resting finger is held in each picture", {}, false, "held:5,6"},
		{"many moves are told as one",
		 {{Event::pointerHeld, 7, 6}, {Event::pointerHeld, 9, 6}},
		 false,
		 "held:9,6"},
		{"a quick drag is told before it ends",
		 {{Event::pointerHeld, 30, 6}, {Event::pointerUp, 40, 6}},
		 false,
		 "held:40,6 up:40,6"},
		{"a pointer that is up says nothing",
		 {{Event::pointerHeld, 1, 1}, {Event::pointerUp, 1, 1}},
		 false,
		 ""},
		{"a click between two steps is whole",
		 {{Event::pointerDown, 1, 2}, {Event::pointerUp, 1, 2}},
		 false,
		 "down:1,2 held:1,2 up:1,2"},
		{"the wheel tells how far", {{.kind = Event::wheel, .y = -2}}, false, "wheel:-2"},
		{"letters are keys, and no text",
		 {{.kind = Event::keyDown, .key = 'w'}, {.kind = Event::text, .typed = "w"}},
		 false,
		 "key:w"},
		{"in a field letters are text, and a key held since before is let go",
		 {{.kind = Event::keyDown, .key = 'x'},
		  {.kind = Event::text, .typed = "Ế"},
		  {.kind = Event::keyUp, .key = 'x'},
		  {.kind = Event::keyUp, .key = 'w'}},
		 true,
		 "text:Ế let-go:w"},
		{"in a field other keys stay keys",
		 {{.kind = Event::keyDown, .key = keyReturn}, {.kind = Event::keyUp, .key = keyReturn}},
		 true,
		 "key:256"},
		{"a key is let go after a step has seen it", {}, false, "let-go:256"},
		{"two quick clicks",
		 {{Event::pointerDown, 1, 2},
		  {Event::pointerUp, 1, 2},
		  {Event::pointerDown, 1, 2},
		  {Event::pointerUp, 1, 2}},
		 false,
		 "down:1,2 held:1,2 up:1,2"},
		{"are two", {}, false, "down:1,2 held:1,2 up:1,2"},
	};
	for (const auto& [name, events, isText, diary] : cases) {
		// Comes before the events, because it decides whether a letter counts as a key or as text.
		takeText(isText);
		for (const auto& event : events)
			push(event);
		// Exactly one step falls due in each case. A second click in the same turn therefore waits
		// for the next case, which sends no events of its own.
		Clock::turn(ScriptedClient::stepLength);
		turn();
		// Each diary ends with the step and the picture; the space is left out where no input is
		// expected before them.
		EXPECT_EQ(client.takeDiary(), diary + std::string(*diary ? " " : "") + "step paint") << name;
	}
}

SDL_Event key(SDL_Keycode code, bool isRepeated)
{
	SDL_Event event{};
	event.type = SDL_KEYDOWN;
	event.key.keysym.sym = code;
	event.key.repeat = isRepeated;
	return event;
}

SDL_Event button(int which)
{
	SDL_Event event{};
	event.type = SDL_MOUSEBUTTONDOWN;
	event.button.button = static_cast<Uint8>(which);
	event.button.x = 3;
	event.button.y = 4;
	return event;
}

TEST(Window, TakesFromDevicesWhatAPlayerMeans)
{
	ScriptedClient client;
	const auto sends = [&](std::vector<SDL_Event> events) {
		// Drops what is left from before. The clock isn't turned, so the answers hold a picture
		// but no step.
		client.takeDiary();
		for (auto& event : events)
			SDL_PushEvent(&event);
		turn();
		return client.takeDiary();
	};
	// Only the left button presses. It is never released here, so "held:3,4" comes back in all the
	// answers below.
	EXPECT_EQ(sends({button(SDL_BUTTON_RIGHT), button(SDL_BUTTON_LEFT)}), "down:3,4 held:3,4 paint");
	// Of five keys one gets through: the repeated "f", F12, a letter outside ASCII and a repeated
	// backspace outside a field are all dropped.
	EXPECT_EQ(sends({key('f', false), key('f', true), key(SDLK_F12, false), key(0xE9, false),
					 key(SDLK_BACKSPACE, true)}),
			  "key:f held:3,4 paint");
	EXPECT_EQ(sends({key('a', false), key('a', true)}), "key:a key:a held:3,4 paint") << "one walks on";
	takeText(true);
	// In a field a held backspace goes on deleting, but a held return doesn't confirm again.
	EXPECT_EQ(sends({key(SDLK_BACKSPACE, false), key(SDLK_BACKSPACE, true), key(SDLK_RETURN, true)}),
			  "key:257 key:257 held:3,4 paint");
}

struct WindowSize {
	int w, h;
	int x, y;         // in the window
	const char* told; // in the picture of 100 × 60
};

TEST(Window, PlacesStayWhereTheyAreShownInAWindowOfAnySize)
{
	ScriptedClient client;
	const auto red = [] { fillArea({0, 0, 50, 30}, {1, 0, 0}); };
	// The picture keeps its shape and is centred. In 170 × 90 it is drawn 1.5 times as large, 150
	// wide, so x is (85 - 10) / 1.5 = 50. In 250 × 130 it is twice as large with bars of 25 and 5,
	// so the place is (125 - 25) / 2 = 50 and (65 - 5) / 2 = 30.
	for (const auto& [w, h, x, y, told] : {
			 WindowSize{100, 60, 49, 29, "49,29"},
			 {150, 90, 75, 45, "50,30"},
			 {170, 90, 85, 45, "50,30"},   // a bar of 10 pixels at each side
			 {250, 130, 125, 65, "50,30"}, // twice, and bars all around
			 {100, 60, 7, 8, "7,8"},
		 }) {
		resizeWindow(w, h);
		Clock::turn(ScriptedClient::stepLength); // a click waits until a step has seen the last one
		const PictureRef picture = client.picture(red);
		// The last pixel inside the red area and the first one outside it, which must not move or
		// blur in any size of window.
		EXPECT_EQ(pixel(*picture, 49, 29), 0xFFFF0000);
		EXPECT_EQ(pixel(*picture, 50, 30), 0xFF000000);
		client.takeDiary();

		SDL_Event press = button(SDL_BUTTON_LEFT), release = press;
		release.type = SDL_MOUSEBUTTONUP;
		for (SDL_Event* const event : {&press, &release}) {
			event->button.windowID = 1;
			event->button.x = x;
			event->button.y = y;
			SDL_PushEvent(event);
		}
		turn();
		const std::string diary = client.takeDiary();
		EXPECT_TRUE(diary.starts_with(text("down:", told, " "))) << diary << w << " × " << h;

		SDL_Event touch{};
		touch.type = SDL_FINGERDOWN;
		touch.tfinger.windowID = 1;
		// SDL gives fingers as a fraction of the window. The half aims at the middle of the pixel,
		// so that rounding can't move it to the one before: 85.5 / 170 comes back as 85.5.
		touch.tfinger.x = (static_cast<float>(x) + 0.5f) / static_cast<float>(w);
		touch.tfinger.y = (static_cast<float>(y) + 0.5f) / static_cast<float>(h);
		SDL_PushEvent(&touch);
		touch.type = SDL_FINGERUP;
		SDL_PushEvent(&touch);
		Clock::turn(ScriptedClient::stepLength);
		turn();
		Clock::turn(ScriptedClient::stepLength);
		turn();
		const std::string touched = client.takeDiary();
		EXPECT_NE(touched.find(text("down:", told, "#1 ")), std::string::npos) << touched << w << " × " << h;
	}
}

TEST(Window, PicturesOutliveALostGraphicsDevice)
{
	ScriptedClient client;
	const PictureRef sheet = blankPicture(4, 4);
	for (int i = 0; i < 16; i++)
		setPixel(*sheet, i % 4, i / 4, 0xFF00FF00);
	const auto paint = [&] { drawPicture(*sheet, {0, 0, 4, 4}, {10, 10, 4, 4}); };
	EXPECT_EQ(pixel(*client.picture(paint), 11, 11), 0xFF00FF00);
	SDL_Event lost{};
	// Tells that the textures are gone, as SDL does when the device was reset. The sheet must then
	// be drawn from its own pixels again.
	lost.type = SDL_RENDER_DEVICE_RESET;
	SDL_PushEvent(&lost);
	EXPECT_EQ(pixel(*client.picture(paint), 11, 11), 0xFF00FF00);
}

TEST(Window, PastesIntoFieldsOnly)
{
	ScriptedClient client;
	client.takeDiary();
	SDL_SetClipboardText("Tên");
	for (const bool isText : {true, false}) {
		takeText(isText);
		SDL_Event paste = key('v', false);
		paste.key.keysym.mod = KMOD_LCTRL;
		SDL_PushEvent(&paste);
		turn();
		// The same keys give the clipboard's text in a field and a plain "v" outside one.
		EXPECT_EQ(client.takeDiary(), isText ? "text:Tên paint" : "key:v paint");
	}
}

TEST(Window, TellsOfEachFingerUntilItLifts)
{
	ScriptedClient client;
	const auto finger = [](Uint32 type, SDL_FingerID id, float x) {
		SDL_Event event{};
		event.type = type;
		event.tfinger.windowID = 1;
		event.tfinger.fingerId = id;
		event.tfinger.x = x;
		event.tfinger.y = 0.25f;
		return event;
	};
	SDL_Event other{};
	other.type = SDL_WINDOWEVENT;
	other.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
	// Places are 0.5 × 100 = 50 and 0.25 × 60 = 15, and a finger is told by its number plus one,
	// so that finger 0 differs from the mouse, which has no number. State goes from case to case:
	// only one lift is told in a turn, the other finger stays held until the next. Losing the
	// focus forgets mouse and fingers alike, so the late lift says nothing.
	const struct {
		const char* name;
		std::vector<SDL_Event> events;
		const char* diary;
	} cases[] = {
		{"two at once",
		 {finger(SDL_FINGERDOWN, 7, 0.5f), finger(SDL_FINGERDOWN, 0, 0.1f)},
		 "down:50,15#8 held:50,15#8 down:10,15#1 held:10,15#1"},
		{"beside the mouse",
		 {button(SDL_BUTTON_LEFT), finger(SDL_FINGERMOTION, 0, 0.2f)},
		 "down:3,4 held:3,4 held:20,15#1 held:50,15#8"},
		{"both lift, and each is seen by a step",
		 {finger(SDL_FINGERUP, 0, 0.2f), finger(SDL_FINGERUP, 7, 0.5f)},
		 "up:20,15#1 held:3,4 held:50,15#8"},
		{"the second", {}, "up:50,15#8 held:3,4"},
		{"one more, and the player is called away",
		 {finger(SDL_FINGERDOWN, 7, 0.5f), other},
		 "down:50,15#8 held:50,15#8 lost:0,0"},
		{"what lifts somewhere else", {finger(SDL_FINGERUP, 7, 0.5f)}, ""},
	};
	for (const auto& [name, events, diary] : cases) {
		client.takeDiary();
		for (SDL_Event event : events)
			SDL_PushEvent(&event);
		Clock::turn(ScriptedClient::stepLength);
		turn();
		EXPECT_EQ(client.takeDiary(), diary + std::string(*diary ? " " : "") + "step paint") << name;
	}
}

TEST(Window, OpensNoneUnseenUnlessItIsAskedTo)
{
	ScriptedClient client;
	// The cases below open the window themselves, each under its own environment.
	close();
	// Without these names there is no display to connect to, so neither SDL's own choice nor "x11"
	// can give a window that is seen.
	for (const char* const display : {"DISPLAY", "WAYLAND_DISPLAY"})
		unsetenv(display);
	const auto opens = [&] {
		open(client, {.title = "test", .w = 100, .h = 60, .isFullScreen = false, .stepLength = 40});
	};
	unsetenv("SDL_VIDEODRIVER");
	EXPECT_THROW(opens(), Failure);
	setenv("SDL_VIDEODRIVER", "x11", 1);
	EXPECT_THROW(opens(), Failure);
	for (const char* const unseen : {"dummy", "offscreen"}) {
		setenv("SDL_VIDEODRIVER", unseen, 1);
		EXPECT_NO_THROW(opens());
		close();
	}
}

TEST(Window, EndsWhenItIsClosedAndTellsTheClientOnce)
{
	ScriptedClient client;
	SDL_Event closed{};
	closed.type = SDL_QUIT;
	SDL_PushEvent(&closed);
	client.takeDiary();
	EXPECT_FALSE(turn());
	// Closed twice on purpose: the diary may still hold "quit" only once, and no picture after it.
	close();
	close();
	EXPECT_EQ(client.takeDiary(), "quit");
}

TEST(Window, GoesOnAfterAFailureInsideTheClient)
{
	ScriptedClient client;
	client.takeDiary();
	// Both throw each time they are called, so the second step and the picture show that a failure
	// ends only the call it happened in.
	client.onStep = client.onPaint = [] { throw std::runtime_error("a fault"); };
	Clock::turn(2 * ScriptedClient::stepLength);
	EXPECT_TRUE(turn());
	EXPECT_EQ(client.takeDiary(), "step step paint");
}

/** A busy machine may stall it, but not all the time. */
TEST(Window, KeepsItsPaceInRealTime)
{
	ScriptedClient client;
	Clock::run();
	int steps = 0, due = 0, tries = 0;
	client.onStep = [&] { steps++; };
	// A round of 400 ms has about ten steps due. More than one above that is wrong at once; fewer
	// than half may be the machine's fault and is tried again, in up to 50 rounds.
	do {
		steps = 0;
		const auto start = Clock::steady();
		while (Clock::steady() < start + 400)
			turn();
		due = static_cast<int>((Clock::steady() - start) / ScriptedClient::stepLength);
		EXPECT_LE(steps, due + 1);
	} while (steps < due / 2 && ++tries < 50);
	EXPECT_GE(steps, due / 2);
}

} // namespace
} // namespace vestarn::host

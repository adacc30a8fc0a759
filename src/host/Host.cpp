#include "host/Host.h"

#include <SDL_image.h>
#include <algorithm>
#include <atomic>
#include <set>

#include "core/Clock.h"
#include "core/GameLock.h"
#include "core/Guard.h"
#include "host/Device.h"
#include "host/Sdl.h"

namespace vestarn::host {

namespace {

constexpr int mostStepsAtOnce = 5;
constexpr int picturesInASecond = 60; // at most, and with a graphics card only

/** The primary button or the first finger. */
struct Pointer {
	int x = 0, y = 0;
	bool isDown = false;
	bool hasMoved = false; // since the client was told its place
	bool isTold = false;   // since the last picture
};

Client* client = nullptr;
std::vector<Event> inbox;
Pointer pointer;
std::set<int> keysDown;
std::atomic<bool> isTextTaken = false; // any thread may change these two
std::atomic<bool> isEnding = false;
std::int64_t lastStep = 0;
int stepLength = 0;

void pass(const Event& event)
{
	guard("input", [&] { client->input(event); });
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
	static bool isOn = false;
	if (isOn == isTextTaken)
		return;
	isOn = isTextTaken;
	isOn ? SDL_StartTextInput() : SDL_StopTextInput();
}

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

void takeInput()
{
	pointer.isTold = false;
	for (const auto& event : std::exchange(inbox, {}))
		take(event);
	if (pointer.isDown && !pointer.isTold)
		tellPointer();
}

void makeSteps()
{
	const std::int64_t due = (Clock::steady() - lastStep) / stepLength;
	lastStep += due * stepLength;
	for (int i = 0; i < std::min<std::int64_t>(due, mostStepsAtOnce) && !isEnding; i++)
		guard("step", [] { client->step(); });
}

/** Where one picture follows each step, it shows the step whole. */
double partOfStep()
{
	if (isDrawnInSoftware || Clock::isStopped())
		return 1;
	return std::clamp(static_cast<double>(Clock::steady() - lastStep) / stepLength, 0.0, 1.0);
}

void paintPicture()
{
	beginPicture();
	guard("paint", [] { client->paint(partOfStep()); });
}

std::int64_t timeOfNextPicture()
{
	if (isDrawnInSoftware)
		return lastStep + stepLength;
	const std::int64_t pictures = Clock::steady() * picturesInASecond / 1000 + 1;
	return pictures * 1000 / picturesInASecond + 1;
}

/** Reads the devices meanwhile: an input method may change the keyboard from one letter to the next. */
void waitForNextPicture()
{
	const std::int64_t next = timeOfNextPicture();
	while (!Clock::isStopped() && !isEnding && Clock::steady() < next)
		if (SDL_WaitEventTimeout(nullptr, static_cast<int>(next - Clock::steady())))
			readDevices();
}

} // namespace

void open(Client& newClient, const Window& window)
{
	openWindow(window);
	client = &newClient;
	inbox.clear();
	pointer = {};
	keysDown.clear();
	isEnding = false;
	stepLength = window.stepLength;
	{
		const GameLock::Hold hold;
		client->start();
	}
	lastStep = Clock::steady();
}

bool turn()
{
	readDevices();
	{
		const GameLock::Hold hold;
		takeInput();
		makeSteps();
		if (isEnding)
			return false;
		paintPicture();
	}
	SDL_RenderPresent(renderer);
	waitForNextPicture();
	return true;
}

void askToQuit() { isEnding = true; }

void close()
{
	if (!client)
		return;
	{
		const GameLock::Hold hold;
		guard("quit", [] { std::exchange(client, nullptr)->quit(); });
	}
	takeText(false);
	switchTextInput();
	closeWindow();
}

void push(Event event) { inbox.push_back(std::move(event)); }

void takeText(bool isOn) { isTextTaken = isOn; }

bool takesText() { return isTextTaken; }

bool savePicture(const std::string& file)
{
	if (!isDrawnInSoftware) { // a graphics card keeps no picture that it has shown
		const GameLock::Hold hold;
		paintPicture();
	}
	SDL_Surface* const surface =
		SDL_CreateRGBSurfaceWithFormat(0, screen.w, screen.h, 32, SDL_PIXELFORMAT_ARGB8888);
	const bool isSaved = surface &&
						 SDL_RenderReadPixels(renderer, nullptr, surface->format->format, surface->pixels,
											  surface->pitch) == 0 &&
						 IMG_SavePNG(surface, file.c_str()) == 0;
	SDL_FreeSurface(surface);
	return isSaved;
}

} // namespace vestarn::host

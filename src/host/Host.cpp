#include "host/Host.h"

#include <SDL_image.h>
#include <algorithm>
#include <atomic>
#ifdef __GLIBC__
#include <malloc.h>
#endif
#include <utility>

#include "core/Clock.h"
#include "core/Guard.h"
#include "host/Sdl.h"
#include "host/Secrets.h"
#include "host/Store.h"

namespace vestarn::host {

namespace {

constexpr int mostStepsAtOnce = 5;
constexpr int longestAtOnce = 200;    // milliseconds; then the player is shown, and heard, again
constexpr int picturesInASecond = 60; // at most, and with a graphics card only

Client* client = nullptr;
std::atomic<bool> isEnding = false; // any thread may ask for it
std::int64_t lastStep = 0;
int stepLength = 0;

void makeSteps()
{
	const std::int64_t begin = Clock::steady();
	const std::int64_t due = (begin - lastStep) / stepLength;
	lastStep += due * stepLength;
	const auto isLong = [&] { return Clock::steady() - begin >= longestAtOnce; };
	for (int i = 0; i < std::min<std::int64_t>(due, mostStepsAtOnce) && !isEnding && !isLong(); i++) {
		guard("step", [] { client->step(); });
		inputIsSeen();
	}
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

/** Large messages and pictures come and go: else the system would get little of their memory back. */
void returnLargeBlocks()
{
#ifdef __GLIBC__
	constexpr int large = 256 << 10;
	mallopt(M_MMAP_THRESHOLD, large);
#endif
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
	while (!Clock::isStopped() && !isEnding) {
		const std::int64_t left = next - Clock::steady();
		if (left <= 0)
			return;
		if (SDL_WaitEventTimeout(nullptr, static_cast<int>(left)))
			readDevices();
	}
}

} // namespace

void open(Client& newClient, const Window& window)
{
	returnLargeBlocks();
	openWindow(window);
	client = &newClient;
	forgetInput();
	isEnding = false;
	stepLength = window.stepLength;
	client->start();
	lastStep = Clock::steady();
}

bool turn()
{
	if (!client)
		return false;
	readDevices();
	if (isEnding)
		return false;
	giveInput(*client);
	makeSteps();
	if (isEnding)
		return false;
	paintPicture();
	showPicture();
	waitForNextPicture();
	return true;
}

void askToQuit() { isEnding = true; }

void close()
{
	if (!client)
		return;
	guard("quit", [] { std::exchange(client, nullptr)->quit(); });
	closeWindow();
	secrets::finish();
	store::finish();
}

bool savePicture(const std::string& file)
{
	drawOnPicture();
	SDL_Surface* const surface =
		SDL_CreateRGBSurfaceWithFormat(0, screen.w, screen.h, 32, SDL_PIXELFORMAT_ARGB8888);
	const bool isSaved = surface &&
						 SDL_RenderReadPixels(renderer, nullptr, surface->format->format, surface->pixels,
											  surface->pitch) == 0 &&
						 IMG_SavePNG(surface, file.c_str()) == 0;
	SDL_FreeSurface(surface);
	SDL_SetRenderTarget(renderer, nullptr);
	return isSaved;
}

} // namespace vestarn::host

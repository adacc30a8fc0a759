#pragma once

#include <SDL.h>
#include <atomic>
#include <utility>

#include "host/Drawing.h"
#include "host/Host.h"

/** What the files of window and drawing share. No header outside this folder includes it. */
namespace vestarn::host {

/** None while no window is open. */
inline SDL_Renderer* renderer = nullptr;

/** Without a graphics card: pictures cost time, so there is one for each step and no more. */
inline bool isDrawnInSoftware = true;

/** The whole picture. */
inline Area screen{};

void openWindow(const Window& window);
void closeWindow();

/** Collects what the devices have sent. */
void readDevices();

/** Gives it to the client, with what a script has pushed. Under the game lock. */
void giveInput(Client& client);

/** The client has made a step with what it was given. */
void inputIsSeen();
void forgetInput();

/**
 * Each picture has the size that the client asked for, whatever that of the window. It begins black, without
 * clip or texts.
 */
void beginPicture();
void drawOnPicture();

/** As large as the window allows, with bars beside it. Places in the window count as those in the picture. */
void showPicture();
void forgetShownTexts();

/** Nothing is left to see of the texts inside. */
void coverShownTexts(const Area& area);

/** What clip and screen leave of it. */
Area visiblePart(const Area& area);

SDL_Color bytesOf(const Colour& colour);

/** Draws a whole texture, inside the clip. */
void placeTexture(SDL_Texture* texture, const Area& area);

/** A texture that may be dropped on any thread: it is freed with the next picture. */
class Texture {
public:
	Texture() = default;
	explicit Texture(SDL_Texture* texture);
	Texture(Texture&& other) noexcept : texture_(std::exchange(other.texture_, nullptr)), age_(other.age_) {}
	Texture& operator=(Texture&& other) noexcept
	{
		std::swap(texture_, other.texture_);
		std::swap(age_, other.age_);
		return *this;
	}
	~Texture();

	/** None when there never was one or the window that it was made for is gone. */
	SDL_Texture* get() const { return age_ == currentAge ? texture_ : nullptr; }

	static void freeDropped();

	/** For when the window or the graphics card has lost them all. */
	static void forgetAll();

private:
	static inline std::atomic<int> currentAge{1};

	SDL_Texture* texture_ = nullptr;
	int age_ = 0;
};

} // namespace vestarn::host

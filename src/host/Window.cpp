/*
 * Owns the one window, its renderer and a texture that the program draws on in logical pixels.
 * openWindow starts video, tries a fast renderer, falls back to one in software and shows a first
 * picture. From then on drawOnPicture directs drawing to the texture, and showPicture copies it,
 * scaled, to the window. Failures to open come out as a thrown Failure.
 */
#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <string_view>

#include "core/Errors.h"
#include "core/Log.h"
#include "host/Device.h"
#include "host/Picture.h"
#include "host/Resources.h"
#include "host/Sdl.h"
#include "host/Settings.h"

namespace vestarn::host {

namespace {

#if defined(__ANDROID__) || defined(__IPHONEOS__)
constexpr bool runsOnPhone = true;
#else
constexpr bool runsOnPhone = false;
#endif

SDL_Window* window = nullptr;
Texture picture;

ScreenSize phoneScreen()
{
	if (settings().phone)
		return *settings().phone;
	// Starts as zeros, so a failed query gives a size of 0 by 0.
	SDL_DisplayMode mode{};
	SDL_InitSubSystem(SDL_INIT_VIDEO);
	SDL_GetDesktopDisplayMode(0, &mode);
	return {mode.w, mode.h};
}

/** Spares machines without a card the slow start of an OpenGL that draws in software. */
bool mayHaveGraphicsCard()
{
#ifdef __linux__
	static constexpr const char* devices[] = {"/dev/dri", "/dev/nvidia0", "/dev/dxg"};
	return runsOnPhone || std::ranges::any_of(devices, [](const char* each) {
			   // Takes the error that exists() would otherwise throw: a path that can't be
			   // examined counts as absent.
			   std::error_code ignored;
			   return std::filesystem::exists(each, ignored);
		   });
#else
	return true;
#endif
}

/** An OpenGL that draws in software is slower than the renderer made for it. */
bool isSoftwareOpenGl()
{
	using GetString = const char* (*)(unsigned name);
	constexpr unsigned rendererName = 0x1F01;
	static constexpr std::string_view known[] = {"llvmpipe", "softpipe", "swrast", "Software", "GDI Generic"};

	// Without a current context SDL draws through something other than OpenGL, and that renderer
	// is kept.
	if (!SDL_GL_GetCurrentContext())
		return false;
	const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
	const char* const name = getString ? getString(rendererName) : nullptr;
	return name && std::ranges::any_of(known, [&](std::string_view each) {
			   return std::string_view(name).find(each) != std::string_view::npos;
		   });
}

void destroyWindow()
{
	// SDL frees a renderer's textures along with it, so the handles must let go first. The
	// pointers are cleared as well, which makes a second call harmless and lets openWindow see
	// that it has to try again.
	Texture::forgetAll();
	if (renderer)
		SDL_DestroyRenderer(std::exchange(renderer, nullptr));
	if (window)
		SDL_DestroyWindow(std::exchange(window, nullptr));
}

// Leaves both window and renderer, or neither, so that the caller can try again with other flags.
// The window stays hidden until openWindow shows it, and an attempt that is given up never flashes
// on the screen.
bool makeWindow(const Window& wanted, Uint32 rendererFlags)
{
	const bool isFullScreen = wanted.isFullScreen && runsOnPhone;
	window = SDL_CreateWindow(
		wanted.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, wanted.w, wanted.h,
		SDL_WINDOW_HIDDEN | (isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : SDL_WINDOW_RESIZABLE));
	renderer = window ? SDL_CreateRenderer(window, -1, rendererFlags | SDL_RENDERER_TARGETTEXTURE) : nullptr;
	if (renderer)
		return true;
	destroyWindow();
	return false;
}

void showIcon()
{
	const PictureRef icon = readPicture("res/x1/icon");
	if (!icon)
		return;
	std::vector<std::uint32_t> colours = icon->colours();
	// The surface borrows the pixels of `colours`, which must therefore live until it is freed.
	// Four bytes a pixel make the row length.
	SDL_Surface* const surface = SDL_CreateRGBSurfaceWithFormatFrom(colours.data(), icon->w, icon->h, 32,
																	icon->w * 4, SDL_PIXELFORMAT_ARGB8888);
	SDL_SetWindowIcon(window, surface);
	SDL_FreeSurface(surface);
}

/** Pixels stay square and sharp where the window has room for each twice or more. */
void fitIntoWindow()
{
	int w = 0, h = 0;
	SDL_GetRendererOutputSize(renderer, &w, &h);
	// For a screen of 480 by 320, a window of 1000 by 700 gets factor 2 and a black border, while
	// one of 900 by 700 gets a smoothed 1.875.
	const bool isWhole = w >= 2 * screen.w && h >= 2 * screen.h;
	if (isWhole != SDL_RenderGetIntegerScale(renderer))
		SDL_RenderSetIntegerScale(renderer, isWhole ? SDL_TRUE : SDL_FALSE);
	SDL_SetTextureScaleMode(picture.get(), isWhole ? SDL_ScaleModeNearest : SDL_ScaleModeLinear);
}

/** SDL may choose such a driver by itself where there is no display. */
bool isUnseenUnasked()
{
	static constexpr std::string_view unseen[] = {"dummy", "offscreen", "evdev"};
	const char* const asked = std::getenv("SDL_VIDEODRIVER");
	// A driver named in the environment is accepted even if it shows nothing; an empty variable
	// counts as unset.
	return (!asked || !*asked) && std::ranges::find(unseen, SDL_GetCurrentVideoDriver()) != std::end(unseen);
}

void startVideo()
{
	// SDL wants this before it is initialised where the program brings its own main. The hints
	// below also come first, as some are read only when video or a renderer starts.
	SDL_SetMainReady();
	SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"); // software pictures go straight to the screen
	SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "nearest");
	SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"); // fingers come as fingers only,
	SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"); // and the mouse as a mouse
	SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
	SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft");
	if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
		throw Failure(text("no display found: ", SDL_GetError()));
	if (isUnseenUnasked()) {
		closeWindow();
		throw Failure("no display found");
	}
	SDL_StopTextInput(); // on from the start where there is a keyboard
}

} // namespace

void openWindow(const Window& wanted)
{
	startVideo();
	// Software is reached in three ways: no card, no accelerated renderer, or one that turns out
	// to be software OpenGL. In each of them `window` is null by the next test.
	if (mayHaveGraphicsCard() && makeWindow(wanted, SDL_RENDERER_ACCELERATED) && isSoftwareOpenGl())
		destroyWindow();
	if (!window && !makeWindow(wanted, SDL_RENDERER_SOFTWARE))
		throw Failure(text("no window: ", SDL_GetError()));

	SDL_RendererInfo info{};
	SDL_GetRendererInfo(renderer, &info);
	isDrawnInSoftware = info.flags & SDL_RENDERER_SOFTWARE;
	Log::message("drawn by ", info.name, " on ", SDL_GetCurrentVideoDriver());

	// drawOnPicture takes the size of its texture from here, so this comes before any drawing.
	screen = {0, 0, wanted.w, wanted.h};
	SDL_RenderSetLogicalSize(renderer, wanted.w, wanted.h);
	showIcon();
	SDL_ShowWindow(window);
	beginPicture();
	showPicture();
}

void drawOnPicture()
{
	if (!picture.get())
		picture = Texture(SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET,
											screen.w, screen.h));
	SDL_SetRenderTarget(renderer, picture.get());
}

void showPicture()
{
	// Must precede fitIntoWindow: while the texture is the target, SDL reports its size as the
	// output size instead of the window's.
	SDL_SetRenderTarget(renderer, nullptr);
	fitIntoWindow();
	SDL_SetRenderDrawColor(renderer, 0, 0, 0, 255);
	SDL_RenderClear(renderer);
	SDL_RenderCopy(renderer, picture.get(), nullptr, nullptr);
	SDL_RenderPresent(renderer);
}

void closeWindow()
{
	destroyWindow();
	SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void resizeWindow(int w, int h)
{
	if (!window || !isPC())
		return;
	// A maximised window would not take the new size.
	SDL_RestoreWindow(window);
	SDL_SetWindowSize(window, w, h);
}

bool isPC() { return !runsOnPhone && !settings().phone; }

int physicalWidth() { return phoneScreen().w; }

int physicalHeight() { return phoneScreen().h; }

} // namespace vestarn::host

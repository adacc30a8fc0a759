#pragma once

#include <cstdlib>
#include <functional>

#include "host/Host.h"
#include "host/Settings.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "support/Folder.h"

namespace vestarn {

/** Runs the work inside a paint, where drawing is allowed; without a display. */
class Painting : host::Client {
public:
	explicit Painting(std::function<void(mGraphics&)> work) : work_(std::move(work))
	{
		setenv("SDL_VIDEODRIVER", "offscreen", 1);
		setenv("SDL_RENDER_DRIVER", "software", 1);
		host::settings().resources.clear(); // those beside the program
		mGraphics::zoomLevel = 2;
		GameCanvas::w = 512;
		GameCanvas::h = 300;
		host::open(*this,
				   {.title = "benchmark", .w = 1024, .h = 600, .isFullScreen = false, .stepLength = 40});
		mFont::init();
		host::turn();
		host::close();
	}

private:
	void start() override {}
	void step() override {}
	void input(const host::Event&) override {}
	void paint(double) override { work_(g_); }
	void quit() override {}

	const Folder folder_; // of its own, for records
	std::function<void(mGraphics&)> work_;
	mGraphics g_;
};

} // namespace vestarn

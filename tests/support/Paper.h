#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <functional>
#include <string>

#include "core/Array.h"
#include "core/Clock.h"
#include "host/Drawing.h"
#include "host/Host.h"
#include "host/Settings.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "support/Folder.h"

namespace vestarn {

/** The real host without a display: shows, pixel by pixel, what a painter puts on the screen. */
class Paper : host::Client {
public:
	using Painter = std::function<void(mGraphics&)>;

	/** The size in logical pixels. */
	Paper(int w, int h, int zoom = 1)
	{
		setenv("SDL_VIDEODRIVER", "offscreen", 1);
		setenv("SDL_RENDER_DRIVER", "software", 1);
		Clock::stop();
		host::settings().resources.clear(); // those beside the program
		mGraphics::zoomLevel = zoom;
		GameCanvas::w = w;
		GameCanvas::h = h;
		GameCanvas::halfW = w / 2;
		GameCanvas::halfH = h / 2;
		host::open(*this,
				   {.title = "paper", .w = w * zoom, .h = h * zoom, .isFullScreen = false, .stepLength = 40});
		mFont::init();
	}
	~Paper() { host::close(); }

	/** One new picture. */
	const Paper& paint(Painter painter)
	{
		painter_ = std::move(painter);
		host::turn();
		host::savePicture(folder_.path / "picture.png");
		const std::string file = folder_.read("picture.png");
		encoded_ = Bytes(std::span(reinterpret_cast<const std::uint8_t*>(file.data()), file.size()));
		shown_ = host::decodePicture(encoded_);
		return *this;
	}

	/** 0xRRGGBB at a screen pixel; black where nothing was painted. */
	int at(int x, int y) const { return host::pixel(*shown_, x, y) & 0xFFFFFF; }

	/** The smallest area around all that was painted. */
	host::Area painted() const
	{
		int left = width(), top = height(), right = 0, bottom = 0;
		for (int y = 0; y < height(); y++)
			for (int x = 0; x < width(); x++)
				if (at(x, y) != 0) {
					left = std::min(left, x), right = std::max(right, x + 1);
					top = std::min(top, y), bottom = std::max(bottom, y + 1);
				}
		return right == 0 ? host::Area{} : host::Area{left, top, right - left, bottom - top};
	}

	int width() const { return host::pictureWidth(*shown_); }
	int height() const { return host::pictureHeight(*shown_); }

	/** The picture as a PNG file has it. */
	const Bytes& encoded() const { return encoded_; }

private:
	void start() override {}
	void step() override {}
	void input(const host::Event&) override {}
	void paint(double) override
	{
		try {
			painter_(g_);
		} catch (const std::exception& failure) {
			ADD_FAILURE() << "the painter failed: " << failure.what();
		}
		g_.reset();
	}
	void quit() override {}

	const Folder folder_;
	Painter painter_;
	mGraphics g_;
	Bytes encoded_;
	host::PictureRef shown_;
};

/** A picture of so many screen pixels, each in the colour that `colourAt` gives (0xAARRGGBB). */
inline Ref<Image> imageOf(int w, int h, const std::function<std::uint32_t(int x, int y)>& colourAt)
{
	auto image = Image::createImage(w, h);
	for (int y = 0; y < h; y++)
		for (int x = 0; x < w; x++)
			host::setPixel(*image->texture, x, y, colourAt(x, y));
	return image;
}

} // namespace vestarn

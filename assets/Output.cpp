/*
 * Turns drawings into PNG files. A PictureFolder makes a Painter of the wanted size, lets the
 * drawing paint on it and hands it to savePng, which creates missing folders and throws if writing
 * fails.
 */
#include "Output.h"

#include <SDL_image.h>
#include <stdexcept>

namespace art {

Drawing strip(int frames, int height, const std::function<void(Painter&, int frame)>& draw)
{
	// Copies what it captures, since the returned drawing outlives this call. The clip keeps a
	// frame out of its neighbours.
	return [=](Painter& p) {
		for (int i = 0; i < frames; i++)
			p.placed({.y = static_cast<double>(i * height)},
					 [&] { p.inside(box(0, 0, p.width(), height), [&] { draw(p, i); }); });
	};
}

void savePng(const Painter& painter, const std::filesystem::path& file)
{
	const int width = painter.width() * painter.zoom(), height = painter.height() * painter.zoom();
	auto* pixels = const_cast<Colour*>(painter.pixels().data()); // only read
	// The surface borrows the painter's pixels, four bytes each, so the painter must live until it
	// is freed.
	SDL_Surface* surface =
		SDL_CreateRGBSurfaceWithFormatFrom(pixels, width, height, 32, width * 4, SDL_PIXELFORMAT_RGBA32);
	std::filesystem::create_directories(file.parent_path());
	const bool isSaved = surface && IMG_SavePNG(surface, file.c_str()) == 0;
	SDL_FreeSurface(surface);
	if (!isSaved)
		throw std::runtime_error("cannot write " + file.string() + ": " + SDL_GetError());
}

void PictureFolder::picture(const std::string& name, int width, int height, const Drawing& draw) const
{
	for (const int zoom : {1, 2}) {
		Painter painter(width, height, zoom);
		draw(painter);
		savePng(painter, folder_ / ("x" + std::to_string(zoom)) / (name + ".png"));
	}
}

void PictureFolder::scalable(const std::string& name, int width, int height, const Drawing& draw) const
{
	Painter painter(width, height, 2);
	draw(painter);
	savePng(painter, folder_ / (name + ".png"));
}

void PictureFolder::standing(const std::string& name, int width, int height, const Drawing& draw) const
{
	// Shifts the origin only; both zooms come from picture.
	picture(name, width, height, [&](Painter& p) {
		p.placed({.x = width / 2.0, .y = static_cast<double>(height)}, [&] { draw(p); });
	});
}

} // namespace art

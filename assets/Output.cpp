#include "Output.h"

#include <SDL_image.h>
#include <stdexcept>

namespace art {

void savePng(const Painter& painter, const std::filesystem::path& file)
{
	const int width = painter.width() * painter.zoom(), height = painter.height() * painter.zoom();
	auto* pixels = const_cast<Colour*>(painter.pixels().data()); // only read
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

} // namespace art

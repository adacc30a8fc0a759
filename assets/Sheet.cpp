/*
 * Gathers the PNG files below a folder, places them in rows at four times their size and writes
 * them as a single PNG on a grey ground. Pictures and places are matched by index, so both lists
 * must keep the same order and length. A picture that fails to load is left out, while failing to
 * create or save the sheet throws.
 */
#include "Sheet.h"

#include <SDL_image.h>
#include <algorithm>
#include <memory>
#include <stdexcept>
#include <vector>

namespace art {

namespace {

constexpr int enlarged = 4, gap = 8, sheetWidth = 1600;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

std::vector<Surface> picturesIn(const std::filesystem::path& folder)
{
	std::vector<std::filesystem::path> files;
	for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
		if (entry.path().extension() == ".png")
			files.push_back(entry.path());
	// Directory order is unspecified; sorting keeps the sheet the same from run to run.
	std::sort(files.begin(), files.end());

	std::vector<Surface> pictures;
	// Null results are dropped here, so later code can use each picture without checking.
	for (const auto& file : files)
		if (Surface picture{IMG_Load(file.c_str()), SDL_FreeSurface})
			pictures.push_back(std::move(picture));
	return pictures;
}

/** Places in rows from left to right. */
std::vector<SDL_Rect> laidOut(const std::vector<Surface>& pictures)
{
	std::vector<SDL_Rect> places;
	int x = gap, y = gap, rowHeight = 0;
	for (const Surface& picture : pictures) {
		const int w = picture->w * enlarged, h = picture->h * enlarged;
		// The first picture of a row stays even if it is too wide, so no row is left empty.
		// Pictures 24 wide take 104 each with the gap, so 15 fit.
		if (x > gap && x + w + gap > sheetWidth)
			x = gap, y += rowHeight + gap, rowHeight = 0;
		places.push_back({x, y, w, h});
		x += w + gap;
		rowHeight = std::max(rowHeight, h);
	}
	return places;
}

} // namespace

void saveSheet(const std::filesystem::path& folder, const std::filesystem::path& file)
{
	const std::vector<Surface> pictures = picturesIn(folder);
	// Not const, because the scaled blit writes the clipped rectangle back.
	std::vector<SDL_Rect> places = laidOut(pictures);
	// Starts at 1, so that a folder without pictures still gives a valid surface.
	int width = 1, height = 1;
	for (const SDL_Rect& place : places)
		width = std::max(width, place.x + place.w + gap), height = std::max(height, place.y + place.h + gap);

	const Surface sheet{SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32),
						SDL_FreeSurface};
	if (!sheet)
		throw std::runtime_error(SDL_GetError());
	SDL_FillRect(sheet.get(), nullptr, SDL_MapRGB(sheet->format, 0x70, 0x78, 0x80));
	for (std::size_t i = 0; i < pictures.size(); i++)
		SDL_BlitScaled(pictures[i].get(), nullptr, sheet.get(), &places[i]);
	if (IMG_SavePNG(sheet.get(), file.c_str()) != 0)
		throw std::runtime_error(SDL_GetError());
}

} // namespace art

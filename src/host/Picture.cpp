#include "host/Picture.h"

#include <SDL_image.h>
#include <algorithm>

#include "core/Length.h"
#include "core/Log.h"

namespace vestarn::host {

namespace {

constexpr int mostPixelsASide = 4096;

using Encoded = std::span<const std::uint8_t>;

struct Size {
	int w = 0, h = 0;
};

int bigEndian(Encoded bytes, std::size_t at, int count)
{
	int value = 0;
	for (const std::uint8_t byte : bytes.subspan(at, count))
		value = value << 8 | byte;
	return value;
}

Size pngSize(Encoded bytes)
{
	return bytes.size() < 24 ? Size{} : Size{bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)};
}

/** The size stands in the first frame header, behind any number of other segments. */
Size jpegSize(Encoded bytes)
{
	for (std::size_t at = 2; at + 9 <= bytes.size() && bytes[at] == 0xFF;) {
		const int marker = bytes[at + 1];
		const bool isFrame =
			marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
		if (isFrame)
			return {bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)};
		at += 2 + bigEndian(bytes, at + 2, 2);
	}
	return {};
}

struct Format {
	std::string_view start;
	Size (*size)(Encoded);
	SDL_Surface* (*decode)(SDL_RWops*);
};

constexpr Format formats[] = {
	{"\x89PNG\r\n\x1a\n", pngSize, IMG_LoadPNG_RW},
	{"\xFF\xD8", jpegSize, IMG_LoadJPG_RW},
};

/** Reads the size first: the decoder would take the memory for whatever a damaged picture claims. */
SDL_Surface* decode(Encoded bytes)
{
	for (const auto& [start, size, decode] : formats) {
		if (!std::string_view(reinterpret_cast<const char*>(bytes.data()), bytes.size()).starts_with(start))
			continue;
		const auto [w, h] = size(bytes);
		if (w < 1 || h < 1 || w > mostPixelsASide || h > mostPixelsASide)
			return nullptr;
		SDL_RWops* const file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
		SDL_Surface* const surface = decode(file);
		SDL_RWclose(file);
		return surface;
	}
	return nullptr;
}

bool has(const Picture& picture, int x, int y) { return x >= 0 && y >= 0 && x < picture.w && y < picture.h; }

} // namespace

PictureRef decodePicture(Encoded bytes)
{
	SDL_Surface* const surface = decode(bytes);
	if (!surface)
		return {};
	const auto picture = std::make_shared<Picture>(surface->w, surface->h);
	SDL_Surface* const copy = SDL_CreateRGBSurfaceWithFormatFrom(
		picture->pixels.data(), surface->w, surface->h, 32, surface->w * 4, SDL_PIXELFORMAT_ARGB8888);
	SDL_SetSurfaceBlendMode(surface, SDL_BLENDMODE_NONE);
	SDL_BlitSurface(surface, nullptr, copy, nullptr);
	SDL_FreeSurface(copy);
	SDL_FreeSurface(surface);
	return picture;
}

PictureRef blankPicture(int w, int h)
{
	return std::make_shared<Picture>(checkedLength(w, mostPixelsASide), checkedLength(h, mostPixelsASide));
}

int pictureWidth(const Picture& picture) { return picture.w; }

int pictureHeight(const Picture& picture) { return picture.h; }

std::uint32_t pixel(const Picture& picture, int x, int y)
{
	return has(picture, x, y) ? picture.pixels[static_cast<std::size_t>(y) * picture.w + x] : 0;
}

void setPixel(Picture& picture, int x, int y, std::uint32_t colour)
{
	if (!has(picture, x, y))
		return;
	picture.pixels[static_cast<std::size_t>(y) * picture.w + x] = colour;
	picture.forgetTextures();
}

Area Picture::placeIn(Pose pose, const Area& area) const
{
	Area place = area;
	int height = h;
	if (pose.isMirrored)
		place.x = w - place.x - place.w;
	for (int turned = 0; turned < pose.quarterTurns; turned++) {
		place = {height - place.y - place.h, place.x, place.h, place.w};
		height = height == h ? w : h;
	}
	return place;
}

Texture Picture::makeTexture(Pose pose) const
{
	const Area whole = placeIn(pose, {0, 0, w, h});
	const auto indexOf = [&](int x, int y) {
		const Area place = placeIn(pose, {x, y, 1, 1});
		return std::ptrdiff_t{place.y} * whole.w + place.x;
	};
	const std::ptrdiff_t first = indexOf(0, 0), right = indexOf(1, 0) - first, down = indexOf(0, 1) - first;
	std::vector<std::uint32_t> posed(pixels.size());
	for (int y = 0; y < h; y++)
		for (int x = 0; x < w; x++)
			posed[first + x * right + y * down] = pixels[static_cast<std::size_t>(y) * w + x];

	Texture texture(
		SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, whole.w, whole.h));
	if (!texture.get() || SDL_UpdateTexture(texture.get(), nullptr, posed.data(), whole.w * 4) != 0)
		Log::once(Log::Level::error, text("no texture of ", w, " x ", h, ": ", SDL_GetError()));
	return texture;
}

SDL_Texture* Picture::texture(Pose pose) const
{
	if (isChanged_) {
		for (Texture& each : textures_[0])
			each = {};
		for (Texture& each : textures_[1])
			each = {};
		isOpaque_ = std::ranges::all_of(pixels, [](std::uint32_t colour) { return colour >> 24 == 0xFF; });
		isChanged_ = false;
	}
	Texture& texture = textures_[pose.isMirrored][pose.quarterTurns];
	if (!texture.get() && !pixels.empty())
		texture = makeTexture(pose);
	return texture.get();
}

} // namespace vestarn::host

/*
 * Turns PNG and JPEG bytes into ARGB pixels with SDL_image. Both ways in go through find(), which
 * recognises the format by its first bytes, reads the size from the headers and refuses what is
 * too large before the decoder runs. The pixels are then converted by a blit straight into the
 * result's own memory.
 */
#include "host/PictureFile.h"

#include <SDL_image.h>
#include <algorithm>
#include <string_view>
#include <utility>

namespace vestarn::host {

namespace {

constexpr int mostPixelsASide = 4096, mostPixels = 4'000'000;
constexpr std::size_t mostBytes = 4 << 20;

using Encoded = std::span<const std::uint8_t>;

// 0 x 0 stands for a size that couldn't be read, and find() refuses it.
struct Size {
	int w = 0, h = 0;
};

// Callers make sure that the bytes are there. The bytes 00 00 01 2C give 300; four bytes with the
// highest bit set give a negative number, which callers refuse.
int bigEndian(Encoded bytes, std::size_t at, int count)
{
	int value = 0;
	for (const std::uint8_t byte : bytes.subspan(at, count))
		value = value << 8 | byte;
	return value;
}

/** The decoder would read on behind the end: two thousand million bytes of nothing take most of a second. */
bool hasTrueLengths(Encoded bytes)
{
	constexpr int signature = 8, frame = 12; // of a chunk: its length, its name, a checksum
	for (std::size_t at = signature; at + frame <= bytes.size();) {
		const int length = bigEndian(bytes, at, 4);
		// The limit also keeps the sum below from overflowing, and each round moves on by at least
		// 12 bytes, so the loop ends.
		if (length < 0 || std::cmp_greater(length, bytes.size()))
			return false;
		if (bigEndian(bytes, at + 4, 4) == 0x49454E44) // IEND
			return true;
		at += frame + length;
	}
	return true;
}

Size pngSize(Encoded bytes)
{
	// Signature, length and name of the first chunk take 16 bytes; width and height follow with
	// four each.
	if (bytes.size() < 24 || !hasTrueLengths(bytes))
		return {};
	return {bigEndian(bytes, 16, 4), bigEndian(bytes, 20, 4)};
}

/** The size stands in the first frame header, behind any number of other segments. */
Size jpegSize(Encoded bytes)
{
	// Starts behind the two bytes that open the file. The nine bytes asked for reach to the end of
	// the width in a frame header.
	for (std::size_t at = 2; at + 9 <= bytes.size() && bytes[at] == 0xFF;) {
		const int marker = bytes[at + 1];
		// The three exceptions lie within the range of the frame markers but begin other segments.
		const bool isFrame =
			marker >= 0xC0 && marker <= 0xCF && marker != 0xC4 && marker != 0xC8 && marker != 0xCC;
		// Height stands before width in the file.
		if (isFrame)
			return {bigEndian(bytes, at + 7, 2), bigEndian(bytes, at + 5, 2)};
		// The length counts its own two bytes but not the marker's: a segment of length 16 moves
		// on by 18.
		at += 2 + bigEndian(bytes, at + 2, 2);
	}
	return {};
}

struct Format {
	std::string_view start;
	Size (*size)(Encoded);
	SDL_Surface* (*decode)(SDL_RWops*);
};

// None of the starts contains a zero byte, at which a string_view made from a literal would end.
constexpr Format formats[] = {
	{"\x89PNG\r\n\x1a\n", pngSize, IMG_LoadPNG_RW},
	{"\xFF\xD8", jpegSize, IMG_LoadJPG_RW},
};

struct Found {
	const Format* format;
	Size size;
};

/** Reads the size first: the decoder would take the memory for whatever a damaged picture claims. */
std::optional<Found> find(Encoded bytes)
{
	if (bytes.size() > mostBytes)
		return std::nullopt;
	const std::string_view file(reinterpret_cast<const char*>(bytes.data()), bytes.size());
	const auto format =
		std::ranges::find_if(formats, [&](const Format& each) { return file.starts_with(each.start); });
	if (format == std::end(formats))
		return std::nullopt;
	const auto [w, h] = format->size(bytes);
	// The sides are checked first, so the product is at most 4096 x 4096 and fits an int. 4000 x
	// 1000 just passes, 4000 x 1001 doesn't.
	if (w < 1 || h < 1 || w > mostPixelsASide || h > mostPixelsASide || w * h > mostPixels)
		return std::nullopt;
	return Found{format, {w, h}};
}

SDL_Surface* decodeAsItIs(Encoded bytes)
{
	const auto found = find(bytes);
	if (!found)
		return nullptr;
	SDL_RWops* const file = SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
	SDL_Surface* const surface = found->format->decode(file);
	// The decoders leave the stream open, so it is closed here also when they fail.
	SDL_RWclose(file);
	return surface;
}

} // namespace

std::optional<Pixels> decode(Encoded bytes)
{
	SDL_Surface* const surface = decodeAsItIs(bytes);
	if (!surface)
		return std::nullopt;
	Pixels pixels{surface->w, surface->h, {}};
	pixels.colours.resize(static_cast<std::size_t>(pixels.w) * pixels.h);
	// A surface around the vector's memory: the blit writes into the result, and freeing the
	// surface leaves the pixels alone.
	SDL_Surface* const copy = SDL_CreateRGBSurfaceWithFormatFrom(pixels.colours.data(), pixels.w, pixels.h,
																 32, pixels.w * 4, SDL_PIXELFORMAT_ARGB8888);
	// Blending would mix translucent pixels with the empty target instead of copying their alpha.
	SDL_SetSurfaceBlendMode(surface, SDL_BLENDMODE_NONE);
	SDL_BlitSurface(surface, nullptr, copy, nullptr);
	SDL_FreeSurface(copy);
	SDL_FreeSurface(surface);
	return pixels;
}

std::optional<Pixels> decodeIfSmall(Encoded bytes)
{
	constexpr int small = 100'000;
	const auto found = find(bytes);
	// 400 x 250 is still decoded at once, 400 x 251 is not. Only the headers of a large picture
	// have been read, so damage behind them shows when its colours are decoded.
	if (found && found->size.w * found->size.h > small)
		return Pixels{found->size.w, found->size.h, {}};
	return decode(bytes);
}

} // namespace vestarn::host

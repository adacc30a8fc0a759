#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>

/**
 * Drawing in screen pixels, on the main thread and inside a paint only. Loading, measuring and changing
 * pixels work everywhere: a picture is plain pixels until it is first painted.
 */
namespace vestarn::host {

struct Area {
	int x, y, w, h;

	bool isEmpty() const { return w <= 0 || h <= 0; }
	Area cutTo(const Area& other) const;
	bool operator==(const Area&) const = default;
};

/** Each part 0 to 1. */
struct Colour {
	float r = 0, g = 0, b = 0, a = 1;
	bool operator==(const Colour&) const = default;
};

class Picture;
using PictureRef = std::shared_ptr<Picture>;

/** None when the bytes are no picture, or one of more than 4096 pixels a side or 4 million together. */
PictureRef decodePicture(std::span<const std::uint8_t> bytes);
PictureRef blankPicture(int w, int h);
int pictureWidth(const Picture& picture);
int pictureHeight(const Picture& picture);

/** 0xAARRGGBB; outside the picture nothing is read or written. */
std::uint32_t pixel(const Picture& picture, int x, int y);
void setPixel(Picture& picture, int x, int y, std::uint32_t colour);

/** How a region is put on the screen. */
struct Look {
	bool isMirrored = false;   // left to right
	bool isUpsideDown = false; // top to bottom
	int turn = 0;              // degrees clockwise, a multiple of 90
	Area uncut{};              // with a turn: the rectangle about whose centre it turns
	float opacity = 1;
};

/**
 * Stretches `source` over `target`. What of the source lies outside the picture is cut, and the target with
 * it.
 */
void drawPicture(const Picture& picture, const Area& source, const Area& target, const Look& look = {});

void fillArea(const Area& area, const Colour& colour);

/** One pixel thick, both ends included. */
void drawLine(int x1, int y1, int x2, int y2, const Colour& colour);

/** The circle of a diameter in the square at (x, y); thickness 0 fills it. */
void drawCircle(int x, int y, int diameter, int thickness, const Colour& colour);

/** Outside it nothing shows of what is drawn from now on. None: the whole screen. */
void setClip(const std::optional<Area>& area);

class Font;
using FontRef = std::shared_ptr<Font>;

/**
 * The face of a resource such as "FontSys/x2/chelthm"; a face of the system when it is missing or damaged.
 */
FontRef openFont(const std::string& resource);

struct TextSize {
	int w, h;
};

TextSize measureText(Font& font, std::string_view text);

enum class Anchor { left, centre, right };

/** (x, y) is the top of the text and its left end, centre or right end. */
void drawText(Font& font, std::string_view text, int x, int y, Anchor anchor, const Colour& colour);

/** Whether the texts from now on belong to things in the world. */
void labelMap(bool isMap);

} // namespace vestarn::host

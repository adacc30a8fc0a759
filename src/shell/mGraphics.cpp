/*
 * Turns drawing calls in logical pixels into host calls in physical ones. translate, setClip and
 * setColor change a shared state, and each later call reads it: onScreen multiplies by the zoom
 * and adds the translation, then the clip is applied. Fills and plain regions are cut by
 * arithmetic before they reach the host, while slanted lines, circles, text and scaled regions
 * that stick out have the host cut them. Callers must therefore set the state before they draw.
 */
#include "shell/mGraphics.h"

#include <algorithm>
#include <cstdlib>

#include "host/Device.h"
#include "host/Host.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/Pale.h"

namespace vestarn {

namespace {

/** Mirrored, upside down, then turned clockwise; in the order of the transforms. */
constexpr host::Look looks[] = {
	{},
	{.isUpsideDown = true},
	{.isMirrored = true},
	{.isMirrored = true, .isUpsideDown = true},
	{.isMirrored = true, .turn = 270},
	{.turn = 90},
	{.turn = 270},
	{.isUpsideDown = true, .turn = 270},
};

// A transform outside the table draws the picture as it is.
host::Look lookOf(int transform)
{
	return looks[transform >= 0 && transform < static_cast<int>(std::size(looks)) ? transform : 0];
}

/** Moves an area that stands with its corner on the anchor point to where the anchor wants it. */
host::Area anchored(host::Area area, int anchor)
{
	// The anchor is a set of bits, one choice for each direction; without any, the point is the
	// upper left corner. An area of 30 by 20 at (100, 50) with HCENTER and BOTTOM moves to (85,
	// 30).
	if (anchor & mGraphics::HCENTER)
		area.x -= area.w / 2;
	if (anchor & mGraphics::RIGHT)
		area.x -= area.w;
	if (anchor & mGraphics::VCENTER)
		area.y -= area.h / 2;
	if (anchor & mGraphics::BOTTOM)
		area.y -= area.h;
	return area;
}

host::Colour paled(host::Colour colour)
{
	// Multiplies, so a colour that is already translucent gets fainter still.
	colour.a *= Pale::strength;
	return colour;
}

/** The host cuts what is drawn meanwhile. Regions and fills are cut beforehand, which is cheaper. */
class HostClip {
public:
	explicit HostClip(const std::optional<host::Area>& area) : isNeeded_(area)
	{
		if (isNeeded_)
			host::setClip(area);
	}
	~HostClip()
	{
		// Leaves the host with no clip at all rather than the one before, so two of these must not
		// be nested.
		if (isNeeded_)
			host::setClip({});
	}
	HostClip(const HostClip&) = delete;
	HostClip& operator=(const HostClip&) = delete;

private:
	const bool isNeeded_;
};

} // namespace

void ScaleGUI::initScaleGUI()
{
	WIDTH = host::isPC() ? 1024 : host::physicalWidth();
	HEIGHT = host::isPC() ? 600 : host::physicalHeight();
}

void mGraphics::translate(int tx, int ty)
{
	now_.translateX += tx * zoomLevel;
	now_.translateY += ty * zoomLevel;
}

void mGraphics::shift(int pixelsX, int pixelsY)
{
	// Physical pixels, unlike translate: at zoom 2 a shift by 1 is half a logical pixel.
	now_.translateX += pixelsX;
	now_.translateY += pixelsY;
}

int mGraphics::getTranslateX() const { return now_.translateX / zoomLevel; }
int mGraphics::getTranslateY() const { return now_.translateY / zoomLevel; }

void mGraphics::setClip(int x, int y, int w, int h)
{
	now_.clip = {x * zoomLevel, y * zoomLevel, w * zoomLevel, h * zoomLevel};
	// The translation of this moment is noted beside the clip, so that a later translate does not
	// move the clip.
	now_.clipTX = now_.translateX;
	now_.clipTY = now_.translateY;
}

void mGraphics::reset()
{
	now_.translateX = now_.translateY = 0;
	now_.clip.reset();
}

void mGraphics::setColor(int rgb) { setColor(rgb, 1); }

void mGraphics::setColor(int rgb, float alpha)
{
	// Divides by 256, so 0x80 gives exactly 0.5 and 0xFF gives 0.99609375, a little less than
	// full.
	const auto part = [&](int shift) { return static_cast<float>(rgb >> shift & 0xFF) / 256; };
	now_.colour = {part(16), part(8), part(0), std::clamp(alpha, 0.0f, 1.0f)};
}

host::Area mGraphics::onScreen(int x, int y, int w, int h) const
{
	return {x * zoomLevel + now_.translateX, y * zoomLevel + now_.translateY, w * zoomLevel, h * zoomLevel};
}

host::Area mGraphics::placed(host::Area clip) const
{
	// While something is translated, the clip gets the translation noted by setClip: set at 10
	// under a translation of 30, it stays at 40 even if the translation is 50 by now. With no
	// translation in force it counts from the corner of the screen.
	if (now_.translateX != 0 || now_.translateY != 0) {
		clip.x += now_.clipTX;
		clip.y += now_.clipTY;
	}
	return clip;
}

std::optional<host::Area> mGraphics::clipOnScreen() const
{
	return now_.clip ? std::optional(placed(*now_.clip)) : std::nullopt;
}

host::Area mGraphics::cutToClip(const host::Area& region, int transform) const
{
	if (!now_.clip)
		return region;
	host::Area clip = *now_.clip;
	// An arrow that points down may stand out of the clip that it lies in.
	if (transform == TRANS_ROT90 && region.y > clip.y && region.y + region.w < clip.y + clip.h)
		clip = {0, 0, GameCanvas::w * zoomLevel, GameCanvas::h * zoomLevel};
	return region.cutTo(placed(clip));
}

void mGraphics::fillRect(int x, int y, int w, int h)
{
	const host::Area area = cutToClip(onScreen(x, y, w, h), TRANS_NONE);
	if (!area.isEmpty())
		host::fillArea(area, paled(now_.colour));
}

void mGraphics::drawRect(int x, int y, int w, int h)
{
	// The right and lower edges lie at x + w and y + h, so a rectangle of 10 by 5 covers 11 by 6
	// pixels.
	fillRect(x, y, w, 1);
	fillRect(x, y, 1, h);
	fillRect(x + w, y, 1, h + 1);
	fillRect(x, y + h, w + 1, 1);
}

void mGraphics::drawRoundRect(int x, int y, int w, int h, int arcWidth, int arcHeight)
{
	drawRect(x, y, w, h);
}
void mGraphics::fillRoundRect(int x, int y, int w, int h, int arcWidth, int arcHeight)
{
	fillRect(x, y, w, h);
}

void mGraphics::drawLine(int x1, int y1, int x2, int y2)
{
	// Level and upright lines are fills, which leave out the far end: from 3 to 8 the pixels 3 to
	// 7 are filled.
	if (y1 == y2)
		return fillRect(std::min(x1, x2), y1, std::abs(x2 - x1), 1);
	if (x1 == x2)
		return fillRect(x1, std::min(y1, y2), 1, std::abs(y2 - y1));
	const host::Area from = onScreen(x1, y1, 0, 0);
	const host::Area to = onScreen(x2, y2, 0, 0);
	// Slanted lines are drawn at full strength, whatever alpha was set.
	host::Colour opaque = now_.colour;
	opaque.a = 1;
	const HostClip clip(clipOnScreen());
	host::drawLine(from.x, from.y, to.x, to.y, opaque);
}

void mGraphics::fillCircle(int x, int y, int diameter) { circle(x, y, diameter, 0); }

void mGraphics::drawCircle(int x, int y, int diameter, int thickness)
{
	// At least 1, because circle takes a thickness of 0 to mean a filled disc.
	circle(x, y, diameter, std::max(thickness, 1));
}

void mGraphics::circle(int x, int y, int diameter, int thickness)
{
	const host::Area square = onScreen(x, y, diameter, diameter);
	if (square.isEmpty())
		return;
	const HostClip clip(clipOnScreen());
	host::drawCircle(square.x, square.y, square.w, thickness * zoomLevel, paled(now_.colour));
}

void mGraphics::drawRegion(const Ref<Image>& image, int x0, int y0, int w0, int h0, int transform, int x,
						   int y, int anchor)
{
	if (!image)
		return;
	// Anchored at its full size before the cut; otherwise a partly hidden picture would shift.
	const host::Area whole = anchored(onScreen(x, y, w0, h0), anchor);
	const host::Area shown = cutToClip(whole, transform);
	if (shown.isEmpty())
		return;

	host::Look look = lookOf(transform);
	look.uncut = whole;
	look.opacity = Pale::strength;
	// What the clip took off each side on the screen must also be left out of the source. With 5
	// of 20 pixels cut at the left, a plain picture is read from x0 + 5; a mirrored one is read
	// from x0, since its left side on the screen is its right side in the source.
	const int cutLeft = shown.x - whole.x;
	const int cutTop = shown.y - whole.y;
	const int cutRight = whole.w - shown.w - cutLeft;
	const int cutBottom = whole.h - shown.h - cutTop;
	const host::Area source{x0 * zoomLevel + (look.isMirrored ? cutRight : cutLeft),
							y0 * zoomLevel + (look.isUpsideDown ? cutBottom : cutTop), shown.w, shown.h};
	host::drawPicture(*image->texture, source, shown, look);
}

void mGraphics::drawImage(const Ref<Image>& image, int x, int y, int anchor)
{
	drawRegion(image, 0, 0, getImageWidth(image), getImageHeight(image), TRANS_NONE, x, y, anchor);
}

void mGraphics::drawImageScale(const Ref<Image>& image, int x, int y, int w, int h, int tranform)
{
	if (!image || w < 1 || h < 1)
		return;
	// Every transform but TRANS_NONE mirrors here.
	const bool isMirrored = tranform != TRANS_NONE;
	// A mirrored picture lies to the left of x.
	const host::Area target = onScreen(isMirrored ? x - w : x, y, w, h);
	host::drawPicture(*image->texture, {0, 0, image->w, image->h}, target, {.isMirrored = isMirrored});
}

void mGraphics::drawRegionScale(const Ref<Image>& image, int sourceX, int sourceY, int sourceW, int sourceH,
								int transform, int x, int y, int width, int height, int anchor, int alpha)
{
	if (!image || width < 1 || height < 1 || sourceW < 1 || sourceH < 1)
		return;
	const host::Area source{sourceX * zoomLevel, sourceY * zoomLevel, sourceW * zoomLevel,
							sourceH * zoomLevel};
	const host::Look look{.isMirrored = transform == TRANS_MIRROR,
						  .opacity = static_cast<float>(std::clamp(alpha, 0, 255)) / 255};
	const host::Area place = anchored(onScreen(x, y, width, height), anchor);
	const std::optional<host::Area> clip = clipOnScreen();
	// The source has another scale than the target, so the part cut off is not worked out here.
	// The host clips instead, and only when the picture sticks out of the clip.
	const bool isInside = !clip || place.cutTo(*clip) == place;
	const HostClip cut(isInside ? std::nullopt : clip);
	host::drawPicture(*image->texture, source, place, look);
}

void mGraphics::drawString(std::string_view s, int x, int y, host::Font& font, host::Anchor anchor,
						   const host::Colour& colour)
{
	// Only the corner is needed: the host places the text around this point by its anchor.
	const host::Area place = onScreen(x, y, 0, 0);
	const HostClip clip(clipOnScreen());
	host::drawText(font, s, place.x, place.y, anchor, paled(colour));
}

} // namespace vestarn

#include "host/Drawing.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "host/Picture.h"

namespace vestarn::host {

namespace {

std::optional<Area> clip;        // what the next drawing shall be cut by
std::optional<Area> clipInForce; // what the renderer cuts by

SDL_Rect rectangle(const Area& area) { return {area.x, area.y, area.w, area.h}; }

SDL_FRect realRectangle(const Area& area)
{
	return {static_cast<float>(area.x), static_cast<float>(area.y), static_cast<float>(area.w),
			static_cast<float>(area.h)};
}

/** Tells the renderer of a new clip only when something is drawn in it. False when nothing can show. */
bool applyClip()
{
	if (clip != clipInForce) {
		const SDL_Rect area = clip ? rectangle(*clip) : SDL_Rect{};
		SDL_RenderSetClipRect(renderer, clip ? &area : nullptr);
		clipInForce = clip;
	}
	return !clip || !clip->isEmpty();
}

std::uint8_t byteOf(float part)
{
	return static_cast<std::uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
}

/** Blending costs much in software, and an opaque colour needs none. */
void useColour(const Colour& colour)
{
	const auto [r, g, b, a] = bytesOf(colour);
	SDL_SetRenderDrawBlendMode(renderer, a == 255 ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
	SDL_SetRenderDrawColor(renderer, r, g, b, a);
}

/** One side of a region: cuts what its source has outside the picture, and the target in proportion. */
void cutSide(int& sourceAt, int& sourceLength, int& targetAt, int& targetLength, int pictureLength,
			 bool isFlipped)
{
	const int before = std::clamp(-sourceAt, 0, sourceLength);
	const int after = std::clamp(sourceAt + sourceLength - pictureLength, 0, sourceLength - before);
	if (before == 0 && after == 0)
		return;
	const auto onTarget = [&, whole = targetLength, of = sourceLength](int length) {
		return static_cast<int>(std::int64_t{length} * whole / of);
	};
	targetAt += onTarget(isFlipped ? after : before);
	targetLength -= onTarget(before) + onTarget(after);
	sourceAt += before;
	sourceLength -= before + after;
}

/**
 * Turns an area about the centre of another. A quarter turn with an odd sum of sides would land between the
 * pixels, so its centre moves by half a pixel.
 */
Area turned(const Area& area, const Area& about, int quarterTurns)
{
	const bool isQuarter = quarterTurns % 2 != 0;
	const bool isBetweenPixels = isQuarter && (about.w + about.h) % 2 != 0;
	const auto twiceCentre = [&](int start, int side) {
		return 2 * start + side - (isBetweenPixels ? side % 2 : 0);
	};
	const int x2 = twiceCentre(about.x, about.w), y2 = twiceCentre(about.y, about.h);

	Area result = area;
	if (quarterTurns >= 2)
		result = {x2 - result.x - result.w, y2 - result.y - result.h, result.w, result.h};
	if (isQuarter)
		result = {(x2 + y2) / 2 - result.y - result.h, (y2 - x2) / 2 + result.x, result.h, result.w};
	return result;
}

/** Upside down is the same as mirrored and turned by half. */
Pose poseOf(const Look& look)
{
	return {.isMirrored = look.isMirrored != look.isUpsideDown,
			.quarterTurns = (look.turn / 90 + (look.isUpsideDown ? 2 : 0)) & 3};
}

/** The largest whole number that is odd or even like `like` and whose square is at most `limit`; -1: none. */
std::int64_t rootLike(std::int64_t limit, std::int64_t like)
{
	if (limit < 0)
		return -1;
	auto root = static_cast<std::int64_t>(std::sqrt(static_cast<double>(limit)));
	root -= root * root > limit;
	return root - (root + like) % 2;
}

} // namespace

Area Area::cutTo(const Area& other) const
{
	const int left = std::max(x, other.x), top = std::max(y, other.y);
	return {left, top, std::max(0, std::min(x + w, other.x + other.w) - left),
			std::max(0, std::min(y + h, other.y + other.h) - top)};
}

SDL_Color bytesOf(const Colour& colour)
{
	return {byteOf(colour.r), byteOf(colour.g), byteOf(colour.b), byteOf(colour.a)};
}

void beginPicture()
{
	Texture::freeDropped();
	Picture::beginPaint();
	drawOnPicture();
	forgetShownTexts();
	clip.reset();
	applyClip();
	useColour({});
	SDL_RenderClear(renderer);
}

void drawPicture(const Picture& picture, const Area& source, const Area& target, const Look& look)
{
	Area from = source, to = target;
	if (from.isEmpty() || to.isEmpty())
		return;
	cutSide(from.x, from.w, to.x, to.w, picture.w, look.isMirrored);
	cutSide(from.y, from.h, to.y, to.h, picture.h, look.isUpsideDown);
	if (from.isEmpty() || to.isEmpty() || !applyClip())
		return;
	const Pose pose = poseOf(look);
	SDL_Texture* const texture = picture.texture(pose);
	if (!texture)
		return;

	if (look.turn != 0)
		to = turned(to, look.uncut.isEmpty() ? target : look.uncut, look.turn / 90 & 3);
	const SDL_Rect part = rectangle(picture.placeIn(pose, from));
	const SDL_FRect place = realRectangle(to);
	const std::uint8_t opacity = byteOf(look.opacity);
	const bool isSolid = picture.isOpaque() && opacity == 255;
	SDL_SetTextureBlendMode(texture, isSolid ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
	SDL_SetTextureAlphaMod(texture, opacity);
	SDL_RenderCopyF(renderer, texture, &part, &place);
}

void fillArea(const Area& area, const Colour& colour)
{
	if (area.isEmpty() || !applyClip())
		return;
	useColour(colour);
	const SDL_Rect place = rectangle(area);
	SDL_RenderFillRect(renderer, &place);
	if (colour.a >= 1)
		coverShownTexts(clip ? area.cutTo(*clip) : area);
}

void drawLine(int x1, int y1, int x2, int y2, const Colour& colour)
{
	if (!applyClip())
		return;
	useColour(colour);
	SDL_RenderDrawLine(renderer, x1, y1, x2, y2);
}

/**
 * Row by row. Lengths are doubled, so that the centre is a whole number also with an even diameter. A point
 * belongs to the circle when its middle does, and to a ring when it does not lie within the hole.
 */
void drawCircle(int x, int y, int diameter, int thickness, const Colour& colour)
{
	const std::int64_t d = diameter;
	const std::int64_t hole = thickness > 0 ? std::max<std::int64_t>(0, d - 2 * std::int64_t{thickness}) : 0;
	const Area whole{x, y, diameter, diameter};
	const Area visible = whole.cutTo(screen);
	if (visible.isEmpty() || !applyClip())
		return;

	static std::vector<SDL_Rect> rows;
	rows.clear();
	const auto addRow = [&](int row, std::int64_t from, std::int64_t to) {
		const auto left = static_cast<int>(whole.x + (d - 1 + from) / 2);
		rows.push_back({left, row, static_cast<int>((to - from) / 2 + 1), 1});
	};
	for (int row = visible.y; row < visible.y + visible.h; row++) {
		const std::int64_t up = 2 * std::int64_t{row - whole.y} - (d - 1);
		const std::int64_t outer = rootLike(d * d - up * up, d - 1);
		const std::int64_t inner = rootLike(hole * hole - up * up - 1, d - 1);
		if (inner < 0) {
			addRow(row, -outer, outer);
		} else if (outer > inner) {
			addRow(row, -outer, -inner - 2);
			addRow(row, inner + 2, outer);
		}
	}
	useColour(colour);
	SDL_RenderFillRects(renderer, rows.data(), static_cast<int>(rows.size()));
}

void setClip(const std::optional<Area>& area) { clip = area; }

Area visiblePart(const Area& area)
{
	const Area onScreen = area.cutTo(screen);
	return clip ? onScreen.cutTo(*clip) : onScreen;
}

void placeTexture(SDL_Texture* texture, const Area& area)
{
	if (!applyClip())
		return;
	const SDL_FRect place = realRectangle(area);
	SDL_RenderCopyF(renderer, texture, nullptr, &place);
}

} // namespace vestarn::host

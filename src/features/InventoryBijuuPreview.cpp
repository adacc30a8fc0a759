/*
 * Draws the beast that a character keeps, as a small animated preview in a given box. Its template
 * gives a frame for the current tick, the frame gives parts cut from one sheet, and the bounds
 * around them give a common scale and a centred origin. The parts are then drawn in two passes,
 * back before front. While the template is still missing, a loading text takes the picture's
 * place.
 */
#include <algorithm>
#include <cstdint>
#include <vector>

#include "chars/Char.h"
#include "chars/CharItems.h"
#include "data/WorldRecords.h"
#include "features/InventoryBijuuPacket.h"
#include "features/renderers/BeastKinds.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn::InventoryBijuuPreview {

namespace {

/** A part of the beast: where its picture lies on the sheet, and where it goes. */
struct Part {
	// A reference into the template: parts must not outlive it. paint holds a Ref to it
	// throughout.
	const ImageInfo& from;
	int dx, dy;
	bool isMirrored, isOnTop;
};

std::vector<Part> partsOf(const MobTemplate& kind, const Frame& frame)
{
	std::vector<Part> parts;
	// The three arrays describe the same parts, so the shortest one limits the loop.
	const int count = std::min({frame.dx.length(), frame.dy.length(), frame.idImg.length()});
	for (int i = 0; i < count; i++) {
		// The byte is taken as unsigned, so a stored -2 means region 254.
		const int region = static_cast<std::uint8_t>(frame.idImg[i]);
		if (kind.imginfo.has(region) && kind.imginfo[region].w > 0 && kind.imginfo[region].h > 0)
			parts.push_back({kind.imginfo[region], frame.dx[i], frame.dy[i],
							 frame.flip.has(i) && frame.flip[i] == 1,
							 frame.onTop.has(i) && frame.onTop[i] != 0});
	}
	return parts;
}

/** The one that its walk shows now. */
const Frame& currentFrame(const MobTemplate& kind)
{
	const auto& walk = kind.frameBossMove;
	const int steps = walk ? walk.length() : 0;
	// A step lasts two ticks: with 3 steps, ticks 0 and 1 show the first, 4 and 5 the third, and 6
	// starts again. Without a walk it is frame 0.
	const int number = steps > 0 ? static_cast<std::uint8_t>(walk[GameCanvas::gameTick / 2 % steps]) : 0;
	return kind.frameBoss[kind.frameBoss.has(number) ? number : 0];
}

struct Bounds {
	explicit Bounds(const std::vector<Part>& parts)
	{
		for (const Part& part : parts) {
			left = std::min(left, part.dx), right = std::max(right, part.dx + part.from.w);
			top = std::min(top, part.dy), bottom = std::max(bottom, part.dy + part.from.h);
		}
	}
	int width() const { return right - left; }
	int height() const { return bottom - top; }

	// Starts inside out, so the first part sets the four edges. Without parts it stays so and the
	// sizes are negative.
	int left = INT16_MAX, top = INT16_MAX, right = INT16_MIN, bottom = INT16_MIN;
};

} // namespace

bool paint(mGraphics& g, const Ref<Char>& player, int x, int y, int width, int height)
{
	if (!player || player->items->bijuuTemplateId <= 0)
		return false;
	const Ref<MobTemplate> kind = BeastKinds::wanted(player->items->bijuuTemplateId);
	if (!kind)
		return false;
	if (BeastKinds::isMissing(*kind)) {
		// True although the beast isn't drawn: the text fills the box.
		mFont::tahoma_7_grey->drawString(g, "Đang tải...", x + width / 2, y + height / 2, mFont::CENTER);
		return true;
	}
	if (!BeastKinds::isDrawable(kind))
		return false;
	const std::vector<Part> parts = partsOf(*kind, currentFrame(*kind));
	const Bounds bounds(parts);
	// Must come before the scale: it keeps out the negative bounds of no parts and a box with no
	// room inside its margin.
	if (parts.empty() || width <= 4 || height <= 4)
		return false;
	// Leaves 4 pixels in both directions and doesn't enlarge. A beast of 100 by 80 in a box of 54
	// by 44 gets 0.5, and the 4 pixels left over are split evenly.
	const double scale = std::min({1.0, (width - 4.0) / bounds.width(), (height - 4.0) / bounds.height()});
	const auto scaled = [&](int length) { return static_cast<int>(scale * length); };
	x += (width - scaled(bounds.width())) / 2;
	y += (height - scaled(bounds.height())) / 2;
	for (const bool isOnTop : {false, true})
		for (const Part& part : parts)
			if (part.isOnTop == isOnTop)
				g.drawRegionScale(kind->imgs[0], part.from.x0, part.from.y0, part.from.w, part.from.h,
								  part.isMirrored ? mGraphics::TRANS_MIRROR : mGraphics::TRANS_NONE,
								  x + scaled(part.dx - bounds.left), y + scaled(part.dy - bounds.top),
								  std::max(1, scaled(part.from.w)), std::max(1, scaled(part.from.h)),
								  mGraphics::TOP | mGraphics::LEFT, 255);
	return true;
}

} // namespace vestarn::InventoryBijuuPreview

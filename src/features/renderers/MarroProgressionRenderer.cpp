/*
 * Draws the signs of a character's progress and picks their colours and fonts by level. Chakra and
 * reputation levels pass through shownLevel before they index a table or a picture set, while VIP
 * levels go to their set as they are and rely on it to answer none outside its range. Pictures
 * load on first use; chakra and reputation fall back to drawn shapes when one is missing, a VIP
 * badge to nothing. Movement comes from GameCanvas::gameTick alone, so no painter keeps state
 * between frames.
 */
#include "features/renderers/MarroProgressionRenderer.h"

#include <algorithm>
#include <cstdlib>

#include "core/Text.h"
#include "features/renderers/PictureSet.h"
#include "features/renderers/Shapes.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn::MarroProgressionRenderer {

namespace {

// One entry for each shown level, 0 to 9; the three colour tables must keep ten entries, as they
// are indexed without a further check.
constexpr int chakraColors[] = {0x3584D6, 0x2AAAE2, 0x25C6B8, 0x49B86C, 0xE08A36,
								0xE35C4B, 0x8E63D8, 0xC05ACB, 0xF2D46B, 0xE7C45B};
constexpr int chakraDarkColors[] = {0x173D67, 0x15536E, 0x135F59, 0x245B36, 0x6B401B,
									0x6A2A23, 0x452E69, 0x5C2B62, 0x706129, 0x3B315F};
constexpr int reputationColors[] = {0x77818E, 0xB07842, 0xAEB8C5, 0x36B8A0, 0x4C9BD8,
									0xA960C5, 0xCC5B50, 0xD58A32, 0xE7D9A5, 0xE7C45B};

constinit PictureSet<10> chakraImages([](int level) {
	return text("MarroProgression/Chakra/chakra_0", level);
});
constinit PictureSet<10> reputationImages([](int level) {
	return text("MarroProgression/Reputation/reputation_0", level);
});
constinit PictureSet<3> vipImages([](int index) { return text("MarroProgression/Vip/vip_0", index + 1); });

// VIP levels count from 1 and the set from 0. Level 0 becomes -1, for which the set gives none.
const Ref<Image>& vipImage(int level) { return vipImages[level - 1]; }

void drawHexagon(mGraphics& g, int x, int y, int rx, int ry)
{
	// Half the length of the flat upper and lower edges: rx 12 gives 6. The first corner is
	// repeated at the end to close the outline.
	const int a = std::max(2, rx / 2);
	drawPath(g, x, y, {{-rx, 0}, {-a, -ry}, {a, -ry}, {rx, 0}, {a, ry}, {-a, ry}, {-rx, 0}});
}

/** Stands for a picture that is missing. */
void paintChakraFallback(mGraphics& g, int level, int x, int y, int seed)
{
	// The remainder is taken before abs, so every seed gives an offset of 0 to 30 and neighbours
	// don't pulse in step. At level 9, b runs from 4 to 6.
	const int pulse = swing(GameCanvas::gameTick + std::abs(seed % 31), 12), b = level / 2 + pulse / 6;
	g.setColor(chakraDarkColors[level]);
	drawHexagon(g, x, y - 2, b + 12, level / 3 + 4);
	g.setColor(chakraColors[level]);
	drawHexagon(g, x, y - 2, b + 10, level / 3 + 3);
}

void paintChakraParticles(mGraphics& g, int level, int x, int y, int seed, int phase)
{
	g.setColor(chakraColors[level]);
	for (int k = 0; k < level / 3 + 1; k++) {
		// Summed in 64 bits, as a large seed could overflow an int and abs has no answer for the
		// smallest one.
		const std::int64_t s = std::int64_t{seed} + 3 * phase + 11 * k;
		// dx spreads the sparks evenly about x: at level 9 it is 0 to 46 and the start is x - 23,
		// so they reach from x - 23 to x + 23. dy grows with the phase, which makes them rise and
		// start again below.
		const int dx = static_cast<int>(std::abs(s) % (2 * level + 29)), dy = (phase + 7 * k) % (level + 12);
		drawSpark(g, x - level - 14 + dx, y - 9 - dy, level >= 7 && (phase + k) % 2 == 0 ? 2 : 1);
	}
}

void paintReputationFallback(mGraphics& g, int level, int x, int y)
{
	g.setColor(0x202733);
	drawDiamond(g, x, y, 4);
	g.setColor(reputationColors[level]);
	drawDiamond(g, x, y, 2);
	drawSpark(g, x, y, 1);
}

void paintBadge(mGraphics& g, const Ref<Image>& image, int x, int y, int width, int height, int anchor)
{
	constexpr int alpha = 245;
	g.drawRegionScale(image, 0, 0, image->getWidth(), image->getHeight(), mGraphics::TRANS_NONE, x, y, width,
					  height, anchor, alpha);
}

} // namespace

void paintChakraAura(mGraphics& g, int level, int x, int y, int charId)
{
	if (level < 0)
		return;
	level = shownLevel(level);
	const Ref<Image>& image = chakraImages[level];
	if (!image)
		return paintChakraFallback(g, level, x, y, charId);
	// Phase runs 0 to 23, one full swing of top 12, so the pulse has no jump where it starts over.
	const int phase = (GameCanvas::gameTick + std::abs(charId % 31)) % 24;
	const int pulse = swing(phase, 12) / 4, width = 2 * level + pulse + 34;
	// A wider, faint copy goes first as a glow, and the clearer one covers it.
	paintWide(g, image, x, y - 18, width + 5, 22 + 2 * pulse);
	paintWide(g, image, x, y - 18, width, 92 + 6 * pulse);
	paintChakraParticles(g, level, x, y, charId, phase);
}

void paintChakraPreview(mGraphics& g, int level, int x, int y, int size)
{
	level = shownLevel(level);
	const Ref<Image>& image = chakraImages[level];
	if (!image)
		return paintChakraFallback(g, level, x, y + 4, 17 * level);
	// The swing adds 0 to 3 pixels to the size; very small sizes still give a width of 12.
	const int width = std::max(12, size + swing(GameCanvas::gameTick, 9) / 3);
	paintWide(g, image, x, y, width + 5, 34);
	paintWide(g, image, x, y, width, 225);
}

void paintReputationBadge(mGraphics& g, int level, int x, int y, int width, int height)
{
	level = shownLevel(level);
	if (const Ref<Image>& image = reputationImages[level])
		paintBadge(g, image, x, y, width, height, mGraphics::CENTRED);
	else
		paintReputationFallback(g, level, x, y);
}

void paintVipBadge(mGraphics& g, int level, int x, int y, int width, int height)
{
	if (const Ref<Image>& image = vipImage(level))
		paintBadge(g, image, x, y, width, height, mGraphics::TOP | mGraphics::LEFT);
}

bool hasVipBadgeImage(int level) { return static_cast<bool>(vipImage(level)); }

int chakraColor(int level) { return chakraColors[shownLevel(level)]; }
int reputationColor(int level) { return reputationColors[shownLevel(level)]; }

const Ref<mFont>& vipFont(int level)
{
	return level >= 3   ? mFont::tahoma_7b_red
		   : level == 2 ? mFont::tahoma_7b_yellow
		   : level == 1 ? mFont::tahoma_7b_blue
						: mFont::tahoma_7_silver;
}

} // namespace vestarn::MarroProgressionRenderer

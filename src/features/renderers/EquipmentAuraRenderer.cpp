/*
 * Draws the aura of worn equipment around a character: two flat rings at the feet, sparks that
 * circle a little higher, and a figure that depends on the style. The entry point drops characters
 * that are hidden or have no effect, then packs place, tier, colour and tick into one value that
 * the helpers share. The tier, 1 to 5, sets size, strength and detail, while the tick drives the
 * movement, so nothing is stored between frames.
 */
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "features/renderers/OnCharacters.h"
#include "features/renderers/Shapes.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"

namespace vestarn::EquipmentAuraRenderer {

namespace {

constexpr int usualColour = 0x48CFFF, white = 0xFFFFFF;
constexpr double fullTurn = 2 * std::numbers::pi;

/** On an ellipse; whole pixels, cut toward its middle. */
Point onEllipse(double angle, int rx, int ry)
{
	return {static_cast<int>(std::cos(angle) * rx), static_cast<int>(std::sin(angle) * ry)};
}

/** Part of the way from one colour to the other. */
int blend(int from, int to, int percent)
{
	int mixed = 0;
	for (const int shift : {16, 8, 0}) {
		const int a = from >> shift & 0xFF, b = to >> shift & 0xFF;
		// Each channel is mixed by itself, so that none spills into its neighbour. From 0x48 to
		// 0xFF at 28 percent it is 72 + 183 * 28 / 100 = 123.
		mixed |= (a + (b - a) * std::clamp(percent, 0, 100) / 100) << shift;
	}
	return mixed;
}

/** The ellipse stands still; its corners wander along it. */
void drawEllipse(mGraphics& g, int cx, int cy, int rx, int ry, double rotation)
{
	constexpr int corners = 16;
	// The last corner, at i = 16, is a full turn on from this one, which closes the ring.
	Point last = onEllipse(rotation, rx, ry);
	for (int i = 1; i <= corners; i++) {
		const Point next = onEllipse(rotation + i * fullTurn / corners, rx, ry);
		g.drawLine(cx + last.x, cy + last.y, cx + next.x, cy + next.y);
		last = next;
	}
}

/** Who is drawn, and how strongly. */
struct Aura {
	int cx, cy, tier, colour, tick;
};

void paintSparks(mGraphics& g, const Aura& aura)
{
	const auto& [cx, cy, tier, colour, tick] = aura;
	// From 6 sparks at tier 1 to 14 at tier 5, spread evenly. From tier 3 on every fourth is
	// larger, and with the tick in that sum the larger size passes from spark to spark.
	const int sparks = 2 * tier + 4;
	const double start = (0.035 + 0.002 * tier) * tick;
	g.setColor(blend(colour, white, 8 * tier + 35), 0.72f + 0.04f * static_cast<float>(tier));
	for (int i = 0; i < sparks; i++) {
		const Point at = onEllipse(start + i * fullTurn / sparks, 2 * tier + 9, tier + 6);
		drawSpark(g, cx + at.x, cy + at.y - 15, tier >= 3 && (tick + i) % 4 == 0 ? 3 : 2);
	}
}

void drawStar(mGraphics& g, int x, int y, int r)
{
	drawPath(g, x, y, {{-r, 0}, {r, 0}});
	drawPath(g, x, y, {{0, -r}, {0, r}});
	// The diagonals stop one pixel earlier to look as long as the straight strokes: at r = 4 they
	// are about 4.2 long, where the full r would give 5.7.
	drawPath(g, x, y, {{1 - r, 1 - r}, {r - 1, r - 1}});
	drawPath(g, x, y, {{r - 1, 1 - r}, {1 - r, r - 1}});
}

/** The upper half of an ellipse on its base. */
void drawArc(mGraphics& g, int cx, int cy, int rx, int ry)
{
	constexpr int parts = 8;
	Point last{-rx, 0};
	for (int i = 1; i <= parts; i++) {
		// The angle falls from pi to 0, so the arc runs from left to right. ry is negated because
		// y grows downward; otherwise the arc would hang below its base.
		const Point next = onEllipse(std::numbers::pi * (parts - i) / parts, rx, -ry);
		g.drawLine(cx + last.x, cy + last.y, cx + next.x, cy + next.y);
		last = next;
	}
	g.drawLine(cx - rx, cy, cx + rx, cy);
}

void drawFan(mGraphics& g, const Aura& aura, int wave)
{
	const int half = aura.tier / 2;
	// Five rays from tier 3 on, before that only the middle and the two outermost. They spread
	// evenly: with half = 1 they end at -10, -5, 0, 5 and 10.
	for (int i = -2; i <= 2; i++)
		if (aura.tier >= 3 || i % 2 == 0)
			drawPath(g, aura.cx, aura.cy,
					 {{0, -11}, {-2 * half - 8 + (i + 2) * (half + 4), wave - 24 - std::abs(i)}});
}

/** What floats above the feet shows which set is worn. */
void paintStyle(mGraphics& g, const Aura& aura, int style)
{
	const auto& [cx, cy, tier, colour, tick] = aura;
	// Sways by no more than half + 1, so 3 at the highest tier; the arc's height of wave + 10
	// therefore stays positive.
	const int half = tier / 2, wave = static_cast<int>(std::sin(0.12 * tick) * (half + 1));
	g.setColor(colour, 0.62f + 0.05f * static_cast<float>(tier));
	switch (style) {
	case 1:
		drawPath(g, cx, cy, {{-tier - 8, -8}, {tier + 7, -wave - 27}});
		if (tier >= 3)
			drawPath(g, cx, cy, {{tier + 8, -8}, {-tier - 6, wave - 24}});
		break;
	case 2:
		drawStar(g, cx - tier - 11, cy + wave - 16, half + 2);
		if (tier >= 3)
			drawStar(g, cx + tier + 11, cy - wave - 20, half + 2);
		break;
	case 3:
		drawPath(g, cx, cy, {{-2, -tier - 19}, {-tier - 12, -13}, {-4, -10}});
		if (tier >= 3)
			drawPath(g, cx, cy, {{tier + 12, -15}, {3, -23}});
		break;
	case 4: drawArc(g, cx, cy - 16, 2 * tier + 11, wave + 10); break;
	case 5:
		drawPath(g, cx, cy, {{-tier - 13, -wave - 22}, {tier + 13, wave - 11}});
		if (tier >= 4)
			drawPath(g, cx, cy, {{-tier - 10, -wave - 25}, {tier + 10, wave - 16}});
		break;
	case 6: drawFan(g, aura, wave); break;
	// Every style without a case of its own comes here, and at tier 1 it shows nothing above the
	// feet.
	default:
		if (tier >= 2)
			drawDiamond(g, cx, cy + wave - 17, tier + 4);
	}
}

} // namespace

void paint(mGraphics& g, const Char& c)
{
	const CharDecorations& decorations = *c.decorations;
	constexpr int highest = 5;
	if (!decorations.equipmentEffectEnabled || decorations.equipmentEffectTier < 1 ||
		c.statusMe == Char::A_HIDE)
		return;
	// The strengths count on this limit: at a tier of 8 the sparks' 0.72 + 0.04 * tier would pass
	// 1.
	const int tier = std::min<int>(highest, decorations.equipmentEffectTier);
	const Aura aura{.cx = c.cx,
					.cy = c.cy,
					.tier = tier,
					.colour =
						decorations.equipmentEffectColor > 0 ? decorations.equipmentEffectColor : usualColour,
					.tick = GameCanvas::gameTick + 3 * std::abs(c.charID % 97)};
	const auto strength = static_cast<float>(tier);
	g.setColor(aura.colour, 0.55f + 0.06f * strength);
	drawEllipse(g, c.cx, c.cy + 1, 3 * tier + 15, tier + 5, 0.025 * aura.tick);
	g.setColor(blend(aura.colour, white, 28), 0.42f + 0.05f * strength);
	// The paler inner ring turns the other way and a little more slowly.
	drawEllipse(g, c.cx, c.cy + 1, 3 * tier + 12, std::max(3, tier + 3), -0.018 * aura.tick);
	paintSparks(g, aura);
	paintStyle(g, aura, decorations.equipmentEffectStyle);
}

} // namespace vestarn::EquipmentAuraRenderer

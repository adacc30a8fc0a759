/*
 * Draws the tailed beasts that go with a level from 0 to 9, and nothing for other levels. As
 * follower or preview a beast is put together from the frames of a monster kind, which BeastKinds
 * has the server send when they are absent. As apparition it is a single picture that rises,
 * shakes and fades within 900 ms, while three projectiles fall on the target and a last burst
 * covers them. All of it follows from the elapsed time or the game tick; the number for the damage
 * is started separately.
 */
#include <algorithm>
#include <cstdlib>
#include <string>

#include "core/Text.h"
#include "data/WorldRecords.h"
#include "features/renderers/BeastKinds.h"
#include "features/renderers/OnCharacters.h"
#include "features/renderers/PictureSet.h"
#include "features/renderers/Shapes.h"
#include "gamescreen/MapEffects.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/MarroUtil.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"

namespace vestarn::JinchurikiRenderer {

namespace {

/** A tailed beast: the kind of monster that follows its holder, and the sizes of what it strikes with. */
struct Beast {
	int follower, followerPercent;
	int apparition, projectile, impact; // widths
	int sparks, rareSparks;             // colours
};

// The place in this table is the level, which also picks the pictures, so rows cannot change
// places alone. The last follower is drawn at 42 percent of its size.
constexpr Beast beasts[] = {
	{247, 100, 172, 62, 112, 0xFFD700, 0xFFFF00}, {248, 100, 174, 60, 116, 0x33CCFF, 0x00FFFF},
	{249, 100, 178, 64, 120, 0x00FFFF, 0x78FFFF}, {250, 100, 174, 66, 122, 0xFF4D00, 0xFFD700},
	{251, 100, 180, 58, 116, 0xD260FF, 0xFFFFFF}, {252, 100, 176, 62, 120, 0x99CCFF, 0x00FF7F},
	{253, 100, 180, 58, 122, 0x66FFCC, 0x99FF99}, {254, 100, 178, 64, 126, 0x9900FF, 0x00FFFF},
	{255, 100, 176, 62, 128, 0xFF4D00, 0xFFD700}, {237, 42, 182, 70, 134, 0xFF0000, 0x6E0000},
};
constexpr int count = std::size(beasts);

const Beast* beastOf(int level) { return level >= 0 && level < count ? &beasts[level] : nullptr; }

/** The first beast's pictures have names of their own. */
std::string pathOf(int level, const char* first, const char* later)
{
	// Level 3 with "_apparition" gives JinchurikiChakra/jin_03_apparition. The fixed 0 is enough
	// as long as levels have one digit.
	return text("JinchurikiChakra/", level == 0 ? first : text("jin_0", level, later));
}

constinit PictureSet<count> apparitions([](int level) {
	return pathOf(level, "shukaku_chakra_v1", "_apparition");
});
constinit PictureSet<count> projectiles([](int level) {
	return pathOf(level, "shukaku_sand_meteor_v1", "_projectile");
});
constinit PictureSet<count> impacts([](int level) {
	return pathOf(level, "shukaku_sand_impact_v1", "_impact");
});

int mirroredIf(bool isMirrored) { return isMirrored ? mGraphics::TRANS_MIRROR : mGraphics::TRANS_NONE; }

/** Put together like a monster on the map, which looks to the left by itself. */
void paintFrame(mGraphics& g, const MobTemplate& kind, const Frame& frame, int x, int y, int dir,
				int scalePercent, int alpha)
{
	// The three lists belong together by index; the shortest one limits the loop, so uneven data
	// is not read past its end.
	const int parts = std::min({frame.dx.length(), frame.dy.length(), frame.idImg.length()});
	for (int i = 0; i < parts; i++) {
		if (!kind.imginfo.has(frame.idImg[i]))
			continue;
		const ImageInfo& part = kind.imginfo[frame.idImg[i]];
		if (part.w <= 0 || part.h <= 0)
			continue;
		const bool isFlipped = frame.flip.has(i) && frame.flip[i] == 1;
		// To look right, an unflipped part is mirrored around the beast's middle: one at 5 with a
		// width of 20 covers 5 to 25 and moves to -5 - 20 = -25, so it covers -25 to -5.
		const int dx = dir <= 0 ? frame.dx[i] : isFlipped ? frame.dx[i] + part.w : -frame.dx[i] - part.w;
		g.drawRegionScale(kind.imgs[0], part.x0, part.y0, part.w, part.h, mirroredIf(isFlipped == (dir <= 0)),
						  x + scalePercent * dx / 100, y + scalePercent * frame.dy[i] / 100,
						  std::max(1, scalePercent * part.w / 100), std::max(1, scalePercent * part.h / 100),
						  mGraphics::TOP | mGraphics::LEFT, alpha);
	}
}

void paintAnimated(mGraphics& g, const Beast& beast, int x, int y, int dir, int alpha, int phase)
{
	// Asking comes before the check, because it is what notes an absent kind for the next request.
	// Until the pictures are there, nothing is drawn.
	const Ref<MobTemplate> kind = BeastKinds::wanted(beast.follower);
	if (!BeastKinds::isDrawable(kind))
		return;
	// isDrawable has made sure of at least one frame, so the remainder is defined. abs allows for
	// a negative phase, and each frame stays for two ticks.
	const int frame = std::abs((phase + GameCanvas::gameTick / 2) % kind->frameBoss.length());
	paintFrame(g, *kind, kind->frameBoss[frame], x, y, dir, beast.followerPercent, alpha);
}

/** Around an apparition of that height; (x, y) is its middle. */
void paintChakraSparks(mGraphics& g, const Beast& beast, int x, int y, int elapsed, int alpha)
{
	// The alpha only decides whether there are sparks at all; they are drawn at full strength and
	// stop when the apparition has nearly gone.
	if (alpha < 30)
		return;
	const int k = elapsed / 55;
	for (int i = 0; i < 6; i++) {
		// Each spark wanders outward from 52 to 81 and upward from 42 below the middle to 43 above
		// it, then starts again. The multiples of i spread the six over that way, on alternating
		// sides.
		const int out = (3 * k + 9 * i) % 30 + 52;
		g.setColor(i % 3 == 0 ? beast.rareSparks : beast.sparks);
		drawSpark(g, i % 2 != 0 ? x + out : x - out, y - (5 * k + 17 * i) % 86 + 42,
				  (k + i) % 3 == 0 ? 2 : 1);
	}
}

void paintImpact(mGraphics& g, const Ref<Image>& picture, int x, int y, int width, int alpha, bool isMirrored)
{
	// x is the middle and y the ground: half the width and the whole height are taken off for the
	// corner, and 10 added so that the burst reaches below the target's feet.
	paintWide(g, picture, x - width / 2, y - heightAt(picture, width) + 10, width, alpha,
			  mGraphics::TOP | mGraphics::LEFT, mirroredIf(isMirrored));
}

/** One of three that fall on the target, one after the other. */
struct Strike {
	int start;    // milliseconds
	int from, to; // from the target's middle, for one who looks to the right
};
constexpr Strike strikes[] = {{200, -72, -18}, {285, 8, 2}, {370, 74, 20}};

struct Target {
	int x, y;
};

void paintStrike(mGraphics& g, int level, int i, const Target& target, int dir, int elapsed)
{
	constexpr int flight = 250, burst = 145;
	const Beast& beast = beasts[level];
	const Strike& strike = strikes[i];
	const int age = elapsed - strike.start, hitX = target.x + strike.to;
	const bool isMirrored = i == 1;
	if (age < 0 || age >= flight + burst)
		return;
	if (age >= flight) {
		// The burst widens by a pixel every 5 ms, up to 22, while it fades from 210 to 0. For the
		// first beast the first strike goes from 112 - 34 = 78 to 100.
		const int width = beast.impact - 34 + 9 * i + std::min(22, (age - flight) / 5);
		return paintImpact(g, impacts[level], hitX, target.y, width, 210 - 210 * (age - flight) / burst,
						   isMirrored);
	}
	// Squared, so that the fall gathers speed: after half of the time only 50 * 50 / 100 = 25
	// percent of the way is done.
	const int progress = age * 100 / flight, eased = progress * progress / 100;
	const int startX = target.x + (dir < 0 ? -strike.from : strike.from), height = 164 + 14 * i;
	const int x = startX + eased * (hitX - startX) / 100;
	// Starts height + 1 above the target and ends one pixel above it; each later strike comes from
	// 14 higher.
	const int bottom = target.y - height - 1 + height * eased / 100;
	paintWide(g, projectiles[level], x, bottom, beast.projectile + 6 * i + progress / 14, 235,
			  mGraphics::ON_FEET, mirroredIf(isMirrored));
}

void paintTripleAttack(mGraphics& g, int level, const Target& target, int dir, int elapsed)
{
	// 620 is when the third strike lands, 370 + 250, so the large burst starts together with its
	// small one.
	constexpr int lastBurst = 620, fades = 710, over = 880;
	// A target at (0, 0) stands for none; the apparition then shows without an attack.
	const bool isAimed = target.x != 0 || target.y != 0;
	if (!isAimed || !projectiles[level] || !impacts[level])
		return;
	for (int i = 0; i < static_cast<int>(std::size(strikes)); i++)
		paintStrike(g, level, i, target, dir, elapsed);
	if (elapsed >= lastBurst && elapsed < over)
		paintImpact(g, impacts[level], target.x, target.y + 2,
					beasts[level].impact + std::min(38, (elapsed - lastBurst) / 4),
					elapsed < fades ? 235 : std::max(0, 235 - 235 * (elapsed - fades) / (over - fades)),
					false);
}

/** How an apparition looks at a moment. */
struct Apparition {
	explicit Apparition(int elapsed, int dir)
	{
		constexpr int risen = 170, shakes = 245, calm = 570, fades = 641;
		rise = std::min(100, elapsed * 100 / risen);
		// Climbs from 24 to 172 while it rises and holds there. The fade counts from 640, as
		// 110,080 is 172 * 640, and its 260 ms end at 900, when the apparition is over.
		alpha = elapsed < risen   ? rise * 148 / 100 + 24
				: elapsed < fades ? 172
								  : std::max(0, 172 - (172 * elapsed - 110'080) / 260);
		// A slight tremble of 0 or 2 pixels in width, changing every 90 ms. It is what remains
		// outside the shaking phase.
		jitter = elapsed / 90 % 2 * 2;
		if (elapsed < shakes || elapsed > calm)
			return;
		// From 245 to 570 ms the tremble is stronger and twice as fast, and the beast leans up to
		// 8 pixels the way it looks, reached after 208 ms.
		jitter = elapsed / 45 % 2 * 5;
		shake = std::min(8, (elapsed - shakes) / 26) * dir;
	}
	int rise, alpha, jitter, shake = 0;
};

} // namespace

void paintFollower(mGraphics& g, int level, int x, int y, int dir, int phase)
{
	if (const Beast* beast = beastOf(level))
		paintAnimated(g, *beast, x, y, dir, 220, phase);
}

void paintPreview(mGraphics& g, int level, int x, int y)
{
	// The phase differs with the level, so that previews side by side do not move in step.
	if (const Beast* beast = beastOf(level))
		paintAnimated(g, *beast, x, y, 1, 255, 3 * level);
}

void paintApparition(mGraphics& g, int level, int x, int y, int dir, int elapsed, int targetX, int targetY)
{
	const Beast* const beast = beastOf(level);
	if (!beast || elapsed < 0 || elapsed >= 900 || !apparitions[level])
		return;
	const Ref<Image>& picture = apparitions[level];
	const Apparition now(elapsed, dir);
	// Rising adds 34 to the width, just what the front copy takes off again, so once risen it has
	// the width from the table, apart from the tremble.
	const int width = beast->apparition + now.rise * 34 / 100 + now.jitter, base = y - now.rise * 9 / 100;
	const auto paint = [&](int less, int down, int alpha) {
		const int w = width - less;
		paintWide(g, picture, x + now.shake - w / 2, base - heightAt(picture, w) + down, w, alpha,
				  mGraphics::TOP | mGraphics::LEFT, mirroredIf(dir < 0));
	};
	// A fainter copy, 8 pixels wider and 4 lower, goes first and glows around the edges of the one
	// painted over it.
	paint(26, 21, std::max(12, now.alpha / 4));
	paint(34, 17, now.alpha);
	// Sparks follow the apparition and the attack comes last, so that the projectiles pass in
	// front of the beast.
	paintChakraSparks(g, *beast, x, y - heightAt(picture, width - 34) / 2, elapsed, now.alpha);
	paintTripleAttack(g, level, {targetX, targetY}, dir, elapsed);
}

void playImpact(int level, int targetX, int targetY, int dir, std::int64_t damage)
{
	// A strike that did no damage shows no number. Level and direction have no influence on it.
	if (damage > 0)
		MapEffects::startFlyText(text("JIN -", MarroUtil::numberToString(damage)), targetX + 10, targetY - 22,
								 0, -3, mFont::YELLOW);
}

} // namespace vestarn::JinchurikiRenderer

/*
 * Draws a monster with its effects, title, hit points and conditions, and steps the parts of its
 * animation that depend on being seen. Mob::advance changes the state (size, bobbing, and the
 * frame and direction of layered bosses), while Mob::paint is const and just reads it. Both stop
 * when Mob::isPaint refuses, so these values stand still while the monster is not drawn. The body
 * is painted first, between its two data effects; what stands above it follows, and the conditions
 * come last because their height depends on what was written over the head.
 */
#include <algorithm>

#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "shell/Image.h"
#include "shell/SmallImage.h"
#include "shell/mFont.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"
#include "world/MobKinds.h"

namespace vestarn {

namespace {

constexpr int topLeft = mGraphics::TOP | mGraphics::LEFT;
constexpr int firstLayered = 236; // put together from parts behind and in front

bool isSinking(const Mob& mob) { return mob.status == Mob::MA_DEADFLY && MobKinds::sinks(mob.templateId); }

bool isLayered(const Mob& mob) { return mob.isBoss && mob.templateId >= firstLayered; }

// One kind shows the same side whichever way it goes. paintParts asks here too, so that its
// offsets agree with the picture.
int transformOf(const Mob& mob)
{
	constexpr int neverMirrored = 219;
	return mob.templateId == neverMirrored ? mGraphics::TRANS_NONE : mGraphics::facing(mob.dir);
}

/** How those that float move up and down, step by step. */
constexpr int bobbing[] = {0, 0, 0, -1, -1, -1, -2, -2, -2, -1, -1, -1};

// A negative index means no shift. There is no upper check: Mob::advance keeps the index inside
// the table. Index 7 gives -2, two pixels higher.
int bobOf(const Mob& mob) { return mob.indexlongden < 0 ? 0 : bobbing[mob.indexlongden]; }

void paintSinking(mGraphics& g, const Mob& mob, const Ref<Image>& image, int y)
{
	// The picture is cut from its top row down, with fewer rows as time passes, so the feet vanish
	// first. A height of 50 leaves 50 rows, then 30, then 16, and none from 1200 on.
	const std::int64_t time = Clock::steady() - mob.timeStartDie;
	const int height = getImageHeight(image);
	const int left = time < 400 ? height : time < 800 ? height * 3 / 5 : time < 1200 ? height / 3 : 0;
	if (left > 0)
		g.drawRegion(image, 0, 0, getImageWidth(image), left, transformOf(mob), mob.x, y, mGraphics::ON_FEET);
	// Each dust picture lasts two ticks. The fourth step draws nothing, which also keeps the index
	// inside the three entries.
	constexpr int dust[] = {457, 458, 459};
	if (const int step = GameCanvas::gameTick % 8 / 2; step < 3)
		SmallImage::drawSmallImage(g, dust[step], mob.x, y, 0, mGraphics::ON_FEET);
}

// Puts a boss together from pieces of one sheet. Facing the other way, the offset changes sign and
// the anchor moves to the right edge: with dx 4 and width 10 a part covers x+4 to x+14, or
// mirrored x-14 to x-4.
void paintParts(mGraphics& g, const Mob& mob, const MobTemplate& kind, int y)
{
	const bool isRight = transformOf(mob) == mGraphics::TRANS_NONE;
	const Frame& frame = kind.frameBoss[mob.frame];
	for (int i = 0; i < frame.dx.length(); i++) {
		const ImageInfo& part = kind.getImgInfo(frame.idImg[i]);
		g.drawRegion(kind.imgs[0], part.x0, part.y0, part.w, part.h, transformOf(mob),
					 isRight ? mob.x + frame.dx[i] : mob.x - frame.dx[i], y + frame.dy[i] - 1,
					 mGraphics::TOP | (isRight ? mGraphics::LEFT : mGraphics::RIGHT));
	}
}

/** The parts behind, or those in front. */
void paintLayer(mGraphics& g, const Mob& mob, const MobTemplate& kind, bool isOnTop)
{
	const Frame& frame = kind.frameBoss[mob.frame];
	const Ref<Image>& sheet = kind.imgs[0];
	const int sheetW = getImageWidth(sheet), sheetH = getImageHeight(sheet);
	const bool isRight = mob.dir == 1;
	for (int i = 0; i < frame.dx.length(); i++) {
		// Called twice per boss, once for each side, so every part is drawn in exactly one of the
		// two calls.
		if ((frame.onTop[i] != 0) != isOnTop)
			continue;
		const ImageInfo& part = kind.getImgInfo(frame.idImg[i]);
		// A part that starts beyond the sheet is taken from its edge instead, and its size is cut
		// to what the sheet has left: start 90 and width 20 on a sheet 100 wide give width 10.
		const int x0 = part.x0 > sheetW ? 0 : part.x0, y0 = part.y0 > sheetH ? 0 : part.y0;
		const int w = std::min(part.w, sheetW - x0), h = std::min(part.h, sheetH - y0);
		const bool isFlipped = frame.flip[i] == 1;
		const int x = !isRight    ? mob.x + frame.dx[i]
					  : isFlipped ? mob.x + frame.dx[i] + w
								  : mob.x - frame.dx[i] - w;
		g.drawRegion(sheet, x0, y0, w, h,
					 isRight != isFlipped ? mGraphics::TRANS_MIRROR : mGraphics::TRANS_NONE, x,
					 mob.y + frame.dy[i], topLeft);
	}
}

// Sinking is asked first, as it replaces the usual picture. An ordinary monster may index its
// pictures by frame because isPaint has checked that very entry; a boss without frames is left
// out.
void paintBody(mGraphics& g, const Mob& mob, const MobTemplate& kind, int y)
{
	if (isSinking(mob))
		paintSinking(g, mob, kind.imgs[0], y);
	else if (!mob.isBoss)
		g.drawRegion(kind.imgs[mob.frame], 0, 0, getImageWidth(kind.imgs[mob.frame]),
					 getImageHeight(kind.imgs[mob.frame]), transformOf(mob), mob.x, y, mGraphics::ON_FEET);
	else if (!kind.frameBoss)
		return;
	else if (isLayered(mob)) {
		// The back has to come first, since what is drawn later covers it.
		guard("paint a monster's back", [&] { paintLayer(g, mob, kind, false); });
		guard("paint a monster's front", [&] { paintLayer(g, mob, kind, true); });
	} else
		paintParts(g, mob, kind, y);
}

// Needs the levels from elite to beast to be consecutive numbers; paintTitle uses the same number
// as an index into the titles.
bool hasTitle(const Mob& mob) { return mob.levelBoss >= Mob::elite && mob.levelBoss <= Mob::beast; }

void paintTitle(mGraphics& g, const Mob& mob, int y)
{
	if (!hasTitle(mob))
		return;
	const auto& font = mob.levelBoss == Mob::beast ? mFont::tahoma_7_blue : mFont::tahoma_7_yellow;
	font->drawString(g, mResources::BOSS[mob.levelBoss], mob.x, y, mFont::CENTER, mFont::tahoma_7_grey);
}

/** Of the hit points, at most 100. */
int percentLeft(const Mob& mob)
{
	// Taking the larger of the two keeps the result at 100 when the hit points exceed their
	// maximum.
	const std::int64_t whole = std::max(mob.maxHp, mob.hp);
	if (whole < 1)
		return 0;
	// Multiplying by 100 first is more exact but would overflow for huge values, so those divide
	// first. At that size the rounding is too small to lift a full bar above 100.
	const bool isHuge = whole > INT64_MAX / 100;
	return static_cast<int>(isHuge ? mob.hp / (whole / 100) : mob.hp * 100 / whole);
}

void paintHitPoints(mGraphics& g, const Mob& mob, int bottom)
{
	const bool isBig = mob.isBoss || hasTitle(mob);
	// Ordinary monsters with sequences of their own get a bar for half their width. A boss 40 wide
	// has a bar of 40 + 20 + 2 = 62.
	const int size = mob.isBoss || mob.templateId < MobKinds::firstWithSequences ? mob.w : mob.w / 2;
	const int length = isBig ? size + size / 2 + 2 : size + 2;
	const int height = isBig ? 6 : 4;
	// At least two pixels stay filled, however few hit points are left. Half of a bar of 62 fills
	// 31.
	const int filled = std::max(2, percentLeft(mob) * length / 100);
	Mob::paintBar(g, mob.x - length / 2 - 1, bottom - mob.h - 12, length, height, filled, mob.getHPColor());
}

/** What stands over the one that the player has an eye on. */
void paintFocus(mGraphics& g, const Mob& mob, int bottom)
{
	// These two kinds get an arrow in place of the bar, so their hit points are not shown.
	if (mob.templateId == 142 || mob.templateId == 143)
		SmallImage::drawSmallImage(g, GameScr::focusArrow, mob.x, bottom - mob.h, 0, mGraphics::ON_FEET);
	else
		paintHitPoints(g, mob, bottom);
	paintTitle(g, mob, bottom - mob.h - 26);
}

void paintFlame(mGraphics& g, const Mob& mob, int y)
{
	// Sixteen ticks make one round: four places, with four pictures at each. Step 6 is the second
	// place with picture 1015.
	const int step = GameCanvas::gameTick % 16;
	const struct {
		int x, y;
	} places[] = {
		{-mob.w / 2, mob.h / 4 - mob.h}, {mob.w / 2, -mob.h}, {-mob.w / 2, 0}, {mob.w / 2, -mob.h / 4}};
	const auto& place = places[step / 4];
	SmallImage::drawSmallImage(g, 1013 + step % 4, mob.x + place.x, y + place.y, 0, mGraphics::CENTRED);
}

// `y` is the line of the feet and `top` the one that paint has moved up to make room for bar and
// title; only the picture for isDisable uses `top`.
void paintConditions(mGraphics& g, const Mob& mob, int y, int top)
{
	const int tick = GameCanvas::gameTick;
	if (mob.isDisable)
		SmallImage::drawSmallImage(g, 494, mob.x, top - mob.h, 0, mGraphics::ON_FEET);
	if (mob.isDontMove)
		SmallImage::drawSmallImage(g, tick % 2 != 0 ? 1084 : 1082, mob.x, y - mob.h / 2, 0,
								   mGraphics::CENTRED);
	if (mob.isIce)
		SmallImage::drawSmallImage(g, 290, mob.x, y, 0, mGraphics::ON_FEET);
	if (mob.isWind)
		SmallImage::drawSmallImage(g, 998 + tick % 6 / 2, mob.x, y - mob.h - 5, 0, mGraphics::CENTRED);
	if (mob.isFire)
		paintFlame(g, mob, y);
}

} // namespace

// Decides for both painting and stepping. An ordinary monster needs a loaded picture for its
// present frame; a boss passes without that test, as paintBody looks at its frames itself.
bool Mob::isPaint() const
{
	if (status == MA_INHELL || !GameCanvas::isPaint(x, y))
		return false;
	const Ref<MobTemplate>& kind = getTemplate();
	if (!kind || (!isBoss && (!kind->imgs.has(frame) || !kind->imgs[frame])))
		return false;
	// Three kinds stay unseen until they are active, and kind 176 until its frame is 2 or more.
	switch (templateId) {
	case 175:
	case 179:
	case MobKinds::hatching: return status != MA_NOTACTIVE;
	case 176: return frame > 1;
	default: return true;
	}
}

void Mob::paint(mGraphics& g) const
{
	if (!isPaint())
		return;
	const Ref<MobTemplate>& kind = getTemplate();
	// Everything below uses this line instead of y, so effects, bar and title bob together with
	// the body.
	const int bottom = y + bobOf(*this);
	guard("paint a monster", [&] {
		paintBottomDataEff(g, x, bottom, 0);
		paintBody(g, *this, *kind, bottom);
		paintTopDataEff(g, x, bottom, 0);
	});

	const bool hasRank = levelBoss != usual;
	int top;
	// A dying monster loses its bar even while the player still has it in focus.
	if (Char::getMyChar()->mobFocus == this && status != MA_DEADFLY) {
		const int base = templateId == 140 || templateId == 160 ? bottom - 20 : bottom;
		paintFocus(g, *this, base);
		// Without a rank the conditions move up 15 for the bar; with one they move up 28 to clear
		// the title as well.
		top = base - (hasRank ? 28 : 15);
	} else {
		paintTitle(g, *this, bottom - h - 20);
		top = bottom - (hasRank ? 22 : 5);
	}
	paintConditions(g, *this, bottom, top);
}

void Mob::advance()
{
	if (!isPaint())
		return;
	const Ref<MobTemplate>& kind = getTemplate();
	// Measured from the first picture whatever the frame, so bar and title do not jump during an
	// animation. Bosses are made of parts and get a fixed size.
	w = isBoss ? 40 : getImageWidth(kind->imgs[0]);
	h = isBoss ? 40 : getImageHeight(kind->imgs[0]);
	if (MobKinds::floats(templateId))
		indexlongden = static_cast<std::int8_t>((indexlongden + 1) % std::size(bobbing));
	// Layered bosses change frame on even ticks and start again after the last. Frame and
	// direction are overwritten at each visible step, the direction with that of the player's
	// character, so values set elsewhere do not last.
	if (isLayered(*this) && kind->frameBoss) {
		if (GameCanvas::gameTick % 2 == 0 && ++frameTick >= kind->frameBoss.length())
			frameTick = 0;
		frame = frameTick;
		dir = Char::getMyChar()->cdir;
	}
}

} // namespace vestarn

#include "chars/CharLayers.h"

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharMounts.h"
#include "chars/CharParts.h"
#include "chars/DataSkillEff.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

using enum CharMounts::OldMount;

struct Place {
	int x, y;
};

/** A standing rider breathes: in its second frame all sinks by `depth`. */
int bob(const Char& c, int depth) { return c.isAtRest() && (c.cf == 0 || c.cf == 1) ? c.cf * depth : 0; }

/** The frame on a mount: one pose for every way to move. */
int mountedFrame(const Char& c, int standingFrame, int block)
{
	constexpr int ridingPose = 5;
	return c.isAtRest() ? standingFrame : block * BodyFrames::fashionBlock + ridingPose;
}

/** On foot or on a horse of fashion. */
Place unmounted(const Char& c, int cx, int cy)
{
	return c.ID_HORSE >= 0 ? Place{cx + c.newHorseDx, cy - getDyHorse(c)} : Place{cx, cy};
}

Place weaponPlace(const Char& c, int cx, int cy, int f)
{
	if (!c.isMounted())
		return unmounted(c, cx, cy);
	const int y = cy - getDyHorse(c) - getys(c);
	return c.isNewMount ? Place{cx + getxs(c) + 2 * c.cdir, y + bob(c, 1) + c.dyMount}
						: Place{cx + getxs(c), y + bob(c, f)};
}

int weaponFrame(const Char& c)
{
	const int frame = getFrameWeapon(c);
	return c.isMounted() ? mountedFrame(c, frame, c.FrameWeapon) : frame;
}

int maskFrame(const Char& c)
{
	const int frame = getFrameMatna(c);
	return c.isMounted() ? mountedFrame(c, frame, c.FrameMatna) : frame;
}

/** The mask does not show on a wolf. */
bool hidesMask(const Char& c) { return c.isWolf && !c.isNewMount; }

Place maskOnMotorbikeOrFoot(const Char& c, int cx, int cy, int f)
{
	return c.isMoto ? Place{cx + getxs(c), cy + bob(c, f) - getDyHorse(c) - getys(c)} : unmounted(c, cx, cy);
}

/** False where the cloak does not show. */
bool cloakPlace(const Char& c, Place& place)
{
	if (!c.isMounted()) {
		place = {c.cx + c.newHorseDx, c.cy - c.newHorseDy};
		return true;
	}
	place = {c.cx + getxs(c), c.cy - getys(c)};
	if (c.isMoto || c.isWolf) {
		const int mount = mountId(c);
		const bool isWolf = !c.isMoto && (mount == greyWolf || mount == whiteWolf);
		const bool isRed = c.isMoto && mount == redMotorbike;
		const bool isBlack = c.isMoto && mount == blackMotorbike;
		place.x -= isRed ? 0 : 2 * c.cdir;
		place.y += bob(c, 2) - (isRed ? 9 : isBlack ? 12 : 15);
		return isWolf || isRed || isBlack;
	}
	place.x += 4 * c.cdir;
	place.y += c.dyMount + bob(c, 1) - 18;
	return true;
}

void paintOnRider(const Char& c, mGraphics& g, int id, int frame, int cx, int cy, int f)
{
	const auto effect = getPartEff(id, false);
	if (!effect)
		return;
	const Place at = {cx + getxs(c), cy + bob(c, f) - getys(c)};
	effect->paintBottomEff_new(g, at.x, at.y, frame, mGraphics::facing(c.cdir));
	effect->paintTopEff_new(g, at.x, at.y, frame, mGraphics::facing(c.cdir));
}

} // namespace

void paintWeaponBot(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partWeapon)
{
	if (!partWeapon)
		return;
	const Place at = weaponPlace(c, cx, cy, f);
	partWeapon->paintBottomEff_new(g, at.x, at.y, weaponFrame(c), mGraphics::facing(c.cdir));
}

void paintWeaponTop(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partWeapon)
{
	if (!partWeapon)
		return;
	const Place at = weaponPlace(c, cx, cy, f);
	partWeapon->paintTopEff_new(g, at.x, at.y, weaponFrame(c), mGraphics::facing(c.cdir));
}

void paintMatNaBot(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa)
{
	if (!partMatNa || hidesMask(c))
		return;
	const Place at = c.isNewMount
						 ? Place{cx + getxs(c), cy + bob(c, 1) + c.dyMount - getDyHorse(c) - getys(c)}
						 : maskOnMotorbikeOrFoot(c, cx, cy, f);
	partMatNa->paintBottomEff_new(g, at.x, at.y, maskFrame(c), mGraphics::facing(c.cdir));
}

void paintMatNaTop(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa)
{
	if (!partMatNa || hidesMask(c))
		return;
	// On a new mount the caller's point holds the mount's height already.
	const Place at =
		c.isNewMount ? Place{cx + getxs(c), cy + bob(c, 1) - getys(c)} : maskOnMotorbikeOrFoot(c, cx, cy, f);
	partMatNa->paintTopEff_new(g, at.x, at.y, maskFrame(c), mGraphics::facing(c.cdir));
}

void paintClassicMaskPart(const Char& c, mGraphics& g, int x, int y, int frame)
{
	if (hasFullBodyCostumeVisual(c) && BodyFrames::has(frame))
		paintPart(g, getSafeCharacterPart(getClassicMaskPart(c), -1), BodyPart::head, frame, x, y, c.cdir);
}

void paintPP_Bot(const Char& c, mGraphics& g)
{
	Place at;
	if (const auto cloak = getPartEff(c.ID_PP, false); cloak && cloakPlace(c, at))
		cloak->paintBottomEff_new(g, at.x, at.y, getFramePP(c), mGraphics::facing(c.cdir));
}

void paintPP_Top(const Char& c, mGraphics& g)
{
	Place at;
	if (const auto cloak = getPartEff(c.ID_PP, false); cloak && cloakPlace(c, at))
		cloak->paintTopEff_new(g, at.x, at.y, getFramePP(c), mGraphics::facing(c.cdir));
}

void paintBody(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintOnRider(c, g, c.ID_Body, mountedFrame(c, getFrameBody(c), c.FrameBody), cx, cy, f);
}

void paintHair(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintOnRider(c, g, c.ID_HAIR, mountedFrame(c, getFrameHair(c), c.FrameHair), cx, cy, f);
}

} // namespace vestarn

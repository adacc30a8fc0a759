/*
 * Paints the layers that a character wears over its figure: weapon, mask, cloak, body and hair.
 * For each layer one helper finds the place and another the frame, both depending on the mount and
 * on whether the character is at rest; a layer without an effect is left out. Weapon, mask and
 * cloak have separate calls for the bottom and the top half, while body and hair paint both in one
 * go. The cloak starts from the character's own position, the others from the point the caller
 * passes.
 */
#include "chars/CharLayers.h"

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharLooks.h"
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
	// In motion only the block matters: block 2 gives 2 * 30 + 5 = 65, whatever the standing frame
	// is.
	constexpr int ridingPose = 5;
	return c.isAtRest() ? standingFrame : block * BodyFrames::fashionBlock + ridingPose;
}

/** On foot or on a horse of fashion. */
Place unmounted(const Char& c, int cx, int cy)
{
	return c.looks->ID_HORSE >= 0 ? Place{cx + c.mount->horseDx, cy - getDyHorse(c)} : Place{cx, cy};
}

Place weaponPlace(const Char& c, int cx, int cy, int f)
{
	if (!c.mount->isMounted())
		return unmounted(c, cx, cy);
	const int y = cy - getDyHorse(c) - getys(c);
	// A new mount adds its own dy and sinks the weapon by 1 at most; on other mounts the caller's
	// f sets the depth.
	return c.mount->isNewMount ? Place{cx + getxs(c) + 2 * c.cdir, y + bob(c, 1) + c.mount->dy}
							   : Place{cx + getxs(c), y + bob(c, f)};
}

int weaponFrame(const Char& c)
{
	const int frame = getFrameWeapon(c);
	// On foot the frame stays as it is, for mountedFrame would give a running figure the riding
	// pose.
	return c.mount->isMounted() ? mountedFrame(c, frame, c.looks->FrameWeapon) : frame;
}

int maskFrame(const Char& c)
{
	const int frame = getFrameMatna(c);
	return c.mount->isMounted() ? mountedFrame(c, frame, c.looks->FrameMatna) : frame;
}

/** The mask does not show on a wolf. */
bool hidesMask(const Char& c) { return c.mount->isWolf && !c.mount->isNewMount; }

Place maskOnMotorbikeOrFoot(const Char& c, int cx, int cy, int f)
{
	return c.mount->isMoto ? Place{cx + getxs(c), cy + bob(c, f) - getDyHorse(c) - getys(c)}
						   : unmounted(c, cx, cy);
}

/** False where the cloak does not show. */
bool cloakPlace(const Char& c, Place& place)
{
	const CharMounts& mount = *c.mount;
	if (!mount.isMounted()) {
		place = {c.cx + mount.horseDx, c.cy - mount.horseDy};
		return true;
	}
	place = {c.cx + getxs(c), c.cy - getys(c)};
	if (mount.isMoto || mount.isWolf) {
		const int id = mountId(c);
		const bool isWolf = !mount.isMoto && (id == CharMounts::greyWolf || id == CharMounts::whiteWolf);
		const bool isRed = mount.isMoto && id == CharMounts::redMotorbike;
		const bool isBlack = mount.isMoto && id == CharMounts::blackMotorbike;
		place.x -= isRed ? 0 : 2 * c.cdir;
		// At rest in frame 1 the bob adds 2, so on the black motorbike the cloak sits 2 - 12 = -10
		// from the rider's point, that is 10 higher.
		place.y += bob(c, 2) - (isRed ? 9 : isBlack ? 12 : 15);
		return isWolf || isRed || isBlack;
	}
	// Neither motorbike nor wolf: the cloak moves 4 forwards, not back, and follows the mount's
	// dy.
	place.x += 4 * c.cdir;
	place.y += mount.dy + bob(c, 1) - 18;
	return true;
}

void paintOnRider(const Char& c, mGraphics& g, int id, int frame, int cx, int cy, int f)
{
	const auto effect = getPartEff(id, false);
	if (!effect)
		return;
	// Takes off getys but not getDyHorse, so a horse's height counts only if cy holds it already.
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

// Place and frame come from the same helpers as in paintWeaponBot, so the halves fit together as
// long as the caller passes both the same point and f.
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
	// Here the mount's dy and getDyHorse are still to be applied, so on a new mount this half
	// takes another cy than paintMatNaTop does.
	const Place at = c.mount->isNewMount
						 ? Place{cx + getxs(c), cy + bob(c, 1) + c.mount->dy - getDyHorse(c) - getys(c)}
						 : maskOnMotorbikeOrFoot(c, cx, cy, f);
	partMatNa->paintBottomEff_new(g, at.x, at.y, maskFrame(c), mGraphics::facing(c.cdir));
}

void paintMatNaTop(const Char& c, mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa)
{
	if (!partMatNa || hidesMask(c))
		return;
	// On a new mount the caller's point holds the mount's height already.
	const Place at = c.mount->isNewMount ? Place{cx + getxs(c), cy + bob(c, 1) - getys(c)}
										 : maskOnMotorbikeOrFoot(c, cx, cy, f);
	partMatNa->paintTopEff_new(g, at.x, at.y, maskFrame(c), mGraphics::facing(c.cdir));
}

void paintClassicMaskPart(const Char& c, mGraphics& g, int x, int y, int frame)
{
	// Asking has first leaves the mask out for a frame such as 30, on which the frame table would
	// throw.
	if (hasFullBodyCostumeVisual(c) && BodyFrames::has(frame))
		paintPart(g, getSafeCharacterPart(getClassicMaskPart(c), -1), BodyPart::head, frame, x, y, c.cdir);
}

void paintPP_Bot(const Char& c, mGraphics& g)
{
	Place at;
	// cloakPlace runs only when there is a cloak, and at is read only after it has returned true,
	// so it is never used unset.
	if (const auto cloak = getPartEff(c.looks->ID_PP, false); cloak && cloakPlace(c, at))
		cloak->paintBottomEff_new(g, at.x, at.y, getFramePP(c), mGraphics::facing(c.cdir));
}

void paintPP_Top(const Char& c, mGraphics& g)
{
	Place at;
	if (const auto cloak = getPartEff(c.looks->ID_PP, false); cloak && cloakPlace(c, at))
		cloak->paintTopEff_new(g, at.x, at.y, getFramePP(c), mGraphics::facing(c.cdir));
}

// Does not ask for a mount: a character that is not at rest gets the riding pose in any case.
void paintBody(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintOnRider(c, g, c.looks->ID_Body, mountedFrame(c, getFrameBody(c), c.looks->FrameBody), cx, cy, f);
}

void paintHair(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintOnRider(c, g, c.looks->ID_HAIR, mountedFrame(c, getFrameHair(c), c.looks->FrameHair), cx, cy, f);
}

} // namespace vestarn

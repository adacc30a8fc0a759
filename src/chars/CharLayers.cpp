#include "chars/Char.h"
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
	return c.ID_HORSE >= 0 ? Place{cx + c.newHorseDx, cy - c.getDyHorse()} : Place{cx, cy};
}

Place weaponPlace(const Char& c, int cx, int cy, int f)
{
	if (!c.isMounted())
		return unmounted(c, cx, cy);
	const int y = cy - c.getDyHorse() - c.getys();
	return c.isNewMount ? Place{cx + c.getxs() + 2 * c.cdir, y + bob(c, 1) + c.dyMount}
						: Place{cx + c.getxs(), y + bob(c, f)};
}

int weaponFrame(const Char& c)
{
	const int frame = c.getFrameWeapon();
	return c.isMounted() ? mountedFrame(c, frame, c.FrameWeapon) : frame;
}

int maskFrame(const Char& c)
{
	const int frame = c.getFrameMatna();
	return c.isMounted() ? mountedFrame(c, frame, c.FrameMatna) : frame;
}

/** The mask does not show on a wolf. */
bool hidesMask(const Char& c) { return c.isWolf && !c.isNewMount; }

Place maskOnMotorbikeOrFoot(const Char& c, int cx, int cy, int f)
{
	return c.isMoto ? Place{cx + c.getxs(), cy + bob(c, f) - c.getDyHorse() - c.getys()}
					: unmounted(c, cx, cy);
}

/** False where the cloak does not show. */
bool cloakPlace(const Char& c, Place& place)
{
	if (!c.isMounted()) {
		place = {c.cx + c.newHorseDx, c.cy - c.newHorseDy};
		return true;
	}
	place = {c.cx + c.getxs(), c.cy - c.getys()};
	if (c.isMoto || c.isWolf) {
		const int mount = c.mountId();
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
	const auto effect = Char::getPartEff(id, false);
	if (!effect)
		return;
	const Place at = {cx + c.getxs(), cy + bob(c, f) - c.getys()};
	effect->paintBottomEff_new(g, at.x, at.y, frame, mGraphics::facing(c.cdir));
	effect->paintTopEff_new(g, at.x, at.y, frame, mGraphics::facing(c.cdir));
}

} // namespace

void Char::paintWeaponBot(mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partWeapon) const
{
	if (!partWeapon)
		return;
	const Place at = weaponPlace(*this, cx, cy, f);
	partWeapon->paintBottomEff_new(g, at.x, at.y, weaponFrame(*this), mGraphics::facing(cdir));
}

void Char::paintWeaponTop(mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partWeapon) const
{
	if (!partWeapon)
		return;
	const Place at = weaponPlace(*this, cx, cy, f);
	partWeapon->paintTopEff_new(g, at.x, at.y, weaponFrame(*this), mGraphics::facing(cdir));
}

void Char::paintMatNaBot(mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa) const
{
	if (!partMatNa || hidesMask(*this))
		return;
	const Place at = isNewMount ? Place{cx + getxs(), cy + bob(*this, 1) + dyMount - getDyHorse() - getys()}
								: maskOnMotorbikeOrFoot(*this, cx, cy, f);
	partMatNa->paintBottomEff_new(g, at.x, at.y, maskFrame(*this), mGraphics::facing(cdir));
}

void Char::paintMatNaTop(mGraphics& g, int cx, int cy, int f, const Ref<DataSkillEff>& partMatNa) const
{
	if (!partMatNa || hidesMask(*this))
		return;
	// On a new mount the caller's point holds the mount's height already.
	const Place at = isNewMount ? Place{cx + getxs(), cy + bob(*this, 1) - getys()}
								: maskOnMotorbikeOrFoot(*this, cx, cy, f);
	partMatNa->paintTopEff_new(g, at.x, at.y, maskFrame(*this), mGraphics::facing(cdir));
}

void Char::paintClassicMaskPart(mGraphics& g, int x, int y, int frame) const
{
	if (hasFullBodyCostumeVisual() && BodyFrames::has(frame))
		paintPart(g, getSafeCharacterPart(getClassicMaskPart(), -1), BodyPart::head, frame, x, y, cdir);
}

void Char::paintPP_Bot(mGraphics& g) const
{
	Place at;
	if (const auto cloak = getPartEff(ID_PP, false); cloak && cloakPlace(*this, at))
		cloak->paintBottomEff_new(g, at.x, at.y, getFramePP(), mGraphics::facing(cdir));
}

void Char::paintPP_Top(mGraphics& g) const
{
	Place at;
	if (const auto cloak = getPartEff(ID_PP, false); cloak && cloakPlace(*this, at))
		cloak->paintTopEff_new(g, at.x, at.y, getFramePP(), mGraphics::facing(cdir));
}

void Char::paintBody(mGraphics& g, int cx, int cy, int f) const
{
	paintOnRider(*this, g, ID_Body, mountedFrame(*this, getFrameBody(), FrameBody), cx, cy, f);
}

void Char::paintHair(mGraphics& g, int cx, int cy, int f) const
{
	paintOnRider(*this, g, ID_HAIR, mountedFrame(*this, getFrameHair(), FrameHair), cx, cy, f);
}

} // namespace vestarn

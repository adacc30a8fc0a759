/*
 * Paints a whole character in layers, from back to front. paintCharWithoutSkill builds a Figure
 * for a single picture; its members look up everything worn, and paint then chooses between grave,
 * shadow and living figure. The living one lays the bottom halves of its effects first, then mount
 * or body, then the top halves, so the order of calls decides what covers what. If something
 * throws on the way, a default figure is painted instead.
 */
#include <algorithm>

#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharInfo.h"
#include "chars/CharLayers.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharParts.h"
#include "chars/CharPreviews.h"
#include "chars/DataSkillEff.h"
#include "data/Item.h"
#include "data/PaintRecords.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int standingBob = 2;
constexpr int upsideDown = mGraphics::TRANS_MIRROR_ROT180;

/** A piece of fashion that is complete, or none. */
Ref<DataSkillEff> ready(int id)
{
	// Fashion that is still incomplete counts as none, so that paintPiece shows the ordinary part
	// in the meantime.
	const auto effect = getPartEff(id, false);
	return isPartEffectReady(effect) ? effect : Ref<DataSkillEff>();
}

/** Paints one figure. All that it wears is looked up once. */
class Figure {
public:
	Figure(const Char& c, mGraphics& g) : c_(c), g_(g) {}

	void paint()
	{
		// Death goes before invisibility: a dead character shows its grave to everybody.
		if (c_.statusMe == Char::A_DEAD)
			paintGrave();
		else if (c_.isInvisible)
			paintShadow();
		else if (!paintAlive())
			return;
		// The ice comes last, to lie over the grave or the shadow as well.
		if (c_.isFrozen())
			SmallImage::drawSmallImage(g_, 290, c_.cx, c_.cy, 0, mGraphics::ON_FEET);
	}

private:
	/** False on a new mount, which shows no marks. */
	bool paintAlive()
	{
		// Rank and name move with the height of the mount, while the other effects stay at the
		// feet.
		const int badgeY = c_.cy - getDyHorse(c_);
		paintWeaponBot(c_, g_, c_.cx, c_.cy, standingBob, fashionWeapon_);
		paintBoth(shape_, c_.cx, c_.cy, getFrameBienHinh(c_));
		if (horse_)
			horse_->paintBottomEff_new(g_, c_.cx, c_.cy, getFrameHorse(c_), horseFlip_);
		if (rank_)
			rank_->paintBottomEff_new(g_, c_.cx, badgeY, getFrameRank(c_), flip_);
		if (name_)
			name_->paintBottomEff_new(g_, c_.cx, badgeY, getFrameName(c_), flip_);
		paintMatNaBot(c_, g_, c_.cx, c_.cy, standingBob, mask_);
		paintPP_Bot(c_, g_);

		if (c_.mount->isMoto || c_.mount->isWolf) {
			paintOldMount(c_, g_, weapon_);
		} else if (c_.mount->isNewMount) {
			// This branch paints its own top layers and leaves out those of horse and mask.
			paintNewMount(c_, g_, weapon_, head_, coat_, mask_);
			paintPP_Top(c_, g_);
			paintBadgesTop(badgeY);
			paintWeaponTop(c_, g_, c_.cx, c_.cy, standingBob, fashionWeapon_);
			return false;
		} else {
			paintOnFoot();
		}

		if (horse_)
			horse_->paintTopEff_new(g_, c_.cx, c_.cy, getFrameHorse(c_), horseFlip_);
		paintPP_Top(c_, g_);
		paintBadgesTop(badgeY);
		paintMatNaTop(c_, g_, c_.cx, c_.cy, standingBob, mask_);
		paintClassicMaskPart(c_, g_, riderX_, riderY_, c_.cf);
		paintWeaponTop(c_, g_, c_.cx, c_.cy, standingBob, fashionWeapon_);
		return true;
	}

	void paintOnFoot()
	{
		const int x = c_.cx, y = c_.cy - 2, dir = c_.cdir;
		const bool isRunning = c_.statusMe == Char::A_RUN;
		if (c_.mount->isMotoBehind)
			paintMotorbike({1800, 2063}, {2067, 2071});
		// The test for an empty coat also guards the remainder from a division by zero. A tickCoat
		// of 7 gives 7 % 4 = 3, the fourth picture.
		if (!coat_.empty() && c_.looks->ID_PP < 0)
			SmallImage::drawSmallImage(g_, coat_[c_.looks->tickCoat % coat_.size()], riderX_ - 7 * dir,
									   riderY_ - 18, flip_, mGraphics::TOP | mGraphics::HCENTER);
		paintPart(g_, weapon_, BodyPart::weapon, c_.cf, riderX_, riderY_, dir);
		// Legs stand at the character's own place, without the rider's shift, and an ID_HORSE
		// takes their place.
		if (c_.looks->ID_HORSE < 0)
			paintPiece(c_.looks->ID_LEG, getFrameLeg(c_), legs_, BodyPart::legs, x, c_.cy);
		// This glove is painted before the body and so lies behind it; the other follows after the
		// body.
		if (!isRunning)
			paintClanEffect(c_, g_, x + 7 * dir, y);

		// The head of one who stands is before the body, else behind it.
		const auto paintHead = [&] {
			paintPiece(c_.looks->ID_HAIR, getFrameHair(c_), head_, BodyPart::head, riderX_, riderY_);
			paintPart(g_, hat(c_), BodyPart::head, c_.cf, riderX_, riderY_, dir);
		};
		if (!c_.isAtRest())
			paintHead();
		paintPiece(c_.looks->ID_Body, getFrameBody(c_), body_, BodyPart::body, riderX_, riderY_);
		if (c_.isAtRest())
			paintHead();

		if (isRunning) {
			// In a run both badges come after the body, so neither is hidden by it.
			paintClanEffectRun(c_, g_, x - 14 * dir, y);
			paintClanEffect2(c_, g_, x + 7 * dir, y);
		} else {
			paintClanEffect(c_, g_, x - 7 * dir, y);
			paintClanEffect2(c_, g_, x + 11 * dir, y);
		}
	}

	void paintGrave()
	{
		paintMotorbike({1800, 2063}, {2064, 2068}, upsideDown);
		SmallImage::drawSmallImage(g_, 1040, c_.cx, c_.cy, 0, mGraphics::ON_FEET);
	}

	/** Nobody sees an invisible character but its player. */
	void paintShadow()
	{
		if (c_.me)
			SmallImage::drawSmallImage(g_, GameCanvas::gameTick % 50 == 48 ? 1196 : 1195, c_.cx, c_.cy - 18,
									   0, mGraphics::CENTRED);
	}

	struct Motorbike {
		int plain, strong;
	};

	/** What stands where its rider got off, or lies there on its back. */
	void paintMotorbike(Motorbike red, Motorbike black, int transform = mGraphics::TRANS_MIRROR)
	{
		// A new mount goes first. The item further down is used without a test, so the check for a
		// motorbike has to stay before it.
		if (isHaveNewMount(c_))
			return paintBehindNewMount(c_, g_);
		if (!isHaveMoto(c_))
			return;
		const Motorbike& picture = mountId(c_) == CharMounts::redMotorbike ? red : black;
		const bool isStrong = getValidMountItem(c_)->sys >= 2;
		constexpr int freeAbove = 16; // in those pictures
		// Turned over, the 16 free rows lie below the motorbike; moving it down by as much sets it
		// on the ground.
		const int down = transform == upsideDown ? freeAbove : 0;
		SmallImage::drawSmallImage(g_, isStrong ? picture.strong : picture.plain, c_.stoodX, c_.stoodY + down,
								   transform, mGraphics::ON_FEET);
	}

	void paintBadgesTop(int y)
	{
		if (name_)
			name_->paintTopEff_new(g_, c_.cx, y, getFrameName(c_), flip_);
		if (rank_)
			rank_->paintTopEff_new(g_, c_.cx, y, getFrameRank(c_), flip_);
	}

	/** Fashion in place of a part, once it has arrived. */
	void paintPiece(int fashion, int frame, const Ref<Part>& part, BodyPart kind, int x, int y)
	{
		if (const auto effect = ready(fashion))
			paintBoth(effect, x, y, frame);
		else
			paintPart(g_, part, kind, c_.cf, x, y, c_.cdir);
	}

	void paintBoth(const Ref<DataSkillEff>& effect, int x, int y, int frame)
	{
		if (!effect)
			return;
		// Nothing comes between the two halves here, unlike horse, rank and name, which enclose
		// the figure.
		effect->paintBottomEff_new(g_, x, y, frame, flip_);
		effect->paintTopEff_new(g_, x, y, frame, flip_);
	}

	/** The faces of the first parts wear no coat. */
	std::span<const int> coatOver(const Ref<Part>& head) const
	{
		// The head's picture for the current frame decides; one that is missing, or whose id is 4
		// or less, gives no coat.
		const int picture = Char::CharInfo[c_.cf][0][0];
		return head && head->images.has(picture) && head->images[picture].id > 4 ? getClassCoat(c_)
																				 : std::span<const int>();
	}

	// Members are set in the order written here: ids_ must stay before the parts that use it,
	// fashionWeapon_ before weapon_, and head_ before coat_. The two references must outlive the
	// Figure.
	const Char& c_;
	mGraphics& g_;
	const int flip_ = mGraphics::facing(c_.cdir), horseFlip_ = mGraphics::facing(-c_.cdir);
	const int riderX_ = c_.cx + c_.mount->horseDx, riderY_ = c_.cy - c_.mount->horseDy;
	const DefaultParts ids_ = defaultParts(c_.cgender);
	const Ref<DataSkillEff> fashionWeapon_ = getPartEff(c_.looks->ID_WEAPON, false);
	const Ref<DataSkillEff> shape_ = getPartEff(c_.looks->ID_Bien_Hinh, false);
	const Ref<DataSkillEff> horse_ = getPartEff(c_.looks->ID_HORSE, true);
	const Ref<DataSkillEff> rank_ = getPartEff(c_.looks->ID_RANK, false);
	const Ref<DataSkillEff> name_ = getPartEff(c_.looks->ID_NAME, false);
	// On a wolf the mask is left out, whatever is worn.
	const Ref<DataSkillEff> mask_ = c_.mount->isWolf ? Ref<DataSkillEff>() : ready(c_.looks->ID_MAT_NA);
	const Ref<Part> head_ = wholeHead(headPartId(c_), c_.cgender);
	const Ref<Part> legs_ = getSafeCharacterPart(c_.looks->leg, ids_.legs);
	const Ref<Part> body_ = getSafeCharacterPart(c_.looks->body, ids_.body);
	// A weapon of fashion replaces the ordinary one, so that the two are not painted over each
	// other.
	const Ref<Part> weapon_ =
		fashionWeapon_ ? Ref<Part>() : getSafeCharacterPart(c_.looks->weapon, ids_.weapon);
	const std::span<const int> coat_ = coatOver(head_);
};

} // namespace

void paintCharWithoutSkill(const Char& c, mGraphics& g)
{
	try {
		// The lookups run in the constructor, so it has to be inside the try too. Whatever was
		// painted before a failure stays beneath the default figure.
		Figure(c, g).paint();
	} catch (const std::exception& failure) {
		logCharacterRenderFailure(c, failure);
		paintDefaultCharacterFallback(c, g);
	}
}

} // namespace vestarn

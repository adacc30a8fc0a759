#include <algorithm>

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "data/PaintRecords.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"

namespace vestarn {

namespace {

constexpr int standingBob = 2;

/** A piece of fashion that is complete, or none. */
Ref<DataSkillEff> ready(int id)
{
	const auto effect = Char::getPartEff(id, false);
	return Char::IsPartEffectReady(effect) ? effect : Ref<DataSkillEff>();
}

/** Paints one figure. All that it wears is looked up once. */
class Figure {
public:
	Figure(const Char& c, mGraphics& g) : c(c), g(g) {}

	void paint()
	{
		if (c.statusMe == Char::A_DEAD)
			paintGrave();
		else if (c.isInvisible)
			paintShadow();
		else if (!paintAlive())
			return;
		if (c.isLockAttack)
			SmallImage::drawSmallImage(g, 290, c.cx, c.cy, 0, mGraphics::ON_FEET);
	}

private:
	/** False on a new mount, which shows no marks. */
	bool paintAlive()
	{
		const int badgeY = c.cy - c.getDyHorse();
		c.paintWeaponBot(g, c.cx, c.cy, standingBob, fashionWeapon);
		paintBoth(shape, c.cx, c.cy, c.getFrameBienHinh());
		if (horse)
			horse->paintBottomEff_new(g, c.cx, c.cy, c.getFrameHores(), horseFlip);
		if (rank)
			rank->paintBottomEff_new(g, c.cx, badgeY, c.getFrameRank(), flip);
		if (name)
			name->paintBottomEff_new(g, c.cx, badgeY, c.getFrameName(), flip);
		c.paintMatNaBot(g, c.cx, c.cy, standingBob, mask);
		c.paintPP_Bot(g);

		if (c.isMoto || c.isWolf) {
			c.paintOldMount(g, weapon);
		} else if (c.isNewMount) {
			c.paintNewMount(g, weapon, head, coat, mask);
			c.paintPP_Top(g);
			paintBadgesTop(badgeY);
			c.paintWeaponTop(g, c.cx, c.cy, standingBob, fashionWeapon);
			return false;
		} else {
			paintOnFoot();
		}

		if (horse)
			horse->paintTopEff_new(g, c.cx, c.cy, c.getFrameHores(), horseFlip);
		c.paintPP_Top(g);
		paintBadgesTop(badgeY);
		c.paintMatNaTop(g, c.cx, c.cy, standingBob, mask);
		c.paintClassicMaskPart(g, riderX, riderY, c.cf);
		c.paintWeaponTop(g, c.cx, c.cy, standingBob, fashionWeapon);
		return true;
	}

	void paintOnFoot()
	{
		const int x = c.cx, y = c.cy - 2, dir = c.cdir;
		const bool isRunning = c.statusMe == Char::A_RUN;
		if (c.isMotoBehind)
			paintMotorbike({1800, 2063}, {2067, 2071});
		if (!coat.empty() && c.ID_PP < 0)
			SmallImage::drawSmallImage(g, coat[c.tickCoat % coat.size()], riderX - 7 * dir, riderY - 18, flip,
									   mGraphics::TOP | mGraphics::HCENTER);
		paintPart(g, weapon, BodyPart::weapon, c.cf, riderX, riderY, dir);
		if (c.ID_HORSE < 0)
			paintPiece(c.ID_LEG, c.getFrameLeg(), legs, BodyPart::legs, x, c.cy);
		if (!isRunning)
			c.paintClanEffect(g, x + 7 * dir, y);

		// The head of one who stands is before the body, else behind it.
		const auto paintHead = [&] {
			paintPiece(c.ID_HAIR, c.getFrameHair(), head, BodyPart::head, riderX, riderY);
		};
		if (!c.isAtRest())
			paintHead();
		paintPiece(c.ID_Body, c.getFrameBody(), body, BodyPart::body, riderX, riderY);
		if (c.isAtRest())
			paintHead();

		if (isRunning) {
			c.paintClanEffectRun(g, x - 14 * dir, y);
			c.paintClanEffect2(g, x + 7 * dir, y);
		} else {
			c.paintClanEffect(g, x - 7 * dir, y);
			c.paintClanEffect2(g, x + 11 * dir, y);
		}
	}

	void paintGrave()
	{
		paintMotorbike({1800, 2063}, {2064, 2068});
		SmallImage::drawSmallImage(g, 1040, c.cx, c.cy, 0, mGraphics::ON_FEET);
	}

	/** Nobody sees an invisible character but its player. */
	void paintShadow()
	{
		if (c.me)
			SmallImage::drawSmallImage(g, GameCanvas::gameTick % 50 == 48 ? 1196 : 1195, c.cx, c.cy - 18, 0,
									   mGraphics::CENTRED);
	}

	struct Motorbike {
		int plain, strong;
	};

	/** What stands where its rider got off. */
	void paintMotorbike(Motorbike red, Motorbike black)
	{
		if (c.isHaveNewMount())
			return c.paintBehindNewMount(g);
		if (!c.isHaveMoto())
			return;
		const Motorbike& picture = c.mountId() == Char::redMotorbike ? red : black;
		const bool isStrong = c.getValidMountItem()->sys >= 2;
		SmallImage::drawSmallImage(g, isStrong ? picture.strong : picture.plain, c.lcx, c.lcy,
								   mGraphics::TRANS_MIRROR, mGraphics::ON_FEET);
	}

	void paintBadgesTop(int y)
	{
		if (name)
			name->paintTopEff_new(g, c.cx, y, c.getFrameName(), flip);
		if (rank)
			rank->paintTopEff_new(g, c.cx, y, c.getFrameRank(), flip);
	}

	/** Fashion in place of a part, once it has arrived. */
	void paintPiece(int fashion, int frame, const Ref<Part>& part, BodyPart kind, int x, int y)
	{
		if (const auto effect = ready(fashion))
			paintBoth(effect, x, y, frame);
		else
			paintPart(g, part, kind, c.cf, x, y, c.cdir);
	}

	void paintBoth(const Ref<DataSkillEff>& effect, int x, int y, int frame)
	{
		if (!effect)
			return;
		effect->paintBottomEff_new(g, x, y, frame, flip);
		effect->paintTopEff_new(g, x, y, frame, flip);
	}

	/** The faces of the first parts wear no coat. */
	std::span<const int> coatOver(const Ref<Part>& head) const
	{
		const int picture = Char::CharInfo[c.cf][0][0];
		return head && head->pi.has(picture) && head->pi[picture].id > 4 ? c.getClassCoat()
																		 : std::span<const int>();
	}

	const Char& c;
	mGraphics& g;
	const int flip = mGraphics::facing(c.cdir), horseFlip = mGraphics::facing(-c.cdir);
	const int riderX = c.cx + c.dxnewhorse, riderY = c.cy - c.dynewhhorse;
	const DefaultParts ids = defaultParts(c.cgender);
	const Ref<DataSkillEff> fashionWeapon = Char::getPartEff(c.ID_WEA_PONE, false);
	const Ref<DataSkillEff> shape = Char::getPartEff(c.ID_Bien_Hinh, false);
	const Ref<DataSkillEff> horse = Char::getPartEff(c.ID_HORSE, true);
	const Ref<DataSkillEff> rank = Char::getPartEff(c.ID_RANK, false);
	const Ref<DataSkillEff> name = Char::getPartEff(c.ID_NAME, false);
	const Ref<DataSkillEff> mask = c.isWolf ? Ref<DataSkillEff>() : ready(c.ID_MAT_NA);
	const Ref<Part> head = Char::wholeHead(c.headPartId(), c.cgender);
	const Ref<Part> legs = Char::GetSafeCharacterPart(c.leg, ids.legs);
	const Ref<Part> body = Char::GetSafeCharacterPart(c.body, ids.body);
	const Ref<Part> weapon = fashionWeapon ? Ref<Part>() : Char::GetSafeCharacterPart(c.wp, ids.weapon);
	const std::span<const int> coat = coatOver(head);
};

} // namespace

void Char::paintCharWithoutSkill(mGraphics& g) const
{
	try {
		Figure(*this, g).paint();
	} catch (const std::exception& failure) {
		logCharacterRenderFailure(failure);
		PaintDefaultCharacterFallback(g);
	}
}

} // namespace vestarn

#include <algorithm>

#include "chars/Char.h"
#include "chars/DataSkillEff.h"
#include "core/Guard.h"
#include "core/Log.h"
#include "data/Item.h"
#include "shell/Canvas.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"

namespace vestarn {

namespace {

constexpr int stepsOfBlock = 6, stepsOfCloakBlock = 10;

enum class Side { back, front };

/** Fashion in a preview shows its blocks of frames one after the other. */
void paintFashion(mGraphics& g, const Ref<DataSkillEff>& effect, Side layer, int x, int y, int pose,
				  int steps = stepsOfBlock)
{
	if (!effect)
		return;
	const int blocks = std::max(1, effect->listFrame.size() / BodyFrames::fashionBlock);
	const int frame = pose + GameCanvas::gameTick / steps % blocks * BodyFrames::fashionBlock;
	if (layer == Side::back)
		effect->paintBottomEff_new(g, x, y, frame, 0);
	else
		effect->paintTopEff_new(g, x, y, frame, 0);
}

void paintWhenReady(mGraphics& g, int id, int x, int y, int pose)
{
	const auto effect = Char::getPartEff(id, false);
	if (!Char::isPartEffectReady(effect))
		return;
	paintFashion(g, effect, Side::back, x, y, pose);
	paintFashion(g, effect, Side::front, x, y, pose);
}

/** The feet of a portrait, below its centre. */
constexpr int portraitFeet = 16;

/** Legs, body and head that everybody has; nothing when the table lacks one of them. */
void paintDefaultFigure(mGraphics& g, int gender, int frame, int x, int y, int cdir)
{
	const DefaultParts ids = defaultParts(gender);
	const auto head = Char::getDefaultHead(gender);
	const auto legs = Char::getSafeCharacterPart(ids.legs, 0);
	const auto body = Char::getSafeCharacterPart(ids.body, 1);
	if (!head || !legs || !body)
		return;
	paintPart(g, legs, BodyPart::legs, frame, x, y, cdir);
	paintPart(g, body, BodyPart::body, frame, x, y, cdir);
	paintPart(g, head, BodyPart::head, frame, x, y, cdir);
}

void paintPortrait(const Char& c, mGraphics& g, int x, int feet)
{
	const DefaultParts ids = defaultParts(c.cgender);
	auto head = Char::getSafeCharacterPart(c.headPartId(), ids.head);
	if (!head || !head->images)
		head = Char::getDefaultHead(c.cgender);

	if (Char::isFashionReady(c.ID_LEG))
		c.paintLegUI(g, x, feet, 0);
	else
		paintPart(g, Char::getSafeCharacterPart(c.leg, ids.legs), BodyPart::legs, 0, x, feet);
	if (Char::isFashionReady(c.ID_Body))
		c.paintBodyUI(g, x, feet, 0);
	else
		paintPart(g, Char::getSafeCharacterPart(c.body, ids.body), BodyPart::body, 0, x, feet);
	if (Char::isFashionReady(c.ID_HAIR))
		c.paintHeadUI(g, x, feet, 0);
	else
		paintPart(g, head, BodyPart::head, 0, x, feet);
	paintPart(g, c.hat(), BodyPart::head, 0, x, feet);
	c.paintMatNaUI(g, x, feet, 0);
}

std::string_view yesNo(bool value) { return value ? "True" : "False"; }

} // namespace

void Char::paintWeaponUIBot(mGraphics& g, int cx, int cy, int f) const
{
	paintFashion(g, getPartEff(ID_WEAPON, false), Side::back, cx, cy, f);
}

void Char::paintWeaponUITop(mGraphics& g, int cx, int cy, int f) const
{
	paintFashion(g, getPartEff(ID_WEAPON, false), Side::front, cx, cy, f);
}

void Char::paintPPUIBot(mGraphics& g, int cx, int cy, int f) const
{
	if (const auto cloak = getPartEff(ID_PP, false); isPartEffectReady(cloak)) // asks for it
		paintFashion(g, cloak, Side::back, cx, cy, f, stepsOfCloakBlock);
}

void Char::paintPPUITop(mGraphics& g, int cx, int cy, int f) const
{
	paintFashion(g, getPartEff(ID_PP, false), Side::front, cx, cy, f, stepsOfCloakBlock);
}

void Char::paintHeadUI(mGraphics& g, int cx, int cy, int f) const { paintWhenReady(g, ID_HAIR, cx, cy, f); }
void Char::paintBodyUI(mGraphics& g, int cx, int cy, int f) const { paintWhenReady(g, ID_Body, cx, cy, f); }
void Char::paintLegUI(mGraphics& g, int cx, int cy, int f) const { paintWhenReady(g, ID_LEG, cx, cy, f); }

void Char::paintMatNaUI(mGraphics& g, int cx, int cy, int f) const
{
	if (getClassicMaskPart() >= 0) {
		paintPart(g, getSafeCharacterPart(getClassicMaskPart(), -1), BodyPart::head, f, cx, cy);
		return;
	}
	const auto mask = getPartEff(ID_MAT_NA, false);
	if (!isPartEffectReady(mask))
		return;
	paintFashion(g, mask, Side::front, cx, cy, f);
	paintFashion(g, mask, Side::back, cx, cy, f);
}

void Char::paintHorseUI(mGraphics& g, int cx, int cy, int f) const
{
	constexpr int stepsOfHorseBlock = 10;
	const auto horse = getPartEff(ID_HORSE, true);
	if (!horse || !horse->isLoadData)
		return;
	const int length = horse->sequence ? horse->sequence.length() : 0;
	const int blocks = std::max(1, horse->listFrame.size() / std::max(1, length));
	const int frame = f + GameCanvas::gameTick / stepsOfHorseBlock % blocks * BodyFrames::fashionBlock;
	horse->paintBottomEff_new(g, cx, cy, frame, mGraphics::TRANS_MIRROR);
	horse->paintTopEff_new(g, cx, cy, frame, mGraphics::TRANS_MIRROR);
}

void Char::paintHudAvatar(mGraphics& g, int centerX, int centerY) const
{
	const bool isComing =
		wearsWholeFashion() &&
		!(Char::isFashionReady(ID_HAIR) && Char::isFashionReady(ID_Body) && Char::isFashionReady(ID_LEG));
	if (isComing || !guard("portrait", [&] { paintPortrait(*this, g, centerX, centerY + portraitFeet); }))
		paintDefaultHudAvatarFallback(g, centerX, centerY);
}

void Char::paintDefaultCharacterFallback(mGraphics& g) const
{
	guard("default figure",
		  [&] { paintDefaultFigure(g, cgender, BodyFrames::has(cf) ? cf : 0, cx, cy, cdir); });
}

void Char::paintDefaultHudAvatarFallback(mGraphics& g, int centerX, int centerY) const
{
	guard("default portrait", [&] { paintDefaultFigure(g, cgender, 0, centerX, centerY + portraitFeet, 1); });
}

void Char::logCharacterRenderFailure(const std::exception& failure) const
{
	const Ref<Item> mount = arrItemMounts.has(mountSlot) ? arrItemMounts[mountSlot] : Ref<Item>();
	Log::seldom(Log::Level::error,
				text("[CHAR_RENDER] charId=", charID, " name=", cName,
					 " mount=", mount && mount->template_ ? mount->template_->id : -1, " horseEff=", ID_HORSE,
					 " costume=", ID_Bien_Hinh, " mask=", ID_MAT_NA, " pet=", mobMe ? mobMe->templateId : -1,
					 " wolf=", yesNo(isWolf), " moto=", yesNo(isMoto), " newMount=", yesNo(isNewMount), "\n",
					 failure.what()));
}

} // namespace vestarn

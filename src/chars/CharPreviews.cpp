/*
 * Paints a character, or one piece of it, at a point that the caller gives, and holds the default
 * figure that replaces it. Pieces of fashion come from getPartEff and go through paintFashion,
 * which picks the frame from the pose and the shared GameCanvas::gameTick, so all pieces move by
 * one clock. paintHudAvatar puts a whole portrait together and turns to the default one when
 * fashion is not ready or painting fails. The fallbacks run in a guard too and need nothing of
 * what the character wears.
 */
#include <algorithm>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharItems.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharParts.h"
#include "chars/CharPreviews.h"
#include "chars/DataSkillEff.h"
#include "core/Guard.h"
#include "core/Log.h"
#include "data/Item.h"
#include "data/PaintRecords.h"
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
	// A list shorter than one block still counts as one, which keeps the remainder below from
	// dividing by 0. With two blocks and 6 steps, ticks 0 to 5 show the first block, 6 to 11 the
	// second, and tick 12 the first again; the pose stays the same within each block.
	const int blocks = std::max(1, effect->listFrame.size() / BodyFrames::fashionBlock);
	const int frame = pose + GameCanvas::gameTick / steps % blocks * BodyFrames::fashionBlock;
	if (layer == Side::back)
		effect->paintBottomEff_new(g, x, y, frame, 0);
	else
		effect->paintTopEff_new(g, x, y, frame, 0);
}

void paintWhenReady(mGraphics& g, int id, int x, int y, int pose)
{
	const auto effect = getPartEff(id, false);
	if (!isPartEffectReady(effect))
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
	const auto head = getDefaultHead(gender);
	// Parts 0 and 1 step in when the table lacks the default legs or body. All three pieces are
	// tested before the first is painted, so no half figure shows.
	const auto legs = getSafeCharacterPart(ids.legs, 0);
	const auto body = getSafeCharacterPart(ids.body, 1);
	if (!head || !legs || !body)
		return;
	paintPart(g, legs, BodyPart::legs, frame, x, y, cdir);
	paintPart(g, body, BodyPart::body, frame, x, y, cdir);
	paintPart(g, head, BodyPart::head, frame, x, y, cdir);
}

// Later pieces cover earlier ones: legs, body, head, hat, mask. Legs, body and hair each choose
// between fashion and part for themselves, so a portrait may mix both.
void paintPortrait(const Char& c, mGraphics& g, int x, int feet)
{
	const CharLooks& looks = *c.looks;
	const DefaultParts ids = defaultParts(c.cgender);
	auto head = getSafeCharacterPart(headPartId(c), ids.head);
	if (!head || !head->images)
		head = getDefaultHead(c.cgender);

	if (isFashionReady(looks.ID_LEG))
		paintLegUI(c, g, x, feet, 0);
	else
		paintPart(g, getSafeCharacterPart(looks.leg, ids.legs), BodyPart::legs, 0, x, feet);
	if (isFashionReady(looks.ID_Body))
		paintBodyUI(c, g, x, feet, 0);
	else
		paintPart(g, getSafeCharacterPart(looks.body, ids.body), BodyPart::body, 0, x, feet);
	if (isFashionReady(looks.ID_HAIR))
		paintHeadUI(c, g, x, feet, 0);
	else
		paintPart(g, head, BodyPart::head, 0, x, feet);
	paintPart(g, hat(c), BodyPart::head, 0, x, feet);
	paintMatNaUI(c, g, x, feet, 0);
}

std::string_view yesNo(bool value) { return value ? "True" : "False"; }

} // namespace

void paintWeaponUIBot(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintFashion(g, getPartEff(c.looks->ID_WEAPON, false), Side::back, cx, cy, f);
}

void paintWeaponUITop(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintFashion(g, getPartEff(c.looks->ID_WEAPON, false), Side::front, cx, cy, f);
}

void paintPPUIBot(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	if (const auto cloak = getPartEff(c.looks->ID_PP, false); isPartEffectReady(cloak)) // asks for it
		paintFashion(g, cloak, Side::back, cx, cy, f, stepsOfCloakBlock);
}

void paintPPUITop(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintFashion(g, getPartEff(c.looks->ID_PP, false), Side::front, cx, cy, f, stepsOfCloakBlock);
}

void paintHeadUI(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintWhenReady(g, c.looks->ID_HAIR, cx, cy, f);
}
void paintBodyUI(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintWhenReady(g, c.looks->ID_Body, cx, cy, f);
}
void paintLegUI(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	paintWhenReady(g, c.looks->ID_LEG, cx, cy, f);
}

void paintMatNaUI(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	// An id of -2 or below names a part, painted like a head, and no animation is asked for. An id
	// of -1 goes on, gets an empty Ref from getPartEff and shows nothing.
	if (getClassicMaskPart(c) >= 0) {
		paintPart(g, getSafeCharacterPart(getClassicMaskPart(c), -1), BodyPart::head, f, cx, cy);
		return;
	}
	const auto mask = getPartEff(c.looks->ID_MAT_NA, false);
	if (!isPartEffectReady(mask))
		return;
	paintFashion(g, mask, Side::front, cx, cy, f);
	paintFashion(g, mask, Side::back, cx, cy, f);
}

void paintHorseUI(const Char& c, mGraphics& g, int cx, int cy, int f)
{
	constexpr int stepsOfHorseBlock = 10;
	const auto horse = getPartEff(c.looks->ID_HORSE, true);
	if (!horse || !horse->isLoadData)
		return;
	// A horse without a sequence has length 0 here; the two calls of max keep both the division
	// and the remainder from meeting a 0.
	const int length = horse->sequence ? horse->sequence.length() : 0;
	const int blocks = std::max(1, horse->listFrame.size() / std::max(1, length));
	const int frame = f + GameCanvas::gameTick / stepsOfHorseBlock % blocks * BodyFrames::fashionBlock;
	horse->paintBottomEff_new(g, cx, cy, frame, mGraphics::TRANS_MIRROR);
	horse->paintTopEff_new(g, cx, cy, frame, mGraphics::TRANS_MIRROR);
}

void paintHudAvatar(const Char& c, mGraphics& g, int centerX, int centerY)
{
	// In whole fashion the default figure shows until hair, body and legs are all ready, so that
	// the costume does not appear piece by piece.
	const bool isComing = c.looks->wearsWholeFashion() &&
						  !(isFashionReady(c.looks->ID_HAIR) && isFashionReady(c.looks->ID_Body) &&
							isFashionReady(c.looks->ID_LEG));
	if (isComing || !guard("portrait", [&] { paintPortrait(c, g, centerX, centerY + portraitFeet); }))
		paintDefaultHudAvatarFallback(c, g, centerX, centerY);
}

void paintDefaultCharacterFallback(const Char& c, mGraphics& g)
{
	// The frame indexes Char::CharInfo in paintPart, so one that BodyFrames does not have is
	// replaced by 0.
	guard("default figure",
		  [&] { paintDefaultFigure(g, c.cgender, BodyFrames::has(c.cf) ? c.cf : 0, c.cx, c.cy, c.cdir); });
}

void paintDefaultHudAvatarFallback(const Char& c, mGraphics& g, int centerX, int centerY)
{
	guard("default portrait",
		  [&] { paintDefaultFigure(g, c.cgender, 0, centerX, centerY + portraitFeet, 1); });
}

void logCharacterRenderFailure(const Char& c, const std::exception& failure)
{
	// Slot, item and template are tested one by one, because this runs after a failure and must
	// not depend on a complete mount. In the message -1 stands for none.
	const Ref<Item> mount =
		c.items->mounts.has(CharMounts::mountSlot) ? c.items->mounts[CharMounts::mountSlot] : Ref<Item>();
	Log::seldom(Log::Level::error,
				text("[CHAR_RENDER] charId=", c.charID, " name=", c.cName,
					 " mount=", mount && mount->template_ ? mount->template_->id : -1,
					 " horseEff=", c.looks->ID_HORSE, " costume=", c.looks->ID_Bien_Hinh,
					 " mask=", c.looks->ID_MAT_NA, " pet=", c.mobMe ? c.mobMe->templateId : -1,
					 " wolf=", yesNo(c.mount->isWolf), " moto=", yesNo(c.mount->isMoto),
					 " newMount=", yesNo(c.mount->isNewMount), "\n", failure.what()));
}

} // namespace vestarn

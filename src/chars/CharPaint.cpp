/*
 * Paints a character with all that belongs to it, from back to front. `Char::paint` sets the
 * order: effects behind, tailed beast, auras, name, figure, skill, hits, pet, dust and effects on
 * top. The helpers take the character as const and draw from frames and counters that are kept
 * elsewhere, so painting twice does not advance anything here. Many parts run in a `guard` of
 * their own rather than in one around them all.
 */
#include "chars/Arrow.h"
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharEffects.h"
#include "chars/CharLayers.h"
#include "chars/CharLooks.h"
#include "chars/CharOverhead.h"
#include "chars/Domsang.h"
#include "chars/Effect.h"
#include "chars/SkillPictures.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "data/PaintRecords.h"
#include "features/renderers/Level150SkillEffectRenderer.h"
#include "features/renderers/OnCharacters.h"
#include "shell/Canvas.h"
#include "shell/SmallImage.h"
#include "shell/mGraphics.h"
#include "world/Mob.h"

namespace vestarn {

namespace {

/** One frame of an effect; `dx` counts in the direction of the character. */
void paintEffect(mGraphics& g, const Ref<EffectCharPaint>& effect, int frame, int x, int y, int cdir = 1)
{
	// Draws nothing without an effect, or for a frame that it does not have.
	if (!effect || !effect->arrEfInfo.has(frame))
		return;
	const EffectInfoPaint& picture = effect->arrEfInfo[frame];
	// Facing left, with `cdir` -1, a `dx` of 8 puts the picture 8 pixels to the left of `x`,
	// turned to match.
	SmallImage::drawSmallImage(g, picture.idImg, x + cdir * picture.dx, y + picture.dy,
							   mGraphics::facing(cdir), mGraphics::CENTRED);
}

/** What glows, floats and hovers behind the figure. */
void paintAuras(const Char& c, mGraphics& g)
{
	guard("paint a bloodline", [&] { paintBloodline(c, g); });
	guard("paint a chakra aura", [&] {
		MarroProgressionRenderer::paintChakraAura(g, c.decorations->chakraRealmLevel, c.cx, c.cy, c.charID);
	});
	guard("paint an imported effect", [&] { ImportedResEffectRenderer::paint(g, c); });
	if (Clock::steady() >= c.decorations->jinchurikiRenderRetryAt)
		guard("paint a jinchuriki", [&] { paintJinchuriki(c, g); });
	guard("paint an equipment aura", [&] { EquipmentAuraRenderer::paint(g, c); });
	guard("paint a gem inscription", [&] { GemInscriptionRenderer::paint(g, c); });
}

/** Around the figure, while a skill plays. */
void paintSkill(const Char& c, mGraphics& g)
{
	// The direction counts twice: here for the place of the layer, and in `paintEffect` for the
	// offset of the picture within it.
	for (const auto& [effect, frame, dx, dy] : *c.layers)
		paintEffect(g, effect, frame, c.cx + c.cdir * dx, c.cy + dy, c.cdir);
}

/** On the feet of whoever is hit. */
void paintHits(const Char& c, mGraphics& g)
{
	if (!c.effPaints)
		return;
	for (const auto& hit : c.effPaints) {
		if (!hit || !hit->effCharPaint || !hit->effCharPaint->arrEfInfo.has(hit->index))
			continue;
		// Drawn where the target stands and not at `c`. A mob goes before a character, and a hit
		// with neither draws nothing.
		if (hit->eMob)
			SmallImage::drawSmallImage(g, hit->getImgId(), hit->eMob->x, hit->eMob->y, 0, mGraphics::ON_FEET);
		else if (hit->eChar)
			SmallImage::drawSmallImage(g, hit->getImgId(), hit->eChar->cx, hit->eChar->cy, 0,
									   mGraphics::ON_FEET);
	}
}

void paintInvulnerability(const Char& c, mGraphics& g)
{
	if (!c.isEffBatTu)
		return;
	// Follows the count: 1366 for 0 and 1, 1367 for 2 and 3, 1368 for 4 to 7, then 1369 and 1370
	// in turn with each tick.
	const int picture = c.effects->count < 2   ? 1366
						: c.effects->count < 4 ? 1367
						: c.effects->count < 8 ? 1368
											   : 1369 + GameCanvas::gameTick % 2;
	SmallImage::drawSmallImage(g, picture, c.cx, c.cy - c.chh, 0, mGraphics::CENTRED);
}

} // namespace

bool Char::isPaint() const { return GameCanvas::isPaint(cx, cy); }
bool Char::isGone() const { return statusMe == A_HIDE || (moveFast && moveFast[0] > 0); }

void Char::paint(mGraphics& g)
{
	// Everything hangs on this one point: when it is out of view, the hits, the arrow and the pet
	// are left out as well.
	if (!isPaint())
		return;
	guard("paint effects behind a character", [&] { paintBottomDataEff(g, cx, cy, -looks->heightCharName); });
	// Comes after the effects behind the character, which therefore still show while it is hidden
	// or in a fast move.
	if (isGone())
		return;
	if (mobVithu)
		guard("paint a tailed beast", [&] { mobVithu->paint(g); });
	paintAuras(*this, g);
	guard("paint a name", [&] { paintCharName_HP_MP_Overhead(*this, g); });
	// Later calls cover earlier ones: the figure lies over auras and name, and skill and hits lie
	// over the figure.
	paintCharWithoutSkill(*this, g);
	paintSkill(*this, g);
	guard("paint a guardian", [&] { Level150SkillEffectRenderer::paintSwordFront(g, *this); });
	if (arrow)
		guard("paint an arrow", [&] { arrow->paint(g); });
	paintHits(*this, g);
	// No direction is given, so these two are not mirrored when the character turns.
	paintEffect(g, effects->latest.effect, effects->latest.frame, cx, cy);
	paintEffect(g, effects->news.effect, effects->news.frame, cx, cy);
	paintInvulnerability(*this, g);
	if (mobMe)
		guard("paint a pet", [&] { mobMe->paint(g); });
	// At rest the puffs are only left unpainted; the list keeps them.
	if (!isAtRest())
		for (const auto& puff : effects->vDomsang)
			puff->paint(g);
	guard("paint effects on a character", [&] { paintTopDataEff(g, cx, cy, -looks->heightCharName); });
}

} // namespace vestarn

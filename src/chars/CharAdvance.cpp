#include <algorithm>
#include <utility>

#include "chars/Arrow.h"
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharEffects.h"
#include "chars/CharInfo.h"
#include "chars/CharLooks.h"
#include "chars/CharMounts.h"
#include "chars/CharOverhead.h"
#include "chars/CharParts.h"
#include "chars/CharPictures.h"
#include "chars/CharSkills.h"
#include "chars/DataSkillEff.h"
#include "chars/Effect.h"
#include "chars/ServerEffect.h"
#include "chars/SkillPictures.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "data/PaintRecords.h"
#include "data/SkillRecords.h"
#include "features/renderers/Level150SkillEffectRenderer.h"
#include "gamescreen/MapEffects.h"
#include "gamescreen/World.h"
#include "host/Device.h"
#include "shell/Canvas.h"
#include "shell/Res.h"
#include "world/Mob.h"
#include "world/MobKinds.h"

namespace vestarn {

namespace {

int framesOf(const Ref<EffectCharPaint>& effect)
{
	return effect && effect->arrEfInfo ? effect->arrEfInfo.length() : 0;
}

void advance(SkillLayer& layer)
{
	if (layer.effect && ++layer.frame >= framesOf(layer.effect))
		layer = {};
}

/** What a step of the skill starts, and where it puts what has no place yet. */
void follow(SkillLayer& layer, const SkillInfoPaint::Start& start)
{
	if (start.effectId != 0) {
		const auto started = GameScr::entry(GameScr::effectPaints, start.effectId - 1);
		layer = {.effect = framesOf(started) > 0 ? started : nullptr};
	}
	if (!layer.effect)
		return;
	layer.dx = layer.dx == 0 ? start.dx : layer.dx;
	layer.dy = layer.dy == 0 ? start.dy : layer.dy;
}

void shoot(Char& c, const SkillInfoPaint& step)
{
	const auto& kind = GameScr::entry(GameScr::arrowPaints, step.arrowId - 1);
	if (!kind)
		return;
	c.arrow = make<Arrow>(self(&c), kind);
	c.arrow->life = 10;
	c.arrow->ax = c.cx + step.arrowDx;
	c.arrow->ay = c.cy + step.arrowDy;
}

/** Takes the pose of the next step, and starts what belongs to it. */
void advanceSkill(Char& c)
{
	const Array<SkillInfoPaint>& steps = c.skillInfoPaint1();
	const bool isGreat = c.skillPaint && Level150SkillEffectRenderer::isLevel150(c.skillPaint->id);
	if (isGreat)
		c.arrow = nullptr; // those have effects of their own
	if (isGreat || !steps.has(c.indexSkill)) {
		*c.layers = {};
		return;
	}
	const SkillInfoPaint& step = steps[c.indexSkill++];
	if (BodyFrames::has(step.status))
		c.cf = step.status;
	for (std::size_t i = 0; i < c.layers->size(); i++) {
		SkillLayer& layer = (*c.layers)[i];
		advance(layer);
		follow(layer, step.starts[i]);
	}
	shoot(c, step);
}

/** The skill of somebody out of sight ends at once, and its hits with it. */
void leaveSight(Char& c)
{
	if (!c.skillPaint)
		return;
	c.endSkill();
	c.effPaints = {};
	c.effects->latest.effect = c.effects->news.effect = nullptr;
	c.effects->latest.frame = c.effects->news.frame = -1;
}

void strike(const Ref<Char>& by, Mob& mob)
{
	mob.setInjure();
	mob.injureBy = by;
	if (!MobKinds::sinks(mob.templateId))
		MapEffects::startSplash(mob.x, mob.y - mob.h / 2, by->cdir);
}

void strike(const Ref<Char>& by, Char& target)
{
	if (target.charID >= 0) {
		target.isInjure = 4;
		callEff(target, ServerEffect::hit);
	}
	MapEffects::startSplash(target.cx, target.cy - target.ch / 2, by->cdir);
}

/** A hit lands with its first picture. */
void advanceHits(Char& c)
{
	if (!c.effPaints)
		return;
	for (auto& hit : c.effPaints) {
		if (!hit)
			continue;
		if (std::exchange(hit->isFly, true))
			hit->index++;
		else if (hit->eMob)
			strike(self(&c), *hit->eMob);
		else if (hit->eChar)
			strike(self(&c), *hit->eChar);
		if (hit->index >= framesOf(hit->effCharPaint))
			hit = nullptr;
	}
}

/** On to the next frame of an effect that plays once, unless this one has not been shown yet. */
void advanceEffect(EffectOnce& once, bool isSlow)
{
	auto& [effect, frame, shown] = once;
	const bool isDue = !isSlow || GameCanvas::gameTick % 2 != 0;
	if (effect && frame == shown && isDue)
		frame++;
	if (frame >= framesOf(effect)) {
		effect = nullptr;
		frame = -1;
	}
	shown = frame;
}

/** Fashion comes in blocks, one frame for each of the body's. */
void advanceFashion(int id, int& block)
{
	const auto effect = getPartEff(id, false);
	if (isPartEffectReady(effect)) // asked here, it also loads what has arrived since
		block = (block + 1) % std::max(1, effect->listFrame.size() / BodyFrames::fashionBlock);
}

void advanceFashion(Char& c)
{
	CharLooks& looks = *c.looks;
	if (GameCanvas::gameTick % 6 == 0) {
		advanceFashion(looks.ID_WEAPON, looks.FrameWeapon);
		advanceFashion(looks.ID_Bien_Hinh, looks.FrameBienHinh);
		if (!c.mount->isWolf)
			advanceFashion(looks.ID_MAT_NA, looks.FrameMatna);
		advanceFashion(looks.ID_RANK, looks.FrameRank);
		advanceFashion(looks.ID_NAME, looks.FrameName);
		advanceFashion(looks.ID_LEG, looks.FrameLeg);
		advanceFashion(looks.ID_Body, looks.FrameBody);
		advanceFashion(looks.ID_HAIR, looks.FrameHair);
		advanceFashion(looks.ID_PP, looks.FramePP);
	}
	if (GameCanvas::gameTick % 10 != 0)
		return;
	if (const auto horse = getPartEff(looks.ID_HORSE, true); isPartEffectReady(horse)) {
		const int steps = horse->sequence ? horse->sequence.length() : 0;
		looks.FrameHorse = (looks.FrameHorse + 1) % std::max(1, horse->listFrame.size() / std::max(1, steps));
	}
}

/** The coat waves faster the faster one moves. */
void advanceCoat(Char& c)
{
	const int pictures = static_cast<int>(getClassCoat(c).size());
	if (pictures == 0)
		return;
	int pause = 0;
	switch (c.statusMe) {
	case Char::A_STAND:
	case Char::A_NOTHING: pause = 10; break;
	case Char::A_RUN:
	case Char::A_WATERRUN: pause = 2; break;
	case Char::A_JUMP:
	case Char::A_FALL: pause = 3; break;
	}
	if (pause != 0 && GameCanvas::gameTick % pause == 0)
		c.looks->tickCoat = (c.looks->tickCoat + 1) % pictures;
}

/** The pause keeps a broken one from failing with every step. */
void advanceBeast(Char& c)
{
	constexpr std::int64_t pause = 1'500;
	const std::int64_t now = Clock::steady();
	if (now >= c.decorations->jinchurikiRenderRetryAt && !guard("jinchuriki", [&] { advanceJinchuriki(c); }))
		c.decorations->jinchurikiRenderRetryAt = now + pause;
}

} // namespace

void Char::advance()
{
	Level150SkillEffectRenderer::advance(*this);
	if (!isPaint())
		return me ? advanceSkill(*this) : leaveSight(*this); // the own one strikes all the same
	looks->heightCharName = overheadHeight(*this);
	if (isGone())
		return;
	if (mobVithu)
		mobVithu->advance();
	advanceBeast(*this);
	advanceSkill(*this);
	advanceFashion(*this);
	if (me && GameCanvas::gameTick % 25 == 0)
		fetchPicturesOf(*this);
	advanceCoat(*this);
	if (mount->isWolf || mount->isMoto)
		advanceOldMount(*this);
	advanceHits(*this);
	advanceEffect(effects->latest, host::isPC());
	advanceEffect(effects->news, true);
	if (mobMe)
		mobMe->advance();
}

} // namespace vestarn

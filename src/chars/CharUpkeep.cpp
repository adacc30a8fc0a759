#include <algorithm>
#include <cstdlib>

#include "autoplay/Hands.h"
#include "chars/Char.h"
#include "chars/Skill.h"
#include "data/Item.h"
#include "data/mResources.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Info.h"
#include "gamescreen/World.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"
#include "shell/mSystem.h"

namespace vestarn {

namespace {

constexpr std::int64_t potionPause = 300, buffPause = 500;

/** Kinds of effects that are felt, as their templates number them. */
enum EffectKind { fed, healing, bandaged = 4, invulnerable = 7, refreshed = 12, poisoned, potionAtWork = 17 };

bool hasEffect(const Char& c, int type)
{
	return std::ranges::any_of(c.vEff, [&](const auto& effect) { return effect->template_->type == type; });
}

/** The first item of a kind in the bag whose level passes, or none. */
template <class Test>
Ref<Item> inBag(const Char& c, int type, Test passes)
{
	if (c.arrItemBag)
		for (const auto& item : c.arrItemBag)
			if (item && item->template_ && item->template_->type == type && passes(item->template_->level))
				return item;
	return {};
}

/** The server has not told yet what the last one has done. */
bool isUnderWay(const Char& c, int type)
{
	return c.arrItemBag && std::ranges::any_of(c.arrItemBag, [&](const auto& item) {
			   return item && item->template_->type == type && UnderWay::has(item);
		   });
}

void drinkForHealth(Char& c)
{
	const std::int64_t now = mSystem::currentTimeMillis();
	if (!Char::isAHP || c.cHP >= c.cMaxHP * Char::aHpValue / 100 || now - c.lastUseHP <= potionPause)
		return;
	if (isUnderWay(c, Item::TYPE_HP))
		return;
	const auto isChosen = [](int level) { return level == Char::aHpValue; };
	if (c.vEff.isEmpty() ? !inBag(c, Item::TYPE_HP, isChosen) : hasEffect(c, potionAtWork))
		return;
	GameScr::doUseHP();
	c.lastUseHP = now;
}

void eat(const Char& c)
{
	if (!Char::isAFood || GameCanvas::gameTick % 10 != 0 || hasEffect(c, fed) ||
		isUnderWay(c, Item::TYPE_EAT))
		return;
	if (const auto food = inBag(c, Item::TYPE_EAT, [](int level) { return level == Char::aFoodValue; }))
		Service::gI().useItem(food->indexUI);
}

bool isUsefulBuff(const Char& c, const Skill& skill)
{
	const SkillTemplate& kind = *skill.template_;
	const int id = static_cast<std::uint8_t>(kind.id);
	const bool isAtWork = std::ranges::any_of(
		c.vEff, [&](const auto& effect) { return effect->template_->iconId == kind.iconId; });
	return kind.type == Skill::SKILL_CLICK_USE_BUFF && (id < 67 || id > 72) && !skill.isCooldown() &&
		   !isAtWork;
}

void buff(Char& c)
{
	const std::int64_t now = mSystem::currentTimeMillis();
	if (!Char::isABuff || c.skillPaint || now - c.lastTimeUseSkill <= buffPause)
		return;
	const auto found = std::ranges::find_if(c.vSkill, [&](const auto& s) { return isUsefulBuff(c, *s); });
	if (found == c.vSkill.end())
		return;
	GameScr::doUseSkill(Ref<Skill>(*found), true, true);
	c.lastTimeUseSkill = now;
}

void drinkForChakra(const Char& c)
{
	if (Char::isAMP && c.cMP < c.cMaxMP * Char::aMpValue / 100 && GameCanvas::gameTick % 4 == 0 &&
		!isUnderWay(c, Item::TYPE_MP))
		GameScr::doUseMP();
}

void resuscitate(Char& c)
{
	constexpr int healer = 6;
	if (!Char::isAResuscitate || Char::aCID < 1 || !c.nClass || c.nClass->classId != healer)
		return;
	const Ref<Char> fallen = GameScr::findCharInMap(Char::aCID);
	if (!fallen || !(fallen->cHP < 1 || fallen->isDying() || Char::isAFocusDie))
		return;
	const auto found = std::ranges::find_if(
		c.vSkill, [](const auto& skill) { return skill->template_->type == Skill::SKILL_CLICK_LIVE; });
	if (found == c.vSkill.end())
		return;
	const Ref<Skill> skill = *found;
	if (skill->isCooldown() || c.skillPaint)
		return;
	if (std::abs(c.cx - fallen->cx) < skill->dx && std::abs(c.cy - fallen->cy) < skill->dy) {
		GameScr::revive(skill, Char::aCID);
		Char::isAFocusDie = false;
	} else {
		InfoMe::addInfo(mResources::LIVE_TEXT, 20, mFont::tahoma_7_white);
	}
}

} // namespace

void Char::useByItself()
{
	if (Hands::owner() == Hands::task || isDying() || cHP < 1)
		return;
	drinkForHealth(*this);
	eat(*this);
	buff(*this);
	drinkForChakra(*this);
	resuscitate(*this);
}

void Char::feelEffects()
{
	const bool isPulse = GameCanvas::isEff1;
	for (const auto& effect : vEff) {
		switch (effect->template_->type) {
		case fed:
		case refreshed:
			if (isPulse) {
				cHP += effect->param;
				cMP += effect->param;
			}
			break;
		case healing: cHP += autoUpHp; break;
		case bandaged:
		case potionAtWork:
			if (isPulse)
				cHP += effect->param;
			break;
		case invulnerable: isEffBatTu = true; break;
		case poisoned:
			if (isPulse)
				cHP = std::max<std::int64_t>(cHP - cMaxHP * 3 / 100, 1);
			break;
		}
	}
	count = isEffBatTu ? count + 1 : 0;
	if (GameCanvas::isEff2) {
		cHP += std::max(eff5BuffHp, 0);
		cMP += std::max(eff5BuffMp, 0);
	}
	cHP = std::min(cHP, cMaxHP);
	cMP = std::min(cMP, cMaxMP);
}

bool Char::doUsePotion(int type)
{
	const auto potion = inBag(*this, type, [&](int level) { return level <= clevel; });
	if (potion)
		Service::gI().useItem(potion->indexUI);
	return bool(potion);
}

} // namespace vestarn

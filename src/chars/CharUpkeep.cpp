/*
 * Lets the own character drink, eat, buff itself and revive another by its settings, and applies
 * what effects do to health and chakra. useByItself() runs five helpers in turn; each checks its
 * own conditions and then hands the act to Service or Combat. Nothing here waits for an answer, so
 * the helpers ask UnderWay whether the use of an item is still awaited. feelEffects() is separate
 * and changes the values directly, and doUsePotion() serves a request for one kind of potion.
 */
#include <algorithm>
#include <cstdlib>
#include <utility>

#include "autoplay/Hands.h"
#include "chars/Char.h"
#include "chars/CharEffects.h"
#include "chars/CharItems.h"
#include "chars/CharSkills.h"
#include "chars/CharUpkeep.h"
#include "chars/CharWatch.h"
#include "chars/Effect.h"
#include "chars/OwnChar.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Time.h"
#include "data/Item.h"
#include "data/SkillRecords.h"
#include "data/mResources.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Info.h"
#include "gamescreen/World.h"
#include "itempanels/UnderWay.h"
#include "net/Service.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"
#include "shell/mFont.h"

namespace vestarn {

namespace {

constexpr std::int64_t potionPause = 300, buffPause = 500;

using enum EffectTemplate::Type;

bool hasEffect(const Char& c, int type)
{
	return std::ranges::any_of(c.vEff, [&](const auto& effect) { return effect->template_->type == type; });
}

/** What the player has been told: once, until there are some again. */
struct Told {
	bool ofHealth = false, ofChakra = false;
};
During<Told> told{thisLogin};

/** The first item of a kind in the bag whose level passes, or none. One whose answer is late comes last. */
template <class Test>
Ref<Item> inBag(const Char& c, int type, Test passes)
{
	// The first late item is only a fallback, so a timely one further back in the bag still wins.
	Ref<Item> late;
	if (c.items->bag)
		for (const auto& item : c.items->bag)
			if (item && item->template_ && item->template_->type == type && passes(item->template_->level)) {
				if (!UnderWay::isLate(item))
					return item;
				late = late ? late : item;
			}
	return late;
}

/** The kind that is named like the setting, else the strongest that the level allows. */
Ref<Item> potionForHealth(const Char& c)
{
	// A late potion ranks below any level from 0 up, and the level equal to aHpValue ranks above
	// all. With aHpValue 30 and levels 10, 30 and 50 allowed, 30 wins; without that one, 50 does.
	const auto rank = [](const Ref<Item>& item) {
		if (UnderWay::isLate(item))
			return -1;
		return item->template_->level == OwnChar::aHpValue ? INT32_MAX : item->template_->level;
	};
	Ref<Item> best;
	for (const auto& item : c.items->bag)
		if (item && item->template_ && item->template_->type == Item::TYPE_HP &&
			item->template_->level <= c.clevel && (!best || rank(item) > rank(best)))
			best = item;
	return best;
}

void drinkForHealth(Char& c)
{
	const std::int64_t now = Clock::steady();
	// aHpValue is a percentage here: at 40 with cMaxHP 2000, nothing is drunk until cHP is below
	// 800.
	if (!OwnChar::isAHP || c.cHP >= c.cMaxHP * OwnChar::aHpValue / 100 || now - c.lastUseHP <= potionPause)
		return;
	if (hasEffect(c, medicine) || UnderWay::isUseAwaited(Item::TYPE_HP))
		return;
	if (const Ref<Item> potion = potionForHealth(c)) {
		Service::gI().useItem(potion->indexUI);
		// The exchange() below sets this flag while testing it, so doUseHP() is called once per
		// shortage; finding a potion clears it for the next shortage.
		told.ofHealth = false;
	} else if (!std::exchange(told.ofHealth, true)) {
		Combat::doUseHP(); // tells why not
	}
	// Set even when no potion was found, which also spaces out the searches of the bag.
	c.lastUseHP = now;
}

void eat(const Char& c)
{
	// The bag is searched on every tenth tick at most, and the food's level must match aFoodValue
	// exactly.
	if (!OwnChar::isAFood || GameCanvas::gameTick % 10 != 0 || hasEffect(c, fed) ||
		UnderWay::isUseAwaited(Item::TYPE_EAT))
		return;
	if (const auto food = inBag(c, Item::TYPE_EAT, [](int level) { return level == OwnChar::aFoodValue; }))
		Service::gI().useItem(food->indexUI);
}

bool isUsefulBuff(const Char& c, const Skill& skill)
{
	const SkillTemplate& kind = *skill.template_;
	// The cast makes negative ids large: -1 becomes 255, which lies outside the excluded 67 to 72.
	const int id = static_cast<std::uint8_t>(kind.id);
	// An effect with the skill's icon counts as this buff at work, so it is not cast again before
	// that effect is gone.
	const bool isAtWork = std::ranges::any_of(
		c.vEff, [&](const auto& effect) { return effect->template_->iconId == kind.iconId; });
	return kind.type == Skill::SKILL_CLICK_USE_BUFF && (id < 67 || id > 72) && !skill.isCooldown() &&
		   !isAtWork && Combat::canUse(c, skill);
}

void buff(Char& c)
{
	const std::int64_t now = Clock::steady();
	if (!OwnChar::isABuff || c.skillPaint || now - c.lastTimeUseSkill <= buffPause)
		return;
	const auto found = std::ranges::find_if(c.vSkill, [&](const auto& s) { return isUsefulBuff(c, *s); });
	// Leaving here keeps lastTimeUseSkill as it was, so the pause runs only from an attempt.
	if (found == c.vSkill.end())
		return;
	Combat::doUseSkill(Ref<Skill>(*found), true, true);
	c.lastTimeUseSkill = now;
}

void drinkForChakra(const Char& c)
{
	if (!OwnChar::isAMP || c.cMP >= c.cMaxMP * OwnChar::aMpValue / 100 || GameCanvas::gameTick % 4 != 0 ||
		UnderWay::isUseAwaited(Item::TYPE_MP))
		return;
	const bool hasSome = bool(inBag(c, Item::TYPE_MP, [&](int level) { return level <= c.clevel; }));
	// With none left, the first call passes and sets ofChakra; later ones stay silent until
	// hasSome clears it.
	if (hasSome || !told.ofChakra)
		Combat::doUseMP(); // or tells that none is left
	told.ofChakra = !hasSome;
}

void resuscitate(Char& c)
{
	if (!c.watch->isAResuscitate || c.watch->charId < 1 || !isHealer(c))
		return;
	const Ref<Char> fallen = GameScr::findCharInMap(c.watch->charId);
	// isAFocusDie lets the skill go out even if the watched player does not look dead here.
	if (!fallen || !(fallen->cHP < 1 || fallen->isDying() || c.watch->isAFocusDie))
		return;
	const Ref<Skill> skill = Combat::revivalSkillOf(c);
	if (!skill || skill->isCooldown() || c.skillPaint)
		return;
	// Both distances must be strictly below the skill's reach: with dx 60, 59 apart passes and 60
	// does not.
	if (std::abs(c.cx - fallen->cx) < skill->dx && std::abs(c.cy - fallen->cy) < skill->dy) {
		Combat::revive(skill, c.watch->charId);
		c.watch->isAFocusDie = false;
	} else {
		InfoMe::addInfo(mResources::LIVE_TEXT, 20, mFont::tahoma_7_white);
	}
}

} // namespace

void useByItself(Char& c)
{
	if (Hands::owner() == Hands::task || c.isDying() || c.cHP < 1)
		return;
	drinkForHealth(c);
	eat(c);
	buff(c);
	drinkForChakra(c);
	resuscitate(c);
}

void feelEffects(Char& c)
{
	const bool isPulse = GameCanvas::isSlowPulse;
	for (const auto& effect : c.vEff) {
		switch (effect->template_->type) {
		case fed:
		case sheltered:
			if (isPulse) {
				c.cHP += effect->param;
				c.cMP += effect->param;
			}
			break;
		// Added in each call, while the other gains in this loop wait for a pulse.
		case shield: c.cHP += c.autoUpHp; break;
		case healing:
		case medicine:
			if (isPulse)
				c.cHP += effect->param;
			break;
		case dodge: c.isEffBatTu = true; break;
		case poison:
			// Takes 3 percent of cMaxHP but leaves 1: with cMaxHP 1000, 200 falls to 170 and 20
			// falls to 1.
			if (isPulse)
				c.cHP = std::max<std::int64_t>(c.cHP - c.cMaxHP * 3 / 100, 1);
			break;
		}
	}
	// Counts the calls in a row that find isEffBatTu set, and returns to 0 without it.
	c.effects->count = c.isEffBatTu ? c.effects->count + 1 : 0;
	if (GameCanvas::isVerySlowPulse) {
		c.cHP += std::max(c.eff5BuffHp, 0);
		c.cMP += std::max(c.eff5BuffMp, 0);
	}
	// Cut only after all gains are added, so several effects together cannot pass the maximum.
	c.cHP = std::min(c.cHP, c.cMaxHP);
	c.cMP = std::min(c.cMP, c.cMaxMP);
}

bool Char::doUsePotion(int type)
{
	// Takes the first fitting potion in bag order, not the strongest as potionForHealth() does.
	// True means that a request was sent, not that it was granted.
	const auto potion = inBag(*this, type, [&](int level) { return level <= clevel; });
	if (potion)
		Service::gI().useItem(potion->indexUI);
	return bool(potion);
}

} // namespace vestarn

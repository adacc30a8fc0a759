/*
 * Decides whom a strike hits and makes it visible. `strike` goes through once for each time
 * `isHitDue` is set: for the own character the targets are gathered around its focus, filtered,
 * sent to the server and shown; for another one those already laid down in `attMobs` and
 * `attChars` are shown and then emptied. Both ways end in `showHits`. The rules about war, duel,
 * party and village settle which players may be among the targets.
 */
#include <algorithm>
#include <cstdlib>
#include <vector>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Hands.h"
#include "chars/Char.h"
#include "chars/CharDecorations.h"
#include "chars/CharFocus.h"
#include "chars/CharOverhead.h"
#include "chars/CharSkills.h"
#include "chars/Effect.h"
#include "chars/Lightning.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "data/SkillRecords.h"
#include "features/renderers/Level150SkillEffectRenderer.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

/** Whoever they are: because of what they have declared. */
bool areAtWar(const Char& one, const Char& other)
{
	// The same answer whichever of the two comes first: they are on different sides, either is
	// PK_DOSAT, or both are PK_NHOM.
	const int mine = one.cTypePk, theirs = other.cTypePk;
	return (one.isOnASide() && other.isOnASide() && mine != theirs) || mine == Char::PK_DOSAT ||
		   theirs == Char::PK_DOSAT || (mine == Char::PK_NHOM && theirs == Char::PK_NHOM);
}

bool isInParty(const Char& c)
{
	return std::ranges::any_of(GameScr::vParty,
							   [&](const auto& member) { return member->charId == c.charID; });
}

// Ids below zero stand for nobody, so `CharFight::nobody` matches no one.
bool isMeant(int wantedId, const Char& c) { return wantedId >= 0 && wantedId == c.charID; }

bool canBeHit(const Char& c) { return !c.isDying() && c.statusMe != Char::A_HIDE && !c.isInvisible; }

bool isWithin(int x, int y, int aroundX, int aroundY, int dx, int dy)
{
	return std::abs(x - aroundX) <= dx && std::abs(y - aroundY) <= dy;
}

/** Before the eyes of the attacker. */
bool isAhead(const Char& me, int x) { return me.cdir != 0 && (x - me.cx) * me.cdir >= 0; }

/** Whom one strike hits: the focus, and others around it until the skill reaches no more. */
class Targets {
public:
	explicit Targets(const Char& me) : me_(me), skill_(*me.myskill)
	{
		const Ref<Shared> aimed = me.target.get();
		if (const Ref<Char> other = aimed.as<Char>(); other && me.isMeCanAttackOtherPlayer(*other))
			gatherAround(other);
		else if (const Ref<Mob> mob = aimed.as<Mob>(); mob && isAlive(*mob))
			gatherAround(mob);
	}

	MyVector<Ref<Mob>> mobs;
	MyVector<Ref<Char>> chars;

private:
	void gatherAround(const Ref<Char>& focus)
	{
		const auto isNear = [&](int x, int y) {
			return isWithin(x, y, focus->cx, focus->cy, skill_.dx, skill_.dy) && isAhead(me_, x);
		};
		// The focus goes in first and so has its place for certain; other players come before
		// monsters. With `maxFight` 4, a focus and two players leave room for one monster.
		chars.addElement(focus);
		add(chars, GameScr::vCharInMap, [&](const Char& c) {
			return canBeHit(c) && me_.isMeCanAttackOtherPlayer(c) && isNear(c.cx, c.cy);
		});
		add(mobs, GameScr::vMob, [&](const Mob& mob) { return isAlive(mob) && isNear(mob.x, mob.y); });
	}

	void gatherAround(const Ref<Mob>& focus)
	{
		constexpr int dx = 100, dy = 50; // on both sides, whatever the skill's own reach
		mobs.addElement(focus);
		add(mobs, GameScr::vMob, [&](const Mob& mob) {
			return isAlive(mob) && isWithin(mob.x, mob.y, focus->x, focus->y, dx, dy);
		});
		add(chars, GameScr::vCharInMap, [&](const Char& c) {
			return canBeHit(c) && me_.isEnemyOf(c) && isAhead(me_, c.cx) &&
				   isWithin(c.cx, c.cy, focus->x, focus->y, skill_.dx, skill_.dy);
		});
	}

	template <class T, class Test>
	void add(MyVector<Ref<T>>& hit, const MyVector<Ref<T>>& all, Test isHit)
	{
		for (const auto& each : all) {
			// Both lists share one limit, and `contains` below keeps the focus from being counted
			// twice.
			if (mobs.size() + chars.size() >= skill_.maxFight)
				return;
			if (!hit.contains(each) && isHit(*each))
				hit.addElement(each);
		}
	}

	const Char& me_;
	const Skill& skill_;
};

void previewTreasure(Char& me)
{
	const Ref<Shared> aimed = me.target.get();
	if (const Ref<Mob> mob = aimed.as<Mob>())
		previewTreasureAttack(me, mob->x, mob->y);
	else if (const Ref<Char> other = aimed.as<Char>())
		previewTreasureAttack(me, other->cx, other->cy);
}

void startBlink(Char& me)
{
	constexpr int blinkingSkill = 42;
	if (me.myskill->template_->id != blinkingSkill || me.myskill->isCooldown())
		return;
	me.isBlinking = true;
	me.timeStartBlink = Clock::steady();
}

void strikeAsMe(Char& me)
{
	constexpr int monsterFocus = 1, playerFocus = 2;
	if (!me.myskill || me.myskill->template_->type == Skill::SKILL_CLICK_USE_BUFF)
		return;
	Targets targets(me);
	// Filtered after the gathering: when a player is taken out here, nobody who was beyond the
	// limit moves up.
	targets.chars = AdvancedAuto::allowedTargets(targets.chars);
	// With nobody left to hit the server is told nothing, and mana and time of use are given back.
	if (targets.mobs.isEmpty() && targets.chars.isEmpty())
		return takeBack(me);
	startBlink(me);
	me.lastStroke = Clock::steady();
	Service::gI().selectSkill(me.myskill->template_->id); // whatever it looks like
	// Follows the focus and not the lists: with a monster in focus it is 1 even when players are
	// hit too.
	const int kind = me.target.get().as<Mob>() ? monsterFocus : playerFocus;
	Service::gI().sendPlayerAttack(targets.mobs, targets.chars, kind);
	if (me.skillPaint && Level150SkillEffectRenderer::isLevel150(me.skillPaint->id))
		Log::debug("[LV150] damage packet sent. skill=", me.skillPaint->id, " mobs=", targets.mobs.size(),
				   " chars=", targets.chars.size(), " type=", kind);
	previewTreasure(me);
	showHits(me, {targets.mobs.begin(), targets.mobs.end()}, {targets.chars.begin(), targets.chars.end()});
}

} // namespace

void Char::strike()
{
	if ((me && Hands::owner() == Hands::task) || !isHitDue || !skillPaint)
		return;
	// Cleared before the strike goes out, so that a failure on the way can't make it strike again
	// in the next step.
	isHitDue = false;
	if (me)
		return strikeAsMe(*this);
	showHits(*this, attMobs, attChars);
	attMobs = {};
	attChars = {};
}

void showHits(Char& c, std::span<const Ref<Mob>> mobs, std::span<const Ref<Char>> chars)
{
	constexpr std::size_t links = 7; // of the lightning that joins those who are hit
	if (!c.skillPaint || Level150SkillEffectRenderer::isLevel150(c.skillPaint->id))
		return; // the great ones have effects of their own
	// `effId` counts from one here: 12 takes entry 11.
	const auto effect = GameScr::entry(GameScr::effectPaints, c.skillPaint->effId - 1);
	std::vector<Ref<EffectPaint>> hits;
	std::vector<EPosition> places;
	const auto addHit = [&](int x, int y) -> EffectPaint& {
		places.emplace_back(x, y);
		hits.push_back(make<EffectPaint>());
		hits.back()->effCharPaint = effect;
		return *hits.back();
	};
	for (const auto& mob : mobs)
		if (mob)
			addHit(mob->x, mob->y).eMob = mob;
	for (const auto& c : chars)
		if (c)
			addHit(c->cx, c->cy).eChar = c;

	c.effPaints = Array<Ref<EffectPaint>>(std::span<const Ref<EffectPaint>>(hits));
	if (places.size() < 2)
		return;
	MyVector<EPosition> next;
	// The lightning starts at the first place and joins six more at most: of ten that are hit,
	// places 1 to 6 are linked to it and the last three show their effect alone.
	for (std::size_t i = 1; i < std::min(places.size(), links); i++)
		next.addElement(places[i]);
	Lightning::addLight(next, places.front(), true, getClassColor(c));
}

bool Char::isMeCanAttackOtherPlayer(const Char& cAtt) const
{
	// Answers for the own character, whichever one it is called on.
	const Char& my = *getMyChar();
	if (cAtt.isNhanban || cAtt.isDying() || !my.myskill)
		return false;
	switch (my.myskill->template_->type) {
	case Skill::SKILL_CLICK_USE_BUFF:
	case Skill::SKILL_CLICK_NPC:
	case Skill::SKILL_CLICK_LIVE: return false;
	}
	// A duel is settled before the village is looked at, so it can be fought there, unlike war or
	// a kill. Being in the party shields from war alone, not from `killCharId`.
	if (isMeant(my.testCharId, cAtt))
		return true;
	if (isInVillage())
		return false;
	return (areAtWar(my, cAtt) && !isInParty(cAtt)) || isMeant(my.killCharId, cAtt) ||
		   isMeant(cAtt.killCharId, my);
}

bool Char::isEnemyOf(const Char& c) const
{
	// Used for players near a monster in focus. It looks at neither party nor village, nor at whom
	// the other one may kill.
	return areAtWar(*this, c) || isMeant(testCharId, c) || isMeant(killCharId, c);
}

bool Char::isInVillage()
{
	constexpr int villages[] = {1, 10, 17, 22, 27, 32, 38, 43, 48, 72};
	return std::ranges::find(villages, TileMap::mapID) != std::end(villages);
}

} // namespace vestarn

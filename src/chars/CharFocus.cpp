#include "chars/CharFocus.h"

#include <algorithm>
#include <cstdlib>

#include "autoplay/Hands.h"
#include "autoplay/Loot.h"
#include "autoplay/ManualAuto.h"
#include "chars/Char.h"
#include "chars/CharServersAttack.h"
#include "chars/CharSkills.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "front/ChatPopup.h"
#include "gamescreen/Camera.h"
#include "gamescreen/Combat.h"
#include "gamescreen/World.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/MobKinds.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/**
 * The own character has an eye on one thing: a monster, an NPC, another character or an item. It takes the
 * nearest by itself; what the player has chosen stays as long as it is in view.
 */
namespace vestarn {

namespace {

using enum GameCanvas::LogicalKey;

using enum Target;

/** A part of the map, edges included. */
struct Box {
	int left, top, right, bottom;

	bool has(int x, int y) const { return x >= left && x <= right && y >= top && y <= bottom; }
	bool has(const Mob& mob) const { return has(mob.x, mob.y); }
	bool has(const ItemMap& thing) const { return has(thing.x, thing.y); }
	bool has(const Char& c) const { return has(c.cx, c.cy); }

	static Box around(const Char& c, int dx, int dy) { return {c.cx - dx, c.cy - dy, c.cx + dx, c.cy + dy}; }

	/** What the player sees, and some pixels more or less. */
	static Box inView(int more)
	{
		using namespace GameScr;
		return {view.x - more, view.y - std::min(more, 0), view.x + GameCanvas::w + more,
				view.y + view.h + std::max(more, 0)};
	}
};

int distance(const Char& c, int x, int y) { return std::max(std::abs(c.cx - x), std::abs(c.cy - y)); }
int distance(const Char& c, const Mob& mob) { return distance(c, mob.x, mob.y); }
int distance(const Char& c, const ItemMap& thing) { return distance(c, thing.x, thing.y); }
int distance(const Char& c, const Char& other) { return distance(c, other.cx, other.cy); }

/** The first of those that are nearest, or none. */
template <class T, class Test>
Ref<T> nearest(const Char& me, const MyVector<Ref<T>>& all, Test isCandidate)
{
	Ref<T> found;
	for (const auto& each : all)
		if (isCandidate(*each) && (!found || distance(me, *each) < distance(me, *found)))
			found = each;
	return found;
}

/** Players fight players there. */
bool isBattlefield()
{
	return TileMap::typeMap == TileMap::MAP_CHIENTRUONG || TileMap::mapID == TileMap::duelMap;
}

/** The automatic attack that the server has switched on. */
bool strikesByItself()
{
	const Char& me = *Char::getMyChar();
	return me.serversAttack->isUseitemAuto && me.fightsOn == FightsOn::yes;
}

bool isSeen(const Char& c) { return c.statusMe != Char::A_HIDE && !c.isInvisible; }

// --- what can be a target ---

bool isAwake(const Mob& mob)
{
	const bool isInItsEgg =
		mob.templateId == MobKinds::hatching && mob.status == Mob::MA_NOTACTIVE && !mob.isPaint();
	return isAlive(mob) && !isInItsEgg;
}

bool isTarget(const Char& me, const Mob& mob) { return isAwake(mob) && !isAllyOf(me, mob); }

/** Off the battlefields, who goes on from one monster to the next passes by other soldiers than usual. */
bool isNextTarget(const Char& me, const Mob& mob)
{
	if (isBattlefield() || !me.mobFocus)
		return isTarget(me, mob);
	constexpr int first[] = {97, 98, 167}, others[] = {96, 99, 166};
	const auto has = [&](const auto& soldiers) {
		return std::ranges::find(soldiers, mob.templateId) != std::end(soldiers);
	};
	const bool isAlly = me.cTypePk == Char::PK_PHE1 ? has(first) : me.isOnASide() && has(others);
	return isAwake(mob) && !isAlly;
}

/** Those who keep the zones stand close together. */
Box windowOf(const Char& me, const Npc& each)
{
	const bool isKeeper = each.template_ && each.template_->npcTemplateId == Npc::KHU_VUC;
	return isKeeper ? Box::around(me, 20, 10) : Box::around(me, 80, 30);
}

/** As far as the skill in hand reaches. */
Box reachOf(const Char& me)
{
	constexpr int step = 10, below = 30, above = 40;
	const bool looksUp = me.fightsOn != FightsOn::yes && !me.isUseLongRangeWeapon();
	const int dx = me.skillReachX() + (isBattlefield() ? 0 : step), dy = me.skillReachY();
	return {me.cx - dx, me.cy - dy - (looksUp ? above : 0), me.cx + dx, me.cy + std::min(dy, below)};
}

// --- the search ---

/** Who strikes by itself goes some way for what it wants. */
Ref<ItemMap> findItem(const Char& me)
{
	constexpr int near = 48, someWay = 240;
	const Box window = strikesByItself() && !Combat::staysPut() ? Box::around(me, someWay, someWay)
					   : me.itemFocus                           ? Box::inView(10)
																: Box::around(me, near, near);
	return nearest(me, GameScr::vItemMap, [&](const ItemMap& thing) {
		return window.has(thing) && Loot::isWantedNearby(thing) && !thing.isRefused();
	});
}

Ref<Mob> findMob(const Char& me)
{
	const Box window = reachOf(me);
	return nearest(me, GameScr::vMob, [&](const Mob& mob) {
		const bool isLeftAlone = (mob.templateId == MobKinds::hatching && !isBattlefield()) ||
								 (me.serversAttack->isUseitemAuto && mob.levelBoss == Mob::beast);
		return window.has(mob) && isNextTarget(me, mob) && !isLeftAlone;
	});
}

bool isArena() { return TileMap::typeMap == TileMap::MAP_DAUTRUONG; }

Ref<Npc> findNpc(const Char& me)
{
	if (isArena() || strikesByItself())
		return {};
	return nearest(me, GameScr::vNpc, [&](const Npc& each) {
		return each.statusMe != Char::A_HIDE && windowOf(me, each).has(each);
	});
}

/** Off the battlefields, as near as the NPC that was looked at last has to be. */
Box windowForCharacters(const Char& me)
{
	if (isBattlefield())
		return Box::around(me, 40, 30);
	const Ref<Npc> focus = me.npcFocus.get();
	Box window = focus ? windowOf(me, *focus) : Box::around(me, 80, 30);
	if (isArena())
		return window;
	for (const auto& each : GameScr::vNpc) {
		if (each->statusMe == Char::A_HIDE)
			continue;
		window = windowOf(me, *each);
		if (strikesByItself() && window.has(*each))
			break;
	}
	return window;
}

/** Enemies on a battlefield; elsewhere only those whom the server plays. */
Ref<Char> findCharacter(const Char& me)
{
	if (me.isDeathDue)
		return {};
	const Box window = windowForCharacters(me);
	const int highestId = me.charFocus ? -1 : -2;
	return nearest(me, GameScr::vCharInMap, [&](const Char& c) {
		const bool isMeant = isBattlefield() ? c.cTypePk != me.cTypePk : c.charID <= highestId;
		return isMeant && window.has(c) && isSeen(c) && !c.isNhanban && !c.isDying();
	});
}

/** The kind of a target that stays because it is still near, or none. */
Target kept(const Char& me)
{
	if (const Ref<ItemMap> thing = me.itemFocus.get();
		thing && Box::inView(10).has(*thing) && !thing->isRefused())
		return item;
	if (const Ref<Mob> mob = me.mobFocus.get(); mob && isAlive(*mob) && reachOf(me).has(*mob))
		return monster;
	if (const Ref<Npc> each = me.npcFocus.get(); each && windowOf(me, *each).has(*each))
		return npc;
	if (const Ref<Char> other = me.charFocus.get(); other && isSeen(*other) &&
													windowForCharacters(me).has(*other) &&
													!(isBattlefield() && other->isDying()))
		return character;
	return none;
}

/** The player has chosen one that is still in view. */
bool isChosenInView(const Char& me)
{
	const Box view = Box::inView(10);
	const auto isThere = [&](const auto& focus) {
		const auto target = focus.get();
		return target && view.has(*target);
	};
	const Ref<Mob> mob = me.mobFocus.get();
	return (mob && isAlive(*mob) && view.has(*mob)) || isThere(me.npcFocus) || isThere(me.charFocus) ||
		   isThere(me.itemFocus);
}

/** Its target may have strolled out of reach for a moment: the next stroke shall not open a menu. */
bool isFighting(const Char& me)
{
	constexpr std::int64_t pause = 5'000;
	return Clock::steady() - me.lastStroke < pause;
}

void takeNearest(Char& me)
{
	const bool talks = !isFighting(me);
	const Ref<Mob> mob = findMob(me);
	const Ref<Npc> someNpc = talks ? findNpc(me) : Ref<Npc>();
	const Ref<Char> other = talks || isBattlefield() ? findCharacter(me) : Ref<Char>();
	const Ref<ItemMap> thing = findItem(me);

	int least = INT32_MAX;
	Target kind = none;
	const auto compare = [&](const auto& found, Target itsKind) {
		if (!found || distance(me, *found) >= least)
			return;
		least = distance(me, *found);
		kind = itsKind;
	};
	compare(mob, monster);
	compare(someNpc, npc);
	compare(other, character);
	compare(thing, item);

	deFocusNPC(me);
	static_cast<CharFocus&>(me) = {};
	switch (kind) {
	case monster: me.mobFocus = mob; break;
	case npc: me.npcFocus = someNpc; break;
	case character: me.charFocus = other; break;
	case item: me.itemFocus = thing; break;
	case none: break;
	}
}

// --- the next one by key ---

/** Who fights for a side sees the other sides, but for healers, who look for their dead. */
bool isNextOnDuelMap(const Char& me, const Char& c)
{
	if (me.cTypePk == Char::PK_NORMAL)
		return true;
	if (isHealer(me) && c.cTypePk == me.cTypePk)
		return c.isDying();
	const bool isOpponent = !me.isOnASide() || (c.isOnASide() && c.cTypePk != me.cTypePk);
	return isOpponent && !c.isDying();
}

bool isNext(const Char& me, const Char& c)
{
	constexpr int openFields[] = {98, 104}; // everybody can be chosen there
	if (c.isNhanban || !isSeen(c))
		return false;
	if (TileMap::mapID == TileMap::duelMap)
		return isNextOnDuelMap(me, c);
	const bool isOpen = std::ranges::find(openFields, TileMap::mapID) != std::end(openFields);
	return !isBattlefield() || isOpen || (c.cTypePk != me.cTypePk && !c.isDying());
}

/** All that can be chosen, in the order in which the key goes through it. */
MyVector<Weak<Shared>> choices(const Char& me)
{
	MyVector<Weak<Shared>> found;
	const Box view = Box::inView(-10);
	const auto add = [&](const auto& all, auto isCandidate) {
		for (const auto& each : all)
			if (view.has(*each) && isCandidate(*each))
				found.addElement(each);
	};
	const auto addCharacters = [&] {
		add(GameScr::vCharInMap, [&](const Char& c) { return isNext(me, c); });
	};
	if (isBattlefield())
		addCharacters();
	add(GameScr::vItemMap, [](const ItemMap&) { return true; });
	add(GameScr::vMob, [&](const Mob& mob) { return isTarget(me, mob); });
	add(GameScr::vNpc, [](const Npc& each) { return each.statusMe != Char::A_HIDE; });
	if (!isBattlefield())
		addCharacters();
	return found;
}

void take(Char& me, const Ref<Shared>& target)
{
	deFocusNPC(me);
	me.mobFocus = target.as<Mob>();
	me.itemFocus = target.as<ItemMap>();
	if (const Ref<Npc> each = target.as<Npc>()) {
		me.npcFocus = each;
		me.charFocus = nullptr;
	} else {
		me.charFocus = target.as<Char>();
	}
}

} // namespace

void searchFocus(Char& me)
{
	const Ref<Char> other = me.charFocus.get();
	if (other && (other->isNhanban || !isSeen(*other)))
		me.charFocus = nullptr;
	if (const Ref<Npc> each = me.npcFocus.get(); each && !isSeen(*each))
		deFocusNPC(me);
	if (GameCanvas::gameTick % 2 == 0 || (me.charFocus && me.isMeCanAttackOtherPlayer(*other)))
		return;
	OwnChar::isManualFocus = OwnChar::isManualFocus && isChosenInView(me);
	if (OwnChar::isManualFocus || Combat::isApproaching())
		return;
	if (const Target kind = kept(me); kind != Target::none)
		return me.clearFocus(kind);
	takeNearest(me);
	if (!isBattlefield() && strikesByItself() && !Combat::staysPut())
		GameScr::appearAtNextMob();
}

void focusNext(Char& me)
{
	if (const Ref<Char> other = me.charFocus.get(); other && other->isNhanban)
		me.charFocus = nullptr;
	if (me.skillPaint || me.arrow)
		return;
	me.focus = choices(me);
	OwnChar::isManualFocus = !me.focus.isEmpty();
	const int next = me.focus.indexOf(inFocus(me)) + 1;
	take(me, OwnChar::isManualFocus ? me.focus.elementAt(next < me.focus.size() ? next : 0).get()
									: Ref<Shared>());
	if (inFocus(me) && !me.mobFocus)
		Hands::playerActs();
}

void focusNearestMob(Char& me)
{
	const Box view = Box::inView(0);
	const Ref<Mob> mob =
		nearest(me, GameScr::vMob, [&](const Mob& each) { return view.has(each) && isTarget(me, each); });
	if (!mob)
		return;
	take(me, mob);
}

Ref<Shared> nextInReach(const Char& me)
{
	const Box reach = reachOf(me);
	if (const Ref<Mob> mob = me.mobFocus.get(); mob && isTarget(me, *mob) && reach.has(*mob))
		return mob;
	if (const Ref<Char> other = me.charFocus.get();
		other && isSeen(*other) && me.isMeCanAttackOtherPlayer(*other) && reach.has(*other))
		return other;
	return findMob(me);
}

Ref<Shared> inFocus(const Char& c)
{
	if (const Ref<Mob> mob = c.mobFocus.get())
		return mob;
	if (const Ref<Npc> each = c.npcFocus.get())
		return each;
	if (const Ref<Char> other = c.charFocus.get())
		return other;
	return c.itemFocus.get();
}

void Char::clearFocus(Target but)
{
	if (but != Target::monster)
		mobFocus = nullptr;
	if (but != Target::npc)
		deFocusNPC(*this);
	if (but != Target::character)
		charFocus = nullptr;
	if (but != Target::item)
		itemFocus = nullptr;
}

void deFocusNPC(Char& c)
{
	if (!c.me)
		return;
	if (const Ref<Npc> each = c.npcFocus.get())
		each->chatPopup = nullptr;
	c.npcFocus = nullptr;
}

bool isAlive(const Mob& mob) { return mob.status >= Mob::MA_STANDWAIT && !mob.injureThenDie; }

bool isAllyOf(const Char& c, const Mob& mob)
{
	constexpr struct {
		int templateId, side;
	} soldiers[] = {{97, Char::PK_PHE1},  {98, Char::PK_PHE1},  {167, Char::PK_PHE1},
					{200, Char::PK_PHE1}, {96, Char::PK_PHE2},  {99, Char::PK_PHE2},
					{166, Char::PK_PHE2}, {199, Char::PK_PHE2}, {198, Char::PK_PHE3}};
	return std::ranges::any_of(soldiers, [&](const auto& soldier) {
		return soldier.templateId == mob.templateId && soldier.side == c.cTypePk;
	});
}

bool isCharInScreen(const Char& c)
{
	using namespace GameScr;
	return isSeen(c) && Box{view.x, view.y + 10, view.x + GameCanvas::w, view.y + view.h}.has(c);
}

} // namespace vestarn

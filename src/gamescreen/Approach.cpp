/*
 * Brings the own character to whatever it has in focus. begin() works out an aim and either
 * reports that it is in reach or stores a way to walk; goOn() then aims anew each step, corrects
 * the way and leaves blocked steps to passObstacle(), which jumps or gives up. The state of the
 * trip lives in the character: currentMovePoint, hasSetOut and jumpedAt. Both calls need something
 * in focus, and goOn() also needs the way that begin() stored.
 */
#include "gamescreen/Approach.h"

#include <algorithm>
#include <cstdlib>
#include <optional>

#include "chars/Char.h"
#include "chars/Ground.h"
#include "chars/Skill.h"
#include "core/Clock.h"
#include "data/SkillRecords.h"
#include "data/mResources.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn::Approach {

namespace {

/** Where the target is, whether that is near enough, and where to walk if not. */
struct Aim {
	int x, y;
	bool isInReach;
	int walkX;
};

bool isWithin(const Char& me, int x, int y, int dx, int dy)
{
	return std::abs(me.cx - x) <= dx && std::abs(me.cy - y) <= dy;
}

/** Blades don't reach down from above `highest`, but for a few skills. */
Aim aimSkill(const Char& me, int x, int y, int highest, int dir)
{
	// Heights grow downwards. For a mob at 300 `highest` is 290, so a blade at 285 does not reach
	// it and one at 295 may. Blades walk to a spot 12 beside the target, on the side its direction
	// points to: 188 for a target at 200 facing left.
	constexpr int sweeping[] = {24, 40, 42}, besides = 12;
	const bool isFromAfar = me.isUseLongRangeWeapon();
	const int id = me.myskill ? me.myskill->template_->id : -1;
	const bool reachesDown = isFromAfar || std::ranges::find(sweeping, id) != std::end(sweeping);
	return {.x = x,
			.y = y,
			.isInReach =
				isWithin(me, x, y, me.skillReachX(), me.skillReachY()) && (reachesDown || me.cy >= highest),
			.walkX = isFromAfar ? x : x + dir * besides};
}

/** Near enough to talk. */
Aim aimTalk(const Char& me, const Char& other)
{
	return {.x = other.cx,
			.y = other.cy,
			.isInReach = isWithin(me, other.cx, other.cy, 59, 39),
			.walkX = other.cx};
}

Aim aimPick(const Char& me, const ItemMap& thing)
{
	const bool isInReach = isWithin(me, thing.x, thing.y, 35, 34) ||
						   (me.fightsOn != FightsOn::no && isWithin(me, thing.x, thing.y, 48, 48));
	return {.x = thing.x, .y = thing.y, .isInReach = isInReach, .walkX = thing.x};
}

// The first focus found wins, in the order mob, npc, player, item. For a player who can be
// attacked, `highest` is that player's own height, so there is no allowance of 10 as with mobs.
std::optional<Aim> aim(const Char& me)
{
	constexpr int step = 10;
	if (const Ref<Mob> mob = me.mobFocus.get())
		return aimSkill(me, mob->x, mob->y, mob->y - step, mob->dir);
	if (const Ref<Npc> npc = me.npcFocus.get())
		return aimTalk(me, *npc);
	if (const Ref<Char> other = me.charFocus.get())
		return me.isMeCanAttackOtherPlayer(*other)
				   ? aimSkill(me, other->cx, other->cy, other->cy, other->cdir)
				   : aimTalk(me, *other);
	if (const Ref<ItemMap> thing = me.itemFocus.get())
		return aimPick(me, *thing);
	return std::nullopt;
}

/** Whoever falls there may come out on another map. */
bool isNearExit(int x)
{
	constexpr int drift = 3 * TileMap::size;
	return std::ranges::any_of(TileMap::exits, [&](const Ref<Waypoint>& exit) {
		return x >= exit->minX - drift && x <= exit->maxX + drift;
	});
}

/** Where the ground ends to that side, or none within some steps. */
std::optional<int> endOfGround(const Char& me, int side)
{
	// Probes every half tile; a wall ends the search. The result lies one probe past the first
	// gap, so that the character walks clear of the edge: floor missing at the third half tile
	// gives the fourth.
	constexpr int farthest = 8 * TileMap::size, step = TileMap::size / 2;
	for (int x = me.cx; std::abs(x - me.cx) <= farthest; x += side * step) {
		if (TileMap::tileTypeAt(x, me.cy - 1, side > 0 ? TileMap::T_LEFT : TileMap::T_RIGHT))
			break;
		if (!Ground::isFloor(x, me.cy))
			return isNearExit(x) ? std::nullopt : std::optional(x + side * step);
	}
	return std::nullopt;
}

/** Who stands above the target goes over the nearer end of the ledge. */
int wayTo(const Char& me, const Aim& target)
{
	if (target.y - me.cy <= TileMap::size || !Ground::isFloor(me.cx, me.cy))
		return target.walkX;
	const auto left = endOfGround(me, -1), right = endOfGround(me, 1);
	// A target beyond an end needs no detour, since the straight way already leads over that edge.
	const bool isOnWay = (left && target.walkX <= *left) || (right && target.walkX >= *right);
	if (isOnWay || (!left && !right))
		return target.walkX;
	// With ends 60 to the left and 40 to the right it goes right; a tie also goes right.
	return !right || (left && me.cx - *left < *right - me.cx) ? *left : *right;
}

bool isThere(const Char& me, const MovePoint& way)
{
	constexpr int near = 10;
	// Only the distance across counts; passObstacle() deals with a difference in height.
	return std::abs(way.xEnd - me.cx) <= near;
}

void giveUp(Char& me)
{
	me.currentMovePoint = nullptr;
	if (me.fightsOn == FightsOn::no)
		InfoMe::addInfo(mResources::OUT_OF_REACH);
	if (const Ref<ItemMap> thing = me.itemFocus.get())
		thing->askedForAt = Clock::steady() - ItemMap::answerTime - 1; // counts as refused
}

/** Jumps where the ground rises, and once at what flies above; gives up where that does not help. */
void passObstacle(Char& me, const MovePoint& way, const Aim& target)
{
	// Holds the place of the last jump on this way, -1 before the first.
	int& jumpedAt = me.jumpedAt;
	const bool isInAir = me.statusMe == Char::A_JUMP || me.statusMe == Char::A_FALL;
	// Speed is given again in the air, to carry the jump over the obstacle.
	if (isInAir && jumpedAt >= 0 && !isThere(me, way))
		me.cvx = me.cdir * me.getSpeed();
	const bool hasStarted = me.hasSetOut || isThere(me, way);
	// Being blocked is judged only when the character stands unhurt, has not moved and has set
	// out, or else the very first step would count as stuck.
	if (me.statusMe != Char::A_STAND || me.cx != me.cxBefore || me.isInjure > 0 || !hasStarted)
		return;
	// Below or above the target, one jump is tried, and only if the target is higher. On the way,
	// a second jump from the same place is useless: after jumping at 310, landing at 310 gives up,
	// while landing at 322 may jump again.
	if (isThere(me, way) ? jumpedAt >= 0 || target.y >= me.cy : jumpedAt == me.cx)
		return giveUp(me);
	GameScr::setCharJump(0);
	jumpedAt = me.cx;
}

} // namespace

bool begin(Char& me)
{
	const Aim target = *aim(me);
	me.cdir = me.cx < target.x ? 1 : -1;
	if (!me.press.isByItself) {
		GameCanvas::clearKeyHold();
		GameCanvas::clearKeyPressed();
	}
	if (target.isInReach)
		return true;
	me.currentMovePoint = make<MovePoint>(wayTo(me, target), me.cy);
	me.hasSetOut = false;
	me.jumpedAt = -1;
	return false;
}

bool goOn(Char& me)
{
	const Ref<MovePoint> way = me.currentMovePoint;
	const Aim target = *aim(me);
	const bool isOnGround = me.isAtRest() || me.statusMe == Char::A_RUN;
	// A mob may be struck in mid-air once the character is level with the end of the way, which
	// makes the jump at a flying one worthwhile.
	const bool canStrike = isOnGround || (me.mobFocus && isThere(me, *way));
	if (!target.isInReach || !canStrike) {
		// Corrected before passObstacle(), which compares the character's place with this end.
		way->xEnd = wayTo(me, target);
		passObstacle(me, *way, target);
		return false;
	}
	me.currentMovePoint = nullptr;
	me.cvx = 0;
	if (isOnGround)
		me.stand();
	return true;
}

} // namespace vestarn::Approach

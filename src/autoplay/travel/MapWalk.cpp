/*
 * Takes the own character from map to map by telling the server of moves, NPC choices and requests
 * to change map. goToMap gets the hops from findRoute, and walk takes them one by one, then waits
 * on mapEntered before the next. Each Walk draws a number from newest; before a hop, isAt checks
 * that number, isTravelling and the current map, so a newer walk or endWalks stops an older one.
 * Exits are left from a point worked out beforehand, with the request sent after a short pause.
 */
#include <algorithm>
#include <cstdlib>

#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/Hands.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharSent.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Numbers.h"
#include "data/WorldRecords.h"
#include "gamescreen/Info.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Steps.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** From map to map, along a route or through one exit. */
namespace vestarn::TileMap {

namespace {

struct Point {
	int x, y;
};

bool isClimb() { return isOneOf(mapID, {114, 115, 116}); }

/** Left by talking to the one who stands there. */
bool isEntrance(int map) { return isOneOf(map, {0, 56, 73}); }

void tellNoWay() { InfoMe::addInfo("Không thể chuyển map!"); }

// --- places to stand ---

/** No monster lives there. */
bool isFarFromMobs(int x, int y)
{
	// Both limits must hold for a monster to count as near: with one at (500, 300), x = 581 is far
	// enough at any height, while (580, 420) is not.
	constexpr int dx = 80, dy = 120;
	return std::ranges::none_of(GameScr::vMob, [&](const Ref<Mob>& mob) {
		return std::abs(mob->xFirst - x) <= dx && std::abs(mob->yFirst - y) <= dy;
	});
}

bool isClear(int x, int y) { return y > 0 && y < pxh && isFarFromMobs(x, y); }

bool isInTheOpen(int x, int y)
{
	return isClear(x, y) && !isOneOf(tileTypeAtPixel(x, y), {1000, 12302, 4110});
}

bool isClearGround(int x, int y) { return tileTypeAt(x, y, T_TOP) && isClear(x, y); }

/** Ground without monsters in a column, above or below; else any open place there. */
int groundFarFromMobs(int x, int y)
{
	// Upwards is tried before downwards, and ground before open air. The result for ground lies 2
	// pixels above the probe that met it. Since isClear demands y > 0, -1 can't be mistaken for a
	// find.
	constexpr int rows = 240, step = 17, finer = 2, carefulMap = 7;
	const int top = tileYofPixel(y);
	const auto search = [&](int stride, auto isGood) {
		for (int i = 0; i < rows; i++)
			if (isGood(x, top + i * stride))
				return top + i * stride;
		return -1;
	};
	for (const int stride : {-step, mapID == carefulMap ? finer : step})
		if (const int found = search(stride, isClearGround); found >= 0)
			return found - 2;
	for (const int stride : {-step, step})
		if (const int found = search(stride, isInTheOpen); found >= 0)
			return found;
	return top;
}

/** A monster below is near enough to strike. */
bool isMobBelow()
{
	constexpr int reach = 99;
	const Char& me = *Char::getMyChar();
	return std::ranges::any_of(GameScr::vMob, [&](const Ref<Mob>& mob) {
		return std::abs(mob->xFirst - me.cx) <= reach && mob->yFirst >= me.cy;
	});
}

void rest(Script& script)
{
	// Hanging in the air over a monster, it stays one second instead of two.
	const Char& me = *Char::getMyChar();
	script.sleep(!tileTypeAt(me.cx, me.cy, T_TOP) && isMobBelow() ? 1'000 : 2'000);
}

// --- to an exit ---

/** Just before it, so that the character does not leave by itself. */
Point approachTo(const Waypoint& exit)
{
	// An exit that touches neither the top nor the bottom of the map counts as one at the side. On
	// a map 1200 wide, an exit from x = 0 to 24 with its lower edge at 260 gives (36, 260). Exits
	// at the top are approached from 24 pixels below, those at the bottom from 48 above their
	// lower edge.
	const auto [minX, minY, maxX, maxY] = exit;
	const int middle = (minX + maxX) / 2;
	if (minY != 0 && maxY < pxh - size) {
		if (maxX <= pxw / 2)
			return {maxX + 12, maxY};
		return minX >= pxw / 2 ? Point{minX - 12, maxY} : Point{minX, minY};
	}
	if (maxY <= pxh / 2)
		return {middle, maxY + 24};
	return minY >= pxh / 2 ? Point{middle + 24, maxY - 48} : Point{minX, minY};
}

Point approachTo(int exit)
{
	// The exit must exist, as the result is dereferenced; goAlong and leaveWithRests ask exits.has
	// first.
	const Ref<Waypoint> way = exits.has(exit) ? exits.elementAt(exit) : nullptr;
	return approachTo(*way);
}

/** Climbs up or down beside the rock, in small steps. */
void climbTo(int x, int y)
{
	constexpr int stride = 50, climb = 10, flat = 30, jump = 60;
	Char& me = *Char::getMyChar();
	const auto go = [](int toX, int toY) { Service::gI().charMove(toX, toY); };
	// From (100, 500) to (230, 420) it sends x = 150, 200 and 230 at height 500, then eight climbs
	// of 10 up to 420. With less than 30 between the heights, it first jumps to 60 above the
	// target.
	const int dx = std::abs(x - me.cx), dy = std::abs(y - me.cy);
	int atX = me.cx, atY = me.cy, climbs = dy / climb;
	if (dy < flat) {
		atY = y - jump;
		climbs = 3;
		go(me.cx, atY);
	}
	for (int i = 0; i < dx / stride; i++)
		go(atX += me.cx >= x ? -stride : stride, atY);
	go(x, atY);
	for (int i = 0; i < climbs; i++)
		go(x, atY += me.cy >= y ? -climb : climb);
	go(x, y);
	me.sent->lastTime = Clock::steady();
	me.cx = me.sent->x = x;
	me.cy = me.sent->y = y;
}

void moveBefore(int exit, Point at)
{
	constexpr int aside = 12, hill = 23, cave = 6;
	if (isClimb())
		return climbTo(at.x, at.y);
	const bool isAside = mapID == hill || (mapID == cave && exit < 2);
	Travel::moveAtOnce(at.x - (isAside ? aside : 0), at.y);
}

/** The server takes the character to where the exit leads. */
void leaveBy(Script& script, int exit, Point at)
{
	constexpr int pause = 200;
	// Taken before the move, because the move itself can bring on the change of map. If the count
	// has gone on after the pause, a request now would concern the new map.
	const int visit = visits;
	moveBefore(exit, at);
	script.sleep(pause);
	if (visit == visits && !OwnChar::ischangingMap) // else it stood in the exit and has asked by itself
		Service::gI().requestChangeMap();
}

void restAt(Script& script, int x, int y)
{
	Travel::moveAtOnce(x, groundFarFromMobs(x, y));
	rest(script);
}

/** Wide maps are crossed in two or three parts. */
void crossTowards(Script& script, Point at)
{
	constexpr int wide = 2400, veryWide = 3600, besides = 35;
	// Measured anew at each call, so the second rest is left out when the first has brought it
	// near enough.
	const auto left = [&] { return std::abs(Char::getMyChar()->cx - at.x); };
	const int third = pxw / 3;
	if (pxw >= veryWide && left() > third) {
		// On a map 3600 wide, from x = 3500 to 50, it rests at 2400 and then at 1200.
		const bool isLeft = at.x < Char::getMyChar()->cx;
		if (left() > 2 * third)
			restAt(script, isLeft ? 2 * third : third, at.y);
		if (left() > third)
			restAt(script, isLeft ? third : 2 * third, at.y);
	} else if (pxw >= wide && left() > pxw / 2) {
		Travel::moveAtOnce(pxw / 2 + besides, groundFarFromMobs(pxw / 2, at.y));
		rest(script);
	}
}

// --- the walk ---

int newest = 0; // each walk has a number

class Walk {
public:
	explicit Walk(int target) : number_(++newest)
	{
		isTravelling = true;
		destination = target;
	}

	~Walk()
	{
		// An older walk that ends late must not clear the flag under a newer one: walk 1 finds
		// newest at 2 and leaves it set.
		if (number_ == newest)
			isTravelling = false;
	}
	// A copy would share the number, and its end would clear the flag while the walk still goes
	// on.
	Walk(const Walk&) = delete;
	Walk& operator=(const Walk&) = delete;

	bool isAt(int map) const
	{
		return number_ == newest && isTravelling && mapID == map && !Auto::isDead(*Char::getMyChar());
	}

private:
	const int number_;
};

void talkAtEntrance(Script& script)
{
	// The list must not be empty here. If the keeper is hidden nothing is sent, but goAlong still
	// returns true, so walk waits for a map until its patience runs out.
	const Ref<Npc> keeper = GameScr::vNpc.firstElement();
	if (keeper->statusMe == Char::A_HIDE)
		return;
	Travel::goToNpc(script, keeper);
	const int id = keeper->template_->npcTemplateId;
	Service::gI().requestItem(id);
	Service::gI().menu(id, 0, 0);
	Service::gI().getTask(id, 0, 0);
}

/** False when the map has no such exit. */
bool goAlong(Script& script, const Hop& hop)
{
	if (hop.npc) {
		Travel::chooseFromNpc(script, hop.npc->npc, hop.npc->menu, hop.npc->option);
	} else if (isEntrance(hop.from)) {
		talkAtEntrance(script);
	} else {
		// The place in the list of neighbours is the number of the exit, so both lists must keep
		// the same order: with neighbours 4, 7, 9, map 7 lies behind exit 1. The local name hides
		// the map's own exits, hence the qualified one below.
		const auto& exits = neighbours(hop.from);
		const auto exit = static_cast<int>(std::ranges::find(exits, hop.to) - exits.begin());
		if (!TileMap::exits.has(exit)) {
			tellNoWay();
			return false;
		}
		leaveThrough(script, exit);
	}
	return true;
}

/** Another map closes what is open. */
void awaitPlayer(Script& script)
{
	while (Hands::mustStay())
		script.sleep(stepLength);
}

void walk(Script& script, const std::vector<Hop>& route, bool isPlanned, const Walk& walk)
{
	constexpr int patience = 10'000;
	for (const Hop& hop : route) {
		awaitPlayer(script);
		// Asked again at each hop and after awaitPlayer, since the daily auto-play can end during
		// any of the waits.
		const bool isCalledOff =
			isPlanned && (!PrivateDailyAuto::isRunning() || !PrivateDailyAuto::ownsWorker());
		if (!walk.isAt(hop.from) || isCalledOff)
			return;
		if (isPlanned && hop.npc)
			return PrivateDailyAuto::pauseTravel(
				"Đường này cần NPC/vé đặc biệt; Auto tạm dừng, không tự tiêu vật phẩm.");
		if (!goAlong(script, hop))
			return;
		// The map may have changed already while goAlong slept; waiting for a pulse that has
		// passed would cost the full ten seconds.
		if (mapID != hop.to)
			script.wait(mapEntered, patience);
		script.sleep(Code::restAfterMap);
	}
}

} // namespace

void leaveThrough(Script& script, int exit) { leaveBy(script, exit, approachTo(exit)); }

void leaveWithRests(Script& script, int exit)
{
	if (!exits.has(exit))
		return tellNoWay();
	const Point at = approachTo(exit);
	crossTowards(script, at);
	leaveBy(script, exit, at);
}

bool goToMap(Script& script, int mapGo)
{
	const bool isPlanned = PrivateDailyAuto::ownsWorker();
	const auto route = findRoute(mapID, mapGo);
	// Without a way no Walk is made, so one already under way keeps its number. An empty route is
	// a success: the loop has nothing to do and the maps match.
	if (!route) {
		destination = mapGo;
		tellNoWay();
		return false;
	}
	// Stands outside the guard, so that isTravelling is cleared however the walk ends.
	const Walk way(mapGo);
	guard("travel", [&] { walk(script, *route, isPlanned, way); });
	return mapID == mapGo;
}

void endWalks()
{
	if (!isTravelling)
		return;
	// Cleared before the pulse, so that a walk woken from its wait finds it false at the next hop
	// and stops.
	isTravelling = false;
	mapEntered.pulse();
}

} // namespace vestarn::TileMap

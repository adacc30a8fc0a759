/*
 * Carries characters along queued points, and tells the server where the player's own one is.
 * `moveTo` queues the points; each call of `approachMovePoint` then drifts towards the current
 * one, or arrives and sets out for the next. `sendMove` reports through `tellPlace`, which
 * remembers in `c.sent` what was told, and it keeps silent while `askToLeaveMap` has a change of
 * map pending. `putAt` drops the queue and places a character outright.
 */
#include <algorithm>
#include <cstdlib>
#include <utility>

#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharMotion.h"
#include "chars/CharSent.h"
#include "chars/Ground.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "data/WorldRecords.h"
#include "net/Service.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/ServerLine.h"
#include "world/MapObjects.h"

namespace vestarn {

using namespace Ground;

namespace {

constexpr int near = 3;       // pixels from a point that count as there
constexpr int pointsKept = 5; // with more the character is put at the last one

int sign(int number) { return (number > 0) - (number < 0); }

/** In flowing water, a hand below its surface. */
bool endsInWater(const MovePoint& point)
{
	return isFlow(point.xEnd, point.yEnd) && point.yEnd % TileMap::size >= 9;
}

/** Drifts towards the point that it has not reached on its own. */
void drift(Char& c, const MovePoint& to)
{
	const int rise = c.cy - to.yEnd;
	// Half the distance each tick: from 100 to 107 by way of 103 and 105, which is near enough to
	// arrive.
	c.cx = (c.cx + to.xEnd) / 2;
	if (rise == 0) {
		c.cf = GameCanvas::gameTick % 5 + 2;
	} else if (rise > 0) {
		c.cf = BodyFrames::rising;
		c.cy = (c.cy + to.yEnd) / 2;
	} else {
		constexpr int fastest = 16;
		c.cf = BodyFrames::falling;
		// Leftover upward speed must not lift it here. The fall gains a pixel per tick and may
		// pass the point; the next call then finds it too low and halves the way back up.
		c.cvy = std::max(c.cvy, 0);
		c.cy += c.cvy;
		if (isFloor(c.cx, c.cy))
			raiseDust(c);
		if (++c.cvy > fastest)
			c.cy = (c.cy + to.yEnd) / 2;
	}
}

// Covers the last pixels exactly. Without floor beneath, it begins a fall from rest, unless
// `setOut` gives it another state in the same tick.
void arrive(Char& c)
{
	c.cx = c.currentMovePoint->xEnd;
	c.cy = c.currentMovePoint->yEnd;
	c.currentMovePoint = nullptr;
	if (isFloor(c.cx, c.cy)) {
		c.stand();
		raiseDust(c);
	} else {
		c.statusMe = Char::A_FALL;
		c.cvy = 0;
	}
}

/** Sets out for the next point in the way that the point asks for. */
void setOut(Char& c)
{
	const Ref<MovePoint> to = c.vMovePoints.firstElement();
	c.vMovePoints.removeElementAt(0);
	const int way = to->xEnd - c.cx;
	const int dir = way == 0 ? c.cdir : sign(way);
	switch (to->status) {
	case Char::A_RUN: c.cvx = dir * 5; break;
	case Char::A_JUMP:
	// A ninth of the way: 45 pixels give a speed of 5, fewer than 9 give 0.
	case Char::A_FALL: c.cvx = dir * (std::abs(way) / 9); break;
	// Other states, a run over water among them, put it there at once, with its own state
	// unchanged and no current point.
	default: c.cx = to->xEnd, c.cy = to->yEnd; return;
	}
	c.currentMovePoint = to;
	c.statusMe = to->status;
	c.cdir = dir;
	c.cvy = 0;
	if (c.statusMe == Char::A_JUMP) {
		raiseDust(c);
		c.cvy = Char::jumpSpeed;
		c.hasJumpedAgain = false;
	}
}

/** Breathes, or ends the somersault of a high jump. */
void idle(Char& c)
{
	if (c.cf <= 1) {
		constexpr int steps = 11;
		// Frame 1 for six ticks, then 0 for five.
		c.cf = ++c.breath < 7;
		if (c.breath >= steps)
			c.breath = 0;
	} else if (c.cf >= 8 && c.cf <= 11) {
		constexpr int steps = 6;
		// Frames 8 to 11 in a circle, until `breath` reaches six and the body is back in frame 0.
		c.cf = c.cf == 11 ? 8 : c.cf + 1;
		if (++c.breath >= steps)
			c.cf = c.breath = 0;
	}
}

/** No other map has come: the player goes on here. */
void stayOnThisMap() { OwnChar::ischangingMap = false; }

} // namespace

void sendMove(Char& c)
{
	if (!c.me || c.cHP < 1 || OwnChar::ischangingMap)
		return;
	const std::int64_t now = Clock::steady();
	// Compared with the place last told, so a step taken within the delay is not lost: it goes out
	// once the time is up.
	const bool hasMoved = c.cx != c.sent->x || c.cy != c.sent->y;
	if (hasMoved && (now - c.sent->time >= Char::delaySendmove || Code::hasOwnSpeed))
		OwnChar::isSendMove = true;
	if (OwnChar::isSendMove)
		tellPlace(c);
}

void tellPlace(Char& c)
{
	OwnChar::isSendMove = false;
	Service::gI().charMove(c.cx, c.cy);
	c.sent->time = Clock::steady();
	c.sent->x = c.cx;
	c.sent->y = c.cy;
}

bool isInWaypoint(const Char& c)
{
	return std::ranges::any_of(TileMap::exits, [&](const Ref<Waypoint>& exit) {
		return c.cx >= exit->minX && c.cx <= exit->maxX && c.cy >= exit->minY && c.cy <= exit->maxY;
	});
}

bool askToLeaveMap(Char& c)
{
	if (c.isDying())
		return false;
	if (!isInWaypoint(c)) {
		c.sent->hasLeftExit = true;
		return false;
	}
	// One request for each entry: `exchange` uses up the flag, and only a call from outside the
	// exits renews it. While a change is pending the first test ends the condition, so the flag is
	// kept.
	if (OwnChar::ischangingMap || !std::exchange(c.sent->hasLeftExit, false))
		return false;
	// The place goes first, so that the server has it before it reads the request.
	tellPlace(c);
	Service::gI().requestChangeMap();
	OwnChar::ischangingMap = true;
	ServerLine::awaitAnswer(stayOnThisMap);
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
	return true;
}

int getDistance(int x, int x2) { return std::abs(x - x2); }

void Char::moveTo(int toX, int toY)
{
	const int dx = toX - cx, dy = toY - cy;
	// Height decides before the way sideways: as y grows downwards, a higher point is a jump and a
	// lower one a fall.
	int act = dy > 0 ? A_FALL : dy < 0 ? A_JUMP : dx != 0 ? A_RUN : A_STAND;
	if (act == A_RUN && !vMovePoints.isEmpty() && endsInWater(*vMovePoints.lastElement()))
		act = A_WATERRUN;
	vMovePoints.addElement(make<MovePoint>(toX, toY, act, sign(dx)));
	statusMe = A_NOTHING;
}

void Char::putAt(int x, int y)
{
	cx = cxMoveLast = x;
	cy = cyMoveLast = y;
	if (me) {
		// Counts as told, or `sendMove` would report the new place as a move.
		sent->x = x;
		sent->y = y;
	} else if (!isDying() && statusMe != A_HIDE) {
		statusMe = A_NOTHING;
	}
	vMovePoints.removeAllElements();
	currentMovePoint = nullptr;
	moveFast = {};
	cvx = cvy = cyStartFall = 0;
}

bool approachMovePoint(Char& c)
{
	const Ref<MovePoint> to = c.currentMovePoint;
	if (to && (getDistance(to->xEnd, c.cx) > near || getDistance(to->yEnd, c.cy) > near)) {
		drift(c, *to);
	} else {
		if (to)
			arrive(c);
		// With six or more waiting it skips to the newest; five or fewer are taken one after
		// another.
		if (c.vMovePoints.size() > pointsKept) {
			const Ref<MovePoint> last = c.vMovePoints.lastElement();
			c.cx = last->xEnd;
			c.cy = last->yEnd;
			c.vMovePoints.removeAllElements();
			c.statusMe = Char::A_NOTHING;
			return false;
		}
		if (!c.vMovePoints.isEmpty())
			setOut(c);
	}
	if (c.statusMe == Char::A_NOTHING)
		idle(c);
	c.stoodX = c.cx;
	c.stoodY = c.cy;
	restWithMount(c);
	return true;
}

void takeLastPosition(Char& c)
{
	// 0 means that no last place is known. While there are points to walk, those decide.
	if (c.me || !c.vMovePoints.isEmpty() || c.currentMovePoint || c.cxMoveLast == 0 || c.cyMoveLast == 0)
		return;
	c.cx = c.cxMoveLast;
	c.cy = c.cyMoveLast;
	if (c.cHP > 0)
		c.statusMe = Char::A_NOTHING;
}

void fixMove(Char& c)
{
	if (c.me)
		return;
	const bool isStill = c.cx == c.cxBefore && c.cy == c.cyBefore;
	// It looks as if it stood, or as if it fell without moving.
	const bool hangs = c.cf == 0 || (c.cf == BodyFrames::falling && isStill);
	if (!hangs || isFloor(c.cx, c.cy)) {
		c.inAir = 0;
		if (hangs)
			c.cf = 0;
		return;
	}
	const int row = TileMap::tileYofPixel(c.cy) + TileMap::size;
	// Acts on the second such call in a row, and not past the bottom of the map.
	if (++c.inAir < 2 || row >= TileMap::pxh)
		return;
	c.vMovePoints.removeAllElements();
	c.currentMovePoint = nullptr;
	halt(c);
	c.statusMe = Char::A_STAND;
	// Forgotten, so that `takeLastPosition` does not lift it back up. If there is still no floor,
	// the count starts again and it sinks another row.
	c.inAir = c.cxMoveLast = c.cyMoveLast = 0;
	c.cy = c.stoodY = row;
}

} // namespace vestarn

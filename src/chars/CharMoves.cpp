#include <algorithm>
#include <cstdlib>
#include <utility>

#include "autoplay/Code.h"
#include "chars/Char.h"
#include "chars/Ground.h"
#include "core/Clock.h"
#include "net/Service.h"
#include "shell/Canvas.h"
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
	c.cx = (c.cx + to.xEnd) / 2;
	if (rise == 0) {
		c.cf = GameCanvas::gameTick % 5 + 2;
	} else if (rise > 0) {
		c.cf = BodyFrames::rising;
		c.cy = (c.cy + to.yEnd) / 2;
	} else {
		constexpr int fastest = 16;
		c.cf = BodyFrames::falling;
		c.cvy = std::max(c.cvy, 0);
		c.cy += c.cvy;
		if (isFloor(c.cx, c.cy))
			c.raiseDust();
		if (++c.cvy > fastest)
			c.cy = (c.cy + to.yEnd) / 2;
	}
}

void arrive(Char& c)
{
	c.cx = c.currentMovePoint->xEnd;
	c.cy = c.currentMovePoint->yEnd;
	c.currentMovePoint = nullptr;
	if (isFloor(c.cx, c.cy)) {
		c.stand();
		c.raiseDust();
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
	case Char::A_FALL: c.cvx = dir * (std::abs(way) / 9); break;
	default: c.cx = to->xEnd, c.cy = to->yEnd; return;
	}
	c.currentMovePoint = to;
	c.statusMe = to->status;
	c.cdir = dir;
	c.cvy = 0;
	if (c.statusMe == Char::A_JUMP) {
		c.raiseDust();
		c.cvy = Char::jumpSpeed;
		c.hasJumpedAgain = false;
	}
}

/** Breathes, or ends the somersault of a high jump. */
void idle(Char& c)
{
	if (c.cf <= 1) {
		constexpr int steps = 11;
		c.cf = ++c.breath < 7;
		if (c.breath >= steps)
			c.breath = 0;
	} else if (c.cf >= 8 && c.cf <= 11) {
		constexpr int steps = 6;
		c.cf = c.cf == 11 ? 8 : c.cf + 1;
		if (++c.breath >= steps)
			c.cf = c.breath = 0;
	}
}

/** No other map has come: the player goes on here. */
void stayOnThisMap() { Char::ischangingMap = false; }

} // namespace

void Char::sendMove()
{
	if (!me || cHP < 1 || ischangingMap)
		return;
	const std::int64_t now = Clock::steady();
	const bool hasMoved = cx != cxSend || cy != cySend;
	if (hasMoved && (now - timeSendmove >= delaySendmove || Code::hasOwnSpeed))
		isSendMove = true;
	if (isSendMove)
		tellPlace();
}

void Char::tellPlace()
{
	isSendMove = false;
	Service::gI().charMove(cx, cy);
	timeSendmove = Clock::steady();
	cxSend = cx;
	cySend = cy;
	cdirSend = cdir;
	cactFirst = statusMe;
}

bool Char::isInWaypoint() const
{
	return std::ranges::any_of(TileMap::exits, [&](const Ref<Waypoint>& exit) {
		return cx >= exit->minX && cx <= exit->maxX && cy >= exit->minY && cy <= exit->maxY;
	});
}

bool Char::askToLeaveMap()
{
	if (isDying())
		return false;
	if (!isInWaypoint()) {
		hasLeftExit = true;
		return false;
	}
	if (ischangingMap || !std::exchange(hasLeftExit, false))
		return false;
	tellPlace();
	Service::gI().requestChangeMap();
	ischangingMap = true;
	GameCanvas::awaitAnswer(stayOnThisMap);
	GameCanvas::clearKeyHold();
	GameCanvas::clearKeyPressed();
	return true;
}

int Char::getDistance(int x, int x2) { return std::abs(x - x2); }

void Char::moveTo(int toX, int toY)
{
	const int dx = toX - cx, dy = toY - cy;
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
		cxSend = x;
		cySend = y;
	} else if (!isDying() && statusMe != A_HIDE) {
		statusMe = A_NOTHING;
	}
	vMovePoints.removeAllElements();
	currentMovePoint = nullptr;
	moveFast = {};
	cvx = cvy = cyStartFall = 0;
}

bool Char::approachMovePoint()
{
	const Ref<MovePoint> to = currentMovePoint;
	if (to && (getDistance(to->xEnd, cx) > near || getDistance(to->yEnd, cy) > near)) {
		drift(*this, *to);
	} else {
		if (to)
			arrive(*this);
		if (vMovePoints.size() > pointsKept) {
			const Ref<MovePoint> last = vMovePoints.lastElement();
			cx = last->xEnd;
			cy = last->yEnd;
			vMovePoints.removeAllElements();
			statusMe = A_NOTHING;
			return false;
		}
		if (!vMovePoints.isEmpty())
			setOut(*this);
	}
	if (statusMe == A_NOTHING)
		idle(*this);
	stoodX = cx;
	stoodY = cy;
	restWithMount();
	return true;
}

void Char::takeLastPosition()
{
	if (me || !vMovePoints.isEmpty() || currentMovePoint || cxMoveLast == 0 || cyMoveLast == 0)
		return;
	cx = cxMoveLast;
	cy = cyMoveLast;
	if (cHP > 0)
		statusMe = A_NOTHING;
}

void Char::fixMove()
{
	if (me)
		return;
	const bool isStill = cx == cxBefore && cy == cyBefore;
	const bool hangs = cf == 0 || (cf == BodyFrames::falling && isStill);
	if (!hangs || isFloor(cx, cy)) {
		inAir = 0;
		if (hangs)
			cf = 0;
		return;
	}
	const int row = TileMap::tileYofPixel(cy) + TileMap::size;
	if (++inAir < 2 || row >= TileMap::pxh)
		return;
	vMovePoints.removeAllElements();
	currentMovePoint = nullptr;
	halt();
	statusMe = A_STAND;
	inAir = cxMoveLast = cyMoveLast = 0;
	cy = stoodY = row;
}

} // namespace vestarn

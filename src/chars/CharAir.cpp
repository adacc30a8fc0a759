/*
 * Moves a character through the air, one step per call: updateJump carries it up until its speed
 * reaches 0, updateFall carries it down until floor, water or the lower edge of the map ends the
 * fall. Both steer first, then add the speed to the position, and only then correct the place at
 * walls. The own character passes from jump to fall through startFall, while others are halted at
 * the top or at the point the server has named.
 */
#include <algorithm>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharMotion.h"
#include "chars/Ground.h"
#include "data/WorldRecords.h"
#include "front/Dialog.h"

namespace vestarn {

using namespace Ground;

namespace {

constexpr int fastestFall = 20;

/** The somersault at the top of a high jump, by the speed upwards; 0 when it is faster than that. */
int somersaultFrame(int cvy) { return cvy >= -4 && cvy <= -1 ? 12 + cvy : 0; }

/** And its end, on the way down. */
int rollFrame(int cvy)
{
	constexpr int frames[] = {10, 9, 8, 11};
	return cvy >= 0 && cvy < 4 ? frames[cvy] : BodyFrames::falling;
}

int jumpFrame(const Char& c)
{
	const int somersault = somersaultFrame(c.cvy);
	return somersault != 0 ? somersault : c.hasJumpedAgain ? BodyFrames::turning : BodyFrames::rising;
}

/** Not beyond the point that the server has named, nor away from it. */
void steerToPoint(Char& c)
{
	if (c.me || !c.currentMovePoint)
		return;
	const int way = c.currentMovePoint->xEnd - c.cx;
	// With cvx 5 and the point 3 pixels ahead the step is 3; with the point behind it is 0.
	c.cvx = c.cvx > 0 ? std::clamp(way, 0, c.cvx) : std::clamp(way, c.cvx, 0);
}

/** Only the near half of a wall's cell stops one who flies. */
void stopAtWall(Char& c)
{
	constexpr int half = TileMap::size / 2;
	const int front = c.cx + c.cdir * c.chw, cell = TileMap::tileXofPixel(front);
	// Looks one pixel above the feet, because the feet themselves stand on the edge of the next
	// cell.
	if (c.cdir == 1 && TileMap::tileTypeAt(front, c.cy - 1, TileMap::T_LEFT) && c.cx <= cell + half) {
		c.cx = cell - c.chw;
		c.cvx = 0;
	} else if (c.cdir == -1 && TileMap::tileTypeAt(front, c.cy - 1, TileMap::T_RIGHT) &&
			   c.cx >= cell + half) {
		c.cx = cell + TileMap::size + c.chw;
		c.cvx = 0;
	}
}

void startFall(Char& c, bool isRolling)
{
	c.statusMe = Char::A_FALL;
	c.isRolling = isRolling;
	c.cvy = 1;
	// 0 means that no height is set, so updateFall may land on a floor at any height.
	c.cyStartFall = 0;
}

void land(Char& c)
{
	halt(c);
	c.cf = 0;
	if (c.me) {
		c.cyStartFall = 0;
		c.stand();
	}
}

/** Deep enough in the water to swim on. */
bool fallsIntoWater(const Char& c) { return c.cvy > 6 && isFlow(c.cx, c.cy) && c.cy % TileMap::size > 8; }

} // namespace

void updateJump(Char& c)
{
	if (c.me && c.fightsOn == FightsOn::yes)
		c.cvx = 5 * c.cdir;
	mountMachine(c);
	steerToPoint(c);
	c.cf = jumpFrame(c);
	c.cx += c.cvx;
	// The old speed moves it before gravity adds 1: from -3 it rises 3, 2 and 1 pixels, and then
	// cvy is 0, which is the top.
	c.cy += c.cvy++;
	if (c.cy < 0)
		c.cy = c.cvy = 0;
	stopAtWall(c);

	if (c.cvy == 0) {
		if (c.me) {
			startFall(c, true);
			c.cyStartFall = c.cy;
		} else {
			halt(c);
		}
	}
	if (c.me && askToLeaveMap(c)) {
		InfoDlg::hide();
		return;
	}
	// The first test keeps the look above the head from leaving the map.
	if (c.cy > c.ch && TileMap::tileTypeAt(c.cx, c.cy - c.ch, TileMap::T_BOTTOM)) {
		if (c.me)
			startFall(c, false);
		else
			halt(c);
	}
	if (!c.me && c.currentMovePoint && c.cy < c.currentMovePoint->yEnd)
		halt(c);
}

void updateFall(Char& c)
{
	if (c.cy + 4 >= TileMap::pxh) {
		c.stand();
		c.cvx = c.cvy = 0;
		return;
	}
	if (c.cy % TileMap::size == 0 && isFloor(c.cx, c.cy)) {
		land(c);
		if (!c.me)
			raiseDust(c);
		return;
	}
	steerToPoint(c);
	c.cf = c.isRolling ? rollFrame(c.cvy) : BodyFrames::falling;
	c.cx += c.cvx;
	c.cy += c.cvy;
	// This step still used the old speed; the limit holds from the next one.
	c.cvy = std::min(c.cvy + 1, fastestFall);
	stopAtWall(c);

	const int row = TileMap::tileYofPixel(c.cy + 3);
	// A start height, when set, rules out floors above it. The speed must have passed 4, so a fall
	// begun at 1 can land here from its fourth step on.
	if (c.cvy > 4 && (c.cyStartFall == 0 || row >= c.cyStartFall) && isFloor(c.cx, c.cy + 3)) {
		c.cy = row;
		land(c);
		raiseDust(c);
		return;
	}
	if (c.cf == BodyFrames::falling && fallsIntoWater(c)) {
		c.statusMe = Char::A_WATERRUN;
		c.cvx = 2 * c.cdir;
		// Water takes three quarters of the speed: 20 becomes 5.
		c.cvy >>= 2;
		c.cy = TileMap::tileYofPixel(c.cy) + TileMap::size / 2;
	}
	if (c.me)
		return;
	if (isFloor(c.cx, c.cy + 1))
		c.cf = 0;
	if (c.currentMovePoint && c.cy > c.currentMovePoint->yEnd)
		halt(c);
}

} // namespace vestarn

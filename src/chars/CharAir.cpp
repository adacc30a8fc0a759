#include <algorithm>

#include "chars/Char.h"
#include "chars/Ground.h"
#include "front/Dialog.h"
#include "gamescreen/Screen.h"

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
	const int somersault = c.canJumpHigh ? somersaultFrame(c.cvy) : 0;
	return somersault != 0 ? somersault : c.hasJumpedAgain ? BodyFrames::turning : BodyFrames::rising;
}

/** Not beyond the point that the server has named, nor away from it. */
void steerToPoint(Char& c)
{
	if (c.me || !c.currentMovePoint)
		return;
	const int way = c.currentMovePoint->xEnd - c.cx;
	c.cvx = c.cvx > 0 ? std::clamp(way, 0, c.cvx) : std::clamp(way, c.cvx, 0);
}

/** Only the near half of a wall's cell stops one who flies. */
void stopAtWall(Char& c)
{
	constexpr int half = TileMap::size / 2;
	const int front = c.cx + c.cdir * c.chw, cell = TileMap::tileXofPixel(front);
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
	c.cyStartFall = 0;
}

void land(Char& c)
{
	c.halt();
	c.cf = 0;
	if (c.me) {
		c.cyStartFall = 0;
		c.stand();
	}
}

/** Deep enough in the water to swim on. */
bool fallsIntoWater(const Char& c) { return c.cvy > 6 && isFlow(c.cx, c.cy) && c.cy % TileMap::size > 8; }

} // namespace

void Char::updateJump()
{
	if (me && fightsOn == FightsOn::yes)
		cvx = 5 * cdir;
	mountMachine();
	steerToPoint(*this);
	cf = jumpFrame(*this);
	cx += cvx;
	cy += cvy++;
	if (cy < 0)
		cy = cvy = 0;
	stopAtWall(*this);

	if (cvy == 0) {
		if (me) {
			startFall(*this, canJumpHigh);
			cyStartFall = cy;
		} else {
			halt();
		}
	}
	if (me && askToLeaveMap()) {
		InfoDlg::hide();
		return;
	}
	if (cy > ch && TileMap::tileTypeAt(cx, cy - ch, TileMap::T_BOTTOM)) {
		if (me)
			startFall(*this, false);
		else
			halt();
	}
	if (!me && currentMovePoint && cy < currentMovePoint->yEnd)
		halt();
}

void Char::updateFall()
{
	if (cy + 4 >= TileMap::pxh) {
		stand();
		cvx = cvy = 0;
		return;
	}
	if (cy % TileMap::size == 0 && isFloor(cx, cy)) {
		land(*this);
		if (!me)
			raiseDust();
		return;
	}
	steerToPoint(*this);
	cf = isRolling ? rollFrame(cvy) : BodyFrames::falling;
	cx += cvx;
	cy += cvy;
	cvy = std::min(cvy + 1, fastestFall);
	stopAtWall(*this);

	const int row = TileMap::tileYofPixel(cy + 3);
	if (cvy > 4 && (cyStartFall == 0 || row >= cyStartFall) && isFloor(cx, cy + 3)) {
		cy = row;
		land(*this);
		raiseDust();
		return;
	}
	if (cf == BodyFrames::falling && fallsIntoWater(*this)) {
		statusMe = A_WATERRUN;
		cvx = 2 * cdir;
		cvy >>= 2;
		cy = TileMap::tileYofPixel(cy) + TileMap::size / 2;
	}
	if (me)
		return;
	if (isFloor(cx, cy + 1))
		cf = 0;
	if (currentMovePoint && cy > currentMovePoint->yEnd)
		halt();
}

} // namespace vestarn

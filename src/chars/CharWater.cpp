#include <algorithm>

#include "chars/Char.h"
#include "chars/Ground.h"
#include "core/Clock.h"
#include "shell/Canvas.h"
#include "world/Background.h"

namespace vestarn {

using namespace Ground;

namespace {

constexpr int fastestSinking = 20;

/** It dies where it is. */
void drown(Char& c)
{
	c.cHP = 0;
	c.deathSteps = 0;
	c.grave = {c.cx, c.cy};
	c.statusMe = Char::A_DEADFLY;
}

} // namespace

void Char::updateWaterRun()
{
	if (!isFlow(cx, cy))
		statusMe = A_FALL;
	stride = stride < 4 ? stride + 1 : 0;
	cf = stride + 2;
	if (isWallAhead(*this, 1)) {
		if (!me)
			return halt();
		leanOnWall(*this);
	}
	cx += cvx;
	slowDown(cvx);
	if (cvx == 0) {
		if (me && Clock::steady() - timelastSendmove >= delaySendmove)
			isSendMove = true;
		statusMe = A_WATERDOWN;
	}
	GameCanvas::startWaterSplash(cx, cy);
	GameCanvas::startDust(cdir, cx - cdir * 8, cy);
}

void Char::updateWaterDown()
{
	cy += cvy;
	if (GameCanvas::gameTick % 2 == 0)
		cvy = std::min(cvy + 1, fastestSinking);
	cf = BodyFrames::rising;
	const bool isOnMap = cy < TileMap::pxh;
	if (isOnMap && isFloor(cx, cy)) {
		cy = TileMap::tileYofPixel(cy);
		halt();
		stand();
	} else if (!isOnMap || TileMap::tileTypeAt(cx, cy, TileMap::T_UNDERWATER)) {
		drown(*this);
	}
}

} // namespace vestarn

/*
 * Moves a character across flowing water and lets it sink. updateWaterRun() slows it down until it
 * has no speed left and then sets A_WATERDOWN, the state for the sinking in updateWaterDown(),
 * which ends on a floor or by drowning.
 */
#include <algorithm>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharMotion.h"
#include "chars/CharSent.h"
#include "chars/Ground.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "shell/Canvas.h"
#include "world/Dust.h"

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

void updateWaterRun(Char& c)
{
	if (!isFlow(c.cx, c.cy))
		c.statusMe = Char::A_FALL;
	// stride runs from 0 to 4 and starts over, so cf goes through 2 to 6.
	c.stride = c.stride < 4 ? c.stride + 1 : 0;
	c.cf = c.stride + 2;
	if (isWallAhead(c, 1)) {
		if (!c.me)
			return halt(c);
		leanOnWall(c);
	}
	c.cx += c.cvx;
	slowDown(c.cvx);
	if (c.cvx == 0) {
		if (c.me && Clock::steady() - c.sent->lastTime >= Char::delaySendmove)
			OwnChar::isSendMove = true;
		c.statusMe = Char::A_WATERDOWN;
	}
	Dust::startWaterSplash(c.cx, c.cy);
	Dust::startDust(c.cdir, c.cx - c.cdir * 8, c.cy);
}

void updateWaterDown(Char& c)
{
	c.cy += c.cvy;
	// Sinking gains speed only on every second tick, up to fastestSinking.
	if (GameCanvas::gameTick % 2 == 0)
		c.cvy = std::min(c.cvy + 1, fastestSinking);
	c.cf = BodyFrames::rising;
	// Below the map no tile is looked up; being there counts as drowned.
	const bool isOnMap = c.cy < TileMap::pxh;
	if (isOnMap && isFloor(c.cx, c.cy)) {
		c.cy = TileMap::tileYofPixel(c.cy);
		halt(c);
		c.stand();
	} else if (!isOnMap || TileMap::tileTypeAt(c.cx, c.cy, TileMap::T_UNDERWATER)) {
		drown(c);
	}
}

} // namespace vestarn

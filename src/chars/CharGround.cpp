#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "chars/Ground.h"
#include "chars/ServerEffect.h"
#include "core/Clock.h"
#include "gamescreen/Screen.h"
#include "shell/Canvas.h"
#include "shell/Sound.h"
#include "world/Background.h"

namespace vestarn {

using namespace Ground;

namespace {

constexpr std::int64_t restBeforeMount = 7'000;

void mountWolf(Char& c)
{
	if (c.isWolf || !c.isHaveWolf() || c.vitaWolf < Char::wolfVitality)
		return;
	c.isWolf = true;
	ServerEffect::addServerEffect(ServerEffect::puff, self(&c), 1);
}

int distanceToPoint(const Char& c)
{
	return c.me || !c.currentMovePoint ? 0 : Char::getDistance(c.currentMovePoint->xEnd, c.cx);
}

/** The wolf comes once its rider is on the way. */
void mountForRun(Char& c)
{
	c.mountMachine();
	const int way = std::max(std::abs(c.cx - c.stoodX), std::abs(c.cy - c.stoodY));
	if (way > (c.me ? 150 : 40))
		mountWolf(c);
}

/** Only the own ones are heard, and only on foot. */
void hearSteps(const Char& c)
{
	constexpr float volume = 0.3f;
	if (c.me && !c.isMounted() && !Sound::isPlayingSound())
		Sound::playSoundRun(Sound::MBuocChan, volume);
}

void raiseRunDust(const Char& c)
{
	constexpr int smoke = 120;
	if (!c.isMoto && !c.isNewMount)
		GameCanvas::startDust(c.cdir, c.cx - c.cdir * 8, c.cy);
	else if (GameCanvas::gameTick % 5 == 0)
		ServerEffect::addServerEffect(smoke, c.cx - c.cdir * 32, c.cy, 1, c.cdir);
}

} // namespace

void Char::mountMachine()
{
	const bool hasNewMount = isHaveNewMount(), hasMotorbike = isHaveMoto();
	isNewMount = isNewMount || hasNewMount;
	isMoto = isMoto || hasMotorbike;
	if (hasNewMount || hasMotorbike)
		isMotoBehind = false;
}

void Char::restWithMount()
{
	if (Clock::steady() - timeSummon <= restBeforeMount)
		return;
	mountWolf(*this);
	if (isMoto && isHaveMoto()) {
		isMoto = false;
		isMotoBehind = true;
	}
}

void Char::updateStand()
{
	isAttack = false;
	cvx = cvy = 0;
	breath = breath >= 30 ? 0 : breath + 1;
	cf = breath % 15 > 4;
	stoodX = cx;
	stoodY = cy;
	updateCharInBridge();
	restWithMount();
}

void Char::updateRun()
{
	const int distance = distanceToPoint(*this);
	stride = (stride + 1) % 10;
	breath = stride; // goes on from here once it stands
	cf = stride / 2 + 2;
	cx += isFlow(cx, cy - 1) ? cvx >> 1 : cvx;

	if (isWallAhead(*this, chh)) {
		if (!me)
			return halt();
		if (fightsOn == FightsOn::yes) {
			statusMe = A_JUMP;
			hasJumpedAgain = false;
			cvy = jumpSpeed;
			return;
		}
		leanOnWall(*this);
	}
	mountForRun(*this);
	if (me) {
		slowDown(cvx);
		if (cvx == 0)
			stand();
	}
	if (!isFloor(cx, cy)) {
		if (me) {
			statusMe = A_FALL;
			cf = BodyFrames::rising;
			cvx = 3 * cdir;
			isRolling = false;
			cyStartFall = 0;
		} else {
			halt();
		}
	}
	if (distanceToPoint(*this) > distance)
		halt();
	raiseRunDust(*this);
	hearSteps(*this);
	updateCharInBridge();
	startCoatEffect(cx - cdir * 16, cy);
}

void Char::updateCharInBridge()
{
	if (!GameCanvas::isFullGraphics())
		return;
	// The plank under its feet sags, those beside it come up again.
	if (TileMap::tileTypeAt(cx, cy + 1, TileMap::T_BRIDGE))
		for (const int y : {cy + 1, cy - 2})
			TileMap::setTileTypeAtPixel(cx, y, TileMap::T_DOWN1PIXEL);
	for (const int x : {cx - TileMap::size, cx + TileMap::size})
		for (const int y : {cy + 1, cy - 2})
			TileMap::killTileTypeAt(x, y, TileMap::T_DOWN1PIXEL);
}

} // namespace vestarn

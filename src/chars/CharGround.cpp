/*
 * Carries a character through one tick on the ground, standing or running, and brings its mounts,
 * dust and steps along. updateStand keeps noting the place in stoodX and stoodY; updateRun takes
 * its step, then mountForRun measures the way from there to decide on the wolf. Walls, a missing
 * floor and a passed move point can each end the run, and the own character, marked by me, takes
 * other ways out than the rest. Both updates also bend the planks through updateCharInBridge.
 */
#include <algorithm>
#include <cstdlib>

#include "chars/Char.h"
#include "chars/CharInfo.h"
#include "chars/CharMotion.h"
#include "chars/CharMounts.h"
#include "chars/Ground.h"
#include "chars/ServerEffect.h"
#include "core/Clock.h"
#include "data/WorldRecords.h"
#include "shell/Canvas.h"
#include "shell/Sound.h"
#include "world/Background.h"
#include "world/Dust.h"

namespace vestarn {

using namespace Ground;

namespace {

constexpr std::int64_t restBeforeMount = 7'000;

void mountWolf(Char& c)
{
	// A wolf already there ends the call, so the puff goes off once and not at each tick.
	if (c.mount->isWolf || !isHaveWolf(c) || c.mount->vitaWolf < CharMounts::wolfVitality)
		return;
	c.mount->isWolf = true;
	ServerEffect::addServerEffect(ServerEffect::puff, self(&c), 1);
}

int distanceToPoint(const Char& c)
{
	// The zero keeps the check for a passed point in updateRun from firing, since 0 is never more
	// than 0.
	return c.me || !c.currentMovePoint ? 0 : getDistance(c.currentMovePoint->xEnd, c.cx);
}

/** The wolf comes once its rider is on the way. */
void mountForRun(Char& c)
{
	mountMachine(c);
	const int way = std::max(std::abs(c.cx - c.stoodX), std::abs(c.cy - c.stoodY));
	if (way > (c.me ? 150 : 40))
		mountWolf(c);
}

/** Only the own ones are heard, and only on foot. */
void hearSteps(const Char& c)
{
	constexpr float volume = 0.3f;
	if (c.me && !c.mount->isMounted() && !Sound::isPlayingSound())
		Sound::playSoundRun(Sound::MBuocChan, volume);
}

void raiseRunDust(const Char& c)
{
	constexpr int smoke = 120;
	if (!c.mount->isMoto && !c.mount->isNewMount)
		Dust::startDust(c.cdir, c.cx - c.cdir * 8, c.cy);
	else if (GameCanvas::gameTick % 5 == 0)
		ServerEffect::addServerEffect(smoke, c.cx - c.cdir * 32, c.cy, 1, c.cdir);
}

} // namespace

void mountMachine(Char& c)
{
	CharMounts& mount = *c.mount;
	const bool hasNewMount = isHaveNewMount(c), hasMotorbike = isHaveMoto(c);
	mount.isNewMount = mount.isNewMount || hasNewMount;
	mount.isMoto = mount.isMoto || hasMotorbike;
	if (hasNewMount || hasMotorbike)
		mount.isMotoBehind = false;
}

void restWithMount(Char& c)
{
	if (Clock::steady() - c.timeSummon <= restBeforeMount)
		return;
	mountWolf(c);
	if (c.mount->isMoto && isHaveMoto(c)) {
		c.mount->isMoto = false;
		c.mount->isMotoBehind = true;
	}
}

void updateStand(Char& c)
{
	c.cvx = c.cvy = 0;
	// Counts 0 to 30; the first 5 of every 15 ticks show frame 0, the others frame 1: 20 % 15 = 5
	// gives frame 1.
	c.breath = c.breath >= 30 ? 0 : c.breath + 1;
	c.cf = c.breath % 15 > 4;
	c.stoodX = c.cx;
	c.stoodY = c.cy;
	updateCharInBridge(c);
	restWithMount(c);
}

void updateRun(Char& c)
{
	const int distance = distanceToPoint(c);
	c.stride = (c.stride + 1) % 10;
	c.breath = c.stride; // goes on from here once it stands
	// Frames 2 to 6, two ticks each: stride 7 gives 3 + 2 = 5.
	c.cf = c.stride / 2 + 2;
	c.cx += isFlow(c.cx, c.cy - 1) ? c.cvx >> 1 : c.cvx;

	if (isWallAhead(c, c.chh)) {
		if (!c.me)
			return halt(c);
		if (c.fightsOn == FightsOn::yes) {
			c.statusMe = Char::A_JUMP;
			c.hasJumpedAgain = false;
			c.cvy = Char::jumpSpeed;
			return;
		}
		leanOnWall(c);
	}
	mountForRun(c);
	if (c.me) {
		slowDown(c.cvx);
		if (c.cvx == 0)
			c.stand();
	}
	if (!isFloor(c.cx, c.cy)) {
		if (c.me) {
			c.statusMe = Char::A_FALL;
			c.cf = BodyFrames::rising;
			c.cvx = 3 * c.cdir;
			c.isRolling = false;
			c.cyStartFall = 0;
		} else {
			halt(c);
		}
	}
	// A distance that grows means the point is behind: from 3 before it, a step of 8 ends 5 past
	// it.
	if (distanceToPoint(c) > distance)
		halt(c);
	raiseRunDust(c);
	hearSteps(c);
	updateCharInBridge(c);
	startCoatEffect(c, c.cx - c.cdir * 16, c.cy);
}

void updateCharInBridge(Char& c)
{
	if (!Background::isFullGraphics())
		return;
	// The plank under its feet sags, those beside it come up again.
	if (TileMap::tileTypeAt(c.cx, c.cy + 1, TileMap::T_BRIDGE))
		for (const int y : {c.cy + 1, c.cy - 2})
			TileMap::setTileTypeAtPixel(c.cx, y, TileMap::T_DOWN1PIXEL);
	// Runs off the bridge as well, so the last plank also comes up.
	for (const int x : {c.cx - TileMap::size, c.cx + TileMap::size})
		for (const int y : {c.cy + 1, c.cy - 2})
			TileMap::killTileTypeAt(x, y, TileMap::T_DOWN1PIXEL);
}

} // namespace vestarn

/*
 * Puts the own character at a point in one go, while the server gets a row of moves that looks for
 * a passable height in each column. moveAtOnce does this for all the others, which first settle
 * where to go: near enough already, on ground close by, or beside an NPC. It returns false without
 * sending when there is nothing to move, and goToNpc then skips its pause. The searches for ground
 * read the tiles of the current map and change nothing.
 */
#include <algorithm>
#include <cstdlib>
#include <optional>
#include <utility>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "chars/CharSent.h"
#include "chars/OwnChar.h"
#include "core/Script.h"
#include "data/WorldRecords.h"
#include "gamescreen/Combat.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "world/MapObjects.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** The auto-play puts the own character where it is needed and tells the server of every step of the way. */
namespace vestarn {

namespace {

constexpr int here = -1; // that coordinate stays

bool isBlocked(int x, int y) { return TileMap::tileTypeAtPixel(x, y) & (TileMap::T_TOP | TileMap::T_DIE); }

/** The height at which a step on the way passes a column: over what stands there, else under it. */
int heightOfStep(int x, int y)
{
	constexpr int head = 16, above = 9, below = 4, cell = TileMap::size;
	// Going up, it takes the last blocked cell under the first free one, which is the top of the
	// pile. With cells of 24 and row 240, if 216 is blocked and 192 free, the step passes at 216.
	const int row = TileMap::tileYofPixel(y);
	if (!isBlocked(x, y - head))
		return y;
	for (int i = 0; i < above; i++)
		if (const int over = row - cell * (i + 1); over >= 1 && !isBlocked(x, over))
			return over + cell;
	for (int i = 0; i < below; i++)
		if (const int under = row + cell * (i + 1); under < TileMap::pxh && !isBlocked(x, under))
			return under;
	return row;
}

} // namespace

bool TileMap::isExit(int x, int y)
{
	return std::ranges::any_of(exits, [=](const Ref<Waypoint>& exit) {
		return x >= exit->minX && x <= exit->maxX && y >= exit->minY && y <= exit->maxY;
	});
}

namespace {

int stepLength(const Char& me)
{
	constexpr int longest = 80;
	// Speed 4 gives 64 pixels, 5 or more gives 80, and so does a speed of zero or less. The
	// setting must be at least 1: clamp needs its bounds in order, and moveAtOnce would not get on
	// with a step of 0.
	const int own = me.cspeed <= 0 ? longest : std::min(16 * me.cspeed, longest);
	return std::clamp(own, 1, AdvancedAuto::moveStepPixels.get());
}

struct Spot {
	int x, y;
};

/** The nearest ground below a point or beside it. */
std::optional<Spot> groundNear(int x, int y)
{
	constexpr int cell = TileMap::size, rows = 5, farthest = 2;
	const int row = TileMap::tileYofPixel(y);
	const auto isGood = [](const Spot& spot) {
		return TileMap::tileTypeAt(spot.x, spot.y, TileMap::T_TOP) && !TileMap::isExit(spot.x, spot.y);
	};
	// Pairs compare by the whole way first, then by the part aside, so two cells straight down
	// beat one down and one aside. At a full tie the left spot stays, as it is seen first.
	const auto way = [=](const Spot& spot) {
		const int aside = std::abs(spot.x - x);
		return std::pair(aside + spot.y - row, aside);
	};
	if (isGood({x, row}))
		return Spot{x, row};
	std::optional<Spot> nearest;
	for (int down = 0; down < rows; down++)
		for (int aside = -farthest; aside <= farthest; aside++) {
			const Spot spot{x + aside * cell, row + down * cell};
			const bool isInside = spot.x > cell && spot.x < TileMap::pxw - cell && spot.y < TileMap::pxh;
			if (isInside && isGood(spot) && (!nearest || way(spot) < way(*nearest)))
				nearest = spot;
		}
	return nearest;
}

} // namespace

bool Travel::moveAtOnce(int x, int y)
{
	const Ref<Char> me = Char::getMyChar();
	// The test for -1 comes before the clamp, which would turn it into 0.
	x = x == here ? me->cx : std::clamp(x, 0, TileMap::pxw);
	y = y == here ? me->cy : std::clamp(y, 0, TileMap::pxh);
	if (x == me->cx && y == me->cy)
		return false;
	// In flowing water the steps on the way pass one cell higher; the last message still carries
	// the real height.
	const bool isFlowing = TileMap::tileTypeAt(x, y - 12, TileMap::T_WATERFLOW);
	const int height = isFlowing ? TileMap::tileYofPixel(y) - TileMap::size : y;
	const int step = me->cx < x ? stepLength(*me) : -stepLength(*me);
	int at = me->cx;
	// The first message repeats the present x, so a purely vertical move sends one step too. From
	// 100 to 250 with steps of 80 it sends 100 and 180, and the exact end follows after the loop.
	do {
		Service::gI().charMove(at, heightOfStep(at, height));
		at += step;
	} while (step > 0 ? at < x : at > x);
	Service::gI().charMove(x, y);
	me->cx = me->sent->x = x;
	me->cy = me->sent->y = y;
	me->currentMovePoint = nullptr; // whatever way it was on
	return true;
}

bool Travel::walkUpTo(int x, int y)
{
	constexpr int near = 22;
	const Char& me = *Char::getMyChar();
	// False also when it is near enough in both directions and stays where it is.
	return (std::abs(me.cx - x) > near || std::abs(me.cy - y) > near) && moveAtOnce(x, y);
}

bool Travel::moveToGroundNear(int x, int y)
{
	const Char& me = *Char::getMyChar();
	const auto spot = groundNear(x == here ? me.cx : x, y == here ? me.cy : y);
	return spot && moveAtOnce(spot->x, spot->y);
}

int Travel::groundBelow(int x, int y)
{
	// Starts from the top of the cell, so each result is the top of a cell as well.
	const int row = TileMap::tileYofPixel(y);
	for (int at = row; at < TileMap::pxh; at += TileMap::size)
		if (TileMap::tileTypeAt(x, at, TileMap::T_TOP))
			return at;
	for (int at = row; at > 0; at -= TileMap::size)
		if (TileMap::tileTypeAt(x, at, TileMap::T_TOP))
			return at;
	return row;
}

void Travel::goToNpc(Script& script, const Ref<Npc>& npc)
{
	constexpr int pause = 300;
	if (moveAtOnce(npc->cx, npc->cy))
		script.sleep(pause);
	const Ref<Char> me = Char::getMyChar();
	me->npcFocus = npc;
	me->clearFocus(Target::npc);
}

void Travel::chooseFromNpc(Script& script, int npcID, int menuID, int optionID)
{
	const Ref<Npc> npc = findNpc(npcID);
	if (!npc)
		return;
	goToNpc(script, npc);
	Service::gI().menu(npcID, menuID, optionID);
}

Ref<Npc> Travel::findNpc(int id)
{
	const Char& me = *Char::getMyChar();
	const auto way = [&](const Ref<Npc>& npc) { return distance(me.cx, me.cy, npc->cx, npc->cy); };
	Ref<Npc> nearest;
	for (const auto& npc : GameScr::vNpc)
		if (npc->template_ && npc->template_->npcTemplateId == id && (!nearest || way(npc) < way(nearest)))
			nearest = npc;
	return nearest;
}

int Travel::distance(int x1, int y1, int x2, int y2)
{
	const std::int64_t dx = x1 - x2, dy = y1 - y2, square = dx * dx + dy * dy;
	// Zero has to leave here, since the first guess would be 0 and the loop divides by it.
	if (square <= 0)
		return 0;
	// Newton's method for the square root, in whole numbers, until two guesses differ by at most
	// 1. For 3 and 4 apart, square is 25 and the guesses run 13, 6, 5.
	std::int64_t guess = (square + 1) / 2;
	while (true) {
		const std::int64_t better = square / (2 * guess) + guess / 2;
		if (std::abs(guess - better) <= 1)
			return static_cast<int>(better);
		guess = better;
	}
}

Ref<TaskOrder> Travel::findTask(int taskId)
{
	for (const auto& order : Char::getMyChar()->taskOrders)
		if (order->taskId == taskId)
			return order;
	return nullptr;
}

} // namespace vestarn

/*
 * Judges whether a task with control of the character still achieves anything, and when it may try
 * again. `begin` clears the traces of the last turn, then `goesOn` has to be called in each step:
 * it compares deeds and places with those before and counts the steps without news. Too many of
 * them end the turn, and `isDue` then waits for a pause or for a missing road.
 */
#include "autoplay/Turn.h"

#include <utility>

#include "autoplay/Auto.h"
#include "autoplay/Patience.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "data/WorldRecords.h"
#include "gamescreen/Screen.h"
#include "shell/Steps.h"
#include "world/Mob.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr int none = -1;

/** The map to which somebody wants to go, when no road leads there: waiting before it changes nothing. */
int closedGoal()
{
	const int goal = TileMap::destination;
	return TileMap::isTravelling || TileMap::findRoute(TileMap::mapID, goal) ? none : goal;
}

} // namespace

Turn::Deeds Turn::deeds()
{
	const Char& me = *Char::getMyChar();
	const Ref<Task>& quest = me.taskMaint;
	int orders = 0;
	// Each order adds one besides its count, so a new order with a count of 0 changes the sum too.
	for (const auto& order : me.taskOrders)
		orders += 1 + order->count;
	return {me.cEXP,
			me.ctaskId,
			quest ? quest->index : -1,
			quest ? quest->count : -1,
			orders,
			GameScr::gI().spinsLeft};
}

/** The target has lost health since the last step. */
bool Turn::hasHit()
{
	const Ref<Mob> target = Char::getMyChar()->mobFocus.get();
	// Both exchanges happen in each call, and a new target is never compared with the health of
	// the old one.
	const std::int64_t before = std::exchange(health_, target ? target->hp : 0);
	return std::exchange(target_, target) == target && health_ < before;
}

bool Turn::getsAnywhere()
{
	constexpr int cell = 4 * TileMap::size;
	const Char& me = *Char::getMyChar();
	const Deeds before = std::exchange(deeds_, deeds());
	// `hasHit` stands first because `||` may skip what follows, and it has to note target and
	// health in every step.
	if (hasHit() || before != deeds_) {
		deedsDone_++;
		places_.clear();
	}
	return places_.emplace(TileMap::mapID, TileMap::zoneID, me.cx / cell, me.cy / cell).second;
}

void Turn::begin()
{
	// `pause_` is left alone, so that it can grow from one vain turn to the next.
	TileMap::destination = none; // of whoever had it before
	places_.clear();
	deedsDone_ = stepsInVain_ = 0;
	wasInVain_ = false;
	closedGoal_ = none;
}

bool Turn::goesOn(const Auto& who, int patience)
{
	constexpr int withoutRoad = 4'000;
	stepsInVain_ = getsAnywhere() ? 0 : stepsInVain_ + 1;
	const int inVain = stepsInVain_ * stepLength;
	if (inVain < withoutRoad)
		return true;
	// After four vain seconds a goal without a road ends the turn at once; otherwise it goes on
	// until `patience` is used up.
	closedGoal_ = closedGoal();
	if (inVain < patience && closedGoal_ == none)
		return true;
	endInVain(who);
	return false;
}

void Turn::endInVain(const Auto& who)
{
	constexpr int few = 3; // the last blows of whoever had it before
	const std::string reason = who.waitsFor();
	awaited_ = reason.empty() ? Patience::awaited() : reason;
	// More than three deeds make it a turn worth having, and the pause starts from its first
	// length again.
	if (deedsDone_ > few)
		pause_ = firstPause;
	if (closedGoal_ == none)
		pause_.begin();
	wasInVain_ = true;
}

bool Turn::isDue() const
{
	return closedGoal_ == none ? pause_.isOver() : bool(TileMap::findRoute(TileMap::mapID, closedGoal_));
}

std::string Turn::inVain(const Auto& who) const
{
	if (!wasInVain_)
		return "";
	return who.toString() + (awaited_.empty() ? " sẽ thử lại" : " chờ " + awaited_);
}

} // namespace vestarn

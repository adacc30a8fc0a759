/*
 * Lends the character to one errand of the auto-play at a time. `update` watches the errand under
 * way and, once there is none, begins the first wish that is due, if task, managers and player
 * allow it; the runner then does its steps through `current`. If something is to go on afterwards,
 * `begin` also wishes for a WayBack, itself an errand in the same list.
 */
#include "autoplay/Errands.h"

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/Hands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "net/Service.h"
#include "world/TileMap.h"

namespace vestarn::Errands {

namespace {

struct UnderWay {
	Ref<Auto> errand;
	std::int64_t since = 0;
};
During<UnderWay> now{thisCharacter};

auto wishFor(const Ref<Auto>& errand) { return std::ranges::find(wishes, errand, &Wish::errand); }

/** To the place where it was made. */
class WayBack : public Auto {
public:
	// The place is taken on creation, so `begin` makes it before the errand can move the
	// character.
	WayBack() : x_(Char::getMyChar()->cx), y_(Char::getMyChar()->cy)
	{
		mapID = TileMap::mapID;
		zoneID = TileMap::zoneID;
	}

	void run(Script& script) override
	{
		if (!isInPlace())
			return goTo(script, mapID, zoneID);
		Travel::moveAtOnce(x_, y_);
		// Takes itself off the list; `watch` then finds no wish for it and lets the character go.
		follow<WayBack>(false);
	}

	std::string toString() const override { return "về chỗ cũ"; }

private:
	const int x_, y_;
};

/** As soon as the task has ended its step. */
void begin(Ref<Auto> errand) // a copy: the list grows
{
	if (Code::task || AdvancedAuto::followLeader || GameScr::isFightingByItself)
		follow<WayBack>(true);
	now = {errand, Clock::steady()};
	wishFor(errand)->turn.begin();
}

bool isWhereItBegan()
{
	return std::ranges::any_of(wishes, [](const Wish& each) {
		return each.errand.as<WayBack>() && each.errand->mapID == TileMap::mapID;
	});
}

void watch()
{
	constexpr int patience = 20'000;
	const auto wish = wishFor(now.errand);
	if (wish == wishes.end() || (Hands::isHeldBack() && isWhereItBegan())) // the fight goes on meanwhile
		return letGo();
	const bool hasCharacter = Hands::owner() == Hands::errand && !Hands::isHeldBack();
	// Death counts as a failed try. Otherwise an errand without the character isn't judged, so
	// being held back doesn't use up its patience.
	if (Auto::isDead(*Char::getMyChar()))
		wish->turn.endInVain(*now.errand);
	else if (!hasCharacter || wish->turn.goesOn(*now.errand, patience))
		return;
	letGo();
}

} // namespace

void update()
{
	if (now.errand)
		watch();
	if (now.errand)
		return;
	// The next one in the same step: the task would begin something, and be led back from there.
	const auto next = std::ranges::find_if(wishes, [](const Wish& each) { return each.turn.isDue(); });
	const bool mayBorrow = !Hands::isHeldBack() && (!Code::task || Code::task->mayRest());
	if (next == wishes.end() || Code::isOnErrand() || !Managers::mayMove() || !mayBorrow)
		return;
	if (!Auto::isDead(*Char::getMyChar()))
		begin(next->errand);
	else if (!Code::task && !next->errand.as<WayBack>() &&
			 Patience::allows("hồi sinh", text(TileMap::visits)))
		Service::gI().returnTownFromDead(); // a task sees to that itself
}

Ref<Auto> current() { return now.errand; }

std::string underWay()
{
	// Errands shorter than this don't flicker through the status.
	constexpr std::int64_t aMoment = 3'000;
	return now.errand && Clock::steady() - now.since >= aMoment ? now.errand->toString() : "";
}

std::string inVain()
{
	std::string all;
	for (const auto& [errand, turn] : wishes)
		if (const std::string one = turn.inVain(*errand); !one.empty())
			all += (all.empty() ? "" : " · ") + one;
	return all;
}

void letGo()
{
	// Restarts the runner only if an errand was under way.
	if (std::exchange(now.errand, nullptr))
		Code::beginAnew();
}

void forgetWayBack()
{
	// First, as the way back may itself be under way.
	letGo();
	follow<WayBack>(false);
}

} // namespace vestarn::Errands

/*
 * Runs the schedule of the auto-play, visits a chosen NPC at intervals, and answers questions
 * about mobs and requests. `update` is the step that drives it: the visit comes first, then the
 * schedule, either by the time of day or by turns of running and resting. Both ways share
 * `schedule`, which remembers the phase, its start and the task that was put to rest, so that
 * `rests` can recognise that task.
 */
#include "autoplay/managers/AdvancedAutoExtras.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Code.h"
#include "autoplay/Errands.h"
#include "autoplay/Lists.h"
#include "autoplay/tasks/NpcTalk.h"
#include "autoplay/travel/MapRoute.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Time.h"
#include "gamescreen/World.h"
#include "world/Mob.h"
#include "world/Npc.h"

namespace vestarn::AdvancedAutoExtras {

namespace {

constexpr std::int64_t minute = 60'000;

/** It runs, or the task of that moment rests. */
struct Schedule {
	bool isRunning = true;
	// 0 means that no turn has been timed yet; `takeTurns` then counts from its first step.
	std::int64_t since = 0; // start of the turn
	Weak<Auto> resting{};
};
During<Schedule> schedule{thisAccount};

void runAgain() { schedule = {.since = Clock::steady()}; }

void rest(const std::string& says)
{
	// The task is noted before it is let go, for `rests` compares against it later. The reference
	// is weak and doesn't keep a dropped task alive.
	schedule = {.isRunning = false, .since = Clock::steady(), .resting = Code::task};
	TileMap::endWalks();
	Code::letGo();
	Code::say(says);
}

std::int64_t visitedAt = 0;

class Visit : public Auto {
public:
	void run(Script& script) override
	{
		const Ref<Npc> npc = Travel::findNpc(npcId);
		// The time is noted only once the character has arrived and the talk is done. Until then
		// the visit stays due.
		if (npc && talk_.comesTo(script, npc) &&
			talk_.speak(script, npc, NpcWords::entry(npcMenuIndex, npcSubMenuIndex)))
			visitedAt = Clock::steady();
	}
	std::string toString() const override { return "gặp " + npcName.get(); }

private:
	NpcTalk talk_;
};

void visitNpc()
{
	const bool isDue = autoNpc && npcId >= 0 && !AdvancedAuto::rests() &&
					   Clock::steady() - visitedAt >= npcIntervalSeconds * 1'000;
	Errands::follow<Visit>(isDue && !Auto::isDead(*Char::myChar) && Travel::findNpc(npcId));
}

int minuteOfDay()
{
	// The wall clock counts milliseconds, `localtime_r` wants seconds. The result is in the
	// device's time zone, from 0 to 1439.
	const std::time_t seconds = Clock::wall() / 1000;
	std::tm local{};
	localtime_r(&seconds, &local);
	return local.tm_hour * 60 + local.tm_min;
}

/** The last minute included. It may lie behind midnight. */
bool isInWindow(int at)
{
	// From 22:00 to 06:00 is 1320 to 360, so the second test holds: 23:30 (1410) and 06:00 (360)
	// are inside, 12:00 (720) is not. With start and end equal, just that one minute is inside.
	const int start = scheduleStartMinutes, end = scheduleEndMinutes;
	return start <= end ? at >= start && at <= end : at >= start || at <= end;
}

void keepToClock()
{
	const bool shallRun = isInWindow(minuteOfDay());
	// Acts only when the phase changes; otherwise the message would come in every step.
	if (shallRun == schedule.isRunning)
		return;
	if (!shallRun)
		return rest("Lịch Auto: đã đến giờ nghỉ");
	runAgain();
	Code::say("Lịch Auto: bắt đầu khung giờ chạy");
}

void takeTurns()
{
	const std::int64_t now = Clock::steady();
	if (schedule.since == 0)
		schedule.since = now;
	const int minutes = schedule.isRunning ? scheduleOnMinutes() : scheduleOffMinutes();
	// With the first profile a run lasts 30 * 60,000 = 1,800,000 ms and the rest after it 300,000.
	if (now - schedule.since < minutes * minute)
		return;
	if (schedule.isRunning)
		return rest(text("Lịch auto: nghỉ ", scheduleOffMinutes(), " phút"));
	runAgain();
	Code::say(text("Lịch auto: chạy ", scheduleOnMinutes(), " phút"));
}

// `scheduleProfile` is an index into this table, so reordering the rows changes what a stored
// choice means.
constexpr struct {
	int on, off; // minutes
} profiles[] = {{30, 5}, {60, 10}, {120, 15}};

} // namespace

void update()
{
	if (!Char::myChar)
		return;
	visitNpc();
	// While the schedule is off, its start moves along with each step, so no old turn is left over
	// when it is switched on.
	if (!scheduleEnabled)
		runAgain();
	else if (scheduleClockMode)
		keepToClock();
	else
		takeTurns();
}

bool scheduleAllowsAuto() { return !scheduleEnabled || schedule.isRunning; }
// True only for the very task that was put to rest: one begun during the rest is another object
// and doesn't match.
bool rests(const Ref<Auto>& task) { return !scheduleAllowsAuto() && task && schedule.resting == task; }

void setScheduleEnabled(bool enabled)
{
	scheduleEnabled = enabled;
	runAgain();
}

void nextScheduleProfile()
{
	// Goes from the last profile back to the first; the turn starts over so that time already
	// spent isn't measured against the new lengths.
	scheduleProfile = (scheduleProfile + 1) % static_cast<int>(std::size(profiles));
	runAgain();
}

int scheduleOnMinutes() { return profiles[scheduleProfile].on; }
int scheduleOffMinutes() { return profiles[scheduleProfile].off; }
std::string scheduleName() { return text(scheduleOnMinutes(), "p chạy / ", scheduleOffMinutes(), "p nghỉ"); }

void setClock(int hhmm, bool start)
{
	// The digits are read as on a clock: 2230 becomes 22 * 60 + 30 = 1350. Hours and minutes are
	// limited separately, so 2575 becomes 23:59.
	const int minutes = std::clamp(hhmm / 100, 0, 23) * 60 + std::clamp(hhmm % 100, 0, 59);
	(start ? scheduleStartMinutes : scheduleEndMinutes) = minutes;
	schedule.since = Clock::steady();
}

std::string formatMinutes(int value)
{
	const int minutes = std::clamp(value, 0, 24 * 60 - 1);
	// Gives a leading zero: 75 minutes become 01:15. The limits above keep both parts below 100.
	const auto twoDigits = [](int number) { return text(number / 10, number % 10); };
	return text(twoDigits(minutes / 60), ":", twoDigits(minutes % 60));
}

Ref<Mob> findPriorityMob(int templateId, int mobId)
{
	const Ref<Char> player = AdvancedAuto::findChar(priorityName);
	if (!player)
		return nullptr;
	const auto isWanted = [&](const Mob& mob) {
		// An id of -1 admits any mob. Elites and leaders also need the player's consent, and
		// beasts are left out altogether.
		return mob.hp > 0 && mob.status >= Mob::MA_STANDWAIT && mob.levelBoss != Mob::beast &&
			   (templateId == -1 || mob.templateId == templateId) && (mobId == -1 || mob.mobId == mobId) &&
			   (mob.levelBoss != Mob::elite || AdvancedAuto::attackElite) &&
			   (mob.levelBoss != Mob::leader || AdvancedAuto::attackLeader);
	};
	const auto distance = [&](const Mob& mob) {
		// Height counts double: a mob 100 to the side is nearer than one 60 above, which counts as
		// 120. Of two equally near, the first in the list stays.
		return std::abs(mob.xFirst - player->cx) + 2 * std::abs(mob.yFirst - player->cy);
	};
	Ref<Mob> nearest;
	for (const Ref<Mob>& mob : GameScr::vMob)
		if (mob && isWanted(*mob) && (!nearest || distance(*mob) < distance(*nearest)))
			nearest = mob;
	return nearest;
}

bool shouldBlockRequest(const std::string& playerName)
{
	return blockRequests || containsName(blockedRequestNames.get(), playerName);
}

} // namespace vestarn::AdvancedAutoExtras

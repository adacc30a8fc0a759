/*
 * Drives one task at a time on a runner script, cycle by cycle, and lets a second script, the
 * player's errand, take the character meanwhile. Each step, `update` clears up after ways that
 * have ended, lets Hands settle the owner, and may swap the running task with the one that rests.
 * Starting, dropping or swapping a task and starting an errand all end in `beginAnew`, which
 * restarts the runner so that it doesn't go on with an old wait. `resume` and `suspend` enclose
 * the time in the world; they also load and store the habits of the character, which `habitsOf`
 * names.
 */
#include "autoplay/Code.h"

#include <algorithm>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Auto.h"
#include "autoplay/Errands.h"
#include "autoplay/Hands.h"
#include "autoplay/ManualAuto.h"
#include "autoplay/Patience.h"
#include "autoplay/PrivateDailyAuto.h"
#include "autoplay/Turn.h"
#include "autoplay/managers/AdvancedAutoExtras.h"
#include "autoplay/managers/Managers.h"
#include "autoplay/managers/MultiClientAutomation.h"
#include "autoplay/tasks/AutoTask.h"
#include "autoplay/tasks/Buff.h"
#include "autoplay/tasks/TanSat.h"
#include "autoplay/travel/MapRoute.h"
#include "chars/Char.h"
#include "chars/OwnChar.h"
#include "core/Clock.h"
#include "core/Guard.h"
#include "core/Time.h"
#include "data/RMS.h"
#include "front/ChatPopup.h"
#include "front/Dialog.h"
#include "gamescreen/Combat.h"
#include "gamescreen/Info.h"
#include "gamescreen/Screen.h"
#include "handler/MapEntry.h"
#include "net/Session.h"
#include "panels/Panel.h"
#include "shell/Canvas.h"
#include "shell/InFront.h"
#include "shell/ServerLine.h"
#include "shell/Steps.h"
#include "world/TileMap.h"

namespace vestarn::Code {

namespace {

// Weak, so a script that is gone simply counts as not running.
Weak<Script> runner, errand;
During<std::string> lastEnd{thisCharacter}; // for whoever was away

bool runs(const Weak<Script>& script) { return script && script->isRunning(); }

void end(Weak<Script>& script)
{
	if (const Ref<Script> running = script.get())
		running->stop();
}

Ref<Auto> whoseTurn()
{
	// Null makes the runner idle for a cycle. While the player's errand runs, that script does its
	// own steps, so the auto-play's errands are withheld.
	const Hands::Owner owner = Hands::owner();
	return owner == Hands::task                      ? Code::task
		   : owner == Hands::errand && !runs(errand) ? Errands::current()
													 : nullptr;
}

/** A cycle is counted from when it was due. */
void run(Script& script)
{
	std::int64_t due = Clock::steady();
	while (true) {
		if (const Ref<Auto> one = whoseTurn())
			guard("auto-play", [&] { one->run(script); });
		// With a tick of 100, a cycle due at 1000 that ends at 1040 is followed by one at 1100,
		// after a sleep of 60. If it ends at 1250, the next is due at 1250: missed cycles are
		// dropped, not caught up.
		due = std::max(due + AdvancedAuto::autoTickMs, Clock::steady());
		script.sleep(due - Clock::steady());
	}
}

void startRunner()
{
	if (!runs(runner))
		runner = Script::start("runner", run);
}

// --- what the own character uses and picks up by itself, kept for each character ---

int habitsOf = 0;

// The references let one loop read and write the live values. The names are part of the record
// names, so a renamed entry no longer finds what was stored.
constexpr struct {
	const char* name;
	bool& value;
} switches[] = {{"-isAHP", OwnChar::isAHP},
				{"-isAMP", OwnChar::isAMP},
				{"-isAFood", OwnChar::isAFood},
				{"-isABuff", OwnChar::isABuff},
				{"-isAPickYen", OwnChar::isAPickYen},
				{"-isAPickYHM", OwnChar::isAPickYHM},
				{"-isAPickYHMS", OwnChar::isAPickYHMS},
				{"-isANoPick", OwnChar::isANoPick}};

constexpr struct {
	const char* name;
	int& value;
	int usual;
} limits[] = {{"-aHpValue", OwnChar::aHpValue, 20},
			  {"-aMpValue", OwnChar::aMpValue, 20},
			  {"-aFoodValue", OwnChar::aFoodValue, 70}};

// Character 12 and "-isAHP" give "-12-isAHP".
std::string recordOf(int character, const char* name) { return text("-", character, name); }

using Habits = std::vector<int>;

// Switches first, then limits: `writeHabits` walks the list in the same order, and the two must
// agree.
Habits habits()
{
	Habits all;
	for (const auto& [name, value] : switches)
		all.push_back(value);
	for (const auto& [name, value, usual] : limits)
		all.push_back(value);
	return all;
}

// The values as last read or written; empty until the first `readHabits`.
Habits keptHabits;

void writeHabits(int character)
{
	// 0 means that no character has been read yet. `keptHabits` is empty then, and the iterator
	// below would run past its end.
	if (character == 0)
		return;
	auto kept = keptHabits.begin(); // what has not changed may have been unreadable
	// `exchange` notes the present value and returns the former one, so each change is saved once.
	for (const auto& [name, value] : switches)
		if (std::exchange(*kept++, value) != value)
			RMS::saveRMSBool(recordOf(character, name), value);
	for (const auto& [name, value, usual] : limits)
		if (std::exchange(*kept++, value) != value)
			RMS::saveRMSInt(recordOf(character, name), value);
}

void readHabits(int character)
{
	// A stored -1 can't be told from a missing record; both give the usual value.
	constexpr int missing = -1;
	for (const auto& [name, value] : switches)
		value = RMS::loadRMSBool(recordOf(character, name));
	for (const auto& [name, value, usual] : limits) {
		const int stored = RMS::loadRMSInt(recordOf(character, name));
		value = stored == missing ? usual : stored;
	}
	// Usual values that stood in for missing records count as kept, so they are written only after
	// a change.
	keptHabits = habits();
}

// --- ways that the player has chosen ---

void endWay()
{
	// Lowered first, so that `followWays` doesn't come back here each step if closing the box
	// fails.
	isOnWay = false;
	Dialogs::endWait();
}

/** What the main thread does for those who are on their way. */
void followWays()
{
	if (Auto::isDead(*Char::myChar))
		end(errand);
	if (isOnWay && !runs(errand))
		guard("end of the way", endWay);
	if (!TileMap::isTravelling && TileMap::isHidden)
		guard("map on the way", showMap);
	// -1 stands for no destination.
	if (!TileMap::isTravelling && TileMap::destination == TileMap::mapID)
		TileMap::destination = -1;
	if (Auto::isDead(*Char::myChar))
		TileMap::mapEntered.pulse(); // no map comes for one who lies dead
}

bool isInWorld() { return Session_ME::isLoggedIn && Char::myChar && GameScr::instance; }

void startWay(const std::string& name, Script::Body body)
{
	if (!isInWorld())
		return;
	if (InFront::isOpen(InFront::screen))
		GameScr::gI().switchToMe(); // now, for what opens on the way stays
	// The box and the flag stay until `followWays` finds the errand no longer running, whether it
	// arrived, gave up or was ended.
	GameCanvas::startWaitDlgWithoutCancel();
	isOnWay = true;
	startErrand(name, std::move(body));
}

/** One gets out of there by its only gate. */
void leaveSanctuary(Script& script, int target)
{
	constexpr int patience = 10'000;
	script.onMain([] { GameScr::gI().switchToMe(); });
	if (TileMap::exits.isEmpty())
		return say("Không tìm thấy cổng rời Thánh Địa Chakra.");
	const int sanctuary = TileMap::mapID;
	TileMap::leaveThrough(script, 0);
	// The map may have changed already, and then there is nothing to wait for. Below, the map
	// number decides and not the end of the wait, because `followWays` pulses this gate for a dead
	// character too.
	if (TileMap::mapID == sanctuary)
		script.wait(TileMap::mapEntered, patience);
	script.sleep(restAfterMap);
	if (TileMap::mapID == sanctuary)
		say("Chưa thể rời Thánh Địa Chakra. Hãy thử lại.");
	else
		TileMap::goToMap(script, target);
}

// --- daily work and quests ---

struct DailyWork {
	// `turn` belongs to the daily work, `ofQuests` to the quests.
	Turn turn, ofQuests;
};
During<DailyWork> dailyWork{thisCharacter};

/** The one that gets nowhere rests for the other. Daily work comes first again after a pause. */
void takeTurns()
{
	constexpr int patience = 60'000;
	if (!task || !resting || !task->mayRest() || Hands::owner() != Hands::task || Hands::isHeldBack())
		return;
	const bool isDaily = task->isDailyWork();
	Turn& turn = isDaily ? dailyWork.turn : dailyWork.ofQuests;
	// Either side keeps the character while its own turn goes on. Quests also give way once the
	// daily work is due again, even if they are getting somewhere.
	if (turn.goesOn(*task, patience) && (isDaily || !dailyWork.turn.isDue()))
		return;
	// The type is named because both are `During` objects and the references inside them are to be
	// swapped. `isDaily` still describes the task that now rests, so it is the other side's turn
	// that begins.
	std::swap<Ref<Auto>>(task, resting);
	(isDaily ? dailyWork.ofQuests : dailyWork.turn).begin();
	beginAnew();
}

/** In whichever order: they get on with each other. */
bool areDailyWorkAndQuests(const Ref<Auto>& one, const Ref<Auto>& other)
{
	return (one->isDailyWork() && other.as<AutoTask>()) || (other->isDailyWork() && one.as<AutoTask>());
}

void endWorkOfLastCharacter()
{
	// `dropTask` doesn't touch this flag.
	GameScr::isFightingByItself = false;
	dropTask();
}

} // namespace

void resume()
{
	startRunner();
	// Before `habitsOf` changes: the live values still belong to the last character.
	writeHabits(habitsOf);
	const int character = Char::getMyChar()->charID, last = std::exchange(habitsOf, character);
	// The same character is back after a login: its task and habits stand as they were.
	if (last == character)
		return;
	if (last != 0)
		endWorkOfLastCharacter();
	readHabits(character);
}

void suspend()
{
	end(errand);
	end(runner);
	// After the runner has ended, for `letGo` calls `beginAnew`, which would restart a runner that
	// still runs.
	Errands::letGo();
	TileMap::endWalks();
	TileMap::destination = -1;
	changedZoneAt = 0;
	// `habitsOf` stays set, so that `resume` can tell the same character from another.
	writeHabits(habitsOf);
	if (habitsOf != 0)
		Buff::forgetPlace();
	Settings::writeChanged();
}

void update()
{
	if (isInWorld()) {
		followWays();
		// Comes before `takeTurns` and the upkeep, since both ask who owns the character.
		Hands::update();
		takeTurns();
		if (Hands::owner() == Hands::task)
			guard("upkeep", [] { task->careForItself(); });
	} else {
		// Otherwise the first step in the world would close a box that belongs to something else.
		isOnWay = false;
	}
	Managers::update();
	// About once a second: if a step took 40 ms, on every 25th.
	if (GameCanvas::gameTick % (1000 / stepLength) == 0) { // a client may end without a word
		Settings::writeChanged();
		writeHabits(habitsOf);
	}
}

void start(const Ref<Auto>& next)
{
	if (!next->isDailyRoute())
		PrivateDailyAuto::otherAutoStarted();
	Ref<Auto> beside;
	// Of the last two, the one that gets on with the new task is kept beside it; the other is told
	// that it was replaced.
	for (const Ref<Auto>& last : {Ref<Auto>(task), Ref<Auto>(resting)})
		if (last && areDailyWorkAndQuests(last, next))
			beside = last;
		else if (last)
			last->onReplaced();
	// Null when daily work starts with nobody beside it; `isFirst` doesn't look at it then. With
	// both present, quests that may rest do so, whichever of the two is new. Quests that may not
	// rest run first, and the daily work rests.
	const Ref<Auto>& quests = next->isDailyWork() ? beside : next;
	// Daily work comes first, unless somebody would be left behind.
	const bool isFirst = !beside || next->isDailyWork() == quests->mayRest();
	resting = isFirst ? beside : next;
	dailyWork = {};
	AdvancedAuto::followLeader = false;
	Combat::resetAuto(); // whoever fights on after a double press stops as well
	end(errand);
	// Else the new task would be led back to where the last one was interrupted.
	Errands::forgetWayBack();
	task = isFirst ? next : beside;
	lastEnd = "";
	beginAnew();
}

void stopAll()
{
	// Only the group setting is extra here; `freeCharacter` leaves it on.
	AdvancedAuto::autoGroup = false;
	freeCharacter();
}

void freeCharacter()
{
	PrivateDailyAuto::otherAutoStarted(); // else the next answer of the server would start it again
	Managers::letGo();
	dropTask();
	lastEnd = "";
}

void dropTask()
{
	end(errand);
	Errands::forgetWayBack();
	// Unlike `start`, this doesn't call `onReplaced`.
	task = resting = nullptr;
	beginAnew();
}

void finishTask()
{
	// A copy, for `dropTask` empties `resting`.
	const Ref<Auto> next = resting;
	dropTask();
	if (next)
		start(next);
}

void massacre(int templateId, int mobId)
{
	tanSat = make<TanSat>(templateId, mobId);
	start(tanSat);
}

void followQuests(const std::string& phai, int untilQuest)
{
	if (!AdvancedAuto::isValidClassCode(phai))
		return say("Chưa chọn phái. Mở Menu Auto → Nhiệm vụ để chọn Kiếm, Tiêu, Kunai, Cung, Đao hoặc Quạt.");
	// Taken before `start` replaces it. Quests that are resting are not looked at.
	const Ref<AutoTask> last = task.as<AutoTask>();
	autoTask = make<AutoTask>(phai, untilQuest);
	if (last)
		autoTask->leadsOn(*last);
	start(autoTask);
}

void supportParty(bool isHsx, bool isBuff)
{
	buff = make<Buff>(isHsx, isBuff);
	start(buff);
}

void startErrand(const std::string& name, Script::Body body)
{
	end(errand);
	errand = Script::start(name, std::move(body));
	Errands::forgetWayBack();
	// The runner drops the step it was in, which could otherwise move the character against the
	// errand.
	beginAnew();
}

void goToMap(int mapID)
{
	constexpr int sanctuary = 178;
	if (mapID < 0)
		return say("Hãy chọn một địa điểm trên bản đồ.");
	startWay("travel", [mapID](Script& script) {
		if (TileMap::mapID == sanctuary && mapID != sanctuary)
			leaveSanctuary(script, mapID);
		else
			TileMap::goToMap(script, mapID);
	});
}

void leaveThrough(int exit)
{
	startWay("to the next map", [exit](Script& script) { TileMap::leaveWithRests(script, exit); });
}

void say(const std::string& text)
{
	constexpr int steps = 300;
	ChatPopup::addChatPopupMultiLine("[Marro Tarn] " + text, steps, Char::getMyChar());
	if (!InFront::isFree(InFront::speech)) // over the character
		InfoMe::addInfo(text);
}

void sayEnd(const std::string& text)
{
	say(text);
	// `nameOfTask` shows it once `whoActs` has nothing to tell; `start`, `freeCharacter` and
	// `letGo` clear it.
	lastEnd = text;
}

namespace {

/** Or where it goes, unless the task says so itself. */
std::string whyItWaits(const std::string& who)
{
	const auto& names = TileMap::mapNames;
	// The first reason that fits wins, so the order is one of rank.
	if (Hands::isHeldBack())
		return "chờ bạn";
	// For "Auto về chỗ cũ" the errand "về chỗ cũ" is passed over, or the status would name it
	// twice.
	if (const std::string errand = Errands::underWay(); !errand.empty() && !who.ends_with(errand))
		return "chờ " + errand;
	if (TileMap::isTravelling && names && names.has(TileMap::destination)) {
		const std::string& goal = names[TileMap::destination];
		return who.find(goal) == std::string::npos ? "tới " + goal : "";
	}
	const std::string what = Code::task ? Code::task->waitsFor() : AdvancedAuto::whomItAwaits(),
					  awaited = what.empty() ? Patience::awaited() : what;
	return awaited.empty() ? "" : "chờ " + awaited;
}

/** Without a task, or with one that has nothing left to do, a manager may act. */
std::string whoActs()
{
	// An empty name counts like no task, and the search goes on below.
	if (const std::string task = Code::task ? Code::task->toString() : ""; !task.empty())
		return task + (Code::task->isDailyWork() && Code::resting ? ", rồi nhiệm vụ chính" : "");
	if (AdvancedAuto::followLeader)
		return "Theo trưởng nhóm";
	const std::string errand = Errands::underWay();
	if (!errand.empty())
		return "Auto " + errand;
	// A bare "Auto" shows that something waits or has failed although nobody can be named.
	return Patience::awaited().empty() && Errands::inVain().empty() ? "" : "Auto";
}

std::string whatCameToNothing()
{
	return Code::resting && Code::resting->isDailyWork() ? dailyWork.turn.inVain(*Code::resting) : "";
}

} // namespace

std::string nameOfTask()
{
	// A task is asked whether it rests; without one the schedule alone decides.
	if (Code::task ? AdvancedAutoExtras::rests(Code::task) : !AdvancedAutoExtras::scheduleAllowsAuto())
		return "Auto nghỉ theo lịch";
	std::string status = whoActs();
	if (status.empty())
		return lastEnd;
	for (const std::string& more :
		 {whyItWaits(status), whatCameToNothing(), Errands::inVain(),
		  Code::task ? Code::task->mayNotDrink() : "", MultiClientAutomation::reconnectAdvice()})
		if (!more.empty())
			status += " · " + more;
	return status;
}

void letGo()
{
	lastEnd = "";
	Errands::letGo();
	if (task && !runs(errand))
		beginAnew();
}

void beginAnew()
{
	// After `suspend` nothing runs, and this must not start a runner outside the world.
	if (!runs(runner))
		return;
	// Relies on a stopped script no longer counting as running, or `startRunner` would do nothing.
	end(runner);
	startRunner();
}

void ordersHaveChanged()
{
	// Errands keep their way, for they don't follow these orders.
	if (TileMap::isTravelling && !isOnErrand())
		beginAnew();
}

bool isOnErrand() { return runs(errand) || Errands::current(); }

} // namespace vestarn::Code

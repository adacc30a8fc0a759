/*
 * Runs the quests of the character one short pass at a time and offers the steps that quest routes
 * are made of: reaching a map, talking to an NPC, answering questions and waiting for the server.
 * Each pass compares the quest and step with those last seen, clears what belonged to the former
 * step, and then checks the end, death and equipment before following the quest. Helpers that
 * return false have not finished, and the same step is tried again on a later pass. Problems are
 * told once per step but keep counting as a reason to wait while they recur.
 */
#include "autoplay/tasks/AutoTask.h"

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/managers/PanelWork.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/WorldRecords.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr int sameZone = -2;

/** The class that the character has counts; one without takes the player's choice. */
std::string schoolFor(const std::string& chosen)
{
	const std::string own = AdvancedAuto::currentClassCode();
	// A choice that is not valid gives an empty school instead of an error.
	return !own.empty() ? own : AdvancedAuto::isValidClassCode(chosen) ? lowerCase(chosen) : "";
}

} // namespace

AutoTask::AutoTask(std::string phai, int untilQuest) : school_(schoolFor(phai)), untilQuest_(untilQuest) {}

std::string AutoTask::toString() const
{
	const std::string end = untilQuest_ == -1 ? "" : text(" tới NV ", untilQuest_);
	return "Auto nhiệm vụ: phái " + AdvancedAuto::nameOfSchool(school_) + end;
}

std::string AutoTask::waitsFor() const
{
	constexpr std::int64_t longestStep = 5'000;
	const std::string what = Auto::waitsFor();
	// tellProblem renews the time on every call, so a lasting problem keeps its text and a solved
	// one fades five seconds after it was last told. A reason from the base class goes first.
	const bool hasProblem = Clock::steady() - problem_.at < longestStep;
	return what.empty() && hasProblem ? problem_.awaited : what;
}

int AutoTask::taskId() { return Char::getMyChar()->ctaskId; }

int AutoTask::stepOfQuest()
{
	const Ref<Task>& quest = Char::getMyChar()->taskMaint;
	// -1 means that no quest is held.
	return quest ? quest->index : -1;
}

int AutoTask::mapId() { return QuestTargets::getTaskMapId(); }
// The cast restores the sign of a byte: 255 becomes -1, which talkTo rejects as no NPC.
int AutoTask::npcId() { return static_cast<std::int8_t>(QuestTargets::getTaskNpcId()); }

// Takes over the progress of the task before it. With the same observed step, the next observe()
// finds no change and so does not clear the escort time.
void AutoTask::leadsOn(const AutoTask& last)
{
	observed_ = last.observed_;
	escortStartedAt_ = last.escortStartedAt_;
	lastEscortMoveAt_ = last.lastEscortMoveAt_;
}

void AutoTask::run(Script& script)
{
	constexpr int recovery = 500;
	observe();
	// Ends on reaching the quest, not after doing it: with 20, the pass that finds quest 20 stops.
	// A negative limit never ends the task here.
	if (untilQuest_ >= 0 && taskId() >= untilQuest_)
		return end(text("Đã hoàn thành Auto nhiệm vụ 1 → ", untilQuest_));
	const Ref<Char> me = Char::getMyChar();
	if (isDead(*me)) {
		returnToLife(script, true, !isIdle_);
		// The pass stops after a revival, so the quest goes on from fresh data next time.
		return script.sleep(recovery);
	}
	const auto waits = [this] { return mayRest() && !waitsFor().empty(); };
	// Once idle, the task stays so until the step changes or mayRest() says no. The value is
	// settled before followQuest, which may itself tell a new problem; that is why waits() is
	// asked again below.
	isIdle_ = mayRest() && (isIdle_ || waits()); // unless this step fights
	wearAgain(script);
	followQuest(script);
	if (waits())
		strikeBack(script);
}

/** Another step: what belonged to the last one is over. */
void AutoTask::observe()
{
	constexpr std::pair ofCards{40, 3};
	constexpr int ofEscort = 17;
	const std::pair now{taskId(), stepOfQuest()};
	// Stores the new step and gives back the old one, which the checks below need to know what was
	// left.
	const std::pair before = std::exchange(observed_, now);
	if (now == before)
		return;
	isIdle_ = false;
	talk_.forget();
	// Lets the new step tell a problem that the last one has told already.
	told_.clear();
	if (before == ofCards && PanelWork::areCardsOpen())
		Panels::closeOwn(); // the player has not asked for them
	// Only the quest number is compared, so moving from one step of quest 17 to the next also
	// starts the time anew.
	if (before.first == ofEscort)
		escortStartedAt_ = 0;
}

void AutoTask::end(const std::string& why)
{
	// A task that has been replaced must not end the one that took its place.
	if (!isCurrent())
		return;
	// With another task set aside, finishTask is used in place of endTask, and the reason is then
	// told separately.
	if (!Code::resting)
		return AdvancedAuto::endTask(why);
	Code::finishTask();
	Code::sayEnd(why);
}

void AutoTask::tellProblem(const std::string& message, const std::string& awaited)
{
	problem_ = {awaited, Clock::steady()};
	// insert() reports whether the message is new, so a repeated one renews the waiting time above
	// without filling the chat.
	if (told_.insert(message).second)
		Code::say(message);
}

bool AutoTask::reach(Script& script, int map)
{
	// Only a character already on the map gets true. After a journey the result is still false,
	// and the next pass confirms the arrival.
	if (map == TileMap::mapID)
		return true;
	if (map < 0)
		tellProblem("Nhiệm vụ chưa có map tự động hợp lệ cho bước hiện tại.", playersWork);
	else
		goTo(script, map, sameZone);
	return false;
}

bool AutoTask::talkTo(Script& script, int npcId, const NpcWords& words)
{
	if (npcId < 0) {
		tellProblem("Route nhiệm vụ không có NPC hợp lệ cho bước hiện tại.", playersWork);
		return false;
	}
	// Only the quest's own NPC has a known map to travel to; others are looked for where the
	// character stands. The qualified call is needed because the parameter hides the method.
	if (mapId() >= 0 && npcId == AutoTask::npcId() && mapId() != TileMap::mapID) {
		talk_.forget();
		goTo(script, mapId(), sameZone);
		return false;
	}
	const Ref<Npc> npc = Travel::findNpc(npcId);
	if (!npc) {
		// The talk is forgotten, so that it starts from the beginning once the NPC is found.
		talk_.forget();
		tellProblem(text("Không tìm thấy NPC ", npcId, " trên map ", TileMap::mapID,
						 ". Auto đang chờ thay vì mở nhầm menu."),
					text("NPC ", npcId));
		return false;
	}
	const bool isSaid = talk_.say(script, npc, words);
	if (!isSaid && talk_.isStuck())
		tellProblem(text("Auto đang đồng bộ lại vị trí với NPC ", npcId,
						 ". Nếu vẫn đứng xa, hãy đóng hộp thoại đang mở để Auto tiếp tục."),
					"lại gần NPC");
	return isSaid;
}

bool AutoTask::talkInMenuBelow(Script& script, int npcId, int parentMenu, int childMenu)
{
	if (!talkTo(script, npcId, NpcWords::entry(parentMenu)))
		return false;
	// Entries count from zero, so the menu must hold childMenu + 1 of them: child 2 needs three.
	// The result is not used, so the choice is sent even if the wait runs out.
	NpcTalk::awaitMenu(script, childMenu + 1, NpcTalk::patience);
	NpcTalk::hideMenu();
	Service::gI().menu(npcId, childMenu, 0);
	return true;
}

/** One answer after the other, as long as the same step asks. */
void AutoTask::answerQuestions(Script& script, std::initializer_list<int> answers)
{
	constexpr int pause = 650, patience = 800, noOption = -1;
	const int npc = npcId();
	// Noted before the first answer, so that an answer meant for this step is not sent to the next
	// one.
	const std::pair step{taskId(), stepOfQuest()};
	if (!talkTo(script, npc, NpcWords::quest()))
		return;
	for (const int answer : answers) {
		script.sleep(pause);
		// A missing quest is tested on its own, because two missing quests would compare as equal.
		if (stepOfQuest() < 0 || step != std::pair{taskId(), stepOfQuest()})
			break;
		NpcTalk::hideMenu();
		Service::gI().getTask(npc, answer, noOption);
	}
	// Three answers take 1950 ms of pauses, and then up to 800 ms for the quest to change.
	script.wait(Task::changed, patience);
}

void AutoTask::awaitQuest(Script& script, int milliseconds)
{
	constexpr int settling = 200;
	script.wait(Task::changed, milliseconds);
	// Sleeps whether or not the change came, so the call can last 200 ms longer than asked.
	script.sleep(settling);
}

} // namespace vestarn

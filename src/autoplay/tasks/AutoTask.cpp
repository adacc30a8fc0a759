#include "autoplay/tasks/AutoTask.h"

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/managers/PanelWork.h"
#include "chars/Char.h"
#include "core/Text.h"
#include "data/WorldRecords.h"
#include "net/Service.h"
#include "panels/Panel.h"
#include "panels/PanelState.h"
#include "shell/mSystem.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

constexpr int sameZone = -2;

/** The class that the character has counts; one without takes the player's choice. */
std::string schoolFor(const std::string& chosen)
{
	const std::string own = AdvancedAuto::CurrentClassCode();
	return !own.empty() ? own : AdvancedAuto::IsValidClassCode(chosen) ? lowerCase(chosen) : "";
}

} // namespace

AutoTask::AutoTask(std::string phai, int LorETask) : Phai(schoolFor(phai)), LessOrEqualsTask(LorETask) {}

std::string AutoTask::ToString() const
{
	const std::string end = LessOrEqualsTask == -1 ? "" : text(" tới NV ", LessOrEqualsTask);
	return "Auto nhiệm vụ: phái " + AdvancedAuto::nameOfSchool(Phai) + end;
}

int AutoTask::taskId() { return Char::getMyChar()->ctaskId; }

int AutoTask::index()
{
	const Ref<Task>& quest = Char::getMyChar()->taskMaint;
	return quest ? quest->index : -1;
}

int AutoTask::mapId() { return GameScr::getTaskMapId(); }
int AutoTask::Npcid() { return static_cast<std::int8_t>(GameScr::getTaskNpcId()); }

void AutoTask::Run(Script& script)
{
	constexpr int recovery = 500;
	observe();
	if (LessOrEqualsTask >= 0 && taskId() >= LessOrEqualsTask) {
		Code::Paint(text("Đã hoàn thành Auto nhiệm vụ 1 → ", LessOrEqualsTask));
		if (isCurrent())
			Code::Abort();
		return;
	}
	const Ref<Char> me = Char::getMyChar();
	if (isDie(*me)) {
		Hoisinh(script, true);
		return script.sleep(recovery);
	}
	Default();
	Start(script);
}

/** Another step: what belonged to the last one is over. */
void AutoTask::observe()
{
	constexpr std::pair ofCards{40, 3};
	constexpr int ofEscort = 17;
	const std::pair now{taskId(), index()};
	const std::pair before = std::exchange(observed_, now);
	if (now == before)
		return;
	talk_.forget();
	if (before == ofCards && PanelWork::areCardsOpen())
		Panels::closeAll(); // the player has not asked for them
	if (before.first == ofEscort)
		escortStartedAt = 0;
}

void AutoTask::NotifyRouteProblem(const std::string& message)
{
	constexpr std::int64_t pause = 10'000;
	const std::int64_t now = mSystem::currentTimeMillis();
	if (now - lastRouteNoticeAt < pause)
		return;
	lastRouteNoticeAt = now;
	Code::Paint(message);
}

bool AutoTask::isAt(Script& script, int map)
{
	if (map == TileMap::mapID)
		return true;
	if (map < 0)
		NotifyRouteProblem("Nhiệm vụ chưa có map tự động hợp lệ cho bước hiện tại.");
	else
		Go(script, map, sameZone);
	return false;
}

bool AutoTask::Pick(Script& script, int npcId, const NpcWords& words)
{
	if (npcId < 0) {
		NotifyRouteProblem("Route nhiệm vụ không có NPC hợp lệ cho bước hiện tại.");
		return false;
	}
	if (mapId() >= 0 && npcId == Npcid() && mapId() != TileMap::mapID) {
		talk_.forget();
		Go(script, mapId(), sameZone);
		return false;
	}
	const Ref<Npc> npc = Char::FindNpc(npcId);
	if (!npc) {
		talk_.forget();
		NotifyRouteProblem(text("Không tìm thấy NPC ", npcId, " trên map ", TileMap::mapID,
								". Auto đang chờ thay vì mở nhầm menu."));
		return false;
	}
	const bool isSaid = talk_.say(script, npc, words);
	if (!isSaid && talk_.isStuck())
		NotifyRouteProblem(text("Auto đang đồng bộ lại vị trí với NPC ", npcId,
								". Nếu vẫn đứng xa, hãy đóng hộp thoại đang mở để Auto tiếp tục."));
	return isSaid;
}

void AutoTask::PickNestedMenu(Script& script, int npcId, int parentMenu, int childMenu)
{
	if (!Pick(script, npcId, NpcWords::entry(parentMenu)))
		return;
	NpcTalk::WaitForNpcMenuItems(script, childMenu + 1, NpcTalk::patience);
	NpcTalk::HideAutoNpcMenu();
	Service::gI().menu(npcId, childMenu, 0);
}

/** One answer after the other, as long as the same step asks. */
void AutoTask::RunQuestionSeries(Script& script, std::initializer_list<int> answers)
{
	constexpr int pause = 650, patience = 800, noOption = -1;
	const int npc = Npcid();
	const std::pair step{taskId(), index()};
	if (!Pick(script, npc, NpcWords::quest()))
		return;
	for (const int answer : answers) {
		script.sleep(pause);
		if (index() < 0 || step != std::pair{taskId(), index()})
			break;
		NpcTalk::HideAutoNpcMenu();
		Service::gI().getTask(npc, answer, noOption);
	}
	script.wait(Task::changed, patience);
}

void AutoTask::Lock(Script& script, int milliseconds)
{
	constexpr int settling = 200;
	script.wait(Task::changed, milliseconds);
	script.sleep(settling);
}

} // namespace vestarn

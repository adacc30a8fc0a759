#include "autoplay/menus/AutoMenu.h"
#include "autoplay/tasks/AutoTask.h"
#include "chars/Char.h"
#include "data/WorldRecords.h"
#include "panels/PanelState.h"
#include "shell/Canvas.h"

/** Quests by themselves, up to a level, and the ways to their places. */
namespace vestarn::MenuAutoV2 {

using AdvancedAuto::CurrentClassCode;

namespace {

constexpr int toTheEnd = -1; // no level ends it

constexpr const char* schools[] = {"kiem", "tieu", "kunai", "cung", "dao", "quat"};

void ShowClassSelection(int level);

/** Asks for the school first where the character has none yet. */
void StartStory(const std::string& classCode, int level)
{
	if (!AdvancedAuto::IsValidClassCode(classCode))
		return ShowClassSelection(level);
	const std::string name = AdvancedAuto::nameOfSchool(classCode);
	Code::AT(classCode, level);
	if (level == toTheEnd)
		Code::Paint("Auto nhiệm vụ chính - phái " + name);
	else
		Code::Paint(text("Auto phái ", name, " - tới mốc NV ", level));
}

void ShowClassSelection(int level)
{
	Entries entries;
	for (const std::string school : schools)
		entries.addElement(
			{"Chọn phái " + AdvancedAuto::nameOfSchool(school), [=] { StartStory(school, level); }});
	show(entries);
}

Entry ownSchoolUpTo(int level)
{
	return {text("Tới NV ", level, ": phái hiện tại"), [level] { StartStory(CurrentClassCode(), level); }};
}

void ShowStoryRoutes()
{
	Entries entries{ownSchoolUpTo(10), ownSchoolUpTo(20)};
	for (const std::string school : schools)
		entries.addElement(
			{"Tới NV 20: phái " + AdvancedAuto::nameOfSchool(school), [=] { StartStory(school, 20); }});
	for (const int level : {49, 53, 55})
		entries.addElement(ownSchoolUpTo(level));
	show(entries);
}

void GoTaskMap(int type, const std::string& label)
{
	if (const auto order = Char::FindTask(type))
		Code::GoMap(order->mapId);
	else
		GameCanvas::startOKDlg("Hiện chưa nhận " + label + ".");
}

bool followsQuests() { return Code::T && Code::T.as<AutoTask>(); }

void endQuests()
{
	if (followsQuests()) {
		Code::Abort();
		Code::Paint("Đã tắt auto nhiệm vụ");
	} else {
		Code::Paint("Auto nhiệm vụ chưa chạy");
	}
}

} // namespace

void ShowTasks()
{
	const std::string code = CurrentClassCode();
	const std::string school = code.empty() ? "Chọn phái" : "Phái " + AdvancedAuto::nameOfSchool(code);
	show(
		{
			Entry::changes(followsQuests() ? "Dừng nhiệm vụ: Đang chạy" : "Dừng nhiệm vụ: Chưa chạy",
						   endQuests),
			{"NV chính: " + school, [] { StartStory(CurrentClassCode(), toTheEnd); }},
			{"NV 1-20: " + school, [] { StartStory(CurrentClassCode(), 20); }},
			{"Lộ trình NV 10-55", ShowStoryRoutes},
			{"Tới map NV chính", [] { Code::GoMap(GameScr::getTaskMapId()); }},
			{"Tới map NV ngày", [] { GoTaskMap(TaskOrder::TASK_DAY, "nhiệm vụ hằng ngày"); }},
			{"Tới map Tà Thú", [] { GoTaskMap(TaskOrder::TASK_BOSS, "Tà Thú"); }},
		},
		ShowTasks);
}

} // namespace vestarn::MenuAutoV2

/*
 * Builds the quest menu, which starts and stops the automatic quests and travels to quest maps. A
 * start passes through startStory, which turns to the choice of a school if the class code is not
 * valid and is called again with the chosen one. Stopping depends on whether the quest task is the
 * one running or the one set aside in Code::resting.
 */
#include "autoplay/menus/AutoMenu.h"
#include "autoplay/tasks/AutoTask.h"
#include "autoplay/travel/Movement.h"
#include "data/WorldRecords.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "shell/Canvas.h"

/** Quests by themselves, up to a level, and the ways to their places. */
namespace vestarn::MenuAutoV2 {

using AdvancedAuto::currentClassCode;

namespace {

constexpr int toTheEnd = -1; // no level ends it

constexpr const char* schools[] = {"kiem", "tieu", "kunai", "cung", "dao", "quat"};

// Declared ahead because startStory and this menu call each other.
void showClassSelection(int level);

/** Asks for the school first where the character has none yet. */
void startStory(const std::string& classCode, int level)
{
	if (!AdvancedAuto::isValidClassCode(classCode))
		return showClassSelection(level);
	// From here on the code is valid, so the name can be looked up and the level is passed on
	// unchanged, with -1 for no end.
	const std::string name = AdvancedAuto::nameOfSchool(classCode);
	Code::followQuests(classCode, level);
	if (level == toTheEnd)
		Code::say("Auto nhiệm vụ chính - phái " + name);
	else
		Code::say(text("Auto phái ", name, " - tới mốc NV ", level));
}

void showClassSelection(int level)
{
	Entries entries;
	for (const std::string school : schools)
		entries.addElement(
			{"Chọn phái " + AdvancedAuto::nameOfSchool(school), [=] { startStory(school, level); }});
	show(entries);
}

Entry ownSchoolUpTo(int level)
{
	// The class is read when the entry is picked, so one gained while the menu is open counts.
	return {text("Tới NV ", level, ": phái hiện tại"), [level] { startStory(currentClassCode(), level); }};
}

void showStoryRoutes()
{
	Entries entries{ownSchoolUpTo(10), ownSchoolUpTo(20)};
	for (const std::string school : schools)
		entries.addElement(
			{"Tới NV 20: phái " + AdvancedAuto::nameOfSchool(school), [=] { startStory(school, 20); }});
	for (const int level : {49, 53, 55})
		entries.addElement(ownSchoolUpTo(level));
	show(entries);
}

void goTaskMap(int type, const std::string& label)
{
	// findTask gives null if no order of this type is held; the label then completes the sentence
	// shown to the player.
	if (const auto order = Travel::findTask(type))
		Code::goToMap(order->mapId);
	else
		GameCanvas::startOKDlg("Hiện chưa nhận " + label + ".");
}

// Any task set aside counts here, not only a quest task; endQuests tells the cases apart.
bool followsQuests() { return Code::resting || Code::task.as<AutoTask>(); }

void endQuests()
{
	if (!followsQuests())
		return Code::say("Auto nhiệm vụ chưa chạy");
	// A quest task set aside is dropped and the task in hand goes on. If something else is set
	// aside, finishTask ends the task in hand, as AutoTask::end does. With nothing set aside the
	// character is simply freed.
	if (Code::resting.as<AutoTask>())
		Code::resting = nullptr;
	else if (Code::resting)
		Code::finishTask();
	else
		Code::freeCharacter();
	Code::say("Đã tắt auto nhiệm vụ");
}

} // namespace

void showTasks()
{
	// Read once for the captions only; the entries below ask for the class again when they are
	// picked.
	const std::string code = currentClassCode();
	const std::string school = code.empty() ? "Chọn phái" : "Phái " + AdvancedAuto::nameOfSchool(code);
	show(
		{
			Entry::changes(followsQuests() ? "Dừng nhiệm vụ: Đang chạy" : "Dừng nhiệm vụ: Chưa chạy",
						   endQuests),
			{"NV chính: " + school, [] { startStory(currentClassCode(), toTheEnd); }},
			{"NV 1-20: " + school, [] { startStory(currentClassCode(), 20); }},
			{"Lộ trình NV 10-55", showStoryRoutes},
			{"Tới map NV chính", [] { Code::goToMap(QuestTargets::getTaskMapId()); }},
			{"Tới map NV ngày", [] { goTaskMap(TaskOrder::TASK_DAY, "nhiệm vụ hằng ngày"); }},
			{"Tới map Tà Thú", [] { goTaskMap(TaskOrder::TASK_BOSS, "Tà Thú"); }},
		},
		showTasks);
}

} // namespace vestarn::MenuAutoV2

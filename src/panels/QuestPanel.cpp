/*
 * Shows the main quest or, after a press of the centre key, the side orders and the hidden quest.
 * In each step update() builds the lines afresh from the character's records and gives them to the
 * text box, which scrolls and paints them. The helpers turn records into coloured lines: white for
 * what is done, yellow for what to do now, silver for later steps.
 */
#include "panels/QuestPanel.h"

#include <utility>

#include "chars/Char.h"
#include "core/Guard.h"
#include "core/Text.h"
#include "data/WorldRecords.h"
#include "data/mResources.h"
#include "front/Command.h"
#include "gamescreen/Screen.h"
#include "host/Device.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "shell/Canvas.h"
#include "shell/Input.h"
#include "shell/mFont.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

namespace vestarn {

namespace {

using Lines = MyVector<TextBox::Line>;

constexpr int gap = 5; // a step's text stands in by so much

/** With the count that the player has reached, where one is asked for. */
std::string stepText(const Task& quest, int step)
{
	const int needed = quest.counts[step];
	// A count of -1 marks a step without a number to reach.
	if (needed == -1)
		return text("- ", quest.subNames[step]);
	// Progress is stored for the current step alone. With index 2 and a count of 4, step 1 asking
	// for 5 shows 5/5, step 2 asking for 10 shows 4/10, and step 3 asking for 3 shows 0/3.
	const int done = step < quest.index ? needed : step == quest.index ? quest.count : 0;
	return text("- ", quest.subNames[step], " ", done, "/", needed);
}

bool isDone(const Task& quest, int step)
{
	const int needed = quest.counts[step];
	// The current step can be done before the index moves on, once its count is reached. One
	// without a count stays pending until then.
	return step < quest.index || (step == quest.index && needed != -1 && quest.count >= needed);
}

/** What is to do now in yellow, what comes after it in a pale grey. A step without a name belongs to the one
 * before it. */
void addSteps(Lines& lines, const Task& quest)
{
	bool isNextFound = false;
	const auto pending = [&] {
		// The first call answers yellow and sets the flag, so later calls answer silver. It must
		// therefore be called just once for a pending line.
		return std::exchange(isNextFound, true) ? mFont::tahoma_7_silver : mFont::tahoma_7_yellow;
	};
	int lastNamed = -1;
	for (int step = 0; step < quest.subNames.length(); step++) {
		if (!quest.subNames[step].empty()) {
			lines.addElement(
				{isDone(quest, step) ? mFont::tahoma_7_white : pending(), stepText(quest, step)});
			lastNamed = step;
		} else if (step >= quest.index && lastNamed >= 0 && !isNextFound) {
			lines.setElementAt({pending(), stepText(quest, lastNamed)}, lines.size() - 1);
		}
	}
}

Lines linesOf(const Task& quest)
{
	Lines lines;
	for (const auto& line : quest.names)
		lines.addElement({mFont::tahoma_7b_white, line});
	addSteps(lines, quest);
	lines.addElement({mFont::tahoma_7_white, ""});
	for (const auto& line : quest.details)
		lines.addElement({mFont::tahoma_7_white, line});
	return lines;
}

/** Where the next quest waits. */
std::string wayToQuest()
{
	const int map = QuestTargets::getTaskMapId(), npc = QuestTargets::getTaskNpcId();
	const auto& words = mResources::DES_TASK;
	if (map == QuestTargets::allDone || npc == QuestTargets::allDone)
		return words[3];
	if (npc == QuestTargets::school)
		return mResources::TASK_INPUT_CLASS;
	// Both numbers are used as indexes below, so a negative one ends here with an empty text.
	if (map < 0 || npc < 0)
		return {};
	return text(words[0], Npc::arrNpcTemplate[npc]->name, words[1], TileMap::mapNames[map], words[2]);
}

std::string goalOf(const TaskOrder& order)
{
	const struct {
		const std::string& goal;
		// Which parts follow the goal. Most rows name a monster and a count; the third leaves out
		// the monster, and the last shows the goal alone.
		bool hasMonster = true, hasCount = true;
	} goals[] = {{mResources::KILL},
				 {mResources::KILLBOSS},
				 {mResources::GIOITHIEU, false},
				 {mResources::KILL},
				 {mResources::KILLBOSS1},
				 {mResources::KILLBOSS2},
				 {mResources::KILLBOSS3, false, false}};
	// An id outside the table still shows its progress, such as 3/10, without a goal.
	if (order.taskId < 0 || order.taskId >= std::ssize(goals))
		return text(order.count, "/", order.maxCount);
	const auto& [goal, hasMonster, hasCount] = goals[order.taskId];
	std::string line = goal;
	if (hasMonster)
		line += " " + Mob::arrMobTemplate[order.killId]->name;
	if (hasCount)
		line += text(" ", order.count, "/", order.maxCount);
	return line;
}

void addOrder(Lines& lines, const TaskOrder& order)
{
	const bool isDone = order.count == order.maxCount;
	lines.addElement({mFont::tahoma_7b_white, order.name});
	lines.addElement({isDone ? mFont::tahoma_7_white : mFont::tahoma_7_yellow, goalOf(order)});
	lines.addElement({mFont::tahoma_7_white, order.description});
	lines.addElement({mFont::tahoma_7_white, ""});
}

void addHiddenQuest(Lines& lines)
{
	const std::string* const kinds[] = {
		&mResources::noti_aggressivepoint, &mResources::noti_cave,       &mResources::noti_huntingwildbeast,
		&mResources::noti_upgrade,         &mResources::noti_dailyquest, &mResources::noti_battlefield,
		&mResources::noti_sevenbeasts,     &mResources::noti_luckycard,
	};
	const int kind = GameScr::gI().hiddenQuestKind;
	if (kind <= 0)
		return;
	lines.addElement({mFont::tahoma_7_white, mResources::noti_hiddenquest});
	// Kinds count from 1: kind 1 reads the first entry and kind 8 the last. A higher one shows the
	// heading alone, and zero or less shows nothing.
	if (kind <= std::ssize(kinds))
		lines.addElement({mFont::tahoma_7_white, *kinds[kind - 1]});
}

Lines mainQuest()
{
	// Without a main quest the panel tells where to get the next one.
	if (const Ref<Task> quest = Char::getMyChar()->taskMaint)
		return linesOf(*quest);
	return {{mFont::tahoma_7_white, wayToQuest()}};
}

Lines sideQuests()
{
	Lines lines;
	guardEach("an order", Char::getMyChar()->taskOrders,
			  [&](const TaskOrder& order) { addOrder(lines, order); });
	addHiddenQuest(lines);
	return lines;
}

} // namespace

Card QuestPanel::place() const { return Panels::popup(175, 200 - (host::isPC() ? 0 : 28)); }
// There is one title at a time, so PagePanel sees a single page and draws no arrows; showOther()
// does the switching.
Array<std::string> QuestPanel::titles() const { return {mResources::TASK[isSideShown_ ? 1 : 0]}; }

void QuestPanel::update()
{
	constexpr int side = 10, top = 34, bottom = 10; // a quest's lines are as wide as this leaves
	const Card frame = place();
	text_.show(isSideShown_ ? sideQuests() : mainQuest(),
			   frame.part(side, top, frame.w - 2 * side, frame.h - top - bottom));
}

// Takes the place of the paging keys of PagePanel: up and down scroll the text.
void QuestPanel::updateKeys() { text_.updateMark(GameCanvas::downwards()); }

SoftKeys QuestPanel::softKeys()
{
	return {.left = make<Command>(mResources::MENUGAMESCR[2], GameScr::doShowMap),
			.center = make<Command>(mResources::CHANGE, this, &QuestPanel::showOther),
			.right = closeKey()};
}

void QuestPanel::showOther()
{
	isSideShown_ = !isSideShown_;
	// A fresh text box drops the scroll position of the other view, and update() fills it at once,
	// so that no empty panel is painted before the next step.
	text_ = {};
	update();
}

void QuestPanel::paint(mGraphics& g) const
{
	PagePanel::paint(g);
	text_.paint(g);
}

void GameScr::doShowTaskUI() { Panels::open<QuestPanel>(); }

} // namespace vestarn

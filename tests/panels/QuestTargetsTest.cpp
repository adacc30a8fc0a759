/*
 * Checks to which NPC and which map a quest leads the player, for several classes, quests and
 * steps. The test fills the global tables GameScr::tasks and GameScr::mapTasks with small rows of
 * its own, gives the character a class and a quest, and compares both lookups with the expected
 * pair.
 */
#include <gtest/gtest.h>

#include "chars/Char.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/GameTables.h"
#include "panels/PanelState.h"
#include "panels/QuestTargets.h"
#include "support/AtTheDoor.h"

namespace vestarn {
namespace {

using QuestTargets::allDone, QuestTargets::school, QuestTargets::unknown;

struct TargetCase {
	std::string name;
	int classId, quest;
	std::optional<int> step; // none: not taken yet
	int npc, map;
};

// gtest finds this by the argument type and shows the name of a failing case instead of its bytes.
void PrintTo(const TargetCase& each, std::ostream* out) { *out << each.name; }

struct TargetsOfQuests : AtTheDoor, testing::WithParamInterface<TargetCase> {};

/** Quests 0 and 9 have two entries each; the second one of 9 is left to the player's school. */
TEST_P(TargetsOfQuests, LeadThePlayerOn)
{
	using Row = Array<std::int8_t>;
	// The rows hold signed bytes: 130 is stored as -126 and has to come out as 130 again, and 0xFF
	// is stored as -1.
	const auto own = static_cast<std::int8_t>(0xFF), far = static_cast<std::int8_t>(130);
	GameScr::tasks = Array<Row>(10);
	GameScr::mapTasks = Array<Row>(10);
	GameScr::tasks[0] = {12, 4};
	GameScr::mapTasks[0] = {22, far};
	GameScr::tasks[9] = GameScr::mapTasks[9] = {own, own};

	const TargetCase& given = GetParam();
	Char& me = *Char::getMyChar();
	me.nClass = make<NClass>();
	me.nClass->classId = given.classId;
	me.ctaskId = given.quest;
	me.taskMaint = nullptr;
	// Without a task the first entry counts, so quest 0 leads to 12 and 22. Step 0 takes the
	// second entry, 4 and 130, and step 1 would need a third, which the row lacks.
	if (given.step)
		me.taskMaint = make<Task>(given.quest, *given.step, "", "", Array<std::string>(2),
								  Task::newFilledArray(2, -1), 0);
	EXPECT_EQ(QuestTargets::getTaskNpcId(), given.npc);
	EXPECT_EQ(QuestTargets::getTaskMapId(), given.map);
}

// Row 5 is left empty and -1 is no index, yet both have to end in allDone.
INSTANTIATE_TEST_SUITE_P(
	Of, TargetsOfQuests,
	testing::Values(TargetCase{"a quest to be taken", 0, 0, {}, 12, 22},
					TargetCase{"its first step, on a map above 127", 0, 0, 0, 4, 130},
					TargetCase{"a step that the table lacks", 0, 0, 1, allDone, allDone},
					TargetCase{"a quest that the table lacks", 0, 5, {}, allDone, allDone},
					TargetCase{"no quest", 0, -1, {}, allDone, allDone},
					TargetCase{"a beginner who has to choose a school", 0, 9, {}, school, school},
					TargetCase{"a pupil of ice", 3, 9, 0, 10, 72},
					TargetCase{"a pupil of wind", 6, 9, 0, 11, 27},
					TargetCase{"an unknown class", 7, 9, 0, unknown, unknown}));

} // namespace
} // namespace vestarn

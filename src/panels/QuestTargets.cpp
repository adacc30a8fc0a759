#include "panels/QuestTargets.h"

#include <cstdint>
#include <optional>

#include "chars/Char.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/GameTables.h"
#include "world/Npc.h"

namespace vestarn::QuestTargets {

namespace {

constexpr int ofOwnSchool = 0xFF; // an entry of the tables

struct School {
	int head = unknown, map = unknown;
};

/** None without a class at the quest that asks for one. */
School schoolOf(const Char& me)
{
	constexpr int questOfClasses = 9;
	constexpr School fire{Npc::CHU_NHIEM_HOA, 1}, ice{Npc::CHU_NHIEM_THUY, 72}, wind{Npc::CHU_NHIEM_GIO, 27};
	constexpr School schools[] = {fire, fire, fire, ice, ice, wind, wind};
	const int classId = me.nClass ? me.nClass->classId : 0;
	if (classId == 0 && me.ctaskId == questOfClasses)
		return {school, school};
	return classId >= 0 && classId < std::ssize(schools) ? schools[classId] : School{};
}

/** What the table says of the next step; none when there is no such quest or step. */
std::optional<int> entryIn(const Array<Array<std::int8_t>>& table)
{
	const Char& me = *Char::getMyChar();
	const int step = me.taskMaint ? me.taskMaint->index + 1 : 0;
	if (!table || !table.has(me.ctaskId) || !table[me.ctaskId] || !table[me.ctaskId].has(step))
		return std::nullopt;
	return static_cast<std::uint8_t>(table[me.ctaskId][step]);
}

int target(const Array<Array<std::int8_t>>& table, int School::*ownSchool)
{
	const auto entry = entryIn(table);
	if (!entry)
		return allDone;
	return *entry == ofOwnSchool ? schoolOf(*Char::getMyChar()).*ownSchool : *entry;
}

} // namespace

int getTaskNpcId() { return target(GameScr::tasks, &School::head); }
int getTaskMapId() { return entryIn(GameScr::tasks) ? target(GameScr::mapTasks, &School::map) : allDone; }

} // namespace vestarn::QuestTargets

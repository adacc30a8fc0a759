/*
 * Carries out the later quests from the step number and the hints that came with the task.
 * followQuestData tries its rules in a fixed order: faulty step, level, final report, special
 * step, NPC, and last the hints on monsters and items. What a pass does depends on the task, the
 * map and the bag as they are at that moment. The helpers travel, fetch or use something and
 * return early when a condition is not met yet, so the work advances over repeated calls.
 */
#include <cstdlib>

#include "autoplay/Code.h"
#include "autoplay/managers/AutoActivityManager.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/tasks/AutoTask.h"
#include "autoplay/travel/Movement.h"
#include "chars/Char.h"
#include "core/Text.h"
#include "data/Item.h"
#include "data/WorldRecords.h"
#include "itempanels/Bag.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** The later quests say themselves what they are after; a few of their steps need more than that. */
namespace vestarn {

namespace {

constexpr int anyMob = -1, waterItem = 219;

/** What the server has told of a step, or the usual when it has told nothing. */
template <class T>
int hint(const Array<T>& hints, int step, int usual)
{
	// A missing array and a step it does not have both give the usual value, so callers never need
	// to test for hints themselves.
	return hints && hints.has(step) ? hints[step] : usual;
}

/** Entries of the menus. Only the server knows whether any are left for today. */
constexpr const char dailyOrders[] = "bạn bật MenuAuto > Hoạt động Auto > NV mỗi ngày (hết lượt thì để mai)";
constexpr const char beasts[] = "bạn bật MenuAuto > Hoạt động Auto > Truy bắt Tà Thú (hết lượt thì để mai)";

/** Steps that wait for what the player does elsewhere. */
constexpr struct {
	// Both numbers must match exactly; doSpecialStep looks here before its own list.
	int quest, step;
	const char* what;
} waits[] = {
	{30, 1, dailyOrders},        {30, 2, beasts},      {39, 1, beasts},
	{39, 2, "bạn làm bước này"}, {39, 3, dailyOrders}, {41, 1, "chiến trường mở và đủ 1000 điểm"},
};

} // namespace

void AutoTask::followQuestData(Script& script)
{
	const Ref<Task> quest = Char::getMyChar()->taskMaint;
	const int step = quest->index, steps = quest->subNames ? quest->subNames.length() : 0;
	// Without names steps is 0 and any step is refused. Passing here is what lets followHints
	// index subNames by the step.
	if (step < 0 || step >= steps)
		return tellProblem("Dữ liệu bước nhiệm vụ không hợp lệ. Auto đã dừng thao tác để tránh mở nhầm NPC.",
						   playersWork);
	const int level = Char::getMyChar()->clevel;
	// The level matters only before the first step is done. At level 18 with 20 required, it
	// trains on the map openMap gives for 18.
	if (step == 0 && quest->levelRequire >= 1 && level < quest->levelRequire)
		return hunt(script, AutoTrainManager::openMap(level), anyMob);
	// With four names, step 3 is the report. This comes before the special steps, so an entry
	// there for a last step would not be reached.
	if (step == steps - 1)
		return speak(script, NpcWords::entry(0), "Nhiệm vụ chưa có NPC báo cáo hợp lệ.");
	// Goes before the NPC test, so a step listed there keeps its own handling even if the task
	// names an NPC.
	if (doSpecialStep(script))
		return;
	if (npcId() >= 0)
		return speak(script, NpcWords::entry(0));
	followHints(script, *quest);
}

/** The last cell is for nothing else. */
bool AutoTask::pickLoot(Script& script)
{
	constexpr int anything = -1;
	const int kind = hint(Char::getMyChar()->taskMaint->targetItemIds, stepOfQuest(), anything);
	const Ref<Item> stack = itemInBag(kind);
	// A wanted item already in the bag that is isUpToUp lets the looting go on without asking
	// hasRoom. False tells the caller not to fight now.
	if (!(stack && stack->template_->isUpToUp) && !hasRoom())
		return false;
	// With two or more free cells anything is picked up; from one cell down, only the kind the
	// step asks for.
	pickQuestItem(script, Bag::freeCells() > 1 ? anything : kind);
	return true;
}

void AutoTask::followHints(Script& script, const Task& quest)
{
	const int step = quest.index;
	const int mob = hint(quest.targetMobIds, step, -1), item = hint(quest.targetItemIds, step, -1);
	const int bossLevel = hint(quest.targetBossLevels, step, 0);
	// There must be a map and at least a monster or an item to go by; otherwise the player is told
	// and the auto waits.
	if (mapId() < 0 || (mob < 0 && item < 0)) {
		const std::string& own = quest.subNames[step];
		// An unnamed step is called by its numbers, such as “nhiệm vụ 25, bước 2”.
		const std::string name = own.empty() ? text("nhiệm vụ ", taskId(), ", bước ", step) : own;
		return tellProblem("Bước “" + name +
							   "” cần hoàn thành hoạt động theo hướng dẫn. Auto vẫn chờ và sẽ tiếp tục "
							   "khi tiến độ thay đổi.",
						   playersWork);
	}
	if (!reachTaskMap(script))
		return;
	if (item >= 0 && !pickLoot(script))
		return;
	// An item without a monster means any kind will do. Boss level 1 brings in elites and 2
	// leaders; the player's settings can add to that, never take away.
	fightArmed(script, {.templateId = mob < 0 ? anyMob : mob,
						.elites = bossLevel == 1 || AdvancedAuto::attackElite,
						.leaders = bossLevel == 2 || AdvancedAuto::attackLeader});
}

/** True when the step is one of those. */
bool AutoTask::doSpecialStep(Script& script)
{
	const int quest = taskId(), step = stepOfQuest();
	const auto is = [&](int ofQuest, int ofStep) { return quest == ofQuest && step == ofStep; };
	for (const auto& wait : waits)
		if (is(wait.quest, wait.step)) {
			waitFor(wait.what);
			return true;
		}
	if (is(17, 1))
		escortJaian(script);
	else if (is(19, 1))
		useWaterTaskItem(script, 63, waterItem);
	else if (is(20, 1))
		fetchFromBeyond(script);
	else if (is(23, 1))
		fightBeyondCliff(script);
	else if (is(24, 1))
		followTaskMap(script);
	else if (is(32, 1))
		useOnStage(script);
	else if (is(35, 1))
		useWaterTaskItem(script, 24, waterItem);
	else if (is(40, 1))
		useOneOf(script, {272, 282, 647},
				 "Nhiệm vụ cần rương may mắn, tinh xảo hoặc ma quái (ID 272/282/647) trong hành trang.");
	else if (is(40, 2))
		useOneOf(script, {288},
				 "Nhiệm vụ cần rương Thất Thú bảo (ID 288) trong hành trang; vật phẩm chỉ có khi hoạt động "
				 "mở.");
	else if (is(40, 3))
		turnCards(script);
	else
		return false;
	// Also true when the helper only got part of the way, so that followQuestData does not go on
	// to the NPC or the hints in the same pass.
	return true;
}

/** The teacher sends the character to a ground of its own. */
void AutoTask::fetchFromBeyond(Script& script)
{
	// Two stages told apart by the map alone: elsewhere it asks at the school, and a later pass
	// that finds itself on the ground starts gathering.
	constexpr int ground = 74, school = 8, beast = 69;
	if (TileMap::mapID == ground)
		gather(script, ground, beast);
	else
		call(script, school, Npc::GIAO_THU_2);
}

void AutoTask::fightBeyondCliff(Script& script)
{
	constexpr int beyond = 78, cliff = 35, wait = 1'200;
	constexpr int rope = 231;
	if (TileMap::mapID == beyond)
		return gather(script, beyond, anyMob);
	// The order counts: rope in hand, then the map, then the exact height, as the last 0 allows no
	// difference in y. The first condition that fails ends the pass, and the next one starts over
	// from the rope.
	if (hasTaskItem(script, rope) && reach(script, cliff) && stepTo(script, 1800, 432, 0))
		useTaskItem(script, rope, wait);
}

/** Whichever of the three maps it was given shows where to dig. */
void AutoTask::followTaskMap(Script& script)
{
	constexpr int wait = 3'500, near = 24;
	constexpr struct {
		int item, map, x, y;
	} places[] = {{233, 52, 1780, 432}, {234, 66, 920, 336}, {235, 34, 220, 264}};
	// The first one found in the bag decides. With item 234 it goes to map 66, to 920, 336, and
	// uses it there.
	for (const auto& [item, map, x, y] : places)
		if (itemInBag(item)) {
			if (reach(script, map) && stepTo(script, x, y, near))
				useTaskItem(script, item, wait);
			// Returns even while still on the way, or the item already held would be fetched
			// again.
			return;
		}
	fetchTaskItem(script, "Không tìm thấy địa đồ nhiệm vụ trong hành trang.");
}

void AutoTask::useOnStage(Script& script)
{
	constexpr int stage = 38, left = 72, right = 288, middle = 180, height = 360;
	constexpr int item = 266, wait = 3'500, breath = 400;
	if (!hasTaskItem(script, item) || !reach(script, stage))
		return;
	const Char& me = *Char::getMyChar();
	// Anywhere from 72 to 288 at height 360 will do, so the character moves only when outside:
	// from x 300 it goes to 180, from 100 it stays.
	if (me.cx < left || me.cx > right || me.cy != height) {
		Travel::moveAtOnce(middle, height);
		script.sleep(breath);
	}
	useTaskItem(script, item, wait);
}

/** True when it still stands on the same map. */
bool AutoTask::stepTo(Script& script, int x, int y, int nearY)
{
	constexpr int nearX = 24, breath = 400;
	const Char& me = *Char::getMyChar();
	const int visit = TileMap::visits;
	// At most 24 off in x counts as there: for 1780, standing at 1760 needs no move.
	if (std::abs(me.cx - x) > nearX || std::abs(me.cy - y) > nearY) {
		Travel::moveAtOnce(x, y);
		script.sleep(breath);
	}
	// The map may change during the sleep, and the item must then not be used at the new place.
	return visit == TileMap::visits;
}

void AutoTask::turnCards(Script& script)
{
	constexpr int pause = 10'000;
	// Only when play hands back a text is it shown, followed by ten seconds of rest before the
	// next try.
	if (const auto end = cards_.play(script, [&](int map) { reach(script, map); })) {
		tellProblem(*end, "lượt lật hình");
		script.sleep(pause);
	}
}

} // namespace vestarn

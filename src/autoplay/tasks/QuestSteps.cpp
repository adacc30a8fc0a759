/*
 * Leads the character through the main quest, one action for each pass. followQuest sorts by quest
 * number: 0 greets the village, 1 to 15 are looked up in a table of steps, and 16 to 42 go to
 * followQuestData. act turns the row found into a call of a helper, many of which share speak,
 * call, hunt and gather. These travel first and give up the pass if the map is not reached, so
 * followQuest has to be called repeatedly, and it reads the quest and step anew each time.
 */
#include <algorithm>
#include <cstdlib>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/Code.h"
#include "autoplay/Patience.h"
#include "autoplay/managers/AutoTrainManager.h"
#include "autoplay/tasks/AutoTask.h"
#include "chars/Char.h"
#include "core/Text.h"
#include "data/SkillRecords.h"
#include "data/WorldRecords.h"
#include "gamescreen/World.h"
#include "net/Service.h"
#include "panels/PanelLists.h"
#include "world/MapObjects.h"
#include "world/Mob.h"
#include "world/Npc.h"
#include "world/TileMap.h"

/** What each quest asks for, step by step. The later ones say it themselves. */
namespace vestarn {

namespace {

// Negative, so they cannot be mistaken for a map number; act turns them into a real one.
constexpr int theQuests = -1, nearby = -2; // in place of a map
constexpr int anyMob = -1;
constexpr int hill = 23, fields = 2, trainingMap = 28;

enum Deed {
	answer,  // a question, or what to do next
	tellNpc, // an entry of the menu: the first one reports
	lesson,  // the same answer five times
	fight,   // a kind of monsters
	collect, // what they drop
	wait,    // until the server leads the quest on
	visit,
	challenge,
	knowledge,
	takeSword,
	buyFood,
	eat,
	readBook,
	learnSkill,
	grow,
	makeFriends,
	upgrade, // weapon, adornment or clothes
};

} // namespace

// A row holds for the steps from to to, both included. What the field what means depends on the
// deed: 3 is a monster in {4, 1, 1, collect, theQuests, 3}, but 56 is the ground to fight on in
// the challenge at map 72. Left out, map and what mean the quest's own map and the first entry.
struct AutoTask::Step {
	int quest, from, to;
	Deed deed;
	int map = theQuests;
	int what = 0; // entry, answer, monster, ground or category
	int npc = -1;
};

/** The first quests, from the step after they were taken. */
const AutoTask::Step AutoTask::steps[] = {
	{1, 0, 0, knowledge},
	{1, 5, 5, tellNpc},

	{2, 0, 0, takeSword},
	{2, 1, 1, fight, nearby, 0},
	{2, 2, 2, tellNpc},

	{3, 0, 0, buyFood},
	{3, 1, 1, eat},
	{3, 2, 2, fight, theQuests, 1},
	{3, 3, 3, fight, theQuests, 2},
	{3, 4, 4, tellNpc},

	{4, 0, 0, fight, hill, 1},
	{4, 1, 1, collect, theQuests, 3},
	{4, 2, 2, collect, theQuests, 4},
	{4, 3, 3, tellNpc},

	{5, 0, 0, fight, hill, 1},
	{5, 1, 1, collect, 20, 54},
	{5, 2, 2, tellNpc},

	{6, 0, 0, fight, hill, anyMob},
	{6, 1, 3, wait},
	{6, 4, 4, tellNpc},

	// What each of the schools teaches.
	{7, 0, 0, fight, fields, anyMob},
	{7, 1, 1, lesson, theQuests, 1},
	{7, 2, 2, answer, theQuests, 0},
	{7, 3, 4, answer, theQuests, 1},
	{7, 5, 5, answer, theQuests, 2},
	{7, 6, 6, lesson, theQuests, 2},
	{7, 7, 7, answer, theQuests, 0},
	{7, 8, 9, answer, theQuests, 2},
	{7, 10, 10, answer, theQuests, 1},
	{7, 11, 11, lesson, theQuests, 0},
	{7, 12, 12, answer, theQuests, 1},
	{7, 13, 14, answer, theQuests, 2},
	{7, 15, 15, answer, theQuests, 1},
	{7, 16, 16, tellNpc},

	{8, 0, 0, fight, fields, anyMob},
	{8, 1, 3, tellNpc, theQuests, 3},
	{8, 4, 4, tellNpc},

	{9, 0, 0, readBook},
	{9, 1, 1, learnSkill},
	{9, 2, 2, grow},
	{9, 3, 3, tellNpc},

	{10, 0, 0, fight, theQuests, 5},
	{10, 1, 1, fight, theQuests, 6},
	{10, 2, 2, fight, theQuests, 7},
	{10, 3, 3, tellNpc},

	{11, 0, 0, fight, trainingMap, anyMob},
	{11, 1, 1, makeFriends},
	{11, 2, 2, tellNpc},

	{12, 0, 0, fight, trainingMap, anyMob},
	{12, 1, 1, upgrade, theQuests, 1},
	{12, 2, 2, upgrade, theQuests, 2},
	{12, 3, 3, upgrade, theQuests, 3},
	{12, 4, 4, tellNpc},

	// The heads of the schools, each on a ground of its own.
	{13, 0, 0, fight, trainingMap, anyMob},
	{13, 1, 1, challenge, 72, 56, Npc::CHU_NHIEM_THUY},
	{13, 2, 2, challenge, 27, 0, Npc::CHU_NHIEM_GIO},
	{13, 3, 3, challenge, 1, 73, Npc::CHU_NHIEM_HOA},
	{13, 4, 4, tellNpc},

	{14, 0, 0, fight, trainingMap, anyMob},
	{14, 1, 1, collect, 29, anyMob},
	{14, 2, 2, collect, 40, anyMob},
	{14, 3, 3, tellNpc},

	{15, 0, 0, fight, trainingMap, anyMob},
	{15, 1, 1, visit, 31, 0, Npc::GIAO_THU_1},
	{15, 2, 2, visit, 8, 0, Npc::GIAO_THU_2},
	{15, 3, 3, visit, 65, 0, Npc::GIAO_THU_3},
	{15, 4, 4, tellNpc},
};

namespace {

constexpr int questOfSchools = 9, firstByData = 16, lastByData = 42;

bool isFriend(const std::string& name)
{
	return std::ranges::any_of(GameScr::vFriend,
							   [&](const Ref<Friend>& each) { return each->friendName == name; });
}

bool hasSchool()
{
	// No class at all and class 0 both count as having no school.
	const Char& me = *Char::getMyChar();
	return me.nClass && me.nClass->classId != 0;
}

} // namespace

void AutoTask::followQuest(Script& script)
{
	const int quest = taskId(), step = stepOfQuest();
	if (quest > lastByData)
		return waitFor("nhiệm vụ mới");
	// Comes before the step is looked at, since the rows of quest 9 go on to the book and the
	// skill.
	if (quest == questOfSchools && !hasSchool())
		return chooseSchool(script);
	// A negative step means the quest is still to be taken from its NPC. The branches below can
	// therefore count on a step of 0 or more.
	if (step < 0)
		return speak(script, NpcWords::quest(), "Nhiệm vụ chưa có NPC nhận hợp lệ.");
	if (quest == 0)
		return greetVillage(script);
	if (quest >= firstByData)
		return followQuestData(script);
	// The first row that fits is used, so rows of one quest should not overlap.
	for (const Step& row : steps)
		if (row.quest == quest && step >= row.from && step <= row.to)
			return act(script, row);
	// For steps without a row, such as step 2 of quest 1.
	waitFor(playersWork);
}

void AutoTask::act(Script& script, const Step& step)
{
	// With nearby, {2, 1, 1, fight, nearby, 0} stays on this map if kind 0 lives here and
	// otherwise goes to the quest's map. A plain number such as hill is taken as it is.
	const int map = step.map == theQuests        ? mapId()
					: step.map != nearby         ? step.map
					: Mob::isKindHere(step.what) ? TileMap::mapID
												 : mapId();
	switch (step.deed) {
	case answer: return speak(script, NpcWords::quest(step.what));
	case tellNpc: return speak(script, NpcWords::entry(step.what));
	case lesson:
		if (reachTaskMap(script))
			answerQuestions(script, {step.what, step.what, step.what, step.what, step.what});
		return;
	case fight: return hunt(script, map, step.what);
	case collect: return gather(script, map, step.what);
	// Only goes to the quest's map and does nothing there; steps 1 to 3 of quest 6 are like this.
	case wait: reachTaskMap(script); return;
	case visit: return call(script, map, step.npc);
	case challenge:
		// Standing on the ground already means the challenge was accepted, so it fights whatever
		// is there. Otherwise it goes to the head of the school and asks: for step 1 of quest 13,
		// map 72 first, then the fight on 56.
		return TileMap::mapID == step.what ? hunt(script, step.what, anyMob) : call(script, map, step.npc);
	case knowledge: return answerQuestions(script, {0, 1, 1, 1, 1});
	case takeSword: return wearWoodenSword(script);
	case buyFood: return buyMeal(script);
	case eat: return eatMeal(script);
	case readBook: return readSkillBook(script);
	case learnSkill: return raiseSkill(script);
	case grow: return raisePotential(script);
	case makeFriends: return findFriends(script);
	case upgrade: return upgradeTaskEquipment(script, step.what);
	}
}

/** With the NPC of the quest, on its map. */
void AutoTask::speak(Script& script, const NpcWords& words, const char* withoutNpc)
{
	// The way comes first, so a missing NPC is reported only once the character is on the quest's
	// map.
	if (!reachTaskMap(script))
		return;
	if (npcId() < 0)
		return tellProblem(withoutNpc, playersWork);
	talkTo(script, npcId(), words);
	awaitQuest(script, shortWait);
}

// Unlike speak, it takes the map and the NPC from the caller instead of the quest. The parameter
// npcId hides the method of that name in here.
void AutoTask::call(Script& script, int map, int npcId)
{
	if (!reach(script, map))
		return;
	talkTo(script, npcId, NpcWords::entry(0));
	awaitQuest(script, shortWait);
}

void AutoTask::hunt(Script& script, int map, int templateId)
{
	if (reach(script, map))
		fightArmed(script, {.templateId = templateId});
}

void AutoTask::fightArmed(Script& script, const Prey& prey)
{
	// True from takeWeapon ends the pass without a fight, and isIdle_ is left as it was.
	if (takeWeapon(script))
		return;
	isIdle_ = false;
	attack(script, prey);
}

void AutoTask::train(Script& script) { hunt(script, trainingMap, anyMob); }

void AutoTask::gather(Script& script, int map, int templateId)
{
	// Loot goes first: when pickLoot finds no place for it, nothing more is killed for drops that
	// could not be kept.
	if (reach(script, map) && pickLoot(script))
		fightArmed(script, {.templateId = templateId});
}

/** The villagers are greeted by an entry of their menus; the head of the village hears of it in the end. */
void AutoTask::greetVillage(Script& script)
{
	constexpr int lastStep = 6, pause = 500, lastPause = 2'000;
	const int npc = npcId();
	const auto& templates = Npc::arrNpcTemplate;
	// The number, the table and the entry are all checked before the menu is read, as the template
	// may not have arrived yet.
	if (npc < 0 || !templates || !templates.has(npc) || !templates[npc])
		return tellProblem(
			text("Không tìm thấy dữ liệu NPC nhiệm vụ ", npc, ". Auto đang chờ đồng bộ dữ liệu."),
			"dữ liệu NPC");
	if (stepOfQuest() == lastStep) {
		talkTo(script, npc, NpcWords::entry(0));
		return awaitQuest(script, lastPause);
	}
	const auto& menu = templates[npc]->menu;
	// An entry is known by its first text. “Nói chuyện” does not count for TRUONG_LANG_TONE,
	// though “Talk” does.
	const auto isTalk = [&](const Array<std::string>& entry) {
		return entry[0] == "Talk" || (entry[0] == "Nói chuyện" && npc != Npc::TRUONG_LANG_TONE);
	};
	const auto talk = std::ranges::find_if(menu, isTalk);
	if (talk == menu.end())
		return;
	// The position in the menu is the number of the entry: if the second one is the talk, entry 1
	// is chosen.
	talkTo(script, npc, NpcWords::entry(static_cast<int>(talk - menu.begin())));
	awaitQuest(script, pause);
}

void AutoTask::chooseSchool(Script& script)
{
	constexpr int leastLevel = 10;
	// The level is asked first, so a player who chose no school hears of it only from level 10 on;
	// until then the character trains.
	if (Char::getMyChar()->clevel < leastLevel) {
		tellProblem("Đã tìm hiểu xong 3 trường. Auto đang luyện đến cấp 10 để đủ điều kiện nhận lớp.",
					"cấp 10");
		return hunt(script, fields, anyMob);
	}
	if (!school_.empty())
		return joinSchool(script);
	end("Chưa chọn phái. Hãy mở Auto nhiệm vụ và chọn 1 trong 6 phái.");
}

/** The server counts invitations to strangers; two are enough. Where nobody is, nobody may ever come. */
void AutoTask::findFriends(Script& script)
{
	constexpr int wanted = 2, breath = 300;
	const auto isStranger = [](const Ref<Char>& player) {
		return player->isHuman && !player->cName.empty() && !isFriend(player->cName);
	};
	// With a stranger at hand it stays on whatever map this is; only when there is none does it go
	// to the quest's map.
	if (std::ranges::none_of(GameScr::vCharInMap, isStranger) && !reachTaskMap(script))
		return;
	const int made = Char::getMyChar()->taskMaint->count;
	// The text, such as “1 7”, changes when a friend is counted or the number of players here
	// changes, so Patience can tell a new situation from the old one.
	if (!Patience::allows("2 người chơi cùng map", text(made, ' ', GameScr::vCharInMap.size())))
		return;
	Service::gI().requestFriend();
	script.sleep(breath);
	// One made leaves one to invite, none leaves two. Even at two or more, one is still invited,
	// so the step cannot get stuck with nothing sent.
	int left = std::max(1, wanted - made);
	const auto players = GameScr::vCharInMap.snapshot(); // they come and go meanwhile
	for (const auto& player : players) {
		if (left == 0)
			break;
		// Asked again at each turn, because the friends and the players may have changed during
		// the sleeps.
		if (!isStranger(player))
			continue;
		Service::gI().addFriend(player->cName);
		// Counts invitations sent, whether or not they are accepted.
		left--;
		script.sleep(breath);
	}
	awaitQuest(script, shortWait);
}

} // namespace vestarn

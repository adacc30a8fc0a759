#pragma once

#include <initializer_list>
#include <string>
#include <utility>

#include "autoplay/Auto.h"
#include "autoplay/managers/Cards.h"
#include "autoplay/tasks/NpcTalk.h"

namespace vestarn {

class Item;
struct Task;

/** Follows the main quest: each step does one thing for the quest's current step. */
class AutoTask : public Auto {
public:
	/** For a school in its short form, until a quest is reached; -1 for no limit. */
	AutoTask(std::string phai, int LorETask);

	void Run(Script& script) override;
	std::string ToString() const override;

protected:
	bool waitsForPrey() const override { return true; }
	std::optional<int> mealLevel() const override { return foodLevel(); }

private:
	struct Step;
	static const Step steps[];
	static constexpr int shortWait = 1'000; // for the server's answer

	// AutoTask.cpp: talks and waits.
	static int taskId();
	static int index(); // -1 without a quest in progress
	static int mapId(); // of the quest's step; below 0 none
	static int Npcid();
	void observe();
	void NotifyRouteProblem(const std::string& message);
	bool Pick(Script& script, int npcId, const NpcWords& words);
	void PickNestedMenu(Script& script, int npcId, int parentMenu, int childMenu);
	void RunQuestionSeries(Script& script, std::initializer_list<int> answers);

	/** True on that map; else it goes there. */
	bool isAt(Script& script, int map);
	bool GoToTaskMap(Script& script) { return isAt(script, mapId()); }

	/** Until the server leads the quest on. */
	static void Lock(Script& script, int milliseconds);

	// QuestSteps.cpp: the first quests, step by step.
	void Start(Script& script);
	void act(Script& script, const Step& step);
	void speak(Script& script, const NpcWords& words,
			   const char* withoutNpc = "Route nhiệm vụ không có NPC hợp lệ cho bước hiện tại.");
	void call(Script& script, int map, int npcId);
	void hunt(Script& script, int map, int templateId);
	void gather(Script& script, int map, int templateId);
	void train(Script& script);
	void fightArmed(Script& script, const Prey& prey);
	void greetVillage(Script& script);
	void chooseSchool(Script& script);
	void MakeFriends(Script& script);

	// QuestData.cpp: the later ones.
	void RunDataDrivenTask(Script& script);
	void followHints(Script& script, const Task& quest);
	bool RunSpecialTaskStep(Script& script);
	void fetchFromBeyond(Script& script);
	void fightBeyondCliff(Script& script);
	void followTaskMap(Script& script);
	void useOnStage(Script& script);
	bool standsAt(Script& script, int x, int y, int nearY);
	void turnCards(Script& script);

	// QuestChores.cpp: school, equipment, shopping, quest items.
	static Ref<Item> BagItem(int id);

	/** False while it waits, as that was refused. */
	static bool use(Script& script, const Ref<Item>& item, int milliseconds);
	bool hasRoom();
	static void UI(Script& script, int typeUI);
	void Vo(Script& script);
	void SVC(Script& script);
	void upSkillTask(Script& script);
	void upPotential(Script& script);
	void WoodenSword(Script& script);
	bool takesWeapon(Script& script);
	void UpgradeTaskEquipment(Script& script, int category);
	void Mua(Script& script, int itemId, int count);
	void buy(Script& script, int itemId, int count);
	static int foodLevel();
	void buyMeal(Script& script);
	void eatMeal(Script& script);
	void EscortJaian(Script& script);
	void useOneOf(Script& script, std::initializer_list<int> items, const char* missing);
	void UseWaterTaskItem(Script& script, int map, int itemId);
	void UseTaskItem(Script& script, int itemId, int milliseconds);

	const std::string Phai;
	const int LessOrEqualsTask;

	NpcTalk talk_;
	std::pair<int, int> observed_{-1, -1}; // quest and step
	std::int64_t lastRouteNoticeAt = 0;

	Cards cards_;
	std::int64_t escortStartedAt = 0, lastEscortMoveAt = 0; // 0: nobody is escorted
};

} // namespace vestarn

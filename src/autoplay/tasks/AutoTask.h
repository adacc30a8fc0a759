#pragma once

#include <initializer_list>
#include <set>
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
	AutoTask(std::string phai, int untilQuest);

	void run(Script& script) override;
	std::string toString() const override;
	std::string waitsFor() const override;

	/** Whoever that one has escorted. */
	void leadsOn(const AutoTask& last);
	bool mayRest() const override { return escortStartedAt_ == 0; } // nobody is left behind

protected:
	bool waitsForPrey() const override { return true; }
	std::optional<int> mealLevel() const override { return foodLevel(); }

private:
	struct Step;
	static const Step steps[];
	static constexpr int shortWait = 1'000; // for the server's answer
	static constexpr const char playersWork[] = "bạn làm bước này";

	// AutoTask.cpp: talks and waits.
	static int taskId();
	static int stepOfQuest(); // -1 without a quest in progress
	static int mapId();       // of the quest's step; below 0 none
	static int npcId();
	void observe();

	/** Daily work that has waited for a road goes on. */
	void end(const std::string& why);

	/** Over the character, once in each step of the quest; the status goes on to say what it waits for. */
	void tellProblem(const std::string& message, const std::string& awaited);
	bool talkTo(Script& script, int npcId, const NpcWords& words);
	bool talkInMenuBelow(Script& script, int npcId, int parentMenu, int childMenu);
	void answerQuestions(Script& script, std::initializer_list<int> answers);

	/** True on that map; else it goes there. */
	bool reach(Script& script, int map);
	bool reachTaskMap(Script& script) { return reach(script, mapId()); }

	/** Until the server leads the quest on. */
	static void awaitQuest(Script& script, int milliseconds);

	// QuestSteps.cpp: the first quests, step by step.
	void followQuest(Script& script);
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
	void findFriends(Script& script);

	// QuestData.cpp: the later ones.
	void followQuestData(Script& script);
	void followHints(Script& script, const Task& quest);

	/** What the step collects. False while there is room neither in a cell nor on a stack of it. */
	bool pickLoot(Script& script);
	bool doSpecialStep(Script& script);
	void fetchFromBeyond(Script& script);
	void fightBeyondCliff(Script& script);
	void followTaskMap(Script& script);
	void useOnStage(Script& script);
	bool stepTo(Script& script, int x, int y, int nearY);
	void turnCards(Script& script);

	// QuestChores.cpp: school, equipment, shopping, quest items.
	static Ref<Item> itemInBag(int id);

	/** False while it waits, as that was refused. */
	static bool use(Script& script, const Ref<Item>& item, int milliseconds);
	bool hasRoom();
	static void openPanel(Script& script, int typeUI);
	void joinSchool(Script& script);
	void readSkillBook(Script& script);
	void raiseSkill(Script& script);
	void raisePotential(Script& script);
	void wearWoodenSword(Script& script);
	bool takeWeapon(Script& script);

	/** What it has laid down for an earlier step is worn again where it is the better one. */
	void wearAgain(Script& script);
	void upgradeTaskEquipment(Script& script, int category);
	void buyFromGrocer(Script& script, int itemId, int count);
	static int foodLevel();
	void buyMeal(Script& script);
	void eatMeal(Script& script);
	void escortJaian(Script& script);
	void useOneOf(Script& script, std::initializer_list<int> items, const char* missing);
	void useWaterTaskItem(Script& script, int map, int itemId);
	void useTaskItem(Script& script, int itemId, int milliseconds);

	/** False while it fetches it. */
	bool hasTaskItem(Script& script, int itemId);
	void fetchTaskItem(Script& script, const std::string& problem);

	const std::string school_;
	const int untilQuest_;
	bool isIdle_ = false; // it has waited, for the player, say, and not fought since: a death costs no money

	NpcTalk talk_;
	std::pair<int, int> observed_{-1, -1}; // quest and step
	std::set<std::string> told_;           // in this step
	struct {
		std::string awaited;
		std::int64_t at = 0;
	} problem_; // the last one

	struct {
		Weak<Item> item;
		std::pair<int, int> step;
	} laidDown_;
	Cards cards_;
	std::int64_t escortStartedAt_ = 0, lastEscortMoveAt_ = 0; // 0: nobody is escorted
};

} // namespace vestarn

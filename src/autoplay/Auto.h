#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>
#include <string>

#include "autoplay/AdvancedAuto.h"
#include "autoplay/PriorityTargetLease.h"
#include "autoplay/tasks/PrivatePickupBudget.h"
#include "core/Array.h"
#include "core/Containers.h"
#include "core/Ref.h"
#include "core/Script.h"

namespace vestarn {

class Char;
class ItemMap;
class Mob;
class Skill;

/**
 * A task of the auto-play. The runner calls `run` again and again while the task is the current one; each
 * start makes a new object, so what a replaced task still remembers reaches nobody. A step that waits may
 * find another map afterwards.
 */
class Auto : public Shared {
public:
	struct Actions {
		static inline bool movesOnWhenEmpty = false; // on to the next floor or zone when nothing is left
	};

	/** What one step fights. */
	struct Prey {
		int templateId = -1, mobId = -1; // -1: any
		bool elites = AdvancedAuto::attackElite, leaders = AdvancedAuto::attackLeader;
		bool beasts = false; // only somebody with an order for one attacks them
		bool movesOn = Actions::movesOnWhenEmpty;
	};

	Auto();

	/** One step. */
	virtual void run(Script& script) = 0;

	/** What the player reads of it. */
	virtual std::string toString() const = 0;

	/** Why it stands still, or nothing. */
	virtual std::string waitsFor() const;

	/** Another task takes the character from it: nobody wants it any more. */
	virtual void onReplaced() {}

	/** It ends when nothing is left of it for today: quests rest meanwhile, and go on afterwards. */
	virtual bool isDailyWork() const { return false; }

	/** Errands may come in between. */
	virtual bool mayRest() const { return true; }

	/** The route that the server plans: no players, no potions, and some monsters of its own. */
	virtual bool isDailyRoute() const { return false; }

	static bool isDead(const Char& who);

	/** It drinks and eats in each step of the game, also while its own step waits. */
	void careForItself();

	/** When the health is low: that is switched on, and there is a potion. */
	static bool drinksByItself();

	/** What it needs and has, but may not drink, and where the player switches that on. Else nothing. */
	std::string mayNotDrink() const;

	int mapID = -1, zoneID = -1; // where it stays; -1: anywhere

protected:
	/** The quest follower waits where its monsters come back to life; others move on. */
	virtual bool waitsForPrey() const { return false; }

	/** The task is still the current one: only then may a step end it. */
	bool isCurrent() const;

	// AutoFight.cpp
	/** Chooses a monster, walks up to it and strikes, with those around it. */
	void attack(Script& script, const Prey& prey);

	/** At a monster nearby that has struck it, whatever it waits for meanwhile. */
	void strikeBack(Script& script);

	/**
	 * The player reads it once the task has stood still for a while, also for something else, and as long as
	 * it is said again and again.
	 */
	void waitFor(const std::string& what);

	void dropTarget();

	/** After a blow: one that loses no health is left alone for a while, as it can't be got at. */
	void watch(const Mob& mob);
	void leave(const Mob& mob);
	bool isLeft(const Mob& mob) const;

	// AutoPlaces.cpp: each may take many steps.
	/** On the task's map, and in its zone or where no way leads there now: it goes on here meanwhile. */
	bool isInPlace() const;

	/** To the task's map and zone. */
	void goTo(Script& script, int map, int zone);
	void goToNextZone(Script& script);
	void goToZone(Script& script, int zone);
	void returnToLife(Script& script, bool isWait, bool mayPay = true);

	// AutoUpkeep.cpp
	/** The level of the food that it eats, whatever the player eats otherwise. */
	virtual std::optional<int> mealLevel() const { return std::nullopt; }

	// One thing from the ground.
	void pickQuestItem(Script& script, int kind = -1); // -1: any
	void pickStone(Script& script);
	void pickPotion(Script& script);
	void pickMaterial(Script& script);

private:
	int mobPriority(const Mob& mob, const Prey& prey) const;
	bool isCombatMob(const Mob& mob, const Prey& prey) const;
	int nearbyMobCount(const Mob& center, const Prey& prey) const;
	bool mayChoose(const Mob& mob) const;
	Ref<Mob> findBestCombatMob(const Prey& prey) const;
	Ref<Mob> preferred(const Prey& prey) const;
	Ref<Mob> choose(Script& script, const Prey& prey);
	void strike(const Ref<Mob>& mob, const Prey& prey);
	MyVector<Ref<Mob>> mobsAround(const Ref<Mob>& mob, const Prey& prey, const Skill& skill) const;
	MyVector<Ref<Char>> playersAround(const Mob& mob, const Skill& skill, int room) const;
	void comeNear(Script& script, const Ref<Mob>& mob);
	void walkTo(Script& script, const Ref<Mob>& mob);
	void moveOnWhenEmpty(Script& script, const Prey& prey);
	void waitWherePreyLives(const Prey& prey);
	bool askForZones(Script& script);
	bool enterZone(Script& script, int zone, int patience);

	template <class Test>
	Ref<ItemMap> lying(Test isWanted);
	void pick(Script& script, const Ref<ItemMap>& item, int farthest);

	PriorityTargetLease priorityLease_;
	PrivatePickupBudget pickupBudget_; // with a full bag it goes on fighting
	std::int64_t waitedForHealerAt_ = 0, wellAt_ = 0;
	int refusedZones_ = 0; // one after the other
	struct {
		int map = -1;
		std::set<int> zones;
	} visited_; // since it has begun anew
	struct {
		int visit = -1; // of the map
		std::map<int, std::int64_t> until;
	} left_; // monsters
	struct {
		int mob = -1;
		std::int64_t health = 0, since = 0, struckAt = 0;
	} watched_;
	struct {
		std::string what;
		std::int64_t since = 0, lastSaid = 0;
	} wait_;
	bool hasWaitedForHealer_ = false, hasRunLow_ = false; // on health, without drinking
};

/** -1 on the last floor, and on every map that is no dungeon. */
int nextDungeonMap(int currentMap);
bool isDungeonFinalMap(int map);

} // namespace vestarn
